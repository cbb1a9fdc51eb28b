// The objects of the present sector.
#pragma once

#include "core/MonoSingleton.h"

struct ReqSectorNewOutput;
struct SectorObject;

class SectorManager : public MonoSingleton<SectorManager> {
public:
    int mySectorID = 0;
    Shared<SectorObject> selectSectorObj, battleObject;
    void AllClearList();
    // 1 when the object of the battle belongs to an event, or to a quest.
    int IsEventSectorObject();
    int IsQuestSectorObject();
    void ReqSectorRefreshUserDeath();

    List<Shared<SectorObject>> listSectorObj;
    void SetSectorObjNew(const ReqSectorNewOutput& reply);
    // Asks for the players and the wrecks anew when the last time was long ago.
    void CheckReqSectorUseerObject() {}
    void ReqSectorRefreshQuest() {}
};
