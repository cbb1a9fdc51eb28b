/*
 * Runs the bar of formation buttons: it judges each formation, lets the player apply or edit one,
 * and sells further places. InitFormationBtns takes the present formation from the player's data
 * and gives every button a look and an action through CheckFormation. Applying sends a request and
 * rebuilds the ship, which in turn has the bar rebuilt; editing passes the index to the hold.
 * Indices count from 0 here, while the player's data and the requests count from 1. Sliding is
 * separate: bOpened holds the goal, and two routines move the strip and the arrow towards it.
 */
#include "base/hold/UIFormationSide.h"

#include "base/hold/ButtonFormation.h"
#include "base/hold/UICargoPanel.h"
#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/FadingGroup.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

template struct Registered<UIFormationSide>;

namespace {

constexpr float kBarClosedX = -110, kBarOpenX = -437.5f, kBarSlideSeconds = 0.3f;
constexpr float kBarButtonPitch = 82;
constexpr int kLastBarButton = 4;
constexpr Vec2 kPresentButtonSize{94, 50}, kLastPresentButtonSize{300, 50};

// While any repair runs, the queue is not looked at.
bool IsBeingRepaired(const PartsManager& ships, int id_parts) {
    const List<Shared<BrokenParts>>& repairs = ships.listRepair.empty() ? ships.listRepairQueue : ships.listRepair;
    return std::ranges::count(repairs, id_parts, &BrokenParts::id_parts) > 0;
}

}  // namespace

// Gives null for a negative index or one past the end, so callers may pass a place that has no
// formation yet. With three formations, index 3 gives null.
Shared<FormationInfoNew> UIFormationSide::FormationAt(int idx) {
    const List<Shared<FormationInfoNew>>& formations = PartsManager::instance()->listFormatonInfoNew;
    return idx >= 0 && idx < formations.Count() ? formations[static_cast<size_t>(idx)] : nullptr;
}

// No formation counts as one that holds nothing.
bool UIFormationSide::Holds(const Shared<FormationInfoNew>& formation, int id_parts) {
    return formation && std::ranges::count(formation->arr_parts, id_parts, &FormationParts::id_parts) > 0;
}

void UIFormationSide::OnCreate() {
    Utills::AddButtonEvent(btnArrow, [this] { OnArrow(); });
    SizeSelectFormation();
}

// A slide that was cut short ends where it was going.
void UIFormationSide::OnEnable() { EndSlide(); }

// The bar belongs to the home view and to the hold.
void UIFormationSide::OnFrame() {
    const Ref<GameManager> game = GameManager::instance();
    // While tempShopPartscontroller is set the bar fades out, even in the home view.
    const bool wanted = (game->IsMain() || game->IsOnTop(game->uiCargo)) && !game->PM()->tempShopPartscontroller;
    group->FadeTo(wanted ? 1 : 0, game->m_fuispeed);
}

// Does nothing until both the player's data and the ship exist, as CheckFormation goes through the
// ship's parts. It can be called again after any change of ship, room or formation.
void UIFormationSide::InitFormationBtns() {
    const Shared<NxBasic> player = WWWServer::instance()->nx_basic;
    if (!player || !PartsManager::instance()->myShip) return;
    selectIndex = player->current_formation - 1;
    selectFormation->SetSelect(player->current_formation, [this] {
        if (!bOpened) OpenFormationSideArrow();
    });
    for (int idx = 0; idx < arr_btnformation.Count(); ++idx) SetUpButton(idx);
}

// The cases are tested in order: locked, present, then all others. If max_index_formation is 3,
// indices 0 to 2 are open and 3 offers a purchase.
void UIFormationSide::SetUpButton(int idx) {
    ButtonFormation& button = *arr_btnformation[static_cast<size_t>(idx)];
    const int number = idx + 1;
    const Action edit = [this, idx] { ShowEditMode(idx); };
    if (idx >= WWWServer::instance()->nx_basic->max_index_formation)
        return button.SetLockBtn([this] { AskAddFormation(); });
    if (idx == selectIndex) {
        rectShowMenu->object->SetActive(false);
        // bOpened is read at the tap, so the same button first opens the bar and then, with the
        // bar open, shows the edit menu.
        return button.SetSelect(number, [this, edit] { bOpened ? edit() : OpenFormationSideArrow(); });
    }
    switch (CheckFormation(idx)) {
        case EErrorFormation::add: return button.SetAddBtn(edit);
        // Applying is barred, but the editor can still be reached.
        case EErrorFormation::construct: return button.SetImpossible(number, edit);
        case EErrorFormation::cargo_inc:  // The hold has the bar rebuilt once it is larger.
            return button.SetImpossible(number, [] { GameManager::instance()->uiCargo->OfferMoreRoom({}); });
        case EErrorFormation::repair:
            return button.SetImpossible(
                number, [] { PopupManager::instance()->OpenBasePopup(Localized("STRKEY#PARTS#REPAIRING")); });
        case EErrorFormation::none:
        case EErrorFormation::upgrade: return button.SetNormal(number, [this, idx] { Apply(idx); });
    }
}

