// Noise that places clouds, weather and craters, and the soft puffs they are made of.
#pragma once

#include <vector>

#include "Pen.h"

class Noise {
public:
    explicit Noise(uint32_t seed);
    // Smooth values from 0 to 1. With a period it repeats after so many steps in x and y.
    double At(double x, double y, int periodX = 0, int periodY = 0) const;
    // Several octaves of it: hills, and hills folded into sharp ridges.
    double Hills(double x, double y, int octaves = 4) const;
    double Ridges(double x, double y, int octaves = 4) const;

private:
    std::vector<double> values;
};

Paint Puff(Colour colour);
