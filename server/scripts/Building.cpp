// Parts built, raised, sold and moved, and the construction ship.
#include "server/Script.h"
#include "server/rules/Craft.h"
#include "server/rules/Factories.h"
#include "server/rules/Items.h"
#include "server/rules/Repairs.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Shops.h"
#include "server/rules/Stocks.h"
#include "server/rules/Story.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"
#include "shared/Trade.h"

namespace {

// Cancelling gives back by the same numbers, so a cancelled work returns as many pairs as it took.
constexpr int kPairsForBuilding = 6, kPairsForUpgrade = 1;  // of a blueprint set that the work uses up

// One part of any listed kind is enough, and a kind with an empty list needs none.
bool HasForerunner(const Captain& captain, int kind) {
    const auto forerunners = Rules::Forerunners(kind);
    return forerunners.empty() ||
           std::ranges::any_of(forerunners, [&captain](int other) { return CountOfKind(captain, other) > 0; });
}

// The ship's level sets how many robots may be busy at once. If the numbers have no row for that
// level, no limit applies.
void NeedRobot(const Captain& captain) {
    const auto ship = Numbers().GetLUTSPT(captain.shipLevel);
    if (ship && BusyRobots(captain) >= ship->max_build_num) Refuse(0, Why::RobotsBusy);
}

// Everything that can forbid a new part apart from its price and blueprints. It changes nothing,
// so it must run before anything is taken.
void CheckBuilding(const Captain& captain, const GeneralLUTParts& row) {
    const int centre = CentreLevel(captain);
    if (CountOfKind(captain, row.kind_parts) >= Numbers().GetLutPartsNumLimit(row.kind_parts, centre))
        Refuse(11, Why::TooManyParts);
    if (centre < row.cc_level_limit) Refuse(11, Why::LowCentre);
    const auto rowOfCentre = Numbers().GetGeneralParts(Comandcenter, centre);
    // Reaching the limit exactly is allowed: with a limit of 100 and a population of 95, a part of
    // 5 passes and one of 6 is refused.
    if (rowOfCentre->max_population_parts < Population(captain, false) + row.population_parts)
        Refuse(11, Why::TooManyParts);
    if (!HasForerunner(captain, row.kind_parts)) Refuse(11);
    NeedRobot(captain);
}

// The level stays as it was until FinishWork, and workEnd is a moment on the server's clock, not a
// duration.
void StartWork(Captain& captain, OwnPart& part, int seconds) {
    part.working = true;
    part.workEnd = captain.now + seconds;
}

// The one place where a work raises the level: a new part goes from 0 to 1, an older one from 4 to
// 5. Price and time must have been checked by the caller.
void FinishWork(Captain& captain, OwnPart& part) {
    part.working = false;
    part.harvested = captain.now;
    ++part.level;
    // After the level has risen, so that quests are opened by the state the player has now.
    OpenQuests(captain);
    if (part.kind == IC_production) SettleCraft(captain);  // A new line takes the next order at once.
}

// Tells a work that has just begun. Call it after paying, as the totals are read here. The level
// is still the old one, 0 for a new part, and the end travels as seconds left.
ConstructOutput Work(const Captain& captain, const OwnPart& part) {
    auto reply = Totals<ConstructOutput>(captain);
    reply.id_parts = part.id;
    reply.kind_parts = part.kind;
    reply.level = part.level;
    reply.durability = part.durability;
    reply.x = part.x;
    reply.y = part.y;
    reply.dt_upgrade_end = part.workEnd - captain.now;
    return reply;
}

const Script doPartsConstruct("do_parts_construct.php", [](Captain& captain, const Asked& asked) {
    const auto row = Numbers().GetGeneralParts(asked["kind_parts"].AsInt(), 1);
    const auto shown = row ? Numbers().GetLUTParts(row->kind_parts) : Shared<LUTParts>();
    // An unknown kind leaves `row` empty and therefore `shown` too, so this one test also guards
    // the uses of `row` below.
    if (!shown || !shown->is_open) Refuse(11);
    CheckBuilding(captain, *row);
    TakeSet(captain, row->upgrade_bp_set, kPairsForBuilding);
    Pay(captain, Prices::OfStep(*row), asked["is_uranium_buy"].AsInt() > 0);
    // Level 0 marks a part that has never been finished; the two cancelling scripts tell building
    // from upgrading by it. Price and time come from the row of level 1.
    OwnPart& part = AddPart(captain, row->kind_parts, 0, asked["x"].AsInt(), asked["y"].AsInt());
    StartWork(captain, part, row->upgrade_sec);
    return Work(captain, part);
});

const Script doPartsUpgrade("do_parts_upgrade.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    if (part.working) Refuse(21, Why::WrongState);
    const auto row = NextRowOf(part);
    // The centre itself is exempt, because its own level cannot be the condition for raising it.
    if (part.kind != Comandcenter && CentreLevel(captain) < row->cc_level_limit) Refuse(21, Why::LowCentre);
    NeedRobot(captain);
    TakeSet(captain, row->upgrade_bp_set, kPairsForUpgrade);
    Pay(captain, Prices::OfStep(*row), asked["is_uranium_upgrade"].AsInt() > 0);
    // Emptied before the work begins, because FinishWork sets `harvested` anew and what the part
    // had made until now would be forgotten.
    EmptyFactory(captain, part);
    StartWork(captain, part, row->upgrade_sec);
    return Work(captain, part);
});

