/*
 * Explicitly instantiates Registered for UIFormationSide and defines its InitFormationBtns.
 */
#include "base/UIFormationSide.h"

template struct Registered<UIFormationSide>;

void UIFormationSide::InitFormationBtns() {}
