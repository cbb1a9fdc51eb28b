// The guild's screen with its pages.
#pragma once

#include "core/UIBase.h"

enum class EGuildUIPage { none, join, create, info, battle, feed, person, judge };

class UIGuild : public UIBase {
public:
    void ResetUIGuild(EGuildUIPage page);
};