// The price of finishing now. The game may already count a second less than the server.
int64_t Rush(Captain& captain, const OwnPart& part) {
    if (!part.working) Refuse(13, Why::NotBuilding);
    // A work stays `working` past its end until FinishWork is called, so the time left can be
    // negative; -3 seconds are priced as 0.
    const int64_t price = Prices::UraniumFromTime(std::max<int64_t>(0, part.workEnd - captain.now), true);
    PayUranium(captain, price);
    return price;
}

const Script doPartsConstructFinish("do_parts_construct_finish.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    // Before FinishWork, which clears the `working` flag that Rush insists on.
    Rush(captain, part);
    FinishWork(captain, part);
    auto reply = Totals<BaseOutputWithPartsID>(captain);
    reply.id_parts = part.id;
    return reply;
});

const Script doPartsUpgradeFinish("do_parts_upgrade_finish.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    Rush(captain, part);
    FinishWork(captain, part);
    auto reply = Totals<DoPartsUpgradeFinishOutput>(captain);
    reply.id_parts = part.id;
    reply.is_event_update = 1;
    // After FinishWork, so that the events in the reply already take the new level into account.
    TellStory(captain, reply);
    return reply;
});

// The end of a work that has run its full time, for new parts and upgrades alike; nothing is paid.
const Script doPartsUpgradeComplete("do_parts_upgrade_complete.php", [](Captain& captain, const Asked& asked) {
    constexpr int64_t clocksDiffer = 2;
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    if (!part.working) Refuse(14, Why::NotBuilding);
    // The game's clock may run a little ahead: at moment 1000 a work ending at 1002 is accepted,
    // one ending at 1003 is refused.
    if (part.workEnd > captain.now + clocksDiffer) Refuse(14, Why::WrongState);
    FinishWork(captain, part);
    DoPartsUpgradeComeleteOutput reply;
    reply.id_parts = part.id;
    reply.is_event_update = 1;
    TellStory(captain, reply);
    return reply;
});

const Script doPartsConstructCancel("do_parts_construct_cancel.php", [](Captain& captain, const Asked& asked) {
    // A copy, because the part itself is removed below.
    const OwnPart part = PartOf(captain, asked["id_parts"].AsInt());
    // A part above level 0 is being upgraded, not built, and must not vanish with the cancelled
    // work.
    if (!part.working || part.level != 0) Refuse(12, Why::NotBuilding);
    const auto row = RowOf(part);
    StoreOrSend(captain, Prices::OfStep(*row));
    RemovePart(captain, part.id);
    auto reply = Totals<BaseOutputWithMyItem>(captain);
    reply.arr_item = GiveSet(captain, row->upgrade_bp_set, kPairsForBuilding);
    return reply;
});

