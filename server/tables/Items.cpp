// What a player carries: blueprints, materials, upgrade modules, equipment, and what they cost.
#include "server/tables/Book.h"

namespace {

enum Resource { Free = 0, Food = 1, Iron = 2, Core = 3, Uranium = 4 };
enum Type { Equipment = 1, Material = 2, Other = 3 };

struct Price {
    Resource in = Free;
    int amount = 0;
};

LUTItem& Item(Book& book, int id, const std::string& name, const std::string& about, Type type, int grade,
              Price buy = {}, Price sell = {}) {
    const std::string number = std::to_string(id);
    LUTItem row;
    row.id_lut_item = id;
    row.name = book.Says("STRKEY#ITEM#NAME#" + number, name);
    row.desc = book.Says("STRKEY#ITEM#ABOUT#" + number, about);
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
    const std::vector<std::tuple<int, const char*, int>> sets = {{1, "Energy Ball", 250},
                                                                 {7, "Chain Lightning", 250},
                                                                 {13, "Wide Laser", 300},
                                                                 {65, "Nightingale", 300},
                                                                 {78, "Tron", 400}};
    for (const auto& [first, part, price] : sets)
        for (int i = 0; i < 6; ++i) {
            const std::string name = std::string(part) + " Blueprint " + std::to_string(i + 1);
            Item(book, first + i, name, std::string("One of six that the ") + part + " is built from.", Other, 3,
                 {Uranium, price}, {Food, 2000})
                .is_bp = 1;
        }
}

void WriteFinds(Book& book) {
    Item(book, 19, "Monster Eye", "It still looks at you.", Material, 1, {}, {Food, 300});
    Item(book, 20, "Wanted Poster", "The drawing flatters nobody.", Other, 1);
    Item(book, 21, "Old Cross", "Somebody will want it back.", Other, 2);
    Item(book, 22, "Space Bible", "Chapter one: In the beginning there was no air.", Other, 2);
    Item(book, 23, "Cat Food", "The label says nothing about cats.", Material, 1, {}, {Food, 200});
    Item(book, 24, "Cat Bible", "All pages are scratched.", Other, 2);
    Item(book, 25, "Suitcase", "Locked, and warm.", Other, 2);
    Item(book, 26, "Second Suitcase", "Exactly like the first one.", Other, 2);
    Item(book, 27, "Whiskey", "Aged eighteen light years.", Other, 2);
    Item(book, 28, "Monster Brain", "A small one.", Material, 2, {}, {Food, 1500});
    Item(book, 29, "Monster Nerve", "Good rope, if it would hold still.", Material, 2, {}, {Iron, 1000});
    Item(book, 30, "Monster Flesh", "Tastes like nothing else, sadly.", Material, 1, {}, {Food, 800});
    const std::vector<const char*> burgers = {"Plain Burger", "Cheese Burger", "Double Burger", "Spicy Burger",
                                              "Captain's Burger"};
    for (int i = 0; i < 5; ++i)
        Item(book, 31 + i, burgers[static_cast<size_t>(i)], "Still hot. How?", Material, 1 + i / 2, {},
             {Food, 400 * (i + 1)});
    for (int i = 1; i <= 6; ++i)
        Item(book, 35 + i, "Record No. " + std::to_string(i), "Put it on whenever you like.", Other, 2);
    const std::vector<const char*> boxes = {"Small Box", "Box", "Large Box"};
    for (int i = 0; i < 9; ++i)
        Item(book, 54 + i, boxes[static_cast<size_t>(i % 3)], "Open it and see.", Other, 1 + i / 3);
    Item(book, 63, "Silver Box", "Open it and see.", Other, 3);
    Item(book, 64, "Golden Box", "Open it and see.", Other, 4);
    Item(book, 71, "Gift Box", "You have {0}. Every {1} bring a little extra luck.", Other, 2);
    Item(book, 85, "Premium Blueprint Ticket", "Good for eleven blueprints.", Other, 4, {Uranium, 2700});
    Item(book, 501, "Random Blueprint", "Which one? That is the question.", Other, 3);
    Item(book, 601, "Bottle Cap", "The Collector takes them.", Other, 1);
    Item(book, 602, "Canned Cat Food", "The Collector has a cat.", Other, 1);
    Item(book, 603, "Credit Card", "Not yours, but it works at the Collector's.", Other, 2);
    Item(book, 604, "Raid Ticket", "One more way into the wormhole.", Other, 2);
    const std::vector<std::pair<int, Resource>> crates = {{201, Food}, {301, Iron}, {401, Uranium}};
    for (const auto& [first, resource] : crates)
        for (int i = 0; i < 3; ++i) {
            const std::string kind = resource == Food ? "Food" : resource == Iron ? "Iron" : "Uranium";
            Item(book, first + i, boxes[static_cast<size_t>(i)] + std::string(" of ") + kind, "Goods for your stores.",
                 Other, 1 + i);
        }
    for (int i = 0; i <= 38; ++i)
        Item(book, 700 + i, "Paint No. " + std::to_string(i + 1), "A new look for the whole ship.", Other, 3,
             {Uranium, 500});
}

constexpr int hull = 100, engine = 103, pulse = 104;

// Upgrade modules let a kind of part grow beyond stage 9. They are made from the three materials that battles bring.
void WriteMaterials(Book& book) {
    Item(book, hull, "C-Class Artifact", "Old, heavy and useful.", Material, 2, {Uranium, 40});
    Item(book, 101, "B-Class Artifact", "Five of the lesser kind make one.", Material, 3, {Uranium, 180});
    Item(book, 102, "A-Class Artifact", "Nobody knows who built it.", Material, 4, {Uranium, 850});
    Item(book, engine, "Jet Engine", "Runs on anything.", Material, 2, {Uranium, 40});
    Item(book, pulse, "Pulse Driver", "Hums when you are near.", Material, 3, {Uranium, 60});

    const auto recipe = [&book](int product, std::vector<std::pair<int, int>> materials, Price price) {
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
    recipe(101, {{hull, 5}}, {Iron, 10'000});
    recipe(102, {{101, 5}}, {Iron, 50'000});

    struct Module {
        int item;
        const char* part;
        int rank;  // 1 for the small guns, 3 for legendary parts
    };
    const std::vector<Module> modules = {
        {42, "Vulcan", 1},           {43, "Mini Laser", 1},     {44, "Mini Cannon", 1},
        {45, "Large Vulcan", 1},     {46, "Laser", 1},          {47, "Railgun", 1},
        {48, "Cannon", 1},           {49, "Guided Missile", 2}, {50, "Aegis Shield", 2},
        {51, "Induction Shield", 1}, {52, "Crescendo", 3},      {72, "Cerberus", 2},
        {73, "Nightingale", 3},      {74, "Accord", 2},         {75, "Energy Ball", 3},
        {76, "Chain Lightning", 3},  {77, "Wide Laser", 3},     {84, "Tron", 3},
        {86, "Spielban", 2}};
    for (const Module& module : modules) {
        Item(book, module.item, std::string(module.part) + " Module",
             std::string("Breaks the limits of the ") + module.part + ".", Material, 1 + module.rank,
             {Uranium, 150 * module.rank});
        recipe(module.item, {{hull, 2 * module.rank}, {engine, module.rank}, {pulse, module.rank}},
               {Food, 20'000 * module.rank});
    }
}

// Values count in tenths. Each runs from the weakest roll of grade C to the best of grade S, and down where less is
// better.
struct Range {
    int weakest = 0;
    int best = 0;
};

struct Gear {
    int id;
    const char* name;
    int fits;  // 1 only the part named next, 2 weapons, 3 everything
    int part;
    std::vector<Range> values;
};

const std::vector<Gear> gear = {
    {902, "New Bread Maker", 1, 101, {{100, 500}, {5, 20}}},
    {903, "New Furnace", 1, 102, {{100, 500}, {5, 20}}},
    {904, "Automation Robot Mark 2", 1, 201, {{100, 500}}},
    {906, "Natter Escape Kit", 1, 401, {{10, 50}}},
    {907, "Marceline Escape Kit", 1, 402, {{10, 50}}},
    {908, "Swordfish Escape Kit", 1, 403, {{10, 50}}},
    {909, "Bad Touch Long-Range Shot", 1, 501, {}},
    {910, "Additional Battery", 1, 502, {{100, 500}}},
    {911, "Laser Tracking Shell", 1, 503, {{300, 1000}}},
    {912, "Vulcan Shredder", 1, 504, {{100, 400}}},
    {913, "Shield Buster", 1, 505, {{200, 1000}}},
    {914, "Knitting Needle", 1, 506, {{10, 30}}},
    {915, "Angry Panda Shell", 1, 507, {{100, 500}}},
    {916, "Wingbus Seeker", 1, 508, {{300, 1000}}},
    {920, "Emergency Pulse Generator", 1, 512, {{100, 50}, {100, 300}, {10, 30}}},
    {921, "Instant Shield Amplifier", 1, 513, {{50, 200}}},
    {926, "Overclock Module", 1, 701, {{50, 250}}},
    {1001, "Ice Blink Round", 2, 0, {{10, 50}, {200, 800}}},
    {1002, "Energy Amplifier", 2, 0, {{50, 250}, {300, 1000}}},
    {1003, "Liquid Nitrate Round", 2, 0, {{20, 45}, {5, 5}, {30, 93}}},
    {1004, "Stoned Virus", 2, 0, {{30, 150}, {10, 40}}},
    {1005, "Viper Absorber", 2, 0, {{30, 200}}},
    {1006, "Slug Round", 2, 0, {{50, 300}}},
    {1007, "Wind Force Engine", 2, 0, {{50, 300}}},
    {1008, "Carbine Bullet Pad", 3, 0, {{100, 500}}},
    {1009, "Titanium Bullet Pad", 3, 0, {{2000, 30000}}},
    {1010, "Nano Recovery Kit", 3, 0, {{100, 50}, {10, 50}}},
    {1011, "Strengthening Frame", 3, 0, {{200, 800}}},
    {1012, "Anti-Any System", 3, 0, {}},
    {1013, "Shock Absorber", 3, 0, {{50, 250}}},
    {999, "Equipment Upgrade Kit", 3, 0, {}},
    // Prototypes that nobody makes yet.
    {901, "Bridge Prototype", 3, 0, {}},
    {905, "Hangar Prototype", 3, 0, {}},
    {917, "Gun Prototype", 3, 0, {}},
    {918, "Beam Prototype", 3, 0, {}},
    {919, "Rocket Prototype", 3, 0, {}},
    {922, "Flare Prototype", 3, 0, {}},
    {923, "Decoy Prototype", 3, 0, {}},
    {924, "Mark Prototype", 3, 0, {}},
    {925, "Skill Prototype", 3, 0, {}},
};

// The four grades share a range: C gets the first fifth, B a quarter, A another, and S the best third.
std::array<int, 8> Bands(Range range) {
    const std::array<double, 5> cuts = {0, 0.2, 0.45, 0.7, 1};
    std::array<int, 8> bands{};
    if (range.best == range.weakest) {
        bands.fill(range.best);
        return bands;
    }
    const int step = range.best > range.weakest ? 1 : -1;
    const auto at = [&](double cut) {
        return range.weakest + static_cast<int>(std::lround(cut * (range.best - range.weakest)));
    };
    for (size_t grade = 0; grade < 4; ++grade) {
        bands[2 * grade] = at(cuts[grade]) + (grade ? step : 0);
        bands[2 * grade + 1] = at(cuts[grade + 1]);
    }
    return bands;
}

void WriteEquipment(Book& book) {
    for (const Gear& piece : gear) {
        Item(book, piece.id, piece.name, "Fits into a slot of a part.", Equipment, 3, {}, {Iron, 3000});
        LUTEquip row;
        row.id_lut_item = piece.id;
        row.kind_equip = piece.fits;
        row.kind_parts = piece.part;
        // The bounds stand last in the record, eight for each value.
        const auto& fields = TypeInfo::Of<LUTEquip>().fields;
        size_t next = fields.size() - 24;
        for (size_t value = 0; value < piece.values.size(); ++value)
            for (int bound : Bands(piece.values[value])) *static_cast<int*>(fields[next++].In(&row)) = bound;
        book.equip.push_back(row);
    }
}

// What a shortfall costs elsewhere, less a little for buying a pack.
void WriteResourceShop(Book& book) {
    const std::vector<std::pair<int, int>> packs = {{10'000, 30}, {50'000, 140}, {200'000, 350}, {1'000'000, 1000}};
    for (Resource resource : {Food, Iron})
        for (const auto& [amount, price] : packs)
            book.resShop.push_back({static_cast<int>(book.resShop.size()) + 1, resource, amount, price, 0});
}

}  // namespace

void WriteItems(Book& book) {
    WriteBlueprints(book);
    WriteFinds(book);
    WriteMaterials(book);
    WriteEquipment(book);
    WriteResourceShop(book);
}
