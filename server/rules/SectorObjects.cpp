#include "server/rules/SectorObjects.h"

#include <set>

#include "server/rules/Designs.h"
#include "server/rules/Fleet.h"
#include "server/rules/Guilds.h"
#include "server/rules/Occasions.h"
#include "server/rules/Odds.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "server/rules/Story.h"
#include "server/tables/Stages.h"
#include "server/tables/StoryKinds.h"
#include "shared/ObjectKinds.h"

namespace {

constexpr int64_t kSectorLastsSeconds = 4 * 3600;
// The screen shows a sixteenth of the map, so about seven of these are in sight at a time.
constexpr int kShipCount = 44, kContainerCount = 6, kMonsterCount = 26, kPlayerCount = 14, kDummyCount = 3;
constexpr int kCentreForPlayers = 4, kCentreForDummies = 8, kCentreForGoblins = 3;
constexpr int kEveryNthPlayerIsShielded = 5, kLongestShieldSeconds = 3 * 3600;
constexpr int kTutorialMonster = 801, kArchivesId = 1195, kArchivesGuardianId = 1184;
constexpr int kFavourMission = 5, kFavourMonsterFlag = 10'100;
constexpr int kLastSlayerRank = 100;
constexpr int kFortressPlan = 3;
// In `dt_gone`: it came with a battle's result. The game keeps such objects through its refreshes, so they stay here
// too.
constexpr int kCameWithResult = 1;

// The crews that are met most in each of the twelve sectors: 1 Zeta, 2 Dal, 3 Lyx, 4 Haste, 5 Mondo, 6 Bob, 7 Alien 88.
// The text of the seventh, Helios, names its crew.
constexpr std::array<int, 12> kCrewAtHome = {1, 2, 6, 7, 3, 5, 4, 1, 2, 4, 5, 7};
constexpr std::array kCaptainNames = {"STRKEY#CHANAME#RIX",   "STRKEY#CHANAME#GORM", "STRKEY#CHANAME#VEX",
                                      "STRKEY#CHANAME#BRAKK", "STRKEY#CHANAME#MORT", "STRKEY#CHANAME#KENZO"};

// Somebody hides at most of these places, and is fought there like any ship. The robot is only looked at, and the
// archives come when the story sends the player there.
struct Landmark {
    int flag;
    const char* name;
    std::vector<int> sectors;
};
const Landmark kLandmarks[] = {
    {NAMED_prison, "STRKEY#PARTS#BLACKBEACHPRISON", {1, 3, 6}},
    {NAMED_broken_prison, "STRKEY#PARTS#BROKENBLACKBEACHPRISON", {}},
    {NAMED_archives, "STRKEY#PARTS#ANCIENTARCHIVES", {}},
    {NAMED_relic, "STRKEY#PARTS#ANCIENTRELIC", {4, 7}},
    {NAMED_meteor, "STRKEY#PARTS#METEOR", {2, 6}},
    {NAMED_waste, "STRKEY#PARTS#SPACEWASTE", {1, 5}},
    {NAMED_robot, "STRKEY#PARTS#ANCIENTROBOT", {2, 7}},
};

SectorObject BlankObject(Captain& captain, int type, int level) {
    SectorObject object;
    object.id_sector_object = object.id_object = 100'000 + captain.NewId();
    object.id_lut_sector = captain.sector;
    object.object_type = type;
    object.object_level = std::clamp(level, 1, kStageCount);
    return object;
}

// Later sectors are a little harder.
int UsualLevel(const Captain& captain) { return CentreLevel(captain) + (captain.sector - 1) / 3; }

// The map marks whoever is above the player in red, which must mean that she loses. One level is too little for that:
// good guns make up for it. So such a ship is her equal instead, or two levels above her.
int RollUsualLevel(const Captain& captain) {
    const int centre = CentreLevel(captain), level = UsualLevel(captain) + Dice::Roll(-2, 1);
    if (level != centre + 1) return level;
    return Dice::Chance(50) ? centre : centre + 2;
}

// A captain whose guns have not kept up with her command centre meets ships of her own strength, too.
class LevelDice {
public:
    explicit LevelDice(const Captain& captain)
        : captain(captain), equals(LevelOfEquals(StrengthOf(TellShip(captain)), CentreLevel(captain))) {}
    int Roll() const {
        constexpr int kPercentOfEquals = 35;
        const bool behind = equals < CentreLevel(captain) - 1;
        if (behind && Dice::Chance(kPercentOfEquals)) return equals - Dice::Roll(0, 1);
        return RollUsualLevel(captain);
    }

private:
    const Captain& captain;
    int equals;
};

SectorObject NewShip(Captain& captain, const LevelDice& dice) {
    SectorObject ship = BlankObject(captain, OBJ_npc, dice.Roll());
    ship.npc_type =
        Dice::Chance(60) ? kCrewAtHome[static_cast<size_t>(captain.sector - 1) % kCrewAtHome.size()] : Dice::Roll(1, 7);
    ship.sub_type = HullOfLevel(ship.object_level) + Dice::Roll(1, 4);
    return ship;
}

SectorObject NewNamedCaptain(Captain& captain, const LevelDice& dice, int number) {
    SectorObject ship = NewShip(captain, dice);
    ship.object_level = std::min(UsualLevel(captain) + 2, kStageCount);
    ship.sub_type = HullOfLevel(ship.object_level) + kCaptainGrade;
    ship.object_name = kCaptainNames[static_cast<size_t>(captain.sector * 2 + number) % kCaptainNames.size()];
    return ship;
}

SectorObject NewContainer(Captain& captain) {
    SectorObject box = BlankObject(captain, OBJ_npc, UsualLevel(captain) - 1);
    box.sub_type = kCargoBoxSubType;
    return box;
}

SectorObject NewGoblin(Captain& captain) {
    SectorObject goblin = BlankObject(captain, OBJ_npc, UsualLevel(captain));
    goblin.object_name = "STRKEY#GOLDGOBLIN";
    goblin.pvp_flag = kGoldGoblinFlags.first;
    return goblin;
}

// During the festival it is the sleigh.
SectorObject NewEventShip(Captain& captain) {
    SectorObject ship = BlankObject(captain, OBJ_event, UsualLevel(captain));
    ship.npc_type = SecondsLeft(captain, Occasion::Festival) > 0;
    ship.object_name = "STRKEY#EVENTSHIP#FESTIVAL";
    return ship;
}

SectorObject NewMonster(Captain& captain, const LevelDice& dice) {
    SectorObject monster = BlankObject(captain, OBJ_monster, dice.Roll());
    monster.sub_type = 1 + (monster.object_level > 4) + (monster.object_level > 6);
    if (monster.object_level > 9) monster.object_name = "STRKEY#XENOMORPHRED";  // The game names them up to level 9.
    return monster;
}

SectorObject NewPlayer(Captain& captain, const Rival& rival) {
    SectorObject player = BlankObject(captain, rival.legend ? OBJ_dummy : OBJ_player, rival.level);
    player.id_object = rival.id;
    player.object_name = rival.name;
    player.pvp_flag = rival.legend;
    player.tier = TierOf(rival.medals);
    player.id_painting = rival.painting;
    if (const int rank = RankOf(rival.medals); rank <= kLastSlayerRank && !rival.legend) player.rank = rank;
    if (const Guild* guild = GuildOf(captain, rival.id)) {
        player.guild_emblem = guild->emblem;
        player.emblem_color = guild->colour;
    }
    return player;
}

SectorObject NewPlayerOfKind(Captain& captain, int type) {
    return NewPlayer(captain, type == OBJ_dummy ? Rivals::Legend(Dice::Roll(1, Rivals::kLegends))
                                                : Rivals::Near(captain.medals, CentreLevel(captain)));
}

// An object that the story knows has its number as its key on the map.
SectorObject StoryObject(const Captain& captain, int type, int flag, int level, const std::string& name) {
    SectorObject object;
    object.id_sector_object = object.id_object = object.pvp_flag = flag;
    object.id_lut_sector = captain.sector;
    object.object_type = type;
    object.object_level = std::clamp(level, 1, kStageCount);
    object.object_name = name;
    if (flag == NAMED_archives) object.id_object = kArchivesId;
    if (flag == NAMED_archives_guardian) object.id_object = kArchivesGuardianId;
    return object;
}

int TypeOfLandmark(int flag) { return flag == NAMED_prison || flag == NAMED_archives ? OBJ_named : OBJ_npc; }

SectorObject LandmarkObject(const Captain& captain, int flag) {
    const char* name = std::ranges::find(kLandmarks, flag, &Landmark::flag)->name;
    return StoryObject(captain, TypeOfLandmark(flag), flag, CentreLevel(captain), name);
}

bool IsLandmark(int flag) { return std::ranges::find(kLandmarks, flag, &Landmark::flag) != std::end(kLandmarks); }

bool IsStandingLandmark(const SectorObject& object) {
    return IsLandmark(object.pvp_flag) && object.dt_gone != kCameWithResult;
}

// Any monster will do for the black market's favour. This one has a mark, so that a cursor leads a beginner to it.
SectorObject FavourMonster(const Captain& captain) {
    SectorObject monster = StoryObject(captain, OBJ_monster, kFavourMonsterFlag, 1, "STRKEY#XENOMORPHBROWN");
    monster.sub_type = 1;
    return monster;
}

bool IsInSector(const Captain& captain, const SectorObject& object) {
    return std::ranges::any_of(captain.objects, [&](const SectorObject& other) {
        return other.object_type == object.object_type && other.id_object == object.id_object;
    });
}

bool AddOnce(Captain& captain, const SectorObject& object) {
    const bool isNew = !IsInSector(captain, object);
    if (isNew) captain.objects.push_back(object);
    return isNew;
}

// Few captains are of the player's level, so the first one drawn is often there already.
SectorObject NewcomerOfKind(Captain& captain, int type) {
    constexpr int kMostDraws = 100;
    SectorObject player = NewPlayerOfKind(captain, type);
    for (int draw = 1; draw < kMostDraws && IsInSector(captain, player); ++draw)
        player = NewPlayerOfKind(captain, type);
    return player;
}

bool IsInRefreshes(const SectorObject& object) {
    return object.dt_gone != kCameWithResult && !IsLandmark(object.pvp_flag);
}

// Shields are kept as the moment at which they end, and told as the time that is left.
SectorObject AsTold(const Captain& captain, SectorObject object) {
    object.dt_shield = std::max<int64_t>(0, object.dt_shield - captain.now);
    return object;
}

}  // namespace

