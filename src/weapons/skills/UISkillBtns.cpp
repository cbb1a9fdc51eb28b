/*
 * Registers UISkillBtns through an explicit template instantiation and defines nothing else.
 */
#include "weapons/skills/UISkillBtns.h"

template struct Registered<UISkillBtns>;
