/*
 * Generates a ship from a handful of budgets and random draws. OnApply copies a preset into the
 * inputs and fixes shipLv and shipCrew, which the later steps read. OnAutoCreate spends the power
 * budget group by group, with AddGeneral collecting catalogue rows in a list, and then starts
 * CoCreateParts. That routine places one row per fixed step, fills the form, draws the equipment
 * and hands the parts to UIShipMaker. Adding, dropping or reordering a draw changes the ship that
 * a seed yields.
 */
#include "tools/editor/ShipMakerAutoCreate.h"

#include "core/Utills.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/EquipBands.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMaker.h"

template struct Registered<ShipMakerAutoCreate>;

namespace {

struct GeneratedHull {
    const char* label;
    UIShipMaker::ESubType type;
    int firstLevel, lastLevel;
};
// The chosen entry of drop_kindship is the index here. The level ranges join up from 2 to 20
// without gap or overlap, both ends included.
constexpr GeneratedHull kGeneratedHulls[] = {
    {"정찰선", UIShipMaker::Scouting, 2, 4},     {"호휘함", UIShipMaker::Frigate, 5, 6},
    {"구축함", UIShipMaker::Destroyer, 7, 8},    {"순양함", UIShipMaker::Cruiser, 9, 10},
    {"전함", UIShipMaker::Battleship, 11, 12},   {"폭격함", UIShipMaker::Bombardment, 13, 14},
    {"군주함", UIShipMaker::Lordship, 15, 16},   {"제우스함", UIShipMaker::Zeus, 17, 18},
    {"엘리시움함", UIShipMaker::Elysium, 19, 20}};
// Must stay the index of the cargo ship among the options that OnStart gives to drop_kindoption.
constexpr int kCargoShipEntry = 5;  // in the list of grades

// The factions' command centres, the first of their cargo modules, and their decorations.
constexpr int CC_alien = 2, CC_bob = 3, CC_dal = 4, CC_haste = 5, CC_mondo = 6, CC_lyx = 7, CC_zeta = 8;
constexpr int CARGO_alien_01 = 2001, CARGO_bob_01 = 2011, CARGO_dal_01 = 2021, CARGO_haste_01 = 2031,
              CARGO_mondo_01 = 2041, CARGO_lyx_01 = 2051, CARGO_zeta_01 = 2061;
constexpr int DECO_alien_01 = 2101, DECO_bob_01 = 2111, DECO_dal_01 = 2121, DECO_haste_01 = 2131, DECO_mondo_01 = 2141,
              DECO_lyx_01 = 2151, DECO_zeta_01 = 2161;

// The kinds of parts that a faction brings; 0 for none. It has three cargo modules in a row.
struct GeneratedCrew {
    const char* label;
    int centre, firstCargo, decoration, firstLegend;
};
// The chosen entry of drop_crew is the index here, and FillForm casts it to ENpcType, so the order
// must match that enum.
constexpr GeneratedCrew kGeneratedCrews[] = {{"세력없음", Comandcenter, 0, 0, 0},
                                             {"제타", CC_zeta, CARGO_zeta_01, DECO_zeta_01, 0},
                                             {"달", CC_dal, CARGO_dal_01, DECO_dal_01, ATK_wide_laser},
                                             {"Pellwick", CC_lyx, CARGO_lyx_01, DECO_lyx_01, 0},
                                             {"헤이스트", CC_haste, CARGO_haste_01, DECO_haste_01, 0},
                                             {"몬도글로소", CC_mondo, CARGO_mondo_01, DECO_mondo_01, ATK_energyball},
                                             {"핸선밥", CC_bob, CARGO_bob_01, DECO_bob_01, ATK_electronic},
                                             {"에어리언88", CC_alien, CARGO_alien_01, DECO_alien_01, 0}};
constexpr int kCargoModulesOfCrew = 3;

constexpr std::array kSkillKinds = {SKILL_nuclear, SKILL_spot_attack, SKILL_wideraider, SKILL_zzone};
constexpr std::array kLegendKinds = {ATK_wide_laser, ATK_energyball, ATK_electronic, DEF_nightingale};
// What else fills a ship. The order is part of what a seed means, as it is above.
constexpr std::array kFillerKinds = {ATK_vulcan,    ATK_mini_laser, ATK_mini_cannon, ATK_large_vulcan,
                                     ATK_laser,     ATK_railgun,    ATK_cannon,      ATK_guidemissile,
                                     ATK_crescendo, ATK_cerberus,   DEF_all,         DEF_section};
// The types of interceptors that a ship may come with, and the room that one of each type takes.
const std::vector<std::vector<int>> kStudySets = {{1}, {2}, {3}, {1, 2}, {1, 3}, {2, 3}, {1, 2, 3}};
// Indexed by type minus 1: type 1 takes 2, type 3 takes 4.
constexpr std::array kRoomPerCraft = {2, 3, 4};
constexpr KindRange kCappedLegends{ATK_energyball, ATK_wide_laser};
constexpr int kHighestLegendLevel = 5, kLegendsLeftOut = 3, kMostFactories = 4, kPowerLeftOver = 3;
// So that the largest budgets still find room on the grid, and are drawn in a moment.
constexpr int kLargestBudget = 9999;
constexpr size_t kMostGeneratedParts = 500;

constexpr KindRange kArmedKinds{ATK_vulcan, ATK_wide_laser};  // Later weapons draw from the general pool.
// The pools overlap: a weapon draws from 1001 to 1013, other parts only from the tail that starts
// at 1008.
constexpr KindRange kAttackEquipPool{1001, 1013}, kGeneralEquipPool{1008, 1013};
constexpr int kOwnEquipFromLevel = 7, kOwnEquipChancePerLevel = 10;

// Both ends can be drawn.
int DrawBetween(int first, int last) { return Random::Range(first, last + 1); }

// Range leaves out its upper end, so the last index is size - 1. The entries must not be empty.
template <class Entries>
const auto& DrawOneOf(const Entries& entries) {
    return entries[static_cast<size_t>(Random::Range(0, static_cast<int>(entries.size())))];
}

// An item for a weapon, or one that fits every part.
int GetEuipIDLUT(bool atk) {
    const KindRange pool = atk ? kAttackEquipPool : kGeneralEquipPool;
    return DrawBetween(pool.first, pool.last);
}

// The item that fits this kind of part alone; 0 when there is none.
int OwnEquipOf(int kind) {
    for (const auto& [item, row] : WWWServer::instance()->dicLUTEquip)
        if (row->kind_parts == kind) return item;
    return 0;
}

// None for an item that the tables lack.
std::optional<std::array<int, 3>> GetEquipVlue(int id_lut_item, int grade) {
    const Shared<LUTEquip>* row = WWWServer::instance()->dicLUTEquip.Find(id_lut_item);
    return row ? std::optional(EquipBands(**row).Draw(grade)) : std::nullopt;
}

// Text that gives no number counts as 0, and so does a negative number; 12000 becomes 9999.
int BudgetIn(const Ref<InputField>& input) {
    return Clamp(UIShipMaker::StringToInt(input->text).value_or(0), 0, kLargestBudget);
}

}  // namespace

