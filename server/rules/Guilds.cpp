/*
 * Runs the player's guild among two dozen invented ones that fill the lists and the ranking.
 * Captain::guild is a copy of her own: joining copies a guild into it, leaving puts it among
 * leftGuilds, and the invented originals stay as they were built. AllGuilds joins these three
 * sources, and lookups, ranks and new ids go through it. SettleGuild catches up with the captain's
 * clock: it answers an application, lets applicants come and settles the raid, so none of this
 * shows before it has run.
 */
#include "server/rules/Guilds.h"

#include <ctime>

#include "engine/basics/Format.h"
#include "server/Accounts.h"
#include "server/rules/Raids.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"

namespace {

// An invented guild's id is this plus its place in the list below, 7001 to 7024, so reordering the
// list changes which guild an id means.
constexpr int kFirstGuild = 7001, kLowestGuildLevel = 5;
constexpr int64_t kSecondsToAnswerApplication = 30, kSecondsBetweenApplicants = 20;
constexpr int kMostApplicants = 3;

// Name and message. Their authors are players, and some write like it.
const std::pair<const char*, const char*> kInventedGuilds[] = {
    {"Night Shift", "We raid while you sleep. Three tickets a day, no excuses."},
    {"Soup and Steel", "Everybody who shares the last burger is welcome."},
    {"Orbital Bakery", "Fresh hulls every morning. Wir sprechen auch Deutsch."},
    {"Third Moon", "三つ目の月で待っています。初心者歓迎！"},
    {"Loose Screws", "If it rattles, it still flies. All builds welcome."},
    {"Quiet Thunder", ""},
    {"Last Call", "Away for a week without a word? Then your seat goes to the next one."},
    {"Red Kettle", "Чайник кипит, босс горит. Заходите!"},
    {"Paper Comets", "Light ships, heavy guns."},
    {"Northern Dock", "Leave the last hit to whoever needs it. Be kind in chat."},
    {"Slow Light", "Noooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooooo hurry."},
    {"Borrowed Time", "Parents and night workers. Play when you can."},
    {"Copper Choir", "Chantez avec nous ! On attaque à 20 h."},
    {"Seven Anchors", "ยินดีต้อนรับทุกคน มาตีบอสด้วยกัน"},
    {"Late Again", "Sorry, what wave are we on?"},
    {"Iron Picnic", "Bring your own iron."},
    {"Wrong Turn", "<size=90><color=red>JOIN US</color></size>\n\n\n\n\n\n\n\nor don't"},
    {"Old Harbour", "Veterans who like to explain things."},
    {"Salt and Stars", "Todos são bem-vindos."},
    {"Open Airlock", "The door is always open. That is the problem."},
    {"Good Neighbours", "We lend you a cup of uranium."},
    {"Spare Parts", "매일 레이드 합니다. 누구나 환영!"},
    {"Blue Hour", "Quiet people, loud cannons."},
    {"Long Way Home", "New captains start here."}};

Guild InventGuild(int place) {
    constexpr int kCount = std::size(kInventedGuilds), kSubMasters = 2, kEmblems = 24, kColours = 9;
    Guild guild;
    guild.id = kFirstGuild + place;
    std::tie(guild.name, guild.remark) = kInventedGuilds[place];
    // 7 and 24 share no factor, so the 24 guilds get 24 different emblems: place 5 gives 35 % 24 =
    // 11, emblem 12.
    guild.emblem = 1 + place * 7 % kEmblems;
    guild.colour = 1 + place * 4 % kColours;
    guild.accepts = place % 3 == 2 ? EGuildAcceptType::eJudge : EGuildAcceptType::eAuto;
    guild.level = std::max(kLowestGuildLevel, 14 - place / 2);
    const std::vector<Rival>& rivals = Rivals::InSeason(0);  // They stay together, however they do.
    // Eight to twelve members, so each of the posts below is filled.
    for (int member = 0; member < 12 - place % 5; ++member) {
        const EGuildPosition position = member == 0             ? EGuildPosition::eGuildMaster
                                        : member <= kSubMasters ? EGuildPosition::eGuildSubMaster
                                        : member == 3           ? EGuildPosition::eGuildEpic
                                                                : EGuildPosition::eGuildNomal;
        // Members of one guild stand 24 rivals apart: place 2 takes those at 2, 26, 50 and so on.
        // No rival serves in two guilds unless the remainder wraps round.
        guild.members.push_back({rivals[static_cast<size_t>(place + member * kCount) % rivals.size()].id, position});
    }
    // Those that take the youngest captains are still at the first boss, the only one that such a ship can scratch.
    InventRaids(guild, guild.level - kLowestGuildLevel);
    guild.points += 3 * (kCount - place);  // No two share a rank.
    return guild;
}

// Tickets are the player's, wherever she is.
void ChangeGuild(Captain& captain, Guild guild) {
    // Must come before the move below, which overwrites the old guild. A change of guild thus
    // neither refills tickets nor loses them.
    guild.tickets = captain.guild.tickets;
    guild.boughtTickets = captain.guild.boughtTickets;
    guild.ticketDay = captain.guild.ticketDay;
    // The wait for applicants starts at the change, not at whatever moment the copied guild
    // brought along.
    guild.lastApplicant = captain.now;
    captain.guild = std::move(guild);
    LetComradesWait(captain);
}

// What has happened in an invented guild before the player came: a piece of news a day.
void InventNews(Captain& captain) {
    constexpr int64_t kApart = 86'400 + 4'321;
    Guild& guild = captain.guild;
    for (const Comrade& comrade : guild.members) {
        const bool founder = comrade.position == EGuildPosition::eGuildMaster;
        Report(captain, founder ? EGuildHistory::Founded : EGuildHistory::Joined, comrade.id);
        if (comrade.position == EGuildPosition::eGuildSubMaster)
            Report(captain, EGuildHistory::Appointed, comrade.id, "2");
    }
    for (const Wave& wave : guild.waves)
        if (wave.fallen) Report(captain, EGuildHistory::WaveCleared, wave.battles.back().user, Concat(wave.number));
    // The earliest piece moves back furthest: of ten, the first by ten steps and the last by one,
    // so their order holds. This shifts the whole list, which is why JoinGuild calls it only when
    // there was no news before.
    for (int i = 0; i < guild.news.Count(); ++i) guild.news[i].at -= (guild.news.Count() - i) * kApart;
}

// Any captain of the level that the guild asks for.
void BringApplicant(Captain& captain) {
    Guild& guild = captain.guild;
    std::vector<const Rival*> free;
    for (const Rival& rival : Rivals::All())
        if (rival.level >= guild.level && !guild.applicants.Contains(rival.id) &&
            std::ranges::count(guild.members, rival.id, &Comrade::id) == 0)
            free.push_back(&rival);
    // Happens when every rival of sufficient level is already a member or an applicant.
    if (free.empty()) return;
    const Rival& somebody = *Dice::Pick(free);
    // A guild that judges keeps the captain waiting for an answer; otherwise she becomes a member
    // at once.
    if (guild.accepts == EGuildAcceptType::eJudge) return guild.applicants.push_back(somebody.id);
    guild.members.push_back({somebody.id});
    Report(captain, EGuildHistory::Joined, somebody.id);
}

// They come quickly to a small guild, and the more slowly the fuller it is.
void BringApplicants(Captain& captain) {
    Guild& guild = captain.guild;
    for (int come = 0; come < kMostApplicants; ++come) {
        // Grows with the square of the members: 20 seconds for one, 2,000 for ten. It is worked
        // out anew at each step, since the step before may have added a member.
        const int64_t wait = kSecondsBetweenApplicants * guild.members.Count() * guild.members.Count();
        if (captain.now - guild.lastApplicant < wait) return;
        // Moves on by the wait and not to the present, so a remainder counts next time. With two
        // members and a judging guild, 200 seconds hold two waits of 80 and leave 40. The time is
        // spent even when there is no room.
        guild.lastApplicant += wait;
        if (guild.applicants.Count() < kMostApplicants &&
            guild.members.Count() + guild.applicants.Count() < kMostComrades)
            BringApplicant(captain);
    }
    // After three steps the rest of a long absence is dropped, or each later call would bring
    // three more.
    guild.lastApplicant = captain.now;
}

}  // namespace

