/*
 * Opens battles and settles what the phone reports of their end. Begin and BeginForFree note the
 * enemy in captain.battle; End takes that battle out again, so that a result counts once, and
 * keeps the finished reply in case the same result comes again. In between it applies worn parts,
 * lost craft and used skills, then medals, and after a win the loot, the enemy's successor and the
 * hunt. These steps share the captain and the reply and depend on their order: lost parts are
 * judged before wear lowers durability, and the battle log is written after it.
 */
#include "server/rules/Battles.h"

#include "server/rules/Attacks.h"
#include "server/rules/Craft.h"
#include "server/rules/Items.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "server/rules/Stocks.h"
#include "server/rules/Story.h"
#include "server/tables/Book.h"
#include "server/tables/Stages.h"
#include "shared/CraftFields.h"
#include "shared/EquipKinds.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"
#include "shared/Trade.h"

namespace {

// A pvp_flag above this marks a ship of the hunt, and the rest is its number: 20,003 is the one to
// catch while captain.hunt is 3.
constexpr int kWanted = 20'000;
constexpr int kMostUses = 100;      // of one skill in a battle
constexpr int kFightsPerCore = 15;  // so many bring the core for a step of the command centre

bool AgainstPlayer(const SectorObject& enemy) {
    return enemy.object_type == OBJ_player || enemy.object_type == OBJ_dummy;
}

// The report is a row of numbered keys, an id and a percentage for each part. Its count comes from
// the phone, so it is capped at the number of parts she has, and a negative one reads nothing. An
// id that is named twice keeps the later percentage.
std::map<int, int> LostParts(const Captain& captain, const Asked& asked) {
    std::map<int, int> lost;
    for (int i = 0; i < std::min(asked["parts_borken_num"].AsInt(), captain.parts.Count()); ++i)
        lost[asked["id_parts_broken_" + std::to_string(i)].AsInt()] =
            asked["parts_broken_per_" + std::to_string(i)].AsInt();
    return lost;
}

// What was a wreck already can't be lost again.
bool HasLostPart(const Captain& captain, const std::map<int, int>& lost) {
    // Ask this before Wear. Afterwards a part that fell to 0 in this very battle would look like
    // an old wreck and not be counted.
    return std::ranges::any_of(captain.parts, [&](const OwnPart& part) {
        const auto found = lost.find(part.id);
        return part.durability > 0 && found != lost.end() && found->second >= 100;
    });
}

// The defeat that the game keeps while a legend is fought names no kinds: no craft has taken off yet.
JsonValue LostCraft(const Asked& asked, int type) { return asked.IfSent(Concat("itct_num_", 400 + type)); }

// Lost keeps each count between 0 and what the hangar holds, so the hangar can't go negative: 9
// reported out of 5 leaves 0.
void LoseCraft(Captain& captain, const Asked& asked) {
    for (const int type : kBuiltCraft) {
        int& craft = CraftInHangar(captain, type);
        craft -= Lost(LostCraft(asked, type), craft);
    }
}

// What floats in space after a fight, and how often.
struct Find {
    int item = 0;
    // Each row is rolled for by itself, so one fight can bring several finds or none. The
    // percentages need not add up to 100.
    double percent = 0;
    int most = 1;
    int fromLevel = 1;
};
// The columns are item, percent, most and fromLevel, and what is left out keeps its default: {31,
// 5} is one piece of item 31, at 5 percent, from level 1 on.
const std::vector<Find> wreckage = {{kBottleCap, 35, 2},
                                    {kCatFood, 25, 2, 3},
                                    {kCreditCard, 10, 1, 5},
                                    {kHull, 30, 2, 2},
                                    {kEngine, 22, 1, 4},
                                    {kPulse, 20, 1, 6},
                                    {Trade::kRandomBlueprint, 3, 1, 4},
                                    {23, 12, 2},
                                    {31, 5},
                                    {33, 6},
                                    {34, 6}};
const std::vector<Find> carcass = {{19, 45, 2},       {30, 35, 2},       {29, 20, 1, 4}, {28, 8, 1, 6},
                                   {kHull, 25, 1, 3}, {kCatFood, 20, 1}, {32, 12}};

List<Shared<MyItem>> Search(Captain& captain, const SectorObject& enemy) {
    List<Shared<MyItem>> found;
    found.MarkSent();
    for (const Find& find : enemy.object_type == OBJ_monster ? carcass : wreckage) {
        if (enemy.object_level < find.fromLevel || !Dice::Chance(find.percent)) continue;
        auto item = Make<MyItem>();
        // The random blueprint only stands for one yet to be drawn. It is drawn before the item is
        // stored, so that the captain and the reply get the same one.
        item->id_lut_item = Trade::IsRandomBlueprint(find.item) ? RandomBlueprint() : find.item;
        // Strong ships are made of more.
        const int more = kMaterials.Has(find.item) ? enemy.object_level * enemy.object_level / 50 : 0;
        // The division drops the rest, so the extra begins at level 8 (64 / 50 = 1). At level 20
        // it is 400 / 50 = 8, and a material with `most` 2 is rolled from 1 to 10.
        item->item_num = Dice::Roll(1, find.most + more);
        AddItem(captain, item->id_lut_item, item->item_num);
        found.push_back(item);
    }
    return found;
}

void Loot(Captain& captain, const SectorObject& enemy, NewResultPvpOutput& reply) {
    const auto spoils = SpoilsOf(enemy);
    const int tier = TierOf(captain);
    // Rank has run by now, so the tier is asked for after this win's medals were added. Without a
    // tier, or against others than players and dummies, rank stays null and both bonuses are 0.
    const LUTRank* rank = tier > 0 && AgainstPlayer(enemy) ? Numbers().dicLUTRank.At(tier).get() : nullptr;
    // The division rounds up, so a stage that needs any core at all gives at least 1: for 31 it is
    // (31 + 14) / 15 = 3, doubled to 6 against a player or dummy. The level is clamped because it
    // picks a row of kStages.
    const int core = (kStages[std::clamp(enemy.object_level, 1, kStageCount) - 1].core + kFightsPerCore - 1) /
                     kFightsPerCore * (AgainstPlayer(enemy) ? 2 : 1);
    // The reply names all that was won, and the game tells her what found no room.
    reply.add_bonus_food_num = rank ? rank->bonus_food : 0;
    reply.add_bonus_iron_num = rank ? rank->bonus_iron : 0;
    // The bonus is part of this sum as well as a field of its own. Adding the two up again would
    // count it twice.
    reply.add_food_num = spoils->add_food_num + reply.add_bonus_food_num;
    reply.add_iron_num = spoils->add_iron_num + reply.add_bonus_iron_num;
    reply.add_core_num = core;
    Store(captain, {reply.add_food_num, reply.add_iron_num, core, 0});
    reply.arr_get_item = Search(captain, enemy);
}

// "kind_level_count" of each kind of craft of which some were lost, joined by '@'.
std::string PackLostCraft(const Captain& captain, const Asked& asked) {
    std::string text;
    for (const int type : kBuiltCraft)
        if (const int lost = LostCraft(asked, type).AsInt(); lost > 0)
            AddEntry(text, Join({type, CraftLevel(captain, type), lost}, '_'));
    return text;
}

void Rank(Captain& captain, const OpenBattle& battle, const Asked& asked, NewResultPvpOutput& reply) {
    const SectorObject& enemy = battle.object;
    const bool won = asked["is_win"].AsInt() > 0;
    reply.is_medal_pvp = 1;
    reply.add_medal = won ? MedalsToWin(captain, enemy) : -MedalsToLose(captain, enemy);
    captain.medals += reply.add_medal;
    captain.wins += won;

    // Each defeat can be avenged once. It counts only now: the game may have been closed before the battle began.
    for (BattleLog& defeat : captain.logs)
        if (defeat.id_pvp_result == battle.avenges) defeat.id_revenge = 0;
    BattleLog& log = WriteLog(captain, Side::Attacker, enemy, won, reply.add_medal);
    log.id_revenge = battle.avenges;
    log.broken_itct_user_1 = PackLostCraft(captain, asked);
    // Wear comes before this, so the log shows the parts as the battle left them. Damage from
    // earlier battles is listed too, since durability is all that is looked at.
    for (const OwnPart& part : captain.parts)
        if (part.durability < 100 && !part.stored)
            AddEntry(log.broken_parts_user_1, Join({part.kind, part.level, part.durability}, '_'));
}

// The beaten one makes room for somebody else. Ships of the story go for good.
void Clear(Captain& captain, const SectorObject& enemy, NewResultPvpOutput& reply) {
    // The battle has kept its own record of the enemy, and the map may have changed since. An
    // enemy that is no longer on it gets no successor.
    const bool onMap =
        std::any_of(captain.objects.begin(), captain.objects.end(),
                    [&enemy](const SectorObject& object) { return object.id_sector_object == enemy.id_sector_object; });
    if (!onMap || enemy.object_type == OBJ_event) return;
    // The beaten enemy's type picks the list of the reply, not the type of the newcomer.
    const auto next = Make<SectorObject>(ReplaceObject(captain, enemy));
    (enemy.object_type == OBJ_npc       ? reply.npc_object
     : enemy.object_type == OBJ_monster ? reply.mob_object
                                        : reply.user_object)
        .push_back(next);
}

void Catch(Captain& captain, const SectorObject& enemy) {
    // Only the ship whose turn it is counts. The first test keeps out ordinary flags, whatever
    // number hunt holds.
    if (enemy.pvp_flag <= kWanted || enemy.pvp_flag != kWanted + captain.hunt || !captain.hunting) return;
    // With hunting off, a further win catches nobody until it is set again, and by then the next
    // number is due.
    captain.hunting = false;
    ++captain.caught;
    ++captain.hunt;
}

}  // namespace