SectorObject StoryFoe(const Captain& captain, int flag) {
    const bool beast = flag == NAMED_archives_guardian;
    return StoryObject(captain, beast ? OBJ_monster : OBJ_npc, flag, CentreLevel(captain),
                       beast ? "STRKEY#ARCHIVES#GUARDIAN" : NameOfStoryShip(flag));
}

int HullOfLevel(int level) { return std::clamp(2 + (level + 2) / 3, 3, 8) * 10; }

void FillShips(Captain& captain) {
    std::erase_if(captain.objects, [](const SectorObject& object) {
        return IsInRefreshes(object) && object.object_type != OBJ_player && object.object_type != OBJ_dummy;
    });
    const LevelDice dice(captain);
    for (int i = 0; i < kShipCount; ++i) captain.objects.push_back(NewShip(captain, dice));
    for (int i = 0; i < kContainerCount; ++i) captain.objects.push_back(NewContainer(captain));
    for (int i = 0; i < 2; ++i) captain.objects.push_back(NewNamedCaptain(captain, dice, i));
    if (CentreLevel(captain) >= kCentreForGoblins && captain.now >= captain.goblinBack)
        captain.objects.push_back(NewGoblin(captain));
    for (int i = 0; i < kMonsterCount; ++i) captain.objects.push_back(NewMonster(captain, dice));
    captain.objects.push_back(NewEventShip(captain));
    designs::PlaceInSector(captain);
}

