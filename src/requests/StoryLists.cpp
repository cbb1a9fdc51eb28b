// The player's events, missions and notice cards, which many replies carry packed.
#include "net/WWWServer.h"
#include "requests/Packed.h"
#include "shared/replies/PlayerReplies.h"

namespace {

// Reads the last field of a box, which is itself a list with '#' and '%' as its separators. It
// reports true for every text, so goals never decide whether the box is taken.
bool ReadGoals(BlackBox& box, std::string_view goals) {
    box.arr_black_box_goal = Packed::Records<BlackBoxGoal, '#', '%'>(
        goals, &BlackBoxGoal::id_lut_black_box_goal, &BlackBoxGoal::id_black_box, &BlackBoxGoal::have_value);
    return true;
}

// An id that the table lacks gives an empty pointer, so whoever uses `lut` has to check it. Asking
// Contains first keeps At from being called with an unknown id.
template <class Row>
Shared<Row> Find(const StaticTables::ById<Row>& table, int id) {
    return table.Contains(id) ? table.At(id) : Shared<Row>{};
}

}  // namespace

List<Shared<NxEvent>> EventRequests::GetEventList(std::string_view ret_event) {
    auto events =
        Packed::Records<NxEvent>(ret_event, &NxEvent::id_event, &NxEvent::id_lut_event, &NxEvent::match_count);
    events.MarkSent();
    // Records fills only what was sent; the row of the static table is joined here by its id.
    for (const Shared<NxEvent>& event : events)
        event->lut = Find(WWWServer::instance()->dicLUTEvent, event->id_lut_event);
    return events;
}

List<Shared<BlackBox>> EventRequests::GetBlackBoxList(std::string_view ret_black_box) {
    auto boxes = Packed::Records<BlackBox>(ret_black_box, &BlackBox::id_black_box, &BlackBox::id_lut_black_box,
                                           &BlackBox::id_user, &BlackBox::dt, &BlackBox::is_complete,
                                           &BlackBox::is_get_rwd, &BlackBox::is_check_notice, ReadGoals);
    for (const Shared<BlackBox>& box : boxes)
        box->lut = Find(WWWServer::instance()->dicLUTBlackBox, box->id_lut_black_box);
    return boxes;
}

List<Shared<QuestModal>> EventRequests::GetQuestModalList(std::string_view ret_quest_modal) {
    return Packed::Records<QuestModal>(ret_quest_modal, &QuestModal::id_modal, &QuestModal::id_lut_modal);
}

// Reads the three packed texts and replaces the lists made from them, so it has to run again
// whenever those texts change.
void StoryLists::Unpack() {
    arrEvent = EventRequests::GetEventList(ret_event);
    arrBlackBox = EventRequests::GetBlackBoxList(ret_black_box);
    arrQuestModal = EventRequests::GetQuestModalList(ret_quest_modal);
}
