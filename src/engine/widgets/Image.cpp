/*
 * Draws an image into its rectangle in the way its type, borders and filling ask for. Draw first
 * drops what would not be seen, then picks one branch; the helpers above it work out which part of
 * the picture goes to which part of the area. Y points up, in the area as in the picture.
 */
#include "engine/widgets/Graphic.h"

template struct Registered<Image>;

namespace {

// From the upper left corner, as a reader would lay them; the last ones are cut.
void DrawTiled(DrawList& list, const Sprite& sprite, const Mat4& matrix, Area area, const Tint& tint) {
    constexpr float kMostTiles = 10000;  // an area may come from a division
    const Vec2 count = area.size / sprite.size;
    // Written as a negation so that NaN, as from 0 / 0, is turned away too.
    if (!(count.x * count.y < kMostTiles)) return;
    for (float top = area.High().y; top > area.low.y; top -= sprite.size.y)
        for (float left = area.low.x; left < area.High().x; left += sprite.size.x) {
            const Vec2 size{std::min(sprite.size.x, area.High().x - left), std::min(sprite.size.y, top - area.low.y)};
            const Vec2 part = size / sprite.size;
            // A cut tile keeps its upper left part: with 20 of 40 units left in height, the
            // picture is taken from 0.5 to 1.
            list.Part(sprite, {{0, 1 - part.y}, part}, matrix, {{left, top - size.y}, size}, tint);
        }
}

// A fan around the middle, clockwise from the top.
void DrawRound(DrawList& list, const Sprite& sprite, const Mat4& matrix, Area area, float fill, const Tint& tint) {
    constexpr float kFullTurn = 6.2831853f;
    const float end = fill * kFullTurn;
    // The point of the unit square's edge in a direction.
    const auto edge = [](float angle) {
        const Vec2 way{std::sin(angle), std::cos(angle)};
        // Dividing by the longer component stretches the direction to the edge: at 45 degrees both
        // are about 0.707, which gives the corner (1, 1).
        return Vec2(0.5f) + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
    };
    // The corners passed on the way need points of their own, or the fan would cut them off. A
    // fill of 0.5 gives 0, 45, 135 and 180 degrees, so three triangles.
    std::vector<float> angles{0};
    for (int corner = 0; corner < 4; ++corner)
        if (const float angle = (corner + 0.5f) * kFullTurn / 4; angle < end) angles.push_back(angle);
    angles.push_back(end);

    std::vector<DrawVertex> vertices;
    for (size_t next = 1; next < angles.size(); ++next)
        for (const Vec2 place : {Vec2(0.5f), edge(angles[next - 1]), edge(angles[next])})
            vertices.push_back({area.low + area.size * place, place, tint});
    list.Triangles(sprite, matrix, vertices);
}

// The middle of the picture, in the proportions of the area.
void DrawCover(DrawList& list, const Sprite& sprite, const Mat4& matrix, Area area, const Tint& tint) {
    const Vec2 part = area.size / sprite.size;
    // An area of 200 x 100 and a picture of 100 x 100 give part (2, 1) and seen (1, 0.5): full
    // width, and the middle half of the height.
    const Vec2 seen = part / std::max(part.x, part.y);
    list.Part(sprite, {(Vec2(1) - seen) * 0.5f, seen}, matrix, area, tint);
}

// "right" and "up" move the low corner so that the far edge stays in place: a width of 200 filled
// to 0.25 from the right begins at 150 and is 50 wide. A name other than these and "left" fills
// from the bottom.
Area Shortened(Area area, const std::string& from, float fill) {
    if (from == "right") area.low.x += area.size.x * (1 - fill);
    if (from == "up") area.low.y += area.size.y * (1 - fill);
    if (from == "left" || from == "right") area.size.x *= fill;
    else area.size.y *= fill;
    return area;
}

}  // namespace

void Image::SetNativeSize() {
    if (sprite && object->rect) object->rect->SetRealSize(sprite->size);
}

Vec2 Image::PreferredSize() const {
    if (!sprite) return Vec2(0);
    const Vec2 borders{sprite->left + sprite->right, sprite->top + sprite->bottom};
    // A picture with borders asks only for these, since its middle may shrink to nothing.
    return borders == Vec2(0) || type == "simple" ? sprite->size : borders;
}

void Image::Draw(DrawList& list, const Mat4& matrix, float alpha) {
    Tint tint = TintAt(alpha);
    if (tint.colour.a <= 0) return;
    tint.glowing = glowing;
    Area area = object->rect->Own();
    const bool filled = type == "filled";
    const float part = filled ? std::clamp(fill, 0.0f, 1.0f) : 1;
    if (part <= 0 || area.size.x <= 0 || area.size.y <= 0) return;

    if (!sprite) {
        if (colour.r == 1 && colour.g == 1 && colour.b == 1) return;  // a picture that nobody has given yet
        list.Fill(matrix, filled ? Shortened(area, fillFrom, part) : area, tint);
        return;
    }
    const bool borders = sprite->left + sprite->right + sprite->top + sprite->bottom > 0;
    if (filled && fillFrom == "round") {
        if (part == 1) list.Quad(*sprite, matrix, area, tint);
        else DrawRound(list, *sprite, matrix, area, part, tint);
    } else if (filled && !borders) {
        // Picture and area are cut by the same share, so the picture is not squeezed.
        const Area whole{Vec2(0), Vec2(1)};
        list.Part(*sprite, Shortened(whole, fillFrom, part), matrix, Shortened(area, fillFrom, part), tint);
    } else if (type == "tiled") {
        DrawTiled(list, *sprite, matrix, area, tint);
    } else if (type == "cover") {
        DrawCover(list, *sprite, matrix, area, tint);
    } else if (borders && type != "simple") {
        const Area seen = filled ? Shortened(area, fillFrom, part) : area;
        list.Sliced(*sprite, matrix, seen, tint);
        // The light's right edge lies on the right end of the filling, centred in height, whatever
        // fillFrom says.
        if (head)
            list.Quad(*head, matrix, {{seen.High().x - head->size.x, seen.Centre().y - head->size.y / 2}, head->size},
                      tint);
    } else {
        if (keepAspect && sprite->size.x > 0 && sprite->size.y > 0) {
            // The smaller ratio fits the whole picture in: 50 x 50 in 200 x 100 is doubled to 100
            // x 100 and centred.
            const Vec2 fitted = sprite->size * std::min(area.size.x / sprite->size.x, area.size.y / sprite->size.y);
            area = {area.Centre() - fitted * 0.5f, fitted};
        }
        list.Quad(*sprite, matrix, area, tint);
    }
}
