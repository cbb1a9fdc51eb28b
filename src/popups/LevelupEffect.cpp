/*
 * Switches the object off after the closing clip; the opening clip's end changes nothing.
 */
#include "popups/LevelupEffect.h"

#include "engine/Object.h"

void LevelupEffect::EndOpenAnimation() {}

void LevelupEffect::EndCloseAnimation() { object->SetActive(false); }
