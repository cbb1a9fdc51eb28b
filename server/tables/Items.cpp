// What a player carries: blueprints, materials, upgrade modules, equipment, and what they cost.
#include <map>

#include "engine/basics/Format.h"
#include "server/tables/Book.h"
#include "shared/EquipKinds.h"
#include "shared/ItemKinds.h"
#include "shared/Trade.h"
#include "shared/parts/PartTable.h"

namespace {

// The numbers go straight into the rows as resource types, so renumbering an entry changes the
// meaning of every price written here.
enum Resource { Free = 0, Food = 1, Iron = 2, Core = 3, Uranium = 4 };
enum Type { Equipment = 1, Material = 2, Other = 3 };

// An empty Price, {}, writes resource 0 and amount 0. Callers pass it to skip the purchase price
// when only a selling price follows.
struct Price {
    Resource in = Free;
    int amount = 0;
};

// Four finds from ships and monsters make the burger of which the whole sector talks.
constexpr int kBurgerRecipe = 31, kBurger = 35;

struct Words {
    std::string name, about;  // text keys
};
// Most items are called by one word in both keys.
Words Named(const std::string& word) { return {"STRKEY#ITEMBP#" + word, "STRKEY#ITEMSCRBP#" + word}; }
Words Called(const std::string& word) { return {"STRKEY#ITEM#" + word, "STRKEY#ITEM#" + word + "#ABOUT"}; }

// Appends one row and returns a reference to it, so that a caller can set a rarer field. Use the
// reference at once, since the next item appended may move the rows.
LUTItem& Item(Book& book, int id, const Words& words, Type type, int grade, Price buy = {}, Price sell = {}) {
    // Numbers are given by hand in several places, so each new one is compared with all rows
    // already in the book. A clash stops the writing and names both items.
    if (const auto other = std::ranges::find(book.item, id, &LUTItem::id_lut_item); other != book.item.end())
        throw std::logic_error(Concat(words.name, " has the number ", id, " of ", other->name));
    LUTItem row;
    row.id_lut_item = id;
    row.name = words.name;
    row.desc = words.about;
    row.item_type = type;
    row.item_grade = grade;
    row.buy_res_type = buy.in;
    row.buy_cost = buy.amount;
    row.sell_res_type = sell.in;
    row.sell_cost = sell.amount;
    book.item.push_back(row);
    return book.item.back();
}

// Six blueprints make one legendary part.
void WriteBlueprints(Book& book) {
    struct Set {
        int first;
        const char *name, *about;  // text keys without their number
        int price;
    };
    // Each set takes six numbers in a row from its first. The Tesla set, for example, fills 7 to
    // 12 with keys ending in BPTESLA1 to BPTESLA6, so a new set needs six free numbers.
    constexpr Set sets[] = {{1, "STRKEY#ITEM#BPGEO", "STRKEY#ITEMSCR#BPGEO", 250},
                            {7, "STRKEY#ITEM#BPTESLA", "STRKEY#ITEMSCR#BPTESLA", 250},
                            {13, "STRKEY#ITEMBP#TSUNAMI", "STRKEY#ITEMSCRBP#TSUNAMI", 300},
                            {65, "STRKEY#ITEMBP#NIGHTINGALE", "STRKEY#ITEMSCRBP#NIGHTINGALE", 300},
                            {78, "STRKEY#ITEMBP#TRON", "STRKEY#ITEMSCRBP#TRON", 400}};
    for (const Set& set : sets)
        for (int i = 0; i < 6; ++i) {
            const std::string number = std::to_string(i + 1);
            // The flag is set through the returned reference, and so on the row in the book
            // itself.
            Item(book, set.first + i, {set.name + number, set.about + number}, Other, 3, {Uranium, set.price},
                 {Food, 2000})
                .is_bp = 1;
        }
}

// Finds the text key that the part's own row carries, so book.parts must already be filled. A
// family without a row throws instead of yielding a nameless module.
const std::string& NameOfPart(const Book& book, const PartFamily& part) {
    const auto row = std::ranges::find(book.parts, part.kind, &LUTParts::kind_parts);
    if (row == book.parts.end()) throw std::logic_error(part.kindName + " has no line in Parts.cpp");
    return row->name;
}

void WriteFinds(Book& book) {
    Item(book, 19, Named("MONEYE"), Material, 1, {}, {Food, 300});
    Item(book, 20, Named("WANTED"), Other, 1);
    Item(book, 21, Named("CROSS"), Other, 2);
    Item(book, 22, Named("BOOK"), Other, 2);
    Item(book, 23, Named("CATCAN"), Material, 1, {}, {Food, 200});
    Item(book, 24, Named("CATBIBLE"), Other, 2);
    // Two items may share their words, as 25 and 26 do; only the number must be unique.
    Item(book, 25, Named("LIVEBOX"), Other, 2);
    Item(book, 26, Named("LIVEBOX"), Other, 2);
    Item(book, 27, Named("88WHISKEY"), Other, 2);
    Item(book, 28, Named("REDMON"), Material, 2, {}, {Food, 1500});
    Item(book, 29, Named("BLUEMON"), Material, 2, {}, {Iron, 1000});
    Item(book, 30, Named("BROWNMON"), Material, 1, {}, {Food, 800});
    const std::vector<const char*> burgers = {"HAMBURGERRECIPE", "HAMBURGERINGREDIENTS1", "HAMBURGERINGREDIENTS2",
                                              "HAMBURGERINGREDIENTS3", "HAMBURGER"};
    // Integer division gives the grades 1, 1, 2, 2 to items 31 to 34, which sell for 400, 800,
    // 1200 and 1600 food. The last name in the list is left for the burger itself, number 35.
    for (int i = 0; i < 4; ++i)
        Item(book, kBurgerRecipe + i, Named(burgers[static_cast<size_t>(i)]), Material, 1 + i / 2, {},
             {Food, 400 * (i + 1)});
    Item(book, kBurger, Named(burgers.back()), Material, 3, {}, {Uranium, 60});
    for (int i = 1; i <= 6; ++i) Item(book, 35 + i, Named("LP" + std::to_string(i)), Other, 2);
    const std::string open = "STRKEY#ITEM#BOX#ABOUT";
    // Nine boxes share one text and differ by number and grade: 54 to 56 have grade 1, 57 to 59
    // grade 2, 60 to 62 grade 3.
    for (int i = 0; i < 9; ++i) Item(book, 54 + i, Called("BOX"), Other, 1 + i / 3);
    Item(book, 63, {"STRKEY#ITEM#SILVERBOX", open}, Other, 3);
    Item(book, 64, {"STRKEY#ITEM#GOLDENBOX", open}, Other, 4);
    Item(book, kGiftBox, Called("GIFT"), Other, 2);
    Item(book, kBlueprintTicket, Called("BPTICKET"), Other, 4, {Uranium, 2700});
    Item(book, Trade::kRandomBlueprint, {"STRKEY#RANDOMBLUEPRINT", "STRKEY#BPPICKDESC"}, Other, 3);
    Item(book, kBottleCap, {"STRKEY#BOTTLECAP", "STRKEY#SCBOTTLECAP"}, Other, 1);
    Item(book, kCatFood, {"STRKEY#CATFOOD", "STRKEY#SCCATFOOD"}, Other, 1);
    Item(book, kCreditCard, {"STRKEY#CREDITCARD", "STRKEY#SCCREDITCARD"}, Other, 2);
    Item(book, kRaidTicket, Called("RAIDTICKET"), Other, 2);
    // The first pair spells out its type because bare braces alone would give the compiler nothing
    // to deduce it from.
    for (const auto& [first, goods] : {std::pair{201, "FOOD"}, {301, "IRON"}, {401, "URA"}})
        for (int i = 0; const char* size : {"LOW", "MID", "HIGH"}) {
            // With first at 301 and i at 1, this writes item 302 as MIDIRON with grade 2.
            Item(book, first + i, Named(std::string(size) + goods), Other, 1 + i);
            ++i;
        }
    // The last paint is included, and every number in between must be free.
    for (int paint = kFirstPaint; paint <= kLastPaint; ++paint)
        Item(book, paint, Called("PAINT"), Other, 3, {Uranium, 500});
}

// Upgrade modules let a kind of part grow beyond stage 9. They are made from the three materials that battles bring.
void WriteMaterials(Book& book) {
    Item(book, kHull, Named("CGRADE"), Material, 2, {Uranium, 40});
    Item(book, 101, Named("BGRADE"), Material, 3, {Uranium, 180});
    Item(book, 102, Named("AGRADE"), Material, 4, {Uranium, 850});
    Item(book, kEngine, Named("ZET"), Material, 2, {Uranium, 40});
    Item(book, kPulse, Named("PULSE"), Material, 3, {Uranium, 60});

    const auto recipe = [&book](int product, std::vector<std::pair<int, int>> materials, Price price) {
        // The list is a copy, padded here to the four slots of the record: an unused slot gets
        // item 0 and count 0. A recipe may name at most four materials, since resize would drop a
        // fifth without a word.
        materials.resize(4);
        LUTItemMix row;
        row.id_lut_item = product;
        std::tie(row.id_lut_item_mat_1, row.mat_1_num) = materials[0];
        std::tie(row.id_lut_item_mat_2, row.mat_2_num) = materials[1];
        std::tie(row.id_lut_item_mat_3, row.mat_3_num) = materials[2];
        std::tie(row.id_lut_item_mat_4, row.mat_4_num) = materials[3];
        row.mix_cost_res_type = price.in;
        row.mix_cost = price.amount;
        book.itemMix.push_back(row);
    };
    // Buying the product costs a little less uranium than buying its materials: five hulls at 40
    // make 200 against 180 for item 101, and five of those make 900 against 850 for item 102. Keep
    // this in mind when changing either side.
    recipe(101, {{kHull, 5}}, {Iron, 10'000});
    recipe(102, {{101, 5}}, {Iron, 50'000});
    // The four finds would sell for 4000 food together; mixed, they bring 60 uranium.
    recipe(kBurger, {{kBurgerRecipe, 1}, {kBurgerRecipe + 1, 1}, {kBurgerRecipe + 2, 1}, {kBurgerRecipe + 3, 1}},
           {Food, 2'000});

    // Sorting by item fixes the order of the rows. Two families that name the same item both stay
    // in a multimap, so the second reaches Item and throws there; a plain map would silently drop
    // it.
    std::multimap<int, const PartFamily*> modules;  // by item
    for (const PartFamily& part : PartFamilies())
        if (part.module.item) modules.emplace(part.module.item, &part);
    for (const auto& [item, part] : modules) {
        // The marks put the part's name into the words for any module.
        const std::string& name = NameOfPart(book, *part);
        // Rank scales everything about a module. Rank 2 gives grade 3, a price of 300 uranium, a
        // sale of 10,000 food, and a recipe of four hulls, two engines and two pulses for 40,000
        // food.
        const int rank = part->module.rank;
        Item(book, item, {"[MD]" + name, "[MDS]" + name}, Material, 1 + rank, {Uranium, 150 * rank},
             {Food, 5'000 * rank});
        recipe(item, {{kHull, 2 * rank}, {kEngine, rank}, {kPulse, rank}}, {Food, 20'000 * rank});
    }
}

// Values count in tenths. Each runs from the weakest roll of grade C to the best of grade S, and down where less is
// better.
struct Range {
    int weakest = 0;
    int best = 0;
};

// The order of the ranges decides which bounds of the record they fill, and there is room for
// three. The part is 0 unless the piece fits only one kind.
struct Gear {
    int id;
    const char* name;  // the end of its text key
    int fits;          // 1 only the part named next, 2 weapons, 3 everything
    int part;
    std::vector<Range> values;
};

// A piece with an empty list leaves all its bounds as a new LUTEquip has them.
const std::vector<Gear> gear = {
    {902, "FOOD", 1, PD_food, {{100, 500}, {5, 20}}},
    {903, "IRON", 1, PD_iron, {{100, 500}, {5, 20}}},
    {904, "FACTORY", 1, IC_production, {{100, 500}}},
    {906, "NA", 1, IC_stydy_natter, {{10, 50}}},
    {907, "MA", 1, IC_stydy_marceline, {{10, 50}}},
    {908, "SO", 1, IC_stydy_swordfish, {{10, 50}}},
    {909, "BAD", 1, ATK_vulcan, {}},
    {910, "BIM", 1, ATK_mini_laser, {{100, 500}}},
    {911, "HAMMER", 1, ATK_mini_cannon, {{300, 1000}}},
    {912, "VULCAN", 1, ATK_large_vulcan, {{100, 400}}},
    {913, "LASER", 1, ATK_laser, {{200, 1000}}},
    {914, "NOMERCY", 1, ATK_railgun, {{10, 30}}},
    {915, "PANDA", 1, ATK_cannon, {{100, 500}}},
    {916, "WING", 1, ATK_guidemissile, {{300, 1000}}},
    {920, "AEGIS", 1, DEF_all, {{100, 50}, {100, 300}, {10, 30}}},
    {921, "INDUCTION", 1, DEF_section, {{50, 200}}},
    {926, "POWER", 1, POWER_system, {{50, 250}}},
    {1001, "ICE", 2, 0, {{10, 50}, {200, 800}}},
    {1002, "ENERGYAMPLIFICATION", 2, 0, {{50, 250}, {300, 1000}}},
    {1003, "LIQUID", 2, 0, {{20, 45}, {5, 5}, {30, 93}}},
    {1004, "VIRUS", 2, 0, {{30, 150}, {10, 40}}},
    {1005, "VIPER", 2, 0, {{30, 200}}},
    {1006, "SLUG", 2, 0, {{50, 300}}},
    {1007, "WINDFORCE", 2, 0, {{50, 300}}},
    {1008, "CARBIN", 3, 0, {{100, 500}}},
    {1009, "TITANIUM", 3, 0, {{2000, 30000}}},
    {1010, "NANO", 3, 0, {{100, 50}, {10, 50}}},
    {1011, "INTERIM", 3, 0, {{200, 800}}},
    {1012, "ANTI", 3, 0, {}},
    {1013, "SHOCK", 3, 0, {{50, 250}}},
    {kUpgradeKit, "UPGRADER", 3, 0, {}},
    // Prototypes that nobody makes yet.
    {901, "CC", 3, 0, {}},
    {905, "HANGAR", 3, 0, {}},
    {917, "GEO", 3, 0, {}},
    {918, "TESLA", 3, 0, {}},
    {919, "TSUNAMI", 3, 0, {}},
    {922, "SPOT", 3, 0, {}},
    {923, "ATOMIC", 3, 0, {}},
    {924, "ZZONE", 3, 0, {}},
    {925, "WIDELADER", 3, 0, {}},
};

// The four grades share a range: C gets the first fifth, B a quarter, A another, and S the best third.
std::array<int, 8> Bands(Range range) {
    // Neighbouring cuts enclose one grade. {100, 500} is cut at 100, 180, 280, 380 and 500, which
    // gives C 100 to 180, B 181 to 280, A 281 to 380 and S 381 to 500.
    const std::array<double, 5> cuts = {0, 0.2, 0.45, 0.7, 1};
    std::array<int, 8> bands{};
    // A fixed value such as {5, 5} is the same for all grades. Without this case the step below
    // would be -1 and B would start at 4.
    if (range.best == range.weakest) {
        bands.fill(range.best);
        return bands;
    }
    // Falling ranges step down: {100, 50} gives C 100 to 90 and lets B start at 89.
    const int step = range.best > range.weakest ? 1 : -1;
    const auto at = [&](double cut) {
        return range.weakest + static_cast<int>(std::lround(cut * (range.best - range.weakest)));
    };
    for (size_t grade = 0; grade < 4; ++grade) {
        // Even places hold where a grade starts, odd ones where it ends. Each grade after C starts
        // one step past the end of the one before, so no value belongs to two. Ranges need some
        // width for this: {1, 2} would start B at 2 and end it at 1.
        bands[2 * grade] = at(cuts[grade]) + (grade ? step : 0);
        bands[2 * grade + 1] = at(cuts[grade + 1]);
    }
    return bands;
}

void WriteEquipment(Book& book) {
    for (const Gear& piece : gear) {
        const char* about = piece.id == kUpgradeKit ? "STRKEY#ERR#UPGRADERSNEEDEQUIP" : "STRKEY#ITEM#EQUIPMENT#ABOUT";
        Item(book, piece.id, {std::string("STRKEY#EQUIP") + piece.name, about}, Equipment, 3, {}, {Iron, 3000});
        LUTEquip row;
        row.id_lut_item = piece.id;
        row.kind_equip = piece.fits;
        row.kind_parts = piece.part;
        // The bounds stand last in the record, eight for each value.
        const auto& fields = TypeInfo::Of<LUTEquip>().fields;
        // 24 is three values of eight bounds. Counting from the end relies on LUTEquip closing
        // with exactly these fields, all int and in this order; a field added behind them would
        // shift every bound.
        size_t next = fields.size() - 24;
        // The position runs on from one value to the next, so ICE with its two ranges fills the
        // first sixteen bounds and leaves the last eight untouched.
        for (size_t value = 0; value < piece.values.size(); ++value)
            for (int bound : Bands(piece.values[value])) *static_cast<int*>(fields[next++].In(&row)) = bound;
        book.equip.push_back(row);
    }
}

// What a shortfall costs elsewhere, less a little for buying a pack.
void WriteResourceShop(Book& book) {
    // Three of each: the shop has no more pictures.
    const std::vector<std::pair<int, int>> packs = {{10'000, 30}, {200'000, 350}, {1'000'000, 1000}};
    // The number of a pack is its place in the shop, counted from 1, so reordering the loops or
    // the packs renumbers them. Larger packs give more for the price: about 333 a unit in the
    // smallest, 1000 in the largest.
    for (Resource resource : {Food, Iron})
        for (const auto& [amount, price] : packs)
            book.resShop.push_back({static_cast<int>(book.resShop.size()) + 1, resource, amount, price, 0});
}

}  // namespace

// WriteParts has to run on the same book first, because the modules take their names from its
// rows. Among the calls below, the order only settles the order of rows and which of two clashing
// items is reported.
void WriteItems(Book& book) {
    WriteBlueprints(book);
    WriteFinds(book);
    WriteMaterials(book);
    WriteEquipment(book);
    WriteResourceShop(book);
}
