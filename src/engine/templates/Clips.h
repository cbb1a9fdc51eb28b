// The timelines that ClipPlayer plays (ClipPlayer.h describes their files).
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

class Sprite;

struct Clip {
    enum class Ease { Linear, In, Out, InOut, Back, Step };
    struct Key {
        float time = 0;
        std::array<float, 4> values{};
        int count = 0;     // of the values; one stands for all
        bool now = false;  // begins with what is there when the clip starts
        const Sprite* sprite = nullptr;
    };
    struct Track {
        std::string target, property;
        Ease ease = Ease::Linear;
        std::vector<Key> keys;
        // The values at a time; the first and the last key go on for ever. `start` stands for "now".
        Key At(float time, const std::array<float, 4>& start) const;
    };
    struct Event {
        float time = 0;
        std::string call, argument;
    };

    std::string name;
    float length = 0;
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<Event> events;  // by time
};

class ClipFiles {
public:
    // The clips of a file below assets/Clips. Throws TemplateError.
    static const std::vector<Clip>& Read(const std::string& file);
    // A clip by name among files separated by blanks. Null when there is none; a broken file is logged.
    static const Clip* Find(const std::string& files, const std::string& name);
    // As Templates::Generate: the maker gives the XML of files with this prefix.
    static void Generate(const std::string& prefix, std::function<std::string(const std::string& file)> maker);
    static void Clear();
};
