// The pages and tabs of the black market, and how it comes and goes.
#include "market/UIBlackMarketPanel.h"

#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/construction/UIUpgradeSptPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "base/hold/UICargoPanel.h"
#include "core/IfAlive.h"
#include "core/SetGrey.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "game/home/ScrollViewLoading.h"
#include "game/home/UIMainSideBtn.h"
#include "map/UISector.h"
#include "map/colonies/UIColonyPanel.h"
#include "map/universe/UIUniverse.h"
#include "market/inventory/UICollector.h"
#include "market/inventory/UIInventory.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsDetailPanel.h"
#include "partsui/crafting/SubUICraftItem.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"
#include "social/raid/UIWormhole.h"

template struct Registered<UIBlackMarketPanel>;

namespace {
constexpr int kCentreLevelForBlueprints = 4;
// From top to bottom, in the order of the entry buttons in SetMeneScene. The length of the chosen
// table also decides how many buttons are placed.
constexpr float kEntryHeightsOfThree[] = {125, -34.8f, -195.5f}, kEntryHeightsOfTwo[] = {44, -116};
// 20 steps of 0.01 seconds make a fade of at least 0.2 seconds; frames longer than a step stretch
// it.
constexpr int kButtonFadeSteps = 20;
constexpr float kButtonFadeStepSeconds = 0.01f;

// How the market opens over another panel, and how it closes again.
struct PanelBelow {
    std::vector<EUiAnimation> opening, closing;
    bool hidesSideButtons = false;
    // Called when the closing clips have been queued, not when they have played.
    void (*afterwards)(GameManager& game) = nullptr;
};

void ListProductionAgain(GameManager& game) { game.uiInterceptor->ResetMakeItctScrollView(); }
void SelectRecipeAgain(GameManager& game) { game.uiInventory->subUICraft->OnReSelect(); }

// Used for opening and for closing, with the same panel both times, so each case has to describe
// both ways. The order of the clips counts: over the upgrade panel, upgrade and then main are
// hidden, and on closing main returns before upgrade. An empty panel stands for the main view.
PanelBelow MarketOver(const GameManager& game, const Ref<Object>& panel) {
    using enum EUiAnimation;
    // A panel that the game doesn't have matches nothing; the test for it comes before its object
    // is read.
    const auto is = [&](const Ref<Component>& other) { return other && panel == other->object; };
    if (!panel) return {{main_hide}, {blackmarket_hide_mainside, main_show}};
    if (is(game.uiConstruction) || is(game.uiCollector) || is(game.uiUniverse))
        return {{titleandres_hide}, {blackmarket_hide, titleandres_show}, true};
    if (is(game.uiInterceptor))
        return {{titleandres_hide}, {blackmarket_hide, titleandres_show}, true, ListProductionAgain};
    if (is(game.uiSector)) return {{titleandres_hide}, {blackmarket_hide_mainside, titleandres_show}};
    if (is(game.uiCargo)) return {{cargo_hide}, {blackmarket_hide, cargo_show}, true};
    if (is(game.uiInventory)) return {{inventory_hide}, {blackmarket_hide, inventory_show}, true, SelectRecipeAgain};
    if (is(game.uiWormhole)) return {{}, {blackmarket_hide, wormhole_show_sector}, false, SelectRecipeAgain};
    if (is(game.uiUpgrade)) return {{upgrade_hide, main_hide}, {blackmarket_hide_mainside, main_show, upgrade_show}};
    if (is(game.uiPartsDetail))
        return {{partsinfo_hide, main_hide}, {blackmarket_hide_mainside, main_show, partsinfo_show}};
    if (is(game.uiColony)) return {{mycolony_hide}, {blackmarket_hide, mycolony_show}};
    if (is(game.uiUpgradeSpt))
        return {{upgradespt_hide, titleandres_hide}, {blackmarket_hide, titleandres_show, upgradespt_show}, true};
    // Under any other panel nothing is hidden, so on closing only the market itself has to go.
    return {{}, {blackmarket_hide}};
}
}  // namespace

