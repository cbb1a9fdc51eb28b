// A box as large as its text, which breaks into lines before the box leaves the screen.
#pragma once

#include "engine/widgets/Layout.h"
#include "engine/widgets/Widgets.h"

class UICenterTxtBg : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtChild;
    Ref<Image> imgBg;
    Ref<Fitter> sizeFitter1;  // of the text

    void InitText(const std::string& text);
    // Also limits the width, by where the background stands now.
    void SetText(const std::string& text);
    FIELDS(txtChild, imgBg, sizeFitter1)
};
