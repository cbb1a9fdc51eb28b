// Moves, turns and fades its object along easing curves. Its tweens stand below it; what comes later waits by its
// delay:
//
//     <SpriteRenderer sprite="drone" with="TweenPlayer" loopArray="true">
//         <TweenPositionObject tweenValue="4 2 0" totalTime="1.5" ease="3"/>
//         <TweenPositionObject tweenValue="0 0 0" totalTime="1.5" delay="2"/>
//         <TweenRotationObject tweenValue="0 0 90" totalTime="0.5" delay="1.5"/>
//     </SpriteRenderer>
#pragma once

#include "core/Equations.h"
#include "engine/objects/Component.h"

// The way of one value to its goal. It begins where the value is once the delay has passed.
class BaseTweenObject : public Component {
public:
    Vec3 tweenValue{0};              // the goal
    float totalTime = 0, delay = 0;  // seconds
    MyEase ease = MyEase::Linear;    // by its number

    void Restart();
    // Leads the object on; false once it has arrived.
    bool Run(Object& target);
    FIELDS(tweenValue, totalTime, delay, ease)

protected:
    virtual Vec3 Value(const Object& target) const = 0;
    virtual void SetValue(Object& target, Vec3 value) const = 0;

private:
    Vec3 startValue{0};
    float startTime = 0;
    bool canStart = false, ended = false;  // its delay has passed; it has arrived
};

// In the world, or on a canvas within its parent.
class TweenPositionObject : public BaseTweenObject {
protected:
    Vec3 Value(const Object& target) const override;
    void SetValue(Object& target, Vec3 value) const override;
};

// In degrees.
class TweenRotationObject : public BaseTweenObject {
protected:
    Vec3 Value(const Object& target) const override;
    void SetValue(Object& target, Vec3 value) const override;
};

// Of the object's CanvasGroup.
class TweenAlphaObject : public BaseTweenObject {
protected:
    Vec3 Value(const Object& target) const override;
    void SetValue(Object& target, Vec3 value) const override;
};

class TweenPlayer : public Component {
public:
    bool loopArray = false;  // begins anew when all have arrived

    void OnStart() override;
    void OnFrame() override;
    FIELDS(loopArray)

private:
    List<Ref<BaseTweenObject>> tweens;
    void MakeLoop();
};
