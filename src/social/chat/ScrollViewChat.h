// A line of the chat or of the guild's feed: who wrote what, and when.
#pragma once

#include "engine/widgets/Widgets.h"

struct NxChat;
struct NxGuildUserInfo;

class ScrollViewChat : public Component {
public:
    static constexpr bool kOnCanvas = true;
    // What `is_system` says about a message. A line of entry is made by the game and has its words in the name.
    enum EKind { ePlayer, eSystem, eEntry };

    Ref<Label> txtTime, txtName, txtContents;
    Ref<Image> imgbg;
    Shared<NxChat> nxChat;

    void SetChat(const Shared<NxChat>& chat);
    void SetChat(const NxGuildUserInfo& entry);  // of the feed
    void SetMyChatColor(bool mychat);
    void UpdateTime();
    FIELDS(txtTime, txtName, txtContents, imgbg)
};
