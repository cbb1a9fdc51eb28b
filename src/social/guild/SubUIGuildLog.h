// The guild's feed: what has happened in it, page by page as the player pulls the list past its end, and above that,
// for its leaders, those who ask to join.
#pragma once

#include "engine/widgets/Widgets.h"

class BlackMarketScrollViewEvent;
class ScrollViewChat;
class ScrollViewGuildUser;
class ScrollViewLoading;
struct NxGuildUserInfo;
enum class EGuildListType;

class SubUIGuildLog : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<ScrollViewChat> scrollItem;        // the pattern of the lines,
    Ref<ScrollViewGuildUser> scrollItem2;  // and of the applicants
    Ref<ScrollView> rectScrollView;
    Ref<ScrollViewLoading> scrollViewLoading;
    Ref<BlackMarketScrollViewEvent> scrollViewEvent;
    List<Ref<ScrollViewChat>> listChat;
    List<Ref<ScrollViewGuildUser>> listJudge;

    SubUIGuildLog();
    void ResetLog();
    void DragScrollView();
    void EndDragScrollView();
    void CreateScrollVeiw(const List<Shared<NxGuildUserInfo>>& entries);          // below all others
    void CreateScrollVeiwJudge(const List<Shared<NxGuildUserInfo>>& applicants);  // above all others
    FIELDS(scrollItem, scrollItem2, rectScrollView, scrollViewLoading, scrollViewEvent)

private:
    int logIndex = 0, judgeIndex = 0;  // the pages that come next
    bool bLoadingStart = false;        // this drag has pulled the list past its end
    int pagesUnderWay = 0;
    int resets = 0;  // pages that were asked for before the last one are dropped

    void RequestNextPages();
    void RequestPage(EGuildListType type, int& page);
    void Decide(Ref<ScrollViewGuildUser> row, bool accept);
};
