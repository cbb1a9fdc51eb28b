/*
 * Runs the page on which food, iron and an optional material are turned into equipment. Selecting
 * a slot's cell picks one of three views: the inputs of a free slot, the progress of a making, or
 * the terms for opening a locked slot. The input popups hand their values back into food, iron and
 * id_lut_item, which feed both the odds and the request to the server. Replies rebuild the cells,
 * and lastSelectitem tells the finish button which making it acts on. Callbacks go through
 * IfAlive, because the page may be gone when an answer comes.
 */
#include "partsui/crafting/SubUICraftEquipMake.h"

#include "core/PublicVar.h"
#include "core/SetGrey.h"
#include "core/TimeTexts.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/ItemSlot.h"
#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/ScrollViewInventoryItem.h"
#include "net/WWWServer.h"
#include "partsui/crafting/SubUICraftEquipAddRes.h"
#include "partsui/crafting/SubUICraftEquipSelectMat.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"
#include "shared/Trade.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

template struct Registered<CraftInputView>;
template struct Registered<SubUICraftEquipMake>;

namespace {

constexpr int kMakingSlots = 5;
constexpr float kMakingBarShortest = 15, kMakingBarLongest = 515;
constexpr float kCollectRetrySeconds = 0.2f;  // after the inventory has been enlarged
constexpr Colour kMakingDoneColour{0.21f, 0.97f, 0.68f, 1};

const char* TooLittleKey(bool isFood) {
    return isFood ? "STRKEY#CRAFTEQUIPNEEDMINFOOD" : "STRKEY#CRAFTEQUIPNEEDMINIRON";
}

// Worked out from the time that is left at each call, so no price is stored that could go stale.
int FinishingPrice(const CreateEquip& making) {
    return PublicFunc::instance()->GetUraniumFromTime(making.dt_create_end, false);
}

}  // namespace

// An input that is not filled is dimmed, shows the plus mark and has no text, so callers may pass
// "x0" without it being seen.
void CraftInputView::Show(bool filled, const std::string& amount) {
    button->object->Get<Image>()->sprite = filled ? spSelect : spNormal;
    plusMark->SetActive(!filled);
    imgBg->colour = imgItem->colour = Colour::White.WithAlpha(filled ? 1 : ItemSlot::kEmptyStrength);
    txtAmount->text = filled ? amount : "";
}

void SubUICraftEquipMake::Init() {
    Utills::AddButtonEvent(btnCraftMake, [this] { OnCraftEquip(); });
    Utills::AddButtonEvent(btnCraftfinish, [this] { OnCraftEquipFinish(); });
    // False keeps the stock test in AskAmount, which a forced call skips.
    Utills::AddButtonEvent(btnFoodAdd, [this] { OnAddResFood(false); });
    Utills::AddButtonEvent(btnIronAdd, [this] { OnAddResIron(false); });
    Utills::AddButtonEvent(btnMatAdd, [this] { OnAddResMat(); });
}

// The page begins at its first slot, with nothing put in.
void SubUICraftEquipMake::OnEnable() {
    // Before the first list has come there are no cells, and SlotCell would have no child to
    // return; then only the inputs are reset.
    if (slotList->content->object->ChildCount() > 0) SelectItem(SlotCell(1));
    else SetCraftEquip();
}

// The list comes a moment after the page, and again with each change of the inventory. The slot that the player has
// chosen by then stays selected, and as long as it is free, what she has put in stays too.
void SubUICraftEquipMake::CreateScrollView(const ReqEquipCreateOutput& reply) {
    // Both values are read before ShowSlots, which destroys the old cells and with them the
    // selected one.
    const int chosen = lastSelectitem ? lastSelectitem->nIndex : 1;
    const bool wasFree = objEquipMake->Active();
    ShowSlots(reply.arr_equip_create, reply.create_slot_num);
    const Ref<ScrollViewInventoryItem> cell = SlotCell(chosen);
    // MarkSelected alone leaves the view as it is, while SelectItem would go through SetCraftEquip
    // and set food, iron and material to 0. If the slot has meanwhile been filled or is locked,
    // the view has to change, so SelectItem runs.
    if (wasFree && !cell->bLocked && !cell->equipItem) MarkSelected(cell);
    else SelectItem(cell);
}

