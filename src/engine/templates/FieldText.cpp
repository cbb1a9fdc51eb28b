/*
 * Turns written text into values of the type a field has. ReadFieldText picks the way by the kind
 * in FieldType and writes through an untyped pointer, so the type given must be that of the value
 * behind it. Lists come back to it for each element, and vectors go through ReadNumbers, which
 * clips use for their keys too. A false result doesn't promise that the value is unchanged.
 */
#include "engine/templates/FieldText.h"

#include "engine/basics/Colour.h"
#include "engine/basics/Geometry.h"
#include "engine/basics/ReadNumber.h"
#include "engine/basics/Split.h"
#include "engine/drawing/Sprite.h"

// Adds to `numbers` without emptying it, so callers pass an empty list; only then does an empty
// text give false. After a failure the list keeps what was read so far.
bool ReadNumbers(std::string_view text, std::vector<float>& numbers) {
    std::string blanks(text);
    std::replace(blanks.begin(), blanks.end(), ',', ' ');
    for (const std::string& part : Split(blanks, ' ', Pieces::Filled))
        if (!ReadNumber(part, numbers.emplace_back())) return false;
    return !numbers.empty();
}

// Writes nothing unless the count fits: "2" gives 2, 2, 2 for three parts, while "1 2" is refused.
// The parts must lie side by side in memory.
static bool ReadVector(std::string_view text, float* parts, size_t count) {
    std::vector<float> numbers;
    if (!ReadNumbers(text, numbers) || (numbers.size() != 1 && numbers.size() != count)) return false;
    for (size_t i = 0; i < count; ++i) parts[i] = numbers[numbers.size() == 1 ? 0 : i];
    return true;
}

// Reads into the widest type first, so that a number too large for the field is refused instead of
// cut: 300 doesn't go into one unsigned byte.
template <class Wide>
static bool ReadInteger(std::string_view text, void* value, size_t size) {
    Wide wide = 0;
    if (!ReadNumber(Trim(text), wide)) return false;
    // The argument only carries the type to write; its value is not used.
    const auto put = [&](auto narrow) {
        if (!std::in_range<decltype(narrow)>(wide)) return false;
        *static_cast<decltype(narrow)*>(value) = static_cast<decltype(narrow)>(wide);
        return true;
    };
    constexpr bool isSigned = std::is_signed_v<Wide>;
    if (size == 1) return put(std::conditional_t<isSigned, int8_t, uint8_t>());
    if (size == 2) return put(std::conditional_t<isSigned, int16_t, uint16_t>());
    if (size == 4) return put(std::conditional_t<isSigned, int32_t, uint32_t>());
    return put(Wide());
}

// An empty text gives an empty list and counts as read. On failure the elements up to the bad one
// stay in the list.
static bool ReadList(std::string_view text, void* list, const FieldType& type) {
    type.clear(list);
    for (const std::string& part : Split(text, ',', Pieces::Filled))
        if (!ReadFieldText(part, type.append(list), *type.element)) return false;
    return true;
}

bool ReadFieldText(std::string_view text, void* value, const FieldType& type) {
    using Kind = FieldType::Kind;
    switch (type.kind) {
        case Kind::Bool:
            *static_cast<bool*>(value) = text == "true" || text == "1";
            // Any other text has already set the value to false when it is refused.
            return text == "true" || text == "1" || text == "false" || text == "0";
        case Kind::Int:
        case Kind::Long:
        case Kind::Enum:
            // An enum is written as its number, not by name.
            return type.isUnsigned ? ReadInteger<uint64_t>(text, value, type.size)
                                   : ReadInteger<int64_t>(text, value, type.size);
        case Kind::Float: return ReadNumber(Trim(text), *static_cast<float*>(value));
        case Kind::Double: return ReadNumber(Trim(text), *static_cast<double*>(value));
        case Kind::String: *static_cast<std::string*>(value) = text; return true;
        case Kind::Text: *static_cast<Text*>(value) = std::string(text); return true;
        case Kind::Vec2: return ReadVector(text, &static_cast<Vec2*>(value)->x, 2);
        case Kind::Vec3: return ReadVector(text, &static_cast<Vec3*>(value)->x, 3);
        case Kind::List: return ReadList(text, value, type);
        case Kind::Colour: {
            const std::optional<Colour> colour = Colour::Parse(text);
            if (colour) *static_cast<Colour*>(value) = *colour;
            return colour.has_value();
        }
        // A missing picture is logged and draws nothing; the game goes on.
        case Kind::Sprite:
            *static_cast<const Sprite**>(value) = text.empty() ? nullptr : Sprites::Find(std::string(text));
            return true;
        // References end here: they need the finished tree, and TemplateReader binds them.
        default: return false;
    }
}

namespace fields {

template <>
const Sprite* ReadArgument<const Sprite*>(const std::string& text) {
    return text.empty() ? nullptr : Sprites::Find(text);
}

}  // namespace fields
