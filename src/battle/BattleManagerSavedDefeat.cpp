// A battle against a player is saved as a defeat before it begins, so that nobody escapes one by quitting. The real
// result replaces it.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "map/SectorManager.h"
#include "requests/BattleLosses.h"
#include "shared/SectorObject.h"
#include "ship/PartsManager.h"
#include "weapons/skills/SkillManager.h"

namespace {

// Skills without a use or without a part are skipped, and count rises only with a written pair, so
// the suffixes run from 0 without gaps. Uses of 2, 0 and 1 give the suffixes 0 and 1 and a
// used_skill_num of 2.
void AddUsedSkills(JsonObject& fields, const List<Shared<Skill>>& skills) {
    int count = 0;
    for (const Shared<Skill>& skill : skills) {
        if (skill->useNum <= 0 || !skill->pc) continue;
        fields.Add(Concat("used_skill_parts_", count), skill->pc->dataParts->id_parts);
        fields.Add(Concat("used_skill_usenum_", count), skill->useNum);
        ++count;
    }
    fields.Add("used_skill_num", count);
}

void AddPlace(JsonObject& fields, const Shared<SectorObject>& object) {
    fields.Add("id_sector", SectorManager::instance()->mySectorID);
    // The object may be missing; the field is still sent then, with 0 as its id.
    fields.Add("id_sector_object", object ? object->id_sector_object : 0);
}

}  // namespace

void BattleManager::SaveBattleData() {
    if (!IsAgainstPlayer()) return;
    const Ref<PublicFunc> player = PublicFunc::instance();
    const Ref<SectorManager> sector = SectorManager::instance();
    const ShipData &mine = *PartsManager::instance()->myShip, &enemy = *PartsManager::instance()->enemyShip;
    const Shared<SectorObject> target = sector->selectSectorObj;
    // A dummy battle rules out revenge, even if a revenge_id is still set, so the branches below
    // can't mix the two.
    const bool dummy = battleType == BattleKind::kDummy, revenge = !dummy && player->revenge_id >= 1;

    // An is_win of 0 is what makes this record a defeat.
    JsonObject fields{{"app_version", PublicVar::APP_VERSION},
                      {"app_os", PublicVar::APP_OS},
                      {"is_win", 0},
                      {dummy ? "id_ai_user" : "you_id_user", target ? target->id_object : 0},
                      {"id_pvp_start", idPvpStart}};
    if (revenge) fields.Add("id_revenge", player->revenge_id);
    BattleLosses::AsFarAsPossible([&] {
        BattleLosses::AddParts(fields, mine.listParts, false);
        if (dummy) {
            BattleLosses::AddCraftIds(fields, "", mine.listInterceptor);
        } else {
            BattleLosses::AddCraft(fields, mine.listInterceptor, false);
            BattleLosses::AddOpponent(fields, enemy.listParts, enemy.listInterceptor, false);
        }
        AddUsedSkills(fields, skillManager->listMySkill);
    });
    // A revenge takes its place from the selected object, an ordinary battle from battleObject
    // further down, and a dummy battle adds none, so the place is added at most once.
    if (revenge) AddPlace(fields, target);
    if (!dummy) BattleLosses::AddShipTotals(fields);
    if (!dummy && !revenge) AddPlace(fields, sector->battleObject);
    // Revenge is saved under a kind of its own instead of battleType.
    player->SaveBattleResult(revenge ? BattleKind::kKeptRevenge : battleType, fields);
}
