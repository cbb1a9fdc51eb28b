// The precompiled header of the engine: what nearly every screen uses.
#pragma once

#include "engine/basics/Basics.h"
#include "engine/objects/Object.h"
#include "engine/storage/Json.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
