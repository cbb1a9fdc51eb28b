// Craft are made while the battle loads and wait in their hangar. The player launches hers by hand; the enemy's leave
// when the fight starts and at three moments of distress.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "shared/CraftFields.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/GuildReplies.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "weapons/BattleMath.h"
#include "weapons/Missile.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// The index is the kind minus one, so kind 2 loads itct_marceline. The length also sets which
// kinds IsCraftKind accepts; a fifth name would need a fifth counter in CraftGiven and
// CraftPicked, whose at() throws beyond four.
constexpr std::array kCraftTemplates = {"itct_natter", "itct_marceline", "itct_swordfish", "itct_monster"};  // by kind
constexpr int kMissilesPerCraft = 10;
// A hangar craft of the player gets 1000 * (kind - 1) + i as its id: kind 1 has 0 to 999, kind 2
// starts at 1000.
constexpr int kCraftIdsPerKind = 1000, kFirstEquipCraftId = 10;
// The cap equals the size of an id block, so a larger count cannot run into the ids of the next
// kind.
constexpr int kMostCraftOfKind = kCraftIdsPerKind;  // whatever a reply says

// What the tables' `atk_target` and `atk_first_target` mean.
constexpr int kAttacksOnlyParts = 1, kAttacksAll = 3, kPrefersParts = 1, kPrefersCraft = 2;

// Seconds before each launch, and a further pause before every fifth.
struct LaunchPlan {
    // Zero means no group pause, which is what the plans with two numbers get.
    float shortest = 0, longest = 0, groupPause = 0;
};
constexpr LaunchPlan kShipLaunchPlan{0.3f, 0.5f};
// Indexed by itctGoType. Entry 0 also serves for values outside the table.
constexpr LaunchPlan kColonyLaunchPlan[] = {
    {0.53f, 0.57f}, {0.5f, 0.65f}, {0.05f, 0.9f}, {0.1f, 0.3f, 1}, {0.05f, 0.3f}};
constexpr int kLaunchGroupSize = 5, kAlertLaunchPlan = 4;

bool IsCraftKind(int kind) { return kind >= 1 && kind <= std::ssize(kCraftTemplates); }

// Returns a reference into the ship, so callers can count up through it. The kind must have passed
// IsCraftKind, or at() throws.
int& CraftGiven(ShipData& ship, int kind) {
    return *std::array{&ship.allNumItctType1, &ship.allNumItctType2, &ship.allNumItctType3, &ship.allNumItctType4}.at(
        static_cast<size_t>(kind - 1));
}

// How many craft of the kind earlier launches have already claimed. GetPickItctNum subtracts this
// from the number given.
int& CraftPicked(ShipData& ship, int kind) {
    return *std::array{&ship.pickedNumItctType1, &ship.pickedNumItctType2, &ship.pickedNumItctType3,
                       &ship.pickedNumItctType4}
                .at(static_cast<size_t>(kind - 1));
}

// Kinds with a count of 0 are listed too; the loops that create craft simply make none of them. No
// reply gives an empty list.
List<Shared<ItctYou>> GroupsOf(const Shared<NewItctYou>& craft) {
    List<Shared<ItctYou>> groups;
    if (!craft) return groups;
    for (const int kind : kBuiltCraft)
        groups.push_back(Make<ItctYou>(ItctYou{kind, CraftCountOf(*craft, kind), CraftLevelOf(*craft, kind)}));
    return groups;
}

// The hangar as the client knows it, each kind at the level of its lab.
List<Shared<ItctYou>> GroupsInStock() {
    PartsManager& ships = *PartsManager::instance();
    if (!ships.strgItct) return {};
    List<Shared<ItctYou>> groups;
    for (const int kind : kBuiltCraft) {
        const List<Shared<Parts>> labs = ships.GetMyItctStudyParts();
        const auto lab = std::ranges::find_if(
            labs, [kind](const Shared<Parts>& part) { return part->kind_parts == IC_stydy_natter + kind - 1; });
        // A kind without a lab counts as level 1. Kind 2 looks for the part IC_stydy_natter + 1.
        groups.push_back(
            Make<ItctYou>(ItctYou{kind, CraftCountOf(*ships.strgItct, kind), lab == labs.end() ? 1 : (*lab)->level}));
    }
    return groups;
}

// Entries of mine are built here and are not null. The enemy's list may come straight from a
// reply, so its entries are checked before use.
struct CraftOfBothSides {
    List<Shared<ItctYou>> mine, enemy;
};

