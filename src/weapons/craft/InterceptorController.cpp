// Set-up, damage and healing.
#include "weapons/craft/InterceptorController.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/BattleNoticeManager.h"
#include "battle/screens/UIBattlePanel.h"
#include "boot/sound/SoundManager.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "net/WWWServer.h"
#include "resources/PartPictures.h"
#include "resources/ResManager.h"
#include "shared/Firepower.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/DmgHudTextManager.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Shooter.h"
#include "weapons/monsters/MonTentacleMissile.h"

namespace {

constexpr int kHighestCraftLevel = 5;
constexpr Vec3 kCraftHitBox{2, 2, 1};
constexpr float kSecondsBetweenBeamHitsOnCraft = 1;

// A craft that the tables don't know still takes off and can be shot down, but it has no weapon.
Shared<LUTItct> FindCraftRow(int kind, int level) {
    if (Shared<LUTItct> row = WWWServer::instance()->GetLUTItct(kind, level)) return row;
    Log::Warn("the tables have no craft of kind ", kind, " and level ", level);
    const Shared<LUTItct> unarmed = Make<LUTItct>();
    unarmed->kind_itct = kind;
    unarmed->level = level;
    // One hit point keeps it above the 0 at which Damaged counts a craft as beaten.
    unarmed->hp = unarmed->move_speed = 1;
    return unarmed;
}

Ref<EffectAnimation> CopyEffectToMuzzle(Ref<EffectAnimation> effect, const Shooter& muzzle) {
    // A missing effect still yields an entry, if an empty one, so the effect lists stay as long as
    // arrShooter.
    if (!effect) return {};
    const Ref<EffectAnimation> copy = Instantiate(effect, muzzle.object);
    copy->object->SetLocalPosition(Vec3(0));
    return copy;
}

}  // namespace

void InterceptorController::OnCreate() {
    arrShooter = object->GetAllInChildren<Shooter>();
    // These lists run in parallel: the same index means the same muzzle in each of them.
    for (const Ref<Shooter>& muzzle : arrShooter) {
        arrV3ShooterOriginos.push_back(muzzle->object->LocalPosition());
        arrEffFireStart.push_back(CopyEffectToMuzzle(effFireStart, *muzzle));
        arrEffFireIng.push_back(CopyEffectToMuzzle(effFireIng, *muzzle));
        arrEffFireEnd.push_back(CopyEffectToMuzzle(effFireEnd, *muzzle));
    }
    // Taken at creation, before InitInterceptor sorts the craft into the hangar.
    originSortName = m_spriterenderer->layer;
    originPosZ = m_spriterenderer->object->Position().z;
    icMoveState = EIntercepMoveType::None;
    ShowBooster(false);
}

void InterceptorController::InitInterceptor(int kind, int level, bool enemy, Shared<ShipData> myShip,
                                            Shared<ShipData> otherShip, bool bColonyBattle, bool equip) {
    // Only the table row is held to levels 1 to 5. A craft of level 7 gets the values of level 5,
    // but keeps 7 as its level and asks for the picture of level 7. SetUp receives its own copy of
    // myShip, so the pointer is still good for the sorting below.
    SetUp(kind, level, Clamp(level, 1, kHighestCraftLevel), enemy, myShip, otherShip, bColonyBattle, equip);
    m_spriterenderer->flipY = enemy;
    dicDamageSecData.Clear();
    SortIntoHangar(*myShip, false);
}

void InterceptorController::SetUp(int kind, int level, int rowLevel, bool enemy, Shared<ShipData> myShip,
                                  Shared<ShipData> otherShip, bool bColonyBattle, bool equip) {
    this->kind = static_cast<EInterceptorKind>(kind);
    this->level = level;
    // The parameters hide the members of the same name and are empty after the move; what follows
    // has to go through this->myShip and this->otherShip.
    this->myShip = std::move(myShip);
    this->otherShip = std::move(otherShip);
    this->bColonyBattle = bColonyBattle;
    bEquip = equip;
    bEnemy = enemy;
    // The row comes before the rest, since the hit points and, through GetLUTMissile, the muzzles
    // are set from it.
    lutItct = FindCraftRow(kind, rowLevel);
    hp = lutItct->hp;
    icMoveState = EIntercepMoveType::None;
    // Goes ahead of the bounds, which are laid around the place where the craft then stands.
    // Equipment craft skip it.
    if (!equip) StartSetting();
    bounds = {Vec3(PlanePosition(*object), 0), kCraftHitBox};
    InitInterceptor();
    if (enemy) ShowEnemyPictures(*object);
    for (const Ref<Shooter>& muzzle : arrShooter) muzzle->InitShooter(0, GetLUTMissile(), *this);
}

