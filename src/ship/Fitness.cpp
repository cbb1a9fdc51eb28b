/*
 * Stands between the player's wish to attack and the attack itself. The two refusals answer at
 * once, while the other checks take the attack as an action and either run it, hand it to a popup
 * or drop it. The state of the ship is gathered in one pass over its parts and then judged in a
 * fixed order, which attack and revenge share.
 */
#include "ship/Fitness.h"

#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"

namespace {

struct Fitness {
    bool armed = false;       // a weapon is whole and nobody works on it
    bool broken = false;      // some part has no durability left
    bool overloaded = false;  // the parts draw more power than the command centre gives
};

// A part in the broken state still counts while it has durability left. States that aren't listed
// here rule it out.
bool CanFight(const PartsController& part) {
    const EPartsState state = part.eState;
    return part.dataParts->durability >= 1 && part.parts_type == EPartsType::attack &&
           (state == EPartsState::none || state == EPartsState::stay || state == EPartsState::broken);
}

Fitness FitnessOf(const ShipData& ship) {
    Fitness fitness;
    int population = 0, mostPopulation = 0;
    for (const PartsController& part : ship.AllParts()) {
        fitness.broken |= part.dataParts->durability < 1;
        fitness.armed |= CanFight(part);
        // Durability and weapons are judged before this, so a part without such a record is left
        // out of the power sum only.
        if (!part.generalLutParts) continue;
        population += part.generalLutParts->population_parts;
        if (part.kind_parts == Comandcenter) mostPopulation = part.generalLutParts->max_population_parts;
    }
    // Drawing exactly what the centre gives is allowed. Without a centre the limit is 0, and any
    // draw is too much.
    fitness.overloaded = population > mostPopulation;
    return fitness;
}

// Only the first finding that applies is shown: unarmed before broken before overloaded.
void Check(const Fitness& ship, const std::string& unarmedText, const Action& attack) {
    PopupManager& popups = *PopupManager::instance();
    if (!ship.armed) popups.OpenBasePopup(unarmedText);
    else if (ship.broken) popups.OpenBaseSelectPopup(Localized("STRKEY#ASKATTACKWHYBROKENPARTS"), attack, {});
    else if (ship.overloaded) popups.OpenBasePopup(Localized("STRKEY#OVERPOWERPARTS"));
    else attack();
}

}  // namespace

bool RefuseAttackWithoutPower() {
    if (PartsManager::instance()->CheckEnterSector() == 0) return false;
    if (PublicVar::nBattleObjectid != 0) PopupManager::instance()->OpenEffectLoadingPopup(false, true, 0);
    PopupManager::instance()->OpenBasePopup(Localized("STRKEY#ERR#MORE#POWER"));
    return true;
}

bool RefuseAttackDuringRepairs() {
    if (PartsManager::instance()->listRepair.empty()) return false;
    PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#ERR#NEEDPARTSREPAIRCOMPLETE"), false);
    return true;
}

void AskIfInventoryIsFull(Action goOn) {
    // With 50 places, 49 items go on at once and 50 bring the question.
    if (PublicFunc::instance()->GetMyInvenItemCount() < WWWServer::instance()->nx_basic->inven_num) return goOn();
    PopupManager::instance()->OpenBaseSelectPopup(Localized("STRKEY#CANTOPTAINITEMWHYINVENTORYFUUL"), goOn, {});
}

void CheckFitnessToAttack(Action attack) {
    Check(FitnessOf(*PartsManager::instance()->myShip), Localized("STRKEY#NOEXIST#ATTACK#PARTS"), attack);
}

void CheckFitnessForRevenge(const std::string& unarmedText, Action attack) {
    Fitness ship = FitnessOf(*PartsManager::instance()->myShip);
    ship.overloaded = false;
    Check(ship, unarmedText, attack);
}
