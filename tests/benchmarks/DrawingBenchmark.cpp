#include <benchmark/benchmark.h>

#include <random>
#include <sstream>

#include "engine/App.h"
#include "engine/Assets.h"
#include "engine/Camera.h"
#include "engine/Files.h"
#include "engine/Object.h"
#include "engine/Particles.h"
#include "engine/Renderer.h"
#include "engine/SpriteRenderer.h"

namespace {
// Fifty pictures of ordinary size, spread over the whole atlas.
std::vector<const Sprite*> FiftyPictures() {
    std::vector<const Sprite*> all, some;
    std::istringstream lines(Files::Read(Assets::ArtFolder() / "atlas.txt").value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (const Sprite* sprite = Sprites::Find(line.substr(0, line.find(' '))); sprite->size.x <= 96 && sprite->size.y <= 96)
            all.push_back(sprite);
    for (size_t i = 0; i < 50; ++i) some.push_back(all.at(i * all.size() / 50));
    return some;
}
}  // namespace

// Ten thousand sprites of fifty pictures, all of which move, turn and change their colours.
static void ManySprites(benchmark::State& state) {
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Object::Make("camera")->Add<Camera>();
    const auto pictures = FiftyPictures();
    std::mt19937 dice(1);
    const auto roll = [&](float low, float high) { return std::uniform_real_distribution(low, high)(dice); };
    std::vector<Ref<SpriteRenderer>> all;
    for (int i = 0; i < state.range(0); ++i) {
        const Ref<Object> object = Object::Make("sprite");
        object->SetPosition({roll(-20, 20), roll(-11, 11), roll(-1, 1)});
        all.push_back(object->Add<SpriteRenderer>());
        all.back()->sprite = pictures[i % 50];
    }
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (size_t i = 0; i < all.size(); ++i) {
            Object& object = *all[i]->object;
            object.MoveBy({0.01f, 0, 0});
            object.TurnBy({0, 0, 3});
            all[i]->colour = {1, static_cast<float>((frame + i) % 100) / 100, 0.5f, 0.8f};
            all[i]->grey = i % 3 ? 0.0f : 0.5f;
            all[i]->glowing = i % 2;
        }
        Renderer::Draw();
    }
    state.counters["calls"] = Renderer::LastFrame().calls;
    state.counters["quads"] = Renderer::LastFrame().quads;
    App::Close();
}
BENCHMARK(ManySprites)->Arg(100)->Arg(10000)->Unit(benchmark::kMillisecond);

// A battle at its busiest: sky, two ships, beams, and every effect; the picture lies in build/battle.png.
static void Battle(benchmark::State& state) {
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Object::Make("camera")->Add<Camera>();
    Object::Make("sky")->Add<SkyCamera>()->sky = Sprites::Find("sky-05");
    const auto put = [](const char* picture, Vec3 place, const char* layer) {
        const Ref<Object> object = Object::Make(picture);
        object->SetPosition(place);
        const Ref<SpriteRenderer> renderer = object->Add<SpriteRenderer>();
        renderer->sprite = Sprites::Find(picture);
        renderer->layer = layer;
        return object;
    };
    for (int i = 0; i < 200; ++i) {
        const float side = i % 2 ? 1 : -1;
        put(i % 2 ? "drone-foe" : "drone", {side * (9 + i / 2 % 10), i / 20 - 4.5f, 0}, "MAIN_PART");
    }
    const char* effects[] = {"ExplosionLarge", "ExplosionSmall", "Hit", "EngineJet", "Smoke", "Sparks", "ShieldHit", "LevelUp", "RewardRays"};
    std::vector<Ref<ParticleSystem>> systems;
    for (int i = 0; i < 9; ++i) {
        const Ref<Object> object = Object::Make(effects[i]);
        object->SetPosition({i % 3 * 6 - 6, 7 - i / 3 * 7, 0});
        object->SetActive(false);
        systems.push_back(object->Add<ParticleSystem>());
        systems.back()->effect = effects[i];
        object->SetActive(true);
    }
    for (int i = 0; i < 6; ++i) {
        const Ref<LineRenderer> beam = Object::Make("beam")->Add<LineRenderer>();
        beam->sprite = Sprites::Find(i % 2 ? "beam-red" : "beam-teal");
        beam->from = {-9, i - 2.5f, 0}, beam->to = {9, 2 * i - 5, 0};
        beam->width = 1.4f;
        beam->textureScale = {5, 1};
        beam->layer = "EFFECT";
    }
    int frame = 0;
    for (auto _ : state) {
        if (++frame % 60 == 0)
            for (auto& system : systems) system->Play();
        App::Frame();
        if (frame == 10) Renderer::SavePicture("build/battle.png");
    }
    state.counters["calls"] = Renderer::LastFrame().calls;
    state.counters["quads"] = Renderer::LastFrame().quads;
    App::Close();
}
BENCHMARK(Battle)->Unit(benchmark::kMillisecond);

// From nothing to the first frame, with a picture of every page of the atlas in it.
static void FirstFrame(benchmark::State& state) {
    for (auto _ : state) {
        App::Open({.width = 1280, .height = 720, .offscreen = true});
        Object::Make("camera")->Add<Camera>();
        for (const Sprite* picture : FiftyPictures()) Object::Make("sprite")->Add<SpriteRenderer>()->sprite = picture;
        App::Frame();
        App::Close();
    }
}
BENCHMARK(FirstFrame)->Unit(benchmark::kMillisecond);
