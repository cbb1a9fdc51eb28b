/*
 * Shows how much food and iron is missing and what it costs in uranium. Each opening replaces the
 * texts, the cells and the callback. Only ClickOk runs that callback; the other two buttons just
 * hide the window.
 */
#include "game/home/ResBuyPopup.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

template struct Registered<ResBuyPopup>;

void ResBuyPopup::SetBuyPopup(const std::string& strTitle, const std::string& strQuestion, int food, int iron,
                              int needUraniumNum, BasePopupDel ok) {
    delOk = std::move(ok);
    object->SetActive(true);
    Utills::AddButtonEvent(btnOk, [this] { ClickOk(); });
    Utills::AddButtonEvent(btnNo, [this] { ClickNo(); });
    Utills::AddButtonEvent(btnExit, [this] { ClickExit(); });
    titleText->text = strTitle.empty() ? "STRKEY#NOTICETITLE" : strTitle;
    questionText->text = strQuestion;
    noText->text = "STRKEY#ONEPNPOP#DEFAULT#NO";
    txtyougot->text = "STRKEY#BLUEPRINT#GOT";
    object->rect->at = Vec2(0);

    const Ref<ResManager> pictures = ResManager::instance();
    size_t cell = 0;
    const auto offer = [&](int amount, const char* picture) {
        // An amount below 1 takes no cell: with food 0 and iron 500, iron stands in the first one.
        if (amount < 1) return;
        formResCells[cell]->SetActive(true);
        resImgs[cell]->sprite = pictures->GetSprite(picture);
        resTexts[cell]->text = Utills::GetComma1000(amount);
        ++cell;
    };
    // Hides the cells of the previous opening, as `offer` only switches on those it fills.
    for (const Ref<Object>& each : formResCells) each->SetActive(false);
    offer(food, "icon_food_01");
    offer(iron, "icon_steel_01");
    imgResOk->sprite = pictures->GetResIcon(EResType::uranium);
    okText->text = std::to_string(needUraniumNum);
}

void ResBuyPopup::ClickOk() {
    object->SetActive(false);
    // Taken out of the member before it runs, so a second click can't run it again, and a callback
    // that opens this window anew doesn't lose the new one.
    if (const BasePopupDel ok = std::exchange(delOk, {})) ok();
}

void ResBuyPopup::ClickNo() { object->SetActive(false); }

void ResBuyPopup::ClickExit() { object->SetActive(false); }
