// A change of the player's stocks that is shown before the server has agreed to it.
#pragma once

#include <cstdint>

struct Advance {
    int64_t food = 0, iron = 0, uranium = 0;  // what the stocks gained; below 0 for a payment
    bool restComesByMail = false;             // The stores have no room for all of a refund.

    // Food and iron don't go below 0: what is missing of them was bought with the uranium.
    static Advance Pay(int64_t food, int64_t iron, int64_t uranium);
    static Advance Refund(int64_t food, int64_t iron);
    void TakeBack() const;
    void TellOfRest() const;  // once the server has agreed
};
