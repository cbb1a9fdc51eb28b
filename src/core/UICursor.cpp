/*
 * Labels the cursor with the name and colour of the sector icon it is on.
 */
#include "core/UICursor.h"

#include "core/PublicFunc.h"
#include "map/UISectorIcon.h"
#include "resources/ResManager.h"
#include "shared/SectorObject.h"

template struct Registered<UICursor>;

void UICursor::SetName(const Text& name) {
    if (name.Absent()) txtName->text = "UNKNOWN";
    else if (name.find("STRKEY") != name.npos) txtName->text = Localized(name);
    else txtName->text = Label::Escape(name);
}

void UICursor::SetUISectorIcon(Ref<UISectorIcon> icon, Colour colour) {
    uiSectorIcon = icon;
    // Without an icon the label keeps its last text and colour.
    if (!icon) return;
    const SectorObject& place = *icon->sectorObject;
    Text name = place.object_name;
    // For legend ships the rank's name and colour replace the object's name and the colour passed
    // in; the description is not used.
    if (PublicFunc::GetLegendShip(place.pvp_flag) != PublicFunc::ELegendShip::None) {
        std::string ranked, descript;
        PublicFunc::instance()->SetPvpColorAndName(place.pvp_flag, ranked, colour, descript);
        name = ranked;
    }
    txtName->colour = colour;
    SetName(name);
}
