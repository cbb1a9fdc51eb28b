/*
 * Reads effect files into Effect records and keeps each for the rest of the run. Effect::Find runs
 * ReadEffect on the first request for a name: the root's attributes fill the effect, and each
 * Emitter child fills one emitter. ReadFields finds the field by the attribute's name, and
 * ReadValue picks the parser by the field's type.
 */
#include "engine/basics/Log.h"
#include "engine/basics/Split.h"
#include "engine/drawing/ParticleState.h"
#include "engine/templates/FieldText.h"
#include "engine/templates/Templates.h"
#include "engine/templates/XmlFile.h"

namespace {

bool Read(const std::string& text, Span& to) {
    std::vector<float> numbers;
    if (!ReadNumbers(text, numbers) || numbers.size() > 2) return false;
    // A single number is both ends: "2" gives 2 to 2, "1 3" gives 1 to 3.
    to = {numbers.front(), numbers.back()};
    return true;
}

// "0 1, 0.5 2, 1 0": times and values.
template <class Value>
bool Read(const std::string& text, Course<Value>& to) {
    // Keys stay in the order of the text, and the lookup stops at the first later time, so times
    // have to rise.
    for (const std::string& key : Split(text, ',', Pieces::Filled)) {
        auto& [time, value] = to.keys.emplace_back();
        const size_t blank = key.find(' ');
        if (blank == key.npos || !ReadFieldText(key.substr(0, blank), &time, fields::Describe<float>()) ||
            !ReadFieldText(key.substr(key.rfind(' ') + 1), &value, fields::Describe<Value>()))
            return false;
    }
    return !to.keys.empty();
}

// Missing pictures are logged and left out.
bool Read(const std::string& text, std::vector<const Sprite*>& to) {
    for (const std::string& name : Split(text, ' ', Pieces::Filled))
        if (const Sprite* found = Sprites::Find(name)) to.push_back(found);
    // True even if no picture was found; the emitter then draws Sprite::Plain.
    return true;
}

bool ReadValue(const std::string& text, void* value, const FieldType& type) {
    if (type.type == typeid(Span)) return Read(text, *static_cast<Span*>(value));
    if (type.type == typeid(Course<float>)) return Read(text, *static_cast<Course<float>*>(value));
    if (type.type == typeid(Course<Colour>)) return Read(text, *static_cast<Course<Colour>*>(value));
    if (type.type == typeid(std::vector<const Sprite*>))
        return Read(text, *static_cast<std::vector<const Sprite*>*>(value));
    return ReadFieldText(text, value, type);
}

template <class Record>
void ReadFields(const XmlFile& file, pugi::xml_node node, Record& record) {
    for (const pugi::xml_attribute& each : node.attributes()) {
        const Field* field = TypeInfo::Of<Record>().FindField(each.name());
        if (!field) file.Fail(node, std::string(node.name()) + " takes no " + each.name());
        if (!ReadValue(each.value(), field->In(&record), *field->type))
            file.Fail(node, std::string(each.name()) + " can't be \"" + each.value() + "\"");
    }
}

Effect ReadEffect(const std::string& name) {
    const std::unique_ptr<XmlFile> file = XmlFile::Open("Effects/" + name);
    if (!file) throw TemplateError("no effect " + name);
    Effect effect;
    ReadFields(*file, file->Root(), effect);
    for (const pugi::xml_node& node : file->Root().children("Emitter"))
        ReadFields(*file, node, effect.emitters.emplace_back());
    return effect;
}

}  // namespace

const Effect& Effect::Find(const std::string& name) {
    // Particle systems keep pointers to these effects; an unordered_map doesn't move its elements
    // when it grows.
    static std::unordered_map<std::string, Effect> effects;
    // The entry exists before the file is read, so a name that failed is neither read nor logged
    // again.
    const auto [found, isNew] = effects.try_emplace(name);
    if (!isNew) return found->second;
    try {
        // Assigned only once the whole file is read: a broken one leaves the effect empty, without
        // half its emitters.
        found->second = ReadEffect(name);
    } catch (const TemplateError& error) {
        Log::Error(error.what());
    }
    return found->second;
}
