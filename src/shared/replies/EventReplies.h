// Rewards for coming back and for growing, the story's steps, missions, rumours, the wanted list and mail.
#pragma once

#include "shared/replies/PartReplies.h"

struct NxFirstItem {
    int id_item = 0, item_num = 0;
    FIELDS(id_item, item_num)
};

struct NxFirstRes {
    int food = 0, iron = 0, core = 0, uranium = 0;
    FIELDS(food, iron, core, uranium)
};

// Serves two offers, `first` and `special` in SubRewEvent. The items form a list, while the
// resources are one record with an amount for each kind.
struct NxFirstInApp {
    int status = 0;  // 0 not available, 1 ready to claim, any other: claimed
    List<Shared<NxFirstItem>> arr_item;
    Shared<NxFirstRes> resource;
    FIELDS(status, arr_item, resource)
};

// Today's reward of a calendar.
struct NxAttendNewbie {
    int id_reward = 0;
    // A bool here, while SubDoEventGotReward keeps a field of the same name as an int.
    bool haveReward = false;
    int id_item = 0, item_num = 0;
    FIELDS(id_reward, haveReward, id_item, item_num)
};
// Adds no fields. The separate type keeps the monthly calendar apart from the newcomer's one in
// SubRewEvent.
struct NxAttendMonlth : NxAttendNewbie {};

// Rewards of a table: those reached and waiting, and those collected.
struct NxStay {
    // The names differ by one letter: `get` holds the rewards still to be collected, `got` those
    // already taken.
    List<int> ids_get_reward, ids_got_reward;
    int id_item = 0, item_num = 0;
    FIELDS(ids_get_reward, ids_got_reward, id_item, item_num)
};
struct NxAttendMonlthAcc : NxStay {};
struct NxAdAcc : NxStay {};
struct NxLevelUp : NxStay {
    // One item despite the prefix `arr_`, which in these replies stands before single records as
    // well as lists.
    Shared<MyItem> arr_item;
    FIELDS(arr_item)
};

// Gathers the state of all these rewards in one record. ReqEventOutput and DoEventGotRewardOutput
// both carry it, so the same code can take in the state after a request and after a claim.
struct SubRewEvent {
    Shared<NxAttendNewbie> attend_newbie;
    Shared<NxAttendMonlth> attend_monthly;
    Shared<NxLevelUp> levelup;
    Shared<NxStay> stay;
    Shared<NxFirstInApp> first, special;
    Shared<NxAttendMonlthAcc> acc_attend_monthly;
    Shared<NxAdAcc> acc_ad;
    FIELDS(attend_newbie, attend_monthly, levelup, stay, first, special, acc_attend_monthly, acc_ad)
};

struct ReqEventOutput : DefaultMsg {
    Shared<SubRewEvent> arr_event;
    FIELDS(arr_event)
};

struct DoEventGotRewardOutput : DefaultMsg {
    Shared<SubRewEvent> arr_event;
    FIELDS(arr_event)
};

struct ReqStayOutput : DefaultMsg {
    int stay = 0;  // seconds spent in the game, all told
    FIELDS(stay)
};

struct DoAttendOutput : DefaultMsg {
    int attend_check_day = 0;
    FIELDS(attend_check_day)
};
struct DoAttendContinueOutput : DoAttendOutput {};

// StoryLists has no FIELDS of its own, so the three `ret_` texts must be named here. Its unpacked
// lists stay out, as they are built from those texts by Unpack.
struct DoEventCompleteOutput : BaseOutputWithRes, StoryLists {
    int condition_type = 0, cv_1 = 0;
    int is_black_box_complete_notice = 0;
    List<NewMyItem> add_item, del_item;
    FIELDS(condition_type, cv_1, ret_event, ret_quest_modal, ret_black_box, is_black_box_complete_notice, add_item,
           del_item)
};

struct ReqBlackBoxOutput : DefaultMsg {
    List<Shared<BlackBox>> arr_black_box;
    FIELDS(arr_black_box)
};

// Brings the story's texts like DoEventCompleteOutput, but derives from DefaultMsg and so tells
// nothing about the player's stocks.
struct DoBlackBoxCheckOutput : DefaultMsg, StoryLists {
    int id_lut_black_box_pre = 0, is_need_update_event = 0, is_black_box_complete_notice = 0;
    FIELDS(id_lut_black_box_pre, is_need_update_event, is_black_box_complete_notice, ret_event, ret_quest_modal,
           ret_black_box)
};

