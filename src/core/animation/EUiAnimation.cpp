/*
 * Turns a clip's enumerator into the name that PanelClips writes.
 */
#include "core/animation/EUiAnimation.h"

#include "engine/basics/EnumName.h"

const char* NameOf(EUiAnimation clip) { return EnumName(clip); }
