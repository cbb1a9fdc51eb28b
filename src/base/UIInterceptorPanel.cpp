/*
 * Explicitly instantiates Registered for UIInterceptorPanel, whose members are all defined inline.
 */
#include "base/UIInterceptorPanel.h"

template struct Registered<UIInterceptorPanel>;
