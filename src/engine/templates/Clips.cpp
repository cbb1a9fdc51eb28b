/*
 * Turns clip files into Clip timelines and works out what a track shows at a moment.
 * ClipFiles::Find goes through the wanted files, and Read parses each one once, handing elements
 * down through ReadClip, ReadTrack and ReadKey, which refuse what they can't use. The parsed lists
 * stay in one shared map, and callers keep pointers into it, so ClipFiles::Clear must not run
 * while a timeline is still in use. Clip::Track::At is separate from the reading and relies on
 * what the reading checked: at least one key, in order of time.
 */
#include "engine/templates/Clips.h"

#include "engine/basics/Colour.h"
#include "engine/basics/Log.h"
#include "engine/basics/Split.h"
#include "engine/drawing/Sprite.h"
#include "engine/templates/FieldText.h"
#include "engine/templates/Templates.h"
#include "engine/templates/XmlFile.h"

namespace {

// With this value the curve in Eased peaks at about 1.1, a tenth past its goal, after some 58
// percent of the way.
constexpr float kBackOvershoot = 1.70158f;
constexpr std::string_view kFolder = "Clips/";

// By file name. Adding a file leaves the other lists where they are, so pointers from Find hold
// until Clear.
std::map<std::string, std::vector<Clip>> clipFiles;

// Maps the share of the way between two keys, 0 to 1, to the share of the change. InOut gives
// 0.125 at a quarter and 0.875 at three quarters; Back gives about 1.09 at the half and comes back
// to 1.
float Eased(Clip::Ease ease, float part) {
    const float rest = 1 - part;
    switch (ease) {
        case Clip::Ease::Linear: return part;
        case Clip::Ease::In: return part * part;
        case Clip::Ease::Out: return 1 - rest * rest;
        case Clip::Ease::InOut: return part < 0.5f ? 2 * part * part : 1 - 2 * rest * rest;
        case Clip::Ease::Back: return 1 + rest * rest * (kBackOvershoot * part - rest);
        // The former key holds until the time of the next one, when At takes that key itself.
        case Clip::Ease::Step: return 0;
    }
    return part;
}

Clip::Ease ReadEase(const XmlFile& file, pugi::xml_node node) {
    // clang-format off
    static const std::map<std::string_view, Clip::Ease> eases = {
        {"", Clip::Ease::Linear}, {"linear", Clip::Ease::Linear}, {"in", Clip::Ease::In},     {"out", Clip::Ease::Out},
        {"inout", Clip::Ease::InOut}, {"back", Clip::Ease::Back}, {"step", Clip::Ease::Step},
    };
    // clang-format on
    const auto found = eases.find(node.attribute("ease").value());
    if (found == eases.end()) file.Fail(node, std::string("no ease ") + node.attribute("ease").value());
    return found->second;
}

// "0.3 10 20": the time, then numbers, a colour, "true" or "false", or the name of a picture.
bool ReadKey(const std::string& text, Clip::Track& track, Clip::Key& key) {
    const size_t blank = text.find_first_of(" \t\r\n");
    const std::string value = blank == text.npos ? "" : std::string(Trim(text.substr(blank)));
    // Used for the time first and then for the values, and emptied in between because ReadNumbers
    // only adds. A text that begins with a blank has no time and is refused, so pieces must come
    // without one.
    std::vector<float> numbers;
    if (!ReadNumbers(text.substr(0, blank), numbers) || numbers[0] < 0) return false;
    key.time = numbers[0];
    numbers.clear();
    // Asked first, so that a picture may be called "now", "true" or a number.
    if (track.property == "sprite") {
        key.sprite = value.empty() || value == "none" ? nullptr : Sprites::Find(value);
        return true;
    }
    if (value == "now") return key.now = true;
    if (value == "true" || value == "false") {
        // This holds for the whole track, also for keys already read and whatever ease the file
        // names.
        track.ease = Clip::Ease::Step;  // nothing lies between them
        key.values[0] = value == "true";
        key.count = 1;
        return true;
    }
    if (const std::optional<Colour> colour = Colour::Parse(value)) {
        key.values = {colour->r, colour->g, colour->b, colour->a};
        key.count = 4;
        return true;
    }
    // A key without a value ends here too, since ReadNumbers wants at least one number; more than
    // four don't fit.
    if (!ReadNumbers(value, numbers) || numbers.size() > key.values.size()) return false;
    std::copy(numbers.begin(), numbers.end(), key.values.begin());
    key.count = static_cast<int>(numbers.size());
    return true;
}

Clip::Track ReadTrack(const XmlFile& file, pugi::xml_node node) {
    Clip::Track track{node.attribute("target").value(), node.attribute("property").value(), ReadEase(file, node), {}};
    if (track.property.empty()) file.Fail(node, "a track needs a property");
    // Commas part the keys, so the numbers within a key must be parted by blanks.
    for (const std::string& text : Split(node.text().get(), ',', Pieces::Filled)) {
        Clip::Key key;
        if (!ReadKey(text, track, key)) file.Fail(node, "no key: " + text);
        // Equal times are allowed and make a jump: "0 0, 0.3 1, 0.3 5" moves towards 1 and shows 5
        // from 0.3 on.
        if (!track.keys.empty() && key.time < track.keys.back().time)
            file.Fail(node, "keys go back in time at " + text);
        track.keys.push_back(key);
    }
    if (track.keys.empty()) file.Fail(node, "a track needs keys");
    return track;
}

// A missing or empty attribute gives 0; "-1", "1 2" and words are refused.
float ReadSeconds(const XmlFile& file, pugi::xml_node node, const char* attribute) {
    std::vector<float> numbers;
    const char* text = node.attribute(attribute).value();
    if (*text && (!ReadNumbers(text, numbers) || numbers.size() != 1 || numbers[0] < 0))
        file.Fail(node, std::string(attribute) + " can't be \"" + text + "\"");
    return numbers.empty() ? 0 : numbers[0];
}

Clip ReadClip(const XmlFile& file, pugi::xml_node node) {
    Clip clip{.name = node.attribute("name").value(),
              .length = ReadSeconds(file, node, "length"),
              .loop = node.attribute("loop").as_bool()};
    if (clip.name.empty()) file.Fail(node, "a clip needs a name");
    // Only a missing length is measured: length="0" stays 0 and draws all events to the start.
    const bool measured = !node.attribute("length");
    for (const pugi::xml_node child : node.children()) {
        const std::string_view kind = child.name();
        if (kind == "Track") clip.tracks.push_back(ReadTrack(file, child));
        else if (kind == "Event")
            clip.events.push_back(
                {ReadSeconds(file, child, "time"), child.attribute("call").value(), child.attribute("with").value()});
        else if (child.type() == pugi::node_element) file.Fail(child, "no part of a clip: " + std::string(kind));
    }
    if (measured) {
        // With a last key at 0.3 and an event at 0.5 the clip lasts 0.5.
        for (const Clip::Track& track : clip.tracks) clip.length = std::max(clip.length, track.keys.back().time);
        for (const Clip::Event& event : clip.events) clip.length = std::max(clip.length, event.time);
    }
    // What lies behind the end still happens, at the end.
    for (Clip::Event& event : clip.events) event.time = std::min(event.time, clip.length);
    // Stable, so that events of the same time happen in the order of the file, also those just
    // drawn to the end.
    std::stable_sort(clip.events.begin(), clip.events.end(),
                     [](const auto& a, const auto& b) { return a.time < b.time; });
    return clip;
}

}  // namespace

