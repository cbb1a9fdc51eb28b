// Reads the generated tables as the client does and names every row that the game could not live with.
#include "server/tables/StoryKinds.h"
#include "server/tables/Tables.h"

#include <gtest/gtest.h>

#include <set>

#include "server/tables/Stages.h"
#include "shared/PartKinds.h"
#include "shared/parts/MissileTable.h"
#include "shared/parts/PartTable.h"
#include "shared/tables/EKindMissile.h"
#include "shared/tables/StaticTables.h"
#include "shared/tables/TableRows.h"

namespace {

// Gives each test the parsed tables as `t`. They are one shared object, so a test that changed a
// row would change it for the tests after it.
class Tables : public testing::Test {
protected:
    static StaticTables& Read() {
        // Filled at the first call and kept for the rest of the run. A table that fails to parse
        // is therefore reported once, in whichever test builds the fixture first, and the later
        // tests go on with what was read.
        static StaticTables tables = [] {
            StaticTables read;
            for (int i = 0; i < StaticTables::kTableCount; ++i) {
                EXPECT_TRUE(read.GetLutData(TableText(i), i)) << StaticTables::url_db_lut[i];
            }
            return read;
        }();
        return tables;
    }

    // Names the row of which something is said: `Row("cannon ", level) << "fires nothing"`.
    template <class... Parts>
    static std::string Row(const Parts&... parts) {
        // A space follows every part, the last one too, so Row("part", 5) gives "part 5 " and the
        // complaint can be appended directly.
        std::ostringstream text;
        ((text << parts << ' '), ...);
        return text.str();
    }

    void Item(int id, const std::string& row) {
        // An id of 0 means that the row names no item, which is allowed; whoever needs a real item
        // has to check for it separately.
        EXPECT_TRUE(id == 0 || t.GetLUTItem(id)) << row << "names the missing item " << id;
    }

