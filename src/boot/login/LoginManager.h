// The title screen. A new player agrees to the terms, picks a region and is in as a guest; a returning one is in
// without a tap; whoever has logged out chooses how to sign in.
#pragma once

#include "boot/login/SessionScreen.h"
#include "core/player/PublicFunc.h"
#include "engine/widgets/Widgets.h"

class UILoginSelect;
class UISelectServer;
class UITermsOfService;

class LoginManager : public SessionScreen {
public:
    Ref<UITermsOfService> uiTerms;
    Ref<UISelectServer> uiSelectserver;
    Ref<UILoginSelect> uiLoginSelect;
    Ref<Object> objBottomUI;
    Ref<Button> btnShowLogin, btnSelectserver, btnNewGuestAcc;
    bool bLoginButtonClick = false;  // signing in; other providers have to wait

    void ClickLogin(ELoginType type);
    void LoginReady(ELoginType type, const std::string& id);
    void OnStart() override;
    void OnFrame() override;

    // For testers
    Ref<Button> btnDevHidden, btnDevJoin, btnDevLogin, btnSereverMaintenance, btnNeedUpdate, btnErrorWithMsg;
    Ref<Object> objDevMode;
    Ref<InputField> inputID;
    // For players with an account from before the game's release; nothing shows it at present.
    Ref<Object> objPreLogin;
    Ref<InputField> inputPreID;
    Ref<Button> btnPreLogin, btnPreRequset;
    FIELDS(uiTerms, uiSelectserver, uiLoginSelect, objBottomUI, btnShowLogin, btnSelectserver, btnNewGuestAcc,
           btnDevHidden, btnDevJoin, btnDevLogin, btnSereverMaintenance, btnNeedUpdate, btnErrorWithMsg, objDevMode,
           inputID, objPreLogin, inputPreID, btnPreLogin, btnPreRequset)

protected:
    void RealLogin() override;
    void LoggedIn(const ReqLoginOutput& reply) override;
    void Refused(const DefaultMsg& reply) override;

private:
    std::string strWayfarId;  // an account that others have laid down on this device
    int hiddenCount = 0;

    void Enter(bool needsConsent);
    bool AutoLoginCheck() const;
    void DoAutoLogin();
    void LogInAsGuest() { ClickLogin(ELoginType::guest); }
    void LogInAsNewGuest();
    void AskToPlayAsGuest();
    void ServerChosen(bool offerNewGuest);
    void ShowServers();
    void SetLoginLoadingPopup(bool show);
    void SignInFailed(const char* notice);
    Routine HideLoadingPopup();

    void LoginGoogle();
    void LoginFaceBook();
    void LoginGPGS();
    void LoginGuest();
    void InitTesting();
    void DevHidden();
    void DevGuesJoin() { LoginReady(ELoginType::guest, inputID->text); }
    void DevGuestLogin() { LoginReady(ELoginType::guest, ""); }
    void OnPreLogin();
    void OnPreRequset();
};
