/*
 * Checks what the engine keeps on disk and how it reads it back: preferences, documents, assets
 * and the lock that gives a folder to one game, and besides these the hashes, ciphers and Base64.
 * The fixture points Documents at a folder named after the running test, and Preferences keeps its
 * file in there too. Both are global, so the fixture puts the former folder back and makes
 * Preferences forget before the next test.
 */
#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>

#include "engine/storage/Assets.h"
#include "engine/storage/Crypto.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Files.h"
#include "engine/storage/FolderLock.h"
#include "engine/storage/Preferences.h"

namespace {

// Each test has a documents folder of its own.
class Storage : public testing::Test {
protected:
    Storage() {
        Documents::SetFolder(folder);
        // What Preferences still holds in memory comes from another folder and would otherwise
        // show up in this test.
        Preferences::Forget();
    }
    ~Storage() override {
        Documents::SetFolder(former);
        Preferences::Forget();
        std::filesystem::remove_all(folder);
    }

    // Read while the members are initialised, thus before the constructor's body sets the new
    // folder.
    const std::filesystem::path former = Documents::Folder();
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / testing::UnitTest::GetInstance()->current_test_info()->name();
};

TEST_F(Storage, PreferencesOutliveTheRun) {
    Preferences::SetInt("", 0);
    Preferences::SetText("name", "가 \"x\"\n");
    Preferences::Save();
    Preferences::SetInt("unsaved", 1);
    // Drops what is in memory, so the lines below see only what Save wrote; "unsaved" was set
    // after it and is lost.
    Preferences::Forget();
    // The empty key is a key like others. The fallback 1 differs from the stored 0, which tells a
    // found value from a missing one.
    EXPECT_EQ(Preferences::GetInt("", 1), 0);
    EXPECT_EQ(Preferences::GetText("name"), "가 \"x\"\n");
    // A text asked for as a number gives the fallback.
    EXPECT_EQ(Preferences::GetInt("name", 7), 7);
    EXPECT_FALSE(Preferences::Has("unsaved"));
    const auto rights = std::filesystem::status(folder / "preferences.json").permissions();
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST_F(Storage, DocumentsStayInTheirFolder) {
    EXPECT_TRUE(Documents::Write("KR", "key @ text@\n"));
    EXPECT_TRUE(Documents::Write("tables/parts", ""));
    EXPECT_EQ(Documents::Read("KR"), "key @ text@\n");
    EXPECT_EQ(Documents::Read("tables/parts"), "");
    EXPECT_EQ(Documents::Read("missing"), std::nullopt);
    // Only files directly in the folder are listed, so tables/parts isn't among them.
    EXPECT_EQ(Documents::List(), std::vector<std::string>{"KR"});
    for (const char* name : {"../x", "/tmp/x", "a/../../x", ""}) EXPECT_FALSE(Documents::Write(name, "x")) << name;
    // KR is a file and can't hold another; the failed write leaves nothing behind.
    EXPECT_FALSE(Documents::Write("KR/below", "x"));
    EXPECT_EQ(Documents::List(), std::vector<std::string>{"KR"});
}

// Whatever ends the game in the middle of writing, one of the two is there.
TEST_F(Storage, TheOldFileStaysWholeUntilTheNewOneIs) {
    Documents::Write("VERSION", "old");
    // The open stream stays with the file it opened. It reads "old" after the second Write only
    // because that puts a new file under the name instead of writing into the old one.
    std::ifstream file(folder / "VERSION");
    Documents::Write("VERSION", "new");
    std::string seen;
    file >> seen;
    EXPECT_EQ(seen, "old");
    EXPECT_EQ(Documents::Read("VERSION"), "new");
    EXPECT_EQ(Documents::List(), std::vector<std::string>{"VERSION"});
}

TEST_F(Storage, AssetsAreFoundInBothFoldersWithOrWithoutTheirEnding) {
    Files::Write(folder / "assets/Txt/KR", "korean");
    Files::Write(folder / "art/sounds/Chill.wav", "sound");
    // The asset folders are global and this fixture doesn't restore them, so they are kept here
    // and set back at the end.
    const auto assets = Assets::Folder(), art = Assets::ArtFolder();
    Assets::SetFolders(folder / "assets", folder / "art");
    EXPECT_EQ(Assets::Read("Txt/KR"), "korean");
    EXPECT_EQ(Assets::Find("sounds/Chill"), folder / "art/sounds/Chill.wav");
    EXPECT_EQ(Assets::List("sounds"), std::vector<std::string>{"sounds/Chill.wav"});
    EXPECT_EQ(Assets::Read("Txt/missing"), std::nullopt);
    // The file is there, as assets and art lie side by side, yet a path that climbs out of the
    // assets is refused.
    EXPECT_EQ(Assets::Read("../art/sounds/Chill.wav"), std::nullopt);
    Assets::SetFolders(assets, art);
}

TEST(Crypto, AgreesWithTheServer) {
    // Sha256 gives the raw digest, so the key has 32 bytes; the start block has 16.
    const std::string key = Crypto::Sha256("0123456789abcdef"), start(16, '\0');
    const auto cipher = Crypto::Encrypt("null", key, start);
    ASSERT_TRUE(cipher);
    // The 4 bytes of "null" are filled up to one block of 16, which is 24 letters in Base64.
    EXPECT_EQ(Crypto::ToBase64(*cipher).size(), 24u);
    EXPECT_EQ(Crypto::Decrypt(*cipher, key, start), "null");
    // A key of 16 bytes works as well, and an empty text makes a cipher that can be read back.
    EXPECT_EQ(Crypto::Decrypt(*Crypto::Encrypt("", key.substr(0, 16), start), key.substr(0, 16), start), "");
    // This text has exactly 16 bytes; it is the key of 33 bytes that is refused. The next line has
    // the text of a wrong length.
    EXPECT_EQ(Crypto::Decrypt("not whole blocks", key + "x", start), std::nullopt);
    EXPECT_EQ(Crypto::Decrypt("short", key, start), std::nullopt);
    // Length and key are right here, so the refusal can come only from what the block deciphers
    // to.
    EXPECT_EQ(Crypto::Decrypt(std::string(16, 'x'), key, start), std::nullopt);
    EXPECT_EQ(Crypto::Hex(Crypto::Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Crypto::Hex(Crypto::Sha256("abc")).substr(0, 16), "ba7816bf8f01cfea");
}

TEST(Crypto, ReadsOnlyWholeBase64) {
    // Built from a list, since a literal would end at its leading zero byte.
    EXPECT_EQ(Crypto::FromBase64("AAECAw=="), std::string({0, 1, 2, 3}));
    EXPECT_EQ(Crypto::FromBase64(""), "");
    for (const char* broken : {"AAE", "AA=A", "====", "AA*A", "A==="})
        EXPECT_EQ(Crypto::FromBase64(broken), std::nullopt) << broken;
}

TEST_F(Storage, AFolderServesOneGameAtATimeAndLosesWhatAKilledOneLeft) {
    // The number in the name is that of the process that writes the file. The parent of this one
    // is still running, so its file must stay, while 99999999 is above any process number Linux
    // gives.
    const std::string stillWritten = Concat("server.json.", getppid(), ".3.new");
    for (const std::string& name : {std::string("server.json"), std::string("server.json.99999999.3.new"), stillWritten,
                                    std::string("whats.new")})
        Documents::Write(name, "{");
    {
        // Taking the lock clears away the dead process's file. "whats.new" stays, as it has the
        // ending but no process number.
        const FolderLock first(folder);
        EXPECT_EQ(Documents::List(), (std::vector<std::string>{"server.json", stillWritten, "whats.new"}));
        // The lock holds against its own process too, and a folder below has a lock of its own.
        EXPECT_THROW(FolderLock{folder}, std::runtime_error);
        EXPECT_NO_THROW(FolderLock{folder / "advanced"});
    }
    // Who starts the game again at once waits for the one before, but only when that is about to end.
    auto before = std::make_unique<FolderLock>(folder);
    int waits = 0;
    // Called between attempts; false would end the waiting. The third call lets the first lock go,
    // so the attempt after it succeeds, and the limit of 10 keeps the test from hanging.
    const auto wait = [&] {
        if (++waits == 3) before.reset();
        return waits < 10;
    };
    EXPECT_THROW(FolderLock(folder, wait), std::runtime_error);
    // The holder hasn't announced its end, so the second lock gave up without waiting at all.
    EXPECT_EQ(waits, 0);
    before->AnnounceEnd();
    EXPECT_NO_THROW(FolderLock(folder, wait));
    EXPECT_EQ(waits, 3);
    const FolderLock again(folder);
    // The announcement went with the lock that made it: this new holder is again not waited for,
    // and waits stays at 3.
    EXPECT_THROW(FolderLock(folder, wait), std::runtime_error);
    EXPECT_EQ(waits, 3);
    EXPECT_THROW(FolderLock{folder / "server.json" / "below"}, std::runtime_error);
}

}  // namespace
