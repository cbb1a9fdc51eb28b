/*
 * Places the vehicle, keeps its dialogue's number and switches its marks. The badge is repeated on
 * the map's button for the ship.
 */
#include "game/home/KivAD.h"

#include "core/widgets/UIButton.h"
#include "engine/objects/Object.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "map/UISector.h"

template struct Registered<KivAD>;

void KivAD::SetKivAD(Vec3 place, int dialogue) {
    id_lut_dialog = dialogue;
    SetKivADNewBadge(dialogue > 0);
    SetCenterPos(place);
    ShowAD();
}

void KivAD::SetCenterPos(Vec3 place) {
    centerPos = place;
    // Set directly, so it doesn't glide over from its old place.
    object->SetPosition(place);
}

void KivAD::SetKivADNewBadge(bool show) {
    spriteNewBadge->SetActive(show);
    const Ref<UIButton> home = GameManager::instance()->uiSector->btnShip->object->Get<UIButton>();
    if (home && home->newMark) home->newMark->SetActive(show);
}

void KivAD::SetKivADNewSprite(bool show) { spriteNew->SetActive(show); }

void KivAD::OnFixedStep() {
    // Repeated at each step, because a running fade would set its own alpha again.
    if (GameManager::IsCreate() && GameManager::instance()->bHideMyShipAndConstructionAndKiv) SetAlpha(0);
}
