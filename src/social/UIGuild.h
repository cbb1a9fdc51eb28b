// The guild's screen with its pages.
#pragma once

#include "core/PlainPanel.h"

enum class EGuildUIPage { none, join, create, info, battle, feed, person, judge };

class UIButton;

class UIGuild : public PlainPanel {
public:
    UIGuild() : PlainPanel(EUiAnimation::guild_show, EUiAnimation::guild_hide) {}
    void ResetUIGuild(EGuildUIPage page);
    Ref<UIButton> TabOf(EGuildUIPage) { return {}; }
    // True when the back key closed something on one of its pages.
    bool CheckOnBack() { return false; }
    void ShowLegendShipAnimation(Action /*shown*/) {}
    void HideLegendShipAnimation(Action hidden) { hidden(); }
};
