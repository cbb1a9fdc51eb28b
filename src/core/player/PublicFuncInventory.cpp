// The inventory as the client keeps it between two basic replies: whoever receives a change applies it here.
#include <set>

#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "market/Goods.h"
#include "market/inventory/UIInventory.h"
#include "net/WWWServer.h"
#include "shared/Rules.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "social/guild/GuildManager.h"

// Keeps the player's items in listMyItem and brings the ship's equipment slots and the open
// screens into line after a change. Goods that stack have one entry for each type and only their
// count moves, while each piece of equipment is an entry of its own, found by id_item. Batches
// change the list with refresh set to false and call RefreshMyItem once at the end, since it
// rebuilds everything from the list. Raid tickets bypass the list and are counted by GuildManager.
// The loops and lookups use entries unchecked, so nulls are thrown out as items come in.
void PublicFunc::SetMyItem(const List<Shared<MyItem>>& items) {
    listMyItem = items;
    std::erase(listMyItem, nullptr);
    AllEquipTakeOff();
    RefreshMyItem();
}

// For goods that stack, id_item is handed on as the type; for equipment it names the single piece
// and id_lut_item holds the type. Equipment therefore needs a full entry with its values and
// grade, while the rest only raises a count.
void PublicFunc::AddMyItem(const List<NewMyItem>& items) {
    if (items.empty()) return;
    for (const NewMyItem& item : items) {
        if (!Goods::IsEquipment(item.id_lut_item)) {
            AddMyItem(item.id_item, item.item_num, false);
            continue;
        }
        const auto piece = Make<MyItem>();
        piece->id_item = item.id_item;
        piece->id_lut_item = item.id_lut_item;
        piece->item_num = item.item_num;
        piece->equip_value_1 = item.equip_value_1;
        piece->equip_value_2 = item.equip_value_2;
        piece->equip_value_3 = item.equip_value_3;
        piece->grade = item.grade;
        AddMyItem(piece, false);
    }
    RefreshMyItem();
}

void PublicFunc::AddMyItem(Shared<MyItem> item, bool refresh) {
    if (!item) return;
    if (item->id_lut_item == kRaidTicket) {
        GuildManager::instance()->raidTicket += item->item_num;
        return;
    }
    const bool piece = Goods::IsEquipment(item->id_lut_item);
    // Two pieces of equipment may share a type, so only the id tells whether this one is known
    // already.
    const Shared<MyItem> known = piece ? GetMyItemWhithId(item->id_item) : GetHaveItem(item->id_lut_item);
    if (!known) {
        // The list takes the caller's own object, so later changes to the stack show there too.
        listMyItem.push_back(item);
        item->bNew = true;
    } else if (piece) {
        // A piece that arrives twice is logged and the entry in the list stays as it was.
        Log::Error("This piece of equipment is in the inventory already: ", item->id_lut_item);
    } else {
        // Gifts count for the event of the day.
        if (item->id_lut_item == kGiftBox) WWWServer::instance()->nx_basic->AddEventValue(item->item_num);
        known->bNew = true;
        known->item_num += item->item_num;
    }
    if (refresh) RefreshMyItem();
}

void PublicFunc::AddMyItem(int type, int count, bool refresh) {
    if (type == 0) return;
    if (type == kRaidTicket) {
        GuildManager::instance()->raidTicket += count;
    } else if (!Goods::IsEquipment(type)) {
        // A stack that DelMyItem brought down to zero is still found here and filled again.
        // Equipment types are passed over, as a type and a count can't describe a piece.
        Shared<MyItem> stack = GetHaveItem(type);
        if (!stack) {
            stack = listMyItem.emplace_back(Make<MyItem>());
            stack->id_lut_item = type;
        }
        stack->item_num += count;
        stack->bNew = true;
    }
    if (refresh) RefreshMyItem();
}

void PublicFunc::AddMyItem(const NewMyItem& item) { AddMyItem(item.id_item, item.item_num, true); }

