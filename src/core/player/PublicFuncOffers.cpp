// What the player is offered when something is short: a package of the shop, or the way there.
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "market/UIBlackMarketPanel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Materials.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/ShopReplies.h"

namespace {

// CheckBMPop takes a centre level as its count for eCCLv2, and only this exact level brings the
// starter offer; levels 2 and 4 do not.
constexpr int kStarterCentreLevel = 3;

// What is short, and the packages that help: the second one once the first has been bought out.
struct Offer {
    EBMPop reason;
    int item;  // the one that is short, if any
    // A null second means there is no substitute; CheckBMPop tests for it before looking the
    // package up.
    const char *first, *second;
};
constexpr const char *kPlus = "nx_upgradeplus_pack", *kParts = "nx_upgradeparts_pack";
// CheckBMPop searches this table by reason, so a reason without a row never leads to an offer.
// Rows with item 0 are measured against the centre level or a balance, not against a held item.
constexpr Offer kOffers[] = {{EBMPop::eCCLv2, 0, "nx_start_pack", nullptr},
                             {EBMPop::eLessCClass, kHull, kPlus, kParts},
                             {EBMPop::eLessPD, kPulse, kPlus, kParts},
                             {EBMPop::eLessCore, 0, kPlus, kParts},
                             {EBMPop::eLessUra, 0, "nx_rich_pack", "nx_rich_pack_half"},
                             {EBMPop::eLessJet, kEngine, kPlus, kParts}};

// Both ends belong to a span, so a lone id is written twice, as with 84 and 86.
constexpr std::pair<int, int> kUpgradeModules[] = {{42, 53}, {72, 77}, {84, 84}, {86, 86}};

// Having exactly enough is not being short: with 10 cores held, a count of 10 gives false and 11
// gives true.
bool IsShortOfStock(const Offer& offer, int count) {
    const NxBasic& basic = *WWWServer::instance()->nx_basic;
    if (offer.reason == EBMPop::eCCLv2) return count == kStarterCentreLevel;
    if (offer.reason == EBMPop::eLessCore) return basic.core_num < count;
    if (offer.reason == EBMPop::eLessUra) return basic.uranium_num < count;
    const Shared<MyItem> held = PublicFunc::instance()->GetHaveItem(offer.item);
    // An item the player has no entry for counts as 0, so a count of 1 or more is short.
    return (held ? held->item_num : 0) < count;
}

// None while the shop has not answered, or where it does not list the package.
Shared<PackageShopItem> OfferedPackage(const char* pid) {
    // IsCreate is asked before instance() is used, because offers can be looked up while no game
    // screen exists.
    if (!pid || !GameManager::IsCreate() || !GameManager::instance()->uiBlackMarket) return {};
    const auto& packages = GameManager::instance()->uiBlackMarket->listPackShop;
    const auto found = std::ranges::find_if(packages, [pid](const auto& package) { return package->pid == pid; });
    return found == packages.end() ? Shared<PackageShopItem>() : *found;
}

// The null test stands before GetAbleBuy, so an empty result of OfferedPackage can be passed in
// directly.
bool CanBeBought(const Shared<PackageShopItem>& package) {
    return PublicFunc::instance()->SellsForMoney() && package && package->GetAbleBuy();
}

// Adverts, and the rewards for having watched them, count anew from midnight UTC on.
NxBasic& WithAdvertsOfToday() {
    // This refers to the shared server record, not to a copy, so the reset below and the increment
    // in AddAdViewCount last beyond the call.
    NxBasic& basic = *WWWServer::instance()->nx_basic;
    const int today = NxBasic::GetUTCDay();
    // Storing today and comparing the old day happen in one step, so the counters are cleared once
    // per change of day. If adDay is 500 and today is 501, this call clears them and the next one
    // returns here.
    if (std::exchange(basic.adDay, today) == today) return basic;
    basic.ad_count = 0;
    const Shared<ReqEventOutput>& events = WWWServer::instance()->tempEventoutput;
    // The event reply and its parts may be absent, so each pointer is tested before the next is
    // followed.
    if (events && events->arr_event && events->arr_event->acc_ad) events->arr_event->acc_ad->ids_got_reward.clear();
    return basic;
}

// The black market shields itself while it waits for an answer.
void UnblockMarket() {
    if (!GameManager::IsCreate()) return;
    const Ref<UIBlackMarketPanel> market = GameManager::instance()->uiBlackMarket;
    if (market && market->object->Shown() && market->imgBlockTouch) market->imgBlockTouch->SetActive(false);
}

}  // namespace

