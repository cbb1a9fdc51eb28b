// Asks which material goes into a new piece of equipment, if any.
#pragma once

#include "popups/Popup.h"

// The button of one material.
class SubUIAddMatterial : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnIcon;
    Ref<Image> imgIcon;
    Ref<Object> chosenMark;
    Ref<Label> txtCount, txtError, txtName;
    int id_lut_item = 0;
    bool bSelect = false, bGray = false;

    // `chosen` hears the material when it is selected, and 0 when it no longer is.
    void ResetBtn(int material, int owned, std::function<void(int)> chosen, bool selected);
    void OnSelect();
    void OnUnSelect();
    void SetGrayScale() { ShowGrey(true); }
    void SetUnGrayScale() { ShowGrey(false); }
    FIELDS(btnIcon, imgIcon, chosenMark, txtCount, txtError, txtName)

private:
    std::function<void(int)> callBack;
    void ShowGrey(bool grey);
    void ShowSelected(bool selected);
};

class SubUICraftEquipSelectMat : public Popup {
public:
    List<Ref<SubUIAddMatterial>> arrSubUImat;
    Ref<Button> btnOk, btnExit;
    Ref<Label> txtTitle;
    int id_lut_item = 0;  // 0: none

    // OK leaves the closing to `callBackOk`.
    void ResetPop(std::function<void(int)> callBackOk, BasePopupDel callBackExit, int lut_item);
    void OnClickBG() { HideAfter(exitCallback); }
    FIELDS(arrSubUImat, btnOk, btnExit, txtTitle)

private:
    BasePopupDel exitCallback;
    void Select(int material);
};
