// One buff of a raid's boss: its icon and its strength. A tap tells what it does.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class ScrollViewGuildBattleBuff : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgIcon;
    Ref<Label> txtPercent;
    Ref<Button> btnItem;
    bool bused = false;

    void SetItem(int type, int per, Action tapped);
    void SetUsed(bool used) { bused = used; }
    void CheckUsed() { object->SetActive(bused); }
    FIELDS(imgIcon, txtPercent, btnItem)

    // Nothing calls these at present.
    bool GetUsed() const { return bused; }
};
