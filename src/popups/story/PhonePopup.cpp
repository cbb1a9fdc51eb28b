/*
 * Runs a phone call from the ringing to the hanging up. SetPhonePopup starts the bell and the
 * opening clip, EndShowAnimation makes the button answer, and TakingCall silences the bell and
 * starts the first line. From there SetNextDialog and EndTypingText take turns until the last
 * line, and the closing clip leads to EndGoneAnimation. The flags bShowPopupEnd and bClickCallBtn
 * tell ClickExit and OnDisable how far the call has come.
 */
#include "popups/story/PhonePopup.h"

#include "boot/sound/SoundManager.h"
#include "core/Utills.h"
#include "engine/templates/ClipPlayer.h"
#include "resources/Pictures.h"

template struct Registered<PhonePopup>;

static constexpr float kPhoneNextLineAfter = 2.5f;  // seconds
static constexpr const char *kPhoneOpen = "PhonePopup", *kPhoneClose = "PhonePopupGone", *kRing = "PhonePopupRing";

// Some don't sit in the middle of their picture.
static Vec2 PlaceOf(int npc) {
    switch (npc) {
        case 8: return {-50, 0};
        case 11: return {50, 0};
        case 14:
        case 15: return {-20, 0};
        case 20: return {20, 0};
        default: return Vec2(0);
    }
}

void PhonePopup::SetPhonePopup(int event, int pack, const List<Shared<LUTDialog>>& lines, PhonePopupDel closed,
                               bool autoNext, bool clickNext) {
    Begin(event, pack, lines, autoNext, clickNext);
    del = std::move(closed);
    bShowPopupEnd = bClickCallBtn = false;
    typingText->Clear();
    // The button is visible from the start but does nothing until EndShowAnimation gives it its
    // handler.
    callBtn->RemoveHandlers();
    callBtn->object->SetActive(true);
    objTextBox->SetActive(false);
    SettingNPC();
    SoundManager::instance()->PlayeSoundBellDialog();
    phoneAnimation->Play(kPhoneOpen);
    callBtnAnimation->Play(kRing);
}

void PhonePopup::EndShowAnimation() {
    bShowPopupEnd = true;
    Utills::AddButtonEvent(callBtn, [this] { TakingCall(); });
}

void PhonePopup::TakingCall() {
    bClickCallBtn = true;
    SoundManager::instance()->StopAllEffSound();
    // A second tap would otherwise come back here and start the current line anew.
    callBtn->RemoveHandlers();
    callBtnAnimation->Stop(kRing);
    callBtn->object->SetActive(false);
    objTextBox->SetActive(true);
    SetNextDialog();
}

void PhonePopup::SettingNPC() {
    const LUTDialog& line = Line();
    const Sprite* portrait = PortraitOf(line.npc);
    ShowInOwnSize(*CharImg, portrait);
    CharImg->object->rect->at = PlaceOf(line.npc);
    // Without a portrait both names stay empty, so that those of another caller don't remain.
    textName->text = portrait ? NameOf(line.npc) : "";
    textSmallName->text = portrait ? TitleOf(line.npc) : "";
    ShowPlace(line.location);
}

void PhonePopup::SetNextDialog() {
    SettingNPC();
    // The pause counts only with bAutoNext; otherwise the line waits for a tap.
    typingText->SetTypingText(
        Spoken(Line().dialog_text), typingSpeed, bAutoNext, bClickNext, [this] { EndTypingText(); },
        kPhoneNextLineAfter);
}

void PhonePopup::EndTypingText() {
    if (!IsLast()) {
        ++idxDialog;
        return SetNextDialog();
    }
    if (std::exchange(bGoneAnimationStart, true)) return;
    objTextBox->SetActive(false);
    phoneAnimation->Play(kPhoneClose);
}

void PhonePopup::EndGoneAnimation() { HideAfter(del, id_event, id_dialog_pack); }

// The bell would ring on when its screen goes.
void PhonePopup::OnDisable() {
    // Once the call was taken, TakingCall has stopped the bell already, and stopping all effects
    // again would cut off others that play by now.
    if (!bClickCallBtn && SoundManager::IsCreate()) SoundManager::instance()->StopAllEffSound();
}

// Does nothing while the popup opens, answers while it rings, and during the call skips to the
// next line even if the words aren't complete. On the last line it closes the popup.
void PhonePopup::ClickExit() {
    if (!bShowPopupEnd) return;
    if (bClickCallBtn) EndTypingText();
    else TakingCall();
}
