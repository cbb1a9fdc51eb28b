/*
 * Slides the chat window and its language options in and out, switches channels, sends lines and
 * plays system messages. The flags bOpen and bChatopen hold the wanted state, routines move the
 * two rects towards it, and OnFixedStep derives transparency and visibility from where the window
 * really lies. Fetching, listing and sending go through chatScrollView, which calls TakeBack when
 * a line is lost. System messages travel from GetSystemMsg over queueString to CoQueueSystemMsg.
 */
#include "social/chat/ChatController.h"

#include "core/IfAlive.h"
#include "core/ReturnKey.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/basics/Split.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Languages.h"
#include "shared/PlainText.h"
#include "shared/replies/SocialReplies.h"
#include "social/PlayerText.h"
#include "social/chat/ChatScrollView.h"
#include "social/chat/SubUIChatDisplay.h"
#include "social/guild/GuildManager.h"

template struct Registered<ChatController>;

namespace {

// The window lies at x 0 while it is shut, its options lie there while they are open.
constexpr float kChatOpenX = 510, kChatOptionsShutX = -500;
// Lerp only ever nears its goal, so past these positions the slide jumps the rest of the way.
constexpr float kChatSnapsOpenX = 504, kChatSnapsShutX = 2;
constexpr float kChatCountsOpenX = 500, kChatCountsShutX = 3, kChatDropsOptionsX = 10;
constexpr float kChatOptionsCountOpenX = -3, kChatOptionsCountShutX = -490;
constexpr float kChatSlidePerSecond = 5;  // As a share of the way that is left.
constexpr float kChatOptionsSlidePerStep = 30;
constexpr float kChatAlphaPerUnit = 0.01f, kChatAtRest = 0.01f;
constexpr float kSecondsPerSystemMessage = 2.5f;

}  // namespace

void ChatController::OnCreate() {
    InitChat();
    newMark->SetActive(false);
    for (const Ref<Button>& button : {btnChatOption, btnChatok})
        Utills::AddButtonEvent(button, [this] { ShowAndHideOption(!bChatopen); });
    // This row serves the first language itself and is the pattern for the others, so the list
    // must already hold one row here.
    const Ref<SubUIChatDisplay> first = arrChatLanguse[0];
    for (int place = 0; const Language* language : Language::By(&Language::inChat)) {
        if (place > 0) arrChatLanguse.push_back(Instantiate(first, first->object->Parent()));
        const Ref<SubUIChatDisplay> row = arrChatLanguse[place++];
        row->SetInfo(
            language->number, [this, row] { OnOn(*row); }, [this, row] { OnOff(*row); });
    }
}

// Whatever was cut short by hiding goes on.
void ChatController::OnEnable() {
    if (bOpen) chatScrollView->StartCheckChatCo();
    // Both slides set out from the present position; one that has arrived already ends at once.
    StartRoutine(&ChatController::CoSlide, bOpen);
    StartRoutine(&ChatController::CoSlideOption, bChatopen);
    StartQueueSystemMsg();
}

// Hiding cuts the queue's routine short before it can clear its flag. Were the flag left set,
// StartQueueSystemMsg would take the routine for running and show nothing more.
void ChatController::OnDisable() { bSystemMsgPlay = false; }

void ChatController::InitChat() {
    for (const Ref<Button>& arrow : {btnArrow, btnArrowNotch}) Utills::AddButtonEvent(arrow, [this] { OnArrow(); });
    Utills::AddButtonEvent(btnSend, [this] { OnSend(); });
    ClickOnReturn(inputField, btnSend, true);
    TabRow::Bind(btnsRadioTap, [this](int tab) { OnRadioButton(tab, false); });
    // Forced, because a later call may find this tab chosen already and must still refresh it.
    OnRadioButton(eAllChat, true);
    OfferGuildTab();
}

void ChatController::OfferGuildTab() {
    const bool member = GuildManager::instance()->IsHaveGuild();
    btnsRadioTap[eGuildChat]->object->SetActive(member);
    // Whoever is no longer a member must not stay on a channel whose tab has just vanished.
    if (!member && curTab == eGuildChat) OnRadioButton(eAllChat, false);
}

