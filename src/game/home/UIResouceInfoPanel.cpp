/*
 * Shows the player's four stocks and three kinds of items, with numbers that count towards their
 * targets. ShowResInfo reads targets and maxima and sets bLoad, before which OnLateFrame counts
 * nothing; GetCollectorRes renews the items alone. A tap on a stock opens the black market at a
 * fitting tab. The panel also has a second, docked place, taken up in the next late frame after
 * docked changes.
 */
#include "game/home/UIResouceInfoPanel.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "game/GameManager.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UISellPanel.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/ItemKinds.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"

template struct Registered<UIResouceInfoPanel>;

namespace {

constexpr float kStockCountPause = 0.2f, kGlide = 0.3f;
// One tab for each button in the order in which Init numbers them: uranium, core, food, iron. The
// last two share a tab.
constexpr EBlackTap kShops[] = {EBlackTap::eUrn, EBlackTap::eItm, EBlackTap::eRes, EBlackTap::eRes};

void Show(int64_t number, Label* label) {
    if (label) label->text = Format("{0:n0}", number);
}

void Count(int64_t& now, int64_t target, Label* label) {
    if (Utills::ChangeValue(now, target)) Show(now, label);
}

// The filling follows the number, and glides where only the store has changed.
void CountStored(int64_t& now, int64_t target, int64_t max, Label& label, Image& bar, float& shown) {
    const bool counted = Utills::ChangeValue(now, target);
    const float rate = max == 0 ? 0 : static_cast<float>(now) / static_cast<float>(max);
    if (counted) Show(now, &label);
    // While the number counts, the bar is set to its exact rate. If only the maximum has changed,
    // it covers 0.3 of the difference per step: from 0.5 towards 0.25 it first goes to 0.425.
    bar.fill = shown = counted ? rate : shown + (rate - shown) * kGlide;
}

int64_t CountOf(const Shared<MyItem>& item) { return item ? item->item_num : 0; }

}  // namespace

void UIResouceInfoPanel::Init() {
    int button = 0;
    // Each handler keeps its own number from 0 to 3, which later serves as index into kShops.
    for (const Ref<Button>& stock : {btnUran, btnCore, btnFood, btnIron})
        Utills::AddButtonEvent(stock, [this, number = button++] { OnResBtn(number); });
}

void UIResouceInfoPanel::ShowResInfo() {
    // The player's data must be there already, as it is used without a test.
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    maxfood = centre ? centre->max_food_num : 0;
    maxiron = centre ? centre->max_iron_num : 0;
    bLoad = true;
    // A stock above its maximum counts only up to it: 1200 of 1000 shows 1000. Without a command
    // centre both maxima are 0, and so are the two targets. Core and uranium have no limit.
    lastfood = std::min(player.food_num, maxfood);
    lastiron = std::min(player.iron_num, maxiron);
    lastcore = player.core_num;
    lasturanium = player.uranium_num;
    ShowMaxima(maxfood, maxiron);
    GetCollectorRes();
}

void UIResouceInfoPanel::ShowMaxima(int64_t food, int64_t iron) {
    const std::string word = Localized("STRKEY#RES#MAX");
    m_txt_maxfood->text = Format("{0} {1:n0}", word, food);
    m_txt_maxiron->text = Format("{0} {1:n0}", word, iron);
}

// Each language writes numbers in its own way.
void UIResouceInfoPanel::InitLocal() {
    ShowMaxima(maxfood, maxiron);
    Show(nowfood, m_txt_food.Get());
    Show(nowiron, m_txt_iron.Get());
    Show(nowcore, m_txt_core.Get());
    Show(nowuranium, m_txt_uranium.Get());
    Show(nowbottle, m_txt_cap.Get());
    Show(nowcan, m_txt_can.Get());
    Show(nowcard, m_txt_card.Get());
}

void UIResouceInfoPanel::GetMyItem() {
    const auto find = [](Shared<MyItem>& item, int type) {
        // An item once found is kept, and looked up again only when it is missing or of another
        // kind. One that is not found counts as 0.
        if (!item || item->id_lut_item != type) item = PublicFunc::instance()->GetMyItem(type);
    };
    find(myItemCap, kBottleCap);
    find(myItemCan, kCatFood);
    find(myItemCard, kCreditCard);
}

void UIResouceInfoPanel::GetCollectorRes() {
    GetMyItem();
    lastbottle = CountOf(myItemCap);
    lastcan = CountOf(myItemCan);
    lastcard = CountOf(myItemCard);
}

void UIResouceInfoPanel::OnResBtn(int button) {
    const Ref<GameManager> game = GameManager::instance();
    if (!game->MarketTrades())
        return PopupManager::instance()->OpenNoticePopup("STRKEY#CANNOT#ENTERBLACKMARKET", false);
    // They would stay in front of the shop, and ask for an answer first.
    if (game->IsOpen(game->uiSell) || game->IsOpen(game->uiBlueprintPickGame)) return;
    game->OpenBlackMarket(EBlackMenu::eBlack, kShops[button]);
}

void UIResouceInfoPanel::Dock() {
    // Remembers which place was applied, so OnLateFrame moves the panel only when docked has
    // changed.
    lies = docked;
    object->rect->at = docked ? dock : home;
    object->SetLocalScale(docked ? dockScale : 1);
    for (const Ref<Label>& limit : {m_txt_maxfood, m_txt_maxiron}) limit->object->SetActive(!docked);
}

void UIResouceInfoPanel::OnLateFrame() {
    if (lies != docked) Dock();
    for (int frame = 0; bLoad && frame < Clock::UsualFrames(); ++frame) CountOn();
}

void UIResouceInfoPanel::CountOn() {
    // As with the ship's gauges, the step that takes the sum past 0.2 seconds only resets it and
    // counts nothing.
    time += FixedStep::kLength;
    if (time > kStockCountPause) {
        time = 0;
        return;
    }
    CountStored(nowfood, lastfood, maxfood, *m_txt_food, *m_img_foodfill, lastfoodrate);
    CountStored(nowiron, lastiron, maxiron, *m_txt_iron, *m_img_ironfill, lastironrate);
    Count(nowcore, lastcore, m_txt_core.Get());
    Count(nowuranium, lasturanium, m_txt_uranium.Get());
    Count(nowbottle, lastbottle, m_txt_cap.Get());
    Count(nowcan, lastcan, m_txt_can.Get());
    Count(nowcard, lastcard, m_txt_card.Get());
}
