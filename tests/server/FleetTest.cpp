// Ships that nobody placed part by part must still fly: nothing overlaps, and power reaches every part.
#include "server/rules/Fleet.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "server/Accounts.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "server/tables/Stages.h"
#include "shared/parts/PartTable.h"

namespace {

// Enters the cells that each part covers into a map, which fails on a cell that is taken, then
// walks from one cell to its neighbours and expects to have visited the whole ship. An overlap
// ends just this function, so the caller goes on with its next ship.
void ExpectSound(const List<Shared<Parts>>& ship, const std::string& name) {
    std::map<std::pair<int, int>, int> cells;
    for (const auto& part : ship) {
        const PartFamily& family = *FindPartFamily(part->kind_parts);
        // Half the size is rounded down: a part 3 wide at x 0 covers -1 to 1, one 2 wide covers -1
        // and 0.
        for (int x = 0; x < family.width; ++x)
            for (int y = 0; y < family.height; ++y)
                ASSERT_TRUE(
                    cells.try_emplace({part->x - family.width / 2 + x, part->y - family.height / 2 + y}, part->id_parts)
                        .second)
                    << name << ": part " << part->kind_parts << " lies on another";
    }
    // Needs a ship with at least one cell.
    std::vector<std::pair<int, int>> reached = {cells.begin()->first};
    std::map<std::pair<int, int>, int> left = cells;
    left.erase(reached.front());
    // erase returns 1 for a cell just once, so no cell is queued twice and the walk ends.
    for (size_t i = 0; i < reached.size(); ++i) {
        // A copy, since push_back may move the elements of reached while x and y are still in use.
        const auto [x, y] = reached[i];
        for (const auto& next : {std::pair(x + 1, y), {x - 1, y}, {x, y + 1}, {x, y - 1}})
            if (left.erase(next)) reached.push_back(next);
    }
    EXPECT_TRUE(left.empty()) << name << " falls apart";
}

TEST(Fleet, HoldsTogether) {
    for (int level = 1; level <= kStageCount; ++level)
        for (int seed = 0; seed < 8; ++seed) {
            const std::string which = " of level " + std::to_string(level) + ", plan " + std::to_string(seed);
            ExpectSound(fleet::Cruiser(level, seed), "cruiser" + which);
            for (const int legend : {1, 14, 48}) ExpectSound(fleet::Cruiser(level, seed, legend), "legend" + which);
            ExpectSound(fleet::Monster(level, seed), "monster" + which);
            ExpectSound(fleet::Dreadnought(level, seed), "dreadnought" + which);
            if (level > 1) ExpectSound(fleet::Queen(level), "queen" + which);
            ExpectSound(fleet::ColonyOf(1 + seed % 3, level, seed), "colony" + which);
        }
    for (bool advanced : {false, true}) {
        Accounts accounts;
        accounts.advanced = advanced;
        const Captain& captain = accounts.Add("phone");
        ExpectSound(TellShip(captain), advanced ? "flagship" : "first ship");
        EXPECT_LE(Population(captain, false), Numbers().GetLUTCCParts(1, CentreLevel(captain))->max_population_parts);
        for (const OwnPart& part : captain.parts)
            EXPECT_LE(CountOfKind(captain, part.kind), Numbers().GetLutPartsNumLimit(part.kind, CentreLevel(captain)))
                << part.kind;
    }
}

TEST(Fleet, BringsEveryWeaponSkillAndCraftIntoPlay) {
    std::set<int> parts, craft;
    for (const EKindObject type : {OBJ_npc, OBJ_monster})
        for (int id = 0; id < 24; ++id) {
            SectorObject enemy;
            enemy.object_type = type;
            enemy.object_level = 12;
            // At one level the id alone varies the enemy, so these 24 of either type have to show
            // the whole range between them.
            enemy.id_object = id;
            for (const auto& part : ShipOf(enemy)) parts.insert(part->kind_parts);
            for (const auto& group : CraftOf(enemy)) craft.insert(group->itct_type);
        }
    // Pairs of first and last kind, both included. The kinds between the ranges, such as 514 and
    // 515, aren't asked for.
    for (const auto& [first, last] : {std::pair(501, 513), {516, 521}, {601, 604}, {701, 701}, {1201, 1207}})
        for (int kind = first; kind <= last; ++kind) EXPECT_TRUE(parts.contains(kind)) << kind;
    EXPECT_EQ(craft, std::set({1, 2, 3, 4}));
}

}  // namespace
