/*
 * Instantiates the registration template for UIGuild, beside an empty definition of ResetUIGuild.
 */
#include "social/UIGuild.h"

template struct Registered<UIGuild>;

void UIGuild::ResetUIGuild(EGuildUIPage) {}
