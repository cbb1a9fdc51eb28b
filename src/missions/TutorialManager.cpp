/*
 * Instantiates the registration of the tutorial's manager, whose methods have empty bodies in the
 * header.
 */
#include "missions/TutorialManager.h"

template struct Registered<TutorialManager>;
