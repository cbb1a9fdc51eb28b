// Draws every picture and makes every sound and film of the game into a folder: art FOLDER [--sheet]
// Run it in the project's folder.
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <future>
#include <set>

#include "Atlas.h"
#include "Parallel.h"
#include "Sheet.h"
#include "film/Film.h"
#include "parts/Recipes.h"
#include "sound/Sounds.h"

static std::vector<Drawing> DrawAll(const std::string& folder) {
    std::vector<Picture>& pictures = Pictures::All();
    // The large ones first, so that no core ends up alone with one of them.
    std::sort(pictures.begin(), pictures.end(), [](const Picture& a, const Picture& b) {
        return a.alone.empty() != b.alone.empty() ? b.alone.empty() : a.name < b.name;
    });
    std::vector<Drawing> drawings(pictures.size());
    ForEach(pictures.size(), [&](size_t i) { drawings[i] = Draw(pictures[i], folder); });
    return drawings;
}

static void CheckNames() {
    std::set<std::string> names;
    for (const Picture& p : Pictures::All())
        if (!names.insert(p.name).second) throw std::runtime_error("two pictures are called " + p.name);
    for (const OtherName& other : OtherNames::All())
        if (!names.insert(other.name).second) throw std::runtime_error("two pictures are called " + other.name);
}

// What the atlas is made of; it is packed again only when this changes.
static uint64_t Contents(const std::vector<Drawing>& drawings) {
    uint64_t hash = Hash("atlas 3", 7);
    for (const Drawing& d : drawings) {
        const Picture& p = *d.picture;
        const double measures[] = {p.pivotX, p.pivotY, p.left, p.top, p.right, p.bottom};
        hash = Hash(p.name.data(), p.name.size(), hash);
        hash = Hash(measures, sizeof measures, hash);
        hash = Hash(&d.fingerprint, sizeof d.fingerprint, hash);
    }
    for (const OtherName& other : OtherNames::All()) {
        hash = Hash(other.name.data(), other.name.size(), hash);
        hash = Hash(other.of.data(), other.of.size(), hash);
        hash = Hash(&other.width, sizeof other.width, hash);
    }
    return hash;
}

static void DropUnused(const std::vector<Drawing>& drawings, const std::string& folder, const std::string& atlas) {
    std::set<std::filesystem::path> used{atlas};
    for (const Drawing& d : drawings) {
        used.insert(CacheFile(folder, d.fingerprint));
        if (!d.picture->alone.empty()) used.insert(OwnFile(folder, *d.picture));
    }
    for (const char* place : {"/cache", "/pictures"})
        for (const auto& entry : std::filesystem::directory_iterator(folder + place))
            if (!used.contains(entry.path())) std::filesystem::remove(entry.path());
}

static void Make(const std::string& folder, bool sheets) {
    std::filesystem::create_directories(folder + "/cache");
    std::filesystem::create_directories(folder + "/pictures");
    const int lock = open((folder + "/lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
    if (lock < 0 || flock(lock, LOCK_EX) != 0)  // both presets build into one folder
        throw std::runtime_error("cannot lock " + folder);

    // The longest tune keeps one core busy for about as long as the pictures keep all others.
    std::future<void> sounds = std::async(std::launch::async, MakeSounds, folder);
    RegisterParts();
    CheckNames();
    const std::vector<Drawing> drawings = DrawAll(folder);
    const std::string mark = CacheFile(folder, Contents(drawings));
    if (!std::filesystem::exists(mark)) {
        WriteAtlas(drawings, folder);
        std::ofstream(mark) << "atlas";
    }
    DropUnused(drawings, folder, mark);
    if (sheets) WriteSheets(drawings, folder);
    MakeFilms(folder);
    sounds.get();
    close(lock);
}

int main(int argc, char** argv) {
    if (argc < 2) return std::puts("art FOLDER [--sheet]"), 1;
    try {
        Make(argv[1], argc > 2 && std::string_view(argv[2]) == "--sheet");
    } catch (const std::exception& fault) {
        return std::fprintf(stderr, "art: %s\n", fault.what()), 1;
    }
}
