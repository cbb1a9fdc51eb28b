/*
 * Fills the cell of one buff and opens a bubble where the player taps it.
 */
#include "social/raid/ScrollViewGuildBattleBuff.h"

#include "core/Utills.h"
#include "engine/widgets/Input.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"

template struct Registered<ScrollViewGuildBattleBuff>;

void ScrollViewGuildBattleBuff::SetItem(int type, int per, Action tapped) {
    imgIcon->sprite = ResManager::instance()->GetRaidBuffIcon(type);
    txtPercent->text = Concat(per, "%");
    Utills::AddButtonEvent(btnItem, [this, tapped] {
        PopupManager::instance()->OpenBubblePop(imgIcon->sprite, Vec3(Input::PointerPosition(), 0));
        if (tapped) tapped();
    });
    // CheckUsed shows or hides the cell by this mark, so filling a cell also keeps it visible.
    bused = true;
}
