/*
 * Reads JSON in two ways. ReadJson streams the text through Filler, which writes each value
 * directly into a described record and keeps a stack of the objects and lists that are open.
 * JsonValue parses into a tree instead and hands out views that share its ownership. Both check
 * the nesting first, mend halved letters, and convert loosely through Scalar, so a number may come
 * as a text, or a text as a number.
 */
#include "engine/storage/Json.h"

#include <array>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>

#include <nlohmann/json.hpp>

#include "engine/basics/Colour.h"
#include "engine/basics/Numbers.h"

using Kind = FieldType::Kind;

namespace {

// A value of the JSON text. Numbers keep the digits they came with.
struct Scalar {
    // For Unsigned, `integer` holds the bits of a value above INT64_MAX, to be cast back before
    // use. `text` is only a view, so a Scalar must not outlive the string it came from.
    enum class Is { Flag, Integer, Unsigned, Real, Text } is;
    int64_t integer = 0;
    double real = 0;
    std::string_view text = {};

    // A text that holds a number, as one.
    Scalar AsNumber() const {
        if (is != Is::Text) return *this;
        // from_chars takes neither leading spaces nor a plus sign.
        const size_t first = text.find_first_not_of(" +");
        // An empty text, or one of only spaces, counts as 0.
        if (first == std::string_view::npos) return {Is::Integer};
        const char* begin = text.data() + first;
        const char* end = text.data() + text.size();
        Scalar number{Is::Integer};
        // Reading stops at the first character that doesn't belong: "12 pieces" gives 12. At a
        // point or an exponent, as in "12.5", the text is read again below as a real number.
        const auto whole = std::from_chars(begin, end, number.integer);
        if (whole.ec == std::errc() &&
            (whole.ptr == end || (*whole.ptr != '.' && *whole.ptr != 'e' && *whole.ptr != 'E')))
            return number;
        uint64_t large = 0;
        // "9223372036854775808" is one too large for int64_t, so the first attempt fails and this
        // one takes it.
        if (std::from_chars(begin, end, large).ec == std::errc() && large > INT64_MAX)
            return {Is::Unsigned, static_cast<int64_t>(large)};
        number = {Is::Real};
        // A text without a number, such as "abc", leaves the 0 from above.
        std::from_chars(begin, end, number.real);
        return number;
    }
    double AsReal() const {
        const Scalar number = AsNumber();
        if (number.is == Is::Real) return number.real;
        if (number.is == Is::Unsigned) return static_cast<double>(static_cast<uint64_t>(number.integer));
        return static_cast<double>(number.integer);
    }
    // What does not fit gives the nearest that does.
    template <class Integer>
    Integer As() const {
        constexpr auto low = std::numeric_limits<Integer>::min();
        constexpr auto high = std::numeric_limits<Integer>::max();
        const Scalar number = AsNumber();
        if (number.is == Is::Real) {
            // The negated comparison also sends NaN to 0. The upper one needs >=, because the
            // highest uint64_t rounds up to 2^64 as a double, and casting that would be undefined.
            if constexpr (std::is_unsigned_v<Integer>)
                return !(number.real > 0)                         ? 0
                       : number.real >= static_cast<double>(high) ? high
                                                                  : static_cast<Integer>(number.real);
            else return CutTo<Integer>(number.real);
        }
        if (number.is == Is::Unsigned)
            return std::cmp_greater(static_cast<uint64_t>(number.integer), high)
                       ? high
                       : static_cast<Integer>(static_cast<uint64_t>(number.integer));
        // For uint8_t, -5 gives 0 and 300 gives 255. The cmp functions compare by value even when
        // only one side is signed.
        if (std::cmp_less(number.integer, low)) return low;
        if (std::cmp_greater(number.integer, high)) return high;
        return static_cast<Integer>(number.integer);
    }
    bool AsFlag() const {
        // Any other text counts as its number: "1" is true, while "0" and "yes" are false.
        if (is == Is::Text && (text == "true" || text == "True")) return true;
        return AsReal() != 0;
    }
    std::string AsText() const {
        // A number gives the digits it came with, so a real number sent as 1.50 stays "1.50" in a
        // text field.
        if (is == Is::Flag) return integer ? "true" : "false";
        return std::string(text);
    }
};

template <class Integer>
void Store(void* place, const Scalar& value) {
    const auto integer = value.As<Integer>();
    // The field may be an enum or another type of this size, so its bytes are copied rather than
    // assigned through a pointer of the wrong type.
    std::memcpy(place, &integer, sizeof integer);
}

void StoreInteger(void* place, const FieldType& type, const Scalar& value) {
    switch (type.size) {
        case 1: type.isUnsigned ? Store<uint8_t>(place, value) : Store<int8_t>(place, value); break;
        case 2: type.isUnsigned ? Store<uint16_t>(place, value) : Store<int16_t>(place, value); break;
        case 4: type.isUnsigned ? Store<uint32_t>(place, value) : Store<int32_t>(place, value); break;
        default: type.isUnsigned ? Store<uint64_t>(place, value) : Store<int64_t>(place, value); break;
    }
}

void StoreScalar(void* place, const FieldType& type, const Scalar& value) {
    switch (type.kind) {
        case Kind::Bool: *static_cast<bool*>(place) = value.AsFlag(); break;
        case Kind::Int:
        case Kind::Long:
        case Kind::Enum: StoreInteger(place, type, value); break;
        case Kind::Float: *static_cast<float*>(place) = static_cast<float>(value.AsReal()); break;
        case Kind::Double: *static_cast<double*>(place) = value.AsReal(); break;
        case Kind::String: *static_cast<std::string*>(place) = value.AsText(); break;
        case Kind::Text: *static_cast<Text*>(place) = value.AsText(); break;
        // A single value where a list is expected becomes a list of one: 5 is read as [5].
        case Kind::List:
            type.clear(place);
            type.markSent(place);
            StoreScalar(type.append(place), *type.element, value);
            break;
        // A record, map or vector that gets a plain value stays as it was.
        default: break;
    }
}

// The numbers of a vector or colour, which travel as a list.
int PartsOf(const FieldType& type) {
    return type.kind == Kind::Vec2 ? 2 : type.kind == Kind::Vec3 ? 3 : type.kind == Kind::Colour ? 4 : 0;
}

// Puts each piece of a text straight into its place in the record.
class Filler {
public:
    // The parser calls the public methods in the order of the text. Each value asks Next for its
    // place exactly once, because asking may append to a list or move on within a vector.
    Filler(void* root, const FieldType& type) : root{root, &type} {}

