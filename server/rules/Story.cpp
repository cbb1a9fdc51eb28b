/*
 * Leads a captain through quests and missions. A quest is a chain of table rows, of which the
 * current one waits in captain.events; CompleteEvent ends it, lets its effect happen and brings up
 * the next, and the end of a chain may open further quests. Events add missions, and missions that
 * are done let waiting events end. Progress comes from the game's reports, from battles and from
 * what the captain already has. Rows are looked up without a check, so ForgetUnknownRows has to
 * run on a loaded captain before the rest.
 */
#include "server/rules/Story.h"

#include "server/rules/Attacks.h"
#include "server/rules/Colonies.h"
#include "server/rules/Items.h"
#include "server/rules/Occasions.h"
#include "server/rules/Odds.h"
#include "server/rules/Ship.h"
#include "server/rules/Time.h"
#include "server/tables/StoryKinds.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"

namespace {

const LUTEvent& EventRow(const StoryEvent& event) { return *Numbers().dicLUTEvent.At(event.row); }
const LUTBlackBoxGoal& GoalRow(const Progress& progress) { return *Numbers().dicLUTBlackBoxGoal.At(progress.goal); }

// The events of a quest, in the order in which they happen.
std::vector<int> EventsOf(int quest) {
    // The order is that of the row numbers. CompleteEvent searches this list with upper_bound and
    // needs it sorted.
    std::vector<int> events;
    for (const auto& [id, row] : Numbers().dicLUTEvent)
        if (row->id_lut_quest == quest) events.push_back(id);
    std::sort(events.begin(), events.end());
    return events;
}

// Takes the number of a table row, StoryEvent::row, and not StoryEvent::id, which is given out
// anew for each captain.
int QuestOf(int event) { return Numbers().dicLUTEvent.At(event)->id_lut_quest; }

// A quest that has begun has an event waiting here until its chain ends. OpenQuests relies on that
// not to begin it twice.
bool Pending(const Captain& captain, int quest) {
    return std::any_of(captain.events.begin(), captain.events.end(),
                       [quest](const StoryEvent& event) { return QuestOf(event.row) == quest; });
}

// Whether the quest begins with the wish for a larger command centre. In the first hour nobody has to wait for that.
bool WantsLargerCentre(const LUTEvent& first) {
    // Quests that ask for a centre of level 2, 3 or 4 open without a look at her guns.
    constexpr int kFirstToWaitFor = 5;
    // For this type of event, ev_1 names the mission that it adds, and the goals are searched for
    // those of that mission.
    return first.event_type == EVENT_TYPE::BLACKBOX_TASK_ADD &&
           std::ranges::any_of(Numbers().dicLUTBlackBoxGoal, [&first](const auto& entry) {
               const LUTBlackBoxGoal& goal = *entry.second;
               return goal.id_lut_black_box == first.ev_1 && goal.black_box_type == BLACK_BOX_TYPE::UPGRADE_PART &&
                      goal.bv_1 == Comandcenter && goal.bv_2 >= kFirstToWaitFor;
           });
}

// The map's ships grow with the command centre, and it can't be lowered again.
bool HaveGunsKeptUp(const Captain& captain) {
    constexpr double kFairStart = 0.6;  // the chance against the first ships of the next level
    // Any one of three things is enough. At centre level 4 they are the arms mission for level 5
    // done, no gun steps left, or a chance of at least 0.6 against level 5.
    const int centre = CentreLevel(captain);
    // Whoever has done all that was asked of her guns must hear what comes next.
    return MissionDone(captain, story::ArmsRaceFor(centre + 1)) || GunStepsLeft(captain) == 0 ||
           ChanceAgainst(StrengthOf(TellShip(captain)), centre + 1) >= kFairStart;
}

// Parts in the hold don't count, and a ship without parts counts as whole. The division drops the
// fraction: 100, 50 and 49 give 66.
int AverageDurability(const Captain& captain) {
    int sum = 0, count = 0;
    for (const OwnPart& part : captain.parts) {
        if (part.stored) continue;
        sum += part.durability;
        ++count;
    }
    return count == 0 ? 100 : sum / count;
}

// Whether the event ends without a word from the game, which would report it late or never.
bool EndsOnServer(const Captain& captain, const LUTEvent& row) {
    // Looks only at what the captain's state can prove. Conditions not listed wait for the game's
    // report or for NoteBattle.
    switch (row.condition_type) {
        case CONDITION_TYPE::IMMEDIATELY:
            return row.event_type == EVENT_TYPE::GET_REWARD_MAIL || row.event_type == EVENT_TYPE::SHOW_CONNECTSOCIAL;
        case CONDITION_TYPE::BLACKBOX_COMPLETE:
            // The one excepted event goes on waiting for the game even when its mission is done.
            return row.id_lut_event != story::kFoodRaisedEvent && MissionDone(captain, row.cv_1);
        case CONDITION_TYPE::NONE: return row.event_type == EVENT_TYPE::SHOW_CHANGENICKNAME && !captain.name.empty();
        case CONDITION_TYPE::COLLECTION_ITEM_CLICK:  // Older saves wait for it since before their level allowed that.
            return CountOf(captain, row.cv_1) > 0 &&
                   CentreLevel(captain) >= Numbers().dicLUTQuest.At(row.id_lut_quest)->need_level;
        case CONDITION_TYPE::CHECK_PARTS_DURABILITY: return AverageDurability(captain) <= row.cv_1;
        default: return false;
    }
}

// The mission that must be done before the event can end; 0 for none.
int AwaitedMission(const LUTEvent& row) {
    // The mission's number stands in cv_1 or in ev_1, depending on which field makes the event
    // wait. CompleteEvent uses this to turn down early reports, and PackMissions to keep a mission
    // in the list.
    if (row.condition_type == CONDITION_TYPE::BLACKBOX_COMPLETE) return row.cv_1;
    return row.event_type == EVENT_TYPE::EVENT_CHECK ? row.ev_1 : 0;
}

// Ends the events that fit, also those that come up meanwhile.
void CompleteEach(Captain& captain, const std::function<bool(const LUTEvent&)>& fits) {
    // Items gained or taken on the way do change the captain's own, but the lists of them end here
    // and no caller sees them.
    List<NewMyItem> untold;
    // The search starts anew each time, because CompleteEvent erases from the list and adds to it.
    // `fits` may only accept events that CompleteEvent will really end: one whose mission isn't
    // done would stay and be found without end.
    const auto next = [&] { return std::ranges::find_if(captain.events, fits, EventRow); };
    for (auto event = next(); event != captain.events.end(); event = next())
        CompleteEvent(captain, event->id, untold, untold);
}

// A mission without goals counts as complete. The news flag is only ever raised here, so a later
// unfinished mission doesn't hide an earlier finished one.
void NoteIfReached(Captain& captain, Mission& mission) {
    mission.complete = std::ranges::all_of(
        mission.goals, [](const Progress& progress) { return progress.value >= GoalRow(progress).need_value; });
    captain.missionNews |= mission.complete;
}

// Marks the goals of running missions as reached for which `isMet` says so.
void ReachGoals(Captain& captain, const std::function<bool(const LUTBlackBoxGoal&)>& isMet) {
    // Complete missions are skipped, so their values stay as they are and they raise no news
    // again.
    for (Mission& mission : captain.missions) {
        if (mission.complete) continue;
        for (Progress& progress : mission.goals)
            if (isMet(GoalRow(progress))) progress.value = GoalRow(progress).need_value;
        NoteIfReached(captain, mission);
    }
}

// Judges by how things stand now, not by a record. A deed counts only if CountDeeds runs while it
// still shows, but a goal once reached stays reached.
bool HasDone(const Captain& captain, story::Deed deed) {
    switch (deed) {
        case story::FitEquipment:
            return std::ranges::any_of(captain.layouts, [](const Layout& layout) {
                return std::ranges::any_of(layout.places, [](const Place& place) { return !place.equips.empty(); });
            });
        case story::MakeEquipment: return !captain.makings.empty();
        case story::JoinGuild: return captain.guild.id != 0;
        case story::FightInRaid:
            return std::ranges::any_of(captain.guild.waves, [&captain](const Wave& wave) {
                return std::ranges::count(wave.battles, captain.id, &RaidBattle::user) > 0;
            });
    }
    // The deed is cast from a number in a table and may be none of those above.
    return false;
}

// A goal may ask for any shield or any skill, and the ship may hold all that it is allowed to.
bool OwnsOfClass(const Captain& captain, int partClass) {
    // The first range is empty, so a class that is neither defences nor skills is owned by nobody.
    constexpr KindRange kNothing{0, -1}, kShields{DEF_all, DEF_nightingale};
    const KindRange kinds = partClass == story::kDefences ? kShields
                            : partClass == story::kSkills ? kSkillParts
                                                          : kNothing;
    return std::ranges::any_of(captain.parts,
                               [&](const OwnPart& part) { return part.level > 0 && kinds.Has(part.kind); });
}

// What can be done only once may have been done before the mission asked for it, or its report got lost.
void CountWhatStands(Captain& captain) {
    // This sets a goal straight to its needed value instead of counting, so it suits only what can
    // be read from her present state.
    ReachGoals(captain, [&captain](const LUTBlackBoxGoal& goal) {
        // Parts in the hold count as well.
        const auto owns = [&](int level) {
            return std::ranges::any_of(
                captain.parts, [&](const OwnPart& part) { return part.kind == goal.bv_1 && part.level >= level; });
        };
        switch (goal.black_box_type) {
            case BLACK_BOX_TYPE::CONSTRUCT_PART:
                // A part of the class is enough only where the goal asks for a single one.
                return owns(1) || (goal.need_value == 1 && OwnsOfClass(captain, goal.bv_2));
            case BLACK_BOX_TYPE::UPGRADE_PART: return owns(goal.bv_2);
            case BLACK_BOX_TYPE::COLONY_BATTLE_WIN: return OwnColonies(captain) > 0;
            case BLACK_BOX_TYPE::CHANGENICKNAME: return !captain.name.empty();
            default: return false;
        }
    });
}

// An ev_3 of 7 picks the title and the text that end in 7. The item and its number go into the
// mail, not to the captain.
void SendLetter(Captain& captain, const LUTEvent& row) {
    const std::string number = std::to_string(row.ev_3);
    Mail& mail = SendPermanentMail(captain, "STRKEY#MAIL#STORY#TITLE" + number, "STRKEY#MAIL#STORY#TEXT" + number);
    mail.id_item = row.ev_1;
    mail.item_num = row.ev_2;
}

// The server's side of an event.
void Happen(Captain& captain, const LUTEvent& row, List<NewMyItem>& added, List<NewMyItem>& removed) {
    // This hangs on the row's own number and comes on top of what the event's type does.
    if (row.id_lut_event == story::kAmbushEvent) Ambush(captain);
    // A row that gives no number means one item.
    const int count = std::max(1, row.ev_2);
    switch (row.event_type) {
        case EVENT_TYPE::BLACKBOX_TASK_ADD: return AddMission(captain, row.ev_1);
        // Reaches all goals of the named mission, whatever they ask for, provided it is running.
        case EVENT_TYPE::BLACKBOX_POWER_COMPLETE:
            return ReachGoals(captain, [&row](const auto& goal) { return goal.id_lut_black_box == row.ev_1; });
        case EVENT_TYPE::RUMOR_ACTIVE: return captain.rumors.push_back({captain.NewId(), row.ev_1, captain.id});
        case EVENT_TYPE::GET_REWARD_MAIL: return SendLetter(captain, row);
        case EVENT_TYPE::BOTTOM_MENU_ADD:
            // A menu is listed once, even if several events add it.
            if (!captain.menus.Contains(row.ev_1)) captain.menus.push_back(row.ev_1);
            return;
        case EVENT_TYPE::ITEM_ADD:
        case EVENT_TYPE::GET_REWARD:
            AddItem(captain, row.ev_1, count);
            return added.push_back(ItemChange(row.ev_1, count));
        case EVENT_TYPE::ITEM_DEL:
            // With too few of the item nothing is taken or reported, but the story goes on, as the
            // event has already been removed.
            if (CountOf(captain, row.ev_1) < count) return;
            TakeItem(captain, row.ev_1, count);
            return removed.push_back(ItemChange(row.ev_1, count));
        default: return;
    }
}

}  // namespace

