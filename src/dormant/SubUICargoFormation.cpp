/*
 * Slides the page in and out, fills its cells and turns a tap into a choice. InitFormation must
 * come first, since it sets uiCargo, which the slides and the choice read. SetFormations then
 * makes the cells; a tap goes through SelectFormation to CoScrollTo, which brings the cell into
 * sight and opens the buttons whose actions are OnEdit and OnApply. The chosen cell is kept in the
 * hold panel, and the parts set aside by a formation in that panel's layout page, so neither
 * belongs to this page.
 */
#include "dormant/SubUICargoFormation.h"

#include "base/hold/SubUICargoEditLayout.h"
#include "base/hold/UICargoPanel.h"
#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "dormant/ScrollViewFormation.h"
#include "dormant/UIFormationPop.h"
#include "engine/basics/Numbers.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/PartFacts.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

template struct Registered<SubUICargoFormation>;

namespace {

// The page's x when it is fully out of sight; at 0 it is fully open. Fading is measured against
// this distance.
constexpr float kFormationPageHiddenX = 290;
constexpr float kShortestPageSlide = 0.001f;  // seconds; below it the page jumps
// A cell is in sight between these multiples of its place in the list.
constexpr float kFormationCellTop = 194.68f, kFormationCellBottom = 196.48f;
constexpr float kFormationScrollGrowthPerStep = 1.2f;
constexpr float kFormationPopDelay = 0.1f;

// True, with a message, when no formation can be used now.
bool RefusesFormations() {
    if (SubUICargoFormation::IsAbleFormation()) return false;
    PopupManager::instance()->OpenBasePopup(Localized("STRKEY#ERRORCANTUSEFORMATION"));
    return true;
}

}  // namespace

void SubUICargoFormation::InitFormation(Ref<UICargoPanel> panel) {
    uiCargo = panel;
    StopSlides();
    Utills::AddButtonEvent(btnShowFormation, [this] { OnShowFormation(); });
    // Only a scroll under a finger hides the buttons; movement without a touch leaves them alone.
    rectFormationScroll->onScroll = [this](Vec2) {
        if (Input::TouchCount() > 0) uiFormationpop->HidePop();
    };
    rectFormationScroll->SetPosition({0, 1});
}

void SubUICargoFormation::SetFormations(const List<Shared<FormationInfo>>& formations) {
    listFormation = formations;
    // Emptied first and filled in row order, because SelectFormation turns a cell's place in this
    // list into the row to scroll to.
    listScrollItem.clear();
    FillRows(formationCell, formations, [this](ScrollViewFormation& cell, const Shared<FormationInfo>& formation) {
        listScrollItem.push_back(&cell);
        cell.SetInfo(formation, [this, &cell] { SelectFormation(&cell); }, {});
        // An empty slot keeps its cell and its tap handler, so the places still match the rows,
        // but it gets no picture and no mark.
        if (!formation || formation->str_formation.empty()) return;
        cell.Create2DShip(formation->str_formation);
        cell.CheckMark(formation->id_formation == WWWServer::instance()->nx_basic->id_formation);
    });
}

// Both slides write the same x, so a running one has to end before another begins.
void SubUICargoFormation::StopSlides() {
    StopRoutine(&SubUICargoFormation::CoShowFormation);
    StopRoutine(&SubUICargoFormation::CoHideFormation);
}

void SubUICargoFormation::ShowFormationUI(float duration) {
    StopSlides();
    StartRoutine(&SubUICargoFormation::CoShowFormation, duration);
    GameManager::instance()->DropSelection();
    GameManager::instance()->CameraMoveCenter(1);
}

Routine SubUICargoFormation::CoShowFormation(float duration) {
    uiCargo->imgDontTouch->object->SetActive(true);
    rectFormationScroll->object->SetActive(true);
    co_await CoSlideTo(0, duration);
}

// The ship returns to the formation in force before the page leaves. The scroll area is switched
// off only after the slide, so it stays visible on its way out.
Routine SubUICargoFormation::CoHideFormation(float duration) {
    uiCargo->imgDontTouch->object->SetActive(false);
    uiFormationpop->HidePop();
    RefreshMyShip();
    co_await CoSlideTo(kFormationPageHiddenX, duration);
    rectFormationScroll->object->SetActive(false);
}

Routine SubUICargoFormation::CoSlideTo(float goal, float duration) {
    const float seconds = duration * std::abs(goal - rectFormation->at.x) / kFormationPageHiddenX;
    // The loop ends within 1 unit of the goal, and the last PlaceAt closes the gap exactly.
    while (duration >= kShortestPageSlide && std::abs(goal - rectFormation->at.x) > 1) {
        PlaceAt(MoveTowards(rectFormation->at.x, goal, seconds / FixedStep::kLength));
        co_await FixedStep{};
    }
    PlaceAt(goal);
}

void SubUICargoFormation::PlaceAt(float x) {
    rectFormation->at.x = x;
    // Opacity falls as the page moves out: 1 at x 0, 0.5 at 145 and 0 at 290.
    canvasGroupFormation->alpha = canvasGroupFormationBg->alpha = 1 - x / kFormationPageHiddenX;
}

bool SubUICargoFormation::IsAbleFormation() {
    return std::ranges::none_of(PartsManager::instance()->myShip->AllParts(), [](const PartsController& part) {
        const Parts& data = *part.dataParts;
        // Damage counts only for parts outside the cargo, while a part being built or upgraded
        // blocks formations wherever it is. A ship without parts passes.
        return (data.durability < PartFacts::kFullDurability && data.is_in_cargo == 0) || data.IsBuildAndUpgrade();
    });
}

