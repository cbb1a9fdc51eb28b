/*
 * Plays the game from day to day against the server's rules, without a screen or a connection, by
 * handing requests straight to the server. A visit finishes work, collects, listens, spends,
 * travels and fights, and every decision is read from a copy of the captain. Each request makes
 * that copy stale, and Me fetches it anew when it is next needed. The server does not fight the
 * battles: the outcome is drawn here from the estimated chance and sent as the result. Mission
 * progress is likewise counted here and reported through Report.
 */
#include "tests/server/DailyPlayer.h"

#include "engine/basics/SteadyTime.h"
#include "missions/BlackBoxManager.h"
#include "server/rules/Fleet.h"
#include "server/rules/Guilds.h"
#include "server/rules/Items.h"
#include "server/rules/Occasions.h"
#include "server/rules/Raids.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "server/rules/Story.h"
#include "server/tables/Stages.h"
#include "server/tables/StoryKinds.h"
#include "shared/Prices.h"
#include "shared/Rules.h"
#include "shared/parts/PartTable.h"

namespace {

using Missions = BlackBoxManager;

// Neither a larger ship in Spend nor materials in HasModulesFor may bring her below this.
constexpr int kUraniumKept = 300;

// In this order she adds parts to her ship.
constexpr std::array kWishes = {PD_food,        PD_iron,          ATK_large_vulcan, ATK_laser,      ATK_railgun,
                                ATK_cannon,     ATK_guidemissile, DEF_all,          DEF_section,    ATK_cerberus,
                                ATK_accord,     ATK_spielban,     POWER_system,     ATK_energyball, ATK_electronic,
                                ATK_wide_laser, ATK_tron,         ATK_crescendo};

// What the game sends as well. She pays for no haste, watches no adverts, and her craft come home.
constexpr const char* kZeros[] = {"is_uranium_buy",    "is_uranium_enter",   "is_uranium_move", "is_free_move",
                                  "is_uranium_repair", "is_uranium_upgrade", "show_ad",         "input_id",
                                  "end_idx",           "queue_index",        "id_wave",         "id_lut_item",
                                  "itct_num_401",      "itct_num_402",       "itct_num_403",    "itct_live_num_402",
                                  "itct_live_num_403"};
constexpr const char* kEmptyLists[] = {"arr_used_skills", "my_broken_parts", "my_broken_itct", "raid_broken_parts",
                                       "battle_data"};

// Weapons and defences; together with the food and iron producers these are what Spend raises.
bool IsArmament(int kind) { return Rules::TakesWeaponEquipment(kind) || KindRange{DEF_all, DEF_nightingale}.Has(kind); }

// The goal must have a row in the table, as the result is not checked.
const LUTBlackBoxGoal& GoalRow(const Progress& progress) { return *Numbers().dicLUTBlackBoxGoal.At(progress.goal); }

// The rectangle that a part covers, worked out from its middle.
struct Cells {
    int left, bottom, width, height;
    Cells(int kind, int x, int y) {
        const PartFamily& family = PartFamilyOf(kind);
        std::tie(width, height) = std::pair(family.width, family.height);
        // Whole division: a part 3 wide at x = 0 covers -1 to 1, and one 4 wide covers -2 to 1, so
        // even sizes reach one cell further to the left and down.
        std::tie(left, bottom) = std::pair(x - width / 2, y - height / 2);
    }
    // How many columns or rows both have; 0 when they touch, less when there is room between them.
    int Columns(const Cells& other) const {
        // The right edge lies one past the last column. A part from 0 that is 3 wide shares 3 - 2
        // = 1 column with one that starts at 2, touches one at 3 with 0, and has -2 to one at 5.
        return std::min(left + width, other.left + other.width) - std::max(left, other.left);
    }
    int Rows(const Cells& other) const {
        return std::min(bottom + height, other.bottom + other.height) - std::max(bottom, other.bottom);
    }
    bool Overlaps(const Cells& other) const { return Columns(other) > 0 && Rows(other) > 0; }
    // One direction must meet exactly while the other really overlaps, so the parts share an edge.
    // Two that meet only at a corner have 0 in both and don't count.
    bool Touches(const Cells& other) const {
        return std::min(Columns(other), Rows(other)) == 0 && std::max(Columns(other), Rows(other)) > 0;
    }
};

// Beside other parts and near the middle, with guns in front.
std::pair<int, int> FreePlace(const List<Shared<Parts>>& ship, int kind) {
    constexpr int kFarthest = 28;
    // Weapons are drawn to the right of the middle, everything else to the left.
    const int wishedX = Rules::TakesWeaponEquipment(kind) ? 3 : -3;
    std::vector<Cells> taken;
    // Parts in the cargo take up no room on the ship.
    for (const Shared<Parts>& part : ship)
        if (!part->is_in_cargo) taken.emplace_back(part->kind_parts, part->x, part->y);
    std::pair<int, int> best;
    double least = std::numeric_limits<double>::max();
    for (int x = -kFarthest; x <= kFarthest; ++x)
        for (int y = -kFarthest; y <= kFarthest; ++y) {
            // A column away from the wish costs 1.5 and a row costs 1. For a gun (3, 2) costs 2
            // and (5, 0) costs 3, so the first is preferred.
            const double far = 1.5 * std::abs(x - wishedX) + std::abs(y);
            const Cells cells(kind, x, y);
            // The distance is compared first, which spares the search through all parts for most
            // cells. Among equally near places the first one found stays.
            if (far >= least || std::ranges::any_of(taken, [&](const Cells& one) { return cells.Overlaps(one); }) ||
                std::ranges::none_of(taken, [&](const Cells& one) { return cells.Touches(one); }))
                continue;
            least = far;
            best = {x, y};
        }
    // When no place is free and touching, this is still (0, 0).
    return best;
}

}  // namespace