// Begins every quest whose conditions hold now by adding its first event, and tells whether there
// was one. It is safe to call repeatedly, since finished and running quests are passed over.
bool OpenQuests(Captain& captain) {
    if (captain.tutorial != -1) return false;
    bool opened = false;
    for (const auto& [id, quest] : Numbers().dicLUTQuest) {
        if (quest->need_level > CentreLevel(captain) || captain.quests.Contains(id) || Pending(captain, id)) continue;
        if (quest->need_quest > 0 && !captain.quests.Contains(quest->need_quest)) continue;
        const std::vector<int> events = EventsOf(id);
        // A quest without events has no first one to begin with, and none whose end could mark it
        // as done.
        if (events.empty()) continue;
        if (WantsLargerCentre(*Numbers().dicLUTEvent.At(events.front())) && !HaveGunsKeptUp(captain)) continue;
        captain.events.push_back({captain.NewId(), events.front()});
        opened = true;
    }
    return opened;
}

// EventRow and GoalRow expect their rows to exist, so this comes before anything that uses them;
// MakeSound calls it first. One unknown goal removes its whole mission.
void ForgetUnknownRows(Captain& captain) {
    std::erase_if(captain.events, [](const StoryEvent& event) { return !Numbers().dicLUTEvent.Contains(event.row); });
    std::erase_if(captain.missions, [](const Mission& mission) {
        return !Numbers().dicLUTBlackBox.Contains(mission.row) ||
               std::ranges::any_of(
                   mission.goals, [](const Progress& one) { return !Numbers().dicLUTBlackBoxGoal.Contains(one.goal); });
    });
}

