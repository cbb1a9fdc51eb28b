/*
 * Cycles one image through a list of sprites in an endless routine.
 */
#include "boot/BIAnimation.h"

template struct Registered<BIAnimation>;

void BIAnimation::PlayAnimation() {
    // With an empty list the routine would read a picture that is not there and divide by zero.
    if (!arrImage.empty()) StartRoutine(&BIAnimation::CoAnimation);
}

Routine BIAnimation::CoAnimation() {
    for (size_t i = 0;; i = (i + 1) % arrImage.size()) {
        img->sprite = arrImage[i];
        co_await Seconds{arrTime.at(i)};
    }
}
