/*
 * Shows the parts in the hold as stacks and moves single parts between hold and ship, or sells
 * them for good. ResetCargo is the usual way to rebuild: it recounts the population, fills the
 * cells and redraws the bar, and the check for free room relies on that count. A tap on a stack
 * runs through TakeFromStack to SendCargoOut, while the selected ship part goes through
 * OnPartsCargo to Stow or StowForGood. While bEditLayoutMode is on, both directions change only
 * the client's own state; otherwise each sends a request and handles its reply. The last two
 * methods choose the opening and closing animations by the view that lies behind the hold.
 */
#include "base/hold/UICargoPanel.h"

#include "base/hold/SubUICargoEditLayout.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "map/UISector.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/Prices.h"
#include "shared/Trade.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"
#include "social/raid/UIWormhole.h"

template struct Registered<UICargoPanel>;

namespace {

// How fast the ship grows out of the map and shrinks back into it.
constexpr float kShipGrowRate = 1, kShipShrinkToRaidRate = 2, kShipShrinkToMapRate = 3;
// A key into dicLUTDialog. CargoEnter goes on without a greeting if the table has no such entry.
constexpr int kHoldWelcomeDialogue = 59;

// A kind without a row in the table counts as 0, so it still appears in the list but takes no
// room.
int HoldPopulationOf(const Parts& record) {
    const Shared<LUTParts> row = WWWServer::instance()->GetLUTParts(record.kind_parts);
    return row ? row->population_parts : 0;
}

}  // namespace

// ResetCargo may run here before there is a ship: the list is then empty, the population 0 and the
// bar at 0.
void UICargoPanel::Init() {
    Utills::AddButtonEvent(btnShip, [this] {
        GM()->DropSelection();
        GM()->OnBack();
    });
    Utills::AddButtonEvent(btnCargoAdd, [this] { OfferMoreRoom({}); });
    ResetCargo({});
    canvasGroup->alpha = 0;
    subUICargoLayout->InitLayout(this);
    imgDontTouch->object->SetActive(false);
}

// Each call replaces callbackEdit, so an empty action also drops one that still waits for
// CargoEnter. The list is built before the bar is drawn because building it recounts the
// population. With room for 200 and a population of 50 the bar stands at 0.25; with 250 it is held
// at 1, and with no room at all it is 0 instead of a division by zero.
void UICargoPanel::ResetCargo(Action entered) {
    callbackEdit = std::move(entered);
    CreateCargoScrollview();
    const int room = WWWS()->nx_basic->cargo_max_population;
    imgProgress->fill = room > 0 ? Clamp01(static_cast<float>(population) / static_cast<float>(room)) : 0;
}

// Outside cargo mode the cells and the population stay as the last build left them.
void UICargoPanel::RefreshInCargoMode() {
    if (PM()->bCargoMode) ResetCargo({});
}

// Old cells go first, and the count returns to 0 even if there is no ship. Sorting works on the
// ship's own list, so its order changes too, and FillStacks needs that order.
void UICargoPanel::CreateCargoScrollview() {
    rectContents->object->DestroyChildrenNow();
    listScrollView.clear();
    population = 0;
    if (!PM()->myShip) return;
    List<Shared<Parts>>& hold = PM()->myShip->listCargo;
    PM()->SortDescendingCargo(hold);
    for (const Shared<Parts>& record : hold) population += HoldPopulationOf(*record);

    // A copy, so that parts set aside in the editor vanish from the cells but not from the ship's
    // list. The population was summed before they were taken out and therefore includes them.
    List<Shared<Parts>> listed = hold;
    std::erase_if(listed, [](const Shared<Parts>& record) { return record->is_in_tempLayout == 1; });
    FillStacks(
        listed, [this] { return listScrollView.emplace_back(Instantiate(scrollItem, rectContents->object)); },
        std::bind_front(&UICargoPanel::OnClickInventoryItem, this));
    txtEmpty->object->SetActive(listed.empty());
    txtPopulation->text =
        Format("<size=20>{0}/</size><size=18>{1}</size>", population, WWWS()->nx_basic->cargo_max_population);
}

// A new cell starts whenever kind or level differs from the cell before, so equal parts must be
// neighbours. Sorted records of kind 7 with levels 3, 3 and 2 give two cells, holding two parts
// and one; in the order 3, 2, 3 they would give three. The caller decides through nextCell where
// cells are made and kept.
void UICargoPanel::FillStacks(const List<Shared<Parts>>& sorted, const std::function<Ref<ScrollViewItem>()>& nextCell,
                              const std::function<void(Ref<ScrollViewItem>)>& tapped) {
    Ref<ScrollViewItem> cell;
    for (const Shared<Parts>& record : sorted) {
        if (!cell || cell->partsData->kind_parts != record->kind_parts || cell->partsData->level != record->level) {
            cell = nextCell();
            cell->object->SetActive(true);
            // The handler captures the cell by value, because the variable moves on to the next
            // stack before anyone taps.
            cell->SetCargo(record->kind_parts, record->level, record, [tapped, cell] { tapped(cell); });
        }
        // This runs for the first record of a stack too, so the stack's own list is complete.
        cell->AddDuplicateparts(record);
    }
}

