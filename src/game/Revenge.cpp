/*
 * Hands the target's paint, influencer mark and parts to PartsManager, then leaves it to the
 * fitness check whether the attack starts.
 */
#include "game/Revenge.h"

#include "game/GameManager.h"
#include "shared/replies/BattleReplies.h"
#include "ship/Fitness.h"
#include "ship/PartsManager.h"

void TakeRevengeOn(const ReqPvPOutput& target, int id_you_user, const std::string& unarmedText) {
    // Without parts nothing is stored and no attack begins.
    if (target.arr_parts.Absent()) return;
    PartsManager& ships = *PartsManager::instance();
    ships.enemy_id_painting = target.id_painting;
    ships.enemy_is_influencer = target.is_influencer;
    ships.arrBattleEnemyTempParts = target.arr_parts;

    CheckFitnessForRevenge(unarmedText, [id_you_user] { GameManager::instance()->RealAttack(id_you_user); });
}
