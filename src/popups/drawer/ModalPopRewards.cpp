// Rewards of finished missions, taken from the notice drawer.
#include "boot/sound/SoundManager.h"
#include "core/Finally.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "popups/drawer/Modalpop.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"

void ModalPopScrollView::GetCompleteQuest() {
    listComQuestModal.clear();
    const Ref<BlackBoxManager> missions = BlackBoxManager::instance();
    for (const auto& mission : missions->arrBlackBox) {
        const int id = mission->id_black_box;
        const bool isClaimed = std::ranges::count(claimed, id, [](const auto& each) { return each->id_black_box; }) > 0;
        if (mission->is_complete != 1 || mission->is_get_rwd != 0 || missions->GotBlackBoxRwd(id) || isClaimed)
            continue;
        const auto reward = Make<CompleteQuestModal>();
        reward->blackbox = mission;
        listComQuestModal.push_back(reward);
    }
}

void ModalPopScrollView::ShowRewards() {
    for (const auto& reward : listComQuestModal) {
        reward->modalpop = GetScrollPrefabs();
        reward->modalpop->object->SetAsFirstSibling();
        reward->modalpop->SetCompleteQuestModal(*reward, [this, reward] { TakeReward(reward); });
    }
}

// The mission counts as rewarded once the server says so. Until then its card stays away, and comes back if it refuses.
void ModalPopScrollView::TakeReward(Shared<CompleteQuestModal> reward) {
    if (!listComQuestModal.Remove(reward)) return;
    reward->modalpop->HideModal();
    claimed.push_back(reward->blackbox);
    if (claimed.size() == 1) FetchReward();
}

// One after the other: each answer brings the stocks' totals, and answers could overtake each other.
void ModalPopScrollView::FetchReward() {
    const Shared<BlackBox> mission = claimed.at(0);
    const int id = mission->id_black_box;
    const Ref<ModalPopScrollView> self(this);
    WWWServer::instance()->DoBlackBoxGetRwd(
        id, 0, 0,
        [self, mission, id](DoBlackBoxGetRwdOutput& reply) {
            BlackBoxManager::instance()->SetBlackBoxRwdGet(id);
            if (!self) return;
            // Totals don't count while another change waits, and what finds room depends on them.
            const Finally next{[self] { self->EndFetch(); }};
            self->RewardCame(*mission, reply);
        },
        [self](const DefaultMsg&) {
            if (!self) return;
            self->EndFetch();
            self->bRefModalPopScrollView = true;
        });
}

void ModalPopScrollView::EndFetch() {
    claimed.RemoveAt(0);
    if (!claimed.empty()) FetchReward();
}

void ModalPopScrollView::RewardCame(const BlackBox& mission, DoBlackBoxGetRwdOutput& reply) {
    SoundManager::instance()->PlayEffSound(EAudioClip::Notification);
    Rewarding::PresentMission(mission.id_lut_black_box, reply);
    GameManager::instance()->TakeStocks(reply);
    auto& harvests = WWWServer::instance()->nx_basic->harvests;  // an earlier one may be answered later
    harvests.food = std::max(harvests.food, reply.food_num);
    harvests.iron = std::max(harvests.iron, reply.iron_num);
    if (reply.arr_item) PublicFunc::instance()->AddMyItem(*reply.arr_item);
    imgNewMark->object->SetActive(!listComQuestModal.empty());
}

// The mission may have ended while the logbook hid the drawer: there is no card yet, and there must be none later.
void ModalPopScrollView::RemoveReward(const BlackBox& mission) {
    BlackBoxManager::instance()->SetBlackBoxRwdGet(mission.id_black_box);
    SetModalPopScrollViewQuestOnly();
    const auto found = std::find_if(listComQuestModal.begin(), listComQuestModal.end(), [&](const auto& reward) {
        return reward->blackbox->id_black_box == mission.id_black_box;
    });
    if (found == listComQuestModal.end()) return;
    (*found)->modalpop->HideModal();
    listComQuestModal.erase(found);
    imgNewMark->object->SetActive(!listComQuestModal.empty());
}
