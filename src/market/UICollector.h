// The Collector's exchange.
#pragma once

#include "core/PlainPanel.h"

// Used only inside a parameter type, so its definition isn't needed here.
struct CCollectorItem;

class UICollector : public PlainPanel {
public:
    // The base class gets both clips.
    UICollector() : PlainPanel(EUiAnimation::collector_show_construction, EUiAnimation::collector_hide) {}
    void UICollectorTimerCheck() {}  // each second
    void SetCollectionItem(const List<Shared<CCollectorItem>>&, int /*secondsLeft*/) {}
};