void UIBlackMarketPanel::Init() {
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    Utills::AddButtonEvent(btnBlack, [this] { OnDepthBlack(); });
    Utills::AddButtonEvent(btnRumor, [this] { OnDepthRumor(); });
    Utills::AddButtonEvent(btnWanted, [this] { OnDepthWanted(); });
    Utills::AddButtonEvent(btnRef, [this] { OnSpecialRefresh(); });
    // `i` is captured by value, so each button keeps its own number after the loop has moved on.
    for (int i = 0; i < btnsMenuRadio.Count(); ++i)
        Utills::AddButtonEvent(btnsMenuRadio[i]->GetBtn(), [this, i] { OnRadioButton(btnsMenuRadio, i); });
    TabRow::Bind(btnsRadioTap, [this](int i) { OnRadioButton(btnsRadioTap, i); });

    txtSpecialRefreshValue->text = Concat(WWWS()->nx_basic->change_collector_uranium);
    // This is called for its side effect: it stores the first shop as the tab to open on the
    // shops' page. The page itself goes back to eNone on the next line, so the panel starts with
    // the choice of entries.
    SetBlackMarketPage(EBlackMenu::eBlack, FirstShop());
    page = EBlackMenu::eNone;
    ResetBlackMarket();
    canvasGroup->alpha = 0;
}

// Its page is prepared while it is still hidden, and no routine starts then.
void UIBlackMarketPanel::OnEnable() { StartRoutine(&UIBlackMarketPanel::CheckWantedTime); }

// It can be closed before it has faded back in after a draw, or while the wanted button blinks.
void UIBlackMarketPanel::OnDisable() {
    if (!imgBlockTouch) return;
    SetPickEnd();
    NoTouchBlock();
    // The blinking can stop at any alpha, and the button would otherwise come back half faded.
    btnWanted->object->Get<CanvasGroup>()->alpha = 1;
}

void UIBlackMarketPanel::SetBlackMarketPage(EBlackMenu emenu, EBlackTap etap) {
    page = emenu;
    // A page whose number lies outside arrlasttap is set, but no tab is kept for it. A negative
    // number fails the test as well, since the cast turns it into a very large one.
    if (const auto place = static_cast<size_t>(emenu); place < arrlasttap.size())
        arrlasttap[place] = static_cast<int>(etap);
}

// Makes the panel match `page`: the choice of entries for eNone, neither entries nor lists nor a
// back button for the scenario, and the menus with their lists otherwise.
void UIBlackMarketPanel::ResetBlackMarket() {
    SetMeneScene();
    const bool entry = page == EBlackMenu::eNone, scene = page == EBlackMenu::escenario;
    objFirstpop->SetActive(entry);
    objBlackMarket->SetActive(!entry && !scene);
    btnBack->object->SetActive(!scene);
    // From here SelectMenu fills the page and goes on to the tab that was last open on it.
    if (!entry && !scene) OnRadioButton(btnsMenuRadio, static_cast<int>(page));
}

void UIBlackMarketPanel::SetMeneScene() {
    // Without home data the wanted list counts as closed, and both ways to it are hidden.
    const bool wanted = GM()->home && GM()->home->is_menu_wanted > 0;
    btnWanted->object->SetActive(wanted);
    btnsMenuRadio[static_cast<size_t>(EBlackMenu::eWanted)]->object->SetActive(wanted);

    const Ref<Button> entries[] = {btnBlack, btnRumor, btnWanted};
    using Heights = std::span<const float>;
    const Heights heights = wanted ? Heights(kEntryHeightsOfThree) : Heights(kEntryHeightsOfTwo);
    const bool trades = GM()->MarketTrades();
    // With two heights the loop ends before btnWanted, which is hidden then. It must therefore
    // stay last in `entries`.
    for (size_t i = 0; i < heights.size(); ++i) {
        entries[i]->object->rect->at = {0, heights[i]};
        SetGrey(*entries[i]->object, !trades);  // It still tells why.
    }
}

// Answers whether the market trades yet, and gives the reason in a dialog if not. Enter then stops
// before it has changed the page.
bool UIBlackMarketPanel::QuestCompleteCheck() {
    if (GM()->MarketTrades()) return true;
    POPM()->OpenDialogPopup({SetPickGameDialog(0, Localized("STRKEY#BLACKMARKETQUESTCOMPLETECHECK"))}, {}, false);
    return false;
}

void UIBlackMarketPanel::Enter(EBlackMenu menu) {
    if (!QuestCompleteCheck()) return;
    // Only the shops' page has a choice of first shop. For the other pages ePack merely serves as
    // a tab number.
    SetBlackMarketPage(menu, menu == EBlackMenu::eBlack ? FirstShop() : EBlackTap::ePack);
    ResetBlackMarket();
    OnRadioButton(btnsMenuRadio, static_cast<int>(menu));
}

// Where nothing is sold for money, the market opens with the special shop and not with the
// packages.
EBlackTap UIBlackMarketPanel::FirstShop() {
    return PublicFunc::instance()->SellsForMoney() ? EBlackTap::ePack : EBlackTap::eSpecialShop;
}