// This form goes back to the first slot whatever was selected before. If that slot is free, the
// inputs are cleared as well.
void SubUICraftEquipMake::CreateScrollView(const List<Shared<CreateEquip>>& makings, int openSlots) {
    ShowSlots(makings, openSlots);
    SelectItem(SlotCell(1));
}

void SubUICraftEquipMake::ShowSlots(const List<Shared<CreateEquip>>& makings, int openSlots) {
    create_slot_num = openSlots;
    const Ref<Object> content = slotList->content->object;
    // The old cells have to be gone at once, because SlotCell finds a cell by its position among
    // the children.
    content->DestroyChildrenNow();
    for (int i = 0; i < kMakingSlots; ++i) {
        const auto cell = Instantiate<ScrollViewInventoryItem>("Prefabs/List/List_CraftSlot", content);
        // With two makings and three open slots, cells 1 and 2 show the makings, 3 is free, and 4
        // and 5 are locked.
        cell->SetItem(i + 1, i < makings.Count() ? makings[static_cast<size_t>(i)] : nullptr, i >= openSlots,
                      std::bind_front(&SubUICraftEquipMake::SelectItem, this));
    }
}

// Takes a slot from 1 to kMakingSlots and needs the cells of ShowSlots to exist.
Ref<ScrollViewInventoryItem> SubUICraftEquipMake::SlotCell(int slot) const {
    return slotList->content->object->Child(slot - 1)->Get<ScrollViewInventoryItem>();
}

// Without it nobody knows which slots are open, nor what the next one costs.
void SubUICraftEquipMake::TellThatNoListCame() {
    slotList->content->object->DestroyChildrenNow();
    // An empty view matches none of the three, so all are hidden and only the title speaks.
    ShowView({}, "STRKEY#RANKING#FAILED", PublicVar::colorDefaultWhite);
}

void SubUICraftEquipMake::SelectItem(Ref<ScrollViewInventoryItem> cell) {
    // The lock is tested first, so a locked cell shows its terms even if it were to hold a making.
    if (cell->bLocked) SetHowToUnLock(cell->nIndex);
    else if (cell->equipItem) SetCraftEquipProgress(cell);
    else SetCraftEquip();
    MarkSelected(cell);
}

void SubUICraftEquipMake::MarkSelected(Ref<ScrollViewInventoryItem> cell) {
    if (lastSelectitem) lastSelectitem->SetUnSelect();
    lastSelectitem = cell;
    cell->SetSelect();
}

void SubUICraftEquipMake::ShowView(const Ref<Object>& view, const char* titleKey, Colour titleColour) {
    for (const Ref<Object>& each : {objEquipMake, objEquipMakeProgress, objHowToUnLock}) each->SetActive(each == view);
    txtTitle->text = Localized(titleKey);
    txtTitle->colour = titleColour;
    // If the timer went on, its next change of the remaining time would call ShowMaking and bring
    // the progress view back over this one.
    if (view != objEquipMakeProgress) StopRoutine(&SubUICraftEquipMake::CoCheckTimer);
}

void SubUICraftEquipMake::SetCraftEquip() {
    ShowView(objEquipMake, "STRKEY#CRAFTEQUIPTITLE", PublicVar::colorDefaultWhite);
    // Cleared before ShowInputs, which draws from these fields. The empty odds below replace those
    // of the previous inputs.
    food = iron = id_lut_item = 0;
    txtKindPer->text = Localized("STRKEY#EQUIPKINDPER");
    txtGradePer->text = Localized("STRKEY#EQUIPGRADEPER");
    ShowInputs();
    ShowOdds({});
}

void SubUICraftEquipMake::ShowInputs() {
    foodInput->Show(food > 0, "x" + Utills::GetComma1000(food));
    ironInput->Show(iron > 0, "x" + Utills::GetComma1000(iron));
    matInput->Show(id_lut_item > 0, "x1");
    imgMat->sprite = id_lut_item > 0 ? ResManager::instance()->GetItemIcon(id_lut_item) : spDefault;
    imgMat->SetNativeSize();
    // Only food and iron count here, as the material is optional. OnCraftEquip tests the amounts
    // again, and against the least amount.
    SetGrey(*btnCraftMake->object, food < 1 || iron < 1);
}

void SubUICraftEquipMake::OnAddResFood(bool foreced) { AskAmount(true, foreced); }

