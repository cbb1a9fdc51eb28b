// Small components that templates may name and none does.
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

// Keeps the outline of the label on its object at one width.
class TextOutLine : public Component {
public:
    static constexpr bool kOnCanvas = true;
    float fwidth = 0.2f;
    void OnCreate() override { OnLateFrame(); }
    void OnLateFrame() override {
        if (const Ref<Label> label = object->Get<Label>()) label->outline = fwidth;
    }
    FIELDS(fwidth)
};

// Destroys its object two seconds after it appeared, or as soon as it is hidden.
class DestroyEffect : public Component {
public:
    void OnStart() override {
        CallLater(2, [this] { object->Destroy(); });
    }
    void OnDisable() override { object->Destroy(); }
};

class UIShipEditAddItct : public Component {
public:
    OptionalRef<ScrollView> sr;
    FIELDS(sr)
};
