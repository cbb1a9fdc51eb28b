// Numbers in the story's tables that the server goes by.
#pragma once

#include <array>

#include "shared/StoryKinds.h"

namespace story {

// What the game reports to no mission, so that the server has to look for it. The first value of a goal
// COMPLETE_FROM_CONDITION.
enum Deed { FitEquipment = 1, MakeEquipment, JoinGuild, FightInRaid };

// The classes of parts that a goal may ask for
inline constexpr int kWeapons = 2, kDefences = 3, kSkills = 4;

// With this event a rival attacks the player's ship, and wins.
inline constexpr int kAmbushEvent = 52;
// The game ends this event itself when its mission is done.
inline constexpr int kFoodRaisedEvent = 146;
// It follows on the tutorial's last words, and is left out with them.
inline constexpr int kPrologueQuest = 40;

// Dondon's restaurant opens with this one, and has done so on the large ship that begins in the middle of the game.
inline constexpr int kRestaurantQuest = 70;

// Kaiba comes back at the end, under another number: with his own he would say again what he said at first.
inline constexpr int kLastGuest = 10'012;

// The mission that asks for better guns before a command centre of that level.
constexpr int ArmsRaceFor(int level) { return 430 + level; }

// Chance gives one of these missions every day, never the same one twice running.
inline constexpr std::array kDailyErrands = {190, 191, 192, 193, 194};

// They take turns. The game knows a world quest by its numbers: missions 48 to 133, goals 84 to 169.
struct WorldQuest {
    int mission, sector;
    std::array<int, 2> crews;  // that quarrel there
};
inline constexpr std::array<WorldQuest, 2> kWorldQuests = {{{48, 2, {2, 1}}, {49, 3, {6, 4}}}};

}  // namespace story
