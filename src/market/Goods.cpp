/*
 * Finds the stock, name and description behind an item number, taking the four resources from
 * fixed keys and the player's record, and the rest from the item table.
 */
#include "market/Goods.h"

#include "net/WWWServer.h"
#include "shared/PlainText.h"
#include "shared/replies/PlayerReplies.h"

static constexpr const char* kResourceKeys[] = {"STRKEY#FOOD", "STRKEY#IRON", "STRKEY#CORE", "STRKEY#URANIUM"};

int64_t* Goods::StockOf(EResType type) {
    NxBasic& player = *WWWServer::instance()->nx_basic;
    const std::array stocks = {&player.food_num, &player.iron_num, &player.core_num, &player.uranium_num};
    // Resources count from 1. A type of 0 wraps round to a huge number here, so the one comparison
    // below turns away both ends.
    const size_t place = static_cast<size_t>(type) - 1;
    return place < stocks.size() ? stocks[place] : nullptr;
}

std::string Goods::NameOf(int id) {
    // Iron is 100002, which gives place 1 in the keys.
    if (IsResource(id)) return Localized(kResourceKeys[id - kFood]);
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id);
    return row ? Localized(row->name) : "";
}

std::string Goods::DescriptionOf(int id) {
    if (IsResource(id)) return Localized(Concat(kResourceKeys[id - kFood], "DESCRIPT"));
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id);
    if (!row) return "";
    std::string text = Localized(row->desc);
    // The table writes a line break as a backslash and an n.
    Replace(text, "\\n", "\n");
    if (id != kGiftBox) return text;
    constexpr int kGiftsPerDay = 20;
    return Format(text, WWWServer::instance()->nx_basic->event_value, kGiftsPerDay);
}
