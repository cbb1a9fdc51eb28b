/*
 * Turns pictures, plain areas and triangles into batches of four-cornered shapes on the screen. A
 * drawing call multiplies the state's view by the given matrix, works out the corners on the
 * screen and on the texture layer, and hands them to State::Add, which cuts them to the innermost
 * clip and appends them to a batch. Begin empties the lists and lays down the window's clip, the
 * bottom of the stack that Sees, Add and PushClip read from the top. PushClip and PushMask each
 * lay one clip on it, and one Pop takes it off.
 */
#include "engine/drawing/DrawList.h"

#include "engine/drawing/DrawState.h"
#include "engine/drawing/Pages.h"
#include "engine/drawing/Sprite.h"

namespace {
// A cut through a convex polygon adds at most one corner: a rectangle has up to 8 after the four
// upright cuts and up to 12 after one turned clip. Cut stores none beyond this limit.
constexpr int kMostCorners = 16;

using Polygon = std::array<ScreenVertex, kMostCorners>;

uint8_t Byte(float share) { return static_cast<uint8_t>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); }

// Mixes each of the four bytes by itself and rounds: from 0 to 255 at a share of 0.25 gives 64.
uint32_t Between(uint32_t from, uint32_t to, float share) {
    if (from == to) return from;
    uint32_t mixed = 0;
    for (int bit = 0; bit < 32; bit += 8) {
        const float a = static_cast<float>(from >> bit & 255), b = static_cast<float>(to >> bit & 255);
        mixed |= static_cast<uint32_t>(a + (b - a) * share + 0.5f) << bit;
    }
    return mixed;
}

// Only place, layer position and colour are mixed; the other values stay those of `from`.
ScreenVertex Between(const ScreenVertex& from, const ScreenVertex& to, float share) {
    ScreenVertex mixed = from;
    mixed.place = glm::mix(from.place, to.place, share);
    mixed.onLayer = glm::mix(from.onLayer, to.onLayer, share);
    mixed.colour = Between(from.colour, to.colour, share);
    return mixed;
}

// Keeps the part of a polygon for which `inside` is positive.
template <class Inside>
int Cut(Polygon& polygon, int count, Inside&& inside) {
    std::array<float, kMostCorners> depth;
    bool whole = true;
    // A corner right on the edge counts as inside. When none lies outside, the polygon stays as it
    // is and nothing is copied.
    for (int i = 0; i < count; ++i) whole &= (depth[i] = inside(polygon[i])) >= 0;
    if (whole) return count;
    Polygon kept;
    int size = 0;
    for (int i = 0; i < count; ++i) {
        const int next = (i + 1) % count;
        if (depth[i] >= 0 && size < kMostCorners) kept[size++] = polygon[i];
        // Where neighbours lie on different sides, a corner is added on the edge between them:
        // depths of 3 and -1 give a share of 3 / 4. The signs differ, so the divisor is not zero.
        if ((depth[i] >= 0) != (depth[next] >= 0) && size < kMostCorners)
            kept[size++] = Between(polygon[i], polygon[next], depth[i] / (depth[i] - depth[next]));
    }
    std::copy_n(kept.begin(), size, polygon.begin());
    return size;
}

// A part of a page, ready to be laid over places of the screen.
struct Source {
    Pages::Place page;
    Vec2 low{0}, span{0};  // on the layer, for 0 and 1 from the lower left

    Source(int index, Area onPage) {
        // A negative index means plain colour: there is no page to ask for, and low and span stay
        // zero.
        if (index < 0) return;
        page = Pages::Use(index);
        // Heights on the page count from below, those on the layer from above, hence the negative
        // span. On a page that fills its layer, a part from 0.25 with height 0.5 begins at 0.75
        // and runs up to 0.25.
        low = page.part.low + Vec2(onPage.low.x, 1 - onPage.low.y) * page.part.size;
        span = Vec2(onPage.size.x, -onPage.size.y) * page.part.size;
    }
    Vec2 At(Vec2 share) const { return low + span * share; }
};

// Fills in what the corners of a shape share; place and onLayer are left to the caller.
ScreenVertex Look(const Tint& tint, const Source& source, int page) {
    ScreenVertex vertex;
    vertex.colour = Packed(tint.colour);
    vertex.flash = Packed(tint.flash);
    vertex.grey = Byte(tint.grey);
    vertex.glow = Byte(tint.glowing);
    vertex.plain = page < 0 ? 255 : 0;
    vertex.layer = static_cast<uint8_t>(source.page.layer);
    return vertex;
}

