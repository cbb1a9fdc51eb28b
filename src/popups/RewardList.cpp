/*
 * Turns a mission's table row into what the reward popup shows: four resource amounts and at most
 * one item entry. An id that the table lacks shows nothing.
 */
#include "popups/RewardList.h"

#include "market/Shopping.h"
#include "net/WWWServer.h"
#include "shared/Trade.h"
#include "shared/replies/EventReplies.h"
#include "shared/tables/StoryRecords.h"

void Rewarding::PresentMission(int id_lut_black_box, const DoBlackBoxGetRwdOutput& reply) {
    const Shared<LUTBlackBox>* found = WWWServer::instance()->dicLUTBlackBox.Find(id_lut_black_box);
    if (!found) return;
    const LUTBlackBox& row = **found;
    List<Shared<MyItem>> items;
    // The row knows only that the blueprint is random; the reply names the one drawn. Without an
    // item in the reply, the row's own id and number are shown.
    if (Trade::IsRandomBlueprint(row.rwd_item_id) && reply.arr_item)
        items.push_back(Entry(reply.arr_item->id_lut_item, reply.arr_item->item_num));
    else if (row.rwd_item_id > 0 && row.rwd_item_num > 0) items.push_back(Entry(row.rwd_item_id, row.rwd_item_num));
    Shopping::PresentReward({row.rwd_food_num, row.rwd_iron_num, row.rwd_core_num, row.rwd_uranium_num}, items);
    // The reply names one random blueprint. Each further one is drawn when its mail is opened.
    if (Trade::IsRandomBlueprint(row.rwd_item_id) && row.rwd_item_num > 1) Shopping::TellOfMail();
}
