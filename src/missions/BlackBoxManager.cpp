#include "missions/BlackBoxManager.h"

#include "base/construction/UIConstructionPanel.h"
#include "core/IfAlive.h"
#include "core/player/PublicFunc.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "shared/SectorObject.h"
#include "shared/parts/PartTable.h"
#include "shared/replies/EventReplies.h"

template struct Registered<BlackBoxManager>;

namespace {

constexpr int kShipUpgradeMission = 3, kSkillMission = 31;  // Holding them unlocks what they ask for.

// A goal's second value may name a pair of levels in place of a sector: 1001 is 4 and 5, 1002 is 6 and 7, and so on.
constexpr KindRange kLevelClasses{1001, 1005};

// Missions can ask for one of these: guns against craft, rockets, and what blueprints brought at first.
constexpr KindRange kMarkedWeaponKinds[] = {{ATK_vulcan, ATK_mini_cannon}, {ATK_guidemissile, ATK_wide_laser}};

const LUTBlackBoxGoal* RowOfGoal(const BlackBoxGoal& goal) {
    const auto* row = WWWServer::instance()->dicLUTBlackBoxGoal.Find(goal.id_lut_black_box_goal);
    return row ? row->get() : nullptr;
}

std::tuple<std::string, int, int> GoalKey(const BlackBox& mission, const BlackBoxGoal& goal) {
    return {WWWServer::instance()->skey, mission.id_black_box, goal.id_lut_black_box_goal};
}

bool TargetIsInLevelClass(int levelClass) {
    const Shared<SectorObject>& target = SectorManager::instance()->battleObject;
    const int lower = 2 * (levelClass - kLevelClasses.first) + 4;
    return target && KindRange{lower, lower + 1}.Has(target->object_level);
}

// A single digit asks for a grade, a multiple of ten for a hull, any other number for both.
bool ShipClassFits(int wanted, int sub_type) {
    if (wanted == 0) return true;
    if (wanted < 10) return sub_type % 10 == wanted;
    return wanted % 10 == 0 ? KindRange{wanted, wanted + 9}.Has(sub_type) : sub_type == wanted;
}

}  // namespace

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
    for (const auto& box : arrBlackBox) {
        if (box->arr_black_box_goal.Absent()) return false;
        for (const auto& goal : box->arr_black_box_goal)
            if (goal->id_lut_black_box_goal == id_lut_black_box_goal)
                return goal->have_value + more >= (*row)->need_value;
    }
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
        rewarded.emplace(WWWServer::instance()->skey, id_black_box);
        break;
    }
    const bool rewardWaits =
        std::ranges::any_of(arrBlackBox, [](const auto& box) { return box->is_complete == 1 && box->is_get_rwd == 0; });
    if (rewardWaits || !GameManager::IsCreate() || !GameManager::instance()->homeNotice) return;
    GameManager::instance()->homeNotice->is_black_box_notice = 0;
    GameManager::instance()->CheckNewMark();
}

// The goal that a report is about, while its mission runs.
Shared<BlackBoxGoal> BlackBoxManager::GoalOf(const BlackBoxQueueData& report) const {
    const Shared<BlackBox> mission = GetBlackBox(report.id_lut_black_box);
    if (!mission || mission->is_complete == 1) return {};
    for (const Shared<BlackBoxGoal>& goal : mission->arr_black_box_goal)
        if (goal->id_lut_black_box_goal == report.id_lut_black_box_goal) return goal;
    return {};
}

// A reply that was written before a report may arrive after the report's own answer.
void BlackBoxManager::AddConfirmedProgress() {
    for (const Shared<BlackBox>& mission : arrBlackBox)
        for (const Shared<BlackBoxGoal>& goal : mission->arr_black_box_goal) {
            const auto told = confirmed.find(GoalKey(*mission, *goal));
            if (told != confirmed.end()) goal->have_value = std::max(goal->have_value, told->second);
        }
}

