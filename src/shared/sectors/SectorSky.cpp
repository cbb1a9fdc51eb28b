#include "shared/sectors/SectorSky.h"

namespace {

constexpr float kFar = 0.01f, kMiddle = 0.03f, kNear = 0.06f;

SkyBody Sun(float x, float y, float size, const char* colour = "") {
    return {std::string("sun-light") + colour, x, y, size, 0, kFar, 1, true};
}
// Rises from the lower edge; the place is the middle of the planet.
SkyBody Rising(const char* kind, float x, float y, float radius) {
    constexpr float kRadius = 640, kBelowMiddle = 420;  // of the picture
    const float size = radius / kRadius;
    return {std::string("planet-") + kind + "-rise", x, y - kBelowMiddle * size, size, 0, kNear};
}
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
        {"ocean", {Sun(186, 136, 1.6f), Distant("moon", 762, 134, 20), Rising("ocean", 1192, 1010, 560)}},
        {"gas", {Sun(330, 120, 1.1f, "-white"), Distant("ice", 520, 664, 15), Ringed("gas", 1105, 836, 316)}},
        {"ice", {Sun(150, 150, 1.2f, "-white"), Belt(560, 178, 0.8f, -4), Rising("ice", 1240, 1490, 960)}},
        {"desert",
         {Sun(240, 126, 1.9f), Distant("desert", 700, 130, 15), Distant("moon", 752, 158, 6),
          Rising("desert", 1100, 930, 430)}},
        {"lava", {Sun(170, 150, 2.2f, "-red"), Belt(620, 160, 0.7f, 5, 0.6f), Rising("lava", 1165, 1180, 660)}},
        {"moon", {Sun(420, 116, 1, "-white"), Harbour(560, 656, 0.8f), Rising("moon", 1080, 880, 390)}},
        {"ocean",
         {{"black-hole", 250, 150, 0.9f, 0, kFar}, Belt(640, 172, 0.7f, 6, 0.5f), Rising("ocean", 1230, 1330, 820)}},
        {"gas",
         {Sun(176, 128, 1.3f), Sun(252, 166, 0.7f, "-red"), Distant("moon", 560, 662, 17),
          Rising("gas", 1235, 1170, 700)}},
        {"ice", {Sun(160, 140, 1.5f), Harbour(740, 136, 0.5f), Ringed("ice", 1110, 860, 346)}},
        {"desert", {Sun(300, 124, 1.2f, "-white"), Distant("gas", 560, 656, 26), Rising("desert", 1215, 1560, 1010)}},
        {"lava",
         {{"sun", 214, 150, 0.62f, 0, kFar},
          Sun(214, 150, 1.6f, "-red"),
          Distant("lava", 740, 136, 16),
          Rising("lava", 1130, 960, 480)}},
        {"moon",
         {Sun(190, 140, 1.3f, "-white"), Belt(560, 172, 0.7f, -8, 0.6f), Distant("ocean", 560, 656, 24),
          Rising("moon", 1200, 1120, 640)}},
    };
    return skies;
}

}  // namespace

const SectorSky* FindSectorSky(int sector) {
    return sector >= 1 && sector <= static_cast<int>(Skies().size()) ? &Skies()[static_cast<size_t>(sector - 1)]
                                                                     : nullptr;
}
