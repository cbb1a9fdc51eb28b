/*
 * Plays an outside provider's sign-in for one made-up player, without any network. Start, LogIn
 * and AskProfile queue their answers with After, so a caller gets them in a later frame and not
 * from inside its own call. A login that succeeds fills the provider's slot in loggedIn and
 * scopes. Account builds its result from these two, and both LogIn and AskProfile answer with it.
 */
#include "engine/services/SignIn.h"

#include <algorithm>

#include "engine/app/Device.h"
#include "engine/basics/Format.h"
#include "engine/storage/Json.h"

// How long the player looks at the provider's page.
static constexpr float kSignInSeconds = 0.5f;

static size_t Index(SignIn::Provider provider) { return static_cast<size_t>(provider); }

std::unique_ptr<SignIn> SignIn::Make() { return std::make_unique<DeskSignIn>(); }

bool DeskSignIn::Started(Provider provider) const { return started[Index(provider)]; }

void DeskSignIn::Start(Provider provider, std::function<void()> done) {
    After(0, [this, provider, done = std::move(done)] {
        started[Index(provider)] = true;
        if (done) done();
    });
}

void DeskSignIn::Cover(bool gameShown) const {
    // A copy is called, so the handler may replace or clear onCovered while it runs.
    if (const auto tell = onCovered) tell(gameShown);
}

void DeskSignIn::LogIn(Provider provider, const Request& request, Done done) {
    After(0, [this] { Cover(false); });
    // The request is only a reference and may be gone when the answer is due, so its scopes are
    // copied.
    After(kSignInSeconds, [this, provider, asked = request.scopes, done = std::move(done)] {
        Cover(true);
        Result result;
        // Read when the answer is due, not when it was asked for. A failed sign-in leaves an
        // earlier login as it was.
        if (cancels || !fails.empty()) {
            result.cancelled = cancels;
            result.error = fails;
        } else {
            loggedIn[Index(provider)] = true;
            scopes[Index(provider)] = asked;
            // Only after the two lines above: Account gives empty texts without loggedIn, and no
            // mail address without the scopes.
            result = Account(provider);
            std::string permissions;
            for (const std::string& scope : asked) permissions += (permissions.empty() ? "" : ",") + scope;
            result.raw = JsonObject{{"user_id", result.id}, {"permissions", permissions}}.ToJson();
        }
        if (done) done(result);
    });
}

bool DeskSignIn::LoggedIn(Provider provider) const { return loggedIn[Index(provider)]; }

SignIn::Result DeskSignIn::Account(Provider provider) const {
    // In the order of Provider, whose value is the index: PlayGames is 1 and gives "games".
    constexpr const char* names[] = {"google", "games", "facebook"};
    Result account;
    if (!loggedIn[Index(provider)]) return account;
    // One account of each provider for each installation.
    account.id = Concat(names[Index(provider)], "-", Device::Get().Id().substr(0, 12));
    if (std::ranges::find(scopes[Index(provider)], "email") != scopes[Index(provider)].end())
        account.mail = "player@localhost";
    account.name = "Player";
    return account;
}

void DeskSignIn::AskProfile(Provider provider, Done done) {
    After(0, [this, provider, done = std::move(done)] {
        Result result = Account(provider);
        if (result.id.empty()) result.error = "not signed in";
        else result.raw = JsonObject{{"id", result.id}, {"name", result.name}, {"email", result.mail}}.ToJson();
        if (done) done(result);
    });
}

// The scopes stay, but Account doesn't look at them until the next login has replaced them.
void DeskSignIn::LogOut(Provider provider) { loggedIn[Index(provider)] = false; }
