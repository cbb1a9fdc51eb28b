/*
 * Turns values into JSON text, either by walking a FieldType description beside an untyped pointer
 * or by visiting the variants held in a JsonObject. Both ways append to one string through the
 * same writers for texts, reals, integers and separators, so a value looks the same from either.
 * WriteAny is the hub of the first way: it settles absence, chooses by kind, and is called again
 * by lists, maps and records for their parts. No state outlives a call. The storage and lookup of
 * JsonObject are here too, and keep its keys unique.
 */
#include <array>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>

#include "engine/basics/Format.h"
#include "engine/storage/Json.h"

using Kind = FieldType::Kind;

namespace {

void WriteUnit(std::string& json, unsigned unit) {
    constexpr const char* digits = "0123456789ABCDEF";
    json += {'\\', 'u', digits[unit >> 12 & 15], digits[unit >> 8 & 15], digits[unit >> 4 & 15], digits[unit & 15]};
}

// Takes one character off the front of a UTF-8 text; a broken one gives U+FFFD.
char32_t TakeCharacter(std::string_view& text) {
    // Unsigned first, as a plain char may be negative from 0x80 on and would pass for ASCII. The
    // text must not be empty.
    const auto first = static_cast<unsigned char>(text[0]);
    // The leading bits tell the length: 0xC3 >> 5 is 6, so two bytes; 0xE2 >> 4 is 14, so three. A
    // stray continuation byte gets 0 and is refused below.
    const size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    char32_t character = length == 1 ? first : first & (0x7F >> length);
    size_t read = 1;
    // Stops before a byte that continues nothing, so a cut character doesn't swallow its
    // neighbour: E2 82 41 gives one U+FFFD and then "A".
    while (read < length && read < text.size() && (text[read] & 0xC0) == 0x80)
        character = character << 6 | (text[read++] & 0x3F);
    // At least one byte goes, even for a broken character, which is what lets the loop in
    // WriteText end.
    text.remove_prefix(read);
    // The least character that needs each length. C0 80 would decode to 0, below 0x80, and is
    // refused as overlong; surrogates are refused too.
    constexpr std::array<char32_t, 5> least{0, 0, 0x80, 0x800, 0x10000};
    const bool sound = length > 0 && read == length && character >= least[length] && character <= 0x10FFFF &&
                       (character < 0xD800 || character > 0xDFFF);
    return sound ? character : 0xFFFD;
}

void WriteText(std::string& json, std::string_view text) {
    json += '"';
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        switch (character) {
            case '\b': json += "\\b"; break;
            case '\t': json += "\\t"; break;
            case '\n': json += "\\n"; break;
            case '\f': json += "\\f"; break;
            case '\r': json += "\\r"; break;
            case '"': json += "\\\""; break;
            case '\\': json += "\\\\"; break;
            default:
                if (character >= 0x20 && character <= 0x7E && character != '<') json += static_cast<char>(character);
                else if (character < 0x10000) WriteUnit(json, character);
                else {
                    // Characters beyond 16 bits become a surrogate pair: U+1F600 less 0x10000 is
                    // 0xF600, whose upper bits give D83D and whose lower ten give DE00.
                    WriteUnit(json, 0xD800 + ((character - 0x10000) >> 10));
                    WriteUnit(json, 0xDC00 + ((character - 0x10000) & 0x3FF));
                }
        }
    }
    json += '"';
}

template <class Real>
void WriteReal(std::string& json, Real value) {
    if (!std::isfinite(value)) {
        json += "null";
        return;
    }
    // Without exponents a large double takes 309 digits and a tiny one well over 320 places; both
    // fit.
    std::array<char, 512> digits;  // the longest is a double near its end
    const std::string_view text(digits.data(),
                                std::to_chars(digits.begin(), digits.end(), value, std::chars_format::fixed).ptr);
    json += text;
    // Keeps a whole real apart from an integer: 3 is written as 3.0.
    if (text.find('.') == std::string_view::npos) json += ".0";
}

