/*
 * Measures what drawing costs: a crowd of moving sprites, a staged battle scene, and the way from
 * a closed app to its first frame. Each benchmark opens an offscreen app of its own, makes a
 * camera, fills the world with objects and closes the app again. ManySprites calls the renderer
 * directly, while the other two run whole frames of the app. The counters for calls and quads come
 * from the last frame drawn, so they must be read before the app closes.
 */
#include <benchmark/benchmark.h>

#include <random>
#include <sstream>

#include "engine/app/App.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Label.h"
#include "tests/benchmarks/WarmUp.h"

namespace {
// Fifty pictures of ordinary size, spread over the whole atlas.
std::vector<const Sprite*> FiftyPictures() {
    std::vector<const Sprite*> all, some;
    std::istringstream lines(Files::Read(Assets::ArtFolder() / "atlas.txt").value_or(""));
    // The name of a picture is the text before the first space of its line in the atlas list.
    for (std::string line; std::getline(lines, line);)
        if (const Sprite* sprite = Sprites::Find(line.substr(0, line.find(' ')));
            sprite->size.x <= 96 && sprite->size.y <= 96)
            all.push_back(sprite);
    // Picks at even steps through the list: of 200 pictures it takes numbers 0, 4, 8 and so on up
    // to 196. With fewer than fifty some come up twice, and with none at() throws.
    for (size_t i = 0; i < 50; ++i) some.push_back(all.at(i * all.size() / 50));
    return some;
}
}  // namespace

// Ten thousand sprites of fifty pictures, all of which move, turn and change their colours. Undrawn, it tells what the
// game does for them; without a graphics card, painting them takes by far the most.
static void ManySprites(benchmark::State& state) {
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Object::Make("camera")->Add<Camera>();
    const auto pictures = FiftyPictures();
    // The fixed seed puts the sprites in the same places in every run, which keeps the results
    // comparable.
    std::mt19937 dice(1);
    const auto roll = [&](float low, float high) { return std::uniform_real_distribution(low, high)(dice); };
    std::vector<Ref<SpriteRenderer>> all;
    for (int i = 0; i < state.range(0); ++i) {
        const Ref<Object> object = Object::Make("sprite");
        object->SetPosition({roll(-20, 20), roll(-11, 11), roll(-1, 1)});
        all.push_back(object->Add<SpriteRenderer>());
        all.back()->sprite = pictures[i % 50];
    }
    WarmUp();
    Renderer::PaintForPicturesOnly(!state.range(1));
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (size_t i = 0; i < all.size(); ++i) {
            Object& object = *all[i]->object;
            object.MoveBy({0.01f, 0, 0});
            object.TurnBy({0, 0, 3});
            // Green runs through a hundred steps, and each sprite is one step ahead of the one
            // before it. So every colour changes in every frame, and neighbours differ.
            all[i]->colour = {1, static_cast<float>((frame + i) % 100) / 100, 0.5f, 0.8f};
            // Every third sprite is half grey and every second one glows, so the renderer meets
            // all the mixtures side by side.
            all[i]->grey = i % 3 ? 0.0f : 0.5f;
            all[i]->glowing = i % 2;
        }
        // Draws without a whole app frame, so that only the changes above and the drawing are
        // timed.
        Renderer::Draw();
    }
    state.counters["calls"] = Renderer::LastFrame().calls;
    state.counters["quads"] = Renderer::LastFrame().quads;
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(ManySprites)
    ->ArgNames({"sprites", "drawn"})
    ->Args({100, 0})
    ->Args({10000, 0})
    ->Args({10000, 1})
    ->Unit(benchmark::kMillisecond);

