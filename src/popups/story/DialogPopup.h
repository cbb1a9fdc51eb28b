// A dialogue with portraits, moods, places and things that are shown. A tap goes on.
#pragma once

#include "popups/story/Conversation.h"

class UIShipNameTag;

class DialogPopup : public Conversation {
public:
    DialogPopupDel del;
    float autoNextTime = 0;
    bool bBlackBG = false;
    bool bAniSkip = false;  // it came without its clip, and goes without one

    List<const Sprite*> spriteEmotion;
    Ref<Image> ItemImg, imgEmotion;
    OptionalRef<Object> objItemPlate;
    Ref<Label> textSubName;
    Ref<ClipPlayer> dialogAnimation;
    Ref<Object> objBlackBG, face, rule;  // the frame of the portrait, and the line below the name
    Ref<Rect> words;                     // what stands beside it
    Ref<UIShipNameTag> uiShipNameTag;

    void SetDialogPopup(int event, int pack, const List<Shared<LUTDialog>>& lines, DialogPopupDel closed, bool autoNext,
                        bool clickNext, bool blackBG, float nextTime);
    void AniSkip();
    void ClickNext();
    void SetNextDialog();
    void EndTypingText();
    // Its clips have ended.
    void EndShowAnimation();
    void EndGoneAnimation();
    FIELDS(spriteEmotion, ItemImg, objItemPlate, imgEmotion, textSubName, dialogAnimation, objBlackBG, face, rule,
           words, uiShipNameTag)
    OPERATIONS(EndShowAnimation, EndGoneAnimation)

protected:
    const char *showClip = "DialogPopup", *goneClip = "DialogPopupGone";

private:
    bool IsNotice() const;
    void QueueNotice();
    void EndMirelNotice() { EndTypingText(); }  // Nobody waits for a notice to be read.
    void SettingNPC();
    void SettingEmotion(int emotion);
    void ClearTexts();
};
