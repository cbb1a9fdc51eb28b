/*
 * Draws an image into its rectangle whole, in nine slices, as tiles or partly filled, and tells
 * which size it prefers. Image::Draw works out the tint and the filled part, leaves early when
 * nothing would show, and then picks one way by type, fillFrom and the sprite's borders. The
 * helpers keep no state: they turn areas and parts into entries of the draw list.
 */
#include <array>

#include "engine/Graphic.h"

static const Registered<Image> registered;

namespace {

// One direction of a picture cut into three: the places of the cuts in the picture (0 to 1) and in the rectangle.
struct Cuts {
    std::array<float, 4> inPicture, inArea;
};

// Light and shadow beyond the picture's own size keep their extent beyond the rectangle.
Cuts CutInThree(float size, float first, float last, float trimLow, float trimHigh, float low, float length) {
    // Borders longer than the rectangle together shrink in proportion: 30 and 10 in a length of 20
    // give a scale of 0.5, so they take 15 and 5 and leave no middle.
    const float scale = first + last > length ? length / (first + last) : 1;
    // Picture and area are cut at matching places. With a size of 100, first 20, trimLow 0.1, low
    // 0 and scale 1, the first slice shows 0.1 to 0.2 of the picture at 10 to 20.
    return {{trimLow, first / size, 1 - last / size, trimHigh},
            {low + trimLow * size * (trimLow < 0 ? 1 : scale), low + first * scale, low + length - last * scale,
             low + length + (trimHigh - 1) * size * (trimHigh > 1 ? 1 : scale)}};
}

void DrawSliced(DrawList& list, const Sprite& sprite, const Mat4& matrix, Area area, const Tint& tint) {
    const Area& trimmed = sprite.trimmed;
    const Cuts x = CutInThree(sprite.size.x, sprite.left, sprite.right, trimmed.low.x, trimmed.High().x, area.low.x,
                              area.size.x);
    const Cuts y = CutInThree(sprite.size.y, sprite.bottom, sprite.top, trimmed.low.y, trimmed.High().y, area.low.y,
                              area.size.y);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Vec2 from{x.inPicture[column], y.inPicture[row]}, to{x.inPicture[column + 1], y.inPicture[row + 1]};
            const Vec2 low{x.inArea[column], y.inArea[row]}, high{x.inArea[column + 1], y.inArea[row + 1]};
            // A trim that reaches past a cut turns its slice inside out; such slices and empty
            // ones are skipped.
            if (to.x > from.x && to.y > from.y && high.x > low.x && high.y > low.y)
                list.Part(sprite, {from, to - from}, matrix, {low, high - low}, tint);
        }
}

// From the upper left corner, as a reader would lay them; the last ones are cut.
void DrawTiled(DrawList& list, const Sprite& sprite, const Mat4& matrix, Area area, const Tint& tint) {
    // A size of 0 would also keep the loops below from ending.
    if (sprite.size.x < 1 || sprite.size.y < 1) return;
    for (float top = area.High().y; top > area.low.y; top -= sprite.size.y)
        for (float left = area.low.x; left < area.High().x; left += sprite.size.x) {
            const Vec2 size{std::min(sprite.size.x, area.High().x - left), std::min(sprite.size.y, top - area.low.y)};
            const Vec2 part = size / sprite.size;
            // A cut tile keeps the upper left of the picture: with 25 units left for a sprite 100
            // high, part.y is 0.25 and the tile shows 0.75 to 1.
            list.Part(sprite, {{0, 1 - part.y}, part}, matrix, {{left, top - size.y}, size}, tint);
        }
}

// A fan around the middle, clockwise from the top.
void DrawRound(DrawList& list, const Sprite& sprite, const Mat4& matrix, Area area, float fill, const Tint& tint) {
    constexpr float FullTurn = 6.2831853f;
    const float end = fill * FullTurn;
    // The point of the unit square's edge in a direction.
    const auto edge = [](float angle) {
        const Vec2 way{std::sin(angle), std::cos(angle)};
        // Dividing by the larger component stretches the direction to the edge: an eighth of a
        // turn has two equal ones and ends in the corner (1, 1).
        return Vec2(0.5f) + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
    };
    std::vector<float> angles{0};
    // Corners inside the fill need points of their own, or the triangles would cut them off. A
    // fill of 0.5 gives the angles 0, 1/8, 3/8 and 1/2 of a turn, so three triangles.
    for (int corner = 0; corner < 4; ++corner)
        if (const float angle = (corner + 0.5f) * FullTurn / 4; angle < end) angles.push_back(angle);
    angles.push_back(end);

    std::vector<DrawVertex> vertices;
    for (size_t next = 1; next < angles.size(); ++next)
        for (const Vec2 place : {Vec2(0.5f), edge(angles[next - 1]), edge(angles[next])})
            vertices.push_back({area.low + area.size * place, place, tint});
    list.Triangles(sprite, matrix, vertices);
}

Area Shortened(Area area, const std::string& from, float fill) {
    // From "right" and "up" the low edge moves too, so that the far edge stays: 0 to 100 filled by
    // 0.25 from the right becomes 75 to 100. Names other than these and "left" fill from below.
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
    // A sliced sprite asks only for the room of its borders, since its middle can shrink to
    // nothing.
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
        list.Fill(matrix, filled ? Shortened(area, fillFrom, part) : area, tint);
        return;
    }
    const bool borders = sprite->left + sprite->right + sprite->top + sprite->bottom > 0;
    if (filled && fillFrom == "round") {
        if (part == 1) list.Quad(*sprite, matrix, area, tint);
        else DrawRound(list, *sprite, matrix, area, part, tint);
    } else if (filled && !borders) {
        const Area whole{Vec2(0), Vec2(1)};
        // Both are cut by the same part, so the picture is uncovered rather than squeezed.
        list.Part(*sprite, Shortened(whole, fillFrom, part), matrix, Shortened(area, fillFrom, part), tint);
    } else if (type == "tiled") {
        DrawTiled(list, *sprite, matrix, area, tint);
    } else if (borders && type != "simple") {
        const Area seen = filled ? Shortened(area, fillFrom, part) : area;
        // The slices are laid out in the shortened area, so the borders keep their size while the
        // middle shrinks.
        DrawSliced(list, *sprite, matrix, seen, tint);
        if (head) list.Quad(*head, matrix, {{seen.High().x - head->size.x, seen.Centre().y - head->size.y / 2}, head->size}, tint);
    } else {
        if (keepAspect && sprite->size.x > 0 && sprite->size.y > 0) {
            // The smaller ratio keeps the whole sprite inside: 200 by 100 in a square of 100 is
            // scaled by 0.5 to 100 by 50.
            const Vec2 fitted = sprite->size * std::min(area.size.x / sprite->size.x, area.size.y / sprite->size.y);
            area = {area.Centre() - fitted * 0.5f, fitted};
        }
        list.Quad(*sprite, matrix, area, tint);
    }
}
