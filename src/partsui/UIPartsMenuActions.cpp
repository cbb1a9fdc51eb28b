// What the buttons of the part menu do, as far as it is not the work of another panel.
#include "base/construction/Repairs.h"
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsMenu.h"
#include "popups/PopupManager.h"
#include "shared/replies/PartReplies.h"
#include "ship/ChangesAhead.h"
#include "ship/PartsManager.h"

namespace {

// The choice for a skill part, by its number.
ChangesAhead defencesAhead;

}  // namespace

void UIPartsMenu::RepairParts(Shared<Parts> data) {
    const int id_parts = data->id_parts;
    if (Repairs::Order(id_parts)) return;
    const auto hold = PopupManager::instance()->HoldScreen();
    WWWServer::instance()->ReqSptRepair(IfAlive(this, [id_parts, hold](List<Shared<BrokenParts>>& repairs) {
        GameManager::instance()->ReceivedSptRepair(repairs);
        if (!Repairs::Order(id_parts))
            PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#ERR#START#PARTS#REPAIR"), false);
    }));
}

void UIPartsMenu::UraniumFinishPopup(EUraniumBuyType type, int needUranium, Action finish, QuestionCause cause) {
    if (needUranium < 1) return finish();
    if (PublicFunc::instance()->CheckNeedMoreUranium(needUranium)) return;
    PopupManager::instance()->OpenFinishPopup(type, needUranium, std::move(finish), std::move(cause));
}

void UIPartsMenu::SetDefenceUse(const Shared<Parts>& data, bool use) {
    // The record keeps the choice for the next time that the ship is built.
    const auto show = [this, data](bool used) {
        return IfAlive(this, [this, data, used] {
            data->use_skill = used;
            PartsManager::instance()->myShip->NoteSkill(*data);
            SetBottomMenuBtn(false);
        });
    };
    const ChangesAhead::Answers answers = defencesAhead.Note(data->id_parts, show(use), show(!use));
    WWWServer::instance()->DoChangeUseSkill(
        data->id_parts, use, [answers](BaseOutput&) { answers.accepted(); },
        [answers](const DefaultMsg&) { answers.refused(); });
    show(use)();
}
