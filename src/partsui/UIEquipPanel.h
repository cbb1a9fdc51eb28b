// The equipment of a part.
#pragma once

#include "core/PlainPanel.h"

class PartsController;

class UIEquipPanel : public PlainPanel {
public:
    Ref<PartsController> showParts;
    int showIndex = 0;
    UIEquipPanel() : PlainPanel(EUiAnimation::equip_show, EUiAnimation::equip_hide) {}
    void ResetMyEquip() {}
    void EquipEnter() {}
    void ChangeSelectparts(Ref<PartsController>) {}
    void OnClickBG() {}
    void ClearLastItem() {}  // nothing in the list is chosen any more
};
