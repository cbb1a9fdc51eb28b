/*
 * Holds the state of a dialogue and turns the raw values of its lines into what is shown. Begin
 * stores the lines and rewinds to the first; the other functions find portrait, background, name,
 * title and text. Numbers outside the known range give a hidden image or an empty text.
 */
#include "popups/Conversation.h"

#include "net/WWWServer.h"
#include "resources/ResManager.h"

static void Replace(std::string& text, std::string_view what, std::string_view by) {
    // The search goes on behind the inserted text, so a user name that itself contains "[user]"
    // cannot make this loop forever. `what` must not be empty.
    for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + by.size()))
        text.replace(at, what.size(), by);
}

void Conversation::Begin(int event, int pack, const List<Shared<LUTDialog>>& lines, bool autoNext, bool clickNext) {
    Show();
    id_event = event;
    id_dialog_pack = pack;
    listLutDialog = lines;
    bAutoNext = autoNext;
    bClickNext = clickNext;
    bGoneAnimationStart = false;
    idxDialog = 0;
}

const Sprite* Conversation::PortraitOf(int npc) {
    const Ref<ResManager> resources = ResManager::instance();
    // User stands for the figure the player has chosen. Persons count from 1, so person 3 has the
    // sprite at index 2.
    const int person = npc == User ? static_cast<int>(WWWServer::instance()->user_npc) : npc;
    if (person < 1 || person > static_cast<int>(resources->spriteNpcBig.size())) return nullptr;
    return resources->GetChaEvent(resources->spriteNpcBig[static_cast<size_t>(person - 1)]);
}

void Conversation::ShowPortrait(const Sprite* portrait) {
    CharImg->object->SetActive(portrait != nullptr);
    if (face) face->SetActive(portrait != nullptr);
    if (!portrait) return;
    CharImg->sprite = portrait;
    CharImg->SetNativeSize();
}

void Conversation::ShowPlace(int location) {
    // Backgrounds start at location 2, which has index 0; locations 0 and 1 hide the image.
    const int place = location - 2;
    const bool known = place >= 0 && place < spriteBg.Count();
    BgImg->object->SetActive(known);
    if (known) BgImg->sprite = spriteBg[static_cast<size_t>(place)];
}

std::string Conversation::NameOf(int npc) {
    if (npc == User) return Label::Escape(WWWServer::instance()->GetUserName());
    const bool named = npc >= 1 && npc <= static_cast<int>(ResManager::npcNames.size());
    return named ? ResManager::instance()->GetNPCName(npc - 1) : "";
}

std::string Conversation::TitleOf(int npc) {
    const bool titled = npc >= 1 && npc <= static_cast<int>(ResManager::npcSubNames.size());
    return titled ? ResManager::instance()->GetNPCSubName(npc - 1) : "";
}

std::string Conversation::Spoken(const std::string& text) {
    std::string spoken =
        text.find("STRKEY") == text.npos ? text : ResManager::instance()->GetLocalizingStringWithKey(text);
    // Follows the translation, because the placeholder may stand in the translated text.
    Replace(spoken, "[user]", Label::Escape(WWWServer::instance()->GetUserName()));
    // The texts carry a line break as two characters, a backslash and an n.
    Replace(spoken, "\\n", "\n");
    return spoken;
}
