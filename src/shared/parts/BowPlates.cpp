/*
 * Finds where hull plates go by testing the cells around a spot in the grid. Both searches read
 * the grid through Within, which makes the outside Free, so the tests may step over the edge.
 * Patches grow row by row; plates are tried from the largest size down.
 */
#include "shared/parts/BowPlates.h"

#include <algorithm>

namespace {

constexpr int kLargest = 2;

// It leans on the hull behind and beside it, and leaves a cell free around it, so that two never meet.
bool Fits(const BowPlate& plate, const HullCells& at) {
    // A plate of size 2 at (5, 3) with side 1 needs hull at (4, 3), (4, 4), (5, 2) and (6, 2), and
    // the nine cells from (5, 3) to (7, 5) free.
    for (int i = 0; i < plate.size; ++i)
        if (at(plate.x - 1, plate.y + i * plate.side) != HullCell::Hull ||
            at(plate.x + i, plate.y - plate.side) != HullCell::Hull)
            return false;
    for (int ahead = 0; ahead <= plate.size; ++ahead)
        for (int aside = 0; aside <= plate.size; ++aside)
            if (at(plate.x + ahead, plate.y + aside * plate.side) != HullCell::Free) return false;
    return true;
}

// Whether hull follows within a few free cells.
bool MeetsHull(int x, int y, int stepX, int stepY, const HullCells& at) {
    constexpr int kWidestHole = 3;
    // It starts at the cell itself, so hull counts up to three cells away.
    for (int i = 0; i <= kWidestHole; ++i, x += stepX, y += stepY)
        if (at(x, y) != HullCell::Free) return at(x, y) == HullCell::Hull;
    return false;
}

// The result refers to `at`, which must outlive it.
HullCells Within(int width, int height, const HullCells& at) {
    return [=, &at](int x, int y) { return x < 0 || y < 0 || x >= width || y >= height ? HullCell::Free : at(x, y); };
}

}  // namespace

std::vector<HullPatch> FindHullPatches(int width, int height, const HullCells& at) {
    const HullCells inside = Within(width, height, at);
    const auto isHole = [&](int x, int y) {
        return inside(x, y) == HullCell::Free && MeetsHull(x, y, -1, 0, inside) && MeetsHull(x, y, 1, 0, inside) &&
               MeetsHull(x, y, 0, -1, inside) && MeetsHull(x, y, 0, 1, inside);
    };
    std::vector<HullPatch> patches;
    for (int y = 1; y < height; ++y)
        for (int x = 1; x < width; ++x) {
            if (!isHole(x, y)) continue;
            HullPatch row{x, y, 1, 1};
            while (isHole(x + row.width, y)) ++row.width;
            // The loop's own step then skips the cell behind the row, which is known to be no
            // hole.
            x += row.width;
            // A row joins a patch only if it lies right below with the same start and width.
            const auto below = std::find_if(patches.begin(), patches.end(), [&](const HullPatch& patch) {
                return patch.x == row.x && patch.width == row.width && patch.y + patch.height == y;
            });
            if (below == patches.end()) patches.push_back(row);
            else ++below->height;
        }
    return patches;
}

std::vector<BowPlate> FindBowPlates(int width, int height, const HullCells& at) {
    const HullCells inside = Within(width, height, at);
    std::vector<BowPlate> plates;
    for (int x = 1; x < width; ++x)
        for (int y = 0; y < height; ++y)
            for (const int side : {1, -1})
                for (BowPlate plate{x, y, kLargest, side}; plate.size > 0; --plate.size)
                    if (Fits(plate, inside)) {
                        plates.push_back(plate);
                        break;
                    }
    return plates;
}
