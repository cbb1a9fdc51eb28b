#include "game/KivAD.h"

#include "engine/objects/Object.h"

static const Registered<KivAD> registered;

void KivAD::SetKivAD(Vec3 place, int dialogue) {
    id_lut_dialog = dialogue;
    SetCenterPos(place);
    ShowAD();
}

void KivAD::SetCenterPos(Vec3 place) {
    centerPos = place;
    object->SetPosition(place);
}
