// Signing in with an account of an outside provider. Ids and addresses stay out of the log.
#include "core/PublicFunc.h"
#include "engine/storage/Json.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/PlainText.h"

using enum SignIn::Provider;

// LoginFaceBook waits this long before it calls CallFacebookLogin, except after a second start.
static constexpr float kFacebookPause = 1;  // seconds that it needs after its start

// Answers true at once if bLoginedGoogle is set. Otherwise the provider is asked, and id and mail
// are kept before `done` runs, so the callback can already read them through the getters. This
// method reads the flag but doesn't set it.
void PublicFunc::LoginGoogle(std::function<void(bool)> done) {
    if (bLoginedGoogle) return done(true);
    SignIn::Get().LogIn(Google, [self = Ref(this), done](const SignIn::Result& result) {
        // If the PublicFunc is gone when the answer comes, `done` is not called.
        if (!self) return;
        if (result.Succeeded()) {
            self->googleUserID = result.id;
            self->googleUserGmail = result.mail;
        } else {
            // A failed attempt is logged out again, and the id and mail held so far stay
            // unchanged.
            SignIn::Get().LogOut(Google);
        }
        done(result.Succeeded());
    });
}

std::string PublicFunc::GetGoogldID() { return googleUserID; }
std::string PublicFunc::GetGoogldMail() { return googleUserGmail; }

void PublicFunc::LogOutGoogle() {
    // Reads and clears the flag in one step, so a second call finds false and does nothing.
    if (!std::exchange(bLoginedGoogle, false)) return;
    SignIn::Get().LogOut(Google);
    googleUserID.clear();
}

void PublicFunc::LoginGPGS(std::function<void(bool)> done) {
    if (bLoginedGPGS) return done(true);
    // Keeps no id or mail: GetGPGSID and GetGPGSEmail ask the service for its account each time,
    // unlike the Google getters.
    SignIn::Get().LogIn(PlayGames, [done](const SignIn::Result& result) { done(result.Succeeded()); });
}

// Besides another account, so that achievements count.
void PublicFunc::LoginGPGS2() {
    SignIn::Get().LogIn(PlayGames,
                        [](const SignIn::Result& result) { Log::Info("GPGS Login Success : ", result.Succeeded()); });
}

std::string PublicFunc::GetGPGSID() { return SignIn::Get().Account(PlayGames).id; }
std::string PublicFunc::GetGPGSEmail() { return SignIn::Get().Account(PlayGames).mail; }

void PublicFunc::LogOutGPGS() {
    if (SignIn::Get().LoggedIn(PlayGames)) SignIn::Get().LogOut(PlayGames);
    // Cleared even if the service had no login to end.
    bLoginedGPGS = false;
}

// The provider gets two chances to start.
void PublicFunc::LoginFaceBook(FacebookDone done) {
    // Shared by the two paths that find the provider started: it goes on to the login after the
    // pause, or does nothing if the PublicFunc is gone.
    const auto goOn = [self = Ref(this), done] {
        if (self) self->CallLater(kFacebookPause, [self, done] { self->CallFacebookLogin(done); });
    };
    if (SignIn::Get().Started(Facebook)) return goOn();
    // If the first start fails, a second follows from its callback. When that one works, the login
    // begins without the pause. When it fails too, or the PublicFunc is gone, the loading popup
    // closes and `done` gets an empty result.
    SignIn::Get().Start(Facebook, [self = Ref(this), done, goOn] {
        if (SignIn::Get().Started(Facebook)) return goOn();
        SignIn::Get().Start(Facebook, [self, done] {
            if (self && SignIn::Get().Started(Facebook)) return self->CallFacebookLogin(done);
            PopupManager::instance()->CloseLoadingPopup();
            done({});
        });
    });
}

void PublicFunc::CallFacebookLogin(const FacebookDone& done) {
    // A login that is already open isn't repeated; `done` then gets an empty result, without id or
    // mail from here.
    if (SignIn::Get().LoggedIn(Facebook)) return done({});
    SignIn::Get().LogIn(Facebook, [done](const SignIn::Result& result) { done(result); });
}

void PublicFunc::SetFaceBookID(const std::string& id, Action done) {
    // The id is saved before the profile is asked for, so it is kept even if no answer comes.
    Preferences::SetText("FACEBOOKID", id);
    Preferences::Save();
    SignIn::Get().AskProfile(Facebook, [done](const SignIn::Result& result) {
        const JsonValue profile = JsonValue::Parse(result.raw);
        std::string label = profile["email"].AsText();
        // The provider escapes its texts twice.
        Replace(label, "\\u0040", "@");
        // An account without an e-mail is stored under its name, so FACEBOOKEMAIL need not hold an
        // address.
        Preferences::SetText("FACEBOOKEMAIL", label.empty() ? profile["name"].AsText() : label);
        Preferences::Save();
        // Runs only after both values are saved; an empty `done` is allowed.
        if (done) done();
    });
}

void PublicFunc::LogOutFaceBook() {
    // Whether someone is logged in is asked only once the provider has started.
    if (!SignIn::Get().Started(Facebook) || !SignIn::Get().LoggedIn(Facebook)) return;
    SignIn::Get().LogOut(Facebook);
    bLoginedFaceBook = false;
}

// The label for the account of the previous login type. It is not always an address: a guest gets
// the user name, an unknown type an empty text.
std::string PublicFunc::GetEmail() {
    // Picks the first label that isn't empty. It returns a copy, because the list and its strings
    // end with the call.
    const auto firstOf = [](std::initializer_list<std::string> labels) {
        const auto found = std::ranges::find_if(labels, [](const std::string& label) { return !label.empty(); });
        return found == labels.end() ? std::string() : *found;
    };
    switch (static_cast<ELoginType>(GetPreLoginType())) {
        case ELoginType::google: return GetGoogldMail();
        case ELoginType::facebook: return GetFaceBookEmail();
        case ELoginType::gpgs: return GetGPGSEmail();
        case ELoginType::apple: return firstOf({GetAppleEmail(), GetAppleName(), WWWServer::instance()->GetUserName()});
        case ELoginType::guest: return WWWServer::instance()->GetUserName();
        default: return "";
    }
}
