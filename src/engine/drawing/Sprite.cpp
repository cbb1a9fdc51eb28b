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
    std::vector<int> pages;                         // of the atlas
    bool read = false;
};

SpriteStore& StoredSprites() {
    static SpriteStore store;
    return store;
}

bool SizeOfFile(const std::filesystem::path& file, int& width, int& height) {
    std::array<uint8_t, 8> start{};
    std::ifstream(file, std::ios::binary).read(reinterpret_cast<char*>(start.data()), start.size());
    return Pixels::UnpackSize(start, width, height);
}

int AtlasPage(int number) {
    auto& pages = StoredSprites().pages;
    while (static_cast<int>(pages.size()) <= number) {
        const auto file = Assets::ArtFolder() / ("atlas" + std::to_string(pages.size()) + ".pixels");
        int width = 1, height = 1;
        if (!SizeOfFile(file, width, height)) Log::Error("The page ", file.string(), " can't be read");
        pages.push_back(Pages::AddFile(file, width, height, Pages::Kind::Shared));
    }
    return pages[number];
}

// A line of the atlas: lengths in pixels from the upper left corner, borders from left, top, right and bottom.
struct AtlasLine {
    std::string name;
    int page = 0;
    Vec2 at{0}, extent{0}, trim{0}, full{0}, pivot{0};
    float density = 1, borders[4]{};

    bool Read(std::istream& from) {
        from >> name >> page >> at.x >> at.y >> extent.x >> extent.y >> trim.x >> trim.y >> full.x >> full.y >> density;
        from >> pivot.x >> pivot.y >> borders[0] >> borders[1] >> borders[2] >> borders[3];
        return !from.fail() && full.x > 0 && full.y > 0 && density > 0;
    }
};

// The place of a part in a whole, both counted from the upper left, as shares from the lower left.
Area Share(Vec2 at, Vec2 extent, Vec2 whole) { return {Vec2(at.x, whole.y - at.y - extent.y) / whole, extent / whole}; }

int PictureFile(const std::string& name, Vec2 size) {
    auto file = Assets::ArtFolder() / "pictures" / (name + ".png");
    if (!std::filesystem::exists(file)) file.replace_extension(".jpg");
    return Pages::AddFile(file, static_cast<int>(size.x), static_cast<int>(size.y), Pages::Kind::Alone);
}

void Add(const AtlasLine& line) {
    auto sprite = std::make_unique<Sprite>();
    sprite->name = line.name;
    sprite->size = line.full / line.density;
    sprite->pivot = line.pivot;
    sprite->density = line.density;
    sprite->left = line.borders[0] / line.density, sprite->top = line.borders[1] / line.density;
    sprite->right = line.borders[2] / line.density, sprite->bottom = line.borders[3] / line.density;
    if (line.page < 0) {
        sprite->page = PictureFile(line.name, line.full);
        sprite->onPage = {{0, 0}, {1, 1}};
    } else {
        sprite->page = AtlasPage(line.page);
        sprite->onPage = Share(line.at, line.extent, Pages::Size(sprite->page));
        sprite->trimmed = Share(line.trim, line.extent, line.full);
    }
    StoredSprites().sprites[line.name] = std::move(sprite);
}

const Sprite* Make(const std::string& name, Pixels pixels) {
    Sprites::Load();
    auto& sprite = StoredSprites().sprites[name];
    if (!sprite) sprite = std::make_unique<Sprite>();
    if (sprite->page >= 0 && std::ranges::find(StoredSprites().pages, sprite->page) == StoredSprites().pages.end())
        Pages::Remove(sprite->page);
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
    StoredSprites().read = true;
    const auto text = Files::Read(Assets::ArtFolder() / "atlas.txt");
    if (!text) return Log::Warn("There are no pictures in ", Assets::ArtFolder().string());
    std::istringstream lines(*text);
    for (AtlasLine line; line.Read(lines);) Add(line);
}

const Sprite* Sprites::Find(const std::string& name) {
    if (name.empty()) return nullptr;
    Sprites::Load();
    const auto& sprites = StoredSprites().sprites;
    if (const auto found = sprites.find(name); found != sprites.end()) {
        Pages::Expect(found->second->page);
        return found->second.get();
    }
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
    if (width <= 0 || height <= 0) return nullptr;
    return Make(name, {width, height, {rgba, rgba + size_t{4} * width * height}});
}

void Sprites::Replace(const Sprite* sprite, const uint8_t* rgba) {
    if (!sprite) return;
    const Vec2 size = Pages::Size(sprite->page);
    Pages::Update(sprite->page, 0, 0, static_cast<int>(size.x), static_cast<int>(size.y), rgba);
}