    bool null() {
        // Nothing is stored, but the place is used up: in a vector, [null, 2] leaves the first
        // number and sets the second.
        Next();
        return true;
    }
    bool boolean(bool value) { return Take({Scalar::Is::Flag, value}); }
    bool number_integer(int64_t value) { return TakeInteger({Scalar::Is::Integer, value}, value); }
    bool number_unsigned(uint64_t value) {
        const auto is = value > INT64_MAX ? Scalar::Is::Unsigned : Scalar::Is::Integer;
        return TakeInteger({is, static_cast<int64_t>(value)}, value);
    }
    bool number_float(double value, const std::string& digits) { return Take({Scalar::Is::Real, 0, value, digits}); }
    bool string(const std::string& value) { return Take({Scalar::Is::Text, 0, 0, value}); }
    bool binary(const std::vector<uint8_t>&) { return true; }

    bool start_object(size_t) {
        Place place = Next();
        if (place.type && place.type->kind == Kind::List) {  // one record where several may stand
            place.type->clear(place.at);
            place.type->markSent(place.at);
            place = {place.type->append(place.at), place.type->element};
        }
        if (place.type && place.type->kind == Kind::Record) {
            // The fields are found from the address that make returns, not from that of the member
            // itself.
            frames.push_back({{place.type->make(place.at), place.type}, &place.type->record()});
        } else {
            // Everything but a map is skipped here. It gets a frame all the same, since end_object
            // takes one away for each object.
            if (place.type && place.type->kind == Kind::Map) place.type->clear(place.at);
            else place = {};
            frames.push_back({place});
        }
        return true;
    }
    bool key(const std::string& name) {
        Frame& frame = frames.back();
        frame.key = name;
        if (!frame.record) return true;
        // Most replies keep the order of the fields.
        const auto& fields = frame.record->fields;
        // Tries the field after the last one found before searching by name. An unknown name
        // leaves a null field, and its value is skipped.
        if (frame.next < fields.size() && fields[frame.next].name == name) frame.field = &fields[frame.next];
        else frame.field = frame.record->FindField(name);
        // The distance from the first field is the index of this one, so the next guess is the
        // field behind it.
        if (frame.field) frame.next = static_cast<size_t>(frame.field - fields.data()) + 1;
        return true;
    }
    bool end_object() {
        frames.pop_back();
        return true;
    }
    bool start_array(size_t) {
        Place place = Next();
        if (place.type && place.type->kind == Kind::List) {
            place.type->clear(place.at);
            place.type->markSent(place.at);
        } else if (!place.type || PartsOf(*place.type) == 0) {
            // An empty map may come as an empty list.
            if (place.type && place.type->kind == Kind::Map) place.type->clear(place.at);
            // A list where a single value or a record belongs is skipped with all that it holds,
            // as Next gives no place inside a frame without a type.
            place = {};
        }
        frames.push_back({place});
        return true;
    }
    bool end_array() { return end_object(); }
    // Ends the reading with false. What was stored before the error stays in the record.
    bool parse_error(size_t, const std::string&, const nlohmann::json::exception&) { return false; }

private:
    struct Place {
        void* at = nullptr;
        const FieldType* type = nullptr;  // null: what comes here is skipped
    };
    struct Frame {
        Place place;
        const TypeInfo* record = nullptr;
        const Field* field = nullptr;
        // In a record, the index of the field expected next; in a vector or colour, how many
        // numbers have been stored.
        size_t next = 0;
        std::string key = {};
    };

