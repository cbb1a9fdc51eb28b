// One received thing: a resource, an item, a piece of equipment, paint or an upgrade module.
#pragma once

#include "engine/widgets/Widgets.h"

class ListLimitBreaker;
class ScrollViewPainting;

class SubUIRwdItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgItemIcon, imgItemKind, imgItemGrade;
    OptionalRef<Label> txtItemName;
    Ref<Label> txtItemCount;
    Ref<ListLimitBreaker> objBreak;
    Ref<ScrollViewPainting> objPaint;

    void SetItem(int id_lut_item, const std::string& itemname, int count, int grade);
    FIELDS(imgItemIcon, imgItemKind, imgItemGrade, txtItemName, txtItemCount, objBreak, objPaint)
};
