// One card of the notice drawer: a notice of the server with the time it has left, a goal of a mission, or a mission's
// reward to be taken.
#pragma once

#include "engine/widgets/Widgets.h"
#include "shared/Records.h"

struct ServerModal;

class Modalpop : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectT;     // itself; it shrinks when it goes
    Ref<Rect> rectMove;  // slides out within it
    List<const Sprite*> spriteBgs, spriteNpcMark;
    const Sprite *spIconBattle = nullptr, *spIconQuest = nullptr;
    Colour colQuest, colWorld;  // of titles
    float goneX = 640;
    Ref<Button> btnClick;
    Ref<Image> imgBg, imgIcon, imgVsNpc1, imgVsNpc2;
    Ref<Label> text1, text2, txtTime;  // title, content, time
    Ref<Object> objVsNpc, objReward;

    int moveLocation = 0;  // where a tap leads; 0 nowhere
    Shared<ServerModal> serverModal;
    Shared<QuestModal> questModal;
    bool bAnimation = false;  // it slides out
    bool bUsed = false;       // taken, in the present filling of the drawer

    void SetServerModalPop(Shared<ServerModal> modal);
    void SetQuestModalPop(Shared<QuestModal> modal);
    void SetCompleteQuestModal(const CompleteQuestModal& modal, std::function<void()> take);
    void SetContentsText(const std::string& text);
    void ClickPop();
    // Ready for whatever comes next; a card that was going stays.
    void ResetModal();
    void ForcedOpenModal();
    // Slides out and shrinks.
    void HideModal();
    void OnEnable() override;
    FIELDS(rectT, rectMove, spriteBgs, spriteNpcMark, spIconBattle, spIconQuest, colQuest, colWorld, goneX, btnClick,
           imgBg, imgIcon, imgVsNpc1, imgVsNpc2, text1, text2, txtTime, objVsNpc, objReward)

private:
    bool isLeaving = false;  // from the start of its removal until it is hidden

    void SetModalPop(const std::string& title, const std::string& content, int id_bg);
    void ShowTime(const std::string& time);
    void ShowNpcs(int first, int second);
    void ShowRemainingTime();
    void UpdateTimeServerModalPop();
    void EndDelete();
    Routine UpdateTimeCor();
    Routine CoDeleteModal();
};
