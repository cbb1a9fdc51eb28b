/*
 * Makes particles at a fixed pace and draws them from little more than their birth and seed. Play
 * readies the state and puts the system into `stepped`; ParticleSystems::FixedStep then moves its
 * time on, removes the dead and makes those that are due, until the system has finished. Draw
 * changes nothing: it works out place, turn, colour and size from the age, with Chance giving the
 * same numbers for a seed in each frame.
 */
#include "engine/drawing/Particles.h"

#include "engine/basics/Routine.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/ParticleState.h"
#include "engine/objects/Object.h"

template struct Registered<ParticleSystem>;

namespace {
constexpr float kNever = std::numeric_limits<float>::infinity();
constexpr int kMostAtOnce = 5000;  // of an emitter in a step, whatever its file asks for

// Not owned: OnDisable and the destructor take the system out. Whatever is in here has a state, as
// Play calls Ready first.
std::vector<ParticleSystem*> stepped;
uint32_t starts = 0;

// The n-th number from 0 to 1 that belongs to a seed.
float Chance(uint32_t seed, uint32_t n) {
    uint32_t bits = seed * 0x9e3779b9u + n * 0x85ebca6bu;
    bits = (bits ^ bits >> 16) * 0x7feb352du;
    bits = (bits ^ bits >> 15) * 0x846ca68bu;
    // The upper 24 bits fit a float exactly; both 0 and 1 can come out. Numbers 0 to 11 are in
    // use, and a new property needs one of its own, or it would vary in step with another.
    return static_cast<float>((bits ^ bits >> 16) >> 8) / 0xffffff;
}

float Mixed(float a, float b, float share) { return a + (b - a) * share; }
Colour Mixed(const Colour& a, const Colour& b, float share) {
    return {Mixed(a.r, b.r, share), Mixed(a.g, b.g, share), Mixed(a.b, b.b, share), Mixed(a.a, b.a, share)};
}

template <class Value>
Value At(const Course<Value>& course, float time, Value without) {
    const auto& keys = course.keys;
    if (keys.empty()) return without;
    // Ends up at the first key later than `time`, so the division below never meets two equal
    // times. With keys "0 1, 0.5 2, 1 0", time 0.75 lies halfway between the last two and gives 1.
    // Outside the keys the nearest value holds.
    size_t next = 0;
    while (next < keys.size() && keys[next].first <= time) ++next;
    if (next == 0) return keys.front().second;
    if (next == keys.size()) return keys.back().second;
    const auto& [from, before] = keys[next - 1];
    const auto& [to, after] = keys[next];
    return Mixed(before, after, (time - from) / (to - from));
}

// How a particle is on its way, seen from where it began.
struct Flight {
    Vec2 place{0}, speed{0}, start{0};
    // A particle at rest has no direction of flight, so the one it was sent off in serves.
    Vec2 Ahead() const { return speed == Vec2(0) ? start : speed; }
};

Flight Fly(const Emitter& emitter, const Particle& particle, float age, float startSpeed) {
    const float direction = glm::radians(emitter.direction.At(Chance(particle.seed, 1)));
    const Vec2 way(std::cos(direction), std::sin(direction));
    const Vec2 start = way * emitter.radius.At(Chance(particle.seed, 2)) +
                       emitter.box * Vec2(Chance(particle.seed, 3) - 0.5f, Chance(particle.seed, 4) - 0.5f);
    const Vec2 speed = way * (emitter.speed.At(Chance(particle.seed, 5)) * startSpeed);
    const float drag = emitter.drag;
    // Apart from the rest because the formulas below divide by the drag.
    if (drag <= 0) return {start + speed * age + emitter.force * (age * age * 0.5f), speed + emitter.force * age, way};
    // `left` is the share of the speed that remains, `gone` the distance covered for each unit of
    // starting speed. With drag 1, speed 10 and age 1 they are 0.37 and 0.63: 6.3 units flown,
    // speed 3.7.
    const float left = std::exp(-drag * age), gone = (1 - left) / drag;
    return {start + speed * gone + emitter.force * ((age - gone) / drag), speed * left + emitter.force * gone, way};
}

Vec2 DriftOf(const ParticleSystem& system, const Particle& particle) {
    return {Mixed(system.minVelocity.x, system.maxVelocity.x, Chance(particle.seed, 10)),
            Mixed(system.minVelocity.y, system.maxVelocity.y, Chance(particle.seed, 11))};
}

float TurnOf(const Emitter& emitter, const Particle& particle, const Flight& flight, float age) {
    if (emitter.pointsAhead) return std::atan2(flight.Ahead().y, flight.Ahead().x);
    return glm::radians(emitter.angle.At(Chance(particle.seed, 6)) + emitter.spin.At(Chance(particle.seed, 7)) * age);
}

const Sprite& PictureOf(const Emitter& emitter, const Particle& particle, float share) {
    if (emitter.pictures.empty()) return Sprite::Plain;
    // Capped because share or chance may reach 1, which would index past the end: of 4 pictures,
    // 0.9999 picks index 3.
    const float chosen = std::min(emitter.film ? share : Chance(particle.seed, 9), 0.9999f);
    return *emitter.pictures[static_cast<size_t>(chosen * static_cast<float>(emitter.pictures.size()))];
}

Mat4 PlaneAtBirth(const Particle& particle) {
    const glm::vec4 x(particle.alongX, 0, 0), y(particle.alongY, 0, 0);
    return {x, y, {0, 0, 1, 0}, glm::vec4(particle.place, 1)};
}

// A plane with its origin at one of its places, turned by radians.
Mat4 Turned(const Mat4& plane, Vec2 place, float turn) {
    const float cosine = std::cos(turn), sine = std::sin(turn);
    return {plane[0] * cosine + plane[1] * sine, plane[1] * cosine - plane[0] * sine, plane[2],
            plane * glm::vec4(place, 0, 1)};
}
}  // namespace

