// The skills of both ships in a battle. It lets the player aim, decides for the enemy, and tells parts and missiles
// which skills are running.
//
// Sources: SkillManager.cpp, SkillManagerEnemy.cpp (the enemy's choice), SkillManagerEffects.cpp (what is shown).
#pragma once

#include "core/MonoSingleton.h"
#include "weapons/skills/Skill.h"

class ParticleSystem;
class SkillCamera;
class SpriteRenderer;
class UISkillBtnParent;

class SkillManager : public MonoSingleton<SkillManager> {
public:
    using PartList = List<Ref<PartsController>>;
    using ParticleList = List<Ref<ParticleSystem>>;

    // What the battle screen gives it
    Ref<Object> rtConvergingFireSkillBackEff, rtConvergingFireSkillBackEffBg;  // the aiming sight, and its ring
    Ref<SpriteRenderer> sprConvergingFireMark, sprConvergingFireMarkAI;
    Ref<Object> objNuClearMark;
    Ref<SpriteRenderer> sprNuClearMark;
    Ref<Object> objZZoneEff;
    Ref<UISkillBtnParent> uiSkillBtnParent;

    // A battle calls these in this order: once for each skill part, when both ships stand, when the fight starts.
    void SetSkill(int skillType, int skillUseAbleNum, Ref<PartsController> pc, bool bEnemy, bool bTest);
    void InitSkillManager();
    // The four say which skills the enemy may use.
    void StartBattleCheck(bool converging, bool nuclear, bool zzone, bool wideraider);
    List<Shared<Skill>> listMySkill, listEnemySkill;

    // The player's use of a skill
    void PressSkillBtn(Shared<Skill> skill);
    void StartSkillTargetting(Shared<Skill> skill);
    Ref<SkillCamera> GetSkillCamera();

    // Where the two sides aim, and the parts that their converging fire has marked
    Vec2 v2NuclearSkillPos{0}, v2NuclearSkillPosEnemy{0};
    Vec3 v3ConvergingFireSkillPos{0}, v3ConvergingFireSkillPosEnemy{0};
    PartList listSkillTargetMyParts, listSkillTargetEnemyParts;

    // Which skills run. The skill's part starts and ends it.
    bool bIngConvergingFireSkill = false, bIngZZoneSkill = false, bIngWideRaiderSkill = false;
    bool bIngConvergingFireSkillEnemy = false, bIngZZoneSkillEnemy = false, bIngWideRaiderSkillEnemy = false;
    void StartSkill(Shared<Skill> skill, bool bEnemy, bool bIng);
    void EndSkill(Shared<Skill> skill, bool bEnemy);
    // The speed of the player's missiles in percent; the enemy's change the other way round.
    float GetZZoneValue() const;

    // The enemy uses no skill of this type any more.
    void SetAISkillUseOrDestroy(int skillType);
    // A nuclear missile has burst: the player's mark goes.
    void CrashNuclearEffect();

    void OnCreate() override;
    FIELDS(rtConvergingFireSkillBackEff, rtConvergingFireSkillBackEffBg, sprConvergingFireMark, sprConvergingFireMarkAI,
           objNuClearMark, sprNuClearMark, objZZoneEff, uiSkillBtnParent)

    // Nothing calls these at present.
    const List<Shared<Skill>>& GetMySkill() const { return listMySkill; }
    const List<Shared<Skill>>& GetEmSkill() const { return listEnemySkill; }

private:
    static constexpr float kNormalMissileSpeed = 100;
    float myZZoneValue = kNormalMissileSpeed, enemyZZoneValue = kNormalMissileSpeed;
    PartList listMyParts, listEnemyParts;
    Ref<SkillCamera> skillCamera;
    Routine ConvergingFireSkillFocusCamera(Shared<Skill> skill);
    void FireAimedSkill(const Shared<Skill>& skill);

    // The enemy's choice
    bool bAICanConvergingFire = false, bAICanNuclear = false, bAICanZZone = false, bAICanWideRaider = false;
    void SetAISkillBattleStart(bool converging, bool nuclear, bool zzone, bool wideraider);
    Ref<PartsController> GetAISkillParts(ESkillType skillType) const;
    void AISkillConveringFire();
    void AISkillZZone();
    void AISkillWideRaider();
    Routine CoAwaitNuclearCoolDown(float seconds);
    void AISkillNuclearReady();
    Routine CoCheckfVirusTime(Shared<Skill> skill);
    void AISkillNuclear();

    // Marks and the Z-zone
    Routine CoConvergingEffect(Shared<Skill> skill);
    Routine CoConvergingEffectAI(float time);
    Routine CoNuclearEffect(Shared<Skill> skill);
    void SkillZZoneEffectPlay(Shared<Skill> skill, bool bEnemy);
    Routine StartZZoneEffectPlay(Shared<Skill> skill, bool bEnemy);

    // The wide raider's particles, 01 the player's and 02 the enemy's: one for its own part, one for each small gun.
    Ref<ParticleSystem> particleRaider01, particleRaider02;
    ParticleList listParticleRaider01, listParticleRaider02;
    static void initSkillRaider(Ref<ParticleSystem>& single, ParticleList& listed, const PartList& parts,
                                const List<Shared<Skill>>& skills);
    void PlayMyWideRaiderSkill();
    void PlayEnemyWideRaiderSkill();
    void StopMyWideRaiderSkill();
    void StopEnemyWideRaiderSkill();
    Routine MyWideRaiderEffectUpdate();
    Routine EnemyWideRaiderEffectUpdate();
    static void RaiderEffectStart(ParticleSystem& single, const ParticleList& listed, const PartList& parts);
    // False when the wide raider's part is destroyed.
    static bool RaiderEffectUpdate(ParticleSystem& single, const ParticleList& listed, const PartList& parts);
    static void RaiderEffectStop(ParticleSystem& single, const ParticleList& listed);
};
