/*
 * Keeps a guild's raid going: what is stored of a boss is its wave's number, the wounds dealt so
 * far and whether it has fallen, and the rest is worked out from these at each call. PresentWave
 * opens the next wave once the last has fallen, and BossOf rebuilds the boss and lays the wounds
 * on it. The battles of the player and those of her comrades both end in StrikeBoss, which adds
 * the wounds, decides whether the boss falls and pays the guild's points. SettleRaid catches up
 * with the comrades' battles by the clock, so it has to run before ComradeFights is asked. Rewards
 * wait in fallen waves until they are taken or SendRaidRewards puts them in a mail.
 */
#include "server/rules/Raids.h"

#include "engine/basics/Format.h"
#include "engine/basics/Numbers.h"
#include "server/rules/Fleet.h"
#include "server/rules/Guilds.h"
#include "server/rules/Items.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Time.h"
#include "server/tables/Stages.h"
#include "shared/PartKinds.h"

namespace {

constexpr int kPointsPerWave = 100;
constexpr int64_t kComradeFightSeconds = 45, kSecondsBetweenComrades = 15 * 60, kSecondsUntilComradeFollows = 60;
// SettleRaid looks back at most 6 * 900 = 5400 seconds, which gives six strikes: those due 5400,
// 4500, 3600, 2700, 1800 and 900 seconds ago.
constexpr int kMostFightsWhileAway = 6;

// Wave 1 has a boss of level 7. The cap keeps the level within the stages, while the buffs go on
// growing with the wave's number.
int BossLevel(const Wave& wave) { return std::min(6 + wave.number, kStageCount); }
bool IsBeast(const Wave& wave) { return wave.number % 3 == 0; }
int HullBuff(const Wave& wave) { return 30 + 10 * wave.number; }
int ShieldBuff(const Wave& wave) { return 10 + 10 * wave.number; }

// Every boss resists one kind of damage, every fifth all four.
List<Shared<NxRaidBuff>> BuffsOfBoss(const Wave& wave) {
    List<Shared<NxRaidBuff>> buffs;
    const auto add = [&](int type, int percent) { buffs.push_back(Make<NxRaidBuff>(NxRaidBuff{type, percent})); };
    add(NxRaidBuff::kHull, HullBuff(wave));
    if (!IsBeast(wave)) add(NxRaidBuff::kShield, ShieldBuff(wave));
    add(NxRaidBuff::kDamage, 5 * wave.number);
    // Wave 6 resists kind (6 - 1) % 4 = 1 by 10 + 2 * 6 = 22 percent, wave 5 resists the four
    // kinds by 20. The cap of 50 is reached at wave 20. This needs the four types of resistance to
    // be numbered in a row from kResistsPhysical on.
    for (int kind = 0; kind < 4; ++kind)
        if (wave.number % 5 == 0 || (wave.number - 1) % 4 == kind)
            add(NxRaidBuff::kResistsPhysical + kind, std::min(10 + 2 * wave.number, 50));
    return buffs;
}

// What a part has when it is whole, rounded as the game does.
Wound WholeOf(const Wave& wave, const Parts& part) {
    // In wave 1 a hull of 1000 gains 40 percent and has 1400, a shield of 52 gains 20 percent,
    // 10.4, of which 10 count, and has 62. A shield below zero in the table counts as none. Wounds
    // are measured against these values, so they must not be mixed with the bare ones of the
    // table.
    const auto row = Numbers().GetGeneralParts(part.kind_parts, part.level);
    const auto hull = static_cast<float>(row->hp), shield = static_cast<float>(std::max(row->shield_point, 0));
    return {part.id_parts, hull + Round(static_cast<float>(HullBuff(wave)) * 0.01f * hull),
            shield + std::floor(static_cast<float>(ShieldBuff(wave)) * 0.01f * shield)};
}

// A ship is dead without its command centre, a beast when nothing but shells is left of it.
bool CanStillFight(const Wave& wave) {
    // One vital part with hull left is enough. BossOf caps the damage at the whole hull, so a
    // destroyed part reaches that value and fails the comparison.
    return std::ranges::any_of(BossOf(wave), [&](const Shared<Parts>& part) {
        const bool vital =
            IsBeast(wave) ? !kMonsterDecorations.Has(part->kind_parts) : part->kind_parts == Comandcenter;
        return vital && static_cast<float>(part->damaged) < WholeOf(wave, *part).hull;
    });
}

// The stronger she is beside the boss, the more she takes of each of its parts.
void ComradeStrikes(Captain& captain) {
    // The player is left out, as she fights her own battles. SettleRaid makes sure that there is
    // somebody else to pick, and Rivals::Find has to know whoever is picked.
    std::vector<int> others;
    for (const Comrade& comrade : captain.guild.members)
        if (comrade.id != captain.id) others.push_back(comrade.id);
    const int user = Dice::Pick(others);
    const Wave& wave = PresentWave(captain);
    // A comrade of level 12 who rolls 7 against a boss of level 10 takes 7 + 12 - 10 = 9 percent.
    // The limits let a weak comrade still do 2 percent and keep a strong one from more than 20.
    const int percent = std::clamp(Dice::Roll(5, 10) + Rivals::Find(user)->level - BossLevel(wave), 2, 20);
    const float share = static_cast<float>(percent) / 100;
    List<Wound> wounds;
    for (const auto& part : BossOf(wave)) {
        const Wound whole = WholeOf(wave, *part);
        wounds.push_back({part->id_parts, whole.hull * share, whole.shield * share});
    }
    // The data stays empty, because DataOf makes it up from the percentage when somebody asks for
    // it.
    StrikeBoss(captain, user, wounds, "");
}

// A ship's side of a made-up battle: its weapons share what it dealt, and all its parts what it took.
std::string MadeUpSide(const List<Shared<Parts>>& ship, int dealt, int taken) {
    std::string side;
    const auto rowOf = [](const Shared<Parts>& part) {
        return Numbers().GetGeneralParts(part->kind_parts, part->level);
    };
    // The division by this count below is reached for armed parts alone, so a ship without guns
    // never divides by zero.
    const auto guns = std::ranges::count_if(ship, [&](const auto& part) { return rowOf(part)->missile_kind != 0; });
    for (const auto& part : ship) {
        const auto row = rowOf(part);
        // From 50 to 149, taken from the part's id and not from a roll, so that a part has the
        // same luck whenever the battle is told. Part 3 has 50 + 111 % 100 = 61.
        const int luck = 50 + part->id_parts * 37 % 100;  // percent
        const int64_t damage = row->missile_kind != 0 ? dealt / guns * luck / 100 : 0;
        // Parts are divided by "#" and their fields by "=": id, kind, level, damage dealt, hull
        // lost, shield, and a last one that is zero except for DEF_nightingale. The hull lost
        // never exceeds what the table gives the part.
        side += Concat(side.empty() ? "" : "#", part->id_parts, "=", part->kind_parts, "=", part->level, "=", damage,
                       "=", std::min(taken / ship.Count() * luck / 100, row->hp), "=", std::max(row->shield_point, 0),
                       "=", part->kind_parts == DEF_nightingale ? taken / 10 : 0);
    }
    return side;
}

// All bosses leave the same item, so it finds room in one mail.
void AddRewards(const Captain& captain, Mail& mail, const Wave& wave) {
    // The order is that of the item ids above kResourceItemBase: the first goes to food, the third
    // to cores. An id more than four above the base would reach past the end of the list.
    constexpr int64_t Mail::*stocks[] = {&Mail::food_num, &Mail::iron_num, &Mail::core_num, &Mail::uranium_num};
    const auto boss = TellBoss(captain, wave);
    for (const auto& reward : boss->reward) {
        if (reward->id_item > kResourceItemBase) {
            // Added and not set, since several waves may pay into the same mail.
            mail.*stocks[reward->id_item - kResourceItemBase - 1] += reward->num;
            continue;
        }
        mail.id_item = reward->id_item;
        mail.item_num += reward->num;
    }
}

}  // namespace

