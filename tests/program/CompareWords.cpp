// Compares the words on the pictures that tours left before and after a change: compare-words BEFORE AFTER
// Lists each text that changed, then each image, then each button that began or ceased to take taps, by the names of
// its object and of the one above, once with the first picture that shows it:
//     market/count.png: PriceTag/txtPrice 400 → 40 (and 3 more)
//     battle/start.png: - uiBattlePanel/btnPause takes taps
// "+" stands before what is new and "-" before what is gone. Fails when something changed.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;

constexpr size_t kLongText = 70;  // Of longer ones only what differs is told, with a few words around it.
constexpr size_t kWordsAround = 12;

// What an object shows: a text, or the name of an image; or that it is a button that takes taps. The object above it is
// only told, so that a part of a screen may move into another object.
struct Entry {
    std::string kind, above, object, content;
    // Numbers in a name only count its like, or tell its place.
    bool IsLike(const Entry& other) const { return WithoutDigits(object) == WithoutDigits(other.object); }
    bool operator==(const Entry& other) const { return IsLike(other) && content == other.content; }
    std::string Path() const { return above + "/" + object + " "; }

private:
    static std::string WithoutDigits(std::string name) {
        std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
        return name;
    }
};
using Inventory = std::vector<Entry>;

Inventory Read(const fs::path& file, const std::string& kind) {
    Inventory entries;
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        Entry entry;
        for (std::string* word : {&entry.kind, &entry.above, &entry.object}) std::getline(words, *word, '\t');
        std::getline(words, entry.content);
        if (entry.kind == kind) entries.push_back(entry);
    }
    return entries;
}

// Cuts what two long texts have in common at their ends, at spaces.
std::string TellChange(std::string before, std::string after) {
    const auto cut = [&](size_t same, bool atEnd) {
        if (std::max(before.size(), after.size()) <= kLongText || same <= kWordsAround) return;
        const size_t kept = same - kWordsAround;
        for (std::string* text : {&before, &after}) {
            const size_t space = atEnd ? text->find(' ', text->size() - kept) : text->rfind(' ', kept);
            if (space == text->npos) continue;
            *text = atEnd ? text->substr(0, space) + " …" : "…" + text->substr(space);
        }
    };
    cut(std::ranges::mismatch(before, after).in1 - before.begin(), false);
    cut(std::mismatch(before.rbegin(), before.rend(), after.rbegin(), after.rend()).first - before.rbegin(), true);
    return before + " → " + after;
}

// The fewest changes that lead from one inventory to the other, so that a new row in a list is all that is told of it.
// Only objects of the same name are taken for each other.
std::vector<std::string> Changes(const Inventory& before, const Inventory& after) {
    const size_t width = after.size() + 1;
    std::vector<int> costs((before.size() + 1) * width);  // from each pair of places to the ends
    const auto cost = [&](size_t i, size_t j) -> int& { return costs[i * width + j]; };
    const auto pairs = [&](size_t i, size_t j) {
        return i < before.size() && j < after.size() && before[i].IsLike(after[j]);
    };
    const auto costOfPair = [&](size_t i, size_t j) { return cost(i + 1, j + 1) + (before[i] == after[j] ? 0 : 1); };
    for (size_t i = before.size() + 1; i-- > 0;)
        for (size_t j = after.size() + 1; j-- > 0;) {
            if (i == before.size() || j == after.size()) cost(i, j) = before.size() - i + after.size() - j;
            else cost(i, j) = 1 + std::min(cost(i + 1, j), cost(i, j + 1));
            if (pairs(i, j)) cost(i, j) = std::min(cost(i, j), costOfPair(i, j));
        }
    std::vector<std::string> changes;
    for (size_t i = 0, j = 0; i < before.size() || j < after.size();) {
        if (pairs(i, j) && cost(i, j) == costOfPair(i, j)) {
            if (before[i] != after[j])
                changes.push_back(before[i].Path() + TellChange(before[i].content, after[j].content));
            ++i, ++j;
        } else if (j == after.size() || (i < before.size() && cost(i, j) == 1 + cost(i + 1, j))) {
            changes.push_back("- " + before[i].Path() + before[i].content);
            ++i;
        } else {
            changes.push_back("+ " + after[j].Path() + after[j].content);
            ++j;
        }
    }
    return changes;
}

std::set<fs::path> PicturesIn(const fs::path& folder) {
    std::set<fs::path> pictures;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".png") pictures.insert(fs::relative(entry.path(), folder));
    return pictures;
}

fs::path WordsOf(fs::path picture) { return picture.replace_extension(".shown"); }

// Returns whether all of a kind are the same.
bool Compare(const fs::path& before, const fs::path& after, const std::set<fs::path>& pictures, const char* kind) {
    std::vector<std::string> inOrder;
    std::map<std::string, std::vector<fs::path>> picturesOf;  // by what changed on them
    for (const fs::path& picture : pictures)
        for (const std::string& change :
             Changes(Read(WordsOf(before / picture), kind), Read(WordsOf(after / picture), kind))) {
            std::vector<fs::path>& changed = picturesOf[change];
            if (changed.empty()) inOrder.push_back(change);
            if (changed.empty() || changed.back() != picture) changed.push_back(picture);
        }
    for (const std::string& change : inOrder) {
        const std::vector<fs::path>& changed = picturesOf[change];
        const std::string others = changed.size() > 1 ? " (and " + std::to_string(changed.size() - 1) + " more)" : "";
        std::printf("%s: %s%s\n", changed.front().c_str(), change.c_str(), others.c_str());
    }
    return inOrder.empty();
}

bool Compare(const fs::path& before, const fs::path& after) {
    std::set<fs::path> pictures = PicturesIn(after);
    std::erase_if(pictures, [&](const fs::path& picture) {
        return !fs::exists(before / picture) || !fs::exists(WordsOf(after / picture));
    });
    const size_t all = pictures.size();
    std::erase_if(pictures, [&](const fs::path& picture) { return !fs::exists(WordsOf(before / picture)); });
    bool same = true;
    for (const char* kind : {"text", "image"}) same &= Compare(before, after, pictures, kind);
    const auto namesButtons = [&](const fs::path& picture) {
        return !Read(WordsOf(before / picture), "button").empty();
    };
    if (std::ranges::any_of(pictures, namesButtons)) same &= Compare(before, after, pictures, "button");
    else std::printf("The state before can't tell its buttons yet.\n");
    if (pictures.size() < all)
        std::printf("The state before can't tell its words yet, on %zu of %zu pictures.\n", all - pictures.size(), all);
    else if (same) std::printf("All words are the same.\n");
    return same;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) return std::fputs("compare-words BEFORE AFTER\n", stderr), 2;
    return Compare(arguments[1], arguments[2]) ? 0 : 1;
}
