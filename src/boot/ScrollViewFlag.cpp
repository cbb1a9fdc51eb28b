/*
 * Fills one flag entry with its picture, its mark and the action for a press.
 */
#include "boot/ScrollViewFlag.h"

#include "core/Utills.h"

static const Registered<ScrollViewFlag> registered;

void ScrollViewFlag::SetFlag(const Sprite* sp, Action chosen, bool own) {
    flag->sprite = sp;
    mark->SetActive(own);
    Utills::AddButtonEvent(btn, std::move(chosen));
}
