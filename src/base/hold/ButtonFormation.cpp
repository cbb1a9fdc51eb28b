/*
 * Switches a formation button between a picture and a number. Each look shows its own child, hides
 * the other's and sets the tap anew, so the button can change state in any order.
 */
#include "base/hold/ButtonFormation.h"

#include "core/Utills.h"
#include "engine/basics/Format.h"
#include "engine/objects/Object.h"

template struct Registered<ButtonFormation>;

void ButtonFormation::SetIndex(int number) { txtFormation->text = Concat(number); }

Rect& ButtonFormation::GetRectTransform() const { return *object->rect; }

void ButtonFormation::ShowIcon(const Sprite* sprite, Action tap) {
    // An earlier number may have left another background behind the icon.
    btn->object->Get<Image>()->sprite = spNomarl;
    icon->sprite = sprite;
    icon->object->SetActive(true);
    txtFormation->object->SetActive(false);
    Utills::AddButtonEvent(btn, std::move(tap));
}

void ButtonFormation::ShowNumber(const Sprite* background, int number, Action tap) {
    btn->object->Get<Image>()->sprite = background;
    icon->object->SetActive(false);
    txtFormation->object->SetActive(true);
    SetIndex(number);
    Utills::AddButtonEvent(btn, std::move(tap));
}
