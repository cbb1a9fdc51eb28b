/*
 * Sends the guild's requests and brings the manager's state up to date when they succeed, before
 * the caller's `done` runs. A caller can therefore read the members, position or guild from the
 * manager inside its callback. Handlers that use the manager are wrapped in IfAlive, since a reply
 * comes later than the call; those that only unpack a reply are passed on as they are. Some
 * methods return without sending anything, and then `done` is not called either.
 */
#include "social/guild/GuildManager.h"

#include "game/GameManager.h"
#include "market/Shopping.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "social/PlayerText.h"
#include "social/guild/UIGuild.h"

namespace {

// Goes only into the record that CreateGuild builds itself; the next reply to ReqServerInfo
// replaces that record.
constexpr int kRoomOfNewGuild = 100;

}  // namespace

void GuildManager::CreateGuild(const std::string& name, const std::string& remark, int emblem, int color,
                               EGuildAcceptType accept_type, int condition_level, bool edit,
                               std::function<void(int id)> done, Refused refused) {
    // Captures the arguments by value, because the references passed to CreateGuild may be gone
    // when the reply comes.
    const auto created = [=, this](int id) {
        if (!GameManager::IsCreate()) return;  // The login that is under way tells of the guild and its price.
        NxGuildInfo guild{.id_guild = edit ? id_guild : id,
                          .guild_level = 1,
                          .current_personnel = 1,
                          .max_personnel = kRoomOfNewGuild,
                          .name = WWWServer::instance()->GetUserName(),
                          .cc_level = GameManager::instance()->GetCCLevel(),
                          .wave = 1};
        // An edit starts from a copy of the present guild, so its level, members and wave survive
        // and only the six fields below change. A new guild keeps the starting values above.
        if (edit && myGuild) guild = *myGuild;
        guild.guild_name = name;
        guild.guild_remark = remark;
        guild.guild_emblem = emblem;
        guild.emblem_color = color;
        guild.accept_type = accept_type;
        guild.condition_level = condition_level;
        // The reply names no stocks, so the price is taken off here.
        if (!edit)
            GameManager::instance()->AddResUpdate(0, 0, 0, -WWWServer::instance()->nx_basic->creation_guild_uranium);
        SetGuildInfoCreateGuild(guild);
        SetMyGuild(std::make_shared<NxGuildInfo>(guild));
        done(id);
    };
    WWWServer::instance()->DoCreateGuild(name, remark, emblem, color, accept_type, condition_level, edit,
                                         IfAlive(this, created), refused);
}

void GuildManager::CheckGuildName(const std::string& name, std::function<void(bool free)> done, Refused refused) {
    WWWServer::instance()->ReqCheckGuildName(name, done, refused);
}

void GuildManager::DissolutionGuild(Action done) {
    WWWServer::instance()->DoDissolutionGuild(IfAlive(this, [this, done](BaseOutput&) {
        SetMyGuild(nullptr);
        // Read before SetRaidReward(0) wipes the count and takes the mark off the raid tab.
        const bool rewardsWait = is_raid_reward > 0;
        SetRaidReward(0);
        if (rewardsWait) Shopping::TellOfMail();  // They come that way.
        done();
    }));
}

void GuildManager::FindGuild(const std::string& name, std::function<void(const Guilds&)> done, Refused refused) {
    // Hands over the guilds alone and stores nothing in the manager.
    const auto take = [done](ReqFindGuildOutput& reply) { done(reply.arr_guild); };
    WWWServer::instance()->ReqFindGuild(name, take, refused);
}

void GuildManager::RecommandGuild(std::function<void(const Guilds&)> done, Refused refused) {
    const auto take = [done](ReqRecommandGuildOutput& reply) { done(reply.arr_guild); };
    WWWServer::instance()->ReqRecommandGuild(take, refused);
}

void GuildManager::JoinGuild(Shared<NxGuildInfo> guild, std::function<void(Shared<NxGuildInfo>)> done) {
    const auto answered = [this, guild, done](DoJoinGuildOutput& reply) {
        const Ref<PopupManager> popups = PopupManager::instance();
        const std::string name = PlayerText(guild->guild_name);
        if (reply.accept_type == EGuildAcceptType::eAuto) {
            // The record comes from the caller's list and may disagree with the reply, whose word
            // is kept.
            guild->accept_type = reply.accept_type;
            // Remembering the guild now keeps CheckGuildAccept from reporting it as new at the
            // next home reply.
            SetLastGuildId(guild->id_guild);
            SetMyGuild(guild);
            SetGuildInfoJoinGuild(*guild);  // A newcomer is a plain member, whatever her name.
            done(myGuild);
            return popups->OpenNoticePopup(Format(Localized("STRKEY#GUILD#OKGUILD"), name), true);
        }
        // She has only applied, so the membership stays untouched and the caller gets no guild.
        done(nullptr);
        const std::string applied = Format(Localized("STRKEY#GUILD#SENDJOIN"), name);
        // When the list and the reply disagree, for instance eAuto in the list and an application
        // in the reply, she gets the longer popup, which puts a further message before the note
        // that her application was sent.
        if (reply.accept_type == guild->accept_type) popups->OpenNoticePopup(applied, true);
        else popups->OpenBasePopup(Concat(Localized("STRKEY#SERVERERR378"), "\n", applied));
    };
    WWWServer::instance()->DoJoinGuild(guild->id_guild, IfAlive(this, answered));
}

