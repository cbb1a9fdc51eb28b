// One object of the sector map as it is seen there: its picture, its name tag and its shield. The map keeps a pool of
// these and hands each one an object. Its sources hold the motion, the look, and what a tap does.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "map/MapNameTag.h"
#include "map/UINpcIcon.h"
#include "shared/SectorObject.h"

class UISector;

class UISectorIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<UISector> uiSector;
    Shared<SectorObject> sectorObject;  // None while the icon is free.
    bool bUsed = false;
    int movelayerID = 1;

    // Motion (UISectorIcon.cpp)
    Ref<Rect> rectTransform;
    Ref<CanvasGroup> canvasGroup, canvasGroupNameTag;
    Ref<MapNameTag> nameTag;
    Ref<Object> objLook;             // All that is seen of it; switched off while it is far beyond the screen.
    float addposx = 0, addposy = 0;  // What pans have added to its place.
    float addTime = 0;               // Seconds by which it is ahead of the clock.
    float shipMoveDistance = 0;      // In the last step.
    float dt_shield = 0;             // Seconds left.
    bool bPlayPotarAnim = false;     // A portal shows the ship in its place.
    bool bImg2ndShow = false;        // The blinking overlay is on its way to dark.

    // Where the object has drifted to by now, without pans and wrapping.
    Vec2 GetCurPos() const;
    Vec2 GetCurPos(int startX, int startY, float seconds, int speed, int angle) const;
    void AddStartPos(float x, float y);
    void AddMoveTime(float seconds) { addTime += seconds; }
    void SectorObjectMove();
    void SectorIconTimerStartCoroutine();
    void SetGone();
    bool IsInSight() const { return objLook->Shown(); }
    // What the picture covers of a screen that shows the map at this scale.
    Area BodyOn(const Object& screen, float scale) const;
    float GetAlpha() const { return canvasGroup->alpha; }
    void SetAlpha(float alpha) { canvasGroup->alpha = alpha; }
    void SetShiled(bool shield) { imgShild->object->SetActive(shield); }
    void SetPlayPortalAnim(bool show);

    // The look (UISectorIconLook.cpp)
    Ref<Image> imgIcon, img2ndIcon, img3rdIcon, imgJet, imgHalo, imgShild;
    Ref<Image> imgCoat;  // The paint on a command centre's armour; clear on an unpainted one.
    Ref<Image> imgCursor, imgEmblem, imgLeage1, imgKind, imgDanger;
    Ref<Label> txtName, txtText2, txtText3, txtText4, txtText5;  // Name, time, owner and two ranks.
    OptionalRef<UINpcIcon> uiNpcIcon;
    Shared<SectorObject> mySectorObject;
    bool bFlipX = false, bFlipY = false;
    bool bUserCCColor = false;  // The picture is a painted command centre, whose second layer does not blink.

    // Takes the icon into use and shows it.
    void SetSectorObejct(Shared<SectorObject> obj, int layer);
    void SetMyShip();
    Vec2 PictureSize() const;
    // Whoever may be attacked has an enemy's red on hull and armour, where there is such a picture.
    static const Sprite* AsSeenByPlayer(const SectorObject& obj, const Sprite* picture);
    // The colour of quest ships, wanted ships and other marked objects; none for the rest.
    static std::optional<Colour> ColourOfMark(int pvp_flag);

    // Taps (UISectorIconTap.cpp)
    Ref<Button> btnSector;

    void OnSelectObject();
    void OnSelectObjectTutorial();
    static bool CheckAdvertisement();  // False just after an advert was declined or watched.

    void OnEnable() override;
    void OnStart() override;
    FIELDS(rectTransform, canvasGroup, canvasGroupNameTag, nameTag, objLook, imgIcon, img2ndIcon, img3rdIcon, imgCoat,
           imgJet, imgHalo, imgShild, imgCursor, imgEmblem, imgLeage1, imgKind, imgDanger, txtName, txtText2, txtText3,
           txtText4, txtText5, uiNpcIcon, btnSector)

    // Nothing calls these at present.
    void OutPortarEnd();

private:
    Routine SectorIconTimer();
    Routine CoTimerLine();
    Routine CoRefreshTexts();
    void FadeNameTag();
    void BlinkOverlay();

    void ShowBody(const SectorObject& obj);
    void ShowPaintedCentre(const SectorObject& obj);
    void ShowNameTag(const SectorObject& obj);
    void ShowKindAndDanger(const SectorObject& obj);

    void Select();
    void RequestTarget();
    Routine CoShowMyShip();
    void OfferAdvert();
    void EndAdvert(bool watched);
    static std::string AdvertWaitText();
};
