// The drawer of notices at the side of the home screen: rewards of finished missions, notices of the server, and a card
// for each goal of the other missions. It keeps the records; the cards are filled anew after any change.
//
// It stands as she left it, also at the next start, and news opens it. While its place is needed it makes way.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "shared/Records.h"

struct DoBlackBoxGetRwdOutput;
struct ServerModal;

class ModalPopScrollView : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Object> objModalPopParent;  // holds the cards in their order
    Ref<Button> btnArrow;
    OptionalRef<Button> btnArrowNotch;  // for screens with a notch
    Ref<Rect> moveRect;
    Ref<CanvasGroup> cg;
    Ref<Label> txtEmpty;
    Ref<Image> imgNewMark;  // a reward waits

    bool bOpen = false;
    List<Ref<Modalpop>> listModalPop;  // all cards ever needed
    List<Shared<ServerModal>> listServerModal;
    List<Shared<QuestModal>> listQuestModal;
    List<Shared<CompleteQuestModal>> listComQuestModal;

    // The missions have changed; the server has sent its notices.
    void SetModalPopScrollViewQuestOnly();
    void SetModalPopScrollViewServerOnly(const List<Shared<ServerModal>>& notices);
    // Fills all cards at once, as after a change of the language.
    void ResetModalPopScrollView();
    // The reward was taken, here or in the logbook.
    void RemoveReward(const BlackBox& mission);

    void ForcedOpenClose(bool open);  // not by her hand, so the next start doesn't remember it
    Ref<Object> GetOpenModalPopObject() const { return object; }  // as it lies on the stack of side windows
    bool IsOpenModalPopObject();
    void OnArrow();  // the next start remembers what she chose

    void OnCreate() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;
    FIELDS(objModalPopParent, btnArrow, btnArrowNotch, moveRect, cg, txtEmpty, imgNewMark)

private:
    bool bRefModalPopScrollView = false;  // cards are to be filled
    bool wasRefilled = false;             // in this frame, so the cards are not laid out yet
    Shared<QuestModal> unseenQuest;
    bool hasUnseenReward = false;
    bool knowsMissions = false;  // those that come from now on are news
    bool isLeftOpen = true, isLeftOpenOnMap = false, isOpenedByHer = false;
    float lastposx = std::numeric_limits<float>::max();

    Ref<Modalpop> GetScrollPrefabs();
    void GetCompleteQuest();
    void ShowServerNotices();
    void ShowQuests();
    Ref<Modalpop> FindChained(int goal);
    void RevealUnseen();
    void ShowRewards();
    void TakeReward(Shared<BlackBox> mission);
    void RewardCame(const BlackBox& mission, DoBlackBoxGetRwdOutput& reply);
    void ChatViewAlpha(float x);
    void TurnArrow();
    bool ShouldBeOpen() const;
    bool CheckShowModalPop();
    void AutoOpenModal();
    void ShowHideModalPop(bool open);
    Routine CoSlide(float to);
};
