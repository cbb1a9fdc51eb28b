// Components that templates may name and none does. They have no behaviour of their own.
#pragma once

#include "battle/parts/PartsController.h"
#include "engine/widgets/Widgets.h"
#include "partsui/PartsSellPopup.h"

class HealthController : public PartsController {};

// The same question as before a sale, before a purchase.
class PartsBuyPopup : public PartsSellPopup {};

class ModalpopController : public Component {};
class UIDialogPanel : public Component {};

// Marks an object as something that a missile carries along.
class MissileMove : public Component {};

class UIShipEditAddItct : public Component {
public:
    OptionalRef<ScrollView> sr;
    FIELDS(sr)
};