// Uses the count of the last build. With room for 100 and 95 taken, a part of 5 still fits and one
// of 6 does not.
bool UICargoPanel::IsAbleUseCargo(int pop) const { return WWWS()->nx_basic->cargo_max_population >= pop + population; }

void UICargoPanel::OfferMoreRoom(Action enlarged) {
    AddCargo(Format(Localized("STRKEY#ASKADDINVENTORY"), Trade::kHoldRoom), std::move(enlarged));
}

// The reply carries the new total room, not the increase, so it is assigned and not added. It must
// be stored before ResetCargo, which draws the bar and the text from it, and before the formation
// buttons are judged anew, since their state depends on the room. The optional action runs last
// and sees all of this updated.
void UICargoPanel::AddCargo(const std::string& question, Action enlarged) {
    const auto bought = IfAlive(this, [this, enlarged](AddCargoPopulationOutput& reply) {
        WWWS()->nx_basic->cargo_max_population = reply.cargo_max_population;
        GM()->TakeStocks(reply);
        POPM()->OpenNoticePopup(Localized("STRKEY#CARGO#ADDED"), true);
        ResetCargo({});
        GM()->uiFormationSideBtn->InitFormationBtns();
        if (enlarged) enlarged();
    });
    POPM()->OpenBaseSelectResPopup(Localized("STRKEY#NOTICETITLE"), question, Localized("STRKEY#ONEPNPOP#BUYITEM"),
                                   Localized("STRKEY#ONEPNPOP#NOBUYITEM"), Trade::kHoldRoomPrice, 0, EResType::uranium,
                                   EResType::none, [bought] { WWWServer::instance()->DoAddCargoPopulation(bought); },
                                   {}, {});
}

// The key holds the user's id, so each account on a device gets its own greeting. A missing entry
// reads as 1, which means the first visit.
void UICargoPanel::CargoEnter() {
    const std::string firstVisit = Concat("PRE_CARGO_FIRST_ENTER_", WWWS()->id_user);
    if (Preferences::GetInt(firstVisit, 1) == 1) {
        Preferences::SetInt(firstVisit, 0);
        Preferences::Save();
        if (const auto* lines = WWWS()->dicLUTDialog.Find(kHoldWelcomeDialogue))
            POPM()->OpenDialogPopup(*lines, {}, false);
    }
    // The action is moved out before it runs, so a second call finds nothing, and an action that
    // sets callbackEdit itself is not overwritten afterwards.
    if (const Action entered = std::exchange(callbackEdit, {})) entered();
}

// All refusals come before anything is changed: an empty stack, too little power, or a controller
// that could not be made. Only after them does the part join the ship and leave the hold.
Ref<PartsController> UICargoPanel::TakeFromStack(ScrollViewItem& cell) {
    const Ref<PartsManager> ships = PM();
    if (GM()->selectParts) GM()->DropSelection();
    if (cell.duplicateParts.empty() || !cell.cargoParts) return nullptr;
    const Shared<GeneralLUTParts> centre = ships->GetMyCCParts();
    const int used = GM()->GetPopulation(), most = centre ? centre->max_population_parts : 0;
    // With 95 of 100 in use, a part of 5 is accepted and one of 10 is refused with the notice.
    // Without a command centre the limit is 0.
    if (most < used + cell.cargoParts->population_parts) {
        POPM()->OpenNoticePopup(Format(Localized("STRKEY#CARGO#MAXPOPULATION"), used, most), false);
        return nullptr;
    }
    const Ref<PartsController> part =
        ships->CreatePartsControllerFromCargo(*ships->myShip, cell.duplicateParts.front());
    if (!part) return nullptr;
    // The cell is asked for its record only now, so a failed creation returns before this step.
    const Shared<Parts> record = cell.GetDuplicateParts();
    ships->AddParts(part);
    ships->DelCargo(part);
    // Stow sets is_in_cargo again later but leaves is_in_tempLayout alone. A leftover 1 there
    // would hide the part from the hold's list after its return.
    record->is_in_cargo = record->is_in_tempLayout = 0;
    ships->PartsMoveAndChangePos(record->id_parts, record->x, record->y);
    ships->SetPartsOnBatchedGrid(*ships->myShip, *part);
    ships->CheckPartsPower(*ships->myShip);
    part->m_partsmoveandreoder->ChangePainting(WWWS()->nx_basic->id_painting, WWWS()->nx_basic->is_influencer);
    ships->RestartProduction(*record);
    return part;
}

