/*
 * Holds the lines of three channels, fetches newer ones and fills the rows with the channel that
 * nowChatTap names. Opening, polling and sending each pass the channel's lastIdx to the server,
 * and the reply comes through Receiver to RefreshChat, which appends, lists and sets the mark of
 * new messages. Two numbers drive this: lastIdx says what is held, while lastIdxShow says what was
 * read and is kept in the preferences. Language choices filter only what is shown, not what is
 * held.
 */
#include "social/chat/ChatScrollView.h"

#include "core/CellPool.h"
#include "core/IfAlive.h"
#include "core/player/PublicFunc.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Layout.h"
#include "game/GameManager.h"
#include "market/BlackMarketScrollViewEvent.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SocialReplies.h"
#include "social/chat/ChatController.h"
#include "social/chat/ScrollViewChat.h"
#include "social/guild/GuildManager.h"

template struct Registered<ChatScrollView>;

namespace {

constexpr float kChatPollSeconds = 10, kChatSettleSeconds = 0.1f;
constexpr int kAllChatSector = 0, kGuildChatSector = 100;  // The server knows a channel by the number of a sector.

// Until the player's data is there, the sector's channel falls back to 0, the channel of all
// players.
int ChatSectorOf(int tap) {
    if (tap != ChatController::eSectorChat) return tap == ChatController::eAllChat ? kAllChatSector : kGuildChatSector;
    const Shared<NxBasic>& player = WWWServer::instance()->nx_basic;
    return player ? player->id_sector : kAllChatSector;
}

// What the game says when the player enters a channel; empty when it has been said. The channels of all players and of
// the guild share one greeting for the whole run.
std::string ChatGreeting(int tap, bool firstMessages) {
    if (tap == ChatController::eSectorChat) {
        // Said once per sector: EnterSectorChat resets the channel, so its next messages are first
        // ones again.
        if (!firstMessages) return {};
        return Format(Localized("STRKEY#CHATENTERSECTOR"), ResManager::instance()->GetSectorName(ChatSectorOf(tap)));
    }
    if (!PublicFunc::instance()->LoginGameAndChatStart()) return {};
    return tap == ChatController::eAllChat ? Format(Localized("STRKEY#CHATENTERCHANNEL"), 1)
                                           : Localized("STRKEY#CHATENTERGUILD");
}

bool IsChatListed(const NxChat& line) {
    // A system line without a usable text is hidden. Other lines that are not a player's ignore
    // the language choice, which applies to players' lines alone.
    if (line.is_system == ScrollViewChat::eSystem) return !ChatController::SystemText(line.msg).empty();
    return line.is_system > ScrollViewChat::ePlayer || PublicFunc::instance()->GetlangDisplay(line.language_code);
}

}  // namespace

void ChatScrollView::Channel::MarkRead() {
    // The marker only moves forward, and an unchanged one costs no write to the preferences.
    if (lastIdxShow >= lastIdx) return;
    lastIdxShow = lastIdx;
    Preferences::SetInt(markerKey + PublicFunc::instance()->GetUserServer(), lastIdxShow);
    Preferences::Save();
}

bool ChatScrollView::Channel::HasUnread() const {
    return std::ranges::any_of(lines, [this](const Shared<NxChat>& line) {
        // Greetings, system lines and lines in languages that are switched off raise no mark,
        // since the player would find nothing new to read.
        return line->id_chat > lastIdxShow && line->is_system == ScrollViewChat::ePlayer && IsChatListed(*line);
    });
}

void ChatScrollView::OnCreate() {
    listItem = rectContents->object->GetAllInChildren<ScrollViewChat>(Hidden::Include);
    rectScroll->onScroll = [this](Vec2 position) { OnScroll(position); };
    rectScroll->onBeginDrag = [this](const Pointer&) { bShowLastChat = false; };
    rectScroll->object->Get<BlackMarketScrollViewEvent>()->SetDragCallBack(
        {}, {}, [this](const Pointer&) { bShowLastChat = false; });  // The wheel moves the list as a finger does.
}

