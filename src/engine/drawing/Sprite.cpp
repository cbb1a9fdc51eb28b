/*
 * Keeps one store of pictures by name, fed by the atlas, by single files and by pictures made
 * while running. The first call that needs the store reads the atlas's text list and gives each
 * line a Sprite and a page with a function that fetches the pixels later. A picture made under a
 * known name overwrites the fields of the existing Sprite and not the object, so pointers that
 * Find gave out stay valid and show the new picture.
 */
#include "engine/drawing/Sprite.h"

#include <fstream>
#include <sstream>

#include "engine/basics/Log.h"
#include "engine/drawing/Pages.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"

const Sprite Sprite::Plain{.name = "plain", .size = Vec2(Sprite::kPixelsPerUnit)};

namespace {
struct SpriteStore {
    std::unordered_map<std::string, std::unique_ptr<Sprite>> sprites;
    std::unordered_map<std::string, bool> missing;  // already logged
    std::ifstream atlas;
    std::unordered_map<int64_t, int> pages;  // by their offset in the atlas; several names may share one
    bool read = false;
};

SpriteStore& StoredSprites() {
    static SpriteStore store;
    return store;
}

// A line of the atlas: lengths in pixels from the upper left corner, borders from left, top, right and bottom.
struct AtlasLine {
    std::string name;
    int64_t offset = 0;  // -1 for a picture with a file of its own
    size_t bytes = 0;
    glm::ivec2 page{0};
    Vec2 at{0}, extent{0}, trim{0}, full{0}, pivot{0};
    float density = 1, borders[4]{};