void UICargoPanel::OnClickInventoryItem(Ref<ScrollViewItem> cell) {
    GM()->DropSelection();  // The new part could take the place to which a misplaced one returns.
    const Ref<PartsController> part = TakeFromStack(*cell);
    if (!part) return;
    // This destroys the tapped cell with all the others, so nothing below may use it.
    ResetCargo({});
    GM()->SelectParts(part, false);
    GM()->m_cameramoveandzoom->ForcedSelectPartsFromInventory(part->m_partsmoveandreoder, false);
    SendCargoOut(part);
}

// Used for parts that already stand on the ship. In the editor the display is settled at once and
// no request is sent; at other times that waits for the server's consent.
void UICargoPanel::SendCargoOut(Ref<PartsController> part) {
    const auto settle = [this, part] {
        PM()->CheckShipSizeAndCameraSize();
        RefreshInCargoMode();
        if (part) PM()->CargoOutEnd(part);
        GM()->uiMain->ShowGageInfo(PM()->myShip);
    };
    if (PM()->bEditLayoutMode) return settle();

    const Parts& record = *part->dataParts;
    const auto accepted = [this, settle](BaseOutput& reply) {
        settle();
        GM()->ReceivedRedesignParts(reply);
        GM()->ResetRepairList();  // The part may be damaged. The bar of formations is judged anew, too.
    };
    // Keeps the record and not the controller, because Stow looks the controller up by id when the
    // refusal arrives.
    const auto refused = [this, record = part->dataParts](const DefaultMsg&) { StowForGood(record); };
    WWWS()->DoPartsCargoOut(record.id_parts, record.x, record.y, IfAlive(this, accepted), IfAlive(this, refused));
    // The formation gains the part without waiting for the reply. If the server refuses,
    // StowForGood takes it out again.
    PM()->FormationCargoOut(*part);
}

// If the hold is too full, the player is offered more room and the part stays selected on the
// ship. The empty action means that buying room does not stow it; the player has to ask again.
void UICargoPanel::OnPartsCargo() {
    const Ref<PartsController> part = GM()->selectParts;
    if (!part) return;
    if (!IsAbleUseCargo(part->generalLutParts->population_parts)) {
        std::string question = Localized("STRKEY#CARGO#ASK#ADD#CARGO");
        std::erase(question, '\\');
        return AddCargo(question, {});
    }
    // The record is taken while the part is still selected. Outside the editor the part stays on
    // the ship until the server has agreed.
    const Shared<Parts> record = part->dataParts;
    GM()->DropSelection();
    if (PM()->bEditLayoutMode) Stow(record->id_parts);
    else WWWS()->DoPartsCargoIn(record->id_parts, IfAlive(this, [this, record](BaseOutput&) { StowForGood(record); }));
    PM()->CheckPartsPower(*PM()->myShip);
}

// In the editor the formations stay as they are until the layout is saved.
void UICargoPanel::Stow(int id_parts) {
    // The controller is looked up by id since replies may come late; if the ship has none for this
    // id, nothing happens. Otherwise the list is rebuilt first, then power, effects and gauges are
    // worked out for the smaller ship.
    const Ref<PartsManager> ships = PM();
    const Ref<PartsController> part = ships->GetPartsController(id_parts, *ships->myShip);
    if (!part) return;
    if (part == GM()->selectParts) GM()->DropSelection();
    const Shared<Parts> record = part->dataParts;
    record->is_in_cargo = 1;
    ships->AddCargo(part);
    RefreshInCargoMode();
    ships->CheckPartsPower(*ships->myShip);
    ships->myShip->CheckNightinGaleEffect(false);
    GM()->uiMain->ShowGageInfo(ships->myShip);
}

// The formation loses the part even if the editor has opened before the reply came.
void UICargoPanel::StowForGood(const Shared<Parts>& record) {
    // Stow may find no controller and return early; the steps below run all the same.
    Stow(record->id_parts);
    PM()->FormationCargoIn(*record);
    PublicFunc::instance()->RefreshMyItem();  // Its equipment is spare now.
    GM()->uiFormationSideBtn->InitFormationBtns();
}

