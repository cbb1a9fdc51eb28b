// One of the colony panel's five slots.
#pragma once

#include "engine/widgets/Label.h"

struct MyColony;

class UIMyColony : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtLv, txtName;
    Ref<Image> imgIcon;
    Shared<MyColony> colonyData;
    int64_t sumHp = 0, sumDps = 0;  // Of its parts and its guard.

    void Init(Shared<MyColony> data);  // Without a colony the slot hides.
    std::string GetHp() const;
    std::string GetDps() const;
    std::string GetProduct() const;  // The store, and how long it takes to fill.
    std::string GetFillTime() const;
    FIELDS(txtLv, txtName, imgIcon)
};
