// What the black market offers for money: packages and uranium. The game knows what they hold, the server what they
// cost and how many the player has had.
#include "cells/ScrollViewItem.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/UIMainSideBtn.h"
#include "market/Shopping.h"
#include "market/UIBlackMarketPanel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/replies/ShopReplies.h"

namespace {
// Ties a package id to its field in the server's PackageList. The pointer to member lets one loop
// in SetPackageShop read fields that each have a name of their own.
struct ListedPackage {
    const char* pid;
    Shared<PackageServerItem> PackageList::*member;
    int maxcount;
    // What holds when the server doesn't name the package. Without a price it is then not listed.
    int absentCount = 0;
    // Null and "0" differ: null leaves an unsent package out, while "0" is a price and keeps it
    // listed.
    const char* absentPrice = nullptr;
};
// If the server leaves out nx_upgradeparts_pack, it is still listed, with count 3 of 3 at $29.99.
// If it leaves out nx_start_pack, that package is missing from the list.
constexpr ListedPackage kListedPackages[] = {
    {"nx_start_pack", &PackageList::nx_start_pack, 1},
    {"nx_upgradeparts_pack", &PackageList::nx_upgradeparts_pack, 3, 3, "$29.99"},
    {"nx_upgradeplus_pack", &PackageList::nx_upgradeplus_pack, 1, 3, "$99.99"},
    {"nx_rich_pack", &PackageList::nx_rich_pack, 3},
    {"nx_rich_pack_half", &PackageList::nx_rich_pack_half, 3},
    {"nx_bppick_pack", &PackageList::nx_bppick_pack, 3},
    {"nx_1week_pack", &PackageList::nx_1week_pack, 1},
    {"nx_growth_pack", &PackageList::nx_growth_pack, 1},
    {"nx_premium_pack", &PackageList::nx_premium_pack, 1, 0, "0"}};

// CreatePackScrollview passes over these. The two rich packs are added by CreateUraScrollview
// instead.
bool StandsOnAnotherTab(const PackageShopItem& package) {
    return package.pid == "nx_rich_pack_half" || package.pid == "nx_rich_pack" || package.pid == "nx_bppick_pack";
}

// The discount of a reply holds for all of its offers.
template <class Reply>
List<Shared<UraniumShopItem>> UraniumOffersOf(const Reply& reply) {
    // The list is a copy but its entries are shared with the reply, so the discount is written
    // into the reply's own offers. Null entries go first because the loop dereferences each one.
    List<Shared<UraniumShopItem>> offers = reply.arr_uranium_shop;
    std::erase(offers, nullptr);
    for (const Shared<UraniumShopItem>& offer : offers) {
        offer->is_dc = reply.is_dc;
        offer->dt_dc_event_end = reply.dt_dc_event_end;
    }
    return offers;
}
}  // namespace

// One reply fills both lists. The packages must be set first, because SetUraniumShop redraws the
// visible tab, and the uranium tab also takes two rows from listPackShop.
void UIBlackMarketPanel::FetchOffers(Refused refused) {
    const auto came = [this](PackageShopOutput& shop) {
        SetPackageShop(shop);
        SetUraniumShop(shop);
        GM()->uiMainSideBtn->InitGrowthBtn();
    };
    WWWS()->ReqPackageShop(IfAlive(this, came), refused);
}

void UIBlackMarketPanel::FetchUranium(Refused refused) {
    WWWS()->ReqUraniumShop(IfAlive(this, [this](UraniumShopOutput& shop) { SetUraniumShop(shop); }), refused);
}

// Redraws only the tab in view, so a reply that arrives while the player is elsewhere just updates
// the lists.
void UIBlackMarketPanel::ShowOffers() {
    for (const EBlackTap tab : {EBlackTap::ePack, EBlackTap::eUrn}) {
        if (!ShowsShop(tab)) continue;
        SetVisibleLoading(false);
        RefreshBlackMarketScrollview(tab);
    }
    // The blueprints have a list of their own, which may still be on its way.
    if (ShowsShop(EBlackTap::eBpt) && !uiRotateAnim->Active()) RefreshBlackMarketScrollview(EBlackTap::eBpt);
}

