// What all tests share: a documents folder of their own, so that they never touch what the player has saved, a fresh
// start for each of them, a log that only speaks when a test fails, and the check for exceptions.
#include "tests/Environment.h"

#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <mutex>
#include <tuple>

#include <gtest/gtest.h>

#include "boot/OpeningManager.h"
#include "core/PublicVar.h"
#include "dormant/CanvasScreenShot.h"
#include "dormant/LocalSave.h"
#include "engine/basics/Log.h"
#include "engine/basics/NumberMarks.h"
#include "engine/objects/World.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Preferences.h"
#include "market/ScrollViewPackage.h"
#include "resources/AssetBundleResManager.h"
#include "shared/Settings.h"
#include "ship/TouchCameraControll.h"
#include "tools/editor/ShipMakerManager.h"

namespace {

std::optional<int> expectedExceptions;  // empty: any number

class OwnFolder : public testing::Environment {
public:
    void SetUp() override {
        std::string name = std::filesystem::temp_directory_path() / "fleet-tests-XXXXXX";
        folder = mkdtemp(name.data());
        Documents::SetFolder(folder);
        const std::filesystem::path others = folder / "temp";  // the same tests may run beside these
        std::filesystem::create_directory(others);
        for (const char* name : {"TMPDIR", "TEST_TMPDIR"}) setenv(name, others.c_str(), 1);
        // The game speaks English, whatever this machine does.
        for (const char* name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) unsetenv(name);
    }
    void TearDown() override {
        Preferences::Forget();  // They may still be on their way to the folder.
        std::filesystem::remove_all(folder);
    }

private:
    std::filesystem::path folder;
};

// What the game keeps outside of its objects, so that it outlives a test's world.
auto GameStatics() {
    using P = PublicVar;
    return std::tie(P::bQAMode, P::bAbleQA, P::bSuperUser, P::SERVER_VERSION, P::NEXT_SCENE, P::marginUIX, P::marginUIY,
                    P::v3MainCameraPos, P::mainCameraSize, P::gridWidth, P::gridHeight, P::nBattleObjectid,
                    P::bDontMoveBattleCameara, P::bDontZoomBattleCameara, P::bContinueMissile, P::tutoIdx,
                    P::lastAdRwdFoodNum, P::lastAdRwdIronNum, P::lastAdRwdCoreNum, P::lastAdRwdUraniumNum,
                    P::lastAdRwdItemCNum, P::broken_per, P::myPvpFlag, P::is_medal_pvp_able_me, P::bShowWorldQuest,
                    P::lastTips, P::lastLoaingImage, P::dicPackageItem, LocalSave::TUTORIAL_STEP,
                    OpeningManager::bDataLoadComplete, TouchCameraControll::windowMaxX, AssetBundleResManager::bundle,
                    CanvasScreenShot::OnPictureTaken, ScrollViewPackage::chosenBlueprints, ShipMakerManager::bRunning);
}

constexpr unsigned kLongestTest = 15 * 60;  // seconds, on a busy machine

// Crashes with this name above the place where the test hangs.
void TheTestHangs(int) { std::raise(SIGSEGV); }

// Every test begins as the first run on a new device, so that their order does not matter.
class FreshStart : public testing::EmptyTestEventListener {
public:
    void OnTestStart(const testing::TestInfo&) override {
        alarm(kLongestTest);
        Preferences::Forget();
        for (const std::string& file : Documents::List()) Documents::Delete(file);
        static const Settings settings = Settings::Get();
        Settings::Get() = settings;
        ResetGameStatics();
        SetNumberMarks(",", ".");
    }
};

class LogOfFailures : public testing::EmptyTestEventListener {
public:
    void OnTestStart(const testing::TestInfo&) override {
        lines.clear();
        expectedExceptions = 0;
        exceptionsBefore = World::ExceptionsCaught();
        before = Log::Replace([this](Log::Level level, const std::string& line) {
            const std::lock_guard lock(guard);
            lines += (level == Log::Level::Error ? "error  " : "") + line + '\n';
        });
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        Log::Replace(before);
        const int caught = World::ExceptionsCaught() - exceptionsBefore;
        EXPECT_EQ(caught, expectedExceptions.value_or(caught)) << "exceptions were caught; the log follows";
        if (test.result()->Failed()) std::cerr << lines;
    }
    void OnTestProgramEnd(const testing::UnitTest& all) override {
        std::cout << all.successful_test_count() << " passed, " << all.failed_test_count() << " failed" << std::endl;
    }

private:
    std::mutex guard;
    std::string lines;
    Log::Sink before;
    int exceptionsBefore = 0;
};

const bool registered = [] {
    std::signal(SIGALRM, TheTestHangs);
    testing::AddGlobalTestEnvironment(new OwnFolder);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailures);
    return true;
}();

}  // namespace

void ResetGameStatics() {
    // The first call comes before the first test.
    static const auto initial = std::apply([](const auto&... values) { return std::tuple(values...); }, GameStatics());
    GameStatics() = initial;
}

void ExpectExceptions(int count) { expectedExceptions = count; }

void AllowExceptions() { expectedExceptions.reset(); }
