// The skills of both sides, and how the player uses and aims them.
#include "weapons/skills/SkillManager.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/GameManager.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "weapons/skills/SkillCamera.h"
#include "weapons/skills/UISkillBtnParent.h"

template struct Registered<SkillManager>;

namespace {

constexpr float kAimSeconds = 2;
constexpr float kAimFirstCameraSize = 24, kAimLastCameraSize = 5.625f;
constexpr float kAimCameraDepth = -10;
constexpr float kAimSightDegreesPerSecond = -10;

}  // namespace

void SkillManager::OnCreate() {
    MonoSingleton::OnCreate();
    if (!uiSkillBtnParent) uiSkillBtnParent = Object::FindAnyOf<UISkillBtnParent>(Hidden::Include);
    // The game screen hides the zone when the battle is over. Staged battles have no such screen.
    if (GameManager::IsCreate()) GameManager::instance()->objZZoneEff = objZZoneEff;
    if (sprConvergingFireMark) sprConvergingFireMarkAI->sprite = sprConvergingFireMark->sprite;
    if (GetSkillCamera()) skillCamera->InVisibleSkillCamera();
    if (objZZoneEff) objZZoneEff->SetActive(false);
}

Ref<SkillCamera> SkillManager::GetSkillCamera() {
    // The search has to include hidden objects, because the camera is inactive except during an
    // aim. The result is kept for later calls.
    if (!skillCamera) skillCamera = Object::FindAnyOf<SkillCamera>(Hidden::Include);
    return skillCamera;
}

void SkillManager::SetSkill(int skillType, int skillUseAbleNum, Ref<PartsController> pc, bool bEnemy, bool bTest) {
    // The part and the side's list share one Skill, so a start or a used charge shows in both.
    pc->skill = Make<Skill>(skillType, skillUseAbleNum, pc, bTest);
    (bEnemy ? listEnemySkill : listMySkill).push_back(pc->skill);
    const auto percent = static_cast<float>(pc->generalLutParts->skill_value_2);
    // A percent of 0 or less leaves the normal 100 in place, and it must not reach the division
    // below.
    if (pc->skill->Type() != ESkillType::ZZone || percent <= 0) return;
    // Both values describe the player's missiles, so the enemy's percent is inverted: 50 gives 100
    // / 50 * 100 = 200, while the player's own 50 stays 50.
    if (bEnemy) enemyZZoneValue = kNormalMissileSpeed / percent * kNormalMissileSpeed;
    else myZZoneValue = percent;
}

void SkillManager::InitSkillManager() {
    // The sort comes before the buttons are made, since they are handed the list in this order. It
    // is stable, so skills of one type keep the order in which their parts were set.
    std::ranges::stable_sort(listMySkill, {}, [](const Shared<Skill>& skill) { return skill->skillType; });
    uiSkillBtnParent->SetUISkillBtns(listMySkill, [this](Shared<Skill> skill) { PressSkillBtn(std::move(skill)); });
    // The part lists must be filled before the raider particles are set up from them.
    listMyParts = PartsManager::instance()->myShip->listParts;
    listEnemyParts = PartsManager::instance()->enemyShip->listParts;
    initSkillRaider(particleRaider01, listParticleRaider01, listMyParts, listMySkill);
    initSkillRaider(particleRaider02, listParticleRaider02, listEnemyParts, listEnemySkill);
    StopMyWideRaiderSkill();
    StopEnemyWideRaiderSkill();
}

void SkillManager::StartBattleCheck(bool converging, bool nuclear, bool zzone, bool wideraider) {
    // The cool-downs of both sides count from here, not from the moment the skills were created.
    for (const Shared<Skill>& skill : listMySkill) skill->BattleStartSetting();
    for (const Shared<Skill>& skill : listEnemySkill) skill->BattleStartSetting();
    uiSkillBtnParent->StartBattleCheck();
    SetAISkillBattleStart(converging, nuclear, zzone, wideraider);
}

// An aim that is broken off has used its charge all the same.
void SkillManager::PressSkillBtn(Shared<Skill> skill) {
    // This return and the one for the enemy's running Z-zone come before UseNumAdd, so a refused
    // press costs no charge.
    if (skill->bIng) return;
    if (skill->Type() == ESkillType::ZZone) {
        if (bIngZZoneSkillEnemy)
            return PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#ENEMIESAREUSINGSKILL"), false, {}, true);
        skill->pc->SkillZZone();
        SkillZZoneEffectPlay(skill, false);
    } else if (skill->Type() == ESkillType::WideRaider) {
        skill->pc->SkillWideRaider();
    } else {
        StartSkillTargetting(skill);
    }
    skill->UseNumAdd();
}

void SkillManager::StartSkillTargetting(Shared<Skill> skill) {
    if (skill->pc->IsDestroyed()) return;
    const Ref<BattleManager> battle = BattleManager::instance();
    // The aim starts over the enemy ship: a shipSizeX of 20 and a distanceShip of 10 put it at x =
    // 15.
    const float enemyMiddle = PartsManager::instance()->enemyShip->shipSizeX * 0.5f + battle->distanceShip * 0.5f;
    v3ConvergingFireSkillPos = {enemyMiddle, 0, kAimCameraDepth};
    battle->UIGone(false);
    rtConvergingFireSkillBackEff->SetActive(true);
    // The routine takes the skill by value and so shares its ownership while it waits between
    // steps.
    StartRoutine(&SkillManager::ConvergingFireSkillFocusCamera, std::move(skill));
}

