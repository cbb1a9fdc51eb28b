/*
 * Fills one cell of the flag list with its picture, mark and tap action.
 */
#include "boot/settings/ScrollViewFlag.h"

#include "core/Utills.h"

template struct Registered<ScrollViewFlag>;

void ScrollViewFlag::SetFlag(const Sprite* sp, Action chosen, bool own) {
    flag->sprite = sp;
    mark->SetActive(own);
    Utills::AddButtonEvent(btn, std::move(chosen));
}
