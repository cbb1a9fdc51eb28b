/*
 * Fills one row of the chat list with a line: sender, text, time, colours and side. SetChat does
 * this whenever the list is refilled and keeps the line, so that UpdateTime can later renew the
 * age alone. Rows are reused for other lines, so both branches of SetChat must set the same
 * properties, or traces of the former line would remain.
 */
#include "social/chat/ScrollViewChat.h"

#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/widgets/Layout.h"
#include "net/WWWServer.h"
#include "shared/replies/SocialReplies.h"
#include "social/PlayerText.h"
#include "social/chat/ChatController.h"

template struct Registered<ScrollViewChat>;

namespace {

constexpr size_t kMostChatLetters = 300;
constexpr Colour kOwnChatLine{80 / 255.f, 80 / 255.f, 0}, kOthersChatLine{25 / 255.f, 33 / 255.f, 36 / 255.f};
// A line's colour lies over the blue of the window's plates, which shines through it.
constexpr Colour kChatPlate{18 / 255.f, 80 / 255.f, 118 / 255.f};
constexpr float kOwnChatLineAlpha = 0.3f, kOthersChatLineAlpha = 0.65f;
constexpr const char* kSystemChatInk = "#2CF49DFF";

// Mixes the two colours beforehand: the red of an own line goes from 18 towards 80 by 0.3, which
// gives 36.6 of 255.
Colour OverChatPlate(Colour tint, float alpha) {
    return {Lerp(kChatPlate.r, tint.r, alpha), Lerp(kChatPlate.g, tint.g, alpha), Lerp(kChatPlate.b, tint.b, alpha)};
}

// Those who kept the name that they were given are told apart by their number. The player reads hers in her language.
std::string SenderOf(const NxChat& chat) {
    // An entry's name is a greeting from the game itself, so it is neither escaped nor cut to the
    // length of a name.
    if (chat.is_system == ScrollViewChat::eEntry) return Format("[{0}]", chat.user_name);
    std::string name = chat.user_name;
    if (chat.id_user == WWWServer::instance()->id_user) name = WWWServer::instance()->GetUserName();
    // With number 57 this reads "[name(57)]"; a sender numbered 0 stays without one.
    const bool numbered = chat.id_user != 0 && PublicFunc::instance()->CheckDefaultName(name);
    return Format(numbered ? "[{0}({1})]" : "[{0}]", PlayerText(name), chat.id_user);
}

}  // namespace

void ScrollViewChat::SetChat(const Shared<NxChat>& chat) {
    nxChat = chat;
    // An empty text is switched off, which leaves a greeting with its name line only.
    txtContents->object->SetActive(!chat->msg.empty());
    if (chat->is_system == eSystem) {
        txtName->text = "[system]";
        txtContents->text = ChatController::SystemText(chat->msg);
        txtName->colour = txtContents->colour = *Colour::Parse(kSystemChatInk);
        SetMyChatColor(false);
    } else {
        txtName->text = SenderOf(*chat);
        txtName->colour = *Colour::Parse("#" + PublicFunc::instance()->GetPvpFlagColor(chat->pvp_flag));
        txtContents->text = PlayerText(chat->msg, kMostChatLetters);
        txtContents->colour = PublicVar::colorDefaultWhite;
        SetMyChatColor(chat->id_user == WWWServer::instance()->id_user);
    }
    // A negative dt_input stands for a line that shows no time.
    txtTime->object->SetActive(chat->dt_input >= 0);
    UpdateTime();
}

void ScrollViewChat::SetMyChatColor(bool mychat) {
    // The player's own lines stand on the right and others' on the left, with the time opposite
    // the name.
    txtName->align = txtContents->align = mychat ? "right" : "left";
    txtTime->align = mychat ? "left" : "right";
    imgbg->colour =
        mychat ? OverChatPlate(kOwnChatLine, kOwnChatLineAlpha) : OverChatPlate(kOthersChatLine, kOthersChatLineAlpha);
    // Name and time share a row, and change ends.
    if (const Ref<RowLayout> head = txtTime->object->Parent()->Get<RowLayout>()) head->reversed = mychat;
}

void ScrollViewChat::UpdateTime() {
    // A row that has not been given a line yet has no age to show.
    if (nxChat) txtTime->text = nxChat->GetTime();
}