// The game sends some completions twice; the second finds nothing to end.
void CompleteEvent(Captain& captain, int id_event, List<NewMyItem>& added, List<NewMyItem>& removed) {
    const auto found = std::ranges::find(captain.events, id_event, &StoryEvent::id);
    if (found == captain.events.end()) return;
    // This refers to the table's row and not to the captain's event, so it outlives the erasure
    // below.
    const LUTEvent& row = EventRow(*found);
    // A report that comes too early changes nothing: the event stays and can be reported again.
    if (const int mission = AwaitedMission(row); mission != 0 && !MissionDone(captain, mission)) return;
    // Done before Happen, since `found` wouldn't survive a change to the list.
    captain.events.erase(found);
    Happen(captain, row, added, removed);

    // In a quest with the rows 101, 102 and 105, the end of 102 leads to 105, and the end of 105
    // finishes the quest.
    const std::vector<int> events = EventsOf(row.id_lut_quest);
    const auto next = std::ranges::upper_bound(events, row.id_lut_event);
    if (next == events.end()) {
        // Noted before OpenQuests runs, so that quests which need this one can open and it doesn't
        // begin again itself.
        captain.quests.push_back(row.id_lut_quest);
        OpenQuests(captain);
        return;
    }
    // A copy, because the call below erases the event from the list.
    const StoryEvent following = captain.events.emplace_back(StoryEvent{captain.NewId(), *next});
    // A prize travels with this reply: no other could tell the game of it.
    if (EventRow(following).event_type == EVENT_TYPE::GET_REWARD) CompleteEvent(captain, following.id, added, removed);
}

