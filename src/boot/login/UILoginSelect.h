// The providers to sign in with, on the title screen and in the settings.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class UILoginSelect : public Component {
public:
    Ref<Button> btnFacebook, btnGoogle;
    OptionalRef<Button> btnGuest, btnBg;
    OptionalRef<Object> objSocial, objLogout;

    // A provider without an action is not offered. With one for logging out, only that is shown.
    void SetLoginPop(Action facebook, Action google, Action guest, const Action& logout);
    void OnShowPop() { object->SetActive(true); }
    void OnHidePop() { object->SetActive(false); }
    FIELDS(btnFacebook, btnGoogle, btnGuest, btnBg, objSocial, objLogout)
};