void InterceptorController::InitInterceptor() {
    if (kind == EInterceptorKind::IC_tron) return;
    m_spriterenderer->sprite = ResManager::instance()->GetItctSpriteRenderer(static_cast<int>(kind), level);
}

Shared<LUTMissile> InterceptorController::GetLUTMissile() {
    // Looked up once and then kept, so lutItct must be set before the first call. A lookup that
    // finds nothing is tried again next time.
    if (!m_data_missile)
        m_data_missile = WWWServer::instance()->GetLUTMissile(lutItct->missile_kind, lutItct->missile_level);
    return m_data_missile;
}

int InterceptorController::GetDPS() { return Firepower::OfCraft(*WWWServer::instance(), *lutItct); }

int InterceptorController::GetHP() const { return lutItct->hp; }

bool InterceptorController::Damaged(Missile& missile, int damage, float bombDistance, float bombRotate, bool) {
    if (!object->Active()) return false;
    // The difference is taken in double, where two ints can't overflow.
    hp = ToInt(static_cast<double>(hp) - damage);
    const bool beaten = hp <= 0;
    // Runs before the effect and the number are shown; both need just hitPos, which the missile
    // has set beforehand.
    if (beaten) DestroyInterceptor();
    const Ref<BattleManager> battle = BattleManager::instance();
    battle->CheckDecoPartsDestroy(*myShip);
    if (missile.effBomb) battle->ShowEffectImg(missile, *this, hitPos, bombDistance, bombRotate);
    DmgHudTextManager::instance()->ShowDmgHudText(EDMGHudTextType::eNormalDmg, std::to_string(damage), hitPos, false);
    return beaten;
}

void InterceptorController::DamagedSec(Missile& missile, int damage, int idAttackObject, float bombDistance, bool) {
    const DamageSecData* last = dicDamageSecData.Find(idAttackObject);
    // A touch that comes too early leaves the stored time alone, so a beam that never lets go
    // still hits. With touches 0.4 seconds apart, the first and the fourth one count.
    if (last && !HavePassed(kSecondsBetweenBeamHitsOnCraft, last->time)) return;
    dicDamageSecData[idAttackObject] = {idAttackObject, Clock::Now()};
    Damaged(missile, damage, bombDistance, 0, false);
}

void InterceptorController::DamagedSecMiniLaser(Missile& missile, float attackSec, float perSec, int damage,
                                                float bombDistance, bool) {
    RestartRoutine(&InterceptorController::DamagedSecMiniLaserCoroutine, &missile, attackSec, perSec, damage,
                   bombDistance);
}

Routine InterceptorController::DamagedSecMiniLaserCoroutine(Ref<Missile> beam, float attackSec, float perSec,
                                                            int damage, float bombDistance) {
    // The first hit falls at once: an attackSec of 1 and a perSec of 0.25 give four hits, at 0,
    // 0.25, 0.5 and 0.75 seconds. perSec must be above 0, as it alone counts the time down.
    while (attackSec > 0) {
        // Checked before each hit, because the beam or the craft may have ended during the wait.
        if (!beam || eItctState == EItctState::destroyed) co_return;
        const bool beaten = Damaged(*beam, damage, bombDistance, 0, false);
        attackSec -= perSec;
        // A mini laser ends with the craft that it beats, and the part that fires it stops too.
        // After other missiles the loop finds the craft destroyed on its next round.
        if (beaten && beam->lut->kind_missile == Missile_parts_mini_laser) {
            if (beam->fromParts) beam->fromParts->StopLaser();
            beam->ImmediatelyDelLaser();
            break;
        }
        co_await StepSeconds(perSec);
        hitPos = object->Position();  // It has flown on since the beam touched it.
    }
    if (beam && beam->missile_kind == Missile_monster_tentacle) eCondition = EObjectCondition::eNormal;
}

