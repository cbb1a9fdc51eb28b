// Asks once for consent to the terms of service and to the privacy policy.
#pragma once

#include "core/widgets/UICheckBoxButton.h"

class UITermsOfService : public Component {
public:
    Ref<UICheckBoxButton> btnAll, btnTermCheck, btnPrivacyCheck;
    Ref<Button> btnTermMore, btnPrivacyMore, btnStart, btnExit;

    // Tells whether the consent is still needed; the panel is then shown, and `start` runs once it is given.
    bool InitTerms(Action start);
    static void OnTermsofService();
    static void OnPrivacyPolicy();
    FIELDS(btnAll, btnTermCheck, btnPrivacyCheck, btnTermMore, btnPrivacyMore, btnStart, btnExit)

private:
    static void OnCleckExit();  // Who does not consent can only leave the game.
    void OnAllSelect();
    void AgreeTermsOfService(bool agreed);
    void AgreePrivacy(bool agreed);
    void ShowConsent();
    void OnStart(const Action& start);
    using Component::OnStart;
};
