#include "ship/ShipData.h"

#include "weapons/InterceptorController.h"

void ShipData::RemoveAllItct() {
    for (const auto& craft : listInterceptor)
        if (craft) craft->object->Destroy();
    listInterceptor.clear();
}

void ShipData::CheckPowerSuplyEquip(bool) {}
