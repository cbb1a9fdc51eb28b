#include "missions/BlackBoxManager.h"

#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"

template struct Registered<BlackBoxManager>;

static std::string RewardKey(int id_black_box) {
    return Concat("BLACKBOXRWDGET_", WWWServer::instance()->id_user, "_", id_black_box);
}

Shared<BlackBox> BlackBoxManager::GetBlackBox(int id_lut_black_box) const {
    for (const auto& box : arrBlackBox)
        if (box->id_lut_black_box == id_lut_black_box) return box;
    return {};
}

// Several missions may share a goal: the last one counts.
int BlackBoxManager::GetBlackBoxHaveValue(int id_lut_black_box_goal) const {
    int value = 0;
    for (const auto& box : arrBlackBox)
        for (const auto& goal : box->arr_black_box_goal)
            if (goal->id_lut_black_box_goal == id_lut_black_box_goal) value = goal->have_value;
    return value;
}

bool BlackBoxManager::IsBlackBoxGoalComplete(int id_lut_black_box_goal, int more) const {
    const Shared<LUTBlackBoxGoal>* row = WWWServer::instance()->dicLUTBlackBoxGoal.Find(id_lut_black_box_goal);
    if (!row) return false;
    for (const auto& box : arrBlackBox)
        for (const auto& goal : box->arr_black_box_goal)
            if (goal->id_lut_black_box_goal == id_lut_black_box_goal)
                return goal->have_value + more >= (*row)->need_value;
    return false;
}

bool BlackBoxManager::GotBlackBoxRwd(int id_black_box) const {
    return Preferences::GetInt(RewardKey(id_black_box)) == 1;
}

void BlackBoxManager::SetBlackBoxRwdGet(int id_black_box) {
    for (const auto& box : arrBlackBox) {
        if (box->id_black_box != id_black_box) continue;
        box->is_complete = box->is_get_rwd = 1;
        box->is_check_notice = 0;
        WWWServer::instance()->DoCheckNoticeBlackBox(box->id_lut_black_box);
        Preferences::SetInt(RewardKey(id_black_box), 1);
        Preferences::Save();
        return;
    }
}

// Where the server calls a reward untaken, the mark was made for a player of the same number on another server.
void BlackBoxManager::SetBlackBox(const List<Shared<BlackBox>>& missions) {
    arrBlackBox = missions;
    for (const Shared<BlackBox>& mission : missions)
        if (mission->is_get_rwd == 0 && GotBlackBoxRwd(mission->id_black_box))
            Preferences::SetInt(RewardKey(mission->id_black_box), 0);
}

void BlackBoxManager::ConnectSocial() {}

void BlackBoxManager::BattleEnter() {}
