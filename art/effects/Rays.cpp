// Light that stands behind something precious. White, to be tinted; the game lets two of them turn against each other.
#include <cmath>
#include <numbers>

#include "effects/Effects.h"
#include "space/Noise.h"

static Pen::Recipe Rays(uint32_t seed) {
    return [=](Pen& p) {
        constexpr double kPi = std::numbers::pi;
        constexpr int kCount = 13;
        Random random(seed);
        double at[kCount], width[kCount], strength[kCount];
        for (int i = 0; i < kCount; i++) {
            // Each ray strays at most a quarter step from its even place, so two neighbours stay
            // at least half a step, about .24 radian, apart.
            at[i] = 2 * kPi * (i + random.Uniform(-.25, .25)) / kCount;
            width[i] = random.Uniform(.05, .13), strength[i] = random.Uniform(.45, 1);
        }
        ShadeField(p, 0, 0, 256, 256, [&](double x, double y) {
            const double r = std::hypot(x - 128, y - 128) / 126, angle = std::atan2(y - 128, x - 128);
            if (r >= 1) return Shade{"#ffffff", 0};
            // Rays add up as bell curves over the angle. The remainder brings the difference into
            // half a turn either way: 3.1 against -3.1 gives about -.08 and not 6.2, so a ray
            // stays whole across the jump of atan2.
            double light = 0;
            for (int i = 0; i < kCount; i++)
                light += strength[i] * std::exp(-std::pow(std::remainder(angle - at[i], 2 * kPi) / width[i], 2));
            // Reaches zero at the rim, where the early return takes over without a visible edge.
            const double fall = (1 - r) * (1 - r);
            return Shade{"#ffffff", std::min(1., (light * .8 + std::exp(-r * 7)) * fall)};
        });
    };
}

static const Pictures rays{{"light-rays", 256, 256, Rays(4)}};
