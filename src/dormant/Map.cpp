// What src/map offers by name, though nothing calls it at present.
#include "map/UISector.h"
#include "map/UISectorIcon.h"

void UISector::StartSectorObjCoroutine() {
    AddPanToObjects({scrollPosX, scrollPosY});
    if (mySectorIcon) mySectorIcon->SectorIconTimerStartCoroutine();
}

void UISectorIcon::OutPortarEnd() {
    imgIcon->SetEnabled(true);
    if (uiNpcIcon) uiNpcIcon->Show();
}