std::string PublicFunc::getLocalPrice(const std::string& pid) const {
    const StorePrice* price = listInapp.Find(pid);
    return price ? price->local_price : "";
}

// True means that a package can be bought now. False covers an unknown reason, enough stock and a
// shortage without a buyable package; only in the last case has the callback run, with buyable
// false.
bool PublicFunc::CheckBMPop(EBMPop state, int count, const OfferDel& call) {
    const Offer* offer = std::ranges::find(kOffers, state, &Offer::reason);
    if (offer == std::end(kOffers) || !IsShortOfStock(*offer, count)) return false;
    Shared<PackageShopItem> package = OfferedPackage(offer->first);
    // The second package takes the place of the first even if it cannot be bought either, so the
    // callback may get a null or unbuyable package and must go by buyable.
    if (!CanBeBought(package) && offer->second) package = OfferedPackage(offer->second);
    const bool buyable = CanBeBought(package);
    if (call) call(buyable, package);
    return buyable;
}

// True tells the caller that uranium is short and that the player has been told; with 50 held and
// 50 needed it returns false and shows nothing.
bool PublicFunc::CheckNeedMoreUranium(int ura) {
    if (WWWServer::instance()->nx_basic->uranium_num >= ura) return false;
    // By now OfferUranium has opened the package popup if it returned true. Otherwise its callback
    // has unblocked the market, and the way to the shop is offered instead.
    if (OfferUranium(ura)) PopupManager::instance()->OpenNoticePopup("STRKEY#NEED#MORE#URANIUM", false);
    else AskToBuyUranium();
    return true;
}

bool PublicFunc::OfferUranium(int ura) {
    return CheckBMPop(EBMPop::eLessUra, ura, [](bool buyable, const Shared<PackageShopItem>& package) {
        if (buyable) PopupManager::instance()->OpenBMPopup(package, UnblockMarket);
        else UnblockMarket();
    });
}

void PublicFunc::AskToBuyUranium() {
    if (!SellsForMoney()) {
        UnblockMarket();
        return PopupManager::instance()->OpenNoticePopup("STRKEY#NEED#MORE#URANIUM", false);
    }
    const auto toShop = [] {
        // The answer comes later, when the game screen may be gone, so its existence is tested
        // again here.
        if (GameManager::IsCreate()) GameManager::instance()->OpenBlackMarket(EBlackMenu::eBlack, EBlackTap::eUrn);
        UnblockMarket();
    };
    const std::string question = Localized("STRKEY#ERR#NOENOUGH#URANIUM#GOTO#RESSHOP");
    StartRoutine(&PublicFunc::ShowBaseSelectPop, question, toShop, UnblockMarket);
}

bool PublicFunc::CheckCanUseSkill(const Parts& part, const CSkillParts& skill) {
    const Shared<GeneralLUTParts> row = WWWServer::instance()->GetGeneralParts(part.kind_parts, part.level);
    if (!row) return false;
    // With no charging under way all charges are there, so it is enough that the part has any at
    // this level.
    if (skill.dt_skill_charge_end <= 0) return row->skill_charge_num > 0;
    if (row->skill_charge_time <= 0) return false;
    // The time for all charges less the time still to run, divided by the time for one, gives the
    // charges that are ready. With 3 charges of 100 and 100 to run, (300 - 100) / 100 = 2; with
    // 300 to run it is 0. The product is taken in 64 bits so that it cannot overflow an int.
    const int64_t charged = int64_t{row->skill_charge_num} * row->skill_charge_time - skill.dt_skill_charge_end;
    return ToInt(static_cast<float>(charged) / static_cast<float>(row->skill_charge_time)) > 0;
}

bool PublicFunc::IsUpgradeModule(int id_lut_item) {
    return std::ranges::any_of(
        kUpgradeModules, [=](const auto& span) { return id_lut_item >= span.first && id_lut_item <= span.second; });
}

// The views left are never reported below 0, even if the server lowers the maximum under what has
// been watched.
bool PublicFunc::CheckADViewCount(int& count) {
    const NxBasic& basic = WithAdvertsOfToday();
    count = std::max(0, basic.ad_count_max - basic.ad_count);
    return count > 0;
}

// Going through the day check first makes the first advert after midnight count as 1 instead of
// adding to yesterday's.
void PublicFunc::AddAdViewCount() { ++WithAdvertsOfToday().ad_count; }
