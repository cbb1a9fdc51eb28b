/*
 * Runs a shop whose products are paid with one of three currencies, each on its own tab. Lists
 * from the server enter through SetCollectionItem or SetCollectionItemRef; both end in ShowList,
 * which takes over the times and opens a tab, and that rebuilds the cells. UICollectorTimerCheck
 * counts the same times down and asks for a new list when they run out. Buying and refreshing go
 * from a question to a request, and change the list only on its reply.
 */
#include "market/inventory/UICollector.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/UIResouceInfoPanel.h"
#include "market/Goods.h"
#include "market/Shopping.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"

template struct Registered<UICollector>;

static constexpr std::array kCollectorTabNames = {"STRKEY#BOTTLECAP", "STRKEY#CATFOOD", "STRKEY#CREDITCARD"};
// A server that goes on refusing must not bury the player under its messages.
static constexpr int kCollectorRetrySeconds = 15;

void UICollector::Init() {
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    Utills::AddButtonEvent(btnRefresh, [this] { OnRefresh(); });
    TabRow::Bind(arrBtnTap, [this](int i) { OnRadioButtonTap(ECollectionShop(i)); });
    TabRow::Choose(arrBtnTap, 0);
}

// The item numbers of the currencies must follow each other in the order of the tabs; ShowList
// subtracts kBottleCap again to get from a number to its tab.
int UICollector::Currency() const { return kBottleCap + static_cast<int>(eNowpage); }

void UICollector::SetCollectionItem(const Products& arr_item, int dt_remain) {
    askedForList = false;
    listItem = arr_item;
    std::erase(listItem, nullptr);
    ShowList(listItem.empty() ? Currency() : listItem.front()->id_need_lut_item, dt_remain);
}

void UICollector::SetCollectionItemRef(const Products& arr_item, int idx, int dt_remain) {
    // The old list holds no nulls, because both setters drop them, so the products can be
    // dereferenced here. The new ones are cleared of nulls after they have been added.
    std::erase_if(listItem, [idx](const Shared<CCollectorItem>& product) { return product->id_need_lut_item == idx; });
    listItem.insert(listItem.end(), arr_item.begin(), arr_item.end());
    std::erase(listItem, nullptr);
    ShowList(listItem.empty() ? Currency() : idx, dt_remain);
}

void UICollector::ShowList(int currency, int dt_remain) {
    // The times are fresh as of now; without this the next check would also take off the seconds
    // from before the reply.
    countedAt = Utills::GetTimeStamp();
    if (dt_remain != kKeepTime) dt_remain_quest = dt_remain;
    remindTime = listItem.empty() ? 0 : listItem.back()->dt_refresh_item;
    GM()->uiResouce->ShowResInfo();
    if (currency >= kBottleCap && currency <= kCreditCard)
        OnRadioButtonTap(static_cast<ECollectionShop>(currency - kBottleCap));
}

void UICollector::OnRadioButtonTap(ECollectionShop idx) {
    eNowpage = idx;
    TabRow::Choose(arrBtnTap, static_cast<int>(idx));
    ShowTapNameAndTime();
    txtRefreshUranium->text = Concat(WWWS()->nx_basic->change_collector_uranium);
    // Stopped first, or the momentum of a swipe would carry the new list away from its start.
    rectScroll->StopMovement();
    rectScroll->content->at = Vec2(0);
    CreateShopScrollview(listItem);
}

void UICollector::ShowTapNameAndTime() {
    for (size_t i = 0; i < kCollectorTabNames.size(); ++i)
        arrTxtTap[i]->text = Shopping::WithCountdown(Localized(kCollectorTabNames[i]), dt_remain_quest);
}

void UICollector::CreateShopScrollview(const Products& list) {
    const Ref<Object> content = rectScroll->content->object;
    content->DestroyChildrenNow();
    txtNoItem->object->SetActive(list.empty());
    txtNoItem->text = Localized("STRKEY#NOEXISTWORLDQUEST");
    for (const Shared<CCollectorItem>& product : list) {
        if (eNowpage != ECollectionShop::eUranium && product->id_need_lut_item != Currency()) continue;
        // The closure shares the product, so the purchase is of the one that was asked about, even
        // when listItem is replaced while the question is open.
        const auto ask = [this, product] {
            POPM()->OpenBaseSelectPopup(Localized("STRKEY#BUY#CONFIRM"),
                                        IfAlive(this, [this, product] { OnSelectItem(product); }), {},
                                        EButtonTone::Spends);
        };
        Instantiate(scrollItem, content)
            ->SetCollectorShop(product->id_lut_item, product->buy_count, product->item_num, product->price, eNowpage,
                               ask, 0);
    }
}

