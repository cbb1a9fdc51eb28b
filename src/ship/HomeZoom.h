// How far the camera can move back from the player's ship at home, and how large its cells are on the screen.
#pragma once

// How much higher than 16:9 the screen is for its width, and at least 1. Panels have so much more height there.
float Narrowness();

// In multiples of the normal view. A screen narrower than 16:9 goes further back and so shows the same width, which a
// large ship and its visitors need to stay clear of the buttons.
float WidestHomeZoomRate();

// The side of a cell in the units of buttons and panels, at the camera's present zoom.
float CellOnCanvas();

// The least size of a camera that shows the whole ship, however small. The tutorial sees it from there.
constexpr float kLeastHomeView = 14;
