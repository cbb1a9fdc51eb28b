/*
 * Plays clips on an object and those found from it. Start binds each track to an object, or to a
 * field of one of its components, and Pose writes the keys for the current time through these
 * bindings. Clips::FixedStep drives the listed players; Step and Advance move their runs on, tell
 * events and handle the end. Handlers may start or stop clips in the middle of this, so the code
 * checks playing and round again after calling them. A clip keeps one Run per player, whose
 * bindings lie in the order of the clip's tracks.
 */
#include "engine/templates/ClipPlayer.h"

#include "engine/basics/Colour.h"
#include "engine/basics/Log.h"
#include "engine/objects/World.h"
#include "engine/templates/Clips.h"
#include "engine/widgets/Canvas.h"

template struct Registered<ClipPlayer>;

static constexpr float kTolerance = 1e-4f;  // what steps add up to may fall short of the time meant by so much

// A player enters in Start, and its stepped flag keeps it from entering twice. Stop leaves it
// here; the end of Clips::FixedStep takes it out, so the list doesn't shrink while it is walked.
static std::vector<Ref<ClipPlayer>> players;  // those that play

ClipPlayer::Run* ClipPlayer::Find(const std::string& clip) const {
    for (const auto& run : runs)
        if (run->name == clip) return run.get();
    return nullptr;
}

// A run is kept even when its clip is unknown, so the warning comes once per name. Runs are held
// by pointer, so a Run& stays good when a handler adds another.
ClipPlayer::Run& ClipPlayer::Prepare(const std::string& clip) {
    if (Run* known = Find(clip)) return *known;
    Run& run = *runs.emplace_back(std::make_unique<Run>());
    run.name = clip;
    run.clip = ClipFiles::Find(clips, clip);
    if (!run.clip) Log::Warn("no clip ", clip, " for ", object->name);
    return run;
}

// What a track finds when its clip starts, as its keys would give it.
static std::array<float, 4> Present(const Object& object, const std::string& property) {
    const auto all = [](Vec3 place) { return std::array<float, 4>{place.x, place.y, place.z, 0}; };
    if (property == "position" && object.rect) return all(Vec3(object.rect->at, object.rect->depth));
    if (property == "size" && object.rect) return {object.rect->size.x, object.rect->size.y};
    if (property == "position") return all(object.LocalPosition());
    if (property == "turn") return all(object.LocalAngles());
    if (property == "scale") return all(object.LocalScale());
    // What remains is active, as 1 or 0, and size on an object without a rect, which SetPlace
    // leaves alone.
    return {object.Active() ? 1.0f : 0.0f};
}

// Floats and colours give their present value, other kinds zeros. Alpha goes into the first slot,
// because SetField takes it from there.
static std::array<float, 4> Present(const void* place, const FieldType& type, bool alpha) {
    using Kind = FieldType::Kind;
    if (type.kind == Kind::Float) return {*static_cast<const float*>(place)};
    if (type.kind != Kind::Colour) return {};
    const Colour& colour = *static_cast<const Colour*>(place);
    return alpha ? std::array<float, 4>{colour.a} : std::array<float, 4>{colour.r, colour.g, colour.b, colour.a};
}

// Fields that stand for the object itself have no component.
ClipPlayer::Bound ClipPlayer::Bind(const std::string& target, const std::string& property) const {
    Ref<Object> moved = object;
    if (!target.empty()) moved = object->Find(target);
    if (!moved) moved = object->FindByName(target);
    // An empty binding still takes its place in run.bound, so the indices keep matching the
    // tracks; Pose passes over it.
    if (!moved) return {};
    // These names are settled before components are searched, so a component's own field called
    // "size" can't be reached by a clip.
    static const std::string own[] = {"position", "turn", "scale", "active", "size"};
    if (std::find(std::begin(own), std::end(own), property) != std::end(own))
        return {moved, {}, nullptr, Present(*moved, property)};
    const bool alpha = property == "alpha";
    const auto bound = [&](Component* component, const Field* field) {
        // The cast gives the start of the whole object, which may differ from the Component
        // pointer when a class has several bases. Pose has to do the same.
        return Bound{moved, component, field, Present(field->In(dynamic_cast<void*>(component)), *field->type, alpha)};
    };
    // A CanvasGroup takes alpha before anything else; without one it goes to the first component
    // that has a colour.
    if (const Ref<CanvasGroup> group = moved->Get<CanvasGroup>(); alpha && group)
        return bound(group.Get(), group->Kind().info().FindField("alpha"));
    for (const auto& component : moved->RawComponents())
        if (const Field* field = component->Kind().info().FindField(alpha ? "colour" : property))
            return bound(component.get(), field);
    return {};
}

