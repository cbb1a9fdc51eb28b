// Keys: shadow, lip, face; pressed they lose the lip and sink.
#include "Recipes.h"

namespace {

constexpr double kLip = 5;
constexpr double kTraceOfColour = .5;

void Raised(Pen& p, double w, double h, const Tone& tone, double cut, bool selected, bool off) {
    const Points face = BoxPts(0, 0, w, h - kLip, cut), lip = Moved(face, 0, kLip);
    if (selected) Glowing(p, BoxPts(0, 0, w, h, cut), kTeal, {{16, .08}, {10, .14}, {5, .3}});
    else p.Shadow(lip, 3, .55);
    p.Poly(lip, Mix(tone[0], "#000814", .25));
    p.Poly(Moved(face, 0, 1), tone[0]);
    p.Poly(face, tone[1]);
    p.Poly(p.Bevel(face, 2, tone),
           Lin({{0, Mix(tone[3], tone[2], .25)}, {.48, tone[2]}, {1, Mix(tone[2], tone[1], .6)}}, {0, 0, .08, 1}));
    p.Line({{cut + 2, 3}, {w - cut - 2, 3}}, "#ffffff", 1.4, off ? .12 : .42);
    if (selected) p.Poly(BoxPts(1.5, 1.5, w - 3, h - 3, cut), {}, {.stroke = "#c9ffff", .strokeWidth = 2.5});
}

void Pressed(Pen& p, double w, double h, const Tone& tone, double cut) {
    const Points outline = BoxPts(0, kLip - 1, w, h - kLip + 1, cut), inner = Inset(outline, 2);
    p.Poly(outline, tone[0]);
    p.Poly(inner, Lin({{0, Mix(tone[1], tone[0], .5)}, {.3, tone[1]}, {1, Mix(tone[1], tone[2], .55)}}, kDown),
           {.stroke = Sunk(), .strokeWidth = 1.5});
}

std::vector<Picture> Keys() {
    struct Colouring {
        const char* name;
        const Tone& tone;
    };
    struct Cutting {
        const char* name;
        double cut;
        Size usual;
    };
    std::vector<Picture> keys;
    for (const Cutting& c : {Cutting{"key", 10, {170, 68}}, Cutting{"bigkey", 15, {444, 90}}}) {
        const std::string name = c.name;
        const double cut = c.cut;
        const Borders borders{cut + 5, cut + 5, cut + 5, cut + 5 + kLip};
        const Size middle{16, c.usual.h};
        const auto add = [&](const std::string& state, const Tone& tone, bool selected, bool off) {
            keys.push_back(Sliced(
                name + state, c.usual, borders,
                [=](Pen& p, double w, double h) { Raised(p, w, h, tone, cut, selected, off); }, middle));
        };
        for (const Colouring& k :
             {Colouring{"-normal", kUi.normal}, Colouring{"-teal", kUi.teal}, Colouring{"-amber", kUi.amber},
              Colouring{"-red", kUi.red}, Colouring{"-green", kUi.green}}) {
            add(k.name, k.tone, false, false);
            add(std::string(k.name) + "-on", k.tone, true, false);
            keys.push_back(Sliced(
                name + k.name + "-down", c.usual, borders,
                [=, &tone = k.tone](Pen& p, double w, double h) { Pressed(p, w, h, tone, cut); }, middle));
        }
        add("-off", kUi.grey, false, true);
        // What can't be tapped now keeps a trace of its own colour along its edges.
        for (const Colouring& k :
             {Colouring{"-off-teal", kUi.teal}, Colouring{"-off-amber", kUi.amber}, Colouring{"-off-red", kUi.red}}) {
            Tone trace = kUi.grey;
            trace.back() = Mix(trace.back(), k.tone[3], kTraceOfColour);
            add(k.name, trace, false, true);
        }
    }
    return keys;
}

const Pictures keys(Keys());

}  // namespace
