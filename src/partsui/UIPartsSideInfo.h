// The frame that follows the selected part over the screen: its name, state and equipment slots at the left, its
// numbers at the right, and OK and cancel above a part that is being placed.
//
// Sources: UIPartsSideInfo.cpp (what it shows), UIPartsSideInfoSlots.cpp (the equipment slots).
#pragma once

#include "engine/objects/Object.h"
#include "engine/widgets/Widgets.h"

class FadingGroup;
class PartsController;
struct MyItem;

// One of a part's three equipment slots.
class EquipSlotView : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnSlot;
    Ref<Image> imgSlot, imgRank, imgSlotbg, imgSlotGreen;  // item, grade, the mark of an empty slot, highlight

    void ShowItem(const Shared<MyItem>& item);  // none: empty
    void ShowIcon(int id_lut_item);
    FIELDS(btnSlot, imgSlot, imgRank, imgSlotbg, imgSlotGreen)
};

class UIPartsSideInfo : public Component {
public:
    Ref<PartsController> partsController;  // none while it is hidden
    int nSelectBtn = 0;                    // the highlighted empty slot, from 1; 0: none
    Shared<MyItem> tempSelectItem;         // waits to be put into a slot
    int tempSelectHole = 0;                // the slot that was tapped last on the equipment screen

    // The frame
    Ref<FadingGroup> group;
    Ref<Rect> rectTransform, rectOK, rectCancel;
    Ref<Button> btnOk, btnCancel;
    float distanceBtns = 160, distanceRectY = 60;

    // The left block. Each list holds the measure on the equipment screen, then that at home.
    Ref<Rect> rectLeft, leftRect, leftLine, inputRect, rectPartsNameLv, rectEquipbox;
    List<float> rectHeignt{308, 147}, equipBoxposy{0, -20.5f}, partsNameposy{105, 73};
    List<float> leftrectposy{200, 200}, leftrectsizey{200, 200}, leftlineposy{200, 200}, leftlinesizey{200, 200};
    Ref<InputField> inputPartsName;
    Ref<Label> placeholderPartsName, txtPartsLv, txtPartsName, txtPartsLv2, txtPercentage, txtPower;
    Ref<Image> imgProgress, imgMask;
    Ref<Object> objSlots;
    List<Ref<EquipSlotView>> slots;
    Ref<Button> btnSlot1, btnAllUnEquip, btnMask;

    // The right block
    Ref<Rect> rectRight, rectPower, rectProgress2;
    Ref<Label> txthp, txtdpsp, txtdpspval, txtProgress2;
    Ref<Image> dpsp, imgProgress2, imgProducticon;
    Ref<Button> iconMissileType, iconDamageType, imgSkill;
    Colour coldps, colsp, colfood, coliron, colsckil;

    void Init();
    // Unless it is forced, nothing happens for the part that is shown already.
    void SetParts(Ref<PartsController> parts, bool forced);
    void HideSideInfo();
    void RefreshDurability();
    void SetEquipMode(bool equip);
    void SetRightInfo();
    void SetPartsBuyButtonEnable(bool enable);
    // Whether one of its blocks, or the handle of its part, leaves no room for something that belongs to another part.
    bool Crowds(const PartsController& part, const Rect& shown) const;

    // The part's name
    void SetPartsName(const PartsController& parts);
    char32_t ValidateInput(const std::string& text, int charIndex, char32_t addedChar);
    void CheckTextSize(const std::string& text);
    void TextMeshUpdated(const std::string& text);

    // Slots count from 1; `item` is what the slot holds.
    void OnSlotBtn(Shared<MyItem> item, int slot);
    void OnSlotBtn1ForTuto(Shared<MyItem> arr_my_item);
    void OnAllEquipOff();
    void ShowMaskImage(Shared<MyItem> item);
    void HideMaskImage();
    void StartEquipNeedSelectAnimation();
    void ChangeIcon(const MyItem& item);

    void OnLateFrame() override;
    FIELDS(group, rectTransform, rectOK, rectCancel, btnOk, btnCancel, distanceBtns, distanceRectY, rectLeft, leftRect,
           leftLine, inputRect, rectPartsNameLv, rectEquipbox, rectHeignt, equipBoxposy, partsNameposy, leftrectposy,
           leftrectsizey, leftlineposy, leftlinesizey, inputPartsName, placeholderPartsName, txtPartsLv, txtPartsName,
           txtPartsLv2, txtPercentage, txtPower, imgProgress, imgMask, objSlots, slots, btnSlot1, btnAllUnEquip,
           btnMask, rectRight, rectPower, rectProgress2, txthp, txtdpsp, txtdpspval, txtProgress2, dpsp, imgProgress2,
           imgProducticon, iconMissileType, iconDamageType, imgSkill, coldps, colsp, colfood, coliron, colsckil)

private:
    void ShowNewName();
    void SizeFrame();
    Routine CoHide();
    void ShowValueRow(const char* caption, int value, Colour colour);
    void ShowWeaponIcons(int kind_missile, int damageType);
    void ShowProgressRow(float width, float fill, Colour colour, const std::string& text);
    void ShowHarvest();
    void ShowSkillCharges();

    void ShowSlots();
    void HighlightSlot(int slot);  // 0: none
    void TakeOut(const Shared<MyItem>& item);
    Routine CoEquipNeedSelect();
};
