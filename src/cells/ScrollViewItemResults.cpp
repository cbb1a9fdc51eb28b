// What a battle cost and brought: on its result screen, and later in the logbook.
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "engine/basics/Numbers.h"
#include "market/Goods.h"
#include "net/WWWServer.h"
#include "shared/Rules.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// Among rewards the resources have ids of their own, in the order of EResType.
constexpr std::array kResourceNames = {"STRKEY#FOOD", "STRKEY#IRON", "STRKEY#CORE", "STRKEY#URANIUM", "STRKEY#MEDAL"};

std::string RewardAmount(const MyItem& item, EResType type) {
    // Widened to 64 bits before adding, so a large amount and its bonus can't overflow an int.
    // 1000 with a bonus of 200 becomes "x1,200".
    const std::string amount = Utills::GetComma1000(int64_t{item.item_num} + item.bonusRes);
    // Medals can be lost as well as won, so they carry a sign and a colour: -12 is red, 12 reads
    // "+12" in green. The colour follows item_num alone, and 0 counts as a gain.
    if (type == EResType::medal)
        return Concat(item.item_num < 0 ? "<color=#f7365c>" : "<color=#2bf09b> +", amount, "</color>");
    return "x" + amount;
}

}  // namespace

// The same cell shows damaged parts, with a bar, and lost craft, with their number.
void ScrollViewItem::ShowDurability(int durability) {
    // Switches on what SetLogbookBrokenItct switches off, and the other way round. A piece added
    // to one of them has to be handled in the other, or it will linger when the cell is used
    // again.
    imgIcon->object->SetActive(true);
    if (stIcon) stIcon->object->SetActive(false);
    // Marks a part with nothing left: it appears at 0 and below, not at 1.
    imgIcon2->object->SetActive(durability < 1);
    imgSlider->object->Parent()->SetActive(true);
    imgSlider->fill = static_cast<float>(durability) / 100;
    // Wear can take the value below zero; the text stops at 0%.
    txtPercentage->text = Format("{0}%", std::max(durability, 0));
    txtDescription->object->Parent()->SetActive(false);
    // The share saved by equipment is off by default. SetResultBroken switches it on after this
    // call.
    if (imgMaskBg) imgMaskBg->object->SetActive(false);
}

void ScrollViewItem::SetLogbookBrokenParts(int kind_parts, int level, int durability) {
    const Shared<LUTParts> row = WWWServer::instance()->GetLUTParts(kind_parts);
    imgIcon->sprite = ResManager::instance()->GetPartsIcon(kind_parts, level);
    imgIcon->SetNativeSize();
    // A kind missing from the table loses just its name; picture and durability are still shown.
    txtName->text = row ? Localized(row->name) : "";
    txtName->colour = PublicVar::colorDefaultWhite;
    ShowDurability(durability);
}

void ScrollViewItem::SetLogbookBrokenItct(int kind_itct, int level, int number) {
    object->SetLocalScale(1);
    // Tested for null because not every cell that lists craft has these two images. stIcon, by
    // contrast, must be there.
    for (const Ref<Image>& ofPart : {imgIcon, imgIcon2})
        if (ofPart) ofPart->object->SetActive(false);
    stIcon->object->SetActive(true);
    stIcon->sprite = ResManager::instance()->GetItctIcon(kind_itct, level);
    stIcon->SetNativeSize();
    txtName->text = ResManager::instance()->GetItctName(kind_itct);
    txtName->colour = PublicVar::colorDefaultWhite;
    imgSlider->object->Parent()->SetActive(false);
    imgSlider->fill = 0;
    if (txtPercentage) txtPercentage->text.clear();
    // A number of 0 hides the count together with its frame.
    txtDescription->object->Parent()->SetActive(number > 0);
    txtDescription->text = Concat("x", number);
}

void ScrollViewItem::SetlogbookBrokenItct2(int kind, int lv, int cnt) {
    // Fills the row as for craft in a colony; the count goes in afterwards.
    SetColonyBatched(kind, lv, {});
    txtPercentage->text = Format("x{0}", cnt);
}

