#include "server/rules/Guilds.h"

#include "engine/basics/Numbers.h"
#include "server/rules/Fleet.h"
#include "server/rules/Numbers.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "server/rules/Time.h"
#include "server/tables/Stages.h"

namespace {

constexpr int kFirstGuild = 7001, kSize = 12;
constexpr int64_t kUntilSomebodyApplies = 2 * 3600;

const std::array kGuildNames = {
    "Night Shift",    "Soup and Steel", "Orbital Bakery",  "Third Moon",    "Loose Screws", "Quiet Thunder",
    "Last Call",      "Red Kettle",     "Paper Comets",    "Northern Dock", "Slow Light",   "Borrowed Time",
    "Copper Choir",   "Seven Anchors",  "Late Again",      "Iron Picnic",   "Wrong Turn",   "Old Harbour",
    "Salt and Stars", "Open Airlock",   "Good Neighbours", "Spare Parts",   "Blue Hour",    "Long Way Home"};

std::vector<Guild> InventGuild() {
    std::vector<Guild> guilds;
    const std::vector<Rival>& rivals = Rivals::All();
    for (size_t i = 0; i < kGuildNames.size(); ++i) {
        Guild guild;
        guild.id = kFirstGuild + static_cast<int>(i);
        guild.name = kGuildNames[i];
        guild.remark = "Everybody who shares the last burger is welcome.";
        guild.emblem = 1 + static_cast<int>(i) % 10;
        guild.colour = static_cast<int>(i * 3) % 10;
        guild.level = std::max(3, 14 - static_cast<int>(i) / 2);
        guild.points = 9'000 / (static_cast<int>(i) + 2);
        for (size_t member = 0; member < kSize; ++member)
            guild.members.push_back({rivals[(i + member * kGuildNames.size()) % rivals.size()].id, member == 0  ? 1
                                                                                                   : member < 3 ? 2
                                                                                                                : 0});
        guilds.push_back(guild);
    }
    return guilds;
}

}  // namespace

const std::vector<Guild>& OtherGuilds() {
    static const std::vector<Guild> guilds = InventGuild();
    return guilds;
}

const Guild* GuildById(const Captain& captain, int id) {
    if (id != 0 && captain.guild.id == id) return &captain.guild;
    for (const Guild& guild : OtherGuilds())
        if (guild.id == id) return &guild;
    return nullptr;
}

bool GuildNamed(const std::string& name) {
    return std::any_of(OtherGuilds().begin(), OtherGuilds().end(),
                       [&name](const Guild& guild) { return guild.name == name; });
}

void Report(Captain& captain, int type, const std::string& name, const std::string& value) {
    captain.guild.news.push_back({type, name, value, captain.now});
}

void JoinGuild(Captain& captain, const Guild& guild) {
    captain.guild = guild;
    captain.guild.members.push_back({captain.id, 0});
    Report(captain, 1, captain.name);
}

void FoundGuild(Captain& captain, const std::string& name) {
    captain.guild = {};
    captain.guild.id = kFirstGuild + 1'000 + captain.id;
    captain.guild.name = name;
    captain.guild.position = 1;
    captain.guild.members.push_back({captain.id, 1});
    captain.guild.lastApplicant = captain.now;
    Report(captain, 2, captain.name);
}

void SettleGuild(Captain& captain) {
    Guild& guild = captain.guild;
    if (guild.id == 0 || guild.position != 1 || captain.now - guild.lastApplicant < kUntilSomebodyApplies) return;
    if (guild.members.Count() + guild.applicants.Count() >= kMostComrades) return;
    guild.lastApplicant = captain.now;
    const Rival& somebody = Rivals::Near(captain.medals, CentreLevel(captain));
    const bool known = guild.applicants.Contains(somebody.id) ||
                       std::any_of(guild.members.begin(), guild.members.end(),
                                   [&](const Comrade& one) { return one.id == somebody.id; });
    if (known || somebody.level < guild.level) return;
    if (guild.accepts == 0) {
        guild.applicants.push_back(somebody.id);
    } else {
        guild.members.push_back({somebody.id, 0});
        Report(captain, 1, somebody.name);
    }
}

int GuildRank(const Guild& guild) {
    return 1 + static_cast<int>(std::count_if(OtherGuilds().begin(), OtherGuilds().end(), [&guild](const Guild& other) {
               return other.id != guild.id && other.points > guild.points;
           }));
}

Shared<NxGuildUserInfo> Tell(const Captain& captain, int user, int position) {
    auto told = Make<NxGuildUserInfo>();
    const Rival* rival = Rivals::Find(user);
    told->id_user = user;
    told->id_guild_position = static_cast<EGuildPosition>(position);
    told->tier = TierOf(rival ? rival->medals : captain.medals);
    told->cc_level = rival ? rival->level : CentreLevel(captain);
    told->name = rival ? rival->name : captain.name;
    told->national_flag = rival ? rival->flag : captain.flag.empty() ? "00" : captain.flag;
    told->dt_skey = "";
    return told;
}

Shared<NxGuildInfo> Tell(const Captain& captain, const Guild& guild) {
    auto told = Make<NxGuildInfo>();
    told->id_guild = guild.id;
    told->guild_name = guild.name;
    told->guild_level = 1 + guild.points / 1'000;
    told->current_personnel = guild.members.Count();
    told->max_personnel = kMostComrades;
    told->guild_remark = guild.remark;
    told->guild_emblem = guild.emblem;
    told->emblem_color = guild.colour;
    told->accept_type = static_cast<EGuildAcceptType>(guild.accepts);
    told->condition_level = guild.level;
    for (const Comrade& comrade : guild.members)
        if (comrade.position == 1) {
            const auto master = Tell(captain, comrade.id, 1);
            told->name = master->name;
            told->cc_level = master->cc_level;
        }
    told->raid_point = guild.points;
    told->rank = GuildRank(guild);
    told->wave = std::max(1, guild.waves.Count());
    return told;
}

Wave& PresentWave(Captain& captain) {
    List<Wave>& waves = captain.guild.waves;
    if (waves.empty() || BossLeft(waves.back()) <= 0) waves.push_back({waves.Count() + 1, false, {}, {}});
    return waves.back();
}

Wave& WaveBy(Captain& captain, int number) {
    PresentWave(captain);
    if (number < 1 || number > captain.guild.waves.Count()) Refuse(0);
    return captain.guild.waves[static_cast<size_t>(number - 1)];
}

// Every boss is a level above the one before it.
List<Shared<Parts>> BossOf(const Wave& wave) {
    const int level = std::min(5 + wave.number, kStageCount);
    auto boss = wave.number % 3 == 0 ? fleet::Monster(level, wave.number) : fleet::Cruiser(level, wave.number);
    for (const auto& part : boss)
        for (const Wound& wound : wave.wounds)
            if (wound.part == part->id_parts) {
                part->damaged = ToInt(wound.hull);
                part->sp_damaged = ToInt(wound.shield);
            }
    return boss;
}

int BossLeft(const Wave& wave) {
    double all = 0, left = 0;
    for (const auto& part : BossOf(wave)) {
        const int hp = Numbers().GetGeneralParts(part->kind_parts, part->level)->hp;
        all += hp;
        left += std::max(0, hp - part->damaged);
    }
    return static_cast<int>(std::ceil(left / all * 100));
}

int Tickets(Captain& captain) {
    if (captain.guild.ticketDay != Today(captain)) {
        captain.guild.ticketDay = Today(captain);
        captain.guild.tickets = std::max(captain.guild.tickets, kMostTickets);  // bought ones stay
    }
    return captain.guild.tickets;
}
