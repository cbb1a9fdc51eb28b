// The panel stack: how panels open and close over the home view, and what the screen shows around the one on top.
#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/construction/UIUpgradeSptPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "base/hold/UICargoPanel.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/parts/PartsController.h"
#include "boot/settings/UICredits.h"
#include "boot/settings/UIOption.h"
#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/animation/UIAnimationController.h"
#include "core/widgets/UIButton.h"
#include "engine/templates/ClipPlayer.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIPopTitlePanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/UISector.h"
#include "map/colonies/UIColonyPanel.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UICollector.h"
#include "market/inventory/UIInventory.h"
#include "market/inventory/UISellPanel.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "missions/BlackBoxManager.h"
#include "missions/CBMoveToPlace.h"
#include "missions/EventManager.h"
#include "missions/events/UIKivPannel.h"
#include "missions/logbook/UILogBook.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsDetailPanel.h"
#include "partsui/UIPartsMenu.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsJoyStick.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"
#include "social/guild/UIGuild.h"
#include "social/raid/UIWormhole.h"
#include "social/ranking/UIRanking.h"
#include "weapons/HudTextManager.h"
#include "weapons/SkyBoxMovement.h"

namespace {

constexpr int kFirstStoryGoal = 69;
// The same order as in CheckNewMark: offers at 0, rumours at 1, wanted at 2.
constexpr size_t kRumours = 1, kWanted = 2;  // entries of the black market

// Used by most preparations that take the player away from the ship. ResetHomeView turns the touch
// layer on again once the stack is empty.
void Clear(GameManager& game) {
    game.SetVisibleUITouchPop(false);
    game.DropSelection();
}

void ChangeSound() { SoundManager::instance()->PlaySoundMainSectorUniverse(); }

void Enter(EPLACE place) { EventManager::instance()->CEnterPlace(place); }

// Leaves the home view as it is while the hold or the equipment is open.
void HideCompany(GameManager& game) {
    game.SetColonyPdShipVisible(false);
    game.ShowConstructionShip(false);
}

// Takes all marks of the selected part off the ship.
void ClearMarks(GameManager& game) {
    // There must be a selected part, because it is dereferenced without a test. ShowPanel makes
    // sure of that for details and upgrade through needsPart, and OpenEvents tests it itself. It
    // has to run before DropSelection, which would leave nothing to clear.
    const PartsController& part = *game.selectParts;
    const int id_parts = part.dataParts->id_parts;
    const Ref<PartsManager> ships = game.PM();
    // The shield and the power effect are taken off for sections alone, by the id of the part. The
    // effect below is hidden for other kinds too.
    if (part.kind_parts == DEF_section) {
        ships->HideSectionShield(id_parts);
        ships->HideEffectPowerSuply(id_parts);
    }
    ships->HideEffectNightingGale(id_parts);
    game.SetVisibleUITouchPop(false);
    part.m_partsmoveandreoder->OnUnSelectParts();  // its own shield goes, and it can't stay on another part
    game.m_cameramoveandzoom->ReSetTouch();
}

void OpenGuildPages(GameManager& game) {
    Enter(EPLACE::Guild);
    Clear(game);
}

void OpenSettings(GameManager& game) {
    game.uiOption->ResetOption();
    Clear(game);
}

void OpenItems(GameManager& game) {
    game.uiInventory->ResetInventory();
    Clear(game);
}

void OpenUniverseMap(GameManager& game) {
    ChangeSound();
    game.uiUniverse->Init();
}

void OpenInterceptors(GameManager& game) {
    Enter(EPLACE::Interceptor);
    game.DropSelection();
}

void OpenConstructionShip(GameManager& game) {
    Enter(EPLACE::ConstructShip);
    game.uiConstruction->ResetConstruction();
    Clear(game);
}

void OpenMarket(GameManager& game) {
    Enter(EPLACE::BlackMarket);
    game.uiBlackMarket->ResetBlackMarket();
    // While a shop part waits to be placed, that part is the selection. Dropping it would lose the
    // placing, so its info and menu are hidden instead.
    const bool placing = game.PM()->tempShopLut != nullptr;
    if (placing) game.HideSelectPartsInfoAndMenu();
    else game.DropSelection();
    // Testing the higher index covers both entries, so neither access below can run past the end.
    if (const List<Ref<UIButton>>& menu = game.uiBlackMarket->btnsMenuRadio; menu.size() > kWanted) {
        menu[kRumours]->object->SetActive(!placing);
        // The wanted entry is hidden here but not turned on again, since a player may not have it
        // yet, as is_menu_wanted tells. The rumour entry follows the placing both ways.
        if (placing) menu[kWanted]->object->SetActive(false);
    }
    game.SetVisibleUITouchPop(false);
}

void OpenMap(GameManager& game) {
    ChangeSound();
    Clear(game);
    // The ship fades while the map opens. EnterMap then takes it out of sight and makes it solid
    // again, in that order, so that it doesn't flash up over the map.
    game.FadeMyShip(false);
    game.SetCargoADAndKivADVisible(false);
    if (PopupManager::instance()->IsShowEffectLoading())
        PopupManager::instance()->OpenEffectLoadingPopup(false, true, 0);
}

void OpenRaid(GameManager& game) {
    game.ShowMyShip(false);
    game.ShowConstructionShip(false);
    ChangeSound();
    Clear(game);
}

void OpenHold(GameManager& game) {
    game.PM()->bCargoMode = true;
    HideCompany(game);
}

void OpenEquipment(GameManager& game) {
    game.HideBottomMenu();
    // The view is kept on the first entry alone. With the equipment mode already on, a second call
    // would replace home's view with the one the equipment uses.
    if (!game.PM()->bEquipMode) game.KeepView();
    game.PM()->bEquipMode = true;
    game.uiEquip->ResetMyEquip();
    game.SetVisibleUITouchPop(false);
    HideCompany(game);
}

// The order matters: the marks, the panel and the test for a hangar all read the selected part, so
// it is dropped last. OpenUpgrade and OpenEvents keep to the same order.
void OpenDetails(GameManager& game) {
    ClearMarks(game);
    game.uiPartsDetail->SetDetailPanel(game.selectParts);
    // A hangar's details also list the stored interceptors and their population, which other parts
    // don't have.
    if (game.selectParts->kind_parts == IC_hangar) {
        game.uiPartsDetail->SetItctStrgList();
        game.uiInterceptor->SetPopulation();
    }
    game.DropSelection();
}

void OpenUpgrade(GameManager& game) {
    ClearMarks(game);
    game.uiUpgrade->SetUpgradePanel(game.selectParts);
    game.DropSelection();
}

void OpenEvents(GameManager& game) {
    // The events open with or without a part, so their rule doesn't set needsPart. Without one the
    // details are left as they are.
    if (!game.selectParts) return;
    ClearMarks(game);
    game.uiPartsDetail->SetDetailPanel(game.selectParts);
    game.DropSelection();
}

void EnterMap(GameManager& game) {
    Enter(EPLACE::Sector);
    // The universe map turns this object off while the sector map stays on the stack beneath it,
    // so it has to be turned on again here.
    game.uiSector->object->SetActive(true);
    if (game.skyBox) game.skyBox->SetSkyBoxZoomSectorEnter();
    game.uiSector->SetCameraDefaultSize();
    game.ShowMyShip(false);
    game.FadeMyShip(true);  // It is out of sight now, and must not stay transparent.
    game.ShowConstructionShip(false);
    game.WWWS()->ReqSubHome(IfAlive(&game, &GameManager::ReceivedSubHome));
    game.CheckChangePvpFlag();
    game.uiSector->InitSectorIcon(true);  // what is known already, and at least her own ship
    game.uiSector->StartMoveSectorObject();
}

// The sector map goes out of sight but keeps its place on the stack, so IsOpen still finds it and
// closing the universe leads back to it.
void EnterUniverseMap(GameManager& game) {
    Enter(EPLACE::Universe);
    game.uiSector->object->SetActive(false);
}

void EnterCredits(GameManager& game) {
    game.uiCredits->object->Parent()->SetActive(true);
    game.uiCredits->StartMoveScroll();
}

std::string NameOfSector(GameManager& game) { return game.rm->GetSectorName(game.WWWS()->nx_basic->id_sector); }

std::string NameOfConstructionShip(GameManager& game) {
    return Format("Lv.{0} {1}", game.WWWS()->nx_basic->spt_level, Localized("STRKEY#TITLE#CONSTRUCTION"));
}

// The sell panel is itself on top by now, so the whole stack is searched for the inventory. If it
// isn't there, the sale belongs to the black market.
std::string NameOfShop(GameManager& game) {
    return game.IsOpen(game.uiInventory) ? "STRKEY#TITLE#INVENTORY" : "STRKEY#TITLE#BLACKMARKET";
}

// Turns a fixed key into a function that fits PanelRule::title. A string literal can't be a
// template argument, which is why the keys below are named arrays.
template <const char* Key>
std::string Named(GameManager&) {
    return Key;
}
constexpr char kInventory[] = "STRKEY#TITLE#INVENTORY", kUniverse[] = "STRKEY#TITLE#UNIVERSE",
               kInterceptors[] = "STRKEY#TITLE#INTERCEPTOR#PRODUCT", kMarket[] = "STRKEY#TITLE#BLACKMARKET",
               kCollector[] = "STRKEY#COLLECTOREXCHANGE";

// Keep leaves a bar as the panel before it left it, so what is seen then depends on the way the
// player came.
enum class Hud { Keep, Hide, Show };

// What belongs to a panel: what happens before it opens, and the screen around it while it is on top.
struct PanelRule {
    // RuleOf takes the first rule whose test accepts the object, so a panel should fit one rule
    // alone.
    bool (*fits)(const GameManager&, const Object&);
    // Runs in ShowPanel before the opening animation, and also for a panel that turns out to be
    // open already. It must therefore bear being repeated.
    void (*prepare)(GameManager&) = nullptr;
    Hud home = Hud::Keep, stocks = Hud::Keep, bottom = Hud::Keep;
    // Without a function, or with an empty result, the title bar is hidden. The text may be a
    // STRKEY or a finished name.
    std::string (*title)(GameManager&) = nullptr;
    // Runs at the end of LayOutAround's work on the bars and the title, so it can overrule them:
    // the raid turns the title bar on again this way.
    void (*enter)(GameManager&) = nullptr;
    // ShowPanel tests this before it calls prepare, which would otherwise dereference an empty
    // selection.
    bool needsPart = false;  // it is about the selected part
};

// The member is a template argument, so each panel gets its own plain function and the table can
// be constexpr. A panel that hasn't been created matches nothing. Objects are compared by address.
template <auto Panel>
bool Is(const GameManager& game, const Object& object) {
    return game.*Panel && (game.*Panel)->object == &object;
}

using enum Hud;
using Game = GameManager;
// clang-format off
constexpr PanelRule kPanels[] = {
    {Is<&Game::uiLogBook>, Clear, Hide, Hide, Hide},
    {Is<&Game::uiRanking>, Clear},
    {Is<&Game::uiGuild>, OpenGuildPages},
    {Is<&Game::uiOption>, OpenSettings, Hide, Hide, Hide},
    {Is<&Game::uiCredits>, nullptr, Keep, Keep, Keep, nullptr, EnterCredits},
    {Is<&Game::uiInventory>, OpenItems, Show, Keep, Hide,
     Named<kInventory>, [](Game& game) { game.uiInventory->InventoryEnter(); }},
    {Is<&Game::uiSector>, OpenMap, Hide, Show, Show, NameOfSector, EnterMap},
    // The raid's page has written the boss's name into the title.
    {Is<&Game::uiWormhole>, OpenRaid, Keep, Keep, Keep, nullptr, [](Game& game) { game.uiPoptitle->object->SetActive(true); }},
    {Is<&Game::uiUniverse>, OpenUniverseMap, Show, Show, Hide, Named<kUniverse>, EnterUniverseMap},
    {Is<&Game::uiCargo>, OpenHold, Hide, Hide, Hide, nullptr, [](Game& game) { game.uiCargo->CargoEnter(); }},
    {Is<&Game::uiEquip>, OpenEquipment, Hide, Hide, Hide, nullptr, [](Game& game) { game.uiEquip->EquipEnter(); }},
    {Is<&Game::uiInterceptor>, OpenInterceptors, Show, Show, Show, Named<kInterceptors>},
    {Is<&Game::uiBlackMarket>, OpenMarket, Show, Show, Show, Named<kMarket>},
    {Is<&Game::uiConstruction>, OpenConstructionShip, Show, Show, Show, NameOfConstructionShip},
    {Is<&Game::uiPartsDetail>, OpenDetails, Show, Show, Show, nullptr, nullptr, true},
    {Is<&Game::uiUpgrade>, OpenUpgrade, Show, Show, Show, nullptr, [](Game& game) { game.uiUpgrade->object->SetActive(true); }, true},
    {Is<&Game::uiUpgradeSpt>, [](Game& game) { game.uiUpgradeSpt->SetUpgradeSptPanel(); }, Keep, Keep, Keep, NameOfConstructionShip,
     [](Game& game) { game.uiUpgradeSpt->object->SetActive(true); }},
    {Is<&Game::uiColony>, [](Game& game) { game.DropSelection(); }, Hide, Show, Show, nullptr,
     [](Game& game) { game.uiSector->StartSectorObjCoroutine(); }},
    {Is<&Game::uiBlueprintPickGame>},
    {Is<&Game::uiSell>, nullptr, Keep, Keep, Keep, NameOfShop},
    {Is<&Game::uiCollector>, nullptr, Keep, Keep, Keep, Named<kCollector>},
    {Is<&Game::uiKiv>, OpenEvents, Keep, Keep, Keep, nullptr, [](Game&) { Enter(EPLACE::Kiv); }},
};
// clang-format on

const PanelRule* RuleOf(const GameManager& game, const Object& panel) {
    // A panel without a rule gives null. It still opens, but with no preparation, and the bars
    // around it stay as they are.
    const auto* found = std::ranges::find_if(kPanels, [&](const PanelRule& rule) { return rule.fits(game, panel); });
    return found == std::end(kPanels) ? nullptr : found;
}

template <class Panel>
void SetShown(const Ref<Panel>& panel, Hud wanted) {
    if (wanted != Hud::Keep) panel->object->SetActive(wanted == Hud::Show);
}

// Dresses the screen for the panel on top: first the bars, then the title, then the panel's own
// enter step. The part's side info and the joystick go away whatever the rule says.
void LayOutAround(GameManager& game, const Object& panel) {
    const PanelRule* rule = RuleOf(game, panel);
    if (rule) {
        SetShown(game.uiMain, rule->home);
        SetShown(game.uiResouce, rule->stocks);
        if (rule->bottom != Hud::Keep) game.uiMain->SetVisivleBottom(rule->bottom == Hud::Show);
    }
    game.uiPoptitle->SetOnMap(Is<&Game::uiSector>(game, panel) || Is<&Game::uiUniverse>(game, panel) ||
                              Is<&Game::uiWormhole>(game, panel));
    const std::string title = rule && rule->title ? rule->title(game) : "";
    game.uiPoptitle->object->SetActive(!title.empty());
    // True while the sector map shows a target in detail, even if other panels lie above it.
    const bool overTarget = game.IsOpen(game.uiSector) && game.uiSector->bDetailMode;
    // The target's title must outlive panels that open over it. With the inventory above the
    // target, its name covers the title. Once the map is on top again the cover comes off, and the
    // sector's name isn't written over it. Away from a target the title is simply replaced.
    if (overTarget && game.IsOnTop(game.uiSector)) game.uiPoptitle->Uncover();
    else if (!title.empty() && overTarget) game.uiPoptitle->Cover(title);
    else if (!title.empty()) game.uiPoptitle->SetTitle(title);
    if (rule && rule->enter) rule->enter(game);
    game.uiPartsSideInfo->object->SetActive(false);
    if (game.partsjoystick) game.partsjoystick->object->SetActive(false);
}

// Takes back what the preparations changed: touch is on again, and both the player's ship and the
// construction ship are in sight.
void ResetHomeView(GameManager& game) {
    game.HideSelectPartsInfoAndMenu();
    game.uiPoptitle->object->SetActive(false);
    game.PM()->AllHidePartsRedGrid();
    game.SetVisibleUITouchPop(true);
    game.ShowConstructionShip(true);
    game.ShowMyShip(true);
}

// Builds the home view once the stack is empty: the story's checks first, then the bars and the
// ship, then fresh data from the server, and at the end what may be introduced.
void LayOutHome(GameManager& game) {
    // At this stage of the tutorial the interface has to stay away. The view is reset first and
    // the interface removed after it, and the story's checks and introductions below are skipped.
    if (PublicVar::tutoIdx == TutorialManager::kLeavesRepairs) {
        ResetHomeView(game);
        return game.GoneUIAll();
    }
    const Ref<EventManager> story = EventManager::instance();
    story->ConditionCheck(CONDITION_TYPE::PARTS_CONSTRUCT_COMPLETE, 0, 0, 0);
    if (BlackBoxManager::instance()->GetBlackBoxHaveValue(kFirstStoryGoal) > 0) story->CheckNectEvent({});
    game.SetVisibleMainResouceInfo(true);
    game.SetVisibleMainBottom(true);
    // This has to come before SelectShopParts: it hides the info and menu of the selected part,
    // and would take them from the part being placed.
    ResetHomeView(game);
    const bool placing = game.PM()->tempShopPartscontroller != nullptr;
    if (placing) {
        game.SelectShopParts();
    } else {  // a battle may have taken the part that was being placed
        game.PM()->tempShopLut = nullptr;
        game.uiPartsBottomMenu->object->SetActive(true);
    }
    game.WWWS()->ReqSubHome(IfAlive(&game, &GameManager::ReceivedSubHome));
    story->CompleteCheck();
    game.constructionShip->EnterMain(*game.PM()->myShip, game.WWWS()->nx_basic->spt_level);
    // The order sets who speaks first. The PVP call comes before the equipment's dialogue, which
    // waits if somebody is already speaking.
    game.PVPPhoneDialogCheck();
    game.EquipMenuAppearCheck();
    game.CheckSocialConnect();
    if (game.bPlayLegendPartsCreateAnimation && !placing) game.OfferLegendParts();  // one part at a time
    if (game.uiSector->imgBlockSectorTouch) game.uiSector->imgBlockSectorTouch->SetActive(false);
}

}  // namespace

