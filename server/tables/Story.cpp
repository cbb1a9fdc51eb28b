// The story and its missions. A quest opens when the command centre has its level and the quest before it is finished.
// Its events then wait for the player one after another, in the order of their ids; the last one finishes the quest.
#include "server/tables/Book.h"
#include "server/tables/Stages.h"

namespace {

// Who speaks, by portrait.
enum Speaker {
    Nobody = 0,
    DonDon = 1,
    Dalas = 2,
    Director = 3,
    BlackCeo = 5,
    Android = 8,
    ZetaSoldier = 14,
    Broker = 16,
    OldMan = 17,
    BobLeader = 19,
    EdenCaptain = 20,
    Scientist = 23,
    Player = 1000
};

enum Condition {
    AskedByGame = 0,
    AtOnce = 1,
    RumorRead = 3,
    ObjectTapped = 5,
    AtPlace = 6,
    BattleWon = 7,
    Battle = 8,
    RobotsBusy = 9,
    MissionDone = 10
};
enum Action {
    Nothing = 0,
    Dialog = 1,
    Phone = 2,
    NewRumor = 3,
    NewMission = 4,
    MenuButton = 8,
    ClientEvent = 9,
    Check = 11,
    Chapter = 12,
    Gift = 13,
    ShowKiv = 15,
    ShowAdvert = 16,
    KivTalks = 17,
    Nickname = 18
};
enum Goal {
    NpcBattle = 1,
    NpcWin = 2,
    ColonyWin = 4,
    MonsterWin = 6,
    Build = 9,
    Upgrade = 10,
    MoveSector = 13,
    BuildCraft = 18,
    RaiseShip = 19,
    NamedWin = 23,
    Repair = 26,
    PlayerWin = 28,
    Rank = 29,
    LinkAccount = 32
};
// Where a mission's card leads.
enum Place {
    Home = 1,
    BlackMarket = 2,
    Interceptors = 4,
    Sector = 5,
    Universe = 6,
    Rumors = 14,
    ShipUpgrade = 16,
    BuildFunctional = 17,
    BuildWeapons = 18,
    BuildDefence = 19,
    BuildSkills = 20,
    RepairPage = 21,
    Colonies = 29,
    KivsStudio = 32,
    Account = 41
};

enum Room { NoRoom, Bridge = 2, Workshop, Market, Laboratory, Bar, Hall, Hangar, EnemyBridge };
enum Mood { Calm, Startled, Asking, Fond, Inspired, Angry, Worried, Singing, Silent, Glad, Hurt };

struct Line {
    Speaker who;
    Mood mood;
    Line(Speaker who, Mood mood = Calm) : who(who), mood(mood) {}
};

// Who speaks, line by line. The words stand under STRKEY#TALK# with the numbers of the talk and the line.
void Talk(Book& book, int pack, const std::vector<Line>& lines, Room room = NoRoom) {
    int number = 0;
    for (const Line& line : lines) {
        LUTDialog row;
        row.id_dialog_pack = pack;
        row.npc = line.who;
        row.emotion = line.mood;
        row.location = room;
        row.dialog_text = "STRKEY#TALK#" + std::to_string(pack) + "#" + std::to_string(++number);
        book.dialog.push_back(row);
    }
}

struct Reward {
    int64_t food = 0, iron = 0, core = 0, uranium = 0;
    int item = 0, number = 0;
};

struct Task {
    int id;
    const char* words;  // the end of its text key
    Goal goal;
    int value1, value2, value3;
    int need;
    Place place = Sector;
};

// The words are STRKEY#BLACKBOXTITLE and STRKEY#BLACKBOXTEXT with the mission's number, unless it shares them with
// others.
void Mission(Book& book, int id, Speaker giver, const Reward& reward, const std::vector<Task>& tasks,
             std::string title = {}, std::string text = {}) {
    LUTBlackBox box;
    box.id_lut_black_box = id;
    box.npc = giver;
    box.title = title.empty() ? "STRKEY#BLACKBOXTITLE" + std::to_string(id) : std::move(title);
    box.comment = text.empty() ? "STRKEY#BLACKBOXTEXT" + std::to_string(id) : std::move(text);
    box.rwd_food_num = reward.food;
    box.rwd_iron_num = reward.iron;
    box.rwd_core_num = reward.core;
    box.rwd_uranium_num = reward.uranium;
    box.rwd_item_id = reward.item;
    box.rwd_item_num = reward.number;
    book.blackBox.push_back(box);
    for (const Task& task : tasks) {
        const std::string words = std::string("STRKEY#GOAL#") + task.words;
        book.blackBoxGoal.push_back({task.id, id, words, task.goal, task.value1, task.value2, task.value3, task.need});
        if (task.place != Sector) book.modal.push_back({task.id, box.title, words, task.place, 1});
    }
}

struct Event {
    int id;
    Condition when;
    std::array<int, 3> values;
    Action then;
    int value = 0;
    int count = 0;
};

void Quest(Book& book, int id, int level, int after, const std::vector<Event>& events) {
    book.quest.push_back({id, level, after});
    for (const Event& event : events)
        book.event.push_back({event.id, id, 0, event.when, event.values[0], event.values[1], event.values[2],
                              event.then, event.value, event.count, 0});
}

void WriteOpening(Book& book) {
    Talk(book, 9, {{ZetaSoldier, Angry}, Player});
    Talk(book, 10, {{ZetaSoldier, Hurt}, {DonDon, Glad}});
    Talk(book, 11, {{ZetaSoldier, Singing}, {DonDon, Worried}});
    Talk(book, 14, {{ZetaSoldier, Startled}, Dalas});
    Talk(book, 3, {{BlackCeo, Glad}, BlackCeo}, Market);
    Talk(book, 60, {DonDon, DonDon});
    Talk(book, 59, {{DonDon, Inspired}, DonDon}, Hangar);

    Quest(book, 1, 1, 0, {{1, RobotsBusy, {}, NewMission, 3}});
    Mission(book, 3, DonDon, {.food = 1000, .iron = 1000}, {{3, "SHIP", RaiseShip, 0, 0, 0, 1, ShipUpgrade}});

    Quest(book, 2, 1, 0,
          {{2, AtOnce, {}, NewMission, 2},
           {5, MissionDone, {2}, Check},
           {7, AtPlace, {Home}, ClientEvent, 1},
           {8, AtOnce, {}, MenuButton, 1},
           {9, AtOnce, {}, NewMission, 5}});
    Mission(book, 2, Dalas, {.food = 1000, .iron = 1000, .uranium = 100},
            {{2, "FIGHT", NpcBattle, 0, 0, 0, 2}, {63, "WINONE", NpcWin, 0, 0, 0, 1}});
    Mission(book, 5, BlackCeo, {.uranium = 100, .item = 601, .number = 5}, {{5, "MONSTER", MonsterWin, 0, 1, 0, 1}});

    Quest(book, 3, 1, 0,
          {{27, BattleWon, {1, 1}, Check}, {28, AtOnce, {}, NewMission, 4}, {33, MissionDone, {4}, Check}});
    Mission(book, 4, Dalas, {.food = 2000, .iron = 2000, .uranium = 50}, {{12, "ZETA", NpcWin, 1, 0, 0, 3}});

    Quest(book, 4, 2, 2,
          {{145, AtOnce, {}, NewMission, 6}, {146, MissionDone, {6}, Check}, {147, AtPlace, {3}, Check}});
    Mission(book, 6, DonDon, {.food = 3000, .uranium = 30}, {{69, "FOOD2", Upgrade, 101, 2, 0, 1, Home}});

    Quest(book, 5, 2, 3, {{30, AtOnce, {}, NewMission, 28}, {31, MissionDone, {28}, Check}});
    Mission(book, 28, Dalas, {.iron = 4000, .uranium = 50}, {{28, "WEAPONS", Build, 0, 2, 0, 2, BuildWeapons}});

    // The game lets this one wait until the player owns a hundred uranium.
    Talk(book, 122, {{BlackCeo, Fond}}, Market);
    Quest(book, 6, 2, 2, {{122, AtPlace, {BlackMarket}, Dialog, 122}});
    Quest(book, 7, 3, 0, {{402, AskedByGame, {}, Nickname}, {403, AtOnce, {}, NewMission, 145}});
    Mission(book, 145, Dalas, {.uranium = 200}, {{345, "ACCOUNT", LinkAccount, 0, 0, 0, 1, Account}});
}

// Kiv calls, parks beside the ship, and leaves a gift for those who look in.
void WriteKivsVisit(Book& book) {
    Talk(book, 140, {Dalas});
    Talk(book, 141, {{Android, Glad}, {Android, Inspired}}, Bridge);  // the host of the show
    Talk(book, 142, {{DonDon, Startled}}, Workshop);
    Quest(book, 8, 2, 2,
          {{80, AtPlace, {Home}, Chapter, 3},
           {81, AtOnce, {}, Phone, 140},
           {82, AtOnce, {}, ShowKiv, 141},
           {83, AtPlace, {KivsStudio}, KivTalks, 141},
           {84, AtPlace, {Home}, Dialog, 142},
           {85, AtOnce, {}, Gift, 100, 2},
           {86, AtOnce, {}, ClientEvent, 10}});
}

void WriteGrowth(Book& book) {
    Quest(book, 10, 3, 3,
          {{40, AtOnce, {}, MenuButton, 3}, {41, AtOnce, {}, NewMission, 10}, {42, MissionDone, {10}, NewMission, 11}});
    Mission(book, 10, Director, {.food = 6000, .iron = 6000, .uranium = 60},
            {{20, "ITCTFACTORY", Build, 201, 0, 0, 1, BuildFunctional},
             {21, "HANGAR", Build, 301, 0, 0, 1, BuildFunctional},
             {22, "NATTERLAB", Build, 401, 0, 0, 1, BuildFunctional}});
    Mission(book, 11, Director, {.food = 5000, .uranium = 50}, {{23, "ITCT", BuildCraft, 0, 0, 0, 3, Interceptors}});

    Quest(book, 11, 4, 10,
          {{45, AtOnce, {}, MenuButton, 4}, {46, AtOnce, {}, ShowAdvert}, {47, AtOnce, {}, NewMission, 12}});
    Mission(book, 12, DonDon, {.iron = 10000, .core = 10},
            {{24, "SHIELDS", Build, 0, 3, 0, 1, BuildDefence}, {27, "REPAIR", Repair, 0, 0, 0, 3, RepairPage}});

    Quest(book, 12, 5, 11, {{50, AtOnce, {}, NewMission, 31}});
    Mission(book, 31, Director, {.food = 15000, .iron = 15000, .core = 20},
            {{31, "SKILL", Build, 0, 4, 0, 1, BuildSkills}});

    Talk(book, 57, {Scientist, Scientist, Scientist, Scientist});
    Quest(book, 13, 5, 4,
          {{55, AtPlace, {Sector}, ClientEvent, 9},
           {56, AtOnce, {}, NewMission, 13},
           {57, MissionDone, {13}, NewMission, 14}});
    Mission(book, 13, Scientist, {.food = 15000, .uranium = 80}, {{25, "SECTOR", MoveSector, 0, 0, 0, 1, Universe}});
    Mission(book, 14, Scientist, {.iron = 20000, .core = 20}, {{26, "COLONY", ColonyWin, 0, 0, 0, 1}});

    Talk(book, 126, {Director, Director});
    Talk(book, 127, {Director});
    Talk(book, 128, {Director});
    Talk(book, 129, {Director});
    Talk(book, 130, {Director});
    Talk(book, 131, {Director});
    Talk(book, 56, {Android});
    Talk(book, 58, {Android});
    Talk(book, 117, {Broker, Broker});
    Talk(book, 118, {Broker, Broker});
    Talk(book, 136, {OldMan, OldMan});
    Talk(book, 154, {OldMan});
    Talk(book, 156, {OldMan, OldMan});
    Talk(book, 137, {OldMan});
}

// Captains with a name. Their battles start after a talk.
void WriteNamedCaptains(Book& book) {
    Talk(book, 16, {BobLeader});
    Talk(book, 17, {BobLeader});
    Talk(book, 25, {{Broker, Asking}}, Bar);
    Talk(book, 26, {Broker});
    Talk(book, 40, {Nobody, OldMan});
    Talk(book, 41, {OldMan});
    Talk(book, 42, {OldMan});
    Talk(book, 43, {OldMan});
    Talk(book, 44, {{EdenCaptain, Angry}, {Player, Silent}}, EnemyBridge);
    Talk(book, 45, {EdenCaptain});
    Talk(book, 29, {{Scientist, Startled}}, Laboratory);
    Quest(book, 20, 7, 13, {{200, AtPlace, {Sector}, ClientEvent, 4}, {201, BattleWon, {0, 0, 10009}, NewMission, 20}});
    Quest(book, 21, 9, 20,
          {{205, ObjectTapped, {0, 0, 10006}, ClientEvent, 6}, {206, BattleWon, {0, 0, 10006}, NewMission, 21}});
    Quest(book, 22, 11, 21,
          {{210, ObjectTapped, {0, 0, 10004}, ClientEvent, 5},
           {211, BattleWon, {0, 0, 10004}, ClientEvent, 8},
           {212, AtOnce, {}, NewMission, 22}});
    Mission(book, 20, Broker, {.core = 60, .uranium = 100}, {{40, "SHIPS67", NpcWin, 0, 1002, 0, 5}});
    Mission(book, 21, EdenCaptain, {.core = 100, .uranium = 120}, {{41, "MONSTERS8", MonsterWin, 0, 8, 0, 5}});
    Mission(book, 22, Scientist, {.core = 200, .uranium = 150}, {{42, "CAPTAINS", PlayerWin, 0, 0, 0, 5}});

    // One in each sector.
    for (int next = 1; next <= 12; ++next) {
        const int mission = 50 + next;
        const std::string name = "STRKEY#WANTED#NAME#" + std::to_string(next),
                          text = "STRKEY#WANTED#TEXT#" + std::to_string(next);
        Mission(book, mission, Broker, {.core = 20 * next, .uranium = 50 + 10 * next},
                {{370 + next, "WANTED", NamedWin, 20000 + next, 0, 0, 1}}, "[ARREST]" + name, text);
        Talk(book, 200 + next, {Broker}, Hall);
        book.dialog.back().dialog_text = text;
        constexpr int kSectorsToHideIn = 7;  // the others can't be entered
        book.arrest.push_back({next, 20000 + next, 1 + (next - 1) % kSectorsToHideIn, mission, name, 200 + next});
    }
    const std::vector<std::pair<int, std::pair<int, int>>> caught = {
        {1, {100, 3}}, {3, {103, 3}}, {6, {104, 4}}, {9, {501, 1}}, {12, {85, 1}}};
    for (const auto& [number, item] : caught)
        book.arrestAccRwd.push_back(
            {static_cast<int>(book.arrestAccRwd.size()) + 1, number, item.first, item.second, 0, 0, 0, 0});
    Quest(book, 23, 7, 5, {{220, AtPlace, {Rumors}, ClientEvent, 3}});
}

void WriteRumors(Book& book) {
    int next = 1;
    for (Speaker who : {BlackCeo, Android, OldMan, Dalas, Scientist, Scientist}) {
        const std::string number = std::to_string(next);
        Talk(book, 300 + next, {who}, Bar);
        book.rumor.push_back({next, "STRKEY#RUMOR#TITLE#" + number, "STRKEY#TALK#30" + number + "#1", 300 + next});
        Quest(book, 30 + next, 2 + next, next == 1 ? 2 : 29 + next,
              {{600 + 2 * next, AtOnce, {}, NewRumor, next}, {601 + 2 * next, RumorRead, {next}, Nothing}});
        ++next;
    }
}

// A long road that is always there: grow, arm, fight. Every stage pays for a good part of its next step.
void WriteLongRoad(Book& book) {
    // Two of these cards are known by their numbers: they take the player straight to the part that should be raised.
    const std::map<int, int> centreGoals = {{3, 60}, {4, 182}}, gunGoals = {{5, 177}};
    for (int level = 3; level <= kStageCount; ++level) {
        const Stage& stage = kStages[level - 1];
        const int64_t half = stage.price / 2, fifth = stage.price / 5;
        const auto known = [&](const std::map<int, int>& goals, int base) {
            const auto found = goals.find(level);
            return found == goals.end() ? base + level : found->second;
        };
        const int centre = 400 + level, guns = 430 + level, fights = 460 + level;
        Mission(book, centre, DonDon, {.food = half, .iron = half, .uranium = 10 * level},
                {{known(centreGoals, 400), "CENTRE", Upgrade, 1, level, 0, 1, Home}}, "STRKEY#BLACKBOXTITLE#CENTRE",
                "STRKEY#BLACKBOXTEXT#CENTRE");
        Mission(book, guns, Dalas, {.food = fifth, .iron = fifth, .core = stage.core},
                {{known(gunGoals, 430), "ARMS", Upgrade, 0, 0, 2, 3, Home}}, "STRKEY#BLACKBOXTITLE#ARMS",
                "STRKEY#BLACKBOXTEXT#ARMS");
        Mission(book, fights, Broker, {.food = fifth, .iron = fifth, .core = stage.core},
                {{460 + level, "SHIPS", NpcWin, 0, 0, 0, 5}, {490 + level, "MONSTERS", MonsterWin, 0, 1, 0, 2}},
                "STRKEY#BLACKBOXTITLE#SKIES", "STRKEY#BLACKBOXTEXT#SKIES");
        Quest(book, 100 + level, level - 1, level == 3 ? 4 : 99 + level,
              {{700 + 5 * level, AtOnce, {}, NewMission, centre},
               {701 + 5 * level, AtOnce, {}, NewMission, guns},
               {702 + 5 * level, AtOnce, {}, NewMission, fights},
               {703 + 5 * level, MissionDone, {centre}, Check}});
    }
}

}  // namespace

void WriteStory(Book& book) {
    WriteOpening(book);
    WriteKivsVisit(book);
    WriteGrowth(book);
    WriteNamedCaptains(book);
    WriteRumors(book);
    WriteLongRoad(book);
}
