/*
 * Keeps a fixed table of sky scenes and finds one by the number of its sector. Small helpers turn
 * a kind, a place and a radius on the screen into a picture name, a scale and a depth, so that the
 * table speaks of visible planets and not of picture sizes. The order counts twice: scenes stand
 * in the order of the sectors, and the bodies of a scene run from the farthest to the nearest.
 */
#include "shared/sectors/SectorSky.h"

#include <cmath>

namespace {

// When the view moves by 100 units, these layers follow by 1, 3 and 6, which gives the sky its
// depth.
constexpr float kFar = 0.01f, kMiddle = 0.03f, kNear = 0.06f;

SkyBody Sun(float x, float y, float size, const char* colour = "") {
    return {std::string("sun-light") + colour, x, y, size, 0, kFar, 1, true};
}
// Rises from the lower edge; the place is the middle of the planet, about which its light can be turned.
SkyBody Rising(const char* kind, float x, float y, float radius, float turn = 0) {
    constexpr float kRadius = 640, kBelowMiddle = 420, kRadian = 0.0174533f;  // of the picture
    const float size = radius / kRadius, below = kBelowMiddle * size;
    // The planet's middle lies below that of the picture, so a turned picture must also move
    // around the planet. At radius 640 and 12 degrees, its middle goes about 87 units to the right
    // of the planet's middle and 411 above it. With no turn it stands straight above.
    return {std::string("planet-") + kind + "-rise",
            x + below * std::sin(turn * kRadian),
            y - below * std::cos(turn * kRadian),
            size,
            turn,
            kNear};
}
// Between the buttons below. Its bright edge stays under the ship's gauges.
SkyBody RisingBelow(const char* kind, float radius) {
    // Adding the radius to kTop keeps the planet's upper edge at 608 for every size: radius 910
    // puts the middle at 1518, radius 640 at 1248.
    constexpr float kX = 470, kTop = 608, kTurn = 12;
    return Rising(kind, kX, kTop + radius, radius, kTurn);
}
SkyBody Ringed(const char* kind, float x, float y, float radius) {
    constexpr float kRadius = 320, kRightOfMiddle = 60, kBelowMiddle = 190;
    // The place given is the planet's middle, which is off the picture's middle by the two
    // offsets, so these grow with the scale. Radius 330 gives a scale of 1.03, and the picture
    // moves about 62 to the left and 196 up.
    const float size = radius / kRadius;
    return {
        std::string("planet-") + kind + "-ring", x - kRightOfMiddle * size, y - kBelowMiddle * size, size, 0, kNear};
}
SkyBody Distant(const char* kind, float x, float y, float radius) {
    // The planet has a radius of 40 in its picture, so a radius of 32 gives a scale of 0.8.
    return {std::string("planet-") + kind + "-far", x, y, radius / 40, 0, kMiddle};
}
SkyBody Belt(float x, float y, float size, float turn, float strength = 0.8f) {
    return {"belt", x, y, size, turn, kMiddle, strength};
}
SkyBody Harbour(float x, float y, float size) { return {"harbour-far", x, y, size, 0, kMiddle}; }

const std::vector<SectorSky>& Skies() {
    // Built on the first call and kept from then on, so pointers to its entries stay valid. A
    // scene inserted in the middle would shift every later sector to another sky.
    static const std::vector<SectorSky> skies = {
        {"ocean", {Sun(186, 136, 1.6f), Distant("moon", 600, 666, 32), Rising("ocean", 1170, 1044, 564)}},
        {"gas", {Sun(330, 120, 1.1f, "-white"), Distant("ice", 1060, 214, 27), Ringed("gas", 1210, 890, 330)}},
        {"ice", {Sun(150, 150, 1.2f, "-white"), Belt(610, 176, 0.9f, -4), RisingBelow("ice", 910)}},
        {"desert",
         {Sun(240, 126, 1.9f), Distant("desert", 560, 662, 27), Distant("moon", 620, 692, 11),
          Rising("desert", 1110, 912, 432)}},
        {"lava", {Sun(170, 150, 2.2f, "-red"), Belt(640, 164, 0.8f, 5, 0.7f), RisingBelow("lava", 660)}},
        {"moon", {Sun(420, 116, 1, "-white"), Harbour(1060, 220, 0.62f), Rising("moon", 1100, 870, 390)}},
        {"ocean", {{"black-hole", 250, 150, 0.9f, 0, kFar}, Belt(660, 172, 0.8f, 6, 0.6f), RisingBelow("ocean", 820)}},
        {"gas",
         {Sun(176, 128, 1.3f), Sun(252, 166, 0.7f, "-red"), Distant("moon", 560, 660, 34),
          Rising("gas", 1180, 1180, 700)}},
        {"ice", {Sun(160, 140, 1.5f), Harbour(1050, 220, 0.7f), Ringed("ice", 1210, 900, 340)}},
        {"desert", {Sun(300, 124, 1.2f, "-white"), Distant("gas", 1060, 216, 34), RisingBelow("desert", 800)}},
        {"lava",
         {{"sun", 214, 150, 0.62f, 0, kFar},
          Sun(214, 150, 1.6f, "-red"),
          Distant("lava", 600, 666, 30),
          Rising("lava", 1130, 960, 480)}},
        {"moon",
         {Sun(190, 140, 1.3f, "-white"), Distant("ocean", 1060, 216, 33), Belt(620, 172, 0.8f, -8, 0.7f),
          RisingBelow("moon", 640)}},
    };
    return skies;
}

}  // namespace

const SectorSky* FindSectorSky(int sector) {
    // The size is cast to int so that a negative sector compares as negative. With twelve scenes,
    // 12 gives the last one, while 0 and 13 give nullptr.
    return sector >= 1 && sector <= static_cast<int>(Skies().size()) ? &Skies()[static_cast<size_t>(sector - 1)]
                                                                     : nullptr;
}
