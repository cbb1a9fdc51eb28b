// A question with two answers; the Return key gives the first one.
#pragma once

#include "popups/QuestionPopup.h"

class BasePopupSelect : public QuestionPopup {
public:
    QuestionCause cause;

    void SetBasePopup(const std::string& strQuestion, BasePopupDel ok, BasePopupDel no, EUraniumBuyType type,
                      int uranium);
    // Empty texts stay as usual. The cross and the back key give the second answer, but where there is an `exit` the
    // back key calls that.
    void SetBasePopup(const std::string& strTitle, const std::string& strQuestion, const std::string& strOk,
                      const std::string& strNo, BasePopupDel ok, BasePopupDel no, BasePopupDel exit,
                      EUraniumBuyType type, int uranium);
    void OnFrame() override;
};
