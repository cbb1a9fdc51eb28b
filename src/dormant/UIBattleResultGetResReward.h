// A badge with the amount of one resource that a battle has brought, in a large and a small form.
#pragma once

#include "engine/widgets/Widgets.h"

enum class EResType;

class UIBattleResultGetResReward : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgBigIcon, imgIcon;
    Ref<Label> txtBigResAmount, txtResAmount;

    void SetItem(EResType etype, int64_t value);
    FIELDS(imgBigIcon, imgIcon, txtBigResAmount, txtResAmount)
};