// One call may end several events in a row, until one has to wait for the game or the player.
void AdvanceStory(Captain& captain) {
    CompleteEach(captain, [&captain](const LUTEvent& row) { return EndsOnServer(captain, row); });
}

void ResumeStory(Captain& captain) {
    // The order matters: new quests may bring events, what stands may complete missions, and only
    // then can the events that wait for those missions end.
    OpenQuests(captain);
    CountWhatStands(captain);
    AdvanceStory(captain);
    // Some foes can't be attacked, only provoked by a tap. One who is still there waits for the next tap.
    for (StoryEvent& event : captain.events) {
        // If row 312 waits for a mission and row 311 was the tap on the same cv_3, she goes back
        // to 311. This relies on the tap having the number just below. The new id keeps a late
        // report about the old event from ending this one.
        const Shared<LUTEvent>* before = Numbers().dicLUTEvent.Find(event.row - 1);
        if (EventRow(event).condition_type == CONDITION_TYPE::BLACKBOX_COMPLETE && before &&
            (*before)->condition_type == CONDITION_TYPE::SECTOR_OBJECT_CLICK && (*before)->cv_3 == EventRow(event).cv_3)
            event = {captain.NewId(), event.row - 1};
    }
}

// For goals of this type, bv_1 holds the number of the deed.
void CountDeeds(Captain& captain) {
    ReachGoals(captain, [&captain](const LUTBlackBoxGoal& goal) {
        return goal.black_box_type == BLACK_BOX_TYPE::COMPLETE_FROM_CONDITION &&
               HasDone(captain, static_cast<story::Deed>(goal.bv_1));
    });
}

