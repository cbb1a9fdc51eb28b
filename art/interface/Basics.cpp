/*
 * Holds two white pictures, a flat square and a round glow.
 */
#include "Pictures.h"

static const Pictures basics{
    Picture("white", 4, 4, [](Pen& p) { p.Rect(0, 0, 4, 4, "#ffffff"); }).Margin(0),
    Picture("glow", 64, 64, [](Pen& p) { p.Disc(32, 32, 32, Glow("#ffffff")); }),
};
