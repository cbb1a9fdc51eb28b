// The buttons at the sides of the home screen, and the windows that they hold.
#pragma once

#include "engine/Component.h"

class ModalPopScrollView;

class UIMainSideBtn : public Component {
public:
    Ref<ModalPopScrollView> modalController;
};
