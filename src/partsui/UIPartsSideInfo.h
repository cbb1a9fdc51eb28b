// What the selected part is, beside it, and the answers while a part is placed.
#pragma once

#include "engine/objects/Object.h"
#include "engine/widgets/Widgets.h"

class UIPartsSideInfo : public Component {
public:
    OptionalRef<Button> btnOk, btnCancel;
    void Init() {}
    void SetPartsBuyButtonEnable(bool enable) {
        if (btnOk) btnOk->interactable = enable;
    }
    void HideSideInfo() { object->SetActive(false); }
    FIELDS(btnOk, btnCancel)
};
