// The seven lines in which the shop and the upgrade panel describe a part. Lines 0 to 3 compare a value of the present
// level with that of the next and of the highest; lines 4 to 6 hold words.
#pragma once

#include "core/widgets/GageListChildObject.h"
#include "core/widgets/ResTextList.h"
#include "shared/tables/GeneralLUTParts.h"

struct PartStatistics {
    using Value = std::function<float(const GeneralLUTParts& row)>;

    List<Ref<GageListChildObject>> lines;
    Shared<GeneralLUTParts> now, next, last;  // The shop shows no change: its next level is the present one.
    Value hp = &GeneralLUTParts::hp;          // The upgrade panel adds what the part's equipment gives.

    void HideAll() const;
    // With a unit the line reads "value+change unit".
    void ShowNumber(size_t line, EGageListType type, const Value& value, const std::string& unit = {}) const;
    void ShowWords(size_t line, EGageListType type) const;
    void ShowHp(size_t line) const { ShowNumber(line, EGageListType::HP, hp); }

    void ShowCommandCentre() const;
    void ShowProducer(const std::string& rateUnit) const;
    void ShowCraftFactory(const std::string& speedUnit) const;
    void ShowHangar() const;
    void ShowShield(EGageListType shieldType) const;
};

float HarvestPerSecond(const GeneralLUTParts& row);
float HarvestPerHour(const GeneralLUTParts& row);
// In whole percent of a factory that saves no time.
int CraftProductionSpeed(const GeneralLUTParts& row);

// The line of words that a number of the tables stands for. `first` is the line for 0, which `count` - 1 more follow;
// other numbers give `unknown`.
EGageListType WordsForNumber(int number, EGageListType first, int count, EGageListType unknown);

// Puts the first three resources that a level costs into the slots, and hides the parents of the icons left over.
void ShowCostsOfLevel(ResTextList& labels, const std::array<Ref<Image>, 3>& icons,
                      const std::array<Ref<Label>, 3>& texts, const GeneralLUTParts& row);
