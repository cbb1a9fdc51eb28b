/*
 * Asks for the objects of a sector, the universe and the player's colonies, and sends moves and
 * changes of garrison. The methods keep nothing themselves: answers go straight to the caller's
 * `done`. Three narrower requests renew one kind of object each and share the reply type of
 * ReqSectorNew, so one handler can take them all.
 */
#include "requests/SectorRequests.h"

#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/replies/SectorReplies.h"

namespace {

constexpr int kAlreadyThere = 30;  // the code of a move into the present sector

}  // namespace

// Takes the sector from the basic record, so PlayerRequests::ReqBasic must have filled `nx_basic`
// before.
void SectorRequests::ReqSectorNew(Reply<ReqSectorNewOutput> done, Refused refused) {
    const Ref<WWWServer> server = WWWServer::instance();
    Post("sc_sector_new.php", {{"id_sector", server->nx_basic->id_sector}, CcLevel(), {"medal", server->my_medal}},
         done, refused);
}

void SectorRequests::ReqSectorRefreshUserDeath(int id_sector, Reply<ReqSectorNewOutput> done, Refused refused) {
    JsonObject fields{{"id_sector", id_sector}, CcLevel()};
    // Without a GameManager the field is left out altogether, not sent as 0.
    if (GameManager::IsCreate()) fields.Add("medal", WWWServer::instance()->my_medal);
    Post("sc_sector_refresh_useranddeath.php", fields, done, refused);
}

void SectorRequests::ReqSectorRefreshNPCMON(int id_sector, Reply<ReqSectorNewOutput> done, Refused refused) {
    Post("sc_sector_refresh_npcandmob.php", {{"id_sector", id_sector}, CcLevel()}, done, refused);
}

void SectorRequests::ReqSectorRefreshQuest(int id_sector, Reply<ReqSectorNewOutput> done, Refused refused) {
    Post("sc_sector_refresh_quest.php", {{"id_sector", id_sector}}, done, refused);
}

void SectorRequests::ReqUniverse(Reply<ReqUniverseOutput> done, Refused refused) {
    Post("sc_universe.php", {}, done, refused);
}

void SectorRequests::DoSectorMove(bool is_uranium_move, int id_sector, bool is_free_move, Reply<SectorMoveOutput> done,
                                  Refused refused) {
    // Code 30 returns true and passes without a message; other refusals are shown as usual.
    const auto silently = [](const SectorMoveOutput& reply) { return reply.ecode == kAlreadyThere; };
    // She can't pay for a second flight meanwhile.
    Post("do_sector_move.php",
         {{"id_sector", id_sector}, {"is_uranium_move", is_uranium_move}, {"is_free_move", is_free_move}}, done,
         refused, {.onRefusal = silently, .loading = true});
}

void SectorRequests::ReqMyColony(Reply<ReqMyColonyOutput> done, Refused refused) {
    Post("sc_my_colony.php", {}, done, refused, {.loading = true});
}

void SectorRequests::DoColonyWithdraw(int id_colony, Reply<ReqColonyOutput> done, Refused refused) {
    Post("do_colony_withdraw.php", {{"id_colony", id_colony}, CcLevel()}, done, refused, {.loading = true});
}

// The numbers are changes, not totals: 5, -3 and 0 station five more of kind 401, bring three of
// kind 402 home and leave kind 403 alone.
void SectorRequests::DoColonyItctChange(int id_colony, int itctN1, int itctN2, int itctN3,
                                        Reply<ReqColonyItctOutput> done, Refused refused) {
    Post("do_colony_itct_change.php",
         {{"id_colony", id_colony}, {"itct_num_401", itctN1}, {"itct_num_402", itctN2}, {"itct_num_403", itctN3}}, done,
         refused, {.loading = true});
}
