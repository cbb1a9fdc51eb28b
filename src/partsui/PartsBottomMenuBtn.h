// One button of the selected part's menu: an icon or a price above its label.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class FadingGroup;
class ResTextList;

// What a button shows and does. Without a label its slot is not used.
struct PartsMenuEntry {
    std::string label, icon;
    Action action = {};
    std::string subIcon = {};  // the resource that it costs
    int resValue = 0;
    std::string time = {};  // until a skill is charged
};

class PartsBottomMenuBtn : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> m_btns_partsmenubtn;
    Ref<Image> imgBg, imgIcon, imgSubIcon;
    Ref<Label> txtValue, txtName;
    Ref<Rect> textGrid;  // the plate that holds the price or the time
    Ref<FadingGroup> group;
    std::string subIcon;
    int resValue = 0;

    void InitBtn();
    void SetBtn(const PartsMenuEntry& entry);
    // Adds its price to those that turn red while the player can't pay them.
    void SetRedLabel(ResTextList& prices);
    void SetBtnAlpha(float alpha);
    FIELDS(m_btns_partsmenubtn, imgBg, imgIcon, imgSubIcon, txtValue, txtName, textGrid, group)

    // Nothing calls these at present.
    void SetTextGrid() {}  // The plate lays itself out.
};
