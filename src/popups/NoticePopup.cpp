/*
 * Fills and shows the banner, and reports its end once, whether its clip has run out or EndNow
 * cuts it short.
 */
#include "popups/NoticePopup.h"

#include "resources/ResManager.h"

template struct Registered<NoticePopup>;

void NoticePopup::SetNoticePopup(const std::string& str, bool bGreen, std::function<void()> call) {
    callback = std::move(call);
    object->SetAsLastSibling();  // what refuses an answer is read in front of the question
    uiTxt->colour = bGreen ? colorGreenText : colorRedText;
    imgGood->object->SetActive(bGreen);
    imgBad->object->SetActive(!bGreen);
    const bool isKey = str.find("STRKEY") != str.npos;
    ShowText(isKey ? Localized(str) : str, "NoticePopup");
}

void NoticePopup::EndNow() {
    Hide();
    CBEndNotipop();
}

void NoticePopup::CBEndNotipop() {
    // Emptied before the call, so that the callback can set up the next notice with a callback of
    // its own.
    if (const auto ended = std::exchange(callback, {})) ended();
}