// Tells what would keep the ship from changing to this formation. A part that can't leave the ship
// comes first, then room in the hold, and repairs last, so a repair is reported only if nothing
// else stands in the way.
EErrorFormation UIFormationSide::CheckFormation(int idx) {
    const Ref<WWWServer> www = WWWServer::instance();
    const PartsManager& ships = *PartsManager::instance();
    if (idx + 1 == www->nx_basic->current_formation) return EErrorFormation::none;
    const Shared<FormationInfoNew> formation = FormationAt(idx);
    if (!formation || formation->arr_parts.Absent()) return EErrorFormation::add;

    for (PartsController& part : ships.myShip->AllParts())
        if (part.IsUnderWork() && !Holds(formation, part.dataParts->id_parts)) return EErrorFormation::construct;
    // Counts from 0 over all parts that the formation leaves out, not on top of the hold's present
    // population. With room for 100, left-out parts of 60 and 30 pass, and a further 20 makes 110
    // and ends in cargo_inc.
    int leftOut = 0;  // population
    bool repairing = false;
    for (const Shared<Parts>& record : ships.listReqPartsMyShip) {
        if (Holds(formation, record->id_parts)) continue;
        if (kLegendParts.Has(record->kind_parts)) return EErrorFormation::construct;
        // The population is read from the row of level 1, whatever the part's own level. A part
        // without a row adds nothing.
        if (const auto row = www->GetGeneralParts(record->kind_parts, 1)) leftOut += row->population_parts;
        if (www->nx_basic->cargo_max_population < leftOut) return EErrorFormation::cargo_inc;
        repairing |= IsBeingRepaired(ships, record->id_parts);
    }
    return repairing ? EErrorFormation::repair : EErrorFormation::none;
}

// The request itself makes the formation the present one, and the former one again when it is refused.
void UIFormationSide::Apply(int idx) {
    PartsManager& ships = *PartsManager::instance();
    // Goes through every record, not just those that the new formation holds.
    for (const Shared<Parts>& record : ships.listReqPartsMyShip) ships.RestartProduction(*record);
    const auto applied = IfAlive(this, [](DoApplyFormationOutput&) { GameManager::instance()->FetchRepairs(); });
    const auto refused = [this](const DefaultMsg&) {
        if (!PartsManager::instance()->bEditLayoutMode) RebuildShip();
    };
    WWWServer::instance()->DoFormationApplyNew(idx + 1, applied, IfAlive(this, refused));
    // The ship changes at once, without waiting for the reply. After a refusal it is built a
    // second time from the former formation, unless the editor is open by then.
    RebuildShip();
}

// Callers need no InitFormationBtns of their own. The equipment is refreshed after the ship has
// been built.
void UIFormationSide::RebuildShip() {
    GameManager::instance()->RebuildHomeShip();  // It also has this bar and the hold's list rebuilt.
    PublicFunc::instance()->RefreshFormationMyEquipItem();
    PublicFunc::instance()->RefreshMyItem();
}

// The number of open places is also the index of the next price: with three open,
// formation_uranium[3] is the price of the fourth. When the list has no further price, no popup
// opens.
void UIFormationSide::AskAddFormation() {
    const Shared<NxBasic> player = WWWServer::instance()->nx_basic;
    if (player->max_index_formation < 0 || player->max_index_formation >= player->formation_uranium.Count()) return;
    const int price = player->formation_uranium[static_cast<size_t>(player->max_index_formation)];
    const auto unlocked = IfAlive(this, [this](DoFormationAddNewOutput& reply) {
        GameManager::instance()->TakeStocks(reply);
        List<Shared<FormationInfoNew>>& formations = PartsManager::instance()->listFormatonInfoNew;
        formations.push_back(Make<FormationInfoNew>());
        // Set after the push, so the count is already the new number from 1: a third formation
        // gets 3.
        formations.back()->index_formation = formations.Count();
        InitFormationBtns();
    });
    const auto buy = [price, unlocked] {
        const Ref<WWWServer> www = WWWServer::instance();
        // The stock is checked when the player agrees. Having exactly the price is enough.
        if (www->nx_basic->uranium_num >= price) www->DoFormationAddNew(unlocked);
        else PopupManager::instance()->OpenBasePopup(Localized("STRKEY#ERR#NOENOUGH#URANIUM"));
    };
    PopupManager::instance()->OpenBaseSelectResPopup(
        Localized("STRKEY#NOTICETITLE"), Localized("STRKEY#ASKADDFORMATION"), Localized("STRKEY#ONEPNPOP#BUYITEM"),
        Localized("STRKEY#ONEPNPOP#NOBUYITEM"), price, 0, EResType::uranium, EResType::none, buy, {}, {});
}

