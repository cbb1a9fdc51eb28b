// The ship's damaged parts: repaired now, waiting for it, or neither.
#include "base/construction/Repairs.h"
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

void ShowState(const PartsManager& ships, PartsController& part) {
    const Shared<BrokenParts> damage = Repairs::Of(part.dataParts->id_parts);
    // The list leaves out what lies in the hold, and the editor of formations may be trying that out.
    if (!damage && ships.IsInFormation(*part.dataParts) && std::exchange(part.dataParts->durability, 100) < 1)
        part.m_partsmoveandreoder->LiveObjectImage();
    if (damage && damage->IsRepiar()) {
        damage->partscontroller = &part;
        if (part.uiTouchPop) part.uiTouchPop->SettingBrokenParts(damage);
    }
    const EPartsState before = part.eStatePre = std::exchange(part.eState, Repairs::StateOf(*part.dataParts));
    const bool waited =
        before == EPartsState::repairingqueue || before == EPartsState::broken || before == EPartsState::destroyed;
    if (part.eState == EPartsState::repairing) part.ShowTool(waited && ships.bShowMyShip, false);
    else if (!part.IsUnderWork()) part.CloseTool(false, false);
    if (part.dataParts->durability < 1) part.m_partsmoveandreoder->DestroyObjectImage();
}

void ShowRepairs(GameManager& game) {
    PartsManager& ships = *game.PM();
    for (PartsController& part : ships.myShip->AllParts()) ShowState(ships, part);
    if (!game.uiMain) return;

    game.uiFormationSideBtn->InitFormationBtns();
    game.uiMain->ShowGageInfo(ships.myShip);
    if (game.uiPartsBottomMenu->bOpenPanel && !ships.tempShopPartscontroller)
        game.SelectParts(std::exchange(game.selectParts, {}), false);  // its menu shows the new state
    game.uiConstruction->ShowConstructionInfo();
    game.uiConstruction->RefreshRepairScrollview();
    if (ships.GetAverageDurability() >= 100) BlackBoxManager::instance()->PartsRepairDone();
}

}  // namespace

void GameManager::FetchRepairs() {
    ++repairListsAwaited;
    const auto came = [this](const List<Shared<BrokenParts>>& parts) {
        --repairListsAwaited;
        ReceivedSptRepair(parts);
    };
    const auto refused = [this](const DefaultMsg&) {
        --repairListsAwaited;
        if (!PM()->myShip || PublicFunc::instance()->IsBattleIng()) return;
        Repairs::ListWornParts();
        ResetRepairList();
    };
    WWWS()->ReqSptRepair(IfAlive(this, came), IfAlive(this, refused));
}

void GameManager::ReceivedSptRepair(const List<Shared<BrokenParts>>& parts) {
    // Repairs that were ordered meanwhile still wait for the server, whose list doesn't know of them yet.
    if (WWWS()->MoreChangesAreWaiting()) return FetchRepairs();
    Repairs::TakeList(parts);
    ShowRepairs(*this);
}

void GameManager::ResetRepairList() {
    Repairs::StartWaiting(Utills::GetTimeStamp());
    ShowRepairs(*this);
}

// The repair shows already.
void GameManager::ReceivedDoPartsRepair(DoPartsRepairOutput& reply) {
    TakeStocks(reply);
    BlackBoxManager::instance()->PartsRepair();
}

void GameManager::ReceivedDoPartsRepairCancel(DoPartsRepairOutput& reply) { TakeStocks(reply); }

void GameManager::ReceivedDoPartsRepairAll(DoPartsRepairOutput& reply) {
    ReceivedDoPartsRepair(reply);
    ReceivedSptRepair(reply.arr_broken_parts);
}

// The parts that the new list lacks are whole again, and their tools fly home.
void GameManager::ReceivedRepairFinish(DoRepairFinishOutput& reply) {
    TakeStocks(reply);
    ReceivedSptRepair(reply.arr_broken_parts);
    PM()->RefreshBubbles();
}

// The part is whole already.
void GameManager::ReceivedRepairOneFinish(DoRepairFinishOutput& reply, int) { TakeStocks(reply); }
