#include "sound/Sounds.h"

#include <filesystem>
#include <fstream>
#include <map>

#include "Drawing.h"
#include "Parallel.h"
#include "sound/OggFile.h"

constexpr float kQuality = 0.3f;  // of Vorbis, about 60 kbit a second

uint64_t HashOf(const Channels& sound) {
    uint64_t hash = Hash("sound", 5);
    for (const Samples& channel : sound) hash = Hash(channel.data(), channel.size() * sizeof(float), hash);
    return hash;
}

// The recipes from which the present files were made.
static std::map<std::string, uint64_t> ReadMarks(const std::string& file) {
    std::map<std::string, uint64_t> marks;
    std::ifstream in(file);
    uint64_t recipe;
    for (std::string name; in >> name >> recipe;) marks[name] = recipe;
    return marks;
}

void MakeSounds(const std::string& folder) {
    const std::filesystem::path place = folder + "/sounds";
    const std::string markFile = folder + "/sounds/made";
    std::filesystem::create_directories(place);
    std::vector<SoundSource> todo = Tunes();  // they take longest
    for (SoundSource& effect : Effects()) todo.push_back(std::move(effect));

    const auto old = ReadMarks(markFile);
    std::map<std::string, uint64_t> marks;
    for (const SoundSource& sound : todo) marks[sound.name] = sound.recipe;
    for (const auto& [name, recipe] : old)
        if (!marks.contains(name)) std::filesystem::remove(place / (name + ".ogg"));
    std::erase_if(todo, [&](const SoundSource& sound) {
        const auto made = old.find(sound.name);
        return made != old.end() && made->second == sound.recipe &&
               std::filesystem::exists(place / (sound.name + ".ogg"));
    });
    if (todo.empty() && old == marks) return;

    ForEach(todo.size(), [&](size_t i) { WriteOgg(place / (todo[i].name + ".ogg"), todo[i].make(), kQuality); });
    std::ofstream out(markFile);
    for (const auto& [name, recipe] : marks) out << name << ' ' << recipe << '\n';
}
