// A message with one button. The large one has room for long texts.
#pragma once

#include "popups/Popup.h"

class BasePopup : public Popup {
public:
    Ref<Label> txtTitle, txtConfirm, questionText;
    Ref<Button> okBtn, exitBtn;
    BasePopupDel del;

    void SetBasePopup(const std::string& title, const std::string& strQuestion, BasePopupDel closed);
    void SetBaseLargePopup(const std::string& title, const std::string& text, BasePopupDel closed) {
        SetBasePopup(title, text, closed);
    }
    void ClickOk();
    FIELDS(txtTitle, txtConfirm, questionText, okBtn, exitBtn)
};