void SubUICraftEquipMake::OnAddResIron(bool foreced) { AskAmount(false, foreced); }

void SubUICraftEquipMake::GetResFood(int value) { TakeAmount(true, value); }

void SubUICraftEquipMake::GetResIron(int value) { TakeAmount(false, value); }

// One path for both resources. The amount chosen so far goes along as the start, and 0 lets the
// popup begin with the least amount.
void SubUICraftEquipMake::AskAmount(bool isFood, bool forced) {
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    const Ref<PopupManager> popups = PopupManager::instance();
    if (!forced && (isFood ? player.food_num : player.iron_num) < Trade::kLeastForEquipment)
        return popups->OpenBasePopup(Localized(TooLittleKey(isFood)));
    const auto take = isFood ? &SubUICraftEquipMake::GetResFood : &SubUICraftEquipMake::GetResIron;
    popups->OpenAddResPopup(isFood, IfAlive(this, take), {}, isFood ? food : iron);
}

void SubUICraftEquipMake::TakeAmount(bool isFood, int value) {
    const Ref<PopupManager> popups = PopupManager::instance();
    // A refused amount changes nothing: the earlier value stays, and the popup is left open for
    // another try.
    if (value < Trade::kLeastForEquipment) return popups->OpenNoticePopup(Localized(TooLittleKey(isFood)), false);
    (isFood ? food : iron) = value;
    ShowInputs();
    // OK does not close the popup by itself, so it is closed here once the amount is accepted.
    if (popups->subUICraftEquipAddRes) popups->subUICraftEquipAddRes->OnClickBG();
    GetEquipPercent();
}

void SubUICraftEquipMake::OnAddResMat() {
    PopupManager::instance()->OpenAddMatPopup(IfAlive(this, &SubUICraftEquipMake::GetMat), {}, id_lut_item);
}

void SubUICraftEquipMake::GetMat(int material) {
    // Anything below 1 means no material: -1 becomes 0, which ShowInputs and the request treat as
    // none.
    id_lut_item = std::max(material, 0);
    ShowInputs();
    if (const auto popup = PopupManager::instance()->subUICraftEquipSelectMat) popup->OnClickBG();
    GetEquipPercent();
}

// Only the sum of the two counts: 300 food with 500 iron gives the same odds as 500 with 300.
void SubUICraftEquipMake::GetEquipPercent() { ShowOdds(Rules::OfEquipment(food + iron, id_lut_item)); }

void SubUICraftEquipMake::ShowOdds(const Rules::Odds& odds) {
    const std::array grades = {txtCPer, txtBPer, txtAPer, txtSPer};
    // The sign is dropped, so a rounding remainder such as -0.001 reads 0.00%.
    for (size_t i = 0; i < grades.size(); ++i) grades[i]->text = Format("{0:F2}%", std::abs(odds.grades[i]));
    txtLGDPer->text = Format("{0:F2}%", odds.forOnePart);
    txtATKPer->text = txtALLPer->text = Format("{0:F2}%", odds.forOthers);
}

void SubUICraftEquipMake::OnCraftEquip() {
    const Ref<PopupManager> popups = PopupManager::instance();
    const Ref<WWWServer> www = WWWServer::instance();
    if (food < Trade::kLeastForEquipment || iron < Trade::kLeastForEquipment)
        return popups->OpenNoticePopup(Localized("STRKEY#CRAFTEQUIPNEEDFOODANDIRON"), false);
    // The amounts were within the stock when they were chosen, but the stock may have shrunk
    // since, so it is compared again before the request.
    if (www->nx_basic->food_num < food || www->nx_basic->iron_num < iron) {
        const auto toShop = [] { GameManager::instance()->OpenBlackMarket(EBlackMenu::eBlack, EBlackTap::eRes); };
        return popups->OpenBaseSelectPopup(Localized("STRKEY#NOENOUGH#RES#GOTO#RESSHOP"), toShop, {});
    }
    // The material is copied now, because id_lut_item may have changed by the time the reply
    // comes. It leaves the inventory only when the server has accepted the making.
    const auto started = [this, material = id_lut_item](DoEquipCreateOutput& reply) {
        if (material > 0) PublicFunc::instance()->DelMyItem(material, 1, true);
        CreateScrollView(reply.arr_equip_create, create_slot_num);
        GameManager::instance()->TakeStocks(reply);
    };
    www->DoEquipCreate(food, iron, id_lut_item, IfAlive(this, started));
}

