// A call: the phone rings until the player answers; then the caller speaks, and goes on by herself.
#pragma once

#include "popups/story/Conversation.h"

class PhonePopup : public Conversation {
public:
    PhonePopupDel del;
    bool bShowPopupEnd = false;  // it can be answered
    bool bClickCallBtn = false;  // it has been

    Ref<Object> objTextBox;
    Ref<Label> textSmallName;
    Ref<Button> callBtn;
    Ref<ClipPlayer> phoneAnimation, callBtnAnimation;

    void SetPhonePopup(int event, int pack, const List<Shared<LUTDialog>>& lines, PhonePopupDel closed, bool autoNext,
                       bool clickNext);
    void TakingCall();
    void ClickExit();
    void SetNextDialog();
    void EndTypingText();
    // Its clips have ended.
    void EndShowAnimation();
    void EndGoneAnimation();
    void OnDisable() override;
    FIELDS(objTextBox, textSmallName, callBtn, phoneAnimation, callBtnAnimation)
    OPERATIONS(EndShowAnimation, EndGoneAnimation)

private:
    void SettingNPC();
};
