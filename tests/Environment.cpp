// What all tests share: a documents folder of their own, so that they never touch what the player has saved, a log that
// only speaks when a test fails, and the check for exceptions.
#include "tests/Environment.h"

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <mutex>

#include <gtest/gtest.h>

#include "engine/basics/Log.h"
#include "engine/objects/World.h"
#include "engine/storage/Documents.h"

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
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

private:
    std::filesystem::path folder;
};

class LogOfFailures : public testing::EmptyTestEventListener {
public:
    void OnTestStart(const testing::TestInfo&) override {
        lines.clear();
        expectedExceptions = 0;
        exceptionsBefore = World::ExceptionsCaught();
        before = Log::Replace([this](Log::Level, const std::string& line) {
            const std::lock_guard lock(guard);
            lines += line + '\n';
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
    testing::AddGlobalTestEnvironment(new OwnFolder);
    testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailures);
    return true;
}();

}  // namespace

void ExpectExceptions(int count) { expectedExceptions = count; }

void AllowExceptions() { expectedExceptions.reset(); }
