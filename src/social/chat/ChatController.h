// The chat window that slides in from the left of the home screen: its three channels, the input line, and the options
// that say which languages are listed. It also shows the server's system messages, one toast after the other.
#pragma once

#include <deque>
#include <limits>

#include "core/Action.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"

class ChatScrollView;
class SubUIChatDisplay;
class UIButton;

class ChatController : public Component {
public:
    static constexpr bool kOnCanvas = true;
    enum ETab { eAllChat, eSectorChat, eGuildChat };

    List<Ref<UIButton>> btnsRadioTap;
    List<Ref<Label>> txtRadioTap;
    Ref<Rect> rectTransform;              // the window; it is hidden while it lies off the screen
    Ref<Button> btnArrow, btnArrowNotch;  // at the side of the screen, and on the window's edge
    Ref<Button> btnSend, btnChatOption, btnChatok;
    Ref<InputField> inputField;
    Ref<ChatScrollView> chatScrollView;
    Ref<CanvasGroup> cgChatView, canvasOption;
    Ref<Image> imgBg, imgBgLine;
    Ref<Object> newMark;  // messages came while the window was shut
    Ref<Rect> rectChatOption;
    List<Ref<SubUIChatDisplay>> arrChatLanguse;
    int curTab = -1;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFixedStep() override;

    // Goes back to the channel of all players, and offers the guild's only to members.
    void InitChat();
    void OfferGuildTab();  // to a member; the channel on screen stays
    void InitLocal();
    // With `bPower` also when the tab is chosen already.
    void OnRadioButton(int tab, bool bPower);

    // Open or opening.
    bool IsChatOpen() const { return bOpen; }
    bool IsChatOptionOpen() const { return bChatopen; }
    // The same for the back key, which goes by where window and options really are.
    bool IsOpenChatObject();
    bool IsOpenChatOptionObject();
    Ref<Object> GetChatObject() const { return rectTransform->object; }
    Ref<Object> GetChatOptionObject() const { return rectChatOption->object; }
    void ForcedOpenClose(bool bopen);
    void OnArrow() { ForcedOpenClose(!bOpen); }
    void ShowAndHideOption(bool open);
    void ChatViewAlpha(float posx);

    void OnOn(SubUIChatDisplay& item) { ListLanguage(item, true); }
    void OnOff(SubUIChatDisplay& item) { ListLanguage(item, false); }

    void OnSend();
    // A line that did not arrive goes back into the input, unless another is being written.
    void TakeBack(const std::string& msg);

    // Asks for new system messages; `action` follows however the request ends.
    void GetSystemMsg(Action action);
    // A system message in the player's language; empty when it lacks a field.
    static std::string SystemText(const std::string& msg);

    FIELDS(btnsRadioTap, txtRadioTap, rectTransform, btnArrow, btnArrowNotch, btnSend, btnChatOption, btnChatok,
           inputField, chatScrollView, cgChatView, canvasOption, imgBg, imgBgLine, newMark, rectChatOption,
           arrChatLanguse)

    // Nothing calls these at present.
    void OnValueChanged(const std::string&) {}  // Typing needs no answer from the window.
    void OnEndEdit(const std::string&) {}       // Only the send button sends.
    void OnSelect(const std::string&) {}        // The input shows its own rim and caret.
    void OnDeselect(const std::string&) {}      // A line that was begun stays in the input.

private:
    bool bOpen = false, bChatopen = false;  // the window, its options
    float lastposx = std::numeric_limits<float>::max();
    int lastSystemidx = 0;
    std::deque<std::string> queueString;
    bool bSystemMsgPlay = false;

    void ShowHideChatpop(bool open);
    void ListLanguage(SubUIChatDisplay& item, bool listed);
    void StartQueueSystemMsg();
    Routine CoSlide(bool open);
    Routine CoSlideOption(bool open);
    Routine CoQueueSystemMsg();
};
