// What is seen around the panels: the home view's own controls, and the ships beside the player's.
#include "base/robots/ConstructionShipController.h"
#include "battle/parts/PartsController.h"
#include "core/animation/Fades.h"
#include "engine/basics/Numbers.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "game/home/CargoAD.h"
#include "game/home/KivAD.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/UISector.h"
#include "map/colonies/ColonyPdShip.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsMenu.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"

namespace {

// Shows, hides and places the home view's controls and the ships that hover beside the player's,
// and keeps the stocks on display. Whole panels are switched or faded, while the builder has two
// fades that exclude each other. Places are measured from the edges of the player's ship. Stock
// changes meet in ShowResUpdate, which writes totals into nx_basic: AddResUpdate reaches it with
// differences, TakeStocks with the totals of a reply.
constexpr Vec2 kKivPlace{-12, KivAD::kHeight}, kCargoPlace{2, 6};  // from the middle of the ship's edges
constexpr Vec2 kConstructionPlace{16, -10};
// One full fade takes 1 / 4 = 0.25 seconds.
constexpr float kConstructionAlphaPerSecond = 4;

// None of the panels may be null, as each is used unchecked.
template <class... Panels>
void SetAll(bool shown, const Ref<Panels>&... panels) {
    (panels->object->SetActive(shown), ...);
}

// Whoever comes while another screen has the home view appears together with the others there.
bool VisitorsStayHidden(const GameManager& game) {
    return game.IsOpen(game.uiSector) || game.bHideMyShipAndConstructionAndKiv ||
           !game.constructionShip->object->Active();
}

// Half a part in whole cells.
float HalfOf(int cells) { return Round(static_cast<float>(cells) * 0.5f); }

// They stay switched on, so that what runs in them goes on.
void FadePanels(Object& panels, bool shown) {
    // Transparent panels would still catch touches, so these are let through as well. The object
    // needs a CanvasGroup.
    CanvasGroup& group = *panels.Get<CanvasGroup>();
    group.alpha = shown ? 1 : 0;
    group.blocksTouches = shown;
}

// Changes just the alpha of colorTemp. The ship is captured by value because the routine outlives
// this call.
Routine CoFadeBuilder(Ref<ConstructionShipController> ship, float from, float to) {
    return CoTween(from, to, 1 / kConstructionAlphaPerSecond,
                   [ship](float alpha) { ship->SetColor(ship->colorTemp.WithAlpha(alpha)); });
}

}  // namespace

void GameManager::ShowUIInfo(Shared<ShipData> ship, bool show) {
    // Without the first test a null ship would equal a legendShip that is null too, and be shown
    // as another player's.
    if (ship && ship == PM()->legendShip) uiMain->ShowGageInfoAnotherShip(ship);
    else uiMain->ShowGageInfo(ship);
    uiResouce->object->SetActive(show);
    if (show) uiResouce->ShowResInfo();
}

void GameManager::TutorialShowUIAll() {
    SetAll(true, uiMain, uiResouce, uiPartsBottomMenu, uiMainSideBtn);
    // Switching the object on doesn't undo a fade, so the alpha is set back too.
    uiMainSideBtn->canvasgroup->alpha = 1;
}

void GameManager::GoneUIAll() { SetAll(false, uiMain, uiResouce, uiPartsBottomMenu, uiMainSideBtn); }

void GameManager::SetVisibleUITouchPop(bool show) {
    if (uiTouchPops) uiTouchPops->object->SetActive(show);
}

void GameManager::SetVisibleMainResouceInfo(bool show) { SetAll(show, uiMain, uiResouce); }

void GameManager::SetVisibleMainBottom(bool show) { uiMain->SetVisivleBottom(show); }

void GameManager::HideSystemMenu() {
    if (!uiMain || PM()->tempShopPartscontroller) return;
    uiMain->HideMenu();
    if (selectParts) PM()->HideSectionShield(selectParts->dataParts->id_parts);
}

void GameManager::ShowSystemMenu() {
    WWWS()->DoCheckBlackboxCompleteNotice();
    if (PlacingPart()) return;
    // Read before DropSelection, which clears the selection; the effects below still need the id.
    // It is 0 if nothing was selected.
    const int id_parts = selectParts ? selectParts->dataParts->id_parts : 0;
    DropSelection();
    uiMain->ShowMenu();
    PM()->HideSectionShield(id_parts);
    PM()->HideEffectPowerSuply(id_parts);
    PM()->HideEffectNightingGale(id_parts);
}

void GameManager::HideBottomMenu() {
    if (uiPartsBottomMenu && uiPartsBottomMenu->bOpenPanel) uiPartsBottomMenu->HidePartsMenuAnimation();
}

void GameManager::HideUI() {
    FadePanels(*uiPanel, false);
    if (uiPartsBachedGrid) uiPartsBachedGrid->SetActive(true);
    ShowConstructionShip(false);
}

// HideUI also fades the construction ship out, but it doesn't come back here; that takes
// ShowConstructionShip(true).
void GameManager::ShowUI() {
    FadePanels(*uiPanel, true);
    if (uiPartsBachedGrid) uiPartsBachedGrid->SetActive(false);
    if (!PM()->bEditLayoutModeAllSelectt) uiPartsBottomMenu->ShowPartsMenuAnimation();
}

