// The hull around the parts: where the outline of a ship steps back, a slanted plate closes the step towards the bow,
// and where parts leave a hole between them, it is patched. The game puts both on its ships, and the art program on
// those that it paints.
#pragma once

#include <functional>
#include <vector>

enum class HullCell { Free, Hull, Closed };

struct BowPlate {
    int x = 0, y = 0;  // the cell in the corner of the step
    int size = 0;      // cells, ahead and to the side
    int side = 0;      // 1 where it reaches to higher y, -1 to lower
};

// One rectangle of a hole.
struct HullPatch {
    int x = 0, y = 0, width = 0, height = 0;
};

using HullCells = std::function<HullCell(int x, int y)>;
std::vector<BowPlate> FindBowPlates(int width, int height, const HullCells& at);
std::vector<HullPatch> FindHullPatches(int width, int height, const HullCells& at);
