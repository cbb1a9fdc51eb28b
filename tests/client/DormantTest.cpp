// Headers say of some operations that nothing calls them at present. Whoever begins to call one moves it up, and its
// body out of src/dormant.
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include <gtest/gtest.h>

#include "engine/basics/Format.h"
#include "engine/storage/Assets.h"

namespace {

// What the game's object files name, in the compiler's spelling. They aren't optimized, so that is all that they call.
std::set<std::string> NamedInObjects() {
    const std::string folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const char* const list = R"(
        sed -n 's|^build \(CMakeFiles/game.dir/[^:]*[.]o\):.*|\1|p' build.ninja | grep -v /dormant/ |
        xargs nm -P | awk '$2 ~ /[UVW]/ { print $1 }')";
    FILE* names = popen(Concat("cd '", folder, "' &&", list).c_str(), "r");
    std::set<std::string> found;
    for (char name[10000]; std::fscanf(names, "%9999s", name) == 1;) found.insert(name);
    EXPECT_EQ(pclose(names), 0);
    return found;
}

constexpr const char* kSentence = "Nothing calls these at present";

// How the names of a header's idle operations begin there. Those that the header names twice are left out: clips and
// layouts may call them, or another form of them is in use.
std::vector<std::string> IdleOperations(const std::filesystem::path& header) {
    static const std::regex classLine("(?:class|struct) (\\w+)[^;]*"), operation(" {4}\\S.*?\\b(\\w+)\\(.*");
    std::ifstream file(header);
    const std::string text(std::istreambuf_iterator<char>(file), {});
    if (text.find(kSentence) == text.npos) return {};
    const auto namedTwice = [&text](const std::string& name) { return text.find(name) != text.rfind(name); };
    std::string owner;
    std::vector<std::string> beginnings;
    std::istringstream lines(text);
    bool idle = false;
    for (std::string line; std::getline(lines, line);) {
        idle |= line.find(kSentence) != line.npos;
        line = line.substr(0, line.find("//"));
        if (!line.empty() && line[0] != ' ') idle = false;
        std::smatch match;
        if (!idle && std::regex_match(line, match, classLine)) owner = match[1];
        if (!idle || !std::regex_match(line, match, operation) || namedTwice(match[1])) continue;
        const std::string name = match[1];
        for (const char* kind : {"_ZN", "_ZNK"})
            beginnings.push_back(Concat(kind, owner.size(), owner, name.size(), name));
    }
    return beginnings;
}

TEST(Dormant, OperationsHaveNoCallers) {
    const std::set<std::string> named = NamedInObjects();
    ASSERT_FALSE(named.empty());
    size_t idle = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Assets::Folder() / "../src")) {
        if (file.path().extension() != ".h") continue;
        for (const std::string& beginning : IdleOperations(file.path())) {
            ++idle;
            const auto next = named.lower_bound(beginning);
            EXPECT_FALSE(next != named.end() && next->starts_with(beginning)) << *next << " is in use.";
        }
    }
    EXPECT_GT(idle, 0u);
}

}  // namespace
