/*
 * Checks what the cells of lists and shops show when they are filled with parts, logs, mail,
 * rewards and legends. Cells are made from block templates, filled through their Set methods and
 * judged by their labels, images and colours. Since one cell is filled again and again, much of
 * this is about traces: LookOf writes down what a cell shows, and ExpectNoTraces compares a used
 * cell with a new one. Other tests change the data between two fills of the same cell and watch
 * the text follow.
 */
#include "cells/ScrollViewItem.h"

#include <gmock/gmock.h>

#include "battle/BattleOutcome.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/ShopReplies.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"
#include "tests/support/Home.h"

using testing::HasSubstr;

namespace {

// All that can be seen of a cell.
std::string LookOf(const Ref<ScrollViewItem>& cell) {
    std::string look;
    for (const Ref<Graphic>& graphic : cell->object->GetAllInChildren<Graphic>()) {
        const Ref<Label> label = graphic->object->Get<Label>();
        const Ref<Image> image = graphic->object->Get<Image>();
        // A label without text or an image without a sprite shows nothing, so whatever colour it
        // keeps from before does not count. A graphic without a label must have an image, which is
        // read here unchecked.
        if (label ? label->text.empty() : !image->sprite) continue;
        const Colour& tint = graphic->colour;
        // Tint, fill and grey are written down too, because a cell can have the right words and
        // still wear the colour of its last use.
        look += Format("{0}: {1} ({2} {3} {4} {5}) grey {6}\n", graphic->object->name,
                       label ? label->text : Concat(image->sprite->name, " ", image->fill), tint.r, tint.g, tint.b,
                       tint.a, graphic->grey);
    }
    return look;
}

class ScrollViewItemTest : public HomeTest {
protected:
    using Fill = std::function<void(ScrollViewItem&)>;

    Ref<ScrollViewItem> Cell(const std::string& block) { return Instantiate<ScrollViewItem>("Blocks/" + block, list); }

    // Each fill looks on a cell that showed any other before as it does on a new one.
    void ExpectNoTraces(const std::string& block, const std::vector<Fill>& fills) {
        // Tries all ordered pairs, a fill after itself included: seven fills make 49 used cells.
        // Each pair gets its own used cell, so a failure names exactly the two fills that do not
        // get on.
        for (size_t second = 0; second < fills.size(); ++second) {
            const Ref<ScrollViewItem> fresh = Cell(block);
            fills[second](*fresh);
            for (size_t first = 0; first < fills.size(); ++first) {
                const Ref<ScrollViewItem> used = Cell(block);
                fills[first](*used);
                fills[second](*used);
                ASSERT_EQ(LookOf(used), LookOf(fresh)) << block << ": fill " << second << " after " << first;
                // Removed at once, so that used cells do not pile up in the list; the new one
                // stays for the next comparison.
                used->object->DestroyNow();
            }
        }
    }
    // The date field holds seconds that are left and not a point in time; below zero the mail has
    // run out.
    static Shared<Mail> MailOf(int taken, int permanent, int64_t secondsLeft) {
        return Make<Mail>(Mail{.title = "Hello",
                               .msg = "Text",
                               .is_get = taken,
                               .dt_del_scheduled = secondsLeft,
                               .is_permanent = permanent});
    }

