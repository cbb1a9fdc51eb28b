// The missions of the logbook and their progress.
#pragma once

#include "core/MonoSingleton.h"
#include "shared/Records.h"

class BlackBoxManager : public MonoSingleton<BlackBoxManager> {
public:
    List<Shared<BlackBox>> arrBlackBox;  // in the server's order
    Shared<BlackBox> GetBlackBox(int id_lut_black_box) const;
    int GetBlackBoxHaveValue(int id_lut_black_box_goal) const;
    // Whether this device has taken a mission's reward, and that it has.
    bool GotBlackBoxRwd(int id_black_box) const;
    void SetBlackBoxRwdGet(int id_black_box);

    void AddBlackBox(int /*id_lut_black_box*/) {}
    void SetBlackBox(const List<Shared<BlackBox>>& missions);
    // Whether one of the missions has that goal, and it is reached with so much more.
    bool IsBlackBoxGoalComplete(int id_lut_black_box_goal, int more) const;

    // What the player has done, for the missions that wait for it.
    void NPCBattleWin(int /*npc_type*/, int /*id_sector*/, int /*sub_type*/) {}
    void AllNpcExceptOneBattleWin(int /*npc_type*/, int /*id_sector*/, int /*sub_type*/) {}
    void MonsterBattleWin(int /*sub_type*/, int /*level*/) {}
    void PvPBattleWin(int /*level*/) {}
    void ColonyBattleWin(int /*sub_type*/) {}
    void GetRes(int /*res_type*/, int /*num*/) {}
    void GetResAcc(int /*res_type*/, int /*num*/) {}
    void BeComeRank(int /*rank*/) {}
    void CheckConstructItct(int /*natters*/, int /*marcelines*/, int /*swordfishes*/) {}
    void MoveSector(int /*id_sector*/) {}
    void ChangeNickname() {}
    void PartsConstruct(int /*kind*/) {}
    void PartsUpgrade(int /*kind*/, int /*level*/) {}
    void ConstructShipUpgrade() {}
    void PartsRepair() {}
    void PartsRepairDone() {}
    void ConstructItct(int /*count*/) {}
    void ConstructItctCancel() {}
    void ConnectSocial();
    void BattleEnter();
    void ColonyBattleEnter(int /*sub_type*/) {}
    void NPCBattleEnter(int /*npc_type*/, int) {}
    void MonsterBattleEnter(int /*sub_type*/) {}
    void ItctOut(int /*count*/) {}
    void GetItem(int /*id_lut_item*/, int /*count*/) {}
    void GetItemAcc(int /*id_lut_item*/, int /*count*/) {}
};
