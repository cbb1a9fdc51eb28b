// The player's stocks: what actions cost, what comes in, and what fits.
#pragma once

#include "server/Captain.h"
#include "server/Script.h"
#include "shared/Prices.h"

// Takes a price or refuses. `buy` covers missing food and iron with uranium, at the price that the game showed.
void Pay(Captain& captain, const Prices::Amounts& price, bool buy = false);
void PayUranium(Captain& captain, int64_t uranium);
// Takes an amount of the resource that tables name by number: 1 food, 2 iron, 3 core, 4 uranium.
void PayIn(Captain& captain, int resource, int64_t amount);

// The command centre holds only so much food and iron; after a harvest a stock may still be above that.
// Spoils: what does not fit is lost. Returns what came in.
Prices::Amounts Store(Captain& captain, const Prices::Amounts& goods);
// Food and iron from a factory: all of it comes in, also above the limit. Only a store that is full already may refuse.
enum class WhenFull { Lose, Keep };
void StoreHarvest(Captain& captain, const Prices::Amounts& goods, WhenFull whenFull);
// Refunds, and what was earned by an advert: what does not fit waits in a mail with this title.
void StoreOrSend(Captain& captain, const Prices::Amounts& goods, const std::string& title = "STRKEY#MAIL#REFUND");
// Gifts and purchases: the same, but they can wait, so this refuses as long as none of it finds room.
void Give(Captain& captain, const Prices::Amounts& gift, const std::string& title = "STRKEY#WANTED#REWARD");
bool FindsRoom(const Captain& captain, const Prices::Amounts& goods);  // at least some of it
// The same for an amount of the resource that tables name by number.
Prices::Amounts AmountIn(int resource, int64_t amount);

// A reply with the player's new stocks.
template <class Reply>
Reply Totals(const Captain& captain, Reply reply = {}) {
    reply.food_num = captain.stocks.food;
    reply.iron_num = captain.stocks.iron;
    reply.core_num = captain.stocks.core;
    reply.uranium_num = captain.stocks.uranium;
    return reply;
}
