/*
 * Lets the player choose a region and keeps the choice in PublicFunc under the region's code.
 * InitSelectServer wires the widgets; a ticked box leads to OnSelectItem, which also points
 * WWWServer at the region's address, and an unticked one to OnUnSelectItem. Both call ShowChoice,
 * which redraws boxes, caption and btnOk from the stored code.
 */
#include "boot/login/UISelectServer.h"

#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"

template struct Registered<UISelectServer>;

namespace {

constexpr int kTapsToUnlock = 10;  // before the code can be typed
constexpr float kSecondsBeforeTexts = 0.2f;

// The member pointers let one loop serve each region. OnSelectItem receives the index into
// kRegions.
struct Region {
    const char *code, *caption;
    std::string WWWServer::*address;
    Ref<UICheckBoxButton> UISelectServer::*box;
};
constexpr Region kRegions[] = {{"AS", "STRKEY#SELECTSERVERASIA", &WWWServer::server_1, &UISelectServer::btnAsia},
                               {"US", "STRKEY#SELECTSERVEREU", &WWWServer::server_2, &UISelectServer::btnEu},
                               {"QA", "QA", &WWWServer::server_3, &UISelectServer::btnEtc}};

}  // namespace

void UISelectServer::InitSelectServer(Action next) {
    callBack = std::move(next);
    for (int i = 0; i < static_cast<int>(std::size(kRegions)); ++i)
        (this->*kRegions[i].box)
            ->SetCheckBoxBtn(
                false, [this, i] { OnSelectItem(i); }, [this] { OnUnSelectItem(); });
    btnEtc->object->SetActive(PublicVar::bAbleQA || PublicVar::bQAMode);
    Utills::AddButtonEvent(btnOk, [this] { OnOk(); });
    btnHidden->SetHandler([this] { ClickHiddenButn(); });
    hiddenInput->onEnd = [this](const std::string& code) { CompliteInputPwd(code); };
    ShowChoice();
    object->SetActive(false);
}

// Two regions may share a server, so that its address does not tell which one was chosen.
void UISelectServer::ShowChoice() {
    const std::string chosen = PublicFunc::instance()->GetUserServer();
    txtContinent->text = "--";
    // Locked until a region matches the stored code, so that an unknown code cannot be confirmed.
    btnOk->interactable = false;
    for (const Region& region : kRegions) {
        const bool on = chosen == region.code;
        (this->*region.box)->SetBtnState(on);
        if (!on) continue;
        txtContinent->text = region.caption;
        btnOk->interactable = true;
    }
}

void UISelectServer::OnSelectItem(int region) {
    const Ref<WWWServer> server = WWWServer::instance();
    PublicFunc::instance()->SetUserServer(kRegions[region].code);
    server->cur_server = (*server).*kRegions[region].address;
    server->bLoadData = false;  // its tables may differ
    ShowChoice();
    server->CheckReqTranslate(
        IfAlive(this, [this] { CallLater(kSecondsBeforeTexts, [] { ResManager::instance()->InitLocal(); }); }));
}

void UISelectServer::OnUnSelectItem() {
    PublicFunc::instance()->SetUserServer("");
    ShowChoice();
}

void UISelectServer::OnOk() {
    // OnOk can also be called from outside, so the lock on the button is checked here too.
    if (!btnOk->interactable) return;
    if (const Action next = callBack) next();
    object->SetActive(false);
    WWWServer::instance()->SendEventSingular("Server");
}

void UISelectServer::ClickHiddenButn() {
    // The equality opens the field at the tenth tap and not again at the eleventh; the count
    // returns to 0 once the code is accepted.
    if (++hiddentouchCnt == kTapsToUnlock) hiddenInput->object->SetActive(true);
}

void UISelectServer::CompliteInputPwd(const std::string& code) {
    if (code.empty() || code != PublicVar::QA_PASSWARD()) return;
    PublicFunc::instance()->SetAbleQAMode(!PublicVar::bAbleQA);
    hiddentouchCnt = 0;
    hiddenInput->object->SetActive(false);
    // Wires the panel anew, which decides afresh whether btnEtc is shown, and hides it. The
    // parameter takes a copy of callBack before the member is assigned, so the callback survives.
    InitSelectServer(callBack);
}
