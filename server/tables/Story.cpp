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
    Never = 0,
    AtOnce = 1,
    RumorRead = 3,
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
    ShowKiv = 15,
    ShowAdvert = 16,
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
    ShipUpgrade = 16,
    BuildFunctional = 17,
    BuildWeapons = 18,
    BuildDefence = 19,
    BuildSkills = 20,
    RepairPage = 21,
    Colonies = 29,
    Account = 41
};

struct Line {
    Speaker who;
    const char* words;
};

void Talk(Book& book, int pack, const std::vector<Line>& lines) {
    int number = 0;
    for (const Line& line : lines) {
        LUTDialog row;
        row.id_dialog_pack = pack;
        row.npc = line.who;
        row.dialog_text = book.Says("STRKEY#TALK#" + std::to_string(pack) + "#" + std::to_string(++number), line.words);
        book.dialog.push_back(row);
    }
}

struct Reward {
    int64_t food = 0, iron = 0, core = 0, uranium = 0;
    int item = 0, number = 0;
};

struct Task {
    int id;
    const char* words;
    Goal goal;
    int value1, value2, value3;
    int need;
    Place place = Sector;
};

void Mission(Book& book, int id, Speaker giver, const std::string& title, const std::string& about,
             const Reward& reward, const std::vector<Task>& tasks) {
    const std::string number = std::to_string(id);
    LUTBlackBox box;
    box.id_lut_black_box = id;
    box.npc = giver;
    box.title = book.Says("STRKEY#MISSION#TITLE#" + number, title);
    box.comment = book.Says("STRKEY#MISSION#ABOUT#" + number, about);
    box.rwd_food_num = reward.food;
    box.rwd_iron_num = reward.iron;
    box.rwd_core_num = reward.core;
    box.rwd_uranium_num = reward.uranium;
    box.rwd_item_id = reward.item;
    box.rwd_item_num = reward.number;
    book.blackBox.push_back(box);
    for (const Task& task : tasks) {
        const std::string words = book.Says("STRKEY#GOAL#" + std::to_string(task.id), task.words);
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
    Talk(book, 9,
         {{ZetaSoldier, "Halt! This is Zeta space. Everything here is Zeta space."},
          {Player, "Then you have a lot to sweep."}});
    Talk(book, 10,
         {{ZetaSoldier, "My ship! Do you know what the General will say?"},
          {DonDon, "Nicely done. Let's take what he doesn't need any more."}});
    Talk(book, 11,
         {{ZetaSoldier, "Go home, and take your scrap with you."},
          {DonDon, "Repair first, then more guns. He will still be here."}});
    Talk(book, 14,
         {{ZetaSoldier, "Three of our ships! We will remember your name."},
          {Dalas, "They won't, they never do. But others heard it."}});
    Talk(book, 3,
         {{BlackCeo, "Two battles, and still flying. I like customers who last."},
          {BlackCeo, "Welcome to the black market. Ask for anything, except where it comes from."}});
    Talk(book, 60,
         {{DonDon, "One of your parts has no power! Without power it is just a target."},
          {DonDon, "Move it closer to the command centre or to a power system."}});
    Talk(book, 59,
         {{DonDon, "This is the hold. Parts that you don't need on the ship wait here."},
          {DonDon, "They take no power, and nobody shoots at them."}});

    Quest(book, 1, 1, 0, {{1, RobotsBusy, {}, NewMission, 3}});
    Mission(book, 3, DonDon, "More Hands", "All robots are busy. A better construction ship brings more of them.",
            {.food = 1000, .iron = 1000}, {{3, "Raise the construction ship", RaiseShip, 0, 0, 0, 1, ShipUpgrade}});

    Quest(book, 2, 1, 0,
          {{2, AtOnce, {}, NewMission, 2},
           {5, MissionDone, {2}, Check},
           {7, AtPlace, {Home}, ClientEvent, 1},
           {8, AtOnce, {}, MenuButton, 1},
           {9, AtOnce, {}, NewMission, 5}});
    Mission(
        book, 2, Dalas, "First Flights", "Nobody learns to fly at home. Pick two fights.",
        {.food = 1000, .iron = 1000, .uranium = 100},
        {{2, "Fight ships in the sector", NpcBattle, 0, 0, 0, 2}, {63, "Win one of these fights", NpcWin, 0, 0, 0, 1}});
    Mission(book, 5, BlackCeo, "A Favour", "Bring down one monster, and my doors are open to you.",
            {.uranium = 100, .item = 601, .number = 5}, {{5, "Defeat a monster", MonsterWin, 0, 1, 0, 1}});

    Quest(book, 3, 1, 0,
          {{27, BattleWon, {1, 1}, Check}, {28, AtOnce, {}, NewMission, 4}, {33, MissionDone, {4}, Check}});
    Mission(book, 4, Dalas, "Zeta Trouble", "Zeta patrols take toll from everybody. Take some of theirs.",
            {.food = 2000, .iron = 2000, .uranium = 50}, {{12, "Defeat Zeta ships", NpcWin, 1, 0, 0, 3}});

    Quest(book, 4, 2, 2,
          {{145, AtOnce, {}, NewMission, 6}, {146, MissionDone, {6}, Check}, {147, AtPlace, {3}, Check}});
    Mission(book, 6, DonDon, "Hungry Crew", "Hungry robots work slowly. Hungry people don't work at all.",
            {.food = 3000, .uranium = 30}, {{69, "Raise a food factory to level 2", Upgrade, 101, 2, 0, 1, Home}});

    Quest(book, 5, 2, 3, {{30, AtOnce, {}, NewMission, 28}, {31, MissionDone, {28}, Check}});
    Mission(book, 28, Dalas, "Teeth", "A ship with four guns gets answers. A ship with six gets apologies.",
            {.iron = 4000, .uranium = 50}, {{28, "Build weapons", Build, 0, 2, 0, 2, BuildWeapons}});

    // The game lets this one wait until the player owns a hundred uranium.
    Talk(book, 122, {{BlackCeo, "A hundred uranium! Sit down, please. Tea?"}});
    Quest(book, 6, 2, 2, {{122, AtPlace, {BlackMarket}, Dialog, 122}});
    Quest(book, 7, 3, 0, {{402, Never, {}, Nickname}, {403, AtOnce, {}, NewMission, 145}});
    Mission(book, 145, Dalas, "A Name to Keep", "Link your account, and your ship finds you on every phone.",
            {.uranium = 200}, {{345, "Link an account", LinkAccount, 0, 0, 0, 1, Account}});
}

void WriteGrowth(Book& book) {
    Quest(book, 10, 3, 3,
          {{40, AtOnce, {}, MenuButton, 3}, {41, AtOnce, {}, NewMission, 10}, {42, MissionDone, {10}, NewMission, 11}});
    Mission(book, 10, Director, "Small Wings", "A factory, a hangar and a lab: that is all an interceptor asks for.",
            {.food = 6000, .iron = 6000, .uranium = 60},
            {{20, "Build an interceptor factory", Build, 201, 0, 0, 1, BuildFunctional},
             {21, "Build a hangar", Build, 301, 0, 0, 1, BuildFunctional},
             {22, "Build a Natter lab", Build, 401, 0, 0, 1, BuildFunctional}});
    Mission(book, 11, Director, "First Squadron", "Three of them in a row look like a plan.",
            {.food = 5000, .uranium = 50}, {{23, "Build interceptors", BuildCraft, 0, 0, 0, 3, Interceptors}});

    Quest(book, 11, 4, 10,
          {{45, AtOnce, {}, MenuButton, 4}, {46, AtOnce, {}, ShowAdvert}, {47, AtOnce, {}, NewMission, 12}});
    Mission(book, 12, DonDon, "Thick Skin", "Paint is no armour. I have tried.", {.iron = 10000, .core = 10},
            {{24, "Build shields", Build, 0, 3, 0, 1, BuildDefence},
             {27, "Repair your parts", Repair, 0, 0, 0, 3, RepairPage}});

    Quest(book, 12, 5, 11, {{50, AtOnce, {}, NewMission, 31}});
    Mission(book, 31, Director, "The Red Button", "Some buttons should be pressed only once. Build one.",
            {.food = 15000, .iron = 15000, .core = 20}, {{31, "Build a skill part", Build, 0, 4, 0, 1, BuildSkills}});

    Talk(book, 57,
         {{Scientist, "These are the twelve sectors."},
          {Scientist, "Each has its own ships, monsters and colonies."},
          {Scientist, "Touch one to see who waits there."},
          {Scientist, "Then fly. The way back is always open."}});
    Quest(book, 13, 5, 4,
          {{55, AtPlace, {Sector}, ClientEvent, 9},
           {56, AtOnce, {}, NewMission, 13},
           {57, MissionDone, {13}, NewMission, 14}});
    Mission(book, 13, Scientist, "Elsewhere", "There is more than one sector, and better ones.",
            {.food = 15000, .uranium = 80}, {{25, "Fly to another sector", MoveSector, 0, 0, 0, 1, Universe}});
    Mission(book, 14, Scientist, "Landlord", "A colony works while you sleep.", {.iron = 20000, .core = 20},
            {{26, "Conquer a colony", ColonyWin, 0, 0, 0, 1}});

    Talk(book, 126,
         {{Director, "Your command centre is large enough for real equipment now."},
          {Director, "I have put something into your luggage. Come and see."}});
    Talk(book, 127, {{Director, "This is a bullet pad. It makes a part tougher."}});
    Talk(book, 128, {{Director, "It fits. Every part has three slots, so don't throw anything away."}});
    Talk(book, 129,
         {{Director, "Food and iron go in, equipment comes out. The more you put in, the better the odds."}});
    Talk(book, 130, {{Director, "An artifact raises the chance of something special. It is gone afterwards."}});
    Talk(book, 131, {{Director, "And here two pieces become one better piece. That is all. Off you go!"}});
    Talk(book, 56, {{Android, "Diagnosis complete. You are fine."}});
    Talk(book, 58, {{Android, "Diagnosis complete. The ship is not."}});
    Talk(book, 117,
         {{Broker, "You are on a list now. Other captains can see you, and you can see them."},
          {Broker, "Whoever wins gets medals. Whoever loses gets advice."}});
    Talk(book, 118,
         {{Broker, "Here is the league. Medals lift you up, defeats don't."},
          {Broker, "The best hundred and two captains wear a crown on their ship."}});
    Talk(book, 136,
         {{OldMan, "You have beaten a legend, so now you are one."},
          {OldMan, "Put this crown on your ship. Everybody will want it."}});
    Talk(book, 154, {{OldMan, "Somebody took your crown. Take it back, or take a better one."}});
    Talk(book, 156, {{OldMan, "There you are again."}, {OldMan, "The crown still fits."}});
    Talk(book, 137, {{OldMan, "Legends don't fall at the first try."}});
}

// Captains with a name. Their battles start after a talk.
void WriteNamedCaptains(Book& book) {
    Talk(book, 16, {{BobLeader, "I am Handsome Bob. You may look for one minute."}});
    Talk(book, 17, {{BobLeader, "Not the face!"}});
    Talk(book, 25, {{Broker, "The Noisy Pig is here. You will hear it before you see it."}});
    Talk(book, 26, {{Broker, "Quiet at last."}});
    Talk(book, 40,
         {{Nobody, "A black ship turns slowly towards you."},
          {OldMan, "That is Kaiba. Nobody has to fight him today."}});
    Talk(book, 41, {{OldMan, "Kaiba again. He has been waiting."}});
    Talk(book, 42, {{OldMan, "He let you live. That is the worst of it."}});
    Talk(book, 43, {{OldMan, "Kaiba fell. I did not think that I would see it."}});
    Talk(book, 44, {{EdenCaptain, "Eden Island takes no visitors."}, {Player, "I only want to see the garden."}});
    Talk(book, 45, {{EdenCaptain, "The garden is closed for repairs."}});
    Talk(book, 29, {{Scientist, "The archives are open! Eight thousand years of recipes."}});
    Quest(book, 20, 7, 13, {{200, AtPlace, {Sector}, ClientEvent, 4}, {201, BattleWon, {0, 0, 10009}, NewMission, 20}});
    Quest(book, 21, 9, 20, {{205, AtPlace, {Sector}, ClientEvent, 6}, {206, BattleWon, {0, 0, 10006}, NewMission, 21}});
    Quest(book, 22, 11, 21,
          {{210, AtPlace, {Sector}, ClientEvent, 5},
           {211, BattleWon, {0, 0, 10004}, ClientEvent, 8},
           {212, AtOnce, {}, NewMission, 22}});
    Mission(book, 20, Broker, "Pig Hunt", "Where one pig flies, others follow.", {.core = 60, .uranium = 100},
            {{40, "Defeat ships of level 6 or 7", NpcWin, 0, 1002, 0, 5}});
    Mission(book, 21, EdenCaptain, "Paradise Lost", "Monsters sit in the garden.", {.core = 100, .uranium = 120},
            {{41, "Defeat monsters of level 8 or more", MonsterWin, 0, 8, 0, 5}});
    Mission(book, 22, Scientist, "Old Recipes", "The archives speak of other captains. Ask them.",
            {.core = 200, .uranium = 150}, {{42, "Defeat other captains", PlayerWin, 0, 0, 0, 5}});

    const std::vector<std::tuple<const char*, int, const char*>> wanted = {
        {"One-Eyed Juan", 1, "He owes money to every bar in Bana."},
        {"The Tax Collector", 2, "He keeps half. The other half, too."},
        {"Madame Plomb", 3, "She sells the same ship every week."},
        {"Rusty Twins", 4, "Nobody knows which one is guilty."},
        {"Doctor Kasimir", 5, "His patients are never found."},
        {"The Whistler", 6, "If you hear him, turn."},
        {"Iron Granny", 7, "She was a nice woman until they took her cat."},
        {"Count Zero", 8, "He counts backwards."},
        {"Red Beetle", 9, "Small, fast and very rude."},
        {"The Postman", 10, "Some letters should not arrive."},
        {"Black Lotus", 11, "Beautiful, from a distance."},
        {"Nobody", 12, "That is the name."}};
    int next = 1;
    for (const auto& [name, sector, about] : wanted) {
        const int mission = 50 + next;
        Mission(book, mission, Broker, std::string("Wanted: ") + name, about,
                {.core = 20 * next, .uranium = 50 + 10 * next},
                {{370 + next, "Bring in the wanted ship", NamedWin, 20000 + next, 0, 0, 1}});
        Talk(book, 200 + next, {{Broker, about}});
        book.arrest.push_back({next, 20000 + next, sector, mission,
                               book.Says("STRKEY#WANTED#NAME#" + std::to_string(next), name), 200 + next});
        ++next;
    }
    const std::vector<std::pair<int, std::pair<int, int>>> caught = {
        {1, {100, 3}}, {3, {103, 3}}, {6, {104, 4}}, {9, {501, 2}}, {12, {85, 1}}};
    for (const auto& [number, item] : caught)
        book.arrestAccRwd.push_back(
            {static_cast<int>(book.arrestAccRwd.size()) + 1, number, item.first, item.second, 0, 0, 0, 0});
    Quest(book, 23, 7, 5, {{220, AtPlace, {BlackMarket}, ClientEvent, 3}});
}

void WriteRumors(Book& book) {
    const std::vector<std::tuple<const char*, const char*, Speaker>> rumors = {
        {"The Ship That Sings", "They say a ship near Gliese sings at night. They also say that it is the wind.",
         BlackCeo},
        {"The Cat of Ocars", "A cat has lived on Ocars for two hundred years. It collects cans.", Android},
        {"Kaiba's Shadow", "Kaiba never sleeps. He only turns off the light.", OldMan},
        {"The Seventh Burger", "There are six burgers on the menu. Somebody ordered a seventh, and got it.", Dalas},
        {"Eden", "There is an island in space where things grow. Its captain shoots at bees.", Scientist},
        {"The Old Archives", "Who reads the archives to the end forgets the beginning.", Scientist}};
    int next = 1;
    for (const auto& [title, words, who] : rumors) {
        const std::string number = std::to_string(next);
        Talk(book, 300 + next, {{who, words}});
        book.rumor.push_back(
            {next, book.Says("STRKEY#RUMOR#TITLE#" + number, title), "STRKEY#TALK#30" + number + "#1", 300 + next});
        Quest(book, 30 + next, 2 + next, next == 1 ? 2 : 29 + next,
              {{600 + 2 * next, AtOnce, {}, NewRumor, next}, {601 + 2 * next, RumorRead, {next}, Nothing}});
        ++next;
    }
}

// A long road that is always there: grow, arm, fight. Every stage pays for a good part of its next step.
void WriteLongRoad(Book& book) {
    const auto title = [](const char* words, int level) { return std::string(words) + " " + std::to_string(level); };
    // Two of these cards are known by their numbers: they take the player straight to the part that should be raised.
    const std::map<int, int> centreGoals = {{3, 60}, {4, 182}}, gunGoals = {{5, 177}};
    for (int level = 3; level <= StageCount; ++level) {
        const Stage& stage = stages[level - 1];
        const int64_t half = stage.price / 2, fifth = stage.price / 5;
        const auto known = [&](const std::map<int, int>& goals, int base) {
            const auto found = goals.find(level);
            return found == goals.end() ? base + level : found->second;
        };
        const int centre = 400 + level, guns = 430 + level, fights = 460 + level;
        Mission(book, centre, DonDon, title("Command Centre", level), "A larger heart for a larger ship.",
                {.food = half, .iron = half, .uranium = 10 * level},
                {{known(centreGoals, 400), "Raise the command centre", Upgrade, 1, level, 0, 1, Home}});
        Mission(book, guns, Dalas, title("Arms Race", level), "They upgrade theirs, too.",
                {.food = fifth, .iron = fifth, .core = stage.core},
                {{known(gunGoals, 430), "Upgrade weapons", Upgrade, 0, 0, 2, 3, Home}});
        Mission(book, fights, Broker, title("Clean Skies", level), "The sector is full of people who shoot first.",
                {.food = fifth, .iron = fifth, .core = stage.core},
                {{460 + level, "Defeat ships", NpcWin, 0, 0, 0, 5},
                 {490 + level, "Defeat monsters", MonsterWin, 0, 1, 0, 2}});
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
    WriteGrowth(book);
    WriteNamedCaptains(book);
    WriteRumors(book);
    WriteLongRoad(book);
}
