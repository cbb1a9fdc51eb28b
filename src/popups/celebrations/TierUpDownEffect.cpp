/*
 * Fills the popup that announces a new league tier. One tier number is split into a grade and a
 * level, which choose the emblem pictures and the league's name, while the bonus amounts come from
 * the rank table's row for the same tier.
 */
#include "popups/celebrations/TierUpDownEffect.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"

template struct Registered<TierUpDownEffect>;

void TierUpDownEffect::SetPopup(int tier, BasePopupDel closed) {
    Prepare(std::move(closed));
    const Ref<ResManager> resources = ResManager::instance();
    txtTierName->text = Localized("STRKEY#RANKINGTIER");
    txtWeekRewardScript->text = Localized("STRKEY#WEEKRANKINGREWARD");
    txtRankRewardScript->text = Localized("STRKEY#BONUSRANKING");
    int grade = 0, level = 0;
    PublicFunc::instance()->GetGradeAndGradeLv(tier, grade, level);
    // Grade and level count from 1 and the picture lists from 0, hence the minus one; spriteEmblem
    // alone is indexed by the grade itself.
    ShowInOwnSize(*imgTierlv, PictureAt(resources->spriteEmblemLevel, level - 1));
    ShowInOwnSize(*imgTier, PictureAt(resources->spriteTxtEmblem, grade - 1));
    ShowInOwnSize(*imgEmblem, PictureAt(resources->spriteEmblem, grade));
    ShowInOwnSize(*imgEmblemLv, PictureAt(resources->spriteEmblemBadge, level - 1));
    const auto& names = PublicVar::arrTierName();
    const bool named = grade >= 1 && grade <= std::ssize(names);
    txtLeagueName->text = named ? Concat(Localized(names[static_cast<size_t>(grade - 1)]), " ", level) : "";
    const auto& ranks = WWWServer::instance()->dicLUTRank;
    // A tier without a row shows the amounts of a default LUTRank.
    const LUTRank row = ranks.Contains(tier) ? *ranks.At(tier) : LUTRank();
    txtRankBonusFood->text = "+" + Utills::GetComma1000(row.bonus_food);
    txtRankBonusIron->text = "+" + Utills::GetComma1000(row.bonus_iron);
}
