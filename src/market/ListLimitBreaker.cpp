#include "market/ListLimitBreaker.h"

static const Registered<ListLimitBreaker> registered;
