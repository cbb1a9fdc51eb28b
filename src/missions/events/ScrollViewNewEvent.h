// One reward in Kiv's studio, and its claim. Those of the month and of time played are doubled by an advert.
#pragma once

#include "engine/widgets/Widgets.h"
#include "requests/EventRequests.h"

class ListLimitBreaker;
struct MyItem;
struct NxFirstInApp;

struct EventGift {
    int food = 0, iron = 0, core = 0, uranium = 0;
    int item = 0, number = 0;

    template <class Row>
    static EventGift Of(const Row& row) {
        return {row.rwd_food_num,    row.rwd_iron_num, row.rwd_core_num,
                row.rwd_uranium_num, row.rwd_item_id,  row.rwd_item_num};
    }
    // What stands for it: its first resource, or else the item.
    Shared<MyItem> Shown() const;
};

// Hands a blueprint to the pick screen and to the inventory; false for any other item.
bool ShowPickedBlueprint(int id_item, int item_num);

// The picture of a gift, with its count and, in the first purchase's row, its name.
class SubUIFirstInappItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgRewardIcon, imgGrade;
    Ref<ListLimitBreaker> imgBreaker;
    Ref<Label> txtCount;
    OptionalRef<Label> txtName;

    void SetItem(const EventGift& gift);

    FIELDS(imgRewardIcon, imgGrade, imgBreaker, txtCount, txtName)
};

class ScrollViewNewEvent : public Component {
public:
    static constexpr bool kOnCanvas = true;
    enum class State { Claimed, Claimable, Locked };

    List<Ref<SubUIFirstInappItem>> slots;  // one, except in the first purchase's row
    OptionalRef<Label> txtDay;
    Ref<CanvasGroup> imgStamp;
    Ref<Button> btnReward;
    Ref<Image> imgBlink;

    // `value` is the day, the level or the minutes.
    void SetItem(EEventReward type, int key, int value, const EventGift& reward, State state);
    void SetFirstInApp(const NxFirstInApp& first);
    void OnGotReward();
    void ShowBtsAnim();  // The claim button blinks from full brightness again.

    void OnFixedStep() override;
    FIELDS(slots, txtDay, imgStamp, btnReward, imgBlink)

private:
    EEventReward nMode = EEventReward::AttendNewbie;
    int id_lut = 0;
    EventGift gift;
    float blinkStep = -0.05f;

    void SetState(State state);
    void WatchAdvert();
    void SendGotRwd(bool show_ad);
    List<Shared<MyItem>> Grant(int factor) const;
    void ClaimCame(const DoEventGotRewardOutput& reply, int factor);
    Routine CoStamp();
};
