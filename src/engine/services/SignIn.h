// Signing in with an account of an outside provider. The desk knows one player, who always agrees.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/services/Service.h"

class SignIn : public Service<SignIn> {
public:
    enum class Provider { Google, PlayGames, Facebook };
    // What the game asks for, in the provider's own words, and the id by which the provider knows the game.
    struct Request {
        std::string game;
        std::vector<std::string> scopes;
    };
    struct Result {
        bool cancelled = false;
        std::string error;  // empty when there was none
        std::string id;
        std::string mail;
        std::string name;
        std::string raw;  // the provider's own answer, as JSON
        bool Succeeded() const { return !cancelled && error.empty(); }
    };
    using Done = std::function<void(const Result& result)>;

    // Called when a provider's page covers the game, and when the game is seen again.
    std::function<void(bool gameShown)> onCovered;

    // Some providers need to be started before their first use; Start always answers, Started tells how it went.
    virtual bool Started(Provider provider) const = 0;
    virtual void Start(Provider provider, std::function<void()> done) = 0;
    // Tells the provider that somebody plays, for its own statistics.
    virtual void ReportActivation(Provider provider) = 0;

    virtual void LogIn(Provider provider, const Request& request, Done done) = 0;
    virtual bool LoggedIn(Provider provider) const = 0;
    // Id, mail address and name of the account that is logged in; empty texts when none is. The mail address is known
    // only when the scopes had "email".
    virtual Result Account(Provider provider) const = 0;
    // Asks the provider for them; the raw answer has "id", "name" and "email".
    virtual void AskProfile(Provider provider, Done done) = 0;
    virtual void LogOut(Provider provider) = 0;

    static std::unique_ptr<SignIn> Make();
};

class DeskSignIn : public SignIn {
public:
    // What the player does and gets at the next sign-ins.
    bool cancels = false;
    std::string fails;

    bool Started(Provider provider) const override;
    void Start(Provider provider, std::function<void()> done) override;
    void ReportActivation(Provider) override {}  // nobody counts the players of a desk
    void LogIn(Provider provider, const Request& request, Done done) override;
    bool LoggedIn(Provider provider) const override;
    Result Account(Provider provider) const override;
    void AskProfile(Provider provider, Done done) override;
    void LogOut(Provider provider) override;

private:
    void Cover(bool gameShown) const;

    std::array<bool, 3> started{}, loggedIn{};
    std::array<std::vector<std::string>, 3> scopes;  // granted at the last sign-in
};
