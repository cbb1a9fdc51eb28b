// All that the server knows of one player. Times are moments of the server's clock, in Unix seconds.
#pragma once

#include "shared/Records.h"
#include "shared/SectorObject.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/GuildReplies.h"
#include "shared/replies/ShopReplies.h"
#include "shared/replies/SocialReplies.h"

struct Stocks {
    int64_t food = 0, iron = 0, core = 0, uranium = 0;
    FIELDS(food, iron, core, uranium)
};

struct OwnPart {
    int id = 0, kind = 0, level = 0;  // level 0: not built yet
    int durability = 100;
    int x = 0, y = 0;
    bool stored = false;   // in the hold
    bool working = false;  // being built or upgraded
    int64_t workEnd = 0;
    int64_t harvested = 0;  // production counts from here
    int64_t charged = 0;    // when a skill is fully charged again
    int64_t repairEnd = 0;  // 0: not under repair
    int repairPlace = 0;    // in the queue, from 1 on
    // What the repair cost: damage or an upgrade may change the price meanwhile.
    int repairFood = 0, repairIron = 0;
    bool defends = true;  // whether its skill is used against attackers
    std::string name;
    FIELDS(id, kind, level, durability, x, y, stored, working, workEnd, harvested, charged, repairEnd, repairPlace,
           repairFood, repairIron, defends, name)
};

// A saved layout of the ship. Parts that it does not name lie in the hold.
struct Place {
    int id_parts = 0, x = 0, y = 0;
    List<FormationEquip> equips;
    FIELDS(id_parts, x, y, equips)
};
struct Layout {
    bool saved = false;
    List<Place> places;
    FIELDS(saved, places)
};

// An interceptor in the making: on a line, or waiting for one.
struct CraftOrder {
    int type = 0;
    int line = 0, queue = 0;
    int64_t end = 0;
    int food = 0, iron = 0;  // What it cost: the laboratory may be upgraded meanwhile. Older saves have none.
    FIELDS(type, line, queue, end, food, iron)
};

// Equipment in the making.
struct Making {
    MyItem item;
    int64_t end = 0;
    int minutes = 0;
    FIELDS(item, end, minutes)
};

struct Progress {
    int goal = 0, value = 0;
    FIELDS(goal, value)
};
struct Mission {
    int id = 0, row = 0;
    int64_t since = 0;
    bool complete = false, rewarded = false, seen = false;
    List<Progress> goals;
    FIELDS(id, row, since, complete, rewarded, seen, goals)
};

struct StoryEvent {
    int id = 0, row = 0;
    FIELDS(id, row)
};

struct Colony {
    int id = 0, sector = 0, type = 0, level = 0;
    bool mine = false;
    int owner = 0;  // the rival who holds it while the player does not; 0: nobody
    int64_t shieldEnd = 0, delivered = 0;
    int mail = 0;  // that carries its last delivery
    int guards1 = 0, guards2 = 0, guards3 = 0;
    int& Guards(int type) { return type == 1 ? guards1 : type == 2 ? guards2 : guards3; }
    FIELDS(id, sector, type, level, mine, owner, shieldEnd, delivered, mail, guards1, guards2, guards3)
};

// A battle that was begun and whose result has not come yet.
struct OpenBattle {
    int start = 0;        // what the result names it by
    int target = 0;       // id_sector_object, 0: one that stands on no map
    SectorObject object;  // the enemy as he stood there
    int avenges = 0;      // the log of the defeat that it pays back, 0: none
    FIELDS(start, target, object, avenges)
};

// The last attack, until its result has come.
struct AnsweredAttack {
    std::string question, answer;
    FIELDS(question, answer)
};

struct Comrade {
    int id = 0;
    EGuildPosition position{};
    FIELDS(id, position)
};
struct GuildNews {
    EGuildHistory type{};
    std::string name, value;
    int64_t at = 0;
    FIELDS(type, name, value, at)
};
struct Wound {
    int part = 0;
    float hull = 0, shield = 0;
    FIELDS(part, hull, shield)
};
struct RaidBattle {
    int user = 0, percent = 0;
    std::string data;
    FIELDS(user, percent, data)
};
struct Wave {
    int number = 0;
    bool fallen = false, rewarded = false;
    List<Wound> wounds = {};
    List<RaidBattle> battles = {};
    FIELDS(number, fallen, rewarded, wounds, battles)
};

