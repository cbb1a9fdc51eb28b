// The messages of the chat window. It holds those of all three channels, asks for news of the chosen one whether the
// window is open or shut, and remembers across runs how far the player has read.
#pragma once

#include "engine/widgets/Widgets.h"

class ChatController;
class ScrollViewChat;
struct ChatOutput;
struct NxChat;

class ChatScrollView : public Component {
public:
    static constexpr bool kOnCanvas = true;
    // Followed by the server's region, these are the keys of the read markers in the preferences.
    static constexpr const char *STR_LASTIDXSHOWALLCAHT = "GetLASTIDXSHOWALLCAHT()_",
                                *STR_LASTIDXSHOWSECTORCAHT = "GetLASTIDXSHOWSECTORCAHT()_",
                                *STR_LASTIDXSHOWGUILDCAHT = "GetLASTIDXSHOWGUILDCAHT()_";
    using Lines = List<Shared<NxChat>>;

    Ref<ScrollViewChat> scrollItem;
    Ref<ScrollView> rectScroll;
    Ref<Rect> rectContents;
    Ref<Object> objEmpty;  // says that there is nothing to read
    Ref<ChatController> chatController;
    List<Ref<ScrollViewChat>> listItem;  // cell i shows message i of the channel on screen

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override { StartCheckChatCo(); }
    void OnFixedStep() override;

    // Shows a channel and asks for its news.
    void ResetScrollView(int tap);
    void ReqChat();
    void DoChat(const std::string& msg);
    // Takes a reply into the channel that it was asked for.
    void RefreshChat(int tap, const ChatOutput& output);
    void StartCheckChatCo();
    // What the channels of all players and of the sector hold counts as read.
    void SetUpdateChatIdx();
    // The player has flown to another sector, which has a channel of its own.
    void EnterSectorChat();
    void OnBtnRefreshLang();

    void ListSetting(const Lines& list);
    void ListTimeUpdate(const Lines& list);
    void StartRebuildComment();
    void OnScroll(Vec2) {}  // Older messages are all held already, so nothing is fetched on the way up.
    FIELDS(scrollItem, rectScroll, rectContents, objEmpty, chatController)

    // Nothing calls these at present.
    void StopCheckChatCo() {}  // The poll goes on behind the shut window, for the mark of new messages.

private:
    struct Channel {
        const char* markerKey;
        Lines lines = {};
        int lastIdx = 0;      // of the newest message that is held
        int lastIdxShow = 0;  // the read marker: of the newest that was held while the window was open
        void MarkRead();
        bool HasUnread() const;
    };
    std::array<Channel, 3> channels{
        {{STR_LASTIDXSHOWALLCAHT}, {STR_LASTIDXSHOWSECTORCAHT}, {STR_LASTIDXSHOWGUILDCAHT}}};
    int nowChatTap = 0;
    int heardGuild = 0;         // whose messages the guild's channel holds
    bool bShowLastChat = true;  // the list stays at its end until the player first moves it

    Channel* ChannelOf(int tap);
    std::function<void(ChatOutput&)> Receiver();
    void ScrollToEnd();
    Routine CoCheckChat();
    Routine CoRebuildComment();
};
