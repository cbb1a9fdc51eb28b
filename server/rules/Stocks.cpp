/*
 * Moves food, iron, core and uranium into and out of a captain's stocks. Payments check a stock
 * before they lower it and count on Refuse not to return. Income goes through Store, which reports
 * what fitted; StoreOrSend mails the rest, and Give first makes sure that something fits. Only
 * food and iron have limits, which come from the command centre's level.
 */
#include "server/rules/Stocks.h"

#include "server/rules/Ship.h"
#include "server/rules/Time.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"

void PayUranium(Captain& captain, int64_t uranium) {
    if (captain.stocks.uranium < uranium) Refuse(0, Why::NoUranium);
    captain.stocks.uranium -= uranium;
}

// Core can't be replaced by uranium. With `buy`, a cost of 800 food against a stock of 500 empties
// the stock and adds the uranium for the missing 300 to the bill.
void Pay(Captain& captain, const Prices::Amounts& price, bool buy) {
    Stocks& stocks = captain.stocks;
    if (stocks.core < price.core) Refuse(0, Why::NoResources);
    int64_t uranium = price.uranium;
    // Each shortage is converted by itself, not the sum of both.
    for (const auto& [stock, cost] : {std::pair(&stocks.food, price.food), std::pair(&stocks.iron, price.iron)}) {
        const int64_t missing = cost - *stock;
        if (missing > 0 && !buy) Refuse(0, Why::NoResources);
        if (missing > 0) uranium += Prices::UraniumFromRes(missing);
        *stock = std::max<int64_t>(0, *stock - cost);
    }
    stocks.core -= price.core;
    // The price's own uranium and that for the shortages are charged as one sum, so she needs
    // enough for both together.
    PayUranium(captain, uranium);
}

// The resource's number is the index, with nothing at 0. Numbers outside 1 to 4 give null, which
// PayIn turns into a refusal.
static int64_t* StockOf(Captain& captain, int resource) {
    const std::array<int64_t*, 5> stocks = {nullptr, &captain.stocks.food, &captain.stocks.iron, &captain.stocks.core,
                                            &captain.stocks.uranium};
    return resource > 0 && resource < 5 ? stocks[static_cast<size_t>(resource)] : nullptr;
}

void PayIn(Captain& captain, int resource, int64_t amount) {
    int64_t* stock = StockOf(captain, resource);
    if (!stock || *stock < amount) Refuse(0, resource == 4 ? Why::NoUranium : Why::NoResources);
    *stock -= amount;
}

// Any level below 1 is looked up as 1, so there are limits even without a command centre.
static Shared<LUTCCParts> StoresOf(const Captain& captain) {
    return Numbers().GetLUTCCParts(Comandcenter, std::max(1, CentreLevel(captain)));
}

Prices::Amounts Store(Captain& captain, const Prices::Amounts& goods) {
    const auto centre = StoresOf(captain);
    const auto in = [](int64_t& stock, int64_t amount, int64_t limit) {
        const int64_t fits = Rules::Stored(stock, amount, limit);
        stock += fits;
        return fits;
    };
    // These two come in whole, and are returned whole, so a caller who subtracts the result from
    // the goods finds no rest of them.
    captain.stocks.core += goods.core;
    captain.stocks.uranium += goods.uranium;
    return {in(captain.stocks.food, goods.food, centre->max_food_num),
            in(captain.stocks.iron, goods.iron, centre->max_iron_num), goods.core, goods.uranium};
}

void StoreHarvest(Captain& captain, const Prices::Amounts& goods, WhenFull whenFull) {
    const auto centre = StoresOf(captain);
    // Core and uranium among the goods are ignored here.
    const auto in = [whenFull](int64_t& stock, int64_t amount, int64_t limit) {
        stock += whenFull == WhenFull::Keep ? amount : Rules::StoredHarvest(stock, amount, limit);
    };
    in(captain.stocks.food, goods.food, centre->max_food_num);
    in(captain.stocks.iron, goods.iron, centre->max_iron_num);
}

// One mail gathers as much as a whole store can take in.
void StoreOrSend(Captain& captain, const Prices::Amounts& goods, const std::string& title) {
    // Besides telling the player why the mail came, this text helps to find an earlier mail to add
    // to.
    const std::string reason = "STRKEY#ERR#RESFULL";
    const Prices::Amounts stored = Store(captain, goods);
    const int64_t food = goods.food - stored.food, iron = goods.iron - stored.iron;
    if (food + iron == 0) return;
    const auto centre = StoresOf(captain);
    // If a store takes 1000 and a waiting mail holds 700 food, 200 more join it, but 400 go into a
    // new one.
    const auto hasRoom = [&](const Mail& mail) {
        return Waits(mail, captain) && mail.title == title && mail.msg == reason &&
               mail.food_num + food <= centre->max_food_num && mail.iron_num + iron <= centre->max_iron_num;
    };
    const auto found = std::ranges::find_if(captain.mails, hasRoom);
    // A new mail takes the whole rest, even if that is more than one store holds.
    Mail& mail = found == captain.mails.end() ? SendPermanentMail(captain, title, reason) : *found;
    mail.food_num += food;
    mail.iron_num += iron;
}

bool FindsRoom(const Captain& captain, const Prices::Amounts& goods) {
    const auto centre = StoresOf(captain);
    // An empty gift counts as finding room; otherwise Give would refuse it for ever.
    return goods.core + goods.uranium > 0 || goods.food + goods.iron == 0 ||
           Rules::Stored(captain.stocks.food, goods.food, centre->max_food_num) > 0 ||
           Rules::Stored(captain.stocks.iron, goods.iron, centre->max_iron_num) > 0;
}

// The tutorial can't go on without its gifts, and has no mail yet.
void Give(Captain& captain, const Prices::Amounts& gift, const std::string& title) {
    // Any value but -1 means that the tutorial still runs. What doesn't fit is then lost instead
    // of refused.
    if (captain.tutorial != -1) {
        Store(captain, gift);
        return;
    }
    if (!FindsRoom(captain, gift)) Refuse(0, Why::StoresFull);
    StoreOrSend(captain, gift, title);
}

// Other than PayIn, this doesn't refuse an unknown resource: no field is set.
Prices::Amounts AmountIn(int resource, int64_t amount) {
    Prices::Amounts amounts;
    const std::array<int64_t*, 5> fields = {nullptr, &amounts.food, &amounts.iron, &amounts.core, &amounts.uranium};
    if (resource > 0 && resource < 5) *fields[static_cast<size_t>(resource)] = amount;
    return amounts;
}
