// Guilds founded, joined and led.
#include "engine/basics/Format.h"
#include "engine/basics/Letters.h"
#include "server/Script.h"
#include "server/rules/Guilds.h"
#include "server/rules/Ship.h"
#include "server/rules/Stocks.h"
#include "shared/PlainText.h"
#include "shared/Trade.h"

namespace {

// The player's guild, if she has at least this position in it.
Guild& Led(Captain& captain, EGuildPosition needed = EGuildPosition::eGuildSubMaster) {
    // Callers take the returned guild as proof of rank, so a request that changes a guild has to
    // pass through here before it touches anything.
    const EGuildPosition position = OwnGuild(captain).position;
    // A smaller number stands for a higher rank, so with eGuildMaster needed a sub-master is
    // refused, while the default lets both through. eGuildNomal is tested by itself and is refused
    // whatever is needed.
    if (position == EGuildPosition::eGuildNomal || position > needed) Refuse(0, Why::NotAllowed);
    return captain.guild;
}

// The members that a request names. Nobody can do anything to herself or to the master.
List<int> NamedComrades(Captain& captain, const JsonValue& list) {
    const List<Comrade>& members = captain.guild.members;
    // The list comes as JSON inside a text field, so it has to be parsed once more here.
    const JsonValue named = JsonValue::Parse(list.AsText());
    List<int> users;
    for (int i = 0; i < named.Count(); ++i) {
        // An id that belongs to no member is skipped without complaint, so the result may be
        // shorter than the request, or empty.
        const auto comrade = std::ranges::find(members, named[i].AsInt(), &Comrade::id);
        if (comrade == members.end()) continue;
        // One forbidden name refuses the whole request. The callers act only once they hold the
        // finished list, so nobody is expelled or appointed halfway through it.
        if (comrade->id == captain.id || comrade->position == EGuildPosition::eGuildMaster) Refuse(0, Why::NotAllowed);
        users.push_back(comrade->id);
    }
    return users;
}

std::string FreeGuildName(const Captain& captain, const std::string& name) {
    // Names are compared letter by letter: "Nova" and "nova" are two different names here,
    // although the search in the guild list ignores case. The name is handed back so that the
    // check can stand right where the name is used.
    if (IsBlank(name) || std::ranges::count(AllGuilds(captain), name, &Guild::name) > 0) Refuse(0, Why::GuildNameTaken);
    return name;
}

// The limit applies to what ToLetters returns and not to the bytes of the text. A shorter remark
// stays whole, since substr stops at the end.
std::string GuildRemark(const std::string& text) { return ToText(ToLetters(text).substr(0, kLongestGuildRemark)); }

// Lets the game test a name before founding. The returned name is dropped, as only the refusal
// matters, and nothing is reserved: the founding checks the name again.
const Script doCheckInfo("do_check_info.php", [](Captain& captain, const Asked& asked) {
    FreeGuildName(captain, asked["guild_name"].AsText());
    return DefaultMsg{};
});

const Script doGuildCreation("do_guild_creation.php", [](Captain& captain, const Asked& asked) {
    // One request serves both for founding and for editing. An edit leaves the name alone, which
    // only do_change_guildinfo changes.
    if (asked["is_modify"].AsInt() > 0) {
        // Stricter than do_change_guildinfo, where a sub-master is enough. The returned guild
        // isn't needed, just the refusal.
        Led(captain, EGuildPosition::eGuildMaster);
        Report(captain, EGuildHistory::Edited, captain.id);
    } else {
        if (captain.guild.id != 0) Refuse(0, Why::InGuild);
        PayUranium(captain, Trade::kGuildPrice);
        FoundGuild(captain, FreeGuildName(captain, asked["guild_name"].AsText()));
    }
    // From here both branches share the same steps: captain.guild is either the guild just founded
    // or the one she leads. The fields must be set before Tell is called, or the reply would show
    // the old ones.
    captain.guild.remark = GuildRemark(asked["guild_remark"].AsText());
    captain.guild.emblem = asked["guild_emblem"].AsInt();
    captain.guild.colour = asked["emblem_color"].AsInt();
    captain.guild.accepts = static_cast<EGuildAcceptType>(asked["accept_type"].AsInt());
    captain.guild.level = asked["condition_level"].AsInt();
    DoCreateGuildOutput reply;
    reply.my_guild_info = Tell(captain, captain.guild);
    reply.id_guild = captain.guild.id;
    return reply;
});

// A member leaves; the master only when she is the last.
BaseOutput WithdrawFromGuild(Captain& captain, const Asked&) {
    const Guild& guild = OwnGuild(captain);
    // The master counts as a member herself, so a count of 1 means that she is alone. With others
    // left she first has to hand the guild over through do_guild_mandate, which makes her a plain
    // member who may go.
    if (guild.position == EGuildPosition::eGuildMaster && guild.members.Count() > 1) Refuse(0, Why::NotAllowed);
    LeaveGuild(captain);
    return {};
}
// The game has one request for dissolving and one for leaving, and both follow the same rule.
const Script doGuildDissolution("do_guild_dissolution.php", WithdrawFromGuild);
const Script doWithdrowGuild("do_withdrow_guild.php", WithdrawFromGuild);

std::string InSmallLetters(std::string text) {
    // tolower is undefined for negative values, and a char above 127 may be negative, hence the
    // step through unsigned char.
    for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return text;
}

// The best that would have the player, or those whose name holds the words. Where there are none, there is no list.
const Script scGuildList("sc_guild_list.php", [](Captain& captain, const Asked& asked) {
    constexpr size_t recommended = 10;
    const bool search = asked["list_type"].AsInt() == 1;
    const std::string words = search ? InSmallLetters(asked["guild_name"].AsText()) : "";
    ReqFindGuildOutput reply;
    // A search doesn't look at levels, so it can show guilds that would refuse her on joining. The
    // recommendation keeps to those whose level she has reached.
    for (const Guild* guild : AllGuilds(captain))
        if (search ? InSmallLetters(guild->name).find(words) != std::string::npos
                   : guild->level <= CentreLevel(captain))
            reply.arr_guild.push_back(Tell(captain, *guild));
    // The lowest rank number comes first, and guilds of equal rank keep their order. Sorting has
    // to precede the cut, or the ten kept would be the first ones found and not the best: of 14
    // that fit, ranks 1 to 10 stay. Search results aren't cut.
    std::ranges::stable_sort(reply.arr_guild, {}, &NxGuildInfo::rank);
    if (!search && reply.arr_guild.size() > recommended) reply.arr_guild.resize(recommended);
    return reply;
});

const Script doGuildJoin("do_guild_join.php", [](Captain& captain, const Asked& asked) {
    if (captain.guild.id != 0) Refuse(0, Why::InGuild);
    // Null when no guild has this id, so it must be tested before the level is read.
    const Guild* guild = GuildById(captain, asked["id_guild"].AsInt());
    if (!guild) Refuse(0, Why::NoGuild);
    if (CentreLevel(captain) < guild->level) Refuse(0, Why::TooLowForGuild);
    DoJoinGuildOutput reply;
    reply.accept_type = guild->accepts;
    // Here she only applies. Her guild id stays 0 and my_guild_info stays unset, and accept_type
    // tells the game why. There is room for one application: a later one overwrites appliedTo and
    // appliedAt. With another accept type she joins at once.
    if (guild->accepts == EGuildAcceptType::eJudge) {
        captain.guild.appliedTo = guild->id;
        captain.guild.appliedAt = captain.now;
        return reply;
    }
    JoinGuild(captain, *guild);
    // Told after JoinGuild, so that the reply describes the guild she is now in.
    reply.my_guild_info = Tell(captain, captain.guild);
    return reply;
});

// Serves both the player's own guild and a foreign one. Just one of the three lists is filled, and
// an unknown list type leaves it empty.
ReqMyGuildInfoOutput LookAtGuild(const Captain& captain, const Guild& guild, EGuildListType list) {
    ReqMyGuildInfoOutput reply;
    reply.arr_guild = Tell(captain, guild);
    // Marked before anything is added, so it holds for a guild without applicants or news as well.
    reply.arr_list.MarkSent();
    if (list == EGuildListType::eUser)
        for (const Comrade& comrade : guild.members) reply.arr_list.push_back(Tell(captain, comrade));
    if (list == EGuildListType::eAccept)
        for (int user : guild.applicants) reply.arr_list.push_back(Tell(captain, Comrade{user}));
    // News is appended at the back, so reading it backwards puts the latest first.
    if (list == EGuildListType::eLog)
        for (auto news = guild.news.rbegin(); news != guild.news.rend(); ++news) {
            // An entry of the log travels in the same type as a member. Only the name and the
            // three history fields are filled, the others keep their defaults.
            auto told = Make<NxGuildUserInfo>();
            told->name = news->name;
            told->history_type = static_cast<int>(news->type);
            told->value = news->value;
            told->dt_history = DateOf(news->at);
            reply.arr_list.push_back(told);
        }
    return reply;
}

// Pages count from 0; all members fit on one.
const Script scGuildMyList("sc_guild_my_list.php", [](Captain& captain, const Asked& asked) {
    auto reply = LookAtGuild(captain, OwnGuild(captain), static_cast<EGuildListType>(asked["list_type"].AsInt()));
    auto& list = reply.arr_list;
    // Widened before the multiplication, so that a huge list_index can't overflow an int.
    const int64_t skipped = int64_t{asked["list_index"].AsInt()} * kMostComrades;
    // The clamp turns a negative page into the first one and a page past the end into an empty
    // list. With kMostComrades + 5 entries in the log, page 0 shows kMostComrades of them, page 1
    // the last 5 and page 2 none.
    list.erase(list.begin(), list.begin() + std::clamp<int64_t>(skipped, 0, list.Count()));
    if (list.Count() > kMostComrades) list.resize(kMostComrades);
    return reply;
});

const Script scGuild("sc_guild.php", [](Captain& captain, const Asked& asked) {
    const Guild* guild = GuildById(captain, asked["id_guild"].AsInt());
    if (!guild) Refuse(0, Why::NoGuild);
    // Any guild can be looked at by its id, but only its members are shown: applicants and log are
    // left to sc_guild_my_list, which reads the player's own guild.
    return LookAtGuild(captain, *guild, EGuildListType::eUser);
});

const Script scAcceptGuild("sc_accept_guild.php", [](Captain& captain, const Asked&) {
    ReqAcceptGuildOutput reply;
    reply.arr_accept_list.MarkSent();
    // Only the master and sub-masters see who applies. An applicant is known by id alone, so her
    // name and level are looked up through a Comrade made from that id.
    for (const int user : Led(captain).applicants) {
        const auto applicant = Tell(captain, Comrade{user});
        reply.arr_accept_list.push_back(
            Make<NxGuildAcceptUser>(NxGuildAcceptUser{applicant->name, user, applicant->cc_level}));
    }
    return reply;
});

const Script doGuildAccept("do_guild_accept.php", [](Captain& captain, const Asked& asked) {
    const int user = asked["request_id_user"].AsInt();
    // Remove both finds the applicant and takes her off the list, whatever the answer is. When two
    // leaders answer for the same player, the second is told NoUser.
    if (!Led(captain).applicants.Remove(user)) Refuse(0, Why::NoUser);
    if (asked["answer"].AsInt() > 0) {
        // Only a yes needs room, so a full guild can still turn applicants down.
        if (captain.guild.members.Count() >= kMostComrades) Refuse(0, Why::GuildFull);
        captain.guild.members.push_back({user});
        Report(captain, EGuildHistory::Joined, user);
    }
    return DoAcceptGuildOutput{};
});

const Script doGuildOut("do_guild_out.php", [](Captain& captain, const Asked& asked) {
    Guild& guild = Led(captain);
    // Led has to come first, because NamedComrades checks those who are named but not the rank of
    // the one who asks. It returns a list of its own, so members can shrink while the loop runs.
    for (const int user : NamedComrades(captain, asked["out_id_user"])) {
        std::erase_if(guild.members, [user](const Comrade& comrade) { return comrade.id == user; });
        Report(captain, EGuildHistory::Expelled, user);
    }
    return DoDeleteGuildUserOutput{};
});

// There is one master: whoever names another steps down.
const Script doGuildMandate("do_guild_mandate.php", [](Captain& captain, const Asked& asked) {
    const bool dismiss = static_cast<EMandateType>(asked["mandate_type"].AsInt()) == EMandateType::eDisMissal;
    // A dismissal ignores the position in the request and always sets 0.
    const auto position = static_cast<EGuildPosition>(dismiss ? 0 : asked["id_guild_position"].AsInt());
    const bool handOver = position == EGuildPosition::eGuildMaster;
    // Handing over takes the master herself; for other changes a sub-master will do.
    Led(captain, handOver ? EGuildPosition::eGuildMaster : EGuildPosition::eGuildSubMaster);
    const List<int> users = NamedComrades(captain, asked["mandate_id_user"]);
    // Unknown ids have been dropped by now, so this also refuses a handover to somebody who isn't
    // in the guild. Otherwise the master would step down below with nobody in her place.
    if (handOver && users.size() != 1) Refuse(0, Why::NotAllowed);
    for (const int user : users) {
        SetPosition(captain, user, position);
        // For a dismissal the log records the position that was lost, for an appointment the one
        // that was gained.
        Report(captain, dismiss ? EGuildHistory::Dismissed : EGuildHistory::Appointed, user,
               Concat(static_cast<int>(dismiss ? EGuildPosition::eGuildSubMaster : position)));
    }
    // She becomes a plain member, not a sub-master.
    if (handOver) SetPosition(captain, captain.id, EGuildPosition::eGuildNomal);
    return DoMandateGuildMasterOutput{};
});

const Script doChangeGuildinfo("do_change_guildinfo.php", [](Captain& captain, const Asked& asked) {
    Guild& guild = Led(captain);
    // Any other change type is taken as a new remark. The name is checked before the assignment,
    // so a refusal leaves the old one standing.
    if (static_cast<EGuildChangeType>(asked["change_type"].AsInt()) == EGuildChangeType::eGuildName)
        guild.name = FreeGuildName(captain, asked["value2"].AsText());
    else guild.remark = GuildRemark(asked["value2"].AsText());
    Report(captain, EGuildHistory::Edited, captain.id);
    return DoChangeGuildInfoOutput{};
});

const Script scRankGuild("sc_rank_guild.php", [](Captain& captain, const Asked& asked) {
    // These are pointers in a vector of its own, so sorting them doesn't move the guilds
    // themselves. Guilds with equal points keep the order in which AllGuilds gave them.
    std::vector<const Guild*> all = AllGuilds(captain);
    std::ranges::stable_sort(all, std::greater(), &Guild::points);
    ReqGuildRankingOutput reply;
    reply.arr_rank.MarkSent();
    const auto [first, end] = PageOf(asked["start_ranking"], asked["req_count"], static_cast<int>(all.size()));
    // Rankings count from 1 and the vector from 0, and end lies one past the last rank: with first
    // 1 and end 4 it tells all[0] to all[2].
    for (int i = first; i < end; ++i) reply.arr_rank.push_back(Tell(captain, *all[static_cast<size_t>(i - 1)]));
    // Sent apart from the page, since her own guild may rank outside it. Without a guild the field
    // stays unset.
    if (captain.guild.id != 0) reply.arr_guild = Tell(captain, captain.guild);
    return reply;
});

}  // namespace
