/*
 * Ranks layers by name for drawing and works out the box that a sprite takes up in the world.
 */
#include "engine/SpriteRenderer.h"

#include "engine/Object.h"

static const Registered<SpriteRenderer> spriteRenderer;
static const Registered<LineRenderer> lineRenderer;
static const Registered<SpriteMask> spriteMask;

int Layers::Order(const std::string& layer) {
    static const std::unordered_map<std::string, int> orders = [] {
        constexpr const char* BackToFront[] = {"",
                                               "BOTTOM_PART",
                                               "BOTTOM_PART_BROKEN",
                                               "BOTTOM_PART_LIVE",
                                               "MAIN_PART",
                                               "MAIN_PART_BROKEN",
                                               "MAIN_PART_LIVE",
                                               "TOP_PART",
                                               "TOP_PART_BROKEN",
                                               "TOP_PART_LIVE",
                                               "SELECT_PARTS_BOTTOM",
                                               "SELECT_PARTS_MAIN",
                                               "SELECT_PARTS_TOP",
                                               "EFFECT",
                                               "MiSSILE"};
        std::unordered_map<std::string, int> found;
        // The size before each insertion is the rank: the empty name gets 0, BOTTOM_PART 1 and so
        // on, so moving a name in the list changes what it covers.
        for (const char* name : BackToFront) found.emplace(name, found.size());
        return found;
    }();
    const auto found = orders.find(layer);
    // Unknown names, also those in another case, share rank 0 with the empty one.
    return found == orders.end() ? 0 : found->second;
}

Box SpriteRenderer::Bounds() const {
    const Mat4 matrix = object->WorldMatrix();
    if (!sprite) return {Vec3(matrix[3]), Vec3(0)};
    const Vec2 size = this->size == Vec2(0) ? sprite->size / Sprite::PixelsPerUnit : this->size;
    // From the pivot to the middle: a pivot of (0, 0) and a size of 2 by 4 give (1, 2), which
    // flipX turns into (-1, 2).
    const Vec2 centre = (Vec2(0.5f) - sprite->pivot) * size * Vec2(flipX ? -1 : 1, flipY ? -1 : 1);
    const Vec3 x = Vec3(matrix[0]) * size.x, y = Vec3(matrix[1]) * size.y;
    // The edges' absolute values add up to the full extent around a turned sprite: 2 by 1, turned
    // by 90 degrees, gives 1 by 2.
    return {Vec3(matrix * glm::vec4(centre, 0, 1)), glm::abs(x) + glm::abs(y)};
}