// A single number means all axes for scale, so 0.5 shrinks evenly, but only z for turn: 90 gives
// (0, 0, 90). Two numbers leave the depth of a position as it is and give a scale of 1 in z.
static void SetPlace(Object& object, const std::string& property, const Clip::Key& key) {
    const auto& [x, y, z, w] = key.values;
    const Vec3 all = key.count == 1 ? Vec3(x) : Vec3(x, y, z);
    if (property == "position" && object.rect) {
        object.rect->at = {x, y};
        if (key.count > 2) object.rect->depth = z;
    } else if (property == "position")
        object.SetLocalPosition(key.count > 2 ? all : Vec3(x, y, object.LocalPosition().z));
    else if (property == "turn") object.SetLocalAngles(key.count == 1 ? Vec3(0, 0, x) : all);
    else if (property == "scale") object.SetLocalScale(key.count == 2 ? Vec3(x, y, 1) : all);
    else if (property == "size" && object.rect) object.rect->size = all;
    else if (property == "active") object.SetActive(x >= 0.5f);
}

static void SetField(void* place, const FieldType& type, bool alpha, const Clip::Key& key) {
    using Kind = FieldType::Kind;
    const auto& [x, y, z, w] = key.values;
    const bool all = key.count == 1;
    switch (type.kind) {
        case Kind::Bool: *static_cast<bool*>(place) = x >= 0.5f; break;
        // Cuts toward zero: 2.9 between two keys still gives 2, while flags switch at one half.
        case Kind::Int: *static_cast<int*>(place) = static_cast<int>(x); break;
        case Kind::Float: *static_cast<float*>(place) = x; break;
        case Kind::Vec2: *static_cast<Vec2*>(place) = all ? Vec2(x) : Vec2(x, y); break;
        case Kind::Vec3: *static_cast<Vec3*>(place) = all ? Vec3(x) : Vec3(x, y, z); break;
        case Kind::Sprite: *static_cast<const Sprite**>(place) = key.sprite; break;
        case Kind::Colour:
            if (alpha) static_cast<Colour*>(place)->a = x;
            else *static_cast<Colour*>(place) = {x, y, z, key.count > 3 ? w : static_cast<Colour*>(place)->a};
            break;
        default: break;
    }
}

void ClipPlayer::Pose(const Run& run) {
    if (!run.clip) return;
    for (size_t i = 0; i < run.bound.size(); ++i) {
        const Clip::Track& track = run.clip->tracks[i];
        const Bound& bound = run.bound[i];
        // The object may have gone since the binding was made; likewise a field whose component is
        // gone is passed over below.
        if (!bound.object) continue;
        const Clip::Key key = track.At(run.time, bound.start);
        if (!bound.field) SetPlace(*bound.object, track.property, key);
        else if (bound.component)
            SetField(bound.field->In(dynamic_cast<void*>(bound.component.Get())), *bound.field->type,
                     track.property == "alpha", key);
    }
}

void ClipPlayer::Start(const std::string& clip) {
    Run& run = Prepare(clip);
    run.playing = Shown();
    // Keeps a clip that a handler starts during Step from being advanced in that same step.
    run.due = false;
    if (!run.playing) return;
    run.time = 0;
    run.nextEvent = 0;
    // Tells a caller further up the stack that the clip was started anew while a handler ran.
    ++run.round;
    // Bound afresh at each start, since the objects may have changed and the tracks need the
    // values of this moment.
    run.bound.clear();
    if (run.clip)
        for (const Clip::Track& track : run.clip->tracks) {
            run.bound.push_back(Bind(track.target, track.property));
            if (!run.bound.back().object && run.round == 1)
                Log::Warn("clip ", clip, " finds no ", track.property, " of \"", track.target, "\" below ",
                          object->name);
        }
    if (!std::exchange(stepped, true)) players.push_back(this);
    Pose(run);
}

void ClipPlayer::Play(const std::string& clip) {
    Stop();
    Start(clip);
}

void ClipPlayer::PlayBeside(const std::string& clip) { Start(clip); }

void ClipPlayer::Stop() {
    for (const auto& run : runs) run->playing = false;
}

void ClipPlayer::Stop(const std::string& clip) {
    if (Run* run = Find(clip)) run->playing = false;
}

bool ClipPlayer::Playing() const {
    return std::any_of(runs.begin(), runs.end(), [](const auto& run) { return run->playing; });
}

bool ClipPlayer::Playing(const std::string& clip) const {
    const Run* run = Find(clip);
    return run && run->playing;
}

// The first playing clip in the order in which the runs were first prepared, not the one started
// last.
std::string ClipPlayer::Current() const {
    for (const auto& run : runs)
        if (run->playing) return run->name;
    return {};
}

float ClipPlayer::Time(const std::string& clip) const {
    const Run* run = Find(clip);
    return run ? run->time : 0;
}

