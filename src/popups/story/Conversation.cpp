/*
 * Holds what dialogues and calls share: Begin stores a pack of lines and starts at the first, and
 * the helpers turn a line's speaker, place and text into pictures and strings.
 */
#include "popups/story/Conversation.h"

#include "net/WWWServer.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/PlainText.h"

void Conversation::Begin(int event, int pack, const List<Shared<LUTDialog>>& lines, bool autoNext, bool clickNext) {
    Show();
    id_event = event;
    id_dialog_pack = pack;
    listLutDialog = lines;
    bAutoNext = autoNext;
    bClickNext = clickNext;
    bGoneAnimationStart = false;
    // Line() reads this index without a check, so it needs a list that is not empty.
    idxDialog = 0;
}

const Sprite* Conversation::PortraitOf(int npc) {
    const Ref<ResManager> resources = ResManager::instance();
    // The player has no number among the portraits; her chosen character stands in for her.
    const int person = npc == User ? static_cast<int>(WWWServer::instance()->user_npc) : npc;
    const Sprite* portrait = PictureAt(resources->spriteNpcBig, person - 1);
    return portrait ? resources->GetChaEvent(portrait) : nullptr;
}

// Location 2 takes the first picture, at index 0.
void Conversation::ShowPlace(int location) { ShowPicture(*BgImg, PictureAt(spriteBg, location - 2)); }

std::string Conversation::NameOf(int npc) {
    // Escaped, so that a name isn't read as markup by the label.
    if (npc == User) return Label::Escape(WWWServer::instance()->GetUserName());
    const bool named = npc >= 1 && npc <= static_cast<int>(ResManager::npcNames.size());
    return named ? ResManager::instance()->GetNPCName(npc - 1) : "";
}

std::string Conversation::TitleOf(int npc) {
    const bool titled = npc >= 1 && npc <= static_cast<int>(ResManager::npcSubNames.size());
    return titled ? ResManager::instance()->GetNPCSubName(npc - 1) : "";
}

std::string Conversation::Spoken(const std::string& text) {
    // Text without a key is taken as it is.
    std::string spoken = text.find("STRKEY") == text.npos ? text : Localized(text);
    Replace(spoken, "[user]", Label::Escape(WWWServer::instance()->GetUserName()));
    Replace(spoken, "\\n", "\n");
    return spoken;
}
