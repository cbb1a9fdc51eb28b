// The weapon and the equipment that a tester has chosen for the test of a single weapon.
#pragma once

#include <array>

#include "core/MonoSingleton.h"
#include "shared/PartKinds.h"

struct MyItem;

class TestBattleEquipSettingManager : public MonoSingleton<TestBattleEquipSettingManager> {
public:
    EKindParts ePartsKind = Comandcenter;  // stands for no choice
    int partsLevel = 1;
    List<Shared<MyItem>> arrEquip;
    std::array<int, 3> id_lut_item{}, equip_value_1{}, equip_value_2{}, equip_value_3{};  // by slot

    std::string GetPartsPath() const;
};