void FillPlayers(Captain& captain) {
    std::erase_if(captain.objects, [](const SectorObject& object) {
        return IsInRefreshes(object) && (object.object_type == OBJ_player || object.object_type == OBJ_dummy);
    });
    const int centre = CentreLevel(captain);
    for (int i = 0, added = 0; centre >= kCentreForPlayers && i < kPlayerCount; ++i)
        if (AddOnce(captain, NewPlayerOfKind(captain, OBJ_player)) && ++added % kEveryNthPlayerIsShielded == 0)
            captain.objects.back().dt_shield =
                captain.now + Dice::Roll(kLongestShieldSeconds / 3, kLongestShieldSeconds);
    for (int i = 0; centre >= kCentreForDummies && i < kDummyCount; ++i) {
        const Rival& leader = Rivals::Legend(i + 1);  // The universe tells where the first three are.
        AddOnce(captain,
                leader.sector == captain.sector ? NewPlayer(captain, leader) : NewPlayerOfKind(captain, OBJ_dummy));
    }
    designs::PlaceInSector(captain);
}

void FillSector(Captain& captain) {
    for (SectorObject& object : captain.objects) {
        object.dt_gone = 0;  // The game starts its lists anew.
        // An older state has some of them as places where nobody hides.
        if (IsLandmark(object.pvp_flag)) object.object_type = TypeOfLandmark(object.pvp_flag);
    }
    const int centre = CentreLevel(captain);
    if (captain.objectsSector == captain.sector && captain.objectsLevel == centre && captain.now < captain.objectsUntil)
        return designs::PlaceInSector(captain);
    captain.objectsSector = captain.sector;
    captain.objectsLevel = centre;
    captain.objectsUntil = captain.now + kSectorLastsSeconds;
    captain.objects.clear();
    FillShips(captain);
    FillPlayers(captain);
    for (const Landmark& landmark : kLandmarks)
        if (std::ranges::count(landmark.sectors, captain.sector) > 0)
            captain.objects.push_back(LandmarkObject(captain, landmark.flag));
}

