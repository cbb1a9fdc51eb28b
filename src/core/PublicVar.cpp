/*
 * Holds the fixed tables of the client, mostly text keys, and fills the shared state that needs
 * values at creation. The tables are built on first use inside their getters and then handed out
 * by constant reference, so callers may keep the reference. Sectors, skills and NPC types count
 * from 1, tips and tiers from 0. Package items are different: OnCreate builds them anew from a
 * constant table, and they can be changed afterwards.
 */
#include "core/PublicVar.h"

#include "shared/Settings.h"
#include "shared/replies/ShopReplies.h"

// Explicit instantiation: it makes the compiler emit Registered<PublicVar> here, though nothing
// else in the file uses it.
template struct Registered<PublicVar>;

namespace {

// What the package shop shows: product, title, description and the price until the store names one.
struct Package {
    // Copied into the item as it stands; the order in dicPackageItem goes by product, not by this
    // number.
    int index;
    const char *product, *title, *description, *price;
};
// The product is the key in dicPackageItem, so it must be unique: a second row with the same
// product would replace the first.
constexpr Package kPackages[] = {
    {1, "nx_start_pack", "STRKEY#PACKAGE101NAME", "STRKEY#PACKAGE101DES", "$4.99"},
    {2, "nx_premium_pack", "STRKEY#PACKAGE#PREMIUMTXT ", "STRKEY#PACKAGE#PREMIUMTXT ", "$29.99"},
    {3, "nx_upgradeplus_pack", "STRKEY#UPGRADEPLUSPACK", "STRKEY#UPGRADEPLUSPACK", "99.99"},
    {4, "nx_upgradeparts_pack", "STRKEY#PACKAGE116NAME", "STRKEY#PACKAGE106DES", "$29.99"},
    {5, "nx_growth_pack", "STRKEY#GROWUPPACK", "STRKEY#PACKAGE109DES", "$9.99"},
    {6, "nx_1week_pack", "STRKEY#PACKAGE110NAME", "STRKEY#PACKAGE108DES", "$29.99"},
    {7, "nx_bppick_pack", "STRKEY#PACKAGE115NAME", "STRKEY#PACKAGE115DES", "$29.99"},
    {8, "nx_christmas_pack", "STRKEY#REWARD#CHRISTMASPACKAGE", "STRKEY#REWARD#CHRISTMASPACKAGE", "$29.99"},
    {9, "nx_rich_pack_half", "STRKEY#PACKAGE107NAME", "STRKEY#PACKAGE107DES", "$49.99"},
    {10, "nx_rich_pack", "STRKEY#PACKAGE107NAMESUPER", "STRKEY#PACKAGE107NAMESUPER", "99.99"},
};

// Gives the keys ids from 1 in the order of the list, each with `ending` attached. With
// "#DESCRIPTION" the first sector becomes 1: "STRKEY#BANA#DESCRIPTION". A key put in the middle
// shifts the ids of all that follow, so new ones belong at the end.
OrderedMap<int, std::string> Numbered(std::initializer_list<const char*> keys, const char* ending = "") {
    OrderedMap<int, std::string> map;
    int id = 0;
    for (const char* key : keys) map[++id] = std::string(key) + ending;
    return map;
}

// Serves both names and descriptions, so the two maps can't differ in their ids. A thirteenth
// sector also needs the loop in dicSectorDummy to go further, as that one counts to 12 by itself.
constexpr auto kSectors = {"STRKEY#BANA",     "STRKEY#GLIESE",   "STRKEY#OCARS",    "STRKEY#VANE",
                           "STRKEY#TRIANGLE", "STRKEY#VALHALLA", "STRKEY#HELIOS",   "STRKEY#ANDROMEDA",
                           "STRKEY#VORTEX",   "STRKEY#KRIOS",    "STRKEY#ASTRAIOS", "STRKEY#PALLAS"};

}  // namespace

