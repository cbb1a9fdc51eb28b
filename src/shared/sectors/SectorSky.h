// What stands in the sky of each sector: one composition for each, around the ship in the middle. The art program shows
// its planet on the map of all sectors, and the game puts the pictures behind its ships.
//
// The light of every scene comes from the upper left, so a sun always stands there. A near planet rises between the
// ship and the buttons at the bottom, and turns its dark side to them; no bright edge runs behind the ship's gauges.
// Whatever is small keeps to the strip between the buttons and to the ship's right: visitors call above the ship.
#pragma once

#include <string>
#include <vector>

struct SkyBody {
    std::string picture;
    float x = 0, y = 0;  // units of the screen of 1280 x 720, from its upper left corner to the middle of the picture
    float size = 1;
    float turn = 0;       // degrees
    float nearness = 0;   // the share of the view's movements that it follows
    float strength = 1;   // how much of it is seen
    bool shines = false;  // adds its light to what lies behind
};

struct SectorSky {
    std::string planet;           // the kind that the map of all sectors shows
    std::vector<SkyBody> bodies;  // from the farthest
};

// Sectors count from 1.
const SectorSky* FindSectorSky(int sector);
