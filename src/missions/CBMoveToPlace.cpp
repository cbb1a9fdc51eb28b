/*
 * Takes the player to the place that a card or mission names, and then runs a follow-up such as
 * offering an upgrade. MoveToQuestPlace stores the goal and the follow-up, opens the panel and
 * blocks touches while it waits. EndMoveToPlace or MoveToMainCallBack then finishes the move
 * through Arrive. `bMovingUi` tells whether a move is running; without it both do nothing. If no
 * arrival is reported within a second, the move is given up.
 */
#include "missions/CBMoveToPlace.h"

#include <algorithm>

#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradeSptPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "base/hold/UICargoPanel.h"
#include "battle/parts/PartsController.h"
#include "boot/settings/UIOption.h"
#include "core/Finally.h"
#include "core/ShowIfThere.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "map/colonies/UIColonyPanel.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UIInventory.h"
#include "missions/logbook/UILogBook.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/Records.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "social/ranking/UIRanking.h"

template struct Registered<CBMoveToPlace>;

namespace {

// Cards that lead to a part.
constexpr int kRaiseCentreCard = 60, kRaiseCentreAgainCard = 182, kRaiseWeaponCard = 177, kRaiseFoodCard = 69;
constexpr int kFoodLevelAimedAt = 6, kHighestWeaponLevelRaised = 19;
constexpr int kObjectShownInDetail = 100, kSectorShownInDetail = 6;

bool IsBeingWorkedOn(const Ref<PartsController>& part) {
    const EPartsState state = part->eState;
    return state == EPartsState::upgrading || state == EPartsState::repairing || state == EPartsState::repairingqueue;
}

int LevelOfPart(const Ref<PartsController>& part) { return part->dataParts->level; }

// ShowPartsUpgrade is given no part; `selectParts` names it, and is set after the old selection is
// dropped.
void OfferUpgradeOf(const Ref<PartsController>& part) {
    GameManager::instance()->DropSelection();
    GameManager::instance()->selectParts = part;
    GameManager::instance()->ShowPartsUpgrade();
}

void OfferCentreUpgrade() {
    const Ref<PartsController> centre = PartsManager::instance()->GetMyCCPartsController();
    if (!IsBeingWorkedOn(centre)) return OfferUpgradeOf(centre);
    PopupManager::instance()->OpenNoticePopup("STRKEY#ERR#PARTS#UPGRADE#OR#SKILL#CHARGING", false);
}

// Whether the part can be upgraded once she has what that costs.
bool HasNextLevel(const Ref<PartsController>& part) {
    // Only the obstacle matters here, so one variable takes all five amounts.
    int lacking = 0;
    const EErrorMessage obstacle =
        GameManager::instance()->CheckUpgrade(part, lacking, lacking, lacking, lacking, lacking);
    return obstacle != EErrorMessage::part_level_max && obstacle != EErrorMessage::need_core_level_build;
}

// The weakest; one for which the command centre is too low only when there is no other.
void OfferWeaponUpgrade() {
    // False sorts before true, so a part with a next level comes first whatever its level: a
    // weapon of level 12 that can be raised beats one of level 3 that can't.
    const auto rank = [](const Ref<PartsController>& part) {
        return std::pair(!HasNextLevel(part), LevelOfPart(part));
    };
    Ref<PartsController> weakest;
    for (PartsController& part : PartsManager::instance()->myShip->AllParts()) {
        if (part.parts_type != EPartsType::attack || IsBeingWorkedOn(&part)) continue;
        // Levels 1 to 19 qualify; a weapon at 0 or 20 is passed over.
        if (LevelOfPart(&part) < 1 || LevelOfPart(&part) > kHighestWeaponLevelRaised) continue;
        // On a tie the earlier part in the ship's order stays.
        if (!weakest || rank(&part) < rank(weakest)) weakest = &part;
    }
    if (weakest) OfferUpgradeOf(weakest);
}

// The best of the food producers that are still below the level aimed at.
Action FoodUpgradeOffer() {
    // The part is picked here, when the move starts, and the returned action keeps it until the
    // arrival. The offers for the centre and for weapons look for theirs only on arrival.
    List<Ref<PartsController>> producers;
    for (PartsController& part : PartsManager::instance()->myShip->AllParts())
        if (part.dataParts->kind_parts == PD_food) producers.push_back(&part);
    // An empty action: the place still opens, but nothing follows.
    if (producers.empty()) return {};
    std::ranges::stable_sort(producers, {}, LevelOfPart);
    Ref<PartsController> chosen = producers.front();
    // The list runs from the lowest level up. With levels 2, 4 and 7 and the lowest idle, the loop
    // stops at the 7 and keeps the 4. With 7 and 8 it stops at once and keeps the 7 it began with.
    for (const Ref<PartsController>& part : producers) {
        if (LevelOfPart(part) >= kFoodLevelAimedAt && !IsBeingWorkedOn(producers.front())) break;
        chosen = part;
    }
    return [chosen, alone = producers.size() == 1] {
        // This is asked on arrival, so work begun on a lone producer in the meantime still holds
        // the offer back.
        if (chosen && !(alone && IsBeingWorkedOn(chosen))) OfferUpgradeOf(chosen);
    };
}

Action FollowUpOfCard(int id_lut_modal) {
    switch (id_lut_modal) {
        case kRaiseCentreCard:
        case kRaiseCentreAgainCard: return OfferCentreUpgrade;
        case kRaiseWeaponCard: return OfferWeaponUpgrade;
        case kRaiseFoodCard: return FoodUpgradeOffer();
        default: return {};
    }
}

// False where there is no arrival to wait for.
bool OpenPlace(EPLACE place) {
    using enum EPLACE;
    GameManager& game = *GameManager::instance();
    const auto shop = [&](EBlackTap tab) { game.OpenBlackMarket(EBlackMenu::eBlack, tab); };
    const auto build = [&](EConstructTap tab) { game.OpenConstruction(EConstructPage::construct, tab); };
    const auto inventory = [&](EInventoryTap tab) { game.OpenInventory(EInventoryPage::inven, tab); };
    switch (place) {
        case None:
        case Main:
            // With nothing to close, the wish would stay and close all panels at the next step back.
            if (!game.IsMain()) game.CloseAllUI();
            // None closes the panels as Main does, but the caller then waits for no arrival.
            return place == Main;
        case BlackMarket: game.OpenBlackMarket(EBlackMenu::eNone, EBlackTap::eBpt); break;
        case ConstructShip: game.OpenConstruction(EConstructPage::none, EConstructTap::none); break;
        case Interceptor: game.OpenInterceptor(false); break;
        case Universe:
            // The universe opens only from the sector map. Where that isn't open, the map itself
            // is opened instead.
            if (game.IsOpen(game.uiSector)) {
                game.OpenUniverse();
                break;
            }
            [[fallthrough]];
        case Sector: game.OpenSector(-1, false, false, -1); break;
        case BlackMarket_package: shop(EBlackTap::ePack); break;
        case BlackMarket_bp: shop(EBlackTap::eBpt); break;
        case BlackMarket_res: shop(EBlackTap::eRes); break;
        case BlackMarket_uranium: shop(EBlackTap::eUrn); break;
        case BlackMarket_rumor: game.OpenBlackMarket(EBlackMenu::eRumor, EBlackTap::ePack); break;
        case BlackMarket_wanted: game.OpenBlackMarket(EBlackMenu::eWanted, EBlackTap::ePack); break;
        case ConstructShip_spt: game.OpenConstruction(EConstructPage::none, EConstructTap::sptupgrade); break;
        case ConstructShip_func: build(EConstructTap::functional); break;
        case ConstructShip_att: build(EConstructTap::attak); break;
        case ConstructShip_def: build(EConstructTap::defence); break;
        case ConstructShip_skill: build(EConstructTap::skill); break;
        case ConstructShip_repair: game.OpenConstruction(EConstructPage::repair, EConstructTap::functional); break;
        case Cargo: game.OpenCargo({}); break;
        case Inventory: game.OpenCollection(); break;
        case Option: game.OpenOption(EOptionTap::none); break;
        case Logbook_black: game.OpenLogbook(UILogBook::eBlackBox); break;
        case Logbook_battle: game.OpenLogbook(UILogBook::eBattleLog); break;
        case Logbook_mail: game.OpenLogbook(UILogBook::eMailBox); break;
        case Sector_detail: game.OpenSectorDetail(kObjectShownInDetail); break;
        case Sector_colony: game.OpenSectorColonyManageMent(); break;
        case Universe_detail: game.OpenSectorAndOpenUniverse(kSectorShownInDetail); break;
        case Inventory_all: inventory(EInventoryTap::all); break;
        case Inventory_mat: inventory(EInventoryTap::inven_mat); break;
        case Inventory_equip: inventory(EInventoryTap::inven_equip); break;
        case Inventory_etc: inventory(EInventoryTap::etc); break;
        case Craft_mat: game.OpenInventory(EInventoryPage::craft, EInventoryTap::all); break;
        case Ranking_ranking: game.OpenRanking(UIRanking::eRanking); break;
        case Ranking_league: game.OpenRanking(UIRanking::eUnion); break;
        case Ranking_reward: game.OpenRanking(UIRanking::eDeath); break;
        case OptionAccount: game.OpenOption(EOptionTap::account); break;
        case OpenNickName: game.OpenNickName(); break;
        // The place comes from a plain number, so it can be one that has no case here; nothing
        // opens then.
        default: return false;
    }
    return true;
}

}  // namespace

