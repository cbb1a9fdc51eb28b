// One part in a flat picture of a ship.
#pragma once

#include "engine/widgets/Graphic.h"
#include "shared/Records.h"

struct GeneralLUTParts;

class PartsController2DIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Shared<Parts> dataParts;
    Shared<GeneralLUTParts> generalLutParts;
    int partsSizeX = 1, partsSizeY = 1;  // cells

    // The layers of its pictures. The finished picture of a ship has them beside the part, each layer over the one
    // before.
    List<Ref<Image>> listBottomImg, listMainImg, listTopImg;
    List<Ref<Image>> listMain, listSub;  // painted in the main and in the secondary colour

    Shared<GeneralLUTParts> InitPart(Shared<Parts> parts);
    void ChangePainting(int id_lut_item, int is_influencer);
    void OnCreate() override;
    FIELDS(partsSizeX, partsSizeY)
};
