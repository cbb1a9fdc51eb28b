// Has no work of its own: PublicFunc talks to the advert networks.
#pragma once

#include "engine/objects/Component.h"

class ADSManager : public Component {};