// Built at the first call and never changed, so pointers into it stay valid.
const std::vector<Guild>& OtherGuilds() {
    static const std::vector<Guild> guilds = [] {
        std::vector<Guild> all;
        for (int place = 0; place < std::ssize(kInventedGuilds); ++place) all.push_back(InventGuild(place));
        return all;
    }();
    return guilds;
}

// The player's guild comes first, then those she left, then the invented ones. The first of an id
// wins, so her changed copy hides the original. The pointers reach into the captain and don't
// outlive a change of her guilds.
std::vector<const Guild*> AllGuilds(const Captain& captain) {
    std::vector<const Guild*> all;
    const auto add = [&all](const Guild& guild) {
        if (guild.id != 0 && std::ranges::count(all, guild.id, &Guild::id) == 0) all.push_back(&guild);
    };
    add(captain.guild);
    std::ranges::for_each(captain.leftGuilds, add);
    std::ranges::for_each(OtherGuilds(), add);
    return all;
}

const Guild* GuildById(const Captain& captain, int id) {
    for (const Guild* guild : AllGuilds(captain))
        if (guild->id == id) return guild;
    return nullptr;
}

// A rival who has joined the player's guild may still be listed in an invented one; the order of
// AllGuilds makes the player's count.
const Guild* GuildOf(const Captain& captain, int user) {
    for (const Guild* guild : AllGuilds(captain))
        if (std::ranges::count(guild->members, user, &Comrade::id) > 0) return guild;
    return nullptr;
}

