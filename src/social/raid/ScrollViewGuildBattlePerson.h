// A member who has fought a raid's boss, and how much of it she has destroyed.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

struct NxRaidRank;

class ScrollViewGuildBattlePerson : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgflag, imgProgress;
    Ref<Label> txtRank, txtName, txtPerc;
    Ref<Button> btnSituation;
    Shared<NxRaidRank> nxinfo;

    void SetItem(Shared<NxRaidRank> rank, int idx, Action tapped);  // idx counts from 0
    FIELDS(imgflag, imgProgress, txtRank, txtName, txtPerc, btnSituation)
};
