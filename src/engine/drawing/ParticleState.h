// Effect files as read, and the particles that fly. A particle only remembers when and where it began; where it is and
// how it looks follows from its age, so that an effect that nobody sees costs next to nothing.
#pragma once

#include "engine/drawing/Particles.h"

class DrawList;

struct Span {
    float low = 0, high = 0;
    float At(float share) const { return low + (high - low) * share; }
};

// Values over a particle's life, 0 to 1, with straight lines between them.
template <class Value>
struct Course {
    std::vector<std::pair<float, Value>> keys;
};

struct Emitter {
    std::vector<const Sprite*> pictures;  // each particle takes one of them, or
    bool film = false;                    // shows one after the other over its life
    std::string layer = "EFFECT";
    int order = 0;
    bool glowing = false;
    bool stays = false;        // particles stay where they were made when the object moves on
    bool pointsAhead = false;  // pictures point to where the particle flies

    Span delay;          // seconds from the start; a burst is spread over it
    float rate = 0;      // particles a second, or
    int burst = 0;       // so many at the start of each round
    int maximum = 1000;  // at a time
    Span lifetime{1, 1};

    // Where they begin and fly to: away from the centre of a ring and a box. Lengths are units of the world, angles
    // degrees from the object's right.
    Span radius;
    Vec2 box{0};
    Span direction{0, 360};
    Span speed;
    Vec2 force{0};   // changes the speed, by the second
    float drag = 0;  // share of the speed that is lost in a second, at first

    Span size{1, 1};
    float length = 1;  // of the picture relative to its width
    Span angle, spin;  // of the picture
    Course<float> sizes, alphas;
    Course<Colour> colours;
    FIELDS(pictures, film, layer, order, glowing, stays, pointsAhead, delay, rate, burst, maximum, lifetime, radius,
           box, direction, speed, force, drag, size, length, angle, spin, sizes, alphas, colours)
};

struct Effect {
    float duration = 0;
    bool loops = false;
    std::vector<Emitter> emitters;
    FIELDS(duration, loops)

    // Read once; one without emitters when there is no such file, or a broken one.
    static const Effect& Find(const std::string& name);
};

struct Particle {
    float born = 0, life = 0;
    uint32_t seed = 0;
    Vec3 place{0};  // of the emitter in the world, for those that stay
    Vec2 alongX{1, 0}, alongY{0, 1};
    float Death() const { return born + life; }
};

struct ParticleSystem::State {
    const Effect* effect = nullptr;
    std::string effectName;
    std::vector<std::vector<Particle>> flying;  // for each emitter
    std::vector<int> made;
    float time = 0;       // since the start
    float nextDeath = 0;  // no particle ends before this time
    uint32_t seed = 0;
    bool playing = false;
    Vec3 lastPlace{0};

    float Duration(const ParticleSystem& system) const {
        return system.duration >= 0 ? system.duration : effect->duration;
    }
    float BirthOfNext(size_t emitter, float duration) const;
    void RemoveDead();
    void Step(const ParticleSystem& system, float seconds);
    void Make(size_t emitter, float born, const ParticleSystem& system, const Mat4& matrix, float sinceLastStep);
};

class ParticleDrawing {
public:
    // The parts of an effect that have something to draw now, in the order of the file.
    static const std::vector<Emitter>& Emitters(const ParticleSystem& system);
    static void Draw(DrawList& list, const ParticleSystem& system, int emitter, const Mat4& matrix, float alpha,
                     float unit);
};
