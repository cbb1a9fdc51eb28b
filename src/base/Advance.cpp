/*
 * Changes the stocks at once and keeps the amounts, so that TakeBack can book the exact opposite.
 */
#include "base/Advance.h"

#include "game/GameManager.h"
#include "market/Shopping.h"
#include "net/WWWServer.h"
#include "shared/replies/PlayerReplies.h"

// With 300 food in stock, a price of 500 takes only 300; uranium is taken in full.
Advance Advance::Pay(int64_t food, int64_t iron, int64_t uranium) {
    const NxBasic& stocks = *WWWServer::instance()->nx_basic;
    const Advance paid{-std::min(food, stocks.food_num), -std::min(iron, stocks.iron_num), -uranium};
    GameManager::instance()->AddResUpdate(paid.food, paid.iron, 0, paid.uranium);
    return paid;
}

// The room is checked before the refund is booked.
Advance Advance::Refund(int64_t food, int64_t iron) {
    const bool fits = Shopping::FitsIntoStores(food, iron);
    GameManager::instance()->AddResUpdate(food, iron, 0, 0);
    return {food, iron, 0, !fits};
}

void Advance::TakeBack() const { GameManager::instance()->AddResUpdate(-food, -iron, 0, -uranium); }

void Advance::TellOfRest() const {
    if (restComesByMail) Shopping::TellOfMail();
}
