#include "engine/drawing/SpriteGroup.h"

template struct Registered<SpriteGroup>;
template struct Registered<SpriteLight>;

Colour SpriteLight::At(float way) {
    struct Stop {
        float way;
        Colour colour;
    };
    constexpr Colour Warm{1, 0.945f, 0.839f}, Night{0.008f, 0.031f, 0.102f};
    constexpr std::array<Stop, 4> Stops = {{{0, Warm.WithAlpha(0.2f)}, {0.4f, Warm.WithAlpha(0.04f)}, {0.6f, Night.WithAlpha(0.02f)}, {1, Night.WithAlpha(0.24f)}}};
    if (way <= 0) return Stops.front().colour;
    for (size_t i = 1; i < Stops.size(); ++i) {
        const Stop &from = Stops[i - 1], &to = Stops[i];
        if (way > to.way) continue;
        const float share = (way - from.way) / (to.way - from.way);
        return {glm::mix(from.colour.r, to.colour.r, share), glm::mix(from.colour.g, to.colour.g, share),
                glm::mix(from.colour.b, to.colour.b, share), glm::mix(from.colour.a, to.colour.a, share)};
    }
    return Stops.back().colour;
}
