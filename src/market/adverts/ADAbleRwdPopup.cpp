/*
 * Offers a reward for watching an advert and hands out extra rewards for the number watched so
 * far. SetAbleRwdPopup asks the question, rolls the amounts into PublicVar and fills the rows of
 * accumulated rewards. A tap on a row that is ready grants its reward at once, and a refusal by
 * the server takes it back. Random blueprints differ: what was won is known only from the reply,
 * so a draw panel runs until then and this popup hides meanwhile.
 */
#include "market/adverts/ADAbleRwdPopup.h"

#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Random.h"
#include "game/GameManager.h"
#include "game/home/UIResouceInfoPanel.h"
#include "market/Goods.h"
#include "market/adverts/ListAdAccRwd.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/Trade.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<ADAbleRwdPopup>;

namespace {
// The rows stand for 5, 10, 15 adverts and so on.
constexpr int kAdvertsPerReward = 5;

// The upper bound of Random::Range is excluded, hence the + 1: a range of 3 to 5 is rolled as
// Range(3, 6). Equal bounds need no roll.
int RollWithin(Trade::Range range) {
    return range.low == range.high ? range.low : Random::Range(range.low, range.high + 1);
}

// If any part of the event data is missing, the reward counts as not taken.
bool WasAdvertRewardTaken(int adverts) {
    const Shared<ReqEventOutput> events = WWWServer::instance()->tempEventoutput;
    return events && events->arr_event && events->arr_event->acc_ad &&
           events->arr_event->acc_ad->ids_got_reward.Contains(adverts);
}

// A count below 0 takes the reward back.
void GrantAdvertReward(int id, int count) {
    // A resource is added straight to its stock and the display is refreshed. An id without a
    // stock is an item and goes through the inventory, where a count of 0 changes nothing.
    if (int64_t* stock = Goods::StockOf(Goods::ResourceOf(id))) {
        *stock += count;
        return GameManager::instance()->uiResouce->ShowResInfo();
    }
    if (count > 0) PublicFunc::instance()->AddMyItem(id, count, true);
    if (count < 0) PublicFunc::instance()->DelMyItem(id, -count, true);
}

void ShowAdvertReward(int id, int count) {
    // An id of 0 or less names no item, so no popup opens.
    if (id <= 0) return;
    PopupManager::instance()->OpenItemRwdPopup({Make<MyItem>(MyItem{.id_lut_item = id, .item_num = count})}, [] {});
}

// Settles a draw with the prize from the reply. A blueprint is given to the draw panel to show;
// for anything else the draw is cancelled and the usual popup shows the prize. A reply without a
// prize falls back to a default NxAdAcc.
void EndAdvertDraw(const DoEventGotRewardOutput& reply) {
    const Ref<UIBlueprintPickGame> draw = GameManager::instance()->uiBlueprintPickGame;
    const NxAdAcc prize = reply.arr_event && reply.arr_event->acc_ad ? *reply.arr_event->acc_ad : NxAdAcc();
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(prize.id_item);
    GrantAdvertReward(prize.id_item, prize.item_num);
    if (row && row->is_bp == 1) return draw->SetPickItem(prize.id_item);
    draw->CancelPick();
    ShowAdvertReward(prize.id_item, prize.item_num);
}
}  // namespace

void ADAbleRwdPopup::SetAbleRwdPopup(const std::string& strTitle, const std::string& strQuestion,
                                     const std::string& strOk, const std::string& strNo, BasePopupDel ok,
                                     BasePopupDel no) {
    // Two of the answers share the same callback, so it is copied and not moved.
    Ask(strQuestion, std::move(ok), no, no);
    titleText->text = strTitle.empty() ? Localized("STRKEY#NOTICETITLE") : strTitle;
    okText->text = strOk;
    noText->text = strNo;
    txtyougot->text = Localized("STRKEY#BLUEPRINT#GOT");
    RollReward();
    ShowAccumulated();
}

