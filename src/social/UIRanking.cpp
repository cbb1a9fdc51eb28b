/*
 * Instantiates the registration template for UIRanking and defines nothing else.
 */
#include "social/UIRanking.h"

template struct Registered<UIRanking>;
