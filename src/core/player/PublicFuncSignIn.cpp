// Signing in with an account of an outside provider. Ids and addresses stay out of the log.
#include "core/IfAlive.h"
#include "core/RTLOG.h"
#include "core/player/FBLoginData.h"
#include "core/player/PublicFunc.h"
#include "engine/storage/Json.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/PlainText.h"
#include "shared/Settings.h"

using enum SignIn::Provider;

static constexpr float kFacebookPause = 1;  // seconds that it needs after its start
// Shared by both ways into PlayGames; the first field, which carries an app id for the other
// providers, stays empty.
static const SignIn::Request kGamesRequest{{}, {"id_token", "email"}};

// An answer that cannot be parsed gives an empty id instead of an error.
std::string FBLoginData::UserOf(const std::string& answer) {
    FBLoginData login;
    return FromJson(answer, login) ? login.user_id : "";
}

// An existing login is answered at once. Otherwise the callback waits in googleCallback until
// OnAuthenticationFinished takes it.
void PublicFunc::LoginGoogle(std::function<void(bool)> done) {
    if (bLoginedGoogle) return done(true);
    googleCallback = std::move(done);
    const SignIn::Request request{Settings::Get().google_client, {"id_token", "email", "auth_code"}};
    SignIn::Get().LogIn(Google, request, IfAlive(this, &PublicFunc::OnAuthenticationFinished));
}

// Id and mail are stored before the callback runs, so that it can already read them. After a
// failure the provider is logged out, which leaves no half-finished login behind.
void PublicFunc::OnAuthenticationFinished(const SignIn::Result& result) {
    if (result.Succeeded()) {
        googleUserID = result.id;
        googleUserGmail = result.mail;
    } else {
        SignIn::Get().LogOut(Google);
    }
    // Taken out of the member before it is called, so it runs once and may itself start another
    // login without its new callback being wiped.
    if (const auto done = std::exchange(googleCallback, {})) done(result.Succeeded());
}

std::string PublicFunc::GetGoogldMail() { return googleUserGmail; }

void PublicFunc::LogOutGoogle() {
    // Tests and clears the flag in one step, so a second call does nothing.
    if (!std::exchange(bLoginedGoogle, false)) return;
    SignIn::Get().LogOut(Google);
    googleUserID.clear();
}

void PublicFunc::LoginGPGS(std::function<void(bool)> done) {
    if (bLoginedGPGS) return done(true);
    // The callback travels inside the lambda, so no member has to hold it as with Google.
    SignIn::Get().LogIn(PlayGames, kGamesRequest, [done](const SignIn::Result& result) { done(result.Succeeded()); });
}

// Besides another account, so that achievements count.
void PublicFunc::LoginGPGS2() {
    SignIn::Get().LogIn(PlayGames, kGamesRequest, [](const SignIn::Result& result) {
        RTLOG::CLOGN("GPGS Login Success : ", result.Succeeded());
    });
}

std::string PublicFunc::GetGPGSID() { return SignIn::Get().Account(PlayGames).id; }
std::string PublicFunc::GetGPGSEmail() { return SignIn::Get().Account(PlayGames).mail; }

void PublicFunc::LogOutGPGS() {
    // The provider itself is asked instead of the flag, because LoginGPGS2 logs in without setting
    // bLoginedGPGS.
    if (SignIn::Get().LoggedIn(PlayGames)) SignIn::Get().LogOut(PlayGames);
    bLoginedGPGS = false;
}

// The provider gets two chances to start.
void PublicFunc::LoginFaceBook(FacebookDone done) {
    // Kept in a member because it has to outlast several steps: start, a possible second start,
    // the pause and the login. The paths meet in CallFacebookLogin, or end in OnInitComplete if
    // the provider does not start.
    facebookLoginDel = std::move(done);
    if (SignIn::Get().Started(Facebook)) {
        StartRoutine(&PublicFunc::StartFBLogin);
        return;
    }
    SignIn::Get().onCovered = IfAlive(this, &PublicFunc::OnHideLutc);
    SignIn::Get().Start(Facebook, IfAlive(this, [this] {
                            if (SignIn::Get().Started(Facebook)) StartRoutine(&PublicFunc::StartFBLogin);
                            else SignIn::Get().Start(Facebook, IfAlive(this, &PublicFunc::OnInitComplete));
                        }));
}

