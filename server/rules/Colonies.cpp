/*
 * Founds the colonies of a sector, lets them grow, sends off the goods of those that the player
 * holds, and describes them to the game. FindColonies fills captain.colonies, on which the other
 * functions work. Goods are reckoned from the time since `delivered`, and colony.mail ties a
 * colony to its last delivery, which holds back the next until it is fetched. What the game is
 * told goes through Describe, TellOwner and Guard, which are templates because the records share
 * field names but not a type.
 */
#include "server/rules/Colonies.h"

#include "server/rules/Craft.h"
#include "server/rules/Designs.h"
#include "server/rules/Fleet.h"
#include "server/rules/Items.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "server/rules/Time.h"
#include "server/tables/Stages.h"
#include "shared/CraftFields.h"

namespace {

constexpr int kFreeColonies = 3, kRivalColonies = 2;  // in each sector
constexpr int kFirstArmedLevel = 6, kCentreForHangars = 3;
// An iron colony, type 2, sends mails of type 32. IsDelivery and PackDeliveries count on this sum
// to know a delivery and to get the colony's type back.
constexpr int kDeliveryMail = 30;  // the type of mails that carry a colony's goods, plus what it makes
constexpr int kCycle = 600;        // seconds
constexpr int kMostLevelsBehind = 1;

const std::array<const char*, 4> kColonyNames = {"", "STRKEY#FOODCOLONY", "STRKEY#IRONCOLONY", "STRKEY#URANIUMCOLONY"};

struct Harvest {
    int each = 0, store = 0, cycle = kCycle;
    // The time to fill an empty store: 24 cycles of 600 seconds are 14,400, four hours. `each`
    // must not be 0, and HarvestOf gives at least 1.
    int64_t Seconds() const { return int64_t{store / each} * cycle; }
};

// A store holds four hours' work, and more where uranium is dug: the larger the colony, the faster.
Harvest HarvestOf(const Colony& colony) {
    const int level = std::clamp(colony.level, 1, kStageCount);
    // One piece per cycle, 24 to a store. The cycle shrinks as the level rises: 900 seconds at
    // half of kStageCount, 600 at the top, where a store again takes four hours.
    if (colony.type == COLONY_uranium) return {1, 24, kCycle * (2 * kStageCount - level) / kStageCount};
    // A stage price of 20,000 gives 100 per cycle and a store of 2,400. Prices below 10,000 fall
    // back on the least yield, 50.
    const int each = std::max(50, Rounded(kStages[level - 1].price * 0.005));
    return {each, each * 24};
}

// Settlers hear of a strong captain, so none of her colonies stays far below her, nor do the guards of the others.
void GrowColonies(Captain& captain, int sector) {
    for (Colony& colony : captain.colonies) {
        const int level = CentreLevel(captain) - kMostLevelsBehind;
        // Levels only rise. Her own colonies grow wherever they are, the others only in the sector
        // that is asked for: with a centre of level 10 they are lifted to 9.
        if (level <= colony.level || (colony.sector != sector && !colony.mine)) continue;
        colony.level = level;
        if (!colony.mine) colony.guards1 = std::max(colony.guards1, NativeGuards(level));
    }
}

// A mail that is gone from the list holds nothing back, just like one that was fetched.
bool Undelivered(const Captain& captain, const Colony& colony) {
    return std::any_of(captain.mails.begin(), captain.mails.end(),
                       [&colony](const Mail& mail) { return mail.id_mail == colony.mail && !mail.is_get; });
}

template <class Record>
void Describe(const Captain& captain, const Colony& colony, Record& record) {
    const Harvest harvest = HarvestOf(colony);
    record.id_colony = colony.id;
    record.colony_name = NameOf(colony);
    record.colony_type = colony.type;
    record.colony_level = colony.level;
    record.pd_sec = harvest.cycle;
    record.pd_num = harvest.each;
    record.strg_num = harvest.store;
    // Told as seconds still to go, not as a moment. It stays at 0 while a full store waits for the
    // earlier mail to be fetched.
    record.dt_pd_end = std::max<int64_t>(0, colony.delivered + harvest.Seconds() - captain.now);
    record.dt_shield = std::max<int64_t>(0, colony.shieldEnd - captain.now);
    // A saved design for this type and level goes before the fleet's own plan.
    const Design* design = designs::OfColony(colony.type, colony.level);
    record.arr_parts = design ? designs::Ship(*design) : fleet::ColonyOf(colony.type, colony.level, colony.id);
}

template <class Record>
void TellOwner(const Captain& captain, const Colony& colony, Record& record) {
    const Rival* rival = Rivals::Find(colony.owner);
    record.id_have_user = colony.mine ? captain.id : colony.owner;
    record.have_user_name = colony.mine ? captain.name : rival ? rival->name : "";
}

template <class Guards>
void Guard(const Captain& captain, Colony colony, Guards& guards) {
    // Her own colonies use the levels of her labs. Elsewhere it is a quarter of the colony's
    // level, from 1 to 5: level 3 gives 1, level 12 gives 3, level 20 and above 5.
    const auto level = [&](int type) {
        return colony.mine ? CraftLevel(captain, type) : std::clamp(colony.level / 4, 1, 5);
    };
    for (const int type : kBuiltCraft) {
        CraftCountOf(guards, type) = colony.Guards(type);
        CraftLevelOf(guards, type) = level(type);
    }
}

}  // namespace

std::string NameOf(const Colony& colony) { return kColonyNames[static_cast<size_t>(std::clamp(colony.type, 1, 3))]; }

