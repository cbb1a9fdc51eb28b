#include "core/widgets/UICenterTxtBg.h"

#include "core/PublicVar.h"

template struct Registered<UICenterTxtBg>;

constexpr float kWidthKeptFree = 480;  // of the screen, at the right of the box
constexpr float kNarrowest = 240;      // for boxes that stand far to the right

void UICenterTxtBg::InitText(const std::string& text) {
    txtChild->text = text;
    Layout::Rebuild(object);
}

void UICenterTxtBg::SetText(const std::string& text) {
    sizeFitter1->most.x = std::max(kNarrowest, PublicVar::originMapW - imgBg->object->rect->at.x - kWidthKeptFree);
    InitText(text);
}
