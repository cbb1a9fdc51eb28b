/*
 * Shows the recipes of one inventory tab and crafts the selected one in a chosen number. Selecting
 * a recipe or changing the number leads through SetCount to SetNeddItemCount, which works out what
 * is missing and whether crafting is possible. OnCrart starts CoShowLoading, which sends the
 * request and fills a bar while the answer is under way. The routine, the server's answer and
 * StopCraft share one Craft object, whose flags decide which of them delivers the items, so that
 * this happens once.
 */
#include "partsui/crafting/SubUICraftItem.h"

#include "core/SetGrey.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/ItemSlot.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "market/Shopping.h"
#include "market/inventory/ScrollViewInventoryItem.h"
#include "market/inventory/UIInventory.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/ShopReplies.h"

template struct Registered<SubUICraftListIcon>;
template struct Registered<SubUICraftItem>;

namespace {

constexpr Vec2 kMaterialIconBox{100, 100}, kProductIconBox{100, 155};
constexpr Vec2 kCraftBarSize{400, 16};

}  // namespace

// The server is asked at the start of the bar. What it has granted reaches the inventory at the end of the bar, or as
// soon as the bar has been stopped.
struct SubUICraftItem::Craft {
    Shared<LUTItemMix> recipe;
    int count = 0;
    // Granted before the stop: StopCraft arranges the delivery. Stopped before the grant: the
    // answer delivers. Never stopped: the routine does so at the end of the bar.
    bool granted = false, stopped = false;

    void Deliver() const { PublicFunc::instance()->DelAndAddMyItem(*recipe, count); }
};

bool SubUICraftListIcon::SetIconAndValue(int id_lut, int need_count, int mycount, int bycount) {
    imgIcon->object->SetActive(id_lut > 0);
    if (id_lut < 1) {
        txtValue->text = "";
        SetGrayColor();
        // An unused material slot counts as satisfied, or recipes with fewer materials could never
        // be crafted.
        return true;
    }
    SetNormalColor();
    Shopping::ShowWithin(*imgIcon, ResManager::instance()->GetItemIcon(id_lut), kMaterialIconBox);
    // Widened before multiplying so that large numbers don't overflow. With 3 needed for each, 4
    // to craft and 10 owned, the text is 10/12 with the 10 in red, and the result is false.
    const int64_t total = int64_t{need_count} * bycount;
    txtValue->text = Format(mycount < total ? "<color=#FF0000>{0}</color>/{1}" : "{0}/{1}", mycount, total);
    return mycount >= total;
}

void SubUICraftListIcon::SetNormalColor() { SetStrength(1); }
void SubUICraftListIcon::SetGrayColor() { SetStrength(ItemSlot::kEmptyStrength); }

void SubUICraftListIcon::SetStrength(float strength) {
    for (const Ref<Image>& image : object->GetAllInChildren<Image>(Hidden::Include)) image->colour.a = strength;
}

void SubUICraftItem::Init(Ref<UIInventory> inventory) {
    uiInven = inventory;
    Utills::AddButtonEvent(btnMinus, [this] { OnMinus(); });
    Utills::AddButtonEvent(btnPluss, [this] { OnPlus(); });
    Utills::AddButtonEvent(btnCrart, [this] { OnCrart(); });
}

void SubUICraftItem::OnDisable() { StopCraft(); }

void SubUICraftItem::CreateScrollview(EInventoryTap etap) {
    // The list is rebuilt after every craft; the player keeps her place in it.
    const Shared<LUTItemMix> before = selectItem ? selectItem->lutMix : nullptr;
    rectScrollView->object->DestroyChildrenNow();
    listitem.clear();
    for (const Shared<LUTItemMix>& recipe : uiInven->listCraft[static_cast<size_t>(etap)]) {
        const auto cell = Instantiate<ScrollViewInventoryItem>("Prefabs/List/List_Craft", rectScrollView->object);
        cell->SetItem(recipe, [this, cell] { OnSelect(cell); });
        listitem.push_back(cell);
        if (recipe == before) OnSelect(cell);
    }
    objRecipe->SetActive(!listitem.empty());
    txtNoRecipe->object->SetActive(listitem.empty());
    if (listitem.empty()) txtInvenSelectTitle->text = "";
    else if (!selectItem) OnSelect(listitem[0]);
    StopCraft();
}

void SubUICraftItem::OnSelect(Ref<ScrollViewInventoryItem> cell) {
    // Pressing the selected cell again changes nothing: the count stays and a running craft goes
    // on.
    if (cell == selectItem) return;
    if (selectItem) selectItem->SetCheck(false);
    selectItem = cell;
    OnReSelect();
}

void SubUICraftItem::OnReSelect() {
    StopCraft();
    if (!selectItem) return;
    selectItem->SetCheck(true);
    txtInvenSelectTitle->text = Localized(selectItem->lutItem->name);
    Shopping::ShowWithin(*imgIcon, ResManager::instance()->GetItemIcon(selectItem->lutItem->id_lut_item),
                         kProductIconBox);
    SetCount(1);
}

// There is no upper limit here; a count beyond what the player can pay for shows in red and greys
// the button.
void SubUICraftItem::OnPlus() { SetCount(nCraftCount + 1); }

void SubUICraftItem::OnMinus() { SetCount(std::max(nCraftCount - 1, 1)); }

void SubUICraftItem::SetCount(int count) {
    if (!selectItem) return;
    nCraftCount = count;
    txtCraftCount->text = Concat(count);
    SetNeddItemCount(selectItem->lutMix);
}

