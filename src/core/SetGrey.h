// Takes the colour out of all pictures and texts below an object, or gives it back.
#pragma once

#include "engine/objects/Object.h"
#include "engine/widgets/Graphic.h"

inline void SetGrey(const Object& object, bool grey) {
    for (const Ref<Graphic>& graphic : object.GetAllInChildren<Graphic>(Hidden::Include)) graphic->grey = grey;
}
