/*
 * Fills both forms of the badge in one call, so their amounts agree.
 */
#include "dormant/UIBattleResultGetResReward.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

template struct Registered<UIBattleResultGetResReward>;

void UIBattleResultGetResReward::SetItem(EResType etype, int64_t value) {
    // Only these three kinds get an icon. Another kind clears the picture but stays active, while
    // none switches off both icons and their parents.
    const bool pictured = etype == EResType::food || etype == EResType::iron || etype == EResType::core;
    for (const Ref<Image>& icon : {imgBigIcon, imgIcon}) {
        icon->sprite = pictured ? ResManager::instance()->GetResIcon(etype, icon == imgBigIcon) : nullptr;
        icon->object->SetActive(etype != EResType::none);
        icon->object->Parent()->SetActive(etype != EResType::none);
    }
    txtBigResAmount->text = txtResAmount->text = Utills::GetComma1000(value);
}
