/*
 * Turns a finished battle into lasting changes. Report reads the flags of the battle and its
 * target on the map and passes them on to the mission and story managers. WearParts rewrites the
 * durability in the records of the player's own ship and leaves the values before and after in the
 * controllers, where the battle statistics sum them. StoreSpoils tells the missions of the gains
 * first, then adds them to the stocks as far as the command centre has room.
 */
#include "battle/BattleOutcome.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "engine/basics/Numbers.h"
#include "map/SectorManager.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/Rules.h"
#include "shared/SectorObject.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"

namespace {

void ReportWinToMissions(const BattleManager& battle, bool eventShip) {
    constexpr int kAnySector = 0;
    BlackBoxManager& missions = *BlackBoxManager::instance();
    // At most one branch runs. A win over an NPC is reported twice, once for its own kind and once
    // for the missions that leave one kind out; an event ship does not count as an NPC.
    if (battle.battleType == BattleKind::kNpc && !eventShip) {
        missions.NPCBattleWin(battle.objectSubType1, kAnySector, battle.objectSubType2);
        missions.AllNpcExceptOneBattleWin(battle.objectSubType1, kAnySector, battle.objectSubType2);
    } else if (battle.battleType == BattleKind::kMonster) {
        missions.MonsterBattleWin(kAnySector, battle.objectSubType2);
    } else if (battle.IsAgainstPlayer()) {
        const Shared<Parts> centre = PartsManager::instance()->enemyShip->GetCCparts();
        missions.PvPBattleWin(centre ? centre->level : 0);
    } else if (battle.IsColonyBattle()) {
        missions.ColonyBattleWin(battle.objectSubType1);
    }
}

// Returns what found no room.
int64_t AddToStore(int64_t& stock, int64_t amount, int64_t limit) {
    // The stock is changed in place. If 100 of 300 fit, it grows by 100 and the caller gets 200
    // back.
    const int64_t stored = Rules::Stored(stock, amount, limit);
    stock += stored;
    return amount - stored;
}

}  // namespace

void BattleOutcome::Report(const BattleManager& battle) {
    const Shared<SectorObject> target = SectorManager::instance()->battleObject;
    const bool eventShip = target && target->object_type == OBJ_event;
    // Missions hear of wins only, and neither of test battles nor while tutoIdx differs from -1.
    // The story below is told of losses too.
    if (battle.bWin && !battle.bTestBattle && PublicVar::tutoIdx == -1) ReportWinToMissions(battle, eventShip);

    EventManager& story = *EventManager::instance();
    if (!eventShip) story.CBattleResult(battle.bWin, battle.battleType, battle.objectSubType1, battle.idNamed);
    if (!battle.bWin)
        story.CBattleResultLose(battle.battleType, !PartsManager::instance()->enemyShip->listInterceptor.empty());
}

void BattleOutcome::WearParts() {
    for (PartsController& part : PartsManager::instance()->myShip->AllParts()) {
        Parts& record = *part.dataParts;
        const int before = record.durability;
        // Only completed parts wear. Legend parts return to 100 whatever they lost; for others the
        // loss is read from the hit points, which must still be those at the end of the battle.
        if (record.is_complete == 1)
            record.durability =
                part.IsLegend() ? 100 : Rules::Worn(before, part.GetLostPercent(), part.fticksiliconcarbidepad);
        part.preDura = static_cast<float>(before);
        part.nowDura = static_cast<float>(record.durability);
        // A part that went from 80 to 65 shows 15. A legend part that rose from 90 to 100 shows 0,
        // not -10.
        part.damPerDura = std::max(0, before - record.durability);
    }
}

BattleOutcome::NoRoom BattleOutcome::StoreSpoils(const ResultPvpOutput& spoils) {
    // Missions count gains without the bonus, while the stocks below receive all of it: 500 iron
    // with a bonus of 100 counts as 400.
    for (const auto& [type, amount] : {std::pair(EResType::core, spoils.add_core_num),
                                       {EResType::iron, spoils.add_iron_num - spoils.add_bonus_iron_num},
                                       {EResType::food, spoils.add_food_num - spoils.add_bonus_food_num}}) {
        if (amount < 1) continue;
        const int number = CutTo<int>(static_cast<double>(amount));
        BlackBoxManager::instance()->GetRes(static_cast<int>(type), number);
        BlackBoxManager::instance()->GetResAcc(static_cast<int>(type), number);
    }
    const Shared<NxBasic> stocks = WWWServer::instance()->nx_basic;
    // Without stocks nothing is stored, yet the missions have already heard of the gains, and no
    // overflow is returned.
    if (!stocks) return {};
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    stocks->core_num += spoils.add_core_num;
    // Food comes before iron, in the order of the fields of NoRoom. Cores were added above without
    // a limit.
    return {AddToStore(stocks->food_num, spoils.add_food_num, centre ? centre->max_food_num : INT64_MAX),
            AddToStore(stocks->iron_num, spoils.add_iron_num, centre ? centre->max_iron_num : INT64_MAX)};
}
