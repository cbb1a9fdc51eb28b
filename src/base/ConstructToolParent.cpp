#include "base/ConstructToolParent.h"

#include "engine/Object.h"

void ConstructToolParent::DestroyNow() { object->DestroyNow(); }
