// A reward for so many adverts watched, or for so many days of attendance in the events panel. Light turns behind it
// while it can be taken, and it is grey once it has been.
#pragma once

#include "engine/widgets/Widgets.h"

class ListAdAccRwd : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtAdTime;
    Ref<Object> imgRotate;
    Ref<Image> imgIcon;
    Ref<Button> btnIcon;
    bool bAbleGet = false;
    int value = 0;  // the adverts or days that it takes

    // `bGot`: it has been taken. `bGet`: it has been reached.
    void SetRewardIcon(int adTime, int id_lut_item, bool bGot, bool bGet);
    void SetRewardMonthly(int day, int id_lut_item, bool bGot, bool bGet);
    void SetttingData(int id_lut_item, bool bGot, bool bGet);
    void InitLocal(bool bUseAd);
    bool IsAbleGetRwd() const { return bAbleGet; }

    FIELDS(txtAdTime, imgRotate, imgIcon, btnIcon)
};
