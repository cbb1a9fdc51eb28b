// What the shops offer and what comes of buying, mixing and selling.
#pragma once

#include <string>

// One package as the shop shows it.
struct PackageShopItem {
    int index = 0;
    std::string pid, price;  // the store's product, and its price as text
    int is_dc = 0;
    std::string dt_dc_event_end;
    std::string title, description;  // text keys
    int maxcount = 0, count = 0;     // how many may be bought, 0: any number; how many were
    bool GetAbleBuy() const { return count < maxcount; }
};
