/*
 * Works out which occasion is running from the time since the captain began, and gives out, keeps
 * and withdraws the missions that go with it. A Schedule holds the arithmetic of the rounds;
 * quests, deadlines and notices ask it rather than keep a calendar themselves. The captain's
 * mission list serves as the memory: the last world quest or errand is found there, and decides
 * whether another may follow. PackNotices gathers what is worth telling into one text for the
 * drawer.
 */
#include "server/rules/Occasions.h"

#include <random>

#include "server/Accounts.h"
#include "server/rules/Attacks.h"
#include "server/rules/Items.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Story.h"
#include "server/rules/Time.h"
#include "server/tables/StoryKinds.h"
#include "shared/Rules.h"

namespace {

constexpr int64_t kDaySeconds = 86'400;

// Days are counted from the moment at which the captain began.
struct Schedule {
    // The first round opens after firstDay whole days and lasts for days; the next opens everyDays
    // after the start of the last. {2, 3, 7} runs from day 2 to 5, from 9 to 12 and so on.
    int firstDay, days, everyDays;
    int centre;  // the level from which she takes part

    // Division cuts toward zero, so the days before the first round count as round 0 as well.
    int64_t Round(int64_t age) const { return (age - firstDay * kDaySeconds) / (everyDays * kDaySeconds); }
    // Seconds until the round that is running ends, or else the next one.
    int64_t UntilEnd(int64_t age) const {
        // With {2, 3, 7}, an age of 3 days gives an end at day 5 and 2 days left. At 6 days that
        // end is past, so a whole cycle is added and 6 days remain until day 12.
        const int64_t end = (firstDay + Round(age) * everyDays + days) * kDaySeconds;
        return end - age + (end > age ? 0 : everyDays * kDaySeconds);
    }
    int64_t Left(const Captain& captain) const {
        const int64_t left = UntilEnd(captain.now - captain.since);
        // More time left than a round lasts means that it has yet to open: on day 1 four days
        // remain until the end of a round of three, so the answer is 0.
        return CentreLevel(captain) >= centre && left <= days * kDaySeconds ? left : 0;
    }
};

// In the order of Occasion. The world quest lies in another sector, so it waits until the universe is open.
constexpr Schedule kSchedules[] = {{2, 3, 7, 5}, {3, 2, 7, 3}, {4, 3, 28, 3}};
constexpr const Schedule& kWorldQuestSchedule = kSchedules[static_cast<int>(Occasion::WorldQuest)];
// A legend is told week by week how her crown has fared.
constexpr Schedule kCrownSchedule = {1, 7, 7, 1};

constexpr int kNoticeCard = 1, kPlainBackground = 1;

struct DrawerNotice {
    std::string title, text;  // keys, which may hold neither "_" nor "@"
    int64_t secondsLeft = 0;
    std::array<int, 2> crews = {};
};

const story::WorldQuest* WorldQuestRow(const Mission& mission) {
    const auto found = std::ranges::find(story::kWorldQuests, mission.row, &story::WorldQuest::mission);
    return found == story::kWorldQuests.end() ? nullptr : &*found;
}

const Mission* LastWorldMission(const Captain& captain) {
    const auto found = std::find_if(captain.missions.rbegin(), captain.missions.rend(), WorldQuestRow);
    return found == captain.missions.rend() ? nullptr : &*found;
}

int64_t DeadlineOf(const Mission& mission, const Captain& captain) {
    // Reckoned from the moment when the mission was given, so the deadline stays put while the
    // clock moves on.
    return mission.since + kWorldQuestSchedule.UntilEnd(mission.since - captain.since);
}

DrawerNotice WorldQuestNotice(const Captain& captain) {
    const WorldQuestState quest = WorldQuestOf(captain);
    if (!quest.open) return {};
    return {"STRKEY#WORLDQUEST", "STRKEY#WORLDQUEST#TEXT", quest.secondsLeft,
            WorldQuestRow(*LastWorldMission(captain))->crews};
}

DrawerNotice CrownNotice(const Captain& captain) {
    const int64_t left = kCrownSchedule.Left(captain);
    // The end of the running week less its seven days: on day 10 five days are left, so it began
    // on day 8.
    const int64_t weekBegan = captain.now + left - kCrownSchedule.days * kDaySeconds;
    int challenged = 0, held = 0;
    for (const BattleLog& log : captain.logs) {
        if (static_cast<Side>(log.my_order) != Side::Defender || log.is_colony_battle || log.dt < weekBegan) continue;
        ++challenged;
        held += log.is_win;
    }
    if (challenged == 0 || RankOf(captain.medals) > Rivals::kLegends) return {};
    return {"STRKEY#CROWN#TITLE", "STRKEY#LEGENDMODALCONTENTS" + ('#' + Join({challenged, held}, '#')), left};
}

int GunsToUpgrade(int errand) {
    for (const auto& [id, goal] : Numbers().dicLUTBlackBoxGoal)
        if (goal->id_lut_black_box == errand && goal->black_box_type == BLACK_BOX_TYPE::UPGRADE_PART)
            return goal->need_value;
    return 0;
}

// An upgrade may take longer than an evening. One that she has begun still counts when she comes back.
bool IsUnderWay(const Captain& captain, int errand) {
    return GunsToUpgrade(errand) > 0 && std::ranges::any_of(captain.parts, [](const OwnPart& part) {
               return part.working && part.level > 0 && Rules::TakesWeaponEquipment(part.kind);
           });
}

// Chance decides, and says the same however often she comes back on that day.
int ErrandOfToday(const Captain& captain, int last) {
    std::vector<int> errands;
    std::ranges::copy_if(story::kDailyErrands, std::back_inserter(errands),
                         [&](int errand) { return errand != last && GunStepsLeft(captain) >= GunsToUpgrade(errand); });
    const int64_t age = Today(captain) - DayOf(captain.since);
    std::mt19937 luck(static_cast<uint32_t>(captain.id + age));
    // mt19937 yields the same numbers for a seed with every library, which the standard
    // distributions do not promise. At least one errand must be left for the remainder.
    return errands[luck() % errands.size()];
}

// Tells for a day why something is missing.
DrawerNotice DamageNotice(const Captain& captain) {
    const FileDamage& damage = Accounts::Here().damage;
    const int64_t left = damage.noticed + kDaySeconds - captain.now;
    if (left <= 0) return {};
    return {"STRKEY#DAMAGE#TITLE", damage.allLost ? "STRKEY#DAMAGE#ALLLOST" : "STRKEY#DAMAGE#EARLIER", left};
}

}  // namespace

