// The drawer of notices at the side of the home screen.
#pragma once

#include "engine/Component.h"

class ModalPopScrollView : public Component {
public:
    bool bOpen = false;
    // Opens again when the player had left it open.
    void AutoOpenModal();
};
