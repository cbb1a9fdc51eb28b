#include "weapons/skills/SkillManager.h"

template struct Registered<SkillManager>;

void SkillManager::OnCreate() {}
void SkillManager::SetSkill(int, int, Ref<PartsController>, bool, bool) {}
void SkillManager::InitSkillManager() {}
void SkillManager::StartBattleCheck(bool, bool, bool, bool) {}
void SkillManager::StartSkill(Shared<Skill>, bool, bool) {}
void SkillManager::EndSkill(Shared<Skill>, bool) {}
void SkillManager::SetAISkillUseOrDestroy(int) {}
float SkillManager::GetZZoneValue() const { return kNormalMissileSpeed; }
