// The marks over a part: it gets more power from the power system.
#pragma once

#include "engine/objects/Component.h"

class PartsController;
class SpriteRenderer;

class UIImagePop : public Component {
public:
    Ref<PartsController> partsController;
    Ref<SpriteRenderer> sprPwIcon;

    void SetIcon(PartsController& parts);
    void SetVisiblePw(bool show);
    void SetVisibleHp(bool /*show*/) {}  // Parts that a healer reaches get no mark.
    void CheckVisible();                 // The holder is shown only while its mark is.
    bool GetVisible() const;
    FIELDS(sprPwIcon)
};