const Script doPartsUpgradeCancel("do_parts_upgrade_cancel.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    if (!part.working || part.level == 0) Refuse(22, Why::NotBuilding);
    // The level has not risen yet, so this is the same row that the upgrade was paid by: for a
    // part going from 4 to 5, the row of level 5.
    const auto row = NextRowOf(part);
    StoreOrSend(captain, Prices::OfStep(*row));
    // The part remains at its old level. `workEnd` keeps its old value, which means nothing while
    // `working` is false.
    part.working = false;
    auto reply = Totals<BaseOutputWithMyItem>(captain);
    reply.arr_item = GiveSet(captain, row->upgrade_bp_set, kPairsForUpgrade);
    return reply;
});

// The last factory of its kind keeps the crew alive.
bool Sellable(const Captain& captain, const OwnPart& part) {
    // Of two factories of one kind either may be sold, but then the other must stay.
    return !Rules::StaysOnShip(part.kind) && (!kProducerParts.Has(part.kind) || CountOfKind(captain, part.kind) > 1);
}

const Script doPartsDelete("do_parts_delete.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    if (part.working) Refuse(43, Why::WrongState);  // Its price would be lost.
    if (!Sellable(captain, part)) Refuse(43, Why::NotSellable);
    Store(captain, Prices::OfSale(Numbers(), part.kind, part.level));  // The game has warned her.
    // While the part still exists, so that no repair order is left for a part that is gone.
    if (IsRepairOrdered(part)) CancelRepair(captain, part);
    EmptyFactory(captain, part);  // Last: it may fill a store above its limit, and the price would find no room.
    // `part` refers to the removed part from here on, so the reply is made from the captain alone.
    RemovePart(captain, part.id);
    return Totals<BaseOutputWithRes>(captain);
});

const Script doFormationRedesign("do_formation_redesign.php", [](Captain& captain, const Asked& asked) {
    MovePart(captain, PartOf(captain, asked["id_parts"].AsInt()), asked["x"].AsInt(), asked["y"].AsInt());
    return BaseOutput{};
});
const Script doPartsRedesignSesCheck("do_parts_redesign_ses_check.php",
                                     [](Captain&, const Asked&) { return BaseOutput{}; });

const Script doPartsCargoIn("do_parts_cargo_in.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    if (Rules::StaysOnShip(part.kind) || part.working || part.repairEnd > 0) Refuse(42, Why::WrongState);
    // The hold is measured in population, not in parts: with room for 20 and 15 inside, a part of
    // 5 still fits and one of 6 does not.
    if (captain.hold < Population(captain, true) + RowOf(part)->population_parts) Refuse(42, Why::HoldFull);
    IntoHold(captain, part);
    return BaseOutput{};
});

// Leaving the hold is a move to a place on the ship, done by the same MovePart as a redesign; the
// request merely names its coordinates differently.
const Script doPartsCargoOut("do_parts_cargo_out.php", [](Captain& captain, const Asked& asked) {
    MovePart(captain, PartOf(captain, asked["id_parts"].AsInt()), asked["pos_x"].AsInt(), asked["pos_y"].AsInt());
    return BaseOutput{};
});

const Script doAddCargoPopulation("do_add_cargo_population.php", [](Captain& captain, const Asked&) {
    PayUranium(captain, Trade::kHoldRoomPrice);
    captain.hold += Trade::kHoldRoom;
    auto reply = Totals<AddCargoPopulationOutput>(captain);
    // The whole room after the purchase, not what was added.
    reply.cargo_max_population = captain.hold;
    return reply;
});

const Script doCargoEnterAble("do_cargo_enter_able.php", [](Captain& captain, const Asked&) {
    constexpr int holdMenu = 4;
    // The game may report this more than once; the menu is noted a single time.
    if (!captain.menus.Contains(holdMenu)) captain.menus.push_back(holdMenu);
    return BaseOutput{};
});

