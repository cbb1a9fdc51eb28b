// Signs of the battle's result screen.
#include "Recipes.h"

namespace {

// A red seal with the crossed-out head of a raid's boss.
void BossDestroyedSign(Pen& p) {
    const Points seal = Ngon(48, 48, 46, 8, 22.5);
    Glowing(p, seal, kRed, {{14, .1}, {7, .2}});
    p.Poly(seal, Lin({{0, kUi.red[1]}, {1, kUi.red[0]}}, kDown));
    p.Bevel(seal, 4, kUi.red);
    p.Icon("emoticon-devil", 48, 48, 56);
    p.Line({{20, 76}, {76, 20}}, kUi.red[0], 11, 1, true);
    p.Line({{20, 76}, {76, 20}}, kWarm, 5, 1, true);
}

const Pictures battleSigns{{"sign-boss-destroyed", 96, 96, BossDestroyedSign}};

}  // namespace
