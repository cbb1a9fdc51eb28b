// The drawing kit of all pictures. Light always comes from the upper left; a mirrored pen mirrors outlines, never
// light. Lengths are in units of the screen, y runs downwards.
#pragma once

#include <cairo.h>

#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// Colours

struct Colour {
    double r = 0, g = 0, b = 0;

    constexpr Colour() = default;
    constexpr Colour(double red, double green, double blue) : r(red), g(green), b(blue) {}
    constexpr Colour(const char* hex)  // "#35e1e1" or "#fff"
        : r(Part(hex, 0)), g(Part(hex, 1)), b(Part(hex, 2)) {}

private:
    static constexpr int Digit(char c) { return c <= '9' ? c - '0' : (c | 32) - 'a' + 10; }
    static constexpr double Part(const char* hex, int i) {
        return hex[4] ? (Digit(hex[1 + 2 * i]) * 16 + Digit(hex[2 + 2 * i])) / 255.0 : Digit(hex[1 + i]) / 15.0;
    }
};

// A material in five steps: deep, shade, mid, light, shine.
using Tone = std::array<Colour, 5>;

Colour Mix(Colour a, Colour b, double k);
// The tone's colour for a surface that is turned away from the light (-1) up to one that faces it (+1).
Colour Ramp(const Tone& tone, double facing);
// A tone around one colour.
Tone ToneOfColour(Colour c);

// The materials of a fleet. Recipes call them by name ("armour", "light"), so that one recipe serves every fleet.
struct Palette {
    Tone armour{"#4d5d73", "#8292a3", "#bac5cc", "#e2e5e1", "#fffbef"};
    Tone hull{"#0b1524", "#1c2c41", "#31465d", "#4d667e", "#8eabc2"};
    Tone steel{"#141d29", "#384655", "#6d7e8d", "#a9b7c2", "#f2f7fa"};
    Tone trim{"#063743", "#0b5f6d", "#128d99", "#35c2c6", "#a8f5f0"};
    Tone brass{"#3a2012", "#7d4a28", "#b9783f", "#e3a765", "#ffe6bd"};
    Colour light = "#35e1e1", warm = "#ffc46b";
    bool foe = false, coat = false;
};
inline constexpr Palette kOwn;
inline constexpr Palette kFoe{.armour{"#17141d", "#332c38", "#574b57", "#86747b", "#f0cfc0"},
                              .hull{"#1b0911", "#3d1421", "#642434", "#8c3c4a", "#d78f8c"},
                              .trim{"#4a0a1c", "#8f1535", "#d0284d", "#ff5674", "#ffc4c4"},
                              .light = "#ff4a55",
                              .warm = "#ffb26b",
                              .foe = true};

// With it a recipe leaves nothing but its armour, in greys: a coat that lies over the picture and takes a ship's paint.
inline constexpr Palette kCoat{.armour{"#585858", "#969696", "#d2d2d2", "#efefef", "#fdfdfd"}, .coat = true};

// A material of the palette by name, or a tone of its own.
struct ToneOf {
    ToneOf(const char* paletteName) : name(paletteName) {}
    ToneOf(const Tone& tone) : own(tone) {}
    std::string_view name;
    Tone own;
};

// "light" or "warm" of the palette, or a colour.
struct LightOf {
    LightOf(const char* nameOrHex) : name(nameOrHex) {}
    LightOf(Colour colour) : own(colour) {}
    std::string_view name;
    Colour own;
};

inline constexpr Colour kWarm = "#fffbef", kTeal = "#35e1e1", kRed = "#f7365c", kDim = "#9db6cc", kInk = "#04222c";
inline constexpr Colour kAmber = "#ffc04d", kFood = "#ff9a3c", kIron = "#c3cdd6", kCore = "#a9dcff",
                        kUranium = "#5fe08a";
inline constexpr Colour kNight = "#02070f";

// Paints

struct Stop {
    double at;
    Colour colour;
    double alpha = 1;
};
using Stops = std::vector<Stop>;

