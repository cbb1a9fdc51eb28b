/*
 * Runs particle effects without drawing and checks how long they play, how they stop, and that odd
 * or huge numbers in effect files do no harm to the frame. Play builds a system from an effect's
 * name, and the tests then count frames of 0.02 s until Finished. The last test opens all XML
 * files under Effects and collects whatever is logged meanwhile.
 */
#include "engine/basics/Log.h"
#include "engine/drawing/Particles.h"
#include "engine/storage/Assets.h"
#include "engine/templates/Templates.h"
#include "engine/templates/XmlFile.h"
#include "tests/engine/TestFiles.h"

namespace {
class Particles : public WorldTest {
protected:
    static Ref<ParticleSystem> Play(const std::string& effect) {
        const Ref<Object> object = Object::Make(effect);
        // Hidden until the effect is named, so that the component first wakes with its effect
        // already set.
        object->SetActive(false);
        const Ref<ParticleSystem> system = object->Add<ParticleSystem>();
        system->effect = effect;
        object->SetActive(true);
        return system;
    }
    static int StepsUntilFinished(const ParticleSystem& system) {
        // The limit ends the count for an effect that never finishes.
        int steps = 0;
        while (!system.Finished() && steps < 1000) App::Frame(0.02), ++steps;
        return steps;
    }
};

class EffectFiles : public FilesTest {};
}  // namespace

TEST_F(Particles, EndAfterTheSameTimeThoughNobodySeesThem) {
    const Ref<ParticleSystem> system = Play("ExplosionSmall");
    EXPECT_TRUE(system->Playing());
    const int steps = StepsUntilFinished(*system);
    EXPECT_GT(steps, 25);
    EXPECT_LT(steps, 100);
    App::Close();
    App::Open({.headless = true});
    // A newly opened world must take exactly as many steps as the first one.
    EXPECT_EQ(StepsUntilFinished(*Play("ExplosionSmall")), steps);
}

TEST_F(Particles, StandStillAndGoOn) {
    const Ref<ParticleSystem> system = Play("ExplosionSmall");
    Frames(3);
    const float time = system->Time();
    // At speed 0 the system's own time stands still, so it neither moves on nor finishes however
    // many frames pass.
    system->speed = 0;
    Frames(100);
    EXPECT_EQ(system->Time(), time);
    EXPECT_FALSE(system->Finished());
    system->speed = 1;
    Frames(1);
    EXPECT_GT(system->Time(), time);
    system->Stop();
    // Stop ends the making of particles but leaves those in flight; Clear removes them, and the
    // system is finished at once.
    system->Clear();
    EXPECT_TRUE(system->Finished());
}

TEST_F(Particles, FlyOnWhenTheirSystemStops) {
    const Ref<ParticleSystem> system = Play("Smoke");
    for (int i = 0; i < 100; ++i) App::Frame(0.02);
    EXPECT_TRUE(system->Playing());
    system->Stop();
    EXPECT_FALSE(system->Playing());
    EXPECT_FALSE(system->Finished());
    EXPECT_LT(StepsUntilFinished(*system), 100);
    system->Play();
    EXPECT_TRUE(system->Playing());
    // Hiding, unlike Stop, does not wait for the last particles.
    system->object->SetActive(false);
    EXPECT_TRUE(system->Finished());
}

TEST_F(Particles, LastAsLongAsTheyAreTold) {
    const Ref<ParticleSystem> system = Play("ExplosionSmall");
    system->duration = 2;
    system->lifetime = 0.5f;
    system->Restart();
    EXPECT_EQ(system->Time(), 0);
    // 2 s at 0.02 s a step are 100 steps; the lifetime of 0.5 s does not add another 25.
    EXPECT_NEAR(StepsUntilFinished(*system), 100, 2);
    EXPECT_EQ(system->Lifetime(), 0.5f);
    system->Restart();
    EXPECT_TRUE(system->Playing());
}

// Files with more particles than any screen could show cost a moment, not the game.
TEST_F(EffectFiles, MayAskForAnything) {
    // Each text completes the opening Effect tag that is begun below, then adds one emitter.
    for (const std::string text :
         {"duration='0.000001' loops='true'><Emitter burst='5'/>", "duration='1'><Emitter burst='2000000000'/>",
          "duration='1'><Emitter rate='1e30'/>", "duration='-1' loops='true'><Emitter burst='5' delay='-1e9 1'/>"}) {
        // Static, so the number grows over the rounds and each text gets a file and effect name of
        // its own, from Endless1 to Endless4.
        static int number = 0;
        const std::string name = "Endless" + std::to_string(++number);
        Write("Effects/" + name + ".xml", "<Effect " + text + "</Effect>");
        const Ref<ParticleSystem> system = Object::Make(name)->Add<ParticleSystem>();
        system->effect = name;
        system->Play();
        Frames(5);
        EXPECT_FALSE(system->Finished()) << text;
        system->object->DestroyNow();
    }
    EXPECT_TRUE(logged.empty());
}

TEST(Effects, CanAllBeRead) {
    std::string faults;
    // The sink writes into the local faults, so the former one must be back before this test
    // returns.
    const Log::Sink before = Log::Replace([&](Log::Level, const std::string& line) { faults += line + "\n"; });
    const std::filesystem::path folder = std::filesystem::path(Assets::Folder()) / "Effects";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".xml") continue;
        ParticleSystem system;
        system.effect = std::filesystem::relative(file.path(), folder).replace_extension();
        const std::string path = "Effects/" + system.effect;
        // The folder holds two kinds of file: effects, which need a duration, and templates, which
        // need to load without throwing.
        if (XmlFile::Open(path)->Root().name() == std::string("Effect")) EXPECT_GT(system.Duration(), 0) << path;
        else EXPECT_NO_THROW(Templates::Pattern(path)) << path;
    }
    Log::Replace(before);
    EXPECT_EQ(faults, "");
}