void UICargoPanel::GetResSellParts(const PartsController& part, int& food, int& iron, int& core, int& uranium) {
    const Prices::Amounts refund = Prices::OfSale(*WWWS(), part.kind_parts, part.dataParts->level);
    food = ToInt(static_cast<double>(refund.food));
    iron = ToInt(static_cast<double>(refund.iron));
    core = ToInt(static_cast<double>(refund.core));
    uranium = ToInt(static_cast<double>(refund.uranium));
}

// Up to two questions come before a sale: the first shows the refund, the second appears only if
// food or iron would exceed the command centre's storage. With 950 food, a refund of 100 and a
// limit of 1000 it is asked; with a refund of 50 it is not. Core and uranium are not compared.
void UICargoPanel::OnPartsDelete() {
    const Ref<PartsController> part = GM()->selectParts;
    if (!part) return;
    int food = 0, iron = 0, core = 0, uranium = 0;
    GetResSellParts(*part, food, iron, core, uranium);
    const Action sell = IfAlive(this, [this, record = part->dataParts] { Sell(record); });
    // The stocks are read when the player agrees, not when the popup opens, as they may have
    // changed in between.
    const Action agreed = IfAlive(this, [this, food, iron, sell] {
        const NxBasic& player = *WWWS()->nx_basic;
        const Shared<GeneralLUTParts> centre = PM()->GetMyCCParts();
        if (player.food_num + food <= centre->max_food_num && player.iron_num + iron <= centre->max_iron_num) sell();
        else POPM()->OpenBaseSelectPopup(Localized("STRKEY#ASKSELLITEMWHENFULL"), sell, {}, EButtonTone::Destroys);
    });
    const std::string question = Concat(Localized(part->generalLutParts->name), Localized("STRKEY#ASK#SELL"));
    POPM()->OpenPartsSellPopup(Localized("STRKEY#SELL#PARTS"), question, food, iron, core, uranium, agreed);
}

// The part's object may have been replaced by the time of the reply, so it is looked up then.
void UICargoPanel::Sell(const Shared<Parts>& record) {
    // The ship keeps the part until the reply. The controller is then handed over before the
    // record leaves the ship's list.
    WWWS()->DoPartsDelete(record->id_parts, IfAlive(this, [this, record](BaseOutputWithRes& reply) {
                              GM()->ReceivedDelParts(reply, PM()->GetPartsController(record->id_parts, *PM()->myShip));
                              PM()->DelReqPartsMyShip(*record);
                          }));
}

// The wormhole is tested first because the map may be open along with it; overMap tells the two
// situations apart. Over the wormhole or the map the ship has to grow into view, while at home it
// is already there.
void UICargoPanel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    GameManager& game = *GM();
    const bool overMap = game.IsOpen(game.uiSector);
    if (game.IsOpen(game.uiWormhole)) {
        game.StopRaidBgEffect();
        game.EndSectorScaleMyShip(kShipGrowRate, {});
        if (overMap) game.CameraMoveCenter(1);
        PlayOpening({EUiAnimation::wormhole_hide, EUiAnimation::cargo_show}, [&game] {
            game.ShowMyShip(true);
            game.uiWormhole->object->SetActive(false);
        });
    } else if (overMap) {
        game.EndSectorScaleMyShip(kShipGrowRate, {});
        PlayOpening({EUiAnimation::sector_hide_cargo});
    } else {
        PlayOpening({EUiAnimation::main_hide, EUiAnimation::cargo_show});
        game.SettleHomeView();  // The list would cover the ship's tail.
    }
}

// Tests the views in the same order as the opening, so the hold returns to the one it came from.
// At home the ship stays visible, so that branch passes no hideShip.
void UICargoPanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    GameManager& game = *GM();
    const Action hideShip = [&game] {
        game.ShowMyShip(false);
        game.SetVisibleUITouchPop(false);
    };
    if (game.IsOpen(game.uiWormhole)) {
        // The opening switched this object off, so it must be on again before its show animation
        // plays.
        game.uiWormhole->object->SetActive(true);
        game.PlayRaidBgEffect();
        game.EndSectorScaleMyShip(kShipShrinkToRaidRate, [&game] {
            game.ShowMyShip(false);
            game.SetMyShipAndKivAndConstructionShipAlpha(1);
        });
        game.HideMyShip();
        game.SetVisibleUITouchPop(false);
        PlayClosing({EUiAnimation::wormhole_show}, hideShip);
    } else if (game.IsOpen(game.uiSector)) {
        game.EndSectorScaleMyShip(kShipShrinkToMapRate, [&game] { game.ShowMyShip(false); });
        game.SetVisibleUITouchPop(false);
        PlayClosing({EUiAnimation::sector_show_cargo}, hideShip);
    } else {
        PlayClosing({EUiAnimation::cargo_hide, EUiAnimation::main_show});
    }
}