    // Where the next value belongs.
    Place Next() {
        // No open frame means the outermost value.
        if (frames.empty()) return root;
        Frame& frame = frames.back();
        const auto [at, type] = frame.place;
        if (frame.record) return frame.field ? Place{frame.field->In(at), frame.field->type} : Place{};
        if (!type) return {};
        if (type->kind == Kind::List) return {type->append(at), type->element};
        if (type->kind == Kind::Map) return {type->entry(at, frame.key), type->element};
        // Numbers beyond the vector's length are dropped: the third of a Vec2 has no place.
        if (frame.next >= static_cast<size_t>(PartsOf(*type))) return {};
        return {static_cast<float*>(at) + frame.next++, &fields::Describe<float>()};
    }
    bool Take(const Scalar& value) {
        const Place place = Next();
        if (place.type) StoreScalar(place.at, *place.type, value);
        return true;
    }
    template <class Integer>
    bool TakeInteger(Scalar scalar, Integer value) {
        // Enough for the longest, which has 20 characters. The text points into this array, which
        // works because Take stores the value before returning.
        std::array<char, 24> digits;
        scalar.text = {digits.data(), std::to_chars(digits.begin(), digits.end(), value).ptr};
        return Take(scalar);
    }

    Place root;
    std::vector<Frame> frames;
};

bool ReadWhole(std::string_view json, void* value, const FieldType& type) {
    Filler filler(value, type);
    return nlohmann::json::sax_parse(json.begin(), json.end(), &filler);
}

// The UTF-16 unit that an escape names, such as \u00E9; 0 where none stands.
unsigned EscapedUnit(std::string_view json, size_t at) {
    constexpr size_t kLength = 6;
    if (at + kLength > json.size() || json[at] != '\\' || json[at + 1] != 'u') return 0;
    unsigned unit = 0;
    const char* const end = json.data() + at + kLength;
    return std::from_chars(json.data() + at + 2, end, unit, 16).ptr == end ? unit : 0;
}

bool IsFirstHalf(unsigned unit) { return unit >= 0xD800 && unit < 0xDC00; }
bool IsSecondHalf(unsigned unit) { return unit >= 0xDC00 && unit < 0xE000; }

// Texts that were cut to a length may end in half an emoji. The library refuses all of a text that has one; it reads as
// U+FFFD instead.
std::string WithWholeLetters(std::string_view json) {
    std::string whole(json);
    for (size_t i = whole.find('\\'); i < whole.size(); i = whole.find('\\', i)) {
        const unsigned unit = EscapedUnit(whole, i);
        if (IsFirstHalf(unit) && IsSecondHalf(EscapedUnit(whole, i + 6))) i += 12;
        else if (IsFirstHalf(unit) || IsSecondHalf(unit)) whole.replace(i + 2, 4, "FFFD");
        else i += 2;
    }
    return whole;
}

bool MayHaveHalfLetters(std::string_view json) {
    return json.find("\\ud") != std::string_view::npos || json.find("\\uD") != std::string_view::npos;
}

// No record is as deep. The library copies trees by recursion, so a deep one from outside would overflow the stack, and
// where each level takes memory, a million brackets take the game seconds.
bool NestsTooDeeply(std::string_view json) {
    constexpr int kDeepestNesting = 100;
    int depth = 0;
    bool inText = false;
    for (size_t i = 0; i < json.size() && depth <= kDeepestNesting; ++i) {
        // Brackets inside a text don't count. A backslash there skips the character after it, so
        // an escaped quote doesn't end the text.
        if (json[i] == '"') inText = !inText;
        else if (inText) i += json[i] == '\\';
        else if (json[i] == '[' || json[i] == '{') ++depth;
        else if (json[i] == ']' || json[i] == '}') --depth;
    }
    return depth > kDeepestNesting;
}

}  // namespace

