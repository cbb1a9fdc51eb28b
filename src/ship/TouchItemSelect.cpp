/*
 * Turns a tap on an item's picture into a bubble for that picture at the pointer.
 */
#include "ship/TouchItemSelect.h"

#include "core/Utills.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "popups/PopupManager.h"

template struct Registered<TouchItemSelect>;

void TouchItemSelect::OnCreate() { btnExplainItem = object->Get<Button>(); }

void TouchItemSelect::OnStart() {
    const Ref<Image> image = object->Get<Image>();
    if (!btnExplainItem || !image) return;
    image->touchable = true;
    Utills::AddButtonEvent(btnExplainItem, [this] { GetTouchUI(); });
}

void TouchItemSelect::GetTouchUI() {
    // The image is looked up at each tap, so the bubble gets the sprite of that moment; without
    // one nothing opens.
    if (const Ref<Image> image = object->Get<Image>(); image && image->sprite)
        PopupManager::instance()->OpenBubblePop(image->sprite, Vec3(Input::PointerPosition(), 0));
}
