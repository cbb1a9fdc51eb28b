/*
 * Sends what a player does with guilds: founding and dissolving them, looking for one, joining,
 * and managing the members. Each method gathers its fields into one Post and hands over the steps
 * that go with the reply. Creating and joining share a last step, which leads a player who turns
 * out to have a guild already to its screen, by way of the home request. GuildManager holds the
 * player's own guild; dissolving clears it there, and the member list compares with it when a
 * request is refused.
 */
#include "requests/GuildRequests.h"

#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/Refusals.h"
#include "shared/replies/GuildReplies.h"
#include "social/guild/GuildManager.h"
#include "social/guild/UIGuild.h"

namespace {

// Sent as `list_type`, as 0 and 1, so the order of the two names is part of what the server is
// told.
enum ListOfGuilds { Recommended, ByName };

// The reply of the home screen has told the guild's manager by now.
void ShowOwnGuild(ReqSubHomeOutput&) {
    if (!GameManager::IsCreate()) return;  // She is logging in again.
    GuildManager::instance()->SetMiddleHideNewMark(false);
    const Ref<UIGuild> screen = GameManager::instance()->uiGuild;
    // The page is set even if the screen turns out not to be on top below, so this comes before
    // that check.
    screen->ResetUIGuild(EGuildUIPage::info);
    // She may have applied from the ranking, or have left meanwhile: nothing could close the screen then.
    if (!GameManager::instance()->IsOnTop(screen)) return;
    // Being active is not enough: with an alpha of 0 the screen would still not be seen.
    screen->object->SetActive(true);
    screen->object->Get<CanvasGroup>()->alpha = 1;
}

// Her application to another guild may have been accepted meanwhile.
void ShowOwnGuildToMember(const DefaultMsg& reply) {
    // A `rst` of 1 is success, so this acts on a refusal for that one reason alone. The home
    // request goes first because GuildManager doesn't know of the new guild yet, and ShowOwnGuild
    // needs it to.
    if (reply.rst != 1 && reply.ecode_detail == Why::InGuild) WWWServer::instance()->ReqSubHome(ShowOwnGuild);
}

}  // namespace

// Founding and editing go to the same script and differ in `is_modify` only. OneField picks the id
// out of the reply, so `done` gets the number and not the whole reply.
void GuildRequests::DoCreateGuild(const std::string& guild_name, const std::string& guild_remark, int guild_emblem,
                                  int emblem_color, EGuildAcceptType accept_type, int condition_level, bool edit,
                                  Reply<int> done, Refused refused) {
    Post({"do_guild_creation.php", {.changesStocks = true}},
         {IdUser(),
          {"guild_name", guild_name},
          {"guild_remark", guild_remark},
          {"guild_emblem", guild_emblem},
          {"emblem_color", emblem_color},
          {"accept_type", accept_type},
          {"condition_level", condition_level},
          CcLevel(),
          {"is_modify", edit}},
         OneField(&DoCreateGuildOutput::id_guild, done), refused, {.last = ShowOwnGuildToMember, .loading = true});
}

void GuildRequests::DoDissolutionGuild(Reply<BaseOutput> done, Refused refused) {
    // The guild's id is put into the request before it is sent, and GuildManager forgets the guild
    // only with the reply. `done` comes after that and finds no guild there any more.
    Post("do_guild_dissolution.php", {IdUser(), CcLevel(), IdGuild()}, done, refused,
         {.before = [](BaseOutput&) { GuildManager::instance()->DeleteGuild(); }, .loading = true});
}

void GuildRequests::ReqCheckGuildName(const std::string& guild_name, std::function<void(bool free)> done,
                                      Refused refused) {
    // A taken name is an answer here and no failure. The request is therefore unchecked, and any
    // `rst` but 1 arrives as false. `done` is called without a test, so it has to be given.
    const Reply<DefaultMsg> answered = [done](DefaultMsg& reply) { done(reply.rst == 1); };
    Post({"do_check_info.php", kChangesNothing}, {IdUser(), {"guild_name", guild_name}}, answered, refused,
         {.unchecked = true});
}

