// A list that tells whether a finger holds it. The ship below the screen's widgets leaves such a finger alone, also
// when it slides off the list.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollRectWithDrag : public ScrollView {
public:
    bool bdrag = false;

    void OnWheel(const Pointer& pointer) override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
};