// False for text that nests too deeply, with the value untouched, or for broken JSON, where the
// value may be partly filled.
bool ReadJson(std::string_view json, void* value, const FieldType& type) {
    if (NestsTooDeeply(json)) return false;
    if (MayHaveHalfLetters(json)) return ReadWhole(WithWholeLetters(json), value, type);
    return ReadWhole(json, value, type);
}

using Tree = nlohmann::ordered_json;

static const Tree& Of(const void* node) {
    // Stands in for a missing node, so a lookup such as value["a"]["b"] needs no checks: each step
    // on nothing gives nothing again.
    static const Tree nothing;
    return node ? *static_cast<const Tree*>(node) : nothing;
}

static Scalar ScalarOf(const Tree& tree) {
    if (tree.is_string()) return {Scalar::Is::Text, 0, 0, tree.get_ref<const std::string&>()};
    if (tree.is_boolean()) return {Scalar::Is::Flag, tree.get<bool>()};
    if (tree.is_number_float()) return {Scalar::Is::Real, 0, tree.get<double>()};
    if (tree.is_number_unsigned() && tree.get<uint64_t>() > INT64_MAX)
        return {Scalar::Is::Unsigned, static_cast<int64_t>(tree.get<uint64_t>())};
    // Null, objects and lists count as 0.
    return {Scalar::Is::Integer, tree.is_number() ? tree.get<int64_t>() : 0};
}

JsonValue JsonValue::Parse(std::string_view json) {
    if (MayHaveHalfLetters(json)) return ParseWhole(WithWholeLetters(json));
    return ParseWhole(json);
}

JsonValue JsonValue::ParseWhole(std::string_view json) {
    JsonValue value;
    if (NestsTooDeeply(json)) return value;
    // The last argument turns exceptions off: broken text gives a discarded tree, and so an empty
    // value.
    auto tree = std::make_shared<const Tree>(Tree::parse(json.begin(), json.end(), nullptr, false));
    if (tree->is_discarded()) return value;
    // Taken before the move, which leaves `tree` empty.
    value.node = tree.get();
    value.document = std::move(tree);
    return value;
}

bool JsonValue::IsObject() const { return Of(node).is_object(); }

JsonValue JsonValue::operator[](std::string_view key) const {
    JsonValue found;
    const Tree& tree = Of(node);
    if (!tree.is_object()) return found;
    const auto member = tree.find(std::string(key));
    if (member != tree.end()) {
        // Sharing the whole document keeps the node alive even when the value it was found in is
        // gone.
        found.document = document;
        found.node = &*member;
    }
    return found;
}

JsonValue JsonValue::operator[](int index) const {
    JsonValue found;
    const Tree& tree = Of(node);
    if (tree.is_array() && index >= 0 && index < Count()) {
        found.document = document;
        found.node = &tree[static_cast<size_t>(index)];
    }
    return found;
}

// Counts the members of an object or the elements of a list; anything else has 0.
int JsonValue::Count() const { return Of(node).is_structured() ? static_cast<int>(Of(node).size()) : 0; }

std::string JsonValue::AsText() const {
    const Tree& tree = Of(node);
    if (tree.is_string()) return tree.get<std::string>();
    // Numbers and flags come as JSON writes them. Null, objects and lists give an empty text.
    return tree.is_primitive() && !tree.is_null() ? tree.dump() : std::string();
}
// What is too large is cut to the range, as in records: 3000000000 gives 2147483647.
int JsonValue::AsInt() const { return ScalarOf(Of(node)).As<int>(); }
int64_t JsonValue::AsLong() const { return ScalarOf(Of(node)).As<int64_t>(); }
double JsonValue::AsNumber() const { return ScalarOf(Of(node)).AsReal(); }
bool JsonValue::AsBool() const { return ScalarOf(Of(node)).AsFlag(); }
// On one line without spaces. Bytes that are not valid UTF-8 come out as U+FFFD, where the default
// would throw. A missing value gives "null".
std::string JsonValue::ToJson() const { return Of(node).dump(-1, ' ', false, Tree::error_handler_t::replace); }
