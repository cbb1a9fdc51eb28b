// What all measurements share: a documents folder of their own, so that they never touch what the player has saved, and
// a log that keeps silent.
#include <cstdlib>
#include <filesystem>

#include "engine/basics/Log.h"
#include "engine/storage/Documents.h"

namespace {

class OwnFolder {
public:
    OwnFolder() {
        std::string name = std::filesystem::temp_directory_path() / "fleet-benchmarks-XXXXXX";
        folder = mkdtemp(name.data());
        Documents::SetFolder(folder);
        Log::Replace([](Log::Level, const std::string&) {});
    }
    ~OwnFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }

private:
    std::filesystem::path folder;
};
const OwnFolder ownFolder;

}  // namespace
