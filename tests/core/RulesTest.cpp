// The game's rules as all screens share them: values, inventory, layouts as text, offers, names and notices.
#include "tests/engine/World.h"

#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "market/UIBlackMarketPanel.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "social/guild/GuildManager.h"

namespace {

// Equipment has an id_item of its own for each piece, while stacks are made with 0 and found by
// their type.
Shared<MyItem> Item(int id_item, int type, int count = 1) {
    const auto item = Make<MyItem>();
    item->id_item = id_item;
    item->id_lut_item = type;
    item->item_num = count;
    return item;
}

Shared<Parts> Part(int id, int kind, int in_cargo = 0) {
    const auto part = Make<Parts>();
    part->id_parts = id;
    part->kind_parts = kind;
    part->is_in_cargo = in_cargo;
    part->level = 1;
    return part;
}

// Each test starts with a fresh player record and an empty ship. The ship is the very object
// PartsManager holds, so tests can change its lists directly and the helper sees it.
class Rules : public WorldTest {
protected:
    Rules() {
        server->nx_basic = Make<NxBasic>();
        ship = PartsManager::instance()->myShip = Make<ShipData>();
    }
    // Puts a part on the ship as a live object, as the helper expects it in listParts, and returns
    // its data for the test to look at.
    Shared<Parts> Place(int id, int kind) {
        const Ref<PartsController> live = Object::Make("part")->Add<PartsController>();
        live->dataParts = Part(id, kind);
        ship->listParts.push_back(live);
        return live->dataParts;
    }
    int Held(int type) {
        const Shared<MyItem> stack = helper->GetHaveItem(type);
        // -1 tells a missing stack from one that is still listed with a count of 0.
        return stack ? stack->item_num : -1;
    }

