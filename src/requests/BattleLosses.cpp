/*
 * Counts what a battle damaged or destroyed and writes it as numbered fields into a JsonObject;
 * nothing is sent from here. Parts are numbered from 0 and followed by their count, while craft
 * are summed up in ByKind, one place for each kind. CountLostCraft serves the methods for the
 * player's and the opponent's craft; the garrison and the colony's craft are counted in loops of
 * their own.
 */
#include "requests/BattleLosses.h"

#include "battle/parts/PartsController.h"
#include "engine/basics/Numbers.h"
#include "shared/CraftFields.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "weapons/craft/InterceptorController.h"

namespace {

using ByKind = std::array<int, kBuiltCraft.size()>;

// The place of a craft's kind in ByKind, or none.
std::optional<size_t> Place(int kind) {
    if (!IsBuiltCraft(kind)) return {};
    // Kind 3 gets place 2, which AddByKind writes with the number 403.
    return static_cast<size_t>(kind - 1);
}

// Kinds without a loss are written too, as 0.
void AddByKind(JsonObject& fields, const std::string& name, const ByKind& numbers) {
    for (size_t i = 0; i < numbers.size(); ++i) fields.Add(Concat(name, 401 + i), numbers[i]);
}

struct LostCraft {
    List<int> ids;
    ByKind counts{}, levels{};  // The level is that of the last craft lost.
};

LostCraft CountLostCraft(const BattleLosses::Fleet& fleet) {
    LostCraft lost;
    for (const Ref<InterceptorController>& craft : fleet) {
        if (!craft || !craft->IsLost()) continue;
        const std::optional<size_t> place = Place(static_cast<int>(craft->kind));
        // A craft without a place is left out everywhere, also from the ids.
        if (!place) continue;
        lost.ids.push_back(craft->idObject);
        ++lost.counts[*place];
        lost.levels[*place] = craft->lutItct->level;
    }
    return lost;
}

bool IsDamaged(const PartsController& part) { return part.hp < part.generalLutParts->hp; }

void CalcurateBrokenPer(JsonObject& fields, const PartsController& part, int idx) {
    // Rounding down can give 0: a part that lost 0.4 percent is still listed and counted.
    fields.Add(Concat("id_parts_broken_", idx), part.dataParts->id_parts);
    fields.Add(Concat("parts_broken_per_", idx), FloorToInt(part.GetLostPercent()));
}

}  // namespace

void BattleLosses::AddParts(JsonObject& fields, const PartsList& parts, bool alsoWhole) {
    int count = 0;
    for (const Ref<PartsController>& part : parts) {
        if (part->dataParts->is_complete != 1 || part->IsLegend() || (!alsoWhole && !IsDamaged(*part))) continue;
        // The number grows only for parts that are told, so there are no gaps: if the first and
        // third of three are damaged, they become 0 and 1, and the count is 2.
        CalcurateBrokenPer(fields, *part, count++);
    }
    // The spelling belongs to the field's name, here and in the other counts; a corrected one
    // would be a different field.
    fields.Add("parts_borken_num", count);
}

void BattleLosses::AddCraft(JsonObject& fields, const Fleet& fleet, bool levels) {
    const LostCraft lost = CountLostCraft(fleet);
    AddByKind(fields, "itct_num_", lost.counts);
    if (levels) AddByKind(fields, "itct_level_", lost.levels);
}

// The side is put before each name: "you_" gives you_id_itct_broken_0 and you_itct_borken_num, an
// empty one the player's own fields.
void BattleLosses::AddCraftIds(JsonObject& fields, const std::string& side, const Fleet& fleet) {
    const List<int> lost = CountLostCraft(fleet).ids;
    for (int i = 0; i < lost.Count(); ++i) fields.Add(Concat(side, "id_itct_broken_", i), lost[i]);
    fields.Add(side + "itct_borken_num", lost.Count());
}

// Differs from AddParts in that legend parts are told as well and whole ones never. 12.1 percent
// becomes 13 here, but 12 there.
void BattleLosses::AddOpponent(JsonObject& fields, const PartsList& parts, const Fleet& fleet, bool levels) {
    int count = 0;
    for (const Ref<PartsController>& part : parts) {
        if (part->dataParts->is_complete != 1 || !IsDamaged(*part)) continue;
        fields.Add(Concat("you_id_parts_broken_", count), part->dataParts->id_parts);
        fields.Add(Concat("you_parts_broken_per_", count), std::ceil(part->GetLostPercent()));
        ++count;
    }
    fields.Add("you_parts_borken_num", count);
    AddCraftIds(fields, "you_", fleet);
    if (levels) AddByKind(fields, "op_itct_level_", CountLostCraft(fleet).levels);
}

// With three craft of a kind and one of them lost, the fields say 1 lost and 2 alive; after giving
// up, 1 and 0. The level is that of the last craft of its kind in the fleet, whether lost or not.
void BattleLosses::AddGarrison(JsonObject& fields, const Fleet& fleet, bool bGiveup) {
    ByKind lost{}, alive{}, levels{};
    for (const Ref<InterceptorController>& craft : fleet) {
        const std::optional<size_t> place = Place(static_cast<int>(craft->kind));
        if (!place) continue;
        if (craft->IsLost()) ++lost[*place];
        else if (!bGiveup) ++alive[*place];
        levels[*place] = craft->lutItct->level;
    }
    AddByKind(fields, "itct_num_", lost);
    AddByKind(fields, "itct_live_num_", alive);
    AddByKind(fields, "itct_level_", levels);
}

void BattleLosses::AddColonysCraft(JsonObject& fields, const Fleet& fleet) {
    ByKind lost{}, levels{};
    for (const Ref<InterceptorController>& craft : fleet) {
        // The kind comes from the craft's table record here, not from the craft itself as in the
        // other counts.
        const std::optional<size_t> place = Place(craft->lutItct->kind_itct);
        if (!place || !craft->IsLost()) continue;
        ++lost[*place];
        levels[*place] = craft->lutItct->level;
    }
    AddByKind(fields, "op_itct_num_", lost);
    AddByKind(fields, "op_itct_level_", levels);
}

void BattleLosses::AddShipTotals(JsonObject& fields) {
    const ShipData& ship = *PartsManager::instance()->myShip;
    fields.Add("hp", ship.maxhp).Add("sp", ship.maxsp).Add("dps", ship.maxdps);
}

// What was written before the exception stays in the fields, but the rest of this call is skipped.
// Groups of fields that shouldn't drag each other down need a call each.
void BattleLosses::AsFarAsPossible(const std::function<void()>& count) {
    try {
        count();
    } catch (const std::exception& fault) {
        Log::Error("The battle's losses are incomplete: ", fault.what());
    }
}
