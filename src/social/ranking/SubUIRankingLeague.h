// The league table: the seven grades as a staircase, with the player's own step marked.
#pragma once

#include "engine/widgets/Widgets.h"

class SubUIListLeague : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Object> objNameTag;
    Ref<Image> imgEmblem;
    Ref<Label> txtGradeName, txtMedalValue;
    List<Ref<Object>> arrObjStair;
    List<Ref<Image>> arrImgRangking;  // the levels within the grade

    // `level` is the player's, and counts only in her own grade.
    void SetItem(bool mine, const Sprite* emblem, const std::string& name, const std::string& medals, int stairs,
                 int level);
    FIELDS(objNameTag, imgEmblem, txtGradeName, txtMedalValue, arrObjStair, arrImgRangking)
};

class SubUIRankingLeague : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtLeagueTip;
    List<Ref<SubUIListLeague>> arrSubUiListLeague;

    void InitLeague();
    FIELDS(txtLeagueTip, arrSubUiListLeague)
};
