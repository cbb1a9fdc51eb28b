#include "social/UIRanking.h"

static const Registered<UIRanking> registered;
