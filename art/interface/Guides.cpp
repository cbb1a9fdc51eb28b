// What the tutorial points with: a gloved hand, the ring that it taps, and the way and goal of a drag.
#include "Pictures.h"

namespace {

constexpr Colour kGuideGreen = "#5fe08a";

// A right hand from the back, its forefinger up.
void GuideHand(Pen& p) {
    const Steps glove = {{'M', 25, 14},
                         {'C', 25, 1, 44, 1, 44, 14},
                         {'L', 44, 42},
                         {'C', 47, 35, 60, 36, 60, 46},
                         {'C', 64, 40, 76, 42, 76, 52},
                         {'C', 80, 47, 91, 49, 91, 59},
                         {'L', 91, 76},
                         {'C', 91, 90, 84, 94, 82, 104},
                         {'L', 35, 104},
                         {'C', 31, 94, 14, 82, 5, 66},
                         {'C', 0, 56, 11, 50, 18, 59},
                         {'L', 25, 68},
                         {'Z'}};
    p.Open({.x = 3, .y = 5, .opacity = .4});
    p.Path(glove, kNight, {.stroke = kNight, .strokeWidth = 6, .round = true});
    p.Shut();
    p.Path(glove, Lin({{0, "#ffffff"}, {.5, kWarm}, {1, "#b4c3d0"}}),
           {.stroke = "#10253e", .strokeWidth = 3.5, .round = true});
    for (const Point gap : {Point{44, 42}, Point{60, 46}, Point{76, 52}})
        p.Line({gap, {gap.x, gap.y + 14}}, "#10253e", 2.5, .8, true);
    for (const double x : {49., 60., 71.}) p.Line({{x, 78}, {x - .5, 93}}, "#8292a3", 2, .7, true);
    const Points cuff = BoxPts(29, 101, 59, 20, 4);
    p.Poly(cuff, "#10253e", {.stroke = "#10253e", .strokeWidth = 5, .round = true});
    p.Plate(cuff, 2.5, "trim", 0);
    p.Lamp(76, 111, "warm", 2.6, 6);
}

void GuideRing(Pen& p) {
    p.Disc(64, 64, 56, {}, 0, {.stroke = kNight, .strokeWidth = 10, .strokeOpacity = .35});
    p.Disc(64, 64, 56, {}, 0, {.stroke = kAmber, .strokeWidth = 16, .strokeOpacity = .18});
    p.Disc(64, 64, 56, {}, 0, {.stroke = kAmber, .strokeWidth = 5});
    p.Disc(64, 64, 56, {}, 0, {.stroke = kWarm, .strokeWidth = 1.5});
}

void GuideSpotlight(Pen& p) {
    p.Rect(0, 0, 200, 200, Rad({{0, "#fff", 0}, {.5, "#fff", 0}, {.95, "#fff", 1}, {1, "#fff", 1}}));
}

void GuidePlace(Pen& p) {
    p.Rect(2, 2, 60, 60, kGuideGreen, 6, {.fillOpacity = .35, .stroke = kGuideGreen, .strokeWidth = 4});
}

void GuideArrow(Pen& p) {
    const Points chevron = {{7, 5}, {21, 18}, {7, 31}};
    p.Line(chevron, kNight, 10, .5, true);
    p.Line(chevron, kGuideGreen, 6, 1, true);
}

const Pictures guides{Picture("guide-hand", 96, 124, GuideHand).Pivot(.36, .97),
                      {"guide-ring", 128, 128, GuideRing},
                      Picture("guide-spotlight", 200, 200, GuideSpotlight).Density(1).Margin(0),
                      Picture("guide-place", 64, 64, GuidePlace).Border(16),
                      {"guide-arrow", 28, 36, GuideArrow}};

}  // namespace
