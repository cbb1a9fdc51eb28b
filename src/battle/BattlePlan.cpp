/*
 * Builds a battle from a plan of part kinds and craft counts. The tour step "battle" reads its
 * words into a BattlePlan and calls Start, which makes part records and fleets, places them in
 * PartsManager where the battle looks for its ships and replies, and then moves to the battle
 * scene. The ships must be emptied before they are filled, because that first step clears the same
 * slots. Wrong words or unknown parts throw while the plan is being read, before any of this has
 * begun.
 */
#include "battle/BattlePlan.h"

#include "battle/parts/PartsController.h"
#include "engine/app/Tour.h"
#include "engine/basics/Split.h"
#include "map/SectorManager.h"
#include "net/WWWServer.h"
#include "shared/CraftFields.h"
#include "shared/parts/PartTable.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"

namespace {

using PlanPieces = std::vector<BattlePlan::Piece>;

// Up to this many pieces stand in the front column, and the back column then holds just the added
// ones.
constexpr size_t kPiecesInOneColumn = 6;
// The two ranges lie 50,000 apart, so that ids of one ship do not meet those of the other.
constexpr int kFirstPlannedId = 900'000, kFirstPlannedEnemyId = 950'000;

// One living piece is enough to make the whole ship a monster; an empty list is none.
bool IsMonsterPlan(const PlanPieces& pieces) {
    return std::ranges::any_of(pieces, [](const auto& piece) { return PartFamilyOf(piece.kind).Alive(); });
}

Shared<Parts> PlannedRecord(const BattlePlan::Piece& piece, int id, int level) {
    // Goes down to the highest level that the tables have for this kind: asked for 5 with rows up
    // to 3, it settles on 3. It stops at 1 without looking for that row.
    const auto record = Make<Parts>();
    while (level > 1 && !WWWServer::instance()->GetGeneralParts(piece.kind, level)) --level;
    record->id_parts = id;
    record->kind_parts = piece.kind;
    record->level = level;
    record->durability = 100;
    record->is_complete = record->use_skill = 1;
    for (const BattlePlan::Item& item : piece.items)
        record->arr_my_item.emplace_back(PartsEquip::GetMyItem(item.id, item.value1, item.value2, item.value3))
            ->id_parts = id;
    return record;
}

// The two columns meet at x = 0, so that power reaches every part.
void AddPlannedColumn(List<Shared<Parts>>& ship, const PlanPieces& pieces, bool front, int firstId, int level) {
    int top = 0;
    for (const BattlePlan::Piece& piece : pieces) top += PartFamilyOf(piece.kind).height;
    // Centres the column on y = 0. Heights of 2, 3 and 2 give a top of 3, and the pieces then
    // cover 1 to 3, -2 to 1 and -4 to -2, with their y at 2, -1 and -3.
    top /= 2;
    for (const BattlePlan::Piece& piece : pieces) {
        const PartFamily& family = PartFamilyOf(piece.kind);
        // The count is taken before the record is added, so the first part gets firstId itself and
        // the second column counts on from the first.
        Parts& record = *ship.emplace_back(PlannedRecord(piece, firstId + ship.Count(), level));
        top -= family.height;
        // A front part reaches from 0 to the right, a back part from 0 to the left: a width of 3
        // gives x = 1 or x = -2.
        record.x = family.width / 2 - (front ? 0 : family.width);
        record.y = top + family.height / 2;
    }
}

List<Shared<Parts>> PlannedShip(PlanPieces front, const std::array<int, 4>& craft, int firstId, int level) {
    // Must be asked before the split, as the living piece may end up in either column.
    const bool monster = IsMonsterPlan(front);
    // Eight pieces split into five and three, seven into four and three. The front keeps more
    // because the back column still gets the centre and perhaps a hangar.
    const auto rest = front.begin() + static_cast<std::ptrdiff_t>(
                                          front.size() > kPiecesInOneColumn ? front.size() / 2 + 1 : front.size());
    PlanPieces back(rest, front.end());
    front.erase(rest, front.end());
    // Goes into the middle of the back column: with three pieces there, it becomes the second of
    // four.
    back.insert(back.begin() + std::ssize(back) / 2, BattlePlan::Piece{monster ? MON_head : Comandcenter});
    if (craft != std::array<int, 4>{}) back.push_back({monster ? MON_IC_hangar : IC_hangar});
    List<Shared<Parts>> ship;
    AddPlannedColumn(ship, front, true, firstId, level);
    AddPlannedColumn(ship, back, false, firstId, level);
    return ship;
}

template <class Fleet>
Shared<Fleet> PlannedFleet(const std::array<int, 4>& craft, int level) {
    const auto fleet = Make<Fleet>();
    for (const int kind : kBuiltCraft) {
        // Kinds count from 1, the array from 0. The level is set even for a kind with no craft.
        CraftCountOf(*fleet, kind) = craft[static_cast<size_t>(kind - 1)];
        CraftLevelOf(*fleet, kind) = level;
    }
    return fleet;
}

PlanPieces ReadPlanPieces(const std::string& list) {
    PlanPieces pieces;
    for (const std::string& text : Split(list, ',', Pieces::Filled)) {
        const std::vector<std::string> numbers = Split(text, '+', Pieces::Filled);
        // In "507+915" the first number is the kind of the part, and each later one is an item
        // fitted to it. A piece without any number throws here.
        BattlePlan::Piece& piece = pieces.emplace_back(BattlePlan::Piece{std::stoi(numbers.at(0))});
        if (!FindPartFamily(piece.kind)) throw std::runtime_error("there is no part " + numbers[0]);
        for (size_t i = 1; i < numbers.size(); ++i) {
            const MyItem item = *PartsEquip::GetTestEquip(std::stoi(numbers[i]), true, 0);
            piece.items.push_back({item.id_lut_item, item.equip_value_1, item.equip_value_2, item.equip_value_3});
        }
    }
    return pieces;
}

std::array<int, 4> ReadPlanCraft(const std::string& list) {
    std::array<int, 4> craft{};
    // For "2:3", stoul stops at the colon and gives kind 2, so 3 goes to index 1. Kinds outside 1
    // to 4 make at() throw.
    for (const std::string& group : Split(list, ',', Pieces::Filled))
        craft.at(std::stoul(group) - 1) = std::stoi(group.substr(group.find(':') + 1));
    return craft;
}

void StartBattleOfTour(const std::string& rest) {
    BattlePlan plan;
    // Words may come in any order, and what is left out keeps the default of the plan.
    for (const std::string& word : Split(rest, ' ', Pieces::Filled)) {
        const std::string name = word.substr(0, word.find('=')), value = word.substr(word.find('=') + 1);
        if (name == "mine") plan.mine = ReadPlanPieces(value);
        else if (name == "enemy") plan.enemy = ReadPlanPieces(value);
        else if (name == "craft") plan.craft = ReadPlanCraft(value);
        else if (name == "enemycraft") plan.enemyCraft = ReadPlanCraft(value);
        else if (name == "level") plan.level = std::stoi(value);
        else if (name == "colony") plan.colony = value == "1";
        else throw std::runtime_error("a battle takes no " + name);
    }
    plan.Start();
    // Start only asks for the scene, which loads with later frames, so the tour has to wait for it
    // before its next step.
    Tour::Step("wait BattleScene");
}

// The value itself means nothing: the comma expression is there to run Tour::Add while the statics
// of the program are set up.
const bool kBattleStepIsKnown = (Tour::Add("battle", StartBattleOfTour), true);

}  // namespace

