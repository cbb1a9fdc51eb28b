// The map of the present sector.
#pragma once

#include "core/UIBase.h"

class UISector : public UIBase {};
