/*
 * Collects the two consents and holds the game back until both are given. The consents live in
 * PublicFunc rather than in the boxes: each tap stores its answer there, and ShowConsent then sets
 * btnStart and btnAll from what is stored. InitTerms must run first, as it wires the boxes and
 * decides whether the panel appears at all.
 */
#include "boot/login/UITermsOfService.h"

#include "core/OpenLink.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Device.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Languages.h"
#include "shared/Settings.h"

template struct Registered<UITermsOfService>;

static bool Agreed() {
    return PublicFunc::instance()->GetAgreeTermsOfService() && PublicFunc::instance()->GetAgreePrivacyPolicy();
}

// Japan's law asks for pages of its own.
static void ShowDocument(const std::string& usual, const std::string& japanese, const std::string& title) {
    const bool inJapanese = Language::Of(PublicFunc::instance()->GetLanguage()).code == "ja";
    const std::string& page = inJapanese ? japanese : usual;
    if (!page.empty()) return OpenLink(page);
    // Without a page the text is shown in the game, under the title's key with a suffix:
    // "STRKEY#PRIVACYPOLICY" leads to "STRKEY#PRIVACYPOLICY#TEXT".
    PopupManager::instance()->OpenBaseLargePopup(Localized(title), Localized(title + "#TEXT"));
}

void UITermsOfService::OnTermsofService() {
    ShowDocument(Settings::Get().terms_page, Settings::Get().terms_page_japan, "STRKEY#TERMSOFSERVICE");
}
void UITermsOfService::OnPrivacyPolicy() {
    ShowDocument(Settings::Get().privacy_page, Settings::Get().privacy_page_japan, "STRKEY#PRIVACYPOLICY");
}
void UITermsOfService::OnCleckExit() { Device::Get().Quit(); }

bool UITermsOfService::InitTerms(Action start) {
    Utills::AddButtonEvent(btnExit, OnCleckExit);
    Utills::AddButtonEvent(btnTermMore, OnTermsofService);
    Utills::AddButtonEvent(btnPrivacyMore, OnPrivacyPolicy);
    Utills::AddButtonEvent(btnStart, [this, start = std::move(start)] { OnStart(start); });
    const Ref<PublicFunc> player = PublicFunc::instance();
    // Ticking and unticking run the same handler, because OnAllSelect goes by the stored consents
    // and not by the state of the box.
    btnAll->SetCheckBoxBtn(
        false, [this] { OnAllSelect(); }, [this] { OnAllSelect(); });
    btnTermCheck->SetCheckBoxBtn(
        player->GetAgreeTermsOfService(), [this] { AgreeTermsOfService(true); },
        [this] { AgreeTermsOfService(false); });
    btnPrivacyCheck->SetCheckBoxBtn(
        player->GetAgreePrivacyPolicy(), [this] { AgreePrivacy(true); }, [this] { AgreePrivacy(false); });
    ShowConsent();
    object->SetActive(!Agreed());
    return !Agreed();
}

void UITermsOfService::ShowConsent() {
    btnStart->interactable = Agreed();
    btnAll->SetBtnState(Agreed());
}

void UITermsOfService::OnAllSelect() {
    // Worked out before the calls below change what Agreed returns. With one consent of two given,
    // agree is true and both are set; with both given, it is false and both are withdrawn.
    const bool agree = !Agreed();
    AgreeTermsOfService(agree);
    AgreePrivacy(agree);
    // The calls above refresh only btnAll and btnStart, so the two single boxes are set here.
    btnTermCheck->SetBtnState(agree);
    btnPrivacyCheck->SetBtnState(agree);
}

void UITermsOfService::AgreeTermsOfService(bool agreed) {
    PublicFunc::instance()->SetAgreeTermsOfService(agreed);
    ShowConsent();
}

void UITermsOfService::AgreePrivacy(bool agreed) {
    PublicFunc::instance()->SetAgreePrivacyPolicy(agreed);
    ShowConsent();
}

void UITermsOfService::OnStart(const Action& start) {
    WWWServer::instance()->SendEventSingular("Agreement");
    object->SetActive(false);
    if (start) start();
}
