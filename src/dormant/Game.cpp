// What src/game offers by name, though nothing calls it at present.
#include "base/hold/UICargoPanel.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "game/WorkEnd.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "market/UIBlackMarketPanel.h"
#include "popups/PopupManager.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"

namespace {

// Passed as the maximum of food and iron while GetMyCCParts gives nothing.
constexpr int64_t kNoLimit = 99'999'999;

void SayWhyNot(const char* text) { PopupManager::instance()->OpenNoticePopup(text, false); }

// Common end of building and upgrading for a part of the player's own ship. If the part isn't
// found or has no such work under way, nothing happens at all, so no uranium is taken off either.
// The price comes in as a positive number and is negated here: 30 changes the stock by -30.
void ShowAndReportNextLevel(GameManager& game, int id_parts, WorkEnd end, int uranium) {
    const Ref<PartsController> part = game.PM()->GetPartsController(id_parts, *game.PM()->myShip);
    if (!part || !part->dataParts->IsBuildAndUpgrade()) return;
    // Holding the record itself keeps it alive through ShowNextLevel, even if the part is given
    // another one. Its level is read only after that call, so the report has the value the call
    // leaves behind.
    const Shared<Parts> record = part->dataParts;
    game.AddResUpdate(0, 0, 0, -uranium);
    ShowNextLevel(game, id_parts, end);
    ReportNewLevel(record->kind_parts, record->level);
}

}  // namespace

// Rebuilds the ship's hold from the reply: empty entries and parts whose is_in_cargo isn't 1 are
// passed over. The panel is reset only after the list is complete.
void GameManager::ReceivedReqPartsRedesign(ReqPartsRedesignOutput& reply) {
    List<Shared<Parts>>& cargo = PM()->myShip->listCargo;
    cargo.clear();
    for (const Shared<Parts>& part : reply.arr_Parts) {
        if (!part || part->is_in_cargo != 1) continue;
        cargo.push_back(part);
        // Cleared first so that items don't pile up. Slots count from 1, so entry 0 belongs to
        // slot 1.
        part->arr_my_item.clear();
        for (int slot = 1; slot <= PublicVar::nMaxItemSlotNum; ++slot)
            part->arr_my_item.push_back(PublicFunc::instance()->GetMyEquipItem(part->id_parts, slot));
    }
    uiCargo->ResetCargo({});
    ShowPanel(uiCargo->object);
}

Routine GameManager::StartOpenSector() {
    // OpenSector runs only once this wait is over, not directly in the call.
    co_await FixedStep{};
    OpenSector(-1, false, false, -1);
}

void GameManager::HideLegendShip() {
    PM()->SetLegendShip({}, 0);
    ShowUIInfo(PM()->myShip, true);
}

void GameManager::ReceivedBuyUraniumShop(BaseOutputWithRes& reply) { TakeStocks(reply); }

void GameManager::ReceivedUpgradeItemShop(ReqBpShopOutput& reply) {
    uiBlackMarket->SetBpShop(reply.arr_bp_item, false);
}

void UIMainPanel::OnCollection() { GM()->OpenCollection(); }

void UIResouceInfoPanel::ShowResInfo(int64_t food, int64_t iron, int64_t core, int64_t uranium) {
    bLoad = true;
    lastfood = food;
    lastiron = iron;
    lastcore = core;
    lasturanium = uranium;
    // Without a centre there are no maxima to read, so both fall back to kNoLimit.
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    ShowMaxima(centre ? centre->max_food_num : kNoLimit, centre ? centre->max_iron_num : kNoLimit);
    GetCollectorRes();
}

void UIResouceInfoPanel::SetMyCollectorInfo() {
    // Comes first so that the texts take the numbers as this call leaves them. Each of the three
    // labels may be absent.
    GetCollectorRes();
    if (m_txt_cap) m_txt_cap->text = Utills::GetComma1000(lastbottle);
    if (m_txt_can) m_txt_can->text = Utills::GetComma1000(lastcan);
    if (m_txt_card) m_txt_card->text = Utills::GetComma1000(lastcard);
}

// These notices hand over the bare key with false, whereas UISector::OnHelp passes a text it has
// already localized, with true.
void GameManager::NeedRepairNotice() { SayWhyNot("STRKEY#NEED#DURABILITY#FULL"); }
void GameManager::NowRepairingNotice() { SayWhyNot("STRKEY#PARTS#REPAIRING"); }
void GameManager::NowRepairingQueueNotice() { SayWhyNot("STRKEY#REPAIR#QUEUE#PARTS"); }

void GameManager::ReceivedConstructFinishNow(int uranium, int id_parts) {
    ShowAndReportNextLevel(*this, id_parts, WorkEnd::ConstructedNow, uranium);
}

void GameManager::ReceivedUpgradeFinishNow(int needUranium, int id_parts) {
    ShowAndReportNextLevel(*this, id_parts, WorkEnd::UpgradedNow, needUranium);
}

// Finished by waiting, so the price is 0 and the stock stays as it is.
void GameManager::ReceivedUpgradeComplete(int id_parts) {
    ShowAndReportNextLevel(*this, id_parts, WorkEnd::Completed, 0);
}
