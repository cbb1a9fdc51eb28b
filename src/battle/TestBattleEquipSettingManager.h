// The weapon and the equipment that a tester has chosen for the test of a single weapon.
#pragma once

#include "core/MonoSingleton.h"
#include "shared/PartKinds.h"

struct MyItem;

class TestBattleEquipSettingManager : public MonoSingleton<TestBattleEquipSettingManager> {
public:
    EKindParts ePartsKind = Comandcenter;  // stands for no choice
    int partsLevel = 1;
    List<Shared<MyItem>> arrEquip;
    // By slot; a slot that a list leaves out has 0.
    List<int> id_lut_item, equip_value_1, equip_value_2, equip_value_3;

    static Shared<MyItem> GetMyItem(int id, int value1, int value2, int value3);
    // Makes `arrEquip` anew from the values of each slot.
    const List<Shared<MyItem>>& MakeEquip();
    FIELDS(ePartsKind, partsLevel, id_lut_item, equip_value_1, equip_value_2, equip_value_3)

    // Nothing calls these at present.
    std::string GetPartsPath() const;
    // A piece of equipment with preset values; none for an id that has no preset.
    static Shared<MyItem> GetTestEquip(int id);
};