// The server doesn't know yet what waits to be reported. Without it, the next deed would count from too low a value.
void BlackBoxManager::AddUnansweredReports() {
    for (auto& [id_user, report, valueBefore] : blackBoxQDataQueue) {
        if (id_user != WWWServer::instance()->id_user) continue;
        const Shared<BlackBoxGoal> goal = GoalOf(report);
        if (!goal) continue;
        valueBefore = goal->have_value;
        goal->have_value = std::max(goal->have_value, report.have_value);
    }
}

// Called when the list of missions has come after a new login. It already counts the reports that reached the server
// and whose answers were lost, so those aren't sent again.
void BlackBoxManager::ResumeReports() {
    unansweredLogin.reset();
    ForgetReportsOfOthers();
    std::erase_if(blackBoxQDataQueue, [this](const WaitingReport& waiting) {
        const Shared<BlackBoxGoal> goal = GoalOf(waiting.report);
        return !goal || goal->have_value >= waiting.report.have_value;
    });
    SendNextReport();
}

void BlackBoxManager::SetBlackBox(const List<Shared<BlackBox>>& missions) {
    arrBlackBox = missions;
    loginOfMissions = requests::LatestLogin();
    AddConfirmedProgress();
    if (unansweredLogin && unansweredLogin != requests::LatestLogin()) ResumeReports();
    AddUnansweredReports();
    // Where the server calls a reward untaken, its answer is older than the reward, or the mark was made for a player
    // of the same number on another server.
    for (const Shared<BlackBox>& mission : missions) {
        if (mission->is_get_rwd != 0 || !GotBlackBoxRwd(mission->id_black_box)) continue;
        if (rewarded.contains({WWWServer::instance()->skey, mission->id_black_box}))
            mission->is_complete = mission->is_get_rwd = 1;
        else Preferences::SetInt(RewardKey(mission->id_black_box), 0);
    }
    if (!GameManager::IsCreate() || !GameManager::instance()->uiConstruction) return;
    GameManager& game = *GameManager::instance();
    if (!PublicFunc::instance()->bBattleIng) {
        game.bUseCSUpgradeBtn = GetBlackBox(kShipUpgradeMission) != nullptr;
        game.bUseSkillPartsBtn = GetBlackBox(kSkillMission) != nullptr;
        game.uiConstruction->ShowUnlockedButtons();
    }
    game.modalPopScrollView->SetModalPopScrollViewQuestOnly();
}

void BlackBoxManager::AddBlackBox(int id_lut_black_box) {
    if (GetBlackBox(id_lut_black_box)) return;
    for (const auto& [id, row] : WWWServer::instance()->dicLUTBlackBoxGoal) {
        if (row->id_lut_black_box != id_lut_black_box) continue;
        const auto mission = Make<BlackBox>();
        mission->id_black_box = mission->id_lut_black_box = id_lut_black_box;
        mission->arr_black_box_goal = {Make<BlackBoxGoal>(BlackBoxGoal{id, id_lut_black_box, 0})};
        return arrBlackBox.push_back(mission);
    }
}

bool BlackBoxManager::GoalFits(const LUTBlackBoxGoal& goal, int value1, int value2, int value3) {
    const auto same = [](int wanted, int value) { return wanted == 0 || wanted == value; };
    const auto atLeast = [](int limit, int value) { return limit == 0 || value >= limit; };
    const auto atMost = [](int limit, int value) { return limit == 0 || value <= limit; };
    const bool byLevel = kLevelClasses.Has(goal.bv_2);
    switch (goal.black_box_type) {
        case NPC_BATTLE_WIN:
            return same(goal.bv_1, value1) && (byLevel ? TargetIsInLevelClass(goal.bv_2) : same(goal.bv_2, value2)) &&
                   ShipClassFits(goal.bv_3, value3);
        case ALLNPCEXCEPTONE:
            if (goal.bv_1 != 0 && goal.bv_1 == value1) return false;
            return byLevel ? TargetIsInLevelClass(goal.bv_2) && ShipClassFits(goal.bv_3, value3)
                           : same(goal.bv_2, value2) && same(goal.bv_3, value3);
        case MONSTER_BATTLE_WIN: return goal.bv_1 == value1 && value2 >= goal.bv_2;
        case UPGRADE_PART: return same(goal.bv_1, value1) && atLeast(goal.bv_2, value2) && atLeast(goal.bv_3, value3);
        case PVPWIN: return atLeast(goal.bv_1, value1) && atMost(goal.bv_2, value1) && same(goal.bv_3, value3);
        case ONRANK: return atMost(goal.bv_1, value1) && atLeast(goal.bv_2, value1) && same(goal.bv_3, value3);
        case COMPLETE_REPAIR:
        case CONNECTSOCIAL: return true;
        default: return same(goal.bv_1, value1) && same(goal.bv_2, value2) && same(goal.bv_3, value3);
    }
}