// An integer that a double can't hold travels as a text, so that no reader rounds it.
template <class Integer>
void WriteInteger(std::string& json, Integer value) {
    const auto real = static_cast<double>(value);
    // The largest int64_t rounds up to 2^63 as a double, so the strict comparison keeps the cast
    // back within range. 9007199254740993 comes back as 9007199254740992 and is therefore written
    // in quotes.
    const bool exact =
        real < static_cast<double>(std::numeric_limits<Integer>::max()) && static_cast<Integer>(real) == value;
    const std::string digits = std::to_string(value);
    json += exact ? digits : '"' + digits + '"';
}

template <class Integer>
Integer Load(const void* place) {
    Integer integer;
    std::memcpy(&integer, place, sizeof integer);
    return integer;
}

// The size decides, not the kind, because an enum may have any width. Sizes other than 1, 2 and 4
// are read as eight bytes.
void WriteStoredInteger(std::string& json, const void* place, const FieldType& type) {
    switch (type.size) {
        case 1: WriteInteger<int64_t>(json, type.isUnsigned ? Load<uint8_t>(place) : Load<int8_t>(place)); break;
        case 2: WriteInteger<int64_t>(json, type.isUnsigned ? Load<uint16_t>(place) : Load<int16_t>(place)); break;
        case 4:
            // Without int64_t around the signed branch both would meet as uint32_t, and -1 would
            // be written as 4294967295.
            WriteInteger<int64_t>(json, type.isUnsigned ? Load<uint32_t>(place) : int64_t{Load<int32_t>(place)});
            break;
        default:
            // Two separate calls for the same reason: one conditional over both loads would make
            // every value unsigned.
            type.isUnsigned ? WriteInteger(json, Load<uint64_t>(place)) : WriteInteger(json, Load<int64_t>(place));
            break;
    }
}

void WriteAny(std::string& json, const void* place, const FieldType& type);

// Separates members with commas.
class Members {
public:
    // The closing bracket comes from the destructor, so whatever is to follow it must be appended
    // after the scope has ended. Without members the result is [] or {}.
    Members(std::string& json, char open, char close) : json(json), close(close) { json += open; }
    ~Members() { json += close; }
    void Begin() {
        if (!first) json += ',';
        first = false;
    }
    void Begin(std::string_view key) {
        Begin();
        WriteText(json, key);
        json += ':';
    }

private:
    std::string& json;
    char close;
    bool first = true;
};

void WriteList(std::string& json, const void* place, const FieldType& type) {
    Members members(json, '[', ']');
    for (size_t index = 0; index < type.count(place); ++index) {
        members.Begin();
        WriteAny(json, type.at(const_cast<void*>(place), index), *type.element);
    }
}

void WriteRecord(std::string& json, const void* place, const FieldType& type) {
    const void* record = type.get(const_cast<void*>(place));
    if (!record) {
        json += "null";
        return;
    }
    Members members(json, '{', '}');
    for (const Field& field : type.record().fields) {
        // Such fields vanish together with their key. As elements of a list or map the same kinds
        // are written as null, so the other elements keep their places.
        if (field.type->kind == Kind::Reference || field.type->kind == Kind::Sprite || field.type->kind == Kind::Other)
            continue;
        members.Begin(field.name);
        WriteAny(json, field.In(record), *field.type);
    }
}

