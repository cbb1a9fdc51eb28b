// What all chapters share: their start and end, the hand, the dialogues, and the way out when a step fails.
#include "missions/tutorial/TutorialManager.h"

#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Http.h"
#include "engine/basics/Clock.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "missions/EPLACE.h"
#include "missions/logbook/LogbookNoticePopup.h"
#include "missions/logbook/UILogBook.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsMenu.h"
#include "popups/BasePopup.h"
#include "popups/PopupManager.h"
#include "popups/story/DialogLine.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"

template struct Registered<TutorialManager>;

namespace {

enum TutorialSpeaker { kDonDon = 1, kDalas = 2 };
// The order carries meaning: EndChapter moves on by adding one, and SetTutorialManager compares
// against kCommandCentre.
enum TutorialChapter { kRepairs, kLogbook, kPower, kBuilding, kFirstBattle, kCommandCentre, kFarewell };

constexpr float kChapterFadeSeconds = 0.5f;
constexpr float kLongestStallSeconds = 6;        // longer than any pause or reveal within a chapter
constexpr float kSecondsForMessageToAct = 0.5f;  // Its OK may leave the screen by itself.
constexpr Vec2 kMiddleOfTarget{0.5f};
constexpr int kUpgradeOrFinishButton = 1;  // of a part's menu

}  // namespace

GameManager& TutorialManager::GM() { return *GameManager::instance(); }

Shared<LUTDialog> TutorialManager::SetTutorialDialogData(int id_dialog_pack, int npc, EPLACE place,
                                                         std::string dialog_text) {
    return MakeDialogLine(id_dialog_pack, npc, static_cast<int>(place), std::move(dialog_text));
}

void TutorialManager::Init() {
    // Pack and texts are separate numbers: lines(3111, 3, 2) gives pack 3111 the keys
    // STRKEY#DIALOG#3#1 and STRKEY#DIALOG#3#2. Each line starts out as spoken by kDonDon.
    const auto lines = [](int pack, int texts, int count) {
        Dialogue dialogue;
        for (int line = 1; line <= count; ++line)
            dialogue.push_back(
                SetTutorialDialogData(pack, kDonDon, EPLACE::None, Concat("STRKEY#DIALOG#", texts, "#", line)));
        return dialogue;
    };
    listLutDialog1 = lines(1, 1, 5);
    listLutDialog1[1]->npc = kDalas;
    const Dialogue aboutTheFire = lines(1, 2, 3);
    aboutTheFire[0]->npc = kDalas;
    // Both parts carry pack 1, so the eight lines play as one dialogue and EndDialog is called
    // with a single pack number.
    listLutDialog1.insert(listLutDialog1.end(), aboutTheFire.begin(), aboutTheFire.end());
    listLutDialog3 = lines(3111, 3, 2);
    listLutDialog4 = lines(4, 4, 5);
    listLutDialog5 = lines(5, 5, 2);
    listLutDialog6 = lines(6, 6, 3);
    listLutDialog8 = lines(8, 8, 6);
    listLutDialog10 = lines(10, 10, 3);
}

void TutorialManager::SetTutorialManager(int chapter) {
    tutorialStep = chapter;
    if (chapter == kRepairs) return CheckStep();
    // Any number outside 0 to 6 starts no chapter, though tutorialStep has already taken it.
    if (chapter > kFarewell || chapter < kRepairs) return;
    // Back from the battle on the map, and the server has not heard that it was fought.
    if (chapter < kCommandCentre && !GM().IsMain()) return BeginChapterAgain();
    StartRoutine(&TutorialManager::TutorialFirstEnter);
}

Routine TutorialManager::TutorialFirstEnter() {
    // Lifts a tutoIdx of -1 to 0, so the tutorial counts as running during the fade and the
    // logbook's tabs ignore taps.
    Enter(std::max(PublicVar::tutoIdx, 0));
    ClickBlock();
    co_await TutorialFadeOut();
    CheckStep();
}

Routine TutorialManager::TutorialFadeOut() {
    GM().FadeOutBlackSprite(kChapterFadeSeconds);
    co_await Seconds{kChapterFadeSeconds};
}

