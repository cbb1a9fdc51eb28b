#include "engine/drawing/Pages.h"

#include <GLES3/gl3.h>

#include <cstring>
#include <future>

#include "engine/basics/Log.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"

namespace {
constexpr int kLevels = 4;  // full size down to an eighth
constexpr int kLayerSize = 2048;

using PixelLevels = std::vector<Pixels>;

struct PagePart {
    int left = 0, top = 0, right = 0, bottom = 0;

    int Pixels() const { return (right - left) * (bottom - top); }
    PagePart With(const PagePart& other) const {
        return {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
                std::max(bottom, other.bottom)};
    }
};

struct Page {
    int width = 0, height = 0;
    bool shared = false;
    int layer = -1;  // of the shared texture, once it was used
    std::filesystem::path file;
    Pixels pixels;  // premultiplied; none for files
    GLuint texture = 0;
    bool used = false, resident = false;
    std::vector<PagePart> changes;  // since the last frame
    std::future<PixelLevels> coming;
};

struct Store {
    std::vector<std::unique_ptr<Page>> pages;
    std::vector<bool> taken;  // layers
    GLuint shared = 0;
    int layers = 0;  // that the texture has
    bool opened = false;
};

Store& Stored() {
    static Store store;
    return store;
}

Page* Get(int page) {
    auto& pages = Stored().pages;
    return page >= 0 && page < static_cast<int>(pages.size()) ? pages[page].get() : nullptr;
}

int Keep(std::unique_ptr<Page> page, Pages::Kind kind) {
    page->shared = kind == Pages::Kind::Shared && page->width <= kLayerSize && page->height <= kLayerSize;
    Stored().pages.push_back(std::move(page));
    return static_cast<int>(Stored().pages.size()) - 1;
}

PixelLevels MakeLevels(Pixels pixels) {
    PixelLevels levels;
    levels.push_back(std::move(pixels));
    while (levels.size() < kLevels && (levels.back().width > 1 || levels.back().height > 1))
        levels.push_back(levels.back().Halved());
    return levels;
}

PixelLevels ReadLevels(const std::filesystem::path& file) {
    const auto bytes = Files::Read(file);
    if (!bytes) return {};
    const std::span data(reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size());
    const bool packed = file.extension() == ".pixels";
    auto pixels = packed ? Pixels::Unpack(data) : Pixels::Read(data);
    if (!pixels) return {};
    if (!packed) pixels->Premultiply();
    return MakeLevels(std::move(*pixels));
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

void Send(Page& page, const PixelLevels& levels, int x, int y) {
    if (!page.shared && !page.texture) page.texture = MakeTexture(page.width, page.height, 1);
    glBindTexture(GL_TEXTURE_2D_ARRAY, page.shared ? Stored().shared : page.texture);
    for (int level = 0; level < static_cast<int>(levels.size()); ++level) {
        const Pixels& pixels = levels[level];
        if ((x >> level) + pixels.width > std::max(1, page.width >> level)) break;
        if ((y >> level) + pixels.height > std::max(1, page.height >> level)) break;
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, x >> level, y >> level, std::max(0, page.layer), pixels.width,
                        pixels.height, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
    }
}

void SendFile(Page& page) {
    const PixelLevels levels = page.coming.get();
    page.resident = true;
    if (levels.empty() || levels[0].width != page.width || levels[0].height != page.height)
        Log::Error("The picture " + page.file.string() + " can't be read");
    else Send(page, levels, 0, 0);
}

void StartReading(Page& page) {
    if (!page.coming.valid()) page.coming = std::async(std::launch::async, ReadLevels, page.file);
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
    constexpr int kStep = 1 << (kLevels - 1);
    const int left = change.left / kStep * kStep, top = change.top / kStep * kStep;
    const int right = std::min(page.width, (change.right + kStep - 1) / kStep * kStep);
    const int bottom = std::min(page.height, (change.bottom + kStep - 1) / kStep * kStep);
    Pixels part{right - left, bottom - top, {}};
    part.rgba.resize(size_t{4} * part.width * part.height);
    for (int y = 0; y < part.height; ++y)
        std::memcpy(&part.rgba[size_t{4} * part.width * y],
                    &page.pixels.rgba[4 * (size_t(top + y) * page.width + left)], size_t{4} * part.width);
    Send(page, MakeLevels(std::move(part)), left, top);
}

void SendChanges(Page& page) {
    for (const PagePart& change : page.changes) SendChange(page, change);
    page.changes.clear();
}

void TakeLayer(Page& page) {
    auto& taken = Stored().taken;
    const auto free = std::find(taken.begin(), taken.end(), false);
    page.layer = static_cast<int>(free - taken.begin());
    if (free == taken.end()) return taken.push_back(true);
    *free = true;
    if (page.file.empty()) page.changes = {{0, 0, page.width, page.height}};  // over what lay there before
}

// One page a frame, so that none takes long.
void TakeExpectedPage() {
    auto& pages = Stored().pages;
    const auto ready = std::ranges::find_if(pages, [](const std::unique_ptr<Page>& page) {
        return page && !page->used && page->coming.valid() &&
               page->coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    if (ready != pages.end()) Pages::Use(static_cast<int>(ready - pages.begin()));
}

// A larger array takes over what the old one holds.
void GrowLayers() {
    Store& store = Stored();
    if (static_cast<int>(store.taken.size()) <= store.layers) return;
    const GLuint old = store.shared;
    // Exactly what the first frame needs, then ahead of the need: memory for a layer takes its time.
    const int needed = static_cast<int>(store.taken.size()), oldLayers = store.layers;
    store.layers = oldLayers ? needed + needed / 2 : needed;
    store.shared = MakeTexture(kLayerSize, kLayerSize, store.layers);
    if (!old) return;
    GLuint source = 0;
    glGenFramebuffers(1, &source);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    for (int layer = 0; layer < oldLayers; ++layer)
        for (int level = 0; level < kLevels; ++level) {
            glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, old, level, layer);
            glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, kLayerSize >> level,
                                kLayerSize >> level);
        }
    glDeleteFramebuffers(1, &source);
    glDeleteTextures(1, &old);
}
}  // namespace

int Pages::AddFile(std::filesystem::path file, int width, int height, Kind kind) {
    auto page = std::make_unique<Page>();
    page->file = std::move(file), page->width = width, page->height = height;
    return Keep(std::move(page), kind);
}

int Pages::Add(Pixels pixels, Kind kind) {
    auto page = std::make_unique<Page>();
    page->width = pixels.width;
    page->height = pixels.height;
    if (pixels.rgba.empty()) {
        pixels.rgba.resize(size_t{4} * page->width * page->height);
    } else {
        pixels.Premultiply();
        page->changes = {{0, 0, page->width, page->height}};
    }
    page->pixels = std::move(pixels);
    return Keep(std::move(page), kind);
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
    Note(*page, {x, y, x + width, y + height});
}

void Pages::Remove(int index) {
    Page* page = Get(index);
    if (!page) return;
    if (page->texture) glDeleteTextures(1, &page->texture);
    if (page->layer >= 0) Stored().taken[page->layer] = false;
    Stored().pages[index].reset();
}

Vec2 Pages::Size(int index) {
    const Page* page = Get(index);
    return page ? Vec2(page->width, page->height) : Vec2(0);
}

void Pages::BeginFrame() {
    for (auto& page : Stored().pages)
        if (page) page->used = false;
}

Pages::Place Pages::Use(int index) {
    Page* page = Get(index);
    if (!page) return {};
    page->used = true;
    if (!page->shared) return {index + 1, 0, Vec2(1)};
    if (page->layer < 0) TakeLayer(*page);
    return {0, page->layer, Vec2(page->width, page->height) / static_cast<float>(kLayerSize)};
}

void Pages::Expect(int index) {
    Page* page = Get(index);
    if (page && page->shared && Stored().opened && !page->resident && !page->file.empty()) StartReading(*page);
}

void Pages::Open() {
    Stored().opened = true;
    GrowLayers();
}

void Pages::Close() {
    Store& store = Stored();
    for (auto& page : store.pages) {
        if (!page) continue;
        if (page->texture) glDeleteTextures(1, &page->texture);
        page->texture = 0, page->layer = -1;
        page->resident = page->used = false;
        if (page->file.empty()) page->changes = {{0, 0, page->width, page->height}};
    }
    glDeleteTextures(1, &store.shared);
    store.shared = 0, store.layers = 0;
    store.taken.clear();
    store.opened = false;
}

void Pages::Upload() {
    Store& store = Stored();
    const auto missing = [](const std::unique_ptr<Page>& page) {
        return page && page->used && !page->resident && !page->file.empty();
    };
    TakeExpectedPage();
    GrowLayers();
    for (auto& page : store.pages)
        if (missing(page)) StartReading(*page);
    for (auto& page : store.pages) {
        if (missing(page)) SendFile(*page);
        if (page && page->used) SendChanges(*page);
    }
}

unsigned Pages::Texture(int texture) {
    if (texture == 0) return Stored().shared;
    const Page* page = Get(texture - 1);
    return page ? page->texture : 0;
}
