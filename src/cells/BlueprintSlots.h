// The six places in which the shop shows the blueprints that a part needs, in its list and in its detail view.
#pragma once

#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"

// `slots` has the lists arrImgBpSet, arrTxtBpCount and arrTxtBpNumber; the pattern writes how many the player owns.
// Places that the set leaves unused are hidden. Returns whether the player has the whole set; nobody has an unknown
// one.
template <class Slots>
bool ShowBlueprintSlots(Slots& slots, int id_lut_bp_set, const char* countPattern) {
    const Shared<LUTBpSet> set = WWWServer::instance()->GetLUTBpSet(id_lut_bp_set);
    const std::array<ItemCount, 6> needs = (set ? *set : LUTBpSet{}).Items();
    bool complete = set != nullptr;
    for (size_t slot = 0; slot < needs.size(); ++slot) {
        const ItemCount& need = needs[slot];
        slots.arrTxtBpNumber[slot]->object->Parent()->SetActive(need.id_lut_item > 0);
        if (need.id_lut_item <= 0) continue;
        const Shared<MyItem> owned = PublicFunc::instance()->GetHaveItem(need.id_lut_item);
        const bool enough = owned && owned->item_num >= need.count;
        complete = complete && enough;
        slots.arrTxtBpNumber[slot]->text = Concat("#", slot + 1);
        slots.arrImgBpSet[slot]->object->SetActive(enough);
        slots.arrImgBpSet[slot]->sprite = ResManager::instance()->GetItemIcon(need.id_lut_item);
        slots.arrTxtBpCount[slot]->text = Format(countPattern, enough ? owned->item_num : 0);
        slots.arrTxtBpCount[slot]->colour = enough ? PublicVar::colorDefaultWhite : PublicVar::colorRed;
    }
    return complete;
}
