// What the buttons of the part menu do, as far as it is not the work of another panel.
#include "base/construction/UIConstructionPanel.h"
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/PartFacts.h"
#include "partsui/UIPartsMenu.h"
#include "partsui/UIPartsSideInfo.h"
#include "popups/PopupManager.h"
#include "shared/replies/PartReplies.h"
#include "ship/ChangesAhead.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"

namespace {

// False when the part is not among those that wait for a repair.
bool OrderRepair(int id_parts) {
    const List<Shared<BrokenParts>>& broken = PartsManager::instance()->listBroken;
    const auto found = std::ranges::find(broken, id_parts, &BrokenParts::id_parts);
    if (found == broken.end()) return false;
    GameManager::instance()->uiConstruction->OnBrokenSelectItem(Shared<BrokenParts>(*found));
    return true;
}

// The next repair has started in the freed slot meanwhile, so the server is asked how things stand.
void UndoFinishedRepair(GameManager& game, const BrokenParts& repair, int price) {
    game.AddResUpdate(0, 0, 0, price);
    if (const Ref<PartsController> part = game.PM()->GetPartsController(repair.id_parts, *game.PM()->myShip))
        part->dataParts->durability = repair.durability;
    std::erase_if(game.listAllBroken, [&](const auto& damage) { return damage->id_parts == repair.id_parts; });
    game.listAllBroken.push_back(Make<BrokenParts>(repair));
    game.ResetRepairList();
    game.WWWS()->ReqSptRepair(IfAlive(&game, &GameManager::ReceivedSptRepair));
}

// The choice for a skill part, by its number.
ChangesAhead defencesAhead;

}  // namespace

void UIPartsMenu::RepairParts(Shared<Parts> data) {
    const int id_parts = data->id_parts;
    if (OrderRepair(id_parts)) return;
    WWWServer::instance()->ReqSptRepair(IfAlive(this, [id_parts](List<Shared<BrokenParts>>& repairs) {
        GameManager::instance()->ReceivedSptRepair(repairs);
        if (!OrderRepair(id_parts))
            PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#ERR#START#PARTS#REPAIR"), false);
    }));
}

void UIPartsMenu::UraniumFinishPopup(EUraniumBuyType type, int needUranium, Action finish) {
    if (needUranium < 1) return finish();
    if (PublicFunc::instance()->CheckNeedMoreUranium(needUranium)) return;
    PopupManager::instance()->OpenBaseSelectPopup(Localized("STRKEY#USEURANIUMIMMEDIATELY"), std::move(finish), {},
                                                  type, needUranium);
}

void UIPartsMenu::FinishRepair(const Shared<BrokenParts>& repair, int price) {
    GameManager& game = *GameManager::instance();
    PartsManager& ships = *game.PM();
    const int id_parts = repair->id_parts;
    game.WWWS()->DoPartRepairFinish(
        id_parts,
        IfAlive(&game,
                [&game, id_parts](DoRepairFinishOutput& reply) { game.ReceivedRepairOneFinish(reply, id_parts); }),
        IfAlive(&game,
                [&game, before = *repair, price](const DefaultMsg&) { UndoFinishedRepair(game, before, price); }));

    if (const Ref<PartsController> part = ships.GetPartsController(id_parts, *ships.myShip)) {
        part->dataParts->durability = PartFacts::kFullDurability;
        part->eState = EPartsState::stay;
        game.uiPartsSideInfo->RefreshDurability();
        part->CloseTool(false, false);
        part->m_partsmoveandreoder->LiveObjectImage();
    }
    game.AddResUpdate(0, 0, 0, -price);

    repair->dt_repair_end = 0;
    repair->durability = PartFacts::kFullDurability;
    repair->queue = 0;
    ships.listRepair.Remove(repair);
    game.listAllBroken.Remove(repair);
    game.ResetRepairList();  // It also shows the ship's gauges anew.
}

bool* UIPartsMenu::DefenceFlag(int kind_parts) {
    ShipData& ship = *PartsManager::instance()->myShip;
    switch (kind_parts) {
        case SKILL_spot_attack: return &ship.bUseConverging;
        case SKILL_nuclear: return &ship.bUseNuclear;
        case SKILL_zzone: return &ship.bUseZzone;
        case SKILL_wideraider: return &ship.bUseWideraider;
        default: return nullptr;
    }
}

void UIPartsMenu::SetDefenceUse(const Shared<Parts>& data, bool use) {
    // The record keeps the choice for the next time that the ship is built.
    const auto show = [this, data](bool used) {
        return IfAlive(this, [this, data, used] {
            data->use_skill = used;
            if (bool* flag = DefenceFlag(data->kind_parts)) *flag = used;
            SetBottomMenuBtn(false);
        });
    };
    const ChangesAhead::Answers answers = defencesAhead.Note(data->id_parts, show(use), show(!use));
    WWWServer::instance()->DoChangeUseSkill(
        data->id_parts, use, [answers](BaseOutput&) { answers.accepted(); },
        [answers](const DefaultMsg&) { answers.refused(); });
    show(use)();
}
