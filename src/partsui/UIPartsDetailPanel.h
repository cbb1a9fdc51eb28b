// All about one part.
#pragma once

#include "core/PlainPanel.h"

class PartsController;

class UIPartsDetailPanel : public PlainPanel {
public:
    UIPartsDetailPanel() : PlainPanel(EUiAnimation::partsinfo_show, EUiAnimation::partsinfo_hide) {}
    void SetDetailPanel(Ref<PartsController>) {}
    void SetItctStrgList() {}  // what stands in the hangar
};
