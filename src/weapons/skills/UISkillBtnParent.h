// The bar of skill buttons in a battle: one for each skill part of the player's ship.
#pragma once

#include "weapons/skills/UISkillBtn.h"

class UISkillBtnParent : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using UISkillBtnDel = UISkillBtn::Handler;

    List<Ref<UISkillBtn>> uiSkillBtns;
    List<Ref<Object>> objLine;  // between the buttons

    // Skills for which there is no button are left out.
    void SetUISkillBtns(const List<Shared<Skill>>& listSkill, const UISkillBtnDel& del);
    void StartBattleCheck();
    FIELDS(uiSkillBtns, objLine)
};
