/*
 * Sets up a ship's part and keeps its state, HP and shield. OnCreate gathers muzzles, turrets,
 * engines and pictures from the object tree and makes the marks over the part. InitPart ties a
 * data record to it, looks up its row and missile, readies the muzzles and works out HP, shield
 * and state. GetHP, GetSP and GetLostPercent read that row, so they need an InitPart that found
 * one. Clips are requested by name through strAniClip, which other methods also read to learn what
 * is under way.
 */
#include "battle/parts/PartsController.h"

#include "battle/BattleManager.h"
#include "battle/screens/UIImagePop.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "engine/drawing/SpriteGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "resources/PartPictures.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/parts/PartTable.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/UITouchPop.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Shooter.h"

template struct Registered<PartsController>;

namespace {

// The middle of an odd size lies half a cell off the object's position: 3 by 2 cells give (0.5, 0,
// 0).
Vec3 MiddleOfPicture(const PartsController& part) {
    return {part.partsSizeX % 2 ? 0.5f : 0, part.partsSizeY % 2 ? 0.5f : 0, 0};
}

// The eggs of parasites hatch in place, so their flashes stay on the body and do not hang on the muzzle.
Ref<EffectAnimation> CopyBesideMuzzle(Ref<EffectAnimation> pattern, const Object& muzzle) {
    // The flash hangs two levels above the muzzle, so the muzzle needs a parent that has a parent
    // itself.
    const Ref<EffectAnimation> flash = Instantiate(pattern, muzzle.Parent()->Parent());
    // The copy doesn't hang on the muzzle and so inherits nothing from it; place, scale and angles
    // have to be copied.
    flash->object->SetLocalPosition(muzzle.LocalPosition());
    flash->object->SetLocalScale(muzzle.LocalScale());
    flash->object->SetLocalAngles(muzzle.LocalAngles());
    return flash;
}

}  // namespace

PartsController::PartsController() = default;

void PartsController::OnCreate() {
    PartsEquip::OnCreate();
    childPartsController = this;
    arrShooter = object->GetAllInChildren<Shooter>();
    // One slot for each muzzle, under the same index.
    arrMissile.resize(arrShooter.size());
    m_partsmoveandreoder = object->Get<PartsMoveAndReOder>();
    partsAnimation = object->Get<ClipPlayer>();
    sprites = object->GetAllInChildren<SpriteRenderer>();
    if (m_partsmoveandreoder) m_partsmoveandreoder->SortPictures(sprites);
    // Has to come before the sprite group below, which goes on objPartsImg if one was found.
    FindInnerObjects();
    ShowEngines();
    MakeMarks();
    SetArrBatch(false);
    if (effBomb) {
        // From here on effBomb is this part's own copy and no longer the pattern.
        effBomb = Instantiate<EffectAnimation>(effBomb, object);
        effBomb->object->SetLocalPosition(MiddleOfPicture(*this));
    }
    // Outside a battle the part gets a sprite group for its pictures, and the battle's set-up
    // below is skipped.
    if (!PublicFunc::instance()->IsBattleIng()) {
        partsMaterial = (objPartsImg ? *objPartsImg : *object).Add<SpriteGroup>();
        return;
    }
    const Ref<BattleManager> battle = BattleManager::instance();
    // The part keeps the state it came with only in a test battle that is not the opening one.
    if (!battle || !battle->bTestBattle || battle->bOpeningBattle) eState = EPartsState::stay;
    objBattlePartsPowerOff = Instantiate("Prefabs/Pop/TouchPops_PowerOff", object);
    objBattlePartsPowerOff->SetLocalPosition(MiddleOfPicture(*this));
    objBattlePartsPowerOff->SetActive(false);
}

