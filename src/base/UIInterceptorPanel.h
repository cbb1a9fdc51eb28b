// The production of interceptors.
#pragma once

#include "core/PlainPanel.h"

class UIInterceptorPanel : public PlainPanel {
public:
    // Public and off by default; the methods here neither read nor change it, so it holds whatever
    // was last set from outside.
    bool bscenariomode = false;
    UIInterceptorPanel() : PlainPanel(EUiAnimation::interceptor_show_bg, EUiAnimation::interceptor_hide) {}
    void ResetInterceptor() {}
    void RefreshInterceptor() {}  // each second
    void SetPopulation() {}
    void ResetMakeItctScrollView() {}
};
