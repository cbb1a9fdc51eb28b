// What the player has received.
#pragma once

#include "engine/objects/Rect.h"
#include "popups/celebrations/Celebration.h"
#include "shared/Records.h"

class SubUIRwdItem;

class ItemRwdEffect : public Celebration {
public:
    List<Ref<SubUIRwdItem>> listRwd;
    Ref<Rect> window;

    ItemRwdEffect() : Celebration(EUiAnimation::craft_show, EUiAnimation::craft_hide) {}
    void SetPopup(const List<Shared<MyItem>>& item, BasePopupDel closed);
    // Closes it while it still opens.
    void OnClickForcedBG() { Close(); }
    void OnCreate() override;
    FIELDS(window)

protected:
    // It is gone when the next step begins.
    void Leave(const BasePopupDel& closed) override;
};