// The level and faction lists, the inputs and the equipment lists need no listeners: they are read when it matters.
void ShipMakerAutoCreate::OnStart() {
    Utills::AddButtonEvent(btnApply, [this] { OnApply(); });
    Utills::AddButtonEvent(btnAutoCreate, [this] { OnAutoCreate(); });
    Utills::AddButtonEvent(btnShowAuto, [this] { object->SetActive(true); });
    Utills::AddButtonEvent(btnHideAuto, [this] { object->SetActive(false); });
    for (const GeneratedHull& hull : kGeneratedHulls) drop_kindship->Add(hull.label);
    for (const GeneratedCrew& crew : kGeneratedCrews) drop_crew->Add(crew.label);
    drop_kindoption->options = {"기본", "어드밴스드", "엘리트", "헤비", "네임드", "화물함"};
    for (const Ref<DropDown>& slot : drop_equipgrade) slot->options = {"-", "C", "B", "A", "S"};
    drop_kindship->onChange = [this](int idx) { OnChangeKind(idx); };
    // Fills the levels for the first hull, as no change has been reported yet.
    OnChangeKind(0);
    object->SetActive(false);
}

void ShipMakerAutoCreate::OnChangeKind(int idx) {
    drop_shiplv->Clear();
    for (int level = kGeneratedHulls[idx].firstLevel; level <= kGeneratedHulls[idx].lastLevel; ++level)
        drop_shiplv->Add(Concat(level));
}

