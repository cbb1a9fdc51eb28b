// What goes on at home from second to second.
#include "net/WWWServer.h"
#include "ship/PartsManager.h"

void PartsManager::SetStrgItct(Shared<StrgItct> stored) {
    strgItct = stored ? stored : Make<StrgItct>();
    if (!stored) strgItct->id_users = WWWServer::instance()->id_user;
}

void PartsManager::SetSortListPdItct() {
    std::ranges::stable_sort(listPdItct, {}, [](const Shared<PdItct>& entry) {
        return std::pair(entry->queue_index, entry->queue_index == 0 ? entry->pd_index : 0);
    });
}

void PartsManager::SetPdItct(const List<Shared<PdItct>>& running, const List<Shared<PdItct>>& queued) {
    listPdItct = running;
    listPdItct.insert(listPdItct.end(), queued.begin(), queued.end());
    std::erase(listPdItct, nullptr);
    SetSortListPdItct();
    for (const Shared<PdItct>& entry : listPdItct) entry->GetTimeSet();
}

void PartsManager::AddPdItct(Shared<PdItct> itct) {
    listPdItct.push_back(std::move(itct));
    std::ranges::stable_sort(listPdItct, {}, [](const Shared<PdItct>& entry) { return entry->queue_index; });
}
