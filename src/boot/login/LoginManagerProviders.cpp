// Signing in with each provider, and what only testers see.
#include "boot/login/LoginManager.h"
#include "core/IfAlive.h"
#include "core/OpenLink.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/FBLoginData.h"
#include "net/EcodeManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"

namespace {

constexpr const char *kTryAgain = "STRKEY#ERR#FAILLOGINTRYAGAIN", *kFailed = "STRKEY#ERR#FAILLOGIN";
constexpr float kLongestSpinner = 2;  // seconds that a provider's page may block the others
// The tap with this number switches the testers' panel.
constexpr int kTaps = 11;
constexpr int kMaintenance = 1003, kUpdate = 1005, kMessage = 1112;  // refusals

}  // namespace

// Entry for the buttons and the automatic login alike. A click during a login is dropped.
void LoginManager::ClickLogin(ELoginType type) {
    if (bLoginButtonClick) return;
    const bool last = PublicFunc::instance()->GetPreLoginType() == static_cast<int>(type);
    // The stored id counts only for the provider it came from. After a guest login, for example,
    // `known` is empty for apple, so the guest's id is not sent under the wrong type.
    const std::string known = last ? PublicFunc::instance()->GetPreLoginID() : "";
    switch (type) {
        case ELoginType::google: return LoginGoogle();
        case ELoginType::facebook: return LoginFaceBook();
        case ELoginType::gpgs: return LoginGPGS();
        case ELoginType::guest: return LoginGuest();
        case ELoginType::wayfar: return strWayfarId.empty() ? AskToPlayAsGuest() : LoginReady(type, strWayfarId);
        case ELoginType::apple:
            // Only an id from an earlier apple login leads in here; without one the case ends like
            // an unknown type, with a notice.
            if (!known.empty()) return LoginReady(type, known);
            [[fallthrough]];
        default: return SignInFailed(kTryAgain);  // what this device can't do
    }
}

// The spinner blocks the other buttons for two seconds at most, since the provider may take long
// to answer. An answer that comes later still counts: LoginReady shows the loading popup again and
// goes on.
void LoginManager::LoginGoogle() {
    SetLoginLoadingPopup(true);
    RestartRoutine(&LoginManager::HideLoadingPopup);
    PublicFunc::instance()->LoginGoogle(IfAlive(this, [this](bool signedIn) {
        if (!signedIn) return SignInFailed(kTryAgain);
        // Has to come before LoginReady. A timer still running would close the popup of the
        // session's login and unblock the buttons in the middle of it.
        StopRoutine(&LoginManager::HideLoadingPopup);
        const Ref<PublicFunc> player = PublicFunc::instance();
        player->bLoginedGoogle = true;
        player->LoginGPGS2();
        LoginReady(ELoginType::google, player->googleUserID);
    }));
}

// Ends the waiting, not the sign-in: the callback of LoginGoogle stays in place.
Routine LoginManager::HideLoadingPopup() {
    co_await Seconds{kLongestSpinner};
    SetLoginLoadingPopup(false);
    objBottomUI->SetActive(true);
}

// Has no timer, unlike LoginGoogle, so the popup stays until the answer is there.
void LoginManager::LoginGPGS() {
    SetLoginLoadingPopup(true);
    PublicFunc::instance()->LoginGPGS(IfAlive(this, [this](bool signedIn) {
        if (!signedIn) return SignInFailed(kTryAgain);
        PublicFunc::instance()->bLoginedGPGS = true;
        LoginReady(ELoginType::gpgs, PublicFunc::instance()->GetGPGSID());
    }));
}

// The outcomes all boil down to `id`: whatever leaves it empty, be it an error, a cancelled
// sign-in or a reply without a user, ends in the same notice.
void LoginManager::LoginFaceBook() {
    SetLoginLoadingPopup(true);
    PublicFunc::instance()->LoginFaceBook(IfAlive(this, [this](const std::optional<SignIn::Result>& result) {
        const Ref<PublicFunc> player = PublicFunc::instance();
        std::string id;
        if (!result) {  // Signed in since an earlier run. The stored id may be that of another provider.
            const bool last = player->GetPreLoginType() == static_cast<int>(ELoginType::facebook);
            // The stored id goes first if the last login was by facebook too. Otherwise, say after
            // a guest login, the id kept for facebook itself is taken.
            id = last && !player->GetPreLoginID().empty() ? player->GetPreLoginID() : player->GetFaceBookId();
        } else if (result->Succeeded()) {
            id = FBLoginData::UserOf(result->raw);
            if (!id.empty()) player->SetFaceBookID(id);
        } else if (!result->error.empty()) {
            // The reason goes to the log only; the player sees the general notice further down.
            WWWServer::instance()->DoLogging(2, "페북로그인 실패 " + result->error);
        }
        if (id.empty()) return SignInFailed(kFailed);
        player->bLoginedFaceBook = true;
        LoginReady(ELoginType::facebook, id);
    }));
}

