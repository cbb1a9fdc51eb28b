/*
 * Adds PublicVar::marginUIX to the x places that the first call records; once firstIconposx is
 * zero or more, later calls start from the same places.
 */
#include "base/construction/UIConstructionFirstBtnNotch.h"

#include "core/PublicVar.h"
#include "engine/objects/Object.h"

template struct Registered<UIConstructionFirstBtnNotch>;

void UIConstructionFirstBtnNotch::OnCreate() {
    if (firstIconposx < 0) {
        firstIconposx = icon->object->rect->at.x;
        txtIconposx = txt->object->rect->at.x;
    }
    icon->object->rect->at.x = firstIconposx + PublicVar::marginUIX;
    txt->object->rect->at.x = txtIconposx + PublicVar::marginUIX;
}
