/*
 * Labels a cursor with the name and colour of the icon it follows, and turns that label to suit
 * the cursor's angle.
 */
#include "core/widgets/UICursor.h"

#include "core/player/PublicFunc.h"
#include "map/UISectorIcon.h"
#include "resources/ResManager.h"
#include "shared/SectorObject.h"

template struct Registered<UICursor>;

void UICursor::LocalEulerAngle(float degrees) {
    (plate ? plate->object : txtName->object)->SetLocalAngles({0, 0, degrees});
    if (!plate) return;
    const Vec2 outwards(-std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees)));
    // At 0 degrees outwards is (-1, 0), clamped to (-0.5, 0), so the pivot lands at (0, 0.5), the
    // middle of the left edge.
    plate->pivot = 0.5f + glm::clamp(outwards, -0.5f, 0.5f);
}

void UICursor::SetName(const Text& name) {
    if (name.Absent()) txtName->text = "UNKNOWN";
    else if (name.find("STRKEY") != name.npos) txtName->text = Localized(name);
    else txtName->text = Label::Escape(name);
}

void UICursor::SetUISectorIcon(Ref<UISectorIcon> icon, Colour colour) {
    uiSectorIcon = icon;
    if (!icon) return;
    const SectorObject& place = *icon->sectorObject;
    Text name = place.object_name;
    // The colour is this method's own copy, so the rank's colour can replace it before label and
    // arrow take it.
    if (PublicFunc::GetLegendShip(place.pvp_flag) != PublicFunc::ELegendShip::None) {
        std::string ranked, descript;
        PublicFunc::instance()->SetPvpColorAndName(place.pvp_flag, ranked, colour, descript);
        name = ranked;
    }
    txtName->colour = colour;
    if (imgArrow) imgArrow->colour = colour.AsInk();
    SetName(name);
}
