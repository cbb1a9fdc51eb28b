/*
 * Carries a login from the version check to the game scene for the screens built on it. LogIn
 * checks version and data unless that is done, then calls the virtual RealLogin, which asks for
 * the session, then for the basic data, and then changes the scene. A refusal of either request
 * ends in Refused.
 */
#include "boot/login/SessionScreen.h"

#include "boot/login/LoginEffectCamera.h"
#include "core/IfAlive.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "social/guild/GuildManager.h"

static constexpr float kBlackFadeSeconds = 0.5f,
                       kBlackAlphaPerStep = 0.01f;  // the step is that of a fade of one second

// A battle ends with its session. While one runs, replies about home are not heard.
void SessionScreen::Begin() {
    PublicFunc::instance()->bBattleIng = GuildManager::instance()->bRaidBattle = false;
    loginEffectCamera->StartBgEffect();
}

void SessionScreen::FadeIn() { StartRoutine(&SessionScreen::LoginFadeOut, kBlackFadeSeconds); }

Routine SessionScreen::LoginFadeOut(float seconds) {
    imgBlackSprite->object->SetActive(true);
    // For half a second the step is 0.01 / 0.5 = 0.02, which makes about 50 fixed steps.
    for (float alpha = 1; alpha > 0; alpha -= kBlackAlphaPerStep / seconds) {
        imgBlackSprite->colour = {0, 0, 0, alpha};
        co_await FixedStep{};
    }
    imgBlackSprite->object->SetActive(false);
}

void SessionScreen::LogIn() {
    const Ref<WWWServer> server = WWWServer::instance();
    // The flag sits in WWWServer, not in the screen, so a later screen skips the check.
    if (server->bLoadData) return RealLogin();
    server->VersionAndLutCheck(IfAlive(this, [this](int done, int total) {
        // Called as the check advances; only the call with everything done goes on.
        if (done != total) return;
        WWWServer::instance()->bLoadData = true;
        RealLogin();
    }));
}

void SessionScreen::RealLogin() {
    const Ref<WWWServer> server = WWWServer::instance();
    const Ref<PublicFunc> player = PublicFunc::instance();
    const auto refused = IfAlive(this, &SessionScreen::Refused);
    const auto ready = IfAlive(this, [](ReqBasicOutput&) {
        PopupManager::instance()->OpenEffectLoadingPopup(true, true, 0,
                                                         [] { PublicFunc::instance()->MoveScene("GameScene", false); });
    });
    const auto loggedIn = IfAlive(this, [this, ready, refused](ReqLoginOutput& reply) {
        // The server's answer replaces what was sent: a guest who came without an id has the one
        // from the reply afterwards.
        PublicFunc::instance()->SetLoginType(reply.login_type);
        PublicFunc::instance()->SetLoginID(reply.login_id);
        ResManager::instance()->DownLoadEndPop(reply.image_url);
        LoggedIn(reply);
        WWWServer::instance()->ReqBasic(ready, refused);
    });
    server->ReqLogin(player->GetPreLoginType(), player->GetPreLoginID(), server->pushToken, loggedIn, refused);
}
