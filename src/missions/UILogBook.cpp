#include "missions/UILogBook.h"

static const Registered<UILogBook> registered;