void ChatScrollView::OnStart() {
    for (Channel& channel : channels)
        channel.lastIdxShow = Preferences::GetInt(channel.markerKey + PublicFunc::instance()->GetUserServer());
}

void ChatScrollView::OnFixedStep() {
    if (bShowLastChat && rectScroll->Shown()) ScrollToEnd();
}

void ChatScrollView::ScrollToEnd() {
    // A finger on the list has precedence; otherwise its momentum is stopped first, or it would
    // carry the list away from the end again.
    if (rectScroll->Dragging()) return;
    rectScroll->StopMovement();
    rectScroll->SetPosition({0, 0});
}

ChatScrollView::Channel* ChatScrollView::ChannelOf(int tap) {
    // Null for a number outside 0 to 2, so callers have to check.
    return tap >= 0 && tap < std::ssize(channels) ? &channels[static_cast<size_t>(tap)] : nullptr;
}

// Several places start the poll; restarting keeps it to one and counts the ten seconds anew.
void ChatScrollView::StartCheckChatCo() { RestartRoutine(&ChatScrollView::CoCheckChat); }

Routine ChatScrollView::CoCheckChat() {
    for (;;) {
        // The wait comes first because ResetScrollView sends a request of its own on opening.
        co_await Seconds{kChatPollSeconds};
        ReqChat();
    }
}

void ChatScrollView::ResetScrollView(int tap) {
    nowChatTap = tap;
    // The exchange notes the new guild and compares the old one in a single step. After a change
    // from guild 7 to 9 the held lines are dropped, and lastIdx 0 asks for the new guild's from
    // the start.
    if (const int guild = GuildManager::instance()->id_guild; std::exchange(heardGuild, guild) != guild) {
        channels[ChatController::eGuildChat].lines.clear();
        channels[ChatController::eGuildChat].lastIdx = 0;
    }
    // Shows what is already held at once, without waiting for the reply.
    OnBtnRefreshLang();
    ReqChat();
    ScrollToEnd();
    StartRebuildComment();
}

// For a request to the channel on screen. The player may look at another by the time of the reply, or have left the
// sector.
std::function<void(ChatOutput&)> ChatScrollView::Receiver() {
    // Both values are taken when asking and compared when answered: a reply asked for in sector 12
    // is dropped once the player is in 13, while one for all players passes with 0 on both sides.
    return IfAlive(this, [this, tap = nowChatTap, sector = ChatSectorOf(nowChatTap)](ChatOutput& output) {
        if (sector == ChatSectorOf(tap)) RefreshChat(tap, output);
    });
}

void ChatScrollView::ReqChat() {
    if (const Channel* channel = ChannelOf(nowChatTap))
        WWWServer::instance()->ReqChat(ChatSectorOf(nowChatTap), channel->lastIdx, GuildManager::instance()->id_guild,
                                       Receiver());
}

void ChatScrollView::DoChat(const std::string& msg) {
    const Channel* channel = ChannelOf(nowChatTap);
    if (!channel) return;
    const auto lost = IfAlive(this, [this, msg](const DefaultMsg&) { chatController->TakeBack(msg); });
    // A refusal reads as a reply without messages; any other brings at least the one that was sent. It names no reason,
    // so the question whether the session still counts leads to a new login if that was it.
    const auto sent = [lost, receive = Receiver()](ChatOutput& output) {
        // The sent line is not added locally; it appears by way of the reply, on the same path as
        // polled messages.
        if (!output.arr_chat.empty()) return receive(output);
        lost(DefaultMsg{});
        WWWServer::instance()->DoSesCheck({});
    };
    const Shared<NxHomeData>& home = GameManager::instance()->home;
    WWWServer::instance()->DoChat(ChatSectorOf(nowChatTap), channel->lastIdx, msg, home ? home->pvp_flag : 0,
                                  GuildManager::instance()->id_guild, sent, lost);
}

