#include "base/ConstructToolParent.h"

#include "engine/drawing/Particles.h"
#include "engine/objects/Object.h"

static const Registered<ConstructToolParent> registered;

void ConstructToolParent::DestroyNow() { object->DestroyNow(); }

List<Ref<ParticleSystem>> ConstructToolParent::GetEffect() {
    return object->GetAllInChildren<ParticleSystem>(Hidden::Include);
}
