/*
 * Brings the folder of finished sounds up to date, or leaves it alone when nothing has changed. A
 * hash over the sources is compared with the one kept in a mark file; if they differ or a sound is
 * missing, every sound is made again and the mark is written last. Paths to the sources are
 * relative, so the working directory matters.
 */
#include "sound/Sounds.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>

#include "Drawing.h"
#include "Parallel.h"
#include "sound/OggFile.h"

namespace fs = std::filesystem;

constexpr float kQuality = 0.3f;  // of Vorbis, about 60 kbit a second

static std::string ReadAll(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Of all that decides how the sounds come out.
static std::string Fingerprint() {
    // Sorted, because a directory lists its files in no fixed order and the chained hash depends
    // on the order.
    std::set<fs::path> sources;
    for (const auto& entry : fs::directory_iterator("art/sound"))
        if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h") sources.insert(entry.path());
    uint64_t hash = Hash("sounds", 6);
    for (const fs::path& source : sources) {
        const std::string text = ReadAll(source);
        hash = Hash(text.data(), text.size(), hash);
    }
    return std::to_string(hash);
}

void MakeSounds(const std::string& folder) {
    const fs::path place = fs::path(folder) / "sounds", mark = place / "made";
    std::vector<SoundSource> sounds = Tunes();  // they take longest
    for (SoundSource& effect : Effects()) sounds.push_back(std::move(effect));
    std::set<fs::path> files;
    for (const SoundSource& sound : sounds) files.insert(place / (sound.name + ".ogg"));

    const std::string fingerprint = Fingerprint();
    const auto exists = [](const fs::path& file) { return fs::exists(file); };
    // Without a mark ReadAll gives an empty string, which equals no fingerprint.
    if (ReadAll(mark) == fingerprint && std::ranges::all_of(files, exists)) return;
    fs::create_directories(place);
    fs::remove(mark);  // until all are made
    // Sounds that were renamed or dropped would otherwise stay behind.
    for (const auto& entry : fs::directory_iterator(place))
        if (!files.contains(entry.path())) fs::remove(entry.path());
    ForEach(sounds.size(), [&](size_t i) { WriteOgg(place / (sounds[i].name + ".ogg"), sounds[i].make(), kQuality); });
    std::ofstream(mark) << fingerprint;
}
