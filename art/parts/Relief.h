// What has grown and wasn't built: limbs that swell out of each other, modelled in depth and lit as one body.
//
//     Relief body(pen, -16, -16, 224, 224);
//     body.Grow({.path{{20, 96}, {90, 70}, {170, 90}}, .half{4, 14, 3}, .tone = muscle, .fibres = 1});
//     body.Paint();
#pragma once

#include <vector>

#include "Pen.h"

struct Limb {
    Points path;                       // its axis: a smooth line through these points
    std::vector<double> half;          // half its width, from one end of the axis to the other
    std::vector<double> height = {0};  // of the axis above the ground
    Tone tone;
    double flat = .8;   // how far it rises above its axis, for its width
    double fibres = 0;  // depth of the grooves along it
    double gloss = .3;
};

class Relief {
public:
    // The field that it covers, in units of the pen.
    Relief(Pen& pen, double left, double top, double width, double height);
    void Grow(const Limb& limb);
    void Paint() const;

private:
    static constexpr float kGround = -6;  // What is lower can't be seen.
    struct Grain {                        // what lies on top at one pixel
        float height = kGround, cover = 0, gloss = 0;
        int tone = 0;
    };
    struct Box {  // of pixels
        int left, top, right, bottom;
        size_t Index(int column, int row) const { return size_t(row - top) * (right - left) + column - left; }
    };
    Pen& pen;
    const double left, top, pixel;
    const Box field;
    std::vector<Grain> grains;
    std::vector<Tone> tones;

    Box Around(Point a, Point b, double reach) const;
    Point PlaceOf(int column, int row) const { return {left + (column + .5) * pixel, top + (row + .5) * pixel}; }
    const Grain& At(int column, int row) const;
    double Shadow(int column, int row) const;
    double Hollow(int column, int row) const;
};