// The server knows a guest by her device. `inputID` holds the account of the last guest, or what a tester has typed.
void LoginManager::LoginGuest() {
    // An empty field means that no guest is known here, so the login goes out at once without an
    // id. A filled one only leads on to the checks below: the id sent is the stored one, not the
    // text of the field.
    if (inputID->text.empty()) return LoginReady(ELoginType::guest, "");
    const Ref<PublicFunc> player = PublicFunc::instance();
    const bool known =
        player->GetPreLoginType() == static_cast<int>(ELoginType::guest) && !player->GetPreLoginID().empty();
    if (known) LoginReady(ELoginType::guest, player->GetPreLoginID());
    else AskToPlayAsGuest();
}

// After a No the other ways in are still there.
void LoginManager::AskToPlayAsGuest() {
    // An automatic login has hidden these buttons, and a No runs no code that would bring them
    // back.
    objBottomUI->SetActive(true);
    PopupManager::instance()->OpenBaseSelectPopup(Localized("STRKEY#GUESTLOGINNOTICE"),
                                                  IfAlive(this, [this] { LoginReady(ELoginType::guest, ""); }), {});
}

void LoginManager::LogInAsNewGuest() {
    // ClickLogin checks this as well, but by then the flag below would be set for a login that is
    // already under way.
    if (bLoginButtonClick) return;
    WWWServer::instance()->bNewGuestAcctount = true;
    LogInAsGuest();
}

// Wires the testers' buttons for everyone but hides their panel; only btnDevHidden, shown to
// testers, opens it.
void LoginManager::InitTesting() {
    objDevMode->SetActive(false);
    objPreLogin->SetActive(false);
    Utills::AddButtonEvent(btnPreLogin, [this] { OnPreLogin(); });
    Utills::AddButtonEvent(btnPreRequset, [this] { OnPreRequset(); });
    btnDevHidden->object->SetActive(PublicVar::bAbleQA || PublicVar::bQAMode || PublicVar::bSuperUser);
    btnDevHidden->SetHandler([this] { DevHidden(); });
    Utills::AddButtonEvent(btnDevJoin, [this] { DevGuesJoin(); });
    Utills::AddButtonEvent(btnDevLogin, [this] { DevGuestLogin(); });
    // Makes a handler that passes an invented refusal to EcodeManager, so its message can be seen
    // without a server refusing anything. Number and text are captured by value, because the
    // handler outlives this call.
    const auto tryRefusal = [](int detail, const std::string& message) {
        return [detail, message] { EcodeManager::instance()->EcodeMsg(0, detail, message, "", {}); };
    };
    Utills::AddButtonEvent(btnSereverMaintenance, tryRefusal(kMaintenance, ""));
    Utills::AddButtonEvent(btnNeedUpdate, tryRefusal(kUpdate, "se"));
    Utills::AddButtonEvent(btnErrorWithMsg,
                           tryRefusal(kMessage, Concat("<color=yellow><link=", Settings::Get().test_link,
                                                       ">메세지및 링크</link></color>")));
    // Only a guest's id goes into the field, as LoginGuest takes a filled field for a sign of an
    // earlier guest.
    if (PublicFunc::instance()->GetPreLoginType() == static_cast<int>(ELoginType::guest))
        inputID->Set(PublicFunc::instance()->GetPreLoginID());
}

void LoginManager::DevHidden() {
    // Ten taps do nothing visible; the eleventh switches the panel and starts the count afresh, so
    // hiding it takes eleven more.
    if (++hiddenCount < kTaps) return;
    hiddenCount = 0;
    PopupManager::instance()->OpenNoticePopup("DEV MODE START", true);
    objDevMode->SetActive(!objDevMode->Active());
}

void LoginManager::OnPreLogin() {
    if (inputPreID->text.empty())
        PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#LOGING#NOINPUTID"), false);
    else LoginReady(ELoginType::guest, inputPreID->text);
}

void LoginManager::OnPreRequset() { OpenLink(Settings::Get().pre_login_page); }
