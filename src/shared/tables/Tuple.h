// Two values as one key, as in the tables that are keyed by kind and level.
#pragma once

#include <cstddef>
#include <functional>

template <class T1, class T2>
struct Tuple {
    T1 Item1{};
    T2 Item2{};

    static Tuple Create(T1 item1, T2 item2) { return {item1, item2}; }
    friend bool operator==(const Tuple&, const Tuple&) = default;
};

template <class T1, class T2>
struct std::hash<Tuple<T1, T2>> {
    size_t operator()(const Tuple<T1, T2>& pair) const {
        return std::hash<T1>()(pair.Item1) * 0x9E3779B97F4A7C15u ^ std::hash<T2>()(pair.Item2);
    }
};
