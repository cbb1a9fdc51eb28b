// Shops, items and the hold: bought, mixed, sold and extended.
#pragma once

#include "net/Requests.h"

class ShopRequests : protected Requests {
public:
};