DailyPlayer::DailyPlayer() {
    // The clock must stand before Begin logs in, since that is already a request to the server.
    HoldTime(true);  // Every run begins at the same date.
    server.Seed(1);
    Begin();
}

DailyPlayer::~DailyPlayer() { HoldTime(false); }

JsonValue DailyPlayer::Ask(const std::string& script, JsonObject fields) {
    fields.Add("skey", skey);
    for (const char* field : kZeros) fields.Add(field, 0);  // Whoever fills in one of these has done so by now.
    for (const char* field : kEmptyLists) fields.Add(field, "[]");
    // Any request may have changed the captain, even one that was refused, so the copy is given up
    // without looking at the answer.
    known = false;
    return JsonValue::Parse(server.Answer(script, fields.ToJson()));
}

bool DailyPlayer::Do(const std::string& script, JsonObject fields) {
    return Ask(script, std::move(fields))["rst"].AsInt() == 1;
}

void DailyPlayer::PassMinutes(int minutes) { server.Pass(minutes * 60); }

const Captain& DailyPlayer::Me() const {
    // exchange marks the copy as fresh and tells whether it was so before, so several questions
    // between two requests cost one fetch. The reference stays the same while its content changes
    // after the next request. That is why loops that send requests walk over a list of their own.
    if (!std::exchange(known, true)) server.Arrange([this](const Captain& captain) { me = captain; });
    return me;
}

int DailyPlayer::Centre() const { return CentreLevel(Me()); }

void DailyPlayer::Begin() {
    // The key must be set before the next request, because Ask sends it along.
    skey = Ask("do_login.php", {{"login_type", 100}, {"uuid", "phone"}})["skey"].AsText();
    Do("sc_home.php");
    Do("sc_event.php");
}

