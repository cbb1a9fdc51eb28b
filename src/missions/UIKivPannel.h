// Events, attendance and time rewards, presented by Kiv.
#pragma once

#include "core/UIBase.h"

class UIKivPannel : public UIBase {};