// The first reply found wins, so a kept reply from an earlier battle would hide one that stands
// lower in this order. Player and colony battles tell the enemy's craft as counts by kind, the
// others as ready groups.
CraftOfBothSides CraftOfKeptReply() {
    const PartsManager& ships = *PartsManager::instance();
    const auto listed = [](const DoNpcOutput& reply) {
        return CraftOfBothSides{GroupsOf(reply.arr_itct_me), reply.arr_itct_you};
    };
    if (const auto& reply = ships.tempPvpOutput) return {GroupsOf(reply->arr_itct_me), GroupsOf(reply->arr_itct_you)};
    if (ships.tempPvPDummyOutput) return listed(*ships.tempPvPDummyOutput);
    if (const auto& reply = ships.tempColonyOutput)
        return {GroupsOf(reply->arr_itct_me), GroupsOf(reply->arr_itct_you)};
    if (ships.tempNpcOutput) return listed(*ships.tempNpcOutput);
    if (ships.tempMonsterOutput) return listed(*ships.tempMonsterOutput);
    if (ships.tempMonsterArenaOutput) return listed(*ships.tempMonsterArenaOutput);
    if (ships.tempNamedPowerBattleOutput) return listed(*ships.tempNamedPowerBattleOutput);
    if (!ships.tempRaidMonsterOutput) return {};
    const Shared<NewItctMe> told = ships.tempRaidMonsterOutput->arr_itct;
    const Shared<ReqRaidMonsterOutput> boss = GuildManager::instance()->selectRaidMonsterOutput;
    // A raid reply may leave out the player's craft, and then the stock stands in for them. The
    // boss's craft come from the reply kept by GuildManager.
    return {told ? GroupsOf(told) : GroupsInStock(), boss ? boss->arr_itct : List<Shared<ItctYou>>()};
}

bool IsParked(const Ref<InterceptorController>& craft) {
    return craft && craft->icMoveState == InterceptorController::EIntercepMoveType::None;
}

}  // namespace

void BattleManager::CreateCraftFromReply() {
    const CraftOfBothSides craft = CraftOfKeptReply();
    for (const Shared<ItctYou>& group : craft.mine)
        for (int i = 0; i < std::min(group->itct_num, kMostCraftOfKind); ++i)
            CreateMyInterCeptor(group->itct_type, group->itct_level, kCraftIdsPerKind * (group->itct_type - 1) + i,
                                IsColonyBattle(), false);
    for (const Shared<ItctYou>& group : craft.enemy)
        if (group) CreateEnemyInterCeptor(*group, IsColonyBattle(), false);
}

// Makes one craft, inactive, and enters it in its ship's listInterceptor, through which the
// launches, the battle steps and the final count of losses find it. The type must be a valid kind.
// An empty result means that the template could not be made, and then nothing has been pooled or
// listed.
Ref<InterceptorController> BattleManager::ParkCraft(int type, int level, bool enemy, bool bColonyBattle, bool equip) {
    const PartsManager& ships = *PartsManager::instance();
    const Shared<ShipData> own = enemy ? ships.enemyShip : ships.myShip, other = enemy ? ships.myShip : ships.enemyShip;
    const Ref<InterceptorController> craft = Instantiate<InterceptorController>(
        Concat("Prefabs/Interceptor/", kCraftTemplates.at(static_cast<size_t>(type - 1))), transItct);
    if (!craft) return {};
    craft->object->tag = enemy ? "EINTERCEPTOR" : "INTERCEPTOR";
    craft->object->name = enemy ? "enemyInterceptor" : "playerInterceptor";
    craft->InitInterceptor(type, level, enemy, own, other, bColonyBattle, equip);
    craft->object->SetActive(false);
    // Pooling follows the number of craft: eight craft of a kind ask for 80 missiles.
    MissilePoolManager::instance()->AddMissilePool(craft->missile, kMissilesPerCraft, transEffectmissile);
    AddEffectAnimatonPool(craft->missile);
    own->listInterceptor.push_back(craft);
    return craft;
}

// Hangar craft need a hangar position on the ship. Craft that belong to a lab (equip) are made
// without one.
void BattleManager::CreateMyInterCeptor(int type, int level, int id_itct, bool bColonyBattle, bool equip) {
    if (!IsCraftKind(type) || (!PartsManager::instance()->myShip->m_hangar_pos && !equip)) return;
    const Ref<InterceptorController> craft = ParkCraft(type, level, false, bColonyBattle, equip);
    if (!craft) return;
    craft->idObject = id_itct;
    // The row is the table's own, so the enemy's craft of this kind and level follow it too.
    craft->lutItct->atk_target = IsColonyBattle() ? kAttacksAll : kAttacksOnlyParts;
    craft->lutItct->atk_first_target = IsColonyBattle() ? kPrefersCraft : kPrefersParts;
}

