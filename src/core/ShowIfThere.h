// Showing and hiding what a layout may leave out, or what may be gone by now.
#pragma once

#include "engine/objects/Object.h"

// Takes an object, or a component for its object.
template <class T>
void ShowIfThere(const Ref<T>& thing, bool shown) {
    if (!thing) return;
    if constexpr (std::is_same_v<T, Object>) thing->SetActive(shown);
    else thing->object->SetActive(shown);
}