// The guild that the player is in.
struct Guild {
    int id = 0;  // 0: none
    std::string name, remark;
    int emblem = 0, colour = 0;
    EGuildAcceptType accepts = EGuildAcceptType::eAuto;
    int level = 1;  // from which on one may join
    EGuildPosition position{};
    int points = 0;
    List<Comrade> members;
    List<int> applicants;
    int64_t lastApplicant = 0;
    List<GuildNews> news;
    List<Wave> waves;
    int tickets = 0, boughtTickets = 0;  // The bought ones count among all, and are used last.
    int battle = 0;
    int64_t ticketDay = 0;
    int64_t nextFight = 0;  // when a comrade attacks the boss
    int appliedTo = 0;      // while the player has no guild: the one whose answer she waits for,
    int64_t appliedAt = 0;  // and since when
    FIELDS(id, name, remark, emblem, colour, accepts, level, position, points, members, applicants, lastApplicant, news,
           waves, tickets, boughtTickets, battle, ticketDay, nextFight, appliedTo, appliedAt)
};

enum class FirstGift { NotEarned, Waits, Taken };

struct Captain {
    int id = 0;
    std::string name, flag;
    std::string skey;                            // of the one session that is valid
    std::string device;                          // the guest account belongs to it
    OrderedMap<std::string, std::string> links;  // sign-in provider to account id
    std::string signedInFrom;                    // the device on which she last used one of them
    int64_t since = 0;

    Stocks stocks;
    int nextId = 1;  // for parts, items, missions and whatever else needs a number of its own
    List<OwnPart> parts;
    List<Layout> layouts;
    int layout = 1;
    int shipLevel = 1;  // of the construction ship
    int hold = 50, slots = 50;
    int painting = 0, sector = 1;
    bool push = true;

    List<MyItem> items;
    List<Making> makings;
    int makingSlots = 1;
    List<CraftOrder> orders;
    int craft1 = 0, craft2 = 0, craft3 = 0;

    int tutorial = -1;  // the chapter that comes next, -1: over
    List<int> menus;    // the entries of the home screen that the story has opened
    List<StoryEvent> events;
    List<int> quests;  // finished
    List<Mission> missions;
    bool missionNews = false;
    List<Rumor> rumors;

    int64_t stay = 0, lastStay = 0, stayDay = 0;  // seconds on board, their last report, and their day
    int attended = 0, attendedMonth = 0;          // days of the two calendars
    int64_t attendDay = 0, newbieDay = 0;         // the days on which they were taken last
    List<int> stayReached, stayTaken, levelReached, levelTaken, adTaken, monthTaken;
    int adverts = 0;
    int64_t advertDay = 0;

    FirstGift firstGift = FirstGift::NotEarned;  // for the first purchase on the black market

    std::string doubledGift, doubledReply;  // the last that an advert has doubled, and what the game was told
    List<Mail> mails;                       // dt_del_scheduled is the moment at which one expires
    List<CSpecialShopItem> special;
    int64_t specialEnd = 0;
    List<CCollectorItem> collector;
    int64_t collectorEnd = 0;

    int number = 0;         // entered in the game of numbers,
    int64_t numberDay = 0;  // and on which day

    int hunt = 1;  // the wanted ship that is next
    bool hunting = false;
    int caught = 0, huntReward = 0;
    int64_t chargesFull = 0;

    List<SectorObject> objects;  // of the present sector
    int64_t objectsUntil = 0;
    int objectsSector = 0, objectsLevel = 0;
    int64_t goblinBack = 0;  // from when on a sector may have a gold goblin again
    List<Colony> colonies;
    AnsweredAttack attack;
    OpenBattle battle;
    int lastResult = 0;  // the start of the last battle that was counted
    std::string lastReply;
    int medals = 0, wins = 0, defences = 0;
    int tier = 0;        // of the league
    int64_t season = 0;  // in which she was last here
    List<BattleLog> logs;
    List<int> unheardAttacks;  // logs of which no alarm has told yet
    Guild guild;
    List<Guild> leftGuilds;  // as they go on without her, the latest first

    int64_t now = 0;  // the moment of the present request

    int NewId() { return nextId++; }
    FIELDS(id, name, flag, skey, device, links, since, stocks, nextId, parts, layouts, layout, shipLevel, hold, slots,
           painting, sector, push, items, makings, makingSlots, orders, craft1, craft2, craft3, tutorial, menus, events,
           quests, missions, missionNews, rumors, stay, lastStay, stayDay, attended, attendedMonth, attendDay,
           newbieDay, stayReached, stayTaken, levelReached, levelTaken, adTaken, monthTaken, adverts, advertDay,
           firstGift, doubledGift, doubledReply, mails, special, specialEnd, collector, collectorEnd, number, numberDay,
           hunt, hunting, caught, huntReward, chargesFull, objects, objectsUntil, objectsSector, objectsLevel,
           goblinBack, colonies, attack, battle, lastResult, lastReply, medals, tier, wins, defences, season, logs,
           unheardAttacks, guild, leftGuilds, signedInFrom)
};
