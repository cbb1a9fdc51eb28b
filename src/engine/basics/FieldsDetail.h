// How FIELDS and OPERATIONS work. While a class is being described, one instance of it is made under watch; every
// list written in the class or its bases then reports the names, types and places of its members. At all other times
// a list costs one test.
#pragma once

#include <array>
#include <cctype>
#include <memory>
#include <typeinfo>

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "engine/basics/Colour.h"
#include "engine/basics/List.h"
#include "engine/basics/Ref.h"
#include "engine/basics/Split.h"

class Object;
class Sprite;

namespace fields {

// Gives both branches of the test in FIELDS and OPERATIONS one type, and carries no data.
struct Nothing {};

// Empty members of one type may not share an address, even with no_unique_address. The line number
// makes the marks of a class and its bases differ in type, so that they need not take up room.
template <int Line>
struct Mark {
    constexpr Mark(Nothing) {}
};

// One description in progress. The origin is the address at which the instance is being built,
// known before its constructor runs, and what the lists report goes to `into`. Begin fills in
// `outer`, so descriptions can nest.
struct Watch {
    const void* origin;
    const std::type_info* type;
    TypeInfo* into;
    Watch* outer;
};
// With constinit stated here as well, other sources can read the variable without first checking
// whether it needs initialising.
extern thread_local constinit Watch* watch;

inline bool Watching() { return watch != nullptr; }
// True when a list in a class `self` at `place` belongs to the watched type or a base, and not to one of its members.
bool Wanted(const void* place, const std::type_info& self);
using TypeOf = const FieldType& (*)();
// The names come as one text, just as the macro's arguments were written, with a place and a type
// for each in the same order. Lists of unwanted objects are dropped here.
void AddFields(const void* self, const std::type_info& type, const char* names, const void* const* places,
               const TypeOf* types);
// Does not ask Wanted itself; NoteOperations must do so first.
void AddOperation(const std::string& name, std::function<void(void*, const std::string&)> call);

// Turns the text that stands in a clip or layout into the argument of an operation.
template <class T>
T ReadArgument(const std::string& text);
// The general template has no body, so an operation whose argument type lacks a specialisation
// does not link.
template <>
bool ReadArgument<bool>(const std::string& text);
template <>
int ReadArgument<int>(const std::string& text);
template <>
float ReadArgument<float>(const std::string& text);
template <>
std::string ReadArgument<std::string>(const std::string& text);
template <>
const Sprite* ReadArgument<const Sprite*>(const std::string& text);

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {};
// Both sorts of reference count as one kind; MakeType tells them apart by the flag `optional`.
template <class T>
struct IsRef<OptionalRef<T>> : std::true_type {};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<Shared<T>> : std::true_type {};
template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<List<T>> : std::true_type {};
template <class T>
struct IsMap : std::false_type {};
// Only maps with std::string as key match. A map with other keys gets no kind of its own and stays
// Other.
template <class V>
struct IsMap<OrderedMap<std::string, V>> : std::true_type {
    using Value = V;
};
// The member that FIELDS adds is the sign of a record. It is inherited, so a class without a list
// of its own still counts when its base has one. OPERATIONS alone does not make a record.
template <class T>
concept IsRecord = requires(T& record) {
    record.fieldsNoted_;
};

// Point a reference at an object, or at its first component of a class known by name; false when it has none. Headers
// may refer to classes that they only declare, so the class is known by name here.
void BindObject(AnyRef& reference, Object& target);
bool BindComponent(AnyRef& reference, Object& target, std::string_view className);

template <class T>
const FieldType& Describe();

// Builds the table of functions by which readers handle a T through void pointers. The first
// branch that fits sets the kind and just the functions that belong to it; the others stay null,
// so readers must look at the kind before they call one.
template <class T>
[[gnu::cold, clang::no_sanitize("address", "undefined")]] FieldType MakeType() {
    using Kind = FieldType::Kind;
    FieldType type{.type = typeid(T), .size = sizeof(T)};
    // References are excluded even if their bytes could be copied, so that copying them goes
    // through their own assignment.
    type.plain = std::is_trivially_copyable_v<T> && !IsRef<T>::value;
    // Types that cannot be copied keep a null `assign`.
    if constexpr (std::is_copy_assignable_v<T>)
        type.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    // This must come before the test for whole numbers, since bool is one of them and would become
    // an Int.
    if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, Flag>) type.kind = Kind::Bool;
    else if constexpr (std::is_enum_v<T>) type.kind = Kind::Enum;
    else if constexpr (std::is_integral_v<T>) {
        // Int also covers the one- and two-byte types, so whoever writes through the pointer must
        // heed `size`.
        type.kind = sizeof(T) == 8 ? Kind::Long : Kind::Int;
        type.isUnsigned = std::is_unsigned_v<T>;
    } else if constexpr (std::is_same_v<T, float>) type.kind = Kind::Float;
    else if constexpr (std::is_same_v<T, double>) type.kind = Kind::Double;
    else if constexpr (std::is_same_v<T, std::string>) type.kind = Kind::String;
    else if constexpr (std::is_same_v<T, Text>) {
        type.kind = Kind::Text;
        type.absent = [](const void* text) { return static_cast<const Text*>(text)->Absent(); };
        type.markSent = [](void* text) { static_cast<Text*>(text)->MarkSent(); };
    } else if constexpr (std::is_same_v<T, glm::vec2>) type.kind = Kind::Vec2;
    else if constexpr (std::is_same_v<T, glm::vec3>) type.kind = Kind::Vec3;
    else if constexpr (std::is_same_v<T, Colour>) type.kind = Kind::Colour;
    else if constexpr (std::is_same_v<T, const Sprite*>) type.kind = Kind::Sprite;
    else if constexpr (IsRef<T>::value) {
        type.kind = Kind::Reference;
        type.optional = std::is_same_v<T, OptionalRef<typename T::Target>>;
        type.bind = [](void* reference, Object& target) {
            AnyRef& any = *static_cast<T*>(reference);
            // A component is looked up by the name of its class and may be missing. A reference to
            // Object itself takes the target as it is, and so reports success.
            if constexpr (!std::is_same_v<typename T::Target, Object>)
                return BindComponent(any, target, TypeName<typename T::Target>());
            BindObject(any, target);
            return true;
        };
    } else if constexpr (IsList<T>::value) {
        type.kind = Kind::List;
        // The type of the elements is described first, down to the innermost: a List<List<int>>
        // needs List<int>, and that needs int.
        type.element = &Describe<typename T::value_type>();
        type.count = [](const void* list) { return static_cast<const T*>(list)->size(); };
        type.at = [](void* list, size_t index) -> void* { return &static_cast<T*>(list)->at(index); };
        type.append = [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); };
        type.removeAt = [](void* list, size_t index) { static_cast<T*>(list)->RemoveAt(index); };
        type.clear = [](void* list) { static_cast<T*>(list)->clear(); };
        type.absent = [](const void* list) { return static_cast<const T*>(list)->Absent(); };
        type.markSent = [](void* list) { static_cast<T*>(list)->MarkSent(); };
    } else if constexpr (IsMap<T>::value) {
        type.kind = Kind::Map;
        type.element = &Describe<typename IsMap<T>::Value>();
        type.entry = [](void* map, const std::string& key) -> void* { return &(*static_cast<T*>(map))[key]; };
        type.walk = [](const void* map, const std::function<void(const std::string&, const void*)>& visit) {
            for (const auto& [key, value] : *static_cast<const T*>(map)) visit(key, &value);
        };
        type.clear = [](void* map) { static_cast<T*>(map)->Clear(); };
    } else if constexpr (IsShared<T>::value) {
        using Target = typename T::Target;
        type.kind = Kind::Record;
        // Only the address of the function is kept, and the description is made when somebody
        // calls it. A record that holds a list of shared records of its own class therefore does
        // not run in circles here.
        type.record = &TypeInfo::Of<Target>;
        // Gives null while the pointer is empty, unlike `make`.
        type.get = [](void* shared) -> void* { return static_cast<T*>(shared)->get(); };
        type.make = [](void* shared) -> void* {
            auto& pointer = *static_cast<T*>(shared);
            // An existing record is kept with all that it holds; only an empty pointer gets a new
            // one.
            if (!pointer) pointer = Make<Target>();
            return pointer.get();
        };
        type.reset = [](void* shared) { static_cast<T*>(shared)->reset(); };
    } else if constexpr (IsRecord<T>) {
        type.kind = Kind::Record;
        type.record = &TypeInfo::Of<T>;
        // A plain record lies in the field itself, so both give back the address they got. It
        // cannot be missing, and `reset` stays null.
        type.get = type.make = [](void* record) { return record; };
    }
    return type;
}

