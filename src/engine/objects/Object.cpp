/*
 * Implements an object as a node of a tree in which parents own their children and objects without
 * a parent stand among the world's roots. Questions are answered here by walking the pointers,
 * while changes to the tree go through World. SetActive and Add first bring the object's own state
 * up to date and only then tell World.
 */
#include "engine/objects/Object.h"

#include "engine/objects/Rect.h"
#include "engine/objects/Screens.h"
#include "engine/objects/World.h"

Ref<Object> Object::Make(std::string name, Ref<Object> parent) {
    auto made = std::unique_ptr<Object>(new Object);
    Object* object = made.get();
    object->name = std::move(name);
    // Below an object with a Rect a new one gets its own before it joins the tree.
    if (parent && parent->rect) object->Add<Rect>();
    World::Adopt(std::move(made), World::Lasting(parent, object->name), Screens::Active());
    World::ShownChanged(*object);
    return object;
}

void Object::Destroy() { World::Destroy(*this); }

void Object::DestroyNow() { World::DestroyNow(*this); }

void Object::DestroyChildrenNow() {
    // Children() returns a copy, so the loop survives the changes that destruction makes to the
    // real list. The test passes over a child that went with an earlier one.
    for (const Ref<Object>& child : Children())
        if (child) child->DestroyNow();
}

void Object::SetActive(bool on) {
    if (active == on) return;
    active = on;
    World::ShownChanged(*this);
}

// A negative index becomes a huge one in the cast, so at() throws for it as well.
Ref<Object> Object::Child(int index) const { return children.at(static_cast<size_t>(index)).get(); }

List<Ref<Object>> Object::Children() const {
    List<Ref<Object>> all;
    all.reserve(children.size());
    for (const auto& child : children) all.push_back(child.get());
    return all;
}

int Object::SiblingIndex() const {
    if (!parent) {
        const auto& roots = WorldRoots();
        return static_cast<int>(std::find(roots.begin(), roots.end(), this) - roots.begin());
    }
    const auto place = std::find_if(parent->children.begin(), parent->children.end(),
                                    [this](const auto& child) { return child.get() == this; });
    return static_cast<int>(place - parent->children.begin());
}

void Object::SetSiblingIndex(int index) { World::MoveAmongSiblings(*this, index); }

void Object::SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }

// An object counts as inside itself, which SetParent relies on; null gives false.
bool Object::IsInside(const Object* other) const {
    for (const Object* from = this; from; from = from->parent)
        if (from == other) return true;
    return false;
}

Ref<Object> Object::Root() {
    Object* root = this;
    while (root->parent) root = root->parent;
    return root;
}

void Object::KeepAcrossScreens() { World::Keep(*this); }

void Object::SetParent(Ref<Object> newParent, bool keepPlace) {
    Object* above = World::Lasting(newParent, name);
    if (above == parent) return;
    if (above && above->IsInside(this)) throw std::logic_error("an object can't go below itself: " + name);
    // Read before the move, because afterwards the world values would come from the new parent.
    const Vec3 place = keepPlace ? Position() : LocalPosition();
    const Quat oldTurn = keepPlace ? Turn() : turn;
    const Vec3 oldScale = keepPlace ? WorldScale() : scale;
    World::Move(*this, above);
    if (!keepPlace) return;
    SetTurn(oldTurn);
    const Vec3 around = parent ? parent->WorldScale() : Vec3(1);
    // The world scale is divided by the parent's: 3 under a parent of 2 becomes 1.5. Under a
    // parent scale of 0 no value could restore it, so the old number is kept.
    for (int axis = 0; axis < 3; ++axis)
        scale[axis] = around[axis] == 0 ? oldScale[axis] : oldScale[axis] / around[axis];
    SetPosition(place);
}

Component* Object::Add(const ComponentKind& kind) {
    // The Rect goes in first, so a component on the canvas finds it in place.
    if (kind.onCanvas && !rect) Add<Rect>();
    std::unique_ptr<Component> made(kind.make());
    Component* component = made.get();
    component->kind = &kind;
    component->object = this;
    if (auto* newRect = dynamic_cast<Rect*>(component)) {
        // The Rect takes over the place that the object had until now.
        newRect->at = position;
        newRect->depth = position.z;
        rect = newRect;
    }
    components.push_back(std::move(made));
    // Comes last, when the component knows its kind and object and stands in the list. The pointer
    // stays good if the list grows, since the list holds only pointers.
    World::Settle(*component);
    return component;
}
