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
    bool GetVisible() const;
    FIELDS(sprPwIcon)
};