// The list of levels starts at the hull's first: for a hull of levels 9 to 10, the second entry
// gives 9 + 1 = 10.
int ShipMakerAutoCreate::ChosenLevel() const {
    return kGeneratedHulls[drop_kindship->chosen].firstLevel + drop_shiplv->chosen;
}

void ShipMakerAutoCreate::OnApply() {
    // Without a preset for this level and grade the inputs keep their contents, while level and
    // crew below are still taken over.
    if (const CShipAutoCreate* preset = FindPreset(ChosenLevel(), drop_kindoption->chosen)) {
        inputpower->Set(Concat(preset->power));
        inputcargo->Set(Concat(preset->cargo));
        inputnpc->Set(Concat(preset->npc));
        inputitct->Set(Concat(preset->itct));
        inputskill->Set(Concat(preset->skill));
        inputlegend->Set(Concat(preset->legend));
        // A letter's place in the text is its index in the grade list: '-' is 0, C is 1, S is 4.
        // Presets may therefore use only these five characters.
        for (size_t slot = 0; slot < drop_equipgrade.size(); ++slot)
            drop_equipgrade[slot]->Choose(static_cast<int>(std::string_view("-CBAS").find(preset->slots[slot])));
    }
    // Held one below the chosen level, since it sets the level of the parts; the command centre
    // and the form add the one back.
    shipLv = ChosenLevel() - 1;
    shipCrew = drop_crew->chosen;
    // The centre's own capacity replaces the preset's power, which stays only when the table has
    // no row for this level.
    if (const Shared<LUTCCParts> centre = WWWServer::instance()->GetLUTCCParts(Comandcenter, shipLv))
        inputpower->Set(Concat(centre->max_population_parts));
}

// Climbs the levels of a kind and keeps the last row that a centre of level cclv permits: with
// limits of 1, 3 and 6 and cclv 5, that is level 2. The climb ends at the first missing or
// forbidden row, so levels beyond a gap aren't found. Null when not even level 1 qualifies.
Shared<GeneralLUTParts> ShipMakerAutoCreate::GetMaxLvGeneralLut(int kind, int cclv) {
    const StaticTables& tables = *WWWServer::instance();
    // The power system is taken at level 1 whatever the centre's level.
    if (kind == POWER_system) return tables.GetGeneralParts(kind, 1);
    const int highest = kCappedLegends.Has(kind) ? std::min(cclv, kHighestLegendLevel) : cclv;
    Shared<GeneralLUTParts> best;
    for (int level = 1; level <= highest; ++level) {
        const Shared<GeneralLUTParts> row = tables.GetGeneralParts(kind, level);
        if (!row || row->cc_level_limit > cclv) break;
        best = row;
    }
    return best;
}

// The command centre has the ship's level; all other parts are those of the level below.
int ShipMakerAutoCreate::AddGeneral(Rows& list, int& power, int kind) const {
    const Shared<GeneralLUTParts> row = GetMaxLvGeneralLut(kind, kind <= LastComandcenter ? shipLv + 1 : shipLv);
    // A part must cost less than what is left, so power never reaches 0 here: with 10 left, a part
    // of 9 goes in and one of 10 doesn't. The 0 means that nothing was added; AddStudies stores it
    // as the level.
    if (!row || row->population_parts >= power || list.size() >= kMostGeneratedParts) return 0;
    list.push_back(row);
    power -= row->population_parts;
    return row->level;
}

