// Buying a part: whether the player may, how it is put on the ship for her to place, and the order to build it.
#include "base/construction/UIConstructionPanel.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsMenu.h"
#include "partsui/UIPartsSideInfo.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"

namespace {

// Takes a part from the shop onto the ship: it is placed by hand, checked against what the player
// owns, and ordered from the server. OpenBatchFromShop starts the placing through PlaceShopParts,
// whose buttons lead to OnBuyParts or OnCancelParts. OnBuyParts sends the order or offers what is
// lacking, and the reply goes through ReceivedConstructParts to AdoptShopParts, which makes the
// part one of the ship's. These steps share the part in tempShopPartscontroller, and it may be
// gone when the next one comes, so each tests it anew. Cancelling and adopting both finish with
// EndPlacing, which puts the home view back.
constexpr int64_t kSecondsBuiltAtOnce = 1;  // nobody is kept waiting for so short a construction

// A set that the tables lack can't be owned.
bool OwnsBlueprintSet(int id_set) {
    // An id of 0 or less means that the part asks for no set.
    if (id_set <= 0) return true;
    const Shared<LUTBpSet> set = WWWServer::instance()->GetLUTBpSet(id_set);
    return set && std::ranges::all_of(set->Items(), [](const ItemCount& wanted) {
               const auto& [id_lut_item, count] = wanted;
               const Shared<MyItem> owned = PublicFunc::instance()->GetHaveItem(id_lut_item);
               // An entry without an item id counts as owned. One entry that falls short fails the
               // whole set, such as 3 owned where 5 are wanted.
               return id_lut_item <= 0 || (owned && owned->item_num >= count);
           });
}

bool OwnsForerunnerOf(PartsManager& ships, int kind) {
    const std::span<const int> forerunners = Rules::Forerunners(kind);
    // An empty list means that nothing has to stand before this kind. Otherwise any one of the
    // forerunners is enough, not all of them.
    return forerunners.empty() ||
           std::ranges::any_of(forerunners, [&ships](int other) { return ships.CheckAlreadyConstructParts(other); });
}

void OfferCoreForPurchase(int needed) {
    const bool offered = PublicFunc::instance()->CheckBMPop(EBMPop::eLessCore, needed,
                                                            [](bool buyable, const Shared<PackageShopItem>& package) {
                                                                if (buyable)
                                                                    PopupManager::instance()->OpenBMPopup(package, {});
                                                            });
    if (!offered) PopupManager::instance()->OpenBasePopup("STRKEY#NEED#MORE#CORE");
}

void OrderConstruction(GameManager& game, bool withUranium) {
    const Ref<PartsController> part = game.PM()->tempShopPartscontroller;
    if (!part) return;
    const Vec3 place = part->object->Position();
    const auto refused = [](const DefaultMsg&) {
        if (PublicVar::tutoIdx == TutorialManager::kBuysPart) TutorialManager::instance()->BeginChapterAgain();
    };
    // The order carries whole numbers. Rounding sends a place of 2.9999 as 3, where a plain cast
    // would make it 2.
    game.WWWS()->DoPartsConstruct(withUranium, part->generalLutParts->kind_parts, RoundToInt(place.x),
                                  RoundToInt(place.y), IfAlive(&game, &GameManager::ReceivedConstructParts), refused);
}

// The part stands at once. While it waited for an answer, a tap on its bubble would complete it a second time.
void CompleteAtOnce(GameManager& game, int id_parts) {
    game.CompleteParts(id_parts, [] {
        if (PublicVar::tutoIdx == TutorialManager::kBuysPart) TutorialManager::instance()->Tutorial416();
    });
}

}  // namespace

// When several things are lacking, the order of the tests decides which is reported. The stocks
// come last, with food and iron at the end, so need_more_food says that all but the iron is in
// order, and iron may be short as well. Both out parameters are filled before the first test and
// hold the part's full price whatever the result, not the amount that is missing.
EErrorMessage GameManager::CheckBuy(const GeneralLUTParts& gp, int& needcore, int& needura) {
    using enum EErrorMessage;
    needcore = gp.upgrade_core;
    needura = gp.upgrade_uranium;
    const Shared<GeneralLUTParts> centre = PM()->GetMyCCParts();
    if (!centre) return need_core_level_build;
    const int owned = PM()->GetCountOfBuildedParts(gp.kind_parts);
    // The limit matters only once a part of this kind stands. With a limit of 3, the player who
    // owns 2 may go on and the one who owns 3 is refused.
    if (owned > 0 && owned >= WWWS()->GetLutPartsNumLimit(gp.kind_parts, centre->level))
        return need_core_level_limit_num;
    if (centre->level < gp.cc_level_limit) return need_core_level_build;
    if (!HasPowerFor(gp)) return full_parts_count;
    if (!OwnsBlueprintSet(gp.upgrade_bp_set)) return need_more_bp;
    if (!OwnsForerunnerOf(*PM(), gp.kind_parts)) return need_construct_preparts;
    const NxBasic& stocks = *WWWS()->nx_basic;
    if (stocks.core_num < gp.upgrade_core) return need_more_core;
    if (stocks.uranium_num < gp.upgrade_uranium) return need_more_uranium;
    if (stocks.food_num < gp.upgrade_food) return need_more_food;
    if (stocks.iron_num < gp.upgrade_iron) return need_more_iron;
    return none;
}