    Ref<WWWServer> server = WWWServer::instance();
    Ref<PublicFunc> helper = PublicFunc::instance();
    Shared<ShipData> ship;
};

TEST_F(Rules, EachWeaponHasItsOwnWayToDoDamage) {
    GeneralLUTParts row;
    row.atk_speed = 2;
    row.lutMissile = Make<LUTMissile>();
    row.lutMissile->atk_dmg = 100;
    row.lutMissile->laser_keep_sec = 1;
    row.lutMissile->chain_count = 4;
    // The same row is used for every kind, so the differences come from the kind alone. The cannon
    // is the plain case, 100 damage every 2 seconds making 50. Kinds that do not shoot, such as
    // DEF_all and PD_food, give 0.
    constexpr std::pair<int, int> cases[] = {{ATK_vulcan, 181},       {ATK_mini_cannon, 80}, {ATK_large_vulcan, 333},
                                             {ATK_guidemissile, 166}, {MON_parasitic, 230},  {ATK_cannon, 50},
                                             {ATK_laser, 333},        {ATK_railgun, 66},     {ATK_energyball, 833},
                                             {ATK_electronic, 66},    {ATK_crescendo, 20},   {ATK_cerberus, 150},
                                             {ATK_accord, 50},        {ATK_tron, 100},       {SKILL_nuclear, 100},
                                             {MON_tentacle, 133},     {DEF_all, 0},          {PD_food, 0}};
    for (const auto& [kind, perSecond] : cases) {
        row.kind_parts = kind;
        EXPECT_EQ(helper->GetDPS(row, 0, 0), perSecond) << kind;
    }
    row.kind_parts = ATK_cannon;
    // The two bonuses multiply: 50 x 1.5 x 2 is 150, where adding them up first would give 125.
    EXPECT_EQ(helper->GetDPS(row, 0.5f, 1), 150);
    // The speed is a divisor, so a zero has to be caught and give no damage.
    row.atk_speed = 0;
    EXPECT_EQ(helper->GetDPS(row, 0, 0), 0);
    row.kind_parts = ATK_tron;
    // Not every row has a missile, and a missing one must give 0 as well.
    row.lutMissile = nullptr;
    EXPECT_EQ(helper->GetDPS(row, 0, 0), 0);
}

TEST_F(Rules, RanksOfLegendShipsAndLeagues) {
    // Ranks up to 13 raise both values, 14 to 47 only the damage and 48 to 102 only the hit
    // points. Ranks 0 and 103 lie outside.
    constexpr std::tuple<int, float, float> cases[] = {{0, 9, 9},       {1, 1.15f, 1.15f}, {13, 1.1f, 1.1f},
                                                       {14, 1.12f, 1},  {47, 1.07f, 1},    {48, 1, 1.12f},
                                                       {102, 1, 1.07f}, {103, 9, 9}};
    for (const auto& [rank, damage, hitPoints] : cases) {
        // Begins with 9, a value no rank gives, to show that ranks outside the range leave the
        // caller's numbers untouched.
        float addDam = 9, addHp = 9;
        helper->CheckLegendParts(rank, addDam, addHp);
        EXPECT_NEAR(addDam, damage, 1e-5) << rank;
        EXPECT_NEAR(addHp, hitPoints, 1e-5) << rank;
    }
    std::string grades;
    // Each grade spans three tiers, and its level counts down: tier 1 is 1-3, tier 3 is 1-1, and
    // tier 4 begins the next grade as 2-3. Tier 0 has no grade.
    for (const int tier : {0, 1, 3, 4}) {
        int grade = 0, gradelv = 0;
        helper->GetGradeAndGradeLv(tier, grade, gradelv);
        grades += Concat(grade, "-", gradelv, " ");
    }
    EXPECT_EQ(grades, "0-0 1-3 1-1 2-3 ");
}

TEST_F(Rules, ItemsStackAndEquipmentDoesNot) {
    helper->SetMyItem({Item(0, 35, 4), Item(7, 902)});
    // Neither type 0 nor type 950 makes an entry when it is added by type and count, so the list
    // keeps its two.
    helper->AddMyItem(0, 5, true);
    helper->AddMyItem(950, 5, true);
    EXPECT_EQ(helper->listMyItem.size(), 2u);

    // For a stack id_item carries the type. For equipment it is the number of the piece, and the
    // type is in id_lut_item.
    NewMyItem stack{.id_item = 35, .item_num = 3}, piece{.id_item = 8, .item_num = 1, .id_lut_item = 902};
    // The same piece comes twice in one reply but may be listed only once, so the list grows from
    // 2 to 3. The stack grows from 4 to 7 in place.
    helper->AddMyItem(List<NewMyItem>{stack, piece, piece});
    EXPECT_EQ(Held(35), 7);
    EXPECT_EQ(helper->listMyItem.size(), 3u);
    EXPECT_TRUE(helper->GetMyItemWhithId(8)->bNew);

    // Taking 10 from 7 stops at 0 instead of going negative. The empty stack stays listed, but the
    // inventory count leaves it out and finds only the pieces 7 and 8.
    helper->DelMyItem(35, 10, true);
    EXPECT_EQ(Held(35), 0);
    EXPECT_EQ(helper->GetMyInvenItemCount(), 2);
    // Type 36 is not held, and removing it must do nothing.
    helper->DelMyItem(36, 1, true);
    helper->DelMyEquipItem(8);
    EXPECT_FALSE(helper->GetMyItemWhithId(8));

    // Type 604 is counted as raid tickets by the guild and does not enter the list, hence the -1.
    helper->AddMyItem(NewMyItem{.id_item = 604, .item_num = 2});
    EXPECT_EQ(GuildManager::instance()->raidTicket, 2);
    EXPECT_EQ(Held(604), -1);

    // The first three only create the stack; event_value rises by 3 when more are added to a stack
    // that exists.
    helper->AddMyItem(Item(0, 71, 3), false);
    EXPECT_EQ(server->nx_basic->event_value, 0);
    helper->AddMyItem(Item(0, 71, 3), false);
    EXPECT_EQ(server->nx_basic->event_value, 3);

    // The argument is the helper's own list, so the removal must cope with that list changing
    // while it is being read. Equipment vanishes, stacks remain at 0.
    helper->DelMyItem(helper->listMyItem);
    EXPECT_FALSE(helper->GetMyItemWhithId(7));
    EXPECT_EQ(Held(71), 0);
}

TEST_F(Rules, EquipmentFollowsItsPart) {
    const Shared<Parts> gun = Place(11, 501);
    ship->listCargo = {Part(12, 501, 1)};
    ship->listParts.push_back({});  // shot down
    helper->SetMyItem({Item(1, 902), Item(2, 903), Item(3, 904)});
    // Marks an item as fitted in the second slot of a part without touching the part, which is the
    // state that RefreshMyItem has to work from.
    const auto fit = [this](int id_item, int id_parts) {
        helper->GetMyItemWhithId(id_item)->id_parts = id_parts;
        helper->GetMyItemWhithId(id_item)->equip_order = 2;
    };
    // Part 11 is on the ship, 12 is in the cargo and 99 does not exist.
    fit(1, 11), fit(2, 12), fit(3, 99);
    helper->RefreshMyItem();
    ASSERT_EQ(gun->arr_my_item.size(), 3u);
    // equip_order counts from 1 and the array from 0, so order 2 is found at index 1.
    EXPECT_EQ(gun->arr_my_item[1], helper->GetMyItemWhithId(1));
    // A part in the cargo does not get its equipment attached, but the item still remembers where
    // it belongs.
    EXPECT_FALSE(ship->listCargo[0]->arr_my_item[1]);
    EXPECT_EQ(helper->GetMyItemWhithId(2)->id_parts, 12);
    EXPECT_EQ(helper->GetMyItemWhithId(3)->id_parts, 0);  // its part was sold
}

TEST_F(Rules, LayoutsTravelAsText) {
    Place(12, 501);
    Place(5, 1);
    // The fields are number, kind, x, y, cargo flag and level. Parts are sorted by number,
    // whatever order they were placed in.
    EXPECT_EQ(helper->GetPartsFormationString(), "5_1_0_0_0_1@12_501_0_0_0_1");
    ship->listCargo = {Part(17, 501)};
    ship->listParts.clear();
    // Cargo parts follow a separator even when nothing stands before it. Their flag comes from the
    // list they are in: this part was made with is_in_cargo 0 and is still written with 1.
    EXPECT_EQ(helper->GetPartsFormationString(), "@17_501_0_0_1_1");

    logged.clear();
    // The leading separator is accepted. Part 12 has too few fields, 13 has a letter for x and 14
    // has one field too many; each is skipped with a line in the log, and the good entry is still
    // read.
    const auto read = helper->GetListPartsFormation("@11_1_100_90_0_3@12_1_5@13_x_1_1_0_1@14_1_2_3_0_1_9");
    ASSERT_EQ(read.size(), 1u);  // the others are damaged
    EXPECT_EQ(logged.size(), 3u);
    EXPECT_EQ(read[0]->y, 90);
    EXPECT_EQ(read[0]->level, 3);
    // The text has no field for this, so reading sets it.
    EXPECT_EQ(read[0]->is_complete, 1);

    const Shared<Parts> known = Part(11, 1, 1), other = Part(20, 501);
    PartsManager::instance()->listReqPartsMyShip = {other, known};
    List<Shared<Parts>> beside;
    // The text moves parts that the player already has. Part 11 takes its place from it but keeps
    // its own level 1 instead of the 3 written there, and part 20, which is not mentioned, is put
    // beside and flagged.
    helper->SetListPartsFormation("11_1_100_90_0_3", beside);
    EXPECT_EQ(beside, List<Shared<Parts>>{other});
    EXPECT_EQ(other->is_in_tempLayout, 1);
    EXPECT_EQ(known->x, 100);
    EXPECT_EQ(known->is_in_cargo, 0);
    EXPECT_EQ(known->level, 1);
}

TEST_F(Rules, PackagesAreOfferedWhereTheyHelp) {
    std::string heard;
    const auto call = [&](bool buyable, const Shared<PackageShopItem>& package) {
        heard = Concat(buyable ? "buy " : "no ", package ? package->pid : "");
    };
    server->nx_basic->uranium_num = 499;
    EXPECT_FALSE(helper->CheckBMPop(EBMPop::eCCLv2, 2, call));
    // 499 is exactly what the player has, so there is no shortage and the callback is not run at
    // all.
    EXPECT_FALSE(helper->CheckBMPop(EBMPop::eLessUra, 499, call));
    EXPECT_EQ(heard, "");
    // One short is enough to ask for an offer. As there is none to show, the callback hears "no"
    // without a package.
    EXPECT_FALSE(helper->CheckBMPop(EBMPop::eLessUra, 500, call));  // the shop has not answered yet
    EXPECT_EQ(heard, "no ");

    const Ref<Object> hiddenMarket = Object::Make("market");
    hiddenMarket->SetActive(false);
    const auto market = GameManager::instance()->uiBlackMarket = hiddenMarket->Add<UIBlackMarketPanel>();
    // The first pack has been bought 3 times out of 3 and is used up, so the choice has to fall on
    // the half pack, bought once.
    for (const auto& [pid, count] : {std::pair("nx_rich_pack", 3), std::pair("nx_rich_pack_half", 1)}) {
        market->listPackShop.push_back(Make<PackageShopItem>());
        market->listPackShop.back()->pid = pid;
        market->listPackShop.back()->count = count;
        market->listPackShop.back()->maxcount = 3;
    }
    EXPECT_FALSE(helper->CheckBMPop(EBMPop::eLessUra, 500, call)) << "no store sells it";
    // A package can be offered only when the store has given a price for it.
    helper->listInapp["nx_rich_pack_half"] = {"$49.99", "$99.99"};
    EXPECT_TRUE(helper->CheckBMPop(EBMPop::eLessUra, 500, call));
    EXPECT_EQ(heard, "buy nx_rich_pack_half");
    EXPECT_FALSE(helper->CheckBMPop(EBMPop::eCCLv2, 3, call));  // the shop has no such package
    EXPECT_EQ(heard, "no ");
    // Having exactly the needed amount is enough; the shortage begins at 500.
    EXPECT_FALSE(helper->CheckNeedMoreUranium(499));
    EXPECT_TRUE(helper->CheckNeedMoreUranium(500));
}

TEST_F(Rules, SkillsNeedACharge) {
    // The helper needs both the row of the kind and the row for its level, which is 1 as in Part.
    const auto kind = server->dicLUTParts[SKILL_spot_attack] = Make<LUTParts>();
    kind->kind_parts = SKILL_spot_attack;
    const auto row = server->dicLUTSkillParts[{SKILL_spot_attack, 1}] = Make<LUTSkillParts>();
    row->kind_parts = SKILL_spot_attack, row->level = 1;
    row->skill_charge_num = 3;
    row->skill_charge_time = 600;
    // Three charges of 600 seconds take 1800 to fill. With 700 left two are still missing and one
    // is ready, while with 1800 left there is none.
    EXPECT_TRUE(helper->CheckCanUseSkill(*Part(1, SKILL_spot_attack), {.dt_skill_charge_end = 700}));
    EXPECT_FALSE(helper->CheckCanUseSkill(*Part(1, SKILL_spot_attack), {.dt_skill_charge_end = 1800}));
    // A charge time of 0 must not be divided by; the skill then counts as not usable.
    row->skill_charge_time = 0;
    EXPECT_FALSE(helper->CheckCanUseSkill(*Part(1, SKILL_spot_attack), {.dt_skill_charge_end = 700}));
}

TEST_F(Rules, RanksAndItemsHaveTheirWords) {
    std::string name, descript, colours;
    Colour colour;
    // Ranks 0 and 101 lie outside the coloured range and share the default.
    for (const int rank : {0, 1, 14, 100, 101}) colours += helper->GetPvpFlagColor(rank) + " ";
    EXPECT_EQ(colours, "ffffef ff8000 6969ff fffbef ffffef ");
    helper->SetPvpColorAndName(13, name, colour, descript);
    EXPECT_TRUE(name.ends_with(" #13"));
    EXPECT_EQ(colour, Colour::Parse("#ff8000"));
    helper->SetPvpColorAndName2(5, 26, name, colour, descript);
    EXPECT_TRUE(name.starts_with("<size=26>No.5</size> "));
    // The strings still hold the words of rank 5, so an unknown rank has to clear them and not
    // just leave them alone.
    helper->SetPvpColorAndName(103, name, colour, descript);
    EXPECT_EQ(name + descript, "");
    EXPECT_EQ(colour, PublicVar::colorDefaultWhite);

    auto& texts = ResManager::instance()->dicLocalizing;
    for (const int id : {1, 2}) {
        const auto row = server->dicLUTItem[id] = Make<LUTItem>();
        row->name = Concat("STRKEY#TESTITEM", id, "#");
        texts[row->name] = Concat("item ", id);
    }
    server->dicLUTItem[3] = Make<LUTItem>();  // without a name
    // One item name is replaced in a text, here that of item 1, at every place where it stands.
    // The other key is left, although it comes first.
    EXPECT_EQ(helper->GetLocalizingChat("STRKEY#TESTITEM2# STRKEY#TESTITEM1# STRKEY#TESTITEM1#"),
              "STRKEY#TESTITEM2# item 1 item 1");

    texts["STRKEY#EQUIP#AUTOMATION#ROBOT#MARK2"] = "{0} %";
    const Shared<MyItem> robot = Item(1, 904);
    // The value is kept in tenths, so 125 is shown as 12.5.
    robot->equip_value_1 = 125;
    EXPECT_EQ(helper->GetDescriptEquip(*robot), "<color=#3fffad>12.5</color> %");
    texts["STRKEY#EQUIP#NATTER#EMERGENCY#ESCAPE#KIT"] = "{0}";
    const Shared<MyItem> kit = Item(2, 906);
    kit->equip_value_1 = 18;  // As many take off.
    EXPECT_EQ(helper->GetDescriptEquip(*kit), "<color=#3fffad>2</color>");
}

TEST_F(Rules, ResultsAgainstPlayersAreKeptWithoutTheSessionsKey) {
    const char* kept = "LAST_BATTLE_RESUILT";
    // Type 30 is a battle against a player and is kept. The type 1 result saved after it is not,
    // and must not overwrite it.
    helper->SaveBattleResult(30,
                             {{"skey", "secret"}, {"is_win", 0}, {"id_pvp_start", 512}, {"arr_used_skills", "[7781]"}});
    helper->SaveBattleResult(1, {{"is_win", 1}});
    // Each entry is written as name, #, value and @. The name of the session key stays, but its
    // value is left out.
    EXPECT_EQ(Preferences::GetText(kept), "skey#@is_win#0@id_pvp_start#512@arr_used_skills#[7781]@");
    EXPECT_EQ(Preferences::GetInt("LAST_BATTLE_RESUILT_TYPE"), 30);
    helper->DeleteLastBattleResuilt();
    EXPECT_EQ(Preferences::GetText(kept), "");
    EXPECT_EQ(Preferences::GetInt("LAST_BATTLE_RESUILT_TYPE"), 0);
}

TEST_F(Rules, NoticesWaitForTheirTurn) {
    EXPECT_FALSE(helper->GetNoticPopMsg());
    // Removing from an empty queue does nothing.
    helper->RemoveNoticPopMsg();
    // A text that is already waiting is not added again, so three calls leave two notices.
    for (const char* text : {"one", "two", "one"}) helper->AddNoticPopMsg({.msg = text});
    EXPECT_EQ(helper->GetNoticeCnt(), 2);
    EXPECT_EQ(helper->GetNoticPopMsg()->msg, "one");
    helper->RemoveNoticPopMsg();
    // Once a notice has been removed, the same text may queue again: "two" and the new "one" make
    // two.
    helper->AddNoticPopMsg({.msg = "one"});
    EXPECT_EQ(helper->GetNoticeCnt(), 2);
}

}  // namespace