void SubUICraftEquipMake::SetCraftEquipProgress(Ref<ScrollViewInventoryItem> cell) {
    ShowMaking(*cell->equipItem);
    // A timer of another cell would keep drawing its own making into the same view, so it is
    // stopped before a new one starts. A finished making needs no timer.
    StopRoutine(&SubUICraftEquipMake::CoCheckTimer);
    if (cell->equipItem->dt_create_end > 0) StartRoutine(&SubUICraftEquipMake::CoCheckTimer, cell);
}

void SubUICraftEquipMake::ShowMaking(const CreateEquip& making) {
    const bool done = making.dt_create_end <= 0;
    ShowView(objEquipMakeProgress, done ? "STRKEY#EQUIPCREATECOM" : "STRKEY#EQUIPCREATING",
             done ? kMakingDoneColour : PublicVar::colorDefaultWhite);
    imgEquipProgressFrame->colour = imgEquipProgress->colour = done ? kMakingDoneColour : Colour();
    imgUranium->object->SetActive(!done);
    const float whole = static_cast<float>(making.create_time_min) * 60;
    // The part that is done: 10 minutes are 600 seconds, and with 150 left it is (600 - 150) / 600
    // = 0.75, which makes the bar 386.25 long. A making without a duration counts as full, which
    // avoids dividing by zero. Right after the start the share is near 0, and the shortest length
    // applies.
    const float share = done || whole <= 0 ? 1 : (whole - static_cast<float>(making.dt_create_end)) / whole;
    imgProgress->object->rect->size.x = std::max(kMakingBarShortest, share * kMakingBarLongest);
    if (done) {
        txtRemindTime->text = "";
        txtFinishUranium->text = Localized("STRKEY#CRAFTEQUIPGET");
        return;
    }
    txtRemindTime->text = TimeLeftText(making.dt_create_end);
    txtFinishUranium->text = Concat("<color=green>", Utills::GetComma1000(FinishingPrice(making)), "</color> ",
                                    Localized("STRKEY#CONSTRUCTION#REPAIR#FINISHNOW"));
}

// The cell counts the seconds down; this follows it.
Routine SubUICraftEquipMake::CoCheckTimer(Ref<ScrollViewInventoryItem> cell) {
    // Holding the making itself keeps it alive even if its cell is destroyed while this waits.
    const Shared<CreateEquip> making = cell->equipItem;
    for (int64_t shown = making->dt_create_end; shown > 0;) {
        co_await FixedStep{};
        // The exchange stores the new time and returns the old one, so the view is drawn only when
        // the time has changed: from 61 to 60 it draws once. The change to 0 still draws the
        // finished state, and then the loop ends.
        if (std::exchange(shown, making->dt_create_end) != making->dt_create_end) ShowMaking(*making);
    }
}

void SubUICraftEquipMake::OnCraftEquipFinish() {
    if (!lastSelectitem || !lastSelectitem->equipItem) return;
    const Shared<CreateEquip> making = lastSelectitem->equipItem;
    // Starts the whole method again after a short wait, so the selection and the room in the
    // inventory are both checked anew.
    const auto retry = IfAlive(this, [this] { CallLater(kCollectRetrySeconds, [this] { OnCraftEquipFinish(); }); });
    if (!GameManager::instance()->CheckInventoryEmpty(0, retry, 1)) return;
    // A finished making is collected without a price; the others ask for uranium first.
    if (making->dt_create_end <= 0) return Collect(making->id_item);
    // The popup's callback keeps the making for which it was opened, so selecting another slot
    // meanwhile does not change what is finished.
    PopupManager::instance()->OpenBaseSelectResPopup(
        Localized("STRKEY#NOTICETITLE"), Localized("STRKEY#USEURANIUMIMMEDIATELY"), "", Localized("STRKEY#NOTHANKS"),
        FinishingPrice(*making), 0, EResType::uranium, EResType::none,
        IfAlive(this, [this, making] { FinishNow(making->id_item); }), {}, {});
}

void SubUICraftEquipMake::Collect(int id_item) {
    const auto collected = [this](DoEquipCreateCompleteOutput& reply) {
        Receive(reply.arr_equip, reply.id_item_create, reply.create_slot_num);
    };
    WWWServer::instance()->DoEquipCreateComplete(id_item, IfAlive(this, collected));
}

