// The precompiled header of the game: the engine, and the records and tables that nearly every source reads.
#pragma once

#include "engine/Engine.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "shared/Records.h"
#include "shared/tables/GeneralLUTParts.h"
