// The back key, and everything that goes back like it.
#include "base/construction/UIConstructionPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "base/hold/UICargoPanel.h"
#include "boot/settings/UICredits.h"
#include "boot/settings/UIOption.h"
#include "boot/sound/SoundManager.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Device.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UIInventory.h"
#include "market/picks/SubUIBPPick.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "missions/ClientEventManager.h"
#include "missions/events/UIKivPannel.h"
#include "missions/logbook/UILogBook.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "popups/BasePopup.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "shared/SectorObject.h"
#include "shared/Settings.h"
#include "ship/PartsManager.h"
#include "social/chat/ChatController.h"
#include "social/guild/GuildManager.h"
#include "social/guild/UIGuild.h"
#include "social/raid/UIWormhole.h"
#include "social/ranking/UIRanking.h"
#include "weapons/SkyBoxMovement.h"

namespace {

// What the back key does to the panel on top. After `Handled` it stays, and the home menu is left alone too.
enum class Leave { Close, Stay, Handled };

// A ship of somebody else's stands in place of the player's: it goes, and the panel that showed it comes back.
template <class Panel>
bool LeavePreview(GameManager& game, const Ref<Panel>& panel) {
    // False without a legend ship tells the caller to go on with its own way of closing.
    if (!game.PM()->legendShip) return false;
    // Clearing the legend ship comes first: the next press then fails the test above and leaves
    // the panel itself.
    game.PM()->SetLegendShip({}, 0);
    panel->object->SetActive(true);
    game.uiMain->SetProfileName("");
    panel->HideLegendShipAnimation(
        IfAlive(game.uiMain.Get(), [main = game.uiMain] { main->SetVisibleLegendShip(false); }));
    game.ShowUIInfo(game.PM()->myShip, true);
    game.DropSelection();
    return true;
}

void ShowShipsUnlessOnMap(GameManager& game) {
    if (game.IsOpen(game.uiSector)) return;
    // In the hold and beside the equipment the player's ship lies alone.
    if (!game.PM()->bCargoMode && !game.PM()->bEquipMode) game.ShowConstructionShip(true);
    game.ShowMyShip(true);
}

// A preview takes the first press and the panel the second. The ships are made visible before
// LeavePanel starts the closing animation, since this method itself closes nothing.
Leave LeaveMarket(GameManager& game) {
    if (LeavePreview(game, game.uiBlackMarket)) return Leave::Stay;
    ShowShipsUnlessOnMap(game);
    return Leave::Close;
}

Leave LeaveUniverse(GameManager& game) {
    if (game.uiUniverse->bDetailMode) {
        game.uiUniverse->OnDetailModeOff();
        return Leave::Stay;
    }
    SoundManager::instance()->PlaySoundMainSectorUniverse();
    game.uiSector->object->SetActive(true);
    game.SM()->ReqSectorRefreshQuest();
    return Leave::Close;
}

Leave LeaveRaid(GameManager& game) {
    if (game.bAttackOnItsWay) return Leave::Stay;
    GuildManager::instance()->nPreHp = -1;
    game.PM()->ResetRaidBuff();
    return Leave::Close;
}

// An attack on its way blocks the press and an open detail view uses it up. Sky, sound and cursor
// change just when the map really closes.
Leave LeaveMap(GameManager& game) {
    if (game.bAttackOnItsWay) return Leave::Stay;
    if (game.uiSector->bDetailMode) {
        game.uiSector->EndDetailMode(true);
        return Leave::Stay;
    }
    if (game.skyBox) game.skyBox->SetSkyBoxZoomMainEnter();
    ClientEventManager::instance()->GetCheckBlackMarketMove();
    SoundManager::instance()->PlaySoundMainSectorUniverse();
    game.uiSector->HideCursor();
    return Leave::Close;
}

// Peels off one layer with each press: the previewed part, then the paint preview, then the panel.
// CheckNewMark runs on the last step alone.
Leave LeaveConstruction(GameManager& game) {
    if (game.PM()->tempShopLut) {  // The shop is previewing a part: close only the preview.
        // An empty tempShopLut is what lets the next press get past this branch.
        game.PM()->tempShopLut = {};
        game.uiConstruction->HideDetailViewAnimation();
        return Leave::Stay;
    }
    if (game.PM()->bPaintShowmode) {
        game.uiConstruction->HidePreView();
        return Leave::Stay;
    }
    game.CheckNewMark();
    return Leave::Close;
}

Leave LeaveInterceptors(GameManager& game) {
    game.CheckNewMark();
    return Leave::Close;
}

void BringShipBack(GameManager& game) {
    game.uiMain->ShowGageInfo(game.PM()->myShip);
    game.SetVisibleUITouchPop(true);
}

// Ending the layout editor keeps the hold open and bCargoMode set; a second press then puts the
// ship back and closes.
Leave LeaveHold(GameManager& game) {
    if (game.PM()->bEditLayoutMode) {
        game.uiCargo->ExitLayout();
        return Leave::Stay;
    }
    BringShipBack(game);
    game.PM()->bCargoMode = false;
    game.ConstructionShipReposition();
    return Leave::Close;
}

Leave LeaveEquipment(GameManager& game) {
    BringShipBack(game);
    game.UnSelectParts();
    game.PM()->bEquipMode = false;
    // Flies back to the place and zoom that KeepView stored last.
    game.ReturnToKeptView();
    game.uiEquip->ClearLastItem();
    return Leave::Close;
}

Leave LeaveInventory(GameManager&) {
    PublicFunc::instance()->SetMyItemOffNewMark();
    return Leave::Close;
}

// Handled rather than Stay after a preview, so LeavePanel returns before it hides the system menu.
Leave LeaveLogBook(GameManager& game) { return LeavePreview(game, game.uiLogBook) ? Leave::Handled : Leave::Close; }

Leave LeaveRanking(GameManager& game) {
    if (!LeavePreview(game, game.uiRanking)) return Leave::Close;
    if (game.IsOpen(game.uiSector)) game.uiSector->object->SetActive(true);
    return Leave::Stay;
}

Leave LeaveGuild(GameManager& game) {
    if (game.uiGuild->CheckOnBack()) return Leave::Handled;
    if (LeavePreview(game, game.uiGuild)) return Leave::Stay;
    ShowShipsUnlessOnMap(game);
    return Leave::Close;
}

// Once all drawn blueprints are open, their page and the draw itself close together.
Leave LeaveDraw(GameManager& game) {
    const Ref<SubUIBPPick>& drawn = game.uiBlueprintPickGame->subUIBPPick;
    // Without a shown page whose back button is active, the pick game closes like a plain panel.
    // Handled in the other case stops LeavePanel from closing it a second time.
    if (!drawn || !drawn->object->Shown() || !drawn->btnBack->object->Active()) return Leave::Close;
    game.uiBlueprintPickGame->ClosePopMultiAnimation({});
    return Leave::Handled;
}

// One row of the table: a test for the panel on top and what to do when it is left. Plain function
// pointers let the table be constexpr.
struct BackRule {
    bool (*onTop)(const GameManager&);
    Leave (*leave)(GameManager&);
};

// Makes a separate test function for each panel field, because a plain function pointer has no
// room for a captured field.
template <auto Panel>
bool OnTop(const GameManager& game) {
    return game.IsOnTop(game.*Panel);
}

using Game = GameManager;
// clang-format off
// All others just close.
constexpr BackRule kBackRules[] = {
    {OnTop<&Game::uiBlackMarket>, LeaveMarket},       {OnTop<&Game::uiUniverse>, LeaveUniverse},
    {OnTop<&Game::uiWormhole>, LeaveRaid},            {OnTop<&Game::uiSector>, LeaveMap},
    {OnTop<&Game::uiConstruction>, LeaveConstruction}, {OnTop<&Game::uiInterceptor>, LeaveInterceptors},
    {OnTop<&Game::uiCargo>, LeaveHold},               {OnTop<&Game::uiEquip>, LeaveEquipment},
    {OnTop<&Game::uiInventory>, LeaveInventory},      {OnTop<&Game::uiLogBook>, LeaveLogBook},
    {OnTop<&Game::uiRanking>, LeaveRanking},          {OnTop<&Game::uiGuild>, LeaveGuild},
    {OnTop<&Game::uiBlueprintPickGame>, LeaveDraw},
};
// clang-format on

// The pick game and the events' dialogue finish what they show before anything goes back.
bool HoldsBackKey(const GameManager& game) {
    const Ref<UIBlueprintPickGame>& pick = game.uiBlueprintPickGame;
    const bool cardsLeft =
        pick && pick->subUIBPPick && pick->subUIBPPick->object->Shown() && !pick->subUIBPPick->IsAllBPOpen();
    return cardsLeft || (pick && pick->bAnimate) || (game.uiKiv && game.uiKiv->bOpenDialog);
}

// Only let go of, the part would lie on the ship as if it were bought.
void DeclineParts(GameManager& game) {
    // With the cancel button hidden the press ends here without effect, since OnFrame has already
    // chosen this branch.
    const bool mayCancel = game.uiPartsSideInfo->btnCancel->object->Active();  // not a legend's part
    if (mayCancel) game.OnCancelParts();
}

void AskToLeave() {
    PopupManager::instance()->OpenUrlSelectPopup(Settings::Get().farewell_picture, "STRKEY#EXIT#GAME",
                                                 [] { Device::Get().Quit(); }, {});
}

}  // namespace

