// One of the two slots whose items are mixed.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

struct LUTEquip;
struct MyItem;

class SubUIEquipMixList : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgEquipBg, imgEquipFrame;
    OptionalRef<Image> imgEquipIcon, imgEquipKind, imgEquipRank;
    Ref<Label> txtEquipSelect;  // shown while it is empty
    Ref<Button> btnEquipSelect;
    const Sprite *spSelectFrame = nullptr, *spNormalFrame = nullptr;
    Shared<MyItem> myItem;
    Shared<LUTEquip> lutEquip;

    void UnSetEquip(Action tap);
    void SetEquip(Shared<MyItem> item);
    void SetItem(Shared<MyItem> item);  // without badges, as for a blueprint
    // Whether the next pick goes into it.
    void SelectItem();
    void UnSelectItem();
    FIELDS(imgEquipBg, imgEquipFrame, imgEquipIcon, imgEquipKind, imgEquipRank, txtEquipSelect, btnEquipSelect,
           spSelectFrame, spNormalFrame)
};
