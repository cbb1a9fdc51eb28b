// The player's place in the league has changed.
#pragma once

#include "popups/celebrations/Celebration.h"

// SetPopup fills all the labels and pictures from a single tier number; only the three captions
// are the same for each tier.
class TierUpDownEffect : public Celebration {
public:
    Ref<Label> txtTierName, txtWeekRewardScript, txtRankRewardScript;  // captions
    Ref<Label> txtLeagueName, txtRankBonusFood, txtRankBonusIron;
    Ref<Image> imgTier, imgTierlv, imgEmblem, imgEmblemLv;

    // The base receives the pair of animations, one to show and one to hide.
    TierUpDownEffect() : Celebration(EUiAnimation::tierupdown_show, EUiAnimation::tierupdown_hide) {}
    void SetPopup(int tier, BasePopupDel closed);
    FIELDS(txtTierName, txtWeekRewardScript, txtRankRewardScript, txtLeagueName, txtRankBonusFood, txtRankBonusIron,
           imgTier, imgTierlv, imgEmblem, imgEmblemLv)
};
