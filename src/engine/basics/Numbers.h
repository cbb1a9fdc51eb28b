// The game's rules for numbers: single precision, halves to the even neighbour, movements that land exactly on their
// goal, and one conversion to integers that is defined for every input.
#pragma once

#include <cmath>
#include <cstdint>
#include <limits>

#include <glm/geometric.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

// Cuts the fraction off. What is too large gives the largest or smallest integer, what is no number gives 0.
template <class Integer, class Real>
constexpr Integer CutTo(Real value) {
    constexpr Real limit = static_cast<Real>(uint64_t{1} << (std::numeric_limits<Integer>::digits - 1)) * 2;
    if (value != value) return 0;
    if (value >= limit) return std::numeric_limits<Integer>::max();
    if (value < -limit) return std::numeric_limits<Integer>::min();
    return static_cast<Integer>(value);
}
constexpr int ToInt(float value) { return CutTo<int>(value); }
constexpr int ToInt(double value) { return CutTo<int>(value); }
constexpr int64_t ToLong(float value) { return CutTo<int64_t>(value); }
constexpr int64_t ToLong(double value) { return CutTo<int64_t>(value); }

// Halves go to the even neighbour: 0.5 gives 0, 1.5 and 2.5 give 2.
inline float Round(float value) { return std::nearbyint(value); }
inline double Round(double value) { return std::nearbyint(value); }
inline int RoundToInt(float value) { return ToInt(Round(value)); }
inline int RoundToInt(double value) { return ToInt(Round(value)); }
inline int FloorToInt(float value) { return ToInt(std::floor(value)); }
inline int CeilToInt(float value) { return ToInt(std::ceil(value)); }

// Works when the limits are crossed too, where std::clamp is undefined: the lower one then wins.
template <class Number>
constexpr Number Clamp(Number value, Number low, Number high) {
    return value < low ? low : value > high ? high : value;
}
// What is no number gives 0.
constexpr float Clamp01(float value) { return value > 0 ? value < 1 ? value : 1 : 0; }

// The ends are met exactly at 0 and 1.
template <class Value>
constexpr Value LerpUnclamped(const Value& from, const Value& to, float part) {
    return part == 1 ? to : from + (to - from) * part;
}
template <class Value>
constexpr Value Lerp(const Value& from, const Value& to, float part) {
    return LerpUnclamped(from, to, Clamp01(part));
}
// Where a value lies between two others, from 0 to 1; 0 when the two are one.
constexpr float InverseLerp(float from, float to, float value) {
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

// Goes at most `step` towards the goal and lands on it exactly.
inline float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}
template <class Vector>
requires requires(const Vector& vector) { glm::length(vector); }
Vector MoveTowards(const Vector& from, const Vector& to, float step) {
    const Vector way = to - from;
    const float length = glm::length(way);
    return length <= step || length == 0 ? to : from + way / length * step;
}
