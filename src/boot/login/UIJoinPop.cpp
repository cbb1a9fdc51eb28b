/*
 * Takes a name from the player, checks it on the device and asks the server for it. InitJoinPop
 * wires the widgets; a tap on btnOk puts the text through FaultOf, and a name without a fault goes
 * out with DoNicknameChange. The reply arrives in NicknameChangeComplete, which hands the name to
 * the callback and destroys the popup.
 */
#include "boot/login/UIJoinPop.h"

#include "core/IfAlive.h"
#include "core/ReturnKey.h"
#include "core/Utills.h"
#include "engine/basics/Format.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/PlainText.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<UIJoinPop>;

namespace {

constexpr int kShortestName = 2, kLongestName = 16;

std::string Rules() { return Format(Localized("STRKEY#CANTSPICALCHAR"), kLongestName); }

// As the server counts: in units of UTF-16, of which the rarer signs take two.
int LengthOf(const std::string& name) {
    int length = 0;
    for (const char byte : name) {
        const auto bits = static_cast<unsigned char>(byte);
        // Bytes of the form 10xxxxxx continue a character and add nothing. A lead byte from 0xf0
        // up starts a four-byte character, a surrogate pair in UTF-16: "é" adds 1, U+1F600 adds 2.
        if ((bits & 0xc0) != 0x80) length += bits >= 0xf0 ? 2 : 1;
    }
    return length;
}

const char* FaultOf(std::string name) {
    if (IsBlank(name)) return "STRKEY#ERR#NICKNAME#EMPTY";
    const int length = LengthOf(name);
    if (length < kShortestName || length > kLongestName) return "STRKEY#ERR#LIMITCOUNTNAME";
    const bool isKey = name.find('#') != std::string::npos;  // the game would never show it as a name
    return isKey || ResManager::instance()->GetCheckFuckCharactor(name) ? "STRKEY#ERR#CONTAINSWORDSCANTENTER" : nullptr;
}

}  // namespace

void UIJoinPop::InitJoinPop(UIJoinPopDel named) {
    del = std::move(named);
    Utills::AddButtonEvent(btnOk, [this] { OnOkNickName(); });
    ClickOnReturn(inputNickName, btnOk);
    Utills::AddButtonEvent(btnExit, [this] { Hide(); });
    inputNickName->validate = [this](const std::string&, int place, char32_t letter) {
        return ValidateInput(place, letter);
    };
    txtReqSubName->text = Rules();
    Show();
}

char32_t UIJoinPop::ValidateInput(int place, char32_t letter) {
    if (place >= kLongestName) {
        const std::string rules = Rules();
        // Shows what follows the first line break; without one, npos + 1 wraps to 0 and the whole
        // text is shown. The letter passes all the same, so it is FaultOf that enforces the
        // length.
        PopupManager::instance()->OpenNoticePopup(rules.substr(rules.find('\n') + 1), false, {}, true);
    }
    return letter;
}

void UIJoinPop::OnOkNickName() {
    if (const char* fault = FaultOf(inputNickName->text))
        return PopupManager::instance()->OpenBasePopup(Localized(fault));
    tempUsername = inputNickName->text;
    WWWServer::instance()->DoNicknameChange(tempUsername, IfAlive(this, &UIJoinPop::NicknameChangeComplete));
}

void UIJoinPop::NicknameChangeComplete(const BaseOutput& reply) {
    // Any other result leaves the popup open for another try.
    if (reply.rst != 1) return;
    if (const UIJoinPopDel named = del) named(tempUsername);
    object->Destroy();
}