void SubUICraftItem::SetNeddItemCount(Shared<LUTItemMix> recipe) {
    // CheckMyResWithMix reads selectMixItem and nCraftCount, so both must be set before it is
    // called.
    selectMixItem = recipe;
    const bool affordable = CheckMyResWithMix();
    bCraft = affordable;
    size_t slot = 0;
    // The &= evaluates its right side even when bCraft is already false, so the remaining slots
    // are still drawn; && would skip them. arrCraftList needs a slot for each entry of
    // Materials().
    for (const auto& [material, each] : recipe->Materials())
        bCraft &= arrCraftList[slot++]->SetIconAndValue(material, each, GetMyItemCount(material), nCraftCount);
    imgNeedResIcon->sprite = ResManager::instance()->GetResIcon(static_cast<EResType>(recipe->mix_cost_res_type));
    txtCraft->text = Localized("STRKEY#MIXEQUIP");
    txtCraftResCount->text =
        Format(affordable ? "{0:N0}" : "<color=#FF0000>{0:N0}</color>", int64_t{recipe->mix_cost} * nCraftCount);
    SetGrayScale(objBtnCraft, !bCraft);
    txtCraftResCount->grey = false;  // Its red tells what is missing.
}

int SubUICraftItem::GetMyItemCount(int id_lut_item) const {
    const List<Shared<MyItem>>& owned = uiInven->listInvenMyItem[0];
    const auto found = std::ranges::find(owned, id_lut_item, &MyItem::id_lut_item);
    return found == owned.end() ? 0 : (*found)->item_num;
}

bool SubUICraftItem::CheckMyResWithMix() const {
    const int64_t* stock = Goods::StockOf(static_cast<EResType>(selectMixItem->mix_cost_res_type));
    // A resource type without a stock counts as affordable. At a cost of 200 and a count of 3, a
    // stock of 550 falls short of 600.
    return !stock || *stock >= int64_t{selectMixItem->mix_cost} * nCraftCount;
}

void SubUICraftItem::SetGrayScale(Ref<Object> group, bool grey) {
    SetGrey(*group, grey);
    for (const Ref<Button>& button : group->GetAllInChildren<Button>(Hidden::Include)) button->interactable = !grey;
}

void SubUICraftItem::SwitchCrafbtnWithSlider(bool show) {
    objBtnCraft->SetActive(show);
    objChangeVal->SetActive(show);
    objSlider->SetActive(!show);
}

void SubUICraftItem::OnCrart() {
    if (!selectItem || !GameManager::instance()->CheckInventoryEmpty(selectMixItem->id_lut_item, {}, 1)) return;
    if (!bCraft) return PopupManager::instance()->OpenBasePopup(Localized("STRKEY#CRAFT#NEEDMOREITEM"));
    StopCraft();
    StartRoutine(&SubUICraftItem::CoShowLoading);
}

// Can be called at any time, also with nothing running. The routine is stopped first so that it
// can't deliver as well, and running is emptied before the delivery is arranged, so a further call
// finds nothing to do.
void SubUICraftItem::StopCraft() {
    StopRoutine(&SubUICraftItem::CoShowLoading);
    if (objSlider) SwitchCrafbtnWithSlider(true);
    const Shared<Craft> craft = std::exchange(running, {});
    if (!craft) return;
    craft->stopped = true;
    // Not from here: the delivery rebuilds the list, which may be what is stopping the craft.
    if (craft->granted) CallLater(0, [craft] { craft->Deliver(); });
}

void SubUICraftItem::Send(const Shared<Craft>& craft) {
    const auto granted = [craft](DoItemMixOutput& reply) {
        GameManager::instance()->ReceivedMixedItem(reply);
        GameManager::instance()->TakeStocks(reply);
        craft->granted = true;
        // While the bar is still running the items wait for its end; after a stop nobody else is
        // left to deliver them.
        if (craft->stopped) craft->Deliver();
    };
    const auto refused = [this, craft](const DefaultMsg&) {
        // A late refusal of a craft that was already stopped must not stop a newer one.
        if (running == craft) StopCraft();
    };
    WWWServer::instance()->DoItemMix(craft->recipe->id_lut_item, craft->count, IfAlive(this, granted),
                                     IfAlive(this, refused));
}

Routine SubUICraftItem::CoShowLoading() {
    SwitchCrafbtnWithSlider(false);
    nSendCraftCount = nCraftCount;
    // Kept from the start, because the delivery rebuilds the list and may change the selection
    // before the popup opens.
    const Shared<LUTItem> product = selectItem->lutItem;
    const Shared<Craft> craft = running = Make<Craft>(selectMixItem, nCraftCount);
    Send(craft);

    Rect& bar = *imgSlider->object->rect;
    bar.size = {0, kCraftBarSize.y};
    while (true) {
        // The bar grows by the share of fCraftTime that one step covers. With a time of 2 and a
        // step of 0.02 that is 400 * 0.02 / 2 = 4, so 100 steps fill it. A full bar waits for the
        // grant; a refusal ends the routine through StopCraft.
        bar.size.x = std::min(bar.size.x + kCraftBarSize.x * FixedStep::kLength / fCraftTime, kCraftBarSize.x);
        if (bar.size.x >= kCraftBarSize.x && craft->granted) break;
        co_await FixedStep{};
    }
    // Must come before Deliver: the rebuilt list calls StopCraft, which would otherwise find a
    // granted craft here and deliver it a second time.
    running = nullptr;
    craft->Deliver();
    PopupManager::instance()->OpenItemCraftPopup(craft->recipe, product, craft->count, {});
    SwitchCrafbtnWithSlider(true);
}
