// Shields the screen from touches while something runs. It gives way where it would lock the player out: in a battle,
// over the sector map and the events, and in any case after enough taps.
#pragma once

#include "engine/widgets/Widgets.h"

class UICantTouchButton : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnObj;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    FIELDS(btnObj)

private:
    int count = 0;  // taps since it was shown
    void OnTap();
};
