/*
 * Instantiates Registered for the components of its header; one that is added there gets its own
 * line here.
 */
#include "dormant/SmallComponents.h"

template struct Registered<HealthController>;
template struct Registered<PartsBuyPopup>;
template struct Registered<ModalpopController>;
template struct Registered<UIDialogPanel>;
template struct Registered<MissileMove>;
template struct Registered<DestroyEffect>;
template struct Registered<UIShipEditAddItct>;
template struct Registered<TextOutLine>;
