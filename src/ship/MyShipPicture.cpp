/*
 * Hands the records of all parts of the player's ship to PartsManager, which builds the picture
 * below this object, once for each time it is enabled.
 */
#include "ship/MyShipPicture.h"

#include "battle/parts/PartsController.h"
#include "net/WWWServer.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"

template struct Registered<MyShipPicture>;

void MyShipPicture::OnFrame() {
    if (std::exchange(drawn, true)) return;
    const Ref<PartsManager> ships = PartsManager::instance();
    const Shared<NxBasic> player = WWWServer::instance()->nx_basic;
    if (!ships->myShip || !player) return;
    List<Shared<Parts>> records;
    for (PartsController& part : ships->myShip->AllParts()) records.push_back(part.dataParts);
    List<Ref<PartsController2DIcon>> parts;
    // A reference, so that the size of the ship is written straight into this object's rect.
    Vec2& size = object->rect->size;
    ships->Create2DShipParts(records, object, parts, size.x, size.y, true, player->id_painting, player->is_influencer);
}
