// How a battle of the logbook went, and what the player's side lost in it.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewItem;
struct BattleLog;

// Against another player's ship.
class SubUICommonBattle : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgResult;
    Ref<Label> txtResult, txtMedal;
    Ref<Button> btnGotoShip;
    Ref<Object> losses, objLossesTitle;
    Ref<ScrollViewItem> scrollItem;

    void SetItem(const Shared<BattleLog>& data);
    // Shows the opponent's ship as it is now.
    void GotoShip();

    FIELDS(imgResult, txtResult, txtMedal, btnGotoShip, losses, objLossesTitle, scrollItem)

private:
    Shared<BattleLog> lastBattleLog;
};

class SubUIColonyBattle : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgResult;
    Ref<Label> txtResult, txtLv, txtName;
    Ref<Rect> rectColony;
    Ref<Object> losses, objLossesTitle;
    Ref<ScrollViewItem> scrollItem;

    void SetItem(const BattleLog& data);

    FIELDS(imgResult, txtResult, txtLv, txtName, rectColony, losses, objLossesTitle, scrollItem)
};