// A full store is sent off once the one before it has been fetched.
void SettleColonies(Captain& captain) {
    for (Colony& colony : captain.colonies) {
        const Harvest harvest = HarvestOf(colony);
        // However long she was away, a single store is sent, because `delivered` then jumps to the
        // present instead of moving on by one harvest.
        if (!colony.mine || captain.now - colony.delivered < harvest.Seconds() || Undelivered(captain, colony))
            continue;
        colony.delivered = captain.now;
        Mail& mail = SendPermanentMail(captain, NameOf(colony), "STRKEY#MAIL#COLONY#TEXT");
        // Undelivered looks for this id. Without it the next full store would not wait for this
        // mail.
        colony.mail = mail.id_mail;
        mail.type = kDeliveryMail + colony.type;
        (colony.type == 1 ? mail.food_num : colony.type == 2 ? mail.iron_num : mail.uranium_num) = harvest.store;
    }
}

// One guard up to level 6, two from level 7, three from level 10.
int NativeGuards(int level) { return std::max(1, (level - 1) / 3); }

void FindColonies(Captain& captain, int sector) {
    GrowColonies(captain, sector);
    // A single colony shows that the sector has been founded, so later visits only let it grow.
    for (const Colony& colony : captain.colonies)
        if (colony.sector == sector) return;
    for (int number = 0; number < kFreeColonies + kRivalColonies; ++number) {
        Colony colony;
        colony.id = captain.NewId();
        colony.sector = sector;
        // The five run food, iron, uranium, food, iron. The last two go to rivals, so each sector
        // begins with one free colony of each type.
        colony.type = COLONY_food + number % COLONY_uranium;
        // With a centre of level 4 this gives 3 to 6. A 5 is then cut to 4 by the next rule, while
        // a 6 counts as armed and stands.
        colony.level = std::clamp(CentreLevel(captain) + Dice::Roll(-1, 2), 2, kStageCount);
        // Without guns it falls to the first few craft, so it must not look stronger than the player.
        if (colony.level < kFirstArmedLevel)
            colony.level = std::min(colony.level, std::max(CentreLevel(captain), kCentreForHangars));
        if (number == 0) colony.level = std::min(colony.level, std::max(CentreLevel(captain) - 1, 2));  // An easy one.
        colony.guards1 = NativeGuards(colony.level);
        if (number >= kFreeColonies) colony.owner = Rivals::Near(captain.medals, colony.level).id;
        captain.colonies.push_back(colony);
    }
}

void GiveColony(Captain& captain) {
    // Founding comes first, so that there is an iron colony to give even in a sector where she has
    // never looked around.
    FindColonies(captain, captain.sector);
    for (Colony& colony : captain.colonies) {
        if (colony.sector != captain.sector || colony.type != COLONY_iron) continue;
        colony.mine = true;
        // The harvest starts now. With an old time here, the first store could be full at once.
        colony.delivered = captain.now;
        colony.guards1 = 2;
        // Only the first iron colony is hers. The second belongs to a rival and comes later in the
        // list.
        return;
    }
}

// The reference points into captain.colonies, so don't keep it across FindColonies, which may add
// to that list.
Colony& ColonyBy(Captain& captain, int id) {
    for (Colony& colony : captain.colonies)
        if (colony.id == id) return colony;
    Refuse(96);
}

int OwnColonies(const Captain& captain) {
    return static_cast<int>(std::count_if(captain.colonies.begin(), captain.colonies.end(),
                                          [](const Colony& colony) { return colony.mine; }));
}

List<Shared<SectorObject>> ColoniesOnMap(const Captain& captain) {
    List<Shared<SectorObject>> list;
    list.MarkSent();
    for (const Colony& colony : captain.colonies) {
        if (colony.sector != captain.sector) continue;
        auto object = Make<SectorObject>();
        // The map needs its own id for the object, so colony 7 becomes 900,007 there, while
        // id_object keeps the 7.
        object->id_sector_object = 900'000 + colony.id;
        object->id_lut_sector = colony.sector;
        object->object_type = OBJ_colony;
        object->id_object = colony.id;
        object->object_level = colony.level;
        object->object_name = NameOf(colony);
        object->sub_type = colony.type;
        object->dt_shield = std::max<int64_t>(0, colony.shieldEnd - captain.now);
        TellOwner(captain, colony, *object);
        list.push_back(object);
    }
    return list;
}

Shared<ReqColonyOutput> Look(const Captain& captain, const Colony& colony) {
    auto look = Make<ReqColonyOutput>();
    Describe(captain, colony, *look);
    TellOwner(captain, colony, *look);
    look->arr_colony_itct = Make<NewItctYou>();
    Guard(captain, colony, *look->arr_colony_itct);
    if (const Rival* rival = Rivals::Find(colony.owner); rival && !colony.mine) look->you_tier = TierOf(rival->medals);
    look->need_food = FoodFor(colony.level);
    return look;
}

Shared<MyColony> TellMine(const Captain& captain, const Colony& colony) {
    auto mine = Make<MyColony>();
    Describe(captain, colony, *mine);
    mine->arr_colony_itct = Make<ColonyItct>();
    mine->arr_colony_itct->id_colony = colony.id;
    Guard(captain, colony, *mine->arr_colony_itct);
    mine->id_sector = colony.sector;
    return mine;
}

bool IsDelivery(const Mail& mail) { return mail.type > kDeliveryMail && mail.type <= kDeliveryMail + 3; }

std::string PackDeliveries(const Captain& captain) {
    std::string text;
    for (const Mail& mail : captain.mails) {
        if (mail.is_get || !IsDelivery(mail)) continue;
        // SettleColonies fills one of the three amounts, so the sum is that amount, whatever the
        // type.
        const int64_t amount = mail.food_num + mail.iron_num + mail.uranium_num;
        AddEntry(text, Concat(mail.id_mail, "_", mail.title, "_", mail.type - kDeliveryMail, "_", amount));
    }
    return text;
}
