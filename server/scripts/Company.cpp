// Others: battle logs, their ships, rankings and chat.
#include "engine/basics/Format.h"
#include "server/Accounts.h"
#include "server/Script.h"
#include "server/rules/Fleet.h"
#include "server/rules/Numbers.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"

namespace {

const Script scBattleLog("sc_battle_log.php", [](Captain& captain, const JsonValue& asked) {
    const auto [first, end] = PageOf(asked["start_idx"], asked["list_num"], captain.logs.Count());
    ReqBattleLogOutput reply;
    reply.arr_battle_log.MarkSent();
    for (int i = first; i < end; ++i) {
        auto log = Make<BattleLog>(captain.logs[captain.logs.size() - static_cast<size_t>(i)]);
        log->dt = captain.now - log->dt;
        log->dt_user_1_com = captain.now - log->dt_user_1_com;
        log->dt_user_2_com = captain.now - log->dt_user_2_com;
        reply.arr_battle_log.push_back(log);
    }
    return reply;
});

const Script doBattleComment("do_battle_comment.php", [](Captain& captain, const JsonValue& asked) {
    for (BattleLog& log : captain.logs) {
        if (log.id_pvp_result != asked["id_pvp_result"].AsInt()) continue;
        Text& comment = log.my_order == 1 ? log.user_1_comment : log.user_2_comment;
        if (!comment.empty()) Refuse(93, Why::Commented);
        comment = asked["comment"].AsText();
        (log.my_order == 1 ? log.dt_user_1_com : log.dt_user_2_com) = captain.now;
        return BaseOutput{};
    }
    Refuse(93);
});

const Script doCheckNoticeBattleLog("do_check_notice_battle_log.php", [](Captain& captain, const JsonValue& asked) {
    for (BattleLog& log : captain.logs)
        if (log.id_pvp_result == asked["id_pvp_result"].AsInt()) log.is_confirm = 1;
    return BaseOutput{};
});
const Script doReadBattleNoti("do_read_battle_noti.php", [](Captain& captain, const JsonValue&) {
    for (BattleLog& log : captain.logs) log.is_confirm = 1;
    return BaseOutput{};
});

const Script scBattleLogShip("sc_battle_log_ship.php", [](Captain& captain, const JsonValue& asked) {
    const int id = asked["id_you_user"].AsInt();
    BattleLogShipOutput reply;
    reply.ret_parts_data = "";
    reply.guild_name = "";
    if (id == captain.id) {
        reply.ret_parts_data = PackShort(TellShip(captain));
        reply.id_painting = captain.painting;
    } else if (const Rival* rival = Rivals::Find(id)) {
        reply.ret_parts_data = PackShort(fleet::Cruiser(rival->level, rival->id));
        reply.id_painting = rival->painting;
    }
    return reply;
});

Shared<NxRank> Tell(const Rival& rival) {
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
    told->guild_name = "";
    told->tier = TierOf(rival.medals);
    return told;
}

Rival Me(const Captain& captain) {
    return {captain.id,
            captain.name,
            captain.flag.empty() ? "00" : captain.flag,
            CentreLevel(captain),
            captain.medals,
            captain.wins,
            captain.defences,
            captain.sector,
            captain.painting,
            0};
}

// The whole league, or the captains of the player's own tier. The first page asks for place 0, the next ones from 11
// on.
const Script scRank("sc_rank.php", [](Captain& captain, const JsonValue& asked) {
    std::vector<Rival> all = Rivals::All();
    const auto place =
        std::find_if(all.begin(), all.end(), [&](const Rival& rival) { return rival.medals <= captain.medals; });
    all.insert(place, Me(captain));
    const int tier = TierOf(captain.medals);
    if (asked["is_league_rank"].AsInt())
        std::erase_if(all, [tier](const Rival& rival) { return TierOf(rival.medals) != tier; });
    RankOutput reply;
    reply.my_tier = tier;
    reply.my_medal = captain.medals;
    reply.my_rank = RankOf(captain.medals);
    reply.arr_rank.MarkSent();
    const auto [first, end] = PageOf(asked["start_idx"], asked["list_num"], static_cast<int>(all.size()));
    for (int i = first; i < end; ++i) reply.arr_rank.push_back(Tell(all[static_cast<size_t>(i - 1)]));
    return reply;
});

// Three channels: everybody, a sector, a guild. Now and then somebody has something to say, most of all when spoken to.
struct Channel {
    int last = 0;
    int64_t spoken = 0;
    List<NxChat> lines;
};

Channel& ChannelOf(int sector) {
    static std::map<int, Channel> channels;
    return channels[sector];
}

void Say(Channel& channel, const std::string& name, const std::string& words, int id_user, int flag = 0) {
    constexpr size_t longest = 50;
    NxChat line(++channel.last, 0, flag, name, words, 0, id_user);
    line.language_code = 10;
    channel.lines.push_back(line);
    channel.spoken = Accounts::Here().now;
    if (channel.lines.size() > longest) channel.lines.erase(channel.lines.begin());
}

void Chatter(Channel& channel) {
    constexpr int64_t silence = 180;
    // clang-format off
    static const std::vector<std::string> remarks = {
        "Anybody else stuck at command centre 9?", "Two lasers on one side, never again.", "Selling advice. First one is free.",
        "The Zeta patrols are in a mood today.", "My hangar is full and my store is empty.", "Who keeps buying all the jet engines?",
        "Moved my shields to the front. Best day of my life.", "There is a monster in this sector that looks like my uncle."};
    // clang-format on
    if (Accounts::Here().now - channel.spoken < silence) return;
    const Rival& somebody = Dice::Pick(Rivals::All());
    Say(channel, somebody.name, Dice::Pick(remarks), somebody.id);
}

void AnswerTo(Channel& channel, const std::string& name) {
    static const std::vector<std::string> answers = {"Hello {0}!",
                                                     "True, {0}.",
                                                     "Somebody should write that down.",
                                                     "Try a second aegis shield, {0}.",
                                                     "Ha!",
                                                     "Not in this sector, {0}.",
                                                     "Good luck out there."};
    const Rival& somebody = Dice::Pick(Rivals::All());
    Say(channel, somebody.name, Format(Dice::Pick(answers), name), somebody.id);
}

// Only what the game has not seen yet, the newest first.
ChatOutput NewLines(const Channel& channel, int seen) {
    ChatOutput reply;
    reply.id_chat_last = channel.last;
    reply.arr_chat.MarkSent();
    for (auto line = channel.lines.rbegin(); line != channel.lines.rend() && line->id_chat > seen; ++line)
        reply.arr_chat.push_back(Make<NxChat>(*line));
    return reply;
}

const Script scChat(
    "sc_chat.php",
    [](Captain&, const JsonValue& asked) {
        Channel& channel = ChannelOf(asked["id_sector"].AsInt());
        Chatter(channel);
        return NewLines(channel, asked["id_chat"].AsInt());
    },
    Script::For::Anybody);

const Script doChat(
    "do_chat.php",
    [](Captain&, const JsonValue& asked) {
        Channel& channel = ChannelOf(asked["id_sector"].AsInt());
        const std::string name = asked["user_name"].AsText();
        Say(channel, name, asked["msg"].AsText(), asked["id_user"].AsInt(), asked["pvp_flag"].AsInt());
        if (Dice::Chance(70)) AnswerTo(channel, name);
        return NewLines(channel, asked["id_chat"].AsInt());
    },
    Script::For::Anybody);

const Script scSystemMsg(
    "sc_system_msg.php",
    [](Captain&, const JsonValue& asked) {
        SystemMsgOutput reply;
        reply.id_system_msg_last = asked["id_system_msg"].AsInt();
        reply.arr_msg.MarkSent();
        reply.server_time = static_cast<int>(Accounts::Here().now);
        return reply;
    },
    Script::For::Anybody);

}  // namespace
