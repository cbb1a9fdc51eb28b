/*
 * Shows the rewards of a mission or a mail as a row of cells. Both setters pass their amounts to
 * SetDefault, which hides all cells and fills them from the front, so no gap is left for a missing
 * resource.
 */
#include "missions/logbook/BlackBoxRwdUI.h"

#include "popups/RewardList.h"
#include "shared/replies/EventReplies.h"
#include "shared/tables/StoryRecords.h"

template struct Registered<BlackBoxRwdUI>;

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
    for (const Shared<MyItem>& resource : Rewarding::Resources(food, iron, core, uranium))
        add(resource->id_lut_item, resource->item_num, 0);
    // For equipment the number is its grade as well: a 3 is passed as count 3 and grade 3, while
    // other items get grade 0.
    if (itemid != 0) add(itemid, itemnum, Goods::IsEquipment(itemid) ? itemnum : 0);
}
