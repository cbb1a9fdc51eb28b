/*
 * Asks a question whose two answers can each show a resource icon and an amount. The texts are set
 * first and ShowPrice then overwrites those of answers that have a price.
 */
#include "popups/BasePopupSelectRes.h"

#include "resources/ResManager.h"

template struct Registered<BasePopupSelectRes>;

void BasePopupSelectRes::SetBasePopupRes(const std::string& strTitle, const std::string& strQuestion,
                                         const std::string& strOk, const std::string& strNo, int okValue, int noValue,
                                         EResType resTypeOk, EResType resTypeNo, BasePopupDel ok, BasePopupDel no,
                                         BasePopupDel exit) {
    SetUsualTexts();
    titleText->text = strTitle;
    if (!strOk.empty()) okText->text = strOk;
    if (!strNo.empty()) noText->text = strNo;
    // Without an `exit`, leaving counts as the second answer, so `no` is copied here and not
    // moved.
    Ask(strQuestion, std::move(ok), no, exit ? std::move(exit) : no);
    ShowPrice(*imgResOk, *okText, resTypeOk, okValue);
    ShowPrice(*imgResNo, *noText, resTypeNo, noValue);
}

void BasePopupSelectRes::ShowPrice(Image& icon, Label& text, EResType type, int value) {
    icon.object->SetActive(type != EResType::none);
    // Leaves the answer's text alone; with a resource, a value of 50 replaces it with "50".
    if (type == EResType::none) return;
    icon.sprite = ResManager::instance()->GetResIcon(type);
    text.text = std::to_string(value);
}
