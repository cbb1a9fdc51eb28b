// The button of one formation on the side bar.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

// One button serves for all states: each setter picks a sprite and passes it with the tap to
// ShowIcon or ShowNumber.
class ButtonFormation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    // spLock and spAdd are drawn as icons on top of spNomarl; the other three are backgrounds
    // behind the number.
    const Sprite *spLock = nullptr, *spAdd = nullptr, *spNomarl = nullptr, *spSelect = nullptr, *spImpossible = nullptr;
    Ref<Button> btn;
    Ref<Image> icon;
    Ref<Label> txtFormation;

    void SetLockBtn(Action tap) { ShowIcon(spLock, std::move(tap)); }
    void SetAddBtn(Action tap) { ShowIcon(spAdd, std::move(tap)); }
    void SetImpossible(int number, Action tap) { ShowNumber(spImpossible, number, std::move(tap)); }
    void SetSelect(int number, Action tap) { ShowNumber(spSelect, number, std::move(tap)); }
    void SetNormal(int number, Action tap) { ShowNumber(spNomarl, number, std::move(tap)); }
    // Changes the number alone; background and tap stay as they are.
    void SetIndex(int number);
    Rect& GetRectTransform() const;
    FIELDS(spLock, spAdd, spNomarl, spSelect, spImpossible, btn, icon, txtFormation)

private:
    void ShowIcon(const Sprite* sprite, Action tap);
    void ShowNumber(const Sprite* background, int number, Action tap);
};
