/*
 * Runs the opening as a chain. Narrate shows a pack of lines, and EndDialog uses the number of the
 * finished pack to start the routine that follows. The prologue leads to OpeningCor2, which starts
 * the camera show and its battle; BattleEndAndNextStep leads to OpeningCor3 with the phone call,
 * and the end of the call to OpeningCor4. The full course and a skip both end in MoveLoginScene,
 * which records that the opening was seen.
 */
#include "boot/OpeningManager.h"

#include "battle/BattleManager.h"
#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/Particles.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "missions/EPLACE.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/story/DialogLine.h"
#include "popups/story/DialogPopup.h"
#include "popups/story/PhonePopup.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"
#include "weapons/SkyBoxMovement.h"

template struct Registered<OpeningManager>;

namespace {

constexpr int kNarrator = 0, kCallerDonDon = 1;

// The number is the end of the text key: "01" gives STRKEY#OPENING#01. The lines of one list share
// pack, speaker and place.
List<Shared<LUTDialog>> OpeningLines(int pack, int npc, EPLACE place, std::initializer_list<const char*> numbers) {
    List<Shared<LUTDialog>> lines;
    for (const char* number : numbers)
        lines.push_back(
            MakeDialogLine(pack, npc, static_cast<int>(place), Localized(Concat("STRKEY#OPENING#", number))));
    return lines;
}

void HoldCameraUnlessStaged() {
    // The camera is left free only when a battle manager exists and has bTestBattle set.
    const Ref<BattleManager> battle = BattleManager::instance();
    PublicVar::bDontMoveBattleCameara = !battle || !battle->bTestBattle;
}

}  // namespace

OpeningManager::OpeningManager() = default;

void OpeningManager::OnStart() { InitStart(); }

void OpeningManager::InitStart() {
    // The 0, 1 and 2 that go into the lines are not the values of Pack, which start at 1 and are
    // what Narrate hands over.
    listLutDialog1 = OpeningLines(0, kNarrator, EPLACE::None, {"01", "02"});
    listLutDialog2 = OpeningLines(1, kNarrator, EPLACE::None, {"03", "04", "05", "06"});
    listLutDialog3 = OpeningLines(2, kCallerDonDon, EPLACE::ConstructShip, {"08", "09", "10"});
    StartBgEffect();
    if (const Ref<BattleManager> battle = BattleManager::instance()) battle->UIGone(true);
    Utills::AddButtonEvent(btnSkip, [this] { SkipOpening(); });
    PopupManager::instance()->CloseLoadingPopup();
    Narrate(kPrologue, listLutDialog1);
    SoundManager::instance()->PlayBgmSoundFade("Open_Loop_2");
    WWWServer::instance()->SendEventSingular("Start");
}

void OpeningManager::Narrate(Pack pack, const Lines& lines) {
    // Made for the prologue and used again for the second pack. It hangs under objPopups, so
    // SkipOpening hides it along with its parent.
    if (!dialogPopup) dialogPopup = Instantiate<DialogPopup>("Prefabs/Pop/OpeningDialogPop", objPopups);
    dialogPopup->SetDialogPopup(0, pack, lines, IfAlive(this, &OpeningManager::EndDialog), true, false, false,
                                dialogNextTime);
}

void OpeningManager::EndDialog(int, int id_dialog_pack) {
    // The end of kOnTheBridge starts nothing, because StartOpeningShowCor goes on with its shots
    // while those lines are shown.
    if (id_dialog_pack == kPrologue) StartRoutine(&OpeningManager::OpeningCor2);
    if (id_dialog_pack == kCall) StartRoutine(&OpeningManager::OpeningCor4);
}

Routine OpeningManager::OpeningCor2() {
    HoldCameraUnlessStaged();
    co_await Seconds{loadingAndNextBeforeFadeIn};
    co_await OpeningBlackFadeIn(fadeTime);
    // The skies stop only after the fade, so the change to the ship happens in the dark.
    StopBgEffect();
    SoundManager::instance()->PlayBgmSoundFade("op_01");
    if (const Ref<BattleManager> battle = BattleManager::instance()) battle->StartLoading();
    StartRoutine(&OpeningManager::StartOpeningShowCor);
}

void OpeningManager::BattleEndAndNextStep() {
    // A skip does not end the battle itself. Without this check its end could still bring the call
    // while SkipScene is fading out.
    if (!bskip) StartRoutine(&OpeningManager::OpeningCor3);
}

Routine OpeningManager::OpeningCor3() {
    co_await Seconds{stanbyCallTime};
    phonePopup = Instantiate<PhonePopup>("Prefabs/Pop/PhonePop", objPopups);
    phonePopup->SetPhonePopup(0, kCall, listLutDialog3, IfAlive(this, &OpeningManager::EndDialog), true, true);
}

Routine OpeningManager::OpeningCor4() {
    // FirstSceneManager sets bBattleIng before it opens this story; without it the course ends
    // here.
    if (!PublicFunc::instance()->bBattleIng) co_return;
    HoldCameraUnlessStaged();
    // Read once, so that the camera and the warp effect meet at the same point.
    const Vec2 ship = PartsManager::instance()->myShip->objShip->Position();
    co_await OpeningCameraMove4(ship, cameraMoveEndBattle);
    particleWarp->object->SetPosition({ship, 0});
    particleWarp->object->SetActive(true);
    particleWarp->Play();
    // Started, not awaited: the parts go on exploding while the waits below run. With the default
    // times the login screen is called 3 + 0.5 + 2 = 5.5 seconds after this.
    StartRoutine(&OpeningManager::OpeningPartsFadOut1);
    co_await Seconds{parts4hideAfterStanByTime};
    co_await OpeningBlackFadeIn(fadeTime);
    co_await Seconds{beforMoveNextSceneTime};
    MoveLoginScene();
}

void OpeningManager::SkipOpening() {
    // A second press finds bskip set and does nothing.
    if (std::exchange(bskip, true)) return;
    SoundManager::instance()->StopAllEffSound();
    PublicFunc::instance()->AnalyticsCustomLog("TUTO_SKIP", "1");
    objPopups->SetActive(false);  // The end of a dialogue would let the story go on.
    // This has to come before SkipScene is started, or it would stop that routine too.
    StopAllRoutines();
    StartRoutine(&OpeningManager::SkipScene);
}

Routine OpeningManager::SkipScene() {
    SoundManager::instance()->BgmSoundFadeOut();
    co_await OpeningBlackFadeIn(fadeTime);
    MoveLoginScene();
}

void OpeningManager::MoveLoginScene() {
    PopupManager::instance()->OpenLoadingPopup(0);
    // The flag lives outside this object and would otherwise hold the camera in later battles.
    PublicVar::bDontMoveBattleCameara = false;
    Preferences::SetInt(kSeenPreference, 1);
    Preferences::Save();
    PublicFunc::instance()->MoveScene("LoginScene", true);
}
