// One piece of equipment with its effect, and a button whose action is the caller's.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

struct LUTEquip;
struct MyItem;

class SubUIEquipInfo : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgEquipFrame, imgEquipIcon, imgEquipMark, imgEquipRank, imgEquipRank2;
    Ref<Label> txtEquipName, txtEquipDesc1, txtEquipDesc2, txtBtnName;
    Ref<Button> btnBtn1, btnBG;
    Ref<Object> closeMark;  // shown where a tap on the background closes the pane
    const Sprite *spBtnIn = nullptr, *spBtnOut = nullptr;
    Shared<MyItem> selectItem;
    Shared<LUTEquip> lutEquip;

    // The take-out form has a label of its own. Whether the button shows stays as it was.
    void SetEquipItem(Shared<MyItem> item, bool takeOut, const std::string& label, Action action, Action close);
    void CheckAbleEquip(int kind_parts);  // The button shows only when the item fits.
    void ShowEquipButton();
    void HideEquipButton();
    FIELDS(imgEquipFrame, imgEquipIcon, imgEquipMark, imgEquipRank, imgEquipRank2, txtEquipName, txtEquipDesc1,
           txtEquipDesc2, txtBtnName, btnBtn1, btnBG, closeMark, spBtnIn, spBtnOut)
};
