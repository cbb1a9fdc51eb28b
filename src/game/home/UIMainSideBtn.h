// The buttons at the sides of the home screen, the player's league, and the windows that slide in there.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"

class ChatController;
class GameManager;
class ModalPopScrollView;
struct NxHomeData;

class UIMainSideBtn : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnRangking, btnOption, btnLogBook, btnColony, btnGrowth;
    Ref<Label> txtMedal;
    Ref<Image> imgGrade, imgGradeLv;
    Ref<CanvasGroup> canvasgroup;  // of all of it
    Ref<ChatController> chatController;
    Ref<ModalPopScrollView> modalController;
    OptionalRef<Object> objModalBtn, objModalBtnNotch, objChatBtn,
        objChatBtnNotch;  // openers, and those beside a notch
    Ref<Object> objGrothNewmark;
    Ref<Rect> rectBesideNotices;  // ranking and colonies

    void InitMainSide();
    void InitGrowthBtn();
    void SetMedal(const Shared<NxHomeData>& home);
    void CloseMainSidepop();
    void SectorDetailMode(bool bdetailmode);
    // Buttons that are new introduce themselves.
    void StartPVPBtnShowAnimation();
    void StartLogbookBtnShowAnimation();
    void SetLogbookTutorialMode() { StartLogbookBtnShowAnimation(); }

    void OnRangking();
    void OnOption();
    void OnLogBook();
    void OnColony();
    void OnGrowth();

    void OnCreate() override;
    void OnLateFrame() override;
    UIMainSideBtn();
    FIELDS(btnRangking, btnOption, btnLogBook, btnColony, btnGrowth, txtMedal, imgGrade, imgGradeLv, chatController,
           modalController, objModalBtn, objModalBtnNotch, objChatBtn, objChatBtnNotch, objGrothNewmark,
           rectBesideNotices)

private:
    Ref<GameManager> gm;
    Routine PVPBtnOpenAnimation();
    Routine LogbookBtnOpenAnimation();
    Routine Reveal(Ref<Button> button);
};