const Script doSptUpgrade("do_spt_upgrade.php", [](Captain& captain, const Asked&) {
    // The next level's row holds both its price and its condition, and a missing row means that
    // the ship is at the top.
    const auto row = Numbers().GetLUTSPT(captain.shipLevel + 1);
    if (!row) Refuse(107, Why::TopShip);
    if (CentreLevel(captain) < row->cc_level_limit) Refuse(107, Why::LowCentre);
    Pay(captain, {row->upgrade_food, row->upgrade_iron, row->upgrade_core, row->upgrade_uranium});
    // Takes effect at once, without a robot or waiting time. It must precede SettleRepairs, since
    // the number of robots depends on the ship's level.
    ++captain.shipLevel;
    SettleRepairs(captain);  // A new robot takes the next part at once.
    auto reply = Totals<SptUpgradeOutput>(captain);
    reply.spt_level = captain.shipLevel;
    return reply;
});

// The crown of a legend stands at once and costs nothing; the league gives it.
const Script doLegendpartsConstruct("do_legendparts_construct.php", [](Captain& captain, const Asked& asked) {
    const int kind = asked["kind_parts"].AsInt();
    // The kind must be the one that the captain's present rank gives. Zero is refused separately,
    // so that a request without a kind cannot match a rank without a crown.
    if (kind == 0 || kind != Rules::LegendKind(RankOf(captain.medals))) Refuse(11);
    // Earlier crowns go first, so that a change of rank leaves one standing. After AddPart this
    // loop would find the new one too.
    for (int old : {LEGEND_RANK1, LEGEND_RANK2, LEGEND_RANK3})
        if (const OwnPart* part = FirstOfKind(captain, old, false)) RemovePart(captain, part->id);
    // Added at level 1 and without StartWork, so it is finished from the start.
    const OwnPart& part = AddPart(captain, kind, 1, asked["x"].AsInt(), asked["y"].AsInt());
    LegendPartsConstructOutput reply;
    reply.id_parts = part.id;
    reply.kind_parts = kind;
    reply.level = 1;
    reply.durability = 100;
    reply.x = part.x;
    reply.y = part.y;
    return reply;
});

const Script doGetPd("do_get_pd.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    const auto row = RowOf(part);
    // Refuses kinds that produce nothing, parts under work and wrecks.
    if (row->pd_sec <= 0 || part.working || part.durability <= 0) Refuse(0, Why::WrongState);
    const bool jackpot = Harvest(captain, part, WhenFull::Lose);  // The game has asked.
    auto reply = Totals<DoGetPdOutput>(captain);
    reply.is_jackpot = jackpot;
    return reply;
});

const Script scSkillParts("sc_skill_parts.php", [](Captain& captain, const Asked& asked) {
    ReqSkillPartsOutput reply;
    // `charged` is the moment when the skill is ready, and the game wants the seconds left: 1300
    // at moment 1000 gives 300, a moment already past gives 0.
    reply.dt_skill_charge_end = std::max<int64_t>(0, PartOf(captain, asked["id_parts"].AsInt()).charged - captain.now);
    return reply;
});

const Script doSkillChargeFinish("do_skill_charge_finish.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    if (part.charged <= captain.now) Refuse(99, Why::Charged);
    PayUranium(captain, Prices::UraniumFromTime(part.charged - captain.now, false));
    // Now counts as charged, so a second request is refused above and not paid again. The price
    // had to be reckoned first, from the time that was left.
    part.charged = captain.now;
    auto reply = Totals<BaseOutputWithPartsID>(captain);
    reply.id_parts = part.id;
    return reply;
});

const Script doChangeUseSkill("do_change_use_skill.php", [](Captain& captain, const Asked& asked) {
    PartOf(captain, asked["id_parts"].AsInt()).defends = asked["use_skill"].AsInt() > 0;
    return BaseOutput{};
});

}  // namespace