void BlackBoxManager::BlackBoxCheck(BLACK_BOX_TYPE type, int value1, int value2, int value3, int num) {
    for (const Shared<BlackBox>& mission : arrBlackBox) {
        if (mission->is_complete == 1) continue;
        for (const Shared<BlackBoxGoal>& goal : mission->arr_black_box_goal) {
            const LUTBlackBoxGoal* row = RowOfGoal(*goal);
            if (!row || row->black_box_type != type || !GoalFits(*row, value1, value2, value3)) continue;
            const int before = goal->have_value;
            goal->have_value = type == CONSTRUCT_ITCT ? num : before + num;
            Report(*mission, goal->id_lut_black_box_goal, goal->have_value, before);
        }
    }
}

void BlackBoxManager::Report(const BlackBox& mission, int id_lut_black_box_goal, int have_value, int valueBefore) {
    blackBoxQDataQueue.push_back({WWWServer::instance()->id_user,
                                  {mission.id_black_box, mission.id_lut_black_box, id_lut_black_box_goal, have_value},
                                  valueBefore});
    if (!bServerChecking && !unansweredLogin) SendNextReport();
}

// They would count for this player.
void BlackBoxManager::ForgetReportsOfOthers() {
    std::erase_if(blackBoxQDataQueue,
                  [](const auto& waiting) { return waiting.id_user != WWWServer::instance()->id_user; });
}

// A report that is refused is lost, and the next one follows. One without an answer waits for the missions that come
// with the next login. They may be there already: a report that pauses between two tries hears late of a login.
void BlackBoxManager::SendNextReport() {
    ForgetReportsOfOthers();
    bServerChecking = !blackBoxQDataQueue.empty();
    if (!bServerChecking) return;
    const auto refused = [this, login = requests::LatestLogin()](const DefaultMsg& refusal) {
        if (refusal.ecode == 0 && refusal.ecode_detail == 0) {
            if (loginOfMissions > login) return SendNextReport();
            unansweredLogin = login;
            bServerChecking = false;
            return;
        }
        TakeBackReport();
        EndReport();
    };
    WWWServer::instance()->DoBlackBoxCheck(blackBoxQDataQueue.front().report,
                                           IfAlive(this, &BlackBoxManager::DoBlackBoxCheckEnd), IfAlive(this, refused));
}

// The goal shows again what it had. While later deeds for it wait, that is for the last of them to say.
void BlackBoxManager::TakeBackReport() {
    const auto& [id_user, report, valueBefore] = blackBoxQDataQueue.front();
    const Shared<BlackBoxGoal> goal = GoalOf(report);
    if (!goal || id_user != WWWServer::instance()->id_user) return;
    const auto later = std::find_if(blackBoxQDataQueue.begin() + 1, blackBoxQDataQueue.end(),
                                    [&](const auto& waiting) { return GoalOf(waiting.report) == goal; });
    if (later != blackBoxQDataQueue.end()) {
        later->valueBefore = valueBefore;
        return;
    }
    goal->have_value = valueBefore;
    if (GameManager::IsCreate() && GameManager::instance()->modalPopScrollView)
        GameManager::instance()->modalPopScrollView->SetModalPopScrollViewQuestOnly();
}

void BlackBoxManager::EndReport() {
    blackBoxQDataQueue.pop_front();
    SendNextReport();
}