void AddArea(DrawList::State& state, int page, Area onPage, const ScreenPlane& plane, Area area, const Tint& tint) {
    // This and the next test come before Source, so that what is invisible or out of sight does
    // not ask for its page.
    if (tint.colour.a <= 0) return;
    const Vec2 origin = plane(area.low), x = plane.alongX * area.size.x, y = plane.alongY * area.size.y;
    // The sides may point to the left or down when turned or mirrored; adding their negative and
    // positive parts apart gives the box around all four corners.
    if (!state.Sees(origin + glm::min(x, 0.0f) + glm::min(y, 0.0f), origin + glm::max(x, 0.0f) + glm::max(y, 0.0f)))
        return;
    const Source source(page, onPage);
    std::array<ScreenVertex, 4> corners;
    corners.fill(Look(tint, source, page));
    // The corners go around the rectangle, as Cut and the fan in State::Add need them.
    corners[0].place = origin;
    corners[0].onLayer = source.At({0, 0});
    corners[1].place = origin + x;
    corners[1].onLayer = source.At({1, 0});
    corners[2].place = origin + x + y;
    corners[2].onLayer = source.At({1, 1});
    corners[3].place = origin + y;
    corners[3].onLayer = source.At({0, 1});
    state.Add(source.page.texture, corners.data(), 4);
}

// Where a part of one area lies within another.
Area Within(const Area& whole, const Area& share) {
    return {whole.low + whole.size * share.low, whole.size * share.size};
}
// The way back from Within: a part from 15 with size 10, in a whole from 10 with size 20, gives
// 0.25 and 0.5. The whole must have a size other than zero.
Area ShareOf(const Area& whole, const Area& part) {
    return {(part.low - whole.low) / whole.size, part.size / whole.size};
}

// Whether a direction runs along an edge of the screen.
bool Upright(Vec2 way) {
    const Vec2 length = glm::abs(way);
    return std::min(length.x, length.y) < 1e-3f * std::max(length.x, length.y);
}

// One direction of a picture cut into three: the places of the cuts in the picture (0 to 1) and in the rectangle.
struct Cuts {
    std::array<float, 4> inPicture, inArea;
};

// Light and shadow beyond the picture's own size keep their extent beyond the rectangle.
Cuts CutInThree(float size, float first, float last, float trimLow, float trimHigh, float low, float length) {
    // Borders that do not fit shrink together: 30 and 30 in a length of 40 become 20 each, and the
    // middle is left empty.
    const float scale = first + last > length ? length / (first + last) : 1;
    return {{trimLow, first / size, 1 - last / size, trimHigh},
            {low + trimLow * size * (trimLow < 0 ? 1 : scale), low + first * scale, low + length - last * scale,
             low + length + (trimHigh - 1) * size * (trimHigh > 1 ? 1 : scale)}};
}

}  // namespace

// Red lies in the lowest byte and alpha in the highest: opaque red is 0xFF0000FF. The bytes are
// widened first, since a shift by 24 could overflow an int.
uint32_t Packed(const Colour& c) {
    return Byte(c.r) | uint32_t{Byte(c.g)} << 8 | uint32_t{Byte(c.b)} << 16 | uint32_t{Byte(c.a)} << 24;
}

DrawList::DrawList() : state(std::make_unique<State>()) {}
DrawList::~DrawList() = default;

void DrawList::State::Begin(Vec2 window) {
    vertices.clear();
    batches.clear();
    masks.clear();
    edges.clear();
    clips.assign(1, {.high = window});
    view = {};
}

// Compares boxes only, and what merely touches the clip is not seen. The exact cut follows in Add.
bool DrawList::State::Sees(Vec2 low, Vec2 high) const {
    const Clip& clip = clips.back();
    return low.x < clip.high.x && low.y < clip.high.y && high.x > clip.low.x && high.y > clip.low.y;
}