void GuildManager::ReqServerInfo(int page, Reply<ReqMyGuildInfoOutput> done, EGuildListType type, Refused refused) {
    if (!IsHaveGuild()) return;
    // `asked` keeps the id as it was on sending, to be compared with the one that holds when the
    // reply comes.
    const auto store = [=, this, asked = id_guild](ReqMyGuildInfoOutput& reply) {
        if (asked != id_guild) return;  // She has left meanwhile.
        // The guild goes in before the members: SetMyGuild may guess the position from a name, and
        // SetMyGuildUser then corrects it from her record.
        SetMyGuild(reply.arr_guild);
        // `arr_list` holds applicants, entries of the feed or members, depending on what was asked
        // for. Only the feed grows page by page; the other two lists are replaced.
        if (type == EGuildListType::eAccept) SetMyAcceptUser(reply.arr_list);
        else if (type == EGuildListType::eLog) SetMyGuildLog(reply.arr_list, page);
        else SetMyGuildUser(reply.arr_list);
        if (done) done(reply);
    };
    WWWServer::instance()->ReqMyGuildInfo(id_guild, type, page, IfAlive(this, store), refused);
}

// For looking at a guild by its id: the reply goes straight to the caller, and the player's own
// guild and lists stay as they are.
void GuildManager::GetGuild(int idGuild, Reply<ReqMyGuildInfoOutput> done) {
    WWWServer::instance()->ReqGuildInfo(idGuild, done);
}

// The list of applicants is not changed here; it is replaced when ReqServerInfo next answers for
// eAccept.
void GuildManager::DoGuildAccept(int id_accept_user, bool answer, int cc_level, std::function<void(bool)> done,
                                 Refused refused) {
    WWWServer::instance()->DoAcceptGuild(id_accept_user, answer, cc_level, done, refused);
}

void GuildManager::DoChangeGuildUserPosition(const List<int>& users, EGuildPosition position, EMandateType type,
                                             Action done) {
    if (!myGuild) return;
    const bool handOver = position == EGuildPosition::eGuildMaster;
    // There is one master, so handing over to two ticked members ends in the popup and nothing is
    // sent.
    if (handOver && users.size() > 1)
        return PopupManager::instance()->OpenBasePopup(Localized("STRKEY#GUILD#MASTERISONLY"));
    const auto changed = [=, this](DoMandateGuildMasterOutput&) {
        // The members are shared records, so a list that holds the same ones sees the new position
        // too.
        for (const Shared<NxGuildUserInfo>& member : myGuildUser)
            if (users.Contains(member->id_user)) member->id_guild_position = position;
        if (handOver) {
            id_guild_position = EGuildPosition::eGuildNomal;
            // IsAuthority goes by the record and IsLeader by the field, so both must be lowered,
            // or the former master would keep rights in one of them.
            if (const Shared<NxGuildUserInfo> own = OwnRecord()) own->id_guild_position = id_guild_position;
            if (GameManager::IsCreate()) GameManager::instance()->uiGuild->ResetUIGuild(EGuildUIPage::info);
        }
        if (done) done();
    };
    WWWServer::instance()->DoGuildMandate(myGuild->id_guild, users, position, type, IfAlive(this, changed));
}

void GuildManager::DoDeleteGuildUser(const List<int>& users, Action done) {
    // The guild is tested first, so without one this ends silently; a member of too low a rank
    // gets the notice from IsAuthority.
    if (!myGuild || !IsAuthority(EGuildPosition::eGuildSubMaster)) return;
    const auto expelled = [=, this](DoDeleteGuildUserOutput&) {
        std::erase_if(myGuildUser, [&](const auto& member) { return users.Contains(member->id_user); });
        if (done) done();
    };
    WWWServer::instance()->DoDeleteGuildUser(myGuild->id_guild, users, IfAlive(this, expelled));
}
