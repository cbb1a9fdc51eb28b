// The ways to each panel: from buttons, missions, the story and other panels.
#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/construction/UIUpgradeSptPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "base/hold/UICargoPanel.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "boot/settings/UIOption.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "engine/drawing/Camera.h"
#include "game/GameManager.h"
#include "game/home/CargoAD.h"
#include "game/home/KivAD.h"
#include "game/home/UIMainPanel.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/colonies/UIColonyPanel.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UICollector.h"
#include "market/inventory/UIInventory.h"
#include "market/inventory/UISellPanel.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "missions/events/UIKivPannel.h"
#include "missions/logbook/UILogBook.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsDetailPanel.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/SectorReplies.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "social/guild/UIGuild.h"
#include "social/raid/UIWormhole.h"
#include "social/ranking/UIRanking.h"

namespace {

constexpr float kMapZoom = 2;
constexpr int kGoalThatOpensMarket = 5;
// This goes into the message alone. OpenGuild itself compares no level, it asks IsConstructParts.
constexpr int kGuildLevelNamed = 5;
constexpr int kCargoButton = 4;
constexpr float kCargoReveal = 4;  // seconds

// Takes either a STRKEY or finished text: MaxLevelNotice has to localize its own, since the level
// must be filled in first.
void Say(const std::string& text) { PopupManager::instance()->OpenNoticePopup(text, false); }

}  // namespace

bool GameManager::PlacingInTutorial() { return TutorialManager::KindToMove() != 0; }

// Wider than PlacingInTutorial, as it also counts a shop part that isn't set down yet. The log
// book and the construction panel refuse in both cases, while the black market and the settings
// refuse during the tutorial alone.
bool GameManager::PlacingPart() { return PlacingInTutorial() || PM()->tempShopPartscontroller; }

void GameManager::OpenBlackMarket(EBlackMenu menu, EBlackTap tab) {
    if (PlacingInTutorial()) return;
    // The page has to be stored in the market itself, because ShowPanel runs OpenMarket, which
    // resets the market once more and is told no page.
    uiBlackMarket->SetBlackMarketPage(menu, tab);
    uiBlackMarket->ResetBlackMarket();
    ShowPanel(uiBlackMarket->object);
}

// Asking can change the answer for good: if the inner menu stands at 0 and the goal is complete,
// it is set to 1 in home, and the next call no longer looks at the goal. Without home the market
// doesn't trade.
bool GameManager::MarketTrades() {
    if (home && home->is_menu_black_inner == 0 &&
        BlackBoxManager::instance()->IsBlackBoxGoalComplete(kGoalThatOpensMarket, 0))
        home->is_menu_black_inner = 1;
    return home && home->is_menu_black_inner != 0;
}

void GameManager::OpenLogbook(int tab) {
    if (PlacingPart()) return;
    // This runs before ShowPanel looks at the stack, so a log book that is already open still
    // turns to the wanted tab, though it gets no second entry.
    uiLogBook->ResetLogBook(tab, true);
    ShowPanel(uiLogBook->object);
}

// Keeps home's view, centres the camera and checks the ship before the map is touched. A ship that
// fails the check leaves the map's fields as they were. They are written before ShowPanel, so that
// the map finds them when it opens.
void GameManager::OpenSector(int id_object, bool colonyManagement, bool universe, int universeSector) {
    if (IsOpen(uiSector)) return RTLOG::CLOGN("The sector map is open already.");
    if (bChangeUIAnimation) return;
    if (!ScreenMovesCamera()) {  // On the way back from the map it still sees more than home's view.
        const Ref<Camera> camera = Camera::Main();
        PublicVar::v3MainCameraPos = camera->object->Position();
        PublicVar::mainCameraSize = camera->size;
    }
    CameraMoveCenter(kMapZoom);
    if (PM()->CheckEnterSector() != 0) {
        if (PublicVar::nBattleObjectid != 0) PopupManager::instance()->OpenEffectLoadingPopup(false, true, 0);
        // CameraMoveCenter has just sent the camera off. That move and the centring are stopped
        // first, or they would pull against the move to the part without power.
        StopRoutine(&GameManager::MainShipCenterSetting);
        CancelCameraMove();
        auto parts = PM()->myShip->AllParts();
        // The camera goes to the first part without power, even if there are several. If none is
        // found it stays where it is, and the message opens all the same.
        const auto dark = std::ranges::find(parts, false, &PartsController::bOnPower);
        if (dark != parts.end()) MoveCamera(MoveCameraToParts(&*dark));
        return PopupManager::instance()->OpenBasePopup("STRKEY#ERR#MORE#POWER");
    }
    uiSector->showObjectId = id_object;
    uiSector->bShowColonyManageMent = colonyManagement;
    uiSector->bShowUniverse = universe;
    uiUniverse->showSectorId = universeSector;
    ShowPanel(uiSector->object);
    SM()->ReqSectorRefreshQuest();
}

