// Power runs from part to part wherever they touch: at home from the command centre, in battle from several sources,
// and wrecks no longer pass it on.
#include <set>

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/storage/Preferences.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/UITouchPop.h"

namespace {

// Kinds from which power starts in battle. At home CheckPartsPower starts from the command centre
// alone, so a POWER_system part gives nothing there.
constexpr KindRange kSources[] = {kCommandCentres, {POWER_system, POWER_system}, kColonies};
constexpr KindRange kMonsters[] = {kMonsterHeads, kMonsterDecorations, kMonsterWeapons, {100001, 100003}};

constexpr int kPowerOffDialogue = 60, kPowerOffGoal = 63;
// The key carries the player's id, so two accounts on one device each get the explanation. A key
// never written reads as 1, which means not yet shown.
std::string PowerOffKey() { return Concat("PRE_PARTS_POWER_OFF_EVENT_", WWWServer::instance()->id_user); }

// The parts that power reaches, from those that have it.
class Network {
public:
    // Holds a reference to the ship's grid and bare pointers to its parts, so a Network is built
    // for one check and must not outlive the ship or a change of its parts.
    explicit Network(const ShipData& ship) : grid(ship.arrBatchPartsGrid) {
        for (const PartsController& part : ship.AllParts()) parts.emplace(part.dataParts->id_parts, &part);
    }

    // In battle no power enters a wreck, unless it is of a kind that conducts whatever happens, and none leaves the
    // outermost cells of the grid.
    void UseBattleRules() {
        // Makes look() demand a cell on both sides of the one it stands on, so an outermost cell
        // passes nothing on. Such a cell can still receive power from further in.
        rim = 1;
        for (const auto& [id, part] : parts)
            if (part->IsDestroyed() && !PartsManager::GetIgnoreConnectPowerparts(*part)) wrecks.insert(id);
    }

    // Flood fill from one part. The set of reached ids is also the list of those seen, so each
    // part is expanded once and loops of parts come to an end. The source is in the result without
    // a check, even if it is a wreck or has no part behind it.
    std::set<int> From(int source) const {
        std::set<int> reached{source};
        std::vector<int> next{source};
        while (!next.empty()) {
            const auto part = parts.find(next.back());
            next.pop_back();
            if (part == parts.end()) continue;
            LookAround(*part->second, [&](int id) {
                // The wreck test comes before the insert, so a wreck is neither counted as powered
                // nor expanded. The second half is true only the first time an id turns up.
                if (!wrecks.contains(id) && reached.insert(id).second) next.push_back(id);
            });
        }
        return reached;
    }

private:
    // All cells along the border of a part. One that is a single cell wide or high only looks to the left or down.
    template <class Found>
    void LookAround(const PartsController& part, Found&& found) const {
        // Parts touch by their sides, not by their corners. A part of 2 by 2 cells whose lowest
        // cell is (5,3) looks at (4,3), (4,4), (7,3) and (7,4), then at (5,2), (6,2), (5,5) and
        // (6,5).
        const GridCell low = grid.LowestOf(part);
        const auto look = [&](int x, int y, int stepX, int stepY) {
            // The neighbour is tested too, because At is only asked for cells that the grid has.
            // An id of 0 or less is no part and is passed over.
            if (!grid.Has(x - rim, y - rim) || !grid.Has(x + rim, y + rim) || !grid.Has(x + stepX, y + stepY)) return;
            if (const int id = grid.At(x + stepX, y + stepY); id > 0) found(id);
        };
        const int width = part.partsSizeX, height = part.partsSizeY;
        for (int y = low.y; y < low.y + height; ++y) {
            look(low.x, y, -1, 0);
            if (width > 1) look(low.x + width - 1, y, 1, 0);
        }
        for (int x = low.x; x < low.x + width; ++x) {
            look(x, low.y, 0, -1);
            if (height > 1) look(x, low.y + height - 1, 0, 1);
        }
    }

    const BatchGrid& grid;
    std::unordered_map<int, const PartsController*> parts;
    std::set<int> wrecks;
    int rim = 0;  // cells
};

bool IsOfKind(const PartsController& part, int kind) { return part.dataParts->kind_parts == kind; }

// An enemy's part that nothing powers is gone before the fight begins.
void DestroyUnpowered(ShipData& ship, PartsController& part) {
    // Read before the part is wrecked below, since the answer decides whether its shield has to
    // come off the ship's totals.
    const bool shieldWasCounted = part.IsInAction();
    part.hp = 0;
    part.eState = EPartsState::destroyed;
    part.bConnectPowerWhenBattle = false;
    part.m_partsmoveandreoder->DestroyObjectImage();
    part.StopPartsAnimation();
    part.SetConnectPower(false);  // A wreck shows no sign of missing power.
    if (!shieldWasCounted) return;
    const int kind = part.dataParts->kind_parts;
    if (kind == DEF_all) ship.totalAllTypeSp -= part.GetSP();
    // A section shield keeps points of its own besides the ship's total, so both are brought down.
    // A DEF_all part only lowers the total.
    if (kind != DEF_section) return;
    ship.totalSectionSp -= part.GetSP();
    if (part.sectionShield) part.sectionShield->SetCurSp(0);
}

}  // namespace

