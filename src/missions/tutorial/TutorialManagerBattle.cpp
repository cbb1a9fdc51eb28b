// Chapter 4: the first battle. Chapter 5: the command centre rises. Chapter 6: the story takes over.
#include "base/construction/UIUpgradePanel.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"

// Takes the player from the home screen over the map into her first battle, then through an
// upgrade of the command centre to the farewell. A step acts and hands over to the next one
// through PointAt, After, a routine or the end of a dialogue. Where the map, the battle or the
// building has to answer first, the chain stops, and one of the public steps takes it up again.
// tempCCParts links the steps of the upgrade, and two calls of EndChapter report to the server.
void TutorialManager::Tutorial51() {
    Enter(51);
    OpenDialogPopup(6, listLutDialog6);
}

void TutorialManager::Tutorial52() { PointAt(GM().uiMain->m_btn_adventure, &TutorialManager::Tutorial53); }

void TutorialManager::Tutorial53() {
    Enter(kOpensMap);
    GM().OpenSector(-1, false, false, -1);
    GM().WWWS()->SendEventSingular("Adventure");
}

// The map reports each time that it makes its icons anew.
void TutorialManager::Tutorial54() {
    ClickBlock();
    GM().uiSector->imgBlockSectorTouch->SetActive(true);
    // A second report drops the pause that the first began, so the hand is set up once. With
    // reports at 0 and 0.4 seconds, Tutorial55 runs no sooner than 1.4 seconds.
    StopRoutine(&TutorialManager::CoAfter);
    After(1, &TutorialManager::Tutorial55);
}

void TutorialManager::Tutorial55() { PointAt(GM().uiSector->sectorIconTutorialMonster, &TutorialManager::Tutorial56); }

void TutorialManager::Tutorial56() {
    Enter(kChoosesMonster);
    GM().uiSector->sectorIconTutorialMonster->OnSelectObjectTutorial();
}

void TutorialManager::Tutorial57() { PointAt(GM().uiSector->btnShort1, &TutorialManager::Tutorial58); }

void TutorialManager::Tutorial58() {
    Enter(kFights);
    GM().uiSector->OnAttackTutorial();
    SetBlocker(false);
    StartRoutine(&TutorialManager::CoLetGoInBattle);
}

// The popup of the hand holds her touches until the battle really runs; Tutorial58 has already
// lifted the blocker.
Routine TutorialManager::CoLetGoInBattle() {
    while (!PublicFunc::instance()->IsBattleIng()) co_await NextFrame{};
    DestroyEffectPopup();
}

// The next chapter begins with the home reply after the battle.
void TutorialManager::Tutoria59() {
    // Set without Enter, so the game screen isn't blocked here. Tutorial61 tests for this very
    // value.
    PublicVar::tutoIdx = kAfterFight;
    GM().WWWS()->SendEventSingular("Yeah");
    EndChapter([](DoTutorialStepOutput&) {});
}

void TutorialManager::Tutorial61() {
    // After the battle she may still be on the map. Tutorial511 then leads her home, and
    // Tutorial512 comes back here; by then Enter(511) has replaced kAfterFight, so the second pass
    // goes on to the dialogue and can't loop.
    if (PublicVar::tutoIdx == kAfterFight && !GM().IsMain()) return Tutorial511();
    Enter(61);
    OpenDialogPopup(8, listLutDialog8);
}

void TutorialManager::Tutorial511() {
    Enter(511);
    GM().WWWS()->SendEventSingular("Zeno battle");
    ClickBlock();
    // Restarted rather than started, so that a repeated call doesn't leave two waits that both
    // point the hand.
    RestartRoutine(&TutorialManager::ShowEffect);
}

Routine TutorialManager::ShowEffect() {
    while (PopupManager::instance()->IsShowEffectLoading()) co_await FixedStep{};
    After(1, &TutorialManager::Tutorial511Half);
}

void TutorialManager::Tutorial511Half() { PointAt(GM().uiSector->btnShip, &TutorialManager::Tutorial512); }

void TutorialManager::Tutorial512() {
    GM().LeavePanel();
    After(0.1f, &TutorialManager::Tutorial61);
}

void TutorialManager::Tutorial62() {
    Enter(63);
    ClickBlock();
    tempCCParts = GM().PM()->GetMyCCPartsController();
    // An earlier run has paid for the upgrade. The stocks may not last for one more.
    if (!tempCCParts || tempCCParts->dataParts->level > 1) return Tutorial6101();
    // At level 1 with nothing under way she is shown how to upgrade; at level 1 with the upgrade
    // running she goes straight to finishing it; from level 2 on, the line above has ended the
    // chapter already.
    After(1, tempCCParts->dataParts->IsBuildAndUpgrade() ? &TutorialManager::Tutorial68 : &TutorialManager::Tutorial63);
}