template <class T>
const FieldType& Describe() {
    // Made at the first call and kept until the program ends, so that fields and lists can hold
    // its address.
    static const FieldType type = MakeType<T>();
    return type;
}

// The types of most fields, made once in Fields.cpp.
extern template const FieldType& Describe<bool>();
// Each of these lines needs its partner in Fields.cpp, or the program does not link.
extern template const FieldType& Describe<int>();
extern template const FieldType& Describe<int64_t>();
extern template const FieldType& Describe<float>();
extern template const FieldType& Describe<double>();
extern template const FieldType& Describe<std::string>();
extern template const FieldType& Describe<Text>();
extern template const FieldType& Describe<glm::vec2>();
extern template const FieldType& Describe<glm::vec3>();
extern template const FieldType& Describe<Colour>();
extern template const FieldType& Describe<const Sprite*>();
extern template const FieldType& Describe<List<int>>();
extern template const FieldType& Describe<List<std::string>>();
extern template const FieldType& Describe<List<Text>>();

// Written into every class that lists fields, so it stays as small as can be: the places and types of the members.
template <class Self, class... Members>
[[gnu::cold, gnu::noinline, clang::no_sanitize("address", "undefined")]] Nothing Note(const Self* self,
                                                                                      const char* names,
                                                                                      const Members&... members) {
    // Only addresses are taken and no member is read, so it does not matter what the members hold
    // at this moment.
    const void* const places[] = {&members...};
    // These are functions, not descriptions. A list that AddFields turns down thus causes no type
    // to be described.
    static constexpr TypeOf types[] = {&Describe<Members>...};
    // typeid(Self) names the class in which the list is written, not the one being built: a list
    // in a base reports as that base, which Wanted then looks for among the bases of the watched
    // type.
    AddFields(self, typeid(Self), names, places, types);
    return {};
}

