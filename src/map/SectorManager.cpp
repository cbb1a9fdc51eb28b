#include "map/SectorManager.h"

#include "shared/replies/SectorReplies.h"

template struct Registered<SectorManager>;

void SectorManager::AllClearList() {}

int SectorManager::IsEventSectorObject() { return 0; }

int SectorManager::IsQuestSectorObject() { return 0; }

void SectorManager::ReqSectorRefreshUserDeath() {}

void SectorManager::SetSectorObjNew(const ReqSectorNewOutput& reply) {
    listSectorObj.clear();
    for (const auto* objects : {&reply.arr_user, &reply.arr_npc, &reply.arr_mob, &reply.arr_death, &reply.arr_quest,
                                &reply.arr_colony, &reply.arr_event})
        listSectorObj.insert(listSectorObj.end(), objects->begin(), objects->end());
}