// One press does one thing. The tests run from the front of the screen to the back: loss message,
// popup, side windows, a part being placed, a selected part, the panel, and at last the question
// whether to quit. A new screen has to be placed in this order by what it covers.
void GameManager::OnFrame() {
    FitToWindow();
    // The window is fitted in each frame, but the key is dead during battle. MayGoBack's exception
    // for raids therefore serves calls of OnBack that come from elsewhere.
    if (!Input::BackPressed() || PublicFunc::instance()->bBattleIng) return;
    // The screen below still waits for the answer, so nothing there can be left.
    if (WWWS()->HasToldOfLoss()) return PopupManager::instance()->basePopup->ClickOk();
    if (!canvasMain || bChangeUIAnimation || PublicVar::tutoIdx >= 0) return;
    if (objCantTouchImage && objCantTouchImage->Active()) return;
    if (PopupManager::instance()->IsShowPop() != 0) return OnBack();  // It lies in front of all that follows.
    if (bAttackOnItsWay || ClientEventManager::instance()->IsGuiding()) return;
    if (CheckStackSide()) return;
    if (IsMain() && PM()->tempShopPartscontroller) DeclineParts(*this);
    else if (selectParts) DropSelection();
    else if (!IsMain()) OnBack();
    else AskToLeave();
}

