// The crafting page on which materials become other items, by recipe.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewInventoryItem;
class UIInventory;
enum class EInventoryTap;
struct LUTItemMix;

// One material of a recipe: how many the player owns, of how many it takes.
class SubUICraftListIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgIcon;
    Ref<Label> txtValue;

    // True when she has enough for `bycount` crafts. An id below 1 leaves the slot empty.
    bool SetIconAndValue(int id_lut, int need_count, int mycount, int bycount);
    void SetNormalColor();
    void SetGrayColor();
    FIELDS(imgIcon, txtValue)

private:
    void SetStrength(float strength);
};

class SubUICraftItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<UIInventory> uiInven;
    List<Ref<ScrollViewInventoryItem>> listitem;
    Ref<ScrollViewInventoryItem> selectItem;
    Shared<LUTItemMix> selectMixItem;
    int nCraftCount = 1, nSendCraftCount = 1;
    bool bCraft = false;  // All materials and the price are covered.
    float fCraftTime = 2;

    Ref<Rect> rectScrollView;  // holds the recipes
    List<Ref<SubUICraftListIcon>> arrCraftList;
    Ref<Label> txtInvenSelectTitle, txtCraftCount, txtCraftResCount, txtCraft, txtNoRecipe;
    Ref<Image> imgIcon, imgNeedResIcon, imgSlider;
    Ref<Button> btnMinus, btnPluss, btnCrart;
    Ref<Object> objRecipe, objBtnCraft, objChangeVal, objSlider;

    void Init(Ref<UIInventory> inventory);
    void CreateScrollview(EInventoryTap etap);
    void OnSelect(Ref<ScrollViewInventoryItem> cell);
    void OnReSelect();
    void SetNeddItemCount(Shared<LUTItemMix> recipe);
    void SetCount(int count);
    void OnPlus();
    void OnMinus();
    void OnCrart();
    void StopCraft();
    void SwitchCrafbtnWithSlider(bool show);  // the buttons, or else the bar
    int GetMyItemCount(int id_lut_item) const;
    bool CheckMyResWithMix() const;
    void SetGrayScale(Ref<Object> group, bool grey);

    void OnDisable() override;
    FIELDS(fCraftTime, rectScrollView, arrCraftList, txtInvenSelectTitle, txtCraftCount, txtCraftResCount, txtCraft,
           txtNoRecipe, imgIcon, imgNeedResIcon, imgSlider, btnMinus, btnPluss, btnCrart, objRecipe, objBtnCraft,
           objChangeVal, objSlider)

private:
    struct Craft;
    Shared<Craft> running;  // the craft whose bar is on the page
    void Send(const Shared<Craft>& craft);
    Routine CoShowLoading();
};
