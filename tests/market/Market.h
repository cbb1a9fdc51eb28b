// A captain with a large ship and full stores, at home.
#pragma once

#include "core/player/PublicFunc.h"
#include "market/UIBlackMarketPanel.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "server/rules/Items.h"
#include "tests/support/Home.h"

class MarketTest : public HomeTest {
protected:
    NxBasic& Player() { return *www->nx_basic; }

    static int Owned(int id_lut_item) {
        int sum = 0;
        for (const auto& item : PublicFunc::instance()->listMyItem)
            sum += item->id_lut_item == id_lut_item ? item->item_num : 0;
        return sum;
    }

    void OpenShop(EBlackTap tab, EBlackMenu menu = EBlackMenu::eBlack) {
        game->OpenBlackMarket(menu, tab);
        Settle(30);
    }

    // What the game shows is what the server keeps.
    void ExpectBooksAgree() {
        Settle(5);
        ExpectTheServersStocks();
        server.ExpectItems(PublicFunc::instance()->listMyItem);
        server.Arrange([this](Captain& captain) { EXPECT_EQ(Player().inven_num, captain.slots); });
    }
};
