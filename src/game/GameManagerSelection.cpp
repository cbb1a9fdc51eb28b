// The part that is selected on the home screen, and what happens around it while it is dragged.
#include "base/construction/Repairs.h"
#include "base/hold/UICargoPanel.h"
#include "base/hold/UIFormationSide.h"
#include "base/robots/ConstructRobot.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Graphic.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "partsui/UIPartsMenu.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/SubUIEquipGrid.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsJoyStick.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"

namespace {

// Handles the selected part, kept in selectParts, and the menus, effects and camera moves that go
// with it. SelectParts sets the field and UnSelectParts clears it and puts the menus away. During
// a drag DragParts shows the grids and effects, and EndDragParts hides them and settles the part
// if its place is allowed. RebuildHomeShip makes the whole ship anew and therefore drops the
// selection of a part that belongs to it. GetRobot stands apart and lends out robots from two
// pools.
bool MayBeSelected(int kind) {
    const int wanted = TutorialManager::KindToMove();
    // While the tutorial wants a certain kind moved, no other can be selected. A wanted kind of 0
    // means there is no such wish, and then only SupportShip is refused.
    return wanted != 0 ? kind == wanted : kind != SupportShip;
}

// A part that lies where it may not can be neither bought nor used.
void OfferActionsOfPart(GameManager& game, bool offer) {
    game.uiPartsSideInfo->SetPartsBuyButtonEnable(offer);
    game.uiPartsBottomMenu->m_img_partsmenubg->object->SetActive(offer);
}

}  // namespace

// A null part or a refused kind leaves the present selection as it is. Selecting the same part
// again only refreshes the equipment grid and, in equip mode, may bring the camera back to it.
void GameManager::SelectParts(Ref<PartsController> parts, bool fromUI) {
    if (!parts || !MayBeSelected(parts->kind_parts)) return;
    const Ref<PartsManager> ships = PM();
    const Parts& record = *parts->dataParts;
    const bool misplaced = parts->m_partsmoveandreoder->eBatchState == EPartsBatchState::contain;
    uiPartsBottomMenu->m_img_partsmenubg->object->SetActive(!misplaced);
    if (parts == selectParts) {
        if (ships->bEquipMode && fromUI) MoveCamera(FocusCameraWhenEquip(parts));  // She may have lost sight of it.
        return uiEquip->gridView->ReArrayGrid(parts);
    }

    // The field changes before the former part is released, so whatever OnUnSelectParts sets off
    // already finds the new selection.
    const Ref<PartsController> before = std::exchange(selectParts, parts);
    ships->SetAllPartsColor(*parts);
    parts->OnPressedAnimation(parts->object);
    if (record.level > 0)
        EventManager::instance()->ConditionCheck(CONDITION_TYPE::PARTS_SELECT, record.kind_parts, 0, 0);
    parts->m_partsmoveandreoder->UpdateOrder();
    if (before) before->m_partsmoveandreoder->OnUnSelectParts();  // It may lie on other parts.
    if (parts->kind_parts == POWER_system) ships->myShip->CheckPowerSuplyEquip(true);
    else ships->HideEffectPowerSuply(record.id_parts);
    ships->HideEffectNightingGale(record.id_parts);
    if (!ships->tempShopLut) SoundManager::instance()->PlaySoundSelectParts(*parts);
    uiPartsBottomMenu->SetBottomMenuBtn(true);

    if (ships->bEquipMode) {
        MoveCamera(FocusCameraWhenEquip(parts));
        // With fromUI the choice was made in the interface, so only one made elsewhere is passed
        // on to the panel.
        if (!fromUI) uiEquip->ChangeSelectparts(parts);
        return;
    }
    // On the way back from the map the camera first flies to the ship. Then it turns to what is selected by that time.
    if (!m_cameramoveandzoom->HoldsParts() && !ScreenMovesCamera()) MoveCamera(FocusCamera(parts));
}

void GameManager::DropSelection() { m_cameramoveandzoom->ForcedUnSelectParts(); }

void GameManager::UnSelectParts() {
    // The view settles only if something was selected. The menus below are hidden in either case,
    // so a second call does no more than hide them again.
    if (std::exchange(selectParts, nullptr) && ViewSettles() && !ScreenMovesCamera()) SettleHomeView();
    HideSelectPartsInfoAndMenu();
    if (PM()->bEquipMode) uiEquip->OnClickBG();
}

void GameManager::HideSelectPartsInfoAndMenu() {
    HideBottomMenu();
    if (partsjoystick) {
        partsjoystick->object->SetActive(false);
        partsjoystick->SetPartsController({});
    }
    if (uiPartsSideInfo && uiPartsSideInfo->object->Active()) uiPartsSideInfo->HideSideInfo();
    if (!PM()->myShip) return;
    PM()->SetAllPartsColorNormal();
    // The id 0 stands for no part, as it does in HideDragMarks.
    PM()->HideSectionShield(0);
    PM()->HideEffectPowerSuply(0);
    PM()->HideEffectNightingGale(0);
}

