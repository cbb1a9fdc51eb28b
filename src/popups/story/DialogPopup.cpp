/*
 * Plays a pack of dialogue lines one after another in a window with a portrait. SetDialogPopup
 * resets the window and plays the clip that shows it; EndShowAnimation then calls SetNextDialog,
 * which fills in the speaker and hands the words to typingText. EndTypingText is the callback of
 * that text: it moves idxDialog on and calls SetNextDialog again, or after the last line plays the
 * closing clip, whose end leads to HideAfter. Lines of Mirel take a shorter way: they open as
 * notices and go on at once.
 */
#include "popups/story/DialogPopup.h"

#include "engine/templates/ClipPlayer.h"
#include "partsui/UIShipNameTag.h"
#include "popups/PopupManager.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"

template struct Registered<DialogPopup>;

static constexpr int kBlackMarket = 3;    // the pack in which it introduces itself
static constexpr float kNarrated = -109;  // without a portrait the words stand in the middle
static constexpr Vec2 kBesidesUser{135, 485};

// Where somebody's mood shows beside the head, from the lower left of the portrait.
static constexpr std::array<Vec2, 36> kMoods = {
    {{135, 405}, {135, 485}, {135, 485}, {95, 485},  {-10, 310}, {135, 485}, {135, 405}, {275, 545}, {90, 490},
     {95, 485},  {55, 360},  {135, 485}, {135, 485}, {135, 540}, {135, 540}, {135, 485}, {135, 485}, {135, 485},
     {135, 485}, {95, 485},  {135, 485}, {135, 485}, {50, 515},  {135, 485}, {135, 485}, {165, 485}, {135, 485},
     {180, 485}, {180, 485}, {180, 485}, {180, 485}, {180, 485}, {180, 485}, {180, 485}, {180, 485}, {180, 485}}};

void DialogPopup::SetDialogPopup(int event, int pack, const List<Shared<LUTDialog>>& lines, DialogPopupDel closed,
                                 bool autoNext, bool clickNext, bool blackBG, float nextTime) {
    // Comes first, since IsNotice, IsLast and SettingNPC below read the current line.
    Begin(event, pack, lines, autoNext, clickNext);
    del = std::move(closed);
    bBlackBG = blackBG;
    autoNextTime = nextTime;
    bAniSkip = false;
    uiShipNameTag->object->SetActive(false);
    for (const Ref<Image>& picture : {imgEmotion, BgImg, ItemImg}) picture->object->SetActive(false);
    if (objItemPlate) objItemPlate->SetActive(false);
    objBlackBG->SetActive(bBlackBG);
    ClearTexts();
    if (IsNotice()) {
        // Whoever speaks after it stands there at once; if nobody does, the window stays away.
        dialogAnimation->Stop();
        dialogAnimation->SetTime(showClip, IsLast() ? 0 : dialogAnimation->Length(showClip));
        QueueNotice();
        // Goes straight to the second line without waiting for EndShowAnimation. If the pack has
        // just this one line, the closing starts right here.
        EndMirelNotice();
    } else {
        // The speaker already comes in with the clip; the words and the mood follow in
        // SetNextDialog when the clip has ended.
        SettingNPC();
        dialogAnimation->Play(showClip);
    }
    if (pack != kBlackMarket) return;
    uiShipNameTag->SetShipName("STRKEY#TITLE#BLACKMARKET");
    StartRoutine(uiShipNameTag->CoShowNameTag());
}

void DialogPopup::ClearTexts() {
    textSubName->text.clear();
    textName->text.clear();
    typingText->Clear();
}

bool DialogPopup::IsNotice() const { return Line().npc == Mirel; }

void DialogPopup::QueueNotice() {
    const std::string text = Localized(Line().dialog_text);
    PopupManager::instance()->OpenNoticePopup(text, true);
}

// Call it after SetDialogPopup, which sets bAniSkip back to false. It puts the clip at its end and
// starts the current line itself, as EndShowAnimation would have done.
void DialogPopup::AniSkip() {
    bAniSkip = true;
    if (bGoneAnimationStart) return EndGoneAnimation();  // it held nothing but notices
    dialogAnimation->Stop();
    dialogAnimation->SetTime(showClip, dialogAnimation->Length(showClip));
    SetNextDialog();
}

void DialogPopup::ClickNext() { typingText->ClickText(); }

void DialogPopup::EndShowAnimation() { SetNextDialog(); }

void DialogPopup::SettingNPC() {
    const LUTDialog& line = Line();
    const Sprite* portrait = PortraitOf(line.npc);
    ShowInOwnSize(*CharImg, portrait);
    face->SetActive(portrait != nullptr);
    rule->SetActive(portrait != nullptr);
    words->at.x = portrait ? 0 : kNarrated;
    textName->text = NameOf(line.npc);
    textSubName->text = TitleOf(line.npc);
    // Numbers of speakers count from 1: npc 5 takes kMoods[4], which is {-10, 310}. A number above
    // 36 leaves the mood where the line before had it.
    if (line.npc == User) imgEmotion->object->rect->at = kBesidesUser;
    else if (portrait && line.npc <= static_cast<int>(kMoods.size()))
        imgEmotion->object->rect->at = kMoods[static_cast<size_t>(line.npc - 1)];
    ShowPlace(line.location);
    ShowInOwnSize(*ItemImg, line.id_pic >= 1 ? ResManager::instance()->GetDialogItemIcon(line.id_pic) : nullptr);
    // Read after ItemImg was set, so that the plate is there just when the thing on it is.
    if (objItemPlate) objItemPlate->SetActive(ItemImg->object->Active());
}

void DialogPopup::SettingEmotion(int emotion) { ShowPicture(*imgEmotion, PictureAt(spriteEmotion, emotion - 1)); }

// Shows the line at idxDialog without moving on; only EndTypingText does that. Several notices in
// a row run through both methods, one inside the other, until somebody speaks or the pack ends.
void DialogPopup::SetNextDialog() {
    if (IsNotice()) {
        QueueNotice();
        return EndMirelNotice();
    }
    SettingNPC();
    SettingEmotion(Line().emotion);
    typingText->SetTypingText(
        Spoken(Line().dialog_text), typingSpeed, bAutoNext, bClickNext, [this] { EndTypingText(); }, autoNextTime);
}

void DialogPopup::EndTypingText() {
    if (!IsLast()) {
        ++idxDialog;
        return SetNextDialog();
    }
    // The flag is set and its old value tested in one step, so a second call after the last line
    // can't start the closing again.
    if (std::exchange(bGoneAnimationStart, true)) return;
    ClearTexts();
    // Without a clip nothing would call EndGoneAnimation later, so it's called here.
    if (bAniSkip) return EndGoneAnimation();
    dialogAnimation->Play(goneClip);
    if (uiShipNameTag->object->Active()) StartRoutine(uiShipNameTag->CoHideNameTag());
}

void DialogPopup::EndGoneAnimation() { HideAfter(del, id_event, id_dialog_pack); }