// The order of the draws is part of what a seed means.
void ShipMakerAutoCreate::OnAutoCreate() {
    // A second run would delete and place parts in the same workshop while the first is still at
    // it.
    if (RoutineRuns(&ShipMakerAutoCreate::CoCreateParts)) return;
    // The budgets are read afresh, so edits made after OnApply count. Level and crew, however,
    // stay those of the last OnApply, even if the lists have been changed since.
    const CShipAutoCreate budget{BudgetIn(inputpower), BudgetIn(inputcargo), BudgetIn(inputnpc),
                                 BudgetIn(inputitct),  BudgetIn(inputskill), BudgetIn(inputlegend)};
    // AddLegendsAndSkills takes each skill once, by index, so a budget of 5 would run past the
    // four entries.
    if (budget.skill > std::ssize(kSkillKinds))
        return PopupManager::instance()->OpenBasePopup(Concat("There are only ", kSkillKinds.size(), " skills."));
    Rows list;
    int power = budget.power;
    // The centre leads the list, so that it is placed before the parts that depend on it. Power is
    // spent in the order of these calls, so with a small budget the later groups go short first.
    AddGeneral(list, power, kGeneratedCrews[shipCrew].centre);
    AddLegendsAndSkills(list, power, budget);
    const List<EtItct> groups = AddStudies(list, power, budget.itct);
    AddModulesAndFactories(list, power, budget);
    FillWithWeapons(list, power);
    if (list.empty()) return PopupManager::instance()->OpenBasePopup("There is no power. Load a preset first.");
    StartRoutine(&ShipMakerAutoCreate::CoCreateParts, list, groups);
}

void ShipMakerAutoCreate::AddLegendsAndSkills(Rows& list, int& power, const CShipAutoCreate& budget) const {
    // A budget of 5 draws 2 to 5 legends, a budget of 2 draws 0 to 2. The first of them is the
    // crew's own kind, the others are random and may repeat.
    const int legends = DrawBetween(std::max(0, budget.legend - kLegendsLeftOut), budget.legend);
    for (int i = 0; i < legends; ++i)
        AddGeneral(list, power, i == 0 ? kGeneratedCrews[shipCrew].firstLegend : DrawOneOf(kLegendKinds));
    // A shuffled copy gives different skills without drawing any twice.
    auto skills = kSkillKinds;
    Random::Shuffle(skills);
    for (int i = 0; i < budget.skill; ++i) AddGeneral(list, power, skills[static_cast<size_t>(i)]);
}

// A type counts once its study is drawn, even without power for it. The last craft may take more room than is left.
List<EtItct> ShipMakerAutoCreate::AddStudies(Rows& list, int& power, int room) const {
    List<EtItct> groups = {{.itct_type = 1}, {.itct_type = 2}, {.itct_type = 3}};
    const std::vector<int>& types = DrawOneOf(kStudySets);
    // The studies' kinds lie in a row, so type 3 is IC_stydy_natter + 2.
    for (const int type : types)
        groups[static_cast<size_t>(type - 1)].itct_level = AddGeneral(list, power, IC_stydy_natter + type - 1);
    // The sets are in ascending order, so the front type takes the least room, and the loop ends
    // when not even that fits. With types 1 and 3 and a room of 3, drawing type 3 leaves -1 and
    // stops it.
    while (room >= kRoomPerCraft[static_cast<size_t>(types.front() - 1)]) {
        const auto index = static_cast<size_t>(DrawBetween(0, groups.Count() - 1));
        // The draw covers all three types and is repeated for one outside the set, so the types of
        // the set are equally likely.
        if (std::ranges::count(types, groups[index].itct_type) == 0) continue;
        ++groups[index].itct_num;
        room -= kRoomPerCraft[index];
    }
    return groups;
}

void ShipMakerAutoCreate::AddModulesAndFactories(Rows& list, int& power, const CShipAutoCreate& budget) const {
    if (const GeneratedCrew& crew = kGeneratedCrews[shipCrew]; crew.firstCargo != 0) {
        // Goes round the three modules: a budget of 5 adds them as 0, 1, 2, 0, 1.
        for (int i = 0; i < budget.cargo; ++i) AddGeneral(list, power, crew.firstCargo + i % kCargoModulesOfCrew);
        for (int i = 0; i < budget.npc; ++i) AddGeneral(list, power, crew.decoration);
    }
    AddGeneral(list, power, POWER_system);
    // Drawn in two statements, because within a single expression the order of the two draws
    // wouldn't be fixed.
    const int food = DrawBetween(1, kMostFactories);
    const int iron = DrawBetween(1, kMostFactories);
    for (int i = 0; i < food + iron; ++i) AddGeneral(list, power, i < food ? PD_food : PD_iron);
    AddGeneral(list, power, IC_hangar);
    AddGeneral(list, power, IC_production);
}