void UIBlackMarketPanel::SetPackageShop(const PackageShopOutput& reply) {
    // A reply without packages leaves the earlier list as it was.
    if (!reply.arr_packages) return;
    listPackShop.clear();
    listPackShop.MarkSent();
    for (const ListedPackage& listed : kListedPackages) {
        const Shared<PackageServerItem>& sent = (*reply.arr_packages).*listed.member;
        const Shared<PackageShopItem>* known = PublicVar::dicPackageItem.Find(listed.pid);
        // A package needs an entry in dicPackageItem, and either the server's data or a price to
        // fall back on; otherwise it is skipped.
        if (!known || (!sent && !listed.absentPrice)) continue;
        // This writes into the entry of dicPackageItem itself, and listPackShop shares that entry,
        // so whoever holds it sees the new count and price.
        PackageShopItem& package = **known;
        package.maxcount = listed.maxcount;
        package.count = sent ? sent->count : listed.absentCount;
        package.price = sent ? sent->price.c_str() : listed.absentPrice;
        listPackShop.push_back(*known);
    }
    GM()->CheckNewMark();
}

void UIBlackMarketPanel::SetUraniumShop(const PackageShopOutput& reply) {
    // If the reply has no uranium offers, they are requested separately, and until they come
    // ShowOffers draws the earlier list. That second reply goes to the other overload, which never
    // fetches, so the two can't call each other in a loop.
    if (!reply.arr_uranium_shop.Absent()) listUraShop = UraniumOffersOf(reply);
    else FetchUranium();
    ShowOffers();
}

void UIBlackMarketPanel::SetUraniumShop(const UraniumShopOutput& reply) {
    if (!reply.arr_uranium_shop.Absent()) listUraShop = UraniumOffersOf(reply);
    ShowOffers();
}

void UIBlackMarketPanel::CreatePackScrollview(List<Shared<PackageShopItem>>& list) {
    ClearList();
    // Sorts the caller's list in place, then walks it backwards, because AddPackageRow puts each
    // package that can be bought on top of the earlier ones. Indices 1, 2 and 3, all buyable, are
    // added as 3, 2, 1 and read 1, 2, 3 from the top. Those that can't be bought are appended, so
    // 4 and 5 read 5, 4 at the end.
    std::ranges::stable_sort(list, {}, [](const Shared<PackageShopItem>& package) { return package->index; });
    for (auto package = list.rbegin(); package != list.rend(); ++package)
        if (!StandsOnAnotherTab(**package)) AddPackageRow(*package);
}

void UIBlackMarketPanel::CreateUraScrollview(const List<Shared<UraniumShopItem>>& list) {
    ClearList();
    for (const Shared<UraniumShopItem>& offer : list)
        Instantiate(scrollviewItemBlackUranium, ListContent())
            ->SetUraItem(ListContent(), offer, Shopping::AnswerPurchase);
    // The later row ends up higher: if both can be bought, nx_rich_pack stands first,
    // nx_rich_pack_half second, and the uranium offers below them.
    AddPackageRow("nx_rich_pack_half");
    AddPackageRow("nx_rich_pack");
}

// A package that can be bought goes to the top of the list, any other to its end.
void UIBlackMarketPanel::AddPackageRow(Shared<PackageShopItem> package) {
    const Ref<ScrollViewItem> row = Instantiate(scrollviewItemPackage, ListContent());
    row->SetPackageItem(
        package, [this, package] { OnSelectPackageItem(package); }, false, false);
    if (package->GetAbleBuy()) row->object->SetAsFirstSibling();
}

void UIBlackMarketPanel::AddPackageRow(std::string_view pid) {
    // A pid that SetPackageShop didn't list adds no row.
    const auto found = std::ranges::find_if(listPackShop, [pid](const auto& package) { return package->pid == pid; });
    if (found != listPackShop.end()) AddPackageRow(*found);
}

void UIBlackMarketPanel::OnSelectPackageItem(Shared<PackageShopItem> package) {
    RTLOG::CLOGN("CPackageItem title : ", package->pid);
    // These two open a popup of their own; the rest take the same way as a tap on a uranium offer.
    if (package->pid == "nx_growth_pack" || package->pid == "nx_bppick_pack") POPM()->OpenBMPopup(package, {});
    else Shopping::AnswerPurchase();
}
