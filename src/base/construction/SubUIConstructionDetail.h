// The blueprints that the part selected in the shop needs, and which of them the player has.
#pragma once

#include "engine/widgets/Label.h"

struct GeneralLUTParts;

class SubUIConstructionDetail : public Component {
public:
    static constexpr bool kOnCanvas = true;
    List<Ref<Image>> arrImgBpSet;
    List<Ref<Label>> arrTxtBpCount, arrTxtBpNumber;

    void SetBluePrintInfo(const GeneralLUTParts& row);  // hides itself for a part that needs none
    FIELDS(arrImgBpSet, arrTxtBpCount, arrTxtBpNumber)
};
