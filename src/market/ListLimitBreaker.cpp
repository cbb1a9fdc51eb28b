/*
 * Registers the badge, whose one method in the header swaps the picture.
 */
#include "market/ListLimitBreaker.h"

template struct Registered<ListLimitBreaker>;
