/*
 * Wires the sign-in buttons to the actions it is given and hides those without one, so that one
 * component can serve layouts that lack some of the widgets.
 */
#include "boot/login/UILoginSelect.h"

#include "core/Utills.h"

template struct Registered<UILoginSelect>;

static void Offer(const Ref<Button>& button, Action action) {
    if (!button) return;
    // Has to come before the move below, which may leave the action empty.
    button->object->SetActive(static_cast<bool>(action));
    Utills::AddButtonEvent(button, std::move(action));
}

void UILoginSelect::SetLoginPop(Action facebook, Action google, Action guest, const Action& logout) {
    Offer(btnFacebook, std::move(facebook));
    Offer(btnGoogle, std::move(google));
    Offer(btnGuest, std::move(guest));
    if (btnBg) Utills::AddButtonEvent(btnBg, [this] { OnHidePop(); });
    if (objLogout) objLogout->SetActive(static_cast<bool>(logout));
    if (objSocial) objSocial->SetActive(!logout);
}
