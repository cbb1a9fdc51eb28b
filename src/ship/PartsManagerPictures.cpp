// Ships as flat pictures, and their paint.
#include "battle/PartsController.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"

void PartsManager::ChangeShipPainting(ShipData& ship, int id_lut_item, int is_influencer) {
    for (const Ref<PartsController>& part : ship.listParts)
        if (part) part->m_partsmoveandreoder->ChangePainting(id_lut_item, is_influencer);
}
