/*
 * Gathers the descriptions of classes while one of their instances is being constructed, and finds
 * fields and operations in them by name. Begin makes a watch the current one of its thread, the
 * lists in the constructors then write into its TypeInfo, and End returns to the watch before it.
 * The ReadArgument functions turn text into the arguments of operations found this way.
 */
#include "engine/basics/Fields.h"

#include <charconv>

#include <cxxabi.h>

// The first match wins, so where a base and its derived class list the same name, the base's field
// is found.
const Field* TypeInfo::FindField(std::string_view wanted) const {
    for (const Field& field : fields)
        if (field.name == wanted) return &field;
    return nullptr;
}

const Operation* TypeInfo::FindOperation(std::string_view wanted) const {
    // The class's own come last and win over those of its bases.
    for (auto operation = operations.rbegin(); operation != operations.rend(); ++operation)
        if (operation->name == wanted) return &*operation;
    return nullptr;
}

namespace fields {

template const FieldType& Describe<bool>();
template const FieldType& Describe<int>();
template const FieldType& Describe<int64_t>();
template const FieldType& Describe<float>();
template const FieldType& Describe<double>();
template const FieldType& Describe<std::string>();
template const FieldType& Describe<Text>();
template const FieldType& Describe<glm::vec2>();
template const FieldType& Describe<glm::vec3>();
template const FieldType& Describe<Colour>();
template const FieldType& Describe<const Sprite*>();
template const FieldType& Describe<List<int>>();
template const FieldType& Describe<List<std::string>>();
template const FieldType& Describe<List<Text>>();

// Each thread has its own watch, so constructors on other threads do not report into this
// description.
thread_local constinit Watch* watch = nullptr;

void Begin(Watch& next) {
    next.outer = watch;
    watch = &next;
}

void End(Watch& ended) { watch = ended.outer; }

// Climbs from the watched type to its bases through the type information of the Itanium C++ ABI.
// Of several bases only the first is followed; a class without bases ends the search.
static bool IsSelfOrBase(const std::type_info* type, const std::type_info& wanted) {
    while (type && *type != wanted) {
        if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(type)) type = single->__base_type;
        else if (auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(type))
            type = several->__base_info[0].__base_type;
        else type = nullptr;
    }
    return type != nullptr;
}

// Both tests are needed. A first member shares the address of its owner but is of another class,
// and a later member may be of a fitting class but lies elsewhere. A watch must be open.
bool Wanted(const void* place, const std::type_info& self) {
    return place == watch->origin && IsSelfOrBase(watch->type, self);
}

void AddFields(const void* self, const std::type_info& type, const char* names, const void* const* places,
               const TypeOf* types) {
    if (!Wanted(self, type)) return;
    // Names, places and types run in step, so each name takes the next place and type. An offset
    // counts from the start of the watched object, also for fields of a base.
    for (const std::string& name : Split(names, ',', Pieces::Filled)) {
        const auto offset = static_cast<const char*>(*places++) - static_cast<const char*>(watch->origin);
        watch->into->fields.push_back({name, static_cast<size_t>(offset), &(*types++)()});
    }
}

void AddOperation(const std::string& name, std::function<void(void*, const std::string&)> call) {
    watch->into->operations.push_back({name, std::move(call)});
}

template <>
std::string ReadArgument<std::string>(const std::string& text) {
    return text;
}

template <>
bool ReadArgument<bool>(const std::string& text) {
    // Any other text, "True" included, is false.
    return text == "true" || text == "1";
}

template <>
int ReadArgument<int>(const std::string& text) {
    int number = 0;
    // Text that does not start with a number, or one too large, leaves 0. What follows a number is
    // ignored: "12abc" gives 12.
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

template <>
float ReadArgument<float>(const std::string& text) {
    float number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

}  // namespace fields
