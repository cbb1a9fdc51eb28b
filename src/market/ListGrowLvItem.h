// A small field inside a package: a level that the growth package pays for, or a blueprint that the buyer chooses.
#pragma once

#include "engine/widgets/Widgets.h"

class ListGrowLvItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtLv;  // the level, or the name of the choice
    OptionalRef<Label> txtCnt;
    Ref<Image> imgStamp;          // that the level has been paid, or the chosen blueprint
    OptionalRef<Image> imgFocus;  // blinks until something is chosen
    OptionalRef<Button> btnSelect;
    const Sprite* spNone = nullptr;
    int selectLutItem = 0;  // 0: nothing chosen

    void SetGrowListItem(int idx);
    void SetBpPickItem(int idx, std::function<void(ListGrowLvItem& row)> call);

    void OnEnable() override;
    FIELDS(txtLv, txtCnt, imgStamp, imgFocus, btnSelect, spNone)

private:
    void ShowChoice(int id_lut_item);
    Routine CoBtnAnimation();
};