struct Paint {
    enum Kind { None, Solid, Linear, Radial };
    Kind kind = None;
    Colour colour;
    Stops stops;
    std::array<double, 5> where{};  // linear: x1 y1 x2 y2; radial: centre, radius, focus
    bool user = false;              // measured in units, not in fractions of the painted shape

    Paint() = default;
    Paint(Colour c) : kind(Solid), colour(c) {}
    Paint(const char* hex) : kind(Solid), colour(hex) {}
};

Paint Lin(Stops stops, std::array<double, 4> from_to = {0, 0, 1, 1}, bool user = false);
Paint Rad(Stops stops, std::array<double, 3> centreRadius = {.5, .5, .5}, bool user = false);
Paint Rad(Stops stops, std::array<double, 3> centreRadius, std::array<double, 2> focus);
// White, the colour, nothing.
Paint Glow(Colour c, double alpha = 1, Colour core = "#ffffff");
// Something round.
Paint Ball(const Tone& tone);
// Light over an edge: white at the upper left, dark at the lower right; and the reverse for what is sunk.
const Paint& Lit();
const Paint& Sunk();

// Outlines

struct Point {
    double x, y;
};
using Points = std::vector<Point>;

// One step of a path: {'M',x,y} {'L',x,y} {'C',x1,y1,x2,y2,x,y} {'A',radius,big,sweep,x,y} {'Z'},
// or a whole ellipse {'O',x,y,rx,ry}.
struct Step {
    char kind;
    double a = 0, b = 0, c = 0, d = 0, e = 0, f = 0;
};
using Steps = std::vector<Step>;

Steps Along(const Points& points, bool close = true);
Steps operator+(Steps a, const Steps& b);

struct Cut {  // of the corners, clockwise from the upper left
    Cut(double all) : tl(all), tr(all), br(all), bl(all) {}
    Cut(double topLeft, double topRight, double bottomRight, double bottomLeft)
        : tl(topLeft), tr(topRight), br(bottomRight), bl(bottomLeft) {}
    double tl, tr, br, bl;
};

Points BoxPts(double x, double y, double w, double h, Cut cut = 0);
Points Ngon(double x, double y, double r, int corners, double turn = 0);
Points Moved(Points points, double dx, double dy);
double Area(const Points& points);
// Every edge moved inwards; the points run clockwise on the screen.
Points Inset(const Points& points, double by);

// The pen

struct Style {
    double fillOpacity = 1;
    Paint stroke;
    double strokeWidth = 1;
    double strokeOpacity = 1;
    bool round = false;     // joins
    bool roundCap = false;  // ends
    std::vector<double> dashes;
    double opacity = 1;  // of fill and stroke alike
};

struct Group {
    double x = 0, y = 0, scale = 1, rotate = 0;  // degrees, clockwise
    double opacity = 1;
    Steps clip;  // inside the moved group
};

enum class At { Start, Middle, End };

struct Type {
    At at = At::Start;
    bool cond = false;  // condensed: 86 % wide
    bool bold = true;
    double shade = .6;  // of the dark copy underneath
    double space = 0;   // between letters
    double opacity = 1;
};

double Width(std::string_view text, double size = 20, bool cond = false, bool bold = true, double space = 0);

class Pen {
public:
    // A mirrored pen draws within a field of this width.
    explicit Pen(cairo_t* surface, const Palette& palette = kOwn, double width = 0, bool flip = false)
        : cr(surface), pal(&palette), w(width), flip(flip) {}

    cairo_t* const cr;
    // Whether outlines are mirrored, and within a field of which width.
    bool Mirrored() const { return flip; }
    double FieldWidth() const { return w; }
    bool DrawsCoat() const { return pal->coat; }
    bool DrawsFoe() const { return pal->foe; }

    const Tone& T(const ToneOf& tone) const;
    Colour Light(const LightOf& light) const;

