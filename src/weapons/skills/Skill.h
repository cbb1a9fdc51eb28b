// What one skill part can do in one battle: how often, and when again. Its times are those of the game's clock, which
// the speed of the battle does not change.
#pragma once

#include "engine/basics/Ref.h"

class PartsController;

// The kind of a skill part, less 600.
enum class ESkillType { None, ConvergingFire, Nuclear, ZZone, WideRaider };

struct Skill {
    Skill(int skillType, int useAbleNum, Ref<PartsController> pc, bool bTest);

    int skillType = 0;
    int skillLevel = 0;
    int delayTime = 0;  // seconds of cool-down
    Ref<PartsController> pc;
    bool bIng = false;  // it is running
    float startUseTime = 0;
    float skillDuration = 0;  // seconds
    int idxIcon = -1;         // its button in the bar
    float battleStartTime = 0;
    float skillDelatStartTime = 0;  // when the present cool-down began
    int useAbleNum = 0, useNum = 0;
    bool bTest = false;

    ESkillType Type() const { return static_cast<ESkillType>(skillType); }
    void BattleStartSetting();
    void UseNumAdd() { ++useNum; }
    // The cool-down begins with the start, so it runs while the skill does.
    void StartSkill(bool bIng);
    void EndSkill() { bIng = false; }
    // The share of its duration that is left, and the share of its cool-down that has passed.
    float GetSkillIngFillAmount() const;
    float GetSkillDelayFillAmount() const;
    // Whether the cool-down is over; charges are counted by the button.
    bool IsSkillAble() const;
};
