// Work on the ship's parts that has come to its end.
#include "base/UIFormationSide.h"
#include "battle/PartsController.h"
#include "core/PublicFunc.h"
#include "game/GameManager.h"
#include "game/UIMainPanel.h"
#include "game/UIResouceInfoPanel.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "popups/ModalPopScrollView.h"
#include "popups/PopupManager.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"

namespace {

constexpr KindRange kStudies{401, 403};  // of interceptors

// The rewards of a level wait among the events.
void ReportLevel(int level) {
    const Ref<WWWServer> server = WWWServer::instance();
    const Shared<ReqEventOutput> events = server->tempEventoutput;
    const Shared<NxLevelUp> page = events && events->arr_event ? events->arr_event->levelup : nullptr;
    if (!page) return;
    for (const auto& [id, row] : server->dicLUTLevelup) {
        if (row->level != level || page->ids_get_reward.Contains(id) || page->ids_got_reward.Contains(id)) continue;
        server->DoEventGetReward(EEventReward::Levelup, id, [page, id](BaseOutput& reply) {
            if (reply.rst == 1) page->ids_get_reward.push_back(id);
        });
    }
}

// How far players come.
void TellLevel(int level) {
    constexpr int first = 3, last = 11;
    if (level >= first && level <= last)
        WWWServer::instance()->SendEventSingular(Concat(level == first ? "Command Upgrade" : "Command ", level));
}

}  // namespace

void GameManager::ReceivedUpgradeComplete(int id_parts) {
    const Ref<PartsController> old = PM()->GetPartsController(id_parts, *PM()->myShip);
    if (!old) return;
    Parts& record = *old->dataParts;
    ++record.level;
    record.dt_upgrade_end = 0;
    record.is_complete = 1;
    record.SetTimeDtPD();
    record.GetTimeSet();
    if (selectParts == old) UnSelectParts();
    const Ref<PartsController> part = PM()->ReplaceParts(old, true);

    const Ref<PublicFunc> player = PublicFunc::instance();
    const bool centre = record.kind_parts == Comandcenter;
    if (kStudies.Has(record.kind_parts)) player->ShowITCTNewMark(part->generalLutParts->itct_pd_type);
    if (centre) {
        player->CheckLevelAchievement();
        player->ReSetNewMarkWithCCUpgrade(*part->generalLutParts);
    }
    CheckNewMark();
    uiResouce->ShowResInfo();
    uiMain->ShowGageInfo(PM()->myShip);
    PopupManager::instance()->OpenLevelUpPopup(part, [centre, level = record.level] {
        if (centre) TellLevel(level);
    });
}

void GameManager::ReceivedUpgradeComplete(const DoPartsUpgradeComeleteOutput& reply) {
    const Ref<PartsController> centre = PM()->GetMyCCPartsController();
    if (centre && centre->dataParts->id_parts == reply.id_parts) ReportLevel(centre->dataParts->level);
    if (reply.is_event_update == 1) {
        BlackBoxManager::instance()->SetBlackBox(reply.arrBlackBox);
        EventManager::instance()->MainCheckWithData(reply.arrEvent, false);
        EventManager::instance()->CompleteCheck();
        modalPopScrollView->SetModalPopScrollViewQuestOnly();
    }
    uiFormationSideBtn->InitFormationBtns();
}