void PartsController::FindInnerObjects() {
    // A lambda can't name itself, so it receives itself as `self` in order to walk down the tree.
    const auto visit = [this](const auto& self, const Ref<Object>& inner) -> void {
        if (inner->tag == "PARTIMG") objPartsImg = inner;
        if (inner->tag == "ENGINE") listEngine.push_back(inner);
        // The first three such objects, parents before children, fill objWeapone, objWeapone2 and
        // objWeapone3 in that order. A fourth finds no free place and is passed over.
        if (inner->tag == "WEAPONE")
            for (Ref<Object> PartsController::*turret :
                 {&PartsController::objWeapone, &PartsController::objWeapone2, &PartsController::objWeapone3})
                if (!(this->*turret)) {
                    this->*turret = inner;
                    break;
                }
        // An inactive child is skipped with everything below it, so tags in there are not found.
        for (const Ref<Object>& child : inner->Children())
            if (child->Active()) self(self, child);
    };
    visit(visit, object);
}

// The bubble over it lies on the interface, and only the game screen has a place for it.
void PartsController::MakeMarks() {
    const Ref<CanvasGroup> bubbles = GameManager::IsCreate() ? GameManager::instance()->uiTouchPops : nullptr;
    // A part that already has a bubble keeps it; a second one would also be listed twice in
    // listTouchPop.
    if (bubbles && !uiTouchPop) {
        uiTouchPop = Instantiate<UITouchPop>("Prefabs/Pop/TouchPops", bubbles->object);
        uiTouchPop->SetVisible(false);
        PartsManager::instance()->listTouchPop.push_back(uiTouchPop);
    }
    if (uiImagePop) return;
    uiImagePop = Instantiate<UIImagePop>("Prefabs/Pop/ImagePops", object);
    uiImagePop->SetIcon(*this);
}

void PartsController::OnStart() {
    const bool battle = PublicFunc::instance()->IsBattleIng();
    // Judged by the opponent: if the other ship is not the enemy's, this part is. Outside a battle
    // it is false.
    bEnemy = battle && otherShip && !otherShip->bEnemy;
    wideRaiderAttackPoint = 1;
    if (battle && !otherShip) return;
    SetTempPosition(object->Position());
    if (!objPartsImg) return;
    originImgPosition = objPartsImg->LocalPosition();
    originImgRotation = objPartsImg->LocalTurn();
}

// Its flashes and its tint hang below it, and go with it.
void PartsController::OnDestroy() { StopAllRoutines(); }

// A part that is set up again, after an upgrade for example, keeps those that it has.
void PartsController::MakeMuzzleEffects() {
    // InitPart fills arrTargetParts right after this call, so a filled list means that the effects
    // exist already. Without this test a second InitPart would add another set of flashes to each
    // muzzle.
    if (arrShooter.empty() || !arrTargetParts.empty()) return;
    const bool hatches = dataParts->kind_parts == MON_parasitic || dataParts->kind_parts == MON_large_parasitic;
    for (const Ref<Shooter>& muzzle : arrShooter) {
        if (effFireStart)
            arrShooterFire.push_back(hatches ? CopyBesideMuzzle(effFireStart, *muzzle->object)
                                             : Instantiate<EffectAnimation>(effFireStart, muzzle->object));
        if (effFireIng) arrShooterFiring.push_back(Instantiate<EffectAnimation>(effFireIng, muzzle->object));
        if (effFireEnd) arrShooterFireend.push_back(Instantiate<EffectAnimation>(effFireEnd, muzzle->object));
    }
    // The pattern gives way to the part's own copy, which sits on the first muzzle alone.
    if (effReady) effReady = Instantiate<EffectAnimation>(effReady, arrShooter[0]->object);
    if (!bEnemy) return;
    for (const Ref<Shooter>& muzzle : arrShooter) ShowEnemyPictures(*muzzle->object);
}

void PartsController::SetTestBattleShooterObjectID(int id) {
    idObject = id;
    for (const Ref<Shooter>& muzzle : arrShooter) muzzle->SetTestBattleObjectID(id);
}

