// Small tools that parts, missiles and craft share: places and angles on the battle plane, chances and waits.
#pragma once

#include <cmath>

#include <glm/trigonometric.hpp>

#include "engine/basics/Clock.h"
#include "engine/basics/List.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "engine/objects/Object.h"

inline Vec2 PlanePosition(const Object& object) { return Vec2(object.Position()); }

// The angle of a direction, from -180 to 180 degrees.
inline float DegreesOf(Vec2 direction) { return glm::degrees(std::atan2(direction.y, direction.x)); }

// 1 where the shorter way from a heading to the wanted one is counter-clockwise, else -1. Both lie from 0 to 360.
inline float ShorterTurnSign(float headingLessWanted) {
    return (headingLessWanted < 0 ? headingLessWanted + 360 : headingLessWanted) > 180 ? 1 : -1;
}

// Turns an object so that its x axis points that way in the world.
inline void SetHeading(Object& object, float degrees) {
    const float half = glm::radians(degrees) / 2;
    object.SetTurn(Quat(std::cos(half), 0, 0, std::sin(half)));
}

// Something about a ship that many ask for within one fixed step, and that would take each a walk over all parts.
template <class Value>
class OncePerStep {
public:
    template <class Work>
    const Value& Get(const Ref<Object>& ship, const Work& work) {
        if (!ship || ship != owner || time != Clock::Exact()) {
            value = work();
            owner = ship;
            time = Clock::Exact();
        }
        return value;
    }

private:
    Value value{};
    Ref<Object> owner;
    double time = 0;
};

// The roll of a piece of equipment that works in so many percent of the cases.
inline bool RollsPercent(int percent) { return int64_t{percent} * 10 >= Random::Range(1, 1000); }

// One entry at random; an empty one when the list has none.
template <class T>
T RandomOf(const List<T>& list) {
    return list.empty() ? T() : list[static_cast<size_t>(Random::Range(0, list.Count()))];
}

// Waits like `Seconds`, but counts fixed steps, so that a battle goes the same way at any frame rate.
inline Routine StepSeconds(float seconds) {
    constexpr float kRoundingError = 1e-3f;
    for (int steps = std::max(CeilToInt(seconds / FixedStep::kLength - kRoundingError), 1); steps > 0; --steps)
        co_await FixedStep{};
}

// Whether so many seconds have passed since a moment of the game's clock. Its rounding must not cost a step.
inline bool HavePassed(float seconds, float since) { return Clock::Now() - since > seconds - FixedStep::kLength / 2; }
