// The tree of named, tagged objects that make up the screens. An object has a place and components; what it does and
// how it looks is theirs.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"

class Rect;
enum class Hidden { Skip, Include };  // whether a search also finds what is not shown

class Object final : public Living {
public:
    std::string name;
    std::string tag;

    // An empty object under a parent, or in the active screen when there is none.
    static Ref<Object> Make(std::string name, Ref<Object> parent = {});

    // Acts at the end of the frame.
    void Destroy();
    // Acts at once. References read as empty from here on; the memory goes at the end of the frame, so that an object
    // may end inside its own click handler, routine or clip event.
    void DestroyNow();
    void DestroyChildrenNow();

    // Its own flag, and whether all of its parents have theirs set too.
    bool Active() const { return active; }
    void SetActive(bool on);
    bool Shown() const { return shown; }

    // The order among siblings is the order of drawing (last in front) and of touch.
    Ref<Object> Parent() const { return parent; }
    void SetParent(Ref<Object> newParent, bool keepPlace = true);
    int ChildCount() const { return static_cast<int>(children.size()); }
    Ref<Object> Child(int index) const;
    List<Ref<Object>> Children() const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    bool IsInside(const Object* other) const;  // below it, or itself
    Ref<Object> Root();
    // It outlives changes of screens, as a root of its own.
    void KeepAcrossScreens();

    // Below this object by path ("Panel/btnClose"), the first in tree order by name or tag, hidden ones included.
    Ref<Object> Find(std::string_view path) const;
    Ref<Object> FindByName(std::string_view name) const;
    Ref<Object> FindByTag(std::string_view tag) const;
    // Among all loaded screens: by name or path from a root; by tag. Only shown ones, unless asked otherwise.
    static Ref<Object> FindAnywhere(std::string_view path, Hidden hidden = Hidden::Skip);
    static Ref<Object> FindTagged(std::string_view tag, Hidden hidden = Hidden::Skip);

    // Components by type or base type. Searches go in tree order and begin with this object.
    template <class T>
    Ref<T> Get() const;
    template <class T>
    Ref<T> GetInChildren(Hidden hidden = Hidden::Skip) const;
    template <class T>
    List<Ref<T>> GetAll() const;
    template <class T>
    List<Ref<T>> GetAllInChildren(Hidden hidden = Hidden::Skip) const;
    template <class T>
    Ref<T> GetInParents() const;
    template <class T>
    static Ref<T> FindAnyOf(Hidden hidden = Hidden::Skip);
    template <class T>
    Ref<T> Add() {
        return static_cast<T*>(Add(ComponentKind::Of<T>()));
    }
    Component* Add(const ComponentKind& kind);

    // The place, relative to the parent and in the world. Objects on canvases have a Rect; their place follows from it,
    // and setting the place moves the Rect. Turns are degrees about x, y and z.
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    Vec3 LocalAngles() const;
    void SetLocalAngles(Vec3 degrees);
    Quat LocalTurn() const { return turn; }
    Vec3 LocalScale() const { return scale; }
    void SetLocalScale(Vec3 newScale) { scale = newScale; }
    void SetLocalScale(float all) { scale = Vec3(all); }
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Quat Turn() const;
    void SetTurn(Quat turn);
    Vec3 Angles() const;
    void SetAngles(Vec3 degrees);
    Vec3 WorldScale() const;
    // Moves along its own axes, and turns about them.
    void MoveBy(Vec3 own);
    void TurnBy(Vec3 degrees);
    Vec3 ToWorld(Vec3 local) const;
    Vec3 ToLocal(Vec3 world) const;
    Mat4 LocalMatrix() const;
    Mat4 WorldMatrix() const;

    // The rectangle of an object on a canvas; null for others.
    Rect* rect = nullptr;

    // For the engine's own walks; game code asks Parent(), Children() and GetAll().
    const Object* RawParent() const { return parent; }
    const std::vector<std::unique_ptr<Object>>& RawChildren() const { return children; }
    const std::vector<std::unique_ptr<Component>>& RawComponents() const { return components; }

private:
    friend class World;
    Object() = default;
    static const Object* FindPath(const Object& from, std::string_view path, Hidden hidden);
    template <class T, class Visit>
    static bool Walk(const Object& from, Hidden hidden, Visit&& visit);

    Object* parent = nullptr;
    std::vector<std::unique_ptr<Object>> children;
    std::vector<std::unique_ptr<Component>> components;
    bool active = true, shown = false;
    bool asleep = false;  // never shown, with all below: the root of a prototype, or on its way out
    Vec3 position{0}, scale{1};
    Quat turn{1, 0, 0, 0};
};

template <class T>
Ref<T> Object::Get() const {
    for (const auto& component : components)
        if (auto* found = As<T>(component.get())) return found;
    return {};
}

template <class T>
List<Ref<T>> Object::GetAll() const {
    List<Ref<T>> all;
    for (const auto& component : components)
        if (auto* found = As<T>(component.get())) all.push_back(found);
    return all;
}

// Visits the matching components in tree order until a visit says true.
template <class T, class Visit>
bool Object::Walk(const Object& from, Hidden hidden, Visit&& visit) {
    if (hidden == Hidden::Skip && !from.shown) return false;
    for (const auto& component : from.components)
        if (auto* found = As<T>(component.get()); found && visit(found)) return true;
    for (const auto& child : from.children)
        if (Walk<T>(*child, hidden, visit)) return true;
    return false;
}

template <class T>
Ref<T> Object::GetInChildren(Hidden hidden) const {
    Ref<T> first;
    Walk<T>(*this, hidden, [&](T* found) { return first = found, true; });
    return first;
}

template <class T>
List<Ref<T>> Object::GetAllInChildren(Hidden hidden) const {
    List<Ref<T>> all;
    Walk<T>(*this, hidden, [&](T* found) {
        all.push_back(found);
        return false;
    });
    return all;
}

template <class T>
Ref<T> Object::GetInParents() const {
    for (const Object* from = this; from; from = from->parent)
        if (Ref<T> found = from->Get<T>()) return found;
    return {};
}

// The roots of all loaded screens, those kept across screens included, in the order of loading.
const std::vector<Object*>& WorldRoots();

template <class T>
Ref<T> Object::FindAnyOf(Hidden hidden) {
    for (Object* root : WorldRoots())
        if (Ref<T> found = root->GetInChildren<T>(hidden)) return found;
    return {};
}