// The order matters. Finished work frees robots and rewards fill the stocks before she spends, and
// she travels first because targets are taken from the sector she is in. Fight returns false when
// she is worn out, finds nobody or is turned away, and that ends the round early; a lost fight
// does not. Repairs come after the fights, and then she spends what they brought.
void DailyPlayer::Visit(int fights) {
    Begin();
    FinishWork();
    Harvest();
    Collect();
    Listen();
    Spend();
    Travel();
    for (int fight = 0; fight < fights && Fight(); ++fight) {
        Collect();
        Listen();
    }
    Repair();
    Spend();
    Collect();
}

// What the game reports to the missions that run.
void DailyPlayer::Report(int type, int value1, int value2, int value3, int number) {
    // The loop keeps its own list because Do makes the captain's copy stale.
    const List<Mission> missions = Me().missions;
    for (const Mission& mission : missions) {
        if (mission.complete) continue;
        for (const Progress& progress : mission.goals) {
            // A goal is told only if it is still open, is of this type and fits the values.
            const LUTBlackBoxGoal& row = GoalRow(progress);
            if (progress.value >= row.need_value || row.black_box_type != type ||
                !Missions::GoalFits(row, value1, value2, value3))
                continue;
            // The server is sent the new total and not the increase: with 3 done and number 2,
            // value_1 is 5.
            Do("do_black_box_check.php", {{"id_black_box", mission.id},
                                          {"id_lut_black_box", mission.row},
                                          {"id_lut_black_box_goal", progress.goal},
                                          {"value_1", progress.value + number}});
            // Counts what was reported, whatever the server answered.
            steps += number;
        }
    }
}

void DailyPlayer::FinishWork() {
    for (const OwnPart& part : List<OwnPart>(Me().parts)) {
        // The request is sent only for work whose time is up, since the conditions before it end
        // the test early.
        if (!part.working || part.workEnd > Me().now || !Do("do_parts_upgrade_complete.php", {{"id_parts", part.id}}))
            continue;
        const int type = Missions::GetPartsType(part.kind);
        // The level is from before the work was finished. Above 0 it was an upgrade, and the part
        // now has one level more; 0 means that it was newly built.
        if (part.level > 0) {
            Report(Missions::UPGRADE_PART, part.kind, part.level + 1, type);
            continue;
        }
        // Told twice because a goal may name either the kind or only the type; the value that is
        // not meant is 0.
        Report(Missions::CONSTRUCT_PART, part.kind);
        Report(Missions::CONSTRUCT_PART, 0, type);
    }
}

void DailyPlayer::Harvest() {
    for (const OwnPart& part : List<OwnPart>(Me().parts))
        if (part.kind == PD_food || part.kind == PD_iron) Do("do_get_pd.php", {{"id_parts", part.id}});
}

void DailyPlayer::Collect() {
    // The numbers 1, 2 and 3 go to the server as event_type. The plus sign at each use turns the
    // name into a plain int.
    enum { Newbie = 1, Monthly, LevelUp };
    for (const Mission& mission : List<Mission>(Me().missions))
        if (mission.complete && !mission.rewarded) Do("do_black_box_get_rwd.php", {{"id_black_box", mission.id}});
    for (const Mail& mail : List<Mail>(Me().mails))
        if (!mail.is_get) Do("do_get_mail.php", {{"id_mail", mail.id_mail}});
    for (const int id : List<int>(Me().levelReached))
        Do("do_event_got_reward.php", {{"event_type", +LevelUp}, {"id_reward", id}});
    // Whole days: 200'000 seconds are day 2. The same division must give newbieDay and attendDay,
    // or she would ask again on a day already paid.
    const int64_t today = Me().now / 86'400;
    if (Me().newbieDay != today)
        Do("do_event_got_reward.php", {{"event_type", +Newbie}, {"id_reward", Me().attended + 1}});
    if (Me().attendDay != today)
        Do("do_event_got_reward.php", {{"event_type", +Monthly}, {"id_reward", Me().attendedMonth + 1}});
    // Asked for without checking whether it is due; a refusal changes nothing here.
    Do("do_arrest_get_acc_rwd.php", {{"id_lut_arrest_acc_rwd", Me().huntReward + 1}});
    // The count is taken once, so the loop ends even if the server refuses. Boxes that come out of
    // boxes wait for the next call.
    for (int boxes = CountOf(Me(), kGiftBox); boxes > 0; --boxes) Do("do_gotcha.php", {{"id_lut_item", kGiftBox}});
}

