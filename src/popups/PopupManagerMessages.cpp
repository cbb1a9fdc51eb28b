// Messages and questions.
#include "core/Utills.h"
#include "engine/templates/Templates.h"
#include "market/adverts/ShowAdPopupSelect.h"
#include "popups/BasePopup.h"
#include "popups/BasePopupSelect.h"
#include "popups/BasePopupSelectRes.h"
#include "popups/PopupManager.h"
#include "popups/UrlImagePopup.h"
#include "resources/ResManager.h"

// Puts messages and yes-or-no questions on the screen, using popups that are held in members and
// filled anew for each use. A call obtains its popup, hands it the text and the callbacks, then
// arranges the depth. If the popup can't be had, a callback runs at once so that the caller's flow
// goes on: ok or closed for a message, exit or else no for a question. Questions that go through
// CoOpenBaseSelectPopup differ: they wait while another is open, and neither callback runs if they
// are dropped.
static void Answer(const BasePopupDel& answer) {
    if (answer) answer();
}

void PopupManager::OpenBasePopup(const std::string& text, BasePopupDel ok) {
    OpenBasePopup(Localized("STRKEY#NOTICETITLE"), text, std::move(ok));
}

void PopupManager::OpenBasePopup(const std::string& title, const std::string& text, BasePopupDel ok) {
    // The caller goes on as if the message had been read. ok is still whole here, because it is
    // moved only in the next step.
    if (!Obtain(basePopup, "BasePop")) return Answer(ok);
    basePopup->SetBasePopup(title, text, std::move(ok));
    SetEffectLoadingPopupLastDepth();
    // Raised last, so that nothing the call before it moves among the same siblings can stay in
    // front of the message.
    basePopup->object->SetAsLastSibling();
}

void PopupManager::OpenBaseLargePopup(const std::string& title, const std::string& text, BasePopupDel closed) {
    if (!Obtain(baseLargePopup, "BaseLargePop")) return Answer(closed);
    baseLargePopup->SetBaseLargePopup(title, text, std::move(closed));
    SetEffectLoadingPopupLastDepth();
    baseLargePopup->object->SetAsLastSibling();
}

void PopupManager::OpenBaseSelectPopup(const std::string& text, BasePopupDel ok, BasePopupDel no, EUraniumBuyType type,
                                       int uranium, QuestionCause cause) {
    // The routine outlives this call, so it takes the text by value. A type other than None gives
    // the ok button the tone Spends, None gives it GoesOn.
    StartRoutine(&PopupManager::CoOpenBaseSelectPopup, text, std::move(ok), std::move(no), type, uranium,
                 type == EUraniumBuyType::None ? EButtonTone::GoesOn : EButtonTone::Spends, std::move(cause));
}

void PopupManager::OpenBaseSelectPopup(const std::string& text, BasePopupDel ok, BasePopupDel no, EButtonTone tone,
                                       QuestionCause cause) {
    StartRoutine(&PopupManager::CoOpenBaseSelectPopup, text, std::move(ok), std::move(no), EUraniumBuyType::None, 0,
                 tone, std::move(cause));
}

// Those that wait go on in the order in which they were asked: the first one opens the popup again. Frames go on while
// a question halts a battle. On a screen without popups they are forgotten.
Routine PopupManager::CoOpenBaseSelectPopup(std::string text, BasePopupDel ok, BasePopupDel no, EUraniumBuyType type,
                                            int uranium, EButtonTone tone, QuestionCause cause) {
    while (IsOpenPop(basePopupSelect)) co_await NextFrame{};
    // The cause is asked after the wait, because it may have lapsed meanwhile. In that case no
    // popup is obtained and neither ok nor no runs. An empty cause counts as valid.
    if ((cause && !cause()) || !Obtain(basePopupSelect, "BasePopSelect")) co_return;
    basePopupSelect->SetBasePopup(text, std::move(ok), std::move(no), type, uranium);
    // Assigned even when empty, so that the cause of the question before does not stay with this
    // one.
    basePopupSelect->cause = std::move(cause);
    SetButtonTone(*basePopupSelect->btnOk, tone);
    SetEffectLoadingPopupLastDepth();
    basePopupSelect->object->SetAsLastSibling();
}

// Takes over the popup at once, even if a question is open on it, where the shorter overloads
// would wait. It takes no cause.
void PopupManager::OpenBaseSelectPopup(const std::string& title, const std::string& text, const std::string& okText,
                                       const std::string& noText, BasePopupDel ok, BasePopupDel no, BasePopupDel exit,
                                       EUraniumBuyType type, int uranium, EButtonTone tone) {
    // A question that nobody saw must not count as a yes, so ok is left out.
    if (!Obtain(basePopupSelect, "BasePopSelect")) return Answer(exit ? exit : no);
    basePopupSelect->SetBasePopup(title, text, okText, noText, std::move(ok), std::move(no), std::move(exit), type,
                                  uranium);
    SetButtonTone(*basePopupSelect->btnOk, tone);
    SetEffectLoadingPopupLastDepth();
}

void PopupManager::OpenFinishPopup(EUraniumBuyType type, int uranium, BasePopupDel finish, QuestionCause cause) {
    const std::string price = Format(Localized("STRKEY#BLACKMARKET#URANIUMPACK"), Utills::GetComma1000(uranium));
    // The empty callback means that a refusal runs nothing. Passing the type selects the overload
    // that waits its turn and derives the tone from it.
    OpenBaseSelectPopup(Concat(Localized("STRKEY#USEURANIUMIMMEDIATELY"), "\n", price), std::move(finish), {}, type,
                        uranium, std::move(cause));
}

// Hides the question without running a callback. The next one waiting in CoOpenBaseSelectPopup can
// then take the popup.
void PopupManager::CloseBaseSelectPopup() {
    if (basePopupSelect) basePopupSelect->object->SetActive(false);
}

void PopupManager::OpenBaseSelectResPopup(const std::string& title, const std::string& text, const std::string& okText,
                                          const std::string& noText, int okValue, int noValue, EResType resTypeOk,
                                          EResType resTypeNo, BasePopupDel ok, BasePopupDel no, BasePopupDel exit) {
    if (!Obtain(basePopupSelectRes, "BasePopupSelectRes")) return Answer(exit ? exit : no);
    basePopupSelectRes->SetBasePopupRes(title, text, okText, noText, okValue, noValue, resTypeOk, resTypeNo,
                                        std::move(ok), std::move(no), std::move(exit));
    SetEffectLoadingPopupLastDepth();
}

void PopupManager::OpenUrlSelectPopup(const std::string& url, const std::string& text, BasePopupDel ok,
                                      BasePopupDel no) {
    // Either an address or the end image is enough for the picture popup. With neither, the text
    // is asked as a plain question, which may have to wait.
    if (url.empty() && !ResManager::instance()->GetEndPopImg())
        return OpenBaseSelectPopup(text, std::move(ok), std::move(no));
    if (!Obtain(urlImagePopup, "UrlImagePopup")) return Answer(no);
    urlImagePopup->SetBasePopup(url, text, std::move(ok), std::move(no), EUraniumBuyType::None, 0);
    SetEffectLoadingPopupLastDepth();
}

void PopupManager::OpenShowAdSelectPopup(int id_lut_item, int count, BasePopupDel ok, BasePopupDel no) {
    if (!Obtain(showAdPopupSelect, "ShowAdPopSelect")) return Answer(no);
    showAdPopupSelect->SetShowAdPopup(id_lut_item, count, std::move(ok), std::move(no));
    SetEffectLoadingPopupLastDepth();
    showAdPopupSelect->object->SetAsLastSibling();
}
