#include "game/Revenge.h"

#include "battle/parts/PartsController.h"
#include "game/GameManager.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"

void TakeRevengeOn(const ReqPvPOutput& target, int id_you_user, const std::string& unarmedText) {
    if (target.arr_parts.Absent()) return;
    PartsManager& ships = *PartsManager::instance();
    ships.enemy_id_painting = target.id_painting;
    ships.enemy_is_influencer = target.is_influencer;
    ships.arrBattleEnemyTempParts = target.arr_parts;

    bool broken = false, armed = false;
    for (const Ref<PartsController>& part : ships.myShip->listParts) {
        const bool ready = part->eState == EPartsState::none || part->eState == EPartsState::stay ||
                           part->eState == EPartsState::broken;
        if (part->dataParts->durability < 1) broken = true;
        else armed |= ready && part->parts_type == EPartsType::attack;
    }
    const auto attack = [id_you_user] { GameManager::instance()->RealAttack(id_you_user); };
    if (!armed) PopupManager::instance()->OpenBasePopup(unarmedText);
    else if (broken)
        PopupManager::instance()->OpenBaseSelectPopup(Localized("STRKEY#ASKATTACKWHYBROKENPARTS"), attack, {});
    else attack();
}
