/*
 * Gives a clip's enumerator as text by way of EnumName.
 */
#include "shared/parts/EAudioClip.h"

#include "engine/basics/EnumName.h"

const char* NameOf(EAudioClip clip) { return EnumName(clip); }
