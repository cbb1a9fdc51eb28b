/*
 * Turns the four lists of numbers into pieces of equipment, one per slot, which PartsEquip makes.
 */
#include "battle/TestBattleEquipSettingManager.h"

#include "battle/parts/PartsEquip.h"
#include "core/PublicVar.h"

template struct Registered<TestBattleEquipSettingManager>;

Shared<MyItem> TestBattleEquipSettingManager::GetMyItem(int id, int value1, int value2, int value3) {
    return PartsEquip::GetMyItem(id, value1, value2, value3);
}

const List<Shared<MyItem>>& TestBattleEquipSettingManager::MakeEquip() {
    // Brings the four lists to one length, so that the loop can use the same index in each.
    for (List<int>* values : {&id_lut_item, &equip_value_1, &equip_value_2, &equip_value_3})
        values->resize(PublicVar::nMaxItemSlotNum);
    arrEquip.clear();
    for (size_t slot = 0; slot < id_lut_item.size(); ++slot) {
        arrEquip.push_back(GetMyItem(id_lut_item[slot], equip_value_1[slot], equip_value_2[slot], equip_value_3[slot]));
        // Count() already includes the new piece, so ids run from 1: slot 0 gets id 1.
        arrEquip.back()->id_item = arrEquip.Count();
    }
    return arrEquip;
}
