// JSON to and from records that list their FIELDS, the field record of a request, and a view of free-form JSON.
//
// Writing keeps the order of declaration and gives the exact bytes that the game server compares: no white space,
// plain ASCII, "<" and all above it escaped with capital digits. Absent lists and texts and empty Shared are null.
// Reading is lenient: numbers may come as texts and texts as numbers, one record where a list belongs makes a list of
// one, unknown keys are skipped, and null counts as not sent.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/basics/Fields.h"

std::string WriteJson(const void* value, const FieldType& type);
bool ReadJson(std::string_view json, void* value, const FieldType& type);

// Records, lists, maps and single values alike.
template <class T>
std::string ToJson(const T& value) {
    return WriteJson(&value, fields::Describe<T>());
}

// Fills the fields whose keys are there and leaves the others. False when the text is no JSON; the record may then be
// filled in part.
template <class T>
bool FromJson(std::string_view json, T& value) {
    return ReadJson(json, &value, fields::Describe<T>());
}

// The fields of a request or an event, in the order in which they were added: {{"id_parts", id}, {"msg", text}}.
class JsonObject {
public:
    // A number, a flag, a text, or nothing.
    class Value : public std::variant<std::nullptr_t, bool, int64_t, uint64_t, float, double, std::string> {
    public:
        Value(std::nullptr_t = nullptr) {}
        Value(const Text& text) : Value(nullptr) {
            if (!text.Absent()) Set(std::string_view(text));
        }
        template <class T>
        requires(std::is_arithmetic_v<T> || std::is_enum_v<T> || std::convertible_to<const T&, std::string_view>)
            Value(const T& value)
            : Value(nullptr) {
            if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, float>) Set(value);
            else if constexpr (std::is_floating_point_v<T>) Set(static_cast<double>(value));
            else if constexpr (std::is_unsigned_v<T>) Set(static_cast<uint64_t>(value));
            else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) Set(static_cast<int64_t>(value));
            else Set(std::string_view(value));
        }
        // These and Set are out of line: GCC 12 sees uninitialized texts where they are inlined.
        Value(const Value&);
        Value(Value&&) noexcept;
        Value& operator=(const Value&);
        Value& operator=(Value&&) noexcept;
        ~Value();
        bool Absent() const { return index() == 0; }
        // As the game would show it: numbers in decimal, nothing as an empty text.
        std::string AsText() const;

    private:
        void Set(bool value);
        void Set(int64_t value);
        void Set(uint64_t value);
        void Set(float value);
        void Set(double value);
        void Set(std::string_view value);
    };
    using Member = std::pair<std::string, Value>;

    JsonObject() = default;
    JsonObject(std::initializer_list<Member> members);

    // The first writer of a key wins.
    JsonObject& Add(std::string key, Value value);
    const Value* Find(std::string_view key) const;
    Value* Find(std::string_view key);
    std::string ToJson() const;

    auto begin() { return members.begin(); }
    auto end() { return members.end(); }
    auto begin() const { return members.begin(); }
    auto end() const { return members.end(); }
    size_t Size() const { return members.size(); }

private:
    std::vector<Member> members;
};

// A look into JSON whose shape no record describes. What is not there reads as nothing, at any depth:
// JsonValue::Parse(reply)["data"]["user_id"].AsText()
class JsonValue {
public:
    JsonValue() = default;
    // Nothing when the text is no JSON.
    static JsonValue Parse(std::string_view json);

    explicit operator bool() const { return node != nullptr; }
    bool IsObject() const;
    JsonValue operator[](std::string_view key) const;
    JsonValue operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    JsonValue operator[](int index) const;
    int Count() const;

    std::string AsText() const;
    int AsInt() const;
    int64_t AsLong() const;
    double AsNumber() const;
    bool AsBool() const;
    // This part as JSON again.
    std::string ToJson() const;

private:
    static JsonValue ParseWhole(std::string_view json);

    std::shared_ptr<const void> document;
    const void* node = nullptr;
};