    // Plain shapes
    void Poly(const Points& points, const Paint& fill = {}, const Style& style = {});
    void Path(const Steps& steps, const Paint& fill = {}, const Style& style = {});
    void Rect(double x, double y, double width, double height, const Paint& fill = {}, double r = 0,
              const Style& style = {});
    void Disc(double x, double y, double r, const Paint& fill = {}, double ry = 0, const Style& style = {});
    void Line(const Points& points, const Paint& colour, double width = 1, double alpha = 1, bool round = false);

    // Everything up to Shut is moved, clipped and faded together. The place is never mirrored.
    void Open(const Group& group = {});
    void Shut();
    // Another recipe at a place of this picture, with a palette and a mirrored field of its own if need be.
    using Recipe = std::function<void(Pen&)>;
    void Use(const Recipe& recipe, double x = 0, double y = 0, double scale = 1, double rotate = 0);
    void Use(const Recipe& recipe, const Palette& palette, double width, bool flip, const Group& place = {});

    // Raised and sunk things
    void Shadow(const Points& points, double drop = 3, double alpha = .5);
    // A raised plate: shadow, edges shaded by their direction, top face. Returns the outline of the face.
    Points Plate(const Points& points, double bevel = 2, const ToneOf& tone = "armour", double drop = 2,
                 double lighter = 0, const Paint& face = {});
    Points Bevel(const Points& points, double bevel, const ToneOf& tone);
    void Well(const Points& points, const Paint& fill = "#0b1524", double bevel = 1);
    void Groove(const Points& points, double alpha = 1);
    void Rivets(const Points& points, double r = 1.1);
    void Lamp(double x, double y, const LightOf& colour = "light", double r = 1.6, double halo = 4.5);
    void Vent(double x, double y, double width, double height, int slots = 4, bool across = false);
    void Tube(double x, double y, double width, double height, const ToneOf& tone = "steel", bool up = false,
              double r = 0, double drop = 2);
    void Ring(double x, double y, double r, const ToneOf& tone = "armour", double rim = 3, double drop = 2);
    void Pit(double x, double y, double r, const Paint& fill = "#0b1524");
    void Dome(double x, double y, double r, const LightOf& colour = "light", double halo = 0);
    // Uneven plating: the field is split at random, each piece a little lighter or darker.
    void Panels(double x, double y, double width, double height, uint32_t seed, double size = 14, double alpha = 1);
    // The same, ending exactly at the edge of a plate.
    void Plating(const Points& points, uint32_t seed, double size = 16, double alpha = .8);

    // Writing and glyphs. The baseline is at y.
    void Text(std::string_view text, double x, double y, double size = 20, const Paint& fill = kWarm,
              const Type& type = {});
    // A glyph of the icon font by its name, centred; white to blue grey unless a colour is given.
    void Icon(const char* name, double x, double y, double size = 40, const Paint& fill = {}, double shade = .65);

private:
    const Palette* pal;
    double w;
    bool flip;
    std::vector<double> groups;  // opacity of each open group

    double X(double x) const { return flip ? w - x : x; }
    Points P(const Points& points) const;
    Steps P(const Steps& steps) const;
    void Put(const Steps& steps, const Paint& fill, const Style& style = {});
    void Trace(const Steps& steps);
    void SetSource(const Paint& paint, double alpha, const Steps& shape);
};

// The same numbers for the same seed, wherever and whenever the art is drawn.
class Random {
public:
    explicit Random(uint32_t seed);
    double operator()();  // 0 up to 1
    double Uniform(double a, double b) { return a + (b - a) * (*this)(); }
    double Gauss(double mean, double spread);
    int Below(int n);
    int Range(int from, int to) { return from + Below(to - from); }
    template <class List>
    auto Choice(const List& list) {
        return *(std::begin(list) + Below(int(std::size(list))));
    }
    template <class T>
    T Choice(std::initializer_list<T> list) {
        return *(list.begin() + Below(int(list.size())));
    }

private:
    uint32_t Next();
    uint32_t Bits(int count) { return Next() >> (32 - count); }
    std::array<uint32_t, 624> state;
    int at = 624;
    double spare = 0;
    bool hasSpare = false;
};
