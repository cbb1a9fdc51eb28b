// Raids: waves with a boss that the whole guild wears down.
#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Refusals.h"
#include "shared/replies/GuildReplies.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/ShipData.h"
#include "social/guild/GuildManager.h"
#include "social/raid/CRaidSummaryPartsData.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// The check waits for a random time between these two bounds.
constexpr float kShortestCheck = 0.5f, kLongestCheck = 1.5f;  // seconds before the battle check is sent

// Each is both the length of the list that LostCraft gives and the highest kind it counts, so a
// kind above it is left out of the report.
constexpr int kMyKinds = 3, kBossKinds = 4;  // of interceptors that are counted

// What a part has lost: the player's in percent of the table's hit points, the boss's in points of this battle.
struct NxRstPartsData {
    int id_parts = 0;
    float damaged = 0, sp_damaged = 0;
    FIELDS(id_parts, damaged, sp_damaged)
};

// What the boss had and has, in hit points and shield points.
struct Strength {
    float most = 0, left = 0;
};

// One part's record for the battle report. `df` adds the shield points that are gone to
// totalDefence: with 500 at most, 120 left and a totalDefence of 30, it is 410.
std::string Statistics(const PartsController& part) {
    return CRaidSummaryPartsData{
        .id = part.dataParts->id_parts,
        .ki = part.kind_parts,
        .lv = part.dataParts->level,
        .de = static_cast<float>(part.totalDamage),
        .dd = static_cast<float>(part.totalDamaged),
        .df = Round(part.nAllTypeMaxSp - part.nAllTypeSp + static_cast<float>(part.totalDefence)),
        .rc = static_cast<float>(part.totalRecovery)}
        .GetData();
}

// The "#" goes between records only, so the first one stands bare and a side without parts stays
// an empty text.
void Append(std::string& side, const std::string& record) { side += (side.empty() ? "" : "#") + record; }

// Shields stand apart from the hit points of the parts that make them.
std::optional<Strength> ShieldOf(const PartsController& part) {
    // These two kinds keep what is left in their sectionShield, which has to exist by now, while
    // the part itself knows the most it can hold.
    if (part.kind_parts == DEF_section || part.kind_parts == DEF_nightingale)
        return Strength{static_cast<float>(part.GetSP()), static_cast<float>(part.sectionShield->sp)};
    // This kind keeps both numbers on the part itself.
    if (part.kind_parts == DEF_all) return Strength{part.nAllTypeMaxSp, part.nAllTypeSp};
    // Without a shield the part adds nothing to the boss's shield points, and LossOfBoss doesn't
    // take any from here.
    return {};
}

// Takes off what the part had lost before this battle, so that the same points aren't reported
// twice. With 1000 hit points in full, 300 left and 500 lost earlier, the loss is 200.
NxRstPartsData LossOfBoss(const PartsController& part, const std::optional<Strength>& shield) {
    const auto earlier = static_cast<float>(part.dataParts->sp_damaged);
    NxRstPartsData loss{part.dataParts->id_parts, static_cast<float>(part.GetHP() - part.hp - part.dataParts->damaged)};
    // A destroyed part gives up all the shield points it had left. For a part with a shield the
    // next line replaces this number, so the order of the two matters.
    if (part.hp <= 0) loss.sp_damaged = part.nAllTypeMaxSp - earlier;
    if (shield) loss.sp_damaged = shield->most - shield->left - earlier;
    return loss;
}

// By kind.
List<int> LostCraft(const List<Ref<InterceptorController>>& fleet, int kinds) {
    // One place for each kind, kind 1 first. With three kinds, losing one craft of kind 1 and two
    // of kind 3 gives 1, 0, 2.
    List<int> lost(static_cast<size_t>(kinds));
    for (const Ref<InterceptorController>& craft : fleet) {
        // A missing or surviving craft becomes kind 0, which the range check below passes over.
        const int kind = craft && craft->IsLost() ? static_cast<int>(craft->kind) : 0;
        if (kind >= 1 && kind <= kinds) ++lost[kind - 1];
    }
    return lost;
}

// Keeps what DoRaidMonsterEnd needs later: the id of the battle, and the boss's strength at the
// start, which is read there as the percentage that was left.
void BeginFight(DoRaidMonsterOutput& reply) {
    const Ref<WWWServer> server = WWWServer::instance();
    GuildManager::instance()->bRaidBattle = true;
    server->id_battle_object = reply.id_battle;
    server->raid_damaged_hp = reply.hp;
}

// Tells the player why the fight can't begin, for three reasons only. For any other reason it
// gives false and opens nothing.
bool ExplainRefusal(const DoRaidMonsterOutput& reply) {
    const int why = reply.ecode_detail;
    if (why != Why::RaidOver && why != Why::ComradeFights && why != Why::BossGone) return false;
    // A comrade's fight has a text of its own. The other two find theirs by the number of the
    // reason, which is joined to the key.
    const std::string key = why == Why::ComradeFights ? "STRKEY#ANOTHERUSERBATTLE" : Concat("STRKEY#SERVERERR", why);
    PopupManager::instance()->OpenNoticePopup(Localized(key), false);
    return true;
}

}  // namespace

void GuildRequests::ReqRaid(int id_wave, Reply<ReqRaidOutput> done, Refused refused) {
    const bool pageIsEmpty = id_wave < 1;  // Another wave only takes the place of the one that is shown.
    Post({"sc_raid.php", {.heardInBattle = true}}, {IdGuild(), IdUser(), {"id_wave", id_wave}}, done, refused,
         {.loading = pageIsEmpty});
}

