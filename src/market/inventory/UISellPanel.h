// Asks how many of an item are to be sold or bought, and shows what they come to. It sends nothing: the count goes
// back to whoever prepared it.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

enum class EResType;
struct MyItem;

class UISellPanel : public UIBase {
public:
    using SellPanelDel = std::function<void(int count, Shared<MyItem> item)>;
    using BuyPanelDel = std::function<void(int count, int id_lut_item)>;

    Ref<Image> imgItemIcon, imgResBackground, imgRes;
    OptionalRef<Image> imgInfoIcon;
    Ref<Label> txtTitle, txtInfoTitle, txtInfoValu, txtGot, txtCount;
    Ref<Button> btnMinus, btnPlus, btnCancel, btnSure, btnExit;
    int infoCount = 1;

    void Init();
    void SetSellBluePrint(Shared<MyItem> item, Action cancel, SellPanelDel sell);
    // `most` 0: no limit.
    void SetBuyItem(int id_lut_item, int most, Action cancel, BuyPanelDel buy);
    // The usual way to cancel: goes back while the panel is shown.
    void CloseIfShown();

    void MinusBtnActive(bool on);
    void PlusBtnActive(bool on);
    void OnMinusSell() { Step(-1); }
    void OnPlusSell() { Step(1); }
    void OnMinusBuy() { Step(-1); }
    void OnPlusBuy();
    void OnSureSell();
    void OnSureBuy();

    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;

    FIELDS(imgItemIcon, imgResBackground, imgRes, imgInfoIcon, txtTitle, txtInfoTitle, txtInfoValu, txtGot, txtCount,
           btnMinus, btnPlus, btnCancel, btnSure, btnExit)

private:
    Shared<MyItem> mybp;  // what is sold
    int buyLutItemId = 0;
    int maxItemNum = 0;  // 0: no limit
    int64_t priceOfOne = 0;
    EResType currency{};
    SellPanelDel sdel;
    BuyPanelDel bdel;

    void Begin(int id_lut_item, int most, int price, int res_type, Action cancel);
    bool Step(int by);
    void ShowCount();
};
