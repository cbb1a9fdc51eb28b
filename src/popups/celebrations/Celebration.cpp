/*
 * Leads a celebration through its phases: Prepare plays the opening clip, EndOpenAnimation lets
 * taps through, a tap plays the closing clip, and EndCloseAnimation hands the callback to Leave.
 */
#include "popups/celebrations/Celebration.h"

#include "core/RTLOG.h"
#include "core/Utills.h"
#include "engine/templates/ClipPlayer.h"

void Celebration::Prepare(BasePopupDel closed) {
    del = std::move(closed);
    for (const Ref<Button>& button : {btnBg, Ref<Button>(btnOk)})
        Utills::AddButtonEvent(button, [this] { OnClickBG(); });
    bAnimationIng = true;
    Show();
    uiAnimation->Play(NameOf(opening));
}

void Celebration::Close() {
    bAnimationIng = true;
    uiAnimation->Play(NameOf(closing));
}

void Celebration::OnClickBG() {
    if (!bAnimationIng) Close();
}

void Celebration::Abandon() {
    // Emptied so that a later EndCloseAnimation has nobody to tell.
    del = {};
    Hide();
}

void Celebration::EndOpenAnimation() {
    RTLOG::CLOGN("EndOpenAnimation");
    bAnimationIng = false;
}

void Celebration::EndCloseAnimation() {
    RTLOG::CLOGN("EndCloseAnimation");
    bAnimationIng = false;
    // The member is emptied before Leave runs, so a callback that prepares this popup again keeps
    // its new one.
    Leave(std::exchange(del, {}));
}