// The part's row; none when the tables have no such part.
Shared<GeneralLUTParts> PartsController::InitPart(Shared<Parts> parts, bool enemy) {
    // Comes first because later steps depend on it: MakeMuzzleEffects reads bEnemy, and GetHP and
    // GetSP read thisShip.
    SetShip(enemy);
    dataParts = std::move(parts);
    MakeMuzzleEffects();
    // One target for each muzzle, emptied at every set-up. This must follow MakeMuzzleEffects,
    // which takes a filled list as a sign that its work is done.
    arrTargetParts.assign(arrShooter.size(), nullptr);
    arrTargetInter.assign(arrShooter.size(), nullptr);
    // A part that is being built for the first time has level 0 and uses the row of level 1.
    generalLutParts = WWWServer::instance()->GetGeneralParts(dataParts->kind_parts, std::max(dataParts->level, 1));
    // The steps below read the row without asking, so a part that has none stops here.
    if (!generalLutParts) return {};
    // GetLUTMissile hands back a missile that it already holds. Without this reset, an upgraded
    // part would keep the missile of its old level.
    lutMissile = nullptr;
    lutMissile = GetLUTMissile();
    // Muzzles are numbered from 1. They receive the missile here, so it has to be looked up
    // before.
    for (int number = 1; const Ref<Shooter>& muzzle : arrShooter) muzzle->InitShooter(number++, lutMissile, *this);
    SetRePosition();
    dicDamageSecData = {};
    parts_type = TypeOfKind(generalLutParts->kind_parts);
    shield_type = ShieldOfKind(generalLutParts->kind_parts);
    CheckMyEquip(bEnemy);
    AdoptDurability();
    // Follows AdoptDurability, which would otherwise replace this state with its own. An
    // unfinished part at level 0 is being built, one at a higher level is being upgraded, and both
    // stand at 0 HP and 0 shield.
    if (dataParts->is_complete == 0) {
        eState = dataParts->level != 0 ? EPartsState::upgrading : EPartsState::building;
        hp = sp = 0;
    }
    // The shots of a ship don't all come at once.
    if (generalLutParts->shield_speed >= 1) timer = -Random::Range(0.0f, 1.0f);
    else timer = kind_parts == ATK_accord ? 0 : -Random::Range(0.01f, 0.999f);
    SetColor(Colour::White);
    const PartsManager& all = *PartsManager::instance();
    const Shared<NxBasic> basic = WWWServer::instance()->nx_basic;
    // The chosen painting goes on the player's parts alone; without a player record the second
    // value is 0.
    if (!enemy) m_partsmoveandreoder->ChangePainting(all.my_id_painting, basic ? basic->is_influencer : 0);
    return generalLutParts;
}

Shared<GeneralLUTParts> PartsController::InitPart(int kind, int level, int tempid, bool enemy) {
    // Makes up a record at full durability for a part that has none. Its cell is read from the
    // object's position, so the object must be in place before this call.
    const auto record = Make<Parts>();
    record->id_parts = tempid;
    record->kind_parts = kind;
    record->level = level;
    record->durability = 100;
    record->x = ToInt(object->Position().x);
    record->y = ToInt(object->Position().y);
    return InitPart(record, enemy);
}

EPartsType PartsController::TypeOfKind(int kind) { return RoleOfPart(kind); }

EShieldType PartsController::ShieldOfKind(int kind) {
    const PartFamily* family = FindPartFamily(kind);
    // A kind that belongs to no family has an unknown shield.
    return family ? family->shield : EShieldType::unknown;
}

void PartsController::SetShip(bool enemy) {
    const PartsManager& all = *PartsManager::instance();
    bEnemy = enemy;
    // The two ships swap roles: for an enemy's part, otherShip is the player's.
    thisShip = enemy ? all.enemyShip : all.myShip;
    otherShip = enemy ? all.myShip : all.enemyShip;
}

void PartsController::Destroyed() {
    eState = EPartsState::destroyed;
    hp = sp = 0;
    m_partsmoveandreoder->DestroyObjectImage();
    StopPartsAnimation();
}

void PartsController::AdoptDurability() {
    // Full HP of 500 with 120 damage leaves 380. With 600 damage it leaves 0 and not -100, and the
    // part is then destroyed below.
    hp = std::max(0, GetHP() - dataParts->damaged);
    sp = std::max(0, GetSP() - dataParts->sp_damaged);
    // Either one running out is enough. The return keeps the state from being set to broken or
    // stay afterwards.
    if (dataParts->durability < 1 || hp < 1) return Destroyed();
    // A durability from 1 to 99 counts as broken, 100 and above as whole.
    eState = dataParts->durability < 100 ? EPartsState::broken : EPartsState::stay;
    m_partsmoveandreoder->LiveObjectImage();
    PlayAnimation();
}

