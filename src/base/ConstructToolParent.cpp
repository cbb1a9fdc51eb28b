/*
 * Ends a tool holder by destroying its whole object, and gathers the particle systems below it,
 * hidden ones included.
 */
#include "base/ConstructToolParent.h"

#include "engine/drawing/Particles.h"
#include "engine/objects/Object.h"

template struct Registered<ConstructToolParent>;

// The component goes with its object, so don't use it afterwards.
void ConstructToolParent::DestroyNow() { object->DestroyNow(); }

List<Ref<ParticleSystem>> ConstructToolParent::GetEffect() {
    return object->GetAllInChildren<ParticleSystem>(Hidden::Include);
}

void ConstructToolParent::ShowTool(Ref<Object>, bool, bool) {}

void ConstructToolParent::CloseTool(bool) { DestroyNow(); }

void ConstructToolParent::ChangeParentToWorld() {}

void ConstructToolParent::ResetConstructTool() {}
