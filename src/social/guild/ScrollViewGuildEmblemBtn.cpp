/*
 * Shows an emblem as a button that is locked while chosen; a tap passes the button itself, so the
 * caller can read its `index`.
 */
#include "social/guild/ScrollViewGuildEmblemBtn.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

template struct Registered<ScrollViewGuildEmblemBtn>;

void ScrollViewGuildEmblemBtn::SetItem(int emblem, bool chosen, std::function<void(ScrollViewGuildEmblemBtn&)> tapped) {
    index = emblem;
    img->sprite = ResManager::instance()->GetGuildEmblem(emblem);
    btn->interactable = !chosen;
    Utills::AddButtonEvent(btn, [this, tapped] { tapped(*this); });
}
