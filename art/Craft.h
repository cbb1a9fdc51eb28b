// Small craft that ships, battles and icons show alike.
#pragma once

#include "Pen.h"

// 26 x 24 units at scale 1, nose to the right, centred.
void Fighter(Pen& p, double x = 0, double y = 0, double scale = 1, const ToneOf& tone = "armour");
// Lies along x with its tail at x and its nose to the right.
void Missile(Pen& p, double x, double y, double length = 56, Colour tip = "#f0a23c", double thick = 1);
