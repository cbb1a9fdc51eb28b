// A label with a part's level that stays at the part's lower left corner, whatever the camera does.
#pragma once

#include "engine/widgets/Label.h"

class PartsController;

class UIOnGameObject : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtLv;
    Ref<PartsController> parentParts;

    void SetLvInfo(PartsController& parts);
    void OnLateFrame() override;
    FIELDS(txtLv)
};