void TutorialManager::CheckStep() {
    // The server has refused one of the moves, and a ship with a part adrift can't leave for the map.
    const bool needsPower = tutorialStep == kBuilding || tutorialStep == kFirstBattle;
    // Falls back to chapter 2, so when that chapter ends, EndChapter reports 3 once more.
    if (needsPower && !GM().PM()->CheckPartsPower(*GM().PM()->myShip)) tutorialStep = kPower;
    switch (tutorialStep) {
        case kRepairs: return StartIntroduction();
        case kLogbook: return Tutorial21();
        case kPower: return Tutorial31();
        case kBuilding: return Tutorial41();
        case kFirstBattle: return Tutorial51();
        case kCommandCentre: return Tutorial61();
        case kFarewell: tutorialStep = kCommandCentre; return Tutorial6101();  // for the story in its reply
    }
}

void TutorialManager::Enter(int subStep) {
    PublicVar::tutoIdx = subStep;
    SetBlocker(true);
}

void TutorialManager::SetBlocker(bool on) {
    // Every call counts as progress, even one that leaves the blocker as it was, so the wait for a
    // stall begins anew.
    stalledSeconds = 0;
    GM().objCantTouchImage->SetActive(on);
}

void TutorialManager::After(float seconds, Step next) { StartRoutine(&TutorialManager::CoAfter, seconds, next); }

// The step runs once the pause is over and no UI animation is playing. If the chapter is being
// started again by then, the step is dropped.
Routine TutorialManager::CoAfter(float seconds, Step next) {
    co_await Seconds{seconds};
    while (GM().bChangeUIAnimation) co_await NextFrame{};
    stalledSeconds = 0;
    if (!bBeginningAgain) (this->*next)();
}

void TutorialManager::EndChapter(std::function<void(DoTutorialStepOutput&)> accepted, const std::string& userName) {
    // The number goes up before the request is sent, so the server hears the chapter that comes
    // next. A refusal leads to a new login through BeginChapterAgain.
    WWWServer::instance()->DoTutorialStep(++tutorialStep, IfAlive(this, std::move(accepted)), userName,
                                          IfAlive(this, [this](const DefaultMsg&) { BeginChapterAgain(); }));
}

// Many steps wait for another screen to call back, which it never does when its own request fails.
void TutorialManager::OnFrame() {
    if (bEquipLesson) GM().objCantTouchImage->SetActive(true);  // It holds the back key, and reveals switch it off.
    // Only an unbroken stall adds up: after 5 seconds, a single frame with a request pending
    // brings the count back to 0.
    stalledSeconds = IsStalled() ? stalledSeconds + Clock::Delta() : 0;
    if (stalledSeconds < kLongestStallSeconds) return;
    if (bEquipLesson) AbandonEquipLesson();
    else BeginChapterAgain();
}

// True when nothing explains why the tutorial stands still. A pending request, a battle, the hand
// pointing at a target, a part being dragged and something to read each count as an explanation.
bool TutorialManager::IsStalled() {
    if (!bEquipLesson && (tutorialStep == -1 || PublicVar::tutoIdx == -1)) return false;
    if (bBeginningAgain || Http::Pending() > 0 || PublicFunc::instance()->IsBattleIng()) return false;
    if (tutorialTouchEffectPopup && tutorialTouchEffectPopup->IsPointing()) return false;
    const bool dragging = (pcVulcan && GM().selectParts == pcVulcan) || (pcIron && GM().selectParts == pcIron);
    PopupManager& popups = *PopupManager::instance();
    // A loading effect alone is nothing to read, so it doesn't hold off the restart.
    const bool reading = (popups.IsShowPop() != 0 && !popups.IsShowEffectLoading()) || popups.bShowingNotice ||
                         PopupManager::IsOpenPop(popups.logbookNoticePopup) || GM().uiLogBook->objFirstShow->Shown();
    return !dragging && !reading;
}

// The exchange lets the first call through and turns back those that follow, as when two requests
// fail together. During a battle the test ends before the exchange, so the flag stays unset and a
// later call can still get through.
void TutorialManager::BeginChapterAgain() {
    // A battle is not broken off. The home reply that follows it names the chapter.
    if (PublicFunc::instance()->IsBattleIng() || std::exchange(bBeginningAgain, true)) return;
    // Must come before the start of CoBeginChapterAgain, which it would otherwise stop as well.
    StopAllRoutines();
    DestroyEffectPopup();
    SetBlocker(true);
    StartRoutine(&TutorialManager::CoBeginChapterAgain);
}

