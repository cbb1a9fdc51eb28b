/*
 * Accepts a mask picture and does nothing with it.
 */
#include "market/SubUIBPPick.h"

void SubUIBPPick::ShowMask(const Sprite*) {}
