/*
 * Fills the popup for a ranking tier: the tier is split into grade and level, which choose the
 * pictures and the league's name, and the tier's row gives the bonuses. The opening is played
 * last, once all is filled.
 */
#include "popups/TierUpDownEffect.h"

#include "core/PublicFunc.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"

static const Registered<TierUpDownEffect> registered;

// From 0; none beyond the list.
static const Sprite* At(const ResManager::Pictures& pictures, int index) {
    // The range is checked before the cast, since a negative index would become a huge size_t.
    return index >= 0 && index < static_cast<int>(pictures.size()) ? pictures[static_cast<size_t>(index)] : nullptr;
}

static void ShowNative(Image& image, const Sprite* sprite) {
    image.sprite = sprite;
    image.object->SetActive(sprite != nullptr);
    if (sprite) image.SetNativeSize();
}

void TierUpDownEffect::SetPopup(int tier, BasePopupDel closed) {
    Prepare(std::move(closed));
    const Ref<ResManager> resources = ResManager::instance();
    txtTierName->text = resources->GetLocalizingStringWithKey("STRKEY#RANKINGTIER");
    txtWeekRewardScript->text = resources->GetLocalizingStringWithKey("STRKEY#WEEKRANKINGREWARD");
    txtRankRewardScript->text = resources->GetLocalizingStringWithKey("STRKEY#BONUSRANKING");
    int grade = 0, level = 0;
    PublicFunc::instance()->GetGradeAndGradeLv(tier, grade, level);
    // Levels and grades count from 1 and these lists from 0, but the emblems also have an entry
    // for grade 0. Grade 2 with level 3 takes entry 2 of the levels, 1 of the names and 2 of the
    // emblems.
    ShowNative(*imgTierlv, At(resources->spriteEmblemLevel, level - 1));
    ShowNative(*imgTier, At(resources->spriteTxtEmblem, grade - 1));
    ShowNative(*imgEmblem, At(resources->spriteEmblem, grade));
    ShowNative(*imgEmblemLv, At(resources->spriteEmblemBadge, level - 1));
    // A grade below 1 has no name; at() would throw for it.
    txtLeagueName->text =
        grade < 1
            ? ""
            : Concat(resources->GetLocalizingStringWithKey(PublicVar::arrTierName().at(static_cast<size_t>(grade - 1))),
                     level);
    const auto& ranks = WWWServer::instance()->dicLUTRank;
    // A tier without a row shows the bonuses of a default LUTRank.
    const LUTRank row = ranks.Contains(tier) ? *ranks.At(tier) : LUTRank();
    txtRankBonusFood->text = "+" + Utills::GetComma1000(row.bonus_food);
    txtRankBonusIron->text = "+" + Utills::GetComma1000(row.bonus_iron);
    PlayOpening();
}
