/*
 * Steps a sheet behind its mask at a fixed rate. StartAnimation stores a range and calls OnEnable,
 * which starts CoPlay afresh; CoPlay shows cells startFrome - 1 to endFrome - 1.
 */
#include "core/animation/SpriteSheetAnimation.h"

template struct Registered<SpriteSheetAnimation>;

void SpriteSheetAnimation::StartAnimation(int first, int last, Action ended, bool repeat) {
    startFrome = first;
    endFrome = last;
    callback = std::move(ended);
    bRepeat = repeat;
    object->SetActive(true);
    // Called directly so that a new range also begins on an object that was active before. It
    // stops a running CoPlay first, so two never compete.
    OnEnable();
}

void SpriteSheetAnimation::OnEnable() {
    StopRoutine(&SpriteSheetAnimation::CoPlay);
    if (startFrome > 0) StartRoutine(&SpriteSheetAnimation::CoPlay);
}

void SpriteSheetAnimation::ShowCell(int cell) {
    const Vec2 sheet = spSheet->sprite->size, window = mask->sprite->size;
    const Vec2 size = sheet / Vec2(row, col);
    const Vec2 corner = (sheet - window) / 2.0f;  // the sheet's upper left one lies on that of the mask
    const Vec2 place = Vec2(corner.x, -corner.y) + size * Vec2(-(cell % row), cell / row);
    spSheet->object->SetLocalPosition(Vec3(place / Sprite::kPixelsPerUnit, 0));
}

Routine SpriteSheetAnimation::CoPlay() {
    const float tick = 1 / static_cast<float>(frameSec);
    for (int cell = startFrome - 1; cell < endFrome || bRepeat;) {
        if (cell >= endFrome) cell = startFrome - 1;
        fTime += FixedStep::kLength;
        if (fTime >= tick) {
            fTime = 0;
            ShowCell(cell++);
        }
        co_await FixedStep{};
    }
    // The copy outlives a StartAnimation made by the action itself, which overwrites callback.
    if (const Action ended = callback) ended();
}
