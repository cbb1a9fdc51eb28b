#include "shared/parts/BowPlates.h"

namespace {

constexpr int kLargest = 2;

// It leans on the hull behind and beside it, and leaves a cell free around it, so that two never meet.
bool Fits(const BowPlate& plate, const std::function<HullCell(int, int)>& at) {
    for (int i = 0; i < plate.size; ++i)
        if (at(plate.x - 1, plate.y + i * plate.side) != HullCell::Hull ||
            at(plate.x + i, plate.y - plate.side) != HullCell::Hull)
            return false;
    for (int ahead = 0; ahead <= plate.size; ++ahead)
        for (int aside = 0; aside <= plate.size; ++aside)
            if (at(plate.x + ahead, plate.y + aside * plate.side) != HullCell::Free) return false;
    return true;
}

}  // namespace

std::vector<BowPlate> FindBowPlates(int width, int height, const std::function<HullCell(int x, int y)>& at) {
    const auto inside = [&](int x, int y) {
        return x < 0 || y < 0 || x >= width || y >= height ? HullCell::Free : at(x, y);
    };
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
