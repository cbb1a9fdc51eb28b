/*
 * Runs a popup that opens and closes with a clip. bAnimationIng blocks taps from Prepare to
 * EndOpenAnimation and again from Close to EndCloseAnimation, which hands the stored action to
 * Leave.
 */
#include "popups/Celebration.h"

#include "core/Utills.h"
#include "engine/basics/Log.h"
#include "engine/templates/ClipPlayer.h"

void Celebration::Prepare(BasePopupDel closed) {
    del = std::move(closed);
    for (const Ref<Button>& button : {btnBg, Ref<Button>(btnOk)})
        Utills::AddButtonEvent(button, [this] { OnClickBG(); });
    bAnimationIng = true;
    Show();
}

void Celebration::PlayOpening() { uiAnimation->Play(NameOf(opening)); }

void Celebration::Close() {
    bAnimationIng = true;
    uiAnimation->Play(NameOf(closing));
}

void Celebration::OnClickBG() {
    if (!bAnimationIng) Close();
}

// The action is dropped before hiding, so it is not called for an abandoned popup.
void Celebration::Abandon() {
    del = {};
    Hide();
}

void Celebration::EndOpenAnimation() {
    Log::Info("EndOpenAnimation");
    bAnimationIng = false;
}

void Celebration::EndCloseAnimation() {
    Log::Info("EndCloseAnimation");
    bAnimationIng = false;
    Leave(std::exchange(del, {}));
}
