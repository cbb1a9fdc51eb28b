// A small badge in the two colours of a paint.
#pragma once

#include "engine/widgets/Graphic.h"

class ListPainting : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Image> imgIcon, imgBg;        // in the main colour
    OptionalRef<Image> imgSubIcon, imgSubBg;  // in the secondary colour

    void SetPainting(int id_lut_item);
    FIELDS(imgIcon, imgBg, imgSubIcon, imgSubBg)
};
