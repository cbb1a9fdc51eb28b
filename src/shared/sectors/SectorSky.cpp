#include "shared/sectors/SectorSky.h"

#include <cmath>

namespace {

constexpr float kFar = 0.01f, kMiddle = 0.03f, kNear = 0.06f;

SkyBody Sun(float x, float y, float size, const char* colour = "") {
    return {std::string("sun-light") + colour, x, y, size, 0, kFar, 1, true};
}
// Rises from the lower edge; the place is the middle of the planet, about which its light can be turned.
SkyBody Rising(const char* kind, float x, float y, float radius, float turn = 0) {
    constexpr float kRadius = 640, kBelowMiddle = 420, kRadian = 0.0174533f;  // of the picture
    const float size = radius / kRadius, below = kBelowMiddle * size;
    return {std::string("planet-") + kind + "-rise",
            x + below * std::sin(turn * kRadian),
            y - below * std::cos(turn * kRadian),
            size,
            turn,
            kNear};
}
// At the lower left it lies right below the sun.
SkyBody RisingLeft(const char* kind, float x, float y, float radius) { return Rising(kind, x, y, radius, 30); }
SkyBody Ringed(const char* kind, float x, float y, float radius) {
    constexpr float kRadius = 320, kRightOfMiddle = 60, kBelowMiddle = 190;
    const float size = radius / kRadius;
    return {
        std::string("planet-") + kind + "-ring", x - kRightOfMiddle * size, y - kBelowMiddle * size, size, 0, kNear};
}
SkyBody Distant(const char* kind, float x, float y, float radius) {
    return {std::string("planet-") + kind + "-far", x, y, radius / 40, 0, kMiddle};
}
SkyBody Belt(float x, float y, float size, float turn, float strength = 0.8f) {
    return {"belt", x, y, size, turn, kMiddle, strength};
}
SkyBody Harbour(float x, float y, float size) { return {"harbour-far", x, y, size, 0, kMiddle}; }

const std::vector<SectorSky>& Skies() {
    static const std::vector<SectorSky> skies = {
        {"ocean", {Sun(186, 136, 1.6f), Distant("moon", 546, 150, 32), Rising("ocean", 1170, 1044, 564)}},
        {"gas", {Sun(330, 120, 1.1f, "-white"), Distant("ice", 590, 146, 27), Ringed("gas", 1130, 860, 380)}},
        {"ice", {Sun(150, 150, 1.2f, "-white"), Belt(610, 176, 0.9f, -4), RisingLeft("ice", 230, 1390, 910)}},
        {"desert",
         {Sun(240, 126, 1.9f), Distant("desert", 500, 146, 27), Distant("moon", 560, 176, 11),
          Rising("desert", 1110, 912, 432)}},
        {"lava", {Sun(170, 150, 2.2f, "-red"), Belt(640, 164, 0.8f, 5, 0.7f), RisingLeft("lava", 200, 1140, 660)}},
        {"moon", {Sun(420, 116, 1, "-white"), Harbour(620, 140, 0.62f), Rising("moon", 1100, 870, 390)}},
        {"ocean",
         {{"black-hole", 250, 150, 0.9f, 0, kFar}, Belt(660, 172, 0.8f, 6, 0.6f), RisingLeft("ocean", 240, 1300, 820)}},
        {"gas",
         {Sun(176, 128, 1.3f), Sun(252, 166, 0.7f, "-red"), Distant("moon", 560, 660, 34),
          Rising("gas", 1180, 1180, 700)}},
        {"ice", {Sun(160, 140, 1.5f), Harbour(500, 150, 0.7f), Ringed("ice", 1130, 880, 400)}},
        {"desert", {Sun(300, 124, 1.2f, "-white"), Distant("gas", 560, 148, 34), RisingLeft("desert", 200, 1280, 800)}},
        {"lava",
         {{"sun", 214, 150, 0.62f, 0, kFar},
          Sun(214, 150, 1.6f, "-red"),
          Distant("lava", 530, 150, 30),
          Rising("lava", 1130, 960, 480)}},
        {"moon",
         {Sun(190, 140, 1.3f, "-white"), Distant("ocean", 570, 150, 33), Belt(620, 172, 0.8f, -8, 0.7f),
          RisingLeft("moon", 220, 1120, 640)}},
    };
    return skies;
}

}  // namespace

const SectorSky* FindSectorSky(int sector) {
    return sector >= 1 && sector <= static_cast<int>(Skies().size()) ? &Skies()[static_cast<size_t>(sector - 1)]
                                                                     : nullptr;
}
