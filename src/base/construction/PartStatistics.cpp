/*
 * Fills the lines that describe a part, from its rows for the present, next and highest level. The
 * Show methods for the kinds of parts pick lines and value functions and leave the rest to
 * ShowNumber and ShowWords, which switch on the line they fill but hide no other. HideAll
 * therefore has to come first when a part with other lines may have been shown before.
 */
#include "base/construction/PartStatistics.h"

#include "engine/basics/Format.h"
#include "engine/objects/Object.h"
#include "shared/tables/PartRecords.h"

void PartStatistics::HideAll() const {
    for (const Ref<GageListChildObject>& line : lines) line->SetActive(false);
}

// Needs now, next and last to be set, as all three are read. With a unit, 100 now and 120 next
// give "100+20" and the unit, the change being in colour; without one the text is empty and the
// line gets the bare values.
void PartStatistics::ShowNumber(size_t line, EGageListType type, const Value& value, const std::string& unit) const {
    const float present = value(*now), coming = value(*next);
    const std::string text =
        unit.empty() ? "" : Format("{0:n0}<color=#00DF18FF>+{1:n0}</color> {2}", present, coming - present, unit);
    lines[line]->SetActive(true);
    lines[line]->SetObject(text, present, coming, value(*last), type);
}

void PartStatistics::ShowWords(size_t line, EGageListType type) const {
    lines[line]->SetActive(true);
    lines[line]->SetObject(type, true);
}

void PartStatistics::ShowCommandCentre() const {
    ShowNumber(0, EGageListType::POWER, &GeneralLUTParts::max_population_parts);
    ShowNumber(1, EGageListType::FOOD_CAPA, &GeneralLUTParts::max_food_num);
    ShowNumber(2, EGageListType::IRON_CAPA, &GeneralLUTParts::max_iron_num);
    ShowHp(3);
}

void PartStatistics::ShowProducer(const std::string& rateUnit) const {
    // Whatever is not food is described as iron.
    const bool food = EPdType{now->pd_type} == EPdType::food;
    ShowNumber(0, food ? EGageListType::FOOD_CAPA : EGageListType::IRON_CAPA, &GeneralLUTParts::pd_num);
    ShowNumber(1, food ? EGageListType::FOOD_PD_PER_HOUR : EGageListType::IRON_PD_PER_HOUR, HarvestPerHour, rateUnit);
    ShowHp(2);
}

void PartStatistics::ShowCraftFactory(const std::string& speedUnit) const {
    ShowNumber(0, EGageListType::ITCT_PD_LINE, &GeneralLUTParts::itct_pd_num);
    ShowNumber(1, EGageListType::ITCT_PD_SPEED, CraftProductionSpeed, speedUnit);
    ShowHp(2);
}

void PartStatistics::ShowHangar() const {
    ShowNumber(0, EGageListType::ITCT_POPULATION, &GeneralLUTParts::max_population_itct);
    ShowNumber(1, EGageListType::HP, &GeneralLUTParts::hp);
}

void PartStatistics::ShowShield(EGageListType shieldType) const {
    ShowNumber(0, EGageListType::SP, &GeneralLUTParts::shield_point);
    ShowHp(1);
    ShowWords(4, shieldType);
}

// The casts keep fractions: 50 in 100 seconds gives 0.5, and so 1800 an hour. A row without a
// positive time gives 0 instead of dividing by it.
float HarvestPerSecond(const GeneralLUTParts& row) {
    return row.pd_sec > 0 ? static_cast<float>(row.pd_num) / static_cast<float>(row.pd_sec) : 0;
}

float HarvestPerHour(const GeneralLUTParts& row) { return HarvestPerSecond(row) * 3600; }

// A saving of 25 gives 10000 / 75 = 133, and one of 50 gives 200. At 100 the division would fail
// and above it the result would be negative, so both give 0.
int CraftProductionSpeed(const GeneralLUTParts& row) {
    return row.itct_pd_acc < 100 ? 10000 / (100 - row.itct_pd_acc) : 0;
}

EGageListType WordsForNumber(int number, EGageListType first, int count, EGageListType unknown) {
    return number >= 0 && number < count ? static_cast<EGageListType>(static_cast<int>(first) + number) : unknown;
}

void ShowCostsOfLevel(ResTextList& labels, const std::array<Ref<Image>, 3>& icons,
                      const std::array<Ref<Label>, 3>& texts, const GeneralLUTParts& row) {
    labels.ShowCosts({{EResType::food, row.upgrade_food},
                      {EResType::iron, row.upgrade_iron},
                      {EResType::core, row.upgrade_core},
                      {EResType::uranium, row.upgrade_uranium}},
                     icons, texts);
}
