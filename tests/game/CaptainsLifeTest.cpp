// What happens to a player from money to finished parts and equipment. After each step the game, which reckons by
// itself between two logins, must hold what its server holds.
#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "popups/PopupManager.h"
#include "server/rules/Items.h"
#include "server/rules/Numbers.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/ShopReplies.h"
#include "shared/tables/ItemRecords.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "tests/support/Game.h"

namespace {

// Plays a captain's purchases, building and equipment against the test's own server and compares
// both sides after each step. A request carries two handlers: Paid shows the new stocks and lets
// the test add or remove items as a screen would, while No counts a refusal. Ends lets the replies
// arrive, checks and clears both counters, and compares Here with There, two texts that are
// written by the same Note and Tell. A step that changes items must therefore change them in its
// handler, before Ends looks.
class CaptainsLifeTest : public GameTest {
protected:
    // The popup layer and an empty NxHomeData are put in place by hand for the code that reaches
    // for them. The fixed seed makes whatever draws from Dice fall alike in each run.
    CaptainsLifeTest() : GameTest({.advanced = true}) {
        Play();
        Dice::Seed(3);
        Instantiate("Blocks/PopupLayer");
        GameManager::instance()->home = Make<NxHomeData>();
    }

    // The pieces of equipment learn their places from the formation, as on the home screen.
    void Play() {
        // The qualified name matters: a plain Play() would call this method again without end.
        GameTest::Play();
        PartsManager::instance()->ReSetPartsWithFormation(-1);
    }

    // What a screen does with the stocks of a reply.
    template <class T>
    Reply<T> Paid(std::function<void(T&)> then = {}) {
        // The step is captured by value because the reply comes long after Paid has returned. It
        // runs after the stocks are shown, so it has to see to the items alone, and an empty one
        // is skipped, since calling it would throw.
        return [this, then](T& reply) {
            ++done;
            GameManager::instance()->ShowResUpdate(reply.food_num, reply.iron_num, reply.core_num, reply.uranium_num);
            if (then) then(reply);
        };
    }
    Refused No() {
        return [this](const DefaultMsg&) { ++refused; };
    }
    void Ends(int expectedDone, int expectedRefused) {
        Arrive();
        // Reading and clearing in one go lets each Ends count from 0, so a handler that runs late
        // or twice spoils the next check instead of going unseen.
        EXPECT_EQ(std::exchange(done, 0), expectedDone);
        EXPECT_EQ(std::exchange(refused, 0), expectedRefused);
        EXPECT_EQ(Here(), There());
    }

    // Stocks, stacks by kind, pieces of equipment with their places.
    std::string Here() {
        const NxBasic& basic = *www->nx_basic;
        std::map<int, int> stacks;
        std::map<int, std::string> pieces;
        for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem)
            Note(*item, item->id_parts, item->equip_order, stacks, pieces);
        return Tell({basic.food_num, basic.iron_num, basic.core_num, basic.uranium_num}, stacks, pieces);
    }
    // The captain is at hand only inside the callback, so the finished text is carried out through
    // told.
    std::string There() {
        std::string told;
        server.Arrange([&](Captain& captain) {
            std::map<int, int> stacks;
            std::map<int, std::string> pieces;
            for (const MyItem& item : captain.items) {
                // The server's places are searched in its first layout. A piece found nowhere
                // keeps 0/0, which is also what the game's item holds once it has been taken off.
                int part = 0, slot = 0;
                for (const Place& place : captain.layouts[0].places)
                    for (const FormationEquip& equip : place.equips)
                        if (equip.id_item == item.id_item && item.id_item)
                            part = place.id_parts, slot = equip.index_order;
                Note(item, part, slot, stacks, pieces);
            }
            told = Tell({captain.stocks.food, captain.stocks.iron, captain.stocks.core, captain.stocks.uranium}, stacks,
                        pieces);
        });
        return told;
    }

