// Whoever has exactly what a thing costs can buy it, and then nothing of it is left. Each purchase is made twice from
// the same beginning: by a rich player, who tells its price, and by one who has that and not a unit more.
#include "core/player/PublicFunc.h"
#include "engine/basics/Split.h"
#include "server/rules/Items.h"
#include "server/rules/Ship.h"
#include "shared/replies/PlayerReplies.h"
#include "tests/support/Player.h"

namespace {

// Items by their number; the tables give numbers to food, iron, cores and uranium as well.
using Wealth = std::map<int, int64_t>;

// The four numbers follow one another from kResourceItemBase + 1 to + 4, so that stocks and stacks
// of items can share one Wealth.
constexpr int kFood = kResourceItemBase + 1, kIron = kFood + 1, kCore = kFood + 2, kUranium = kFood + 3;

// The steps of a purchase are one text that is later split at its commas, so no step may contain
// one. This piece ends with a comma because a further step has to follow it.
std::string Menu(const char* button) {
    return Concat("tap m_btn_menu, sleep 0.5, tap ", button, ", sleep 1, listen, ");
}
std::string Market(int tab) {
    return Concat("tap m_btn_blackmarket, sleep 1, tap btnBlack, sleep 0.3, tap btnsRadioTap ", tab, ", ");
}

// Pieces that open a way end with a comma, and kYes begins with one because it is added to a
// finished way. The order counts, as kUpgrade and kMake are put together from strings defined
// before them.
const std::string kYes = ", tap PopupParent//btnOk", kMap = "tap m_btn_adventure, sleep 2, listen, ",
                  kBuild = Menu("m_btn_construction") +
                           "tap btnConstruction, sleep 1, tap arrBtnTap 2, tap ShopCell, sleep 1, "
                           "tap m_btn_detail_buy, sleep 2, listen, tap rectTransform//btnOk",
                  kRailgun = "select 506, sleep 1, tap partsBottomMenuBtns 2",
                  kUpgrade = kRailgun + ", sleep 1, tap m_btn_upgrade_upgrade",
                  kRepair = Menu("m_btn_construction") + "tap btnRepair, sleep 1, tap BrokenCell",
                  kCraft = Menu("m_btn_itct") + "tap CraftCell",
                  kWorkshop = Menu("m_btn_inventory") + "tap arrBtnPage 2, ",
                  kMake = kWorkshop + "tap arrBtnTap 2, tap btnFoodAdd, sleep 0.4" + kYes +
                          ", tap btnIronAdd, sleep 0.4" + kYes + ", tap btnCraftMake";

// The way ends with the tap that attacks. With kYes behind it, the tap on the question's button
// becomes the last one instead.
std::string Attack(const char* target) {
    return Concat(kMap, "approach ", target, ", touch 640 360, wait rectDetailFrame, sleep 1.2, listen, tap btnShort1");
}

// The last step has to be the tap that buys, because TryEach cuts it off and makes trouble there.
// The name becomes part of the test's name, so it takes letters and digits only, and TryEach
// leaves out names ending in "AtOnce".
struct Purchase {
    const char* name;
    std::string steps;
    bool forUranium = false;  // she has neither food nor iron, and pays uranium for what is missing
};

// The order matters to TroubledPurchases, which goes through the rows with one and the same
// player. ExactPrices gives each row a fresh start.
const Purchase kPurchases[] = {
    {"Part", kBuild},
    {"PartForUranium", kBuild + kYes, true},
    {"Upgrade", kUpgrade},
    {"UpgradeForUranium", kUpgrade + kYes, true},
    {"UpgradeAtOnce", kUpgrade + ", home, " + kRailgun + kYes},
    {"Repair", kRepair},
    {"RepairForUranium", kRepair + kYes, true},
    {"RepairAtOnce", kRepair + ", sleep 1, tap m_btn_repair_immediately" + kYes},
    {"Craft", kCraft},
    {"CraftForUranium", kCraft + kYes, true},
    {"CraftAtOnce", kCraft + ", sleep 1, tap m_btn_Itct_immediately"},
    {"Layout", Menu("m_btn_cargo") + "tap FormationSide//btnArrow, sleep 0.5, tap arr_btnformation 2" + kYes},
    {"RoomInTheHold", Menu("m_btn_cargo") + "tap btnCargoAdd" + kYes},
    {"ConstructionShip", Menu("m_btn_construction") +
                             "tap btnConstructionUpgrade, sleep 0.6, tap UpgradeSpt//m_btn_upgrade_upgrade" + kYes},
    {"Paint", Menu("m_btn_construction") + "tap btnPainting, sleep 0.5, tap swatch 2, tap btnApply" + kYes},
    {"Attack", Attack("ship")},
    {"AttackForUranium", Attack("ship") + kYes, true},
    {"AttackOnAMonsterForUranium", Attack("monster") + kYes, true},
    {"Flight", kMap + "tap btnUniverse, sleep 1.2, listen, tap sector//btnSector 3, sleep 0.8, tap btnEntrance"},
    {"Blueprint", Market(2) + "tap scrollviewItemBlackBp" + kYes},
    {"OneDrawn", Market(2) + "tap scrollviewItemPick" + kYes},
    {"ElevenDrawn", Market(2) + "tap scrollviewItemPick 2" + kYes},
    {"Material", Market(3) + "tap scrollviewItemBlackBp, sleep 0.5, tap btnSure"},
    {"Iron", Market(4) + "tap scrollviewItemBlackRes 4" + kYes},
    {"SpecialOffer", Market(6) + "tap btnBuy" + kYes},
    {"OtherOffers", Market(6) + "tap btnRef"},
    {"Collected", "market collector, sleep 1, tap btnBuy" + kYes},
    {"CollectorsOtherGoods", "market collector, sleep 1, tap btnRefresh" + kYes},
    {"RoomForItems", Menu("m_btn_inventory") + "tap btnAddInvenCount" + kYes},
    {"Recipe", kWorkshop + "tap btnCrart"},
    {"Equipment", kMake},
    {"EquipmentAtOnce", kMake + ", sleep 2, tap btnCraftfinish" + kYes},
    {"PlaceInTheWorkshop",
     kWorkshop + "tap arrBtnTap 2, sleep 0.5, tap List_CraftSlot 4, sleep 0.5, tap btnLockOpen" + kYes},
    {"Guild", Menu("m_btn_guild") +
                  "tap objDepth/btnCreate, tap inputGuildName, type Lantern Bearers, "
                  "tap subuiCreation/btnCreate" +
                  kYes},
    {"Flag", "tap btnOption, sleep 0.5, tap btnSelectFlag, sleep 0.2, tap flagCell 3, tap btnFlagOk" + kYes},
    {"SkillAtOnce", "select 601, sleep 1, tap partsBottomMenuBtns 3, sleep 0.5, tap SkillReloadPop//btnOk"},
};

// Runs one purchase twice. The constructor keeps a copy of the captain as she is after joining,
// and BuyWith puts that copy back, sets her wealth, starts the app anew, plays the steps and
// counts on the server what is left.
class ExactPrices : public testing::WithParamInterface<Purchase>, public PlayerTest {
protected:
    ExactPrices() : PlayerTest({.advanced = true}) {
        JoinAsGuest();
        server.Arrange([this](Captain& captain) { beginning = captain; });
    }
    // She begins with so much of these things. Returns what she has before and after.
    std::pair<Wealth, Wealth> BuyWith(const Wealth& wealth) {
        std::pair<Wealth, Wealth> owned;
        server.Arrange([&](Captain& captain) {
            // The copy comes first, since it overwrites the whole captain. Counting comes last, so
            // that owned.first holds the wealth just set together with the items that were not
            // named.
            captain = beginning;
            MakeRoom(captain);
            for (const auto& [item, count] : wealth) SetCount(captain, item, count);
            owned.first = Count(captain);
        });
        server.Seed(1);  // The same ships fly on her map.
        // The app is closed and its statics are reset so that nothing of the first run is left in
        // the second. ComeBack comes after the captain was changed and so finds her new wealth.
        App::Close();
        ResetGameStatics();
        App::Open({.headless = true});
        ComeBack();
        Do({"sleep 3", "home"});
        for (const std::string& step : Split(GetParam().steps, ',', Pieces::Filled)) Tour::Step(step);
        // Gives the last order time to be booked before the server's captain is counted.
        Do({"sleep 1"});
        server.Arrange([&](Captain& captain) { owned.second = Count(captain); });
        return owned;
    }

private:
    // Robots and the hangar are free, skills charge, and the flag is no longer her first, which costs nothing.
    static void MakeRoom(Captain& captain) {
        captain.flag = "DE";
        captain.craft1 = captain.craft2 = captain.craft3 = 0;
        for (OwnPart& part : captain.parts) {
            part.working = false;
            // The charging ends far ahead, so that it cannot finish by itself while the steps are
            // played.
            if (RowOf(part)->skill_charge_time > 0) part.charged = captain.now + 20'000;
        }
    }
    // Pointers into the captain let one map serve both reading and writing. They hold only as long
    // as she does, so the map must not outlive the callback of Arrange.
    static auto StocksOf(Captain& captain) {
        Stocks& stocks = captain.stocks;
        return std::map<int, int64_t*>{
            {kFood, &stocks.food}, {kIron, &stocks.iron}, {kCore, &stocks.core}, {kUranium, &stocks.uranium}};
    }
    // Changes what is there and adds nothing: an item without a stack stays missing. Pieces of
    // equipment, whose id_item is not 0, are left alone.
    static void SetCount(Captain& captain, int item, int64_t count) {
        for (const auto& [resource, stock] : StocksOf(captain))
            if (resource == item) *stock = count;
        for (MyItem& stack : captain.items)
            if (stack.id_item == 0 && stack.id_lut_item == item) stack.item_num = static_cast<int>(count);
    }
    // Relies on one stack for each kind, as a second one would replace the first in the map.
    static Wealth Count(Captain& captain) {
        Wealth wealth;
        for (const auto& [resource, stock] : StocksOf(captain)) wealth[resource] = *stock;
        for (const MyItem& stack : captain.items)
            if (stack.id_item == 0) wealth[stack.id_lut_item] = stack.item_num;
        return wealth;
    }