void NoteBattle(Captain& captain, const BattleFacts& battle) {
    ReachGoals(captain, [&battle](const LUTBlackBoxGoal& goal) {
        return battle.won && goal.black_box_type == BLACK_BOX_TYPE::NAMED_NPC_BATTLE_WIN && goal.bv_1 == battle.named;
    });
    // Goals come first. An event brought up by the end of another is tested against the same
    // battle, so one fight may end several in a row.
    CompleteEach(captain, [&battle](const LUTEvent& row) {
        return (row.condition_type == CONDITION_TYPE::ENEMY_ITCT_MEET && battle.enemyHadCraft) ||
               (row.condition_type == CONDITION_TYPE::PARTS_BROKEN && battle.lostPart) ||
               (row.condition_type == CONDITION_TYPE::BATTLE_WIN_100 && battle.won && !battle.lostPart);
    });
}

// Ends only events that add a mission at once. Other immediate ones are left to AdvanceStory or to
// the game's report.
void BeginMissions(Captain& captain) {
    OpenQuests(captain);
    CompleteEach(captain, [](const LUTEvent& row) {
        return row.condition_type == CONDITION_TYPE::IMMEDIATELY && row.event_type == EVENT_TYPE::BLACKBOX_TASK_ADD;
    });
}

void AddMission(Captain& captain, int row) {
    // A captain gets each mission once: a finished one that is still listed also prevents a
    // second.
    if (MissionOf(captain, row) || !Numbers().dicLUTBlackBox.Contains(row)) return;
    Mission mission;
    mission.id = captain.NewId();
    mission.row = row;
    mission.since = captain.now;
    for (const auto& [id, goal] : Numbers().dicLUTBlackBoxGoal)
        if (goal->id_lut_black_box == row) mission.goals.push_back({id, 0});
    captain.missions.push_back(mission);
    // This comes after the mission has joined the list, since only listed missions are looked at.
    // It may be complete from the start.
    CountWhatStands(captain);
}

// The pointer leads into the captain's list and holds only until missions are added or removed.
Mission* MissionOf(Captain& captain, int row) {
    for (Mission& mission : captain.missions)
        if (mission.row == row) return &mission;
    return nullptr;
}

bool MissionDone(const Captain& captain, int row) {
    // The cast only lets both share one search; nothing is changed through it. A mission she never
    // got counts as not done.
    const Mission* mission = MissionOf(const_cast<Captain&>(captain), row);
    return mission && mission->complete;
}

