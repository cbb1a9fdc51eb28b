#include "base/UIInterceptorPanel.h"

static const Registered<UIInterceptorPanel> registered;
