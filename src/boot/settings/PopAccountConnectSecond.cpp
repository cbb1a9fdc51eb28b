/*
 * Puts a question to the player and, in its typed form, keeps btnOk locked until the word has been
 * entered. Both forms of SetBasePopup go through Ask, which sets up texts, field and lock, and
 * then through Answer, which stores the callbacks and opens the popup.
 */
#include "boot/settings/PopAccountConnectSecond.h"

#include "core/Utills.h"
#include "engine/widgets/Input.h"

template struct Registered<PopAccountConnectSecond>;

static constexpr const char* kWord = "confirm";  // in every language

void PopAccountConnectSecond::SetBasePopup(int type, BasePopupDel ok, BasePopupDel no, BasePopupDel exit) {
    const bool typed = type == 1;
    Ask("STRKEY#BLACKBOXTITLE145", typed ? "STRKEY#CONNECTSOCIAL2" : "STRKEY#CONNECTSOCIAL3", typed);
    Answer(std::move(ok), std::move(no), std::move(exit));
}

void PopAccountConnectSecond::SetBasePopup(const std::string& title, const std::string& msg, BasePopupDel ok,
                                           BasePopupDel no, BasePopupDel exit) {
    Ask(title, msg, true);
    Answer(std::move(ok), std::move(no), std::move(exit));
}

void PopAccountConnectSecond::Ask(const std::string& title, const std::string& question, bool typed) {
    titleText->text = title;
    questionText->text = question;
    inputText->onChange = [this](const std::string& word) { CompliteInputPwd(word); };
    inputText->Set("", false);
    inputText->object->SetActive(typed);
    // Comes after the field is cleared, so the lock is right even if clearing it ran onChange. The
    // plain form has no field and starts unlocked.
    btnOk->interactable = !typed;
}

// Closing the window says no, and the back key leaves without an answer where that makes a difference.
void PopAccountConnectSecond::Answer(BasePopupDel ok, BasePopupDel no, BasePopupDel exit) {
    delOk = std::move(ok);
    delNo = std::move(no);
    // Falls back on delNo, which must therefore be assigned first.
    delExit = exit ? std::move(exit) : delNo;
    Utills::AddButtonEvent(btnOk, [this] { ClickOk(); });
    Utills::AddButtonEvent(btnNo, [this] { ClickNo(); });
    Utills::AddButtonEvent(btnExit, [this] { ClickNo(); });
    Show();
}

// The match is exact: "Confirm" or a trailing space keeps the button locked, and editing the
// finished word locks it again.
void PopAccountConnectSecond::CompliteInputPwd(const std::string& word) { btnOk->interactable = word == kWord; }

void PopAccountConnectSecond::OnFrame() {
    // The return key obeys the same lock as the button.
    if (btnOk->interactable && Input::KeyPressed("Return")) ClickOk();
}