namespace {
// Returns the renderer so that callers can go on to set its glow or turn its object.
Ref<SpriteRenderer> Put(const char* picture, Vec3 place, const char* layer, float scale = 1) {
    const Ref<Object> object = Object::Make(picture);
    object->SetPosition(place);
    object->SetLocalScale(scale);
    const Ref<SpriteRenderer> renderer = object->Add<SpriteRenderer>();
    renderer->sprite = Sprites::Find(picture);
    renderer->layer = layer;
    return renderer;
}

void PutFleets() {
    Put("planet-moon-rise", {0, -8, 5}, "", 0.9f);
    for (int i = 0; i < 100; ++i) {
        // Ten columns from x = 9 to 18 and five rows from y = -4 to 4, with two craft to a place:
        // i = 22 and i = 23 both give (10, -2).
        const Vec3 place(9 + i / 2 % 10, i / 20 * 2 - 4, 0);
        // The factor -1 mirrors the place to the left side, so the two fleets face each other
        // across the middle.
        Put("drone", place * Vec3(-1, 1, 1), "MAIN_PART");
        Put("drone-foe", place, "MAIN_PART")->object->SetLocalAngles({0, 180, 0});
    }
    Put("shield-rim-teal", {-13, 0, 0}, "EFFECT", 2)->glowing = true;
    Put("shield-rim-red", {13, 0, 0}, "EFFECT", 2)->glowing = true;
    for (int i = 0; i < 6; ++i) {
        const Ref<LineRenderer> beam = Object::Make("beam")->Add<LineRenderer>();
        beam->sprite = Sprites::Find(i % 2 ? "beam-red" : "beam-teal");
        // The beams start one unit apart, from -2.5 to 2.5, and end two units apart, from -5 to 5,
        // so they fan out and cover more of the picture.
        beam->from = {-9, i - 2.5f, 0}, beam->to = {9, 2 * i - 5, 0};
        beam->width = 1.4f;
        beam->textureScale = {5, 1};
        beam->layer = "EFFECT";
        Put(i % 2 ? "flare-red" : "flare-teal", beam->to, "EFFECT")->glowing = true;
    }
}

std::vector<Ref<ParticleSystem>> PutEffects() {
    constexpr const char* kNames[] = {"ExplosionLarge", "ExplosionSmall", "Hit",     "EngineJet", "Smoke",
                                      "Sparks",         "ShieldHit",      "LevelUp", "RewardRays"};
    std::vector<Ref<ParticleSystem>> systems;
    for (int i = 0; i < 9; ++i) {
        const Ref<Object> object = Object::Make(kNames[i]);
        // A grid of three by three: x is -6, 0 or 6, and y is 7, 1 or -5. Effect 5 lands at (6,
        // 1).
        object->SetPosition({i % 3 * 6 - 6, 7 - i / 3 * 6, 0});
        systems.push_back(object->Add<ParticleSystem>());
        systems.back()->effect = kNames[i];
        systems.back()->Play();
    }
    return systems;
}

// Buttons with a picture and a name each, as on the screen of a battle.
void PutButtons() {
    const Ref<Object> canvas = Object::Make("canvas");
    canvas->Add<Canvas>();
    for (int i = 0; i < 40; ++i) {
        const auto add = [&](Ref<Object> parent, const char* name, Vec2 at, Vec2 size) {
            const Ref<Object> object = Object::Make(name, parent);
            object->Add<Rect>();
            object->rect->at = at, object->rect->size = size;
            return object;
        };
        // Two rows of twenty keys, 310 below and above the middle. Keys are 56 wide and 62 apart,
        // which leaves gaps of 6 and spans centres from -590 to 588.
        const Ref<Object> button = add(canvas, "key", {i % 20 * 62 - 590, i / 20 * 620 - 310}, {56, 90});
        button->Add<Image>()->sprite = Sprites::Find("bigkey-normal");
        add(button, "icon", {0, 12}, {40, 40})->Add<Image>()->sprite = Sprites::Find("icon-shield");
        const Ref<Label> label = add(button, "label", {0, -28}, {56, 24})->Add<Label>();
        label->text = "Key " + std::to_string(i), label->font = 16, label->align = "centre";
    }
}
}  // namespace

// A battle at its busiest: sky, two fleets, beams, every effect, and forty buttons; the picture lies in
// build/battle.png.
static void Battle(benchmark::State& state) {
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Object::Make("camera")->Add<Camera>();
    Object::Make("sky")->Add<SkyCamera>()->sky = Sprites::Find("sky-05");
    PutFleets();
    const auto effects = PutEffects();
    PutButtons();
    WarmUp();
    // Saved before the loop, so that writing the file is not timed.
    Renderer::SavePicture("build/battle.png");
    int frame = 0;
    for (auto _ : state) {
        // Starts all effects again every sixty frames, so that those which run out do not leave
        // later frames cheaper.
        if (++frame % 60 == 0)
            for (auto& effect : effects) effect->Play();
        App::Frame();
    }
    state.counters["calls"] = Renderer::LastFrame().calls;
    state.counters["quads"] = Renderer::LastFrame().quads;
    App::Close();
}
BENCHMARK(Battle)->Unit(benchmark::kMillisecond);

// From nothing to the first frame, with fifty pictures in it.
static void FirstFrame(benchmark::State& state) {
    // Opening and closing the app both lie inside the loop, so each round starts from nothing and
    // its time includes the closing.
    for (auto _ : state) {
        App::Open({.width = 1280, .height = 720, .offscreen = true});
        Object::Make("camera")->Add<Camera>();
        for (const Sprite* picture : FiftyPictures()) Object::Make("sprite")->Add<SpriteRenderer>()->sprite = picture;
        App::Frame();
        App::Close();
    }
}
BENCHMARK(FirstFrame)->Unit(benchmark::kMillisecond);