    int done = 0, refused = 0;

private:
    static void Note(const MyItem& item, int part, int slot, std::map<int, int>& stacks,
                     std::map<int, std::string>& pieces) {
        // An id_item of 0 means a stack. Stacks of one kind are added up, so 3 and 4 of a kind
        // read as 7 on either side, and a stack with nothing left counts like no stack at all.
        if (item.id_item == 0 && item.item_num > 0) stacks[item.id_lut_item] += item.item_num;
        if (item.id_item != 0)
            pieces[item.id_item] = Concat(item.id_lut_item, " worth ", item.equip_value_1, " on ", part, "/", slot);
    }
    static std::string Tell(std::array<int64_t, 4> stocks, const std::map<int, int>& stacks,
                            const std::map<int, std::string>& pieces) {
        // The maps are sorted by kind and id, so the order in which either side keeps its items
        // does not show in the text.
        std::string text;
        for (const int64_t stock : stocks) text += Concat(stock, " ");
        for (const auto& [kind, count] : stacks) text += Concat("\n", count, " of ", kind);
        for (const auto& [id, piece] : pieces) text += Concat("\n#", id, " ", piece);
        return text;
    }
};

TEST_F(CaptainsLifeTest, MoneyBecomesAPartAndCancellingGivesItBack) {
    www->DoBuyRes(1, Paid<DoBuyResOutput>(), No());
    Ends(1, 0);

    const Shared<GeneralLUTParts> row = www->GetGeneralParts(ATK_energyball, 1);
    const Shared<LUTBpSet> blueprints = www->GetLUTBpSet(row->upgrade_bp_set);
    ASSERT_TRUE(blueprints);
    // This changes the server alone. The game hears of the ship's level and the blueprints through
    // the login that follows, and until then Here and There would differ.
    server.Arrange([&](Captain& captain) {
        captain.shipLevel = 8;
        GiveSet(captain, row->upgrade_bp_set, 6);
    });
    Play();
    int part = 0;
    const auto build = [&] {
        www->DoPartsConstruct(false, ATK_energyball, 12, 12, Paid<ConstructOutput>([&](ConstructOutput& reply) {
                                  // The server chooses the id, and cancelling or completing the
                                  // part needs it. The blueprints are taken off by the game
                                  // itself, as the reply is used for the stocks and the id only.
                                  part = reply.id_parts;
                                  PublicFunc::instance()->DelMyItem(*blueprints);
                              }),
                              No());
        Ends(1, 0);
    };
    const std::string before = There();
    build();
    // Shows that building did cost something; otherwise the comparison after the cancelling would
    // prove nothing.
    EXPECT_NE(There(), before);
    www->DoPartsConstructCancel(part, Paid<BaseOutputWithMyItem>([](BaseOutputWithMyItem& reply) {
                                    PublicFunc::instance()->AddMyItem(reply.arr_item);
                                }),
                                No());
    Ends(1, 0);
    EXPECT_EQ(There(), before);

    build();
    Pass(row->upgrade_sec);
    // This handler counts and applies nothing, so Ends holds only if completing a part leaves
    // stocks and items as they were.
    www->DoPartsUpgradeComplete(
        part, [this](DoPartsUpgradeComeleteOutput&) { ++done; }, {}, No());
    Ends(1, 0);
    server.Arrange([&](Captain& captain) {
        EXPECT_EQ(captain.parts.back().id, part);
        EXPECT_EQ(captain.parts.back().level, 1);
    });
}