void BlackBoxManager::DoBlackBoxCheckEnd(DoBlackBoxCheckOutput& reply) {
    EndReport();  // First, so that nothing that goes wrong below holds up the queue.
    for (const Shared<BlackBox>& mission : reply.arrBlackBox)
        for (const Shared<BlackBoxGoal>& goal : mission->arr_black_box_goal)
            confirmed[GoalKey(*mission, *goal)] = goal->have_value;
    SetBlackBox(reply.arrBlackBox);
    if (GameManager::IsCreate() && reply.is_black_box_complete_notice == 1)
        AnnounceCompletedMission(PopupManager::instance()->IsShowPop() != PopupManager::POP_loading);
    if (reply.is_need_update_event == 1) EventManager::instance()->BlackBoxCheckCompelte(reply.arrEvent);
}

std::string BlackBoxManager::TextOf(const LUTBlackBoxGoal& goal, const std::string& key) {
    return Format(Localized(key), goal.bv_2);
}

int BlackBoxManager::GetPartsType(int kind_parts) {
    using enum EPartsType;
    switch (RoleOfPart(kind_parts)) {
        case comandcenter:
        case product_resource:
        case product_itct:
        case hangar_itct:
        case study_itct:
        case power_system: return 1;
        case attack: return 2;
        case defence: return 3;
        case skill: return 4;
        default: return 0;
    }
}

void BlackBoxManager::PartsConstruct(int kind_parts) {
    BlackBoxCheck(CONSTRUCT_PART, kind_parts);
    PartsTypeConstruct(GetPartsType(kind_parts), AnyHas(kMarkedWeaponKinds, kind_parts));
}

void BlackBoxManager::ForcedConstructAttackParts(int value) {
    const Shared<BlackBox> mission = GetBlackBox(kWeaponsMission);
    if (!mission) return;
    const List<Shared<BlackBoxGoal>>& goals = mission->arr_black_box_goal;
    const BlackBoxGoal first = goals.empty() ? BlackBoxGoal() : *goals[0];
    Report(*mission, first.id_lut_black_box_goal, value, first.have_value);
}

Shared<BlackBoxGoal> BlackBoxManager::CraftGoal() const {
    for (const Shared<BlackBox>& mission : arrBlackBox)
        for (const Shared<BlackBoxGoal>& goal : mission->arr_black_box_goal)
            if (const LUTBlackBoxGoal* row = RowOfGoal(*goal);
                row && row->black_box_type == CONSTRUCT_ITCT && mission->is_complete == 0)
                return goal;
    return {};
}

// A report of this kind sets the goal's value, so the craft built before have to be in it.
void BlackBoxManager::ConstructItct(int count) {
    if (const Shared<BlackBoxGoal> goal = CraftGoal()) BlackBoxCheck(CONSTRUCT_ITCT, 0, 0, 0, goal->have_value + count);
}

bool BlackBoxManager::CheckConstructItct(int natters, int marcelines, int swordfishes) {
    const Shared<BlackBoxGoal> goal = CraftGoal();
    if (!goal) return false;
    const LUTBlackBoxGoal& row = *RowOfGoal(*goal);
    // What another player of this device has built doesn't count.
    const std::string owner = Concat("BLACK_BOX_TYPE.CONSTRUCT_ITCT_USER_", row.id_lut_black_box);
    const int id_user = WWWServer::instance()->id_user;
    const bool own = Preferences::GetInt(owner, id_user) == id_user;
    Preferences::SetInt(owner, id_user);
    int built = 0;
    for (int kind = 1; const int count : {natters, marcelines, swordfishes}) {
        const std::string key = Concat("BLACK_BOX_TYPE.CONSTRUCT_ITCT", kind++, "_", row.id_lut_black_box);
        Preferences::SetInt(key, own ? std::max(Preferences::GetInt(key), count) : count);
        built += Preferences::GetInt(key);
    }
    Preferences::Save();
    BlackBoxCheck(CONSTRUCT_ITCT, 0, 0, 0, std::min(built, row.need_value));
    return true;
}