void InterceptorController::DestroyInterceptor() {
    // A second call only hides the object, so the sound, the notice and the panel aren't served
    // twice.
    if (eItctState == EItctState::destroyed) return object->SetActive(false);
    const Ref<BattleManager> battle = BattleManager::instance();
    // Outside a running battle the craft stays active and isn't marked as destroyed, even with no
    // hit points left.
    if (!battle || battle->eGameState != EGameState::EGame_Battle) return;

    SoundManager::instance()->PlaySoundItctDestroy();
    // Set before CheckColonyBattleEnd asks the ship whether all its craft are broken, as this may
    // be the last one.
    eItctState = EItctState::destroyed;
    ShowBooster(false);
    if (eCondition == EObjectCondition::eTentacle && lastAttackedMissile)
        lastAttackedMissile->object->Get<MonTentacleMissile>()->HideTentacle();
    // The craft steers this beam and has to end it, so it is hidden along with the craft.
    if (kind == EInterceptorKind::IC_swordfish && lastFireMissile) lastFireMissile->object->SetActive(false);
    if (battle->IsColonyBattle()) CheckColonyBattleEnd();
    AddBattleNoticeItctDestroy();
    if (!bEnemy && !bEquip) battle->uiBattlePanel->DestroyMyInterceptor(static_cast<int>(kind));
    object->SetActive(false);
}

// A colony falls with its last part and craft. The attacker has nothing but craft there.
void InterceptorController::CheckColonyBattleEnd() {
    if (myShip->GetBrokenAllItct() && (!bEnemy || myShip->GetBrokenAllParts()))
        BattleManager::instance()->EndBattle(false, bEnemy);
}

void InterceptorController::AddBattleNoticeItctDestroy() {
    const Ref<BattleNoticeManager> notices = BattleManager::instance()->bnManager;
    if (!notices || kind == EInterceptorKind::IC_tron) return;
    const LUTItct& row = *lutItct;
    if (bEnemy) notices->AddYourBattleNotice(EBattleNoticeType::ItctDestroy, row.kind_itct, row.level, row.name);
    else notices->AddMyBattleNotice(EBattleNoticeType::ItctDestroy, row.kind_itct, row.level, row.name);
}

int InterceptorController::RecoveryHP(int value) {
    if (!GetTargetAble()) return 0;
    // Healing stops at full strength: with 30 of 40 hit points, a value of 25 heals, shows and
    // returns 10. A whole craft, or a negative value, gives 0 and no number.
    value = std::min(value, ToInt(static_cast<double>(GetHP()) - hp));
    if (value <= 0) return 0;
    hp += value;
    DmgHudTextManager::instance()->ShowDmgHudText(EDMGHudTextType::eRecovery, std::to_string(value),
                                                  PlanePosition(*object), false);
    return value;
}

void InterceptorController::SetFlipY(bool flip) {
    m_spriterenderer->flipY = flip;
    // Starts from the positions stored at creation and not from the present ones, so repeated
    // calls with the same flip change nothing: a muzzle at y 0.5 goes to -0.5 and stays there
    // until the flip is taken back.
    for (size_t i = 0; i < arrShooter.size(); ++i)
        arrShooter[i]->object->SetLocalPosition(arrV3ShooterOriginos[i] * Vec3(1, flip ? -1 : 1, 1));
}

void InterceptorController::ShowBooster(bool show) {
    // The booster is optional; craft without one pass through here unchanged.
    if (!particleBooster) return;
    if (show) particleBooster->Play();
    else particleBooster->Stop();
}

void InterceptorController::ScaleBooster(float scale) {
    if (particleBooster) particleBooster->object->SetLocalScale({scale, scale, 1});
}
