// One leg of the way on which a ship sways: from an offset to the next one, around the place where it rests.
#pragma once

#include "core/animation/BaseTweenObject.h"
#include "engine/basics/Ref.h"

class Object;

struct TweenShipPositionObject : TweenPositionObject {
    Ref<Object> obj;
    Vec3 prePos{0};      // where it rests
    Vec3 curPos{0};      // its present offset from there, between startValue and tweenValue
    bool bLeft = false;  // the ship at the left

    // Begins the next leg where the ship is now.
    void Start(Vec3 target, float seconds, MyEase curve);
    // Works out the present offset; false once the leg has run out.
    bool Run();
};
