#include "weapons/HudTextManager.h"

static const Registered<HudTextManager> registered;

void HudTextManager::SetVisibleHuds(bool visible) {
    if (objTexts) objTexts->SetActive(visible);
}