    StaticTables& t = Read();
};

TEST_F(Tables, HoldNothingThatTheWireOrTheFormatCannotCarry) {
    for (int i = 0; i < StaticTables::kTableCount; ++i) {
        const std::string& text = TableText(i);
        // This has to end the test, because back() may not be called on an empty string.
        ASSERT_FALSE(text.empty());
        EXPECT_NE(text.back(), '@');
        for (char letter : text)
            ASSERT_TRUE(letter >= ' ' && letter <= '~' && letter != '"') << StaticTables::url_db_lut[i];
    }
}

TEST_F(Tables, EveryPartCanBeBuiltAndRaisedLevelByLevel) {
    // Beyond these levels a kind has no picture.
    const std::map<int, int> lastDrawn = {
        {PD_food, 10},        {PD_iron, 10},        {DEF_section, 10},       {IC_production, 14},
        {IC_hangar, 14},      {IC_stydy_natter, 5}, {IC_stydy_marceline, 5}, {IC_stydy_swordfish, 5},
        {ATK_energyball, 19}, {ATK_electronic, 19}, {ATK_wide_laser, 19},    {DEF_nightingale, 5},
        {ATK_crescendo, 5},   {ATK_cerberus, 14},   {ATK_accord, 14},        {ATK_tron, 14},
        {ATK_spielban, 14},   {ATK_ninetail, 14},   {ATK_buffalo, 14},       {SKILL_spot_attack, 5},
        {SKILL_nuclear, 5},   {SKILL_zzone, 5},     {SKILL_wideraider, 5},   {GUILD_PARTS01, 14}};
    for (const auto& [kind, parts] : t.dicLUTParts) {
        int last = 0;
        // Climbs from level 1 until a level is missing, so `last` ends as the highest level that
        // can be reached without a gap. Rows above a gap are not looked at.
        while (const auto level = t.GetGeneralParts(kind, last + 1)) {
            // The count goes up while the name is built: from here on `last` is the level under
            // test and last - 1 the one below it.
            const std::string row = Row("part", kind, "level", ++last);
            EXPECT_GT(level->hp, 0) << row;
            EXPECT_GE(level->cc_level_limit, 1) << row;
            EXPECT_LE(level->cc_level_limit, kStageCount) << row;
            // Each comparison adds 1 for a price that is asked, so a level may ask for any three
            // of the four resources but not for all of them.
            EXPECT_LE((level->upgrade_food > 0) + (level->upgrade_iron > 0) + (level->upgrade_core > 0) +
                          (level->upgrade_uranium > 0),
                      3)
                << row << "has more prices than there is room for";
            EXPECT_TRUE(level->upgrade_bp_set <= 0 || t.GetLUTBpSet(level->upgrade_bp_set))
                << row << "needs an unknown set of items";
            const auto before = t.GetGeneralParts(kind, last - 1);
            // Where no lower level exists there is no step to measure, and the checks below would
            // have nothing to read.
            if (!before) continue;
            EXPECT_GE(level->hp, before->hp) << row << "is weaker than the level before";
            // Nothing may jump: three times the price and the time for each level of the command centre in between.
            const double most = std::pow(3, level->cc_level_limit - before->cc_level_limit);
            // If the required centre level goes from 4 to 6, `most` is 9 and a price of 100 may
            // become anything from 100 to 900. If it stays the same, `most` is 1 and the price may
            // not change at all. A price that was 0 may start at any height, but one that has
            // started may not fall. Uranium is left out of this.
            for (const auto& [low, high] : {std::pair(before->upgrade_food, level->upgrade_food),
                                            {before->upgrade_iron, level->upgrade_iron},
                                            {before->upgrade_core, level->upgrade_core},
                                            {before->upgrade_sec, level->upgrade_sec}})
                EXPECT_TRUE(low == 0 || (high >= low && high <= most * low))
                    << row << "jumps from " << low << " to " << high;
        }
        // The power system and the kinds that are not open may have a single level; all others
        // need a second one to be raised to.
        const bool single = kind == POWER_system || !parts->is_open;
        EXPECT_GE(last, single ? 1 : 2) << Row("part", kind) << "cannot be raised";
        EXPECT_TRUE(!lastDrawn.contains(kind) || last <= lastDrawn.at(kind)) << Row("part", kind);
        // An open kind must be allowed at least once by the highest stage. The command centre is
        // exempt from this limit.
        EXPECT_TRUE(!parts->is_open || kind == Comandcenter || t.GetLutPartsNumLimit(kind, kStageCount) > 0)
            << Row("part", kind) << "may not be owned";
    }
    // The loop above starts from the rows, this one from the families that the code knows, so a
    // family without any row is noticed too.
    for (const PartFamily& family : PartFamilies())
        EXPECT_TRUE(t.GetLUTParts(family.kind) && t.GetGeneralParts(family.kind, 1))
            << Row("part", family.kind) << "has no row";
    for (const auto& [id, set] : t.dicLUTBpSet)
        for (int item : {set->id_lut_item_1, set->id_lut_item_2, set->id_lut_item_3, set->id_lut_item_4,
                         set->id_lut_item_5, set->id_lut_item_6})
            Item(item, Row("set", id));
    for (const PartFamily& family : PartFamilies()) {
        if (!family.Legendary()) continue;
        const auto set = t.GetLUTBpSet(t.GetGeneralParts(family.kind, 1)->upgrade_bp_set);
        // Has to end the test, since the next line reads from the set. A sixth item that isn't 0
        // is taken as the sign of a full set, and the first one must be a blueprint.
        ASSERT_TRUE(set && set->id_lut_item_6) << family.kindName << " is built from six blueprints";
        EXPECT_EQ(t.GetLUTItem(set->id_lut_item_1)->is_bp, 1);
    }
}

TEST_F(Tables, NothingDividesByZero) {
    // A part without a missile never fires, so its speed may be 0.
    for (const auto& [key, row] : t.dicLUTAtkParts)
        EXPECT_TRUE(row->missile_kind == 0 || row->atk_speed > 0) << RowText(*row);
    for (const auto& [key, row] : t.dicLUTPdParts)
        EXPECT_TRUE(row->pd_sec > 0 && row->pd_num > 0 && row->pd_type > 0) << RowText(*row);
    for (const auto& [key, row] : t.dicLUTSkillParts)
        EXPECT_TRUE(row->delay_time > 0 && row->skill_value_1 > 0 && row->skill_value_2 > 0 &&
                    row->skill_charge_time > 0 && row->skill_charge_num > 0)
            << RowText(*row);
    for (const auto& [key, row] : t.dicLUTItctPdParts)
        EXPECT_TRUE(row->itct_pd_acc < 100 && row->itct_pd_num >= 1 && row->itct_pd_num <= 4) << RowText(*row);
    for (const auto& [key, row] : t.dicLUTItct)
        EXPECT_TRUE(row->atk_speed > 0 && row->move_speed > 0 && row->population_itct > 0) << RowText(*row);
    // Every level but the first needs the one below it, which together means that the levels run
    // down to 1 without a gap.
    for (const auto& [level, row] : t.dicLUTSPT)
        EXPECT_TRUE(row->max_repair_num <= 5 && (level == 1 || t.GetLUTSPT(level - 1))) << RowText(*row);
}

TEST_F(Tables, EveryWeaponFires) {
    // The ASSERT leaves only this lambda, so a missing missile is reported and the loops that call
    // it go on with the next row.
    const auto fires = [this](int missile, int level, const std::string& row) {
        const auto found = t.GetLUTMissile(missile, level);
        ASSERT_TRUE(found) << row << "fires the missing missile " << missile;
        EXPECT_GT(found->atk_dmg, 0) << row;
        EXPECT_GT(found->speed, 0) << row;
    };
    for (const auto& [key, row] : t.dicLUTAtkParts)
        if (row->missile_kind) {
            fires(row->missile_kind, row->missile_level, RowText(*row));
            EXPECT_TRUE(row->atk_target >= 1 && row->atk_target <= 3 && row->atk_first_target >= 1)
                << RowText(*row) << "finds no target";
            // Any other value of atk_target is refused for this missile, although the line above
            // accepts 1 to 3 for weapons in general.
            EXPECT_TRUE(row->missile_kind != Missile_parts_slow_hunter || row->atk_target == 1)
                << RowText(*row) << "can't hold a craft";
        }
    for (const auto& [key, row] : t.dicLUTSkillParts)
        if (row->missile_kind) fires(row->missile_kind, row->level, RowText(*row));
    for (const auto& [key, row] : t.dicLUTItct) fires(row->missile_kind, row->level, RowText(*row));
    // Craft of the kinds 1 to 4 need all five levels, twenty rows in all. Kind 5, the drones, is
    // checked below against the levels of ATK_tron instead, so a new level there needs a new drone
    // row.
    for (int kind = 1; kind <= 4; ++kind)
        for (int level = 1; level <= 5; ++level)
            EXPECT_TRUE(t.GetLUTItct(kind, level)) << Row("craft", kind, "level", level);
    for (int level = 1; t.GetLUTAtkParts(ATK_tron, level); ++level)
        EXPECT_TRUE(t.GetLUTItct(5, level)) << Row("drone level", level);
    for (const auto& [key, row] : t.dicLUTItctStudyParts)
        EXPECT_TRUE(t.GetLUTItct(row->itct_pd_type, row->level)) << RowText(*row);

    // The first set lists missiles that must have targeting type 2, the second those that must not
    // have it. A wrong type would leave them flying without ever striking; a kind in neither set
    // may have either.
    const std::set<int> atAim = {Missile_parts_cerberus,   Missile_parts_energyball,  Missile_parts_railgun,
                                 Missile_parts_wide_laser, Missile_parts_slow_hunter, Missile_monster_needle},
                        atTarget = {Missile_parts_spielban, Missile_skill_nuclear, Missile_parts_mini_laser,
                                    Missile_parts_laser, Missile_monster_parasitic};
    for (const auto& [key, row] : t.dicLUTMissile) {
        const std::string name = Row("missile", row->kind_missile, "level", row->level);
        EXPECT_TRUE(!atAim.contains(row->kind_missile) || row->targeting_type == 2) << name << "never strikes";
        EXPECT_TRUE(!atTarget.contains(row->kind_missile) || row->targeting_type != 2) << name << "never strikes";
        const bool eye =
            row->kind_missile == Missile_monster_eyeflash || row->kind_missile == Missile_monster_large_eyeflash;
        // Works in both directions: the two eye flashes must have range type 3, and no other
        // missile may have it.
        EXPECT_EQ(row->range_type == 3, eye) << name;
        const MissileKind& kind = FindMissileKind(row->kind_missile);
        // The table's range type 2 and the code's strikesArea say the same thing twice and must
        // agree. Missiles of craft and monsters are exempt.
        EXPECT_TRUE(kind.FiredByCraft() || kind.FiredByMonsters() || (row->range_type == 2) == kind.strikesArea)
            << name << "has the icon of another reach";
        EXPECT_TRUE(row->kind_missile != Missile_parts_energyball || row->range > 3) << name << "reaches nothing";
        // The damage must have at least time_md points to lose on its way down to min_dmg: from
        // 100 to 40 there are 60, enough for a time_md of 30 but not for one of 70.
        EXPECT_TRUE(row->kind_missile != Missile_parts_slow_hunter ||
                    (row->range_type == 1 && row->time_md > 0 && row->atk_dmg - row->min_dmg >= row->time_md))
            << name;
        // The count is checked first so that the division never meets a 0, and the cast keeps the
        // fraction. A laser_keep_sec of 3 over 5 links gives 0.6 and passes; over 6 it gives
        // exactly 0.5 and fails.
        EXPECT_TRUE(row->kind_missile != Missile_monster_tentacle ||
                    (row->is_sec_dmg == 1 && row->chain_count > 0 &&
                     row->laser_keep_sec / static_cast<float>(row->chain_count) > 0.5f))
            << name;
        EXPECT_TRUE(row->kind_missile != Missile_parts_electronic || row->chain_count > 0) << name;
    }
}

TEST_F(Tables, ItemsAndRecipesFitTogether) {
    for (const auto& [id, row] : t.dicLUTItem) {
        EXPECT_TRUE(row->item_type >= 1 && row->item_type <= 3 && row->item_grade >= 1 && row->item_grade <= 5)
            << Row("item", id);
        // The ids 901 to 1099 are set aside for equipment. An item in that range without an
        // equipment row fails, and so does an equipment row for an item outside it.
        const bool equipment = id > 900 && id < 1100;
        EXPECT_EQ(t.dicLUTEquip.Contains(id), equipment) << Row("item", id) << "and the table of equipment disagree";
    }
    for (const auto& [id, row] : t.dicLUTEquip) {
        EXPECT_TRUE(row->kind_parts == 0 || t.GetLUTParts(row->kind_parts)) << Row("equipment", id);
        // Equipment of kind 1 must name the part it fits; the other kinds may leave it at 0.
        EXPECT_TRUE(row->kind_equip != 1 || row->kind_parts) << Row("equipment", id) << "fits nothing";
    }
    for (const auto& [id, row] : t.dicLUTItemMix) {
        for (int item : {row->id_lut_item, row->id_lut_item_mat_1, row->id_lut_item_mat_2, row->id_lut_item_mat_3,
                         row->id_lut_item_mat_4})
            Item(item, Row("recipe", id));
        // The product of a recipe must be of item type 2, while its materials only have to exist.
        EXPECT_EQ(t.GetLUTItem(row->id_lut_item)->item_type, 2) << Row("recipe", id) << "is never listed";
    }
    // Given away, fitted or asked for by number.
    std::set<int> known = {71, 85, 100, 101, 102, 103, 104, 501, 601, 602, 603, 604, 902, 926, 999, 1001, 1013};
    for (int id = 1; id <= 18; ++id) known.insert(id);
    for (int id = 700; id <= 721; ++id) known.insert(id);
    for (int id : known) EXPECT_TRUE(t.GetLUTItem(id)) << Row("item", id) << "is missing";
    for (const auto& [id, row] : t.dicLUTResShop)
        EXPECT_TRUE(row->res_type >= 1 && row->res_type <= 4 && row->num > 0 && row->price > 0) << Row("pack", id);
    const auto pad = t.dicLUTEquip.At(1008);
    EXPECT_TRUE(pad->value_1_1 <= 120 && 120 <= pad->value_1_2)
        << "the first piece of equipment, worth 120, is of grade C";
}

TEST_F(Tables, TheStoryHoldsTogether) {
    const auto talk = [this](int pack, const std::string& row) {
        EXPECT_TRUE(t.dicLUTDialog.Contains(pack)) << row << "plays the missing dialogue " << pack;
    };
    for (int pack : {3,  9,  10, 11, 14,  16,  17,  25,  26,  29,  40,  41,  42,  43,  44,  45, 56,
                     57, 58, 59, 60, 117, 118, 126, 127, 128, 129, 130, 131, 136, 137, 154, 156})
        talk(pack, "the game ");
    EXPECT_LE(t.dicLUTDialog.At(57).Count(), 4);
    for (const auto& [pack, lines] : t.dicLUTDialog) {
        // Lines are grouped by their pack number, so two talks that were given the same number end
        // up in one pack. A text that occurs twice in a pack gives this away, which also means
        // that no talk may repeat a line.
        std::set<std::string> said;
        for (const Shared<LUTDialog>& line : lines)
            EXPECT_TRUE(said.insert(line->dialog_text).second) << "Two talks have the number " << pack;
    }
    for (int id : {1, 7, 27, 33, 122, 146, 402}) EXPECT_TRUE(t.dicLUTEvent.Contains(id)) << Row("event", id);
    for (int id : {3, 28, 31, 145}) EXPECT_TRUE(t.dicLUTBlackBox.Contains(id)) << Row("mission", id);
    for (int id : {2, 5, 12, 63, 69}) EXPECT_TRUE(t.dicLUTBlackBoxGoal.Contains(id)) << Row("goal", id);
    for (int id : {60, 69, 177, 182}) EXPECT_TRUE(t.dicLUTModal.Contains(id)) << Row("card", id);

    for (const auto& [id, row] : t.dicLUTQuest)
        EXPECT_TRUE(row->need_quest == 0 || t.dicLUTQuest.Contains(row->need_quest)) << Row("quest", id);
    // `given` and `awaited` grow while the events are walked, so the order of the events matters:
    // a mission must be given by an event that comes before the one waiting for it, or by that
    // same event.
    std::set<int> given, awaited, conditions, effects;
    for (const auto& [id, row] : t.dicLUTEvent) {
        conditions.insert(row->condition_type);
        effects.insert(row->event_type);
        const std::string name = Row("event", id);
        EXPECT_TRUE(t.dicLUTQuest.Contains(row->id_lut_quest)) << name;
        if (row->event_type == EVENT_TYPE::DIALOG_POP || row->event_type == EVENT_TYPE::PHONE_POP)
            talk(row->ev_1, name);
        EXPECT_TRUE(row->event_type != EVENT_TYPE::RUMOR_ACTIVE || t.dicLUTRumor.Contains(row->ev_1)) << name;
        // The insertion is part of the check: it fails when an earlier event has already given
        // this mission, so each can be given only once.
        EXPECT_TRUE(row->event_type != EVENT_TYPE::BLACKBOX_TASK_ADD ||
                    (t.dicLUTBlackBox.Contains(row->ev_1) && given.insert(row->ev_1).second))
            << name;
        EXPECT_TRUE(row->condition_type != CONDITION_TYPE::BLACKBOX_COMPLETE ||
                    (given.contains(row->cv_1) && awaited.insert(row->cv_1).second))
            << name << "waits for a mission that nobody gave or another event waits for";
    }
    // Counts the different kinds that occur in the events, so dropping the last event of a kind
    // fails here, as does bringing in a new kind without raising the number.
    EXPECT_EQ(conditions.size(), 19u) << "the story uses every kind";
    EXPECT_EQ(effects.size(), 20u);
    std::set<int> withGoal;
    for (const auto& [id, row] : t.dicLUTBlackBoxGoal) {
        EXPECT_TRUE(t.dicLUTBlackBox.Contains(row->id_lut_black_box)) << Row("goal", id);
        EXPECT_GT(row->need_value, 0) << Row("goal", id);
        const int mission = row->id_lut_black_box;
        const bool ofWorld = std::ranges::count(story::kWorldQuests, mission, &story::WorldQuest::mission) > 0;
        // Membership and range must agree both ways: a goal from 84 to 169 has to belong to a
        // world quest, and one outside may not. Mission 48 with goal 84 opens both ranges. Adding
        // a quest beyond either end means moving these bounds together with the code that relies
        // on them.
        EXPECT_EQ(id >= 84 && id <= 169, ofWorld) << Row("goal", id) << "its card shows the world quest's time";
        EXPECT_EQ(mission >= 48 && mission <= 133, ofWorld) << Row("mission", mission) << "so does the logbook";
        withGoal.insert(row->id_lut_black_box);
    }
    for (const auto& [id, row] : t.dicLUTBlackBox) {
        // Needs the loop above to have finished, since only then does `withGoal` hold each mission
        // that has a goal.
        EXPECT_TRUE(withGoal.contains(id)) << Row("mission", id) << "can't be finished";
        Item(row->rwd_item_id, Row("mission", id));
    }
    for (const auto& [id, row] : t.dicLUTRumor) talk(row->id_dialog_pack, Row("rumour", id));
    for (const auto& [id, row] : t.dicLUTArrest) {
        EXPECT_TRUE(t.dicLUTBlackBox.Contains(row->id_lut_black_box) && row->id_lut_sector >= 1 &&
                    row->id_lut_sector <= 12)
            << Row("wanted ship", id);
        talk(row->id_lut_dialog, Row("wanted ship", id));
        // Every id but 1 needs the one before it, so removing a ship from the middle breaks the
        // chain.
        EXPECT_TRUE(id == 1 || t.dicLUTArrest.Contains(id - 1)) << "wanted ships are hunted one after another";
    }
}

TEST_F(Tables, RewardsExistAndComeInOrder) {
    // Takes any table whose rows have a rwd_item_id, whatever the type of the row.
    const auto each = [this](const auto& rows, const char* name) {
        for (const auto& [id, row] : rows) Item(row->rwd_item_id, Row(name, id));
    };
    each(t.dicLUTAttendNewbie, "day");
    each(t.dicLUTAttendMonthly, "day");
    each(t.dicLUTLevelup, "level");
    each(t.dicLUTStay, "stay");
    int before = 0;
    for (const auto& [id, row] : t.dicLUTStay)
        EXPECT_GT(row->stay_time, std::exchange(before, row->stay_time)) << Row("stay", id);
    for (int day : {7, 14, 21, 28}) Item(t.dicLUTAttendMonthly.At(day)->acc_item_id, Row("day", day));
    // Item() would let a 0 pass as no reward; here the row must exist and name a real item.
    // Contains is asked first because At needs the row to be there.
    for (int seen : {5, 10, 15, 20})
        ASSERT_TRUE(t.dicLUTAd.Contains(seen) && t.GetLUTItem(t.dicLUTAd.At(seen)->acc_item_id)) << seen;
    for (const auto& [id, row] : t.dicLUTArrestAccRwd) Item(row->rwd_id_lut_item, Row("arrests", id));
    for (int tier = 1; tier <= 21; ++tier) EXPECT_TRUE(t.dicLUTRank.Contains(tier)) << tier;
}

// What the first minutes promise: the shop offers one gun and only that, and neither building it nor the first step of
// the command centre ever asks a new player to wait or to pay.
TEST_F(Tables, TheFirstMinutesWork) {
    // What remains after the exceptions is a weapon of a kind below 1000 that fires and is open at
    // centre level 1, and only the large vulcan may be that.
    for (const auto& [key, row] : t.dicLUTAtkParts)
        EXPECT_TRUE(row->kind_parts >= 1000 || row->kind_parts == ATK_large_vulcan || row->missile_kind == 0 ||
                    row->cc_level_limit > 1)
            << RowText(*row) << "stands in the shop before the first gun";
    const auto gun = t.GetGeneralParts(ATK_large_vulcan, 1);
    const auto centre = t.GetGeneralParts(Comandcenter, 2);
    EXPECT_LT(gun->upgrade_sec, 60);
    EXPECT_LT(centre->upgrade_sec, 60);
    EXPECT_EQ(gun->upgrade_bp_set + centre->upgrade_bp_set, 0);
    // Three guns must be allowed at the first stage, because the sum below counts on three being
    // built.
    EXPECT_GE(t.GetLutPartsNumLimit(ATK_large_vulcan, 1), 3);
    const int storage = t.GetGeneralParts(Comandcenter, 1)->max_food_num;
    // Three guns and the second centre level together must take less than half the first store.
    // With room for 1,000, guns at 100 and a centre at 150 make 450 and pass; a centre at 200
    // makes 500 and fails.
    EXPECT_LT(3 * gun->upgrade_food + centre->upgrade_food, storage / 2);
    // A level is paid for out of the store of the level before it, so each price has to stay below
    // that smaller capacity or the centre could never be raised again.
    for (int level = 2; level <= kStageCount; ++level)
        EXPECT_LT(t.GetGeneralParts(Comandcenter, level)->upgrade_food,
                  t.GetGeneralParts(Comandcenter, level - 1)->max_food_num)
            << "no store holds the price of level " << level;
}

}  // namespace