void BattlePlan::Start() const {
    constexpr int kHighestCraftLevel = 5;
    // Parts may go higher than craft: a level of 8 asks for parts of level 8 and craft of level 5.
    const int craftLevel = std::min(level, kHighestCraftLevel);
    PartsManager& ships = *PartsManager::instance();
    ships.SetRevengeBattle(nullptr);  // empties all slots, and makes the enemy's ship anew
    if (colony) {
        ships.tempColonyOutput = Make<DoColonyOutput>();
        ships.tempColonyOutput->arr_itct_me = PlannedFleet<NewItctMe>(craft, craftLevel);
        ships.tempColonyOutput->arr_itct_you = PlannedFleet<NewItctYou>(enemyCraft, craftLevel);
    } else {
        // Which slot gets a reply tells a monster battle from one against an NPC. Both are then
        // filled through the same base type.
        DoNpcOutput& reply = IsMonsterPlan(enemy) ? *(ships.tempMonsterOutput = Make<DoMonsterOutput>())
                                                  : *(ships.tempNpcOutput = Make<DoNpcOutput>());
        reply.arr_itct_me = PlannedFleet<NewItctMe>(craft, craftLevel);
        // Each of the four kinds gets an entry, even with a count of 0.
        for (int kind = 1; const int count : enemyCraft)
            reply.arr_itct_you.push_back(Make<ItctYou>(ItctYou{kind++, count, craftLevel}));
    }
    ships.arrBattleMyTempParts = PlannedShip(mine, craft, kFirstPlannedId, level);
    ships.arrBattleEnemyTempParts = PlannedShip(enemy, enemyCraft, kFirstPlannedEnemyId, level);
    // No object on the map belongs to this battle, so one left from an earlier battle must not be
    // taken for its target.
    SectorManager::instance()->selectSectorObj = SectorManager::instance()->battleObject = nullptr;
    ships.GotoBattleScene();
}