// Takes the last key at or before the time and blends towards the one after it. Halfway from "0 0"
// to "0.3 1", at 0.15, a linear track gives 0.5.
Clip::Key Clip::Track::At(float time, const std::array<float, 4>& start) const {
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float wanted, const Key& key) { return wanted < key.time; });
    Key from = next == keys.begin() ? keys.front() : next[-1];
    if (from.now) {
        from.values = start;
        from.count = 4;
    }
    if (next == keys.begin()) return from;
    if (next == keys.end() || next->time <= from.time) return from;
    const float part = Eased(ease, (time - from.time) / (next->time - from.time));
    // A picture is never blended: it stays that of the earlier key until the next one is reached.
    Key between = from;
    between.count = std::max(from.count, next->count);
    for (size_t i = 0; i < between.values.size(); ++i) {
        // A single number spreads over all values: from "0" to "10 20 30" the half is 5, 10, 15.
        const float low = from.values[from.count == 1 ? 0 : i], high = next->values[next->count == 1 ? 0 : i];
        between.values[i] = low + (high - low) * part;
    }
    return between;
}

const std::vector<Clip>& ClipFiles::Read(const std::string& name) {
    // This also finds the empty list that Find leaves for a broken file, so such a file throws
    // only once until Clear.
    if (const auto known = clipFiles.find(name); known != clipFiles.end()) return known->second;
    const std::unique_ptr<XmlFile> file = XmlFile::Open(std::string(kFolder) + name);
    if (!file) throw TemplateError("no clips " + name);
    std::vector<Clip> clips;
    if (std::string_view(file->Root().name()) == "Clip") clips.push_back(ReadClip(*file, file->Root()));
    else
        for (const pugi::xml_node node : file->Root().children("Clip")) clips.push_back(ReadClip(*file, node));
    // Stored only when the whole file was read, so an error leaves no half-filled entry.
    return clipFiles[name] = std::move(clips);
}

// The first file that has the name wins, and a broken one doesn't keep the later ones from being
// searched.
const Clip* ClipFiles::Find(const std::string& names, const std::string& clip) {
    for (const std::string& name : Split(names, ' ', Pieces::Filled)) {
        try {
            for (const Clip& each : Read(name))
                if (each.name == clip) return &each;
        } catch (const TemplateError& error) {
            Log::Error(error.what());
            clipFiles[name];  // said once
        }
    }
    return nullptr;
}

void ClipFiles::Generate(const std::string& prefix, std::function<std::string(const std::string& file)> maker) {
    // The maker gets names as ClipFiles knows them: "Clips/Panels" arrives as "Panels".
    XmlFile::Generate(std::string(kFolder) + prefix, [maker = std::move(maker)](const std::string& path) {
        return maker(path.substr(kFolder.size()));
    });
}

// Every Clip pointer handed out before is dead after this, among them those a ClipPlayer keeps in
// its runs.
void ClipFiles::Clear() { clipFiles.clear(); }
