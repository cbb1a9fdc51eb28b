// Rims around the slots that take equipment. They are white, to be tinted.
#include "Recipes.h"

namespace {

void SlotRim(Pen& p, double w, double h, bool lit) {
    const Points outline = BoxPts(1.5, 1.5, w - 3, h - 3, 10);
    if (lit) Glowing(p, outline, "#ffffff", {{12, .08}, {7, .16}});
    p.Poly(outline, {}, {.stroke = lit ? Paint("#ffffff") : Paint("#56707f"), .strokeWidth = lit ? 3.0 : 2.0});
}

const Pictures slotRims{
    Picture("slot-rim", 74, 74, [](Pen& p) { SlotRim(p, 74, 74, true); }).Border(16),
    Picture("slot-rim-dim", 74, 74, [](Pen& p) { SlotRim(p, 74, 74, false); }).Border(16),
};

}  // namespace