// Returns true if the popup was opened and false if there is nothing to pay for. Each resource is
// reckoned by itself: with 500 food needed and 300 in stock 200 are missing, while a surplus of
// iron counts as 0 and doesn't lower the price of the food.
bool GameManager::ShowBuyResByUraniumPopup(int64_t needFood, int64_t needIron, ResBuyPopupDel del) {
    const NxBasic& stocks = *WWWS()->nx_basic;
    const int64_t food = std::max<int64_t>(needFood - stocks.food_num, 0);
    const int64_t iron = std::max<int64_t>(needIron - stocks.iron_num, 0);
    const auto priceOf = [](int64_t missing) -> int64_t {
        return missing > 0 ? PublicFunc::instance()->GetUraniumFromRes(missing) : 0;
    };
    const auto shown = [](int64_t amount) { return ToInt(static_cast<double>(amount)); };
    const int price = shown(priceOf(food) + priceOf(iron));
    if (price < 1) return false;
    const auto pay = [price, del = std::move(del)] {
        // The uranium is tested when she agrees to pay, not when the popup opens, as her stock may
        // have changed in between. If it falls short, del isn't called.
        if (!PublicFunc::instance()->CheckNeedMoreUranium(price) && del) del(price);
    };
    PopupManager::instance()->OpenResBuyPopup("STRKEY#NEED#MORE#RES", "STRKEY#RES#BUY#TO#URANIUM", shown(food),
                                              shown(iron), price, IfAlive(this, pay));
    return true;
}

void GameManager::OpenBatchFromShop() {
    CloseAllPopUp();
    uianimation->AddAnimation(EUiAnimation::construction_hide_mainside);
    uianimation->AddAnimation(EUiAnimation::main_show);
    uianimation->PlayAnimation();
    ShowMyShip(true);
    CheckNewMark();  // She has seen what was new in the shop.
    PlaceShopParts(&GameManager::OnBuyParts, true);
}

void GameManager::PlaceShopParts(void (GameManager::*ok)(), bool mayCancel) {
    // Noted before the selection below can move the camera. EndPlacing hands it to SettleHomeView.
    sawWholeShip = ShowsWholeShip(Camera::Main()->size);
    // A part that is being placed already is taken up again, and a new one is made only if there
    // is none. If that fails too, the view is put back at once.
    if (!PM()->tempShopPartscontroller) PM()->SetShopParts();
    if (!PM()->tempShopPartscontroller) return EndPlacing();
    SelectShopParts();
    uiPartsSideInfo->btnCancel->object->SetActive(mayCancel);
    Utills::AddButtonEvent(uiPartsSideInfo->btnOk, IfAlive(this, ok));
    Utills::AddButtonEvent(uiPartsSideInfo->btnCancel, IfAlive(this, &GameManager::OnCancelParts));
    SetCargoADAndKivADVisible(false);  // They would hover behind these buttons.
}

// Selecting it shows the side panel and the handle; its menu has nothing to offer before it is bought.
void GameManager::SelectShopParts() {
    const Ref<PartsMoveAndReOder> mover = PM()->tempShopPartscontroller->m_partsmoveandreoder;
    // SelectParts takes a short way out when it gets the part that is selected already. With the
    // field cleared that can't happen here.
    selectParts = nullptr;
    m_cameramoveandzoom->ForcedSelectParts(mover);
    mover->ShowGrid();
    uiPartsSideInfo->SetPartsBuyButtonEnable(mover->eBatchState == EPartsBatchState::edge);
    uiPartsBottomMenu->object->SetActive(false);
    ConstructionShipReposition();
}

// Runs after a purchase, after a cancellation and when no part could be made. Nothing in here may
// count on the part still being there.
void GameManager::EndPlacing() {
    PM()->tempShopLut = nullptr;
    PM()->UnSetShopParts();
    PM()->AllHidePartsRedGrid();
    uiPartsBottomMenu->object->SetActive(true);
    DropSelection();
    SetVisibleUITouchPop(true);
    PM()->RebuildBatchedGrid(*PM()->myShip);
    PM()->CheckPartsPower(*PM()->myShip);
    PM()->CheckShipSizeAndCameraSize();
    ConstructionShipReposition();
    if (!IsOpen(uiSector)) SetCargoADAndKivADVisible(true);
    SettleHomeView(sawWholeShip);
}

