#include "server/rules/Story.h"

#include "server/rules/Items.h"
#include "server/rules/Ship.h"

namespace {

// What an event of the table does; the others happen in the game alone.
enum Action { NewRumor = 3, NewMission = 4, MenuButton = 8, AddItems = 13, RemoveItems = 14 };
enum Condition { AtOnce = 1, MissionEnds = 10 };
// Goals that count what happens, one at a time. The game reports all others with their new value.
constexpr std::array kCountedGoals = {2, 4, 6, 23, 27, 28};
constexpr int kNamedWin = 23;

// The events of a quest, in the order in which they happen.
std::vector<int> EventsOf(int quest) {
    std::vector<int> events;
    for (const auto& [id, row] : Numbers().dicLUTEvent)
        if (row->id_lut_quest == quest) events.push_back(id);
    std::sort(events.begin(), events.end());
    return events;
}

int QuestOf(int event) { return Numbers().dicLUTEvent.At(event)->id_lut_quest; }

bool Pending(const Captain& captain, int quest) {
    return std::any_of(captain.events.begin(), captain.events.end(),
                       [quest](const StoryEvent& event) { return QuestOf(event.row) == quest; });
}

}  // namespace

bool OpenQuests(Captain& captain) {
    if (captain.tutorial != -1) return false;
    bool opened = false;
    for (const auto& [id, quest] : Numbers().dicLUTQuest) {
        if (quest->need_level > CentreLevel(captain) || captain.quests.Contains(id) || Pending(captain, id)) continue;
        if (quest->need_quest > 0 && !captain.quests.Contains(quest->need_quest)) continue;
        const std::vector<int> events = EventsOf(id);
        if (events.empty()) continue;
        captain.events.push_back({captain.NewId(), events.front()});
        opened = true;
    }
    return opened;
}

void ForgetUnknownRows(Captain& captain) {
    std::erase_if(captain.events, [](const StoryEvent& event) { return !Numbers().dicLUTEvent.Contains(event.row); });
    std::erase_if(captain.missions, [](const Mission& mission) {
        return !Numbers().dicLUTBlackBox.Contains(mission.row) ||
               std::ranges::any_of(
                   mission.goals, [](const Progress& one) { return !Numbers().dicLUTBlackBoxGoal.Contains(one.goal); });
    });
}

static void Happen(Captain& captain, const LUTEvent& row, List<NewMyItem>& added, List<NewMyItem>& removed) {
    const int count = std::max(1, row.ev_2);
    if (row.event_type == NewMission) AddMission(captain, row.ev_1);
    if (row.event_type == MenuButton && !captain.menus.Contains(row.ev_1)) captain.menus.push_back(row.ev_1);
    if (row.event_type == NewRumor) {
        Rumor rumor;
        rumor.id_rumor = captain.NewId();
        rumor.id_lut_rumor = row.ev_1;
        rumor.id_user = captain.id;
        captain.rumors.push_back(rumor);
    }
    if (row.event_type == AddItems) {
        AddItem(captain, row.ev_1, count);
        added.push_back(ItemChange(row.ev_1, count));
    }
    if (row.event_type == RemoveItems && CountOf(captain, row.ev_1) >= count) {
        TakeItem(captain, row.ev_1, count);
        removed.push_back(ItemChange(row.ev_1, count));
    }
}

// The game sends some completions twice; the second finds nothing to end.
void CompleteEvent(Captain& captain, int id_event, List<NewMyItem>& added, List<NewMyItem>& removed) {
    const auto found = std::find_if(captain.events.begin(), captain.events.end(),
                                    [id_event](const StoryEvent& event) { return event.id == id_event; });
    if (found == captain.events.end()) return;
    const int event = found->row;
    const LUTEvent& row = *Numbers().dicLUTEvent.At(event);
    if (row.condition_type == MissionEnds && !MissionDone(captain, row.cv_1)) return;
    captain.events.erase(found);
    Happen(captain, row, added, removed);

    const std::vector<int> events = EventsOf(row.id_lut_quest);
    const auto next = std::upper_bound(events.begin(), events.end(), event);
    if (next != events.end()) captain.events.push_back({captain.NewId(), *next});
    else captain.quests.push_back(row.id_lut_quest);
    OpenQuests(captain);
}

