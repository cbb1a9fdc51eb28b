#include "server/rules/Attacks.h"

#include "server/rules/Colonies.h"
#include "server/rules/Craft.h"
#include "server/rules/Fleet.h"
#include "server/rules/Items.h"
#include "server/rules/Odds.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "shared/CraftFields.h"

namespace {

constexpr size_t kMostLogs = 50;
constexpr int kCentreForAttacks = 4;  // From this level on other captains see the player.
constexpr int64_t kSecondsPerAttack = 2 * 3600, kSecondsPerColonyAttack = 8 * 3600;
constexpr int kMostAttacksPerAbsence = 3;
// Nobody aims while she is away. So ships that she would beat win now and then, and revenge is within reach.
constexpr double kFirepowerWithoutCaptain = 0.48;
constexpr int kDefencesPerVictory = 3;  // Holding out brings a third of the medals that a victory brings.
constexpr int kColonyChance = 30, kColonyChancePerGuard = 12;  // percent that it holds

// Whoever has no name yet is shown by this key.
constexpr const char* kNamelessCaptain = "STRKEY#VAGABOND";

const std::vector<std::string> kWinnersWords = {"gg", "Thanks for the medals!", "Nice ship. Was.", "o7", ""};
const std::vector<std::string> kLosersWords = {"gg wp", "Ouch.", "I'll be back.", ""};

void AttackShip(Captain& captain, const Rival& rival, bool held, int64_t when) {
    const SectorObject enemy = AsObject(rival);
    // Counted as between equals: the smaller a winner, the more it takes, and small ones attack whose guns are weak.
    SectorObject equal = enemy;
    equal.object_level = CentreLevel(captain);
    const int medals = held ? MedalsToWin(captain, equal) / kDefencesPerVictory : -MedalsToLose(captain, equal);
    captain.medals += medals;
    captain.defences += held;
    BattleLog& log = WriteLog(captain, Side::Defender, enemy, held, medals);
    log.dt = log.dt_user_1_com = when;
    log.user_1_comment = Dice::Pick(held ? kLosersWords : kWinnersWords);
    if (!held) log.id_revenge = -1;
    // It lists no broken parts: her crew has mended the ship by the time she reads of it.
}

// Her crew patches up what is broken or being upgraded. Nobody has to choose between better guns and her medals.
ShipStrength StrengthWhileAway(const Captain& captain) {
    const List<Shared<Parts>> ship = TellShip(captain);
    for (const Shared<Parts>& part : ship) {
        part->durability = 100;
        part->is_complete = 1;
    }
    ShipStrength strength = StrengthOf(ship);
    strength.firepower *= kFirepowerWithoutCaptain;
    return strength;
}

int GuardsOf(const Colony& colony) { return colony.guards1 + colony.guards2 + colony.guards3; }

// One that falls takes its guards with it.
void AttackColony(Captain& captain, Colony& colony, int64_t when) {
    const Rival& rival = Rivals::Near(captain.medals, colony.level);
    const std::array guards = {colony.guards1, colony.guards2, colony.guards3};
    const bool held = Dice::Chance(kColonyChance + kColonyChancePerGuard * GuardsOf(colony));
    WriteColonyLog(captain, Side::Defender, colony, &rival, held, held ? std::array{0, 0, 0} : guards);
    captain.logs.back().dt = when;
    if (held) return;
    colony.mine = false;
    colony.owner = rival.id;
    colony.guards1 = 1 + colony.level / 3;
    colony.guards2 = colony.guards3 = 0;
}

}  // namespace

SectorObject AsObject(const Rival& rival) {
    SectorObject ship;
    ship.id_sector_object = ship.id_object = rival.id;
    ship.object_type = rival.legend ? OBJ_dummy : OBJ_player;
    ship.object_level = rival.level;
    ship.object_name = rival.name;
    ship.pvp_flag = rival.legend;
    ship.tier = TierOf(rival.medals);
    ship.id_painting = rival.painting;
    return ship;
}

BattleLog& WriteLog(Captain& captain, Side side, const SectorObject& other, bool won, int medals) {
    if (captain.logs.size() >= kMostLogs) captain.logs.erase(captain.logs.begin());
    BattleLog& log = captain.logs.emplace_back();
    log.id_pvp_result = captain.NewId();
    log.is_win = won;
    log.dt = captain.now;
    log.my_order = static_cast<int>(side);
    log.id_you_user = other.id_object;
    log.is_dummy_user = other.object_type == OBJ_dummy;

    auto first = std::tie(log.user_1_name, log.tier_user_1, log.level_user_1, log.get_medal_user_1);
    auto second = std::tie(log.user_2_name, log.tier_user_2, log.level_user_2, log.get_medal_user_2);
    const std::string name = captain.name.empty() ? kNamelessCaptain : captain.name;
    const bool attacked = side == Side::Attacker;
    (attacked ? first : second) = std::tuple(name, TierOf(captain), CentreLevel(captain), medals);
    (attacked ? second : first) = std::tuple(other.object_name, other.tier, other.object_level, -medals);
    log.is_confirm = attacked;
    if (!attacked) captain.unheardAttacks.push_back(log.id_pvp_result);
    return log;
}

void WriteColonyLog(Captain& captain, Side side, const Colony& colony, const Rival* other, bool won,
                    const std::array<int, 3>& fallen) {
    SectorObject settlers;
    settlers.id_object = -1;
    settlers.object_name = kNamelessCaptain;
    settlers.object_level = colony.level;
    BattleLog& log = WriteLog(captain, side, other ? AsObject(*other) : settlers, won, 0);
    log.is_colony_battle = 1;
    log.colony_data = std::to_string(colony.level) + "_" + NameOf(colony);
    log.arr_colony_parts = fleet::ColonyOf(colony.type, colony.level, colony.id);
    Text& losses = side == Side::Attacker ? log.broken_itct_user_1 : log.broken_itct_user_2;
    for (const int type : kBuiltCraft)
        losses += (type == 1 ? "" : "@") + Join({type, std::max(1, CraftLevel(captain, type)), fallen[type - 1]}, '_');
}

void SufferAttacks(Captain& captain, int64_t left) {
    const int centre = CentreLevel(captain);
    if (centre < kCentreForAttacks) return;
    const int64_t away = captain.now - left;
    const auto attacks = std::min<int64_t>(away / kSecondsPerAttack, kMostAttacksPerAbsence);
    const ShipStrength mine = StrengthWhileAway(captain);
    // Whose guns have fallen behind is attacked by smaller ships.
    const int size = std::clamp(LevelOfEquals(mine, centre) + 1, kCentreForAttacks, centre);
    for (int64_t ago = attacks; ago > 0; --ago) {
        const Rival& rival = Rivals::Near(captain.medals, size);
        const bool held = Dice::Chance(100 * ChanceToBeat(mine, StrengthOf(ShipOf(AsObject(rival)))));
        AttackShip(captain, rival, held, captain.now - ago * kSecondsPerAttack + Dice::Roll(0, 1800));
    }
    // An empty colony is an invitation.
    Colony* invites = nullptr;
    for (Colony& colony : captain.colonies)
        if (colony.mine && captain.now - std::max(left, colony.shieldEnd) >= kSecondsPerColonyAttack &&
            (!invites || GuardsOf(colony) < GuardsOf(*invites)))
            invites = &colony;
    if (invites) AttackColony(captain, *invites, captain.now - Dice::Roll(600, 3600));
}

void Ambush(Captain& captain) {
    // One of a lower level, so that the revenge can be won.
    AttackShip(captain, Rivals::Near(captain.medals, CentreLevel(captain) - 1), false, captain.now);
}
