// Base of the popups that celebrate something: they open, wait for a tap anywhere, and close.
#pragma once

#include "core/animation/EUiAnimation.h"
#include "popups/Popup.h"

class ClipPlayer;

class Celebration : public Popup {
public:
    Ref<Button> btnBg;
    OptionalRef<Button> btnOk;  // does the same, where a button is expected
    Ref<ClipPlayer> uiAnimation;
    bool bAnimationIng = false;  // it is opening or closing; taps wait

    void OnClickBG();
    void Abandon();  // there is nothing to celebrate after all: it goes at once, and tells nobody
    // Its clips have ended.
    void EndOpenAnimation();
    void EndCloseAnimation();
    FIELDS(btnBg, btnOk, uiAnimation)
    OPERATIONS(EndOpenAnimation, EndCloseAnimation)

protected:
    Celebration(EUiAnimation opening, EUiAnimation closing) : opening(opening), closing(closing) {}
    // Comes before it is filled, so that it can be closed even when that fails.
    void Prepare(BasePopupDel closed);
    void Close();
    virtual void Leave(const BasePopupDel& closed) { HideAfter(closed); }

private:
    EUiAnimation opening, closing;
    BasePopupDel del;
};
