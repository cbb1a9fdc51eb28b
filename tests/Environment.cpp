// Tests never touch what the player has saved: each run has a documents folder of its own.
#include <cstdlib>
#include <filesystem>

#include <gtest/gtest.h>

#include "engine/Documents.h"

namespace {

class OwnFolder : public testing::Environment {
public:
    void SetUp() override {
        std::string name = std::filesystem::temp_directory_path() / "fleet-tests-XXXXXX";
        folder = mkdtemp(name.data());
        Documents::SetFolder(folder);
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

private:
    std::filesystem::path folder;
};

const testing::Environment* const registered = testing::AddGlobalTestEnvironment(new OwnFolder);

}  // namespace
