// The bounds between which the three values of a piece of equipment lie, for each of its grades.
#pragma once

#include <array>
#include <string>

#include "shared/EquipKinds.h"

struct LUTEquip;

class EquipBands {
public:
    static constexpr int kGrades = kBestGrade;
    static std::string Letter(int grade);  // empty for any other number

    explicit EquipBands(const LUTEquip& row);
    // From the worst of C to the best of S, the smaller number first. Values count from 0.
    std::pair<int, int> Range(size_t value) const;
    // Draws each value that the item has, in their order; the others are 0.
    std::array<int, 3> Draw(int grade) const;

private:
    std::array<std::array<int, 2 * kGrades>, 3> bounds;
};
