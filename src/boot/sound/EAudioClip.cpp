/*
 * Gives the name of a clip value, by which clips are loaded and compared.
 */
#include "boot/sound/EAudioClip.h"

#include "engine/basics/EnumName.h"

const char* NameOf(EAudioClip clip) { return EnumName(clip); }
