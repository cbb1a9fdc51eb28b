// Others: battle logs, their ships and rankings.
#include "server/Script.h"
#include "server/rules/Fleet.h"
#include "server/rules/Membership.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"

namespace {

// Shows the player beside the other captains: past battles and their comments, the ship of either
// side, and the ranking by medals. The battle scripts read and mark captain.logs in place, whereas
// times go out as seconds passed, worked out on copies. The ranking is built anew for each request
// from a copy of the rivals, into which the player is put as one more Rival, so that the same Tell
// describes everybody.
const Script scBattleLog("sc_battle_log.php", [](Captain& captain, const Asked& asked) {
    const auto [first, end] = PageOf(asked["start_idx"], asked["list_num"], captain.logs.Count());
    ReqBattleLogOutput reply;
    reply.arr_battle_log.MarkSent();
    for (int i = first; i < end; ++i) {
        // Places count from 1 at the back of the list: with ten logs, place 1 is logs[9] and place
        // 10 is logs[0]. A place 0 would point past the end. The copies are taken before the logs
        // are marked as confirmed, so this reply still carries the old marks.
        auto log = Make<BattleLog>(captain.logs[captain.logs.size() - static_cast<size_t>(i)]);
        log->dt = captain.now - log->dt;
        log->dt_user_1_com = captain.now - log->dt_user_1_com;
        log->dt_user_2_com = captain.now - log->dt_user_2_com;
        reply.arr_battle_log.push_back(log);
    }
    // Whoever has seen the list need not tap each attack to be rid of the dot.
    for (BattleLog& log : captain.logs) log.is_confirm = 1;
    return reply;
});

const Script doBattleComment("do_battle_comment.php", [](Captain& captain, const Asked& asked) {
    for (BattleLog& log : captain.logs) {
        if (log.id_pvp_result != asked["id_pvp_result"].AsInt()) continue;
        // my_order says which of the two sides the player was, and so which comment is the
        // player's own. It can be written once; a second attempt is refused before anything
        // changes.
        Text& comment = log.my_order == 1 ? log.user_1_comment : log.user_2_comment;
        if (!comment.empty()) Refuse(93, Why::Commented);
        comment = asked["comment"].AsText();
        (log.my_order == 1 ? log.dt_user_1_com : log.dt_user_2_com) = captain.now;
        return BaseOutput{};
    }
    Refuse(93);
});

const Script doCheckNoticeBattleLog("do_check_notice_battle_log.php", [](Captain& captain, const Asked& asked) {
    for (BattleLog& log : captain.logs)
        if (log.id_pvp_result == asked["id_pvp_result"].AsInt()) log.is_confirm = 1;
    return BaseOutput{};
});
const Script doReadBattleNoti("do_read_battle_noti.php", [](Captain& captain, const Asked&) {
    captain.unheardAttacks.clear();
    return BaseOutput{};
});

const Script scBattleLogShip("sc_battle_log_ship.php", [](Captain& captain, const Asked& asked) {
    const int id = asked["id_you_user"].AsInt();
    BattleLogShipOutput reply;
    // Stays empty when the id belongs neither to the player nor to a rival; the request still
    // succeeds.
    reply.ret_parts_data = "";
    reply.id_guild = TellGuildOf(captain, id, reply);
    if (id == captain.id) {
        reply.ret_parts_data = PackShort(TellShip(captain));
        reply.id_painting = captain.painting;
    } else if (const Rival* rival = Rivals::Find(id)) {
        // The ship of a rival is worked out from level, id and legend, while the player's is told
        // as it stands.
        reply.ret_parts_data = PackShort(fleet::Cruiser(rival->level, rival->id, rival->legend));
        reply.id_painting = rival->painting;
    }
    return reply;
});

int TierInList(const Captain& captain, const Rival& rival) {
    return rival.id == captain.id ? TierOf(captain) : TierOf(rival.medals);
}

Shared<NxRank> Tell(const Captain& captain, const Rival& rival) {
    auto told = Make<NxRank>();
    told->id_user = rival.id;
    told->name = rival.name;
    told->medal = rival.medals;
    told->level = rival.level;
    told->atk_suc_num = rival.wins;
    told->def_suc_num = rival.defences;
    told->id_sector = rival.sector;
    told->national_flag = rival.flag;
    told->id_painting = rival.painting;
    TellGuildOf(captain, rival.id, *told);
    told->tier = TierInList(captain, rival);
    return told;
}

// Fields not named here, such as legend, keep the defaults of Rival.
Rival Me(const Captain& captain) {
    return {.id = captain.id,
            .name = captain.name,
            .flag = captain.flag.empty() ? "00" : captain.flag,
            .level = CentreLevel(captain),
            .medals = captain.medals,
            .wins = captain.wins,
            .defences = captain.defences,
            .sector = captain.sector,
            .painting = captain.painting};
}

// The whole league, or the captains of the player's own tier. The first page asks for place 0, the next ones from 11
// on.
const Script scRank("sc_rank.php", [](Captain& captain, const Asked& asked) {
    std::vector<Rival> all = Rivals::All();
    // Relies on the rivals being sorted by falling medals. The player goes before the first who
    // has no more, and so wins a tie: with 700 medals among 900, 700 and 400 the place is the
    // second.
    const auto place =
        std::find_if(all.begin(), all.end(), [&](const Rival& rival) { return rival.medals <= captain.medals; });
    all.insert(place, Me(captain));
    const int tier = TierOf(captain);
    if (asked["is_league_rank"].AsInt())
        std::erase_if(all, [&](const Rival& rival) { return TierInList(captain, rival) != tier; });
    RankOutput reply;
    reply.my_tier = tier;
    reply.my_medal = captain.medals;
    // Counted after the filter, so in the league list it is the place within the tier. The player
    // is always found: TierInList gives that row the very tier the filter keeps.
    reply.my_rank = 1 + static_cast<int>(std::ranges::find(all, captain.id, &Rival::id) - all.begin());
    reply.arr_rank.MarkSent();
    const auto [first, end] = PageOf(asked["start_idx"], asked["list_num"], static_cast<int>(all.size()));
    for (int i = first; i < end; ++i) reply.arr_rank.push_back(Tell(captain, all[static_cast<size_t>(i - 1)]));
    return reply;
});

}  // namespace