ParticleSystem::ParticleSystem() = default;
ParticleSystem::~ParticleSystem() { std::erase(stepped, this); }

ParticleSystem::State& ParticleSystem::Ready() const {
    if (!state) state = std::make_unique<State>();
    // A changed effect name throws away all particles and the playing flag, and sizes both lists
    // for the new emitters.
    if (!state->effect || state->effectName != effect) {
        *state = {};
        state->effectName = effect;
        state->effect = &Effect::Find(effect);
        state->flying.resize(state->effect->emitters.size());
        state->made.resize(state->effect->emitters.size());
    }
    return *state;
}

void ParticleSystem::Play() {
    if (!Shown()) return;
    // Comes before the question whether it plays, so that a changed effect starts even while the
    // old one was running.
    State& now = Ready();
    if (Playing()) return;
    // Time starts again at 0, so particles still in flight move their births to keep their age:
    // born at 4 and now at 5 becomes born at -1.
    for (auto& particles : now.flying)
        for (Particle& particle : particles) particle.born -= now.time;
    std::ranges::fill(now.made, 0);
    // A nextDeath of 0 makes the Step below call RemoveDead, which works out the true one.
    now.time = now.nextDeath = 0;
    now.playing = true;
    now.seed = ++starts;
    now.lastPlace = object->Position();
    if (std::ranges::find(stepped, this) == stepped.end()) stepped.push_back(this);
    // A step of no length makes what is due at time 0 right away.
    now.Step(*this, 0);
}

void ParticleSystem::Restart() {
    // Without Stop, Play would return early; without Clear, old particles would fly on.
    Stop();
    Clear();
    Play();
}

void ParticleSystem::Stop() {
    // Particles in flight live out their time, and the system is stepped until the last is gone.
    if (state) state->playing = false;
}

void ParticleSystem::Clear() {
    if (!state) return;
    for (auto& particles : state->flying) particles.clear();
}

bool ParticleSystem::Playing() const {
    return state && state->playing && (state->effect->loops || state->time < state->Duration(*this));
}

bool ParticleSystem::Finished() const {
    return !Playing() &&
           (!state || std::ranges::all_of(state->flying, [](const auto& particles) { return particles.empty(); }));
}

float ParticleSystem::Time() const { return state ? state->time : 0; }

float ParticleSystem::Duration() const { return Ready().Duration(*this); }

float ParticleSystem::Lifetime() const {
    const auto& emitters = Ready().effect->emitters;
    // The first emitter speaks for the whole effect, with its longest lifetime.
    return lifetime >= 0 ? lifetime : emitters.empty() ? 0 : emitters[0].lifetime.high;
}

void ParticleSystem::OnEnable() {
    if (playOnEnable && !effect.empty()) Play();
}

void ParticleSystem::OnDisable() {
    Stop();
    Clear();
    std::erase(stepped, this);
}

float ParticleSystem::State::BirthOfNext(size_t index, float duration) const {
    const Emitter& emitter = effect->emitters[index];
    const int number = made[index];
    if (emitter.burst > 0) {
        const int round = number / emitter.burst;
        if (round > 0 && !effect->loops) return kNever;
        const float share = static_cast<float>(number % emitter.burst) / static_cast<float>(emitter.burst);
        // Burst 10, duration 2, delay 0 to 1: number 13 is in round 1 with share 0.3, born at 2.3.
        // The lower limit keeps rounds apart when the duration is 0, or births would never get
        // past the present.
        return static_cast<float>(round) * std::max(duration, FixedStep::kLength) + emitter.delay.At(share);
    }
    if (emitter.rate <= 0) return kNever;
    // Only the lower end of the delay counts here: delay 1 and rate 4 give number 6 at 2.5.
    const float born = emitter.delay.low + static_cast<float>(number) / emitter.rate;
    return effect->loops || born < duration ? born : kNever;
}

