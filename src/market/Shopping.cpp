/*
 * Asks before a purchase and books what buying, selling and rewards change in the player's stocks
 * and inventory. Resources pass through WhatFits, which limits food and iron to the room in the
 * centre; StoreSilently adds the part that fits, Store also tells of mail when something is left
 * over, and PresentReward builds its popup from what Store returns. Items take another way,
 * through PublicFunc: Sell removes them before the server has answered, and Deliver adds them and
 * then opens a popup.
 */
#include "market/Shopping.h"

#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"

void Shopping::Confirm(Action buy, EUraniumBuyType report, int uranium, Action declined) {
    // `declined` is handed over twice, once for each way of not buying, so it is copied, while
    // `buy` can be moved.
    PopupManager::instance()->OpenBaseSelectPopup(Localized("STRKEY#NOTICETITLE"), Localized("STRKEY#BUY#CONFIRM"),
                                                  Localized("STRKEY#ONEPNPOP#BUYITEM"),
                                                  Localized("STRKEY#ONEPNPOP#NOBUYITEM"), std::move(buy), declined,
                                                  declined, report, uranium, EButtonTone::Spends);
}

void Shopping::ConfirmPrice(const std::string& question, int uranium, Action buy) {
    PopupManager::instance()->OpenBaseSelectResPopup(
        Localized("STRKEY#NOTICETITLE"), question, Localized("STRKEY#ONEPNPOP#BUYITEM"),
        Localized("STRKEY#ONEPNPOP#NOBUYITEM"), uranium, 0, EResType::uranium, EResType::none, std::move(buy), {}, {});
}

void Shopping::AnswerPurchase() { PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#COMINGSOON"), false); }

int64_t Shopping::WhatFits(EResType resource, int64_t amount) {
    // Without a centre no limit is known, and the whole amount counts as fitting. Core and uranium
    // have no limit here in either case.
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    if (centre && resource == EResType::food) return Rules::Stored(player.food_num, amount, centre->max_food_num);
    if (centre && resource == EResType::iron) return Rules::Stored(player.iron_num, amount, centre->max_iron_num);
    return amount;
}

bool Shopping::FitsIntoStores(int64_t food, int64_t iron) {
    // An amount fits only if WhatFits returns it uncut. Food and iron are judged apart, so too
    // much of one is enough for a no.
    return WhatFits(EResType::food, food) == food && WhatFits(EResType::iron, iron) == iron;
}

// The red marks learn of new mail only when the home view asks again.
void Shopping::TellOfMail() {
    // With a tutoIdx other than -1, neither the count of notices nor the popup is touched.
    if (PublicVar::tutoIdx != -1) return;
    const Ref<GameManager> game = GameManager::instance();
    if (game->homeNotice) ++game->homeNotice->is_mail_notice;
    game->CheckNewMark();
    PopupManager::instance()->OpenNoticePopup("STRKEY#MAIL#REST", true);
}

int64_t Shopping::StoreSilently(EResType resource, int64_t amount) {
    // The room is measured before the stock grows. Afterwards, the amount just added would already
    // count against the limit.
    const int64_t stored = WhatFits(resource, amount);
    if (int64_t* stock = Goods::StockOf(resource)) *stock += stored;
    return stored;
}

int64_t Shopping::Store(EResType resource, int64_t amount) {
    const int64_t stored = StoreSilently(resource, amount);
    // If 300 of 500 find room, 300 are added and returned, and the missing 200 are the reason for
    // the notice.
    if (stored < amount) TellOfMail();
    return stored;
}

void Shopping::PresentReward(const Prices::Amounts& goods, const List<Shared<MyItem>>& items) {
    // C++ doesn't fix the order in which these four calls run. That doesn't matter, because each
    // one deals with a resource of its own.
    List<Shared<MyItem>> shown =
        Rewarding::Resources(Store(EResType::food, goods.food), Store(EResType::iron, goods.iron),
                             Store(EResType::core, goods.core), Store(EResType::uranium, goods.uranium));
    // The items are only shown here, after the resources. Putting them into the inventory is left
    // to the caller.
    shown.insert(shown.end(), items.begin(), items.end());
    if (!shown.empty()) PopupManager::instance()->OpenItemRwdPopup(shown, {});
}

void Shopping::AskToSellAnyway(Action sell) {
    PopupManager::instance()->OpenBaseSelectPopup(Localized("STRKEY#ASKSELLITEMWHENFULL"), std::move(sell), {},
                                                  EButtonTone::Destroys);
}

void Shopping::Sell(const List<int>& ids, const List<int>& counts) {
    GameManager* game = GameManager::instance().Get();
    // Both lists are captured by value: the answer comes after this method has returned, and the
    // caller's lists may have been temporaries. They run in parallel, so counts[i] belongs to
    // ids[i].
    const auto putBack = [ids, counts](const DefaultMsg&) {
        for (size_t i = 0; i < ids.size(); ++i) PublicFunc::instance()->AddMyItem(ids[i], counts[i], false);
        PublicFunc::instance()->RefreshMyItem();
    };
    // The callbacks hang on the game and not on the panel that began the sale, so a refusal still
    // brings the items back when that panel has gone.
    WWWServer::instance()->DoItemSell(ids, counts,
                                      IfAlive(game, [game](DoItemSellOutput& reply) { game->ReceivedSellItem(reply); }),
                                      IfAlive(game, putBack));
    PublicFunc::instance()->DelMyItem(ids, counts);
}

void Shopping::Deliver(Shared<MyItem> bought) {
    const Ref<PublicFunc> inventory = PublicFunc::instance();
    // A count of 0 or less is delivered as one piece, while a count of 5 stays 5.
    const int count = std::max(1, bought->item_num);
    Shared<MyItem> owned;
    if (bought->id_item != 0) {  // a piece with a number of its own, such as equipment
        inventory->AddMyItem(bought, true);
        owned = inventory->GetMyItemWhithId(bought->id_item);
    } else {
        inventory->AddMyItem(NewMyItem{.id_item = bought->id_lut_item, .item_num = count});
        owned = inventory->GetHaveItem(bought->id_lut_item);
    }
    // The inventory's own entry is preferred, and `bought` steps in when the lookup finds none.
    // `count` goes along separately, so the popup gets the number just bought, whichever of the
    // two it receives.
    PopupManager::instance()->OpenCollectorBuyComPopup(owned ? owned : bought, true, count, [] {});
}

// A time below 0 counts as 0, so an offer that runs out while it is on show doesn't count on into
// negative time.
std::string Shopping::WithCountdown(const std::string& text, int64_t seconds) {
    return Format("<color=#FFFBEFFF>{0}</color>\n<size=18><color=#FA7620FF>{1}</color></size>", text,
                  Utills::GetTime2(std::max<int64_t>(seconds, 0)));
}

void Shopping::ShowWithin(Image& image, const Sprite* picture, Vec2 box) {
    image.sprite = picture;
    // Without a picture there is no size to work with, and the scale stays as it was.
    if (!picture) return;
    image.SetNativeSize();
    // The smallest of the two ratios and 1 is used for both directions, which keeps the
    // proportions and enlarges nothing. A picture of 200 by 50 in a box of 100 by 100 gives 0.5, 2
    // and 1, so it is shown at half its size.
    image.object->SetLocalScale(std::min({box.x / picture->size.x, box.y / picture->size.y, 1.0f}));
}
