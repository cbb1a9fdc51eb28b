/*
 * Works out two facts for the target view: which skill parts still count, and how good the
 * player's own interceptors are.
 */
#include "map/TargetInfo.h"

#include "core/player/PublicFunc.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"

void SwitchOffUnchargedSkills(const List<Shared<Parts>>& parts, const List<Shared<CSkillParts>>& charges) {
    for (int kind = SKILL_spot_attack; kind <= SKILL_wideraider; ++kind) {
        const auto isOfKind = [kind](const auto& record) { return record && record->kind_parts == kind; };
        const auto part = std::ranges::find_if(parts, isOfKind);
        const auto charge = std::ranges::find_if(charges, isOfKind);
        // Changes the shared part itself. A skill that is off stays off, and one without a charge
        // record stays as it is.
        if (part != parts.end() && charge != charges.end() && (*part)->use_skill == 1)
            (*part)->use_skill = PublicFunc::instance()->CheckCanUseSkill(**part, **charge);
    }
}

int MyCraftLevel(int kind_itct) {
    // Kind 1 is the first lab type, hence the minus 1.
    for (const Shared<Parts>& lab : PartsManager::instance()->GetMyItctStudyParts())
        if (lab->kind_parts == IC_stydy_natter + kind_itct - 1) return std::max(lab->level, 1);
    return 1;
}
