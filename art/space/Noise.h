// Noise that places clouds, weather and craters, and the soft puffs they are made of.
#pragma once

#include <vector>

#include "Pen.h"

struct Spot {
    double x, y, z;
};

class Noise {
public:
    explicit Noise(uint32_t seed);
    // Smooth values from 0 to 1. With a period it repeats after so many steps in x and y.
    double At(double x, double y, int periodX = 0, int periodY = 0) const;
    // Several octaves of it: hills, and hills folded into sharp ridges.
    double Hills(double x, double y, int octaves = 4) const;
    double Ridges(double x, double y, int octaves = 4) const;
    // The same in space, so that it lies on a sphere without a seam or a pole.
    double At(const Spot& place) const;
    double Hills(Spot place, int octaves) const;
    double Ridges(Spot place, int octaves) const;

private:
    std::vector<double> values;
};

// From 0 to 1 while v goes from one value to the other, softly at both ends.
double Ease(double from, double to, double v);

Paint Puff(Colour colour);

// The side of a pixel in units. They are coarse in a drawing that is only noted down, to see whether it has changed.
double PixelOf(const Pen& pen);

struct Shade {
    Colour colour;
    double alpha = 1;
};
// Paints a field pixel by pixel; the function gets the place in units.
void ShadeField(Pen& pen, double x, double y, double width, double height,
                const std::function<Shade(double x, double y)>& shade);
