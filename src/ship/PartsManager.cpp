#include "ship/PartsManager.h"

#include "base/construction/Repairs.h"

template struct Registered<PartsManager>;

void PartsManager::BeginHomeScreen() {
    bCargoMode = bEquipMode = bPaintShowmode = bEditLayoutMode = bEditLayoutModeAllSelectt = false;
    tempShopLut = nullptr;
    SetLegendShip({}, 0);
    ResetRaidBuff();
    // None of them may end before the server's list has come: all parts would count as whole.
    Repairs::TakeList({});
}

void PartsManager::SetGuildEnemyInfo(int id_guild, int guild_emblem, int emblem_color, const std::string& guild_name) {
    emeny_id_guild = id_guild;
    emeny_guild_emblem = guild_emblem;
    emeny_emblem_color = emblem_color;
    emeny_guild_name = guild_name;
}

void PartsManager::ResetRaidBuff() {
    fEnemyShipScale = fMyShipScale = 1;
    fEmRaidRegiPhysical = fEmRaidRegiEnergy = fEmRaidRegiMulti = fEmRaidRegiSingle = fEmRaidRegiDamage = 0;
    fEmRaidBuffHP = fEmRaidBuffSP = fEmRaidBuffDPS = 0;
}