void PublicFunc::AddMyItem(const List<Shared<MyItem>>& items) {
    if (items.empty()) return;
    for (const Shared<MyItem>& item : items) AddMyItem(item, false);
    RefreshMyItem();
}

void PublicFunc::AddMyItem(const LUTBpSet& set) {
    for (const auto& [type, count] : set.Items()) AddMyItem(type, count, false);
    RefreshMyItem();
}

void PublicFunc::DelMyItem(int type, int count, bool refresh) {
    if (type == 0 || Goods::IsEquipment(type)) return;
    // Stops at zero: taking 5 from a stack of 3 leaves 0. The empty entry stays in the list, so
    // whoever reads a stack must look at item_num as well.
    if (const Shared<MyItem> stack = GetHaveItem(type)) stack->item_num = std::max(0, stack->item_num - count);
    else Log::Error("The inventory has no item to take away of type ", type);
    if (refresh) RefreshMyItem();
}

void PublicFunc::DelMyItem(const List<NewMyItem>& items) {
    if (items.empty()) return;
    // Types the player doesn't hold are skipped first, because DelMyItem would log an error for
    // them.
    for (const NewMyItem& item : items)
        if (GetHaveItem(item.id_item)) DelMyItem(item.id_item, item.item_num, false);
    RefreshMyItem();
}

void PublicFunc::DelMyItem(const LUTBpSet& set) {
    for (const auto& [type, count] : set.Items()) DelMyItem(type, count, false);
    RefreshMyItem();
}

void PublicFunc::DelMyItem(const List<int>& types, const List<int>& counts) {
    // The shorter list decides: with three types and two counts the third type is left alone.
    for (size_t i = 0; i < std::min(types.size(), counts.size()); ++i) DelMyItem(types[i], counts[i], false);
    RefreshMyItem();
}

void PublicFunc::DelMyEquipItem(int id_item) {
    if (id_item == 0) return;
    // RefreshMyItem then fills the slots from the list, so the removed piece disappears from its
    // part as well.
    listMyItem.Remove(GetMyItemWhithId(id_item));
    RefreshMyItem();
}

void PublicFunc::DelAndAddMyItem(const LUTItemMix& mix, int count) {
    // Making 3 of something that needs 2 of a material takes 6. A shortage doesn't stop the mix
    // here, since DelMyItem ends at zero; callers have to check beforehand.
    for (const auto& [type, each] : mix.Materials()) DelMyItem(type, count * each, false);
    AddMyItem(mix.id_lut_item, count, false);
    RefreshMyItem();
}

void PublicFunc::AllEquipTakeOff() {
    // The slots of the parts are not rebuilt here, so RefreshMyItem has to follow, as in
    // SetMyItem.
    for (const Shared<MyItem>& item : listMyItem) item->TakeOff();
}

void PublicFunc::SetMyItemOffNewMark() {
    for (const Shared<MyItem>& item : listMyItem) item->bNew = false;
}