Routine TutorialManager::CoBeginChapterAgain() {
    // After a frame, a message opened along with the failure is found by the check below, and no
    // second one is put over it.
    co_await NextFrame{};
    const Ref<PopupManager> popups = PopupManager::instance();
    // During the tutorial most refusals bring no message of their own.
    if (!PopupManager::IsOpenPop(popups->basePopup)) popups->OpenBasePopup("STRKEY#TUTORIAL#AGAIN");
    while (PopupManager::IsOpenPop(popups->basePopup)) {
        // Repeated each frame, so that nothing opened meanwhile covers the message the player has
        // to close.
        popups->basePopup->object->SetAsLastSibling();
        co_await NextFrame{};
    }
    ClickBlock();
    co_await Seconds{kSecondsForMessageToAct};
    WWWServer::instance()->ReLogin();
}

TutorialTouchEffectPopup& TutorialManager::OpenTutorialTouchEffectPopup() {
    // Made when first needed, and again after DestroyEffectPopup has emptied the reference.
    if (!tutorialTouchEffectPopup) {
        const Ref<Object> layer = Object::FindTagged("PopupParent");
        tutorialTouchEffectPopup = Instantiate<TutorialTouchEffectPopup>("Prefabs/Pop/TutorialTouchEffectPop", layer);
        layer->rect->at = Vec2(0);
    }
    SetTutorialEffectPopupLastDepth();
    return *tutorialTouchEffectPopup;
}

// The hand goes with the tap, so that a second tap can't run the step again.
Action TutorialManager::HidingHand(Step next) {
    return IfAlive(this, [this, next] {
        tutorialTouchEffectPopup->TutorialEffectGone();
        if (!bBeginningAgain) (this->*next)();
    });
}

void TutorialManager::PointAt(Ref<Component> control, Step next) {
    // Also resets the stall count, so each new target starts with the full time.
    SetBlocker(true);
    const Ref<Rect> rect = control->object->rect;
    // A control inside a list is scrolled into view first, so that the hand doesn't point at a
    // place outside it.
    if (const Ref<ScrollView> list = control->object->GetInParents<ScrollView>()) list->Reveal(*rect);
    OpenTutorialTouchEffectPopup().ShowTutorialTouchEffectPopup(rect, kMiddleOfTarget, Vec2(0), HidingHand(next));
}

// Unlike PointAt, this leaves the blocker as it is and scrolls nothing; the caller sees to both.
void TutorialManager::PointInWorld(Ref<Object> target, Vec2 margin, Step next) {
    OpenTutorialTouchEffectPopup().ShowTutorialTouchEffectPopup(target, kMiddleOfTarget, margin, HidingHand(next));
}

void TutorialManager::PointAtPartsMenu(Step next) {
    PointAt(GM().uiPartsBottomMenu->partsBottomMenuBtns[kUpgradeOrFinishButton], next);
}

// Leaves the popup in place with no hand on it, creating it if need be.
void TutorialManager::ClickBlock() { OpenTutorialTouchEffectPopup().TutorialEffectGone(); }

void TutorialManager::DestroyEffectPopup() {
    if (!tutorialTouchEffectPopup) return;
    tutorialTouchEffectPopup->TutorialEffectGone();
    // The member is emptied as the popup is destroyed, so the next use makes a new one.
    std::exchange(tutorialTouchEffectPopup, {})->object->Destroy();
}

void TutorialManager::SetTutorialEffectPopupLastDepth() {
    if (tutorialTouchEffectPopup) tutorialTouchEffectPopup->object->SetAsLastSibling();
}

void TutorialManager::OpenDialogPopup(int id_dialog_pack, const Dialogue& listDialog) {
    // The hand must not stay over the dialogue. Its popup is made anew by the next step that
    // points at something.
    DestroyEffectPopup();
    PopupManager::instance()->OpenDialogPopup(0, id_dialog_pack, listDialog, IfAlive(this, &TutorialManager::EndDialog),
                                              true);
}

void TutorialManager::EndDialog(int, int id_dialog_pack) {
    // Maps a finished pack to the step after it. Pack 10 has no entry, so its end starts nothing
    // here.
    constexpr std::pair<int, Step> kAfterPack[] = {
        {1, &TutorialManager::Tutorial04}, {3111, &TutorialManager::Tutorial22}, {4, &TutorialManager::Tutorial32},
        {5, &TutorialManager::Tutorial42}, {6, &TutorialManager::Tutorial52},    {8, &TutorialManager::Tutorial62}};
    for (const auto& [pack, next] : kAfterPack)
        if (pack == id_dialog_pack) (this->*next)();
}