void SubUICraftEquipMake::FinishNow(int id_item) {
    const auto finished = [this](DoEquipCreateFinishOutput& reply) {
        // Finishing early costs uranium, so the reply's stocks are taken over as well, which
        // Collect has no need for.
        GameManager::instance()->TakeStocks(reply);
        Receive(reply.arr_equip, reply.id_item_create, reply.create_slot_num);
    };
    WWWServer::instance()->DoEquipCreateFinish(id_item, IfAlive(this, finished));
}

// The inventory's refresh asks the server what the other slots are making.
void SubUICraftEquipMake::Receive(const Shared<MyItem>& piece, int id_item, int openSlots) {
    // The piece has to be in the inventory before it is looked up by its id below. The cells are
    // then rebuilt without makings, so the open slots look free until the fresh list arrives.
    PublicFunc::instance()->AddMyItem(piece, true);
    CreateScrollView({}, openSlots);
    // The popup gets the inventory's own entry. If there is none, the error is logged and no popup
    // opens.
    if (const Shared<MyItem> made = PublicFunc::instance()->GetMyItemWhithId(id_item))
        PopupManager::instance()->OpenEquipCraftPopup(made, true, {});
    else Log::Error("The equipment that was made is not in the inventory: ", id_item);
}

void SubUICraftEquipMake::SetHowToUnLock(int idx) {
    ShowView(objHowToUnLock, "STRKEY#HOWTOUNLOCKSLOT", PublicVar::colorDefaultWhite);
    const Shared<NxEquipSlotUnLock>* found = WWWServer::instance()->dicEquipSlotUnLock.Find(idx);
    const Ref<Object> unlockButton = btnLockOpen->object->Parent();
    unlockButton->SetActive(found != nullptr);
    // Emptied before the early return, or the terms of the slot shown before would remain when
    // this one has none.
    txtHowToUnLock->text = "";
    if (!found) return;
    // Copied so that the button's handler has its own row and does not lean on the dictionary's
    // entry.
    const NxEquipSlotUnLock unlock = **found;
    txtHowToUnLock->text = Format(Localized("STRKEY#HOWTOUNLOCKSLOTDESCR"), unlock.need_lv);
    txtLockOpenBtn->text = Format("{0:N0} {1}", unlock.need_uranium, Localized("STRKEY#SLOTUNLOCK"));
    SetGrey(*unlockButton, GameManager::instance()->GetCCLevel() < unlock.need_lv);
    Utills::AddButtonEvent(btnLockOpen, [this, unlock] { OnSlotUnLock(unlock); });
}

void SubUICraftEquipMake::OnSlotUnLock(const NxEquipSlotUnLock& unlock) {
    // The reply brings both the makings and the new number of slots, so the cells can be rebuilt
    // without asking for the list.
    const auto unlocked = IfAlive(this, [this](DoAddEquipSlotOutput& reply) {
        GameManager::instance()->TakeStocks(reply);
        PopupManager::instance()->OpenNoticePopup(Format(Localized("STRKEY#DOUNLOCKSLOT"), reply.create_slot_num),
                                                  true);
        CreateScrollView(reply.arr_equip_create, reply.create_slot_num);
    });
    // Slots open in their order, so the price is that of the next one, whichever was tapped.
    const Shared<NxEquipSlotUnLock>* next = WWWServer::instance()->dicEquipSlotUnLock.Find(create_slot_num + 1);
    // With three slots open, a tap on the fifth asks about slot 4 and names its price; the price
    // of the tapped slot serves only if the next one has no row. The request carries no slot
    // number.
    PopupManager::instance()->OpenBaseSelectResPopup(
        Localized("STRKEY#NOTICETITLE"), Format(Localized("STRKEY#ASKADDEQUIPSLOT"), create_slot_num + 1),
        Localized("STRKEY#ONEPNPOP#BUYITEM"), Localized("STRKEY#ONEPNPOP#NOBUYITEM"),
        next ? (*next)->need_uranium : unlock.need_uranium, 0, EResType::uranium, EResType::none,
        [unlocked] { WWWServer::instance()->DoAddEquipSlot(unlocked); }, {}, {});
}
