// The story and its missions. A quest opens when the command centre has its level and the quest before it is finished.
// Its events then wait for the player one after another, in the order of their ids; the last one finishes the quest.
//
// The thread: Dondon has built an old cross into the ship. It turns out to be a key that sings three verses, which lead
// past Zeta's customs, Handsome Bob, a colony, a raid, the Noisy Pig, Eden Island and Kaiba to the Ancient Archives.
// There the key turns out to be for turning burgers, so Dondon opens a restaurant on the ship. Its recipe leads to the
// one who cooked it before: Kaiba, who comes as the last guest.
// Whoever speaks after a battle waits until the player is home again.
#include "server/tables/Book.h"
#include "server/tables/Stages.h"
#include "server/tables/StoryKinds.h"
#include "shared/ItemKinds.h"
#include "shared/ObjectKinds.h"
#include "shared/PartKinds.h"
#include "shared/Trade.h"

namespace story {
namespace {

using namespace actions;
using namespace goals;
using enum CONDITION_TYPE;  // It is meant where a goal has the same name.

// Who speaks, by portrait. The player has that of Dalas, so he answers for her wherever the words could be his.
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
    Collector = 21,
    Scientist = 23,
    HasteLeader = 25,
    Notice = 100,
    Player = 1000
};

// Where a mission's card leads, and where an event waits.
enum Place {
    Nowhere = 0,
    Home = 1,
    BlackMarket = 2,
    ConstructionShip = 3,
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
    BattleLogs = 26,
    KivsStudio = 32,
    HasteShip = 33,
    OwnEquipment = 34,
    Crafting = 36,
    Account = 41,
    NameInput = 42
};

enum Room { NoRoom, Market = 2, Workshop, Bridge, Laboratory, Bar, Hall, Hangar, EnemyBridge };
enum Mood { Calm, Startled, Asking, Fond, Inspired, Angry, Worried, Singing, Silent, Glad, Hurt };

enum Picture { NoPicture = 0, CrossPicture = 1, CanPicture = 3, BurgerPicture = 14 };

constexpr int kMonsterEye = 19, kOldCross = 21, kBurger = 35;
constexpr int kFirstGunsQuest = 5;
constexpr int kZetaCrew = 1, kHasteCrew = 4, kMondoCrew = 5, kBobsCrew = 6, kAlienCrew = 7, kIronSpoils = 2;

struct Line {
    Speaker who;
    Mood mood;
    Picture shows;
    Line(Speaker who, Mood mood = Calm, Picture shows = NoPicture) : who(who), mood(mood), shows(shows) {}
};

std::string LineKey(int pack, int line) { return "STRKEY#TALK#" + std::to_string(pack) + "#" + std::to_string(line); }

// Who speaks, line by line. The words stand under STRKEY#TALK# with the numbers of the talk and the line.
void Talk(Book& book, int pack, const std::vector<Line>& lines, Room room = NoRoom) {
    int number = 0;
    for (const Line& line : lines) {
        LUTDialog row;
        row.id_dialog_pack = pack;
        row.npc = line.who;
        row.emotion = line.mood;
        row.location = room;
        row.id_pic = line.shows;
        row.dialog_text = LineKey(pack, ++number);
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
    BLACK_BOX_TYPE goal;
    int value1, value2, value3;
    int need;
    Place place = Sector;
    bool explained = false;  // Its card can't lead there, and says how it is done: the text key ends in #HOW.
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
        if (task.place == Sector) continue;
        book.modal.push_back({task.id, box.title, task.explained ? words + "#HOW" : words, task.place, 1});
    }
}

struct Event {
    int id;
    CONDITION_TYPE when;
    std::array<int, 3> values;
    EVENT_TYPE then;
    int value = 0;
    int count = 0;
    int letter = 0;  // The words are STRKEY#MAIL#STORY#TITLE and #TEXT with this number.
};

void Quest(Book& book, int id, int level, int after, const std::vector<Event>& events) {
    book.quest.push_back({id, level, after});
    for (const Event& event : events)
        book.event.push_back({event.id, id, 0, event.when, event.values[0], event.values[1], event.values[2],
                              event.then, event.value, event.count, event.letter});
}

// To beat one who has a name. He is on the map while an event has his number as its third value.
void Duel(Book& book, int id, Speaker giver, const Reward& reward, int foe, std::string title, std::string text) {
    Mission(book, id, giver, reward, {{300 + id, "FOE", NAMED_NPC_BATTLE_WIN, foe, 0, 0, 1}}, std::move(title),
            std::move(text));
}

// The tutorial has shown the heading of this chapter.
void WritePrologue(Book& book) {
    Talk(book, 400, {{DonDon, Worried}, {Dalas, Asking}, {DonDon, Glad, CrossPicture}, Dalas}, Workshop);
    Quest(book, kPrologueQuest, 1, 0, {{1002, ENTER_PLACE, {Home}, DIALOG_POP, 400}});

    // Guns come before the first flights: with the tutorial's two, each battle takes a minute and a half.
    Quest(book, kFirstGunsQuest, 1, kPrologueQuest, {{36, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 28}});
    Mission(book, 28, Dalas, {.food = 2000, .iron = 2000, .uranium = 50},
            {{28, "WEAPONS", CONSTRUCT_PART, 0, kWeapons, 0, 2, BuildWeapons}});
}

void WriteMarketChapter(Book& book) {
    Talk(book, 3, {{BlackCeo, Glad}, BlackCeo}, Market);
    Talk(book, 401, {{BlackCeo, Asking}, {BlackCeo, Fond}}, Market);
    Talk(book, 402, {{BlackCeo, Startled, CrossPicture}, {Dalas, Asking}, {BlackCeo, Glad}}, Market);
    Quest(book, 2, 1, kFirstGunsQuest,
          {{2, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 2},
           {5, BLACKBOX_COMPLETE, {2}, EVENT_CHECK},
           {7, ENTER_PLACE, {Home}, CLIENT_EVNET, 1},
           {8, ENTER_PLACE, {Home}, BOTTOM_MENU_ADD, 1},
           {9, ENTER_PLACE, {Home}, TYPO_POP, 2},
           {10, ENTER_PLACE, {Home}, DIALOG_POP, 401},
           {11, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 5},
           {12, BLACKBOX_COMPLETE, {5}, BLACKBOX_TASK_ADD, 7},
           {13, IMMEDIATELY, {}, ITEM_ADD, kOldCross},
           {14, ITEM_HAVE_AND_ENTER_PLACE, {kOldCross, BlackMarket}, DIALOG_POP, 402},
           {15, IMMEDIATELY, {}, BLACKBOX_POWER_COMPLETE, 7},
           {16, IMMEDIATELY, {}, GET_REWARD_MAIL, kBottleCap, 10, 1}});
    Mission(book, 2, Dalas, {.food = 1000, .iron = 1000, .uranium = 100},
            {{2, "FIGHT", NPC_BATTLE, 0, 0, 0, 2}, {63, "WINONE", NPC_BATTLE_WIN, 0, 0, 0, 1}});
    Mission(book, 5, BlackCeo, {.uranium = 100, .item = kBottleCap, .number = 5},
            {{5, "MONSTER", MONSTER_BATTLE_WIN, 0, 1, 0, 1}});
    Mission(book, 7, DonDon, {.food = 500, .iron = 500},
            {{9, "APPRAISAL", BLACK_BOX_TYPE::ITEM_HAVE_AND_ENTER_PLACE, kOldCross, BlackMarket, 0, 1, BlackMarket}});

    // The game lets this one wait until the player owns a hundred uranium.
    Talk(book, 122, {{BlackCeo, Fond}}, Market);
    Quest(book, 6, 2, 3, {{122, ENTER_PLACE, {BlackMarket}, DIALOG_POP, 122}});
}

// The game plays the talks 9 to 14 around the battles while the events 27 and 33 wait.
void WriteZetaChapter(Book& book) {
    Talk(book, 403, {ZetaSoldier, ZetaSoldier}, EnemyBridge);
    Talk(book, 404, {Dalas});
    Talk(book, 9, {{ZetaSoldier, Angry}, Dalas});
    Talk(book, 10, {{ZetaSoldier, Hurt}, {DonDon, Glad}});
    Talk(book, 11, {{ZetaSoldier, Singing}, {DonDon, Worried}});
    Talk(book, 14, {{ZetaSoldier, Startled}, Dalas});
    Talk(book, 405, {{Dalas, Worried}, {DonDon, Inspired}}, Bridge);
    Quest(book, 3, 1, 2,
          {{20, ENTER_PLACE, {Home}, TYPO_POP, 3},
           {21, ENTER_PLACE, {Home}, PHONE_POP, 403},
           {22, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 4},
           {23, IMMEDIATELY, {}, MODAL_POP},
           {24, SECTOR_OBJECT_CLICK, {OBJ_npc, kZetaCrew}, DIALOG_POP, 404},
           {27, BATTLE_RESULT_WIN, {OBJ_npc, kZetaCrew}, EVENT_CHECK},
           {33, BLACKBOX_COMPLETE, {4}, EVENT_CHECK},
           {34, ENTER_PLACE, {Home}, DIALOG_POP, 405}});
    Mission(book, 4, Dalas, {.food = 2000, .iron = 2000, .uranium = 50},
            {{12, "ZETA", NPC_BATTLE_WIN, kZetaCrew, 0, 0, 3}});
}

// Kiv calls, parks beside the ship, and leaves a gift for those who look in.
void WriteKivsVisit(Book& book) {
    Talk(book, 140, {Dalas}, Bridge);
    Talk(book, 141, {{Android, Glad}, {Android, Inspired}}, Hall);  // the host of the show
    Talk(book, 142, {{DonDon, Startled}}, Workshop);
    Quest(book, 8, 2, 3,
          {{81, ENTER_PLACE, {Home}, PHONE_POP, 140},
           {82, ENTER_PLACE, {Home}, SHOW_KIV, 141},
           {83, ENTER_PLACE, {KivsStudio}, SHOW_KIVDIALOG, 141},
           {84, ENTER_PLACE, {Home}, DIALOG_POP, 142},
           {85, IMMEDIATELY, {}, GET_REWARD, kHull, 2},
           {86, IMMEDIATELY, {}, CLIENT_EVNET, 10}});
}

void WriteCraftChapter(Book& book) {
    Talk(book, 406, {{Director, Glad}, {Director, Inspired}}, Laboratory);
    Talk(book, 407, {{Director, Singing, CrossPicture}, {Dalas, Worried}}, Laboratory);
    // Kiv and the long road begin with the end of Zeta's chapter, too, so this one waits for a fight.
    Quest(book, 10, 3, 3,
          {{39, BATTLE_RESULT_WIN, {OBJ_npc}, EVENT_CHECK},
           {40, ENTER_PLACE, {Home}, TYPO_POP, 4},
           {41, ENTER_PLACE, {Home}, DIALOG_POP, 406},
           {42, ENTER_PLACE, {Home}, BOTTOM_MENU_ADD, 3},
           {43, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 10},
           {44, BLACKBOX_COMPLETE, {10}, BLACKBOX_TASK_ADD, 11},
           {45, BLACKBOX_COMPLETE, {11}, EVENT_CHECK},
           {46, ENTER_PLACE, {Home}, DIALOG_POP, 407}});
    Mission(book, 10, Director, {.food = 6000, .iron = 6000, .uranium = 60},
            {{20, "ITCTFACTORY", CONSTRUCT_PART, IC_production, 0, 0, 1, BuildFunctional},
             {21, "HANGAR", CONSTRUCT_PART, IC_hangar, 0, 0, 1, BuildFunctional},
             {22, "NATTERLAB", CONSTRUCT_PART, IC_stydy_natter, 0, 0, 1, BuildFunctional}});
    Mission(book, 11, Director, {.food = 5000, .uranium = 50},
            {{23, "ITCT", CONSTRUCT_ITCT, 0, 0, 0, 3, Interceptors}});

    Talk(book, 408, {BobLeader}, EnemyBridge);
    Talk(book, 409, {{DonDon, Hurt}, {Dalas, Angry}}, Hangar);
    Talk(book, 410, {{Broker, Fond}}, Bar);
    Talk(book, 16, {{BobLeader, Fond}});
    Talk(book, 17, {{BobLeader, Hurt}});
    Talk(book, 411, {{BobLeader, Angry}, {Director, Inspired}}, Bridge);
    Quest(book, 11, 4, 10,
          {{50, ENTER_PLACE, {Home}, PHONE_POP, 408},
           {51, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 15},
           {kAmbushEvent, BLACKBOX_COMPLETE, {15}, EVENT_CHECK},
           {53, ENTER_PLACE, {Home}, DIALOG_POP, 409},
           {54, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 16},
           {55, BLACKBOX_COMPLETE, {16}, EVENT_CHECK},
           {56, ENTER_PLACE, {Home}, DIALOG_POP, 410},
           {57, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 17},
           {58, BLACKBOX_COMPLETE, {17, 0, NAMED_bob}, EVENT_CHECK},
           {59, ENTER_PLACE, {Home}, DIALOG_POP, 411}});
    Mission(book, 15, Director, {.food = 4000, .iron = 2000}, {{13, "LAUNCH", ITCT_OUT, 0, 0, 0, 3}});
    Mission(book, 16, Dalas, {.food = 6000, .iron = 4000, .uranium = 60},
            {{15, "CAPTAINS", PVPWIN, 0, 0, 0, 1, BattleLogs}}, {}, LineKey(409, 2));
    Duel(book, 17, Broker, {.food = 8000, .iron = 8000, .core = 10}, NAMED_bob, "STRKEY#CHANAME#BOB", LineKey(410, 1));
}

// The game hears what the server has counted only with the end of an event, so it asks each time it comes home.
Event AwaitDeeds(int id, int mission) { return {id, PARTS_CONSTRUCT_COMPLETE, {Comandcenter}, EVENT_CHECK, mission}; }

void WriteFarChapter(Book& book) {
    Talk(book, 412, {{Scientist, Startled, CrossPicture}, {Scientist, Inspired}}, Laboratory);
    Talk(book, 57, {Scientist, Scientist, Scientist, Scientist});
    Talk(book, 413, {{Scientist, Singing}, Dalas}, Hall);
    Quest(book, 13, 5, 11,
          {{60, ENTER_PLACE, {Home}, TYPO_POP, 5},
           {61, ENTER_PLACE, {Home}, DIALOG_POP, 412},
           {62, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 13},
           {63, ENTER_PLACE, {Sector}, CLIENT_EVNET, 9},
           {64, BLACKBOX_COMPLETE, {13}, BLACKBOX_TASK_ADD, 14},
           {65, BLACKBOX_COMPLETE, {14}, EVENT_CHECK},
           {66, ENTER_PLACE, {Home}, DIALOG_POP, 413}});
    Mission(book, 13, Scientist, {.food = 15000, .uranium = 80}, {{25, "SECTOR", MOVE_SECTOR, 0, 0, 0, 1, Universe}});
    Mission(book, 14, Scientist, {.iron = 20000, .core = 20}, {{26, "COLONY", COLONY_BATTLE_WIN, 0, 0, 0, 1}});

    // It begins without a word, because the game gives its lesson on equipment at this level.
    Talk(book, 416, {{Director, Glad}}, Laboratory);
    Quest(book, 14, 6, 13,
          {{70, PARTS_CONSTRUCT_COMPLETE, {Comandcenter}, BLACKBOX_TASK_ADD, 18},
           AwaitDeeds(71, 18),
           {72, ENTER_PLACE, {Home}, DIALOG_POP, 416}});
    Mission(book, 18, Director, {.food = 15000, .iron = 15000, .item = kPulse, .number = 2},
            {{17, "FIT", COMPLETE_FROM_CONDITION, FitEquipment, 0, 0, 1, OwnEquipment},
             {18, "MAKE", COMPLETE_FROM_CONDITION, MakeEquipment, 0, 0, 1, Crafting}});

    Talk(book, 414, {OldMan, OldMan}, Bar);
    Talk(book, 415, {{OldMan, Silent}, {OldMan, Fond}}, Bar);
    Quest(book, 15, book.guildParts.front().cc_level_limit, 13,
          {{74, ENTER_PLACE, {Home}, PHONE_POP, 414},
           {75, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 19},
           AwaitDeeds(76, 19),
           {77, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 27},
           AwaitDeeds(78, 27),
           {79, ENTER_PLACE, {Home}, DIALOG_POP, 415}});
    Mission(book, 19, OldMan, {.food = 20000, .iron = 20000, .uranium = 100},
            {{19, "MARK", CONSTRUCT_PART, GUILD_PARTS01, 0, 0, 1, BuildFunctional},
             {32, "JOIN", COMPLETE_FROM_CONDITION, JoinGuild, 0, 0, 1, Nowhere}},
            {}, LineKey(414, 2));
    Mission(book, 27, OldMan, {.core = 50, .uranium = 150},
            {{33, "RAID", COMPLETE_FROM_CONDITION, FightInRaid, 0, 0, 1, Sector}}, {}, LineKey(414, 1));
}

// The game plays the talks below 100 around these battles.
void WriteLegendsChapter(Book& book) {
    Talk(book, 25, {{Broker, Asking}}, Bar);
    Talk(book, 26, {{Broker, Glad}});
    Quest(book, 20, 7, 14,
          {{200, ENTER_PLACE, {Home}, TYPO_POP, 6},
           {201, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 23},
           {202, ENTER_PLACE, {Sector}, CLIENT_EVNET, 4},
           {203, BLACKBOX_COMPLETE, {23, 0, NAMED_noisy_pig}, BLACKBOX_TASK_ADD, 20}});
    Duel(book, 23, Broker, {.food = 30000, .core = 30}, NAMED_noisy_pig, "STRKEY#IDNAMENOISYPIG", LineKey(25, 1));
    Mission(book, 20, Broker, {.core = 60, .uranium = 100}, {{40, "NOTZETA", ALLNPCEXCEPTONE, kZetaCrew, 0, 0, 5}});

    Talk(book, 417, {Scientist}, Laboratory);
    Talk(book, 44, {{EdenCaptain, Angry}, {Player, Silent}}, EnemyBridge);
    Talk(book, 45, {{EdenCaptain, Silent}});
    Quest(book, 21, 9, 20,
          {{205, ENTER_PLACE, {Home}, PHONE_POP, 417},
           {206, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 24},
           {207, SECTOR_OBJECT_CLICK, {0, 0, NAMED_eden_island}, CLIENT_EVNET, 6},
           {208, BLACKBOX_COMPLETE, {24, 0, NAMED_eden_island}, BLACKBOX_TASK_ADD, 21}});
    Duel(book, 24, Scientist, {.food = 70000, .core = 50}, NAMED_eden_island, "STRKEY#IDNAMEEDENISLAND",
         LineKey(417, 1));
    Mission(book, 21, EdenCaptain, {.core = 100, .uranium = 120}, {{41, "MONSTERS8", MONSTER_BATTLE_WIN, 0, 8, 0, 5}});

    Talk(book, 418, {OldMan}, Bar);
    Talk(book, 40, {Nobody, {OldMan, Worried}});
    Talk(book, 41, {OldMan});
    Talk(book, 42, {{OldMan, Silent}});
    Talk(book, 43, {{OldMan, Startled}});
    Quest(book, 24, 10, 21,
          {{230, ENTER_PLACE, {Home}, PHONE_POP, 418},
           {231, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 26},
           {232, BLACKBOX_COMPLETE, {26, 0, NAMED_kaiba}, EVENT_CHECK}});
    Duel(book, 26, OldMan, {.iron = 100000, .uranium = 150}, NAMED_kaiba, {}, LineKey(418, 1));

    Talk(book, 419, {Scientist}, Laboratory);
    Talk(book, 29, {{Scientist, Startled}}, Laboratory);
    Talk(book, 420, {{Scientist, Startled, BurgerPicture}, {Dalas, Silent, CrossPicture}, {DonDon, Glad}}, Hall);
    Quest(book, 22, 11, 24,
          {{210, ENTER_PLACE, {Home}, PHONE_POP, 419},
           {211, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 25},
           {212, SECTOR_OBJECT_CLICK, {0, 0, NAMED_archives_guardian}, CLIENT_EVNET, 5},
           {213, BLACKBOX_COMPLETE, {25, 0, NAMED_archives_guardian}, EVENT_CHECK},
           {214, SECTOR_OBJECT_CLICK, {0, 0, NAMED_archives}, CLIENT_EVNET, 8},
           {215, IMMEDIATELY, {}, ITEM_DEL, kOldCross},
           {216, ENTER_PLACE, {Home}, DIALOG_POP, 420},
           {217, IMMEDIATELY, {}, ITEM_ADD, kBurger},
           {218, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 22}});
    Duel(book, 25, Scientist, {.core = 150, .uranium = 300}, NAMED_archives_guardian, "STRKEY#IDNAMERAZALGUL",
         LineKey(419, 1));
    Mission(book, 22, Scientist, {.core = 200, .uranium = 150}, {{42, "CAPTAINS", PVPWIN, 0, 0, 0, 5}});
}

// One part of the thread for each level of the command centre that is left.
void WriteRestaurantChapters(Book& book) {
    // Enough for a good part of the next gun, whatever that costs by now.
    const auto reward = [](int level, int uranium, int item, int number) {
        const int64_t fifth = kStages[level - 1].price / 5;
        return Reward{.food = fifth, .iron = fifth, .uranium = uranium, .item = item, .number = number};
    };
    Talk(book, 450, {{DonDon, Inspired, BurgerPicture}, {Dalas, Asking}, {DonDon, Glad}}, Hall);
    Talk(book, 451, {{Dalas, Worried}, {DonDon, Glad}}, Workshop);
    Quest(book, kRestaurantQuest, 12, 22,
          {{240, ENTER_PLACE, {Home}, TYPO_POP, 7},
           {241, ENTER_PLACE, {Home}, DIALOG_POP, 450},
           {242, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 180},
           {243, BLACKBOX_COMPLETE, {180}, EVENT_CHECK},
           {244, ENTER_PLACE, {Home}, DIALOG_POP, 451}});
    Mission(book, 180, DonDon, reward(12, 100, kPulse, 6), {{680, "SHIPS", NPC_BATTLE_WIN, 0, 0, 0, 12}});

    Talk(book, 452, {ZetaSoldier, ZetaSoldier}, EnemyBridge);
    Talk(book, 453, {{ZetaSoldier, Hurt}, {Dalas, Glad}}, Hall);
    Quest(book, 71, 13, kRestaurantQuest,
          {{246, ENTER_PLACE, {Home}, PHONE_POP, 452},
           {247, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 181},
           {248, BLACKBOX_COMPLETE, {181}, EVENT_CHECK},
           {249, ENTER_PLACE, {Home}, DIALOG_POP, 453}});
    Mission(book, 181, ZetaSoldier, reward(13, 100, kEngine, 8), {{681, "ZETA", NPC_BATTLE_WIN, kZetaCrew, 0, 0, 9}},
            {}, LineKey(452, 1));

    Talk(book, 454, {{EdenCaptain, Worried}}, EnemyBridge);
    Talk(book, 455, {{EdenCaptain, Fond}}, Hall);
    Quest(book, 72, 14, 71,
          {{251, ENTER_PLACE, {Home}, PHONE_POP, 454},
           {252, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 182},
           {253, BLACKBOX_COMPLETE, {182}, EVENT_CHECK},
           {254, ENTER_PLACE, {Home}, DIALOG_POP, 455}});
    Mission(book, 182, EdenCaptain, reward(14, 120, kPulse, 10),
            {{682, "MONSTERS12", MONSTER_BATTLE_WIN, 0, 12, 0, 12}}, {}, LineKey(454, 1));

    Talk(book, 456, {{BobLeader, Glad}}, EnemyBridge);
    Talk(book, 457, {{DonDon, Angry}}, Workshop);
    Talk(book, 458, {{BobLeader, Hurt}}, EnemyBridge);
    Quest(book, 73, 15, 72,
          {{256, ENTER_PLACE, {Home}, TYPO_POP, 8},
           {257, ENTER_PLACE, {Home}, PHONE_POP, 456},
           {258, ENTER_PLACE, {Home}, DIALOG_POP, 457},
           {259, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 183},
           {260, BLACKBOX_COMPLETE, {183}, EVENT_CHECK},
           {261, ENTER_PLACE, {Home}, PHONE_POP, 458}});
    Mission(book, 183, DonDon, reward(15, 120, 102, 2), {{683, "BOBS", NPC_BATTLE_WIN, kBobsCrew, 0, 0, 10}}, {},
            LineKey(457, 1));

    Talk(book, 459, {{Collector, Fond}, {Scientist, Startled}}, Market);
    Talk(book, 460, {{Scientist, Inspired}, {Dalas, Worried}}, Laboratory);
    Quest(book, 74, 16, 73,
          {{263, ENTER_PLACE, {Home}, DIALOG_POP, 459},
           {264, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 184},
           {265, BLACKBOX_COMPLETE, {184}, EVENT_CHECK},
           {266, ENTER_PLACE, {Home}, DIALOG_POP, 460}});
    Mission(book, 184, Scientist, reward(16, 150, Trade::kRandomBlueprint, 2), {{684, "CAPTAINS", PVPWIN, 0, 0, 0, 12}},
            {}, LineKey(459, 2));

    Talk(book, 461, {{OldMan, Silent}, OldMan}, Bar);
    Talk(book, 462, {{OldMan, Fond}}, Bar);
    Quest(book, 75, 17, 74,
          {{268, ENTER_PLACE, {Home}, TYPO_POP, 9},
           {269, ENTER_PLACE, {Home}, DIALOG_POP, 461},
           {270, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 185},
           {271, BLACKBOX_COMPLETE, {185}, EVENT_CHECK},
           {272, ENTER_PLACE, {Home}, DIALOG_POP, 462}});
    Mission(book, 185, OldMan, reward(17, 150, kPulse, 16),
            {{685, "SHIPS", NPC_BATTLE_WIN, 0, 0, 0, 20}, {686, "MONSTERS", MONSTER_BATTLE_WIN, 0, 1, 0, 8}});

    Talk(book, 463, {{BlackCeo, Fond}, {BlackCeo, Asking}}, Market);
    Talk(book, 464, {{DonDon, Startled, CrossPicture}, {Director, Inspired}}, Workshop);
    Quest(book, 76, 18, 75,
          {{274, ENTER_PLACE, {Home}, PHONE_POP, 463},
           {275, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 186},
           {276, BLACKBOX_COMPLETE, {186}, EVENT_CHECK},
           {277, ENTER_PLACE, {Home}, DIALOG_POP, 464}});
    Mission(book, 186, BlackCeo, reward(18, 200, 102, 4), {{687, "CAPTAINS", PVPWIN, 0, 0, 0, 15}}, {},
            LineKey(463, 2));

    Talk(book, 465, {{Director, Glad}}, Laboratory);
    Talk(book, 466, {{HasteLeader, Angry}}, Hangar);
    Quest(book, 77, 19, 76,
          {{279, ENTER_PLACE, {Home}, DIALOG_POP, 465},
           {280, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 187},
           {281, BLACKBOX_COMPLETE, {187}, EVENT_CHECK},
           {282, ENTER_PLACE, {Home}, PHONE_POP, 466}});
    Mission(book, 187, Director, reward(19, 200, kPulse, 24),
            {{688, "HASTE", NPC_BATTLE_WIN, kHasteCrew, 0, 0, 6},
             {689, "MONDO", NPC_BATTLE_WIN, kMondoCrew, 0, 0, 6},
             {690, "ALIENS", NPC_BATTLE_WIN, kAlienCrew, 0, 0, 6}},
            {}, LineKey(465, 1));

    Talk(book, 467, {{OldMan, Startled}, OldMan}, Bar);
    Talk(book, 468, {{OldMan, Fond}, {Scientist, Startled, BurgerPicture}, {DonDon, Glad}}, Hall);
    Quest(book, 78, 20, 77,
          {{284, ENTER_PLACE, {Home}, PHONE_POP, 467},
           {285, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 188},
           {286, BLACKBOX_COMPLETE, {188, 0, kLastGuest}, EVENT_CHECK},
           {287, ENTER_PLACE, {Home}, DIALOG_POP, 468}});
    Duel(book, 188, OldMan, reward(20, 500, kBlueprintTicket, 1), kLastGuest, {}, LineKey(467, 2));
}

// What the crew asks for beside the thread.
void WriteErrands(Book& book) {
    Talk(book, 430, {{DonDon, Worried}}, Workshop);
    Quest(book, 1, 1, 0, {{1, NEED_CONSTRUCT_ROBOT, {}, DIALOG_POP, 430}, {3, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 3}});
    Mission(book, 3, DonDon, {.food = 1000, .iron = 1000},
            {{3, "SHIP", CONSTRUCT_SHIP_UPGRADE, 0, 0, 0, 1, ShipUpgrade}});

    Talk(book, 432, {{DonDon, Glad}}, Workshop);
    Quest(book, 4, 2, 2,
          {{145, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 6},
           {kFoodRaisedEvent, BLACKBOX_COMPLETE, {6}, EVENT_CHECK},
           {147, ENTER_PLACE, {Home}, DIALOG_POP, 432}});
    Mission(book, 6, DonDon, {.food = 3000, .uranium = 30}, {{69, "FOOD2", UPGRADE_PART, PD_food, 2, 0, 1, Home}});

    Quest(book, 7, 3, 10,
          {{401, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 144},
           {402, NONE, {}, SHOW_CHANGENICKNAME},
           {403, BLACKBOX_COMPLETE, {144}, BLACKBOX_TASK_ADD, 145},
           {404, IMMEDIATELY, {}, SHOW_CONNECTSOCIAL}});
    Mission(book, 144, Dalas, {.uranium = 50}, {{344, "NAME", CHANGENICKNAME, 0, 0, 0, 1, NameInput}});
    Mission(book, 145, Dalas, {.uranium = 200}, {{345, "ACCOUNT", CONNECTSOCIAL, 0, 0, 0, 1, Account}});

    Talk(book, 434, {{HasteLeader, Glad}}, Hangar);
    Quest(book, 16, 4, 11,
          {{90, ENTER_PLACE, {Home}, BOTTOM_MENU_ADD, 4},
           {91, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 12},
           {92, ENTER_PLACE, {Home}, SHOW_HEAST},
           {93, ENTER_PLACE, {HasteShip}, DIALOG_POP, 434}});
    Mission(book, 12, DonDon, {.food = 8000, .iron = 6000, .core = 10},
            {{24, "SHIELDS", CONSTRUCT_PART, 0, kDefences, 0, 1, BuildDefence},
             {27, "REPAIR", PARTS_REPAIR, 0, 0, 0, 3, RepairPage}});

    // By itself, because a mission's progress is the sum of its goals.
    Quest(book, 17, 4, 10, {{97, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 29}});
    Mission(book, 29, DonDon, {.iron = 4000}, {{14, "LOOT", RES_GET_ACC, kIronSpoils, 0, 0, 1000}});

    // What the black market sells goes into the inventory.
    Quest(book, 18, 1, 2, {{98, ENTER_PLACE, {Home}, BOTTOM_MENU_ADD, 5}});

    Quest(book, 12, 5, 10, {{95, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 31}});
    Mission(book, 31, Director, {.food = 15000, .iron = 15000, .core = 20},
            {{31, "SKILL", CONSTRUCT_PART, 0, kSkills, 0, 1, BuildSkills}});

    // Small factories soon pay for nothing, and a full hangar decides battles. Each time they ask for the highest level
    // that her command centre allows.
    struct Growth {
        int quest, centre, after;
        Speaker giver;
        int kind, level;
        const char *goal, *words;
    };
    constexpr Growth kGrowth[] = {{25, 6, 4, DonDon, PD_food, 6, "FOOD6", "6"},
                                  {26, 8, 10, Director, IC_hangar, 3, "HANGAR3", "#HANGAR"},
                                  {27, 9, 25, DonDon, PD_food, 9, "FOOD9", "6"},
                                  {28, 12, 26, Director, IC_hangar, 5, "HANGAR5", "#HANGAR"}};
    for (const Growth& growth : kGrowth) {
        const int mission = 170 + growth.quest, goal = 680 + growth.quest, event = 360 + 2 * growth.quest;
        const int64_t fifth = kStages[growth.centre - 1].price / 5;
        Quest(book, growth.quest, growth.centre, growth.after,
              {{event, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, mission},
               {event + 1, BLACKBOX_COMPLETE, {mission}, EVENT_CHECK}});
        Mission(book, mission, growth.giver, {.food = fifth, .iron = fifth, .uranium = 10 * growth.centre},
                {{goal, growth.goal, UPGRADE_PART, growth.kind, growth.level, 0, 1, Home, true}},
                std::string("STRKEY#BLACKBOXTITLE") + growth.words, std::string("STRKEY#BLACKBOXTEXT") + growth.words);
    }
}

// What somebody says the first time that a thing happens. Each is a quest of its own, so none waits for another.
void WriteRemarks(Book& book) {
    Talk(book, 431, {Android});
    Talk(book, 433, {{Director, Glad}}, Hangar);
    Talk(book, 435, {{Dalas, Hurt}}, Bridge);
    Talk(book, 436, {{DonDon, Startled}}, Workshop);
    Talk(book, 437, {{Dalas, Inspired}}, Bridge);
    Talk(book, 438, {{DonDon, Worried}}, Workshop);
    Talk(book, 439, {Notice});
    Talk(book, 440, {{Collector, Fond, CanPicture}}, Market);
    Talk(book, 441, {{Broker, Glad}}, Bar);
    struct Remark {
        CONDITION_TYPE when;
        std::array<int, 3> values;
        int talk;
        int after = 2;  // this quest
        int level = 1;
    };
    constexpr int kCentreForUniverse = 5;  // It alone tells in which sector the Collector has his shop.
    constexpr Remark remarks[] = {
        {BATTLE_RESULT_LOSE, {}, 435, kPrologueQuest},  // The first flights may well end so.
        {ITEM_GET, {kMonsterEye}, 436},
        {ENEMY_ITCT_MEET, {}, 437},
        {PARTS_BROKEN, {}, 438},
        {CHECK_PARTS_DURABILITY, {50}, 439},
        {COLLECTION_ITEM_CLICK, {kCatFood}, 440, 2, kCentreForUniverse},
        {BATTLE_RESULT, {OBJ_player}, 441},
    };
    int quest = 50;
    for (const Remark& remark : remarks) {
        const int event = 1000 + 2 * quest;
        Quest(book, quest++, remark.level, remark.after,
              {{event, remark.when, remark.values, EVENT_CHECK},
               {event + 1, ENTER_PLACE, {Home}, DIALOG_POP, remark.talk}});
    }
    Quest(book, quest++, 1, 2, {{1200, PARTS_SELECT, {Comandcenter}, DIALOG_POP, 431}});
    Quest(book, quest++, 3, 3, {{1201, PARTS_CONSTRUCT_COMPLETE, {IC_hangar}, DIALOG_POP, 433}});
    Quest(book, quest++, 1, 2, {{1202, BATTLE_WIN_100, {}, GET_REWARD_MAIL, kGiftBox, 1, 2}});
}

// Talks that the game opens by their numbers.
void WriteLessons(Book& book) {
    Talk(book, 60, {{DonDon, Startled}, DonDon});
    Talk(book, 59, {{DonDon, Inspired}, DonDon}, Hangar);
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

void WriteWantedShips(Book& book) {
    // One in each sector.
    for (int next = 1; next <= 12; ++next) {
        const int mission = 150 + next;
        const std::string name = "STRKEY#WANTED#NAME#" + std::to_string(next),
                          text = "STRKEY#WANTED#TEXT#" + std::to_string(next);
        Mission(book, mission, Broker, {.core = 20 * next, .uranium = 50 + 10 * next},
                {{370 + next, "WANTED", NAMED_NPC_BATTLE_WIN, 20000 + next, 0, 0, 1}}, "[ARREST]" + name, text);
        Talk(book, 200 + next, {Broker}, Hall);
        book.dialog.back().dialog_text = text;
        constexpr int kSectorsToHideIn = 7;  // the others can't be entered
        book.arrest.push_back({next, 20000 + next, 1 + (next - 1) % kSectorsToHideIn, mission, name, 200 + next});
    }
    const std::vector<std::pair<int, std::pair<int, int>>> caught = {{1, {kHull, 3}},
                                                                     {3, {kEngine, 3}},
                                                                     {6, {kPulse, 4}},
                                                                     {9, {Trade::kRandomBlueprint, 1}},
                                                                     {12, {kBlueprintTicket, 1}}};
    for (const auto& [number, item] : caught)
        book.arrestAccRwd.push_back(
            {static_cast<int>(book.arrestAccRwd.size()) + 1, number, item.first, item.second, 0, 0, 0, 0});
    Quest(book, 23, 7, 3, {{220, ENTER_PLACE, {Rumors}, CLIENT_EVNET, 3}});
}

// There is one every day, as long as she flies.
void WriteDailyErrands(Book& book) {
    Mission(book, kDailyErrands[0], DonDon, {.item = kHull, .number = 4},
            {{700, "REPAIR", PARTS_REPAIR, 0, 0, 0, 5, RepairPage}});
    Mission(book, kDailyErrands[1], Dalas, {.item = kEngine, .number = 4},
            {{701, "SHIPS", NPC_BATTLE_WIN, 0, 0, 0, 5}});
    Mission(book, kDailyErrands[2], Broker, {.uranium = 60}, {{702, "CAPTAINS", PVPWIN, 0, 0, 0, 2}});
    Mission(book, kDailyErrands[3], Director, {.item = kPulse, .number = 4},
            {{703, "MONSTERS", MONSTER_BATTLE_WIN, 0, 1, 0, 4}});
    Mission(book, kDailyErrands[4], Android, {.item = Trade::kRandomBlueprint, .number = 1},
            {{704, "ARMS", UPGRADE_PART, 0, 0, kWeapons, 2, Home, true}});
}

// They pay in what the Collector takes.
void WriteWorldQuests(Book& book) {
    const auto& [border, debts] = kWorldQuests;
    Mission(book, border.mission, Broker, {.uranium = 50, .item = kBottleCap, .number = 15},
            {{84, "WORLD", NPC_BATTLE_WIN, 0, 0, 0, 5, Universe}}, {}, "STRKEY#WORLDQUEST#TEXT");

    // Goals from 103 on share one card, which lists them by their numbers.
    const size_t firstCard = book.modal.size();
    Mission(book, debts.mission, Broker, {.uranium = 80, .item = kBottleCap, .number = 20},
            {{103, "WORLD", NPC_BATTLE_WIN, 0, 0, 0, 3, Universe},
             {104, "MONSTERS", MONSTER_BATTLE_WIN, 0, 1, 0, 2, Universe},
             {105, "CAPTAINS", PVPWIN, 0, 0, 0, 1, Universe}},
            "STRKEY#MODALTITLE103", "STRKEY#WORLDQUEST#TEXT");
    for (size_t card = firstCard; card < book.modal.size(); ++card) book.modal[card].msg = "103#104#105";
}

void WriteRumors(Book& book) {
    int next = 1;
    for (Speaker who : {BlackCeo, Android, OldMan, Dalas, Scientist, Scientist}) {
        const std::string number = std::to_string(next);
        Talk(book, 300 + next, {who}, Bar);
        book.rumor.push_back({next, "STRKEY#RUMOR#TITLE#" + number, "STRKEY#TALK#30" + number + "#1", 300 + next});
        Quest(book, 30 + next, 2 + next, next == 1 ? 2 : 29 + next,
              {{600 + 2 * next, IMMEDIATELY, {}, RUMOR_ACTIVE, next},
               {601 + 2 * next, RUMOR_CONFIRM, {next}, EVENT_TYPE::NONE}});
        ++next;
    }
}

// A long road that is always there: grow, arm, fight. Every stage pays for a good part of its next step.
void WriteLongRoad(Book& book) {
    // With fewer upgrades she falls behind the ships of her own level. Nobody asks for the larger heart then, and
    // nobody would tell her why.
    const auto gunsOf = [](int level) { return level < 8 ? 5 : std::max(17, 4 * level - 27); };
    // Three of these cards are known by their numbers: they take the player straight to the part that should be raised.
    const std::map<int, int> centreGoals = {{3, 60}, {4, 182}}, gunGoals = {{3, 177}};
    const auto raiseCentre = [&](int mission, int goal, int level) {
        const int64_t half = kStages[level - 1].price / 2;
        Mission(book, mission, DonDon, {.food = half, .iron = half, .uranium = 10 * level},
                {{goal, "CENTRE", UPGRADE_PART, Comandcenter, level, 0, 1, Home, !centreGoals.contains(level)}},
                "STRKEY#BLACKBOXTITLE#CENTRE", "STRKEY#BLACKBOXTEXT#CENTRE");
    };
    // Done at once for those who have been through the tutorial.
    raiseCentre(402, 402, 2);
    constexpr int kSecondCentreQuest = 102;
    Quest(book, kSecondCentreQuest, 1, 3,
          {{710, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, 402}, {713, BLACKBOX_COMPLETE, {402}, EVENT_CHECK}});
    for (int level = 3; level <= kStageCount; ++level) {
        const Stage& stage = kStages[level - 1];
        const int64_t half = stage.price / 2, fifth = stage.price / 5;
        const auto known = [&](const std::map<int, int>& goals, int base) {
            const auto found = goals.find(level);
            return found == goals.end() ? base + level : found->second;
        };
        const int centre = 400 + level, guns = ArmsRaceFor(level), fights = 460 + level;
        raiseCentre(centre, known(centreGoals, 400), level);
        Mission(book, guns, Dalas, {.food = half, .iron = half, .core = stage.core},
                {{known(gunGoals, 430), "ARMS", UPGRADE_PART, 0, 0, kWeapons, gunsOf(level), Home,
                  !gunGoals.contains(level)}},
                "STRKEY#BLACKBOXTITLE#ARMS", "STRKEY#BLACKBOXTEXT#ARMS");
        Mission(book, fights, Broker, {.food = fifth, .iron = fifth, .core = stage.core},
                {{460 + level, "SHIPS", NPC_BATTLE_WIN, 0, 0, 0, std::max(5, level)},
                 {490 + level, "MONSTERS", MONSTER_BATTLE_WIN, 0, 1, 0, 2 + level / 5}},
                "STRKEY#BLACKBOXTITLE#SKIES", "STRKEY#BLACKBOXTEXT#SKIES");
        // Each of the three waits for the one of its kind before it, so that no two cards read the same.
        for (int kind = 0; const int mission : {centre, guns, fights}) {
            const int quest = 100 + 30 * kind + level, event = 700 + 10 * level + 2 * kind++;
            Quest(book, quest, level - 1, level == 3 ? kSecondCentreQuest : quest - 1,
                  {{event, IMMEDIATELY, {}, BLACKBOX_TASK_ADD, mission},
                   {event + 1, BLACKBOX_COMPLETE, {mission}, EVENT_CHECK}});
        }
    }
}

}  // namespace
}  // namespace story

void WriteStory(Book& book) {
    using namespace story;
    for (const auto write :
         {WritePrologue, WriteMarketChapter, WriteZetaChapter, WriteKivsVisit, WriteCraftChapter, WriteFarChapter,
          WriteLegendsChapter, WriteRestaurantChapters, WriteErrands, WriteRemarks, WriteLessons, WriteWantedShips,
          WriteDailyErrands, WriteWorldQuests, WriteRumors, WriteLongRoad})
        write(book);
}
