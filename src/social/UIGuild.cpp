#include "social/UIGuild.h"

static const Registered<UIGuild> registered;

void UIGuild::ResetUIGuild(EGuildUIPage) {}
