// The panel, and its general tab.
#include "boot/settings/UIOption.h"

#include "boot/login/UITermsOfService.h"
#include "boot/settings/ScrollViewFlag.h"
#include "boot/settings/UICredits.h"
#include "boot/sound/SoundManager.h"
#include "core/OpenLink.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "resources/UILocalizingText.h"
#include "shared/Languages.h"
#include "shared/Settings.h"
#include "social/ranking/ScrollViewRanking.h"

template struct Registered<UIOption>;

namespace {

// The label gets a key, not a finished word, so it follows a change of language by itself.
void ShowSwitch(const Ref<UICheckBoxButton>& box, const Ref<Label>& state, bool on) {
    box->SetBtnState(on);
    state->text = on ? "STRKEY#ON" : "STRKEY#OFF";
}

// A page that is not set hides its button. The lambda keeps its own copy of the address, as it
// runs long after this call.
void LeadTo(const std::string& page, const Ref<Button>& button) {
    button->object->SetActive(!page.empty());
    Utills::AddButtonEvent(button, [page] { OpenLink(page); });
}

}  // namespace

void UIOption::Init() {
    // Each button captures its index, which OnRadioButtonTap takes as an EOptionTap; the buttons
    // must therefore stand in the order general, account, other.
    for (int tab = 0; tab < btnTap.Count(); ++tab)
        Utills::AddButtonEvent(btnTap[static_cast<size_t>(tab)],
                               [this, tab] { OnRadioButtonTap(static_cast<EOptionTap>(tab)); });
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    InitSwitches();
    InitPages();
    Utills::AddButtonEvent(btnLang, [this] { OnLanguage(); });
    for (const Ref<Button>& button : {btnSelectFlag, btnSelectFlag2})
        Utills::AddButtonEvent(button, [this] { OnFlag(); });
    for (const Ref<Button>& button : btnListBack) Utills::AddButtonEvent(button, [this] { ResetOption(); });
    Utills::AddButtonEvent(btnFlagOk, [this] { OnApplyFlagOk(); });
    Utills::AddButtonEvent(btnLogout, [this] { OnLogOut(); });
    Utills::AddButtonEvent(btnAchive, [] { PublicFunc::instance()->ShowAchievement(); });
    ShowFlag();
    LoginBtnsSetting();
    OnRadioButtonTap(EOptionTap::general);
}

void UIOption::InitSwitches() {
    const Ref<PublicFunc> player = PublicFunc::instance();
    // The choice is stored before SoundManager is told, as the call to it carries no value. The
    // same goes for the effects below.
    const auto music = [this](bool on) {
        PublicFunc::instance()->SetUseMusic(on);
        ShowSwitch(btnMusic, txtMusic, on);
        SoundManager::instance()->ChangeMusicSetting();
    };
    const auto effects = [this](bool on) {
        PublicFunc::instance()->SetUseEffectSound(on);
        ShowSwitch(btnSound, txtSound, on);
        SoundManager::instance()->UpdateUseEffectSound();
    };
    // Only a tap tells the server. SettingPushAlarm by itself stores and shows the value, so it
    // can be used where nothing should be sent.
    const auto reminders = [this](bool on) {
        SettingPushAlarm(on);
        WWWS()->DoUpdatePush(on);
    };
    // The handlers are copied into the boxes, so they outlive this method; they capture the panel
    // but none of its local variables.
    const auto connect = [](const Ref<UICheckBoxButton>& box, const auto& change) {
        box->SetCheckBoxBtn(
            false, [change] { change(true); }, [change] { change(false); });
    };
    connect(btnMusic, music);
    connect(btnSound, effects);
    connect(btnAlarm, reminders);
    // The boxes were all set up as off, so the stored choices have to be shown after connect.
    ShowSwitch(btnMusic, txtMusic, player->GetUseMusic());
    ShowSwitch(btnSound, txtSound, player->GetUseEffectSound());
    ShowSwitch(btnAlarm, txtAlarm, player->GetUsePush());
}