// She goes wherever somebody wants to speak to her.
void DailyPlayer::Listen() {
    // The limit ends the loop if the server keeps refusing an event, which would otherwise be
    // found again each time.
    for (int most = 40; most > 0; --most) {
        const auto next = std::ranges::find_if(Me().events, [this](const StoryEvent& event) {
            const LUTEvent& row = *Numbers().dicLUTEvent.At(event.row);
            // The mission that has to be done before this event can be heard. It stands in cv_1 or
            // ev_1 depending on the row, and 0 means that there is no such condition.
            const int mission = row.condition_type == CONDITION_TYPE::BLACKBOX_COMPLETE ? row.cv_1
                                : row.event_type == EVENT_TYPE::EVENT_CHECK             ? row.ev_1
                                                                                        : 0;
            return mission == 0 || MissionDone(Me(), mission);
        });
        // No request lies between the search and this line, so next and end() belong to the same
        // list.
        if (next == Me().events.end()) return;
        Do("do_event_complete.php", {{"id_event", next->id}});
    }
}

void DailyPlayer::Repair() {
    // Counted before the repair, as afterwards nothing would be left to count for the report.
    const auto broken = std::ranges::count_if(Me().parts, [](const OwnPart& part) { return part.durability < 100; });
    if (broken > 0 && Do("do_parts_repair_all.php")) Report(Missions::PARTS_REPAIR, 0, 0, 0, static_cast<int>(broken));
}

ShipStrength DailyPlayer::MyStrength() const { return StrengthOf(TellShip(Me())); }

double DailyPlayer::ChanceAgainst(const SectorObject& target) const {
    return ChanceToBeat(MyStrength(), StrengthOf(ShipOf(target)));
}

double DailyPlayer::ChanceAgainst(int level) const {
    const List<Shared<Parts>> ship = TellShip(Me());
    // Parts still being worked on count as finished here, so this is the chance with the whole
    // ship ready.
    for (const Shared<Parts>& part : ship) part->is_complete = 1;
    // The leading :: is needed, because the member of the same name hides the free function.
    return ::ChanceAgainst(StrengthOf(ship), level);
}

// She hunts whom she can beat, and flies to where he hides or to where the world quest is fought out.
void DailyPlayer::Travel() {
    constexpr int kWantedListQuest = 23, kHomeSector = 2;
    if (!Me().quests.Contains(kWantedListQuest)) return;
    // Taken before the hunt is accepted and still used for the sector below, so she can set off in
    // the same visit.
    const SectorObject wanted = WantedShip(Me());
    if (!Me().hunting && wanted.object_level > 0 && ChanceAgainst(wanted) >= kFairChance)
        Do("do_arrest_get_mission.php", {{"id_lut_arrest", Me().hunt}});
    const WorldQuestState quest = WorldQuestOf(Me());
    // The world quest goes before the hunt, and with neither she returns to the home sector.
    const int sector = quest.open ? quest.sector : Me().hunting ? wanted.id_lut_sector : kHomeSector;
    if (sector != Me().sector) Do("do_sector_move.php", {{"id_sector", sector}});
}