// Asks the clip files directly, so a mere question neither creates a run nor warns.
float ClipPlayer::Length(const std::string& clip) const {
    const Clip* found = ClipFiles::Find(clips, clip);
    return found ? found->length : 0;
}

void ClipPlayer::SetTime(const std::string& clip, float time) {
    Run& run = Prepare(clip);
    if (!run.clip) return;
    run.time = std::clamp(time, 0.0f, run.clip->length);
    const auto& events = run.clip->events;
    // The count serves as an index, so the events must be sorted by time. With events at 0.2, 0.5
    // and 0.9 a time of 0.5 gives 2: those up to here count as told, and 0.9 is next.
    run.nextEvent = static_cast<size_t>(std::count_if(
        events.begin(), events.end(), [&](const auto& event) { return event.time <= run.time + kTolerance; }));
    if (run.bound.empty())
        for (const Clip::Track& track : run.clip->tracks) run.bound.push_back(Bind(track.target, track.property));
    Pose(run);
}

void ClipPlayer::OnEnable() {
    if (!defaultClip.empty()) Play(defaultClip);
}

void ClipPlayer::OnDisable() {
    // A track may switch off the player's own object. While Advance poses, the clip must stay
    // playing so that its events and its end are still told; Step stops it afterwards.
    if (!posing) Stop();
}

void ClipPlayer::Step(float seconds) {
    const size_t count = runs.size();  // handlers may play further clips, which begin with the next step
    for (const auto& run : runs) run->due = run->playing;
    // By index, as handlers may add runs. At a speed of zero or less the clips stand still but
    // count as playing.
    for (size_t i = 0; i < count; ++i)
        if (runs[i]->due && runs[i]->playing && speed > 0) Advance(*runs[i], seconds * speed);
    if (!Shown()) Stop();
}

void ClipPlayer::Advance(Run& run, float seconds) {
    // A run without a clip has length 0, so it ends at its first step and onEnd is still told.
    const float length = run.clip ? run.clip->length : 0;
    const float goal = run.time + seconds;
    // Steps that add up to 0.99999 end a clip of length 1 now and not a step later.
    const bool ends = goal >= length - kTolerance;
    run.time = ends ? length : goal;
    const int round = run.round;
    posing = true;
    Pose(run);
    posing = false;
    const auto goesOn = [&] { return run.playing && run.round == round && !Ended(); };
    if (!goesOn() || !TellEvents(run, run.time) || !ends) return;
    if (run.clip && run.clip->loop && length > 0) {
        run.nextEvent = 0;
        // The surplus carries over: from 0.95 a step of 0.1 in a clip of length 1 gives 0.05, and
        // the events up to there are told at once. The max keeps an end reached just short of the
        // length from giving a negative time.
        run.time = std::fmod(std::max(goal - length, 0.0f), length);
        TellEvents(run, run.time);
        return;
    }
    // Cleared before the handler runs, so that it may play the same clip again. The handler is
    // copied because it may replace onEnd.
    run.playing = false;
    const auto tell = onEnd;
    if (tell) World::Guard(this, [&] { tell(run.name); });
}

// False when a handler stopped the clip, or started it anew.
bool ClipPlayer::TellEvents(Run& run, float until) {
    const int round = run.round;
    while (run.clip && run.nextEvent < run.clip->events.size() &&
           run.clip->events[run.nextEvent].time <= until + kTolerance) {
        // Moves on before the call, so that the event isn't told again if the handler leads back
        // here.
        const Clip::Event& event = run.clip->events[run.nextEvent++];
        Call(event.call, event.argument);
        if (!run.playing || run.round != round || Ended()) return false;
    }
    return true;
}

// Searches the player's object first and then its parents; the first component that knows the
// operation is the only one called.
void ClipPlayer::Call(const std::string& operation, const std::string& argument) {
    for (const Object* from = object; from; from = from->Parent().Get()) {
        for (const auto& component : from->RawComponents()) {
            if (!component->Kind().info().FindOperation(operation)) continue;
            Component* receiver = component.get();
            return World::Guard(receiver, [&] { receiver->CallOperation(operation, argument); });
        }
    }
    Log::Warn("nobody has an operation ", operation, " for a clip of ", object->name);
}

void Clips::FixedStep() {
    // Players that join during the loop wait for the next step. Each Ref is copied, as the vector
    // may move its contents when it grows.
    const size_t count = players.size();
    for (size_t i = 0; i < count; ++i)
        if (const Ref<ClipPlayer> player = players[i]) player->Step(::FixedStep::kLength);
    std::erase_if(players, [](const Ref<ClipPlayer>& player) {
        if (player && player->Playing()) return false;
        // Lets Start enter the player again.
        if (player) player->stepped = false;
        return true;
    });
}

void Clips::Clear() { players.clear(); }
