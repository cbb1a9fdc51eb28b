// What a raid's boss has left, with its strengths and its equipment counted in.
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "shared/PartKinds.h"
#include "ship/FittedEquipment.h"
#include "ship/PartsManager.h"
#include "social/raid/UIWormhole.h"

namespace {

constexpr float kBossSupplyRange = PublicVar::fPowerSuplyRange + 2;

struct BossSupply {
    Shared<Parts> powerPart;
    float damage = 0;
};

// The last power system that carries a boost counts.
BossSupply SupplyOfBoss(const List<Shared<Parts>>& parts) {
    // Stays without a power part if no boost is found. A boost of 150 is kept as a share of 0.15.
    BossSupply supply;
    for (const Shared<Parts>& part : parts)
        if (part->kind_parts == POWER_system)
            ForEachFitted(*part, ePower_supply, [&](float value) { supply = {part, value * 0.001f}; });
    return supply;
}

// Both shares apply to the bare hull and are added, not multiplied. A hull of 1000 with plates of
// value 25, a fitted share of 0.1 and a buff of 0.2 gives 1000 + 2 + 300 = 1302.
int FullHullOfBossPart(const Parts& part, const GeneralLUTParts& row, float buff) {
    int plates = 0;
    ForEachFitted(part, eSteel_bulletproof_pad_ver_2, [&](float value) { plates += FloorToInt(value * 0.1f); });
    return row.hp + plates +
           RoundToInt((FittedShare(part, eSteel_bulletproof_pad_ver_1) + buff) * static_cast<float>(row.hp));
}

int FirepowerOfBossPart(const Parts& part, const GeneralLUTParts& row, const BossSupply& supply, float buff) {
    // The null test has to stand first, since the range test dereferences the power part.
    const bool supplied = supply.powerPart && IsSupplied(*supply.powerPart, part, kBossSupplyRange);
    return FittedFirepower(part, row, supplied ? supply.damage : 0, buff);
}

}  // namespace

void UIWormhole::CalStat(const List<Shared<Parts>>& parts) {
    // Every fetch of the boss runs this again, so the sums must start from 0.
    nhp = nsp = ndp = nhpmax = nspmax = ndpmax = 0;
    const PartsManager& ships = *PM();
    const BossSupply supply = SupplyOfBoss(parts);
    for (const Shared<Parts>& part : parts) {
        const Shared<GeneralLUTParts> row = WWWS()->GetGeneralParts(part->kind_parts, part->level);
        if (!row) continue;
        if (row->shield_point > 0) {
            // A shield of 1000 with a buff of 0.25 holds 1250; after 300 of damage 950 are left.
            part->sp_max = row->shield_point + FloorToInt(ships.fEmRaidBuffSP * static_cast<float>(row->shield_point));
            part->sp = part->sp_max - part->sp_damaged;
            nspmax += part->sp_max;
            // Floored at 0, so that one overdrawn shield takes nothing from the others' total.
            nsp += std::max(part->sp, 0);
        }
        part->hp_max = FullHullOfBossPart(*part, *row, ships.fEmRaidBuffHP);
        part->hp = std::max(part->hp_max - part->damaged, 0);
        nhpmax += part->hp_max;
        nhp += part->hp;
        if (row->missile_kind == 0) continue;
        const int firepower = FirepowerOfBossPart(*part, *row, supply, ships.fEmRaidBuffDPS);
        ndpmax += firepower;
        // A destroyed part counts towards the full firepower but not towards what is left.
        if (part->hp >= 1) ndp += firepower;
    }
}