void ChatController::InitLocal() {
    for (const Ref<SubUIChatDisplay>& row : arrChatLanguse) row->SetLocal();
}

void ChatController::OnRadioButton(int tab, bool bPower) {
    if (!bPower && tab == curTab) return;
    TabRow::Choose(btnsRadioTap, txtRadioTap, tab);
    curTab = tab;
    // While the window is shut the tab is only noted; ShowHideChatpop lists curTab on opening.
    if (bOpen) chatScrollView->ResetScrollView(tab);
}

bool ChatController::IsOpenChatObject() {
    // The limit depends on the last answer. Halfway, at x 250, an opening window (bOpen set) is
    // past 3 and counts as open, while a closing one is short of 500 and counts as shut. The
    // answer is written back to bOpen, so asking can change the state.
    bOpen = rectTransform->at.x > (bOpen ? kChatCountsShutX : kChatCountsOpenX);
    return bOpen;
}

bool ChatController::IsOpenChatOptionObject() {
    const float x = rectChatOption->at.x;
    // Works as for the window: at x -200 options that are opening count as open (-200 >= -490),
    // and closing ones as shut (-200 is not above -3).
    bChatopen = bChatopen ? x >= kChatOptionsCountShutX : x > kChatOptionsCountOpenX;
    return bChatopen;
}

void ChatController::ForcedOpenClose(bool bopen) {
    // Set before the slide starts, since the tab switch in OfferGuildTab and the chat replies go
    // by bOpen.
    bOpen = bopen;
    ShowHideChatpop(bopen);
}

void ChatController::ShowHideChatpop(bool open) {
    if (!open) ShowAndHideOption(false);
    // Restarted rather than started, so that an opposite slide still under way does not pull at
    // the same rect.
    RestartRoutine(&ChatController::CoSlide, open);
    if (!open) return inputField->Leave();
    newMark->SetActive(false);
    OfferGuildTab();  // She may have joined or left since the home screen was last refreshed.
    if (Shown()) GameManager::instance()->m_uistackSide.push_back(GetChatObject());
    chatScrollView->ResetScrollView(curTab);
    chatScrollView->StartCheckChatCo();
    chatScrollView->SetUpdateChatIdx();
}

Routine ChatController::CoSlide(bool open) {
    const float goal = open ? kChatOpenX : 0;
    for (;;) {
        // Each step covers the same share of the way that is left, so the window starts fast and
        // ends gently. If a step lasted 0.02 s, the share would be a tenth: from 0 to 51, then to
        // 96.9.
        const float x = Lerp(rectTransform->at.x, goal, FixedStep::kLength * kChatSlidePerSecond);
        const bool arrived = open ? x > kChatSnapsOpenX : x < kChatSnapsShutX;
        rectTransform->at.x = arrived ? goal : x;
        if (arrived) co_return;
        co_await FixedStep{};
    }
}

void ChatController::OnFixedStep() {
    const float x = rectTransform->at.x;
    // lastposx begins at the largest float, so the first step passes this test and applies the
    // starting position.
    if (std::abs(x - lastposx) <= kChatAtRest) return;
    ChatViewAlpha(x);
    lastposx = x;
    // Open options stick to the moving window: at x 510 they lie at 0, at 200 they lie at -310,
    // and they go no further left than -500.
    if (bChatopen) rectChatOption->at.x = std::max(kChatOptionsShutX, x - kChatOpenX);
    if (x < kChatDropsOptionsX) bChatopen = false;
}

void ChatController::ChatViewAlpha(float posx) {
    // Fully opaque from x 100 on, half at 50. The object is switched off only at exactly 0, which
    // is why CoSlide has to end on its goal and not merely near it.
    const float alpha = Clamp01(std::abs(posx) * kChatAlphaPerUnit);
    cgChatView->alpha = canvasOption->alpha = imgBg->colour.a = imgBgLine->colour.a = alpha;
    rectTransform->object->SetActive(alpha > 0);
}