bool UIBlackMarketPanel::SellsBlueprints() {
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    // A missing centre counts as one whose level is too low. Level 3 is refused and level 4 is
    // enough.
    return centre && centre->level >= kCentreLevelForBlueprints;
}

void UIBlackMarketPanel::OnRadioButton(const List<Ref<UIButton>>& btns, int idx) {
    // Menus and tabs share this handler, and the address of the list tells which was tapped.
    // Callers must therefore pass the member itself; a copy of btnsRadioTap would be taken for the
    // menus.
    const bool tabs = &btns == &btnsRadioTap;
    // The level is checked before a button is marked as chosen, so a refused tap leaves the
    // current tab as it is.
    if (tabs && page == EBlackMenu::eBlack && idx == static_cast<int>(EBlackTap::eBpt) && !SellsBlueprints())
        return POPM()->OpenBasePopup(
            Format(Localized("STRKEY#CONSTRUNCTION#LIST#NEEDCCLEVEL"), kCentreLevelForBlueprints));
    if (tabs) TabRow::Choose(btns, idx);
    else TabRow::ChooseButton(btns, idx);
    if (tabs) SelectTab(idx);
    else SelectMenu(static_cast<EBlackMenu>(idx));
    // This comes last because the marks depend on the page, and because opening the uranium or
    // blueprint tab reports it through SetRichNewMark or SetBPPickNewMark.
    ShowOfferMarks();
}

void UIBlackMarketPanel::SelectMenu(EBlackMenu menu) {
    // The page must be set before the tab is chosen below, as OnRadioButton and SelectTab both go
    // by it.
    page = menu;
    imgWantedIcon->SetActive(menu == EBlackMenu::eWanted);
    txtWantedCount->object->SetActive(menu == EBlackMenu::eWanted);
    if (menu == EBlackMenu::eBlack) {
        ShowTabs({"STRKEY#BLACK#MIDDLETAP#PACKAGE", "STRKEY#BLACK#MIDDLETAP#BLUEPRINTS",
                  "STRKEY#BLACK#MIDDLETAP#UPGRADEITEM", "STRKEY#BLACK#MIDDLETAP#RES", "STRKEY#BLACK#MIDDLETAP#URANIUM",
                  "STRKEY#BLACK#MIDDLETAP#URASHOP#NOR"});
        RefreshSpecialShopMenu();
    } else if (menu == EBlackMenu::eRumor) {
        ShowTabs({"STRKEY#BLACK#MIDDLETAP#RUMOR"});
        // The answer may take a while. Until it comes, SelectTab finds the list absent and shows
        // the loading sign.
        WWWS()->ReqRumor(IfAlive(this, &UIBlackMarketPanel::SetRumor), TellingThatNoListCame(menu));
    } else if (menu == EBlackMenu::eWanted) {
        ShowTabs({""});  // the hunting charges stand there
        AskForWantedList();
    } else {
        // Other pages have no tabs, so no remembered tab is looked up for them.
        return;
    }
    // This goes through OnRadioButton once more, now with the row of tabs, and reopens the tab
    // last used on this page.
    OnRadioButton(btnsRadioTap, arrlasttap[static_cast<size_t>(menu)]);
}

// Buttons beyond the labels are hidden, so one label leaves one tab. On the shops' page the labels
// must follow the order of EBlackTap, because a tab's place is cast to that type.
void UIBlackMarketPanel::ShowTabs(std::initializer_list<const char*> labels) {
    for (size_t i = 0; i < btnsRadioTap.size(); ++i) {
        btnsRadioTap[i]->object->SetActive(i < labels.size());
        txtRadioTap[i]->text = i < labels.size() ? Localized(labels.begin()[i]) : "";
    }
}

void UIBlackMarketPanel::ShowOfferMarks() {
    const Ref<PublicFunc> marks = PublicFunc::instance();
    const bool shops = page == EBlackMenu::eBlack;
    if (objSubscriptionwithdrawal) objSubscriptionwithdrawal->SetActive(false);
    objSpecialNewMark->SetActive(shops && marks->CheckSpecialNewMark());
    // The blueprint mark also asks for the centre's level; otherwise it would lead to a tab that
    // refuses to open.
    objBppickNewMark->SetActive(shops && SellsBlueprints() && marks->CheckBPPickNewMark());
    objRichNewMark->SetActive(shops && marks->CheckRichNewMark());
    // The menu's own mark goes with the last of its tabs'.
    if (shops)
        btnsMenuRadio[static_cast<size_t>(EBlackMenu::eBlack)]->newMark->SetActive(
            objSpecialNewMark->Active() || objBppickNewMark->Active() || objRichNewMark->Active());
}

