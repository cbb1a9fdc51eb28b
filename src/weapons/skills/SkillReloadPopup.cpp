/*
 * Fills the popup for one skill part and keeps its time and price current. SetSkillReloadPopup has
 * to come first: it stores the part and the handler, wires the buttons and shows the popup.
 * OnFrame then calls RefreshTimeAndCost about once a second.
 */
#include "weapons/skills/SkillReloadPopup.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/Records.h"

template struct Registered<SkillReloadPopup>;

constexpr float kReloadRefreshSeconds = 1;

void SkillReloadPopup::SetSkillReloadPopup(Shared<Parts> dataParts, BasePopupDel delOk) {
    // Counts skill kinds from 1, so `SKILL_spot_attack` gives 1 and the kind after it 2. A type
    // without a name hides the popup before anything is stored.
    const int type = dataParts->kind_parts - SKILL_spot_attack + 1;
    if (!PublicVar::dicSkillName().Contains(type)) return Hide();
    this->dataParts = dataParts;
    this->delOk = std::move(delOk);
    InitLocalizing();
    // Type 3 gives "btn_main_skill_reload_03_01"; the zero is fixed, so the pattern suits types of
    // one digit.
    imgSkillIcon->sprite = ResManager::instance()->GetSprite(Concat("btn_main_skill_reload_0", type, "_01"));
    skillLevelText->text = Concat("Lv.", dataParts->level);
    skillNameText->text = Localized(PublicVar::dicSkillName().At(type));
    skillDescText->text = Localized(PublicVar::dicSkillDesc().At(type));
    RefreshTimeAndCost();
    Utills::AddButtonEvent(btnOk, [this] { ClickOk(); });
    Utills::AddButtonEvent(btnNo, [this] { ClickNo(); });
    Utills::AddButtonEvent(btnExit, [this] { ClickNo(); });
    Show();
}

void SkillReloadPopup::InitLocalizing() {
    strTitleText->text = Localized("STRKEY#SKILLRELOAD#FULLCHARGENOW");
    strReloadText->text = Localized("STRKEY#SKILLRELOAD#FULLCHARGE#REMAINTIME");
    strCostText->text = Localized("STRKEY#SKILLRELOAD#COST");
    strOkText->text = Localized("STRKEY#SKILLRELOAD#CHARGE");
    strNoText->text = Localized("STRKEY#SKILLRELOAD#CANCEL");
}

void SkillReloadPopup::RefreshTimeAndCost() {
    updateTime = Clock::Now();
    const int64_t seconds = dataParts->GetSkillChargeRemainTime();
    const int cost = PublicFunc::instance()->GetUraniumFromTime(seconds, false);
    reloadTimeText->text = seconds > 0 ? Utills::GetTime(seconds) : "";
    costValueText->text = cost == 0 ? "0" : Utills::GetComma1000(cost);
}

void SkillReloadPopup::OnFrame() {
    // OnFrame may run before a part is set, hence the null test.
    if (dataParts && Clock::Now() - updateTime > kReloadRefreshSeconds) RefreshTimeAndCost();
}
