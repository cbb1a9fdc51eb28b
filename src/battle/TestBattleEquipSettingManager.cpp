#include "battle/TestBattleEquipSettingManager.h"

#include "battle/parts/PartsEquip.h"
#include "core/PublicVar.h"
#include "resources/ResManager.h"

template struct Registered<TestBattleEquipSettingManager>;

namespace {

struct EquipPreset {
    std::vector<int> ids;
    int first = 0, second = 0, third = 0;
};

const std::vector<EquipPreset>& EquipPresets() {
    static const std::vector<EquipPreset> presets = {{{901, 905, 909, 917, 918, 919, 922, 923, 924, 925, 1012}},
                                                     {{902, 903}, 500, 20},
                                                     {{904, 911, 913, 916, 1006}, 1000},
                                                     {{906, 907, 908, 914}, 50},
                                                     {{910}, 2000},
                                                     {{912, 921, 926, 1005, 1007, 1008, 1013}, 500},
                                                     {{915}, 800},
                                                     {{920}, 50, 300, 10},
                                                     {{1001}, 50, 1000},
                                                     {{1002}, 1000, 1000},
                                                     {{1003}, 50, 10, 500},
                                                     {{1004}, 100, 20},
                                                     {{1009}, 5000},
                                                     {{1010}, 20, 100},
                                                     {{1011}, 900}};
    return presets;
}

}  // namespace

std::string TestBattleEquipSettingManager::GetPartsPath() const {
    return ResManager::instance()->GetPartsPath(ePartsKind, partsLevel);
}

Shared<MyItem> TestBattleEquipSettingManager::GetMyItem(int id, int value1, int value2, int value3) {
    return PartsEquip::GetMyItem(id, value1, value2, value3);
}

Shared<MyItem> TestBattleEquipSettingManager::GetTestEquip(int id) {
    for (const EquipPreset& preset : EquipPresets())
        if (std::ranges::count(preset.ids, id) > 0) return GetMyItem(id, preset.first, preset.second, preset.third);
    return {};
}

const List<Shared<MyItem>>& TestBattleEquipSettingManager::MakeEquip() {
    for (List<int>* values : {&id_lut_item, &equip_value_1, &equip_value_2, &equip_value_3})
        values->resize(PublicVar::nMaxItemSlotNum);
    arrEquip.clear();
    for (size_t slot = 0; slot < id_lut_item.size(); ++slot) {
        arrEquip.push_back(GetMyItem(id_lut_item[slot], equip_value_1[slot], equip_value_2[slot], equip_value_3[slot]));
        arrEquip.back()->id_item = arrEquip.Count();
    }
    return arrEquip;
}
