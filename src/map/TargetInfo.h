// What the side panels of the map's target view say about a target.
#pragma once

#include "engine/basics/List.h"
#include "engine/basics/Ref.h"

struct CSkillParts;
struct ItctYou;
struct Parts;

enum class EBattleType { eMyShip = -1, ePvp = 1, eMon = 2, eNpc = 3, eCln = 4, ePvpDummy = 5, eRaid = 10 };

struct TargetInfo {
    EBattleType type = EBattleType::eNpc;
    int grade = 0, badge = 0;  // A player's league and her level in it. A computer ship's grade is its crew.
    int level = 0;
    std::string name;  // Ready for a label.
    int victoryPoints = 0, defeatPoints = 0;
    int food = 0, iron = 0, foodBonus = 0, ironBonus = 0;
    int stock = 0;  // What a colony stores, and how long that takes.
    int64_t fillSeconds = 0;
    List<Shared<Parts>> parts;
    List<Shared<ItctYou>> interceptors;
};

// A player's skill parts join her defence only while they have a charge left.
void SwitchOffUnchargedSkills(const List<Shared<Parts>>& parts, const List<Shared<CSkillParts>>& charges);
// The level of the player's own interceptors of kind 1, 2 or 3, which is that of their lab; 1 without one.
int MyCraftLevel(int kind_itct);
