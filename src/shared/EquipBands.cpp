/*
 * Keeps the bounds of one equipment row, eight for each of three values, and reads ranges or
 * random values from them. A grade owns two neighbouring bounds.
 */
#include "shared/EquipBands.h"

#include "engine/basics/Random.h"
#include "shared/tables/ItemRecords.h"

std::string EquipBands::Letter(int grade) {
    return grade >= 1 && grade <= kGrades ? std::string(1, "CBAS"[grade - 1]) : "";
}

EquipBands::EquipBands(const LUTEquip& row)
    : bounds{{{row.value_1_1, row.value_1_2, row.value_1_3, row.value_1_4, row.value_1_5, row.value_1_6, row.value_1_7,
               row.value_1_8},
              {row.value_2_1, row.value_2_2, row.value_2_3, row.value_2_4, row.value_2_5, row.value_2_6, row.value_2_7,
               row.value_2_8},
              {row.value_3_1, row.value_3_2, row.value_3_3, row.value_3_4, row.value_3_5, row.value_3_6, row.value_3_7,
               row.value_3_8}}} {}

std::pair<int, int> EquipBands::Range(size_t value) const {
    return std::minmax(bounds[value].front(), bounds[value].back());
}

// A band's second bound is never drawn. Where less is better it is the lower one.
std::array<int, 3> EquipBands::Draw(int grade) const {
    std::array<int, 3> values{};
    // Grade 3 uses places 4 and 5. For a grade outside 1 to 4, at() below throws.
    const auto first = static_cast<size_t>(2 * (grade - 1));
    for (size_t i = 0; i < values.size(); ++i) {
        // A first bound below 1 means that the item lacks this value.
        if (bounds[i][0] < 1) continue;
        const int from = bounds[i].at(first), to = bounds[i].at(first + 1);
        // From 10 to 6 this draws 7 to 10; from 6 to 10 it draws 6 to 9.
        values[i] = to < from ? Random::Range(to + 1, from + 1) : Random::Range(from, to);
    }
    return values;
}