Guild& OwnGuild(Captain& captain) {
    if (captain.guild.id == 0) Refuse(0, Why::NoGuild);
    return captain.guild;
}

// A player who has not chosen a name goes by the game's default.
std::string NameOfComrade(const Captain& captain, int user) {
    // An id that no rival has is taken for the player's.
    const Rival* rival = Rivals::Find(user);
    return rival ? rival->name : captain.name.empty() ? "Captain" : captain.name;
}

void Report(Captain& captain, EGuildHistory type, int user, const std::string& value) {
    // The name is stored as it is now, not looked up when the news is read.
    captain.guild.news.push_back({type, NameOfComrade(captain, user), value, captain.now});
}

void JoinGuild(Captain& captain, const Guild& guild) {
    ChangeGuild(captain, guild);
    if (captain.guild.news.empty()) InventNews(captain);
    // Compares with the copy, because the parameter may itself lie in leftGuilds and shift while
    // this erases.
    std::erase_if(captain.leftGuilds, [&captain](const Guild& left) { return left.id == captain.guild.id; });
    captain.guild.members.push_back({captain.id});
    Report(captain, EGuildHistory::Joined, captain.id);
}

void FoundGuild(Captain& captain, const std::string& name) {
    int& nextId = Accounts::Here().nextId;  // A number of its own, or it would find an older guild's chat.
    while (GuildById(captain, nextId)) ++nextId;
    // Empties the old guild first but keeps the tickets; the fields are filled in afterwards.
    ChangeGuild(captain, {});
    captain.guild.id = nextId++;
    captain.guild.name = name;
    captain.guild.members.push_back({captain.id});
    // Needs the founder among the members, where it looks for her.
    SetPosition(captain, captain.id, EGuildPosition::eGuildMaster);
    Report(captain, EGuildHistory::Founded, captain.id);
}

void LeaveGuild(Captain& captain) {
    // Rewards and news come first, while the guild is still the player's.
    SendRaidRewards(captain);
    Report(captain, EGuildHistory::Left, captain.id);
    Guild& guild = captain.guild;
    std::erase_if(guild.members, [&captain](const Comrade& comrade) { return comrade.id == captain.id; });
    // The copy kept below carries this along, so whoever returns starts without her old post.
    guild.position = EGuildPosition::eGuildNomal;
    // A guild with nobody left in it is not kept and disappears from the lists.
    if (!guild.members.empty()) captain.leftGuilds.insert(captain.leftGuilds.begin(), guild);
    ChangeGuild(captain, {});
}