    // Members are set up after the base class, so the home screen's panel is there to hang the
    // list on.
    Ref<Object> list = Object::Make("list", game->uiPanel);
};

TEST_F(ScrollViewItemTest, ACellThatIsUsedAgainShowsNothingOfBefore) {
    std::vector<Fill> parts;
    for (const int kind : {101, 201, 506, 509, 513, 602, 9999}) {
        // Takes the mark of a new part away beforehand, so that the first and the later fills of a
        // kind start from the same state.
        PublicFunc::instance()->RemovePartsNewMark(kind);
        // Copies the kind, because the fills run after this loop has ended and a reference to it
        // would dangle.
        parts.push_back([=, this](ScrollViewItem& cell) { cell.SetConstructItem(www->GetGeneralParts(kind, 1), {}); });
    }
    ExpectNoTraces("ShopCell", parts);

    const auto battle = Make<BattleLog>(BattleLog{.is_win = 1, .user_2_name = "Ann", .my_order = 1, .tier_user_2 = 5});
    const auto mission = [](int row, int complete) {
        return Make<BlackBox>(BlackBox{.id_lut_black_box = row, .is_complete = complete});
    };
    // Any row that exists will do, so the first key is taken. The -1 below stands for a mission
    // whose row cannot be found.
    const int row = www->dicLUTBlackBox.begin()->first;
    // One block serves missions, battles and mail, so each kind must clear away what the others
    // have set. A log without any data and a mission without a row are among them, as missing data
    // is where leftovers would show.
    ExpectNoTraces("LogbookRow", {[&](auto& cell) { cell.SetBlackBox(list, mission(row, 1), {}); },
                                  [&](auto& cell) { cell.SetBlackBox(list, mission(row, 0), {}); },
                                  [&](auto& cell) { cell.SetBlackBox(list, mission(-1, 1), {}); },
                                  [&](auto& cell) { cell.SetBattleLog(list, battle, {}); },
                                  [&](auto& cell) { cell.SetBattleLog(list, Make<BattleLog>(), {}); },
                                  [&](auto& cell) { cell.SetMailBox(list, MailOf(0, 0, -5), {}); },
                                  [&](auto& cell) { cell.SetMailBox(list, MailOf(0, 1, 0), {}); }});
    ExpectNoTraces("ResultDamageCell", {[](auto& cell) { cell.SetLogbookBrokenParts(ATK_large_vulcan, 1, 0); },
                                        [](auto& cell) { cell.SetLogbookBrokenParts(PD_food, 2, 55); },
                                        [](auto& cell) { cell.SetLogbookBrokenItct(2, 1, 4); }});
    const auto resource = [](int type) { return Make<LUTResShop>(LUTResShop{1, type, 500, 20, 10}); };
    const auto uranium = Make<UraniumShopItem>(UraniumShopItem{"uranium_2", "4.99", 590, 1, "tomorrow"});
    ExpectNoTraces("ResourceCell", {[&](auto& cell) { cell.SetResItem(list, resource(1), {}); },
                                    [&](auto& cell) { cell.SetResItem(list, resource(3), {}); },
                                    [&](auto& cell) { cell.SetUraItem(list, uranium, {}); }});
}

TEST_F(ScrollViewItemTest, TheShopRowSaysWhyAPartCannotBeBuilt) {
    const Ref<ScrollViewItem> cell = Cell("ShopCell");
    const auto row = www->GetGeneralParts(PD_food, 1);
    // Needs exactly the crew that is left: with room for 10 and 7 in use that would be 3, which
    // still fits. One more, below, is too many, and the row turns grey with its figure in red.
    row->population_parts = PartsManager::instance()->GetMyCCParts()->max_population_parts - game->GetPopulation();
    // With no food to pay, the uranium moves into the cost label that is checked, and the third
    // one must be hidden.
    row->upgrade_food = 0;
    row->upgrade_uranium = 50;
    cell->SetConstructItem(row, {});
    EXPECT_FALSE(cell->IsGrayScaleConstruct());
    EXPECT_EQ(cell->txtCostValue2->text, "50");
    EXPECT_FALSE(cell->txtCostValue3->Shown());

    ++row->population_parts;
    cell->SetConstructItem(row, {});
    EXPECT_TRUE(cell->IsGrayScaleConstruct());
    EXPECT_EQ(cell->txtPercentage->colour, PublicVar::colorRed);

    // A level limit far out of reach must be named in the description, even though the crew is too
    // large as well.
    row->cc_level_limit = 99;
    cell->SetConstructItem(row, {});
    EXPECT_THAT(cell->txtDescription->text, HasSubstr("99"));
    EXPECT_FALSE(cell->txtSub->Shown());
}

TEST_F(ScrollViewItemTest, ABattleWearsAPartAndItsPadSparesSome) {
    const Ref<ScrollViewItem> cell = Cell("ResultDamageCell");
    const Ref<PartsController> part = PartsManager::instance()->GetMyCCPartsController();
    const struct {
        int durability, hp;
        float pad;
        int left;
        const char* text;
        int kind = Comandcenter;
    } cases[] = {{100, part->GetHP() / 2, 0, 94, "94%"},
                 {50, 0, 0.1f, 41, "41% <color=#3fffad>(+1%)</color>"},
                 {4, 0, 0, 0, "0%"},
                 {100, 0, 0, 100, "100%", LEGEND_RANK1}};
    for (const auto& battle : cases) {
        // All rounds work on the same command centre, so each sets every value that the wear
        // depends on and no round builds on the one before.
        part->kind_parts = battle.kind;
        part->dataParts->durability = battle.durability;
        part->hp = battle.hp;
        part->fticksiliconcarbidepad = battle.pad;
        BattleOutcome::WearParts();
        cell->SetResultBroken(part, {});
        EXPECT_EQ(part->dataParts->durability, battle.left);
        // Holds what was really lost: 4 and not 10 in the third case.
        EXPECT_EQ(part->damPerDura, battle.durability - battle.left);
        EXPECT_EQ(cell->txtPercentage->text, battle.text);
        // The second icon marks only a part that is worn out completely.
        EXPECT_EQ(cell->imgIcon2->Shown(), battle.left == 0);
    }
}

TEST_F(ScrollViewItemTest, RewardsAreWrittenByTheirKind) {
    const Ref<ScrollViewItem> cell = Cell("ResultRewardCell");
    // The bonus is already in the sum: 1000 and 200 give x1,200, and the name says +200 besides.
    // The next two are written with a sign and a colour for loss or gain, the last as a plain
    // count.
    const std::pair<MyItem, const char*> cases[] = {
        {{.id_lut_item = 100001, .item_num = 1000, .bonusRes = 200}, "x1,200"},
        {{.id_lut_item = 100005, .item_num = -20}, "<color=#f7365c>-20</color>"},
        {{.id_lut_item = 100005, .item_num = 20}, "<color=#2bf09b> +20</color>"},
        {{.id_lut_item = 100, .item_num = 3}, "x3"}};
    for (const auto& [item, text] : cases) {
        EXPECT_TRUE(cell->SetResultReward(list, Make<MyItem>(item), {}));
        EXPECT_EQ(cell->txtDescription->text, text);
        EXPECT_EQ(cell->txtName->text.ends_with("(+200)</color>"), item.bonusRes == 200);
    }
    // An item with a number that is not known is refused with false, so the caller can tell that
    // the cell shows no reward.
    EXPECT_FALSE(cell->SetResultReward(list, Make<MyItem>(MyItem{.id_lut_item = -7}), {}));
}

TEST_F(ScrollViewItemTest, MailExpiresUnlessItIsPermanent) {
    const Ref<ScrollViewItem> cell = Cell("LogbookRow");
    const Shared<Mail> late = MailOf(0, 0, -5), permanent = MailOf(0, 1, -5);
    // Five seconds past its time, the mail is shown as expired and its field is set to -1. The
    // permanent one has the same -5, and in the same cell the word must disappear again.
    cell->SetMailBox(list, late, {});
    EXPECT_EQ(cell->txtCostValue2->text, Localized("STRKEY#EXPIRED"));
    EXPECT_EQ(late->dt_del_scheduled, -1);
    cell->SetMailBox(list, permanent, {});
    EXPECT_EQ(cell->txtCostValue2->text, "");
    EXPECT_EQ(cell->txtSub->text, Localized("STRKEY#WANTED#REWARD"));
}

TEST_F(ScrollViewItemTest, NamesOfPlayersAreNoMarkupAndThoseOfLegendsAreTranslated) {
    const std::string name = "<size=99>Ann";
    const Ref<ScrollViewItem> log = Cell("LogbookRow"), legend = Cell("LegendCell");
    // The row names the opponent, and my_order decides which of the two that is: the log as it
    // stands shows the first name, one with my_order 1 the second. So a single battle covers a
    // typed name and a legend's key.
    const BattleLog battle{.user_1_name = name, .user_2_name = "STRKEY#DESTROYER#7"};
    log->SetBattleLog(list, Make<BattleLog>(battle), {});
    EXPECT_THAT(log->txtCostValue3->text, HasSubstr(Label::Escape(name)));
    const auto attack = Make<BattleLog>(battle);
    attack->my_order = 1;
    log->SetBattleLog(list, attack, {});
    // Only the part of the key before the number is looked up; the 7 is put behind the
    // translation.
    EXPECT_THAT(log->txtCostValue3->text, HasSubstr(Localized("STRKEY#DESTROYER") + " #7"));

    const auto slayer = Make<LegendarySlayer>();
    slayer->name = name;
    slayer->arrParts = {Make<Parts>(Parts{.kind_parts = ATK_large_vulcan, .level = 1}),
                        Make<Parts>(Parts{.kind_parts = 9999})};
    legend->SetLegendItem(list, slayer, 1, {});
    // The place is noted after the first fill. A second one must neither move the mask further nor
    // add another child to it.
    const Vec2 place = legend->m_img_mask->at;
    legend->SetLegendItem(list, slayer, 1, {});
    EXPECT_EQ(legend->txtName->text, Label::Escape(name));
    EXPECT_EQ(legend->m_img_mask->at, place);
    EXPECT_EQ(legend->m_img_mask->object->ChildCount(), 1);
}

TEST_F(ScrollViewItemTest, OfALongListOnlyTheRowsNearTheViewAreAwake) {
    const Ref<ScrollView> view = Instantiate<ScrollView>("Blocks/ScrollView", game->uiPanel);
    List<Ref<ScrollViewItem>> rows;
    for (int i = 0; i < 500; ++i) {
        rows.push_back(Cell("LogbookRow"));
        rows.back()->SetMailBox(view->content->object, MailOf(0, 1, 0), {});
    }
    // Reads the name label, which is not shown while its row sleeps.
    const auto awake = [](const Ref<ScrollViewItem>& row) { return row->txtName->Shown(); };
    Frames(3);
    EXPECT_TRUE(awake(rows.front()));
    EXPECT_LT(std::ranges::count_if(rows, awake), 20);
    // Position 0 is the end of the list, which opened at its beginning. A single frame must be
    // enough to wake the last row and put the first to sleep.
    view->SetPosition({0, 0});
    Frames(1);
    EXPECT_TRUE(awake(rows.back()));
    EXPECT_FALSE(awake(rows.front()));
}

}  // namespace
