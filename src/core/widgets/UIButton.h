// What almost every button of the game adds to a plain one: it shrinks under the finger and springs back, dims its
// picture, carries a red dot, and can repeat itself while it is held.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class UIButton : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btn;
    OptionalRef<Object> newMark;          // shown and hidden by the screen
    OptionalRef<Object> sacleObject;      // what shrinks in place of the whole button
    OptionalRef<Object> objsideimg;       // shown with the button
    OptionalRef<Image> imgAlpha;          // half-transparent under the finger
    List<OptionalRef<Rect>> rtLeftRight;  // two pieces that move apart while it shrinks
    bool bUseAnimation = true;            // a button without never repeats either
    float fMinScale = 0.9f, fMaxScale = 1.05f;
    float fScaleTime = 0.2f;  // seconds
    bool bPressed = false;

    Ref<Button> GetBtn();
    // Repeats after the first second, then as often as the delay allows.
    void SetPressedBtnCallback(Action call, float delay);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPointerDown(const Pointer&) override;
    void OnPointerUp(const Pointer&) override;
    void OnPointerLeave(const Pointer&) override;
    FIELDS(btn, newMark, sacleObject, objsideimg, imgAlpha, rtLeftRight, bUseAnimation, fMinScale, fMaxScale,
           fScaleTime)

private:
    Action callBack;
    float pressDelay = 0;
    std::vector<Vec2> restPlaces;  // of the two pieces

    Object& Target() { return sacleObject ? *sacleObject : *object; }
    void SetScale(float scale);
    void Release();
    Routine CoPress();
    Routine CoRelease();
    Routine CoScaleTo(float goal, float speed);
    Routine CoRepeat();
};
