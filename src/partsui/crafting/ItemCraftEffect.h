// Presents what was crafted, made, mixed or bought, until the player taps.
#pragma once

#include "popups/celebrations/Celebration.h"

class ListLimitBreaker;
class ScrollViewPainting;
struct LUTItem;
struct MyItem;

class ItemCraftEffect : public Celebration {
public:
    Ref<Label> txtItemName, txtItemCount;
    Ref<Rect> rectBg;  // the icon's frame
    Ref<Image> itemIcon, imgTitle, imgEquipKind, imgEquipRank;
    const Sprite *spCraftCom = nullptr, *spCombinCom = nullptr;  // the signs
    const Sprite* spFrame = nullptr;                             // of what has no grade
    OptionalRef<ListLimitBreaker> listLimit;
    OptionalRef<ScrollViewPainting> listPainting;
    OptionalRef<Object> objBuyCom;  // the sign over what was bought

    ItemCraftEffect() : Celebration(EUiAnimation::craft_show, EUiAnimation::craft_hide) {}
    // The product of a recipe.
    void SetPopup(Shared<LUTItem> item, int count, BasePopupDel closed);
    // A piece of equipment that was made, or else combined.
    void SetPopup(Shared<MyItem> item, bool craft, BasePopupDel closed);
    // An item from a shop; its count is not shown.
    void SetPopup(Shared<MyItem> item, bool buy, int count, BasePopupDel closed);
    // A resource from the special shop.
    void SetPopup(int id_lut_item, bool buy, int count, BasePopupDel closed);
    FIELDS(txtItemName, txtItemCount, rectBg, itemIcon, imgTitle, imgEquipKind, imgEquipRank, spCraftCom, spCombinCom,
           spFrame, listLimit, listPainting, objBuyCom)

private:
    void Begin(int id_lut_item, bool bought, const Sprite* title, BasePopupDel closed);
    void ShowEquipment(MyItem& item);
    void Present(const std::string& name, const std::string& count);
};