void GuildRequests::ReqRaidMonster(int id_ai_user, int id_wave, Reply<ReqRaidMonsterOutput> done, Refused refused) {
    Post("sc_raid_monster.php", {IdUser(), {"id_ai_user", id_ai_user}, {"id_wave", id_wave}}, done, refused,
         {.loading = true});
}

void GuildRequests::ReqRaidMonsterBattleDetail(int id_wave, int id_wave_user,
                                               Reply<ReqRaidMonsterBattleDetailOutput> done, Refused refused) {
    Post("sc_raid_monster_battle_detail.php", {IdGuild(), {"id_wave", id_wave}, {"id_wave_user", id_wave_user}}, done,
         refused, {.unchecked = true, .loading = true});
}

void GuildRequests::DoRaidMonsterGetRwd(int id_wave, Reply<DoRaidMonsterGetRwdOutput> done, Refused refused) {
    Post({"do_raid_monster_get_reward.php", {.changesStocks = true}}, {IdGuild(), {"id_wave", id_wave}}, done, refused,
         {.loading = true});
}

void GuildRequests::DoRaidMonsterBattleCheck(int id_wave, Reply<DoRaidMonsterBattleCheckOutput> done, Refused refused) {
    Post({"do_raid_monster_battle_check.php", {.repeatable = true, .heardInBattle = true, .leavesGameAsItIs = true}},
         {IdUser(), {"id_wave", id_wave}}, done, refused,
         {.loading = true, .delay = Random::Range(kShortestCheck, kLongestCheck)});
}

void GuildRequests::DoRaidMonster(int id_wave, Reply<DoRaidMonsterOutput> done, Refused refused) {
    // BeginFight is the step before `done`, so the battle's id is stored when the caller goes on
    // to the fight.
    Post({"do_raid_monster.php", {.repeatable = true, .heardInBattle = true}},
         {IdGuild(), {"id_wave", id_wave}, CurrentFormation()}, done, refused,
         {.before = BeginFight, .onRefusal = ExplainRefusal, .loading = true});
}

// Reports a finished fight, and relies on what BeginFight stored when it began. Both sides are
// gathered in one pass each: statistics of the parts, their losses, and for the boss also the
// total strength from which the guild's progress is worked out.
void GuildRequests::DoRaidMonsterEnd(int id_wave, const List<Ref<PartsController>>& parts,
                                     const List<Ref<InterceptorController>>& itct, const ShipData& boss,
                                     const List<Ref<InterceptorController>>& bossItct, const List<int>& listSkill,
                                     Reply<DoRaidMonsterEndOutput> done, Refused refused) {
    std::string mine, theirs;
    List<NxRstPartsData> myLosses, bossLosses;
    for (const Ref<PartsController>& part : parts) {
        // Parts that are still being built took no part in the battle and appear in neither list.
        if (!part || part->dataParts->is_complete != 1) continue;
        Append(mine, Statistics(*part));
        // Legend parts are in the statistics but not among the losses. The percentage is rounded
        // down, so 12.9 is sent as 12.
        if (!part->IsLegend()) myLosses.push_back({part->dataParts->id_parts, std::floor(part->GetLostPercent())});
    }
    // The sum over all the boss's parts, legend parts included, of hit points and shields.
    Strength all;
    for (const PartsController& part : boss.AllParts()) {
        const std::optional<Strength> shield = ShieldOf(part);
        Append(theirs, Statistics(part));
        // The shield is rounded down here and in the next line alike, so an untouched shield
        // counts the same on both sides and shows no damage.
        all.most += static_cast<float>(part.GetHP()) + (shield ? std::floor(shield->most) : 0);
        all.left += static_cast<float>(part.hp) + (shield ? std::floor(shield->left) : 0);
        if (!part.IsLegend()) bossLosses.push_back(LossOfBoss(part, shield));
    }
    const Ref<WWWServer> server = WWWServer::instance();
    // The stored number is what was left: 80 at the start means that 20 percent had been taken
    // before.
    const int takenBefore = 100 - server->raid_damaged_hp;
    // Rounded up, so even a scratch counts as one percent. With 1000 points at most and 655 left,
    // 34.5 becomes 35; less the 20 from before, this battle is credited with 15. A boss without
    // any points would divide by zero and counts as 0.
    const int taken = all.most > 0 ? CeilToInt((1 - all.left / all.most) * 100) : 0;
    // In `battle_data` the player's records come first, then "@", then the boss's. The "@" is
    // there even when a side is empty, so the two can be told apart.
    Post({"do_raid_monster_end.php", {.heardInBattle = true}},
         {IdGuild(),
          {"id_wave", id_wave},
          {"id_battle", server->id_battle_object},
          {"my_broken_parts", ListText(myLosses)},
          {"raid_broken_parts", ListText(bossLosses)},
          {"tot_damaged", taken - takenBefore},
          {"my_broken_itct", ListText(LostCraft(itct, kMyKinds))},
          {"raid_broken_itct", ListText(LostCraft(bossItct, kBossKinds))},
          {"battle_data", mine + "@" + theirs},
          {"arr_used_skills", ListText(listSkill)}},
         done, refused, {.retry = {.byCaller = true}});
}