void GuildRequests::ReqFindGuild(const std::string& guild_name, Reply<ReqFindGuildOutput> done, Refused refused) {
    Post("sc_guild_list.php", {IdUser(), CcLevel(), {"guild_name", guild_name}, {"list_type", ByName}}, done, refused);
}

// Uses the script of ReqFindGuild, without a name and with the other `list_type`.
void GuildRequests::ReqRecommandGuild(Reply<ReqRecommandGuildOutput> done, Refused refused) {
    Post("sc_guild_list.php", {IdUser(), CcLevel(), {"list_type", Recommended}}, done, refused);
}

// Asks about the guild with the given id, which needn't be the player's own.
void GuildRequests::ReqGuildInfo(int id_guild, Reply<ReqMyGuildInfoOutput> done, Refused refused) {
    Post("sc_guild.php", {{"id_guild", id_guild}}, done, refused, {.loading = true});
}

void GuildRequests::ReqGuildRanking(int start_ranking, int req_count, Reply<ReqGuildRankingOutput> done,
                                    Refused refused) {
    // The player's own guild goes along with the range that is asked for.
    Post("sc_rank_guild.php", {{"start_ranking", start_ranking}, {"req_count", req_count}, IdGuild()}, done, refused);
}

void GuildRequests::DoJoinGuild(int id_guild, Reply<DoJoinGuildOutput> done, Refused refused) {
    Post("do_guild_join.php", {{"id_guild", id_guild}, IdUser(), CcLevel()}, done, refused,
         {.last = ShowOwnGuildToMember, .loading = true});
}

void GuildRequests::ReqMyGuildInfo(int id_guild, EGuildListType type, int index, Reply<ReqMyGuildInfoOutput> done,
                                   Refused refused) {
    // She may leave or change guilds while the request is under way, so the id that was asked for
    // is kept and compared when the refusal arrives. If 7 was asked for and GuildManager holds
    // another number by then, this gives true.
    const auto hasLeft = [id_guild](const ReqMyGuildInfoOutput&) {
        return GuildManager::instance()->id_guild != id_guild;
    };
    Post("sc_guild_my_list.php", {{"id_guild", id_guild}, {"list_type", type}, {"list_index", index}}, done, refused,
         {.onRefusal = hasLeft});
}

void GuildRequests::DoAcceptGuild(int id_accept_user, bool answer, int cc_level, std::function<void(bool)> done,
                                  Refused refused) {
    // `done` hears true whichever answer was given: it means that the server took the answer, not
    // that the applicant was let in. A failure goes to `refused`, so false is never passed.
    const Reply<DoAcceptGuildOutput> accepted = [done](DoAcceptGuildOutput&) { done(true); };
    Post("do_guild_accept.php",
         {{"request_id_user", id_accept_user}, IdGuild(), {"answer", answer}, {"cc_level", cc_level}}, accepted,
         refused);
}

// Applies one position and one type of mandate to everybody in `list_you`, whose ids travel as a
// single text.
void GuildRequests::DoGuildMandate(int id_guild, const List<int>& list_you, EGuildPosition id_guild_position,
                                   EMandateType mandate_type, Reply<DoMandateGuildMasterOutput> done, Refused refused) {
    Post("do_guild_mandate.php",
         {{"id_guild", id_guild},
          IdUser(),
          {"id_guild_position", id_guild_position},
          {"mandate_id_user", ListText(list_you)},
          {"mandate_type", mandate_type}},
         done, refused, {.loading = true});
}

// Several members can be sent away in one request; IdUser is the one who does it.
void GuildRequests::DoDeleteGuildUser(int id_guild, const List<int>& list_you, Reply<DoDeleteGuildUserOutput> done,
                                      Refused refused) {
    Post("do_guild_out.php", {{"id_guild", id_guild}, IdUser(), {"out_id_user", ListText(list_you)}}, done, refused,
         {.loading = true});
}
