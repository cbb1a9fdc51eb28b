// What the QA panel asks for. Its quests are the story's missions: the one in progress is the last that the player was
// given and has not completed, and its progress is that of its first goal.
#include "server/Script.h"
#include "server/rules/Occasions.h"
#include "server/rules/Story.h"

namespace {

const Script supportGet("support_get.php", [](Captain& captain, const Asked&) {
    GetSupportOutput reply;
    for (const auto& [id, row] : Numbers().dicLUTBlackBox) {
        WorldQuestEntry& quest = *reply.arrWQ.emplace_back(Make<WorldQuestEntry>());
        quest.id = id;
        quest.name = row->title.substr(row->title.find(']') + 1);  // without a mark such as "[ARREST]"
    }
    for (const Mission& mission : captain.missions) {
        if (mission.complete || mission.goals.empty()) continue;
        reply.wq_id = mission.row;
        reply.have_value = mission.goals[0].value;
        reply.need_value = Numbers().dicLUTBlackBoxGoal.At(mission.goals[0].goal)->need_value;
    }
    reply.worldquest_time = WorldQuestOf(captain).secondsLeft;
    return reply;
});

// The mission begins anew, behind all others. Those go on, since the story may wait for them.
const Script supportSet("support_set.php", [](Captain& captain, const Asked& asked) {
    const int row = asked["wq_id"].AsInt();
    if (!Numbers().dicLUTBlackBox.Contains(row)) Refuse(0, Why::NoEvent);
    std::erase_if(captain.missions, [row](const Mission& mission) { return mission.row == row; });
    AddMission(captain, row);
    Mission& mission = captain.missions.back();
    if (mission.goals.empty()) return DefaultMsg{};
    const int needed = Numbers().dicLUTBlackBoxGoal.At(mission.goals[0].goal)->need_value;
    mission.goals[0].value = std::clamp(asked["wq_have_value"].AsInt(), 0, needed);
    mission.complete = mission.goals.size() == 1 && mission.goals[0].value == needed;
    return DefaultMsg{};
});

}  // namespace
