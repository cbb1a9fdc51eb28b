/*
 * Leads the player from the title screen to a session. OnStart wires the buttons, and Enter picks
 * the way in from the log-out state, the terms and the stored login. The ways to sign in meet in
 * LoginReady, which stores type and id and starts LogIn of the base; its answers come back through
 * LoggedIn and Refused. bLoginButtonClick marks a login under way and keeps other ways in and the
 * server list shut meanwhile.
 */
#include "boot/login/LoginManager.h"

#include "boot/DontDestroyObject.h"
#include "boot/login/UILoginSelect.h"
#include "boot/login/UISelectServer.h"
#include "boot/login/UITermsOfService.h"
#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "engine/app/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/widgets/Input.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<LoginManager>;

static constexpr float kEffectVolume = 0.6f;

void LoginManager::OnStart() {
    DontDestroyObject::Provide();
    SoundManager::instance()->EffectSoundFade(kEffectVolume);
    strWayfarId = Preferences::GetText("WAYSFAR");
    Begin();
    FadeIn();
    uiLoginSelect->SetLoginPop([this] { ClickLogin(ELoginType::facebook); }, [this] { ClickLogin(ELoginType::google); },
                               [this] { LogInAsGuest(); }, {});
    uiLoginSelect->OnHidePop();
    Utills::AddButtonEvent(btnSelectserver, [this] { ShowServers(); });
    Utills::AddButtonEvent(btnShowLogin, [this] { uiLoginSelect->OnShowPop(); });
    Utills::AddButtonEvent(btnNewGuestAcc, [this] { LogInAsNewGuest(); });
    // Players on a live server don't get this button unless they are super users.
    btnNewGuestAcc->object->SetActive(WWWServer::instance()->IsQAServer() || PublicVar::bSuperUser);
    InitTesting();
    Enter(uiTerms->InitTerms([this] { ShowServers(); }));
}

void LoginManager::Enter(bool needsConsent) {
    if (PublicFunc::instance()->GetLogOutState()) {
        // The first OK only takes the region; the next one leads in.
        return uiSelectserver->InitSelectServer([this] {
            // The handler is replaced from within the first OK. With a stored login the second OK
            // opens the choice of providers; without one it goes through ServerChosen.
            if (AutoLoginCheck()) uiSelectserver->InitSelectServer([this] { uiLoginSelect->OnShowPop(); });
            else uiSelectserver->InitSelectServer([this] { ServerChosen(true); });
        });
    }
    // Set before the automatic login, because the server list can still be opened after that has
    // failed.
    uiSelectserver->InitSelectServer([this, needsConsent] { ServerChosen(needsConsent || PublicVar::bSuperUser); });
    // Nothing more happens here while consent is due: the callback given to InitTerms opens the
    // server list.
    if (needsConsent) return;
    if (AutoLoginCheck()) DoAutoLogin();
    else ShowServers();
}

// In the regions a player is in as a guest without another question. Testers choose how.
void LoginManager::ServerChosen(bool offerNewGuest) {
    if (!WWWServer::instance()->IsQAServer()) return LogInAsGuest();
    btnNewGuestAcc->object->SetActive(offerNewGuest);
    uiLoginSelect->OnShowPop();
}

// The session of a login that is under way belongs to the present server.
void LoginManager::ShowServers() {
    if (!bLoginButtonClick) uiSelectserver->object->SetActive(true);
}

// Both halves are needed: type 0 counts as no login, and a type without an id can't be used.
bool LoginManager::AutoLoginCheck() const {
    return PublicFunc::instance()->GetPreLoginType() != 0 && !PublicFunc::instance()->GetPreLoginID().empty();
}

void LoginManager::DoAutoLogin() {
    // Hidden while the login runs by itself; SignInFailed shows it again.
    objBottomUI->SetActive(false);
    ClickLogin(static_cast<ELoginType>(PublicFunc::instance()->GetPreLoginType()));
}

// Flag and popup change together, so the buttons are blocked just as long as the player sees that
// something is loading.
void LoginManager::SetLoginLoadingPopup(bool show) {
    bLoginButtonClick = show;
    if (show) PopupManager::instance()->OpenLoadingPopupWhenLogin(0);
    else PopupManager::instance()->CloseLoadingPopup();
}

void LoginManager::SignInFailed(const char* notice) {
    // The timer of LoginGoogle must not outlive its attempt: it would close the popup of the next
    // one and clear its flag. An empty notice tidies up without a message.
    StopRoutine(&LoginManager::HideLoadingPopup);
    SetLoginLoadingPopup(false);
    objBottomUI->SetActive(true);
    if (*notice) PopupManager::instance()->OpenNoticePopup(Localized(notice), false);
}

void LoginManager::LoginReady(ELoginType type, const std::string& id) {
    uiLoginSelect->OnHidePop();
    uiSelectserver->object->SetActive(false);
    const Ref<PublicFunc> player = PublicFunc::instance();
    // Type and id go in before LogIn, since the login request takes both from PublicFunc and not
    // from arguments.
    player->SetLoginType(static_cast<int>(type));
    player->SetLoginID(id);
    SetLoginLoadingPopup(true);
    LogIn();
}

// LogIn calls this only after the version check, so the log-out state survives a check that
// doesn't finish.
void LoginManager::RealLogin() {
    PublicFunc::instance()->SetLogOutState(false);
    SessionScreen::RealLogin();
}

void LoginManager::LoggedIn(const ReqLoginOutput& reply) {
    PublicFunc::instance()->ResetUserAttendTime();
    if (reply.user_name.empty()) WWWServer::instance()->SendEventSingular("Login");
}

// Most refusals have shown their message already, but some reasons have none.
void LoginManager::Refused(const DefaultMsg&) {
    SignInFailed("");
    const Ref<PopupManager> popups = PopupManager::instance();
    if (popups->IsShowPop() == 0) popups->OpenNoticePopup(Localized("STRKEY#ERR#FAILLOGINTRYAGAIN"), false);
}

// One press of Back closes one layer: an open popup first, then the choice of providers, then the
// server list. Only with none of these left does it ask whether to quit.
void LoginManager::OnFrame() {
    if (!Input::BackPressed()) return;
    const Ref<PopupManager> popups = PopupManager::instance();
    if (popups->IsShowPop() != 0) return popups->OnBackPopUp();
    if (uiLoginSelect->object->Active()) return uiLoginSelect->OnHidePop();
    if (uiSelectserver->object->Active() && uiSelectserver->btnOk->interactable)  // It stays until a region is chosen.
        return uiSelectserver->object->SetActive(false);
    popups->OpenUrlSelectPopup(Settings::Get().farewell_picture, Localized("STRKEY#EXIT#GAME"),
                               [] { Device::Get().Quit(); }, {});
}
