// Rewards for coming back, for staying, for growing and for watching adverts; the story's steps and missions.
#include <ranges>

#include "server/Script.h"
#include "server/rules/Colonies.h"
#include "server/rules/Items.h"
#include "server/rules/Ship.h"
#include "server/rules/Shops.h"
#include "server/rules/Stocks.h"
#include "server/rules/Story.h"
#include "server/rules/Time.h"
#include "shared/Trade.h"

namespace {

// The values arrive as event_type in a request, so they are agreed with the game and can't be
// renumbered here alone. TakeReward pays Newbie to FirstPurchase, doEventGotRewardAcc pays
// MonthlySum and AdvertSum, and doEventGetReward takes reports for Stay and LevelUp.
enum Reward { Newbie = 1, Monthly = 2, LevelUp = 3, Stay = 4, FirstPurchase = 5, MonthlySum = 6, AdvertSum = 7 };
// Used both for what the event page shows and for what the mail brings, so the two can't drift
// apart.
constexpr int kFirstGiftUranium = 100;
constexpr const char* kReward = "STRKEY#WANTED#REWARD";  // the title of a mail that brings one

// Today's row of a calendar, or else the last one that was taken: the game counts the days up to it.
template <class Calendar>
Shared<Calendar> TellDays(int taken, int64_t takenDay, int64_t today, int rows) {
    auto told = Make<Calendar>();
    // With 4 days taken, the last on an earlier day, haveReward is 1 and id_reward 5. After
    // today's claim taken is 5 and haveReward 0, so id_reward is still 5. Once taken equals rows,
    // no further row is offered.
    told->haveReward = takenDay != today && taken < rows;
    told->id_reward = taken + told->haveReward;
    return told;
}

// Reached ids wait to be claimed and taken ids are paid; Take moves an id from the first list to
// the second. The monthly and advert sums pass an empty reached list, since doEventGotRewardAcc
// judges them from counters when they are claimed.
template <class Steps>
Shared<Steps> TellSteps(const List<int>& reached, const List<int>& taken) {
    auto told = Make<Steps>();
    told->ids_get_reward = reached;
    told->ids_got_reward = taken;
    told->ids_get_reward.MarkSent();
    told->ids_got_reward.MarkSent();
    return told;
}

Shared<NxFirstInApp> TellFirstGift(const Captain& captain) {
    auto told = Make<NxFirstInApp>();
    // The state goes out as the number behind FirstGift, so changing the values of that enum
    // changes what the game is told. The contents below are told in every state.
    told->status = static_cast<int>(captain.firstGift);
    told->arr_item.push_back(Make<NxFirstItem>(NxFirstItem{Trade::kRandomBlueprint, 1}));
    told->resource = Make<NxFirstRes>(NxFirstRes{.uranium = kFirstGiftUranium});
    return told;
}

// By mail, since the game credits nothing for this claim.
void SendFirstGift(Captain& captain) {
    // Only the state Waits lets a claim through. It becomes Taken before the mail is written, so a
    // second claim is refused as already rewarded.
    if (captain.firstGift != FirstGift::Waits)
        Refuse(49, captain.firstGift == FirstGift::Taken ? Why::Rewarded : Why::NoReward);
    captain.firstGift = FirstGift::Taken;
    Mail& mail = SendPermanentMail(captain, "STRKEY#EVENTFIRSSTMENU", "STRKEY#FIRSTGIFT#DELTAKA");
    mail.id_item = Trade::kRandomBlueprint;
    mail.item_num = 1;
    mail.uranium_num = kFirstGiftUranium;
}

// Asking for this page also changes the captain: level steps she has already earned are added to
// levelReached. Without that, Take would refuse them, because it pays only ids found in that list.
const Script scEvent("sc_event.php", [](Captain& captain, const Asked&) {
    // The number of rows stands for the id of the last day. That works only while the rows of both
    // calendars are numbered from 1 without gaps.
    const int newbieRows = static_cast<int>(Numbers().dicLUTAttendNewbie.Size());
    const int monthRows = static_cast<int>(Numbers().dicLUTAttendMonthly.Size());
    // The game reports no level that was reached before it had this list, such as the one of the tutorial.
    for (const auto& [id, row] : Numbers().dicLUTLevelup)
        if (row->level <= CentreLevel(captain) && !captain.levelReached.Contains(id) &&
            !captain.levelTaken.Contains(id))
            captain.levelReached.push_back(id);
    ReqEventOutput reply;
    reply.arr_event = Make<SubRewEvent>();
    SubRewEvent& told = *reply.arr_event;
    // Each calendar keeps its own count and its own last day, so a claim in one doesn't use up the
    // day in the other.
    told.attend_newbie = TellDays<NxAttendNewbie>(captain.attended, captain.newbieDay, Today(captain), newbieRows);
    told.attend_monthly = TellDays<NxAttendMonlth>(captain.attendedMonth, captain.attendDay, Today(captain), monthRows);
    told.levelup = TellSteps<NxLevelUp>(captain.levelReached, captain.levelTaken);
    told.stay = TellSteps<NxStay>(captain.stayReached, captain.stayTaken);
    told.first = TellFirstGift(captain);
    told.acc_attend_monthly = TellSteps<NxAttendMonlthAcc>({}, captain.monthTaken);
    told.acc_ad = TellSteps<NxAdAcc>({}, captain.adTaken);
    return reply;
});

// Pays nothing. It only notes that a step has been reached, after checking the report against the
// captain's own stay and centre level; the claim follows through do_event_got_reward.php.
const Script doEventGetReward("do_event_get_reward.php", [](Captain& captain, const Asked& asked) {
    // Leeway for a game whose count runs ahead of the server's: a stay_time of 600 is accepted
    // from a stay of 540 on.
    constexpr int64_t clocksDiffer = 60;
    const int type = asked["event_type"].AsInt(), id = asked["id_reward"].AsInt();
    // Contains stands before At, so an unknown id ends in the refusal below and is never looked
    // up.
    const bool stayed = type == Stay && Numbers().dicLUTStay.Contains(id) &&
                        captain.stay + clocksDiffer >= Numbers().dicLUTStay.At(id)->stay_time;
    const bool grown = type == LevelUp && Numbers().dicLUTLevelup.Contains(id) &&
                       CentreLevel(captain) >= Numbers().dicLUTLevelup.At(id)->level;
    if (!stayed && !grown) Refuse(7, Why::NoReward);
    // After the refusal above exactly one of the two flags is true, since both depend on type. Not
    // stayed therefore means grown.
    List<int>& reached = stayed ? captain.stayReached : captain.levelReached;
    const List<int>& taken = stayed ? captain.stayTaken : captain.levelTaken;
    // Both lists are searched. A repeated report adds no duplicate, and a step that was paid can't
    // become claimable again.
    if (!reached.Contains(id) && !taken.Contains(id)) reached.push_back(id);
    return BaseOutput{};
});

// What a reward brings besides resources; a random blueprint is drawn here.
struct Gift {
    // An item of 0 means that nothing but resources was given; callers test it before they tell
    // the game of an item.
    int item = 0, number = 0;
    // Set only for equipment, where number is 1 and the grade is found in this record.
    Shared<MyItem> equipment;
};

Gift GiveItem(Captain& captain, int item, int number) {
    // Drawn before anything else, so the branches below and the returned Gift work with the real
    // blueprint instead of the placeholder. There is one draw per call, whatever the number.
    if (Trade::IsRandomBlueprint(item)) item = RandomBlueprint();
    if (item <= 0) return {};
    if (IsEquipment(item)) {  // the number says its grade
        // A grade of 0 becomes 1 and a grade of 6 becomes 4, so a row without a usable number
        // still gives a valid piece.
        captain.items.push_back(MakeEquipment(captain, item, std::clamp(number, 1, 4)));
        return {item, 1, Make<MyItem>(captain.items.back())};
    }
    // Ids above the base stand for resources: base + 2 with number 50 becomes AmountIn(2, 50) and
    // goes to the stocks, not among the items. The Gift still names the original id.
    if (item > kResourceItemBase) Give(captain, AmountIn(item - kResourceItemBase, number));
    else AddItem(captain, item, number);
    return {item, number, {}};
}

// An item always finds room, so full stores don't hold back what comes with one.
Gift GiveAll(Captain& captain, const Prices::Amounts& goods, int item, int number, const std::string& title = kReward) {
    // Both conditions are needed for the way that mails what finds no room. Without an item, or at
    // any other tutorial value, the goods go through Give. The goods are dealt with before the
    // item in either case.
    if (item > 0 && captain.tutorial == -1) StoreOrSend(captain, goods, title);
    else Give(captain, goods, title);
    return GiveItem(captain, item, number);
}

// Full stores hold back none of these, or a day of the calendar would be lost.
template <class Row>
Gift GiveRow(Captain& captain, const Row& row, int times) {
    // The amounts are widened before they are multiplied, so doubling a large one can't overflow
    // an int.
    StoreOrSend(captain,
                {int64_t{row.rwd_food_num} * times, int64_t{row.rwd_iron_num} * times,
                 int64_t{row.rwd_core_num} * times, int64_t{row.rwd_uranium_num} * times},
                kReward);
    // For equipment the number is a grade and must not be doubled. With times 2, a row saying 2
    // gives one piece of grade 2, but four of an ordinary item.
    return GiveItem(captain, row.rwd_item_id,
                    IsEquipment(row.rwd_item_id) ? row.rwd_item_num : row.rwd_item_num * times);
}

// Moves the id between the lists, and the result of Remove decides whether there is anything to
// pay. An id in neither list was never reached. The code after Refuse relies on that call not
// returning.
void Take(List<int>& reached, List<int>& taken, int id) {
    if (!reached.Remove(id)) Refuse(49, taken.Contains(id) ? Why::Rewarded : Why::NoReward);
    taken.push_back(id);
}

// Days are claimed strictly in order, one per day: after 4 only id 5 passes, and setting day to
// today shuts the calendar until the date changes. The count rises per claim, so a missed day
// delays the calendar but loses no row.
void TakeDay(int& days, int64_t& day, int64_t today, int id) {
    if (day == today || id != days + 1) Refuse(49, Why::Rewarded);
    ++days;
    day = today;
}

// Carries only the item and its number. Resources credited by GiveRow don't appear in this record.
template <class Record>
Shared<Record> Tell(const Gift& gift) {
    auto told = Make<Record>();
    told->id_item = gift.item;
    told->item_num = gift.number;
    return told;
}

// An advert doubles what a day and what an hour bring.
DoEventGotRewardOutput TakeReward(Captain& captain, const Asked& asked) {
    const int type = asked["event_type"].AsInt(), id = asked["id_reward"].AsInt();
    // Only the Monthly and Stay branches use this; the others pay once even if the request names
    // an advert.
    const int times = asked["show_ad"].AsInt() > 0 ? 2 : 1;
    const StaticTables& tables = Numbers();
    DoEventGotRewardOutput reply;
    reply.arr_event = Make<SubRewEvent>();
    SubRewEvent& told = *reply.arr_event;
    if (type == Newbie && tables.dicLUTAttendNewbie.Contains(id)) {
        TakeDay(captain.attended, captain.newbieDay, Today(captain), id);
        told.attend_newbie = Tell<NxAttendNewbie>(GiveRow(captain, *tables.dicLUTAttendNewbie.At(id), 1));
    } else if (type == Monthly && tables.dicLUTAttendMonthly.Contains(id)) {
        TakeDay(captain.attendedMonth, captain.attendDay, Today(captain), id);
        told.attend_monthly = Tell<NxAttendMonlth>(GiveRow(captain, *tables.dicLUTAttendMonthly.At(id), times));
    } else if (type == LevelUp && tables.dicLUTLevelup.Contains(id)) {
        Take(captain.levelReached, captain.levelTaken, id);
        const Gift gift = GiveRow(captain, *tables.dicLUTLevelup.At(id), 1);
        told.levelup = Tell<NxLevelUp>(gift);
        // Of the branches here only this one passes on the full record of a piece of equipment,
        // which Tell leaves out.
        told.levelup->arr_item = gift.equipment;
    } else if (type == Stay && tables.dicLUTStay.Contains(id)) {
        Take(captain.stayReached, captain.stayTaken, id);
        told.stay = Tell<NxStay>(GiveRow(captain, *tables.dicLUTStay.At(id), times));
    } else if (type == FirstPurchase) {
        // Ignores the id. The reply keeps all its sections empty and says only that the claim
        // succeeded, because the gift travels by mail.
        SendFirstGift(captain);
    } else {
        Refuse(7, Why::NoReward);
    }
    reply.rst = 1;
    return reply;
}

// When the answer to a doubled gift got lost, the game asks again and hears the same.
const Script doEventGotReward("do_event_got_reward.php", [](Captain& captain, const Asked& asked) {
    if (asked["show_ad"].AsInt() == 0) return ToJson(TakeReward(captain, asked));
    // Type 2, reward 5 on day 20000 give "2_5_20000". With the day in it, the same id claimed on
    // another day counts as a new gift.
    const std::string gift = Join({asked["event_type"].AsInt(), asked["id_reward"].AsInt(), Today(captain)}, '_');
    if (gift != captain.doubledGift) {
        // The key is stored after the reply. If TakeReward refuses, the old key stays and the next
        // request is tried afresh instead of being answered from the store. Only the latest
        // doubled gift is remembered.
        captain.doubledReply = ToJson(TakeReward(captain, asked));
        captain.doubledGift = gift;
    }
    return captain.doubledReply;
});

// Rewards for a running total. There is no list of reached steps: the id is itself the total that
// is needed, and only the paid ids are kept.
const Script doEventGotRewardAcc("do_event_got_reward_acc.php", [](Captain& captain, const Asked& asked) {
    const int type = asked["event_type"].AsInt(), id = asked["id_reward"].AsInt();
    const StaticTables& tables = Numbers();
    DoEventGotRewardOutput reply;
    reply.arr_event = Make<SubRewEvent>();
    // Looks at the paid list first, so a repeated claim hears that it was rewarded rather than
    // that nothing is due.
    const auto once = [id](List<int>& taken, bool reached) {
        if (taken.Contains(id)) Refuse(49, Why::Rewarded);
        if (!reached) Refuse(49, Why::NoReward);
        taken.push_back(id);
    };
    if (type == MonthlySum && tables.dicLUTAttendMonthly.Contains(id)) {
        // With 12 days attended, ids 1 to 12 can be claimed, each once and in any order. The row
        // comes from the daily calendar's table, but its acc_ columns are paid.
        once(captain.monthTaken, captain.attendedMonth >= id);
        const LUTAttendMonthly& row = *tables.dicLUTAttendMonthly.At(id);
        reply.arr_event->acc_attend_monthly =
            Tell<NxAttendMonlthAcc>(GiveItem(captain, row.acc_item_id, row.acc_item_num));
    } else if (type == AdvertSum && tables.dicLUTAd.Contains(id)) {
        // This counter is raised by doGetAdRwd, so an advert watched to double a calendar day
        // doesn't count here.
        once(captain.adTaken, captain.adverts >= id);
        const LUTAd& row = *tables.dicLUTAd.At(id);
        reply.arr_event->acc_ad = Tell<NxAdAcc>(GiveItem(captain, row.acc_item_id, row.acc_item_num));
    } else {
        Refuse(7, Why::NoReward);
    }
    return reply;
});

// The game rolled what it offered for an advert; no more than the offer's range is given.
const Script doGetAdRwd("do_get_ad_rwd.php", [](Captain& captain, const Asked& asked) {
    if (captain.adverts >= kMostAdverts) Refuse(110);
    // Negative claims are refused before the advert is counted. Later on, the clamp would quietly
    // raise them to the lower bound.
    for (const char* claim : {"food_num", "iron_num", "core_num"})
        if (asked[claim].AsInt() < 0) Refuse(109);
    ++captain.adverts;
    // For a range of 100 to 500 a claim of 50 gives 100, 300 stays, and 900 gives 500. The lower
    // bound must not exceed the upper one, as std::clamp requires.
    const auto within = [&](const char* field, Trade::Range range) {
        return std::clamp(asked[field].AsInt(), range.low, range.high);
    };
    DoGetAdRwdOutput reply;
    reply.rwd_food_num = within("food_num", Trade::AdvertGoods(CentreLevel(captain)));
    reply.rwd_iron_num = within("iron_num", Trade::AdvertGoods(CentreLevel(captain)));
    reply.rwd_core_num = within("core_num", Trade::AdvertCore());
    reply.rwd_uranium_num = Trade::kAdvertUranium;
    reply.rwd_item_c_num = Trade::kAdvertItems;
    // The advert has been watched, so it is paid in any case.
    StoreOrSend(captain, {reply.rwd_food_num, reply.rwd_iron_num, reply.rwd_core_num, reply.rwd_uranium_num}, kReward);
    AddItem(captain, Trade::kAdvertItem, reply.rwd_item_c_num);
    reply.arr_item = Make<NewMyItem>(ItemChange(Trade::kAdvertItem, reply.rwd_item_c_num));
    return Totals(captain, reply);
});

const Script doEventComplete("do_event_complete.php", [](Captain& captain, const Asked& asked) {
    DoEventCompleteOutput reply;
    const int id = asked["id_event"].AsInt();
    // An event has two numbers: id names the running one, row its line in dicLUTEvent. The
    // condition is read before CompleteEvent, which is given the captain to change. An id that
    // isn't found leaves both fields as they were.
    for (const StoryEvent& event : captain.events)
        if (event.id == id) {
            reply.condition_type = Numbers().dicLUTEvent.At(event.row)->condition_type;
            reply.cv_1 = Numbers().dicLUTEvent.At(event.row)->cv_1;
        }
    CompleteEvent(captain, id, reply.add_item, reply.del_item);
    TellStory(captain, reply);
    reply.is_black_box_complete_notice = captain.missionNews;
    return Totals(captain, reply);
});

const Script doBlackBoxCheck("do_black_box_check.php", [](Captain& captain, const Asked& asked) {
    DoBlackBoxCheckOutput reply;
    reply.id_lut_black_box_pre = asked["id_lut_black_box"].AsInt();
    // A hunt begins in the game under the number of its row.
    const Mission* mission = MissionOf(captain, reply.id_lut_black_box_pre);
    // The id of the mission found by row goes before the one the game sent, which is used only if
    // no mission has that row.
    const int id = mission ? mission->id : asked["id_black_box"].AsInt();
    reply.is_black_box_complete_notice =
        Count(captain, id, asked["id_lut_black_box_goal"].AsInt(), asked["value_1"].AsInt());
    reply.is_need_update_event = reply.is_black_box_complete_notice;
    TellStory(captain, reply);
    return reply;
});

// As the logbook lists them: those whose reward waits, those that run, and the paid ones; the newest first in each.
List<Mission> InLogbookOrder(const Captain& captain) {
    // Sorts a copy, so the captain's own list keeps its order.
    List<Mission> missions = captain.missions;
    // The tuple compares from left to right and false comes before true. A finished mission 3, a
    // running 7 and a paid 9 come out as 3, 7, 9; the negated id puts the newest first within a
    // group.
    std::ranges::sort(missions, {},
                      [](const Mission& one) { return std::tuple(one.rewarded, !one.complete, -one.id); });
    return missions;
}

// The game has so many missions of the list and takes the paid one out. This one closes the gap before its next page.
Shared<BlackBox> LastOfLoaded(const Captain& captain, int loaded, int paid) {
    // Must be the same order that scBlackBox pages through, and must be taken after the mission
    // was marked as paid, since that moves it.
    const List<Mission> missions = InLogbookOrder(captain);
    if (loaded < 1 || loaded > missions.Count()) return {};
    // Of 9, 7 and 5, all finished, the game has loaded 9 and 7, and 9 is paid. The order is now 7,
    // 5, 9; the search covers only 7, doesn't find 9 and stops at 5, the one to add. If the paid
    // mission still falls among the earlier places, it is returned itself. Because loaded is at
    // most the count, the place where the search stops can always be read.
    return Tell(*std::ranges::find(missions.begin(), missions.begin() + loaded - 1, paid, &Mission::id), captain);
}

const Script scBlackBox("sc_black_box.php", [](Captain& captain, const Asked& asked) {
    ReqBlackBoxOutput reply;
    reply.arr_black_box.MarkSent();
    const List<Mission> missions = InLogbookOrder(captain);
    const auto [first, end] = PageOf(asked["start_idx"], asked["list_num"], missions.Count());
    // Places count from 1 and end lies one past the last: first 1 and end 4 give the indexes 0 to
    // 2.
    for (int place = first; place < end; ++place) reply.arr_black_box.push_back(Tell(missions[place - 1], captain));
    return reply;
});

// The reply names one item. Of several random blueprints each further one is drawn when its mail is opened.
int HandedOver(Captain& captain, const LUTBlackBox& row) {
    if (!Trade::IsRandomBlueprint(row.rwd_item_id)) return row.rwd_item_num;
    // One mail for each, because GiveItem draws once per call and would give several copies of the
    // same blueprint. For a row with 3, two mails go out and 1 is returned to be handed over at
    // once.
    for (int number = 2; number <= row.rwd_item_num; ++number) {
        Mail& mail = SendPermanentMail(captain, kReward, row.title);
        mail.id_item = row.rwd_item_id;
        mail.item_num = 1;
    }
    return std::min(row.rwd_item_num, 1);
}

const Script doBlackBoxGetRwd("do_black_box_get_rwd.php", [](Captain& captain, const Asked& asked) {
    const int id = asked["id_black_box"].AsInt();
    for (Mission& mission : captain.missions) {
        if (mission.id != id) continue;
        if (mission.rewarded) Refuse(94, Why::Rewarded);
        if (!mission.complete) Refuse(94, Why::NoReward);
        // Set before LastOfLoaded is called, whose order depends on it. A paid mission also counts
        // as looked at.
        mission.rewarded = mission.seen = true;
        const LUTBlackBox& row = *Numbers().dicLUTBlackBox.At(mission.row);
        const Gift gift = GiveAll(captain, {row.rwd_food_num, row.rwd_iron_num, row.rwd_core_num, row.rwd_uranium_num},
                                  row.rwd_item_id, HandedOver(captain, row));
        DoBlackBoxGetRwdOutput reply;
        if (gift.item) reply.arr_item = Make<NewMyItem>(ItemChange(gift.item, gift.number));
        reply.black_box_last_one = LastOfLoaded(captain, asked["end_idx"].AsInt(), id);
        return Totals(captain, reply);
    }
    // Reached only when no mission has the id, since a match returns or refuses inside the loop.
    Refuse(94);
});

const Script scRumor("sc_rumor.php", [](Captain& captain, const Asked&) {
    ReqRumorOutput reply;
    reply.arr_rumor.MarkSent();
    for (const Rumor& rumor : captain.rumors) reply.arr_rumor.push_back(Make<Rumor>(rumor));
    return reply;
});

// What the player has looked at.
const Script doCheckNoticeRumor("do_check_notice_rumor.php", [](Captain& captain, const Asked& asked) {
    for (Rumor& rumor : captain.rumors)
        if (rumor.id_lut_rumor == asked["id_lut_rumor"].AsInt()) rumor.is_check_notice = 1;
    return BaseOutput{};
});
const Script doCheckNoticeBlackBox("do_check_notice_black_box.php", [](Captain& captain, const Asked& asked) {
    // Looked up by its row, not by the mission's id. A row without a mission is passed over and
    // still gets the normal answer.
    if (Mission* mission = MissionOf(captain, asked["id_lut_black_box"].AsInt())) mission->seen = true;
    return BaseOutput{};
});
const Script doCheckBlackBoxCompleteNotice("do_check_black_box_complete_notice.php",
                                           [](Captain& captain, const Asked&) {
                                               // Clears the flag that doEventComplete reports as
                                               // is_black_box_complete_notice.
                                               captain.missionNews = false;
                                               return BaseOutput{};
                                           });

const Script scMailBox("sc_mail_box.php", [](Captain& captain, const Asked& asked) {
    ReqMailBoxOutput reply;
    reply.can_take.MarkSent();
    reply.cannot_take.MarkSent();
    // All that can be taken comes at once, the rest in pages; the newest first.
    List<Shared<Mail>> taken;
    // Walks the list backwards, as the mails are kept with the oldest in front.
    for (const Mail& mail : captain.mails | std::views::reverse) {
        const auto told = Make<Mail>(mail);
        // Kept as a point in time but told as the time left: 5000 at 4400 becomes 600. Only the
        // copy for the reply is changed; a permanent mail goes out as it is.
        if (!mail.is_permanent) told->dt_del_scheduled -= captain.now;
        (Waits(mail, captain) ? reply.can_take : taken).push_back(told);
    }
    const auto [first, end] = PageOf(asked["start_idx"], asked["list_num"], taken.Count());
    for (int place = first; place < end; ++place) reply.cannot_take.push_back(taken[place - 1]);
    return reply;
});

const Script doCheckNoticeMail("do_check_notice_mail.php", [](Captain& captain, const Asked& asked) {
    for (Mail& mail : captain.mails)
        if (mail.id_mail == asked["id_mail"].AsInt()) mail.is_confirm = 1;
    return BaseOutput{};
});

// A colony's freighter, which names no page of the mailbox, asks her before it unloads into a full store: all is lost.
bool IsThrownAway(const Captain& captain, const Mail& mail, const Prices::Amounts& goods, const Asked& asked) {
    // All three must hold. A list_num other than 0 marks a request from the mailbox, which goes on
    // to GiveAll. doGetMail marks the mail as taken in either case, so goods thrown away can't be
    // fetched later.
    return IsDelivery(mail) && !FindsRoom(captain, goods) && asked["list_num"].AsInt() == 0;
}

const Script doGetMail("do_get_mail.php", [](Captain& captain, const Asked& asked) {
    const auto found = std::ranges::find(captain.mails, asked["id_mail"].AsInt(), &Mail::id_mail);
    if (found == captain.mails.end()) Refuse(92);
    // Tested before the expiry, so a mail that was already emptied gets its own reason even when
    // it has run out since.
    if (found->is_get) Refuse(92, Why::MailTaken);
    if (Expired(*found, captain)) Refuse(92);
    found->is_get = found->is_confirm = 1;
    const Mail mail = *found;  // What finds no room is sent as a new mail, which moves the others.

    const Prices::Amounts goods = {mail.food_num, mail.iron_num, mail.core_num, mail.uranium_num};
    const bool drawn = Trade::IsRandomBlueprint(mail.id_item);
    Gift gift;
    // The mail's title is passed on, so what is sent again for want of room arrives under the same
    // heading. If the freight is thrown away, gift stays empty and the reply names no item.
    if (!IsThrownAway(captain, mail, goods, asked))
        gift = GiveAll(captain, goods, mail.id_item, mail.item_num, mail.title);
    DoGetMailOutput reply;
    reply.id_mail = mail.id_mail;
    reply.arr_myitem = gift.equipment;
    // Equipment is told by its full record alone, anything else as a change in number, never both.
    if (gift.item && !gift.equipment) reply.arr_item = Make<NewMyItem>(ItemChange(gift.item, gift.number));
    // The mail holds only the placeholder, so this is how the game learns which blueprint was
    // drawn.
    if (drawn) reply.id_pick_blueprint = gift.item;
    return Totals(captain, reply);
});

}  // namespace
