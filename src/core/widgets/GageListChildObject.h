// A line about a part: what it is, its value, and a bar that shows it against the best there is.
#pragma once

#include "engine/widgets/Widgets.h"

enum class EGageListType {
    NONE,
    POWER,
    FOOD_CAPA,
    IRON_CAPA,
    FOOD_PD_PER_HOUR,
    IRON_PD_PER_HOUR,
    HP,
    ITCT_PD_LINE,
    ITCT_PD_SPEED,
    ITCT_POPULATION,
    DPS,
    SP,
    DAMAGE_TYPE_NONE,
    DAMAGE_TYPE_SINGLE,
    DAMAGE_TYPE_MULTI,
    TARGET_NONE,
    TARGET_PARTS,
    TARGET_ITCT,
    TARGET_ALL,
    FAVORITE_TARGET_NONE,
    FAVORITE_TARGET_PARTS,
    FAVORITE_TARGET_ITCT,
    SHIELD_TYPE_NONE,
    SHIELD_TYPE_ALL,
    SHIELD_TYPE_SECTION,
    SKILL_DURATION,
    SKILL_DAMAGE,
    SKILL_LOADINGTIME,
    SKILL_AIMACCURACY,
    SKILL_MISSILESPEED,
    BUILD_ROBOT_NUM,
    REPAIR_ROBOT_NUM,
    ADD_DAMAGE,
    ADD_HP
};

class GageListChildObject : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtTitle, txtValue;
    Ref<Image> imgIcon;
    List<Ref<Image>> imgProgress;  // the slot that holds the others, the value, and in front of it the present one

    void SetObject(const std::string& text, float current, float maximum, EGageListType type);
    // The present value and that of the next level.
    void SetObject(float current, float next, float maximum, EGageListType type);
    void SetObject(const std::string& text, float current, float next, float maximum, EGageListType type);
    // A line of words, such as what a weapon aims at.
    void SetObject(EGageListType type, bool showvalue);
    // The value, and what equipment makes of it.
    void SetObjectEquip(float current, float maximum, float withEquip, EGageListType type);
    void SetGageIconAndText(EGageListType type);
    void SetActive(bool on) { object->SetActive(on); }
    FIELDS(txtTitle, txtValue, imgIcon, imgProgress)

    // Nothing calls these at present.
    void SetObject(float current, float maximum, EGageListType type);

private:
    void ShowParts(bool value, bool bars);
    void SetBars(float current, float next, float maximum);
};
