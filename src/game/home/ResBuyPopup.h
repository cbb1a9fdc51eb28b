// Food and iron that are missing, for uranium.
#pragma once

#include "engine/widgets/Widgets.h"
#include "popups/PopupTypes.h"

// One window for repeated use: SetBuyPopup fills and shows it, and each of its three buttons hides
// it.
class ResBuyPopup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectDepth1;
    Ref<Label> titleText, questionText, okText, noText, txtyougot;
    Ref<Image> imgResOk;
    // The three lists run in parallel: one index stands for a cell, its picture and its amount.
    // Each needs two entries, for food and iron together.
    List<Ref<Object>> formResCells;
    List<Ref<Image>> resImgs;
    List<Ref<Label>> resTexts;
    Ref<Button> btnExit, btnOk, btnNo;
    // Stays here after a refusal, until the next SetBuyPopup replaces it.
    BasePopupDel delOk;

    void SetBuyPopup(const std::string& strTitle, const std::string& strQuestion, int food, int iron,
                     int needUraniumNum, BasePopupDel ok);
    void ClickOk();
    void ClickNo();
    void ClickExit();
    FIELDS(rectDepth1, titleText, questionText, okText, noText, txtyougot, imgResOk, formResCells, resImgs, resTexts,
           btnExit, btnOk, btnNo)
};
