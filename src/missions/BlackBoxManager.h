// The player's missions ("black boxes"). Screens report what she does; each goal that it fits advances here, and the
// change goes to the server, one request at a time. The server decides when a mission is complete.
#pragma once

#include <deque>
#include "core/MonoSingleton.h"
#include "shared/Records.h"
#include "shared/StoryKinds.h"

struct DoBlackBoxCheckOutput;
struct LUTBlackBoxGoal;

class BlackBoxManager : public MonoSingleton<BlackBoxManager> {
public:
    using enum BLACK_BOX_TYPE;
    static constexpr int kWeaponsMission = 28;

    List<Shared<BlackBox>> arrBlackBox;  // In the server's order.
    bool bServerChecking = false;        // A report is on its way; later ones wait.

    void SetBlackBox(const List<Shared<BlackBox>>& missions);
    void AddBlackBox(int id_lut_black_box);  // Until the server's next list has it.
    Shared<BlackBox> GetBlackBox(int id_lut_black_box) const;
    int GetBlackBoxHaveValue(int id_lut_black_box_goal) const;
    // Whether one of the missions has that goal, and it is reached with so much more.
    bool IsBlackBoxGoalComplete(int id_lut_black_box_goal, int more) const;
    // Whether this device has taken a mission's reward, and that it has.
    bool GotBlackBoxRwd(int id_black_box) const;
    void SetBlackBoxRwdGet(int id_black_box);

    void CheckTwoBattleStart(const List<Shared<NxEvent>>& /*events*/, const List<Shared<BlackBox>>& /*missions*/) {
        // Nothing: the hint after the second battle is given when the rest of the home data has come.
    }

    // What the player has done
    void BlackBoxCheck(BLACK_BOX_TYPE type, int value1 = 0, int value2 = 0, int value3 = 0, int num = 1);
    void BattleEnter() { BlackBoxCheck(BATTLE_ENTER); }
    void NPCBattleEnter(int npc_type, int id_sector) { BlackBoxCheck(NPC_BATTLE, npc_type, id_sector); }
    void NPCBattleWin(int npc_type, int id_sector, int sub_type) {
        BlackBoxCheck(NPC_BATTLE_WIN, npc_type, id_sector, sub_type);
    }
    void AllNpcExceptOneBattleWin(int npc_type, int id_sector, int sub_type) {
        BlackBoxCheck(ALLNPCEXCEPTONE, npc_type, id_sector, sub_type);
    }
    void ColonyBattleEnter(int sub_type) { BlackBoxCheck(COLONY_BATTLE, sub_type); }
    void ColonyBattleWin(int sub_type) { BlackBoxCheck(COLONY_BATTLE_WIN, sub_type); }
    void MonsterBattleEnter(int sub_type) { BlackBoxCheck(MONSTER_BATTLE, sub_type); }
    void MonsterBattleWin(int sub_type, int level) { BlackBoxCheck(MONSTER_BATTLE_WIN, sub_type, level); }
    void PvPBattleWin(int level) { BlackBoxCheck(PVPWIN, level); }
    void ItctOut(int launched) { BlackBoxCheck(ITCT_OUT, 0, 0, 0, launched); }
    void GetRes(int res_type, int num) { BlackBoxCheck(RES_GET, res_type, 0, 0, num); }
    void GetResAcc(int res_type, int num) { BlackBoxCheck(RES_GET_ACC, res_type, 0, 0, num); }
    void GetItem(int id_lut_item, int num) { BlackBoxCheck(ITEM_GET, id_lut_item, 0, 0, num); }
    void GetItemAcc(int id_lut_item, int num) { BlackBoxCheck(ITEM_GET_ACC, id_lut_item, 0, 0, num); }
    void PartsConstruct(int kind_parts);
    void PartsTypeConstruct(int partsType, int subtype) { BlackBoxCheck(CONSTRUCT_PART, 0, partsType, subtype); }
    void PartsUpgrade(int kind_parts, int level) {
        BlackBoxCheck(UPGRADE_PART, kind_parts, level, GetPartsType(kind_parts));
    }
    void PartsRepair() { BlackBoxCheck(PARTS_REPAIR); }
    void PartsRepairDone() { BlackBoxCheck(COMPLETE_REPAIR); }
    void ConstructShipUpgrade() { BlackBoxCheck(CONSTRUCT_SHIP_UPGRADE); }
    void ConstructItct(int count);  // So many more interceptors are finished.
    void ConstructItctCancel() {}   // Nothing: an interceptor counts once it is finished.
    // The goal to build interceptors counts the most of each kind that the hangar has held. False without such a goal.
    bool CheckConstructItct(int natters, int marcelines, int swordfishes);
    void ForcedConstructAttackParts(int value);
    void MoveSector(int id_sector) { BlackBoxCheck(MOVE_SECTOR, id_sector); }
    void BeComeRank(int rank) { BlackBoxCheck(ONRANK, rank); }
    void ChangeNickname() { BlackBoxCheck(CHANGENICKNAME); }
    void ConnectSocial() { BlackBoxCheck(CONNECTSOCIAL); }

    // What a goal asks for, by a text key. The words may name the level that a part has to reach.
    static std::string TextOf(const LUTBlackBoxGoal& goal, const std::string& key);
    // As goals name them: 1 functional parts, 2 weapons, 3 defences, 4 skills, 0 all others.
    static int GetPartsType(int kind_parts);
    static bool GoalFits(const LUTBlackBoxGoal& goal, int value1, int value2, int value3);

    // Nothing calls these at present.
    void NamedNpcBattleWin(int /*id_named_npc*/) {}  // The server counts these itself.
    void DiplomacyEnter() { BlackBoxCheck(DIPLOMACY); }
    void DiplomacyWin() { BlackBoxCheck(DIPLOMACY_WIN); }
    void AllSectorAdventure() { BlackBoxCheck(ALL_SECTOR_ADVENTURE); }

private:
    struct WaitingReport {
        int id_user = 0;
        BlackBoxQueueData report;
        int valueBefore = 0;  // what the goal goes back to when the report is refused
    };
    std::deque<WaitingReport> blackBoxQDataQueue;  // The first one is on its way.
    std::optional<int> unansweredLogin;            // in which one got no answer; all wait for the next login then
    int loginOfMissions = 0;                       // the login after which `arrBlackBox` came
    // Progress as the last answer to a report told it, by session, mission and goal.
    std::map<std::tuple<std::string, int, int>, int> confirmed;
    std::set<std::pair<std::string, int>> rewarded;  // sessions, and the missions whose reward was taken in them

    Shared<BlackBoxGoal> CraftGoal() const;  // None when no running mission asks for interceptors.
    Shared<BlackBoxGoal> GoalOf(const BlackBoxQueueData& report) const;
    void Report(const BlackBox& mission, int id_lut_black_box_goal, int have_value, int valueBefore);
    void SendNextReport();
    void ForgetReportsOfOthers();
    void ResumeReports();
    void TakeBackReport();
    void EndReport();
    void AddConfirmedProgress();
    void AddUnansweredReports();
    void DoBlackBoxCheckEnd(DoBlackBoxCheckOutput& reply);
};