// By the clock, since time also passes while the game is in the background.
void UICollector::UICollectorTimerCheck() {
    const int64_t now = Utills::GetTimeStamp();
    const int passed = static_cast<int>(now - std::exchange(countedAt, now));
    // Never raises a count nor takes one below 0: 10 less 3 gives 7, and 10 less 15 gives 0. If
    // the clock was set back by 5, `passed` is -5 and min(10, 15) leaves the 10.
    const auto count = [passed](int& seconds) { seconds = std::min(seconds, std::max(0, seconds - passed)); };
    for (const Shared<CCollectorItem>& product : listItem) {
        count(product->dt_refresh_item);
        remindTime = product->dt_refresh_item;
    }
    count(dt_remain_quest);
    count(secondsToNextTry);
    // A closed screen goes on counting but neither asks for a list nor redraws its tabs.
    if (!object->Shown()) return;
    if (!listItem.empty() && remindTime <= 0 && !askedForList && secondsToNextTry == 0) AskForList();
    ShowTapNameAndTime();
}

void UICollector::AskForList() {
    // Set before the request, or the check would send another each second until the answer.
    // SetCollectionItem clears it, and so does a failure, which also makes the check wait.
    askedForList = true;
    const auto renewed = [this](ReqCollectorShipListOutput& reply) {
        if (object->Shown()) SetCollectionItem(reply.arr_collector, reply.dt_remain);
    };
    const auto failed = [this](const DefaultMsg&) {
        askedForList = false;
        secondsToNextTry = kCollectorRetrySeconds;
    };
    WWWS()->ReqCollectorShopList(IfAlive(this, renewed), IfAlive(this, failed));
}

void UICollector::OnRefresh() {
    const std::string question = Localized("STRKEY#ASK#REFRESHSHOPLIST");
    if (remindTime <= 0) return POPM()->OpenBaseSelectPopup(question, IfAlive(this, &UICollector::RefreshForFree), {});
    // Not when a new list has come, or is about to, while she was asked.
    const auto refresh = [this, left = remindTime] {
        // Asked with 40 seconds left, a yes at 35 goes ahead. At 0 the list is due anyway, and
        // anything above 40 means that a new one has come.
        if (remindTime > 0 && remindTime <= left) RefreshForUranium();
    };
    Shopping::ConfirmPrice(question, WWWS()->nx_basic->change_collector_uranium, IfAlive(this, refresh));
}

void UICollector::RefreshForFree() {
    const auto renewed = [this](DoCollectorShopRefresh& reply) {
        SetCollectionItem(reply.arr_collector, kKeepTime);
        dt_remain_quest = std::max(dt_remain_quest, remindTime);  // The reply tells only the products' own time.
        // ShowList has already drawn the tabs with the old time, so they are drawn again.
        ShowTapNameAndTime();
        GM()->TakeStocks(reply);
    };
    WWWS()->DoCollectorShopRefresh(false, 0, IfAlive(this, renewed));
}

void UICollector::RefreshForUranium() {
    // Kept from before the request, since she may change tabs until the reply comes. The reply
    // replaces the products of this currency and returns to its tab.
    const int currency = Currency();
    WWWS()->DoCollectorShopRefresh(true, currency, IfAlive(this, [this, currency](DoCollectorShopRefresh& reply) {
                                       SetCollectionItemRef(reply.arr_collector, currency, kKeepTime);
                                       GM()->TakeStocks(reply);
                                   }));
}

void UICollector::OnSelectItem(Shared<CCollectorItem> product) {
    const Shared<MyItem> held = PublicFunc::instance()->GetHaveItem(product->id_need_lut_item);
    if (!held || held->item_num < product->price) return POPM()->OpenBasePopup(Localized("STRKEY#NEED#MORE#RES"));
    WWWS()->DoBuyCollectorShop(
        product->id_collector_shop,
        IfAlive(this, [this, product](DoBuyCollectorShopOupput& reply) { ReceivedProduct(*product, reply); }));
}

void UICollector::ReceivedProduct(const CCollectorItem& product, DoBuyCollectorShopOupput& reply) {
    // Matched by number and not by pointer, because a new list may have replaced the objects since
    // the purchase was sent.
    for (const Shared<CCollectorItem>& listed : listItem)
        if (listed->id_collector_shop == reply.id_collector_shop) ++listed->buy_count;
    CreateShopScrollview(listItem);
    PublicFunc::instance()->DelMyItem(product.id_need_lut_item, product.price, true);

    // Equipment comes as a record, anything else by its kind alone.
    if (reply.arr_my_item) Shopping::Deliver(reply.arr_my_item);
    else if (reply.id_lut_item >= 1)
        Shopping::Deliver(Make<MyItem>(MyItem{.id_lut_item = reply.id_lut_item, .item_num = 1}));
    GM()->TakeStocks(reply);
}

void UICollector::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    PlayOpening({EUiAnimation::main_hide, EUiAnimation::collector_show_construction});
}

void UICollector::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    // With more than one entry on the stack, closing plays titleandres_show in place of main_show.
    const bool overMap = GM()->m_uistack.size() > 1;
    PlayClosing(
        {EUiAnimation::collector_hide_mainside, overMap ? EUiAnimation::titleandres_show : EUiAnimation::main_show});
}