List<Shared<SectorObject>> ObjectsOf(const Captain& captain, int type) {
    List<Shared<SectorObject>> list;
    list.MarkSent();
    for (const SectorObject& object : captain.objects)
        if (object.object_type == type && IsInRefreshes(object))
            list.push_back(Make<SectorObject>(AsTold(captain, object)));
    return list;
}

List<Shared<SectorObject>> MonstersAndLandmarks(const Captain& captain) {
    List<Shared<SectorObject>> list = ObjectsOf(captain, OBJ_monster);
    for (const SectorObject& object : captain.objects)
        if (IsStandingLandmark(object)) list.push_back(Make<SectorObject>(object));
    return list;
}

List<Shared<SectorObject>> QuestObjects(const Captain& captain) {
    List<Shared<SectorObject>> list;
    list.MarkSent();
    std::set<int> flagsOnMap;
    for (const SectorObject& object : captain.objects)
        if (IsStandingLandmark(object)) flagsOnMap.insert(object.pvp_flag);
    const auto add = [&](const SectorObject& object) {
        if (flagsOnMap.insert(object.pvp_flag).second) list.push_back(Make<SectorObject>(object));
    };
    for (const SectorObject& object : captain.objects)
        if (IsLandmark(object.pvp_flag)) add(object);
    // What the story waits for is in whichever sector the player is.
    const int centre = CentreLevel(captain);
    for (const StoryEvent& event : captain.events) {
        const int flag = Numbers().dicLUTEvent.At(event.row)->cv_3;
        if (flag == NAMED_archives_guardian) {
            add(StoryFoe(captain, flag));
            add(LandmarkObject(captain, NAMED_archives));
        } else if (IsLandmark(flag)) {
            add(LandmarkObject(captain, flag));
        } else if (kQuestShipFlags.Has(flag) || kWantedShipFlags.Has(flag)) {
            const std::string name = NameOfStoryShip(flag == story::kLastGuest ? +NAMED_kaiba : flag);
            add(StoryObject(captain, OBJ_npc, flag, centre, name.empty() ? "STRKEY#QUESTSHIP" : name));
        }
    }
    if (std::ranges::count(captain.missions, kFavourMission, &Mission::row) > 0 &&
        !MissionDone(captain, kFavourMission))
        add(FavourMonster(captain));
    if (const SectorObject wanted = WantedShip(captain); captain.hunting && wanted.id_lut_sector == captain.sector)
        add(wanted);
    return list;
}

