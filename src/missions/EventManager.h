// The story. The server sends the events that wait for the player; each pairs a condition with an action. Screens
// report what the player does (the operations that begin with C), matching events play one at a time (those that begin
// with E), and the server hears of each one that has played. Its reply is the new list, so the server alone decides
// what follows.
#pragma once

#include <deque>
#include "core/Action.h"
#include "core/MonoSingleton.h"
#include "missions/EPLACE.h"
#include "popups/PopupTypes.h"
#include "shared/Records.h"
#include "shared/StoryKinds.h"

struct DoEventCompleteOutput;
struct PvpResult;

// The lines of a dialogue; none for a pack that the tables lack.
List<Shared<LUTDialog>> DialogLines(int id_dialog_pack);
// Tells the player that a mission is done, and the server that she knows.
void AnnounceCompletedMission(bool withNotice);

class EventManager : public MonoSingleton<EventManager> {
public:
    List<Shared<NxEvent>> arrEvent;  // Pending, in the server's order.

    // After a battle nothing starts by itself yet.
    void SetEvents(const List<Shared<NxEvent>>& events);  // the pending ones, each with its row
    void MainCheckWithData(const List<Shared<NxEvent>>& events, bool bBattleReturn);
    void BlackBoxCheckCompelte(const List<Shared<NxEvent>>& events) { MainCheckWithData(events, false); }
    void CompleteCheck();  // Queues the events that need no report, and starts the oldest one that waits.
    // Queues the events that the report satisfies, and starts the oldest one that waits.
    void ConditionCheck(CONDITION_TYPE cType, int value1 = 0, int value2 = 0, int value3 = 0);

    void CImmediately() { ConditionCheck(CONDITION_TYPE::IMMEDIATELY); }
    void CGetItem(int id_lut_item) { ConditionCheck(CONDITION_TYPE::ITEM_GET, id_lut_item); }
    void CCheckRumor(int id_lut_rumor) { ConditionCheck(CONDITION_TYPE::RUMOR_CONFIRM, id_lut_rumor); }
    void CClickSectorObjcet(int object_type, int sub_type, int id_named);
    void CEnterPlace(EPLACE ePlace);
    void CItemHaveAndEnterPlace(EPLACE ePlace);
    void CBattleResult(bool bWin, int object_type, int sub_type, int id_named);
    void CBattleResultLose(int object_type, int enemyHadCraft);
    void CNeedConstructRobot() { ConditionCheck(CONDITION_TYPE::NEED_CONSTRUCT_ROBOT); }

    int GetLutEventId(int id_event);
    bool IsEventIngCheck(int id_lut_event);
    bool IsEventIngCheck(int id_lut_event, int& id_event);
    void IsEventIngCheckAndNext();  // Ends the events whose mission is done.
    void CheckNectEvent(Action completed);
    // True when the story stops a construction because all robots are busy.
    bool GetCheckConstructionLvUpEvent();
    bool GetCheckKIVDialog();  // Whether Kiv has something to say; his vehicle shows it too.

    // An unread battle may be an attack. If so, the alarm shows as soon as the home view lies open.
    void AskForAttacks();

    void EOpenChangeNicName(int id_event);
    void EventCompleteEnd(DoEventCompleteOutput& reply);

    // Talks around battles (EventManagerBattle.cpp). `del` goes on with the battle, whether there is a talk or not.
    void BattleStartDialog(int battleType, int objectSubType1, int idNamed, DialogPopupDel del);
    void BattleEndDialog(int battleType, int objectSubType1, int idNamed, int isWin, DialogPopupDel del);

    // Nothing calls these at present.
    void MainCheck() { CompleteCheck(); }
    void CClickCollectionItem(int id_lut_item) { ConditionCheck(CONDITION_TYPE::COLLECTION_ITEM_CLICK, id_lut_item); }
    void CAverageDurability(float value);
    void CEnemyItctMeet() { ConditionCheck(CONDITION_TYPE::ENEMY_ITCT_MEET); }
    void CPartsBroken() { ConditionCheck(CONDITION_TYPE::PARTS_BROKEN); }
    void CPartsSelect(int kind_parts) { ConditionCheck(CONDITION_TYPE::PARTS_SELECT, kind_parts); }
    void CPartsConstructComplete() { ConditionCheck(CONDITION_TYPE::PARTS_CONSTRUCT_COMPLETE); }

private:
    std::deque<Shared<NxEvent>> immiEventQueue;
    // By `id_event`. Without it an event that matches again before the server has answered would play twice.
    std::set<int> completing;

    void QueueAndStart(const std::function<bool(const LUTEvent&)>& fits);
    void StartNext();
    Routine CoStartWhenScreenIsFree();
    Routine CoAlarm(Shared<PvpResult> attacks);
    void EventStart(const NxEvent& event);
    void Complete(int id_event, Action completed = {});
    void EOpenDialogPopup(int id_event, int id_dialog_pack);
    void EShowVisitor(int id_event, const char* notice, const Action& show);
    void PushWeaponCount();
};
