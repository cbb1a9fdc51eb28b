// The ship's damaged parts: repaired now, waiting for it, or neither.
#include "base/construction/UIConstructionPanel.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsMenu.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/UITouchPop.h"

namespace {

using Repairs = List<Shared<BrokenParts>>;

Shared<BrokenParts> Find(const Repairs& list, int id_parts) {
    const auto found =
        std::ranges::find(list, id_parts, [](const Shared<BrokenParts>& each) { return each->id_parts; });
    return found == list.end() ? Shared<BrokenParts>() : *found;
}

void SetState(PartsController& part, EPartsState state) {
    part.eStatePre = part.eState;
    part.eState = state;
}

void ShowState(const PartsManager& ships, const Repairs& all, PartsController& part) {
    const int id_parts = part.dataParts->id_parts;
    // The list leaves out what lies in the hold, and the editor of formations may be trying that out.
    if (!Find(all, id_parts) && ships.IsInFormation(*part.dataParts)) {
        if (std::exchange(part.dataParts->durability, 100) < 1) part.m_partsmoveandreoder->LiveObjectImage();
        if (!part.IsUnderWork()) part.eState = EPartsState::stay;
    }
    if (const auto repair = Find(ships.listRepair, id_parts)) {
        repair->partscontroller = &part;
        SetState(part, EPartsState::repairing);
        if (part.uiTouchPop) part.uiTouchPop->SettingBrokenParts(repair);
    } else if (Find(ships.listRepairQueue, id_parts)) {
        SetState(part, EPartsState::repairingqueue);
    } else if (const auto broken = Find(ships.listBroken, id_parts)) {
        if (broken->durability < 1) SetState(part, EPartsState::destroyed);
        else SetState(part, part.eState == EPartsState::upgrading ? part.eState : EPartsState::broken);
    }
    const EPartsState before = part.eStatePre;
    const bool waited =
        before == EPartsState::repairingqueue || before == EPartsState::broken || before == EPartsState::destroyed;
    if (part.eState == EPartsState::repairing) part.ShowTool(waited && ships.bShowMyShip, false);
    else if (!part.IsUnderWork()) part.CloseTool(false, false);
    if (part.dataParts->durability < 1) part.m_partsmoveandreoder->DestroyObjectImage();
}

// The ship knows what a battle has worn, also without the server's list. What is missing there counts as whole.
void ListWornParts(GameManager& game) {
    for (const Ref<PartsController>& part : game.PM()->myShip->listParts) {
        const Parts& record = *part->dataParts;
        if (record.durability >= 100) continue;
        Shared<BrokenParts> damage = Find(game.listAllBroken, record.id_parts);
        if (!damage) game.listAllBroken.push_back(damage = Make<BrokenParts>());
        damage->id_parts = record.id_parts;
        damage->kind_parts = record.kind_parts;
        damage->level = record.level;
        damage->durability = record.durability;
        PublicFunc::instance()->GetRepairValue(game.GetCCLevel(), *damage, damage->need_food, damage->need_iron,
                                               damage->sec);
    }
}

}  // namespace

void GameManager::FetchRepairs() {
    const auto refused = [this](const DefaultMsg&) {
        if (!PM()->myShip || PublicFunc::instance()->IsBattleIng()) return;
        ListWornParts(*this);
        ResetRepairList();
    };
    WWWS()->ReqSptRepair(IfAlive(this, &GameManager::ReceivedSptRepair), IfAlive(this, refused));
}

void GameManager::ReceivedSptRepair(const List<Shared<BrokenParts>>& parts) {
    // Repairs that were ordered meanwhile still wait for the server, whose list doesn't know of them yet.
    if (WWWS()->MoreChangesAreWaiting()) return FetchRepairs();
    listAllBroken = parts;
    std::erase(listAllBroken, nullptr);
    for (const Shared<BrokenParts>& part : listAllBroken) {
        if (part->dt_repair_end > 0) part->dt_repair_end += Utills::GetTimeStamp();
        PublicFunc::instance()->GetRepairValue(GetCCLevel(), *part, part->need_food, part->need_iron, part->sec);
        if (const Ref<PartsController> damaged = PM()->GetPartsController(part->id_parts, *PM()->myShip))
            damaged->dataParts->durability = part->durability;
    }
    ResetRepairList();
}

void GameManager::ResetRepairList() {
    PartsManager& ships = *PM();
    ships.FillRepairSlots(Utills::GetTimeStamp());
    ships.listRepair.clear();
    ships.listRepairQueue.clear();
    ships.listBroken.clear();
    for (auto part = listAllBroken.rbegin(); part != listAllBroken.rend(); ++part)
        ((*part)->IsRepiar()  ? ships.listRepair
         : (*part)->queue > 0 ? ships.listRepairQueue
                              : ships.listBroken)
            .push_back(*part);
    std::ranges::stable_sort(ships.listRepairQueue, {}, &BrokenParts::queue);
    for (const Ref<PartsController>& part : ships.myShip->listParts) ShowState(ships, listAllBroken, *part);
    if (!uiMain) return;

    uiFormationSideBtn->InitFormationBtns();
    uiMain->ShowGageInfo(ships.myShip);
    if (uiPartsBottomMenu->bOpenPanel && !ships.tempShopPartscontroller)
        SelectParts(std::exchange(selectParts, {}), false);  // its menu shows the new state
    uiConstruction->ShowConstructionInfo();
    uiConstruction->RefreshRepairScrollview();
    if (ships.GetAverageDurability() >= 100) BlackBoxManager::instance()->PartsRepairDone();
}

// The repair page has started or queued the repair already.
void GameManager::ReceivedDoPartsRepair(DoPartsRepairOutput& reply) {
    if (reply.rst != 1) return;
    TakeStocks(reply);
    BlackBoxManager::instance()->PartsRepair();
}

void GameManager::ReceivedDoPartsRepairCancel(DoPartsRepairOutput& reply) {
    if (reply.rst == 1) TakeStocks(reply);
}

void GameManager::ReceivedDoPartsRepairAll(DoPartsRepairOutput& reply) {
    if (reply.rst != 1) return;
    ReceivedDoPartsRepair(reply);
    ReceivedSptRepair(reply.arr_broken_parts);
}

// The parts that the new list lacks are whole again, and their tools fly home.
void GameManager::ReceivedRepairFinish(DoRepairFinishOutput& reply) {
    if (reply.rst != 1) return;
    TakeStocks(reply);
    ReceivedSptRepair(reply.arr_broken_parts);
    PM()->RefreshBubbles();
}

// The part menu has repaired the part already.
void GameManager::ReceivedRepairOneFinish(DoRepairFinishOutput& reply, int) {
    if (reply.rst == 1) TakeStocks(reply);
}