// `lost` is a copy because lost[part.id] adds a 0 for a part that the report left out. Such a part
// still goes through Rules::Worn.
void Wear(Captain& captain, std::map<int, int> lost) {
    for (OwnPart& part : captain.parts) {
        if (part.stored || part.working || kLegendParts.Has(part.kind)) continue;
        float spared = 0;
        // Pads add up, and their value counts in thousandths: 50 and 30 together make spared 0.08.
        for (const auto& item : Fitted(captain, part.id))
            if (item && item->id_lut_item == eThick_silicon_carbide_pad)
                spared += static_cast<float>(item->equip_value_1) * 0.001f;
        part.durability = Rules::Worn(part.durability, static_cast<float>(lost[part.id]), spared);
    }
}

void UseSkills(Captain& captain, const Asked& asked) {
    // A use is added to the charge that still runs, or to the present when none does. With 40
    // seconds left and two uses of 60, the part is charged in 160. The clamp keeps a reported
    // number from shortening the charge or stretching it without end.
    const auto use = [&captain](int id, int times) {
        for (OwnPart& part : captain.parts)
            if (part.id == id)
                part.charged = std::max(captain.now, part.charged) +
                               std::clamp(times, 0, kMostUses) * RowOf(part)->skill_charge_time;
    };
    if (const JsonValue kinds = asked.IfSent("used_skill_num")) {  // from a battle that she left
        for (int i = 0; i < std::min(kinds.AsInt(), captain.parts.Count()); ++i)
            use(asked[Concat("used_skill_parts_", i)].AsInt(), asked[Concat("used_skill_usenum_", i)].AsInt());
        return;
    }
    // In this form each entry is one use, so a part that was used twice is listed twice.
    const JsonValue used = JsonValue::Parse(asked["arr_used_skills"].AsText());
    for (int i = 0; i < used.Count(); ++i) use(used[i].AsInt(), 1);
}

