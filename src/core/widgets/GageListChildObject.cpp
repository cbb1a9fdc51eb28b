/*
 * Fills one line of a list of values: an icon or none, a caption, a text and bars measured against
 * a maximum. The type picks the icon and words from a table, and the SetObject overloads differ in
 * what they add to them. Those with numbers lead to the one that takes a finished text, which
 * resets text and bars together; a caller wanting a second bar length must set it afterwards. The
 * overload for words hides the bars instead.
 */
#include "core/widgets/GageListChildObject.h"

#include "engine/basics/Numbers.h"
#include "resources/ResManager.h"

template struct Registered<GageListChildObject>;

namespace {

// By EGageListType: lines with a number have an icon, the others words for their value.
struct Line {
    const char *icon, *caption, *value;
};
// Names for keys that several rows share.
constexpr const char *kDamage = "STRKEY#DAMAGE#TYPE", *kTarget = "STRKEY#TARGET",
                     *kFavourite = "STRKEY#FAVORITE#TARGET", *kShield = "STRKEY#SHIELD#TYPE",
                     *kNothing = "STRKEY#DAMAGE#TYPE#NONE", *kAtParts = "STRKEY#ATTACKABLE#TYPE#PARTS",
                     *kAtCraft = "STRKEY#ATTACKABLE#TYPE#ITCT";
// clang-format off
constexpr Line kLines[] = {
    {"", "", ""},
    {"icon_power_01", "STRKEY#POPULATION#CAPACITY", ""},
    {"icon_foodl_capacity_01", "STRKEY#FOOD#STOREGE#CAPACITY", ""},
    {"icon_metal_capacity_01", "STRKEY#IRON#STOREGE#CAPACITY", ""},
    {"icon_food_production_late_01", "STRKEY#PRODUCTION#PER#HOUR", ""},
    {"icon_metal_production_late_01", "STRKEY#PRODUCTION#PER#HOUR", ""},
    {"icon_hp_01", "STRKEY#HIT#POINT", ""},
    {"icon_interceptor_population_01", "STRKEY#PRODUCTION#LINE", ""},
    {"icon_interceptor_production_late_01", "STRKEY#PRODUCTION#RATE", ""},
    {"icon_interceptor_population_01", "STRKEY#ITCT#STORAGE#CAPACITY", ""},
    {"icon_dps_01", "STRKEY#DAMAGE#PER#SECOND", ""},
    {"icon_shield", "STRKEY#SHIELD#POINT", ""},
    {"", kDamage, kNothing},
    {"", kDamage, "STRKEY#DAMAGE#TYPE#SINGLE"},
    {"", kDamage, "STRKEY#DAMAGE#TYPE#MULTIPLE"},
    {"", kTarget, kNothing},
    {"", kTarget, kAtParts},
    {"", kTarget, kAtCraft},
    {"", kTarget, "STRKEY#ATTACKABLE#TYPE#ALL"},
    {"", kFavourite, kNothing},
    {"", kFavourite, kAtParts},
    {"", kFavourite, kAtCraft},
    {"", kShield, "STRKEY#SHIELD#TYPE#NONE"},
    {"", kShield, "STRKEY#SHIELD#TYPE#ALL"},
    {"", kShield, "STRKEY#SHIELD#TYPE#SECTION"},
    {"icon_duration_01", "STRKEY#SKILL#DURATION", ""},
    {"icon_damage_01", "STRKEY#SKILL#DAMAGE", ""},
    {"icon_loadingtime_01", "STRKEY#SKILL#LOADINGTIME", ""},
    {"icon_aim_accuracy_01", "STRKEY#SKILL#AIMACCURACY", ""},
    {"icon_missile_speed_01", "STRKEY#SKILL#MISSILESPEED", ""},
    {"btn_fullscreen_02_01", "STRKEY#BUILD#ROBOT#NUM", ""},
    {"btn_fullscreen_02_02", "STRKEY#REPAIR#ROBOT#NUM", ""},
    {"icon_damage_up_02", "STRKEY#ADDATACKPARTSDAMAGE", ""},
    {"icon_hp_01", "STRKEY#ADDALLPARTSHP", ""}};
// clang-format on
static_assert(std::size(kLines) == static_cast<size_t>(EGageListType::ADD_HP) + 1);

// Indexes the table directly. The assertion above checks only the number of rows, so a new type
// needs its row at the same place as in EGageListType.
const Line& LineOf(EGageListType type) { return kLines[static_cast<size_t>(type)]; }

}  // namespace

void GageListChildObject::SetGageIconAndText(EGageListType type) {
    const char* icon = LineOf(type).icon;
    // Without an icon the old sprite stays, but the next line hides its object, so a line that is
    // used again does not show it.
    if (*icon) imgIcon->sprite = ResManager::instance()->GetSprite(icon);
    imgIcon->object->SetActive(*icon);
    txtTitle->text = Localized(LineOf(type).caption);
}

// Only element 0 of imgProgress is switched; the lengths are set on elements 1 and 2 by SetBars.
void GageListChildObject::ShowParts(bool value, bool bars) {
    txtValue->object->SetActive(value);
    imgProgress[0]->object->SetActive(bars);
}

void GageListChildObject::SetBars(float current, float next, float maximum) {
    // A value or maximum of 0 or less gives an empty bar, which also avoids dividing by zero. 150
    // of 200 fills 0.75, and 300 of 200 stops at 1.
    const auto fill = [maximum](float value) { return value > 0 && maximum > 0 ? Clamp01(value / maximum) : 0; };
    imgProgress[1]->fill = fill(next);
    // The bar for the current value is optional; a line with only two images shows just the next
    // value.
    if (imgProgress.size() > 2) imgProgress[2]->fill = fill(current);
}

void GageListChildObject::SetObject(const std::string& text, float current, float maximum, EGageListType type) {
    SetGageIconAndText(type);
    txtValue->text = text;
    ShowParts(true, true);
    // Both bars get the same length, so no growth is visible.
    SetBars(current, current, maximum);
}

void GageListChildObject::SetObject(float current, float next, float maximum, EGageListType type) {
    // The empty text asks the overload below to build the number itself.
    SetObject("", current, next, maximum, type);
}

void GageListChildObject::SetObject(const std::string& text, float current, float next, float maximum,
                                    EGageListType type) {
    // From 100 to 150 this reads 100 followed by a coloured +50; without a change it is the plain
    // number. A text passed in by the caller replaces either.
    const std::string change = current == next ? "{0:N0}" : "{0:n0}<color=#00DF18FF>+{1:n0}</color>";
    // This call sets both bars to current, so the SetBars below has to follow it to show the next
    // value.
    SetObject(text.empty() ? Format(change, current, next - current) : text, current, maximum, type);
    SetBars(current, next, maximum);
}

// For the types whose value is a word: the text comes from the table, and the bars are hidden.
void GageListChildObject::SetObject(EGageListType type, bool showvalue) {
    SetGageIconAndText(type);
    txtValue->text = Localized(LineOf(type).value);
    ShowParts(showvalue, false);
}

// withEquip is the total with the equipment, not the difference. Sign and amount are formatted
// apart, so 100 falling to 80 reads 100 - 20. The bars stay at current; the change shows only in
// the text.
void GageListChildObject::SetObjectEquip(float current, float maximum, float withEquip, EGageListType type) {
    const float change = withEquip - current;
    const char* text = change == 0 ? "{0:N0}" : "{0:N0} <color=#3fffad>{1:N0} {2:N0}</color>";
    SetObject(Format(text, current, change < 0 ? "-" : "+", std::abs(change)), current, maximum, type);
}
