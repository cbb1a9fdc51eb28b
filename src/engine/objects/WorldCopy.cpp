/*
 * Copies a tree of objects in two passes. The first makes the new objects and components and notes
 * each beside its original. The second fills the components' fields by a plan kept with their
 * kind, and turns references within the original tree to the copies. Only then does the tree get
 * its parent and screen. The notes are shared by the whole file and cleared at the start of a
 * copy, so one copy has to finish its second pass before another starts.
 */
#include <cstring>

#include "engine/objects/Rect.h"
#include "engine/objects/Screens.h"
#include "engine/objects/World.h"

// How the fields of one class are copied: runs of plain bytes at once, the others one by one.
struct CopyPlan {
    struct Run {
        size_t offset, size;
    };
    struct Whole {
        size_t offset;
        const FieldType* type;
        bool refers;
    };
    std::vector<Run> runs;
    std::vector<Whole> wholes;
};

namespace {

struct Pair {
    const Living* from;
    Living* to;
};
// Of the copy that is being made; each original knows its place in the first.
std::vector<Pair> pairs;
std::vector<std::pair<const Component*, Component*>> components;

// Whether references stand in it that a copy has to turn to its own objects.
bool Refers(const FieldType& type) {
    using Kind = FieldType::Kind;
    if (type.kind == Kind::Reference) return true;
    if (type.kind == Kind::List || type.kind == Kind::Map) return Refers(*type.element);
    if (type.kind != Kind::Record || type.reset) return false;  // shared records stay the same ones
    const auto& fields = type.record().fields;
    return std::any_of(fields.begin(), fields.end(), [](const Field& field) { return Refers(*field.type); });
}

const CopyPlan& PlanOf(const ComponentKind& kind) {
    if (kind.copyPlan) return *kind.copyPlan;
    auto* plan = new CopyPlan;
    for (const Field& field : kind.info().fields) {
        const FieldType& type = *field.type;
        // Plain fields that hold references go here too, because Redirect needs their type. A
        // field that is neither plain nor assignable is left as make() set it.
        if (!type.plain || Refers(type)) {
            if (type.assign) plan->wholes.push_back({field.offset, &type, Refers(type)});
        } else if (!plan->runs.empty() && plan->runs.back().offset + plan->runs.back().size == field.offset) {
            // With a run of offset 8 and size 4, a field at 12 of size 4 makes it 8 bytes long; a
            // gap starts a new run.
            plan->runs.back().size += type.size;
        } else {
            plan->runs.push_back({field.offset, type.size});
        }
    }
    kind.copyPlan = plan;
    return *plan;
}

}  // namespace

void World::NoteCopy(const Living& from, Living& to) {
    from.copyPlace = static_cast<uint32_t>(pairs.size());
    pairs.push_back({&from, &to});
}

std::unique_ptr<Object> World::CopyTree(const Object& from) {
    std::unique_ptr<Object> to(new Object);
    to->name = from.name;
    to->tag = from.tag;
    to->active = from.active;
    to->position = from.position;
    to->scale = from.scale;
    to->turn = from.turn;
    NoteCopy(from, *to);
    to->components.reserve(from.components.size());
    for (const auto& original : from.components) {
        Component* copy = original->kind->make();
        to->components.emplace_back(copy);
        copy->kind = original->kind;
        copy->object = to.get();
        copy->enabled = original->enabled;
        // The rect must be the new object's own component, not the original's.
        if (original.get() == from.rect) to->rect = static_cast<Rect*>(copy);
        NoteCopy(*original, *copy);
        components.emplace_back(original.get(), copy);
    }
    to->children.reserve(from.children.size());
    for (const auto& child : from.children) {
        to->children.push_back(CopyTree(*child));
        to->children.back()->parent = to.get();
    }
    return to;
}

// Turns references to what was copied too to the copies.
void World::Redirect(void* value, const FieldType& type) {
    using Kind = FieldType::Kind;
    if (type.kind == Kind::Reference) {
        AnyRef& reference = *static_cast<AnyRef*>(value);
        const Living* from = reference.life.Who();
        // A place may be left from an earlier copy, so the pair there must name the same original.
        // References that are empty or lead out of the tree stay as they are.
        if (!from || from->copyPlace >= pairs.size() || pairs[from->copyPlace].from != from) return;
        Living* to = pairs[from->copyPlace].to;
        // The target may lie some bytes into its owner, so the same distance is kept in the copy.
        const auto inside = static_cast<const char*>(reference.target) - reinterpret_cast<const char*>(from);
        reference = AnyRef(reinterpret_cast<char*>(to) + inside, to);
    } else if (type.kind == Kind::List) {
        for (size_t i = 0; i < type.count(value); ++i) Redirect(type.at(value, i), *type.element);
    } else if (type.kind == Kind::Map) {
        type.walk(value,
                  [&](const std::string&, const void* entry) { Redirect(const_cast<void*>(entry), *type.element); });
    } else if (type.kind == Kind::Record) {
        for (const Field& field : type.record().fields)
            if (Refers(*field.type)) Redirect(field.In(value), *field.type);
    }
}

std::unique_ptr<Object> World::CopyAll(const Object& from) {
    pairs.clear();
    components.clear();
    std::unique_ptr<Object> copy = CopyTree(from);
    // Waits until the whole tree is made, since a component may refer to an object that comes
    // later in it.
    for (const auto& [component, twin] : components) {
        const CopyPlan& plan = PlanOf(*component->kind);
        // The cast to void gives the start of the complete object, from which the plan's offsets
        // count.
        const char* old = static_cast<const char*>(dynamic_cast<const void*>(component));
        char* made = static_cast<char*>(dynamic_cast<void*>(twin));
        for (const auto& run : plan.runs) std::memcpy(made + run.offset, old + run.offset, run.size);
        for (const auto& whole : plan.wholes) {
            whole.type->assign(made + whole.offset, old + whole.offset);
            // The assignment brings the original's references along, so they are redirected after
            // it.
            if (whole.refers) Redirect(made + whole.offset, *whole.type);
        }
    }
    return copy;
}

Object* World::Copy(const Object& original, Object* parent, const std::string& screen) {
    std::unique_ptr<Object> made = CopyAll(original);
    // Taken before the move, which leaves made empty.
    Object* copy = made.get();
    Adopt(std::move(made), parent, screen);
    ShownChanged(*copy);
    return copy;
}

Object* World::Copy(const Object& original, Object* parent) { return Copy(original, parent, Screens::Active()); }

void World::AddScreen(const Object& pattern, const std::string& name) { Copy(pattern, nullptr, name); }
