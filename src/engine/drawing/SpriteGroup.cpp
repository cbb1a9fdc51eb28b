/*
 * Works out the tint of the sunlight by mixing in straight lines between four fixed stops: a warm
 * tint that fades away, then a night tint that grows. It also instantiates the registration of
 * both components.
 */
#include "engine/drawing/SpriteGroup.h"

template struct Registered<SpriteGroup>;
template struct Registered<SpriteLight>;

Colour SpriteLight::At(float way) {
    struct Stop {
        float way;
        Colour colour;
    };
    constexpr Colour kWarm{1, 0.945f, 0.839f}, kNight{0.008f, 0.031f, 0.102f};
    constexpr std::array<Stop, 4> kStops = {{{0, kWarm.WithAlpha(0.15f)},
                                             {0.45f, kWarm.WithAlpha(0.03f)},
                                             {0.7f, kNight.WithAlpha(0)},
                                             {1, kNight.WithAlpha(0.3f)}}};
    if (way <= 0) return kStops.front().colour;
    for (size_t i = 1; i < kStops.size(); ++i) {
        const Stop &from = kStops[i - 1], &to = kStops[i];
        // The first stop that is not before the place ends the stretch. For 0.225 that is the
        // second: the share is 0.5 and the alpha 0.09.
        if (way > to.way) continue;
        const float share = (way - from.way) / (to.way - from.way);
        return {glm::mix(from.colour.r, to.colour.r, share), glm::mix(from.colour.g, to.colour.g, share),
                glm::mix(from.colour.b, to.colour.b, share), glm::mix(from.colour.a, to.colour.a, share)};
    }
    return kStops.back().colour;
}
