/*
 * Puts random effects, interceptors and parts at random places in the camera's view and writes the
 * frame rate with their counts. Each Add method appends to the list of its kind, and the methods
 * for ten spread such calls over fixed steps by a routine. The first craft or part starts
 * CheckAnimaion, which drops destroyed ones from the lists. Reset empties the lists and stops the
 * routines.
 */
#include "tools/PerformanceTest.h"

#include "battle/parts/PartsController.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Particles.h"
#include "engine/storage/Assets.h"
#include "engine/templates/Templates.h"
#include "shared/parts/PartTable.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<PerformanceTest>;

namespace {

constexpr float kLowestGoodFrameRate = 30;
constexpr int kSpawnsInARow = 10;
constexpr std::array kEffectFolders = {"Impacts", "Muzzles", "Shields", "Shots", "Skills", "Status", "Wrecks"};

template <class Items>
auto AnyItemOf(const Items& items) {
    // The upper bound is exclusive: 7 items give an index from 0 to 6. The list must not be empty,
    // as no index would fit.
    return items.at(static_cast<size_t>(Random::Range(0, static_cast<int>(items.size()))));
}

// Without its folder and its ending.
std::string AnyAssetIn(const std::string& folder) {
    return std::filesystem::path(AnyItemOf(Assets::List(folder))).stem().string();
}

Ref<Object> ScatterOnScreen(Ref<Object> spawned) {
    const Camera& camera = *Camera::Main();
    // With a size of 5 and an aspect of 0.5, x lies between -2.5 and 2.5 and y between -5 and 5.
    const float x = Random::Range(-camera.size, camera.size) * camera.Aspect();
    spawned->SetPosition({x, Random::Range(-camera.size, camera.size), 0});
    return spawned;
}

}  // namespace

// An effect that is over would cost nothing any more, so it begins again.
void PerformanceTest::OnFrame() {
    for (const Ref<Object>& spawned : effect)
        if (const Ref<ParticleSystem> system = spawned->Get<ParticleSystem>(); system->Finished()) system->Play();
    GetText();
}

void PerformanceTest::GetText() {
    // Guards the division: while no time passes, the labels keep their last text.
    if (Clock::Delta() <= 0) return;
    // Rounds to one decimal: a frame of 0.016 seconds gives round(625) / 10 = 62.5.
    const float rate = std::round(10 / Clock::Delta()) / 10;
    m_txt->text = Format("프레임{0}\n이펙트 {1}개\n인터셉터 {2}개\n파츠 {3}개\n미사일 {4}개\n", rate, effect.Count(),
                         itct.Count(), parts.Count(), missle.Count());
    // Keeps the whole text, so the counts that went with the slow frame stay readable beside its
    // rate.
    if (rate < kLowestGoodFrameRate) limit = m_txt->text;
    m_txt_limit->text = limit;
}

void PerformanceTest::AddEffect() {
    const Ref<ParticleSystem> system = ScatterOnScreen(Object::Make("Effect"))->Add<ParticleSystem>();
    const std::string folder = AnyItemOf(kEffectFolders);
    // The listing needs the path with `Effects/`, while the particle system takes the name without
    // it.
    system->effect = folder + "/" + AnyAssetIn("Effects/" + folder);
    system->Restart();
    effect.push_back(system->object);
}

void PerformanceTest::AddInterceptor() {
    const std::string path = "Prefabs/Interceptor/" + AnyAssetIn("Prefabs/Interceptor");
    itct.push_back(ScatterOnScreen(Instantiate(path))->Get<InterceptorController>());
    // One sweep serves both craft and parts; the flag keeps later spawns from starting another.
    if (!existitct) StartRoutine(&PerformanceTest::CheckAnimaion);
}

void PerformanceTest::AddParts() {
    const PartFamily family = AnyItemOf(PartFamilies());
    const std::string path = "Prefabs/Parts/" + family.Template(Random::Range(1, family.Looks() + 1));
    parts.push_back(ScatterOnScreen(Instantiate(path))->Get<PartsController>());
    if (!existitct) StartRoutine(&PerformanceTest::CheckAnimaion);
}

template <PerformanceTest::Spawn spawn>
void PerformanceTest::AddTen() {
    // Drops what is left of a running series: a second press after 4 spawns leads to 14 in all,
    // not 20.
    StopRoutine(&PerformanceTest::CoAddTen<spawn>);
    StartRoutine(&PerformanceTest::CoAddTen<spawn>);
}

template <PerformanceTest::Spawn spawn>
Routine PerformanceTest::CoAddTen() {
    for (int count = 0; count < kSpawnsInARow; ++count) {
        co_await FixedStep{};
        (this->*spawn)();
    }
}

void PerformanceTest::AddEffect10() { AddTen<&PerformanceTest::AddEffect>(); }
void PerformanceTest::AddInterceptor10() { AddTen<&PerformanceTest::AddInterceptor>(); }
void PerformanceTest::AddParts10() { AddTen<&PerformanceTest::AddParts>(); }
void PerformanceTest::AddMissile10() { AddTen<&PerformanceTest::AddMissile>(); }

// Visits every craft and part with each fixed step, as a battle does, and stops counting those that are gone.
Routine PerformanceTest::CheckAnimaion() {
    existitct = true;
    while (true) {
        co_await FixedStep{};
        // A reference to a destroyed object compares equal to null, so this removes it from the
        // count.
        std::erase(itct, nullptr);
        std::erase(parts, nullptr);
    }
}

// The engine frees the memory of destroyed objects at the end of the frame.
void PerformanceTest::Reset() {
    // The exchange empties the member before anything is destroyed, so the loop walks a list that
    // nothing else can change.
    for (List<Ref<Object>>* objects : {&effect, &missle})
        for (const Ref<Object>& spawned : std::exchange(*objects, {})) spawned->DestroyNow();
    for (const Ref<InterceptorController>& craft : std::exchange(itct, {}))
        if (craft) craft->object->DestroyNow();
    for (const Ref<PartsController>& part : std::exchange(parts, {}))
        if (part) part->object->DestroyNow();
    // Goes together with stopping the routines: if it stayed true, the next craft or part would
    // not start the sweep again.
    existitct = false;
    StopAllRoutines();
}
