#include "boot/login/ReLoginManager.h"

#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"

template struct Registered<ReLoginManager>;

static constexpr float kReLoginPauseSeconds = 0.5f;

void ReLoginManager::OnStart() {
    PublicVar::nBattleObjectid = 0;
    PublicVar::bDontMoveBattleCameara = PublicVar::bDontZoomBattleCameara = false;
    PublicVar::tutoIdx = -1;
    Begin();
    CallLater(kReLoginPauseSeconds, [this] { LoginUpdate(); });
}

void ReLoginManager::LoginUpdate() {
    FadeIn();
    PopupManager::instance()->OpenLoadingPopup(0);
    LogIn();
}

void ReLoginManager::RealLogin() {
    WWWServer::instance()->ClearRequest();
    SessionScreen::RealLogin();
}

void ReLoginManager::Refused(const DefaultMsg&) {
    PopupManager::instance()->CloseLoadingPopup();
    StartRoutine(&ReLoginManager::CoLeave);
}

// Once the message has been read, the title screen offers the other ways in. The message of a lost answer leads to
// another try by itself, which ends this screen during the pause.
Routine ReLoginManager::CoLeave() {
    do co_await NextFrame{};
    while (PopupManager::instance()->IsShowPop() != 0);
    co_await Seconds{kReLoginPauseSeconds};
    PublicFunc::instance()->SetLogOutState(true);
    WWWServer::instance()->GoBackLoginScene();
}
