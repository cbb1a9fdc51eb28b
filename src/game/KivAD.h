// Kiv's vehicle, which hovers over the home screen.
#pragma once

#include "engine/Component.h"

class KivAD : public Component {};