void SubUICargoFormation::SelectFormation(Ref<ScrollViewFormation> cell) {
    if (RefusesFormations() || PartsManager::instance()->bEditLayoutMode) return;
    // A reference into the hold panel, so the assignment below changes the choice there.
    Ref<ScrollViewFormation>& chosen = uiCargo->currentFormationScrollView;
    // A second tap on the chosen cell does nothing while the buttons are shown. Once a scroll has
    // hidden them, it runs the whole path again and brings them back.
    if (cell == chosen && uiFormationpop->IsShowPop()) return;
    if (chosen && cell != chosen) chosen->UnSelectFormation();
    chosen = cell;
    // Restarting drops a scroll still on its way to an earlier cell, which would otherwise pull
    // the list against this one.
    RestartRoutine(&SubUICargoFormation::CoScrollTo,
                   static_cast<int>(std::ranges::find(listScrollItem, cell) - listScrollItem.begin()));
}

Routine SubUICargoFormation::CoScrollTo(int index) {
    // Any scroll position from lowest to top shows the whole cell, so the list moves no further
    // than it must. With a viewport of 500 and index 3 the range is 285.92 to 584.04: from 0 it
    // scrolls to 285.92, from 400 it stays. If the viewport is too short for the cell, lowest
    // exceeds top, and the min keeps the limits in order.
    const float top = kFormationCellTop * static_cast<float>(index);
    const float lowest = kFormationCellBottom * static_cast<float>(index + 1) - rectFormationScroll->viewport->Height();
    const float goal = Clamp(rectFormationScroll->content->at.y, std::min(lowest, top), top);
    float scrolled = rectFormationScroll->content->at.y;
    // The step grows from 1 to 1.2, 1.44 and so on, which keeps long ways short in time. The exact
    // comparison relies on MoveTowards landing on the goal itself.
    for (float speed = 1; scrolled != goal; speed *= kFormationScrollGrowthPerStep) {
        rectFormationScroll->content->at.y = scrolled = MoveTowards(scrolled, goal, speed);
        co_await FixedStep{};
    }
    rectFormationScroll->StopMovement();
    co_await Seconds{kFormationPopDelay};
    ScrollViewFormation& cell = *uiCargo->currentFormationScrollView;
    cell.SelectFormation();
    uiFormationpop->ShowBtnPop(
        *cell.object->rect, cell.IsCheckMark(), [this] { OnEdit(); }, [this] { OnApply(); }, {});
}

void SubUICargoFormation::OnEdit() {
    if (RefusesFormations()) return;
    // While this is set, SelectFormation ignores taps on the cells.
    PartsManager::instance()->bEditLayoutMode = true;
    uiCargo->ShowFormationToEditLayout();
}

// It only checks the room: the server takes no formation in this form.
void SubUICargoFormation::OnApply() {
    if (RefusesFormations()) return;
    const Ref<WWWServer> www = WWWServer::instance();
    // A copy, so the parts set aside can join it without changing the ship's cargo. A part in both
    // lists counts once, by its id_parts.
    List<Shared<Parts>> stowed = PartsManager::instance()->myShip->listCargo;
    for (const Shared<Parts>& record : uiCargo->subUICargoLayout->listTempEidtLayout)
        if (std::ranges::count(stowed, record->id_parts, &Parts::id_parts) == 0) stowed.push_back(record);
    // With room for 20 and parts that take 12 and 11, room ends at -3 and the message says 3. A
    // part without a table row takes no room.
    int room = www->nx_basic->cargo_max_population;
    for (const Shared<Parts>& record : stowed)
        if (const Shared<LUTParts> row = www->GetLUTParts(record->kind_parts)) room -= row->population_parts;
    if (room >= 0) return;
    PopupManager::instance()->OpenBasePopup(
        Format(Localized("STRKEY#ERR#NOENOUGH#CARGO"), Concat("<color=yellow>", -room, " </color>")));
}

// If no listed formation has the id in force, the ship stays as it is.
void SubUICargoFormation::RefreshMyShip() {
    for (const Shared<FormationInfo>& formation : listFormation)
        if (formation && formation->id_formation == WWWServer::instance()->nx_basic->id_formation)
            return ResetShipData(*formation);
}

void SubUICargoFormation::ResetShipData(const FormationInfo& formation) {
    List<Shared<Parts>>& setAside = uiCargo->subUICargoLayout->listTempEidtLayout;
    // Emptied first, so that OnApply doesn't count what an earlier formation set aside.
    setAside.clear();
    PublicFunc::instance()->SetListPartsFormation(formation, setAside);
    RevertShipFromFormation();
}

// Building the ship anew also removes the old parts with their bubbles.
void SubUICargoFormation::RevertShipFromFormation() {
    PartsManager::instance()->CreateHomeShip(PartsManager::instance()->listReqPartsMyShip);
    uiCargo->CreateCargoScrollview();
}

void SubUICargoFormation::HideFormationUI(float) { StopSlides(); }

// With any other id the call changes nothing.
void SubUICargoFormation::SendSaveFormation() {
    if (WWWServer::instance()->nx_basic->id_formation == 0) uiCargo->ExitEditLayout();
}
