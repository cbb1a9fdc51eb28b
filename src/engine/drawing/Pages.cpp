#include "engine/drawing/Pages.h"

#include <GLES3/gl3.h>

#include <cstring>

namespace {
constexpr int kLevels = 4;                 // full size down to an eighth
constexpr int kStep = 1 << (kLevels - 1);  // Places and changes lie on whole pixels of the smallest level.
constexpr int kLayerSize = 2048;
constexpr int kUsualLayers = 3, kMostLayers = 32;  // 22 MB each
// Large pictures that are out of sight keep their textures up to this sum: about one sky and a few portraits.
constexpr int kSparePixels = 6'000'000;

int WholeSteps(int length) { return (length + kStep - 1) / kStep; }

struct PagePart {
    int left = 0, top = 0, right = 0, bottom = 0;

    int Pixels() const { return (right - left) * (bottom - top); }
    PagePart With(const PagePart& other) const {
        return {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
                std::max(bottom, other.bottom)};
    }
};

// A layer of the shared texture fills from the top; it knows how deep it is filled at each column of the grid.
class LayerFill {
public:
    // The highest free place for a page of this size, which is then taken.
    std::optional<glm::ivec2> Take(int width, int height) {
        const int columns = WholeSteps(width), rows = WholeSteps(height);
        int best = kLayerSize / kStep - rows + 1;
        auto at = depth.end();
        for (auto first = depth.begin(); depth.end() - first >= columns;) {
            const auto deepest = std::max_element(first, first + columns);
            if (*deepest < best) {
                best = *deepest;
                at = first;
            }
            first = deepest + 1;  // No place over this column lies higher.
        }
        if (at == depth.end()) return {};
        std::fill_n(at, columns, best + rows);
        return glm::ivec2(at - depth.begin(), best) * kStep;
    }

private:
    std::array<int, kLayerSize / kStep> depth{};
};

struct Page {
    int width = 0, height = 0;
    bool shared = false;
    Pages::Reader read;
    Pixels pixels;  // premultiplied; none where there is a reader

    int layer = -1;  // of the shared texture, while it has a place there
    glm::ivec2 corner{0};
    GLuint texture = 0;  // of a page that is not shared
    int lastFrame = -1;
    bool sent = false;
    std::vector<PagePart> changes;  // since it was sent
};

struct Store {
    std::vector<std::unique_ptr<Page>> pages;
    std::vector<int> used;  // in this frame
    int frame = 0;
    std::vector<LayerFill> layers{kUsualLayers};
    bool full = false;
    GLuint shared = 0;
};

Store& Stored() {
    static Store store;
    return store;
}

Page* Get(int page) {
    auto& pages = Stored().pages;
    return page >= 0 && page < static_cast<int>(pages.size()) ? pages[page].get() : nullptr;
}

int Keep(Page page, Pages::Kind kind) {
    page.shared = kind == Pages::Kind::Shared && page.width <= kLayerSize && page.height <= kLayerSize;
    Stored().pages.push_back(std::make_unique<Page>(std::move(page)));
    return static_cast<int>(Stored().pages.size()) - 1;
}

GLuint MakeTexture(int width, int height, int layers) {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    int levels = 1;
    while (levels < kLevels && std::max(width, height) >> levels > 0) ++levels;
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, levels, GL_RGBA8, width, height, layers);
    // Pictures are drawn at about half their size, where one level down is exact; mixing two levels would blur them.
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

// Puts pixels at a place of the page, in all levels.
void Send(Page& page, Pixels pixels, glm::ivec2 at) {
    Store& store = Stored();
    GLuint& texture = page.shared ? store.shared : page.texture;
    if (!texture && page.shared) texture = MakeTexture(kLayerSize, kLayerSize, static_cast<int>(store.layers.size()));
    if (!texture) texture = MakeTexture(page.width, page.height, 1);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    at += page.corner;
    for (int level = 0;; ++level) {
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, at.x >> level, at.y >> level, std::max(0, page.layer), pixels.width,
                        pixels.height, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
        if (level + 1 == kLevels || pixels.width == 1 || pixels.height == 1) return;
        pixels = pixels.Halved();
    }
}

void SendWhole(Page& page) {
    auto pixels = page.read ? page.read() : page.pixels;
    if (!pixels || pixels->width != page.width || pixels->height != page.height)
        pixels = {page.width, page.height, std::vector<uint8_t>(size_t{4} * page.width * page.height)};
    Send(page, std::move(*pixels), {0, 0});
    page.sent = true;
}

// New letters come by the dozen and stand side by side or far apart: neighbours go together, others alone.
void Note(Page& page, const PagePart& part) {
    constexpr int kSpare = 64 * 64;
    for (PagePart& change : page.changes) {
        const PagePart both = change.With(part);
        if (both.Pixels() > change.Pixels() + part.Pixels() + kSpare) continue;
        change = both;
        return;
    }
    page.changes.push_back(part);
}

// A changed part, grown to whole pixels of the smallest level.
void SendChange(Page& page, const PagePart& change) {
    const int left = change.left / kStep * kStep, top = change.top / kStep * kStep;
    const int right = std::min(page.width, WholeSteps(change.right) * kStep);
    const int bottom = std::min(page.height, WholeSteps(change.bottom) * kStep);
    Pixels part{right - left, bottom - top, {}};
    part.rgba.resize(size_t{4} * part.width * part.height);
    for (int y = 0; y < part.height; ++y)
        std::memcpy(&part.rgba[size_t{4} * part.width * y],
                    &page.pixels.rgba[4 * (size_t(top + y) * page.width + left)], size_t{4} * part.width);
    Send(page, std::move(part), {left, top});
}

void FindPlace(Page& page) {
    auto& layers = Stored().layers;
    for (size_t layer = 0; layer < layers.size(); ++layer) {
        const auto corner = layers[layer].Take(page.width, page.height);
        if (!corner) continue;
        page.layer = static_cast<int>(layer);
        page.corner = *corner;
        return;
    }
    Stored().full = true;
}

void Release(Page& page) {
    if (page.texture) glDeleteTextures(1, &page.texture);
    page.texture = 0;
    page.layer = -1;
    page.sent = false;
}

// Every shared page loses its place, and gets a new one when it is drawn again.
void EmptyShared(size_t layers) {
    Store& store = Stored();
    for (auto& page : store.pages)
        if (page && page->shared) Release(*page);
    if (layers != store.layers.size() && store.shared) {
        glDeleteTextures(1, &store.shared);
        store.shared = 0;
    }
    store.layers.assign(layers, {});
}

void ReleaseOldestAlone() {
    std::vector<Page*> unseen;
    for (auto& page : Stored().pages)
        if (page && page->texture && page->lastFrame != Stored().frame) unseen.push_back(page.get());
    std::ranges::sort(unseen, std::greater{}, &Page::lastFrame);
    int kept = 0;
    for (Page* page : unseen)
        if ((kept += page->width * page->height) > kSparePixels) Release(*page);
}
}  // namespace