void ShipMakerAutoCreate::FillWithWeapons(Rows& list, int& power) const {
    // Stays at the maximum when no filler has a row, which keeps the loop below from starting.
    int cheapest = std::numeric_limits<int>::max();
    for (const int kind : kFillerKinds)
        if (const auto row = GetMaxLvGeneralLut(kind, shipLv)) cheapest = std::min(cheapest, row->population_parts);
    // AddGeneral refuses a part that costs as much as the power left, so at or below the cheapest
    // cost the loop would spin forever. A draw that is too dear adds nothing and is simply
    // followed by another.
    while (power > std::max(kPowerLeftOver, cheapest) && list.size() < kMostGeneratedParts)
        AddGeneral(list, power, DrawOneOf(kFillerKinds));
}

// Both lists are taken by value, since the routine goes on after OnAutoCreate and its locals are
// gone.
Routine ShipMakerAutoCreate::CoCreateParts(Rows list, List<EtItct> groups) {
    const Ref<UIShipMaker> screen = smm->uiShipMaker;
    SetBusy(true);
    if (!screen->objAddAI->Active()) screen->OnRadioButtonTask(UIShipMaker::ETask::add);
    screen->DeleteShip();
    for (const Shared<GeneralLUTParts>& row : list) {
        screen->OnButtonSelectParts(*row, row->level);
        co_await FixedStep{};
    }
    // Read from the workshop after the last placement, because list holds catalogue rows and not
    // placed parts. The equipment is drawn into these records, which MakeShip then receives.
    List<EtParts> parts = smm->CopyRecords();
    FillForm();
    for (EtParts& part : parts) DrawEquipment(part);
    screen->MakeItct(groups);
    screen->MakeShip(parts);
    SetBusy(false);
}

void ShipMakerAutoCreate::FillForm() const {
    UIShipMaker& screen = *smm->uiShipMaker;
    screen.sliderAddLevel->Set(static_cast<float>(shipLv + 1));
    screen.OnRadioButtonAddAIType(UIShipMaker::EKindShip::npc);
    if (screen.kindship != UIShipMaker::EKindShip::npc) return;  // A design that is being revised keeps its kind.
    screen.OnRadioButtonAddNpcType(static_cast<UIShipMaker::ENpcType>(shipCrew));
    const bool cargoShip = drop_kindoption->chosen == kCargoShipEntry;
    const UIShipMaker::ESubType hull = cargoShip ? UIShipMaker::CargoBay : kGeneratedHulls[drop_kindship->chosen].type;
    // The cargo entry takes the place of a grade in the list, so such a ship gets the first grade.
    // ESubType2 counts from 1, the button's index from 0.
    const int grade = cargoShip ? 0 : drop_kindoption->chosen;
    screen.OnRadioButtonAddSubType(hull, UIShipMaker::IndexOfHull(hull));
    screen.OnRadioButtonAddSubType2(static_cast<UIShipMaker::ESubType2>(grade + 1), grade);
}

void ShipMakerAutoCreate::DrawEquipment(EtParts& part) const {
    // One draw per part, and none below level 7. At shipLv 7 it succeeds for 70 of the 101 values
    // from 0 to 100; from 11 on it can't fail.
    const bool special = shipLv >= kOwnEquipFromLevel && DrawBetween(0, 100) < kOwnEquipChancePerLevel * shipLv;
    const int own = OwnEquipOf(part.kind_parts);
    for (int slot = 0; slot < EtParts::kSlots; ++slot) {
        const int grade = drop_equipgrade[static_cast<size_t>(slot)]->chosen;
        // Grade 0 is the "-" entry: the slot stays as it is, and no item is drawn for it.
        if (grade == 0) continue;
        // Only the first slot can get the part's own item, which also saves the draw from a pool.
        const int id = slot == 0 && special && own != 0 ? own : GetEuipIDLUT(kArmedKinds.Has(part.kind_parts));
        if (const auto values = GetEquipVlue(id, grade)) part.SetEquip(slot, {id, *values});
    }
}

void ShipMakerAutoCreate::SetBusy(bool busy) {
    if (btnAutoCreate) btnAutoCreate->interactable = !busy;
    if (objBusy) objBusy->SetActive(busy);
}
