// The button of one skill. Its picture fills up while the skill cools down, and runs empty while the skill lasts.
#pragma once

#include "engine/widgets/Widgets.h"

struct Skill;

class UISkillBtn : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using Handler = std::function<void(Shared<Skill> skill)>;

    Ref<Button> skillBtn;
    Ref<Image> skillBtnImageBG, skillBtnImage;
    Ref<Label> skillText, skillAbleNumText;
    Ref<Object> objReady;  // lights up while a press would use the skill

    void SetUISkillBtn(Shared<Skill> skill, Handler del);
    void BattleStartSetting();
    void OnEnable() override;
    FIELDS(skillBtn, skillBtnImageBG, skillBtnImage, skillText, skillAbleNumText, objReady)

private:
    Shared<Skill> skill;
    Handler del;
    bool bBattleStart = false;

    void RefreshSkillNum();
    bool PartWorks() const;
    bool Usable() const;
    float FillAmount() const;
    void CallSkillBtn();
    Routine CoUpdateButton();
};
