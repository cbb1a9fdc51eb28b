// Guilds founded, joined and led, and their raids.
#include "server/rules/Guilds.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "server/Script.h"
#include "server/rules/Battles.h"
#include "server/rules/Craft.h"
#include "server/rules/Items.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Stocks.h"
#include "server/tables/Stages.h"

namespace {

enum Refused { NameTaken = 380, InGuild = 381, TooLow = 382, NoGuild = 383, NoTicket = 390, BossGone = 392 };
[[noreturn]] void Deny(Refused why) { throw Refusal{0, why, {}}; }

Guild& OwnGuild(Captain& captain) {
    if (captain.guild.id == 0) Deny(NoGuild);
    return captain.guild;
}
Guild& Led(Captain& captain) {
    if (OwnGuild(captain).position == 0) Deny(NoGuild);
    return captain.guild;
}

const Script doCheckInfo("do_check_info.php", [](Captain&, const JsonValue& asked) {
    if (asked["guild_name"].AsText().empty() || GuildNamed(asked["guild_name"].AsText())) Deny(NameTaken);
    return ReqRecommandGuildOutput{};
});

const Script doGuildCreation("do_guild_creation.php", [](Captain& captain, const JsonValue& asked) {
    const std::string name = asked["guild_name"].AsText();
    const bool edited = asked["is_modify"].AsInt() > 0;
    if (name.empty() || GuildNamed(name)) Deny(NameTaken);
    if (edited) {
        Led(captain).name = name;
        Report(captain, 6, captain.name);
    } else {
        if (captain.guild.id != 0) Deny(InGuild);
        PayUranium(captain, kGuildPrice);
        FoundGuild(captain, name);
    }
    captain.guild.remark = asked["guild_remark"].AsText();
    captain.guild.emblem = asked["guild_emblem"].AsInt();
    captain.guild.colour = asked["emblem_color"].AsInt();
    captain.guild.accepts = asked["accept_type"].AsInt();
    captain.guild.level = asked["condition_level"].AsInt();
    DoCreateGuildOutput reply;
    reply.my_guild_info = Tell(captain, captain.guild);
    reply.id_guild = captain.guild.id;
    return reply;
});

const Script doGuildDissolution("do_guild_dissolution.php", [](Captain& captain, const JsonValue&) {
    if (OwnGuild(captain).position != 1) Deny(NoGuild);
    captain.guild = {};
    return BaseOutput{};
});

// A few at random, or those whose name holds the words.
const Script scGuildList("sc_guild_list.php", [](Captain& captain, const JsonValue& asked) {
    constexpr size_t recommended = 10;
    const std::string words = asked["guild_name"].AsText();
    const bool search = asked["list_type"].AsInt() == 1;
    ReqFindGuildOutput reply;
    reply.arr_guild.MarkSent();
    for (const Guild& guild : OtherGuilds()) {
        if (search ? guild.name.find(words) == std::string::npos : guild.level > CentreLevel(captain)) continue;
        reply.arr_guild.push_back(Tell(captain, guild));
    }
    if (!search && reply.arr_guild.size() > recommended) reply.arr_guild.resize(recommended);
    return reply;
});

const Script doGuildJoin("do_guild_join.php", [](Captain& captain, const JsonValue& asked) {
    if (captain.guild.id != 0) Deny(InGuild);
    const Guild* guild = GuildById(captain, asked["id_guild"].AsInt());
    if (!guild) Deny(NoGuild);
    if (CentreLevel(captain) < guild->level) Deny(TooLow);
    JoinGuild(captain, *guild);
    DoJoinGuildOutput reply;
    reply.my_guild_info = Tell(captain, captain.guild);
    reply.accept_type = EGuildAcceptType::eAuto;
    return reply;
});

std::string DateOf(int64_t moment) {
    const Clock::Date date = Clock::Utc(moment);
    return Format("{0}-{1:D2}-{2:D2} {3:D2}:{4:D2}", date.year, date.month, date.day, date.hour, date.minute);
}

enum GuildPage { Members = 0, Applicants = 1, News = 2 };

ReqMyGuildInfoOutput Look(const Captain& captain, const Guild& guild, int page) {
    ReqMyGuildInfoOutput reply;
    reply.arr_guild = Tell(captain, guild);
    reply.arr_list.MarkSent();
    if (page == Members)
        for (const Comrade& comrade : guild.members)
            reply.arr_list.push_back(Tell(captain, comrade.id, comrade.position));
    if (page == Applicants)
        for (int user : guild.applicants) reply.arr_list.push_back(Tell(captain, user, 0));
    if (page == News)
        for (auto news = guild.news.rbegin(); news != guild.news.rend(); ++news) {
            auto told = Make<NxGuildUserInfo>();
            told->name = news->name;
            told->history_type = news->type;
            told->value = news->value;
            told->dt_history = DateOf(news->at);
            reply.arr_list.push_back(told);
        }
    return reply;
}

const Script scGuildMyList("sc_guild_my_list.php", [](Captain& captain, const JsonValue& asked) {
    constexpr size_t pageLength = 20;
    auto reply = Look(captain, OwnGuild(captain), asked["list_type"].AsInt());
    const size_t first = std::min(reply.arr_list.size(), static_cast<size_t>(std::max(0, asked["list_index"].AsInt())));
    reply.arr_list.erase(reply.arr_list.begin(), reply.arr_list.begin() + static_cast<std::ptrdiff_t>(first));
    if (asked["list_type"].AsInt() == News && reply.arr_list.size() > pageLength) reply.arr_list.resize(pageLength);
    return reply;
});
const Script scGuild("sc_guild.php", [](Captain& captain, const JsonValue& asked) {
    const Guild* guild = GuildById(captain, asked["id_guild"].AsInt());
    if (!guild) Deny(NoGuild);
    return Look(captain, *guild, Members);
});

const Script doGuildAccept("do_guild_accept.php", [](Captain& captain, const JsonValue& asked) {
    const int user = asked["request_id_user"].AsInt();
    if (!Led(captain).applicants.Remove(user)) Deny(NoGuild);
    if (asked["answer"].AsInt() > 0) {
        captain.guild.members.push_back({user, 0});
        Report(captain, 1, Tell(captain, user, 0)->name);
    }
    return DoAcceptGuildOutput{};
});

void Leave(Captain& captain, int user) {
    constexpr int expelled = 4;
    if (user == captain.id) {
        captain.guild = {};
        return;
    }
    Led(captain);
    std::erase_if(captain.guild.members, [user](const Comrade& comrade) { return comrade.id == user; });
    Report(captain, expelled, Tell(captain, user, 0)->name);
}

const Script doGuildOut("do_guild_out.php", [](Captain& captain, const JsonValue& asked) {
    OwnGuild(captain);
    const JsonValue users = JsonValue::Parse(asked["out_id_user"].AsText());
    for (int i = 0; i < users.Count(); ++i) Leave(captain, users[i].AsInt());
    return DoDeleteGuildUserOutput{};
});
const Script doWithdrowGuild("do_withdrow_guild.php", [](Captain& captain, const JsonValue&) {
    OwnGuild(captain);
    Leave(captain, captain.id);
    return DoWithdrwGuildOutput{};
});

// There is one master: whoever names another steps down.
const Script doGuildMandate("do_guild_mandate.php", [](Captain& captain, const JsonValue& asked) {
    constexpr int given = 5, taken = 7, master = 1;
    const JsonValue users = JsonValue::Parse(asked["mandate_id_user"].AsText());
    const int position = asked["id_guild_position"].AsInt();
    const bool gives = asked["mandate_type"].AsInt() == 0;
    if (OwnGuild(captain).position != master) Deny(NoGuild);
    for (int i = 0; i < users.Count(); ++i)
        for (Comrade& comrade : captain.guild.members) {
            if (comrade.id != users[i].AsInt()) continue;
            comrade.position = gives ? position : 0;
            Report(captain, gives ? given : taken, Tell(captain, comrade.id, 0)->name, std::to_string(position));
            if (gives && position == master) captain.guild.position = 0;
        }
    for (Comrade& comrade : captain.guild.members)
        if (comrade.id == captain.id) comrade.position = captain.guild.position;
    return DoMandateGuildMasterOutput{};
});

const Script doChangeGuildinfo("do_change_guildinfo.php", [](Captain& captain, const JsonValue& asked) {
    const auto what = static_cast<EGuildChangeType>(asked["change_type"].AsInt());
    const std::string text = asked["value2"].AsText();
    if (what == EGuildChangeType::eGuildName && (text.empty() || GuildNamed(text))) Deny(NameTaken);
    (what == EGuildChangeType::eGuildName ? Led(captain).name : Led(captain).remark) = text;
    Report(captain, 6, captain.name);
    return DoChangeGuildInfoOutput{};
});

const Script scRankGuild("sc_rank_guild.php", [](Captain& captain, const JsonValue& asked) {
    std::vector<Guild> all;
    for (const Guild& guild : OtherGuilds())
        if (guild.id != captain.guild.id) all.push_back(guild);
    if (captain.guild.id != 0) all.push_back(captain.guild);
    std::stable_sort(all.begin(), all.end(),
                     [](const Guild& one, const Guild& other) { return one.points > other.points; });
    ReqGuildRankingOutput reply;
    reply.arr_rank.MarkSent();
    const auto [first, end] = PageOf(asked["start_ranking"], asked["req_count"], static_cast<int>(all.size()));
    for (int i = first; i < end; ++i) reply.arr_rank.push_back(Tell(captain, all[static_cast<size_t>(i - 1)]));
    if (captain.guild.id != 0) reply.arr_guild = Tell(captain, captain.guild);
    return reply;
});

List<Shared<NxRaidRwd>> RewardsOf(const Wave& wave) {
    const int price = kStages[std::min(5 + wave.number, kStageCount) - 1].price;
    List<Shared<NxRaidRwd>> rewards;
    for (const auto& [item, number] :
         {std::pair(100'001, price / 5), {100'002, price / 5}, {100'003, 20 + 10 * wave.number}, {100, 3}})
        rewards.push_back(Make<NxRaidRwd>(NxRaidRwd{item, number}));
    return rewards;
}

bool RewardWaits(const Wave& wave) { return !wave.rewarded && BossLeft(wave) <= 0; }

Shared<NxRaidInfo> Look(const Captain& captain, const Wave& wave) {
    auto info = Make<NxRaidInfo>();
    info->id_wave = wave.number;
    info->npc_type = wave.number % 3 == 0 ? 0 : 1 + wave.number % 7;
    info->level = std::min(5 + wave.number, kStageCount);
    info->name = wave.number % 3 == 0 ? "STRKEY#XENOMORPHRED" : "STRKEY#SHIPBATTLE";
    info->id_ai_user = wave.number;
    info->hp = BossLeft(wave);
    info->raid_point = 100 * wave.number;
    info->buff.MarkSent();
    info->reward = RewardsOf(wave);
    info->ranks.MarkSent();
    std::map<int, int> damage;
    for (const RaidBattle& battle : wave.battles) damage[battle.user] += battle.percent;
    for (const auto& [user, percent] : damage) {
        const auto fighter = Tell(captain, user, 0);
        info->ranks.push_back(
            Make<NxRaidRank>(NxRaidRank{user, fighter->cc_level, fighter->name, percent, fighter->national_flag}));
    }
    std::sort(info->ranks.begin(), info->ranks.end(),
              [](const auto& one, const auto& other) { return one->damaged > other->damaged; });
    return info;
}

const Script scRaid("sc_raid.php", [](Captain& captain, const JsonValue& asked) {
    OwnGuild(captain);
    const int present = PresentWave(captain).number;
    const int wanted = asked["id_wave"].AsInt() < 1 ? present : asked["id_wave"].AsInt();
    ReqRaidOutput reply;
    reply.current_wave = present;
    reply.members = Make<NxRaidMembers>(NxRaidMembers{captain.guild.members.Count(), kMostComrades});
    for (const Wave& wave : captain.guild.waves) {
        const auto status = wave.number < present ? ERaidBattleType::eComplete : ERaidBattleType::eBattling;
        reply.arr_waves.push_back(Make<NxRaidWave>(NxRaidWave{wave.number, wave.number, status, RewardWaits(wave)}));
    }
    reply.arr_select_wave = Look(captain, WaveBy(captain, wanted));
    reply.arr_my_ticket = Make<NxRaidTicket>(NxRaidTicket{Tickets(captain), kMostTickets});
    return reply;
});

const Script scRaidMonster("sc_raid_monster.php", [](Captain& captain, const JsonValue& asked) {
    OwnGuild(captain);
    const Wave& wave = WaveBy(captain, asked["id_wave"].AsInt());
    ReqRaidMonsterOutput reply;
    reply.arr_parts = BossOf(wave);
    reply.arr_itct.MarkSent();
    reply.hp = BossLeft(wave);
    return reply;
});

const Script doRaidMonsterBattleCheck("do_raid_monster_battle_check.php", [](Captain& captain, const JsonValue& asked) {
    OwnGuild(captain);
    DoRaidMonsterBattleCheckOutput reply;
    reply.hp = BossLeft(WaveBy(captain, asked["id_wave"].AsInt()));
    return reply;
});

const Script doRaidMonster("do_raid_monster.php", [](Captain& captain, const JsonValue& asked) {
    OwnGuild(captain);
    const Wave& wave = WaveBy(captain, asked["id_wave"].AsInt());
    if (BossLeft(wave) <= 0) Deny(BossGone);
    if (Tickets(captain) <= 0) Deny(NoTicket);
    --captain.guild.tickets;
    captain.guild.battle = captain.NewId();
    DoRaidMonsterOutput reply;
    reply.arr_skills = SkillsOf(TellShip(captain));
    reply.arr_itct = OwnCraft(captain);
    reply.id_battle = captain.guild.battle;
    reply.hp = BossLeft(wave);
    return reply;
});

float Hit(const JsonValue& damage) { return static_cast<float>(std::clamp(damage.AsNumber(), 0.0, 1e9)); }

void Wounded(Wave& wave, int part, float hull, float shield) {
    for (Wound& wound : wave.wounds)
        if (wound.part == part) {
            wound.hull += hull;
            wound.shield += shield;
            return;
        }
    wave.wounds.push_back({part, hull, shield});
}

// The others don't leave the player alone with the boss.
void ComradesFollow(Captain& captain, Wave& wave) {
    constexpr int followers = 2;
    int left = followers;
    for (const Comrade& comrade : captain.guild.members) {
        if (comrade.id == captain.id || BossLeft(wave) <= 0 || left-- <= 0) continue;
        const int percent = Dice::Roll(2, 6);
        for (const auto& part : BossOf(wave))
            Wounded(wave, part->id_parts,
                    static_cast<float>(Numbers().GetGeneralParts(part->kind_parts, part->level)->hp * percent) / 100,
                    0);
        wave.battles.push_back({comrade.id, percent, ""});
    }
}

const Script doRaidMonsterEnd("do_raid_monster_end.php", [](Captain& captain, const JsonValue& asked) {
    constexpr int cleared = 8;
    Guild& guild = OwnGuild(captain);
    Wave& wave = WaveBy(captain, asked["id_wave"].AsInt());
    DoRaidMonsterEndOutput reply;
    if (guild.battle == 0 || asked["id_battle"].AsInt() != guild.battle) return reply;
    guild.battle = 0;
    const JsonValue mine = JsonValue::Parse(asked["my_broken_parts"].AsText());
    std::map<int, int> lost;
    for (int i = 0; i < mine.Count(); ++i) lost[mine[i]["id_parts"].AsInt()] = mine[i]["damaged"].AsInt();
    Wear(captain, lost);
    const JsonValue craft = JsonValue::Parse(asked["my_broken_itct"].AsText());
    for (int type = 1; type <= 3; ++type) {
        int& stock = CraftInHangar(captain, type);
        stock -= Lost(craft[type - 1], stock);
    }
    UseSkills(captain, asked);
    const JsonValue broken = JsonValue::Parse(asked["raid_broken_parts"].AsText());
    for (int i = 0; i < broken.Count(); ++i)
        Wounded(wave, broken[i]["id_parts"].AsInt(), Hit(broken[i]["damaged"]), Hit(broken[i]["sp_damaged"]));
    const int percent = std::clamp(asked["tot_damaged"].AsInt(), 0, 100);
    wave.battles.push_back({captain.id, percent, asked["battle_data"].AsText()});
    ComradesFollow(captain, wave);
    if (BossLeft(wave) <= 0) {
        guild.points += 100 * wave.number;
        Report(captain, cleared, captain.name, std::to_string(wave.number));
    }
    const auto now = Look(captain, wave);
    for (const auto& rank : now->ranks) {
        ++reply.rank;
        reply.total_damage = rank->damaged;
        if (rank->id_user == captain.id) break;
    }
    return reply;
});

const Script doRaidMonsterGetReward("do_raid_monster_get_reward.php", [](Captain& captain, const JsonValue& asked) {
    constexpr int resources = 100'000, medals = 5;
    OwnGuild(captain);
    Wave& wave = WaveBy(captain, asked["id_wave"].AsInt());
    if (!RewardWaits(wave)) Refuse(0, Why::Rewarded);
    wave.rewarded = true;
    DoRaidMonsterGetRwdOutput reply;
    reply.arr_reward = RewardsOf(wave);
    for (const auto& reward : reply.arr_reward) {
        if (reward->id_item == resources + medals) captain.medals += reward->num;
        else if (reward->id_item > resources) GiveIn(captain, reward->id_item - resources, reward->num);
        else AddItem(captain, reward->id_item, reward->num);
    }
    return reply;
});

const Script scRaidMonsterBattleDetail("sc_raid_monster_battle_detail.php", [](Captain& captain,
                                                                               const JsonValue& asked) {
    OwnGuild(captain);
    ReqRaidMonsterBattleDetailOutput reply;
    reply.battle_data.MarkSent();
    for (const RaidBattle& battle : WaveBy(captain, asked["id_wave"].AsInt()).battles)
        if (battle.user == asked["id_wave_user"].AsInt() && !battle.data.empty())
            reply.battle_data.push_back(
                Make<SubReqRaidMonsterBattleDetailOutput>(SubReqRaidMonsterBattleDetailOutput{battle.data}));
    return reply;
});

}  // namespace
