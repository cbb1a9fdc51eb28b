// What src/requests offers by name, though nothing calls it at present.
#include "net/WWWServer.h"
#include "requests/BattleRequests.h"
#include "requests/EventRequests.h"
#include "requests/FormationRequests.h"
#include "requests/GuildRequests.h"
#include "requests/PackedParts.h"
#include "requests/PartRequests.h"
#include "requests/SectorRequests.h"
#include "requests/ShopRequests.h"
#include "requests/SocialRequests.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/GuildReplies.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/SectorReplies.h"
#include "shared/replies/SocialReplies.h"

void BattleRequests::ReqMonsterArena(int id_object, Reply<ReqMonsterArenaOutput> done, Refused refused) {
    Post("sc_object_monster_arena.php", {{"id_object", id_object}}, done, refused);
}

void EventRequests::DoAttend(Reply<DoAttendOutput> done, Refused refused) {
    // LanguageCode() supplies a whole field, name and value together, as IdUser() does in the
    // guild requests.
    Post("do_attend.php", {LanguageCode()}, done, refused);
}

void EventRequests::ReqServerModal(Reply<ReqServerModalOutput> done, Refused refused) {
    Post("sc_server_modal.php", {}, done, refused);
}

void EventRequests::DoCheckQuestModal(int id_lut_modal) {
    // Without callbacks the caller learns neither of an answer nor of a refusal.
    Post({"do_check_quest_modal.php", kChangesNothing}, {{"id_lut_modal", id_lut_modal}});
}

void FormationRequests::DoEquipSlotAdd(Reply<DoEquipSlotAddOutput> done, Refused refused) {
    Post("do_equip_slot_add.php", {}, done, refused);
}

// value1 and value2 are both sent whatever the change_type, so a caller fills in the one that
// doesn't matter too.
void GuildRequests::DoChangeGuildInfo(int id_guild, EGuildChangeType change_type, int value1, const std::string& value2,
                                      Reply<DoChangeGuildInfoOutput> done, Refused refused) {
    Post("do_change_guildinfo.php",
         {{"id_guild", id_guild}, IdUser(), {"change_type", change_type}, {"value1", value1}, {"value2", value2}}, done,
         refused);
}

// Guild, user and level all come from the caller. Unlike DoWithdrwGuild, it doesn't take the user
// from IdUser(), so it can speak for any player number.
void GuildRequests::DoJoinGuild(int test_id_guild, int test_id_user, int test_lv, Reply<DoJoinGuildOutput> done,
                                Refused refused) {
    Post("do_guild_join_test.php", {{"id_guild", test_id_guild}, {"id_user", test_id_user}, {"cc_level", test_lv}},
         done, refused);
}

void GuildRequests::ReqAcceptGuild(int id_guild, Reply<ReqAcceptGuildOutput> done, Refused refused) {
    Post("sc_accept_guild.php", {{"id_guild", id_guild}}, done, refused);
}

void GuildRequests::DoWithdrwGuild(int id_guild, Reply<DoWithdrwGuildOutput> done, Refused refused) {
    Post("do_withdrow_guild.php", {{"id_guild", id_guild}, IdUser()}, done, refused);
}

void PartRequests::ReqPartsRedesign(Reply<ReqPartsRedesignOutput> done, Refused refused) {
    // The reply brings its parts packed in ret_parts_data. This step spreads them into arr_Parts,
    // the list that GameManager::ReceivedReqPartsRedesign goes through, and so it is passed as
    // `before`.
    const auto unpack = [](ReqPartsRedesignOutput& reply) {
        reply.arr_Parts = PackedParts::OfRedesign(reply.ret_parts_data);
    };
    Post("sc_parts_redesign.php", {}, done, refused, {.before = unpack});
}

void PartRequests::DoItctConstructQueue() {
    // The clock and the session's key travel as one field: ticks of 500 and a key "abc" give
    // "500_abc". No callback is passed, so the caller hears nothing back.
    Post("do_itct_queue.php", {{"itct_queue_list", Concat(Clock::Ticks(), "_", WWWServer::instance()->skey)}});
}

void PartRequests::ReqItctStrg(Reply<ReqItctStrgOutput> done, Refused refused) {
    Post({"sc_itct_strg.php", {.inTurn = true}}, {}, done, refused);
}

void SectorRequests::ReqColonyItct(int id_colony, Reply<ReqColonyItctOutput> done, Refused refused) {
    Post("sc_colony_itct.php", {{"id_colony", id_colony}}, done, refused);
}

// The reply is of the type that GameManager::ReceivedBuyUraniumShop takes, which reads the new
// stocks from it.
void ShopRequests::DoBuyUranium(int id_lut_res_shop, Reply<BaseOutputWithRes> done, Refused refused) {
    Post("do_buy_uranium.php", {{"id_lut_res_shop", id_lut_res_shop}}, done, refused);
}

void EventRequests::DoAttendContinue(Reply<DoAttendContinueOutput> done, Refused refused) {
    // Attendance that was taken already, or is not on offer.
    static constexpr std::array kNothingToAttend = {49, 124};
    // True for the codes 49 and 124, false for another such as 50. Passed as onRefusal, it lets
    // these two expected outcomes be told from other refusals; a further code of that sort only
    // needs to join the array.
    const auto silently = [](const DoAttendContinueOutput& reply) {
        return std::ranges::count(kNothingToAttend, reply.ecode) > 0;
    };
    Post("do_attend_continue.php", {LanguageCode()}, done, refused, {.onRefusal = silently});
}

// Asks for a stretch of the ranking: start_idx says where it begins and list_num how many entries
// are wanted.
void SocialRequests::ReqMonsterSlayer(int start_idx, int list_num, Reply<ReqLegendaryShipOutput> done,
                                      Refused refused) {
    const auto unpack = [](ReqLegendaryShipOutput& reply) {
        // Each ranked ship carries its own packed parts, so they are unpacked one by one, before
        // `done` needs them. The const applies to the pointer, not to the ship, which is why
        // arrParts can be set.
        for (const auto& ship : reply.arr_slayer) ship->arrParts = PackedParts::OfRankedShip(ship->ret_parts_data);
    };
    Post("sc_monster_slayer.php", {{"start_idx", start_idx}, {"list_num", list_num}}, done, refused,
         {.before = unpack});
}