// For operations without an argument; the text that comes with the call is ignored, and so is any
// result. The owner must be cast to Self, the class with the list, before a member of its base
// Class can be called on it.
template <class Self, class Class, class Result>
void AddOperationOf(const std::string& name, Result (Class::*operation)()) {
    AddOperation(name, [operation](void* owner, const std::string&) { (static_cast<Self*>(owner)->*operation)(); });
}

// For operations with one argument, read anew from the text at each call. References and const are
// stripped first, so a parameter `const std::string&` is read as std::string.
template <class Self, class Class, class Result, class Argument>
void AddOperationOf(const std::string& name, Result (Class::*operation)(Argument)) {
    AddOperation(name, [operation](void* owner, const std::string& argument) {
        (static_cast<Self*>(owner)->*operation)(ReadArgument<std::remove_cvref_t<Argument>>(argument));
    });
}

template <class Self, class... Operations>
Nothing NoteOperations(const Self* self, const char* names, Operations... operations) {
    // Without this test the operations of a member would be added to the class that contains it,
    // and then be called on the wrong object.
    if (!Wanted(self, typeid(Self))) return {};
    const std::vector<std::string> split = Split(names, ',', Pieces::Filled);
    // The fold below runs from left to right, so the counter pairs each name with its own
    // operation: of "OnOpen, OnClose", piece 0 goes with the first pointer and piece 1 with the
    // second.
    size_t next = 0;
    (AddOperationOf<Self>(split[next++], operations), ...);
    return {};
}

void Begin(Watch& watch);
void End(Watch& watch);

// Describes T by constructing one in local memory and destroying it again, so T needs a
// constructor without arguments, and whatever that constructor does happens here once too.
template <class T>
TypeInfo MakeInfo() {
    TypeInfo info;
    info.name = TypeName<T>();
    // The memory comes first because the watch must know the address before the constructor
    // starts: the lists report during construction, those of the bases before those of T.
    alignas(T) std::array<std::byte, sizeof(T)> memory;
    Watch watch{memory.data(), &typeid(T), &info, nullptr};
    Begin(watch);
    T* made = new (memory.data()) T();
    // The watch ends before the object is destroyed, so anything that its destructor creates is no
    // longer compared with it.
    End(watch);
    std::destroy_at(made);
    return info;
}

}  // namespace fields

template <class T>
const TypeInfo& TypeInfo::Of() {
    // Later calls get the same description. The constructor of T must not ask for it, as that
    // would enter this initialisation a second time before it has finished.
    static const TypeInfo info = fields::MakeInfo<T>();
    return info;
}

// FIELDS_EACH(OnOpen, OnClose) gives the list of their member pointers.
#define FIELDS_PARENS ()
// Each level scans its text four times over, which makes 4 x 4 x 4 = 64 scans at the innermost
// level alone. Every scan can unfold one more operation; a list too long for them would leave
// macro names behind and not compile.
#define FIELDS_EXPAND(...) FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(__VA_ARGS__))))
#define FIELDS_EXPAND3(...) FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(__VA_ARGS__))))
#define FIELDS_EXPAND2(...) FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(__VA_ARGS__))))
#define FIELDS_EXPAND1(...) __VA_ARGS__
#define FIELDS_EACH(...) FIELDS_EXPAND(FIELDS_STEP(__VA_ARGS__))
// A macro is not expanded within itself, so the step ends with FIELDS_AGAIN and its parentheses
// kept apart, which only the next scan joins into a new FIELDS_STEP. __VA_OPT__ drops comma and
// repetition after the last operation.
#define FIELDS_STEP(operation, ...) \
    &std::remove_cvref_t<decltype(*this)>::operation __VA_OPT__(, FIELDS_AGAIN FIELDS_PARENS(__VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_STEP
