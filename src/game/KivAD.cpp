/*
 * Stores the dialogue's number, puts the vehicle at its place and then shows it.
 */
#include "game/KivAD.h"

#include "engine/objects/Object.h"

template struct Registered<KivAD>;

void KivAD::SetKivAD(Vec3 place, int dialogue) {
    id_lut_dialog = dialogue;
    SetCenterPos(place);
    ShowAD();
}

void KivAD::SetCenterPos(Vec3 place) {
    centerPos = place;
    object->SetPosition(place);
}
