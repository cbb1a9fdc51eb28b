// The settings: sound, reminders, language and flag; the account; and the pages about the game.
#pragma once

#include "boot/login/UILoginSelect.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UIBase.h"
#include "core/widgets/UICheckBoxButton.h"

class ScrollViewRanking;
class ScrollViewFlag;

enum class EOptionTap { none = -1, general, account, other };

class UIOption : public UIBase {
public:
    Ref<Button> btnBack;
    List<Ref<Button>> btnTap;
    Ref<Object> objSetting, objLanguageList, objFlagList;  // one of them is shown
    Ref<Object> objGeneral, objAccount, objOther;          // the tabs of the first

    // General
    Ref<UICheckBoxButton> btnMusic, btnSound, btnAlarm;
    Ref<Label> txtMusic, txtSound, txtAlarm;
    Ref<Button> btnLang, btnSelectFlag, btnSelectFlag2;
    Ref<Image> imgFlag;
    List<Ref<Button>> btnListBack;  // from the lists to the tabs
    Ref<ScrollViewRanking> btnLanguageRow;
    Ref<ScrollViewFlag> flagCell;
    Ref<Button> btnFlagOk;
    Ref<Label> txtFlagOkUranium;

    // Account
    Ref<Image> imgAccountIcon;
    Ref<Label> txtMail, txtAccountNumber;
    Ref<Button> btnLogout, btnAchive;
    Ref<UILoginSelect> uiLoginSelect;

    // Other
    Ref<Button> btnTerms, btnPolicy, btnCreadit, btnBug, btnCafe, btnFacebook, btnSNSfb, btnSNStwt, btnSNSdis,
        btnSNSins;

    void Init();
    void OnRadioButtonTap(EOptionTap tab);
    // Back to the tabs, from the lists of languages and flags.
    void ResetOption();
    // As the server has it, too.
    void SettingPushAlarm(bool push);
    // Shows the account and the ways to link or leave it.
    void LoginBtnsSetting();
    // Writes the labels that don't follow the language by themselves.
    void InitLanguage();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    FIELDS(btnBack, btnTap, objSetting, objLanguageList, objFlagList, objGeneral, objAccount, objOther, btnMusic,
           btnSound, btnAlarm, txtMusic, txtSound, txtAlarm, btnLang, btnSelectFlag, btnSelectFlag2, imgFlag,
           btnListBack, btnLanguageRow, flagCell, btnFlagOk, txtFlagOkUranium, imgAccountIcon, txtMail,
           txtAccountNumber, btnLogout, btnAchive, uiLoginSelect, btnTerms, btnPolicy, btnCreadit, btnBug, btnCafe,
           btnFacebook, btnSNSfb, btnSNStwt, btnSNSdis, btnSNSins)

private:
    bool bFromShowMain = true;  // not from the sector map
    void Show(const Ref<Object>& page);
    void InitSwitches();
    void InitPages();
    void OnLanguage();
    void OnSelect(int language);

    // The flag. A refused change is taken back.
    const Sprite* chosenFlag = nullptr;
    void ShowFlag();
    void OnFlag();
    void OnSelectFlag(const Sprite* flag);
    void OnApplyFlagOk();
    void ChangeFlag(const std::string& code);

    void SettingEmail();
    void OnGoogle();
    void OnFaceBook();
    void Link(ELoginType type, const std::string& id);
    void OnLogOut();
};