// A second tap on the same button closes the menu; a tap on another moves it to that button's
// place. The edit button reads selectShowMenu when it is tapped.
void UIFormationSide::ShowEditMode(int idx) {
    const Ref<Object> menu = rectShowMenu->object;
    if (idx == selectShowMenu && menu->Active()) return menu->SetActive(false);
    selectShowMenu = idx;
    rectShowMenu->at.x = arr_btnformation[static_cast<size_t>(idx)]->GetRectTransform().at.x;
    menu->SetActive(true);
    Utills::AddButtonEvent(btnEdit, [this, menu] {
        menu->SetActive(false);
        ShowEditDispath(selectShowMenu);
    });
}

void UIFormationSide::ShowEditDispath(int index) {
    const Ref<GameManager> game = GameManager::instance();
    if (game->bChangeUIAnimation) return;  // The hold may be closing, and the editor would stay on at home.
    // Captures the hold and the index by value, as the action may run only after the hold has been
    // opened.
    const Action edit = [hold = game->uiCargo, index] { hold->SelectDispatch(index); };
    if (game->IsOpen(game->uiCargo)) edit();
    else game->OpenCargo(edit);
}

void UIFormationSide::OnArrow() {
    rectShowMenu->object->SetActive(false);
    Slide(!bOpened);
}

// bOpened must be set first, because the slide takes its goal from it. Routines still running are
// stopped so that two slides don't pull the strip in different directions; the new one starts from
// wherever the strip is.
void UIFormationSide::Slide(bool open) {
    bOpened = open;
    StopAllRoutines();
    StartRoutine(&UIFormationSide::RotateArrow, open ? -1.0f : 1.0f);
    StartRoutine(&UIFormationSide::CoSlideFormationSide);
}

// Only the last of the places has the wide button.
void UIFormationSide::SizeSelectFormation() {
    selectFormation->GetRectTransform().size =
        selectIndex == kLastBarButton ? kLastPresentButtonSize : kPresentButtonSize;
}

// The button of the present formation stays at the edge until its place in the strip passes below it.
Routine UIFormationSide::CoSlideFormationSide() {
    const float start = rectFormation->at.x, goal = bOpened ? kBarOpenX : kBarClosedX;
    // With index 2 this is -110 - 82 * 2 = -274. With index 4 it is -438, just beyond the open
    // position of -437.5, so when opening the button is hidden only by EndSlide, and when closing
    // it shows from the first step.
    const float meeting = kBarClosedX - kBarButtonPitch * static_cast<float>(selectIndex);
    SizeSelectFormation();
    for (float elapsed = FixedStep::kLength; elapsed <= kBarSlideSeconds; elapsed += FixedStep::kLength) {
        // Tested before the strip moves, so it judges the position of the previous step.
        if (bOpened ? rectFormation->at.x <= meeting : rectFormation->at.x >= meeting)
            selectFormation->object->SetActive(!bOpened);
        rectFormation->at.x = Lerp(start, goal, elapsed / kBarSlideSeconds);
        co_await FixedStep{};
    }
    // Sets the exact goal, since the steps need not add up to the full slide time.
    EndSlide();
}

// Also used by OnEnable, so it relies on bOpened alone and not on how far a slide had come.
void UIFormationSide::EndSlide() {
    rectFormation->at.x = bOpened ? kBarOpenX : kBarClosedX;
    selectFormation->object->SetActive(!bOpened);
    btnArrow->icon->object->SetLocalScale({bOpened ? -1 : 1, 1, 1});
}

// The arrow grows out of a line, pointing the other way.
Routine UIFormationSide::RotateArrow(float endScale) {
    // The width runs from 0 to endScale, so halfway through it is 0.5 or -0.5; the negative sign
    // mirrors the arrow. The last line sets the full width, which the steps may miss.
    const Ref<Object> arrow = btnArrow->icon->object;
    for (float elapsed = 0; elapsed <= kBarSlideSeconds; elapsed += FixedStep::kLength) {
        arrow->SetLocalScale({endScale * elapsed / kBarSlideSeconds, 1, 1});
        co_await FixedStep{};
    }
    arrow->SetLocalScale({endScale, 1, 1});
}
