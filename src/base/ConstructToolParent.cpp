#include "base/ConstructToolParent.h"

#include "engine/Object.h"
#include "engine/Particles.h"

static const Registered<ConstructToolParent> registered;

void ConstructToolParent::DestroyNow() { object->DestroyNow(); }

List<Ref<ParticleSystem>> ConstructToolParent::GetEffect() {
    return object->GetAllInChildren<ParticleSystem>(Hidden::Include);
}
