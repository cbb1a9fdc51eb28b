// Chapter 0: the construction ship repairs the new ship. Chapter 1: the logbook, and the gift in its mail.
#include "base/construction/UIConstructionPanel.h"
#include "base/robots/ConstructionShipController.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIPopTitlePanel.h"
#include "missions/logbook/UIListLogBook.h"
#include "missions/logbook/UILogBook.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/celebrations/ItemRwdEffect.h"
#include "popups/celebrations/SubUIRwdItem.h"
#include "resources/ResManager.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"

// Hides the interface, then starts two routines: the fade, and the wait for the chapter's title.
// From there the steps hand over through taps, timers and the answers of popups, so their order
// lies in these callbacks and not in the numbers of their names.
void TutorialManager::StartIntroduction() {
    Enter(0);
    GM().GoneUIAll();
    GM().uiMain->CloseMain({});
    GM().uiMainSideBtn->btnLogBook->object->SetActive(false);  // The next chapter reveals it.
    StartRoutine(&TutorialManager::TutorialFadeOut);
    ClickBlock();
    GM().uiMain->SetProfileName("");
    StartRoutine(&TutorialManager::CoOpenTypoPopup);
}

// Looks once per fixed step whether the loading effect is gone, so that the title doesn't open
// while it still shows.
Routine TutorialManager::CoOpenTypoPopup() {
    while (PopupManager::instance()->IsShowEffectLoading()) co_await FixedStep{};
    PopupManager::instance()->OpenTypoPopup(1, 0, Localized("STRKEY#CHAPTER#1"),
                                            IfAlive(this, &TutorialManager::Tutorial01));
}

// The popup hands over a number that isn't needed here; this only bridges to the coroutine.
void TutorialManager::Tutorial01(int) { StartRoutine(&TutorialManager::Tutorial01Cor); }

Routine TutorialManager::Tutorial01Cor() {
    co_await Seconds{0.5f};
    OpenDialogPopup(1, listLutDialog1);
}

void TutorialManager::Tutorial04() {
    Enter(4);
    GM().uiPoptitle->SetTitle(
        Format("Lv.{0} {1}", GM().WWWS()->nx_basic->spt_level, Localized("STRKEY#TITLE#CONSTRUCTION")));
    // Tutorial06 makes the opposite call once the panel has been opened, so the two belong
    // together.
    GM().MoveConstructionShipWhenTutorial(false);
    const Ref<Object> drifting = GM().constructionShip->GetPortalObject()->Parent();
    PointInWorld(drifting, Vec2(0), &TutorialManager::Tutorial05);
}

// The hand swallows the tap, so what lies below never hears of it. A step that follows a tap
// therefore does itself what the control would have done: this one opens the panel, and Tutorial07
// opens the repair popup.
void TutorialManager::Tutorial05() {
    Enter(kOpensRepairs);
    GM().OpenConstruction(EConstructPage::none, EConstructTap::none);
    GM().WWWS()->SendEventSingular("Ship Service");
    After(0.5f, &TutorialManager::Tutorial06);
}

void TutorialManager::Tutorial06() {
    GM().MoveConstructionShipWhenTutorial(true);
    PointAt(GM().uiConstruction->btnRepair, &TutorialManager::Tutorial07);
}

void TutorialManager::Tutorial07() {
    GM().uiConstruction->OnRepairPop();
    After(0.5f, &TutorialManager::Tutorial08);
}

void TutorialManager::Tutorial08() {
    PointAt(GM().uiConstruction->m_btn_repair_immediately, &TutorialManager::Tutorial09);
}

// The button first starts all repairs, and then finishes them.
void TutorialManager::Tutorial09() {
    // With nothing broken there is no repair to start, for example because the repairs are already
    // under way. The press is skipped then, and the short wait leads to the same step as the
    // answer to a press.
    if (GM().PM()->listBroken.empty()) After(0.1f, &TutorialManager::Tutorial0);
    else GM().uiConstruction->OnRepairImmediately(IfAlive(this, &TutorialManager::Tutorial0));
}

void TutorialManager::Tutorial0() {
    PointAt(GM().uiConstruction->m_btn_repair_immediately, &TutorialManager::Tutorial11);
}

void TutorialManager::Tutorial11() {
    // The repairs may be over before this second tap; an empty list leaves nothing to finish.
    if (GM().PM()->listRepair.empty()) After(0.1f, &TutorialManager::Tutorial112);
    else GM().uiConstruction->OnRepairImmediately(IfAlive(this, &TutorialManager::Tutorial112));
}

