/*
 * Shows either a comment or the field for writing one, and sends what is typed without waiting for
 * the server. SetVisibleComment stores the battle log that OnSendMsg reads, so it has to come
 * before a send. OnSendMsg writes the text into that shared log and into the labels at once; its
 * refusal handler holds the same log and takes the text back.
 */
#include "battle/screens/UIComment.h"

#include "core/ReturnKey.h"
#include "core/TimeTexts.h"
#include "core/Utills.h"
#include "game/GameManager.h"
#include "missions/logbook/UILogBook.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/SocialReplies.h"

template struct Registered<UIComment>;

// Returns a reference, so that both the send and its refusal can write to the slot. An order of 1
// means the first player, and whatever else the second.
static Text& OwnComment(BattleLog& log) { return log.my_order == 1 ? log.user_1_comment : log.user_2_comment; }

void UIComment::InitLocal() { inputTxt->placeholder->text = Localized("STRKEY#WRITEACOMMENT"); }

void UIComment::OnEnable() {
    Utills::AddButtonEvent(btnSend, [this] { OnSendMsg(); });
    ClickOnReturn(inputTxt, btnSend);
}

void UIComment::SetVisibleComment(bool value, Shared<BattleLog> log) {
    objComment->SetActive(value);
    objInput->SetActive(!value);
    battleLog = std::move(log);
}

void UIComment::SetBattleLog(const std::string& imgPath, const std::string& name, const std::string& txt) {
    InitLocal();
    imgPic->sprite = ResManager::instance()->GetSprite(imgPath);
    username->text = Label::Escape(name);
    comment->text = Label::Escape(txt);
}

void UIComment::OnSendMsg() {
    std::string text = inputTxt->text;
    ResManager::instance()->GetCheckFuckChat(text);
    if (text.empty()) return PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#LOGBOOKCOMENTEMPTY"), false);

    // The handler needs a log of its own: battleLog may point to another entry when the refusal
    // comes.
    const Shared<BattleLog> log = battleLog;
    const Ref<GameManager> game = GameManager::instance();
    const Refused takeBack = [box = Ref<UIComment>(this), game, log, text](const DefaultMsg&) {
        // The log is cleared even if the box has gone or shows another entry by now. Only the
        // widgets are then left alone.
        OwnComment(*log).clear();
        if (!box || box->battleLog != log) return;
        box->inputTxt->Set(text);
        box->SetVisibleComment(false, log);
        game->uiLogBook->StartRebuildComment();
    };
    WWWServer::instance()->DoBattleComment(log->id_pvp_result, text,
                                           IfAlive(game.Get(), &GameManager::ReceivedDoBattleComment), takeBack);

    OwnComment(*log) = text;
    (log->my_order == 1 ? log->dt_user_1_com : log->dt_user_2_com) = 0;
    username->text = Label::Escape(log->my_order == 1 ? log->user_1_name : log->user_2_name);
    comment->text = Label::Escape(text);
    txtDate->text = TimeAgoText(0);
    txtDate->object->SetActive(true);
    game->uiLogBook->StartRebuildComment();
    inputTxt->Set("");
    SetVisibleComment(true, log);
}
