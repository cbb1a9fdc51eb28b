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

void ReLoginManager::Refused(const DefaultMsg& reply) {
    PopupManager::instance()->CloseLoadingPopup();
    if (reply.ecode != 0 || reply.ecode_detail != 0 || !reply.msg.empty()) StartRoutine(&ReLoginManager::CoLeave);
}

// Once the message has been read, the title screen offers the other ways in.
Routine ReLoginManager::CoLeave() {
    do co_await NextFrame{};
    while (PopupManager::instance()->IsShowPop() != 0);
    PublicFunc::instance()->SetLogOutState(true);
    WWWServer::instance()->GoBackLoginScene();
}
