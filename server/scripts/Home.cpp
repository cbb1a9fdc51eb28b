// What the home screen is built from.
#include "server/Script.h"
#include "server/rules/Colonies.h"
#include "server/rules/Craft.h"
#include "server/rules/Guilds.h"
#include "server/rules/Items.h"
#include "server/rules/Occasions.h"
#include "server/rules/Raids.h"
#include "server/rules/Repairs.h"
#include "server/rules/Rivals.h"
#include "server/rules/Seasons.h"
#include "server/rules/Ship.h"
#include "server/rules/Shops.h"
#include "server/rules/Space.h"
#include "server/rules/Stocks.h"
#include "server/rules/Story.h"
#include "server/rules/Time.h"
#include "server/tables/Stages.h"
#include "shared/PlainText.h"
#include "shared/Rules.h"
#include "shared/Trade.h"

namespace {

constexpr int kWinterFestival = 1;  // the event for which the game decorates the map
// The level at which some entries open without the story.
constexpr int kCentreForUniverse = 5, kCentreForCargoAdvert = 3, kCentreForWanted = 7, kCentreForGuild = 5,
              kCentreForCollection = 4;

const Script scBasic("sc_basic.php", [](Captain& captain, const Asked&) {
    ReqBasicOutput reply;
    // Totals fills in its share first and the lines below add the rest. told refers to the object
    // inside the reply, so whatever is written to it is sent.
    reply.arr_basic = Make<NxBasic>(Totals(captain, NxBasic{}));
    NxBasic& told = *reply.arr_basic;
    told.id_painting = captain.painting;
    told.id_sector = captain.sector;
    told.cargo_max_population = captain.hold;
    told.arr_item.MarkSent();
    for (const MyItem& item : captain.items) {
        // The place of an item is worked out for the reply only. It is written to a copy, so the
        // player's own item stays unchanged.
        auto copy = Make<MyItem>(item);
        // Looks for the item in the layout now in use. An item that is fitted nowhere there keeps
        // the id_parts and equip_order it came with. An id of 0 is ruled out, or such an item
        // would match any equip whose id_item is 0 too.
        for (const Place& place : PresentLayout(captain).places)
            for (const FormationEquip& equip : place.equips)
                if (equip.id_item == item.id_item && item.id_item) {
                    copy->id_parts = place.id_parts;
                    copy->equip_order = equip.index_order;
                }
        told.arr_item.push_back(copy);
    }
    told.spt_level = captain.shipLevel;
    told.ad_count = captain.adverts;
    told.ad_count_max = kMostAdverts;
    told.inven_num = captain.slots;
    told.is_push_on = captain.push;
    told.cc_max_level = kStageCount;
    told.national_flag = captain.flag;
    for (const NxEquipSlotUnLock& slot : MakingSlots())
        told.arr_equip_slot_unlock.push_back(Make<NxEquipSlotUnLock>(slot));
    // The game gets the seconds that are left, not the moment of the end.
    told.specialshop_time = static_cast<int>(SpecialShopEnd(captain) - captain.now);
    const WorldQuestState quest = WorldQuestOf(captain);
    told.worldquest_time = quest.secondsLeft;
    told.world_quest_sector = quest.sector;
    // Outside the festival id_event keeps its default.
    if (SecondsLeft(captain, Occasion::Festival) > 0) told.id_event = kWinterFestival;
    told.change_collector_uranium = Trade::kRefreshPrice;
    told.current_formation = captain.layout;
    told.max_index_formation = captain.layouts.Count();
    told.max_tron_itct = 2;
    // The logbook offers revenge for as long as it keeps the defeat: the story sends her there, however late she comes.
    told.hide_revenge_time = std::numeric_limits<int>::max();
    // The remainder is the time since the season began, so the difference is what is left of it.
    // 100 seconds into a season that is kSeasonSeconds - 100; at its very start it is the full
    // length and not 0.
    told.dt_reset = static_cast<int>(Rules::kSeasonSeconds - captain.now % Rules::kSeasonSeconds);
    told.max_inven_count = kMostSlots;
    told.creation_guild_uranium = Trade::kGuildPrice;
    told.max_guild_personnel = kMostComrades;
    told.max_guild_imit_remark = kLongestGuildRemark;
    told.rwd_rank_guild.assign(kGuildPrizes.begin(), kGuildPrizes.end());
    told.formation_uranium = LayoutPrices();
    // The two flags choose between orders on a production line and orders in the queue, which the
    // game gets here as separate lists.
    reply.arr_pd_itct = TellOrders(captain, true, false);
    reply.arr_pd_itct_queue = TellOrders(captain, false, true);
    reply.arr_itct = TellHangar(captain);
    return reply;
});

const Script scHome("sc_home.php", [](Captain& captain, const Asked&) {
    // Goes before everything else, so that whatever it changes in the captain is already in the
    // reply.
    ResumeStory(captain);
    const int centre = CentreLevel(captain);
    ReqHomeOneOutput reply;
    TellStory(captain, reply);
    reply.arr_home = Make<NxHomeData>();
    NxHomeData& told = *reply.arr_home;
    told.is_menu_construction = captain.tutorial != 0;  // The first chapter reveals it.
    // The numbers in captain.menus name the entries that the story has opened. Wanted and guild
    // don't look there: they open by level alone.
    told.is_menu_black = captain.menus.Contains(1);
    told.is_menu_interceptor = captain.menus.Contains(3);
    told.is_menu_cargo = captain.menus.Contains(4);
    // Captains of older saves have it from this level on, although their story never opened it.
    told.is_menu_collection = captain.menus.Contains(5) || centre >= kCentreForCollection;
    told.is_menu_equip = captain.menus.Contains(6);
    // Either road is enough: mission 5 done, or quest 2 among her quests.
    told.is_menu_black_inner = MissionDone(captain, 5) || captain.quests.Contains(2);
    told.is_menu_wanted = centre >= kCentreForWanted;
    told.is_menu_guild = centre >= kCentreForGuild;
    // Only advertised while the entry is still closed, the tutorial is over (-1) and the level is
    // reached. At level 4 with the tutorial over it shows, until 4 is among her menus. It reads
    // is_menu_cargo, which must be set above.
    told.is_cargo_ad = !told.is_menu_cargo && captain.tutorial == -1 && centre >= kCentreForCargoAdvert;
    told.is_able_universe_enter = centre >= kCentreForUniverse;
    told.my_colony_num = OwnColonies(captain);
    told.is_medal_pvp_able_me = 1;
    told.pvp_rank = RankOf(captain.medals);
    // The legends get their rank as a flag, the one at exactly kLegends included. Everybody below
    // gets 0.
    told.pvp_flag = told.pvp_rank <= Rivals::kLegends ? told.pvp_rank : 0;
    told.tutorial_step = captain.tutorial;
    return reply;
});

// The dots that say where something new waits. Of mails it tells how many, so that the game can count them down.
std::string Notices(const Captain& captain) {
    const bool rumor = std::any_of(captain.rumors.begin(), captain.rumors.end(),
                                   [](const Rumor& one) { return !one.is_check_notice; });
    const auto mails = std::ranges::count_if(captain.mails, [&](const Mail& one) { return Waits(one, captain); });
    // One unread battle is enough for the dot.
    const bool log =
        std::any_of(captain.logs.begin(), captain.logs.end(), [](const BattleLog& one) { return !one.is_confirm; });
    // A mission counts from its completion until its reward is fetched.
    const bool mission = std::any_of(captain.missions.begin(), captain.missions.end(),
                                     [](const Mission& one) { return one.complete && !one.rewarded; });
    // The level is tested as well as the table, so a hunt stored in the captain stays hidden until
    // the wanted entry opens. Without a valid hunt a 0 holds its place in the text.
    const bool isAnyWanted = CentreLevel(captain) >= kCentreForWanted && Numbers().dicLUTArrest.Contains(captain.hunt);
    const int hunt = isAnyWanted ? captain.hunt : 0;
    std::string made;
    // Something whose end is exactly now counts as made already.
    for (const Making& making : captain.makings)
        if (making.end <= captain.now) AddEntry(made, std::to_string(making.item.id_item));
    // The fields are told by position: rumour, mission, log, number of mails, hunt, then what is
    // made. A new rumour, an unread battle and 3 mails give 1_0_1_3_0_ when nothing is made. The
    // last underscore stays even then, so the sixth field is there but empty.
    return Join({rumor, mission, log, static_cast<int>(mails), hunt}, '_') + '_' + made;
}

const Script scSubHome("sc_sub_home.php", [](Captain& captain, const Asked&) {
    ReqSubHomeOutput reply;
    reply.is_black_box_complete_notice = captain.missionNews;
    reply.is_colony_have = OwnColonies(captain) > 0;
    reply.ret_colony_mail = PackDeliveries(captain);
    reply.ret_home_notice = Notices(captain);
    reply.ret_server_modal = PackNotices(captain);
    reply.my_tier = TierOf(captain);
    reply.medal = captain.medals;
    reply.my_rank = RankOf(captain.medals);
    // 0 tells the game that she is in no guild.
    reply.id_guild = captain.guild.id;
    reply.id_guild_position = static_cast<int>(captain.guild.position);
    reply.guild_emblem = captain.guild.emblem;
    reply.emblem_color = captain.guild.colour;
    reply.guild_name = captain.guild.name;
    // Added up over the waves of her guild, so it stays 0 only when no reward waits in any of
    // them.
    for (const Wave& wave : captain.guild.waves) reply.is_raid_reward += RewardWaits(captain, wave);
    return reply;
});

const Script scPartsRepair("sc_parts_repair.php", [](Captain& captain, const Asked&) {
    ReqSptRepairOutput reply;
    // The same list that the repair requests send back, here without ordering anything.
    reply.arr_broken_parts = TellBroken(captain);
    return reply;
});

const Script doTutorialStep("do_tutorial_step.php", [](Captain& captain, const Asked& asked) {
    constexpr int chapters = 6;
    const int step = asked["tutorial_step"].AsInt();
    // -1 means that the tutorial is over, and nothing sent here can reopen it. Until then step 4
    // is stored as 4, a step of 6 or more ends it and a negative one becomes 0. A smaller step
    // than the present one is accepted.
    if (captain.tutorial != -1) captain.tutorial = step >= chapters ? -1 : std::max(0, step);
    // Comes after the new step is stored and before the reply is put together, so that story and
    // notices already show what it opened.
    OpenQuests(captain);
    DoTutorialStepOutput reply;
    TellStory(captain, reply);
    reply.ret_home_notice = Notices(captain);
    return reply;
});

const Script doNicknameChange("do_nickname_change.php", [](Captain& captain, const Asked& asked) {
    const std::string name = asked["nickname"].AsText();
    // A blank name is refused with a reason of its own, before it is looked up among the rivals.
    if (IsBlank(name)) Refuse(33, Why::NameEmpty);
    if (Rivals::Named(name)) Refuse(3, Why::NameTaken);
    captain.name = name;
    return BaseOutput{};
});

// What the settings and the part panel change: 2 the flag, 114 the name of a part.
const Script doChangeInfo("do_change_info.php", [](Captain& captain, const Asked& asked) {
    constexpr int flag = 2, partName = 114;
    // A type other than these two changes nothing and still gets a normal reply.
    const int type = asked["change_type"].AsInt();
    const std::string value = asked["change_value"].AsText();
    if (type == flag) {
        // Whether it is free is read from the old flag, so this has to come before the assignment.
        // Every later choice costs, even of the flag she already has.
        if (!captain.flag.empty()) PayUranium(captain, Trade::kFlagPrice);  // the first one is free
        captain.flag = value;
    }
    // PartOf gives a reference to the player's own part, so the name is written straight into it.
    if (type == partName) PartOf(captain, asked["change_value2"].AsInt()).name = value;
    return BaseOutput{};
});

const Script doChangePainting("do_change_painting.php", [](Captain& captain, const Asked& asked) {
    const int paint = asked["id_painting"].AsInt();
    // Ownership is checked before the price is taken, so a paint she lacks costs nothing.
    if (!HasPaint(captain, paint)) Refuse(95, Why::NoItem);
    PayUranium(captain, Trade::kPaintPrice);
    captain.painting = paint;
    DoChangePaointingOutput reply;
    // Read after the payment, so that the game shows what is left.
    reply.uranium_num = captain.stocks.uranium;
    return reply;
});

}  // namespace
