// The fight step by step, and every way in which it can end.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/BattleNoticeManager.h"
#include "battle/screens/UIBattlePanel.h"
#include "battle/screens/UIBattleResult.h"
#include "battle/screens/UIBattleSituation.h"
#include "boot/OpeningManager.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/objects/World.h"
#include "engine/widgets/Input.h"
#include "map/SectorManager.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/SectorObject.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// The step per call is this speed times the length of a fixed step, so the marker's pace does not
// depend on the frame rate.
constexpr float kAimMarkerCellsPerSecond = 20;
constexpr KindRange kWantedFlags{20'001, 29'999};

// Every part on the ship is called, destroyed ones included; DoBattle has to cope with that.
void LetPartsAct(const ShipData& ship) {
    for (PartsController& part : ship.AllParts()) World::Guard(&part, [&part] { part.DoBattle(); });
}

// Craft still waiting in the hangar are inactive and get no turn, so a launch has to activate them
// first.
void LetCraftAct(const ShipData& ship) {
    for (const Ref<InterceptorController>& craft : ship.listInterceptor)
        if (craft && craft->object->Active()) World::Guard(craft.Get(), [&craft] { craft->DoBattle(); });
}

// Slides the marker towards the target rather than jumping to it. Without a target or a marker it
// stays where it is.
void MoveAimMarker(const Shared<ShipData>& ship) {
    if (!ship || !ship->targetAccord || !ship->objAccordTargetAim) return;
    Object& marker = *ship->objAccordTargetAim;
    marker.SetPosition(MoveTowards(marker.Position(), ship->targetAccord->object->Position(),
                                   kAimMarkerCellsPerSecond * FixedStep::kLength));
}

// The flags are numbered from 20'001, so that one is reported as "Wanted 1" and 20'007 as "Wanted
// 7".
void ReportWantedShip() {
    const Shared<SectorObject> target = SectorManager::instance()->selectSectorObj;
    if (target && kWantedFlags.Has(target->pvp_flag))
        WWWServer::instance()->SendEventSingular("Wanted",
                                                 Concat("Wanted ", target->pvp_flag - kWantedFlags.first + 1));
}

}  // namespace

// Markers, timer and notices run in every state; parts act during the fight, and craft during it
// and after it.
void BattleManager::OnFixedStep() {
    const PartsManager& ships = *PartsManager::instance();
    MoveAimMarker(ships.myShip);
    MoveAimMarker(ships.enemyShip);
    const bool fighting = eGameState == EGameState::EGame_Battle;
    const bool over = eGameState == EGameState::EGame_Destroy || eGameState == EGameState::EGame_Result;
    if (fighting) {
        // In a colony battle the player's side fights with craft alone, so her parts get no turn.
        if (!IsColonyBattle()) LetPartsAct(*ships.myShip);
        LetPartsAct(*ships.enemyShip);
    }
    if (fighting || over) {  // After the end they fly home.
        LetCraftAct(*ships.myShip);
        LetCraftAct(*ships.enemyShip);
    }
    CheckTimer();
    if (bnManager) bnManager->CheckBattleNotice();
}

// The second in which the timer shows 0 still counts.
void BattleManager::CheckTimer() {
    // The game speed scales the timer too: at double speed a battle second passes in half the
    // steps.
    fChecktime += FixedStep::kLength * fGameSpeed;
    if (fChecktime < 1) return;
    // Subtracting 1 instead of clearing keeps the remainder, so the timer does not drift.
    fChecktime -= 1;
    if (eGameState != EGameState::EGame_Battle) return;
    if (--limitTime >= 0) return uiBattlePanel->SetTimer(limitTime);
    const PartsManager& ships = *PartsManager::instance();
    // When time is up, the ship with more hit points wins, and a tie goes to the player: 400
    // against 400 is a victory. A colony that has held out is a defeat.
    EndBattle(false, !IsColonyBattle() && ships.myShip->GetPartsHp(true) >= ships.enemyShip->GetPartsHp(true));
}

// True when the given side is beaten. Against a colony the player loses with her last craft, while
// the enemy must lose both craft and parts.
bool BattleManager::CheckEndBattle(ShipData& ship) const {
    if (!IsColonyBattle()) return ship.GetBrokenAllParts();
    return ship.GetBrokenAllItct() && (!ship.bEnemy || ship.GetBrokenAllParts());
}

// An enemy that has nothing left to hit would never report its own end.
Routine BattleManager::CheckEndBattleWhenStart(float delay) {
    co_await StepSeconds(delay);
    if (CheckEndBattle(*PartsManager::instance()->enemyShip)) EndBattle(false, true);
}

void BattleManager::CheckMyShipBroken() {
    const auto works = [](const PartsController& part) { return part.dataParts->durability >= 1; };
    // A part with a durability below 1 does not work. If none works, the battle is lost.
    if (std::ranges::none_of(PartsManager::instance()->myShip->AllParts(), works)) EndBattle(false, false);
}

