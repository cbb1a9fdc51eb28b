// What the game gives for coming back, for growing and for being good.
#include "server/tables/Book.h"
#include "server/tables/Stages.h"
#include "shared/ItemKinds.h"
#include "shared/Prices.h"
#include "shared/Trade.h"

namespace {

struct RewardColumns {
    int food = 0, iron = 0, core = 0, uranium = 0;
    int item = 0, number = 0;
};

template <class Row>
Row Give(const RewardColumns& reward) {
    Row row;
    row.rwd_food_num = reward.food;
    row.rwd_iron_num = reward.iron;
    row.rwd_core_num = reward.core;
    row.rwd_uranium_num = reward.uranium;
    row.rwd_item_id = reward.item;
    row.rwd_item_num = reward.number;
    return row;
}

constexpr int kFirstEquipmentLevel = 6;
constexpr RewardColumns kFirstEquipment{.item = 1006, .number = 2};  // its kind and its grade

void WriteAttendance(Book& book) {
    // No day brings equipment: only the reply for a level can hand a piece over.
    const std::vector<RewardColumns> week = {{.food = 3000},
                                             {.iron = 3000},
                                             {.uranium = 100},
                                             {.item = Trade::kRandomBlueprint, .number = 1},
                                             {.core = 50},
                                             {.uranium = 200},
                                             {.item = kGiftBox, .number = 2}};
    for (size_t day = 1; day <= week.size(); ++day) {
        auto row = Give<LUTAttendNewbie>(week[day - 1]);
        row.id_lut_attend_newbie = row.day = static_cast<int>(day);
        book.attendNewbie.push_back(row);
    }
    // Each week of the month repeats itself, a little richer every time, and ends with something for the whole week.
    const std::vector<std::pair<int, int>> weekly = {{kGiftBox, 1}, {kHull, 5}, {kPulse, 5}, {kBlueprintTicket, 1}};
    for (int day = 1; day <= 28; ++day) {
        const int round = (day - 1) / 7 + 1;
        // Later on such amounts pay for nothing, but what is in a gift box grows with the player's store.
        const RewardColumns box = {.item = kGiftBox, .number = 1};
        const std::vector<RewardColumns> days = {round == 1 ? RewardColumns{.food = 5000} : box,
                                                 round == 1 ? RewardColumns{.iron = 5000} : box,
                                                 {.core = 15 * round},
                                                 {.item = kHull, .number = round},
                                                 {.uranium = 20 * round},
                                                 {.item = kEngine, .number = round},
                                                 {.item = Trade::kRandomBlueprint, .number = 1}};
        auto row = Give<LUTAttendMonthly>(days[static_cast<size_t>((day - 1) % 7)]);
        row.id_lut_attend_monthly = row.day = day;
        if (day % 7 == 0) std::tie(row.acc_item_id, row.acc_item_num) = weekly[static_cast<size_t>(round - 1)];
        book.attendMonthly.push_back(row);
    }
}

void WriteProgressRewards(Book& book) {
    // One thing for each level: the page of these gifts has room for no more. The uranium also buys back half of what
    // the level has cost.
    for (int level = 2; level <= 9; ++level) {
        const int uranium = 30 * level + 2 * Prices::UraniumFromRes(kStages[level - 1].price / 2);
        auto row = Give<LUTLevelup>(level == kFirstEquipmentLevel ? kFirstEquipment
                                                                  : RewardColumns{.uranium = Rounded(uranium)});
        row.id_lut_levelup = level - 1;
        row.level = level;
        book.levelup.push_back(row);
    }
    // These come every day, so none may lose its worth while she grows.
    const RewardColumns box = {.item = kGiftBox, .number = 1};
    const std::vector<std::pair<int, RewardColumns>> minutes = {{5, {.uranium = 5}},
                                                                {10, {.uranium = 10}},
                                                                {20, {.uranium = 20}},
                                                                {40, box},
                                                                {60, {.item = kHull, .number = 1}},
                                                                {90, box},
                                                                {120, {.uranium = 50}},
                                                                {180, box}};
    for (const auto& [minute, reward] : minutes) {
        auto row = Give<LUTStay>(reward);
        row.id_lut_stay = static_cast<int>(book.stay.size()) + 1;
        row.stay_time = minute * 60;
        book.stay.push_back(row);
    }
    const std::vector<std::pair<int, std::pair<int, int>>> adverts = {
        {5, {kHull, 1}}, {10, {kEngine, 2}}, {15, {kPulse, 2}}, {20, {Trade::kRandomBlueprint, 1}}};
    for (const auto& [seen, reward] : adverts) {
        auto row = Give<LUTAd>({.food = 1000 * seen});
        row.id_lut_ad = seen;
        std::tie(row.acc_item_id, row.acc_item_num) = reward;
        book.ad.push_back(row);
    }
}

// Seven grades of three tiers. A lost battle or two never costs a tier: leaving it takes a tenth less than entering.
void WriteLeague(Book& book) {
    const std::vector<int> medals = {0,    50,   100,  200,  300,  400,  550,  700,  850,  1050, 1250,
                                     1500, 1750, 2050, 2350, 2700, 3100, 3500, 4000, 4600, 5300};
    for (size_t i = 0; i < medals.size(); ++i) {
        LUTRank row;
        row.lut_tier = static_cast<int>(i) + 1;
        row.tier_up_medal = medals[i];
        row.tier_down_medal = medals[i] * 9 / 10;
        // A tier is about as high as the command centres of its captains.
        row.bonus_food = row.bonus_iron = Rounded(kStages[std::min(row.lut_tier, kStageCount) - 1].price * 0.05 + 300);
        row.bonus_core_per = row.lut_tier;
        book.rank.push_back(row);
    }
    const std::vector<std::pair<int, int>> best = {{1, 3000}, {2, 2000}, {3, 1500}, {10, 800}, {50, 400}, {100, 200}};
    for (const auto& [rank, uranium] : best) book.rankRwd.push_back({0, 0, rank, uranium});
}

}  // namespace

void WriteRewards(Book& book) {
    WriteAttendance(book);
    WriteProgressRewards(book);
    WriteLeague(book);
}
