// Makes the links in the text of its label work: they light up under the pointer and open what their id names.
#pragma once

#include "engine/widgets/Widgets.h"

class UIRichTextLink : public Component {
public:
    static constexpr bool kOnCanvas = true;
    bool doesColorChangeOnHover = true;
    Colour hoverColor{60 / 255.0f, 120 / 255.0f, 1, 1};

    void OnCreate() override;
    void OnLateFrame() override;
    void OnClick(const Pointer& pointer) override;
    FIELDS(doesColorChangeOnHover, hoverColor)

private:
    Ref<Label> label;
    std::string current;  // the link under the pointer
};