void UIBlackMarketPanel::SelectTab(int tab) {
    if (page == EBlackMenu::eNone || page == EBlackMenu::escenario) return;
    // The tab is remembered before anything else, because ShowsShop reads this entry, here and
    // again when a reply arrives.
    arrlasttap.at(static_cast<size_t>(page)) = tab;
    // A list still gliding, or scrolled far down, would otherwise carry its place over into the
    // new tab.
    scrollViewRect->StopMovement();
    scrollViewRect->content->at = Vec2(0);
    btnRef->object->SetActive(ShowsShop(EBlackTap::eSpecialShop));
    // Rumours and wanted keep the loading sign only while their list hasn't come. For the shops
    // this switches it off, and AwaitShop switches it on again where the server has to be asked.
    SetVisibleLoading(AwaitsList());
    if (page == EBlackMenu::eWanted) RefreshWantedScrollview(tab);
    else if (page == EBlackMenu::eRumor) RefreshRumorScrollview(tab);
    else SelectShop(static_cast<EBlackTap>(tab));
}

// Cases that leave the switch with break have their goods at hand and draw them at once. The
// others return, and the list is drawn when the answer arrives or, for the upgrade items, by
// SetBpShop.
void UIBlackMarketPanel::SelectShop(EBlackTap tab) {
    switch (tab) {
        case EBlackTap::eUrn:
            PublicFunc::instance()->SetRichNewMark();
            // The packages come first. While there are none, the case falls through and
            // FetchOffers is called; with packages but no uranium list, only that list is fetched.
            // When both are there, the tab is drawn at once.
            if (!listPackShop.empty() && listUraShop.Absent()) return FetchUranium(AwaitShop(tab));
            [[fallthrough]];
        case EBlackTap::ePack:
            if (listPackShop.empty()) return FetchOffers(AwaitShop(tab));
            break;
        case EBlackTap::eBpt:
            PublicFunc::instance()->SetBPPickNewMark();
            if (listPackShop.empty()) FetchOffers();  // One of them stands here, too.
            return WWWS()->ReqBpShop(1, IfAlive(GM().Get(), &GameManager::ReceivedBpShop), AwaitShop(tab));
        case EBlackTap::eItm: return SetBpShop(UpgradeItems(), false);
        case EBlackTap::eRes: return WWWS()->ReqResShop(IfAlive(this, &UIBlackMarketPanel::SetResShop), AwaitShop(tab));
        case EBlackTap::eSpecialShop:
            return WWWS()->ReqSpecialShop(IfAlive(this, &UIBlackMarketPanel::SetSpecialShop), AwaitShop(tab));
    }
    RefreshBlackMarketScrollview(tab);
}

bool UIBlackMarketPanel::ShowsShop(EBlackTap tab) const {
    return page == EBlackMenu::eBlack && arrlasttap[0] == static_cast<int>(tab);
}

bool UIBlackMarketPanel::AwaitsList() const {
    return (page == EBlackMenu::eRumor && listRumor.Absent()) || (page == EBlackMenu::eWanted && !tempOutput);
}

Refused UIBlackMarketPanel::TellingThatNoListCame(EBlackMenu menu) {
    return IfAlive(this, [this, menu](const DefaultMsg&) {
        // The refusal can come when another page is open, or when the list has arrived by another
        // request. In both cases there is nothing to tell.
        if (page != menu || !AwaitsList()) return;
        SetVisibleLoading(false);
        ShowEmptyNotice(true, "STRKEY#RANKING#FAILED");
    });
}

Refused UIBlackMarketPanel::AwaitShop(EBlackTap tab) {
    // As an argument of the request, this runs before the request is sent, so the sign is up
    // before an answer can come.
    SetVisibleLoading(true);
    return IfAlive(this, [this, tab](const DefaultMsg&) {
        // If another tab has been opened meanwhile, its rows must stay. Otherwise whatever the
        // list already holds is drawn, so a refusal doesn't leave the loading sign turning.
        if (!ShowsShop(tab)) return;
        SetVisibleLoading(false);
        RefreshBlackMarketScrollview(tab);
    });
}