// Makes a whole group, where CreateMyInterCeptor makes a single craft. The same hangar rule holds.
void BattleManager::CreateEnemyInterCeptor(const ItctYou& itct, bool bColonyBattle, bool bEquip) {
    ShipData& ship = *PartsManager::instance()->enemyShip;
    if (!IsCraftKind(itct.itct_type) || (!ship.m_hangar_pos && !bEquip)) return;
    // The claims of earlier launches are wiped for the four kinds, so enemy craft have to be
    // created before the first launch.
    ship.pickedNumItctType1 = ship.pickedNumItctType2 = ship.pickedNumItctType3 = ship.pickedNumItctType4 = 0;
    for (int i = 0; i < std::min(itct.itct_num, kMostCraftOfKind); ++i) {
        const Ref<InterceptorController> craft =
            ParkCraft(itct.itct_type, itct.itct_level, true, bColonyBattle, bEquip);
        // The rest of the group uses the same template, so the loop gives up at the first failure.
        if (!craft) return;
        craft->idObject = allObjectCounter++;
        // Counts craft that were really made rather than the number in the reply, because
        // AIInterceptorGoCor chooses its kinds and shares from this.
        ++CraftGiven(ship, itct.itct_type);
    }
}

// Prepares the craft that CallItctWhenStudyDestroyed releases when a lab falls. They take the
// level of their lab; a side without that lab, or with a count of 0, gets none.
void BattleManager::CreateItctFromEquip() {
    PartsManager& ships = *PartsManager::instance();
    const std::array mine = {ships.nMyNatStudyItctDestroyedCount, ships.nMyMarStudyItctDestroyedCount,
                             ships.nMySwoStudyItctDestroyedCount};
    const std::array theirs = {ships.nEmNatStudyItctDestroyedCount, ships.nEmMarStudyItctDestroyedCount,
                               ships.nEmSwoStudyItctDestroyedCount};
    for (const bool enemy : {false, true})
        for (const int kind : kBuiltCraft) {
            // The arrays hold three counts by kind, so a fourth entry in kBuiltCraft would make
            // at() throw here.
            const int count = std::min((enemy ? theirs : mine).at(static_cast<size_t>(kind - 1)), kMostCraftOfKind);
            const Ref<PartsController> lab = ships.GetMyItctStudyPartsController(IC_stydy_natter + kind - 1, enemy);
            if (count <= 0 || !lab) continue;
            const int level = lab->dataParts->level;
            if (enemy) CreateEnemyInterCeptor({kind, count, level}, false, true);
            else
                for (int i = 0; i < count; ++i) CreateMyInterCeptor(kind, level, kFirstEquipCraftId + i, false, true);
        }
}

// Releases the waiting lab craft of one kind. Those already flying are passed over, and the others
// start with the full hit points of their table row.
void BattleManager::CallItctWhenStudyDestroyed(EInterceptorKind kind, PartsController& parts, bool enemy) {
    const PartsManager& ships = *PartsManager::instance();
    for (const Ref<InterceptorController>& craft : (enemy ? ships.enemyShip : ships.myShip)->listInterceptor) {
        if (!craft || !craft->bEquip || craft->kind != kind || craft->object->Active()) continue;
        craft->hp = craft->lutItct->hp;
        craft->eItctState = EItctState::ready;
        craft->object->SetActive(true);
        craft->GoInterceptorWhenDestroyStudy(parts);
    }
}

void BattleManager::InterceptorGoHpHalf() { LaunchOnce(bICGoEnemyHpHalf); }

void BattleManager::InterceptorGoPartsDestroy() { LaunchOnce(bICGoPartsDestory); }

void BattleManager::InterceptorGoHangerDamaged() { LaunchOnce(bICGoHangerDamaged); }

// A hangar that a virus has stopped keeps its launch for later.
void BattleManager::LaunchOnce(bool& mark) {
    const Shared<ShipData> ship = PartsManager::instance()->enemyShip;
    // The mark is left untouched when a virus holds the hangar, so a later call for the same event
    // can still launch.
    if (mark || !ship || (ship->hangarParts && ship->hangarParts->fVirusStopTime > 0)) return;
    mark = true;
    AIInterceptorGo();
}

