// The raids of the player's guild.
#include "server/Script.h"
#include "server/rules/Battles.h"
#include "server/rules/Craft.h"
#include "server/rules/Guilds.h"
#include "server/rules/Items.h"
#include "server/rules/Raids.h"
#include "server/rules/Ship.h"
#include "server/rules/Stocks.h"
#include "shared/CraftFields.h"

namespace {

Wave& AskedWave(Captain& captain, const Asked& asked) {
    // The result isn't used: the call stands for what OwnGuild itself demands of the player,
    // before any wave is looked up.
    OwnGuild(captain);
    return WaveBy(captain, asked["id_wave"].AsInt());
}

// Those who have fought the boss, the best first.
List<Shared<NxRaidRank>> FightersOf(const Captain& captain, const Wave& wave) {
    std::map<int, int> damage;
    // A new key starts at 0, so somebody who took 20 percent and then 15 appears once, with 35.
    for (const RaidBattle& battle : wave.battles) damage[battle.user] += battle.percent;
    List<Shared<NxRaidRank>> ranks;
    ranks.MarkSent();
    for (const auto& [user, percent] : damage) {
        // A battle keeps only the id of the fighter, so her name, level and flag are looked up for
        // the reply.
        const auto fighter = Tell(captain, Comrade{user});
        ranks.push_back(
            Make<NxRaidRank>(NxRaidRank{user, fighter->cc_level, fighter->name, percent, fighter->national_flag}));
    }
    // The map hands the fighters over by rising id and the sort is stable, so of two with equal
    // damage the one with the lower id stands first.
    std::ranges::stable_sort(ranks, std::greater(), &NxRaidRank::damaged);
    return ranks;
}

const Script scRaid("sc_raid.php", [](Captain& captain, const Asked& asked) {
    const Guild& guild = OwnGuild(captain);
    ReqRaidOutput reply;
    reply.current_wave = PresentWave(captain).number;
    reply.members = Make<NxRaidMembers>(NxRaidMembers{guild.members.Count(), kMostComrades});
    for (const Wave& wave : guild.waves) {
        // The game knows a wave as either fought or complete; whether its reward still waits is
        // told beside it.
        const auto status = wave.fallen ? ERaidBattleType::eComplete : ERaidBattleType::eBattling;
        reply.arr_waves.push_back(
            Make<NxRaidWave>(NxRaidWave{wave.number, wave.number, status, RewardWaits(captain, wave)}));
    }
    // The page may still show a wave of last season.
    const int number = asked["id_wave"].AsInt();
    // Waves count from 1, and a number outside the list falls back to the present wave instead of
    // being refused. With 3 waves, 2 shows the second, while 0 and 4 show the present one.
    const Wave& wave = number < 1 || number > guild.waves.Count() ? PresentWave(captain) : WaveBy(captain, number);
    reply.arr_select_wave = TellBoss(captain, wave);
    // Added to the boss afterwards, because this assignment needs the object that TellBoss
    // returned.
    reply.arr_select_wave->ranks = FightersOf(captain, wave);
    reply.arr_my_ticket = Make<NxRaidTicket>(NxRaidTicket{Tickets(captain), kMostTickets});
    return reply;
});

const Script scRaidMonster("sc_raid_monster.php", [](Captain& captain, const Asked& asked) {
    const Wave& wave = AskedWave(captain, asked);
    ReqRaidMonsterOutput reply;
    reply.arr_parts = BossOf(wave);
    reply.arr_itct = CraftOfBoss(wave);
    // Only a hint for the screen: a comrade may begin meanwhile, so do_raid_monster tests it
    // again.
    reply.is_battle = ComradeFights(captain);
    reply.hp = BossLeft(wave);
    return reply;
});

const Script doRaidMonsterBattleCheck("do_raid_monster_battle_check.php", [](Captain& captain, const Asked& asked) {
    DoRaidMonsterBattleCheckOutput reply;
    // A short answer for refreshing the screen: just what is left of the boss and whether a
    // comrade is at it, without its parts and craft.
    reply.hp = BossLeft(AskedWave(captain, asked));
    reply.is_battle = ComradeFights(captain);
    return reply;
});

const AttackScript doRaidMonster("do_raid_monster.php", [](Captain& captain, const Asked& asked) {
    const Wave& wave = AskedWave(captain, asked);
    // All three refusals come before the ticket is taken, so a refused attack costs nothing.
    if (wave.fallen) Refuse(0, Why::BossGone);
    if (ComradeFights(captain)) Refuse(0, Why::ComradeFights);
    if (Tickets(captain) <= 0) Refuse(0, Why::NoTicket);
    --captain.guild.tickets;
    // Bought tickets are part of the total and are used last. Of 5 tickets with 3 bought, 4 and 3
    // remain after an attack; of 3 with 3 bought, 2 and 2. Without this line more would count as
    // bought than there are.
    captain.guild.boughtTickets = std::min(captain.guild.boughtTickets, captain.guild.tickets);
    // This id ties the result to the attack: do_raid_monster_end counts a result only if it brings
    // the same one. A new attack replaces an id that was never settled.
    captain.guild.battle = captain.NewId();
    // The counterpart is LetComradesFollow, called when the result comes in.
    LetComradesWait(captain);
    DoRaidMonsterOutput reply;
    reply.arr_skills = SkillsOf(TellShip(captain));
    reply.arr_itct = OwnCraft(captain);
    reply.id_battle = captain.guild.battle;
    reply.hp = BossLeft(wave);
    return reply;
});

void SettleOwnLosses(Captain& captain, const Asked& asked) {
    const JsonValue parts = JsonValue::Parse(asked["my_broken_parts"].AsText());
    std::map<int, int> lost;
    // Losses are gathered by part before Wear sees them. A part listed twice keeps its last value;
    // the two aren't added.
    for (int i = 0; i < parts.Count(); ++i) lost[parts[i]["id_parts"].AsInt()] = parts[i]["damaged"].AsInt();
    Wear(captain, lost);
    const JsonValue craft = JsonValue::Parse(asked["my_broken_itct"].AsText());
    for (const int type : kBuiltCraft) {
        // A reference into the hangar, so the subtraction changes the stock itself. Types count
        // from 1 and the reported list from 0: losses of type 1 stand at craft[0].
        int& stock = CraftInHangar(captain, type);
        stock -= Lost(craft[type - 1], stock);
    }
    UseSkills(captain, asked);
}

List<Wound> WoundsIn(const Asked& asked) {
    const auto hit = [](const JsonValue& damage) {
        // The numbers come from the game. A negative one would otherwise heal the boss, so -5
        // becomes 0, and anything above 1e9 is cut to that.
        return static_cast<float>(std::clamp(damage.AsNumber(), 0.0, 1e9));
    };
    const JsonValue parts = JsonValue::Parse(asked["raid_broken_parts"].AsText());
    List<Wound> wounds;
    // Unlike her own losses, a part listed twice makes two wounds here.
    for (int i = 0; i < parts.Count(); ++i)
        wounds.push_back({parts[i]["id_parts"].AsInt(), hit(parts[i]["damaged"]), hit(parts[i]["sp_damaged"])});
    return wounds;
}

// A result that comes again changes nothing. A plain member who fells a boss is made a sub-master.
const Script doRaidMonsterEnd("do_raid_monster_end.php", [](Captain& captain, const Asked& asked) {
    Guild& guild = OwnGuild(captain);
    // 0 means that no battle is open, so it is excluded first: a result with id 0 would otherwise
    // match.
    const bool counts = guild.battle != 0 && asked["id_battle"].AsInt() == guild.battle;
    if (counts) {
        // Cleared at once, so the same result sent again fails the test above and costs her
        // nothing more.
        guild.battle = 0;
        captain.attack = {};
        // Settled before the wave is looked up, so that her losses stand even when the season has
        // ended or the boss is already gone.
        SettleOwnLosses(captain, asked);
    }
    DoRaidMonsterEndOutput reply;
    // Must precede AskedWave, as there is no such wave any more. Rank and damage keep their
    // defaults.
    if (asked["id_wave"].AsInt() > guild.waves.Count()) return reply;  // The season has ended while she fought.
    const Wave& wave = AskedWave(captain, asked);
    if (counts) {
        // A boss that a comrade felled in the meantime isn't struck again.
        if (!wave.fallen) StrikeBoss(captain, captain.id, WoundsIn(asked), asked["battle_data"].AsText());
        LetComradesFollow(captain);
        // wave is a reference, so fallen is read afresh here, after the strike and after the
        // comrades have followed.
        if (wave.fallen && guild.position == EGuildPosition::eGuildNomal) {
            SetPosition(captain, captain.id, EGuildPosition::eGuildSubMaster);
            Report(captain, EGuildHistory::Appointed, captain.id, "2");
        }
    }
    // Read from the battles on record, whether this result counted or not, so a repeated request
    // still gets her rank and damage. If she has no battle there, both keep their defaults.
    const auto fighters = FightersOf(captain, wave);
    for (int i = 0; i < fighters.Count(); ++i)
        if (fighters[i]->id_user == captain.id) {
            reply.rank = i + 1;
            reply.total_damage = fighters[i]->damaged;
        }
    return reply;
});

const Script doRaidMonsterGetReward("do_raid_monster_get_reward.php", [](Captain& captain, const Asked& asked) {
    Wave& wave = AskedWave(captain, asked);
    if (!RewardWaits(captain, wave)) Refuse(0, Why::Rewarded);
    // wave refers to the stored one, so the mark lasts. It is set before anything is handed out.
    wave.rewarded = true;
    DoRaidMonsterGetRwdOutput reply;
    // TellBoss also describes the reward on the raid screen, so she is given what she was shown.
    reply.arr_reward = TellBoss(captain, wave)->reward;
    // There is always room for some of it, so a full store doesn't hold back the rest.
    for (const auto& reward : reply.arr_reward) {
        // Ids above kResourceItemBase are resources, and the difference says which:
        // kResourceItemBase + 1 with num 500 becomes AmountIn(1, 500). The base itself and
        // anything below it is an ordinary item.
        if (reward->id_item > kResourceItemBase)
            StoreOrSend(captain, AmountIn(reward->id_item - kResourceItemBase, reward->num), "STRKEY#WANTED#REWARD");
        else AddItem(captain, reward->id_item, reward->num);
    }
    return reply;
});

const Script scRaidDetail("sc_raid_monster_battle_detail.php", [](Captain& captain, const Asked& asked) {
    const Wave& wave = AskedWave(captain, asked);
    ReqRaidMonsterBattleDetailOutput reply;
    reply.battle_data.MarkSent();
    // One entry for each battle this member fought against the boss, in the order they are kept.
    // Someone who never fought gets an empty list.
    for (const RaidBattle& battle : wave.battles)
        if (battle.user == asked["id_wave_user"].AsInt())
            reply.battle_data.push_back(
                Make<SubReqRaidMonsterBattleDetailOutput>(SubReqRaidMonsterBattleDetailOutput{DataOf(wave, battle)}));
    return reply;
});

}  // namespace