void WriteAny(std::string& json, const void* place, const FieldType& type) {
    // Comes before the choice by kind, since an absent value must not be written as an empty one.
    // A type without this test is never absent here.
    if (type.absent && type.absent(place)) {
        json += "null";
        return;
    }
    switch (type.kind) {
        case Kind::Bool: json += *static_cast<const bool*>(place) ? "true" : "false"; break;
        case Kind::Int:
        case Kind::Long:
        case Kind::Enum: WriteStoredInteger(json, place, type); break;
        case Kind::Float: WriteReal(json, *static_cast<const float*>(place)); break;
        case Kind::Double: WriteReal(json, *static_cast<const double*>(place)); break;
        case Kind::String:
        case Kind::Text: WriteText(json, *static_cast<const std::string*>(place)); break;
        case Kind::Vec2:
        case Kind::Vec3:
        case Kind::Colour: {
            Members members(json, '[', ']');
            // The number of parts follows from the size: 12 bytes give three. This needs types
            // made of floats alone.
            for (int part = 0; part < static_cast<int>(type.size / sizeof(float)); ++part) {
                members.Begin();
                WriteReal(json, static_cast<const float*>(place)[part]);
            }
            break;
        }
        case Kind::List: WriteList(json, place, type); break;
        case Kind::Map: {
            Members members(json, '{', '}');
            type.walk(place, [&](const std::string& key, const void* value) {
                members.Begin(key);
                WriteAny(json, value, *type.element);
            });
            break;
        }
        case Kind::Record: WriteRecord(json, place, type); break;
        case Kind::Reference:
        case Kind::Sprite:
        case Kind::Other: json += "null"; break;
    }
}

}  // namespace

std::string WriteJson(const void* value, const FieldType& type) {
    std::string json;
    // A list that is written by itself was meant to be: it is never absent.
    if (type.kind == Kind::List) WriteList(json, value, type);
    else WriteAny(json, value, type);
    return json;
}

JsonObject::Value::Value(const Value&) = default;
JsonObject::Value::Value(Value&&) noexcept = default;
JsonObject::Value& JsonObject::Value::operator=(const Value&) = default;
JsonObject::Value& JsonObject::Value::operator=(Value&&) noexcept = default;
JsonObject::Value::~Value() = default;
void JsonObject::Value::Set(bool value) { emplace<bool>(value); }
void JsonObject::Value::Set(int64_t value) { emplace<int64_t>(value); }
void JsonObject::Value::Set(uint64_t value) { emplace<uint64_t>(value); }
void JsonObject::Value::Set(float value) { emplace<float>(value); }
void JsonObject::Value::Set(double value) { emplace<double>(value); }
// The view is copied, so the caller's text may end afterwards.
void JsonObject::Value::Set(std::string_view value) { emplace<std::string>(value); }

std::string JsonObject::Value::AsText() const {
    return std::visit(
        [](const auto& value) -> std::string {
            if constexpr (std::is_same_v<decltype(value), const std::nullptr_t&>) return {};
            else return FormatNumber(value);
        },
        static_cast<const variant&>(*this));
}

// The parameter hides the field of the same name; Add reaches the field and drops repeated keys,
// so {"a", 1}, {"a", 2} keeps 1.
JsonObject::JsonObject(std::initializer_list<Member> members) {
    for (const auto& [key, value] : members) Add(key, value);
}

JsonObject& JsonObject::Add(std::string key, Value value) {
    if (!Find(key)) members.emplace_back(std::move(key), std::move(value));
    return *this;
}

// The pointer leads into the vector, so a later Add may invalidate it. Writing through it is the
// way to replace a value, as Add won't.
JsonObject::Value* JsonObject::Find(std::string_view key) {
    for (auto& [name, value] : members)
        if (name == key) return &value;
    return nullptr;
}

const JsonObject::Value* JsonObject::Find(std::string_view key) const {
    return const_cast<JsonObject*>(this)->Find(key);
}

std::string JsonObject::ToJson() const {
    std::string json;
    {
        // Lives in a block of its own so that the closing brace is appended before json is
        // returned.
        Members written(json, '{', '}');
        for (const auto& [key, value] : members) {
            written.Begin(key);
            std::visit(
                [&json](const auto& held) {
                    using Held = std::remove_cvref_t<decltype(held)>;
                    // The order matters: bool counts as an integral type and has to be caught
                    // before that branch.
                    if constexpr (std::is_same_v<Held, std::nullptr_t>) json += "null";
                    else if constexpr (std::is_same_v<Held, bool>) json += held ? "true" : "false";
                    else if constexpr (std::is_floating_point_v<Held>) WriteReal(json, held);
                    else if constexpr (std::is_integral_v<Held>) WriteInteger(json, held);
                    else WriteText(json, held);
                },
                static_cast<const Value::variant&>(value));
        }
    }
    return json;
}
