// The logbook: missions, battles and mail. Each tab lists its entries on the left, ten more with every pull past the
// end, and shows the chosen one on the right.
#pragma once

#include <memory>

#include "core/widgets/UIBase.h"

class AudioChannel;
class BlackMarketScrollViewEvent;
class Button;
class Label;
class Rect;
class ScrollView;
class ScrollViewItem;
class ScrollViewLoading;
class UIButton;
class UIListLogBook;
struct BattleLog;
struct BlackBox;
struct DoBlackBoxGetRwdOutput;
struct DoGetMailOutput;
struct Mail;

class UILogBook : public UIBase {
public:
    enum ETab { eBlackBox, eBattleLog, eMailBox };

    Ref<Button> btnBack;
    List<Ref<UIButton>> btnsRadioTap;          // by tab
    List<Ref<UIListLogBook>> contentsLogBook;  // by tab
    Ref<ScrollView> scrollViewRect;
    Ref<BlackMarketScrollViewEvent> scrollViewEvent;
    Ref<ScrollViewItem> scrollViewItem;
    Ref<ScrollViewLoading> scrollViewLoading;
    Ref<Object> uiLoading, objFirstShow;
    Ref<Label> txtNomail;  // says that a list is empty, or didn't come
    Ref<Rect> rtFirstShowMask1, rtFirstShowMask2, rtFirstShowMask3;

    int curTab = -1;
    List<Shared<BlackBox>> listBlackBox;
    List<Shared<BattleLog>> listBattleLog;
    List<Shared<Mail>> listTotalMail;  // what can be claimed first, then the newest

    void Init();
    void ResetLogBook(int tab, bool bPower);
    // `bPower` loads the tab even if it is on show, or the tutorial runs. `shown` follows its first page.
    void OnRadioButton(int tab, bool bPower, Action shown = {});
    Ref<UIListLogBook> GetCurLogBook() const { return contentsLogBook[curTab]; }
    void StartRebuildComment() {}  // The layout follows the comments by itself.
    void AddBattleLogComment() {}  // Does nothing: the comment has been on show since it was sent.
    // The tutorial's introduction.
    void LogbookFirstShow();

    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    // Around the look at an opponent's ship.
    void ShowBattleLogShipAnimation(Action shown);
    void HideLegendShipAnimation(Action hidden);

    void OnEnable() override;
    FIELDS(btnBack, btnsRadioTap, contentsLogBook, scrollViewRect, scrollViewEvent, scrollViewItem, scrollViewLoading,
           uiLoading, objFirstShow, txtNomail, rtFirstShowMask1, rtFirstShowMask2, rtFirstShowMask3)

private:
    List<Shared<Mail>> listMailBox1, listMailBox2;  // to be claimed; all others
    List<Ref<ScrollViewItem>> listScrollViewItem;
    Ref<ScrollViewItem> lastSelectItem;
    std::shared_ptr<AudioChannel> wakingSound;  // held until the introduction's music begins
    bool bFromShowMain = true;
    bool bLoadingStart = false;  // this drag has pulled far enough

    void SetVisibleLoading(bool loading);
    void RequestPage(bool first, Action shown);
    void RefreshScrollview(bool changeTap);
    // What a tap on the row does; nothing for an entry that can't be shown.
    Action FillRow(size_t index, const Ref<ScrollViewItem>& row);
    UIListLogBook& Select(const Ref<ScrollViewItem>& row, bool anyUnread);
    void OnSelectBlackBox(const Shared<BlackBox>& box, const Ref<ScrollViewItem>& row);
    void OnSelectBattleLog(const Shared<BattleLog>& log, const Ref<ScrollViewItem>& row);
    void OnSelectMailBox(const Shared<Mail>& mail, const Ref<ScrollViewItem>& row);
    void ClickBlackBoxCollectRwdBtn(const Shared<BlackBox>& box);
    void MissionRewardCame(const Shared<BlackBox>& box, DoBlackBoxGetRwdOutput& reply);
    void ClickMailCollectRwdBtn(const Shared<Mail>& mail, Action collected);
    void MailCame(const Shared<Mail>& mail, DoGetMailOutput& reply);
    void DragScrollView();
    void EndDragScrollView();
    void ShowNoticeText(int previous);
    Routine CoReqNextPage();
    Routine CoAddBattleLogTime();
    Routine LogbookFirstShowCor();
};
