// Where the outline of a ship steps back, a slanted plate closes the step towards the bow. The game puts them on its
// ships, and the art program on those that it paints.
#pragma once

#include <functional>
#include <vector>

enum class HullCell { Free, Hull, Closed };

struct BowPlate {
    int x = 0, y = 0;  // the cell in the corner of the step
    int size = 0;      // cells, ahead and to the side
    int side = 0;      // 1 where it reaches to higher y, -1 to lower
};

std::vector<BowPlate> FindBowPlates(int width, int height, const std::function<HullCell(int x, int y)>& at);
