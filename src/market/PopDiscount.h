// The badge that says how many percent a package saves.
#pragma once

#include "engine/widgets/Label.h"

class PopDiscount : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtPercent1;
    OptionalRef<Label> txtPercent2;  // its shadow, where a template has one

    void SetPercent(int value);

    FIELDS(txtPercent1, txtPercent2)
};
