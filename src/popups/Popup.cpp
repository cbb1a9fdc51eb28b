/*
 * Shows a popup centred and raises filling, by which HideAfter notices a new showing.
 */
#include "popups/Popup.h"

void Popup::Show() {
    ++filling;
    object->SetActive(true);
    object->rect->at = Vec2(0);
    object->rect->depth = 0;
}