void GameManager::ShowConstructionShip(bool bVisible) {
    // Both fades are stopped first, or a running one would go on setting the colour against the
    // new one.
    StopRoutine(&GameManager::ConstructionFadeOut);
    StopRoutine(&GameManager::ConstructionFadeIn);
    if (bVisible) StartRoutine(&GameManager::ConstructionFadeIn);
    else StartRoutine(&GameManager::ConstructionFadeOut);
    SetCargoADAndKivADVisible(bVisible && !PM()->tempShopPartscontroller);  // Its buttons need the place.
}

Routine GameManager::ConstructionFadeIn() {
    // Switched on before the fade, which could not be seen otherwise.
    constructionShip->object->SetActive(true);
    return CoFadeBuilder(constructionShip, 0, 1);
}

Routine GameManager::ConstructionFadeOut() {
    constructionShip->object->SetActive(false);
    return CoFadeBuilder(constructionShip, 1, 0);
}

void GameManager::ConstructionShipReposition() {
    const ShipData& ship = *PM()->myShip;
    // Makes room for a part that reaches beyond the ship. At x 10 and 3 cells wide it extends to
    // 10 + 2 = 12; if firstObjectPosX is 9, the builder goes to 12 + 16 = 28. With no part being
    // placed this stays at 0 and so acts as a lower bound.
    Vec2 placed(0);  // the corner of a part that is being placed
    if (const Ref<PartsController>& part = PM()->tempShopPartscontroller)
        placed = Vec2(part->object->Position()) + Vec2(HalfOf(part->partsSizeX), HalfOf(part->partsSizeY));
    constructionShip->topos = {std::max(placed.x, ship.firstObjectPosX) + kConstructionPlace.x, kConstructionPlace.y,
                               0};
    if (kivAD)
        kivAD->SetCenterPos(
            {ship.shipSizeX * 0.5f + kKivPlace.x, std::max(placed.y, ship.topObjectPosY + kKivPlace.y), 0});
}

void GameManager::SetCargoADAndKivADVisible(bool bVisible) {
    const auto set = [bVisible](const Ref<HoveringShip>& ship) {
        if (!ship) return;
        if (bVisible) ship->ShowAD();
        else ship->HideAD(false);
    };
    set(cargoAD);
    set(kivAD);
}

void GameManager::SetColonyPdShipVisible(bool bVisible) {
    for (const Ref<ColonyPdShip>& ship : listColonyPDShip) {
        // An entry may outlast its ship and is skipped then.
        if (!ship) continue;
        if (bVisible) ship->ShowShip();
        else ship->HideShip();
    }
}

void GameManager::ShowKivAd(int id_lut_dialog) {
    // Made once and kept; later calls give it a new place and dialog.
    if (!kivAD) {
        kivAD = Instantiate<KivAD>("Prefabs/KivAD");
        if (!kivAD) return;
        kivAD->object->name = "KivAD";
    }
    const ShipData& ship = *PM()->myShip;
    kivAD->SetKivAD({ship.shipSizeX * 0.5f + kKivPlace.x, ship.topObjectPosY + kKivPlace.y, 0}, id_lut_dialog);
    // Comes after SetKivAD, so that the ship is in place when the others are shown again.
    if (VisitorsStayHidden(*this)) kivAD->SetVisible(false);
}

void GameManager::ShowCargoAD() {
    // Hidden objects are searched too, or a cargo ship that is switched off would be missed and a
    // second one made.
    const Ref<Object> there = Object::FindAnywhere("CargoAD", Hidden::Include);
    cargoAD = there ? there->Get<CargoAD>() : Instantiate<CargoAD>("Prefabs/CargoAD");
    if (!cargoAD) return;
    cargoAD->object->name = "CargoAD";
    const ShipData& ship = *PM()->myShip;
    cargoAD->SetCargoAD({Vec2(ship.firstObjectPosX, ship.topObjectPosY) + kCargoPlace, 0});
    if (VisitorsStayHidden(*this)) cargoAD->SetVisible(false);
}

void GameManager::ShowResUpdate(int64_t food, int64_t iron, int64_t core, int64_t uranium) {
    // Before the home reply there are no stocks to change, and the call does nothing.
    if (!home) return;
    NxBasic& player = *WWWS()->nx_basic;
    player.food_num = food;
    player.iron_num = iron;
    player.core_num = core;
    player.uranium_num = uranium;
    if (uiResouce) uiResouce->ShowResInfo();
}

// Takes signed differences: with 500 food, -120 leads to 380. The sums are complete before
// ShowResUpdate begins to overwrite the same record.
void GameManager::AddResUpdate(int64_t food, int64_t iron, int64_t core, int64_t uranium) {
    if (!home) return;
    const NxBasic& player = *WWWS()->nx_basic;
    ShowResUpdate(player.food_num + food, player.iron_num + iron, player.core_num + core, player.uranium_num + uranium);
}

void GameManager::TakeStocks(const BaseOutputWithRes& reply) {
    // A reply's totals don't know of orders still waiting. With 1000 iron and two orders of 100
    // taken off ahead, the screen shows 800; the first reply says 900 and is passed over, the last
    // one says 800 and is taken.
    if (!WWWS()->MoreChangesAreWaiting())
        ShowResUpdate(reply.food_num, reply.iron_num, reply.core_num, reply.uranium_num);
}
