// The portal through which a ship joins the sector map or leaves it. It shows a copy of the ship's icon that slides
// along its heading and is cut off at the portal, and destroys itself when the ship is through.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Graphic.h"
#include "shared/PartKinds.h"

class UISectorIcon;
struct SectorObject;

class PortalEffectObject : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rtPortalFront, rtPortalBack;
    Ref<Rect> rtMask2d;       // Its edge lies in the portal.
    Ref<Rect> rtShipIconSet;  // The ship with its containers, inside the mask.
    Ref<Image> imgIcon, imgCargo1, imgCargo2, imgCargo3;
    Ref<Rect> rtLastParts;  // The last picture to pass the portal.
    int iconKind = Comandcenter;
    Ref<UISectorIcon> uiSectorIcon;
    bool bShowPotal = false;
    float shipMoveSpeed = 2;
    float addposx = 0, addposy = 0;
    Action callBack;

    // Without a picture for the object there is no portal, and no callback.
    void ShowSectorIconEffect(Ref<UISectorIcon> sectoricon, Action callback);
    void HideSectorIconEffect(Ref<UISectorIcon> sectoricon, Action callback);
    void AddStartPos(float x, float y);

    void OnFixedStep() override;
    void OnDisable() override;
    void OnDestroy() override;
    FIELDS(rtPortalFront, rtPortalBack, rtMask2d, rtShipIconSet, imgIcon, imgCargo1, imgCargo2, imgCargo3, iconKind,
           shipMoveSpeed)

private:
    bool Begin(Ref<UISectorIcon> icon, Action callback);
    bool SetObjectImg(const SectorObject& obj);
    void ShowCargo(const SectorObject& obj);
    void PlacePortal(float x, float maskX);
    float Reach() const;
    void End();
    Routine CoShow();
    Routine CoHide(float portalX);
};
