// A flag to choose.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class ScrollViewFlag : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> flag;
    Ref<Object> frameSelect, mark;  // chosen now; the player's own
    Ref<Button> btn;

    void SetFlag(const Sprite* sp, Action chosen, bool own);
    void SetSelect(bool on) { frameSelect->SetActive(on); }
    FIELDS(flag, frameSelect, mark, btn)
};
