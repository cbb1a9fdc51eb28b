/*
 * Draws one reward cell for two kinds of list, by adverts watched or by days. Both public setters
 * store the threshold, write the caption from it and then share SetttingData for the icon and its
 * state.
 */
#include "market/adverts/ListAdAccRwd.h"

#include "market/Goods.h"
#include "shared/Trade.h"

template struct Registered<ListAdAccRwd>;

static constexpr float kBlueprintRewardSize = 70, kCoreRewardSize = 60, kOtherRewardSize = 110;

void ListAdAccRwd::SetRewardIcon(int adTime, int id_lut_item, bool bGot, bool bGet) {
    // To be set before InitLocal, which formats `value` into the caption.
    value = adTime;
    InitLocal(true);
    SetttingData(id_lut_item, bGot, bGet);
}

void ListAdAccRwd::SetRewardMonthly(int day, int id_lut_item, bool bGot, bool bGet) {
    value = day;
    InitLocal(false);
    SetttingData(id_lut_item, bGot, bGet);
}

void ListAdAccRwd::SetttingData(int id_lut_item, bool bGot, bool bGet) {
    const float size = id_lut_item == Trade::kRandomBlueprint ? kBlueprintRewardSize
                       : id_lut_item == Goods::kCore          ? kCoreRewardSize
                                                              : kOtherRewardSize;
    imgIcon->sprite = ResManager::instance()->GetItemIcon(id_lut_item);
    imgIcon->object->rect->size = Vec2(size);
    imgIcon->grey = bGot;
    // Taken outweighs reached: with both flags true the icon is grey and no light turns.
    bAbleGet = bGet && !bGot;
    imgRotate->SetActive(bAbleGet);
}

void ListAdAccRwd::InitLocal(bool bUseAd) {
    txtAdTime->text = Format(Localized(bUseAd ? "STRKEY#COUNT" : "STRKEY#EVENTMONTHLYDAY"), value);
}