void GameManager::OpenKiv() {
    if (kivAD && kivAD->id_lut_dialog <= 0) uiKiv->showDialogId = kivAD->id_lut_dialog;
    ShowPanel(uiKiv->object);
}

void GameManager::OpenWormhole() { ShowPanel(uiWormhole->object); }

void GameManager::OpenUniverse() {
    // ShowPanel prepares a panel before it finds it open already, so without this test the sound
    // would be chosen and the map set up again.
    if (!IsOnTop(uiUniverse)) ShowPanel(uiUniverse->object);
}

void GameManager::OpenCargo(Action entered) {
    uiCargo->ResetCargo(std::move(entered));
    ShowPanel(uiCargo->object);
}

// The scenario flag is set before the request goes out. The panel opens later, once the reply has
// passed through ReceivedItctConstruct.
void GameManager::OpenInterceptor(bool scenario) {
    uiInterceptor->bscenariomode = scenario;
    ShowPdItct();
}

void GameManager::ShowPdItct() {
    // The callback holds a copy, so the screen stays held until the reply has been dealt with.
    // Without the copy the hold would end when this method returns, long before the answer.
    const auto hold = PopupManager::instance()->HoldScreen();
    WWWS()->ReqItctConstruct(IfAlive(this, [this, hold](ReqItctConstructOutput& reply) {
        ReceivedItctConstruct(reply.arr_pd_itct, reply.arr_pd_itct_queue, reply.arr_itct);
    }));
}

void GameManager::ReceivedItctConstruct(const List<Shared<PdItct>>& running, const List<Shared<PdItct>>& queued,
                                        Shared<StrgItct> stored) {
    // The parts manager needs the new lists first: SetItctStrgList and ResetInterceptor below are
    // given no data of their own.
    PM()->SetPdItct(running, queued);
    PM()->SetStrgItct(std::move(stored));
    uiPartsDetail->SetItctStrgList();
    uiInterceptor->ResetInterceptor();
    ShowPanel(uiInterceptor->object);
}

void GameManager::OpenConstruction(EConstructPage page, EConstructTap tab) {
    if (PlacingPart()) return;
    uiConstruction->SetMeneScene(PublicVar::bShowWorldQuest);
    uiConstruction->SetPageAndTap(page, tab);
    ShowPanel(uiConstruction->object);
}

void GameManager::OpenSellPanel() { ShowPanel(uiSell->object); }

void GameManager::OpenCollection() { Say("STRKEY#COMING#SOON"); }

void GameManager::OpenInventory(EInventoryPage page, EInventoryTap tab) {
    uiInventory->SetPageAndTap(page, tab);
    ShowPanel(uiInventory->object);
}

// The part comes as a copy of the reference, so it stays the target even if the caller passed the
// selection, which is dropped before the panel opens.
void GameManager::OpenEquip(Ref<PartsController> parts, int slot) {
    uiEquip->showParts = parts;
    uiEquip->showIndex = slot;
    DropSelection();  // A part that lies on others goes back to its place.
    ShowPanel(uiEquip->object);
}

// The panel opens from the reply, after its items and remaining time are filled in. As in
// ShowPdItct, the captured hold keeps the screen held until then.
void GameManager::OpenUICollector() {
    const auto hold = PopupManager::instance()->HoldScreen();
    WWWS()->ReqCollectorShopList(IfAlive(this, [this, hold](ReqCollectorShipListOutput& reply) {
        uiCollector->SetCollectionItem(reply.arr_collector, reply.dt_remain);
        ShowPanel(uiCollector->object);
    }));
}

void GameManager::OpenRanking(int tab) {
    uiRanking->ResetRanking(tab);
    ShowPanel(uiRanking->object);
}

