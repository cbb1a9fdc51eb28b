/*
 * Hands the skills to a fixed row of buttons in order and hides what is left over.
 */
#include "weapons/skills/UISkillBtnParent.h"

#include "weapons/skills/Skill.h"

template struct Registered<UISkillBtnParent>;

void UISkillBtnParent::SetUISkillBtns(const List<Shared<Skill>>& listSkill, const UISkillBtnDel& del) {
    const int shown = std::min(listSkill.Count(), uiSkillBtns.Count());
    for (int i = 0; i < objLine.Count(); ++i) objLine[i]->SetActive(i + 1 < shown);
    for (int i = 0; i < uiSkillBtns.Count(); ++i) {
        uiSkillBtns[i]->object->SetActive(i < shown);
        if (i >= shown) continue;
        listSkill[i]->idxIcon = i;
        uiSkillBtns[i]->SetUISkillBtn(listSkill[i], del);
    }
}

// Buttons that were given no skill ignore the call.
void UISkillBtnParent::StartBattleCheck() {
    for (const Ref<UISkillBtn>& button : uiSkillBtns) button->BattleStartSetting();
}
