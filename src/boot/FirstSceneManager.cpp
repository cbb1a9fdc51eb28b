/*
 * Runs a short wait for the logo beside a chain of server requests. Each branch sets its flag and
 * calls CheckNextScene, which goes on only when both are set, whichever comes last. After that
 * follow the translation request, one more second, and the move to the opening or the login
 * screen.
 */
#include "boot/FirstSceneManager.h"

#include "boot/DontDestroyObject.h"
#include "boot/OpeningManager.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Device.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"

template struct Registered<FirstSceneManager>;

static constexpr float kLogoSeconds = 0.1f, kLastLookSeconds = 1;

void FirstSceneManager::OnStart() {
    StartRoutine(&FirstSceneManager::LogoAnim);
    biAnim->PlayAnimation();
    DontDestroyObject::Provide();
    WWWServer::instance()->ResumeAllTrackingSingular();
    if (txtVersion) {
        const bool tester = PublicVar::bQAMode || PublicVar::bAbleQA;
        txtVersion->text = tester ? Concat(Device::Get().AppId(), "\n", Device::Get().AppVersion()) : "";
    }
    const int language = PublicFunc::instance()->GetLanguage();
    PublicFunc::instance()->SetLanguage(language);
    ShowLoadingText(language);
    ShowBar(1);
    CheckServerVersion();
}

Routine FirstSceneManager::LogoAnim() {
    co_await Seconds{kLogoSeconds};
    bLoadLogoAnim = true;
    CheckNextScene();
}

void FirstSceneManager::CheckServerVersion() {
    WWWServer::instance()->GetServerVersion(IfAlive(this, [this](int) {
        PublicVar::bQAMode = false;
        WWWServer::instance()->VersionAndLutCheck(IfAlive(this, &FirstSceneManager::VersionAndLutCheckEnd));
    }));
}

void FirstSceneManager::VersionAndLutCheckEnd(int count, int max) {
    // The bar stands at 1 when this screen starts and moves on to 2 here: a count of 3 with a max
    // of 4 gives 1.75. A max of 0 would divide by zero, so it counts as done and gives 2.
    ShowBar(1 + (max > 0 ? static_cast<float>(count) / static_cast<float>(max) : 1));
    // Calls before the last one only move the bar. When both numbers are 0 they are equal, and the
    // start goes on.
    if (count != max) return;
    WWWServer::instance()->bLoadData = bLoadLut = true;
    CheckNextScene();
}

void FirstSceneManager::CheckNextScene() {
    if (!bLoadLogoAnim || !bLoadLut) return;
    WWWServer::instance()->CheckReqTranslate(IfAlive(this, [this] { StartRoutine(&FirstSceneManager::StartScene); }));
}

Routine FirstSceneManager::StartScene() {
    ResManager::instance()->InitLocal();
    co_await Seconds{kLastLookSeconds};
    BtnClick();
}

void FirstSceneManager::BtnClick() {
    const Ref<PublicFunc> common = PublicFunc::instance();
    // OpeningManager::MoveLoginScene stores 1 when the opening ends or is skipped. If the game is
    // closed in the middle of it, the value is still 0 and the opening begins again.
    const bool firstStart = Preferences::GetInt(OpeningManager::kSeenPreference) == 0;
    common->bBattleIng = firstStart;  // The opening has a battle in it.
    Follow(common->MoveScene(firstStart ? "OpeningScene" : "LoginScene", false), 2);
}
