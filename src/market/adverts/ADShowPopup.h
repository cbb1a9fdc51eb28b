// Asks whether the player wants to watch an advert, with texts of the caller's and the one reward that it pays.
#pragma once

#include "popups/QuestionPopup.h"

class ADShowPopup : public QuestionPopup {
public:
    Ref<Label> txtyougot, resTexts, itemTexts;
    Ref<Object> formResCells, formItemCells;
    Ref<Image> resImgs, itemImgs;

    // It shows the first resource of which there is any, or else the item. The cross and the back key count as `no`.
    void SetADShowPopup(const std::string& strTitle, const std::string& strQuestion, const std::string& strOk,
                        const std::string& strNo, int food, int iron, int core, int uranium, int id_lut_item,
                        int itemCount, BasePopupDel ok, BasePopupDel no);

    FIELDS(txtyougot, resTexts, itemTexts, formResCells, formItemCells, resImgs, itemImgs)
};