// An empty stack has no back, so it is tested before the comparison. A panel that is null or
// covered by another gives false.
bool GameManager::IsOnTop(const Ref<Component>& panel) const {
    return panel && !m_uistack.empty() && m_uistack.back() == panel->object;
}

// Finds panels that lie below others as well, unlike IsOnTop.
bool GameManager::IsOpen(const Ref<Component>& panel) const { return panel && m_uistack.Contains(panel->object); }

// At home this holds while no part is selected, and on the sector map while no target is shown in
// detail. With another panel on top it is false.
bool GameManager::IsLookingAround() const {
    return IsMain() ? !selectParts : IsOnTop(uiSector) && !uiSector->bDetailMode;
}

// The way in for the openers of GameManagerOpeners. It drops the request without a reply while
// another panel is changing, then prepares the panel, starts its animation and puts it on the
// stack. When the animation is done, SettingUI lays out the screen.
void GameManager::ShowPanel(Ref<Object> panel) {
    if (bChangeUIAnimation) return;
    HideSystemMenu();
    HudTextManager::instance()->SetVisibleHuds(true);
    const PanelRule* rule = RuleOf(*this, *panel);
    if (rule && rule->needsPart && !selectParts) return;
    // This comes before the test for an open panel, so asking for one again still resets its
    // content and the selection.
    if (rule && rule->prepare) rule->prepare(*this);
    // Also below others: closing its second entry would hide it, and leave the first one without a way back.
    if (m_uistack.Contains(panel)) return RTLOG::CLOGN(panel->name, " is open already.");
    if (uiMainSideBtn) uiMainSideBtn->CloseMainSidepop();
    if (const Ref<UIBase> base = panel->Get<UIBase>()) {
        base->OpenPopAnimation(IfAlive(this, &GameManager::SettingUI));
    } else {
        SetVisibleUITouchPop(true);
        Log::Error(panel->name, " is no panel.");
    }
    // SettingUI looks at whatever is on top when it runs, so the panel must be on the stack before
    // the animation reports back. Otherwise the layout would be made for the panel beneath it, or
    // for home.
    m_uistack.push_back(panel);
}

