/*
 * Fills the tooltip with a picture's name and description and lays it out beside a touch. The
 * short SetBubblePop looks the texts up through SetItemInfo and hands them to the long one, which
 * sets them, has the layout measured and then calls PlaceAt. PlaceAt reads that measured size, so
 * this order has to stay. OnFrame afterwards keeps the frame as large as its contents and closes
 * the tooltip on a press.
 */
#include "cells/UIbubblePop.h"

#include "battle/parts/EquipValues.h"
#include "battle/parts/PartsEquip.h"
#include "cells/PictureInfo.h"
#include "core/PublicVar.h"
#include "engine/basics/Numbers.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Layout.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "market/ListLimitBreaker.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"

template struct Registered<UIbubblePop>;

namespace {

// From the corner of the frame that carries the tail to the touch.
constexpr Vec2 kTailOffset{10, 43};

// While the map shows an enemy closely, the equipment of its factory counts for the craft that the tooltip describes.
float DamageFactorOfViewedShip() {
    // Asking instance() would make a missing manager, so IsCreate comes first.
    if (!GameManager::IsCreate()) return 1;
    const Ref<GameManager> game = GameManager::instance();
    if (!game->IsOpen(game->uiSector) || !game->uiSector->bDetailMode) return 1;
    for (const Shared<Parts>& part : PartsManager::instance()->arrBattleEnemyTempParts) {
        for (int slot = 0; slot < std::min(part->arr_my_item.Count(), PublicVar::nMaxItemSlotNum); ++slot) {
            const Shared<MyItem>& item = part->arr_my_item[static_cast<size_t>(slot)];
            // The first factory found decides; the values of further ones are not added.
            if (item && item->id_lut_item == eInterceptor_factory) return 1 + Share(item->equip_value_1);
        }
    }
    return 1;
}

}  // namespace

UIbubblePop::UIbubblePop() = default;

void UIbubblePop::SetBubblePop(const Sprite* sprite, Vec3 pos) {
    std::string name, description;
    SetItemInfo(sprite, name, description);
    SetBubblePop(sprite, pos, name, description, true);
}

void UIbubblePop::SetItemInfo(const Sprite* sprite, std::string& str, std::string& str2) {
    const PictureInfo info = sprite ? PictureInfo::Of(sprite->name, DamageFactorOfViewedShip()) : PictureInfo{};
    str = Localized(info.name);
    str2 = Localized(info.description);
    ShowBadge(info.upgradeModule);
    listLimitBreaker->SetItem(sprite);
    uiIcon->sprite = sprite;
}

void UIbubblePop::SetBubblePop(const Sprite* sprite, Vec3 pos, const std::string& str, const std::string& str2,
                               bool limititem) {
    uiIcon->sprite = sprite;
    // Without `limititem` SetItemInfo need not have run for this picture, so the plain icon
    // returns even if the last picture showed the badge.
    if (!limititem) ShowBadge(false);
    txtName->text = str;
    txtBox->text = str2;
    txtBox->object->SetActive(!str2.empty());
    object->SetAsLastSibling();
    Layout::Rebuild(rectcontens->object);
    PlaceAt(pos);
}

void UIbubblePop::ShowBadge(bool badge) {
    uiIcon->object->SetActive(!badge);
    listLimitBreaker->object->SetActive(badge);
}

// The frame is drawn with its tail at the upper right, and is turned over for the other three corners.
void UIbubblePop::PlaceAt(Vec2 pixels) {
    const Ref<Canvas> canvas = Canvas::Of(*object);
    const Vec2 window = canvas->Size() * canvas->ScaleFactor();
    swidth = Round(window.x);
    sheight = Round(window.y);
    rectT->object->SetLocalPosition(Vec3(rectT->object->Parent()->rect->FromScreen(pixels), 0));

    // A touch on the middle line counts as right or upper: in a window 1280 wide, 640 is right and
    // 639 is left.
    const bool right = pixels.x >= swidth * 0.5f, upper = pixels.y >= sheight * 0.5f;
    const Vec2 size = rectcontens->RealSize();
    rectbubble->size = size;
    rectbubble->pivot = rectcontens->pivot = {right ? 1 : 0, upper ? 1 : 0};
    // The turn below swings the frame across its pivot, so a flipped side is measured from the far
    // edge: a frame 300 wide gets x 10 for a touch on the right, and 290 for one on the left.
    rectbubble->at = {right ? kTailOffset.x : size.x - kTailOffset.x, upper ? kTailOffset.y : size.y - kTailOffset.y};
    rectcontens->at = {kTailOffset.x, upper ? kTailOffset.y : -kTailOffset.y};
    rectbubble->object->SetLocalAngles({upper ? 0 : 180, right ? 0 : 180, 0});
}

void UIbubblePop::OnFrame() {
    if (Input::PointerDown() || Input::BackPressed()) PopupManager::instance()->CloseBubblePop();
    rectbubble->size = rectcontens->RealSize();
}
