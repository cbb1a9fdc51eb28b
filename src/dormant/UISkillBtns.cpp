/*
 * Registers the component for use in templates; there is no behaviour to run.
 */
#include "dormant/UISkillBtns.h"

template struct Registered<UISkillBtns>;
