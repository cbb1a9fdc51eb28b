// A question whose answers say what they cost.
#pragma once

#include "popups/QuestionPopup.h"

enum class EResType;

class BasePopupSelectRes : public QuestionPopup {
public:
    Ref<Image> imgResOk, imgResNo;

    // An answer with a resource shows its amount in place of its text; one without either shows the usual text.
    void SetBasePopupRes(const std::string& strTitle, const std::string& strQuestion, const std::string& strOk,
                         const std::string& strNo, int okValue, int noValue, EResType resTypeOk, EResType resTypeNo,
                         BasePopupDel ok, BasePopupDel no, BasePopupDel exit);
    FIELDS(imgResOk, imgResNo)

private:
    static void ShowPrice(Image& icon, Label& text, EResType type, int value);
};