// One launch runs at a time. The flag is set before the routine starts, so a second trigger during
// its waits is turned away.
void BattleManager::AIInterceptorGo() {
    const Ref<PartsController> hangar = PartsManager::instance()->enemyShip->hangarParts;
    if (bAIInterceptorGoing || (hangar && hangar->IsDestroyed())) return;
    bAIInterceptorGoing = true;
    StartRoutine(&BattleManager::AIInterceptorGoCor);
}

// Half of a kind, rounded up, or what is left of it.
int BattleManager::GetPickItctNum(int allNum, int alreadyPickNum) {
    // With 5 craft the first launch takes (5 + 1) / 2 = 3, the second min(3, 5 - 3) = 2 and a
    // third 0.
    return std::min((allNum + 1) / 2, allNum - alreadyPickNum);
}

// Of several kinds the last is never chosen. A launch that reaches the end of the hangar's list is the last one of the
// battle: `bAIInterceptorGoing` stays set.
Routine BattleManager::AIInterceptorGoCor() {
    const Shared<ShipData> ship = PartsManager::instance()->enemyShip;
    List<int> kinds;
    for (int kind = 1; IsCraftKind(kind); ++kind)
        if (CraftGiven(*ship, kind) > 0) kinds.push_back(kind);
    if (kinds.empty()) bAIInterceptorGoing = false;
    if (kinds.empty() || !ship->hangarParts) co_return;

    // The upper bound is exclusive: three kinds give Range(0, 2), so index 0 or 1. A single kind
    // gives Range(0, 0) and index 0.
    const int kind = kinds[static_cast<size_t>(Random::Range(0, kinds.Count() - 1))];
    int left = GetPickItctNum(CraftGiven(*ship, kind), CraftPicked(*ship, kind));
    // The share is claimed before the first wait, whether or not each craft gets away later.
    CraftPicked(*ship, kind) += left;
    // A copy, because the routine sleeps inside the loop and the ship's own list may change
    // meanwhile.
    const List<Ref<InterceptorController>> fleet = ship->listInterceptor;
    for (const Ref<InterceptorController>& craft : fleet) {
        if (left <= 0) {
            bAIInterceptorGoing = false;
            co_return;
        }
        if (!IsParked(craft) || static_cast<int>(craft->kind) != kind) continue;
        co_await StepSeconds(Random::Range(kShipLaunchPlan.shortest, kShipLaunchPlan.longest));
        --left;
        // The battle may have ended during the wait, so the state is read again before a craft
        // leaves.
        if (eGameState != EGameState::EGame_Battle) co_return;
        if (craft->object->Active() || !ship->m_hangar_pos) continue;
        craft->object->SetActive(true);
        // The position is read after the wait, so the craft appears where the hangar is now.
        craft->object->SetPosition(ship->m_hangar_pos->Position());
        craft->StartSetting();
        craft->GoInterceptor();
    }
}

// Of the colony plans, only number 4 answers to damaged parts.
void BattleManager::InterceptorGoColonyPartsDamaged() {
    if (IsColonyBattle() && itctGoType == kAlertLaunchPlan) AllEnemyItctGoColony();
}

// The exchange tests and sets the flag in one step, so repeated alerts start a single routine.
void BattleManager::AllEnemyItctGoColony() {
    if (!std::exchange(bAIInterceptorGoing, true)) StartRoutine(&BattleManager::AllEnemyItctGoColonyCor);
}

// A colony sends all of its guards at once, so `bAIInterceptorGoing` stays set.
Routine BattleManager::AllEnemyItctGoColonyCor() {
    // A type of 7, for example, falls back to plan 0, with 0.53 to 0.57 seconds before each craft.
    const bool known = itctGoType >= 1 && itctGoType < std::ssize(kColonyLaunchPlan);
    const LaunchPlan plan = kColonyLaunchPlan[known ? itctGoType : 0];
    const List<Ref<InterceptorController>> fleet = PartsManager::instance()->enemyShip->listInterceptor;
    int launched = 0;
    for (const Ref<InterceptorController>& craft : fleet) {
        if (!IsParked(craft)) continue;
        // The count starts at 0, so the pause also comes before the first craft. Under plan 3,
        // twelve craft wait one extra second before the 1st, 6th and 11th.
        if (plan.groupPause > 0 && launched % kLaunchGroupSize == 0) co_await StepSeconds(plan.groupPause);
        co_await StepSeconds(Random::Range(plan.shortest, plan.longest));
        ++launched;
        if (eGameState != EGameState::EGame_Battle) co_return;
        if (craft->object->Active()) continue;
        craft->object->SetActive(true);
        craft->GoInterceptor();
    }
}