void ParticleSystem::State::Make(size_t index, float born, const ParticleSystem& system, const Mat4& matrix,
                                 float sinceLastStep) {
    const Emitter& emitter = effect->emitters[index];
    auto& particles = flying[index];
    // Step counts the birth all the same, so a full emitter drops particles instead of making them
    // up later.
    if (static_cast<int>(particles.size()) >= (system.maximum >= 0 ? system.maximum : emitter.maximum)) return;
    Particle particle{born, 0, (seed << 16) + static_cast<uint32_t>(index << 12) + static_cast<uint32_t>(made[index])};
    // Never 0, as Draw divides by it.
    particle.life =
        std::max(0.001f, system.lifetime >= 0 ? system.lifetime : emitter.lifetime.At(Chance(particle.seed, 0)));
    if (emitter.stays) {
        // The last argument is a share of the step, counted back from now: 0 is the present place,
        // 1 is lastPlace. Births within a step so spread along the way instead of clumping.
        particle.place = glm::mix(Vec3(matrix[3]), lastPlace, sinceLastStep);
        particle.alongX = matrix[0];
        particle.alongY = matrix[1];
    }
    particles.push_back(particle);
    nextDeath = std::min(nextDeath, particle.Death());
}

void ParticleSystem::State::RemoveDead() {
    nextDeath = kNever;
    for (auto& particles : flying) {
        std::erase_if(particles, [this](const Particle& particle) { return time >= particle.Death(); });
        for (const Particle& particle : particles) nextDeath = std::min(nextDeath, particle.Death());
    }
}

void ParticleSystem::State::Step(const ParticleSystem& system, float seconds) {
    time += seconds;
    // nextDeath may be too early but not too late, so most steps can skip the search.
    if (time >= nextDeath) RemoveDead();
    if (!playing) return;
    const float duration = Duration(system);
    static const Mat4 kUnplaced(1);  // Only particles that stay behind need to know where they were made.
    std::optional<Mat4> matrix;
    for (size_t i = 0; i < flying.size(); ++i)
        for (int left = kMostAtOnce; left > 0; --left, ++made[i]) {
            const float born = BirthOfNext(i, duration);
            // Infinity, for no further birth, ends the loop too. Births beyond kMostAtOnce wait
            // for the next step, as made[i] has not passed them.
            if (!(born <= time)) break;
            if (!matrix && effect->emitters[i].stays) matrix = system.object->WorldMatrix();
            Make(i, born, system, matrix ? *matrix : kUnplaced,
                 seconds > 0 ? std::clamp((time - born) / seconds, 0.0f, 1.0f) : 0);
        }
    if (matrix) lastPlace = (*matrix)[3];
}

void ParticleSystems::FixedStep() {
    for (ParticleSystem* system : stepped) system->state->Step(*system, FixedStep::kLength * system->speed);
    // After the loop, since erasing inside it would upset the iteration.
    std::erase_if(stepped, [](const ParticleSystem* system) { return system->Finished(); });
}

void ParticleSystems::Clear() {
    // Starting the count anew lets the same order of starts give the same particles again.
    stepped.clear();
    starts = 0;
}

const std::vector<Emitter>& ParticleDrawing::Emitters(const ParticleSystem& system) {
    static const std::vector<Emitter> none;
    return system.state && !system.Finished() ? system.state->effect->emitters : none;
}

void ParticleDrawing::Draw(DrawList& list, const ParticleSystem& system, int index, const Mat4& matrix, float alpha,
                           float unit) {
    // Needs a state and an index into what Emitters returned for this system.
    const ParticleSystem::State& state = *system.state;
    const Emitter& emitter = state.effect->emitters[index];
    const bool drifts = system.minVelocity != Vec3(0) || system.maxVelocity != Vec3(0);
    for (const Particle& particle : state.flying[index]) {
        const float age = state.time - particle.born, share = age / particle.life;
        Flight flight = Fly(emitter, particle, age, system.startSpeed);
        if (drifts) {
            const Vec2 drift = DriftOf(system, particle);
            flight.place += drift * age;
            // Added to the speed as well, so that pictures that point ahead follow the drift.
            flight.speed += drift;
        }
        Mat4 plane = emitter.stays ? PlaneAtBirth(particle) : matrix;
        // Only the axes grow, not the origin: distances and sizes are scaled, the emitter's place
        // is not.
        plane[0] *= unit, plane[1] *= unit;

        Colour colour = system.startColour * At(emitter.colours, share, Colour());
        colour.a *= alpha * At(emitter.alphas, share, 1.0f);
        const float size =
            emitter.size.At(Chance(particle.seed, 8)) * At(emitter.sizes, share, 1.0f) * system.startSize;
        const Vec2 extent = size * Vec2(system.startSize3) * Vec2(emitter.length, 1);
        const Sprite& picture = PictureOf(emitter, particle, share);
        // The corner lies back by the pivot, so that the pivot sits on the particle's place and
        // the picture turns about it: extent 2 and pivot 0.5 start at -1.
        list.Quad(picture, Turned(plane, flight.place, TurnOf(emitter, particle, flight, age)),
                  {extent * -picture.pivot, extent}, {.colour = colour, .glowing = emitter.glowing});
    }
}
