// The objects of the player's sector: what the server sent, where each of them drifts, which one is selected and which
// one is fought. The map's icons only refer to these records.
#pragma once

#include "core/MonoSingleton.h"

class UISectorIcon;
struct DefaultMsg;
struct NewResultPvpOutput;
struct ReqColonyOutput;
struct ReqSectorNewOutput;
struct SectorObject;

class SectorManager : public MonoSingleton<SectorManager> {
public:
    using Objects = List<Shared<SectorObject>>;

    Objects listSectorObj;  // Everything that the map shows, in drawing order.
    // The same records by the server's list that brought them. What a battle brought is in none of these.
    Objects listUser, listNpc, listMon, listDeath, listQuest, listColony, listEvent;
    Shared<SectorObject> billboard, collectorshop;  // The client adds these two by itself.
    Shared<SectorObject> selectSectorObj, battleObject;
    Ref<UISectorIcon> selectSectorRect;
    Shared<ReqColonyOutput> selectColony;
    int mySectorID = 0;          // The sector whose sky is shown.
    int64_t lastSendTime = 0;    // When the players were last asked for, in Unix seconds.
    bool bMissionEnded = false;  // The quest objects may hold what it had marked.

    void AllClearList();
    void SetSectorObjNew(const ReqSectorNewOutput& reply);
    // Gives the record a new random start, speed and heading, and returns it.
    Shared<SectorObject> SetSectorObject(Shared<SectorObject> obj);

    // Each refresh replaces the lists that its reply holds, and keeps those that it leaves out.
    void CheckReqSectorUseerObject();  // Refreshes the players when the last time was long ago.
    void ReqSectorRefreshUserDeath();
    void ChangeNPCMONwhenCCLvup();
    void ReqSectorRefreshQuest();
    void ReceivedPlayers(const ReqSectorNewOutput& reply);
    void ReceivedShipsAndMonsters(const ReqSectorNewOutput& reply);
    void ReceivedQuests(const ReqSectorNewOutput& reply);

    // Takes the beaten object off the map and adds those that the result brings. The result may be null.
    void EndBattleSectorObject(const NewResultPvpOutput* output, bool bwin);
    void RemoveSectorObject(Shared<SectorObject> obj);
    // 1 when the object of the battle belongs to a quest, or to an event.
    int IsQuestSectorObject();
    int IsEventSectorObject();

    void InitBillboard();  // After a change of language.
    // "Lv 5. [Zeta] Elite Frigate", ready for a label. It may write the name that it made up into the record.
    std::string GetObjectName(const Shared<SectorObject>& obj);

private:
    int loadedSector = 0;  // Whose objects the lists hold; 0 when some may be out of date.
    std::function<void(const DefaultMsg&)> ForgettingLists();
    using Skip = std::function<bool(const SectorObject&)>;
    void Add(Objects& kindList, const Objects& sent, const Skip& skip = {});
    void Replace(Objects& kindList, const Objects& sent, const Skip& skip = {});
    Shared<SectorObject> AddOwnObject(SectorObject obj);
    bool IsSecondCaptain(const SectorObject& npc) const;
    void RemoveFirstQuest(const Skip& fits);
};