// The game goes on underneath.
void PublicFunc::OnHideLutc(bool gameShown) {
    RTLOG::CLOGN(gameShown ? "The game is shown again." : "A provider's page covers the game.");
}

// Reports the activation, then waits for kFacebookPause before logging in; the wait does not hold
// up the game.
Routine PublicFunc::StartFBLogin() {
    SignIn::Get().ReportActivation(Facebook);
    co_await Seconds{kFacebookPause};
    CallFacebookLogin();
}

// Reached after the second attempt to start. If that has failed too, the loading popup is closed
// and the caller gets an empty answer, so that it does not wait for ever.
void PublicFunc::OnInitComplete() {
    if (SignIn::Get().Started(Facebook)) return CallFacebookLogin();
    PopupManager::instance()->CloseLoadingPopup();
    if (const FacebookDone done = facebookLoginDel) done({});
}

void PublicFunc::CallFacebookLogin() {
    const FacebookDone done = facebookLoginDel;
    // No new login takes place here, so the answer is empty.
    if (SignIn::Get().LoggedIn(Facebook)) return done({});
    SignIn::Get().LogIn(Facebook, {Settings::Get().facebook_app, {"public_profile", "email"}}, done);
}

// The id is saved before the profile is asked for, so it stays even if that request fails. Without
// a new callback, the one set earlier remains.
void PublicFunc::SetFaceBookID(const std::string& id, Action done) {
    Preferences::SetText("FACEBOOKID", id);
    Preferences::Save();
    if (done) actionUIOptionCallBack = std::move(done);
    SignIn::Get().AskProfile(Facebook, IfAlive(this, &PublicFunc::GetFacebookInfo));
}

void PublicFunc::GetFacebookInfo(const SignIn::Result& result) {
    FBEmailData profile;
    // If the text cannot be read the fields keep what they have, and the callback below still
    // runs.
    FromJson(result.raw, profile);
    Replace(profile.email, "\\u0040", "@");  // the provider escapes its texts twice
    // An account without a mail address is remembered by its name, so GetFaceBookEmail may return
    // something that is not an address.
    Preferences::SetText("FACEBOOKEMAIL", profile.email.empty() ? profile.name : profile.email);
    Preferences::Save();
    if (const Action done = std::exchange(actionUIOptionCallBack, {})) done();
}

void PublicFunc::LogOutFaceBook() {
    // Whether the provider has started is asked first; without a start or a login there is nothing
    // to end.
    if (!SignIn::Get().Started(Facebook) || !SignIn::Get().LoggedIn(Facebook)) return;
    SignIn::Get().LogOut(Facebook);
    bLoginedFaceBook = false;
}

std::string PublicFunc::GetGameCenterEmail() { return SignIn::Get().Account(PlayGames).name; }

// Chooses by the type of the last login. The result is a label to show and may be a name, so it
// must not be taken for a valid address.
std::string PublicFunc::GetEmail() {
    const auto firstOf = [](std::initializer_list<std::string> labels) {
        const auto found = std::ranges::find_if(labels, [](const std::string& label) { return !label.empty(); });
        // Returns a copy, because the list of labels ends with the call.
        return found == labels.end() ? std::string() : *found;
    };
    switch (static_cast<ELoginType>(GetPreLoginType())) {
        case ELoginType::google: return GetGoogldMail();
        case ELoginType::facebook: return GetFaceBookEmail();
        case ELoginType::gamecenter: return GetGameCenterEmail();
        case ELoginType::gpgs: return GetGPGSEmail();
        // If the address is empty but a name is stored, the name is shown; the player's name in
        // the game comes last.
        case ELoginType::apple: return firstOf({GetAppleEmail(), GetAppleName(), WWWServer::instance()->GetUserName()});
        case ELoginType::guest: return WWWServer::instance()->GetUserName();
        default: return "";
    }
}