// Takes a convex polygon with its corners in order, at most kMostCorners of them.
void DrawList::State::Add(int texture, const ScreenVertex* corners, int count) {
    const Clip& clip = clips.back();
    Polygon polygon;
    std::copy_n(corners, count, polygon.begin());
    // The window's own edges need no cutting.
    if (clips.size() > 1) {
        count = Cut(polygon, count, [&](const ScreenVertex& v) { return v.place.x - clip.low.x; });
        count = Cut(polygon, count, [&](const ScreenVertex& v) { return clip.high.x - v.place.x; });
        count = Cut(polygon, count, [&](const ScreenVertex& v) { return v.place.y - clip.low.y; });
        count = Cut(polygon, count, [&](const ScreenVertex& v) { return clip.high.y - v.place.y; });
        // clip.edges counts from the start of the list, so the edges of the outer turned clips cut
        // here too.
        for (size_t i = 0; i < clip.edges; ++i)
            count = Cut(polygon, count, [&](const ScreenVertex& v) {
                return v.place.x * edges[i].x + v.place.y * edges[i].y + edges[i].z;
            });
    }
    if (count < 3) return;
    // Only the last batch may grow: joining an earlier one would change what lies in front. First
    // and count are in rectangles of four vertices.
    if (batches.empty() || batches.back().texture != texture || batches.back().mask != clip.mask)
        batches.push_back({texture, clip.mask, static_cast<int>(vertices.size() / 4), 0});
    // A fan of rectangles around the first corner; a last triangle repeats its end.
    for (int i = 1; i + 1 < count; i += 2) {
        // Five corners give the rectangles 0 1 2 3 and 0 3 4 4; a triangle gives 0 1 2 2.
        const ScreenVertex& last = polygon[std::min(i + 2, count - 1)];
        vertices.insert(vertices.end(), {polygon[0], polygon[i], polygon[i + 1], last});
        ++batches.back().count;
    }
}

void DrawList::Quad(const Sprite& sprite, const Mat4& matrix, Area area, const Tint& tint) {
    // The area is meant for the whole picture with its empty rim, so only the trimmed share of it
    // is covered.
    AddArea(*state, sprite.page, sprite.onPage, state->view * matrix, Within(area, sprite.trimmed), tint);
}

void DrawList::Fill(const Mat4& matrix, Area area, const Tint& tint) { Quad(Sprite::Plain, matrix, area, tint); }

void DrawList::Part(const Sprite& sprite, Area part, const Mat4& matrix, Area area, const Tint& tint) {
    const Area seen = part.Clipped(sprite.trimmed);
    if (seen.size.x <= 0 || seen.size.y <= 0) return;
    // The seen share is measured twice, against the trimmed part for the page and against the
    // wanted part for the area. With a part from 0 to 0.5 and a picture trimmed to 0.25 to 1, the
    // first third of the page's part fills the second half of the area.
    const Area onPage = Within(sprite.onPage, ShareOf(sprite.trimmed, seen));
    AddArea(*state, sprite.page, onPage, state->view * matrix, Within(area, ShareOf(part, seen)), tint);
}

void DrawList::Sliced(const Sprite& sprite, const Mat4& matrix, Area area, const Tint& tint) {
    const Area& trimmed = sprite.trimmed;
    const Cuts x =
        CutInThree(sprite.size.x, sprite.left, sprite.right, trimmed.low.x, trimmed.High().x, area.low.x, area.size.x);
    const Cuts y =
        CutInThree(sprite.size.y, sprite.bottom, sprite.top, trimmed.low.y, trimmed.High().y, area.low.y, area.size.y);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Vec2 from{x.inPicture[column], y.inPicture[row]}, to{x.inPicture[column + 1], y.inPicture[row + 1]};
            const Vec2 low{x.inArea[column], y.inArea[row]}, high{x.inArea[column + 1], y.inArea[row + 1]};
            // Skips pieces without extent, such as borders of zero, a middle squeezed out by its
            // borders, or a border that lies wholly in the trimmed rim.
            if (to.x > from.x && to.y > from.y && high.x > low.x && high.y > low.y)
                Part(sprite, {from, to - from}, matrix, {low, high - low}, tint);
        }
}

void DrawList::OnPage(int page, Area onPage, const Mat4& matrix, Area area, const Tint& tint) {
    AddArea(*state, page, onPage, state->view * matrix, area, tint);
}

