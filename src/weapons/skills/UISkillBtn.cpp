/*
 * Shows the state of one skill and passes presses on to the handler. SetUISkillBtn must come
 * first; BattleStartSetting then starts the routine that redraws the button each fixed step. The
 * ready light and the press both ask Usable, so they agree.
 */
#include "weapons/skills/UISkillBtn.h"

#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "resources/ResManager.h"
#include "weapons/skills/Skill.h"

template struct Registered<UISkillBtn>;

void UISkillBtn::SetUISkillBtn(Shared<Skill> skill, Handler del) {
    this->skill = skill;
    this->del = std::move(del);
    Utills::AddButtonEvent(skillBtn, [this] { CallSkillBtn(); });
    skillText->text = Localized(PublicVar::dicSkillName().At(skill->skillType));
    skillBtnImageBG->sprite = skillBtnImage->sprite = ResManager::instance()->GetSkillIcon(skill->skillType);
    RefreshSkillNum();
    bBattleStart = false;
}

void UISkillBtn::RefreshSkillNum() {
    // With 3 uses allowed and 1 spent it shows "2/3"; overspending shows 0 on the left.
    skillAbleNumText->text =
        Concat(std::max(0, skill->useAbleNum - skill->useNum), "/", std::max(0, skill->useAbleNum));
}

bool UISkillBtn::PartWorks() const {
    return skill->pc && skill->pc->eState != EPartsState::destroyed && skill->pc->statePower;
}

bool UISkillBtn::Usable() const {
    return PartWorks() && skill->pc->fVirusStopTime <= 0 && skill->useNum < skill->useAbleNum && skill->IsSkillAble();
}

void UISkillBtn::CallSkillBtn() {
    if (!Usable()) return;
    del(skill);
    RefreshSkillNum();
}

void UISkillBtn::BattleStartSetting() {
    if (!skill) return;
    bBattleStart = true;
    OnEnable();
}

void UISkillBtn::OnEnable() {
    if (!bBattleStart) return;
    // Restarting keeps a single routine, although BattleStartSetting also calls OnEnable directly.
    RestartRoutine(&UISkillBtn::CoUpdateButton);
}

float UISkillBtn::FillAmount() const {
    if (!PartWorks()) return 0;
    // Tested before the use count, so that the last use still runs down visibly instead of
    // dropping to 0.
    if (skill->bIng) return std::max(0.0f, skill->GetSkillIngFillAmount());
    if (skill->useNum >= skill->useAbleNum) return 0;
    return skill->IsSkillAble() ? 1 : skill->GetSkillDelayFillAmount();
}

Routine UISkillBtn::CoUpdateButton() {
    while (true) {
        co_await FixedStep{};
        skillBtnImage->fill = FillAmount();
        objReady->SetActive(!skill->bIng && Usable());
        if (PartWorks() && !skill->bIng && skill->useNum >= skill->useAbleNum) skillBtn->interactable = false;
    }
}
