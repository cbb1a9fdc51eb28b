/*
 * Turns a picture by one degree at each fixed step, and shows and hides a second object along with
 * itself.
 */
#include "game/home/MartketLoadingAnim.h"

template struct Registered<MartketLoadingAnim>;

void MartketLoadingAnim::OnEnable() {
    if (objSecond) objSecond->SetActive(true);
    StartRoutine(&MartketLoadingAnim::CoLoadingAnim);
}

void MartketLoadingAnim::OnDisable() {
    if (objSecond) objSecond->SetActive(false);
}

Routine MartketLoadingAnim::CoLoadingAnim() {
    // The search is skipped once a picture is known.
    if (!imgLoading) imgLoading = object->GetInChildren<Image>();
    while (true) {
        co_await FixedStep{};
        imgLoading->object->TurnBy({0, 0, 1});
    }
}
