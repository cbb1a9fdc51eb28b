// The name tag of a map icon. All tags lie in one layer above the ships, and each makes way for the controls and for
// the tags that were placed before it, so that none is ever half covered.
#pragma once

#include "engine/widgets/Canvas.h"

class MapNameTag : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectPlate, rectPointer;

    // Hangs the plate below other tags and ships, and slides it sideways where that is nearer or a control is in the
    // way; where there is no room near its pointer it fades. A plate that stays is added to `tags`. All areas are in
    // the measure of `screen`.
    void MakeWay(const Object& screen, const List<Area>& controls, const List<Area>& ships, List<Area>& tags);
    // Of the icon, which fades the tag along with itself.
    void SetIconAlpha(float alpha) { object->Get<CanvasGroup>()->alpha = alpha * roomAlpha; }
    FIELDS(rectPlate, rectPointer)

private:
    // Where a plate has room that begins its search at `plate`, if it has.
    std::optional<Area> FindRoom(Area plate, Area home, float tip, const List<Area>& controls,
                                 const List<Area>& others) const;
    std::optional<Area> FindNearestRoom(Area home, float tip, const List<Area>& controls,
                                        const List<Area>& others) const;
    float roomAlpha = 0;
};
