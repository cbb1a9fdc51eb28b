#include "engine/widgets/Graphic.h"

Tint Graphic::TintAt(float groupAlpha) const {
    return {.colour = colour.WithAlpha(colour.a * groupAlpha), .grey = grey ? 1.0f : 0.0f};
}
