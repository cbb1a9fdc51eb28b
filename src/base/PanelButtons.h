// What the main buttons of the construction ship's panels have in common.
#pragma once

#include "core/player/PublicFunc.h"

class Button;

// Lets the button work or not, and gives it the plate that says so.
void SetUsable(const Ref<Button>& button, bool usable);

// For a shortage that a package of the black market would end: the button opens that offer. Without a package that
// can still be bought it does not work.
void BindToOffer(const Ref<Button>& button, EBMPop shortage, int needed);