// The stack alone decides here, not the panel whose animation has ended: empty means home, and
// otherwise the topmost panel's rule applies.
void GameManager::SettingUI() {
    if (!canvasMain) return;  // nothing lies around the panels
    if (m_uistack.empty()) LayOutHome(*this);
    else LayOutAround(*this, *m_uistack.back());
}

// For when a popup or the like has gone and the panel beneath carries on. The top panel is
// refreshed before its callback runs, so the callback meets fresh content. A guided move is ended
// even with an empty stack.
void GameManager::ContinuePanel() {
    if (!m_uistack.empty()) {
        const Ref<UIBase> top = m_uistack.back()->Get<UIBase>();
        top->RefreshPanel();
        top->DoCallBack();
    }
    if (cbMoveToPlace) cbMoveToPlace->EndMoveToPlace();
}

// Takes the top panel off, runs its callback, hides it, and then refreshes what lies below. With
// an empty stack only the guided move is ended.
void GameManager::ClosePanel() {
    if (!m_uistack.empty()) {
        // A copy of the reference, because the entry itself is gone after pop_back. The panel
        // comes off before its callback runs, so a callback that asks about the stack, or opens
        // another panel, no longer finds it there.
        const Ref<Object> closed = m_uistack.back();
        m_uistack.pop_back();
        closed->Get<UIBase>()->DoCallBack();
        // The inventory goes on listening to what the player receives.
        if (!uiInventory || closed != uiInventory->object) closed->SetActive(false);
        if (m_uistack.empty()) {
            // The last panel has gone, so a running CloseAllUI is finished. If its flag stayed
            // set, closing an inner panel later would bring down the ones beneath it too.
            RefreshMainPanel();
            bCloseAllUI = false;
            if (cbMoveToPlace) cbMoveToPlace->MoveToMainCallBack();
        } else {
            m_uistack.back()->Get<UIBase>()->RefreshPanel();
            // This keeps CloseAllUI going. With three panels open, closing the third starts the
            // routine for the second, closing that starts it for the first, and closing the first
            // clears the flag above.
            if (bCloseAllUI) {
                RestartRoutine(&GameManager::CoroutineNextOnBack);
            }
        }
        const auto was = [&](const Ref<Component>& panel) { return panel && closed == panel->object; };
        const bool atHome = home && m_uistack.empty();
        if (atHome && !was(uiSector)) SettleHomeView();
        // Ranking, log book and settings are the panels after which the ships and the Kiv have to
        // be made fully opaque again, wherever the player returns to.
        if (was(uiRanking) || was(uiLogBook) || was(uiOption)) SetMyShipAndKivAndConstructionShipAlpha(1);
    }
    if (cbMoveToPlace) cbMoveToPlace->EndMoveToPlace();
}

