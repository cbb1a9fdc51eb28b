// A part was built or upgraded: the old and the new level, until the player taps.
#pragma once

#include "popups/celebrations/Celebration.h"

class PartsController;
struct Parts;

class LevelupEffect : public Celebration {
public:
    Ref<Label> txtBeforLevelUp, txtAfterLevelUp, txtGain;
    Ref<Rect> rectBeforShip, rectAfterShip;              // the boxes that the pictures fit
    Ref<Rect> rectBeforShipParent, rectAfterShipParent;  // hold the pictures
    Ref<Rect> rectCursor, rays;
    Ref<Image> imgConstruct, imgUpgrade;

    LevelupEffect() : Celebration(EUiAnimation::lvup_show, EUiAnimation::lvup_hide) {}
    void SetPopup(Ref<PartsController> parts, BasePopupDel closed);
    void CBPlayEffectSound();
    FIELDS(txtBeforLevelUp, txtAfterLevelUp, txtGain, rectBeforShip, rectAfterShip, rectBeforShipParent,
           rectAfterShipParent, rectCursor, rays, imgConstruct, imgUpgrade)
    OPERATIONS(CBPlayEffectSound)

private:
    void ShowPart(const Parts& part, int level, const Rect& box, Rect& parent, Label& name);
};
