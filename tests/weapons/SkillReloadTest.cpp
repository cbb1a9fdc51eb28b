/*
 * Opens the popup that recharges a skill for uranium, once to back out and once to confirm after
 * the charge time has run out. The price must fall to that of zero seconds, and the callback may
 * run only on the confirming tap.
 */
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "shared/PartKinds.h"
#include "tests/support/Home.h"
#include "weapons/skills/SkillReloadPopup.h"

TEST_F(HomeTest, TheSkillReloadGetsCheaperWhileItsPopupIsOpen) {
    constexpr int kChargeSeconds = 7200;
    const Shared<Parts> part = Make<Parts>();
    part->kind_parts = SKILL_nuclear;
    part->level = 2;
    part->dt_skill_charge_end = kChargeSeconds;
    part->GetTimeSet();
    int charged = 0;
    popups->OpenSkillReloadPopup(part, [&] { ++charged; });
    // The second opening reuses this popup, so the reference stays good for the later checks.
    const Ref<SkillReloadPopup> popup = popups->skillReloadPopup;
    EXPECT_EQ(popup->costValueText->text,
              Utills::GetComma1000(PublicFunc::instance()->GetUraniumFromTime(kChargeSeconds, false)));
    Do({"see STRKEY#ATOMICBOMB#SKILLNAME", "see Lv.2", "back", "gone SkillReloadPop 2"});
    EXPECT_EQ(charged, 0);

    popups->OpenSkillReloadPopup(part, [&] { ++charged; });
    Pass(kChargeSeconds);
    Frames(40);
    EXPECT_EQ(popup->reloadTimeText->text, "");
    EXPECT_EQ(popup->costValueText->text, Utills::GetComma1000(PublicFunc::instance()->GetUraniumFromTime(0, false)));
    Do({"tap SkillReloadPop//btnOk", "gone SkillReloadPop 2"});
    EXPECT_EQ(charged, 1);
}
