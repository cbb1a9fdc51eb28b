/*
 * Searches the object tree depth first, by path, name or tag. FindPath matches one direct child
 * for each part of a path, while FindBelow tests objects at any depth and FindInRoots does so for
 * all roots, in their order. Skipping a hidden object skips all below it too, which loses nothing,
 * since an object is shown only if its parent is.
 */
#include "engine/objects/Object.h"

// Tries every object of a name, since siblings may share it.
const Object* Object::FindPath(const Object& from, std::string_view path, Hidden hidden) {
    const size_t slash = path.find('/');
    // Without a slash this is the whole path; "Panel/btnClose" gives "Panel" here and leaves
    // "btnClose" for the next level.
    const std::string_view first = path.substr(0, slash);
    for (const auto& child : from.children) {
        if (child->name != first || (hidden == Hidden::Skip && !child->Shown())) continue;
        if (slash == path.npos) return child.get();
        if (const Object* found = FindPath(*child, path.substr(slash + 1), hidden)) return found;
    }
    return nullptr;
}

Ref<Object> Object::Find(std::string_view path) const {
    return const_cast<Object*>(FindPath(*this, path, Hidden::Include));
}

// The first in tree order below `from` that passes, or null.
template <class Test>
static Object* FindBelow(const Object& from, Hidden hidden, const Test& passes) {
    for (const auto& child : from.RawChildren()) {
        if (hidden == Hidden::Skip && !child->Shown()) continue;
        // An object comes before its own children, and those before its next sibling; the starting
        // object itself is not tested.
        if (passes(*child)) return child.get();
        if (Object* found = FindBelow(*child, hidden, passes)) return found;
    }
    return nullptr;
}

template <class Test>
static Object* FindInRoots(Hidden hidden, const Test& passes) {
    for (Object* root : WorldRoots()) {
        if (hidden == Hidden::Skip && !root->Shown()) continue;
        if (passes(*root)) return root;
        if (Object* found = FindBelow(*root, hidden, passes)) return found;
    }
    return nullptr;
}

Ref<Object> Object::FindByName(std::string_view wanted) const {
    return FindBelow(*this, Hidden::Include, [&](const Object& object) { return object.name == wanted; });
}

Ref<Object> Object::FindByTag(std::string_view wanted) const {
    return FindBelow(*this, Hidden::Include, [&](const Object& object) { return object.tag == wanted; });
}

Ref<Object> Object::FindAnywhere(std::string_view path, Hidden hidden) {
    const size_t slash = path.find('/');
    // A plain name may match at any depth, not just a root.
    if (slash == path.npos) return FindInRoots(hidden, [&](const Object& object) { return object.name == path; });
    const std::string_view first = path.substr(0, slash), rest = path.substr(slash + 1);
    const Object* end = nullptr;
    // The search returns where the path starts, so the test stores where it ends. When the rest is
    // not found below one match, the test fails and the search goes on to the next object of that
    // name.
    FindInRoots(hidden,
                [&](const Object& object) { return object.name == first && (end = FindPath(object, rest, hidden)); });
    return const_cast<Object*>(end);
}

Ref<Object> Object::FindTagged(std::string_view tag, Hidden hidden) {
    return FindInRoots(hidden, [&](const Object& object) { return object.tag == tag; });
}