// Returns true only when this very report completes the mission. Reports for a mission that is
// already complete or unknown give false.
bool Count(Captain& captain, int id_mission, int goal, int value) {
    for (Mission& mission : captain.missions) {
        if (mission.id != id_mission || mission.complete) continue;
        for (Progress& progress : mission.goals) {
            if (progress.goal != goal || !CountsHere(captain, GoalRow(progress))) continue;
            const LUTBlackBoxGoal& row = *Numbers().dicLUTBlackBoxGoal.At(goal);
            // Won battles are counted here one by one, whatever number the game sends; for other
            // goals it sends the total so far.
            const int reached = Rules::CountsWonBattles(row.black_box_type) ? progress.value + 1 : value;
            // Progress never falls and stops at the goal. With 3 of 5 reached, a report of 2
            // leaves 3 and a report of 9 gives 5.
            progress.value = std::min(row.need_value, std::max(progress.value, reached));
        }
        NoteIfReached(captain, mission);
        return mission.complete;
    }
    return false;
}

Shared<BlackBox> Tell(const Mission& mission, const Captain& captain) {
    auto told = Make<BlackBox>();
    told->id_black_box = mission.id;
    told->id_lut_black_box = mission.row;
    told->id_user = captain.id;
    // This is the time since the mission began, not a moment, so captain.now must be up to date.
    told->dt = captain.now - mission.since;
    told->is_complete = mission.complete;
    told->is_get_rwd = mission.rewarded;
    told->is_check_notice = mission.seen;
    for (const Progress& progress : mission.goals) {
        auto goal = Make<BlackBoxGoal>();
        goal->id_lut_black_box_goal = progress.goal;
        goal->id_black_box = mission.id;
        goal->have_value = progress.value;
        told->arr_black_box_goal.push_back(goal);
    }
    return told;
}

std::string PackEvents(const Captain& captain) {
    std::string text;
    // Event 12 of row 305 is written with the fields 12, 305 and 0.
    for (const StoryEvent& event : captain.events) AddEntry(text, Join({event.id, event.row, 0}, '_'));
    return text;
}

// Finished missions stay until their reward has been taken and no event waits for them, and for good where they unlock
// something in the game.
std::string PackMissions(const Captain& captain) {
    std::string text;
    for (const Mission& mission : captain.missions) {
        // A waiting event may still refer to a mission whose reward has been taken.
        const bool awaited = std::ranges::any_of(
            captain.events, [&](const StoryEvent& event) { return AwaitedMission(EventRow(event)) == mission.row; });
        if (mission.rewarded && !awaited && std::ranges::count(kUnlockingMissions, mission.row) == 0) continue;
        // The fields have no names, so their order carries the meaning. The goals come last, with
        // '#' between them and '%' inside each, which keeps them apart from the '_' of the
        // mission.
        const std::string state =
            Join({mission.id, mission.row, captain.id, mission.since, mission.complete, mission.rewarded, mission.seen},
                 '_');
        std::string goals;
        for (const Progress& progress : mission.goals)
            AddEntry(goals, Join({progress.goal, mission.id, progress.value}, '%'), '#');
        AddEntry(text, state + '_' + goals);
    }
    return text;
}

// A card for each goal of a running mission that leads somewhere.
std::string PackCards(const Captain& captain) {
    std::string text;
    for (const Mission& mission : captain.missions) {
        if (mission.complete) continue;
        // Mission 42 with goal 1053 gets the card number 423. The cards of a mission differ only
        // as long as the last digits of its goals do. Ids are limited to 100 million when a save
        // is read, so ten times as much still fits an int.
        for (const Progress& progress : mission.goals)
            if (Numbers().dicLUTModal.Contains(progress.goal))
                AddEntry(text, Join({mission.id * 10 + progress.goal % 10, progress.goal}, '_'));
    }
    return text;
}
