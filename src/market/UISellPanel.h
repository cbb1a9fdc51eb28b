// Something is sold.
#pragma once

#include "core/PlainPanel.h"

// Adds only its two clips to PlainPanel.
class UISellPanel : public PlainPanel {
public:
    UISellPanel() : PlainPanel(EUiAnimation::sellpop_show, EUiAnimation::sellpop_hide) {}
};