void DrawList::Triangles(const Sprite& sprite, const Mat4& matrix, const std::vector<DrawVertex>& from) {
    const ScreenPlane plane = state->view * matrix;
    const Source source(sprite.page, sprite.onPage);
    const Area& trimmed = sprite.trimmed;
    // One or two vertices left over at the end are ignored.
    for (size_t first = 0; first + 3 <= from.size(); first += 3) {
        Polygon polygon;
        for (int i = 0; i < 3; ++i) {
            const DrawVertex& vertex = from[first + i];
            polygon[i] = Look(vertex.tint, source, sprite.page);
            polygon[i].place = plane(vertex.place);
            // Holds a place in the picture for now, so that the cuts below can compare it with the
            // trimmed part; it becomes a place on the layer after them.
            polygon[i].onLayer = vertex.onSprite;
        }
        const Vec2 low = glm::min(polygon[0].place, glm::min(polygon[1].place, polygon[2].place));
        const Vec2 high = glm::max(polygon[0].place, glm::max(polygon[1].place, polygon[2].place));
        if (!state->Sees(low, high)) continue;
        int count = 3;
        if (sprite.page >= 0) {  // beyond the trimmed part lie other pictures
            count = Cut(polygon, count, [&](const ScreenVertex& v) { return v.onLayer.x - trimmed.low.x; });
            count = Cut(polygon, count, [&](const ScreenVertex& v) { return trimmed.High().x - v.onLayer.x; });
            count = Cut(polygon, count, [&](const ScreenVertex& v) { return v.onLayer.y - trimmed.low.y; });
            count = Cut(polygon, count, [&](const ScreenVertex& v) { return trimmed.High().y - v.onLayer.y; });
        }
        for (int i = 0; i < count; ++i)
            polygon[i].onLayer = source.At((polygon[i].onLayer - trimmed.low) / trimmed.size);
        state->Add(source.page.texture, polygon.data(), count);
    }
}

void DrawList::PushClip(const Mat4& matrix, Area area) {
    const ScreenPlane plane = state->view * matrix;
    const Vec2 corners[] = {plane(area.low), plane({area.High().x, area.low.y}), plane(area.High()),
                            plane({area.low.x, area.High().y})};
    // Starts as a copy of the outer clip, with its mask and edges, so an inner clip can only
    // narrow the area.
    State::Clip clip = state->clips.back();
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2 corner : corners) {
        low = glm::min(low, corner);
        high = glm::max(high, corner);
    }
    clip.low = glm::max(clip.low, low);
    clip.high = glm::min(clip.high, high);

    // The box is enough for an upright rectangle; a turned one also needs its four sides as edges.
    if (!Upright(plane.alongX) || !Upright(plane.alongY)) {
        // A mirrored plane runs through the corners the other way round, which would turn the
        // normals outwards.
        const float turn = plane.alongX.x * plane.alongY.y - plane.alongX.y * plane.alongY.x < 0 ? -1.0f : 1.0f;
        state->edges.resize(clip.edges);
        for (int i = 0; i < 4; ++i) {
            const Vec2 from = corners[i], way = corners[(i + 1) % 4] - from;
            const Vec2 inwards = Vec2(-way.y, way.x) * turn;
            // The third value makes the sum in Add zero on the edge and positive inside: for a
            // side from (0, 0) to (10, 0) with the inside above, the point (5, 2) gives 20.
            state->edges.emplace_back(inwards, -glm::dot(inwards, from));
        }
        clip.edges += 4;
    }
    state->clips.push_back(clip);
}

void DrawList::PushMask(const Sprite& sprite, const Mat4& matrix, Area area) {
    const Area filled = Within(area, sprite.trimmed);
    PushClip(matrix, filled);
    // A plain sprite masks by its rectangle alone. The clip is already pushed, here as at the
    // return below, so each call needs its Pop.
    if (sprite.page < 0) return;
    // The picture's plane, turned round: from the screen to the texture.
    const ScreenPlane plane = state->view * matrix;
    const Vec2 x = plane.alongX * filled.size.x, y = plane.alongY * filled.size.y, origin = plane(filled.low);
    const float spread = x.x * y.y - x.y * y.x;
    if (std::abs(spread) < 1e-6f) return;
    const Source source(sprite.page, sprite.onPage);
    DrawMask mask{source.page.texture, source.page.layer};
    // The inverse of the matrix with columns x and y, times the span: how far the texture moves
    // for one pixel across or up. An upright picture 100 wide and 50 high has a spread of 5000,
    // and one pixel across moves 50 / 5000, a hundredth of its span.
    mask.alongX = source.span * Vec2(y.y, -x.y) / spread;
    mask.alongY = source.span * Vec2(-y.x, x.x) / spread;
    // Chosen so that the picture's lower left corner on the screen meets source.low.
    mask.origin = source.low - mask.alongX * origin.x - mask.alongY * origin.y;
    state->clips.back().mask = static_cast<int>(state->masks.size());
    state->masks.push_back(mask);
}

void DrawList::Pop() {
    // The window's clip stays, so that there is a top to read even after one Pop too many.
    if (state->clips.size() > 1) state->clips.pop_back();
    state->edges.resize(state->clips.back().edges);
}