    Captain beginning;
};

TEST_P(ExactPrices, AreEnough) {
    // With no food and no iron the game has to offer uranium for them; otherwise there is plenty
    // of both and the plain price shows.
    const int goods = GetParam().forUranium ? 0 : 1'000'000;
    const auto [rich, later] = BuyWith({{kFood, goods}, {kIron, goods}, {kCore, 10'000}, {kUranium, 100'000}});
    // The price is what has become less. With 1,000,000 iron before and 999,400 after it is 600.
    // An item that has gone altogether costs its whole count, and what was gained does not appear.
    Wealth price;
    for (const auto& [item, count] : rich)
        if (const auto left = later.find(item); left == later.end() || left->second < count)
            price[item] = count - (left == later.end() ? 0 : left->second);
    // An empty price would leave the loop over it with nothing to check.
    ASSERT_FALSE(price.empty()) << "it costs nothing";

    Wealth exact = price;
    // try_emplace leaves the priced resources alone and sets the others to 0, so a purchase that
    // asks for something it does not take fails here.
    for (const int resource : {kFood, kIron, kCore, kUranium}) exact.try_emplace(resource, 0);
    Wealth left = BuyWith(exact).second;
    // If the second purchase did not go through, the exact sum would still be there. The [] gives
    // 0 for an item whose stack has gone.
    for (const auto& [item, count] : price) EXPECT_EQ(left[item], 0) << "item " << item << " for " << count;
    EXPECT_EQ(WWWServer::instance()->nx_basic->uranium_num, left[kUranium]);
}

// The same purchases one after the other, with trouble at the last tap of each.
class TroubledPurchases : public PlayerTest {
protected:
    // One player goes through the purchases without a new beginning, so she gets uranium for all
    // of them at the start.
    TroubledPurchases() : PlayerTest({.advanced = true}) {
        JoinAsGuest();
        server.Obey("do=stocks uranium=100000");
        server.Arrange([](Captain& captain) { captain.flag = "DE"; });  // The first one costs nothing.
        ComeBack();
        Do({"sleep 3", "home"});
    }
    void TryEach(const std::function<void(const std::string& lastTap)>& buy) {
        for (const Purchase& purchase : kPurchases) {
            // These need a beginning of their own.
            if (purchase.forUranium || std::string_view(purchase.name).ends_with("AtOnce")) continue;
            SCOPED_TRACE(purchase.name);
            Log::Info(purchase.name);  // for a step that fails
            // Cuts the way from its last tap. For "a, b" rfind gives 1 and last is 2, which leaves
            // "a," for the way and " b" for the tap. Without a comma npos + 1 is 0, and the whole
            // text is the tap.
            const size_t last = purchase.steps.rfind(',') + 1;
            for (const std::string& step : Split(purchase.steps.substr(0, last), ',', Pieces::Filled)) Tour::Step(step);
            Http::WaitForAll(10);  // what was asked on the way
            buy(purchase.steps.substr(last));
            // The steps of the next purchase start from the home screen, so whatever the trouble
            // has left open is closed here.
            Do({"while BasePop back", "if rectTransform//btnCancel tap rectTransform//btnCancel", "home"});
            server.ExpectStocks(*WWWServer::instance()->nx_basic);
            server.ExpectItems(PublicFunc::instance()->listMyItem);
            if (HasFailure()) return;  // All that follow would fail, too.
        }
    }
};

TEST_F(TroubledPurchases, ThatAreRefusedCostNothing) {
    TryEach([this](const std::string& lastTap) {
        constexpr int kBusy = 31;
        // Refusing all scripts saves knowing which one the tap will ask. It starts only now, as
        // the way to this tap needs proper answers, and ends once the message is there.
        server.Refuse(TestServer::kAllScripts, kBusy);
        Do({lastTap, "wait BasePop"});
        server.Behave();
    });
}

TEST_F(TroubledPurchases, WhoseAnswerComesAfterSheHasLeftAreBooked) {
    TryEach([](const std::string& lastTap) {
        Http::DelayReplies(2);
        Do({lastTap});
        // She may leave only after the order is under way. Going back earlier could mean that
        // nothing was ordered at all.
        WaitFor("her order", [] { return Http::Pending() > 0; });
        Do({"back"});
        Http::DelayReplies(0);
        Do({"sleep 5", "if btnSkip tap btnSkip", "sleep 2"});
    });
}

INSTANTIATE_TEST_SUITE_P(Purchases, ExactPrices, testing::ValuesIn(kPurchases),
                         [](const auto& purchase) { return std::string(purchase.param.name); });

}  // namespace
