// The craft that players build: Natters are kind 1, Marcelines 2 and Swordfish 3. Records name their counts and levels
// by the labs that design them, 401 to 403.
#pragma once

#include <array>

inline constexpr std::array kBuiltCraft = {1, 2, 3};
inline bool IsBuiltCraft(int kind) { return kind >= kBuiltCraft.front() && kind <= kBuiltCraft.back(); }

template <class Record>
auto& CraftCountOf(Record& record, int kind) {
    return kind == 1 ? record.itct_num_401 : kind == 2 ? record.itct_num_402 : record.itct_num_403;
}

template <class Record>
auto& CraftLevelOf(Record& record, int kind) {
    return kind == 1 ? record.itct_level_401 : kind == 2 ? record.itct_level_402 : record.itct_level_403;
}
