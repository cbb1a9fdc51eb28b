/*
 * Fills one menu button from a PartsMenuEntry and fades it. InitBtn makes it transparent, SetBtn
 * draws the entry and binds its action, and SetBtnAlpha fades it to a given alpha. SetBtn also
 * keeps subIcon and resValue, which SetRedLabel hands to the price list, so SetBtn has to run
 * before SetRedLabel.
 */
#include "partsui/PartsBottomMenuBtn.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/widgets/ResTextList.h"
#include "engine/objects/Object.h"
#include "game/GameManager.h"
#include "partsui/FadingGroup.h"

template struct Registered<PartsBottomMenuBtn>;

namespace {

constexpr const char *kPlainMenuButton = "btn_main_parts_detail_02_01",
                     *kPricedMenuButton = "btn_main_parts_detail_02_03";
constexpr Colour kInkOnAmber{0.17f, 0.08f, 0.01f, 1};
constexpr float kOutlineOnPicture = 1.5f;

// These icons are whole buttons, with their background.
bool IsWholeButton(const std::string& icon) {
    return icon == "btn_main_interceptor_01" || icon == "btn_main_menu_detail_06" ||
           icon.starts_with("btn_main_skill_reload_");
}

}  // namespace

void PartsBottomMenuBtn::InitBtn() { group->SetAlpha(0); }

void PartsBottomMenuBtn::SetBtn(const PartsMenuEntry& entry) {
    const Ref<ResManager> pictures = ResManager::instance();
    subIcon = entry.subIcon;
    resValue = entry.resValue;
    // A non-empty subIcon makes the entry priced, even at a resValue of 0. The flags can overlap;
    // for the background a whole-button picture comes before the priced one.
    const bool priced = !subIcon.empty(), timed = !entry.time.empty(), whole = IsWholeButton(entry.icon);

    txtName->text = entry.label;
    txtName->colour = priced ? kInkOnAmber : PublicVar::colorDefaultWhite;
    txtName->shade = priced ? 0 : txtValue->shade;
    txtName->outline = txtValue->outline = whole ? kOutlineOnPicture : 0;
    imgBg->sprite = pictures->GetSprite(whole ? entry.icon : priced ? kPricedMenuButton : kPlainMenuButton);

    imgIcon->object->SetActive(!entry.icon.empty() && !whole);
    if (imgIcon->object->Active()) {
        imgIcon->sprite = pictures->GetSprite(entry.icon);
        imgIcon->SetNativeSize();
    }

    textGrid->object->SetActive(priced || timed);
    // A time takes the place of the price, so the resource icon is hidden although its sprite is
    // still set.
    imgSubIcon->object->SetActive(priced && !timed);
    if (priced) {
        imgSubIcon->sprite = pictures->GetSprite(subIcon);
        imgSubIcon->SetNativeSize();
    }
    txtValue->colour = PublicVar::colorDefaultWhite;
    // The time comes first, then a positive price. At 0 or below a uranium price reads as free,
    // and other entries get an empty text.
    if (timed) txtValue->text = entry.time;
    else if (resValue > 0) txtValue->text = Utills::GetComma1000(resValue);
    else txtValue->text = subIcon == "icon_uranium_01" ? Localized("STRKEY#FREE") : "";

    Utills::AddButtonEvent(m_btns_partsmenubtn, entry.action);
}

void PartsBottomMenuBtn::SetRedLabel(ResTextList& prices) { prices.Add(imgSubIcon, subIcon, txtValue, resValue); }

void PartsBottomMenuBtn::SetBtnAlpha(float alpha) { group->FadeTo(alpha, GameManager::instance()->m_fuispeed); }
