// Where the player orders interceptors. The factory makes one on each of its lines, further orders wait in a queue,
// and the hangar limits how many there can be. The orders themselves are PartsManager's. An order shows at once, and is
// taken back when the server refuses it.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class CanvasGroup;
class ScrollViewItem;
class SubUIHaveInterceptorCell;
class TextGrid;
struct DefaultMsg;
struct DoItctFuncOutput;
struct GeneralLUTParts;
struct LUTItct;
struct PdItct;

class UIInterceptorPanel : public UIBase {
public:
    UIInterceptorPanel();

    // The production lines, one of each for a line
    List<Ref<Image>> itctProduction, imgLockProduction;
    List<Ref<Label>> txtItctTime;
    List<Ref<Button>> btnItctProduction, btnItctProductionImg;  // both call the order off
    const Sprite* bgImg = nullptr;                              // the picture of an empty line

    // What can be ordered: each craft with the study that makes it
    Ref<Rect> m_rect_Itct_scrollview;
    Ref<ScrollViewItem> itemItct;
    List<Ref<ScrollViewItem>> listCreateItct;
    List<Shared<LUTItct>> listLutItcts;
    List<Shared<GeneralLUTParts>> listLutStudy;

    // What waits
    Ref<Rect> m_rect_Itct_todoscrollview;
    Ref<ScrollViewItem> itemItctQueue;
    List<Ref<ScrollViewItem>> listCreateItctQueue;
    List<Shared<PdItct>> itctsQueue;
    Ref<Label> txtNoQueue;

    Ref<Button> m_btn_Itct_immediately, uiInterceptor_back;
    Ref<Label> txtItctImmediately, m_txt_Itct_totaltime, txtPopulation;
    Ref<Image> imgUranium;
    Ref<TextGrid> textGrid;
    List<Ref<SubUIHaveInterceptorCell>> arrSubUIHaveInterceptorCell;
    OptionalRef<Object> objTouchBlock;
    Ref<CanvasGroup> canvasGroup;
    int64_t immediatelyNeedUranium = 0;  // for finishing all orders now
    bool bRefNotification = false;       // the reminder is to be set anew with the next second
    bool bscenariomode = false;          // a mission has opened the panel

    void Init();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void SetTouchBlock(bool block);

    // What it shows (UIInterceptorPanel.cpp)
    void ResetInterceptor();  // all of it
    void ResetMakeItctScrollView();
    void CreateItctScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem, const List<Shared<LUTItct>>& craft,
                              const List<Shared<GeneralLUTParts>>& studies);
    void ResetQueueInterceptorScrollView();
    void CreateQueueScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem, const List<Shared<PdItct>>& list);
    void ReSePdInterceptorScrollview();
    void SetLockProduction(int idx, bool bLock);
    void SetPopulation();
    int RefreshInterceptor();  // each second; returns the seconds until all orders are done

    // Orders (UIInterceptorPanelOrders.cpp)
    void OnItctSelectItem(Shared<GeneralLUTParts> gp, Shared<LUTItct> ic);
    // `isUraniumBuy` is the uranium that is paid for missing food and iron.
    void RealConstructItct(int isUraniumBuy, Shared<GeneralLUTParts> gp, Shared<LUTItct> ic);
    void OnIndexSelectItem(Shared<PdItct> pd) { CancelOrder(pd); }
    void OnQueueSelectItem(Shared<PdItct> pd) { CancelOrder(pd); }
    void OnInterceptorImmediately();

    FIELDS(itctProduction, imgLockProduction, txtItctTime, btnItctProduction, btnItctProductionImg, bgImg,
           m_rect_Itct_scrollview, itemItct, m_rect_Itct_todoscrollview, itemItctQueue, txtNoQueue,
           m_btn_Itct_immediately, uiInterceptor_back, txtItctImmediately, m_txt_Itct_totaltime, txtPopulation,
           imgUranium, textGrid, arrSubUIHaveInterceptorCell, objTouchBlock, canvasGroup)

    // Nothing calls these at present.
    void SetScenarioMode(bool show) { bscenariomode = show; }

private:
    int64_t ShowTimes();  // returns the seconds until all orders are done
    void ShowHangar();
    void ShowChangedOrders();
    void CancelOrder(const Shared<PdItct>& order);
    void OrderAccepted(DoItctFuncOutput& reply);
    void OrderRefused(const DefaultMsg& refusal);
    void StoreAllOrders(const DoItctFuncOutput& reply);
};
