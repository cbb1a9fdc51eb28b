// The panel that floats beside the editor's selected part: its figures, its level, its turn and its equipment. While it
// shows, digits set the level, the arrows move the part and Delete removes it.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"

class PartsController;
class ShipMakerManager;
class UIShipMakerSelectEquip;

class UIShipMakeSideInfo : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectRight, rectLeft;  // the block of the figures, and that of the equipment below it
    Ref<Button> rectCancel, btnFlip, btnRotateR, btnRotateL;
    Ref<Label> txtLv, txtInfo;
    Ref<Slider> sliderLv;
    Ref<CanvasGroup> group;
    Ref<UIShipMakerSelectEquip> uiShipMakerSelectEquip;
    float maxUizoom = 1, minUizoom = 0.5f;  // between them the panel grows and shrinks with the ship
    Ref<PartsController> partsController;

    void Init();
    void ShowSideInfo();
    void HideSideInfo() { CrossFadeAlpha(false); }
    void CrossFadeAlpha(bool show) { group->blocksTouches = bShown = show; }
    void SetParts(Ref<PartsController> part);
    int GetPartsMaxLevelWithCC(const PartsController& part) const;
    void ChangeValue(float value);
    void ReDrawRect(float diff);
    void FlipX();
    void RotateR() { Rotate(1); }
    void RotateL() { Rotate(-1); }

    void OnLateFrame() override;
    FIELDS(rectRight, rectLeft, rectCancel, btnFlip, btnRotateR, btnRotateL, txtLv, txtInfo, sliderLv, group,
           uiShipMakerSelectEquip, maxUizoom, minUizoom)

private:
    Ref<ShipMakerManager> mgr;
    bool bShown = false;
    int partskeyLevel = 0;  // the digit 1 or 2 that was typed last and may be followed by a second; else 0

    void ShowFigures();
    void Rotate(int quarters);
    void FollowPart();
    void ReadKeys();
    int LevelOfDigit(int digit);
    void MoveBy(Vec2 step);
};
