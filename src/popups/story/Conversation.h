// Base of dialogues and calls: the lines of a pack of the dialogue table, one after the other, each with its speaker.
#pragma once

#include "popups/Popup.h"
#include "popups/story/TypingText.h"
#include "shared/Records.h"
#include "shared/tables/StoryRecords.h"

class ClipPlayer;

class Conversation : public Popup {
public:
    List<Shared<LUTDialog>> listLutDialog;
    int idxDialog = 0;
    int id_event = 0, id_dialog_pack = 0;
    bool bAutoNext = false, bClickNext = false;
    bool bGoneAnimationStart = false;  // it is closing
    float typingSpeed = 0.05f;         // seconds before a line is there

    List<const Sprite*> spriteBg;  // places; the first belongs to the location 2
    Ref<Image> CharImg, BgImg;
    Ref<Label> textName;
    Ref<TypingText> typingText;
    FIELDS(typingSpeed, spriteBg, CharImg, BgImg, textName, typingText)

protected:
    static constexpr int Mirel = 100, User = 1000;  // speakers: a notice, and the player herself

    void Begin(int event, int pack, const List<Shared<LUTDialog>>& lines, bool autoNext, bool clickNext);
    const LUTDialog& Line() const { return *listLutDialog[static_cast<size_t>(idxDialog)]; }
    bool IsLast() const { return idxDialog >= listLutDialog.Count() - 1; }
    // In today's dress; none for whoever has no portrait.
    static const Sprite* PortraitOf(int npc);
    void ShowPlace(int location);
    // Empty for whoever has none.
    static std::string NameOf(int npc);
    static std::string TitleOf(int npc);
    // The text of a key, or the text itself, with the player's name and the line ends that the table writes as "\n".
    static std::string Spoken(const std::string& text);
};