SectorObject WantedShip(const Captain& captain) {
    const Shared<LUTArrest>* row = Numbers().dicLUTArrest.Find(captain.hunt);
    if (!row) return {};
    SectorObject ship = StoryObject(captain, OBJ_npc, (*row)->id_named, LevelOfWanted(captain.hunt), (*row)->str_name);
    ship.id_lut_sector = (*row)->id_lut_sector;
    return ship;
}

SectorObject ObjectOf(const Captain& captain, int type, int id_object) {
    if (type == OBJ_monster && id_object == kTutorialMonster) {
        SectorObject monster;
        monster.id_sector_object = -1;
        monster.id_object = id_object;
        monster.object_type = OBJ_monster;
        monster.object_level = monster.sub_type = 1;
        return monster;
    }
    const auto fits = [&](const SectorObject& object) {
        return object.id_object == id_object &&
               (object.object_type == type || (type == OBJ_npc && object.object_type == OBJ_event));
    };
    for (const SectorObject& object : captain.objects)
        if (fits(object)) return AsTold(captain, object);
    for (const auto& object : QuestObjects(captain))
        if (fits(*object)) return *object;
    Refuse(106);
}

SectorObject ReplaceObject(Captain& captain, const SectorObject& beaten) {
    // Otherwise the next sector would have another, and its gold pays for the flight many times over.
    if (kGoldGoblinFlags.Has(beaten.pvp_flag)) captain.goblinBack = captain.now + kSectorLastsSeconds;
    std::erase_if(captain.objects,
                  [&beaten](const SectorObject& object) { return object.id_sector_object == beaten.id_sector_object; });
    SectorObject next = beaten.pvp_flag == NAMED_prison     ? LandmarkObject(captain, NAMED_broken_prison)
                        : beaten.object_type == OBJ_npc     ? NewShip(captain, LevelDice(captain))
                        : beaten.object_type == OBJ_monster ? NewMonster(captain, LevelDice(captain))
                                                            : NewcomerOfKind(captain, beaten.object_type);
    next.dt_gone = kCameWithResult;
    captain.objects.push_back(next);
    return next;
}

List<Shared<Parts>> SpecialShipOf(const SectorObject& object) {
    if (object.pvp_flag == NAMED_prison) return fleet::Cruiser(object.object_level, kFortressPlan);
    if (object.pvp_flag == NAMED_archives || object.pvp_flag == NAMED_robot) {
        const auto body = Make<Parts>();
        body->id_parts = body->level = body->is_complete = 1;
        body->kind_parts = PartKindOfNamed(object.pvp_flag);
        body->durability = 100;
        return {body};
    }
    // Containers carry the guns of a much smaller ship. A goblin guards its gold better.
    if (object.object_type == OBJ_npc && object.sub_type == kCargoBoxSubType)
        return fleet::Cruiser(std::max(1, object.object_level / 3), object.id_object);
    if (object.object_type == OBJ_npc && kGoldGoblinFlags.Has(object.pvp_flag))
        return fleet::Cruiser(std::max(1, object.object_level - 1), object.id_object);
    return {};
}

double SpoilsFactorOf(const SectorObject& object) {
    if (kGoldGoblinFlags.Has(object.pvp_flag)) return 2;
    if (object.pvp_flag == NAMED_robot) return 0;
    if (object.object_type != OBJ_npc) return 1;
    return object.sub_type == kCargoBoxSubType ? 0.5 : IsCaptainsShip(object.sub_type) ? 2 : 1;
}