// The next wave is opened when somebody asks for it, not when the boss falls. Numbers count from 1
// without gaps, so wave n stands at index n - 1, and WaveBy relies on that.
Wave& PresentWave(Captain& captain) {
    List<Wave>& waves = captain.guild.waves;
    if (waves.empty() || waves.back().fallen) waves.push_back({.number = waves.Count() + 1});
    return waves.back();
}

Wave& WaveBy(Captain& captain, int number) {
    // Opens the wave after a fallen boss first, or the first wave of a new guild. Otherwise its
    // number would be refused as too high.
    PresentWave(captain);
    if (number < 1 || number > captain.guild.waves.Count()) Refuse(0, Why::RaidOver);
    return captain.guild.waves[number - 1];
}

bool RewardWaits(const Captain& captain, const Wave& wave) {
    // One battle of hers is enough, however little it did, and more of them don't raise the
    // reward.
    return wave.fallen && !wave.rewarded && std::ranges::count(wave.battles, captain.id, &RaidBattle::user) > 0;
}

int Tickets(Captain& captain) {
    // The first call of a day fills them up. The number is set and not added to, so unused tickets
    // lapse, and the bought ones count again each day: with two bought she starts at 3 + 2 = 5.
    if (captain.guild.ticketDay != Today(captain)) {
        captain.guild.ticketDay = Today(captain);
        captain.guild.tickets = kMostTickets + captain.guild.boughtTickets;
    }
    return captain.guild.tickets;
}