// Colonies count as decorations here.
bool PartsController::AbleTargeted() const {
    return IsInAction() && parts_type != EPartsType::deco && parts_type != EPartsType::deco2;
}

int PartsController::GetHP() const {
    // The shares are added up first and then taken once from the row's HP. With 1000 HP, shares of
    // 0.1 and 0.05 and a fixed bonus of 30, the result is 1000 + 150 + 30 = 1180.
    const float share =
        fSteelBulletproofPadAddHpPer + (thisShip ? thisShip->addLegendPartsHealth + thisShip->fRaidBuffHP : 0);
    return generalLutParts->hp + RoundToInt(share * static_cast<float>(generalLutParts->hp)) +
           nSteelBulletproofPadAddHp;
}

int PartsController::GetSP() const {
    const int own = generalLutParts->shield_point;
    // Rounds down, where GetHP rounds to the nearest: 55 points with a buff of 0.1 gain 5, which
    // makes 60.
    return thisShip && thisShip->fRaidBuffSP > 0 ? own + FloorToInt(thisShip->fRaidBuffSP * static_cast<float>(own))
                                                 : own;
}

float PartsController::GetLostPercent() const {
    // A value that was set aside takes precedence over the present HP.
    if (keptLostPercent) return *keptLostPercent;
    if (IsUnderWork()) return 0;  // Nothing can hit it.
    const auto full = static_cast<float>(generalLutParts->hp);
    // Measured against the row's HP, without bonuses: 750 left of 1000 gives 25. A row with 0 HP
    // gives 0 and avoids a division by zero.
    return full > 0 ? (1 - static_cast<float>(hp) / full) * 100 : 0;
}

// The Tron part has no missile of its own: its drones have.
Shared<LUTMissile> PartsController::GetLUTMissile() {
    constexpr int kDrone = 5;
    // Once found, the missile is kept, so the tables are searched again only after lutMissile is
    // cleared, as InitPart does.
    if (lutMissile) return lutMissile;
    const WWWServer& tables = *WWWServer::instance();
    if (generalLutParts && generalLutParts->missile_kind != 0)
        lutMissile = tables.GetLUTMissile(generalLutParts->missile_kind, generalLutParts->missile_level);
    else partsDps = 0;
    // Goes by way of the drone's row at the part's own level to that drone's missile. If either is
    // missing, the result stays null.
    if (!lutMissile && kind_parts == ATK_tron)
        if (const Shared<LUTItct> drone = tables.GetLUTItct(kDrone, generalLutParts->level))
            lutMissile = tables.GetLUTMissile(drone->missile_kind, drone->missile_level);
    return lutMissile;
}

std::string PartsController::GetAnimationPartsName() const {
    // Before the row is known, the part's own kind_parts has to do. A kind without a family gives
    // an empty name.
    const PartFamily* family = FindPartFamily(generalLutParts ? generalLutParts->kind_parts : kind_parts);
    return family ? family->kindName : "";
}

void PartsController::PlayPartsAnimation(const std::string& clip) {
    if (!partsAnimation) return;
    partsAnimation->Stop();
    // A family name X, the clip "Attack" and costumeLevel 2 give "X_Attack_lv2". TronController
    // searches this name for "Attack", so the clip's word must stay in it.
    strAniClip = Concat(GetAnimationPartsName(), "_", clip, "_lv", costumeLevel);
    if (clip != "Attack" || !effReady) return;
    effReady->StartAnimation();
    // For these two kinds the ready callback runs at the same moment as the ready flash starts.
    if (kind_parts == ATK_energyball || kind_parts == ATK_electronic) CBFireReadyAnimation();
}

void PartsController::StopPartsAnimation() {
    if (partsAnimation) partsAnimation->Stop();
    // Clearing the name matters as much as stopping the clip: code that looks in it for a running
    // attack would otherwise still find one.
    strAniClip.clear();
}
