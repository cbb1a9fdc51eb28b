// The construction ship: parts to build, repairs and paint.
#pragma once

#include "core/UIBase.h"

class UIConstructionPanel : public UIBase {};