void UIBlackMarketPanel::RefreshBlackMarketScrollview(EBlackTap tab) {
    // The rumours and the wanted list use the same scroll area, so a late answer for a shop must
    // not draw over them.
    if (page != EBlackMenu::eBlack) return;
    switch (tab) {
        case EBlackTap::ePack: CreatePackScrollview(listPackShop); return ExplainEmptiness(listPackShop);
        case EBlackTap::eBpt: return CreateBpScrollview(listBpShop);
        // Upgrade items and blueprints are drawn from the same listBpShop, so it has to be filled
        // for the tab that is open.
        case EBlackTap::eItm: CreateItemScrollview(listBpShop); return ExplainEmptiness(listBpShop);
        case EBlackTap::eRes: CreateResScrollview(listResShop); return ExplainEmptiness(listResShop);
        case EBlackTap::eUrn:
            CreateUraScrollview(listUraShop);
            if (ListContent()->ChildCount() == 0) ExplainEmptiness(listUraShop);  // Packages may stand there alone.
            return;
        case EBlackTap::eSpecialShop:
            CreateSpecialShopScrollview(listSpecialShop, scrollviewCollector);
            return ExplainEmptiness(listSpecialShop);
    }
}

void UIBlackMarketPanel::ClearList() {
    // The rows go at once, so that a count of the children right afterwards doesn't find old ones.
    ListContent()->DestroyChildrenNow();
    scrollViewLoading = nullptr;
    for (const Ref<Label>& label : {txtNoItemInMarket, myBluePrint, txtNoItemInMyBp}) label->object->SetActive(false);
}

void UIBlackMarketPanel::ShowEmptyNotice(bool shown, const char* text) {
    txtNoItemInMarket->object->SetActive(shown);
    txtNoItemInMarket->text = Localized(text);
}

// The rows of the tab before go at once.
void UIBlackMarketPanel::SetVisibleLoading(bool bshow) {
    // Only switching the sign on empties the list; switching it off just uncovers the viewport.
    if (bshow) ClearList();
    uiRotateAnim->SetActive(bshow);
    btnRef->interactable = !bshow;  // Nobody pays for other goods before she has seen these.
    scrollViewRect->viewport->object->SetActive(!bshow);
}

Routine UIBlackMarketPanel::BtnFadeIn(Ref<CanvasGroup> group) {
    for (int step = 1; step <= kButtonFadeSteps; ++step) {
        // The cast makes this a division of fractions. With whole numbers, each step before the
        // last would give 0. The alpha climbs from 0.05 to exactly 1.
        group->alpha = static_cast<float>(step) / kButtonFadeSteps;
        co_await Seconds{kButtonFadeStepSeconds};
    }
}

Routine UIBlackMarketPanel::BtnFadeOut(Ref<CanvasGroup> group) {
    // The first step is already 0.95, since the group is expected to be fully visible, and the
    // last one reaches exactly 0.
    for (int step = kButtonFadeSteps - 1; step >= 0; --step) {
        group->alpha = static_cast<float>(step) / kButtonFadeSteps;
        co_await Seconds{kButtonFadeStepSeconds};
    }
}

void UIBlackMarketPanel::OpenPopAnimation(Action action) {
    const Ref<GameManager> game = GM();
    // The panel on top of the stack is remembered, because closing needs the same one. This must
    // run before the market itself is put on the stack, or the market would be taken for the panel
    // below.
    objFrontpop = game->IsMain() ? Ref<Object>() : game->m_uistack.back();
    openCallback = std::move(action);

    const PanelBelow below = MarketOver(*game, objFrontpop);
    if (below.hidesSideButtons) game->uiMainSideBtn->object->SetActive(false);
    for (const EUiAnimation clip : below.opening) Queue().AddAnimation(clip);
    // The page chooses the clip, so it has to be set before the panel opens.
    PlayOpening({page == EBlackMenu::escenario ? EUiAnimation::blackmarket_show_bg
                 : page == EBlackMenu::eNone   ? EUiAnimation::blackmarket_show_depth
                                               : EUiAnimation::blackmarket_show_pop});
}

void UIBlackMarketPanel::ClosePopAnimation(Action action) {
    const Ref<GameManager> game = GM();
    closeCallback = std::move(action);
    // The side buttons come back whether or not the opening hid them, so nothing about that has to
    // be remembered.
    game->uiMainSideBtn->object->SetActive(true);

    // Asking again with the panel kept from the opening gives the closing clips that belong to it,
    // even if the stack has changed.
    const PanelBelow below = MarketOver(*game, objFrontpop);
    for (const EUiAnimation clip : below.closing) Queue().AddAnimation(clip);
    if (below.afterwards) below.afterwards(*game);
    // The closing clips are in the queue already, so none are passed here.
    PlayClosing({});
}
