// Attacks begun and their results, and the hunt for wanted ships.
#include "server/rules/Attacks.h"
#include "server/rules/Battles.h"
#include "server/rules/Colonies.h"
#include "server/rules/Craft.h"
#include "server/rules/Items.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "server/rules/Stocks.h"
#include "server/rules/Story.h"
#include "server/rules/Time.h"
#include "shared/CraftFields.h"

namespace {

// A spent charge takes 14400 seconds to return, so three spent at once are back after 43200, or
// twelve hours. Both values are also told to the game by scArrestList.
constexpr int kFirstCharge = 3, kChargeSeconds = 4 * 3600;

bool Buys(const Asked& asked) { return asked["is_uranium_enter"].AsInt() > 0; }

// The request names only a number; the enemy itself comes from ObjectOf. Begin runs before the
// craft are read, so a refused attack builds no reply. Fields that just one kind of reply has are
// filled in by the caller.
template <class Reply>
Reply Attack(Captain& captain, const Asked& asked, int type) {
    const SectorObject enemy = ObjectOf(captain, type, asked["id_object"].AsInt());
    Begin(captain, enemy, Buys(asked));
    Reply reply;
    reply.arr_itct_me = OwnCraft(captain);
    reply.arr_itct_you = CraftOf(enemy);
    return reply;
}

const AttackScript doNpc("do_npc.php", [](Captain& captain, const Asked& asked) {
    return Attack<DoNpcOutput>(captain, asked, OBJ_npc);
});
const AttackScript doMonster("do_monster.php", [](Captain& captain, const Asked& asked) {
    return Attack<DoMonsterOutput>(captain, asked, OBJ_monster);
});
const AttackScript doPvpDummy("do_pvp_dummy.php", [](Captain& captain, const Asked& asked) {
    auto reply = Attack<DoPvPDummyOutput>(captain, asked, OBJ_dummy);
    // Read after Attack has returned, because Begin sets it for the new battle.
    reply.id_pvp_start = captain.battle.start;
    return reply;
});

// Expects a battle that has already begun: callers pass the result of Begin or BeginForFree as
// start, so that call is finished before either side's ship, skills and craft are read.
template <class Reply>
Reply Duel(Captain& captain, const SectorObject& enemy, int start) {
    Reply reply;
    reply.id_pvp_start = start;
    reply.arr_skills = SkillsOf(TellShip(captain));
    reply.arr_opponent_skills = SkillsOf(ShipOf(enemy));
    reply.arr_itct_me = OwnCraft(captain);
    reply.arr_itct_you = Together(CraftOf(enemy));
    return reply;
}

const AttackScript doPvp("do_pvp.php", [](Captain& captain, const Asked& asked) {
    const SectorObject enemy = ObjectOf(captain, OBJ_player, asked["id_object"].AsInt());
    // Stands before Begin, so attacking a shielded player starts no battle.
    if (enemy.dt_shield > 0) Refuse(106, Why::Shielded);
    return Duel<DoPvPOutput>(captain, enemy, Begin(captain, enemy, Buys(asked)));
});

// Takes the number of a rival, not of an object in the sector, so she can be looked at or fought
// wherever the captain is. An unknown number is refused.
SectorObject RivalShip(int id) {
    const Rival* rival = Rivals::Find(id);
    if (!rival) Refuse(106);
    return AsObject(*rival);
}

// It is free: the logbook names no price, and the game takes none from its stocks.
const AttackScript doPvpRevenge("do_pvp_revenge.php", [](Captain& captain, const Asked& asked) {
    const SectorObject enemy = RivalShip(asked["id_object"].AsInt());
    auto reply = Duel<DoPvPRevengeOutput>(captain, enemy, BeginForFree(captain, enemy));
    // Only a log with a negative id_revenge can still be avenged. The mark is set after
    // BeginForFree, which sets up captain.battle for this fight. If no log matches, the duel goes
    // on without one.
    for (const BattleLog& log : captain.logs)
        if (log.id_pvp_result == asked["id_revenge"].AsInt() && log.id_revenge < 0)
            captain.battle.avenges = log.id_pvp_result;
    reply.sector_object = Make<SectorObject>(enemy);
    return reply;
});
// A look before the duel. It begins no battle and works out the medals for both outcomes.
const Script scObjectPvpRevenge("sc_object_pvp_revenge.php", [](Captain& captain, const Asked& asked) {
    const SectorObject enemy = RivalShip(asked["id_object"].AsInt());
    ReqPvPOutput look;
    look.arr_parts = ShipOf(enemy);
    look.object_level = enemy.object_level;
    look.object_name = enemy.object_name;
    look.arr_itct = Together(CraftOf(enemy));
    look.you_tier = enemy.tier;
    look.win_get_medal = MedalsToWin(captain, enemy);
    look.lose_get_medal = MedalsToLose(captain, enemy);
    look.rewards = SpoilsOf(enemy);
    return look;
});

// Captains of the story, who are met by their number.
const AttackScript doNamedPowerBattle("do_named_power_battle.php", [](Captain& captain, const Asked& asked) {
    const SectorObject enemy = StoryFoe(captain, asked["id_named"].AsInt());
    BeginForFree(captain, enemy);  // The game shows no price for these.
    DoNamedPowerBattleOutput reply;
    reply.arr_itct_me = OwnCraft(captain);
    reply.arr_itct_you = CraftOf(enemy);
    // Also for the guardian of the Archives: missions count monsters by level, and the game has none for this one.
    reply.ai_type = 1;
    reply.pvp_flag = enemy.pvp_flag;
    reply.arr_parts = ShipOf(enemy);
    return reply;
});

// The results that go straight to End differ only in their address; End gets the same captain and
// request from each.
const Script doResultNpc("do_result_npc.php", End);
const Script doResultMonster("do_result_monster.php", End);
const Script doResultPvp("do_result_pvp.php", End);
// The arena reports here too. The player has led a monster there, so her ship is as it was.
const Script doResultPvpDummy("do_result_pvp_dummy.php", [](Captain& captain, const Asked& asked) {
    // The type and the ship are both noted before End, which settles the battle and may change
    // them. Only the parts are put back; whatever else End did to the captain stays.
    const bool arena = captain.battle.object.object_type == OBJ_monster;
    const auto ship = captain.parts;
    const std::string reply = End(captain, asked);
    if (arena) captain.parts = ship;
    return reply;
});
const Script doResultPvpRevenge("do_result_pvp_revenge.php", End);

// All refusals come before Begin, so none of them leaves a battle behind. At least one craft of
// the three kinds is needed, and a captain at the limit of colonies can't attack another.
const AttackScript doColony("do_colony.php", [](Captain& captain, const Asked& asked) {
    const Colony& target = ColonyBy(captain, asked["id_object"].AsInt());
    if (target.mine || target.shieldEnd > captain.now) Refuse(96, Why::ColonyShielded);
    if (OwnColonies(captain) >= kMostColonies) Refuse(96, Why::TooManyColonies);
    if (captain.craft1 + captain.craft2 + captain.craft3 == 0) Refuse(96, Why::NoCraft);
    // Built by hand from the colony. Its type and id are what doResultColony later reads from
    // captain.battle to find the target again.
    SectorObject enemy;
    enemy.object_type = OBJ_colony;
    enemy.id_object = target.id;
    enemy.object_level = target.level;
    Begin(captain, enemy, Buys(asked));
    DoColonyOutput reply;
    reply.arr_itct_me = OwnCraft(captain);
    reply.arr_itct_you = Look(captain, target)->arr_colony_itct;
    return reply;
});

// Nobody who took off comes back: after a victory the survivors stay and guard what they won.
const Script doResultColony("do_result_colony.php", [](Captain& captain, const Asked& asked) {
    constexpr int64_t shield = 8 * 3600;
    // Without a running battle over a colony the report is answered but changes nothing. As the
    // battle is cleared below, a result sent twice counts once.
    if (captain.battle.start == 0 || captain.battle.object.object_type != OBJ_colony) return BaseOutput{};
    // Must be looked up before the battle is cleared, since the id is kept there.
    Colony& target = ColonyBy(captain, captain.battle.object.id_object);
    captain.battle = {};
    captain.attack = {};
    Wear(captain, {});  // as the result screen shows: the flight wears the ship, though no part was hit
    const bool won = asked["is_win"].AsInt() > 0;
    std::array<int, 3> fallen{};
    for (const int type : kBuiltCraft) {
        // The fields are named by 400 plus the type, so type 1 reads itct_live_num_401 and
        // itct_num_401.
        const std::string kind = std::to_string(400 + type);
        int& craft = CraftInHangar(captain, type);
        int& guard = target.Guards(type);
        // With 10 in the hangar, 4 alive and 3 fallen, craft goes from 10 to 6 to 3. The survivors
        // leave the hangar after a defeat too. The fallen are measured against what is left, so
        // both together can't be taken from the same craft.
        const int alive = Lost(asked["itct_live_num_" + kind], craft);
        craft -= alive;
        fallen[type - 1] = Lost(asked["itct_num_" + kind], craft);
        craft -= fallen[type - 1];
        // After a victory the survivors replace the old guards instead of joining them. After a
        // defeat the defender loses only her own fallen.
        if (won) guard = alive;
        else guard -= Lost(asked["op_itct_num_" + kind], guard);
    }
    // Written before the colony changes hands, so the log still sees it as it was during the
    // attack.
    WriteColonyLog(captain, Side::Attacker, target, Rivals::Find(target.owner), won, fallen);
    if (won) {
        target.mine = true;
        target.delivered = captain.now;
        target.shieldEnd = captain.now + shield;
    }
    return BaseOutput{};
});

// What others did to the player since she last closed the alarm.
const Script scBattleCheck("sc_battle_check.php", [](Captain& captain, const Asked&) {
    int onShip = 0, onColonies = 0, medals = 0;
    for (const BattleLog& log : captain.logs) {
        // The list is only read here, so asking again gives the same sums until it is changed
        // elsewhere.
        if (!captain.unheardAttacks.Contains(log.id_pvp_result)) continue;
        ++(log.is_colony_battle ? onColonies : onShip);
        medals += log.get_medal_user_2;
    }
    ReqBattleEndCheckOutput reply;
    // Five numbers told apart by their place alone: two attacks on the ship with -15 medals, one
    // on a colony, tier 4 and 320 medals give "2_-15_1_4_320".
    reply.ret_pvp_result = Join({onShip, medals, onColonies, TierOf(captain), captain.medals}, '_');
    return reply;
});

// The hunt: a charge for every ship, and one comes back every few hours.
const Script scArrestList("sc_arrest_list.php", [](Captain& captain, const Asked&) {
    ReqArrestListOutput reply;
    reply.id_lut_arrest = captain.hunt;
    reply.is_get_mission = captain.hunting;
    reply.arrest_num = captain.caught;
    reply.id_lut_arrest_acc_rwd = captain.huntReward;
    reply.charge_sec = kChargeSeconds;
    reply.full_charge_num = kFirstCharge;
    // The time until all charges are back, not just the next one; 0 means that none is missing.
    reply.dt_remain_full_charge = std::max<int64_t>(0, captain.chargesFull - captain.now);
    reply.ret_parts_data = "";
    // A level of 0 means that there is no wanted ship, and the parts stay an empty string.
    if (const SectorObject wanted = WantedShip(captain); wanted.object_level > 0) {
        for (const auto& part : ShipOf(wanted))
            AddEntry(reply.ret_parts_data,
                     Join({part->id_parts, part->kind_parts, part->level, 100, part->x, part->y, 0, 0, 1}, '_'));
    }
    return reply;
});

const Script doArrestGetMission("do_arrest_get_mission.php", [](Captain& captain, const Asked& asked) {
    const int row = asked["id_lut_arrest"].AsInt();
    // Only the current row can be taken, and only while no hunt is running.
    if (row != captain.hunt || captain.hunting || !Numbers().dicLUTArrest.Contains(row)) Refuse(108);
    // No count of charges is kept, only the moment when all are back, and each hunt moves it on by
    // 14400 seconds. Starting from full, three hunts at once reach now + 43200, which is just
    // allowed; a fourth would reach 57600 and is refused. Counting from now at the earliest keeps
    // idle time from saving up extra charges.
    const int64_t full = std::max(captain.now, captain.chargesFull) + kChargeSeconds;
    if (full - captain.now > int64_t{kFirstCharge} * kChargeSeconds) Refuse(108);
    captain.chargesFull = full;
    captain.hunting = true;
    AddMission(captain, Numbers().dicLUTArrest.At(row)->id_lut_black_box);
    DoArrestGetMissionOutput reply;
    reply.dt_remain_full_charge = full - captain.now;
    return reply;
});

const Script doArrestGetAccRwd("do_arrest_get_acc_rwd.php", [](Captain& captain, const Asked& asked) {
    const int id = asked["id_lut_arrest_acc_rwd"].AsInt();
    // The steps are paid in order: after step 2 only 3 is accepted. A repeated, skipped or unknown
    // step gets the same refusal.
    if (id != captain.huntReward + 1 || !Numbers().dicLUTArrestAccRwd.Contains(id)) Refuse(108, Why::Rewarded);
    const LUTArrestAccRwd& row = *Numbers().dicLUTArrestAccRwd.At(id);
    // The number caught is compared but not used up, so it goes on counting towards the later
    // steps.
    if (captain.caught < row.acc_num) Refuse(108, Why::NoReward);
    captain.huntReward = id;
    // By mail, since the reply has no room to tell the game what it has received.
    Mail& mail = SendMail(captain, "STRKEY#WANTED#REWARD", "STRKEY#WANTED#MAIL");
    mail.id_item = row.rwd_id_lut_item;
    mail.item_num = row.rwd_item_num;
    mail.food_num = row.rwd_food_num;
    mail.iron_num = row.rwd_iron_num;
    mail.core_num = row.rwd_core_num;
    mail.uranium_num = row.rwd_uranium_num;
    return BaseOutput{};
});

}  // namespace
