/*
 * Checks what tooltips say and where they open. Three of the tests follow the words: a picture's
 * name goes through PictureInfo::Of, which yields a name and a description, and these are compared
 * with the item tables and with the equipment pane. The enemy test first writes its own figures
 * into the rows that www hands out, so the description is worked out from known numbers. The last
 * test opens the bubble itself through popups, measures its place on the screen and closes it by a
 * press.
 */
#include <gmock/gmock.h>

#include "cells/PictureInfo.h"
#include "cells/UIbubblePop.h"
#include "market/Goods.h"
#include "market/ListLimitBreaker.h"
#include "market/inventory/SubUIInventoryItem.h"
#include "market/inventory/UIInventory.h"
#include "partsui/equipment/SubUIEquipInfo.h"
#include "resources/ResManager.h"
#include "shared/EquipKinds.h"
#include "tests/support/Home.h"

using testing::AnyOf, testing::EndsWith, testing::HasSubstr, testing::Not;

namespace {

using TooltipTest = HomeTest;

TEST_F(TooltipTest, EveryItemHasItsWords) {
    for (const auto& [id, item] : www->dicLUTItem) {
        const std::string picture = ResManager::instance()->GetItemIcon(id)->name;
        const PictureInfo info = PictureInfo::Of(picture, 1);
        EXPECT_FALSE(info.name.empty()) << picture;
        if (info.upgradeModule) EXPECT_EQ(info.name, item->name) << picture;
        // A key that found no text would still show STRKEY, and a placeholder that was not filled
        // in would leave its brace.
        EXPECT_THAT(Localized(info.name) + Localized(info.description),
                    Not(AnyOf(HasSubstr("STRKEY"), HasSubstr("{"))));
    }
}

// It is equipment to the tables, and fits into no part.
TEST_F(TooltipTest, AnUpgradeKitSaysEverywhereThatItIsCombined) {
    const std::string words = Localized(PictureInfo::Of("icon_item_upgradekit_01", 1).description);
    EXPECT_EQ(Goods::DescriptionOf(kUpgradeKit), words);
    const Shared<MyItem> kit = Make<MyItem>();
    // The kit has nothing but its id, so the pane must get the words by way of the tables.
    kit->id_lut_item = kUpgradeKit;
    SubUIEquipInfo& pane = *game->uiInventory->subUIinven->subUIEquipInfo;
    pane.SetEquipItem(kit, false, "", {}, {});
    EXPECT_EQ(pane.txtEquipDesc2->text, words);
    EXPECT_THAT(std::string(pane.txtEquipDesc1->text), Not(HasSubstr(Localized("STRKEY#ALLPARTSUSE"))));
}

TEST_F(TooltipTest, TheEquipmentOfAnEnemyCountsForSmallCraftOnly) {
    // With 30 damage and an attack every 40 tenths of a second, a craft deals 30 / 4 = 7.5 a
    // second. The factor 1.5 makes that 11.25, shown as 11, while the second craft stays at 7.5,
    // shown as 7. No time between attacks must give 0 and not a division by zero. The space before
    // each number keeps 7 from matching 17.
    const struct {
        const char* picture;
        int kind, level, tenthsPerAttack;
        const char* dps;
    } cases[] = {{"icon_interceptor_natter_05", 1, 5, 40, " 11</color>"},
                 {"interceptor_macelline_04", 2, 4, 40, " 7</color>"},
                 {"icon_interceptor_swordfish_01", 3, 1, 0, " 0</color>"}};
    for (const auto& craft : cases) {
        const Shared<LUTItct> row = www->GetLUTItct(craft.kind, craft.level);
        row->atk_speed = craft.tenthsPerAttack;
        www->GetLUTMissile(row->missile_kind, craft.level)->atk_dmg = 30;
        EXPECT_THAT(PictureInfo::Of(craft.picture, 1.5f).description, EndsWith(craft.dps));
    }
}

TEST_F(TooltipTest, ItOpensTowardsTheMiddleAndClosesAtTheNextPress) {
    const std::pair<Vec2, const char*> cases[] = {{{60, 60}, "touch 640 700"},
                                                  {{1220, 60}, "back"},
                                                  {{60, 660}, "touch 640 700"},
                                                  {{1220, 660}, "touch 640 700"}};
    for (const auto& [touch, press] : cases) {
        popups->OpenBubblePop(Sprites::Find("icon_part_vulcan_06"), Vec3(touch, 0));
        Frames(1);
        const UIbubblePop& tooltip = *popups->uiBubblePop;
        EXPECT_TRUE(tooltip.listLimitBreaker->Shown());
        // Measured on the screen, since the frame's own coordinates don't tell which way it
        // opened.
        const Vec2 middle = tooltip.rectbubble->ToScreen(tooltip.rectbubble->Own().Centre());
        EXPECT_TRUE(tooltip.rectcontens->ContainsScreen(middle));
        EXPECT_LT(std::abs(middle.x - 640), std::abs(touch.x - 640));
        // The frame is drawn with its tail at the upper right.
        const Area frame = tooltip.rectbubble->Own();
        EXPECT_LT(glm::distance(tooltip.rectbubble->ToScreen(frame.High()), touch), 60);
        Do({press});
        EXPECT_FALSE(popups->IsOpenBubblePop()) << press;
    }
    // Without a sprite there is no part to list limit breakers for, unlike the vulcan above.
    popups->OpenBubblePop(nullptr, Vec3(0), "Name", "");
    EXPECT_FALSE(popups->uiBubblePop->listLimitBreaker->Shown());
}

}  // namespace
