// The space behind everything.
#pragma once

#include "engine/Component.h"

class SkyBoxMovement : public Component {};
