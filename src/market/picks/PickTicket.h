// The picture of a ticket for a draw: its colour says what is drawn, its letter how good the prize can be.
#pragma once

#include "engine/widgets/Graphic.h"

class PickTicket : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgPick, imgPickGrade;
    const Sprite *spPickY = nullptr, *spPickR = nullptr, *spPickP = nullptr, *spPickG = nullptr, *spPickB = nullptr;
    const Sprite *spGradeC = nullptr, *spGradeB = nullptr, *spGradeA = nullptr;

    // For an item that Goods::IsPickTicket.
    void SetTicket(int id_lut_item);

    FIELDS(imgPick, imgPickGrade, spPickY, spPickR, spPickP, spPickG, spPickB, spGradeC, spGradeB, spGradeA)
};