// The rule at home: it refreshes bOnPower on each part and tells whether all have power. While
// tempShopPartscontroller is set it answers true and leaves the old flags alone. Without a command
// centre it also answers true, but by then the flags are cleared.
bool PartsManager::CheckPartsPower(ShipData& ship) {
    if (tempShopPartscontroller) return true;
    for (PartsController& part : ship.AllParts()) part.bOnPower = false;
    auto parts = ship.AllParts();
    const auto centre = std::ranges::find_if(parts, [](const auto& part) { return IsOfKind(part, Comandcenter); });
    if (centre == parts.end()) return true;

    const std::set<int> powered = Network(ship).From((*centre).dataParts->id_parts);
    bool all = true;
    for (PartsController& part : ship.AllParts()) {
        // Being reached is not enough: a part without makeShipContainAnother counts as unpowered
        // even where it touches a powered one.
        part.bOnPower = part.makeShipContainAnother && powered.contains(part.dataParts->id_parts);
        all &= part.bOnPower;
        part.ShowEngines();
        if (part.bOnPower || !part.uiTouchPop) continue;
        part.uiTouchPop->SetVisible(true);
        part.uiTouchPop->SettingTouchPop(part, ETouchPop::OffPower);
    }
    return all;
}

// Spreads power from each source in turn and joins the results, so a part stays connected while
// one source still reaches it. Enemy ships in monster and colony battles are left as they are.
void PartsManager::CheckPartsPowerOnBattle(ShipData& ship, bool bBattleStart) {
    if (!PublicFunc::instance()->IsBattleIng()) return;
    const Ref<BattleManager> battle = BattleManager::instance();
    const int type = battle ? battle->battleType : 0;
    if (ship.bEnemy && (type == BattleKind::kMonster || type == BattleKind::kColony)) return;
    const bool decides = bBattleStart && (type == BattleKind::kPlayer || type == BattleKind::kDummy);
    List<Ref<PartsController>> sources = GetPowerPartsController(ship, false);
    if (decides) {
        CheckPartsPower(ship);
        // At the start of these battles a POWER_system part is no source, so a group of parts that
        // hangs on one alone is destroyed. In later calls it counts again, and can keep parts
        // going that were cut off from the centre.
        std::erase_if(sources, [](const auto& part) { return IsOfKind(*part, POWER_system); });
    }
    // With no source nothing is connected or cut off, and nothing is destroyed.
    if (sources.empty()) return;

    Network network(ship);
    network.UseBattleRules();
    std::set<int> powered;
    for (const Ref<PartsController>& source : sources) powered.merge(network.From(source->dataParts->id_parts));
    for (PartsController& part : ship.AllParts()) {
        const bool connected = powered.contains(part.dataParts->id_parts);
        part.SetConnectPower(connected);
        part.SetPartsPowerState(connected);
    }
    if (decides) {
        CheckPartsPower(ship);
        for (PartsController& part : ship.AllParts())
            if (!part.GetConnectPower()) DestroyUnpowered(ship, part);
    }
    // Wrecks are left out, because a part that was shot down is no reason to explain missing
    // power.
    const bool lostPower = std::ranges::any_of(ship.AllParts(), [](const PartsController& part) {
        return !part.GetConnectPower() && part.eState != EPartsState::destroyed;
    });
    if (lostPower && !ship.bEnemy && (type == BattleKind::kNpc || type == BattleKind::kMonster) &&
        Preferences::GetInt(PowerOffKey(), 1) != 0 &&
        BlackBoxManager::instance()->IsBlackBoxGoalComplete(kPowerOffGoal, 1))
        PartsPowerOffEvent1();
}

// Somebody explains it, once, while the battle waits.
void PartsManager::PartsPowerOffEvent1() {
    // Marked as shown and saved before the text is looked up, so a missing text also uses up the
    // one time. The clock stops only once there are lines to show, since closing the dialogue is
    // what starts it again.
    Preferences::SetInt(PowerOffKey(), 0);
    Preferences::Save();
    const auto* lines = WWWServer::instance()->dicLUTDialog.Find(kPowerOffDialogue);
    if (!lines) return;
    Clock::SetScale(0);
    PopupManager::instance()->OpenDialogPopup(
        *lines, [this](int a, int b) { PartsPowerOffEvent2(a, b); }, true);
}

// Sets the normal speed, whatever the speed was before the dialogue. The dialogue's two numbers
// play no part.
void PartsManager::PartsPowerOffEvent2(int, int) { Clock::SetScale(1); }

// Goes by kind alone, so destroyed sources are in the list as well. Monster kinds join only when
// addMonster is set.
List<Ref<PartsController>> PartsManager::GetPowerPartsController(ShipData& ship, bool addMonster) {
    List<Ref<PartsController>> sources;
    for (PartsController& part : ship.AllParts())
        if (AnyHas(kSources, part.dataParts->kind_parts) ||
            (addMonster && AnyHas(kMonsters, part.dataParts->kind_parts)))
            sources.push_back(&part);
    return sources;
}

// For these kinds a wreck still takes in power and hands it on, so the parts behind it stay
// connected.
bool PartsManager::GetIgnoreConnectPowerparts(const PartsController& parts) {
    constexpr KindRange kOthers[] = {kCommandCentres, {MON_IC_hangar, MON_IC_hangar}, {POWER_system, POWER_system}};
    return AnyHas(kOthers, parts.dataParts->kind_parts) || AnyHas(kMonsters, parts.dataParts->kind_parts);
}

// Reads the flags that the last CheckPartsPower left and works out nothing itself, so run that
// first after parts have moved.
bool PartsManager::GetAllPartsOnPower() {
    return std::ranges::all_of(myShip->AllParts(), [](const PartsController& part) { return part.bOnPower; });
}