int Begin(Captain& captain, const SectorObject& enemy, bool buy) {
    Pay(captain, {FoodFor(enemy.object_level), 0, 0, 0}, buy);
    return BeginForFree(captain, enemy);
}

// A battle that is still open is overwritten. A late result that names the old one then matches
// nothing in End and changes nothing.
int BeginForFree(Captain& captain, const SectorObject& enemy) {
    captain.battle = {captain.NewId(), enemy.id_sector_object, enemy};
    return captain.battle.start;
}

Shared<NewItctMe> OwnCraft(const Captain& captain) {
    auto craft = Make<NewItctMe>();
    for (const int type : kBuiltCraft) {
        CraftCountOf(*craft, type) = CraftInHangar(captain, type);
        CraftLevelOf(*craft, type) = CraftLevel(captain, type);
    }
    return craft;
}

List<Shared<CSkillParts>> SkillsOf(const List<Shared<Parts>>& ship) {
    List<Shared<CSkillParts>> skills;
    skills.MarkSent();
    for (const auto& part : ship)
        if (kSkillParts.Has(part->kind_parts))
            skills.push_back(
                Make<CSkillParts>(CSkillParts{part->kind_parts, static_cast<int>(part->dt_skill_charge_end)}));
    return skills;
}

std::string End(Captain& captain, const Asked& asked) {
    const int named = asked.IfSent("id_pvp_start").AsInt();
    // A result without a number is taken to mean the battle that is open.
    const bool open = captain.battle.start > 0 && (named == 0 || named == captain.battle.start);
    NewResultPvpOutput reply;
    reply.rst = 1;
    reply.arr_get_item.MarkSent();
    if (!open) {
        // The stored reply goes out when the number is that of the last settled battle, or when
        // none was named. Any other number gets the bare success.
        const bool again = !captain.lastReply.empty() && (named == 0 || named == captain.lastResult);
        return again ? captain.lastReply : ToJson(reply);
    }
    // Taking the battle out before anything is settled is what makes a repeated result find none
    // open. The attack is forgotten too, or AttackScript would answer the same question with the
    // old reply instead of beginning a new battle.
    const OpenBattle battle = std::exchange(captain.battle, {});
    captain.attack = {};
    const SectorObject& enemy = battle.object;
    const bool won = asked["is_win"].AsInt() > 0;
    captain.lastResult = battle.start;
    const std::map<int, int> lost = LostParts(captain, asked);
    const bool lostPart = HasLostPart(captain, lost);
    Wear(captain, lost);
    LoseCraft(captain, asked);
    UseSkills(captain, asked);
    if (AgainstPlayer(enemy)) Rank(captain, battle, asked, reply);
    if (won) {
        Loot(captain, enemy, reply);
        Clear(captain, enemy, reply);
        Catch(captain, enemy);
    }
    NoteBattle(captain,
               {.won = won, .lostPart = lostPart, .enemyHadCraft = !CraftOf(enemy).empty(), .named = enemy.pvp_flag});
    captain.lastReply = ToJson(reply);
    return captain.lastReply;
}