// The single gate into the end of a battle. It accepts EGame_Battle and leaves that state at once,
// so when two causes coincide the first one decides and the second gets false.
bool BattleManager::Decide(bool giveup, bool win) {
    if (eGameState != EGameState::EGame_Battle) return false;
    eGameState = EGameState::EGame_Destroy;
    bGiveup = giveup;
    bWin = win;
    uiBattlePanel->CloseQuestion();
    return true;
}

// The normal end. The opening battle goes on with the story instead of sending a result.
void BattleManager::EndBattle(bool giveup, bool win) {
    if (!Decide(giveup, win)) return;
    if (win && !bTestBattle) ReportWantedShip();
    if (bOpeningBattle) OpeningManager::instance()->BattleEndAndNextStep();
    else PlayEndAndReport();
}

// Skips the wanted report and the opening story, and goes straight to the end show and the result.
void BattleManager::EndForceBattle(bool giveup, bool win) {
    if (Decide(giveup, win)) PlayEndAndReport();
}

// Whatever fails in the show or the story, the server hears of the result.
void BattleManager::PlayEndAndReport() {
    // Giving up shows neither explosions nor story.
    if (bGiveup) return EndBattleAndResultShow();
    try {
        RestartRoutine(&BattleManager::CoDefeatBombEffect, int{bWin});
        RestartRoutine(&BattleManager::CoMoveEndBattle, int{bWin});
        if (IsAgainstPlayer() || battleType == BattleKind::kRaid) return EndBattleAndResultShow();
        // The result waits for the end of the dialogue, and the callback does nothing if this
        // screen has gone by then.
        EventManager::instance()->BattleEndDialog(battleType, objectSubType1, idNamed, bWin,
                                                  IfAlive(this, [this](int, int) { EndBattleAndResultShow(bWin); }));
    } catch (const std::exception& fault) {
        Log::Error("The end of the battle could not be shown: ", fault.what());
        // If the dialogue had already called back before the fault, bResultBegun turns this second
        // call away.
        EndBattleAndResultShow(bWin);
    }
}

// A battle that is decided already ends as it was decided.
void BattleManager::EndBattleGoToGameSceneAndServerDataPush() {
    Clock::SetScale(1);
    const PartsManager& ships = *PartsManager::instance();
    // The enemy is looked at first, so if both ships are broken the player wins.
    if (CheckEndBattle(*ships.enemyShip)) return EndForceBattle(false, true);
    if (!IsColonyBattle() && CheckEndBattle(*ships.myShip)) return EndForceBattle(false, false);
    // Nobody is beaten yet, so leaving counts as giving up.
    EndBattle(true, false);
}

void BattleManager::ForecdWinBattle() { ForceOutcome(true); }

void BattleManager::ForecdDefeatBattle() { ForceOutcome(false); }

// Testers may end a battle during its opening show too, but not a second time.
void BattleManager::ForceOutcome(bool win) {
    // The clock goes back to normal speed first, so the ending does not run at a changed one.
    Clock::SetScale(1);
    if (eGameState == EGameState::EGame_Start) {
        // The opening show is cut off here, so what it may have left behind, the black cover and
        // the locked camera, is cleared by hand. The state must then become EGame_Battle, or
        // Decide would refuse.
        StopAllRoutines();
        objBlackSprite->object->SetActive(false);
        PublicVar::bDontMoveBattleCameara = false;
        eGameState = EGameState::EGame_Battle;
    }
    EndBattle(false, win);
}

// The back key
void BattleManager::OnFrame() {
    if (!Input::BackPressed() || !PublicFunc::instance()->bBattleIng || !uiBattleResult) return;
    const Ref<PopupManager> popups = PopupManager::instance();
    // The innermost screen comes first, because the situation view opens from the result screen.
    // Further down come popups, the opening, the skip button and at last the pause menu.
    if (uiBattleResult->bOpenBattleSituation) {
        uiBattleSituation->OnCloseSituation();
    } else if (uiBattleResult->object->Active()) {
        popups->OnBackPopUp();
        uiBattleResult->CheckAnimation();
    } else if (popups->IsShowPop() != 0) {
        popups->OnBackPopUp();
    } else if (bOpeningBattle) {
        popups->OpenBaseSelectPopup(Localized("STRKEY#POPOPENNINGSKIP"),
                                    [] { OpeningManager::instance()->SkipOpening(); }, {});
    } else if (btnSkip && btnSkip->object->Active()) {
        OnSkip();
    } else {
        uiBattlePanel->OnPause();
    }
}

void BattleManager::OnPause(bool paused) {
    // The opening battle gets no pause menu when the app goes to the background.
    if (paused && eGameState == EGameState::EGame_Battle && !bOpeningBattle) uiBattlePanel->OnPause();
}
