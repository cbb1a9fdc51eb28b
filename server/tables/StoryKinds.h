// What the numbers in the story's tables mean.
#pragma once

#include <array>

namespace story {

// What an event waits for. The game reports most of these; the server watches for those marked.
enum Condition {
    AskedByGame = 0,
    AtOnce = 1,
    ItemFound = 2,
    RumorRead = 3,
    ItemOwned = 4,  // server
    ObjectTapped = 5,
    AtPlace = 6,
    BattleWon = 7,
    Battle = 8,
    RobotsBusy = 9,
    MissionEnded = 10,  // both
    MetCraft = 11,      // server
    PartBroken = 12,    // server
    PartSelected = 13,
    AtPlaceWithItem = 14,
    WonWithoutLoss = 15,  // server
    HomeWithPart = 16,    // reported each time the player closes the last panel
    WornDownTo = 17,      // server
    BattleLost = 18
};

// What an event does.
enum Effect {
    Nothing = 0,
    Dialog = 1,
    Phone = 2,
    NewRumor = 3,
    NewMission = 4,
    Letter = 5,  // The game passes over this one, Prize and AskForAccount, so the server ends them by itself.
    Prize = 6,
    NewCards = 7,
    MenuButton = 8,
    ClientEvent = 9,
    FinishMission = 10,
    Check = 11,  // With a mission as its value it waits until that is done.
    Chapter = 12,
    Gift = 13,
    TakeAway = 14,
    ShowKiv = 15,
    ShowAdvert = 16,
    KivTalks = 17,
    Nickname = 18,
    AskForAccount = 19
};

// What a mission's goal counts.
enum Goal {
    NpcBattle = 1,
    NpcWin = 2,
    ColonyWin = 4,
    MonsterWin = 6,
    Build = 9,
    Upgrade = 10,
    MoveSector = 13,
    Spoils = 15,
    BuildCraft = 18,
    RaiseShip = 19,
    BringItem = 21,
    LaunchCraft = 22,
    NamedWin = 23,
    DoDeed = 25,
    Repair = 26,
    OtherCrewWin = 27,
    PlayerWin = 28,
    ChooseName = 31,
    LinkAccount = 32
};

// What the game reports to no mission, so that the server has to look for it. The first value of a goal DoDeed.
enum Deed { FitEquipment = 1, MakeEquipment, JoinGuild, FightInRaid };

// The classes of parts that a goal may ask for
inline constexpr int kWeapons = 2, kDefences = 3, kSkills = 4;

// With this event a rival attacks the player's ship, and wins.
inline constexpr int kAmbushEvent = 52;
// The game ends this event itself when its mission is done.
inline constexpr int kFoodRaisedEvent = 146;
// With this event the Ancient Archives vanish.
inline constexpr int kArchivesOpenedEvent = 214;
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