void BeginMissions(Captain& captain) {
    OpenQuests(captain);
    const auto next = [&captain] {
        return std::find_if(captain.events.begin(), captain.events.end(), [](const StoryEvent& event) {
            const LUTEvent& row = *Numbers().dicLUTEvent.At(event.row);
            return row.condition_type == AtOnce && row.event_type == NewMission;
        });
    };
    List<NewMyItem> none;
    for (auto event = next(); event != captain.events.end(); event = next())
        CompleteEvent(captain, event->id, none, none);
}

void AddMission(Captain& captain, int row) {
    if (MissionOf(captain, row) || !Numbers().dicLUTBlackBox.Contains(row)) return;
    Mission mission;
    mission.id = captain.NewId();
    mission.row = row;
    mission.since = captain.now;
    for (const auto& [id, goal] : Numbers().dicLUTBlackBoxGoal)
        if (goal->id_lut_black_box == row) mission.goals.push_back({id, 0});
    captain.missions.push_back(mission);
}

Mission* MissionOf(Captain& captain, int row) {
    for (Mission& mission : captain.missions)
        if (mission.row == row) return &mission;
    return nullptr;
}

bool MissionDone(const Captain& captain, int row) {
    const Mission* mission = MissionOf(const_cast<Captain&>(captain), row);
    return mission && mission->complete;
}

static bool Reached(const Mission& mission) {
    return std::all_of(mission.goals.begin(), mission.goals.end(), [](const Progress& progress) {
        return progress.value >= Numbers().dicLUTBlackBoxGoal.At(progress.goal)->need_value;
    });
}

bool Count(Captain& captain, int id_mission, int goal, int value) {
    for (Mission& mission : captain.missions) {
        if (mission.id != id_mission || mission.complete) continue;
        for (Progress& progress : mission.goals) {
            if (progress.goal != goal) continue;
            const LUTBlackBoxGoal& row = *Numbers().dicLUTBlackBoxGoal.At(goal);
            const bool counted =
                std::find(kCountedGoals.begin(), kCountedGoals.end(), row.black_box_type) != kCountedGoals.end();
            progress.value = std::min(row.need_value, counted ? progress.value + 1 : std::max(progress.value, value));
        }
        mission.complete = Reached(mission);
        captain.missionNews |= mission.complete;
        return mission.complete;
    }
    return false;
}

bool CountNamedWin(Captain& captain, int id_named) {
    bool done = false;
    for (const Mission& mission : List<Mission>(captain.missions))
        for (const Progress& progress : mission.goals) {
            const LUTBlackBoxGoal& row = *Numbers().dicLUTBlackBoxGoal.At(progress.goal);
            if (row.black_box_type == kNamedWin && row.bv_1 == id_named)
                done |= Count(captain, mission.id, progress.goal, 1);
        }
    return done;
}

Shared<BlackBox> Tell(const Mission& mission, const Captain& captain) {
    auto told = Make<BlackBox>();
    told->id_black_box = mission.id;
    told->id_lut_black_box = mission.row;
    told->id_user = captain.id;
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
    for (const StoryEvent& event : captain.events)
        text += (text.empty() ? "" : "@") + Join({event.id, event.row, 0}, '_');
    return text;
}

// Finished missions stay until their reward has been taken, and for good where they unlock something in the game.
std::string PackMissions(const Captain& captain) {
    std::string text;
    for (const Mission& mission : captain.missions) {
        if (mission.rewarded && std::ranges::count(kUnlockingMissions, mission.row) == 0) continue;
        if (!text.empty()) text += '@';
        text +=
            Join({mission.id, mission.row, captain.id, mission.since, mission.complete, mission.rewarded, mission.seen},
                 '_');
        std::string goals;
        for (const Progress& progress : mission.goals)
            goals += (goals.empty() ? "" : "#") + Join({progress.goal, mission.id, progress.value}, '%');
        text += '_' + goals;
    }
    return text;
}

// A card for each goal of a running mission that leads somewhere.
std::string PackCards(const Captain& captain) {
    std::string text;
    for (const Mission& mission : captain.missions) {
        if (mission.complete) continue;
        for (const Progress& progress : mission.goals)
            if (Numbers().dicLUTModal.Contains(progress.goal))
                text += (text.empty() ? "" : "@") + Join({mission.id * 10 + progress.goal % 10, progress.goal}, '_');
    }
    return text;
}
