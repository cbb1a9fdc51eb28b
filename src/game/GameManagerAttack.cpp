// The way into a battle, revenge, and what the server tells of targets and of the map.
#include "core/IfAlive.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "map/ObjectNames.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/universe/UIUniverse.h"
#include "missions/BlackBoxManager.h"
#include "missions/logbook/UILogBook.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/ItemKinds.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"
#include "ship/PartsManager.h"

namespace {

// Carries a revenge from the request to the battle, and hands the server's answers about targets
// to the map. RealAttack sends the request, its reply sets up the enemy and the battle in PM() and
// SM(), and a routine leaves the open panel before EnterBattle covers the screen. bAttackOnItsWay
// is held from the request until that cover calls back, or until the attempt fails.
constexpr int kChristmasShipType = 1;

// False when the map has dropped its selection meanwhile.
bool TargetIsWanted(UISector& map) {
    // The icon is tested again after the cancelling, and a false result makes the caller drop its
    // reply.
    if (!map.selectSectorIcon) map.CancelTarget();
    return static_cast<bool>(map.selectSectorIcon);
}

}  // namespace

void GameManager::EnterBattle() {
    PopupManager::instance()->OpenEffectLoadingPopup(true, true, 0, IfAlive(this, [this] {
                                                         bAttackOnItsWay = false;
                                                         PM()->GotoBattleScene();
                                                     }));
}

void GameManager::RealAttack(int id_you_user) {
    // The exchange sets the flag and yields its old value: a first call finds false and goes on, a
    // second finds true and sends nothing.
    if (std::exchange(bAttackOnItsWay, true)) return;
    WWWS()->DoPvpRevenge(WWWS()->nx_basic->id_sector, id_you_user, PublicFunc::instance()->revenge_id,
                         IfAlive(this, &GameManager::ReceivedDoPvpRevenge),
                         IfAlive(this, [this](const DefaultMsg&) { bAttackOnItsWay = false; }));
}

void GameManager::ReceivedDoPvpRevenge(DoPvPRevengeOutput& reply) {
    if (!reply.sector_object) {
        // EnterBattle won't be reached without a target, so the flag is released here; otherwise
        // no further revenge could start.
        bAttackOnItsWay = false;
        return;
    }
    CompleteObject(*reply.sector_object);  // The map, which spells out the names of its ships, never saw this one.
    PM()->tempShipName = reply.sector_object->object_name;
    SM()->selectSectorObj = SM()->battleObject = reply.sector_object;
    const auto battle = Make<DoPvPOutput>();
    // Copies only the DefaultMsg part; what else the battle needs from the reply follows field by
    // field.
    static_cast<DefaultMsg&>(*battle) = reply;
    battle->id_pvp_start = reply.id_pvp_start;
    battle->arr_itct_me = reply.arr_itct_me;
    battle->arr_itct_you = reply.arr_itct_you;
    SwitchOffUnchargedSkills(PM()->arrBattleEnemyTempParts, reply.arr_opponent_skills);
    PM()->SetRevengeBattle(battle);
    BlackBoxManager::instance()->BattleEnter();
    StartMyShipBattleEnterAnimation();
}

void GameManager::StartMyShipBattleEnterAnimation() {
    RTLOG::CLOGN("A revenge begins.");
    StartRoutine(&GameManager::CoroutineMyShipBattleEnterAnimation);
}

Routine GameManager::CoroutineMyShipBattleEnterAnimation() {
    const Shared<SectorObject> enemy = SM()->selectSectorObj;  // Closing the logbook may clear the selection.
    LeavePanel();
    co_await FixedStep{};
    // Restored after the step, so that the battle starts with the enemy even if leaving the panel
    // cleared it.
    SM()->selectSectorObj = enemy;
    EnterBattle();
}

void GameManager::ReceivedReqNpc(ReqNPCOutput& reply) {
    if (!TargetIsWanted(*uiSector)) return;
    const Shared<SectorObject>& ship = SM()->selectSectorObj;
    if (ship && ship->object_type == OBJ_event && ship->npc_type == kChristmasShipType)
        PM()->enemy_id_painting = kChristmasPaint;
    uiSector->ShowNPC(reply);
}

void GameManager::ReceivedReqMonster(ReqMonsterOutput& reply) {
    if (TargetIsWanted(*uiSector)) uiSector->ShowMonster(reply);
}

void GameManager::ReceivedReqPvp(ReqPvPOutput& reply) {
    if (!TargetIsWanted(*uiSector)) return;
    // Stored after the check, so a dropped reply leaves these values untouched.
    PM()->enemy_id_painting = reply.id_painting;
    PM()->enemy_is_influencer = reply.is_influencer;
    uiSector->ShowPvp(reply);
}

void GameManager::ReceivedReqColony(ReqColonyOutput& reply) {
    if (TargetIsWanted(*uiSector)) uiSector->ShowColony(reply);
}

void GameManager::ReceivedReqPvpDummy(ReqPvPDummyOutput& reply) {
    if (TargetIsWanted(*uiSector)) uiSector->ShowPvpDummy(reply);
}

// Needs no selected icon, unlike the replies about targets.
void GameManager::ReceivedReqUniverse(ReqUniverseOutput& reply) { uiUniverse->SetUniverseInfo(reply); }

// The reply's content isn't read; its arrival alone lets the logbook add the comment.
void GameManager::ReceivedDoBattleComment(BaseOutput&) { uiLogBook->AddBattleLogComment(); }
