/*
 * Sets up a ship's cell grid, adds up the figures its gauges show and tells whether anything of it
 * can still fight. The figures for parts go through Sum, which is given one function that picks
 * the parts and one that says what each is worth; a current value and its maximum differ mainly in
 * the first. The sums are worked out anew on each call from AllParts, which skips references whose
 * part is gone. The command center's record, by contrast, is kept once it has been found.
 */
#include "ship/ShipData.h"

#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "resources/ResManager.h"
#include "shared/tables/GeneralLUTParts.h"
#include "shared/tables/ItemRecords.h"
#include "ship/AddedFirepower.h"
#include "ship/PartsMoveAndReOder.h"
#include "weapons/craft/InterceptorController.h"

using enum EPartsState;

namespace {

bool IsOneOf(const PartsController& part, std::initializer_list<EPartsState> states) {
    return std::ranges::find(states, part.eState) != states.end();
}

// Two sums at this limit make 2,000,000,000, which still fits a 32-bit int (at most
// 2,147,483,647).
constexpr int64_t kLargestSum = 1'000'000'000;  // Gauges add two such sums.

// Adds up what `value` says of those that `counts` lets through.
template <class Counts, class Value>
int Sum(auto parts, Counts counts, Value value) {
    // Adds in 64 bits, so that a long list of large values can't overflow before the clamp.
    int64_t sum = 0;
    for (const PartsController& part : parts)
        if (counts(part)) sum += value(part);
    return static_cast<int>(Clamp(sum, -kLargestSum, kLargestSum));
}

constexpr auto kAll = [](const auto&) { return true; };

bool IsOutOfAction(const PartsController& part) { return IsOneOf(part, {destroyed, repairing, repairingqueue}); }
bool IsUnderWork(const PartsController& part) { return IsOneOf(part, {upgrading, building}); }

// With ready set, wrecks, parts in repair and building sites are left out; without it each part of
// that type counts, which gives the maximum.
auto Shields(EShieldType type, bool ready) {
    return [=](const PartsController& part) {
        return part.shield_type == type && !(ready && (IsOutOfAction(part) || IsUnderWork(part)));
    };
}
constexpr auto kDps = [](const PartsController& part) { return AddedFirepower(part); };
constexpr auto kFullSp = [](const PartsController& part) { return part.GetSP(); };

}  // namespace

// With a width of 40 this is column 20, the first one to the right of the ship's own place.
GridCell BatchGrid::Middle() const {
    return {RoundToInt(static_cast<float>(width) * 0.5f), RoundToInt(static_cast<float>(height) * 0.5f)};
}

// A part's place is its centre, so half its size, rounded down, leads to the lowest cell. With 20
// as the middle, a part 3 wide at x 0.5 starts at 20 + 0 - 1 = 19 and fills 19 to 21. Fractions go
// down in x but up in y, so 3 high at y 0.5 starts at 20 + 1 - 1 = 20.
GridCell BatchGrid::LowestOf(const PartsController& part) const {
    Vec2 place = part.object->LocalPosition();
    if (PublicFunc::instance()->IsBattleIng())  // where ships sway
        place = Vec2(part.fFirstposx, part.fFirstposy) + Vec2(part.fFirstDiffposx, part.fFirstDiffposy);
    const GridCell middle = Middle();
    return {middle.x + FloorToInt(place.x) - part.partsSizeX / 2, middle.y + CeilToInt(place.y) - part.partsSizeY / 2};
}

ShipData::ShipData() { InitGrid(0, 0); }

// The new grid is all free cells, so earlier placements are forgotten. x and y set only the ship's
// centre and don't shift the cells.
void ShipData::InitGrid(int x, int y) {
    v3ShipCenterPos = Vec3(x, y, 0);
    arrBatchPartsGrid = BatchGrid(PublicVar::gridWidth, PublicVar::gridHeight);
}

// With battle set a part gives the hit points it has left, otherwise its full ones. Negative
// values count as 0, so a part hit too hard takes nothing from the others.
int ShipData::GetPartsHp(bool battle) {
    return Sum(
        AllParts(), [](const PartsController& part) { return !IsOutOfAction(part) && !IsUnderWork(part); },
        [battle](const PartsController& part) { return std::max(0, battle ? part.hp : part.GetHP()); });
}
// Wrecks and building sites count too, so the maximum holds while parts are being lost.
int ShipData::GetPartsMaxHp() {
    return Sum(AllParts(), kAll, [](const PartsController& part) { return part.GetHP(); });
}
// Parts that are ready count with their full shield here; what damage has left of it goes into
// totalAllTypeSp and totalSectionSp in SetShield.
int ShipData::GetPartsAllTypeSp() { return Sum(AllParts(), Shields(EShieldType::All, true), kFullSp); }
int ShipData::GetPartsSectionSp() { return Sum(AllParts(), Shields(EShieldType::section, true), kFullSp); }
int ShipData::GetPartsMaxAllTypeSp() { return Sum(AllParts(), Shields(EShieldType::All, false), kFullSp); }
int ShipData::GetPartsMaxSectionSp() { return Sum(AllParts(), Shields(EShieldType::section, false), kFullSp); }

int ShipData::GetPartsDps() {
    const bool battle = PublicFunc::instance()->IsBattleIng();
    return Sum(
        AllParts(),
        [battle](const PartsController& part) {
            // Power matters only in battle; at home an unconnected weapon still counts.
            return !IsOutOfAction(part) && !IsUnderWork(part) && (!battle || part.GetConnectPower());
        },
        kDps);
}
int ShipData::GetPartsMaxDps() { return Sum(AllParts(), kAll, kDps); }

// Wrecks and building sites take up population as well. Without a command center max is 0.
void ShipData::GetPopuration(int& now, int& max) {
    now = Sum(AllParts(), kAll, [](const PartsController& part) { return part.generalLutParts->population_parts; });
    max = Sum(
        AllParts(), [](const PartsController& part) { return part.kind_parts == Comandcenter; },
        [](const PartsController& part) { return part.generalLutParts->max_population_parts; });
}

// A ship without parts counts as broken, since all_of holds for an empty list.
bool ShipData::GetBrokenAllParts() {
    constexpr KindRange kAreNoShip[] = {kColonies, kMonsterDecorations};
    return std::ranges::all_of(AllParts(), [&](const PartsController& part) {
        return part.eState == destroyed || IsUnderWork(part) || !part.bConnectPowerWhenBattle ||
               AnyHas(kAreNoShip, part.kind_parts);
    });
}

bool ShipData::GetBrokenAllItct() {
    return std::ranges::all_of(listInterceptor, [](const Ref<InterceptorController>& craft) {
        return !craft || craft->bEquip || craft->eItctState == EItctState::destroyed;
    });
}

void ShipData::RemoveAllItct() {
    // The list itself isn't cleared; its readers test each reference before they use it.
    for (const auto& craft : listInterceptor)
        if (craft) craft->object->Destroy();
}

// The list is searched only until a command center turns up. Later calls return the kept record,
// even if the parts have changed since.
Shared<Parts> ShipData::GetCCparts() {
    if (commandcenterData) return commandcenterData;
    for (PartsController& part : AllParts())
        if (part.kind_parts == Comandcenter) return commandcenterData = part.dataParts;
    return {};
}

void ShipData::ChangePainting(int id_painting) {
    for (PartsController& part : AllParts()) part.m_partsmoveandreoder->ChangePainting(id_painting, 0);
}
