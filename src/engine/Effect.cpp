/*
 * Reads particle effects from XML and keeps each one for the rest of the run. Effect::Find looks a
 * name up and has ReadEffect load it on the first request; the root's attributes fill the effect
 * and each child node becomes an emitter. ReadFields matches attributes to fields by name, and the
 * field's type chooses the Read overload that turns the text into a value. Absent attributes leave
 * the field as it was.
 */
#include <pugixml.hpp>

#include <charconv>

#include "engine/Assets.h"
#include "engine/Log.h"
#include "engine/ParticleState.h"

namespace {
// Numbers parted by blanks or commas.
class Numbers {
public:
    // Keeps only a pointer, so the text must outlive this reader and the words it returns.
    explicit Numbers(const char* text) : at(text) {}

    std::optional<float> Next() {
        const std::string_view word = Word();
        float value = 0;
        // An empty word and one that is no number both give nothing, and the word is used up
        // either way. Text behind a number is ignored: "3px" gives 3.
        if (std::from_chars(word.begin(), word.end(), value).ec != std::errc()) return {};
        return value;
    }
    std::string_view Word() {
        at += std::strspn(at, " ,\n\t");
        const std::string_view word(at, std::strcspn(at, " ,\n\t"));
        at += word.size();
        return word;
    }

private:
    const char* at;
};

void Read(const pugi::xml_attribute& from, float& to) {
    to = from.as_float();
}
void Read(const pugi::xml_attribute& from, int& to) {
    to = from.as_int();
}
void Read(const pugi::xml_attribute& from, bool& to) {
    to = from.as_bool();
}
void Read(const pugi::xml_attribute& from, std::string& to) {
    to = from.value();
}

void Read(const pugi::xml_attribute& from, Span& to) {
    Numbers numbers(from.value());
    to.low = numbers.Next().value_or(0);
    // A lone number gives a span without width: "2" becomes 2 to 2.
    to.high = numbers.Next().value_or(to.low);
}

void Read(const pugi::xml_attribute& from, Vec2& to) {
    Numbers numbers(from.value());
    to.x = numbers.Next().value_or(0);
    to.y = numbers.Next().value_or(to.x);
}

// "0 1, 0.5 2, 1 0": times and values.
void Read(const pugi::xml_attribute& from, Course<float>& to) {
    // A last time without a value gets 0, and the first word that is no number where a time is due
    // ends the list.
    Numbers numbers(from.value());
    while (const auto time = numbers.Next()) to.keys.emplace_back(*time, numbers.Next().value_or(0));
}

void Read(const pugi::xml_attribute& from, Course<Colour>& to) {
    Numbers numbers(from.value());
    // A word that can't be parsed becomes the default Colour, so its key stays in place.
    while (const auto time = numbers.Next())
        to.keys.emplace_back(*time, Colour::Parse(numbers.Word()).value_or(Colour()));
}

void Read(const pugi::xml_attribute& from, std::vector<const Sprite*>& to) {
    Numbers names(from.value());
    // Names without a sprite are dropped, so the list can be shorter than the text.
    for (std::string_view name = names.Word(); !name.empty(); name = names.Word())
        if (const Sprite* found = Sprites::Find(std::string(name))) to.push_back(found);
}

template <class... Fields>
void ReadFields(const pugi::xml_node& node, const std::string& file, const std::pair<const char*, Fields&>&... fields) {
    for (const auto& attribute : node.attributes()) {
        const auto take = [&](const char* name, auto& field) {
            // Read returns nothing, so the comma supplies the true that stops the search at the
            // first matching name.
            return name == std::string_view(attribute.name()) && (Read(attribute, field), true);
        };
        if (!(take(fields.first, fields.second) || ...))
            Log::Error("The effect ", file, " has an unknown value ", attribute.name());
    }
}

template <class Field>
std::pair<const char*, Field&> Named(const char* name, Field& field) {
    // The return type spells out Field&, so ReadFields writes into the caller's own field;
    // std::make_pair would hold a copy.
    return {name, field};
}

Emitter ReadEmitter(const pugi::xml_node& node, const std::string& file) {
    Emitter e;
    ReadFields(node, file, Named("pictures", e.pictures), Named("film", e.film), Named("layer", e.layer),
               Named("order", e.order), Named("glowing", e.glowing), Named("stays", e.stays),
               Named("pointsAhead", e.pointsAhead), Named("delay", e.delay), Named("rate", e.rate),
               Named("burst", e.burst), Named("maximum", e.maximum), Named("lifetime", e.lifetime),
               Named("radius", e.radius), Named("box", e.box), Named("direction", e.direction), Named("speed", e.speed),
               Named("force", e.force), Named("drag", e.drag), Named("size", e.size), Named("length", e.length),
               Named("angle", e.angle), Named("spin", e.spin), Named("sizes", e.sizes), Named("alphas", e.alphas),
               Named("colours", e.colours));
    return e;
}

Effect ReadEffect(const std::string& name) {
    Effect effect;
    effect.duration = 0;
    const auto text = Assets::Read("Effects/" + name + ".xml");
    pugi::xml_document document;
    // A default parse result counts as a failure, so a missing file takes the same way out as a
    // broken one.
    const auto result = text ? document.load_buffer(text->data(), text->size()) : pugi::xml_parse_result();
    if (!result) {
        Log::Error("The effect ", name, text ? " can't be read" : " is missing");
        return effect;
    }
    const pugi::xml_node root = document.document_element();
    ReadFields(root, name, Named("duration", effect.duration), Named("loops", effect.loops));
    for (const pugi::xml_node& node : root.children()) effect.emitters.push_back(ReadEmitter(node, name));
    return effect;
}
}  // namespace

const Effect& Effect::Find(const std::string& name) {
    static std::unordered_map<std::string, Effect> effects;
    const auto found = effects.find(name);
    // Failed reads are stored as well, so their error is logged once. Later insertions don't move
    // the elements, so returned references stay valid.
    return found != effects.end() ? found->second : effects.emplace(name, ReadEffect(name)).first->second;
}