void GameManager::OpenGuild(EGuildUIPage page) {
    if (IsConstructParts(GUILD_PARTS01)) {
        GuildManager::instance()->SetMiddleHideNewMark(false);
        uiGuild->ResetUIGuild(page);
        return ShowPanel(uiGuild->object);
    }
    // The message has two lines: that the guild's part doesn't exist, and which part is needed at
    // which level.
    PopupManager::instance()->OpenBasePopup(
        Concat(Localized("STRKEY#GUILD#ERRNOEXISTGUILDPARTS"), "\n",
               Format(Localized("STRKEY#GUILD#NEEDLEVELPARTS"), Localized("STRKEY#PARTS#GUILD01"), kGuildLevelNamed)));
}

void GameManager::OpenOption(EOptionTap tab) {
    if (PlacingInTutorial()) return;
    // With none the tab isn't touched here. A chosen tab is set before ShowPanel, whose
    // preparation calls ResetOption.
    if (tab != EOptionTap::none) uiOption->OnRadioButtonTap(tab);
    ShowPanel(uiOption->object);
}

void GameManager::OpenMyColony() {
    uiColony->colonyItct = nullptr;
    WWWS()->ReqMyColony(IfAlive(this, &GameManager::ReceivedReqMyColonyItct));
}

// Serves both to open the panel and to renew it. With no colonies left, a panel on top is closed,
// and otherwise a notice appears. With three colonies, a panel on top is filled again in place,
// and otherwise it is filled and then shown. The number in home is updated in each case.
void GameManager::ReceivedReqMyColonyItct(ReqMyColonyOutput& reply) {
    home->my_colony_num = reply.arr_my_colony.Count();
    const bool onTop = IsOnTop(uiColony);
    if (reply.arr_my_colony.empty()) return onTop ? LeavePanel() : Say("STRKEY#NO#EXIST#MYCOLONY");
    uiColony->SetMyColony(reply);
    if (!onTop) ShowPanel(uiColony->object);
}

// Nothing changes until the popup hands back a name, so leaving it without one keeps the old name.
void GameManager::OpenNickName() {
    PopupManager::instance()->OpenShipNameInputPopup(IfAlive(this, [this](const std::string& name) {
        BlackBoxManager::instance()->ChangeNickname();
        WWWS()->SetUserName(name);
        uiMain->SetProfileName("");
    }));
}

// Plays the video if it is forced or the hold is still locked, meaning is_menu_cargo is 0 and
// is_cargo_ad is 1. With is_menu_cargo at 1 and no force, it just reports the place to the event
// manager. A forced call works even before home has arrived.
void GameManager::OpenHasteAd(bool bforced) {
    const bool locked = home && home->is_menu_cargo == 0 && home->is_cargo_ad == 1;
    if (cargoAD) cargoAD->HideAD(true);
    if (!bforced && !locked) return EventManager::instance()->CEnterPlace(EPLACE::HasteAd);
    // The main canvas is out of sight during the video, and the callback has to bring it back
    // before it reveals the cargo button on it.
    canvasMain->SetActive(false);
    PopupManager::instance()->OpenVideoPlayerPopup(IfAlive(this, [this] {
        canvasMain->SetActive(true);
        uiMain->SetShowAnimationButton(0, kCargoButton, {});
        CallLater(kCargoReveal, [this] { EndSetShowAnimationButton(); });
        WWWS()->DoCargoEnterAble();
        uiFormationSideBtn->object->SetActive(true);
    }));
}

// This and ShowPartsUpgrade need a selected part. Without one ShowPanel returns without a word,
// since the rules of both panels have needsPart set. ShowSptUpgrade works without a selection.
void GameManager::ShowPartsInfo() { ShowPanel(uiPartsDetail->object); }

void GameManager::ShowPartsUpgrade() { ShowPanel(uiUpgrade->object); }

void GameManager::ShowSptUpgrade() { ShowPanel(uiUpgradeSpt->object); }

void GameManager::MaxLevelNotice(int level) { Say(Format(Localized("STRKEY#PART#LEVEL#MAX"), level)); }
void GameManager::DontPushInvenNotice() { Say("STRKEY#UNALBLE#CARGOSERVICE"); }
void GameManager::DontSellNotice() { Say("STRKEY#ERR#ENABLE#SELL#PARTS"); }
void GameManager::NeedUpgradeCompleteNotice() { Say("STRKEY#DOBUILDING#PARTS"); }
void GameManager::NowBrokenPartsNotice() { Say("STRKEY#DESTROYED#PARTS"); }
void GameManager::DontSellFoodIronParts() { Say("STRKEY#ERR#FOODANDIRON#NEED#ONE"); }
