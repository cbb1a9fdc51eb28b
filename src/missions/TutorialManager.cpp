#include "missions/TutorialManager.h"

static const Registered<TutorialManager> registered;
