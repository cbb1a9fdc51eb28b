// Rewards of finished missions, taken from the notice drawer.
#include "boot/sound/SoundManager.h"
#include "core/IfAlive.h"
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

// Rebuilds the records from the missions that are complete and whose reward is still open. The new
// records have no card until ShowRewards gives them one.
void ModalPopScrollView::GetCompleteQuest() {
    listComQuestModal.clear();
    const Ref<BlackBoxManager> missions = BlackBoxManager::instance();
    for (const auto& mission : missions->arrBlackBox) {
        if (mission->is_complete != 1 || mission->is_get_rwd != 0 || missions->GotBlackBoxRwd(mission->id_black_box))
            continue;
        const auto reward = Make<CompleteQuestModal>();
        reward->blackbox = mission;
        listComQuestModal.push_back(reward);
    }
}

void ModalPopScrollView::ShowRewards() {
    for (const auto& reward : listComQuestModal) {
        reward->modalpop = GetScrollPrefabs();
        // Each card goes above the one before, so the last record stands at the very top;
        // RevealUnseen relies on this.
        reward->modalpop->object->SetAsFirstSibling();
        // The handler shares ownership of the mission, so it outlives the record when a refill
        // clears the list.
        reward->modalpop->SetCompleteQuestModal(*reward, [this, mission = reward->blackbox] { TakeReward(mission); });
    }
}

// The card goes only when the server has answered; without a reply it stays and can be tapped
// again.
void ModalPopScrollView::TakeReward(Shared<BlackBox> mission) {
    WWWServer::instance()->DoBlackBoxGetRwd(mission->id_black_box, 0, 0,
                                            IfAlive(this, [this, mission](DoBlackBoxGetRwdOutput& reply) {
                                                RemoveReward(*mission);
                                                RewardCame(*mission, reply);
                                            }));
}

void ModalPopScrollView::RewardCame(const BlackBox& mission, DoBlackBoxGetRwdOutput& reply) {
    SoundManager::instance()->PlayEffSound(EAudioClip::Notification);
    Rewarding::PresentMission(mission.id_lut_black_box, reply);
    GameManager::instance()->TakeStocks(reply);
    if (reply.arr_item) PublicFunc::instance()->AddMyItem(*reply.arr_item);
}

// The mission may have ended while the logbook hid the drawer: there is no card yet, and there must be none later.
void ModalPopScrollView::RemoveReward(const BlackBox& mission) {
    BlackBoxManager::instance()->SetBlackBoxRwdGet(mission.id_black_box);
    // Finishing a mission also ends its goals, so their records are dropped here and a refill is
    // requested.
    SetModalPopScrollViewQuestOnly();
    const auto found = std::find_if(listComQuestModal.begin(), listComQuestModal.end(), [&](const auto& reward) {
        return reward->blackbox->id_black_box == mission.id_black_box;
    });
    // No record exists if the mission ended after the last refill. Otherwise the card is hidden
    // first, because erasing the record drops its link to the card.
    if (found == listComQuestModal.end()) return;
    (*found)->modalpop->HideModal();
    listComQuestModal.erase(found);
    imgNewMark->object->SetActive(!listComQuestModal.empty());
}