void CBMoveToPlace::MoveToQuestPlace(int placeId, std::function<void()> arrived, Shared<QuestModal> modal) {
    GameManager& game = *GameManager::instance();
    const auto place = static_cast<EPLACE>(placeId);
    const bool onMap = game.IsOpen(game.uiSector);
    if (place == EPLACE::Sector) {
        // She is there already: nothing opens, and no follow-up runs.
        if (onMap) return;
        if (PartsManager::instance()->CheckEnterSector() != 0)
            return game.OpenSector(-1, false, false, -1);  // says why
    } else if (place != EPLACE::Universe && onMap) {
        if (game.bChangeUIAnimation) return;  // The map is still opening.
        // Other places than these two are reached from outside the map, so it has to close first.
        // A running animation after this call is the sign that it is closing.
        game.LeavePanel();
        if (!game.bChangeUIAnimation) return;  // It can't be left now, and later the move would come out of nowhere.
        // The whole move is tried again with the same arguments once the map is gone.
        RestartRoutine(&CBMoveToPlace::CoNextTime, placeId, std::move(arrived), std::move(modal));
        return;
    }
    // A callback given by the caller wins; the card is looked at only without one. With neither,
    // the follow-up is empty.
    followUp = arrived || !modal ? std::move(arrived) : FollowUpOfCard(modal->id_lut_modal);
    // This and `lastPlaceId` are set before the place opens, because the arrival may be reported
    // while OpenPlace still runs. Arrive has then cleared the flag, and the check further down
    // keeps touches from being blocked for a move that is over.
    bMovingUi = true;
    lastPlaceId = place;
    if (!OpenPlace(place)) bMovingUi = false;
    if (place == EPLACE::Main && game.IsMain()) EndMoveToPlace();  // Nothing had to close.
    if (!bMovingUi) return;
    RestartRoutine(&CBMoveToPlace::CoCheckCantTouchImageActive);
}

