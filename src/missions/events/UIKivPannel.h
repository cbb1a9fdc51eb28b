// Kiv's studio: rewards for attendance, for time played, for levels and for the first purchase, and a channel on which
// the story speaks.
#pragma once

#include "core/widgets/UIBase.h"

class Button;
class Image;
class KIVDialog;
class Label;
class ListAdAccRwd;
class Rect;
class ScrollView;
class ScrollViewNewEvent;
class UIButton;
struct NxAttendNewbie;
struct NxStay;
struct ReqEventOutput;

class UIKivPannel : public UIBase {
public:
    enum EEvent { eMontly, eNewWeek, eStay, eLevel, eTimeEvt, eFirst };

    Ref<Button> btnExit, btnEvent, btnChannel, btnGoBlack;
    Ref<Label> txtEvent, txtChannel, txtMyShipLv, txtStayTime;
    Ref<Label> txtOffAir;                 // on the channel, while nobody speaks
    List<Ref<UIButton>> arrBtnEventList;  // by page
    List<Ref<Object>> objEventPannel;     // by page
    List<Ref<Object>> rowHolders;         // by page, for the first four
    Ref<ScrollViewNewEvent> rowPattern, firstRow;
    Ref<ScrollView> rectMonthlyScroll;
    List<Ref<ListAdAccRwd>> arrListMonthlyAccRwd;
    Ref<Image> imgProgress, imgCCIcon;
    Ref<Rect> rectLvSlider;
    Ref<Object> objKivDialog;
    Ref<KIVDialog> popDialog;

    bool bAbleMonthRwd = false;  // a reward of the month waits
    bool bOpenDialog = false;
    int showDialogId = 0;
    int montlyAccTotal = 0;  // days claimed this month

    void Init();
    void Redraw();  // from the events as they are kept
    void InitLocal() { Redraw(); }
    void SetPage(int type);
    // Rebuilds all pages, whatever the type.
    void ReceivedEvent(int type, const ReqEventOutput& events);
    // One more day of this month's attendance.
    void AddMontlyAccCount();
    void ChangeCCiconAndSlider(int lv);
    // Pack 0 is the one that is pending.
    void StartDialog(int id_lut_dialog, Action ended);
    // The claim buttons of that page blink in step again.
    void RewardItemShowAnim(int type);

    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void OnEnable() override;
    FIELDS(btnExit, btnEvent, btnChannel, btnGoBlack, txtEvent, txtChannel, txtMyShipLv, txtStayTime, arrBtnEventList,
           objEventPannel, rowHolders, rowPattern, firstRow, rectMonthlyScroll, arrListMonthlyAccRwd, imgProgress,
           imgCCIcon, rectLvSlider, objKivDialog, txtOffAir, popDialog)

    // Nothing calls these at present.
    void SetDialog(int id_lut_dialog) { showDialogId = id_lut_dialog; }
    bool IsOpenDialog() const { return bOpenDialog; }

private:
    std::array<List<Ref<ScrollViewNewEvent>>, 4> rows;  // by page

    ScrollViewNewEvent& Row(EEvent page, size_t index);
    // Each tells whether something can be claimed.
    bool ShowMonth(const NxAttendNewbie& month);
    bool ShowFirstWeek(const NxAttendNewbie& week);
    bool ShowStay(const NxStay& stay);
    bool ShowLevels(const NxStay& levels);
    void DrawMontlyAcc();
    void OnClickAccRwd(int day, int item_id, int item_num, ListAdAccRwd& row);
    void ShowChannel(bool channel);
    void GoToBlackMarket();
    Routine CoStayClock();
};
