// A folder of assets that a test writes for itself.
#pragma once

#include "tests/engine/World.h"

#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"
#include "engine/templates/Clips.h"
#include "engine/templates/Templates.h"

// Points the assets at an empty folder named after the running test, then restores the former one.
class FilesTest : public WorldTest {
protected:
    FilesTest() {
        // Comes first, as an earlier run may have left files there.
        Forget();
        Assets::SetFolders(folder, art);
    }
    ~FilesTest() override {
        Forget();
        Assets::SetFolders(assets, art);
    }
    void Write(const std::string& name, const std::string& text) { Files::Write(folder / name, text); }

private:
    void Forget() {
        std::filesystem::remove_all(folder);
        // Templates and clips are kept by name, and other tests write different files under the
        // same names.
        Templates::Clear();
        ClipFiles::Clear();
    }
    // Read before the constructor's body changes the folders.
    const std::filesystem::path assets = Assets::Folder(), art = Assets::ArtFolder();
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / testing::UnitTest::GetInstance()->current_test_info()->name();
};
