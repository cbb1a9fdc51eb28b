// A panel says all that it has to say. Whoever changes something there reads at once what she reads when she opens it
// anew, and whoever leaves it finds the screen behind it as it was.
#include <regex>
#include <set>

#include "engine/app/Tour.h"
#include "tests/support/Home.h"

namespace {

void ExpectNoBlankLabel() {
    static const std::set<std::string> mayBeBlank = {
        "label",         "placeholder",  // of buttons with an icon alone, and of empty inputs
        "txtTitle",                      // The header above all panels has it.
        "txtItctTime",   "txtRepairTime", "m_txt_repair_totaltime",  // Nothing is under work.
        "txtItemNum",    "txtValue",                                 // of a single piece
        "txtCostValue1", "txtCostValue2", "txtDescription",          // The logbook's rows are of several kinds.
    };
    for (const std::string& name : Tour::Look().blankLabels) EXPECT_TRUE(mayBeBlank.contains(name)) << name;
}

// A way into a panel, and what she does there.
struct Visit {
    const char* name;
    std::vector<std::string> way, deeds;
};

class PanelVisits : public HomeTest, public testing::WithParamInterface<Visit> {
protected:
    void Follow(const std::vector<std::string>& steps) {
        for (const std::string& step : steps) DoAndSettle({step}, 30);
    }
    // Without what time alone changes.
    std::vector<std::string> Texts() {
        Settle(90);  // The stocks count up to their amounts.
        ExpectNoBlankLabel();
        std::vector<std::string> texts = Tour::Look().texts;
        static const std::regex countdown(R"(\d(min|s)\b|\d:\d\d)");
        std::erase_if(texts, [](const std::string& text) { return std::regex_search(text, countdown); });
        return texts;
    }
};

TEST_P(PanelVisits, ShowAChangeAsTheNextOneDoes) {
    const auto& [name, way, deeds] = GetParam();
    Do({"server do=damage count=3 durability=35"});
    Follow(way);
    const auto before = Texts();
    Follow(deeds);
    const auto changed = Texts();
    EXPECT_NE(changed, before);
    for (int most = 5; !game->IsMain() && most > 0; --most) Back();
    Follow(way);
    EXPECT_EQ(changed, Texts());
}

const std::string kMenu = "tap m_btn_menu", kSure = "if BasePopSelect tap btnOk";
const Visit kVisits[] = {
    {"Craft", {kMenu, "tap m_btn_itct"}, {"tap CraftCell", "tap m_btn_Itct_immediately"}},
    {"Repairs",
     {kMenu, "tap m_btn_construction", "tap btnConstruction", "tap arrBtnPage 2"},
     {"tap BrokenCell", "tap m_btn_repair_immediately", kSure}},
    {"Resources",
     {"tap m_btn_blackmarket", "tap btnBlack", "tap btnsRadioTap 4"},
     {"tap scrollviewItemBlackRes", "tap btnOk"}},
    {"Inventory",
     {kMenu, "tap m_btn_inventory", "tap arrBtnTap 2"},
     {"tap List_Inventory//btnItem 5", "tap btnSale", "tap btnSure", kSure, "tap List_Inventory//btnItem"}},
    {"Workshop",
     {kMenu, "tap m_btn_inventory", "tap arrBtnPage 2"},
     {"tap btnPluss", "tap btnCrart", "wait ItemCraftEff", "sleep 1", "back"}},
    {"Mail", {"tap btnLogBook", "tap btnsRadioTap 3"}, {"tap btnCollect", "wait ItemRwdEff", "sleep 2", "back"}},
    {"SpecialShop",
     {"tap m_btn_blackmarket", "tap btnBlack", "tap btnsRadioTap 6"},
     {"tap btnBuy", "tap btnOk", "wait ItemCraftEff", "sleep 1", "back"}},
    {"RoomForItems", {kMenu, "tap m_btn_inventory"}, {"tap btnAddInvenCount", "tap btnOk"}},
};
INSTANTIATE_TEST_SUITE_P(Panels, PanelVisits, testing::ValuesIn(kVisits),
                         [](const auto& visit) { return visit.param.name; });

TEST_F(HomeTest, WhoeverLeavesAPanelFindsTheScreenAsItWasAndIsGreetedOnce) {
    const auto buttons = [] {
        std::vector<std::string> names = Tour::Look().buttons;
        std::erase_if(names, [](const auto& name) { return name == "btnSector" || name == "picture"; });  // They drift.
        return names;
    };
    const std::vector<std::vector<std::string>> everywhere{
        {"tap btnRangking"}, {"tap btnOption"}, {"tap btnLogBook"}, {"tap btnColony"}},
        atHome{{kMenu, "tap m_btn_cargo"},
               {kMenu, "tap m_btn_itct"},
               {kMenu, "tap m_btn_inventory"},
               {"tap m_btn_blackmarket"}};
    const auto visit = [&](const std::vector<std::string>& way) {
        SCOPED_TRACE(way.back());
        const auto before = buttons();
        for (const bool greeted : {false, true}) {
            for (const std::string& step : way) DoAndSettle({step}, 60);
            EXPECT_NE(buttons(), before);
            EXPECT_FALSE(greeted && popups->IsShowPop() != 0);
            if (greeted) ExpectNoBlankLabel();
            for (int most = 20; popups->IsShowPop() != 0 && most > 0; --most) {
                popups->OnBackPopUp();
                Settle();
            }
            Back();
            EXPECT_EQ(buttons(), before);
        }
    };
    for (const auto& way : everywhere) visit(way);
    for (const auto& way : atHome) visit(way);
    DoAndSettle({"tap m_btn_adventure"}, 60);
    for (const auto& way : everywhere) visit(way);
}

}  // namespace
