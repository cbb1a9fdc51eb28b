// Handlers that make, hide, move, copy and destroy whatever they like, in every step of the life cycle.
#include "tests/engine/World.h"

#include <random>

#include "engine/drawing/Particles.h"
#include "engine/objects/World.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

namespace {

// The first limits how many objects one seed may ask for, not how many live at once. Act still
// goes on at a depth of 6, so seven of its calls can be nested.
constexpr int kMostObjects = 3000, kDeepestCalls = 6;

std::mt19937 dice;
// An entry stays when its object dies, until the sweep at the start of the next frame, so Any may
// hand out a dead reference as well as an empty one.
std::vector<Ref<Object>> known;
int depth = 0, made = 0;

int Roll(int sides) { return static_cast<int>(dice() % static_cast<unsigned>(sides)); }
Ref<Object> Any() { return known.empty() ? Ref<Object>() : known[Roll(static_cast<int>(known.size()))]; }

class Chaos : public Component {
public:
    enum class State { New, Hidden, Shown, Gone } state = State::New;
    OptionalRef<Object> friendOfMine;
    List<OptionalRef<Chaos>> others;

    // The state is set before Act, since Act may hide or destroy this very component and so lead
    // back here. If OnEnable's Act switches the object off, OnDisable has to find Shown already,
    // not Hidden.
    void Change(State from, State to) {
        EXPECT_EQ(state, from);
        state = to;
        Act();
    }
    void OnCreate() override { Change(State::New, State::Hidden); }
    void OnEnable() override { Change(State::Hidden, State::Shown); }
    void OnStart() override { Change(State::Shown, State::Shown); }
    void OnFixedStep() override { Change(State::Shown, State::Shown); }
    void OnFrame() override { Change(State::Shown, State::Shown); }
    void OnLateFrame() override { Change(State::Shown, State::Shown); }
    void OnDisable() override { Change(State::Shown, State::Hidden); }
    void OnDestroy() override { Change(State::Hidden, State::Gone); }
    void OnPointerDown(const Pointer&) override { Act(); }
    void OnClick(const Pointer&) override { Act(); }
    void OnDrag(const Pointer&) override { Act(); }

    // The text is taken by value so that the routine's own frame holds it; a reference to the
    // caller's text could be dead after the first wait. Growing it each round touches that memory
    // again.
    Routine CoWork(std::string text) {
        for (int i = 0; i < 5; ++i, text += "x") {
            Act();
            const int wait = Roll(5);
            if (wait == 0) co_await NextFrame{};
            if (wait == 1) co_await FixedStep{};
            if (wait == 2) co_await Seconds{0.05f};
            if (wait == 3) co_await FrameEnd{};
            if (wait == 4) co_await CoInner();
        }
    }
    Routine CoInner() {
        Act();
        if (Roll(2)) co_await NextFrame{};
        Act();
        if (Roll(8) == 0) throw std::runtime_error("chaos");
    }
    // Two calls in three do nothing, which keeps handlers from setting each other off without end.
    // A plain statement lowers depth again, so the count is right only as long as Guard lets no
    // exception out.
    void Act() {
        if (Roll(3) || depth > kDeepestCalls) return;
        ++depth;
        World::Guard(this, [this] { Do(Any()); });
        --depth;
    }
    static void Make(Ref<Object> parent);
    FIELDS(friendOfMine, others)

private:
    void Do(Ref<Object> target) {
        switch (Roll(20)) {
            case 0: return Make(target);
            case 1: return Make(object);
            case 2: return target->SetActive(Roll(2));
            case 3: return object->SetActive(Roll(3));
            case 4: return target->Destroy();
            case 5: return Roll(3) ? void() : target->DestroyNow();
            case 6: return Roll(3) ? void() : object->DestroyNow();
            // Moving an object below its own descendant would close the tree into a ring, so that
            // choice is skipped.
            case 7: return target->IsInside(object) ? void() : object->SetParent(target);
            case 8:
                // The count grows only when target has fewer than five children, and a copy counts
                // as one however many children come with it.
                return target->ChildCount() < 5 && ++made < kMostObjects ? known.push_back(Instantiate(target, Any()))
                                                                         : void();
            case 9: StartRoutine(&Chaos::CoWork, "a text that is long enough to need memory of its own"); return;
            case 10: return StopRoutine(&Chaos::CoWork);
            case 11: return StopAllRoutines();
            case 12: return CallLater(0.05f, [this] { Act(); });
            case 13: return SetEnabled(Roll(3));
            case 14: return target->Get<ClipPlayer>()->Play("nothing");
            case 15: return target->SetSiblingIndex(Roll(4));
            case 16: return target->KeepAcrossScreens();
            case 17: friendOfMine = target; return;
            case 18: return others.push_back(target->Get<Chaos>());
            case 19: return target->ChildCount() > 3 ? target->DestroyChildrenNow() : void();
        }
    }
};

// The object goes into known before its components are added, so a handler that runs meanwhile can
// already pick it. Callers keep a Guard around this, as such a handler may destroy the object
// halfway.
void Chaos::Make(Ref<Object> parent) {
    if (++made > kMostObjects) return;
    const Ref<Object> object = Object::Make("chaos", parent);
    known.push_back(object);
    const Ref<Chaos> self = object->Add<Chaos>();
    const char* const others[] = {"Image",      "Label",      "Button",    "Toggle",     "Slider",        "DropDown",
                                  "InputField", "ScrollView", "RowLayout", "GridLayout", "Fitter",        "CanvasGroup",
                                  "Mask",       "Canvas",     "Camera",    "ClipPlayer", "ParticleSystem"};
    // Adds zero to three extras, drawn with repetition, so one kind may be asked for twice. Each
    // name in the list must belong to a kind that Find knows.
    for (int i = Roll(4); i > 0; --i)
        object->Add(*ComponentKind::Find(others[Roll(static_cast<int>(std::size(others)))]));
    if (const Ref<Button> button = object->Get<Button>()) button->AddHandler([self] { self->Act(); });
    if (const Ref<ClipPlayer> player = object->Get<ClipPlayer>())
        player->onEnd = [self](const std::string&) { self->Act(); };
    if (const Ref<ParticleSystem> particles = object->Get<ParticleSystem>()) particles->effect = "Hit";
}

// Nothing is expected of the final scene: a run passes if it doesn't crash and each Change finds
// the state it expects. The loop ends with the first seed that fails, and the trace names it.
TEST_F(WorldTest, SurvivesHandlersThatDoAsTheyLike) {
    AllowExceptions();
    for (unsigned seed = 1; seed <= 200 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        dice.seed(seed);
        known.clear();
        made = 0;
        const Ref<Object> canvas = Object::Make("canvas");
        canvas->Add<Canvas>();
        for (int frame = 0; frame < 60; ++frame) {
            std::erase_if(known, [](const Ref<Object>& each) { return !each; });
            while (known.size() < 12) World::Guard(nullptr, [&] { Chaos::Make(Roll(3) ? canvas : Any()); });
            Input::Feed({.position = Vec2(Roll(1280), Roll(720)), .phase = static_cast<Touch::Phase>(Roll(4))});
            App::Frame();
        }
        World::Clear();
    }
}

}  // namespace

template struct Registered<Chaos>;