void GameManager::OnCancelParts() {
    // Held in a local, since the part has to be deselected while it still exists and deleted
    // before EndPlacing clears what belongs to the placing.
    const Ref<PartsController> part = PM()->tempShopPartscontroller;
    if (!part) return;
    DropSelection();
    PM()->DelParts(part);
    EndPlacing();
}

// What else stands in the way is for the server to say: the shop has offered the part.
void GameManager::OnBuyParts() {
    if (!PM()->tempShopPartscontroller) return;
    const GeneralLUTParts& row = *PM()->tempShopPartscontroller->generalLutParts;
    int core = 0, uranium = 0;
    switch (CheckBuy(row, core, uranium)) {
        case EErrorMessage::need_more_food:
        case EErrorMessage::need_more_iron:
            // The callback ignores the price it is given: the order says only that uranium may be
            // used, not how much.
            ShowBuyResByUraniumPopup(row.upgrade_food, row.upgrade_iron, [this](int) {
                SoundManager::instance()->PlaySoundPartsConstruct();
                OrderConstruction(*this, true);
            });
            break;
        case EErrorMessage::need_more_core: OfferCoreForPurchase(core); break;
        case EErrorMessage::need_more_uranium: PublicFunc::instance()->CheckNeedMoreUranium(uranium); break;
        // The result none ends up here too, next to the refusals that are left to the server.
        default: OrderConstruction(*this, false);
    }
}

// The part that was being placed becomes one of the ship's, as the server has it.
Ref<PartsController> GameManager::AdoptShopParts(const Parts& told) {
    const Ref<PartsManager> ships = PM();
    const Ref<PartsController> part = ships->tempShopPartscontroller;
    // If the part has gone, a fresh record takes the server's data, so that the ship can still
    // receive what was paid for.
    const Shared<Parts> record = part ? part->dataParts : Make<Parts>();
    if (part) DropSelection();
    *record = told;
    record->arr_my_item.resize(PublicVar::nMaxItemSlotNum);
    record->use_skill = 1;  // It defends the ship until the player forbids that.
    ships->AddReqPartsMyShip(record);
    ships->myShip->NoteSkill(*record);
    // The place in the reply counts, even if the part has been moved since the order was sent.
    if (part) part->SetPosition(Vec3(told.x, told.y, 0));
    if (part && part->InitPart(record, false)) {
        part->SetConnectPower(true);
        part->m_partsmoveandreoder->eBatchState = EPartsBatchState::edge;
        ships->AddParts(part);
    } else {  // It has gone while the order was on its way, or the game knows no such part.
        if (part) part->object->Destroy();
        RebuildHomeShip();
    }
    EndPlacing();
    ships->CalculationSizeOfShip(*ships->myShip);
    uiFormationSideBtn->InitFormationBtns();
    // Looked up by its id, because after a rebuild the part is a different object from the one
    // that was placed. The result may be null, and ReceivedConstructParts tests for that.
    return ships->GetPartsController(told.id_parts, *ships->myShip);
}

void GameManager::ReceivedConstructParts(ConstructOutput& reply) {
    SoundManager::instance()->PlaySoundPartsConstruct();
    Parts told;
    Utills::DuckCopyShallow(told, reply);
    const Ref<PartsController> part = AdoptShopParts(told);
    // Taken before the test for the part, because the stocks in the reply hold good even if the
    // part can't be shown.
    TakeStocks(reply);
    if (!part) return;
    part->ShowTool(true, true);
    if (const Shared<LUTBpSet> set = WWWS()->GetLUTBpSet(part->generalLutParts->upgrade_bp_set))
        PublicFunc::instance()->DelMyItem(*set);
    RefreshStocksAndGauges();

    // A new part with 0 or 1 second left is completed here and gets no bubble, while one with 2
    // seconds waits like the others. The level is tested too, so that this applies only to a first
    // construction.
    if (reply.dt_upgrade_end <= kSecondsBuiltAtOnce && reply.level == 0) return CompleteAtOnce(*this, reply.id_parts);
    PM()->RefreshBubbles();
    if (PublicVar::tutoIdx == TutorialManager::kBuysPart) TutorialManager::instance()->Tutorial413(part);
}

// A part whose first construction is still running has level 0 and doesn't count. Without a ship
// the answer is false.
bool GameManager::IsConstructParts(int kind_parts) {
    return PM()->myShip && std::ranges::any_of(PM()->myShip->AllParts(), [=](const PartsController& part) {
               return part.dataParts->kind_parts == kind_parts && part.dataParts->level > 0;
           });
}
