// A battle against a player is saved as a defeat before it begins, so that nobody escapes one by quitting. The real
// result replaces it.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "map/SectorManager.h"
#include "shared/SectorObject.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "weapons/craft/InterceptorController.h"
#include "weapons/skills/SkillManager.h"

namespace {

constexpr int kSavedRevengeType = 300;

// The first value of a key holds.
void AddDictionary(JsonObject& fields, const std::string& key, const JsonObject::Value& value) {
    if (!fields.Find(key)) fields.Add(key, value);
}

// `side` is "you_" for the enemy.
void SaveBrokenParts(JsonObject& fields, const std::string& side, const ShipData& ship, bool withLegendParts) {
    int count = 0;
    ship.ForEachPart([&](const PartsController& part) {
        if (part.dataParts->is_complete != 1 || part.hp >= part.generalLutParts->hp) return;
        if (part.IsLegend() && !withLegendParts) return;
        AddDictionary(fields, Concat(side, "id_parts_broken_", count), part.dataParts->id_parts);
        AddDictionary(fields, Concat(side, "parts_broken_per_", count), std::ceil(part.GetLostPercent()));
        ++count;
    });
    AddDictionary(fields, side + "parts_borken_num", count);
}

void SaveLostCraftIds(JsonObject& fields, const std::string& side, const ShipData& ship) {
    int count = 0;
    for (const Ref<InterceptorController>& craft : ship.listInterceptor)
        if (craft && craft->IsLost()) AddDictionary(fields, Concat(side, "id_itct_broken_", count++), craft->idObject);
    AddDictionary(fields, side + "itct_borken_num", count);
}

void SaveLostCraftByKind(JsonObject& fields, const ShipData& ship) {
    for (int kind = 1; kind <= 3; ++kind) {
        const auto lost = [kind](const Ref<InterceptorController>& craft) {
            return craft && craft->IsLost() && static_cast<int>(craft->kind) == kind;
        };
        AddDictionary(fields, Concat("itct_num_", 400 + kind), std::ranges::count_if(ship.listInterceptor, lost));
    }
}

void SaveUsedSkills(JsonObject& fields, const List<Shared<Skill>>& skills) {
    int count = 0;
    for (const Shared<Skill>& skill : skills) {
        if (skill->useNum <= 0 || !skill->pc) continue;
        AddDictionary(fields, Concat("used_skill_parts_", count), skill->pc->dataParts->id_parts);
        AddDictionary(fields, Concat("used_skill_usenum_", count), skill->useNum);
        ++count;
    }
    AddDictionary(fields, "used_skill_num", count);
}

void SaveTotals(JsonObject& fields, const ShipData& ship) {
    fields.Add("hp", ship.maxhp).Add("sp", ship.maxsp).Add("dps", ship.maxdps);
}

void SavePlace(JsonObject& fields, const Shared<SectorObject>& object) {
    fields.Add("id_sector", SectorManager::instance()->mySectorID);
    fields.Add("id_sector_object", object ? object->id_sector_object : 0);
}

}  // namespace

void BattleManager::SaveBattleData() {
    if (!IsAgainstPlayer()) return;
    const Ref<PublicFunc> game = PublicFunc::instance();
    const Ref<SectorManager> sector = SectorManager::instance();
    const ShipData &mine = *PartsManager::instance()->myShip, &enemy = *PartsManager::instance()->enemyShip;
    const Shared<SectorObject> target = sector->selectSectorObj;
    const bool dummy = battleType == BattleKind::kDummy, revenge = !dummy && game->revenge_id >= 1;

    JsonObject fields{{"app_version", PublicVar::APP_VERSION},
                      {"app_os", PublicVar::APP_OS},
                      {"is_win", 0},
                      {dummy ? "id_ai_user" : "you_id_user", target ? target->id_object : 0},
                      {"id_pvp_start", idPvpStart}};
    if (revenge) fields.Add("id_revenge", game->revenge_id);
    SaveBrokenParts(fields, "", mine, !revenge);
    if (dummy) {
        SaveLostCraftIds(fields, "", mine);
    } else {
        SaveLostCraftByKind(fields, mine);
        SaveBrokenParts(fields, "you_", enemy, true);
        SaveLostCraftIds(fields, "you_", enemy);
    }
    SaveUsedSkills(fields, skillManager->listMySkill);
    if (revenge) SavePlace(fields, target);
    if (!dummy) SaveTotals(fields, mine);
    if (!dummy && !revenge) SavePlace(fields, sector->battleObject);
    game->SaveBattleResult(revenge ? kSavedRevengeType : battleType, fields);
}