TEST_F(CaptainsLifeTest, NobodyPaysForARefusedRepairOrTwiceForALostAnswer) {
    int broken = 0;
    server.Arrange([&](Captain& captain) {
        // The last damaged part wins, and with none of them broken would stay 0.
        for (const OwnPart& part : captain.parts)
            if (part.durability < 100) broken = part.id;
    });
    server.Refuse("do_parts_repair.php", 31, 25);
    www->DoPartsRepair(false, broken, Paid<DoPartsRepairOutput>(), No());
    Ends(0, 1);
    EXPECT_NE(PopupManager::instance()->IsShowPop(), 0);
    server.Behave();

    // The server heard the wish, and its answer never came: the player is told, logs in again and finds things as they
    // are.
    const int64_t before = www->nx_basic->uranium_num;
    server.BreakOff("do_buy_res.php");
    www->DoBuyRes(1, Paid<DoBuyResOutput>(), No());
    // Arrive and not Ends, because the server has booked a purchase here that the game knows
    // nothing of before the next login.
    Arrive();
    // Leaves ample time for a second attempt. The single call counted below shows that the order
    // is not sent again, which would be paid twice.
    Frames(600);
    Arrive();
    EXPECT_EQ(server.Calls("do_buy_res.php"), 1);
    EXPECT_EQ(std::exchange(refused, 0), 1);
    server.Behave();
    Play();
    // Less uranium than before proves that the unanswered order was carried out.
    EXPECT_LT(www->nx_basic->uranium_num, before);
    server.Arrange([&](Captain& captain) { EXPECT_EQ(www->nx_basic->uranium_num, captain.stocks.uranium); });
    Ends(0, 0);
}

TEST_F(CaptainsLifeTest, EquipmentIsMadeFittedAndBought) {
    const Ref<PublicFunc> player = PublicFunc::instance();
    constexpr int kArtifact = 100;
    int piece = 0;
    www->DoEquipCreate(20'000, 20'000, kArtifact, Paid<DoEquipCreateOutput>([&](DoEquipCreateOutput& reply) {
                           piece = reply.arr_equip_create[0]->id_item;
                           player->DelMyItem(kArtifact, 1, true);
                       }),
                       No());
    Ends(1, 0);
    Pass(4 * 3600);
    www->DoEquipCreateComplete(
        piece,
        [&](DoEquipCreateCompleteOutput& reply) {
            ++done;
            // The piece joins the player's items only if rst is 1. What follows looks it up by its
            // id and so counts on this case.
            if (reply.rst == 1) player->AddMyItem(reply.arr_equip, true);
        },
        No());
    Ends(1, 0);

    // Fitted at once, as the screen does, and taken off again.
    const Shared<LUTEquip> row = www->dicLUTEquip.At(player->GetMyItemWhithId(piece)->id_lut_item);
    int part = 0;
    server.Arrange([&](Captain& captain) {
        // A kind_parts of 0 fits any part. With no fitting part the id stays 0 and the fitting is
        // left out.
        for (const OwnPart& each : captain.parts)
            if (row->kind_parts == 0 || row->kind_parts == each.kind) part = each.id;
    });
    if (part != 0) {
        const Shared<MyItem> item = player->GetMyItemWhithId(piece);
        // The item and the formation are both changed before the server is asked, so Ends compares
        // the game's own reckoning with the server's.
        item->id_parts = part, item->equip_order = 2;
        PartsManager::instance()->FormationEquipAdd(part, piece, 2);
        www->DoEquipAddParts(
            piece, part, 2, [this](DoEquipAddPartsOutput&) { ++done; }, No());
        Ends(1, 0);
        item->id_parts = item->equip_order = 0;
        PartsManager::instance()->FormationEquipRemove(part, piece);
        www->DoEquipRemoveParts(
            part, piece, [this](DoEquipRemovePartsOutput&) { ++done; }, No());
        Ends(1, 0);
    }

    List<Shared<CSpecialShopItem>> offers;
    www->ReqSpecialShop([&](List<Shared<CSpecialShopItem>>& all) { offers = all; });
    Arrive();
    // Without this an empty list would let the loop pass with nothing bought.
    EXPECT_FALSE(offers.empty());
    for (const Shared<CSpecialShopItem>& offer : offers) {
        www->DoBuySpecialShop(offer->id_special_shop, Paid<DoBuySpecialShopOupput>([&](DoBuySpecialShopOupput& reply) {
                                  player->AddMyItem(reply.arr_my_item, true);
                              }),
                              No());
        Ends(1, 0);
    }

    www->DoGetAdRwd(100, 100, 1, 1, 1,
                    Paid<DoGetAdRwdOutput>([&](DoGetAdRwdOutput& reply) { player->AddMyItem(*reply.arr_item); }), No());
    Ends(1, 0);
}

}  // namespace
