/*
 * Runs one count dialog for two trades. SetSellBluePrint and SetBuyItem store their callback, fill
 * in the texts and go through Begin, which resets the count to 1 and takes over limit, price and
 * currency. The plus and minus buttons then go through Step, which redraws count and total. The
 * sure button hands the count to the stored callback, for a sale after a look at the room in the
 * stores.
 */
#include "market/inventory/UISellPanel.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/widgets/ButtonTone.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "market/Shopping.h"
#include "net/WWWServer.h"

template struct Registered<UISellPanel>;

static void SwitchCountButton(Button& button, bool on) {
    button.interactable = on;
    button.object->Get<Image>()->sprite =
        ResManager::instance()->GetSprite(on ? "btn_shop_sell_pop_01" : "btn_shop_sell_pop_02");
}

// An item that the table lacks is worth nothing.
static LUTItem PricesOf(int id_lut_item) {
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id_lut_item);
    return row ? *row : LUTItem();
}

void UISellPanel::Init() {
    Utills::AddButtonEvent(btnExit, [this] { GM()->OnBack(); });
}

void UISellPanel::SetSellBluePrint(Shared<MyItem> item, Action cancel, SellPanelDel sell) {
    const LUTItem row = PricesOf(item->id_lut_item);
    mybp = item;
    sdel = std::move(sell);
    imgResBackground->colour = row.is_bp == 1 ? Colour::White : Colour::Black;
    txtTitle->text = Localized("STRKEY#BLUEPRINT#TITLE");
    txtGot->text = Localized("STRKEY#BLUEPRINT#GOT");
    // At least 1, because Begin takes 0 as no limit: an item_num of 0 would otherwise let the
    // count rise without end.
    Begin(item->id_lut_item, std::max(item->item_num, 1), row.sell_cost, row.sell_res_type, std::move(cancel));
    Utills::AddButtonEvent(btnMinus, [this] { OnMinusSell(); });
    Utills::AddButtonEvent(btnPlus, [this] { OnPlusSell(); });
    Utills::AddButtonEvent(btnSure, [this] { OnSureSell(); });
    SetButtonTone(*btnSure, EButtonTone::Destroys);
}

void UISellPanel::SetBuyItem(int id_lut_item, int most, Action cancel, BuyPanelDel buy) {
    const LUTItem row = PricesOf(id_lut_item);
    buyLutItemId = id_lut_item;
    bdel = std::move(buy);
    imgResBackground->colour = Colour::Black;
    txtTitle->text = Localized("STRKEY#BUY");
    txtGot->text = Localized("STRKEY#SPTUPGRADE#COST");
    Begin(id_lut_item, most, row.buy_cost, row.buy_res_type, std::move(cancel));
    Utills::AddButtonEvent(btnMinus, [this] { OnMinusBuy(); });
    Utills::AddButtonEvent(btnPlus, [this] { OnPlusBuy(); });
    SetButtonTone(*btnSure, EButtonTone::Spends);
    Utills::AddButtonEvent(btnSure, [this] { OnSureBuy(); });
}

void UISellPanel::Begin(int id_lut_item, int most, int price, int res_type, Action cancel) {
    maxItemNum = most;
    // Held in 64 bits, so that totals are multiplied in 64 bits too: 3,000 pieces at 1,000,000
    // come to 3,000,000,000, more than a 32-bit int holds.
    priceOfOne = price;
    currency = static_cast<EResType>(res_type);
    infoCount = 1;
    if (imgInfoIcon) imgInfoIcon->sprite = RESM()->GetSprite("icon_uranium_01");
    imgItemIcon->sprite = RESM()->GetItemIcon(id_lut_item);
    txtInfoTitle->text = Goods::NameOf(id_lut_item);
    imgRes->sprite = RESM()->GetResIcon(currency);
    Utills::AddButtonEvent(btnCancel, std::move(cancel));
    ShowCount();
}

void UISellPanel::CloseIfShown() {
    if (object->Shown()) GM()->LeavePanel();
}

void UISellPanel::MinusBtnActive(bool on) { SwitchCountButton(*btnMinus, on); }

void UISellPanel::PlusBtnActive(bool on) { SwitchCountButton(*btnPlus, on); }

// These switches keep the count between 1 and the limit, as Step adds without a check. With a
// limit of 5 and a price of 200, a count of 1 shows 1/5 and a total of 200 with minus off; at 5,
// plus goes off.
void UISellPanel::ShowCount() {
    MinusBtnActive(infoCount > 1);
    PlusBtnActive(maxItemNum == 0 || infoCount < maxItemNum);
    txtCount->text = maxItemNum == 0 ? Format("{0:N0}", infoCount) : Format("{0:N0}/{1}", infoCount, maxItemNum);
    txtInfoValu->text = Utills::GetComma1000(infoCount * priceOfOne);
}

// False while a panel is on its way: then no button does anything.
bool UISellPanel::Step(int by) {
    if (GM()->bChangeUIAnimation) return false;
    infoCount += by;
    ShowCount();
    return true;
}

void UISellPanel::OnPlusBuy() {
    if (!Step(1)) return;
    const int64_t* stock = Goods::StockOf(currency);
    // Must follow Step, whose ShowCount sets the button by the limit alone and would undo this.
    // Without a stock to compare with, the limit alone decides.
    if (stock && (infoCount + 1) * priceOfOne >= *stock) PlusBtnActive(false);
}

void UISellPanel::OnSureSell() {
    if (GM()->bChangeUIAnimation) return;
    const int64_t proceeds = infoCount * priceOfOne;
    // Takes copies, because the question below may be answered later, when the members could
    // already hold another item.
    const Action sell = [sell = sdel, count = infoCount, item = mybp] { sell(count, item); };
    // Only food and iron are measured against the stores: 3 pieces at 200 iron ask for 0 and 600,
    // another currency for 0 and 0.
    if (Shopping::FitsIntoStores(currency == EResType::food ? proceeds : 0, currency == EResType::iron ? proceeds : 0))
        return sell();
    Shopping::AskToSellAnyway(sell);
}

void UISellPanel::OnSureBuy() {
    if (!GM()->bChangeUIAnimation) bdel(infoCount, buyLutItemId);
}

void UISellPanel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    PlayOpening({EUiAnimation::sellpop_show});
}

void UISellPanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::sellpop_hide});
}