// The player's position is held twice, in her entry among the members and in the guild itself;
// both must change together.
void SetPosition(Captain& captain, int user, EGuildPosition position) {
    for (Comrade& comrade : captain.guild.members)
        if (comrade.id == user) comrade.position = position;
    if (user == captain.id) captain.guild.position = position;
}

void SettleGuild(Captain& captain) {
    const Guild& guild = captain.guild;
    if (guild.id == 0) {
        // Without an application this finds nothing, since AllGuilds leaves out id 0.
        const Guild* asked = GuildById(captain, guild.appliedTo);
        if (asked && captain.now - guild.appliedAt >= kSecondsToAnswerApplication) JoinGuild(captain, *asked);
        return;
    }
    // Plain members get no applicants.
    if (guild.position != EGuildPosition::eGuildNomal) BringApplicants(captain);
    SettleRaid(captain);
}

int GuildRank(const Captain& captain, const Guild& guild) {
    // Equal points share a rank: with 500, 300, 300 and 100, both in the middle are second.
    const auto isBetter = [&guild](const Guild* other) { return other->points > guild.points; };
    return 1 + static_cast<int>(std::ranges::count_if(AllGuilds(captain), isBetter));
}

// On the player's own clock, since the game shows it as it comes.
std::string DateOf(int64_t moment) {
    const std::time_t then = moment;
    std::tm date{};
    localtime_r(&then, &date);
    return Format("{0}-{1:D2}-{2:D2} {3:D2}:{4:D2}", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday, date.tm_hour,
                  date.tm_min);
}

Shared<NxGuildUserInfo> Tell(const Captain& captain, const Comrade& comrade) {
    auto told = Make<NxGuildUserInfo>();
    const Rival* rival = Rivals::Find(comrade.id);
    told->id_user = comrade.id;
    told->id_guild_position = comrade.position;
    told->tier = rival ? TierOf(rival->medals) : TierOf(captain);
    told->cc_level = rival ? rival->level : CentreLevel(captain);
    told->name = NameOfComrade(captain, comrade.id);
    told->national_flag = rival ? rival->flag : captain.flag;
    // Everybody has a rhythm of her own, from every hour to once in a few days.
    const int64_t rhythm = 3'600 + 631 * (comrade.id % 23) * (comrade.id % 23);
    // The last multiple of the rhythm, so it stands still between calls: with a rhythm of 3,600,
    // any moment from 7,200 to 10,799 gives 7,200. The player herself is here now.
    told->dt_skey = DateOf(rival ? captain.now - captain.now % rhythm : captain.now);
    return told;
}

Shared<NxGuildInfo> Tell(const Captain& captain, const Guild& guild) {
    auto told = Make<NxGuildInfo>();
    told->id_guild = guild.id;
    told->guild_name = guild.name;
    // 2,500 points make level 3. This is not the level asked of applicants, which goes into
    // condition_level.
    told->guild_level = 1 + guild.points / 1'000;
    told->current_personnel = guild.members.Count();
    told->max_personnel = kMostComrades;
    told->guild_remark = guild.remark;
    told->guild_emblem = guild.emblem;
    told->emblem_color = guild.colour;
    told->accept_type = guild.accepts;
    told->condition_level = guild.level;
    for (const Comrade& comrade : guild.members)
        if (comrade.position == EGuildPosition::eGuildMaster) {
            const auto master = Tell(captain, comrade);
            told->name = master->name;
            told->cc_level = master->cc_level;
        }
    told->raid_point = guild.points;
    told->rank = GuildRank(captain, guild);
    // The wave being fought: with two fallen, the third.
    told->wave = 1 + static_cast<int>(std::ranges::count(guild.waves, true, &Wave::fallen));
    return told;
}