void UIOption::InitPages() {
    const Settings& pages = Settings::Get();
    Utills::AddButtonEvent(btnTerms, UITermsOfService::OnTermsofService);
    Utills::AddButtonEvent(btnPolicy, UITermsOfService::OnPrivacyPolicy);
    // The credits panel is looked up at the tap, not while the settings are being set up.
    Utills::AddButtonEvent(btnCreadit, [this] { GM()->ShowPanel(GM()->uiCredits->object); });
    LeadTo(pages.support_page, btnBug);
    LeadTo(pages.forum_page, btnCafe);
    LeadTo(pages.facebook_page, btnFacebook);
    LeadTo(pages.facebook_page, btnSNSfb);
    LeadTo(pages.twitter_page, btnSNStwt);
    LeadTo(pages.discord_page, btnSNSdis);
    LeadTo(pages.instagram_page, btnSNSins);
}

// The language's name is written as it is, not as a key, and the account line is put together from
// several parts. Both have to be written again after a change of language.
void UIOption::InitLanguage() {
    btnLang->label->text = Language::Of(PublicFunc::instance()->GetLanguage()).name;
    SettingEmail();
}

void UIOption::SettingPushAlarm(bool push) {
    PublicFunc::instance()->SetUsePush(push);
    ShowSwitch(btnAlarm, txtAlarm, push);
}

// Shows the given page and hides the other two, so the lists and the tabs never overlap.
void UIOption::Show(const Ref<Object>& page) {
    for (const Ref<Object>& each : {objSetting, objLanguageList, objFlagList}) each->SetActive(each == page);
}

void UIOption::ResetOption() { Show(objSetting); }

void UIOption::OnRadioButtonTap(EOptionTap tab) {
    // A list that was left open gives way to the tabs first.
    ResetOption();
    const auto chosen = static_cast<size_t>(tab);
    // In the order of EOptionTap. For account, which is 1, objAccount is shown and its button is
    // locked, while the other two buttons can be tapped. The value none becomes a huge index that
    // matches nothing, so it would hide all three.
    const Ref<Object> contents[] = {objGeneral, objAccount, objOther};
    for (size_t i = 0; i < std::size(contents); ++i) {
        btnTap.at(i)->interactable = i != chosen;
        contents[i]->SetActive(i == chosen);
    }
}

void UIOption::OnLanguage() {
    Show(objLanguageList);
    // The rows are filled each time the list opens, so the mark is on the language that is current
    // then.
    FillRows(btnLanguageRow, Language::By(&Language::inSettings), [this](ScrollViewRanking& row, const Language* one) {
        row.SetLanguage(one->name, [this, one] { OnSelect(one->number); });
        if (one->number == PublicFunc::instance()->GetLanguage()) row.SelectItem();
        else row.UnSelectItem();
    });
}

// Labels that name a key follow by themselves.
void UIOption::OnSelect(int language) {
    // Stored first, because InitLanguage reads the language back from PublicFunc.
    PublicFunc::instance()->SetLanguage(language);
    WWWS()->DoChangeInfo(ECHANGEINFO::language_code, std::to_string(language), false);
    // Where there is no uILocalizingText to go through, the panel writes its own labels.
    if (GM()->uILocalizingText) GM()->uILocalizingText->IntLocalizing();
    else InitLanguage();
    ResetOption();
}

void UIOption::OpenPopAnimation(Action action) {
    UIBase::OpenPopAnimation(std::move(action));
    SettingEmail();  // A guest may have chosen a name since.
    // Noted at opening and used again at closing, so that the way back matches the way in even if
    // the sector map has changed its state meanwhile.
    bFromShowMain = !GM()->IsOpen(GM()->uiSector);
    if (!bFromShowMain) return PlayOpening({EUiAnimation::sector_hide_colonymanage, EUiAnimation::option_show});
    // Queued ahead of option_show. Hiding the ship hangs on this animation and happens only on the
    // way from the main screen.
    Queue().AddAnimation(EUiAnimation::main_hide, [this] { GM()->HideMyShipAndConstructionAndKiv(); });
    PlayOpening({EUiAnimation::option_show});
}

void UIOption::ClosePopAnimation(Action action) {
    UIBase::ClosePopAnimation(std::move(action));
    // The counterpart of the hiding in OpenPopAnimation, requested before the closing animations
    // are.
    if (bFromShowMain) GM()->ShowMyShipAndConstructionAndKiv();
    PlayClosing(
        {EUiAnimation::option_hide, bFromShowMain ? EUiAnimation::main_show : EUiAnimation::sector_show_colonymanage});
}