bool CBMoveToPlace::HasArrived() const {
    using enum EPLACE;
    const GameManager& game = *GameManager::instance();
    // These ranges rest on the order of EPLACE: a value put between two ends counts as a place of
    // that panel.
    const auto within = [this](EPLACE first, EPLACE last) { return lastPlaceId >= first && lastPlaceId <= last; };
    // Places that differ only in their tab share one panel, and its being on top is enough.
    if (lastPlaceId == BlackMarket || within(BlackMarket_package, BlackMarket_wanted))
        return game.IsOnTop(game.uiBlackMarket);
    if (lastPlaceId == ConstructShip || within(ConstructShip_func, ConstructShip_repair))
        return game.IsOnTop(game.uiConstruction);
    if (within(Logbook_black, Logbook_mail)) return game.IsOnTop(game.uiLogBook);
    if (within(Inventory_all, Craft_equip)) return game.IsOnTop(game.uiInventory);
    switch (lastPlaceId) {
        case Main: return game.IsMain();
        case ConstructShip_spt: return game.IsOnTop(game.uiUpgradeSpt);
        case Interceptor: return game.IsOnTop(game.uiInterceptor);
        case Sector: return game.IsOnTop(game.uiSector);
        // The panel on top would fit the plain sector map as well, so the detail mode has to be on
        // too.
        case Sector_detail: return game.IsOnTop(game.uiSector) && game.uiSector->bDetailMode;
        case Sector_colony: return game.IsOnTop(game.uiColony);
        case Universe: return game.IsOnTop(game.uiUniverse);
        case Universe_detail: return game.IsOnTop(game.uiUniverse) && game.uiUniverse->bDetailMode;
        case Cargo: return game.IsOnTop(game.uiCargo);
        case Option: return game.IsOnTop(game.uiOption);
        // For a place without a case EndMoveToPlace can't finish the move; MoveToMainCallBack or
        // the time limit does.
        default: return false;
    }
}

void CBMoveToPlace::EndMoveToPlace() {
    // With another panel on top the move goes on, so a report that comes too early does no harm.
    if (bMovingUi && HasArrived()) Arrive();
}

void CBMoveToPlace::MoveToMainCallBack() {
    // Ends the move whatever place it was meant for, without asking HasArrived.
    if (bMovingUi) Arrive();
}

void CBMoveToPlace::Arrive() {
    // Cleared before the follow-up runs, since that may start another move, which sets the flag
    // again.
    bMovingUi = false;
    // Ending the routine early also gives touches back, through its Finally.
    StopRoutine(&CBMoveToPlace::CoCheckCantTouchImageActive);
    // The follow-up is taken out before it is called, so it runs once, and one that it stores for
    // a new move isn't wiped.
    if (const auto arrived = std::exchange(followUp, {})) arrived();
}

Routine CBMoveToPlace::CoNextTime(int placeId, std::function<void()> arrived, Shared<QuestModal> modal) {
    // Waits at least one step, then until the main view is shown and no panel is moving.
    do co_await FixedStep{};
    while (!GameManager::instance()->IsMain() || GameManager::instance()->bChangeUIAnimation);
    MoveToQuestPlace(placeId, std::move(arrived), std::move(modal));
}

// Takes all touches until the place is reached. A panel that doesn't come up must not leave the screen blocked.
Routine CBMoveToPlace::CoCheckCantTouchImageActive() {
    GameManager::instance()->objCantTouchImage->SetActive(true);
    const Finally unlock{[] {
        // The routine can also end while the game is being torn down, when the manager may be gone
        // already.
        if (GameManager::IsCreate()) ShowIfThere(GameManager::instance()->objCantTouchImage, false);
    }};
    co_await Seconds{1};
    // The move is given up: a panel that comes up later no longer sets off the follow-up. Touches
    // are given back as the routine ends.
    bMovingUi = false;
}
