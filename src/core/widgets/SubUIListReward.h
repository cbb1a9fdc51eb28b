// A line of a list of rewards: what for, and what it brings.
#pragma once

#include "engine/widgets/Widgets.h"

class SubUIListReward : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtTitle, txtValue;
    Ref<Image> imgResIcon;

    // Without a picture the line keeps the one that it has.
    void SetItem(const std::string& title, const Sprite* picture, const std::string& value);
    FIELDS(txtTitle, txtValue, imgResIcon)
};
