// The home screen of the large ship, and what tests of its parts ask again and again.
#pragma once

#include <gmock/gmock.h>

#include <set>

#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "partsui/UIPartsMenu.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "tests/support/Home.h"

// Adds to the home screen the steps that part tests share: finding and selecting a part, playing
// taps, fetching gifts and closing messages. Tests change the game through these and then call
// ExpectSameAsServer to compare both sides.
class PartsTest : public HomeTest {
protected:
    // Returns the first match in the ship's order, or null if the ship has no such part. Select
    // uses the result unchecked, so its kind must be aboard.
    Ref<PartsController> PartOfKind(int kind) const {
        const auto found = std::ranges::find(ships->myShip->listParts, kind,
                                             [](const Ref<PartsController>& part) { return part->kind_parts; });
        return found == ships->myShip->listParts.end() ? nullptr : *found;
    }
    Ref<PartsController> Select(int kind) {
        game->m_cameramoveandzoom->ForcedUnSelectParts();
        const Ref<PartsController> part = PartOfKind(kind);
        game->m_cameramoveandzoom->ForcedSelectParts(part->m_partsmoveandreoder);
        game->SelectParts(part, false);
        Settle(30);
        return part;
    }
    void Play(std::initializer_list<std::string> steps) { DoAndSettle(steps, 20); }
    // The server gives presents, and the game fetches its items anew.
    void Give(std::initializer_list<const char*> wishes) {
        for (const char* wish : wishes) server.Obey(wish);
        www->ReqBasic([](ReqBasicOutput&) {});
        Settle();
        ships->ReSetPartsWithFormation(-1);
        inventory->RefreshMyItem();
    }
    void CloseMessages() {
        // Five rounds at most, so a popup that refuses to close cannot keep the test here for
        // ever.
        for (int most = 5; most > 0 && popups->IsShowPop() != 0; --most) {
            popups->OnBackPopUp();
            Settle(20);
        }
    }

    // Every item as (kind, count, part, slot), and the four stocks, are the same in the game and on the server.
    void ExpectSameAsServer() {
        // Multisets, because equal entries may occur more than once and their number has to agree
        // too.
        std::multiset<std::array<int, 4>> ours, theirs;
        for (const Shared<MyItem>& item : inventory->listMyItem)
            if (item->item_num > 0) ours.insert({item->id_lut_item, item->item_num, item->id_parts, item->equip_order});
        server.Arrange([&](Captain& captain) {
            for (const MyItem& item : captain.items) {
                // An item starts as lying in store, with part and slot 0. If the current layout,
                // whose number counts from one, has it fitted, the entry becomes one piece with
                // that part and slot.
                std::array entry{item.id_lut_item, item.item_num, 0, 0};
                for (const Place& place : captain.layouts[static_cast<size_t>(captain.layout - 1)].places)
                    for (const FormationEquip& equip : place.equips)
                        if (equip.id_item == item.id_item)
                            entry = {item.id_lut_item, 1, place.id_parts, equip.index_order};
                if (item.item_num > 0) theirs.insert(entry);
            }
        });
        ExpectTheServersStocks();
        EXPECT_EQ(ours, theirs);
    }

    Ref<PartsManager> ships = PartsManager::instance();
    Ref<PublicFunc> inventory = PublicFunc::instance();
};