// Both ways out of Tutorial11 come here, and neither tells how the presses went. The list of
// broken parts decides instead: a single part left in it sends the player back to the start of the
// chapter, before its end is reported.
void TutorialManager::Tutorial112() {
    if (!GM().listAllBroken.empty()) return BeginChapterAgain();  // One of the two was refused.
    GM().WWWS()->SendEventSingular("Repair 1");
    // Goes on only when the answer has come, unlike the chapter of the logbook, which asks for its
    // end and doesn't wait.
    EndChapter([this](DoTutorialStepOutput&) { Tutorial12(); }, GM().WWWS()->GetUserName());
}

void TutorialManager::Tutorial12() { PointAt(GM().uiConstruction->m_panel_back, &TutorialManager::Tutorial13); }

void TutorialManager::Tutorial13() {
    Enter(kLeavesRepairs);
    GM().LeavePanel();
    PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#SYSTEM#OK"), true);
    After(2, &TutorialManager::Tutorial14);
}

// Brings back what StartIntroduction hid, in the same order: first the whole interface, then the
// main panel.
void TutorialManager::Tutorial14() {
    GM().TutorialShowUIAll();
    GM().uiMain->ShowMain({});
    After(1, &TutorialManager::Tutorial15);
}

void TutorialManager::Tutorial15() {
    constexpr int kConstructionButton = 2;
    GM().uiMain->SetShowAnimationButton(0, kConstructionButton, IfAlive(this, &TutorialManager::Tutorial16));
}

// Names no next step: CheckStep takes over here, as it does after Tutorial26.
void TutorialManager::Tutorial16(int) { After(0.1f, &TutorialManager::CheckStep); }

void TutorialManager::Tutorial21() {
    Enter(21);
    OpenDialogPopup(3111, listLutDialog3);
}

void TutorialManager::Tutorial22() {
    Enter(22);
    // StartIntroduction switched this button off, so the mode is set before the hand goes to it.
    GM().uiMainSideBtn->SetLogbookTutorialMode();
    PointAt(GM().uiMainSideBtn->btnLogBook, &TutorialManager::Tutorial23);
}

void TutorialManager::Tutorial23() {
    Enter(kShowsLogbook);
    DestroyEffectPopup();
    GM().OpenLogbook(UILogBook::eBlackBox);
    GM().WWWS()->SendEventSingular("Logbook");
    After(1, &TutorialManager::Tutorial24);
}

// Queues no next step and passes no callback to the logbook.
void TutorialManager::Tutorial24() {
    Enter(24);
    GM().uiLogBook->LogbookFirstShow();
}

// Splits by the selected mail. A gift still to be had leads to Tutorial242; with no mail selected,
// or one already collected, the chapter ends here and the hand goes on to the back button. Either
// way the chapter's end is asked for once.
void TutorialManager::Tutorial241() {
    const UIListLogBook& pane = *GM().uiLogBook->contentsLogBook[UILogBook::eMailBox];
    if (pane.selectMail && !pane.selectMail->is_get) return PointAt(pane.btnCollect, &TutorialManager::Tutorial242);
    SetBlocker(true);
    EndChapter([](DoTutorialStepOutput&) {});  // The gift was taken in an earlier run, which ended before its chapter.
    After(0.1f, &TutorialManager::Tutorial245);
}

// Asks for the chapter's end first and doesn't wait for it; the next step depends on the
// collecting alone.
void TutorialManager::Tutorial242() {
    EndChapter([](DoTutorialStepOutput&) {});
    GM().uiLogBook->contentsLogBook[UILogBook::eMailBox]->OnClickMailRwd(
        IfAlive(this, [this] { After(0.1f, &TutorialManager::Tutorial243); }));
}

void TutorialManager::Tutorial243() {
    GM().WWWS()->SendEventSingular("Welcome gift");
    const Ref<ItemRwdEffect> gift = PopupManager::instance()->itemRwdEffect;
    // Without an open popup that lists something there is no button to point at, so the hand goes
    // on to the way out.
    if (!PopupManager::IsOpenPop(gift) || gift->listRwd.empty()) return Tutorial245();
    PointAt(Ref<Button>(gift->btnOk), &TutorialManager::Tutorial244);
}

void TutorialManager::Tutorial244() {
    PopupManager::instance()->itemRwdEffect->OnClickForcedBG();
    After(1, &TutorialManager::Tutorial245);
}

// The ways through the gift meet again here: already collected, no reward shown, or reward popup
// closed.
void TutorialManager::Tutorial245() { PointAt(GM().uiLogBook->btnBack, &TutorialManager::Tutorial25); }

void TutorialManager::Tutorial25() {
    Enter(25);
    GM().LeavePanel();
    Tutorial26();
}

void TutorialManager::Tutorial26() {
    ClickBlock();
    After(0.1f, &TutorialManager::CheckStep);
}
