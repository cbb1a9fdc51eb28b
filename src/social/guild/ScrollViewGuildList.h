// A guild in the list of those that the player might join.
#pragma once

#include "engine/widgets/Widgets.h"

struct NxGuildInfo;

class ScrollViewGuildList : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgEmblem;
    Ref<Label> txtGuildName, txtGuildLv, txtGuildCurrent, txtGuildNeed;
    Ref<Button> btn;
    // Shared with whoever filled the row, so the record can change underneath it; the labels
    // follow at the next ReSetGuildInfo.
    Shared<NxGuildInfo> info;

    void SetGuildInfo(Shared<NxGuildInfo> guild, std::function<void(ScrollViewGuildList& cell)> tapped);
    void ReSetGuildInfo();
    // A selected row can't be tapped again until UnSelectItem frees it.
    void SelectItem() { btn->interactable = false; }
    void UnSelectItem() { btn->interactable = true; }
    FIELDS(imgEmblem, txtGuildName, txtGuildLv, txtGuildCurrent, txtGuildNeed, btn)
};