int Pages::AddStored(int width, int height, Kind kind, Reader read) {
    return Keep({.width = width, .height = height, .read = std::move(read)}, kind);
}

int Pages::Add(Pixels pixels, Kind kind) {
    pixels.Premultiply();
    pixels.rgba.resize(size_t{4} * pixels.width * pixels.height);
    return Keep({.width = pixels.width, .height = pixels.height, .pixels = std::move(pixels)}, kind);
}

void Pages::Update(int index, int x, int y, int width, int height, const uint8_t* rgba) {
    Page* page = Get(index);
    if (!page || page->pixels.rgba.empty() || width <= 0 || height <= 0) return;
    if (x < 0 || y < 0 || x + width > page->width || y + height > page->height) return;
    Pixels part{width, height, {rgba, rgba + size_t{4} * width * height}};
    part.Premultiply();
    for (int row = 0; row < height; ++row)
        std::memcpy(&page->pixels.rgba[4 * (size_t(y + row) * page->width + x)], &part.rgba[size_t{4} * width * row],
                    size_t{4} * width);
    if (page->sent) Note(*page, {x, y, x + width, y + height});
}

void Pages::Remove(int index) {
    Page* page = Get(index);
    if (!page) return;
    Release(*page);
    Stored().pages[index].reset();
}

Vec2 Pages::Size(int index) {
    const Page* page = Get(index);
    return page ? Vec2(page->width, page->height) : Vec2(0);
}

void Pages::CollectFrame(const std::function<void()>& collect) {
    Store& store = Stored();
    for (bool emptied = false;; emptied = true) {
        ++store.frame;
        store.used.clear();
        store.full = false;
        collect();
        if (!store.full || (emptied && store.layers.size() == kMostLayers)) return;
        EmptyShared(store.layers.size() + (emptied ? 1 : 0));
    }
}

Pages::Place Pages::Use(int index) {
    Page* page = Get(index);
    if (!page) return {};
    Store& store = Stored();
    if (page->lastFrame != store.frame) {
        page->lastFrame = store.frame;
        store.used.push_back(index);
        if (page->shared && page->layer < 0) FindPlace(*page);
    }
    if (!page->shared) return {.texture = index + 1};
    constexpr float kLayer = kLayerSize;
    return {0, std::max(0, page->layer), {Vec2(page->corner) / kLayer, Vec2(page->width, page->height) / kLayer}};
}

void Pages::Close() {
    Store& store = Stored();
    for (auto& page : store.pages)
        if (page) Release(*page);
    glDeleteTextures(1, &store.shared);
    store.shared = 0;
    store.layers.assign(kUsualLayers, {});
    store.used.clear();
}

void Pages::Upload() {
    for (const int index : Stored().used) {
        Page* page = Get(index);
        if (!page || (page->shared && page->layer < 0)) continue;
        if (page->sent) {
            for (const PagePart& change : page->changes) SendChange(*page, change);
        } else {
            if (!page->shared) ReleaseOldestAlone();
            SendWhole(*page);
        }
        page->changes.clear();
    }
}

unsigned Pages::Texture(int texture) {
    if (texture == 0) return Stored().shared;
    const Page* page = Get(texture - 1);
    return page ? page->texture : 0;
}