void ADAbleRwdPopup::RollReward() {
    const Trade::Range goods = Trade::AdvertGoods(GameManager::instance()->GetCCLevel());
    PublicVar::lastAdRwdCoreNum = RollWithin(Trade::AdvertCore());
    // Food and iron are rolled separately within the same range, so their amounts can differ.
    PublicVar::lastAdRwdFoodNum = RollWithin(goods);
    PublicVar::lastAdRwdIronNum = RollWithin(goods);
    PublicVar::lastAdRwdUraniumNum = Trade::kAdvertUranium;
    PublicVar::lastAdRwdItemCNum = Trade::kAdvertItems;

    txtFood->text = Utills::GetComma1000(PublicVar::lastAdRwdFoodNum);
    txtIron->text = Utills::GetComma1000(PublicVar::lastAdRwdIronNum);
    txtCore->text = Utills::GetComma1000(PublicVar::lastAdRwdCoreNum);
    txtUra->text = Concat(Trade::kAdvertUranium);
    txtItemC->text = Concat(Goods::NameOf(Trade::kAdvertItem), "\nx", Trade::kAdvertItems);
    imgRwdIcon->sprite = ResManager::instance()->GetResIcon(EResType::uranium, true);
    txtRwdCount->text = Concat("x", Trade::kAdvertUranium);
}

void ADAbleRwdPopup::ShowAccumulated() {
    const Ref<WWWServer> server = WWWServer::instance();
    const int watched = server->nx_basic->ad_count, most = server->nx_basic->ad_count_max;
    // A maximum of 0 would divide by zero, so the bar stays empty then. 12 of 20 fills it to 0.6,
    // and more than the maximum still shows it full.
    imgProgress->fill = most > 0 ? Clamp01(static_cast<float>(watched) / static_cast<float>(most)) : 0;

    int adverts = 0;
    for (const Ref<ListAdAccRwd>& row : arrListAdAccRwd) {
        // Raised before the lookup, so a row without a reward is hidden but keeps its step: the
        // third row stands for 15 even if there is nothing for 10.
        adverts += kAdvertsPerReward;
        const auto* found = server->dicLUTAd.Find(adverts);
        row->object->SetActive(found != nullptr);
        if (!found) continue;
        const Shared<LUTAd> reward = *found;
        row->SetRewardIcon(adverts, reward->acc_item_id, WasAdvertRewardTaken(adverts), watched >= adverts);
        Utills::AddButtonEvent(row->btnIcon, [this, adverts, reward, row] {
            OnClickAccRwd(adverts, reward->acc_item_id, reward->acc_item_num, row);
        });
    }
}

// Grants first and asks the server afterwards. The handlers capture by value, because they run
// after this method has returned.
void ADAbleRwdPopup::OnClickAccRwd(int day, int item_id, int item_num, Ref<ListAdAccRwd> listItem) {
    if (!listItem->IsAbleGetRwd()) return;
    const bool drawn = Trade::IsRandomBlueprint(item_id);
    if (drawn) BeginDraw();
    else GrantAdvertReward(item_id, item_num);
    // Shown as taken without waiting for the server; the refusal below sets it back.
    listItem->SetRewardIcon(day, item_id, true, true);

    const auto granted = [=](DoEventGotRewardOutput& reply) {
        if (drawn) EndAdvertDraw(reply);
        else ShowAdvertReward(item_id, item_num);
    };
    // Undoes what was done above: the draw is cancelled, or the same count is taken away again,
    // and the row can be claimed once more.
    const auto refused = [=](const DefaultMsg&) {
        if (drawn) GameManager::instance()->uiBlueprintPickGame->CancelPick();
        else GrantAdvertReward(item_id, -item_num);
        listItem->SetRewardIcon(day, item_id, false, true);
    };
    WWWServer::instance()->DoEventGotRewardAcc(EEventReward::AccAd, day, IfAlive(this, granted),
                                               IfAlive(this, refused));
}

// The draw is a panel and would lie below this popup, so the offer steps aside until the draw has closed.
void ADAbleRwdPopup::BeginDraw() {
    const Ref<GameManager> game = GameManager::instance();
    Hide();
    game->ShowBluePlrintPick(true);
    // The popup comes back when the draw closes, not when the reply arrives, so the player can see
    // the result first.
    game->uiBlueprintPickGame->WhenClosed(IfAlive(this, [this] { Show(); }));
}