// Closes the newest side window that is still open and returns whether there was one. Entries
// whose window was closed by other means are dropped on the way. With the chat below its options
// and the options already closed, one press discards the options' entry, closes the chat and
// returns true.
bool GameManager::CheckStackSide() {
    const Ref<ChatController>& chat = uiMainSideBtn->chatController;
    while (!m_uistackSide.empty()) {
        // While the side buttons are invisible the rest of the stack is kept for later, and the
        // press goes on to the other tests.
        if (uiMainSideBtn->canvasgroup->alpha <= 0) return false;
        // A copy of the reference, because pop_back destroys the entry.
        const Ref<Object> window = m_uistackSide.back();
        m_uistackSide.pop_back();
        if (chat && window == chat->GetChatOptionObject() && chat->IsOpenChatOptionObject()) {
            chat->ShowAndHideOption(false);
            return true;
        }
        if (chat && window == chat->GetChatObject() && chat->IsOpenChatObject()) {
            chat->ForcedOpenClose(false);
            return true;
        }
        if (window == modalPopScrollView->GetOpenModalPopObject() && modalPopScrollView->IsOpenModalPopObject()) {
            modalPopScrollView->OnArrow();
            return true;
        }
    }
    return false;
}

// Only a raid's panel can be left while a battle runs.
bool GameManager::MayGoBack() {
    const Shared<SectorObject>& enemy = SM()->battleObject;
    if (PublicFunc::instance()->bBattleIng && (!enemy || enemy->object_type != OBJ_raid)) return false;
    // A missing animation counts as finished.
    if (bChangeUIAnimation || (uianimation && uianimation->uianimation && uianimation->uianimation->Playing()))
        return false;
    return !HoldsBackKey(*this);
}

// A popup is left first, the panel beneath it by a later press. In a raid battle the panel is left
// even though a popup shows.
void GameManager::OnBack() {
    // Read before OnBackPopUp, which may change what is shown; the test for the video below needs
    // the old value.
    const int popup = PopupManager::instance()->IsShowPop();
    if (popup == 0 || GuildManager::instance()->bRaidBattle) return LeavePanel();
    // LeavePanel asks this itself, so the popup's path has to ask here.
    if (!MayGoBack()) return;
    PopupManager::instance()->OnBackPopUp();
    if (popup != PopupManager::POP_video) HideSystemMenu();
}

void GameManager::LeavePanel() {
    if (!MayGoBack()) return;
    if (IsMain()) {
        ClosePanel();
    } else {
        const auto* rule = std::ranges::find_if(kBackRules, [this](const BackRule& each) { return each.onTop(*this); });
        // Taken before the rule runs, so that the panel to be closed stays the same even if the
        // rule changes the stack.
        const Ref<UIBase> top = m_uistack.back()->Get<UIBase>();
        const Leave leave = rule == std::end(kBackRules) ? Leave::Close : rule->leave(*this);
        if (leave == Leave::Handled) return;
        if (!top) Log::Error(m_uistack.back()->name, " is no panel.");
        else if (leave == Leave::Close) top->ClosePopAnimation(IfAlive(this, &GameManager::SettingUI));
    }
    HideSystemMenu();
}