void TutorialManager::Tutorial63() {
    GM().SelectParts(tempCCParts, false);
    PointAtPartsMenu(&TutorialManager::Tutorial64);
}

void TutorialManager::Tutorial64() {
    Enter(64);
    GM().ShowPartsUpgrade();
    After(0.8f, &TutorialManager::Tutorial65);
}

void TutorialManager::Tutorial65() { PointAt(GM().uiUpgrade->m_btn_upgrade_upgrade, &TutorialManager::Tutorial66); }

void TutorialManager::Tutorial66() {
    GM().OnUpgradeParts(tempCCParts, EErrorMessage::none, IfAlive(this, &TutorialManager::Tutorial67));
}

void TutorialManager::Tutorial67() { After(1, &TutorialManager::Tutorial68); }

void TutorialManager::Tutorial68() {
    // Tutorial67 calls this again after a second, so the check repeats until the popup is gone.
    if (PopupManager::HoldsScreen()) return Tutorial67();  // The upgrade may still be refused.
    // The reference is empty if the centre's object has gone since Tutorial62, so it is looked up
    // again.
    if (!tempCCParts) tempCCParts = GM().PM()->GetMyCCPartsController();
    if (!tempCCParts->dataParts->IsBuildAndUpgrade()) return BeginChapterAgain();  // The upgrade was refused.
    GM().SelectParts(tempCCParts, false);
    PointAtPartsMenu(&TutorialManager::Tutorial69);
}

void TutorialManager::Tutorial69() {
    Enter(kUpgrades);
    const Parts& centre = *tempCCParts->dataParts;
    // The price follows from the building time that is left at the moment of the tap.
    GM().FinishPartsNow(centre.id_parts, PublicFunc::instance()->GetUraniumFromTime(centre.GetBuildRemainTime(), true));
    GM().WWWS()->SendEventSingular("Command Upgrade2");
    GM().WWWS()->SendEventSingular("Command 2");
    SetBlocker(false);
}

void TutorialManager::Tutorial610() { Tutorial6101(); }

// Reached from Tutorial610 after the upgrade, and straight from Tutorial62 when there is nothing
// left to upgrade.
void TutorialManager::Tutorial6101() {
    PublicVar::tutoIdx = 610;
    EndChapter([this](DoTutorialStepOutput& reply) { Tutorial611(reply); });
}

// Events that begin at once wait for the end of the farewell, which would take the place of their dialogue.
void TutorialManager::Tutorial611(DoTutorialStepOutput& reply) {
    EventManager::instance()->MainCheckWithData(reply.arrEvent, true);
    BlackBoxManager::instance()->SetBlackBox(reply.arrBlackBox);
    GM().modalPopScrollView->SetModalPopScrollViewQuestOnly();
    DestroyEffectPopup();
    // The list is captured by value, because the dialogue ends long after this callback has
    // returned its reply.
    const auto ended = [this, events = reply.arrEvent](int, int) {
        StartRoutine(&TutorialManager::CoCheckStep612, events);
    };
    PopupManager::instance()->OpenDialogPopup(0, 10, listLutDialog10, IfAlive(this, ended), true);
}

Routine TutorialManager::CoCheckStep612(List<Shared<NxEvent>> events) {
    co_await Seconds{0.2f};
    // All three go back to -1 together, so that neither the screens nor the home data still see a
    // chapter running.
    PublicVar::tutoIdx = tutorialStep = GM().home->tutorial_step = -1;
    SetBlocker(false);
    EventManager::instance()->MainCheckWithData(events, false);
    GM().modalPopScrollView->SetModalPopScrollViewQuestOnly();
    GM().ReturnToWholeShip();  // From close by, the visitors that come now would hover behind the stocks.
}

void TutorialManager::TutorialTwoBattle() { StartRoutine(&TutorialManager::InvokeTwoBattle); }

Routine TutorialManager::InvokeTwoBattle() {
    while (GM().bChangeUIAnimation || PopupManager::instance()->IsShowEffectLoading()) co_await FixedStep{};
    // Asked only after the wait, during which the map may have been closed; its button would then
    // be no place for the hand.
    if (GM().IsOpen(GM().uiSector)) PointAt(GM().uiSector->btnShip, &TutorialManager::LeaveMapAfterTwoBattles);
    else RTLOG::CLOGE("The player has left the map before she was shown the way home.");
}

void TutorialManager::LeaveMapAfterTwoBattles() {
    GM().LeavePanel();
    SetBlocker(false);
    DestroyEffectPopup();
}
