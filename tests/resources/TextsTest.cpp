// The language files against each other and against whoever speaks of their keys.
#include <set>

#include "core/player/PublicFunc.h"
#include "engine/objects/World.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Files.h"
#include "engine/widgets/Label.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "server/tables/Tables.h"
#include "shared/Languages.h"

namespace {

using Texts = std::map<std::string, std::string>;

// Every line is a heading or a whole text: a key, " @ ", the words, "@". The server's additions have the same form, so
// no text may hold that sign.
Texts Read(const std::string& language) {
    // A file that can't be read gives an empty map and no failure here, so the caller has to check
    // for that.
    Texts texts;
    std::istringstream lines(Assets::Read("Txt/" + language).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line.starts_with("== ")) continue;
        // In "AB#1 @ Hi@" middle is 4 and the search for the end starts at 6, just past the first
        // sign, and finds 9. The words are then the 2 letters from 7 on.
        const size_t middle = line.find(" @ "), end = line.find('@', middle + 2);
        const std::string key = line.substr(0, middle);
        // The closing sign must be the last character, so a further sign within the words is
        // caught as an early end. Empty words fail too, and so does a key with a space, "_" or
        // "@". A line without " @ " makes the sums above meaningless, but it is refused by the
        // first condition.
        if (middle == line.npos || end != line.size() - 1 || end == middle + 3 || key.find_first_of(" _@") != key.npos)
            ADD_FAILURE() << language << ": " << line;
        else if (!texts.emplace(key, line.substr(middle + 3, end - middle - 3)).second)
            ADD_FAILURE() << language << " says " << key << " twice";
    }
    return texts;
}

const Texts& English() {
    // The file is read once, at the first call, so its malformed lines are reported in whichever
    // test comes first.
    static const Texts texts = Read("EN");
    return texts;
}

// What is filled in, colours and line breaks: {0}, [user], <color=red>, \n.
std::multiset<std::string> PlacesOf(const std::string& text) {
    // A multiset keeps how often a place occurs but not where. A translation may put {1} before
    // {0}, yet it may not drop one of two {0}.
    std::multiset<std::string> found;
    for (size_t at = text.find_first_of("{[<\\"); at != text.npos; at = text.find_first_of("{[<\\", at + 1))
        found.insert(text[at] == '\\' ? text.substr(at, 2) : text.substr(at, text.find_first_of("}]>", at) - at + 1));
    return found;
}

std::set<std::string> KeysIn(const std::string& text) {
    // A key ends at the first character that is not one of these.
    const char* letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789#_-";
    std::set<std::string> found;
    for (size_t at = text.find("STRK"); at != text.npos; at = text.find("STRK", at + 1)) {
        const std::string key = text.substr(at, text.find_first_not_of(letters, at) - at);
        // The sign must be the seventh character and something must follow it: "STRK01#5" is a
        // key, "STRK01#" is not.
        if (key.size() > 7 && (key[6] == '#' || key[6] == '_')) found.insert(key);
    }
    return found;
}

// Code builds some keys from a beginning and a number.
bool Known(std::string key) {
    // Keys in code may have "_" where the language files have "#"; Read refuses "_" in a key.
    std::ranges::replace(key, '_', '#');
    // If any key begins with this one, the first that is not smaller does. "STRK01#1" is therefore
    // known when only "STRK01#12" exists.
    const auto next = English().lower_bound(key);
    return next != English().end() && next->first.starts_with(key);
}

}  // namespace

TEST(Texts, EveryLanguageSaysTheSame) {
    for (const Language& one : kLanguages) {
        const std::string language = one.file;
        const Texts texts = Read(language);
        // Stops the test at once, as an empty file would otherwise give one failure for every key.
        ASSERT_FALSE(texts.empty()) << language;
        for (const auto& [key, english] : English()) {
            const auto text = texts.find(key);
            if (text == texts.end()) ADD_FAILURE() << language << " lacks " << key;
            else EXPECT_EQ(PlacesOf(text->second), PlacesOf(english)) << language << ": " << key;
        }
        // The loop above finds keys that this language lacks; this one finds those that English
        // lacks.
        for (const auto& [key, text] : texts)
            EXPECT_TRUE(English().contains(key)) << key << " stands only in " << language;
    }
}

// A space that may break would let a line begin with the mark, or part a number from its sign.
TEST(Texts, MarksStayWithTheirWord) {
    const std::map<std::string, std::vector<const char*>> broken = {
        {"DE", {" %", "Nr. "}}, {"FR", {" ?", " !", " :", " ;", " »", "« ", " %"}}, {"RU", {" —", "} с "}}};
    // The marks are searched with an ordinary space. A no-break space has other bytes and passes.
    for (const auto& [language, marks] : broken)
        for (const auto& [key, text] : Read(language))
            for (const char* mark : marks) EXPECT_EQ(text.find(mark), text.npos) << key << ": " << text;
}

TEST(Texts, EveryKeyThatIsSpokenOfHasWords) {
    // One place is kept for each key, the last that was found, so a key used in many files is
    // reported once.
    std::map<std::string, std::string> unknown;
    const auto check = [&](const std::string& text, const std::string& where) {
        for (const std::string& key : KeysIn(text))
            if (!Known(key)) unknown[key] = where;
    };
    const std::filesystem::path home = Assets::Folder().parent_path();
    for (const char* folder : {"src", "server", "assets"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(home / folder))
            if (std::set<std::string>{".cpp", ".h", ".xml"}.contains(file.path().extension()))
                check(Files::Read(file.path()).value_or(""), file.path().filename());
    for (int i = 0; i < StaticTables::kTableCount; ++i) {
        std::string table = TableText(i);
        // Without this KeysIn would read on into the next field, since it takes "_" for a part of
        // a key.
        std::ranges::replace(table, '_', '"');  // between the fields
        for (const std::string& key : KeysIn(table))
            if (!English().contains(key)) unknown[key] = StaticTables::url_db_lut[i];
    }
    for (const auto& [key, where] : unknown) ADD_FAILURE() << where << " speaks of " << key;
}
