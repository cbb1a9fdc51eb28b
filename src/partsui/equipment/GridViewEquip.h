// A cell of a grid of equipment or of blueprints.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

struct MyItem;

class GridViewEquip : public Component {
public:
    static constexpr bool kOnCanvas = true;
    static constexpr int kEquipmentPage = 0, kBlueprintPage = 1;
    Ref<Image> imgEquipIcon, imgEquipRank, imgEquipMark, imgbg;
    OptionalRef<Image> imgEquipUsed;  // A saved formation uses the item.
    Ref<Button> btnEquip;
    Ref<Label> txtCount;
    List<const Sprite*> arrImgNormar, arrSpBg;  // by page
    List<Colour> arrColbgColor;
    Shared<MyItem> equipItem;
    bool bused = false;

    void SetEquipGrid(Shared<MyItem> item, Action tap, int page, int count);
    void SetNull();
    // It can't be mixed with what has been chosen; a tap says why.
    void SetGrayScale();
    void SetUnGrayScale();
    FIELDS(imgEquipIcon, imgEquipRank, imgEquipMark, imgbg, imgEquipUsed, btnEquip, txtCount, arrImgNormar, arrSpBg,
           arrColbgColor)
};
