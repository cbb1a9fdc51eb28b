// How a kind of part looks at each of its ten levels.
#pragma once

#include "engine/widgets/Widgets.h"

class UIListTestIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    List<Ref<Rect>> arrRect;
    List<Ref<Image>> arrPartsIcon;
    List<Ref<Label>> arrPartsTxt;

    void SetItem(int kind_parts);
    FIELDS(arrRect, arrPartsIcon, arrPartsTxt)
};