// Whom a mission asks for comes first, then whoever is of her size.
std::optional<SectorObject> DailyPlayer::ChooseTarget() {
    // Asks for the sector's objects first; the request also makes Me fetch them anew.
    Do("sc_sector_new.php");
    std::vector<SectorObject> targets;
    // Quest targets stay at the front in their own order, and unlike the others they are not
    // checked for level or shield.
    for (const auto& object : QuestObjects(Me()))
        if (object->object_type == OBJ_npc || object->object_type == OBJ_monster) targets.push_back(*object);
    // A number and not an iterator, since adding to the vector may move its elements. The iterator
    // is made once the vector has stopped growing.
    const size_t named = targets.size();
    std::ranges::copy_if(Me().objects, std::back_inserter(targets), [this](const SectorObject& object) {
        return object.object_level <= Centre() && object.dt_shield <= Me().now &&
               (object.object_type == OBJ_npc || object.object_type == OBJ_monster || object.object_type == OBJ_player);
    });
    const auto others = targets.begin() + static_cast<std::ptrdiff_t>(named);
    // Shuffled before a stable sort, so targets that rank the same stay in random order.
    std::shuffle(others, targets.end(), luck);
    std::stable_sort(others, targets.end(), [this](const SectorObject& one, const SectorObject& other) {
        // Wanted ones come first and then the higher level: a wanted one of level 3 stands before
        // an unwanted one of level 9, and that one before an unwanted one of level 4.
        return std::pair(IsWanted(one), one.object_level) > std::pair(IsWanted(other), other.object_level);
    });
    for (const SectorObject& target : targets)
        if (target.pvp_flag < 50'000 && ChanceAgainst(target) >= kFairChance) return target;
    return {};
}

bool DailyPlayer::IsWanted(const SectorObject& target) const {
    return std::ranges::any_of(Me().missions, [&](const Mission& mission) {
        return !mission.complete && std::ranges::any_of(mission.goals, [&](const Progress& progress) {
            const LUTBlackBoxGoal& row = GoalRow(progress);
            // A goal already reached no longer makes anyone wanted, even if the mission has others
            // open.
            if (progress.value >= row.need_value) return false;
            switch (row.black_box_type) {
                case BLACK_BOX_TYPE::MONSTER_BATTLE_WIN:
                    // These values must be the same as those Fight reports after a win, or she
                    // would hunt targets that then don't count.
                    return target.object_type == OBJ_monster && Missions::GoalFits(row, 0, target.object_level, 0);
                case BLACK_BOX_TYPE::PVPWIN: return target.object_type == OBJ_player;
                case BLACK_BOX_TYPE::NPC_BATTLE_WIN:
                case BLACK_BOX_TYPE::ALLNPCEXCEPTONE:
                    return target.object_type == OBJ_npc &&
                           Missions::GoalFits(row, target.npc_type, Me().sector, target.sub_type);
                default: return false;
            }
        });
    });
}

bool DailyPlayer::Fight() {
    constexpr int kWornOut = 45;  // percent of its durability, at which a ship stays in the dock
    const auto sound =
        std::ranges::count_if(Me().parts, [](const OwnPart& part) { return part.durability > kWornOut; });
    // At least half of her parts must be sound: with 9 parts 5 are enough and 4 are not, with 8
    // parts 4 are enough.
    if (sound * 2 < Me().parts.Count()) return false;
    const std::optional<SectorObject> target = ChooseTarget();
    if (!target) return false;
    // Part of two script names, the one that opens the fight and the one that takes its result.
    const char* const kind = target->object_type == OBJ_npc       ? "npc"
                             : target->object_type == OBJ_monster ? "monster"
                                                                  : "pvp";
    const double chance = ChanceAgainst(*target);
    if (!Do(Concat("do_", kind, ".php"), {{"id_object", target->id_object}})) return false;
    // The draw is even between 0 and 1, so a chance of 0.7 wins in seven of ten cases.
    const bool won = std::uniform_real_distribution<double>(0, 1)(luck) < chance;
    JsonObject result = {{"is_win", won}, {"parts_borken_num", Me().parts.Count()}};
    for (int i = 0; i < Me().parts.Count(); ++i) {
        result.Add(Concat("id_parts_broken_", i), Me().parts[i].id);
        // A win costs less the better the chance was: at 0.7 each part is reported with 50. A
        // defeat reports 100 for all of them.
        result.Add(Concat("parts_broken_per_", i), won ? static_cast<int>(100 * (1.2 - chance)) : 100);
    }
    const JsonValue reply = Ask(Concat("do_result_", kind, ".php"), std::move(result));
    ++fought;
    // She has fought, so the visit may go on. Missions hear only of wins.
    if (!won) return true;
    if (target->object_type == OBJ_npc) {
        Report(Missions::NPC_BATTLE_WIN, target->npc_type, Me().sector, target->sub_type);
        Report(Missions::ALLNPCEXCEPTONE, target->npc_type, Me().sector, target->sub_type);
    }
    if (target->object_type == OBJ_monster) Report(Missions::MONSTER_BATTLE_WIN, 0, target->object_level);
    if (target->object_type == OBJ_player) Report(Missions::PVPWIN, target->object_level);
    Report(Missions::NPC_BATTLE, target->npc_type, Me().sector);
    // The amount comes from the server's reply, so the reply is kept instead of only its success.
    Report(Missions::RES_GET_ACC, 2, 0, 0, reply["add_iron_num"].AsInt());
    if (Me().craft1 > 0) Report(Missions::ITCT_OUT, 0, 0, 0, Me().craft1);
    return true;
}

// What a mission asks for beside fights and parts.
void DailyPlayer::DoDeeds() {
    for (const Mission& mission : List<Mission>(Me().missions)) {
        if (mission.complete) continue;
        for (const Progress& progress : mission.goals) {
            const LUTBlackBoxGoal& row = GoalRow(progress);
            // Only what is still open is worked on. DoDeed may be refused, and then it is tried
            // again at the next Spend.
            if (progress.value < row.need_value) DoDeed(row);
        }
    }
}

void DailyPlayer::DoDeed(const LUTBlackBoxGoal& goal) {
    switch (goal.black_box_type) {
        case BLACK_BOX_TYPE::CONSTRUCT_PART:
            // A goal names a kind in bv_1, or leaves it 0 and names a type in bv_2.
            if (goal.bv_1 != 0) Build(goal.bv_1);
            if (goal.bv_2 == Missions::GetPartsType(SKILL_spot_attack)) Build(SKILL_spot_attack);
            return;
        case BLACK_BOX_TYPE::UPGRADE_PART:
            for (const OwnPart& part : List<OwnPart>(Me().parts))
                if (part.kind == goal.bv_1 && part.kind != Comandcenter) Raise(part);
            return;
        case BLACK_BOX_TYPE::CONSTRUCT_SHIP_UPGRADE:
            // Reported only if the server agreed, so that no progress is claimed for a step that
            // was refused.
            if (Do("do_spt_upgrade.php")) Report(Missions::CONSTRUCT_SHIP_UPGRADE);
            return;
        case BLACK_BOX_TYPE::MOVE_SECTOR:
            if (Do("do_sector_move.php", {{"id_sector", 2}, {"is_free_move", 1}})) Report(Missions::MOVE_SECTOR, 2);
            return;
        case BLACK_BOX_TYPE::CHANGENICKNAME:
            if (Do("do_nickname_change.php", {{"nickname", "Tamsin"}})) Report(Missions::CHANGENICKNAME);
            return;
        case BLACK_BOX_TYPE::CONSTRUCT_ITCT:
            for (int craft = 0; craft < 3; ++craft) Do("do_itct_construct.php", {{"kind_itct", 1}, {"pd_index", 1}});
            // The report carries all the craft she has and not only those ordered just now.
            if (Me().craft1 >= 3) Report(Missions::CONSTRUCT_ITCT, 0, 0, 0, Me().craft1);
            return;
        case BLACK_BOX_TYPE::COLONY_BATTLE_WIN: return ConquerColony();
        // For this type bv_1 tells what is asked for, and the second switch reads it.
        case BLACK_BOX_TYPE::COMPLETE_FROM_CONDITION: break;
        default: return;
    }
    switch (goal.bv_1) {
        case story::FitEquipment: Do("do_equip_tuto.php"); return;
        case story::MakeEquipment: Do("do_equip_create.php", {{"food_num", 10'000}, {"iron_num", 10'000}}); return;
        case story::JoinGuild: Do("do_guild_join.php", {{"id_guild", OtherGuilds().back().id}}); return;
        case story::FightInRaid: return Raid();
        default: return;
    }
}

void DailyPlayer::ConquerColony() {
    Do("do_itct_construct.php", {{"kind_itct", 1}, {"pd_index", 1}});
    for (const Colony& colony : List<Colony>(Me().colonies)) {
        // She attacks only with more than twice as many craft as there are guards: against 3
        // guards she needs 7.
        if (colony.mine || colony.sector != Me().sector || Me().craft1 <= 2 * colony.guards1) continue;
        if (!Do("do_colony.php", {{"id_object", colony.id}})) continue;
        // The result is fixed: two craft sent out, one back, and the colony won.
        Do("do_result_colony.php", {{"is_win", 1}, {"itct_live_num_401", 1}, {"itct_num_401", 2}});
        // One conquest is enough for a call, so the loop ends here.
        return Report(Missions::COLONY_BATTLE_WIN, colony.type);
    }
}

void DailyPlayer::Raid() {
    PassMinutes(1);  // Whoever was fighting the boss when she came has finished by then.
    const int wave = Ask("sc_raid.php")["current_wave"].AsInt();
    const int battle = Ask("do_raid_monster.php", {{"id_wave", wave}})["id_battle"].AsInt();
    // Without a battle number above 0 no fight was opened, and there is nothing to end.
    if (battle > 0) Do("do_raid_monster_end.php", {{"id_wave", wave}, {"id_battle", battle}});
}

// Somebody asks for it once her guns have kept up.
bool DailyPlayer::WantsLargerCentre() const {
    return std::ranges::any_of(Me().missions, [](const Mission& mission) {
        // Every mission must have at least one goal, since the first is read even if the mission
        // is complete.
        const LUTBlackBoxGoal& goal = GoalRow(mission.goals.front());
        return !mission.complete && goal.black_box_type == BLACK_BOX_TYPE::UPGRADE_PART && goal.bv_1 == Comandcenter;
    });
}

bool DailyPlayer::IsAskedToGrow() const {
    // At the highest stage this is simply true. Below it she is asked by a goal for the centre, or
    // by an open weapons mission that is not one of the daily errands.
    return Centre() == kStageCount || WantsLargerCentre() ||
           std::ranges::any_of(Me().missions, [](const Mission& mission) {
               return !mission.complete && GoalRow(mission.goals.front()).bv_3 == story::kWeapons &&
                      std::ranges::count(story::kDailyErrands, mission.row) == 0;
           });
}

void DailyPlayer::Spend() {
    // The ship must have a command centre, as the result of the search is used unchecked. It is
    // copied because the requests below renew the captain.
    const OwnPart heart = *std::ranges::find(Me().parts, +Comandcenter, &OwnPart::kind);
    // If the larger centre is asked for but can't be started yet, nothing else is bought, or it
    // would be put off again and again. If it does start, she goes on with what is left.
    if (!heart.working && Centre() < kStageCount && WantsLargerCentre() && !Raise(heart))
        return;  // She saves up for it.
    // Missions come before her own wishes, so they have the first claim on the stocks.
    DoDeeds();
    for (const int kind : kWishes)
        for (int most = 100; most > 0 && Build(kind); --most) {
        }
    // The part that lags behind most gains most.
    List<OwnPart> parts = Me().parts;
    // Sorted by the centre level that the part's present step belongs to, lowest first, so what
    // lags furthest behind gets the stocks first.
    std::ranges::stable_sort(parts, {}, [](const OwnPart& part) { return RowOf(part)->cc_level_limit; });
    for (const OwnPart& part : parts)
        if (IsArmament(part.kind) || part.kind == PD_food || part.kind == PD_iron) Raise(part);
    // There is no row beyond the last level, so ship may be null.
    const auto ship = Numbers().GetLUTSPT(Me().shipLevel + 1);
    if (ship && Me().stocks.uranium > ship->upgrade_uranium + kUraniumKept) Do("do_spt_upgrade.php");
}

bool DailyPlayer::CanStart(const GeneralLUTParts& step) const {
    // Checks only for an idle robot and for food, iron and core. The centre's level and the
    // modules are up to the caller.
    const Prices::Amounts price = Prices::OfStep(step);
    return BusyRobots(Me()) < Numbers().GetLUTSPT(Me().shipLevel)->max_build_num && Me().stocks.food >= price.food &&
           Me().stocks.iron >= price.iron && Me().stocks.core >= price.core;
}

bool DailyPlayer::Raise(const OwnPart& part) {
    const auto step = Numbers().GetGeneralParts(part.kind, part.level + 1);
    // No step means that the part is at its highest level. The centre is exempt from the limit,
    // which is measured against its own level.
    if (!step || part.working || (part.kind != Comandcenter && step->cc_level_limit > Centre())) return false;
    // HasModulesFor must come last, because it buys and mixes: called earlier it would spend
    // uranium on a step she can't start.
    if (!CanStart(*step) || !HasModulesFor(*step)) return false;
    return Do("do_parts_upgrade.php", {{"id_parts", part.id}});
}

bool DailyPlayer::Build(int kind) {
    // Each kind that is passed in needs a row for level 1, since step is used unchecked.
    const auto step = Numbers().GetGeneralParts(kind, 1);
    const auto centre = Numbers().GetGeneralParts(Comandcenter, Centre());
    // The centre's level, the number allowed of this kind and the population each set a limit, and
    // reaching a limit exactly is allowed for the population: 95 and 5 more fit into 100.
    if (step->cc_level_limit > Centre() || CountOfKind(Me(), kind) >= Numbers().GetLutPartsNumLimit(kind, Centre()) ||
        Population(Me(), false) + step->population_parts > centre->max_population_parts || !CanStart(*step))
        return false;
    const auto [x, y] = FreePlace(TellShip(Me()), kind);
    return Do("do_parts_construct.php", {{"kind_parts", kind}, {"x", x}, {"y", y}});
}

// A step's module is made from what battles bring; for the rest of it she pays.
bool DailyPlayer::HasModulesFor(const GeneralLUTParts& step) {
    if (step.upgrade_bp_set == 0) return true;
    // Only the first item of the set is looked at.
    const ItemCount module = Numbers().GetLUTBpSet(step.upgrade_bp_set)->Items()[0];
    const int missing = module.count - CountOf(Me(), module.id_lut_item);
    if (missing <= 0) return true;
    // The first recipe that makes the module decides; others for the same module are not tried.
    for (const auto& [id, recipe] : Numbers().dicLUTItemMix) {
        if (recipe->id_lut_item != module.id_lut_item) continue;
        for (const auto& [material, number] : recipe->Materials()) {
            // For 2 missing modules at 3 pieces each, with 4 in stock, she has to buy 2.
            const int lacks = number * missing - CountOf(Me(), material);
            const auto price = Numbers().GetLUTItem(material);
            // Material 0 is an empty place in the recipe. This stands before the price is used, as
            // such a place needs none.
            if (material == 0 || lacks <= 0) continue;
            // At a cost of 10 for each of 2 pieces she needs 320 uranium, so that 300 remain. What
            // was bought for the same recipe before a refusal stays with her for the next attempt.
            if (price->buy_cost * lacks + kUraniumKept > Me().stocks.uranium ||
                !Do("do_buy_blueprint.php", {{"id_lut_item", material}, {"num", lacks}}))
                return false;
        }
        return Do("do_item_mix.php", {{"id_lut_item", module.id_lut_item}, {"mix_num", missing}});
    }
    // Reached when there is no recipe for the module, and since some are still missing the answer
    // is no.
    return CountOf(Me(), module.id_lut_item) >= module.count;
}
