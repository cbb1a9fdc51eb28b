/*
 * Makes one lasting instance of a prefab; Provide can be called again, as it looks for the
 * instance first, hidden ones included.
 */
#include "boot/DontDestroyObject.h"

#include "engine/basics/Format.h"
#include "engine/templates/Templates.h"

template struct Registered<DontDestroyObject>;

static constexpr const char* kName = "DontDestroyObject";

void DontDestroyObject::Provide() {
    if (Object::FindAnywhere(kName, Hidden::Include)) return;
    // The search above goes by this name, so it has to be set here.
    Instantiate(Concat("Prefabs/", kName))->name = kName;
}

void DontDestroyObject::OnStart() { object->KeepAcrossScreens(); }
