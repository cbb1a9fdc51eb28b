// The chat window at the side of the home screen, and its options.
#pragma once

#include "engine/widgets/Widgets.h"

class ChatController : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Button> btnArrow, btnArrowNotch;
    OptionalRef<Object> objChat, objOption;

    Ref<Object> GetChatObject() const { return objChat; }
    Ref<Object> GetChatOptionObject() const { return objOption; }
    bool IsOpenChatObject() const;
    bool IsOpenChatOptionObject() const;
    void ForcedOpenClose(bool open);
    void InitChat() {}
    void ShowAndHideOption(bool open);
    // Asks for messages of the game's operators; `asked` follows any answer.
    void GetSystemMsg(std::function<void()> asked);
    void OnArrow() { ForcedOpenClose(!IsOpenChatObject()); }
    FIELDS(btnArrow, btnArrowNotch, objChat, objOption)
    OPERATIONS(OnArrow)

private:
    int id_system_msg = 0;  // the last one seen
};