// Refers to the setting itself, not to a copy.
const std::string& PublicVar::QA_PASSWARD() { return Settings::Get().qa_code; }

const OrderedMap<int, std::string>& PublicVar::dicSkillName() {
    // A local static is built once, at the first call, even if several threads arrive together.
    static const auto map = Numbered({"STRKEY#SPOTATTACK#SKILLNAME", "STRKEY#ATOMICBOMB#SKILLNAME",
                                      "STRKEY#ZZONE#SKILLNAME", "STRKEY#WIDERAIDER#SKILLNAME"});
    return map;
}

const OrderedMap<int, std::string>& PublicVar::dicSkillDesc() {
    static const auto map = Numbered({"STRKEY#SKILL#SPOTATTACK#DESCRIPTION", "STRKEY#SKILL#ATOMIC#DESCRIPTION",
                                      "STRKEY#SKILL#ZZONE#DESCRIPTION", "STRKEY#SKILL#WARD#DESCRIPTION"});
    return map;
}

const OrderedMap<int, std::string>& PublicVar::dicSectorName() {
    static const auto map = Numbered(kSectors);
    return map;
}

const OrderedMap<int, std::string>& PublicVar::dicSectorDescription() {
    static const auto map = Numbered(kSectors, "#DESCRIPTION");
    return map;
}

const OrderedMap<int, std::string>& PublicVar::dicNpcTypeName() {
    static const auto map = Numbered(
        {"STRKEY#ZETA", "STRKEY#DAL", "STRKEY#LYX", "STRKEY#HASTE", "STRKEY#MONDO", "STRKEY#BOB", "STRKEY#ALIEN"});
    return map;
}

const OrderedMap<int, std::array<int, 6>>& PublicVar::dicSectorDummy() {
    static const auto map = [] {
        OrderedMap<int, std::array<int, 6>> counts;
        // Sectors 1 to 12 share the same six counts; an id outside that range has no entry.
        for (int sector = 1; sector <= 12; ++sector) counts[sector] = {10, 10, 10, 2, 2, 1};
        return counts;
    }();
    return map;
}

// The position is not the number in the key, since some numbers are left out: index 5 holds
// STRKEY#TIPS7. The array's length is part of the type, so a new tip needs the size changed in the
// header as well.
const std::array<std::string, 14>& PublicVar::arrTips() {
    static const std::array<std::string, 14> tips{"STRKEY#TIPS1",  "STRKEY#TIPS2",  "STRKEY#TIPS3",  "STRKEY#TIPS4",
                                                  "STRKEY#TIPS5",  "STRKEY#TIPS7",  "STRKEY#TIPS8",  "STRKEY#TIPS9",
                                                  "STRKEY#TIPS10", "STRKEY#TIPS11", "STRKEY#TIPS12", "STRKEY#TIPS17",
                                                  "STRKEY#TIPS18", "STRKEY#TIPS19"};
    return tips;
}

// Counted from 0: index 0 is bronze, index 6 titan.
const std::array<std::string, 7>& PublicVar::arrTierName() {
    static const std::array<std::string, 7> names{"STRKEY#BRONZE",  "STRKEY#SILVER", "STRKEY#GOLD", "STRKEY#PLATINUM",
                                                  "STRKEY#DIAMOND", "STRKEY#MASTER", "STRKEY#TITAN"};
    return names;
}

void PublicVar::OnCreate() {
    bSuperUser = Settings::Get().super_user;
    // Replaces the 200 by 200 that the fields hold until this object is created.
    gridWidth = gridHeight = 68;
    // The map is static and outlives the object, so a second creation must start from empty. It
    // also puts the table's prices back in place of any set since.
    dicPackageItem.Clear();
    for (const Package& package : kPackages) {
        auto item = Make<PackageShopItem>();
        item->index = package.index;
        item->pid = package.product;
        item->title = package.title;
        item->description = package.description;
        item->price = package.price;
        dicPackageItem[package.product] = item;
    }
    marginUIX = marginUIY = 0;
}
