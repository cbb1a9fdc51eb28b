/*
 * Keeps the captain's belongings in one list, captain.items, where a stack is a single entry with
 * a count and each piece of equipment is an entry of its own with an id. AddItem sorts what comes
 * in by kind and calls MakeEquipment for pieces, while TakeItem checks before it subtracts.
 * TakeSet and GiveSet run a table row of materials through those two. Fitted joins the list with
 * the present layout and returns copies.
 */
#include "server/rules/Items.h"

#include "engine/basics/Fields.h"
#include "server/rules/Raids.h"
#include "shared/EquipKinds.h"

std::string Join(std::initializer_list<int64_t> numbers, char between) {
    std::string text;
    for (const int64_t number : numbers) AddEntry(text, std::to_string(number), between);
    return text;
}

// The separator goes in only when the list already holds text, so an empty first entry leaves no
// trace: "" and then "7" give "7", not "@7".
void AddEntry(std::string& list, const std::string& entry, char between) {
    if (!list.empty()) list += between;
    list += entry;
}

bool IsEquipment(int kind) {
    const auto row = Numbers().GetLUTItem(kind);
    return row && row->item_type == 1;
}

int CountOf(const Captain& captain, int kind) {
    int sum = 0;
    for (const MyItem& item : captain.items) sum += item.id_lut_item == kind ? item.item_num : 0;
    return sum;
}

bool HasPaint(const Captain& captain, int paint) {
    // The range check comes before the count, so that owning an item of another kind does not pass
    // for owning a paint.
    return paint == kFirstPaint || std::ranges::count(kCommonPaints, paint) > 0 ||
           (paint >= kFirstPaint && paint <= kLastPaint && CountOf(captain, paint) > 0);
}

void AddItem(Captain& captain, int kind, int count) {
    if (count <= 0) return;
    if (kind > kResourceItemBase) return;
    if (kind == kRaidTicket) {
        // Raid tickets are kept in the guild record, so neither CountOf nor TakeItem sees those
        // added here.
        captain.guild.tickets = Tickets(captain) + count;
        captain.guild.boughtTickets += count;
        return;
    }
    if (IsEquipment(kind)) {
        for (int i = 0; i < count; ++i) captain.items.push_back(MakeEquipment(captain, kind, 1));
        return;
    }
    for (MyItem& item : captain.items)
        if (item.id_lut_item == kind) {
            item.item_num += count;
            return;
        }
    MyItem item;
    item.id_lut_item = kind;
    item.item_num = count;
    captain.items.push_back(item);
}

void TakeItem(Captain& captain, int kind, int count) {
    if (count <= 0) return;
    const auto found = std::find_if(captain.items.begin(), captain.items.end(),
                                    [kind](const MyItem& item) { return item.id_lut_item == kind; });
    if (found == captain.items.end()) Refuse(0, Why::NoItem);
    if (found->item_num < count) Refuse(0, Why::FewItems);
    found->item_num -= count;
    // Erasing may move other entries, so a reference from EquipmentOf must not be kept across this
    // call.
    if (found->item_num == 0) captain.items.erase(found);
}

static std::vector<ItemCount> ItemsOf(int set) {
    std::vector<ItemCount> items;
    // Entries of kind 0 are dropped and the order is kept, so TakeSet and GiveSet mean the same
    // materials by the first pairs.
    if (const auto row = Numbers().GetLUTBpSet(set))
        std::ranges::copy_if(row->Items(), std::back_inserter(items), &ItemCount::id_lut_item);
    return items;
}

void TakeSet(Captain& captain, int set, int pairs) {
    for (const auto& [item, count] : ItemsOf(set))
        if (pairs-- > 0) TakeItem(captain, item, count);
}

List<NewMyItem> GiveSet(Captain& captain, int set, int pairs) {
    List<NewMyItem> given;
    given.MarkSent();
    for (const auto& [item, count] : ItemsOf(set)) {
        if (given.Count() == pairs) break;
        AddItem(captain, item, count);
        given.push_back(ItemChange(item, count));
    }
    return given;
}

MyItem MakeEquipment(Captain& captain, int kind, int grade) {
    MyItem item;
    item.id_item = captain.NewId();
    item.id_lut_item = kind;
    item.item_num = 1;
    item.grade = std::ranges::count(kOfBestGradeAlone, kind) > 0 ? kBestGrade : grade;
    const LUTEquip* row = Numbers().dicLUTEquip.Contains(kind) ? Numbers().dicLUTEquip.At(kind).get() : nullptr;
    if (!row) return item;
    // Each value has a lowest and a highest roll for each of the four grades.
    const int* const bounds[] = {&row->value_1_1, &row->value_2_1, &row->value_3_1};
    int* const values[] = {&item.equip_value_1, &item.equip_value_2, &item.equip_value_3};
    for (size_t i = 0; i < 3; ++i) {
        // The bounds are read as eight adjacent ints, lowest and highest in turn, so those fields
        // must stay side by side in the row; grade 3 reads indices 4 and 5. Sorting them keeps low
        // from exceeding high, which the distribution behind Roll demands.
        const auto [low, high] = std::minmax(bounds[i][2 * (grade - 1)], bounds[i][2 * (grade - 1) + 1]);
        *values[i] = Dice::Roll(low, high);
    }
    return item;
}

MyItem& EquipmentOf(Captain& captain, int id) {
    for (MyItem& item : captain.items)
        if (item.id_item == id && id != 0) return item;
    Refuse(61, Why::NoEquipment);
}

int GradeOf(const MyItem& item) { return std::clamp(item.grade, 1, 4); }

List<Shared<MyItem>> Fitted(const Captain& captain, int id_parts) {
    List<Shared<MyItem>> fitted;
    const Layout& layout = captain.layouts[static_cast<size_t>(captain.layout - 1)];
    for (const Place& place : layout.places) {
        if (place.id_parts != id_parts) continue;
        for (const FormationEquip& equip : place.equips)
            for (const MyItem& item : captain.items) {
                if (item.id_item != equip.id_item) continue;
                // Slots count from 1. A lone piece in slot 3 makes the list three long with two
                // empty places before it; an order of 5 also lands in slot 3, though equip_order
                // still tells 5.
                const size_t slot = static_cast<size_t>(std::clamp(equip.index_order, 1, 3));
                if (fitted.size() < slot) fitted.resize(slot);
                fitted[slot - 1] = Make<MyItem>(item);
                fitted[slot - 1]->id_parts = id_parts;
                fitted[slot - 1]->equip_order = equip.index_order;
            }
    }
    return fitted;
}

const std::vector<int>& Blueprints() {
    static const std::vector<int> blueprints = [] {
        std::vector<int> all;
        for (const auto& [id, row] : Numbers().dicLUTItem)
            if (row->is_bp == 1) all.push_back(id);
        return all;
    }();
    return blueprints;
}

int RandomBlueprint() { return Dice::Pick(Blueprints()); }

NewMyItem ItemChange(int kind, int count) {
    NewMyItem told;
    told.id_item = told.id_lut_item = kind;
    told.item_num = count;
    return told;
}
