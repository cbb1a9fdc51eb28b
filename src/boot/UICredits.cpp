/*
 * Holds the panel's static registration; the class itself needs no more.
 */
#include "boot/UICredits.h"

static const Registered<UICredits> registered;