// The camera closes in while the player may drag it. Where it stands in the end is the aim.
Routine SkillManager::ConvergingFireSkillFocusCamera(Shared<Skill> skill) {
    const Ref<BattleManager> battle = BattleManager::instance();
    const Ref<Camera> camera = Camera::Main();
    PublicVar::bDontZoomBattleCameara = true;
    camera->object->SetPosition(v3ConvergingFireSkillPos);
    camera->size = kAimFirstCameraSize;
    if (GetSkillCamera()) skillCamera->VisibleSkillCamera();

    // Breaking off only leaves the loop early. The sight, the screen, both cameras and the zoom
    // flag are restored below on either way out, and just the shot is left out. A new early return
    // would skip that and leave the battle camera flagged against zooming.
    bool brokenOff = false;
    for (float elapsed = 0; elapsed < kAimSeconds && !brokenOff;) {
        co_await FixedStep{};
        elapsed += FixedStep::kLength;
        // The size shrinks evenly with time: after 1 of the 2 seconds it is 24 - 18.375 / 2 =
        // 14.8125.
        camera->size = kAimFirstCameraSize + elapsed * (kAimLastCameraSize - kAimFirstCameraSize) / kAimSeconds;
        // An aim ends at once when the battle leaves its fighting state or the skill's part is
        // destroyed.
        brokenOff = battle->eGameState != EGameState::EGame_Battle || skill->pc->IsDestroyed();
        rtConvergingFireSkillBackEffBg->TurnBy({0, 0, kAimSightDegreesPerSecond * FixedStep::kLength});
    }

    // Only x and y are taken from the camera. The depth is set again, so the stored aim keeps z =
    // -10.
    v3ConvergingFireSkillPos = Vec3(Vec2(camera->object->Position()), kAimCameraDepth);
    camera->size = kAimFirstCameraSize;
    rtConvergingFireSkillBackEff->SetActive(false);
    battle->UIVisible(false);
    if (skillCamera) skillCamera->InVisibleSkillCamera();
    PublicVar::bDontZoomBattleCameara = false;
    if (!brokenOff) FireAimedSkill(skill);
}

// Skills that are not nuclear are handled as converging fire here, which holds because
// PressSkillBtn deals with the Z-zone and the wide raider before any aiming starts.
void SkillManager::FireAimedSkill(const Shared<Skill>& skill) {
    const bool nuclear = skill->Type() == ESkillType::Nuclear;
    Object& mark = nuclear ? *objNuClearMark : *sprConvergingFireMark->object;
    const auto showMark = nuclear ? &SkillManager::CoNuclearEffect : &SkillManager::CoConvergingEffect;
    mark.SetActive(true);
    mark.SetPosition(v3ConvergingFireSkillPos);
    RestartRoutine(showMark, skill);
    if (!nuclear) return skill->pc->SkillConvergingFire();
    // The target is stored before the part's animation starts, and the conversion drops the depth.
    v2NuclearSkillPos = v3ConvergingFireSkillPos;
    skill->pc->SkillNuclearAnimation();
}

// A nuclear skill matches no branch: it has no running flag per side, and only its own Skill is
// started. The flags of the other types are set whatever bIng says, since bIng goes to the Skill
// alone.
void SkillManager::StartSkill(Shared<Skill> skill, bool bEnemy, bool bIng) {
    if (skill->Type() == ESkillType::ConvergingFire) {
        (bEnemy ? bIngConvergingFireSkillEnemy : bIngConvergingFireSkill) = true;
    } else if (skill->Type() == ESkillType::ZZone) {
        (bEnemy ? bIngZZoneSkillEnemy : bIngZZoneSkill) = true;
        objZZoneEff->SetActive(true);
    } else if (skill->Type() == ESkillType::WideRaider) {
        RTLOG::CLOGN("StartSkillWideRaiderTimer bEnemy : ", bEnemy);
        if (bEnemy) PlayEnemyWideRaiderSkill();
        else PlayMyWideRaiderSkill();
        (bEnemy ? bIngWideRaiderSkillEnemy : bIngWideRaiderSkill) = true;
    }
    // This sets the start time and begins the cool-down for each type, so it stands outside the
    // branches.
    skill->StartSkill(bIng);
}

void SkillManager::EndSkill(Shared<Skill> skill, bool bEnemy) {
    if (skill->Type() == ESkillType::ConvergingFire) {
        (bEnemy ? bIngConvergingFireSkillEnemy : bIngConvergingFireSkill) = false;
    } else if (skill->Type() == ESkillType::ZZone) {
        (bEnemy ? bIngZZoneSkillEnemy : bIngZZoneSkill) = false;
        if (!bEnemy) objZZoneEff->SetActive(false);  // The enemy's zone runs out by itself.
    } else if (skill->Type() == ESkillType::WideRaider) {
        RTLOG::CLOGN("EndSkillWideRaiderTimer bEnemy : ", bEnemy);
        (bEnemy ? bIngWideRaiderSkillEnemy : bIngWideRaiderSkill) = false;
        if (bEnemy) StopEnemyWideRaiderSkill();
        else StopMyWideRaiderSkill();
    }
    // Only the running state is cleared. The cool-down goes on counting from the start of the
    // skill.
    skill->EndSkill();
}

float SkillManager::GetZZoneValue() const {
    // The player's zone is asked first and would win if both flags were set. With neither, the
    // result is 100, the normal speed.
    if (bIngZZoneSkill) return myZZoneValue;
    return bIngZZoneSkillEnemy ? enemyZZoneValue : kNormalMissileSpeed;
}
