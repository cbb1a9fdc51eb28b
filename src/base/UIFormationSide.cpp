#include "base/UIFormationSide.h"

static const Registered<UIFormationSide> registered;

void UIFormationSide::InitFormationBtns() {}
