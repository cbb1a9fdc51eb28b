// Moves, turns and fades its object along easing curves: in the world, or on a canvas within its parent. In a template
// its tweens stand below it; what comes later waits by its delay:
//
//     <SpriteRenderer sprite="drone" with="TweenPlayer" loopArray="true">
//         <TweenEntry tweenValue="4 2 0" totalTime="1.5" ease="3"/>
//         <TweenEntry tweenValue="0 0 0" totalTime="1.5" delay="2"/>
//         <TweenEntry tweenType="1" tweenValue="0 0 90" totalTime="0.5" delay="1.5"/>
//     </SpriteRenderer>
#pragma once

#include "core/MonoSingleton.h"
#include "core/animation/BaseTweenObject.h"

// One tween as a template writes it. Kind and curve go by their numbers.
class TweenEntry : public Component {
public:
    TweenType tweenType = TweenType::TweenPosition;
    Vec3 tweenValue{0};
    float totalTime = 0, delay = 0;
    MyEase ease = MyEase::Linear;
    FIELDS(tweenType, tweenValue, totalTime, delay, ease)
};

class TweenPlayer : public MonoSingleton<TweenPlayer> {
public:
    // What it plays from its start.
    List<TweenPositionObject> positions;
    List<TweenRotationObject> rotations;
    List<TweenAlphaObject> alphas;
    bool loopArray = false;  // begins anew when all have ended

    void AddTweens();
    // Each plays a copy, whose delay counts from now. When it starts, it ends all tweens of its kind that were added in
    // other frames.
    void TweenPosition(const TweenPositionObject& tween) { Add(tween); }
    void TweenRotation(const TweenRotationObject& tween) { Add(tween); }
    // Of the object's CanvasGroup. Without one it fades nothing, and never ends by itself.
    void TweenAlpha(const TweenAlphaObject& tween) { Add(tween); }
    void ClearTweensSameType(const BaseTweenObject& tween);
    void EndTween(BaseTweenObject& tween) { tween.ended = true; }
    void MakeLoop();

    void OnStart() override;
    void OnFrame() override;
    FIELDS(loopArray)

private:
    List<std::shared_ptr<BaseTweenObject>> tweens;

    template <class Tween>
    void Add(const Tween& pattern) {
        const auto tween = std::make_shared<Tween>();
        tween->tweenValue = pattern.tweenValue;
        Begin(tween, pattern);
    }
    void Begin(std::shared_ptr<BaseTweenObject> tween, const BaseTweenObject& pattern);
    void ReadEntries();
    void TakeStartValue(BaseTweenObject& tween);
    void Advance(BaseTweenObject& tween);
};