// The flag has to be set before the first panel leaves, because ClosePanel reads it to decide
// whether to go on. If going back isn't allowed yet, the routine waits for the moment when it is.
void GameManager::CloseAllUI() {
    bCloseAllUI = true;
    if (MayGoBack()) return LeavePanel();
    RestartRoutine(&GameManager::CoroutineNextOnBack);
}

// A panel that is on its way has to arrive first; it may be the last one, and close by itself.
Routine GameManager::CoroutineNextOnBack() {
    // The wait comes before the test, so at least 0.1 seconds pass even if the way is free at
    // once.
    do co_await Seconds{0.1f};
    while (!MayGoBack());
    // Asked again after the wait, since ClosePanel clears the flag when the last panel has gone.
    if (bCloseAllUI) LeavePanel();
}

// Goes back from the sector map as soon as that is allowed. After the wait it looks again, and
// does nothing if another panel has come on top or the map has closed meanwhile.
Routine GameManager::CoOnBack() {
    do co_await Seconds{0.2f};
    while (!MayGoBack());
    if (IsOnTop(uiSector)) LeavePanel();
}

// Clears everything at one stroke, unlike CloseAllUI: no going back step by step, no panel
// callbacks, just hiding and an empty stack. A missing universe map means that the panels aren't
// there yet.
void GameManager::CloseAllPopUp() {
    if (!uiUniverse) return;
    // Goes through panels of different types in one call and passes over those that are null.
    // void() gives both branches the same type.
    const auto setAll = [](bool shown, const auto&... panels) {
        ((panels ? panels->object->SetActive(shown) : void()), ...);
    };
    setAll(false, uiUniverse, uiSector, uiWormhole, uiConstruction, uiUpgrade, uiUpgradeSpt, uiPartsDetail,
           uiBlackMarket, uiInterceptor, uiCargo, uiEquip, uiPartsSideInfo, uiPoptitle, uiLogBook, uiColony,
           uiBlueprintPickGame, uiSell, uiOption, uiCredits, uiInventory, uiRanking, uiGuild, uiKiv, uiCollector);
    setAll(true, uiMain, uiMainSideBtn, uiResouce, uiPartsBottomMenu);
    // The entries must go along with the hidden panels, or IsOpen would still report them and
    // ShowPanel would refuse to open them again.
    m_uistack.clear();
    // A panel may have faded them out.
    if (const Ref<ClipPlayer> clips = uianimation ? uianimation->object->Get<ClipPlayer>() : Ref<ClipPlayer>())
        clips->SetTime(NameOf(EUiAnimation::main_show), clips->Length(NameOf(EUiAnimation::main_show)));
}

void GameManager::OpenDetailMode() {
    if (cbMoveToPlace) cbMoveToPlace->EndMoveToPlace();
}

void GameManager::CloseDetailMode() {
    // Leaving a detail view takes no panel off the stack, so ClosePanel doesn't carry a running
    // CloseAllUI on. For these three panels it is set going again from here.
    if (bCloseAllUI && (IsOnTop(uiSector) || IsOnTop(uiUniverse) || IsOnTop(uiConstruction))) {
        RestartRoutine(&GameManager::CoroutineNextOnBack);
    }
    if (cbMoveToPlace) cbMoveToPlace->EndMoveToPlace();
}

// ClosePanel calls this when the last panel has closed, so that the texts of the bottom menu show
// what has changed meanwhile.
void GameManager::RefreshMainPanel() {
    if (uiPartsBottomMenu) uiPartsBottomMenu->resTextList.Refresh();
}

// The timers of both reveals end here, after 10 seconds for the equipment button and after 4 for
// the cargo button.
void GameManager::EndSetShowAnimationButton() { uiMain->EndShowAnimationButton2(); }
