// One leg of the way on which a ship sways: from an offset to the next one, around the place where it rests.
#pragma once

#include "core/Equations.h"
#include "engine/basics/Ref.h"

class Object;

struct TweenShipPositionObject {
    Ref<Object> obj;
    Vec3 prePos{0};                     // where it rests
    Vec3 startValue{0}, tweenValue{0};  // the offsets at the ends of the leg
    Vec3 curPos{0};                     // the present one
    bool bLeft = false;                 // the ship at the left
    float totalTime = 0, delay = 0;     // seconds
    float startTime = 0;                // on the game's clock
    MyEase ease = MyEase::Linear;

    // Begins the next leg where the ship is now.
    void Start(Vec3 target, float seconds, MyEase curve);
    // Works out the present offset; false once the leg has run out.
    bool Run();
};