void GameManager::DragParts() {
    if (!selectParts) return;
    const Ref<PartsManager> ships = PM();
    // A flight still under way would shift the view while the part is being dragged. A move that
    // belongs to the screen itself is left to run.
    if (!ScreenMovesCamera()) CancelCameraMove();
    ships->RemoveHullPatches(*ships->myShip);
    ships->RemoveBowPlates(*selectParts);
    ships->ShowPartsRedGrid();
    selectParts->m_partsmoveandreoder->ShowGrid();
    ships->myShip->CheckPowerSuplyEquip(true);
    ships->ShowSectionShield(selectParts->dataParts->id_parts);
    ships->ShowEffectPowerSuply(*selectParts);
}

// Takes back the marks that DragParts has shown, and works without a selection too, with 0 as the
// id. A selected part of the kind POWER_system keeps its supply effect, as it does when it is
// merely selected.
void GameManager::HideDragMarks() {
    const Ref<PartsManager> ships = PM();
    const int id_parts = selectParts ? selectParts->dataParts->id_parts : 0;
    if (!ships->bCargoMode) ShowConstructionShip(true);
    ships->AllHidePartsRedGrid();
    ships->myShip->CheckPowerSuplyEquip(false);
    ships->HideSectionShield(id_parts);
    ships->HideEffectNightingGale(id_parts);
    if (!selectParts || selectParts->kind_parts != POWER_system) ships->HideEffectPowerSuply(id_parts);
}

void GameManager::EndDragParts() {
    const Ref<PartsManager> ships = PM();
    const Ref<PartsController> part = selectParts;
    if (!part || ships->legendShip) return;
    HideDragMarks();
    // Its buttons may have ended up behind the stocks.
    if (part == ships->tempShopPartscontroller) MoveCamera(FocusCamera(part));
    TutorialManager::PartReleased(*part);
    // Despite its name, CheckRedesignOK returns true when the part may not stay where it is.
    const bool blocked = ships->CheckRedesignOK();
    OfferActionsOfPart(*this, !blocked);
    // A blocked part stays selected with its own grid showing, so that it can be dragged on. The
    // size and power of the ship are worked out again only after a drag that ends on a good place,
    // and only then does the tutorial hear of PartDropped, whereas PartReleased comes after both
    // kinds.
    if (blocked) return;

    part->m_partsmoveandreoder->HideGrid();
    ships->CheckShipSizeAndCameraSize();
    ships->PartsMoveEnd(part);
    const bool allPowered = ships->CheckPartsPower(*ships->myShip);
    ships->RefreshBubbles();
    TutorialManager::PartDropped(*part, allPowered);
    ConstructionShipReposition();
}

void GameManager::ReceivedRedesignParts(BaseOutput&) {
    if (!PM()->bCargoMode) return;
    uiCargo->ResetCargo({});
    // The list of repairs knows only of the parts on the ship, and a damaged one may have come out of the hold.
    const auto isUnlisted = [](const PartsController& part) {
        // A part with a durability of 60 that has no entry in Repairs makes the list be fetched
        // anew. One that is listed, or one at 100, doesn't.
        return part.dataParts->durability < 100 && !Repairs::Of(part.dataParts->id_parts);
    };
    if (std::ranges::any_of(PM()->myShip->AllParts(), isUnlisted)) FetchRepairs();
}

// After a battle the ship is built anew anyway.
void GameManager::RebuildHomeShip() {
    if (PublicFunc::instance()->IsBattleIng()) return;
    const Ref<PartsManager> ships = PM();
    // A part still being placed from the shop isn't one of the ship's yet and may stay selected.
    // If nothing is selected and nothing is being placed, both are null and there is nothing to
    // drop.
    if (selectParts != ships->tempShopPartscontroller) DropSelection();
    if (!ships->bEditLayoutMode) ships->ReSetPartsWithFormation(-1);
    ships->CreateHomeShip(ships->listReqPartsMyShip);
    // Has to follow CreateHomeShip, because it goes through the parts of the ship to show the
    // state of each.
    ResetRepairList();
    ships->RefreshBubbles();
    if (ships->bCargoMode) uiCargo->ResetCargo({});
    ConstructionShipReposition();
}

void GameManager::RefreshStocksAndGauges() {
    uiResouce->ShowResInfo();
    uiMain->ShowGageInfo(PM()->myShip);
}

// Returns an idle robot if the pool has one and otherwise adds a new one, without an upper limit:
// with three robots, all busy, a fourth is made. An idle robot isn't marked as busy here, so until
// that is done elsewhere another call would return it again. bNewCopy tells the caller which of
// the two cases it was.
Ref<ConstructRobot> GameManager::GetRobot(bool bConstructRobot) {
    List<Ref<ConstructRobot>>& pool = bConstructRobot ? listConstructRobot : listRepairRobot;
    std::erase(pool, nullptr);  // a robot is destroyed together with the last part that it served
    // The search reads bBusy through each entry, so the null ones must have been erased before it.
    if (const auto idle = std::ranges::find(pool, false, &ConstructRobot::bBusy); idle != pool.end()) {
        (*idle)->bNewCopy = false;
        return *idle;
    }
    const char* path = bConstructRobot ? "Prefabs/ConstructTools/ConstructRobot" : "Prefabs/ConstructTools/RepairRobot";
    pool.push_back(Instantiate<ConstructRobot>(path, object->Parent()));
    pool.back()->bNewCopy = true;
    return pool.back();
}