    // False ends the whole list in Load, at the end of the text as well as at the first line that
    // can't be parsed. A full size or density of zero counts as such a line, since both are
    // divisors later.
    bool Read(std::istream& from) {
        from >> name >> offset >> bytes >> page.x >> page.y;
        from >> at.x >> at.y >> extent.x >> extent.y >> trim.x >> trim.y >> full.x >> full.y >> density;
        from >> pivot.x >> pivot.y >> borders[0] >> borders[1] >> borders[2] >> borders[3];
        return !from.fail() && full.x > 0 && full.y > 0 && density > 0;
    }
};

// The place of a part in a whole, both counted from the upper left, as shares from the lower left.
Area Share(Vec2 at, Vec2 extent, Vec2 whole) { return {Vec2(at.x, whole.y - at.y - extent.y) / whole, extent / whole}; }

std::optional<Pixels> Checked(std::optional<Pixels> pixels, const std::string& name) {
    if (!pixels) Log::Error("The picture ", name, " can't be read");
    return pixels;
}

std::optional<Pixels> ReadOwnFile(const std::string& name) {
    auto file = Assets::ArtFolder() / "pictures" / (name + ".png");
    if (!std::filesystem::exists(file)) file.replace_extension(".jpg");
    const std::string bytes = Files::Read(file).value_or("");
    auto pixels = Pixels::Read({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    if (pixels) pixels->Premultiply();
    return pixels;
}

std::optional<Pixels> ReadFromAtlas(const AtlasLine& line) {
    std::ifstream& atlas = StoredSprites().atlas;
    std::vector<uint8_t> packed(line.bytes);
    // A read that ran past the end leaves the stream failed, and later seeks would fail with it.
    atlas.clear();
    atlas.seekg(line.offset).read(reinterpret_cast<char*>(packed.data()), static_cast<std::streamsize>(line.bytes));
    return Pixels::Unpack(packed, line.page.x, line.page.y);
}

int AtlasPage(const AtlasLine& line) {
    // Names with the same offset share one page. The function copies the line, because it can run
    // after the loop in Load has moved on.
    const auto [known, isNew] = StoredSprites().pages.try_emplace(line.offset);
    if (isNew)
        known->second = Pages::AddStored(line.page.x, line.page.y, Pages::Kind::Shared,
                                         [line] { return Checked(ReadFromAtlas(line), line.name); });
    return known->second;
}

void Add(const AtlasLine& line) {
    auto sprite = std::make_unique<Sprite>();
    sprite->name = line.name;
    // 64 pixels at density 2 make 32 units.
    sprite->size = line.full / line.density;
    sprite->pivot = line.pivot;
    sprite->density = line.density;
    sprite->left = line.borders[0] / line.density;
    sprite->top = line.borders[1] / line.density;
    sprite->right = line.borders[2] / line.density;
    sprite->bottom = line.borders[3] / line.density;
    if (line.offset < 0) {
        sprite->page = Pages::AddStored(line.page.x, line.page.y, Pages::Kind::Alone,
                                        [name = line.name] { return Checked(ReadOwnFile(name), name); });
        sprite->onPage = {{0, 0}, {1, 1}};
    } else {
        sprite->page = AtlasPage(line);
        // In a page of 1024 by 512, a part of 256 by 128 at the upper left corner starts at (512 -
        // 0 - 128) / 512 = 0.75 from below and covers 0.25 each way.
        sprite->onPage = Share(line.at, line.extent, line.page);
        sprite->trimmed = Share(line.trim, line.extent, line.full);
    }
    StoredSprites().sprites[line.name] = std::move(sprite);
}

const Sprite* Make(const std::string& name, Pixels pixels) {
    // The atlas has to come first: loaded later, it would put a new object in the place of one
    // with the same name, and pointers to the old one would dangle.
    Sprites::Load();
    auto& sprite = StoredSprites().sprites[name];
    if (!sprite) sprite = std::make_unique<Sprite>();
    const auto inAtlas = [&](const auto& entry) { return entry.second == sprite->page; };
    // An atlas page can serve other names, so it stays.
    if (std::ranges::none_of(StoredSprites().pages, inAtlas)) Pages::Remove(sprite->page);
    // Taken before the pixels are moved away. Fields not named below return to their defaults, so
    // a replaced picture loses its borders, pivot and density.
    const Vec2 size(pixels.width, pixels.height);
    *sprite = {.name = name,
               .size = size,
               .page = Pages::Add(std::move(pixels), Pages::Kind::Alone),
               .onPage = {{0, 0}, {1, 1}}};
    return sprite.get();
}
}  // namespace

void Sprites::Load() {
    if (StoredSprites().read) return;
    // Set before reading, so a missing atlas is warned about once and not looked for again.
    StoredSprites().read = true;
    const auto text = Files::Read(Assets::ArtFolder() / "atlas.txt");
    if (!text) return Log::Warn("There are no pictures in ", Assets::ArtFolder().string());
    StoredSprites().atlas.open(Assets::ArtFolder() / "atlas.pixels", std::ios::binary);
    std::istringstream lines(*text);
    for (AtlasLine line; line.Read(lines);) Add(line);
}

const Sprite* Sprites::Find(const std::string& name) {
    if (name.empty()) return nullptr;
    Sprites::Load();
    const auto& sprites = StoredSprites().sprites;
    if (const auto found = sprites.find(name); found != sprites.end()) return found->second.get();
    if (!std::exchange(StoredSprites().missing[name], true)) Log::Warn("There is no picture named ", name);
    return nullptr;
}

bool Sprites::Exists(const std::string& name) {
    Sprites::Load();
    return StoredSprites().sprites.contains(name);
}

const Sprite* Sprites::FromFile(const std::string& name, std::span<const uint8_t> data) {
    auto pixels = Pixels::Read(data);
    return pixels ? Make(name, std::move(*pixels)) : nullptr;
}

const Sprite* Sprites::FromPixels(const std::string& name, int width, int height, const uint8_t* rgba) {
    // The count below is in size_t, where a negative side would become huge. 640 by 360 takes
    // 921600 bytes.
    if (width <= 0 || height <= 0) return nullptr;
    return Make(name, {width, height, {rgba, rgba + size_t{4} * width * height}});
}

void Sprites::Replace(const Sprite* sprite, const uint8_t* rgba) {
    if (!sprite) return;
    // The caller gives no size: rgba has to hold four bytes for each pixel of the whole page.
    const Vec2 size = Pages::Size(sprite->page);
    Pages::Update(sprite->page, 0, 0, static_cast<int>(size.x), static_cast<int>(size.y), rgba);
}
