// Asks before a sale, and shows what it brings.
#pragma once

#include "popups/QuestionPopup.h"

class PartsSellPopup : public QuestionPopup {
public:
    Ref<Rect> rectDepth1;  // the window
    Ref<Label> txtyougot;
    List<Ref<Rect>> formResCells;
    List<Ref<Image>> resImgs;
    List<Ref<Label>> resTexts;

    void SetPartsSellPopup(const std::string& strTitle, const std::string& strQuestion, int food, int iron, int core,
                           int uranium, BasePopupDel ok);
    FIELDS(rectDepth1, txtyougot, formResCells, resImgs, resTexts)
};
