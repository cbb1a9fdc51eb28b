/*
 * Switches the chat window and its options, putting each on the game's side stack when it opens,
 * and asks the server for system messages to show as popups.
 */
#include "social/ChatController.h"

#include "core/IfAlive.h"
#include "engine/objects/Object.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/replies/SocialReplies.h"

template struct Registered<ChatController>;

bool ChatController::IsOpenChatObject() const { return objChat && objChat->Active(); }

bool ChatController::IsOpenChatOptionObject() const { return objOption && objOption->Active(); }

void ChatController::ForcedOpenClose(bool open) {
    if (!objChat) return;
    objChat->SetActive(open);
    if (open) GameManager::instance()->m_uistackSide.push_back(objChat);
}

void ChatController::ShowAndHideOption(bool open) {
    if (!objOption) return;
    objOption->SetActive(open);
    if (open) GameManager::instance()->m_uistackSide.push_back(objOption);
}

void ChatController::GetSystemMsg(std::function<void()> asked) {
    const auto show = [this](SystemMsgOutput& reply) {
        // Kept for the next request, which sends it along.
        id_system_msg = reply.id_system_msg_last;
        for (const Text& message : reply.arr_msg) PopupManager::instance()->OpenSystemMsgPopup(message);
    };
    // Only `show` touches this controller, so only it is wrapped; `asked` runs outside the wrapper
    // and must hold a function, as calling an empty std::function throws.
    const auto then = [asked, show = IfAlive(this, show)](SystemMsgOutput& reply) {
        show(reply);
        asked();
    };
    WWWServer::instance()->ReqSystemMsg(id_system_msg, then);
}
