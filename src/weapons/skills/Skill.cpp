/*
 * Start times are stored and compared with the clock on demand, so nothing has to be counted down.
 * The first cool-down begins with BattleStartSetting, later ones with StartSkill.
 */
#include "weapons/skills/Skill.h"

#include "battle/parts/PartsController.h"
#include "engine/basics/Clock.h"
#include "shared/tables/GeneralLUTParts.h"

Skill::Skill(int skillType, int useAbleNum, Ref<PartsController> pc, bool bTest)
    : skillType(skillType), pc(pc), useAbleNum(useAbleNum), bTest(bTest) {
    const GeneralLUTParts& row = *pc->generalLutParts;
    skillLevel = bTest ? pc->parts_test_level : pc->dataParts->level;
    delayTime = bTest ? 0 : row.delay_time;
    skillDuration = Type() == ESkillType::Nuclear ? 0 : static_cast<float>(row.skill_value_1);
}

void Skill::BattleStartSetting() { battleStartTime = skillDelatStartTime = Clock::Now(); }

void Skill::StartSkill(bool bIng) {
    this->bIng = bIng;
    startUseTime = skillDelatStartTime = Clock::Now();
}

// With a duration of 10 seconds, 4 seconds after the start give 0.6. The value is not clamped and
// falls below 0 afterwards.
float Skill::GetSkillIngFillAmount() const { return (skillDuration - (Clock::Now() - startUseTime)) / skillDuration; }

float Skill::GetSkillDelayFillAmount() const {
    return (Clock::Now() - skillDelatStartTime) / static_cast<float>(delayTime);
}

bool Skill::IsSkillAble() const { return Clock::Now() - skillDelatStartTime >= static_cast<float>(delayTime); }
