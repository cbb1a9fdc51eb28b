/*
 * Ties components to World and Routines and keeps the table that leads from a class name to its
 * kind. For each kind the C++ runtime's type information is walked once, giving the names and
 * offsets of its bases. With these BindComponent can fill a reference to a class that it knows
 * only by name.
 */
#include "engine/objects/Component.h"

#include <cstdlib>

#include <cxxabi.h>

#include "engine/objects/Object.h"
#include "engine/objects/Routines.h"
#include "engine/objects/World.h"

Component::~Component() {
    // Only prototypes get here with anything left; their components never ran.
    if (routines || hasCalls) Routines::Forget(*this);
}

void Component::SetEnabled(bool on) {
    if (enabled == on) return;
    enabled = on;
    // Before Object::Add has set the object, only the flag changes.
    if (object) World::Settle(*this);
}

bool Component::Shown() const { return enabled && ObjectShown(); }

bool Component::ObjectShown() const { return object && object->Shown(); }

bool Component::CallOperation(const std::string& name, const std::string& argument) {
    const Operation* operation = kind->info().FindOperation(name);
    if (!operation) return false;
    // The cast to void* gives the start of the complete component, wherever its Component part
    // lies.
    operation->call(dynamic_cast<void*>(this), argument);
    return true;
}

static std::map<std::string, const ComponentKind*, std::less<>>& Kinds() {
    // Made on first use, because classes register while the program's statics are still being set
    // up, in no fixed order between sources.
    static std::map<std::string, const ComponentKind*, std::less<>> kinds;
    return kinds;
}

void ComponentKind::Register(const ComponentKind& kind) { Kinds()[kind.name] = &kind; }

const ComponentKind* ComponentKind::Find(const std::string& name) {
    const auto found = Kinds().find(name);
    return found == Kinds().end() ? nullptr : found->second;
}

// constinit makes it 0 before any other static is set up, as kinds take their numbers that early.
static constinit size_t kindCount = 0;

size_t ComponentKind::TakeNumber() { return kindCount++; }

size_t ComponentKind::Count() { return kindCount; }

// As TypeName writes it: without scopes.
static std::string PlainName(const std::type_info& type) {
    // The text comes from malloc and is null on failure, in which case the raw name serves; free
    // accepts both.
    char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = text ? text : type.name();
    std::free(text);
    if (const size_t scope = name.rfind("::"); scope != std::string::npos) name.erase(0, scope + 2);
    return name;
}

// Goes depth first and adds up offsets: a base at 16 inside a base at 8 is listed at 24. A single
// plain base shares the start of its class. Virtual bases are left out, since their place isn't
// fixed by the class alone.
static void AddBases(const std::type_info& type, std::ptrdiff_t offset, std::vector<ComponentKind::Base>& bases) {
    bases.push_back({PlainName(type), offset});
    if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type)) {
        AddBases(*single->__base_type, offset, bases);
    } else if (auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
        for (unsigned i = 0; i < several->__base_count; ++i) {
            const abi::__base_class_type_info& base = several->__base_info[i];
            if (!base.__is_virtual_p()) AddBases(*base.__base_type, offset + base.__offset(), bases);
        }
    }
}

std::vector<ComponentKind::Base> ComponentKind::BasesOf(const std::type_info& type) {
    std::vector<Base> bases;
    AddBases(type, 0, bases);
    return bases;
}

const ComponentKind::Base* ComponentKind::FindBase(std::string_view className) const {
    // The class itself comes first in the list, at offset 0.
    for (const Base& base : bases)
        if (base.name == className) return &base;
    return nullptr;
}

namespace fields {

void BindObject(AnyRef& reference, Object& target) { reference = AnyRef(&target, &target); }

bool BindComponent(AnyRef& reference, Object& target, std::string_view className) {
    // The first component that is of the class, or derives from it, wins.
    for (const auto& component : target.RawComponents()) {
        const ComponentKind::Base* base = component->Kind().FindBase(className);
        if (!base) continue;
        reference = AnyRef(static_cast<char*>(dynamic_cast<void*>(component.get())) + base->offset, component.get());
        return true;
    }
    return false;
}

}  // namespace fields
