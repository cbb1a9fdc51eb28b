// The Collector's exchange. He takes bottle caps, cat food and credit cards, each on a tab of its own, and has only so
// many of each product. His list is renewed when its time is up, or earlier for uranium.
#pragma once

#include "core/widgets/UIBase.h"
#include "market/inventory/ScrollViewCollector.h"

class UIButton;
struct CCollectorItem;
struct DoBuyCollectorShopOupput;

class UICollector : public UIBase {
public:
    using Products = List<Shared<CCollectorItem>>;
    static constexpr int kKeepTime = std::numeric_limits<int>::min();

    List<Ref<UIButton>> arrBtnTap;
    List<Ref<Label>> arrTxtTap;
    Ref<Label> txtRefreshUranium, txtNoItem;
    Ref<ScrollView> rectScroll;
    Ref<ScrollViewCollector> scrollItem;
    Ref<Button> btnBack, btnRefresh;

    ECollectionShop eNowpage = ECollectionShop::eBottleCap;
    Products listItem;        // of all three tabs
    int remindTime = 0;       // seconds until the list is renewed
    int dt_remain_quest = 0;  // seconds that the Collector stays

    void Init();
    // `dt_remain` may be kKeepTime.
    void SetCollectionItem(const Products& arr_item, int dt_remain);
    // Replaces only the products that are paid with the item `idx`.
    void SetCollectionItemRef(const Products& arr_item, int idx, int dt_remain);
    void OnRadioButtonTap(ECollectionShop idx);
    void ShowTapNameAndTime();
    void UICollectorTimerCheck();  // each second, also while it is closed
    void CreateShopScrollview(const Products& list);
    void OnSelectItem(Shared<CCollectorItem> product);
    void OnRefresh();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;

    FIELDS(arrBtnTap, arrTxtTap, txtRefreshUranium, txtNoItem, rectScroll, scrollItem, btnBack, btnRefresh)

private:
    bool askedForList = false;  // and no answer yet
    int secondsToNextTry = 0;   // after a request for the list has failed
    int64_t countedAt = 0;      // the clock when these seconds were counted last

    int Currency() const;
    void ShowList(int currency, int dt_remain);
    void AskForList();
    void RefreshForFree();
    void RefreshForUranium();
    void ReceivedProduct(const CCollectorItem& product, DoBuyCollectorShopOupput& reply);
};