void ChatScrollView::RefreshChat(int tap, const ChatOutput& output) {
    Channel* channel = ChannelOf(tap);
    if (!channel) return StartRebuildComment();
    const bool onScreen = tap == nowChatTap;
    // Nothing newer came, so the rows stay as they are and only their ages move on.
    if (channel->lastIdx >= output.id_chat_last) {
        if (onScreen) ListTimeUpdate(channel->lines);
        return;
    }
    // The old number is kept for the filter below. If two requests left at 40 and the first
    // brought 41 to 43, held is 43 for the second, and of its 41 to 45 only 44 and 45 are added.
    const int held = std::exchange(channel->lastIdx, output.id_chat_last);
    // Two requests that were on their way together bring some messages twice.
    for (const Shared<NxChat>& line : output.arr_chat)
        if (line->id_chat > held) channel->lines.push_back(line);
    if (const std::string greeting = ChatGreeting(tap, held == 0); !greeting.empty()) {
        // The greeting goes in as the sender's name with an empty message, so its row shows the
        // name line only.
        channel->lines.push_back(Make<NxChat>(0, ScrollViewChat::eEntry, 0, greeting, "", -1, 0));
        if (channel->lastIdxShow == 0) channel->MarkRead();  // What was said before her first visit is no news.
    }
    // Another channel keeps its new lines unread and unlisted until its tab is chosen.
    if (!onScreen) return;
    ListSetting(channel->lines);
    // Marking has to come before the question for unread lines, or an open window would light the
    // mark for what is on screen.
    if (chatController->IsChatOpen()) channel->MarkRead();
    chatController->newMark->SetActive(channel->HasUnread());
    StartRebuildComment();
}

// The guild's channel is not touched here; RefreshChat marks it when its news arrives on screen in
// an open window.
void ChatScrollView::SetUpdateChatIdx() {
    channels[ChatController::eSectorChat].MarkRead();
    channels[ChatController::eAllChat].MarkRead();
}

void ChatScrollView::EnterSectorChat() {
    // A fresh channel also starts with a read marker of 0, so the first reply counts as a first
    // visit: it brings the greeting and is marked read.
    channels[ChatController::eSectorChat] = {STR_LASTIDXSHOWSECTORCAHT};
    if (nowChatTap != ChatController::eSectorChat) return;
    ListSetting({});
    ReqChat();
}

void ChatScrollView::OnBtnRefreshLang() {
    if (const Channel* channel = ChannelOf(nowChatTap)) ListSetting(channel->lines);
}

void ChatScrollView::ListSetting(const Lines& list) {
    bool any = false;
    FillCellPool(listItem, scrollItem, rectContents, list, [&any](ScrollViewChat& row, const auto& line) {
        const bool listed = IsChatListed(*line);
        // A hidden line still takes up a row, which keeps row i on line i as ListTimeUpdate needs
        // it.
        row.object->SetActive(listed);
        any |= listed;
        // Only a line without a time gets one; otherwise each refill would make old messages young
        // again.
        if (line->timeGetChat == 0) line->GetTimeSet();
        row.SetChat(line);
    });
    // Goes by what is listed, so a channel with lines in switched-off languages alone also says
    // that it is empty.
    objEmpty->SetActive(!any);
}

void ChatScrollView::ListTimeUpdate(const Lines& list) {
    // The smaller count is the bound, as there may be more rows than lines.
    for (size_t i = 0; i < std::min(list.size(), listItem.size()); ++i) listItem[i]->UpdateTime();
}

void ChatScrollView::StartRebuildComment() {
    Layout::Rebuild(rectContents->object);
    // Scrolls a second time after a short wait, once the rebuilt rows have had time to settle.
    StartRoutine(&ChatScrollView::CoRebuildComment);
}

Routine ChatScrollView::CoRebuildComment() {
    co_await Seconds{kChatSettleSeconds};
    ScrollToEnd();
}