void ChatController::ShowAndHideOption(bool open) {
    bChatopen = open;
    if (open) {
        GameManager::instance()->m_uistackSide.push_back(GetChatOptionObject());
        // Switched on before the slide so that it can be seen; CoSlideOption switches it off only
        // after the way out.
        rectChatOption->object->SetActive(true);
    }
    RestartRoutine(&ChatController::CoSlideOption, open);
}

Routine ChatController::CoSlideOption(bool open) {
    const float goal = open ? 0 : kChatOptionsShutX;
    while (std::abs(rectChatOption->at.x - goal) > kChatAtRest) {
        // A steady pace here, unlike the window's: the 500 units take 17 steps, the last one being
        // 20 long.
        rectChatOption->at.x = MoveTowards(rectChatOption->at.x, goal, kChatOptionsSlidePerStep);
        co_await FixedStep{};
    }
    rectChatOption->object->SetActive(open);
}

void ChatController::ListLanguage(SubUIChatDisplay& item, bool listed) {
    item.ShowListed(listed);
    // The choice must be stored before the refresh, because the list asks for it again line by
    // line.
    PublicFunc::instance()->SetLangDisplay(item.lancode, listed);
    chatScrollView->OnBtnRefreshLang();
}

void ChatController::OnSend() {
    std::string msg = inputField->text;
    if (IsBlank(msg)) return;
    ResManager::instance()->GetCheckFuckChat(msg);
    chatScrollView->DoChat(msg);
    // Emptied without waiting for the reply; if the line is lost, DoChat hands it back through
    // TakeBack.
    inputField->Set("");
}

void ChatController::TakeBack(const std::string& msg) {
    if (inputField->text.empty()) inputField->Set(msg);
}

void ChatController::GetSystemMsg(Action action) {
    const auto received = [this, action](SystemMsgOutput& reply) {
        action();
        // Two requests may be under way with the same number. If both bring messages up to 8, the
        // second finds lastSystemidx at 8 and is dropped, so nothing is queued twice.
        if (reply.id_system_msg_last <= lastSystemidx) return;
        lastSystemidx = reply.id_system_msg_last;
        queueString.insert(queueString.end(), reply.arr_msg.begin(), reply.arr_msg.end());
        StartQueueSystemMsg();
    };
    WWWServer::instance()->ReqSystemMsg(lastSystemidx, IfAlive(this, received),
                                        [action](const DefaultMsg&) { action(); });
}

std::string ChatController::SystemText(const std::string& msg) {
    constexpr const char* kFind = "STRKEY#SYSMSG01";  // Followed by who found something, and the key of its name.
    const std::vector<std::string> fields = Split(msg, '@');
    if (fields.front() != kFind) return PublicFunc::instance()->GetLocalizingChat(msg);
    // An empty text is a signal to the callers: the queue skips the message and the chat list
    // hides it.
    if (fields.size() < 3 || fields.back().empty()) return {};
    // The last field is the find, also when the finder has an "@" in the name.
    const size_t nameBegins = fields.front().size() + 1;
    // For "STRKEY#SYSMSG01@a@b@KEY" the name begins at 16 and the last "@" stands at 19, which
    // gives "a@b".
    const std::string finder = msg.substr(nameBegins, msg.rfind('@') - nameBegins);
    return Format(Localized(kFind), PlayerText(finder),
                  Concat("<color=#FA8800FF>", Localized(fields.back()), "</color>"));
}

void ChatController::StartQueueSystemMsg() {
    // One routine at a time, or toasts would overlap; what arrives meanwhile is picked up by the
    // running loop.
    if (!bSystemMsgPlay) StartRoutine(&ChatController::CoQueueSystemMsg);
}

Routine ChatController::CoQueueSystemMsg() {
    bSystemMsgPlay = true;
    while (!queueString.empty()) {
        const std::string text = SystemText(queueString.front());
        // Taken out before the wait, so that a message on show when the window is hidden is not
        // repeated afterwards.
        queueString.pop_front();
        if (text.empty()) continue;
        PopupManager::instance()->OpenSystemMsgPopup(text);
        co_await Seconds{kSecondsPerSystemMessage};
    }
    bSystemMsgPlay = false;
}