// The bar tells what of the wear the part's equipment has spared. Battles don't wear a legend's part.
void ScrollViewItem::SetResultBroken(Ref<PartsController> parts, Action callback) {
    // damage is the percentage lost in the battle, wear the part of it that lasts. For a legend's
    // part wear is 0, so its durability stays as it was.
    const float damage = parts->GetLostPercent(), wear = parts->IsLegend() ? 0 : Rules::BattleWear(damage);
    const auto before = static_cast<int>(parts->preDura);
    // The wear loses its fraction here: 80 before and a wear of 12.7 leave 80 - 12 = 68.
    const int after = before - static_cast<int>(wear);
    SetItem(parts->dataParts, std::move(callback));
    // Must precede the pad's lines: it hides imgMaskBg and writes the plain percentage, which is
    // what remains when there is no pad.
    ShowDurability(after);
    const float pad = std::min(parts->fticksiliconcarbidepad, 1.0f);  // Several add up.
    if (pad <= 0) return;
    imgMaskBg->object->SetActive(true);
    // Drawn as a second, longer bar. With 68 left, a wear of 12.7 and a pad of 0.5 it reaches (68
    // + 6.35) / 100, about 0.74, and the text rounds the 6.35 up to "+7%".
    imgMaskBg->fill = (static_cast<float>(after) + pad * wear) / 100;
    txtPercentage->text =
        Format("{0}% <color=#3fffad>(+{1:N0}%)</color>", Rules::Worn(before, damage, pad), CeilToInt(pad * wear));
}

void ScrollViewItem::SetResultBroken(Ref<Object> rect, Ref<InterceptorController> itct, Action callback, int number) {
    m_data_Interceptor = itct->lutItct;
    // A craft without a table row is shown with the values of an empty LUTItct instead of
    // following a null pointer. The overload for kind and level does the rest.
    const LUTItct craft = m_data_Interceptor ? *m_data_Interceptor : LUTItct{};
    SetResultBroken(rect, craft.kind_itct, craft.level, std::move(callback), number);
}

void ScrollViewItem::SetResultBroken(Ref<Object> rect, int kind_itct, int level, Action callback, int number) {
    Enter(rect, std::move(callback));
    SetLogbookBrokenItct(kind_itct, level, number);
}

bool ScrollViewItem::SetResultReward(Ref<Object> rect, const Shared<MyItem>& item, Action callback) {
    Enter(rect, std::move(callback));
    const Ref<ResManager> resources = ResManager::instance();
    // One comparison tests both ends of the range: the subtraction is unsigned, so an id below
    // Goods::kFood wraps round to a huge index and fails the test too. The id right after kFood
    // gives index 1, iron.
    if (const auto index = static_cast<size_t>(item->id_lut_item) - Goods::kFood; index < kResourceNames.size()) {
        // The names are counted from 0, the types from 1, so index 0 becomes type 1.
        const auto type = static_cast<EResType>(index + 1);
        std::string name = Localized(kResourceNames[index]);
        // Beside the amount it would hide the picture.
        if (item->bonusRes > 0) name += Format("\n<color=yellow>(+{0})</color>", Utills::GetComma1000(item->bonusRes));
        // The amount already includes the bonus; the yellow line under the name just tells how
        // much of it that was.
        ShowReward(resources->GetResIcon(type, true), name, RewardAmount(*item, type), false);
        return true;
    }
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(item->id_lut_item);
    // False tells the caller that the item is unknown. By then the cell has been entered with its
    // callback, but no reward has been drawn in it.
    if (!row) return false;
    // EResType::none selects the plain "x" form of the amount.
    ShowReward(resources->GetItemIcon(row->id_lut_item), Localized(row->name), RewardAmount(*item, EResType::none),
               row->is_bp == 1);
    return true;
}

void ScrollViewItem::SetResultReward(Ref<Object> rect, int itct_kind, int level, Action callback, int number) {
    Enter(rect, std::move(callback));
    const Ref<ResManager> resources = ResManager::instance();
    ShowReward(resources->GetItctIcon(itct_kind, level), resources->GetItctName(itct_kind), Concat("x", number), false);
    // Has to follow ShowReward, which sets the picture whose size is taken.
    imgSlider->SetNativeSize();
    SetTextGrid();
}

// Rewrites picture, name, amount and plate together, so nothing of the cell's last reward is left.
// Blueprints are told apart by their plate.
void ScrollViewItem::ShowReward(const Sprite* picture, const std::string& name, const std::string& amount,
                                bool blueprint) {
    imgSlider->sprite = picture;
    txtName->text = name;
    txtDescription->text = amount;
    imgMaskBg->sprite =
        ResManager::instance()->GetSprite(blueprint ? "list_shop_blueprint_01" : "list_upgrade_unlock_parts_01");
}
