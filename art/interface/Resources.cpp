// What the player owns and pays with, in fields of 48 x 48.
#include "Recipes.h"

void FoodIcon(Pen& p) {  // a fruit with a leaf
    p.Disc(25.5, 28.5, 17, kNight, 0, {.fillOpacity = .4});
    // The light end of the gradient sits left of and above the middle, while the dark disc beneath
    // is moved 1.5 to the right and down; both suggest light from the upper left.
    p.Disc(24, 27, 17,
           Rad({{0, "#fff1cf"}, {.2, "#ffc680"}, {.55, kFood}, {.88, "#c9580f"}, {1, "#8f3607"}}, {.5, .5, .58},
               {.34, .28}));
    p.Path({{'M', 24, 11}, {'C', 24, 4, 31, 1, 40, 3}, {'C', 39, 10, 33, 14, 24, 12}, {'Z'}},
           Lin({{0, "#c8f08a"}, {.5, "#69b04a"}, {1, "#2b6a34"}}));
    p.Path({{'M', 24.5, 11.5}, {'C', 29, 9, 33, 6, 38, 4.2}}, {}, {.stroke = "#2b6a34"});
    p.Path({{'M', 12, 24}, {'C', 13, 18, 17, 15, 21, 14.5}}, {},
           {.stroke = "#ffffff", .strokeWidth = 2.6, .strokeOpacity = .7, .roundCap = true});
}

void IronIcon(Pen& p) {  // three ingots
    // The upper ingot comes last: it spans x 13 to 35 and ends at y 24, where the two lower ones
    // begin, so it rests across both.
    for (const Point& at : Points{{4, 24}, {22, 24}, {13, 9}}) {
        const double x = at.x, y = at.y;
        const Points ingot{{x + 5, y}, {x + 17, y}, {x + 22, y + 15}, {x, y + 15}};
        p.Shadow(ingot, 1.5);
        p.Poly(ingot, Lin({{0, "#eef3f5"}, {.5, "#b3bec7"}, {1, "#66737f"}}));
        // The lower corners follow the slanted sides: 4.4 down of 15, a side has moved 5 * 4.4 /
        // 15, about 1.5, which brings x + 5 to roughly x + 3.6.
        p.Poly({{x + 5, y}, {x + 17, y}, {x + 18.4, y + 4.4}, {x + 3.6, y + 4.4}}, "#ffffff", {.fillOpacity = .8});
        p.Poly({{x + 17, y}, {x + 22, y + 15}, {x + 18.8, y + 15}, {x + 15, y + 4.4}}, "#2c3844", {.fillOpacity = .4});
    }
}

void CoreIcon(Pen& p) {  // a charged crystal
    p.Disc(24, 24, 24, Glow("#7cc4ff", .6));
    // One shadow for the whole outline, since a shadow for each facet would darken its neighbours.
    // The facets share their corners: if one corner moves, it must move in all facets that touch
    // it, or a gap opens.
    p.Shadow({{24, 3}, {38, 16}, {38, 32}, {24, 45}, {10, 32}, {10, 16}}, 1.5);
    p.Poly({{24, 3}, {38, 16}, {30, 19}, {24, 15}}, "#d9f0ff");
    p.Poly({{24, 3}, {24, 15}, {18, 19}, {10, 16}}, "#ffffff");
    p.Poly({{10, 16}, {18, 19}, {18, 30}, {10, 32}}, "#c5e6ff");
    p.Poly({{38, 16}, {38, 32}, {30, 30}, {30, 19}}, "#6aa9e8");
    p.Poly({{18, 19}, {24, 15}, {30, 19}, {30, 30}, {24, 34}, {18, 30}}, Lin({{0, "#ffffff"}, {1, "#8fcbff"}}));
    p.Poly({{10, 32}, {18, 30}, {24, 34}, {24, 45}}, "#7db8ef");
    p.Poly({{24, 45}, {24, 34}, {30, 30}, {38, 32}}, "#3c74b8");
}

void UraniumIcon(Pen& p) {  // a glowing rod in its cage
    p.Disc(24, 24, 24, Glow("#39d873", .55));
    p.Shadow(BoxPts(13, 5, 22, 38, 3), 1.5);
    p.Rect(15, 8, 18, 32, Lin({{0, "#1d9a4c"}, {.25, "#eaffdf"}, {.5, "#6ff08f"}, {1, "#0e6a35"}}, kAcross), 2);
    // The clasps are painted after the rod to cover its ends: the rod runs from y 8 to 40, the
    // outer clasps from 4 to 11 and from 37 to 44.
    for (const double y : {4., 20.5, 37.})
        p.Plate(BoxPts(11, y, 26, 7, 2), 1.5, Tone{"#24313d", "#4b5b69", "#8494a1", "#bfcad2", "#f5f9fb"}, 1);
}

void MedalIcon(Pen& p) {  // a star on a ribbon
    for (const int side : {-1, 1}) {
        // side mirrors the band about x = 24, and its foot is shifted 8 towards the other side.
        // The right band runs from 30..42 at the top to 22..34 at the bottom, so the two cross
        // there, where the medal is painted over them.
        const auto ribbon = [&](double inner, double outer, double top, double bottom) {
            return Points{{24 + side * inner, top},
                          {24 + side * outer, top},
                          {24 + side * (outer - 8), bottom},
                          {24 + side * (inner - 8), bottom}};
        };
        p.Shadow(ribbon(6, 18, 2, 24), 1.5);
        p.Poly(ribbon(6, 18, 2, 24), side < 0 ? "#4fe9e6" : "#1fc2c6");
        p.Poly(ribbon(10, 14, 2, 24), side < 0 ? "#e2fffd" : "#a8f5f0");
    }
    p.Ring(24, 31, 15, Tone{"#6e3a0a", "#b96d16", "#f2a32e", "#ffc758", "#fff2cc"}, 2.5, 2);
    Star(p, 24, 31.5, 8.5, "#fff2cc");
}

namespace {

// The name must be unique among all pictures, as CheckNames in main.cpp throws on a repeat.
Picture Resource(const char* name, void (*draw)(Pen&)) { return Picture(name, 48, 48, draw).Density(3); }

const Pictures resources{Resource("res-food", FoodIcon), Resource("res-iron", IronIcon), Resource("res-core", CoreIcon),
                         Resource("res-uranium", UraniumIcon), Resource("res-medal", MedalIcon)};

}  // namespace