// Each is paid by the size of her own ship: her comrades may fight bosses that are far above her.
Shared<NxRaidInfo> TellBoss(const Captain& captain, const Wave& wave) {
    auto info = Make<NxRaidInfo>();
    info->id_wave = info->id_ai_user = wave.number;
    // Ships get 2, 3, 5 or 6. The values 1 and 4 would need a wave that divides by three, and
    // those are beasts.
    info->npc_type = IsBeast(wave) ? 0 : 1 + wave.number % 6;
    info->level = BossLevel(wave);
    info->name = IsBeast(wave) ? "STRKEY#GUILDRAID#QUEEN" : "STRKEY#GUILDRAID#DREADNOUGHT";
    info->hp = BossLeft(wave);
    info->raid_point = kPointsPerWave * wave.number;
    info->buff = BuffsOfBoss(wave);
    const Stage& stage = kStages[std::clamp(CentreLevel(captain), 1, kStageCount) - 1];
    // A stage with a price of 1000 and 40 cores pays 200 of each of the first two, 20 cores, since
    // 40 / 4 is below the least amount, and three of item 100.
    for (const auto& [item, number] : {std::pair(100'001, stage.price / 5),
                                       {100'002, stage.price / 5},
                                       {100'003, std::max(20, stage.core / 4)},
                                       {100, 3}})
        info->reward.push_back(Make<NxRaidRwd>(NxRaidRwd{item, number}));
    return info;
}

List<Shared<Parts>> BossOf(const Wave& wave) {
    auto boss = IsBeast(wave) ? fleet::Queen(BossLevel(wave)) : fleet::Dreadnought(BossLevel(wave), wave.number);
    for (const auto& part : boss)
        if (const auto wound = std::ranges::find(wave.wounds, part->id_parts, &Wound::part);
            wound != wave.wounds.end()) {
            // StrikeBoss adds up wounds without a limit. They are cut to what the part has here,
            // or blows on a wrecked part would count towards the boss's loss as a whole.
            const Wound whole = WholeOf(wave, *part);
            part->damaged = ToInt(std::min(wound->hull, whole.hull));
            part->sp_damaged = ToInt(std::min(wound->shield, whole.shield));
        }
    return boss;
}

// It launches them anew for every battle, as long as its hangar stands.
List<Shared<ItctYou>> CraftOfBoss(const Wave& wave) {
    constexpr int kBeastCraft = 4;
    List<Shared<ItctYou>> craft;
    craft.MarkSent();
    // A boss of level 10 has craft of level 2 and four of each kind, or eight from a beast's
    // hangar.
    const int level = std::clamp(BossLevel(wave) / 4, 1, 5), number = 2 + BossLevel(wave) / 4;
    for (const auto& part : BossOf(wave)) {
        if (static_cast<float>(part->damaged) >= WholeOf(wave, *part).hull) continue;
        if (part->kind_parts == MON_IC_hangar) craft.push_back(Make<ItctYou>(ItctYou{kBeastCraft, 2 * number, level}));
        if (part->kind_parts == IC_hangar)
            for (const int kind : {1, 2}) craft.push_back(Make<ItctYou>(ItctYou{kind, number, level}));
    }
    return craft;
}

int BossLeft(const Wave& wave) {
    // Comes first, because a boss can fall with parts left: a ship without its command centre
    // still has hull elsewhere.
    if (wave.fallen) return 0;
    double all = 0, lost = 0;
    for (const auto& part : BossOf(wave)) {
        const Wound whole = WholeOf(wave, *part);
        all += whole.hull + whole.shield;
        lost += part->damaged + part->sp_damaged;
    }
    // Losses are rounded up, so one point of 1000 already shows as 99. With 999 lost it would come
    // to 0, but a boss that still fights keeps at least 1.
    return std::max(1, 100 - static_cast<int>(std::ceil(lost / all * 100)));
}

void StrikeBoss(Captain& captain, int user, const List<Wound>& wounds, const std::string& data) {
    Wave& wave = PresentWave(captain);
    // Has to be read before the wounds are added, as the battle is credited with the difference.
    const int before = BossLeft(wave);
    for (const Wound& wound : wounds) {
        auto old = std::ranges::find(wave.wounds, wound.part, &Wound::part);
        if (old == wave.wounds.end()) old = wave.wounds.insert(old, {wound.part});
        old->hull += wound.hull;
        old->shield += wound.shield;
    }
    // Set before BossLeft is asked again. A fallen boss has 0 left, so the last blow is credited
    // with everything that remained: from 12 percent it counts as 12.
    wave.fallen = !CanStillFight(wave);
    wave.battles.push_back({user, before - BossLeft(wave), data});
    if (!wave.fallen) return;
    // Paid once for a wave, since after the fall PresentWave hands out the next one and no strike
    // reaches this wave again.
    captain.guild.points += kPointsPerWave * wave.number;
    Report(captain, EGuildHistory::WaveCleared, user, Concat(wave.number));
}

std::string DataOf(const Wave& wave, const RaidBattle& battle) {
    const Rival* comrade = Rivals::Find(battle.user);
    // Whoever isn't among the rivals has fought a real battle, and its record was stored.
    if (!comrade) return battle.data;
    const List<Shared<Parts>> ship = fleet::Cruiser(comrade->level, comrade->id), boss = BossOf(wave);
    float bossHull = 0;
    for (const auto& part : boss) bossHull += WholeOf(wave, *part).hull;
    // Her ship is told as if it had taken as much as all its hit points together. Luck then
    // spreads that unevenly over the parts.
    int taken = 0;
    for (const auto& part : ship) taken += Numbers().GetGeneralParts(part->kind_parts, part->level)->hp;
    const int dealt = ToInt(bossHull * static_cast<float>(battle.percent) / 100);
    // Her side comes first and the boss after the "@". What one side dealt is what the other took,
    // so the two numbers change places.
    return MadeUpSide(ship, dealt, taken) + "@" + MadeUpSide(boss, taken, dealt);
}

void SettleRaid(Captain& captain) {
    Guild& guild = captain.guild;
    // Without comrades the clock is pushed on, so that the first who joins doesn't make up for
    // battles long past.
    if (guild.members.Count() < 2) return LetComradesWait(captain);
    guild.nextFight = std::max(guild.nextFight, captain.now - kMostFightsWhileAway * kSecondsBetweenComrades);
    // A strike counts when its 45 seconds are over. Until then nextFight stays in the past and
    // ComradeFights says that somebody is fighting.
    for (; guild.nextFight + kComradeFightSeconds <= captain.now; guild.nextFight += kSecondsBetweenComrades)
        ComradeStrikes(captain);
}

bool ComradeFights(const Captain& captain) { return captain.now >= captain.guild.nextFight; }

void LetComradesWait(Captain& captain) { captain.guild.nextFight = captain.now + kSecondsBetweenComrades; }

void LetComradesFollow(Captain& captain) { captain.guild.nextFight = captain.now + kSecondsUntilComradeFollows; }

void SendRaidRewards(Captain& captain) {
    List<Wave>& waves = captain.guild.waves;
    const auto waits = [&captain](const Wave& wave) { return RewardWaits(captain, wave); };
    // Checked first, or a mail with nothing in it would go out.
    if (std::ranges::none_of(waves, waits)) return;
    Mail& mail = SendMail(captain, "STRKEY#GUILDRAID#GATE", "STRKEY#SERVERERR390");
    for (Wave& wave : waves) {
        if (!waits(wave)) continue;
        AddRewards(captain, mail, wave);
        wave.rewarded = true;  // She may come back.
    }
}

void BeginRaidsAnew(Captain& captain) {
    // The rewards must go out before the waves that hold them are replaced.
    SendRaidRewards(captain);
    const auto beginAnew = [](Guild& guild) {
        const auto invented = std::ranges::find(OtherGuilds(), guild.id, &Guild::id);
        // An invented guild goes back to the waves and points it was invented with, any other
        // begins with none. Guilds that she has left are treated likewise.
        const Guild fresh = invented == OtherGuilds().end() ? Guild{} : *invented;
        guild.waves = fresh.waves;
        guild.points = fresh.points;
    };
    beginAnew(captain.guild);
    std::ranges::for_each(captain.leftGuilds, beginAnew);
}

void InventRaids(Guild& guild, int cleared) {
    for (int number = 1; number <= cleared; ++number) {
        Wave wave{.number = number, .fallen = true, .rewarded = true};
        // The five shares add up to 100, as what the first gains with the number the third loses.
        // They stay above zero up to wave 20. The first place moves on by one member a wave, and a
        // guild of fewer than five has somebody fight twice. It needs at least one member.
        for (int place = number; const int percent : {34 + number, 27, 21 - number, 11, 7})
            wave.battles.push_back({guild.members[place++ % guild.members.Count()].id, percent, ""});
        guild.waves.push_back(wave);
        guild.points += kPointsPerWave * number;
    }
}
