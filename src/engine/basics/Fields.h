// What a class tells about itself: the fields that templates, JSON and saved files fill by name, and the
// operations that clips and layouts call by name. A class lists them once:
//
//     struct DoPartsRepairOutput : BaseOutput {
//         int id_parts = 0;
//         FIELDS(id_parts)
//     };
//
// The list of a base class comes first and needs no mention. Records keep the order of declaration.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

// How one type of field is handled without knowing the class it stands in. Readers switch on `kind`.
struct FieldType {
    enum class Kind {
        Bool,
        Int,
        Long,
        Float,
        Double,
        String,
        Text,
        Vec2,
        Vec3,
        Colour,
        Enum,
        Record,
        List,
        Map,
        Reference,
        Sprite,
        Other
    };
    Kind kind = Kind::Other;
    std::type_index type;
    size_t size = 0;
    bool isUnsigned = false;
    bool optional = false;  // a reference that a template may leave out
    bool plain = false;     // its bytes are all there is to copy
    void (*assign)(void* to, const void* from) = nullptr;

    // Lists: the type of an element, the number of elements, access to one, a new one at the end, one less, none.
    const FieldType* element = nullptr;
    size_t (*count)(const void*) = nullptr;
    void* (*at)(void*, size_t) = nullptr;
    void* (*append)(void*) = nullptr;
    void (*removeAt)(void*, size_t) = nullptr;
    void (*clear)(void*) = nullptr;
    // Lists and texts: whether the server sent one, and noting that it did.
    bool (*absent)(const void*) = nullptr;
    void (*markSent)(void*) = nullptr;
    // Maps with text keys: the value of a key, made where there was none, and a walk in order of insertion.
    void* (*entry)(void*, const std::string& key) = nullptr;
    void (*walk)(const void*, const std::function<void(const std::string& key, const void* value)>&) = nullptr;
    // Records, plain or shared: the description, and the record itself; `make` creates the one a shared pointer lacks.
    const struct TypeInfo& (*record)() = nullptr;
    void* (*get)(void*) = nullptr;
    void* (*make)(void*) = nullptr;
    void (*reset)(void*) = nullptr;
    // References: tries to point at an object or one of its components; false when it has none of that type.
    bool (*bind)(void* reference, class Object& target) = nullptr;
};

struct Field {
    std::string name;
    size_t offset = 0;
    const FieldType* type = nullptr;

    void* In(void* owner) const { return static_cast<char*>(owner) + offset; }
    const void* In(const void* owner) const { return static_cast<const char*>(owner) + offset; }
};

// An operation that clips, buttons and layouts call by name, with at most one argument read from its text.
struct Operation {
    std::string name;
    std::function<void(void* owner, const std::string& argument)> call;
};

struct TypeInfo {
    std::string name;
    std::vector<Field> fields;
    std::vector<Operation> operations;

    const Field* FindField(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;

    // The description of T, made once by watching a T being constructed.
    template <class T>
    static const TypeInfo& Of();
};

#include "engine/basics/FieldsDetail.h"

// The one list of a class's fields, written after them.
#define FIELDS(...)                                             \
    [[no_unique_address]] fields::Mark<__LINE__> fieldsNoted_ = \
        fields::Watching() ? fields::Note(this, #__VA_ARGS__, __VA_ARGS__) : fields::Nothing{};

// The operations that may be called by name. Each takes nothing or one number, flag, text or sprite.
#define OPERATIONS(...)                                             \
    [[no_unique_address]] fields::Mark<__LINE__> operationsNoted_ = \
        fields::Watching() ? fields::NoteOperations(this, #__VA_ARGS__, FIELDS_EACH(__VA_ARGS__)) : fields::Nothing{};