// The stocks after the reward come through BaseOutputWithRes; `arr_item` is a single item here,
// not a list as in DoEventCompleteOutput.
struct DoBlackBoxGetRwdOutput : BaseOutputWithRes {
    Shared<NewMyItem> arr_item;
    Shared<BlackBox> black_box_last_one;
    FIELDS(arr_item, black_box_last_one)
};

struct Rumor {
    int id_rumor = 0, id_lut_rumor = 0, id_user = 0, is_check_notice = 0;
    FIELDS(id_rumor, id_lut_rumor, id_user, is_check_notice)
};

struct ReqRumorOutput : DefaultMsg {
    List<Shared<Rumor>> arr_rumor;
    FIELDS(arr_rumor)
};

// The hunt for wanted ships. Charges come back one after another.
struct ReqArrestListOutput : DefaultMsg {
    int id_lut_arrest = 0, is_get_mission = 0, arrest_num = 0, id_lut_arrest_acc_rwd = 0;
    Text ret_parts_data;
    int charge_sec = 0, full_charge_num = 0;
    int64_t dt_remain_full_charge = 0;
    List<Shared<Parts>> arr_Parts;  // unpacked on receipt

    // Takes the time still missing from the time that a full set needs, and counts the whole
    // charges in the rest. With charge_sec 600, full_charge_num 5 and 1500 seconds remaining,
    // (3000 - 1500) / 600 gives 2, as the half-finished charge is dropped. The result lies between
    // 0 and full_charge_num as long as the remaining time lies between 0 and the full 3000. No
    // clock is read, so the count is only as fresh as dt_remain_full_charge.
    int GetNowChargeCount() const {
        // Before a reply has filled the record charge_sec is 0, and the division below would fail.
        if (charge_sec <= 0) return 0;
        // Widening charge_sec first makes the product 64 bits wide, so that it cannot overflow an
        // int.
        return static_cast<int>((int64_t{charge_sec} * full_charge_num - dt_remain_full_charge) / charge_sec);
    }
    FIELDS(id_lut_arrest, is_get_mission, arrest_num, id_lut_arrest_acc_rwd, ret_parts_data, charge_sec,
           full_charge_num, dt_remain_full_charge)
};

// Brings only the new remaining time. Counting charges from it also takes charge_sec and
// full_charge_num, which stand in ReqArrestListOutput.
struct DoArrestGetMissionOutput : DefaultMsg {
    int64_t dt_remain_full_charge = 0;
    FIELDS(dt_remain_full_charge)
};

struct Mail {
    int id_mail = 0, type = 0;
    Text title, msg;
    int id_item = 0, item_num = 0;
    // As wide as the stocks in BaseOutputWithRes, while the number of items is a plain int.
    int64_t food_num = 0, iron_num = 0, core_num = 0, uranium_num = 0;
    int is_get = 0, is_confirm = 0;
    int64_t dt_del_scheduled = 0;
    int is_permanent = 0;
    FIELDS(id_mail, type, title, msg, id_item, item_num, food_num, iron_num, core_num, uranium_num, is_get, is_confirm,
           dt_del_scheduled, is_permanent)
};

struct ReqMailBoxOutput : DefaultMsg {
    List<Shared<Mail>> can_take, cannot_take;
    FIELDS(can_take, cannot_take)
};

// The two item fields differ in type, MyItem and NewMyItem, so they cannot stand in for each
// other.
struct DoGetMailOutput : BaseOutputWithRes {
    int id_mail = 0;
    Shared<MyItem> arr_myitem;
    Shared<NewMyItem> arr_item;
    int id_pick_blueprint = 0;
    FIELDS(id_mail, arr_myitem, arr_item, id_pick_blueprint)
};

// Each ServerModal notes the time when it is constructed, and GetModalRemainTime counts down from
// that moment.
struct ReqServerModalOutput : DefaultMsg {
    List<Shared<ServerModal>> arr_modal;
    FIELDS(arr_modal)
};

// No reply carries these two at present.
struct SubDoEventGotReward {
    int id_reward = 0, haveReward = 0, id_item = 0, item_num = 0;
    FIELDS(id_reward, haveReward, id_item, item_num)
};

struct DoEventCheckOutput : DefaultMsg {
    // A text of this record alone: without StoryLists as a base there is no Unpack and no list for
    // its contents.
    Text ret_event;
    int id_checked_event = 0;
    FIELDS(ret_event, id_checked_event)
};