// Equipment follows its part: it works on the ship, rests in the hold, and comes off once the part is gone.
void PublicFunc::RefreshMyItem() {
    const Shared<ShipData> ship = PartsManager::instance()->myShip;
    // Without a ship only the list has changed. Nothing is lost, as the next call with a ship
    // starts from the whole list again.
    if (!ship) return;
    List<Ref<PartsController>> live;
    std::set<int> ids;
    for (PartsController& part : ship->AllParts())
        if (part.dataParts) {
            live.push_back(&part);
            ids.insert(part.dataParts->id_parts);
        }
    // Parts in the hold count as present, so their equipment keeps its id_parts and only what
    // belonged to a vanished part is taken off.
    for (const Shared<Parts>& part : ship->listCargo) ids.insert(part->id_parts);
    for (const Shared<MyItem>& item : listMyItem)
        if (item->id_parts > 0 && !ids.contains(item->id_parts)) item->TakeOff();

    for (const Ref<PartsController>& part : live) {
        // A reference, so the loop below writes straight into the part.
        List<Shared<MyItem>>& slots = part->dataParts->arr_my_item;
        slots.assign(PublicVar::nMaxItemSlotNum, {});
        // equip_order counts from 1 and the list from 0: the piece with order 1 goes to index 0. A
        // slot without a piece stays null.
        for (int slot = 1; slot <= slots.Count(); ++slot)
            slots[static_cast<size_t>(slot - 1)] = GetMyEquipItem(part->dataParts->id_parts, slot);
        part->CheckMyEquip(false);
    }
    // Empties the slots only. The items still name the part, so they return to their slots once it
    // is back on the ship.
    for (const Shared<Parts>& part : ship->listCargo) part->arr_my_item.assign(PublicVar::nMaxItemSlotNum, {});

    if (GameManager::IsCreate()) {
        const Ref<GameManager> game = GameManager::instance();
        if (const Ref<UIInventory> screen = game->uiInventory) {
            screen->SetInvenList(listMyItem);
            screen->SetCraftList();
            screen->RefreshInventory();
        }
        if (game->uiMain) game->uiMain->ShowGageInfo(ship);
        RefreshMyBluePrintItem();
    }
    // Comes after the loops above, when the slots of the live parts are filled anew.
    ship->CheckPowerSuplyEquip(false);
}

void PublicFunc::RefreshFormationMyEquipItem() {
    for (const Shared<MyItem>& item : listMyItem) item->bused_formation = IsEquipParts(*item);
}

// Compares id_item, so another piece of the same type in a formation doesn't count.
bool PublicFunc::IsEquipParts(const MyItem& item) {
    if (!Goods::IsEquipment(item.id_lut_item)) return false;
    for (const Shared<FormationInfoNew>& formation : PartsManager::instance()->listFormatonInfoNew)
        for (const Shared<FormationParts>& part : formation->arr_parts)
            for (const Shared<FormationEquip>& equip : part->arr_equips)
                if (equip->id_item == item.id_item) return true;
    return false;
}

// Gives a null pointer when nothing matches, which callers must test for.
static Shared<MyItem> FirstItem(const List<Shared<MyItem>>& items, const std::function<bool(const MyItem&)>& wanted) {
    const auto found = std::ranges::find_if(items, [&](const Shared<MyItem>& item) { return wanted(*item); });
    return found == items.end() ? Shared<MyItem>() : *found;
}

// For equipment this is merely the first piece of the type; use GetMyItemWhithId for a certain
// one.
Shared<MyItem> PublicFunc::GetHaveItem(int type) {
    return FirstItem(listMyItem, [type](const MyItem& item) { return item.id_lut_item == type; });
}

Shared<MyItem> PublicFunc::GetMyItemWhithId(int id_item) {
    return FirstItem(listMyItem, [id_item](const MyItem& item) { return item.id_item == id_item; });
}

Shared<MyItem> PublicFunc::GetMyEquipItem(int id_parts, int equip_order) {
    return FirstItem(listMyItem,
                     [=](const MyItem& item) { return item.id_parts == id_parts && item.equip_order == equip_order; });
}

List<Shared<MyItem>> PublicFunc::GetMyItemList(const std::function<bool(const MyItem&)>& wanted) {
    List<Shared<MyItem>> found;
    for (const Shared<MyItem>& item : listMyItem)
        if (wanted(*item)) found.push_back(item);
    return found;
}

int PublicFunc::GetMyInvenItemCount() {
    // Counts entries, not units: a stack of 40, two loose pieces, one worn piece and an emptied
    // stack make 3.
    return GetMyItemList([](const MyItem& item) { return item.id_parts == 0 && item.item_num > 0; }).Count();
}

bool PublicFunc::CheckAblePartsEquipSlot(int kind) { return Rules::HasEquipmentSlots(kind); }

bool PublicFunc::IsAbleCargoIn(int kind) { return Rules::StaysOnShip(kind); }

bool PublicFunc::IsAbleSellParts(int kind) { return Rules::StaysOnShip(kind); }
