/*
 * Turns the three buttons of a question into the answers handed to Ask. A click passes the
 * matching answer to HideAfter, and the first answer also reports the uranium it spends. Ask
 * leaves uraniumType and uraniumNum as they are, so they must be set for each question, or the
 * values of the last one are reported.
 */
#include "popups/QuestionPopup.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/storage/Json.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"

// By what the uranium is spent on.
static constexpr const char* kSpendingEvents[] = {
    "",
    "U_USE_PARTS_BUILD",
    "U_USE_PARTS_UPGRADE",
    "U_USE_PARTS_REPAIR",
    "U_USE_BP_PICK",
    "U_USE_BP_BUY",
    "U_USE_FOOD_BUY",
    "U_USE_IRON_BUY",
    "U_USE_RESPOP",
    "U_USE_EQUIPFINISH",
};

void QuestionPopup::Ask(const std::string& question, BasePopupDel ok, BasePopupDel no, BasePopupDel exit) {
    Show();
    delOk = std::move(ok);
    delNo = std::move(no);
    delExit = std::move(exit);
    questionText->text = question;
    Utills::AddButtonEvent(btnOk, [this] { ClickOk(); });
    Utills::AddButtonEvent(btnNo, [this] { ClickNo(); });
    Utills::AddButtonEvent(btnExit, [this] { ClickExit(); });
}

void QuestionPopup::SetUsualTexts() {
    titleText->text = Localized("STRKEY#NOTICETITLE");
    okText->text = Localized("STRKEY#ONEPNPOP#DEFAULT#OK");
    noText->text = Localized("STRKEY#ONEPNPOP#DEFAULT#NO");
}

// What it reports is what was asked: the answer may have filled the popup anew.
void QuestionPopup::ClickOk() {
    // The closure holds copies, so a new Ask from within ok() changes neither the function that is
    // running nor the type and amount reported after it.
    HideAfter(BasePopupDel([ok = delOk, type = uraniumType, amount = uraniumNum] {
        if (!ok) return;
        ok();
        if (amount != 0) ReportSpending(type, amount);
    }));
}

void QuestionPopup::ClickNo() { HideAfter(delNo); }

void QuestionPopup::ClickExit() { HideAfter(delExit); }

void QuestionPopup::ReportSpending(EUraniumBuyType type, int amount) {
    const auto centre = PartsManager::instance()->GetMyCCParts();
    // The enum's value is the index, so enum and list must keep the same order and length: BpPick
    // is 4 and finds U_USE_BP_PICK.
    PublicFunc::instance()->AnalyticsCustomLog(kSpendingEvents[static_cast<size_t>(type)],
                                               {{"USER_NAME", WWWServer::instance()->GetUserName()},
                                                {"USER_LEVEL", centre ? centre->level : 0},
                                                {"URANIUM_USE_NUM", amount}});
}
