// The back rooms of the black market: selling to the dealer, the game of numbers, and the lists of famous ships.
#include "server/Script.h"
#include "server/rules/Fleet.h"
#include "server/rules/Items.h"
#include "server/rules/Membership.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Shops.h"
#include "server/rules/Space.h"
#include "server/rules/Stocks.h"
#include "server/rules/Time.h"
#include "shared/Trade.h"

namespace {

const Script doSellBlueprint("do_sell_blueprint.php", [](Captain& captain, const Asked& asked) {
    SellItem(captain, asked["id_lut_item"].AsInt(), asked["num"].AsInt());
    DoSellBlueprintOutput reply;
    reply.arr_bp_item = ShopOffers(captain, asked["is_bp"].AsInt() == 1);
    return Totals(captain, reply);
});

// A round of the game lasts a day. Nobody else plays, so the winning number follows from the round.
const Script scPickGame("sc_pick_game.php", [](Captain& captain, const Asked&) {
    constexpr int64_t kDay = 86'400, kRoundsPerYear = 365;
    const int64_t today = Today(captain);
    ReqPickGameOutput reply;
    reply.pre_round = static_cast<int>(today % kRoundsPerYear);
    reply.cur_round = reply.pre_round + 1;
    reply.cur_dt_end = (today + 1) * kDay - captain.now;
    reply.pre_picked_num = 1 + static_cast<int>(today * 7'919 % 97);
    reply.my_cur_pick_num = captain.numberDay == today ? captain.number : 0;
    reply.my_pre_pick_num = captain.numberDay == today - 1 ? captain.number : 0;
    return reply;
});

const Script doPickGameEnter("do_pick_game_enter.php", [](Captain& captain, const Asked& asked) {
    const int number = asked["pick_num"].AsInt();
    if (number < 1 || number > Trade::kHighestPickGameNumber || captain.numberDay == Today(captain))
        Refuse(0, Why::WrongState);
    captain.number = number;
    captain.numberDay = Today(captain);
    return BaseOutput{};
});

// The league and the slayers name more of each part than the legends do.
std::string PackRanked(const List<Shared<Parts>>& ship) {
    constexpr int kUnbroken = 100, kComplete = 1;
    std::string text;
    for (const Shared<Parts>& part : ship) {
        if (!text.empty()) text += '@';
        text +=
            Join({part->id_parts, part->kind_parts, part->level, kUnbroken, part->x, part->y, 0, 0, kComplete}, '_');
    }
    return text;
}

// One page of a list of famous ships. `complete` adds what only that kind of list says about the ship at a place.
template <class Legend, class Complete>
List<Shared<Legend>> PageOfLegends(const Asked& asked, Complete complete) {
    const auto [first, end] = PageOf(asked["start_idx"], asked["list_num"], Rivals::kLegends);
    List<Shared<Legend>> page;
    page.MarkSent();
    for (int place = first; place < end; ++place) {
        const Rival& rival = Rivals::Legend(place);
        Legend& told = *page.emplace_back(Make<Legend>());
        told.id_user = rival.id;
        told.name = Rivals::All()[static_cast<size_t>(place - 1)].name;
        told.national_flag = rival.flag;
        told.id_painting = rival.painting;
        const List<Shared<Parts>> ship = fleet::Cruiser(rival.level, rival.id);
        told.ret_parts_data = std::is_same_v<Legend, LegendaryDeath> ? PackShort(ship) : PackRanked(ship);
        told.guild_name = "";
        complete(told, rival, place);
    }
    return page;
}

List<Shared<LeaguePvp>> LeagueShips(const Asked& asked) {
    return PageOfLegends<LeaguePvp>(asked, [](LeaguePvp& told, const Rival& rival, int) {
        told.id_sector = rival.sector;
        told.medal = rival.medals;
        told.suc_attack = rival.wins;
        told.suc_def = rival.defences;
    });
}

List<Shared<LegendarySlayer>> MonsterSlayers(const Asked& asked) {
    return PageOfLegends<LegendarySlayer>(asked, [](LegendarySlayer& told, const Rival& rival, int place) {
        constexpr int kBestKillPoints = 50'000;
        told.id_sector = rival.sector;
        told.kill_point = kBestKillPoints / place;
    });
}

// Every third legend flies without a captain: it has no user but a dummy, and a text key for its name. The player
// holds the place of her rank, if that is high enough.
List<Shared<LegendaryDeath>> LegendShips(const Captain& captain, const Asked& asked) {
    return PageOfLegends<LegendaryDeath>(asked, [&captain](LegendaryDeath& told, const Rival& ship, int place) {
        constexpr int kCaptainless = 3;
        told.id_sector = ship.sector;
        told.level = ship.level;
        if (place == RankOf(captain.medals)) {
            told.id_user = captain.id;
            told.name = captain.name;
            told.national_flag = captain.flag;
            told.id_painting = captain.painting;
            told.ret_parts_data = PackShort(TellShip(captain));
            told.id_sector = captain.sector;
            told.level = CentreLevel(captain);
            told.id_guild = TellGuildOf(captain, captain.id, told);
        } else if (place % kCaptainless == 0) {
            told.id_dummy = std::exchange(told.id_user, 0);
            told.name = ship.name;
        } else {
            told.id_guild = TellGuildOf(captain, Rivals::All()[static_cast<size_t>(place - 1)].id, told);
        }
    });
}

const Script scLegendaryShip("sc_legendary_ship.php", [](Captain& captain, const Asked& asked) {
    ReqLegendaryShipOutput reply;
    reply.arr_league = LeagueShips(asked);
    reply.arr_slayer = MonsterSlayers(asked);
    reply.arr_pvp = LegendShips(captain, asked);
    reply.arr_diplomacy = PageOfLegends<LegendaryDiplomacy>(
        asked, [](LegendaryDiplomacy& told, const Rival&, int place) { told.diplomacy_flag = place; });
    return reply;
});

const Script scLeagueShip("sc_league_ship.php", [](Captain&, const Asked& asked) {
    ReqLegendaryShipOutput reply;
    reply.arr_league = LeagueShips(asked);
    return reply;
});

const Script scMonsterSlayer("sc_monster_slayer.php", [](Captain&, const Asked& asked) {
    ReqLegendaryShipOutput reply;
    reply.arr_slayer = MonsterSlayers(asked);
    return reply;
});

}  // namespace