int64_t SecondsLeft(const Captain& captain, Occasion occasion) {
    return kSchedules[static_cast<int>(occasion)].Left(captain);
}

WorldQuestState WorldQuestOf(const Captain& captain) {
    const Mission* mission = LastWorldMission(captain);
    if (!mission) return {};
    return {Numbers().dicLUTBlackBox.At(mission->row)->title, WorldQuestRow(*mission)->sector,
            static_cast<int>(std::max<int64_t>(0, DeadlineOf(*mission, captain) - captain.now)), !mission->complete};
}

void OfferWorldQuest(Captain& captain) {
    if (captain.tutorial != -1 || SecondsLeft(captain, Occasion::WorldQuest) == 0) return;
    // The game knows one world quest at a time, so the next one waits until the reward of the last is taken.
    const Mission* last = LastWorldMission(captain);
    // A quest that is done and rewarded early still blocks the next until its deadline, so no
    // round brings two.
    if (last && (!last->rewarded || DeadlineOf(*last, captain) > captain.now)) return;
    std::erase_if(captain.missions, WorldQuestRow);
    // SecondsLeft was above 0, so the round is not negative and the cast keeps its value. The
    // quests take turns by round and begin again after the last.
    const auto round = static_cast<size_t>(kWorldQuestSchedule.Round(captain.now - captain.since));
    AddMission(captain, story::kWorldQuests[round % story::kWorldQuests.size()].mission);
}

void OfferDailyErrand(Captain& captain) {
    constexpr int kFirstCentre = 7;
    if (captain.tutorial != -1 || CentreLevel(captain) < kFirstCentre) return;
    const auto isErrand = [](const Mission& mission) {
        return std::ranges::count(story::kDailyErrands, mission.row) > 0;
    };
    const int64_t today = Today(captain);
    const auto last = std::ranges::find_if(captain.missions, isErrand);
    const auto goesOn = [&](const Mission& errand) {
        // A finished errand outlasts its day until the reward is taken, an unfinished one only
        // while a gun upgrade is under way.
        return DayOf(errand.since) == today || (errand.complete ? !errand.rewarded : IsUnderWay(captain, errand.row));
    };
    if (last != captain.missions.end() && goesOn(*last)) return;
    const int errand = ErrandOfToday(captain, last == captain.missions.end() ? 0 : last->row);
    // Only now, since the line above still reads the old errand through last, which erasing makes
    // invalid.
    std::erase_if(captain.missions, isErrand);
    AddMission(captain, errand);
}

bool CountsHere(const Captain& captain, const LUTBlackBoxGoal& goal) {
    return goal.black_box_type != BLACK_BOX_TYPE::NPC_BATTLE_WIN ||
           std::ranges::none_of(story::kWorldQuests, [&](const auto& quest) {
               return quest.mission == goal.id_lut_black_box && quest.sector != captain.sector;
           });
}

void SettleWorldQuest(Captain& captain) {
    std::erase_if(captain.missions, [&captain](const Mission& mission) {
        // A finished quest stays, so that its reward can still be taken.
        return WorldQuestRow(mission) && !mission.complete && DeadlineOf(mission, captain) <= captain.now;
    });
}

std::string PackNotices(const Captain& captain) {
    const DrawerNotice notices[] = {
        DamageNotice(captain),
        WorldQuestNotice(captain),
        CrownNotice(captain),
        {"STRKEY#FESTIVAL#TITLE", "STRKEY#FESTIVAL#TEXT", SecondsLeft(captain, Occasion::Festival)}};
    std::string text;
    for (int id = 0; const DrawerNotice& notice : notices) {
        // Counted before the skip, so a card keeps its number whatever else is missing: the crown
        // is 3 even when it stands alone.
        ++id;
        if (notice.secondsLeft == 0) continue;
        const std::string numbers =
            Join({0, notice.secondsLeft, kNoticeCard, notice.crews[0], notice.crews[1], kPlainBackground}, '_');
        AddEntry(text, Concat(id, "_", notice.title, "_", notice.text, "_", numbers));
    }
    return text;
}
