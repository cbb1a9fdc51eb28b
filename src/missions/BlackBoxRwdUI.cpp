/*
 * Shows the reward of a mission or a mail in a row of cells. SetDefault first hides every cell and
 * then fills them from the front, so nothing of an earlier reward stays.
 */
#include "missions/BlackBoxRwdUI.h"

#include "shared/PartKinds.h"
#include "shared/replies/EventReplies.h"
#include "shared/tables/StoryRecords.h"

template struct Registered<BlackBoxRwdUI>;

static constexpr int kFoodAsItem = 100'001;             // Iron, core and uranium follow.
static constexpr KindRange kEquipmentItems{900, 1100};  // Their number is their grade.

void BlackBoxRwdUI::SetBlackBoxRwdUI(const LUTBlackBox& lut) {
    SetDefault(lut.rwd_food_num, lut.rwd_iron_num, lut.rwd_core_num, lut.rwd_uranium_num, lut.rwd_item_id,
               lut.rwd_item_num);
}

void BlackBoxRwdUI::SetMailBoxRwdUI(const Mail& mail) {
    SetDefault(mail.food_num, mail.iron_num, mail.core_num, mail.uranium_num, mail.id_item, mail.item_num);
}

void BlackBoxRwdUI::SetDefault(int64_t food, int64_t iron, int64_t core, int64_t uranium, int itemid, int itemnum) {
    for (const Ref<SubUIRwdItem>& cell : arrSubUIRwdItem) cell->object->SetActive(false);
    size_t used = 0;
    const auto add = [&](int id, int count, int grade) {
        arrSubUIRwdItem[used]->object->SetActive(true);
        arrSubUIRwdItem[used++]->SetItem(id, "", count, grade);
    };
    // The id moves on for a skipped amount too: with food 0 and iron 50, the first cell shows id
    // 100'002.
    for (int id = kFoodAsItem; const int64_t amount : {food, iron, core, uranium}) {
        if (amount > 0) add(id, ToInt(static_cast<double>(amount)), 0);
        ++id;
    }
    // Equipment passes `itemnum` as its grade as well: item 950 with 3 is of grade 3, other items
    // get 0.
    if (itemid != 0) add(itemid, itemnum, kEquipmentItems.Has(itemid) ? itemnum : 0);
}
