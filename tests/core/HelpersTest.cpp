// How the game shows durations and amounts, and how it eases and grades.
#include "core/ListPool.h"
#include "core/animation/BezierUtills.h"
#include "core/animation/RotateAnimation.h"
#include "tests/engine/World.h"

#include "core/Utills.h"
#include "core/animation/Equations.h"
#include "engine/basics/Clock.h"
#include "resources/ResManager.h"
#include "shared/Records.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/SectorReplies.h"
#include "shared/replies/SocialReplies.h"
#include "shared/tables/ItemRecords.h"

namespace {

// Durations are compared through InWords, so the expected texts can be written with plain unit
// letters and still match whatever language the world has loaded.
class Helpers : public WorldTest {
protected:
    // "2h 5m" with the units in the player's language.
    static std::string InWords(std::string text) {
        constexpr std::pair<char, const char*> units[] = {{'s', "SEC"}, {'m', "MINUTE"}, {'h', "HOUR"}, {'d', "DAY"}};
        std::string words;
        for (const char letter : text) {
            // Searches by the first member of each pair. Digits and spaces match no unit and are
            // copied as they are, so in "1h 1m" only the letters h and m are replaced.
            const auto* unit = std::ranges::find(units, letter, &std::pair<char, const char*>::first);
            if (unit == std::end(units)) words += letter;
            else words += ResManager::instance()->GetLocalizingStringWithKey(Concat("STRKEY#", unit->second));
        }
        return words;
    }
};

TEST_F(Helpers, DurationsShowTheirLargestUnits) {
    // At most two neighbouring units are shown and a zero second unit is dropped: 3601 is one
    // hour, no minutes and one second, which gives "1h", not "1h 1s". Minutes begin only above
    // sixty seconds, so 60 is still "60s" while 61 is "1m 1s".
    constexpr std::pair<int, const char*> cases[] = {
        {0, "0s"},    {59, "59s"},  {60, "60s"},     {61, "1m 1s"},      {120, "2m"},   {3599, "59m 59s"},
        {3600, "1h"}, {3601, "1h"}, {3661, "1h 1m"}, {86399, "23h 59m"}, {86400, "1d"}, {90061, "1d 1h"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(Utills::GetTime(seconds), InWords(text)) << seconds;
    EXPECT_EQ(Utills::GetTimeMinute(60), InWords("1m"));
    // 7500 is 2 x 3600 + 5 x 60. The expected text bypasses InWords because this variant keeps the
    // plain letters in every language.
    EXPECT_EQ(Utills::GetTimeMinuteENG(7500), "2h 5m");
    NxChat line;
    line.GetTimeSet();
    EXPECT_EQ(line.GetTime(), ResManager::instance()->GetLocalizingStringWithKey("STRKEY#BATTLELOG#RIGHTNOW"))
        << "not \"just now ago\"";
    // Hours are not carried over into days: 90000 / 3600 is 25.
    EXPECT_EQ(Utills::GetTime2(90000), "25:00:00");
}

TEST_F(Helpers, AmountsCountTowardsTheirTargetByLeadingDigits) {
    int64_t shown = 0;
    // ChangeValue moves the number by reference. The step that reaches 1230 still returns true, or
    // 1230 would be missing from the list; the call after it ends the loop. With 30 left the step
    // is 10, but with exactly 10 left it is 1, hence 1220 and then 1221.
    std::string steps;
    while (Utills::ChangeValue(shown, 1230)) steps += Concat(shown, " ");
    EXPECT_EQ(steps, "1000 1100 1200 1210 1220 1221 1222 1223 1224 1225 1226 1227 1228 1229 1230 ");
    int left = 2;
    while (Utills::ChangeValue(left, -5)) {
    }
    // A negative target is not reached: the count stops at zero, and the loop must end there.
    EXPECT_EQ(left, 0);
}

TEST_F(Helpers, TimersCountFromTheirReceipt) {
    // In this zone the clocks jump an hour during the test. Remainders reckoned from local time
    // would be wrong by 3600 seconds, so the timers have to count elapsed time.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    double now = 1'774'746'000 - 5;  // clocks are put forward five seconds later
    // The clock reads now by reference, so each later change of now moves the time for everything
    // under test.
    Clock::ReplaceWall([&] { return now; });
    Parts part;
    part.dt_upgrade_end = 10;
    ShieldedTarget ship;
    MyColony colony;
    ship.dt_shield = colony.dt_shield = 30;
    // The durations run from these calls, so they must come before the clock is moved.
    part.GetTimeSet(), ship.GetTimeSet(), colony.GetTimeSet();
    now += 10;
    EXPECT_EQ(ship.GetShieldTime(), 20);
    EXPECT_EQ(colony.GetShieldTime(), 20);
    // At exactly the tenth second nothing remains, but the part counts as complete only one second
    // later.
    EXPECT_EQ(part.GetBuildRemainTime(), 0);
    EXPECT_FALSE(part.IsCompleteCheck());
    now += 1;
    EXPECT_TRUE(part.IsCompleteCheck());
    EXPECT_EQ(part.GetBuildRemainTime(), 0);
    // This lies beyond 2147483647, the largest signed 32-bit number, so time stamps have to be
    // held in something wider.
    now = 2'208'988'800;  // New Year's Day 2040
    BrokenParts repair;
    // Unlike dt_upgrade_end above, which holds the seconds left, this is a point in time.
    repair.dt_repair_end = Utills::GetTimeStamp() + 60;
    EXPECT_TRUE(repair.IsRepiar());
    EXPECT_EQ(repair.GetRepairRemainTime(), 60);
    // The replacement refers to a local variable and the time zone belongs to the whole process,
    // so both are undone before the test ends.
    Clock::ReplaceWall({});
    unsetenv("TZ");
    tzset();
}

TEST(Easing, FollowsItsCurve) {
    // clang-format off
    // At a quarter and at three quarters of the way through, from 10 by 100.
    constexpr struct { MyEase kCurve; float kEarly, kLate; } cases[] = {
        {MyEase::Linear, 35, 85},           {MyEase::EaseInQuad, 16.25f, 66.25f},    {MyEase::EaseOutCubic, 67.8125f, 108.4375f},
        {MyEase::EaseInOutSine, 24.645f, 95.355f}, {MyEase::EaseOutInQuad, 47.5f, 72.5f}, {MyEase::EaseInOutBack, 0.0318f, 119.9682f},
        {MyEase::EaseInOutExpo, 11.5125f, 108.4866f}, {MyEase::EaseOutElastic, 101.1612f, 110.5524f}, {MyEase::EaseOutBounce, 57.2656f, 107.2656f}};
    // clang-format on
    for (const auto& [kCurve, kEarly, kLate] : cases) {
        // The arguments are elapsed time, start, change and duration. EaseInQuad at 1 of 4 gives
        // 10 + 100 x 0.25 x 0.25 = 16.25.
        EXPECT_NEAR(Equations::ChangeFloat(1, 10, 100, 4, kCurve), kEarly, 1e-2) << static_cast<int>(kCurve);
        EXPECT_NEAR(Equations::ChangeFloat(3, 10, 100, 4, kCurve), kLate, 1e-2) << static_cast<int>(kCurve);
    }
    // Walks the enumeration by number, so a curve added after EaseOutInBounce is not covered until
    // this bound moves. An exponential term of 2 to the power -10 is about 0.1 of a change of 100,
    // which the tolerance of 0.11 just admits.
    for (int kCurve = 0; kCurve <= static_cast<int>(MyEase::EaseOutInBounce); ++kCurve) {
        EXPECT_NEAR(Equations::ChangeFloat(0, 10, 100, 4, MyEase{kCurve}), 10, 0.11) << kCurve;
        EXPECT_NEAR(Equations::ChangeFloat(4, 10, 100, 4, MyEase{kCurve}), 110, 0.11) << kCurve;
    }
}

TEST(Curves, ACubicOneFollowsItsPointsWhenTheyChange) {
    // The third argument is an offset from the end point, not a position. The second handle
    // therefore lies at (8, 4, 0), and halfway x is 3/8 x 8 + 1/8 x 8 = 4 and y is 3/8 x 4 + 3/8 x
    // 4 = 3.
    BezierUtills curve({0, 0, 0}, {0, 4, 0}, {0, 4, 0}, {8, 0, 0});
    EXPECT_EQ(curve.GetPointAtTime(0.5f), Vec3(4, 3, 0));
    // Points may be written after construction, so anything the curve has derived from them must
    // follow.
    curve.p3 = {16, 0, 2};
    EXPECT_EQ(curve.GetPointAtTime(0), curve.p0);
    EXPECT_EQ(curve.GetPointAtTime(1), curve.p3);
}

TEST(Pools, AListThatIsGivenBackTwiceIsHandedOutOnceAndEmpty) {
    const auto list = ListPool<char>::Get();
    list->push_back('a');
    ListPool<char>::Release(list);
    // If the pool kept the list twice, two later callers would share it; the last Get has to
    // return a different one.
    ListPool<char>::Release(list);
    EXPECT_EQ(ListPool<char>::Get(), list);
    EXPECT_TRUE(list->empty());
    EXPECT_NE(ListPool<char>::Get(), list);
}

TEST_F(Helpers, CopiesTakeTheFieldsThatBothHave) {
    MyItem item;
    item.id_parts = 7;
    Utills::DuckCopyShallow(item, NewMyItem{.id_item = 3, .grade = 2});
    EXPECT_EQ(std::tuple(item.id_item, item.grade, item.id_parts), std::tuple(3, 2, 7));

    const Ref<Object> ship = Object::Make("ship"), fan = Object::Make("fan", ship);
    ship->Add<RotateAnimation>()->speed = 7;
    // The fan has no RotateAnimation yet, so copying has to add one before it can fill in the
    // speed.
    Utills::CopyComponent(*ship->Get<RotateAnimation>(), *fan);
    EXPECT_EQ(fan->Get<RotateAnimation>()->speed, 7);
    EXPECT_EQ(Utills::GetObjectPath(*fan), "ship/fan");
}

TEST(Equipment, HasTheGradeOfItsValue) {
    LUTEquip rising, falling;
    std::tie(rising.value_1_1, rising.value_1_2, rising.value_1_3, rising.value_1_4) = std::tuple(1, 5, 6, 9);
    std::tie(falling.value_1_1, falling.value_1_2, falling.value_1_3, falling.value_1_4) = std::tuple(-1, -5, -6, -9);
    // A value equal to a threshold already belongs to it: 5 gives 1 and 6 gives 2. In the falling
    // row -7 is past -6 but short of -9, which also gives 2. For item type 901 a value of 50,
    // beyond the last threshold, has no grade and gives -1, while type 999 gets 4 for the same
    // value.
    constexpr struct {
        int kItem, kValue;
        bool kFalls;
        int kGrade;
    } cases[] = {{901, 5, false, 1}, {901, 6, false, 2}, {901, -7, true, 2}, {901, 50, false, -1}, {999, 50, false, 4}};
    for (const auto& [id, kValue, kFalls, kGrade] : cases) {
        MyItem kItem;
        kItem.id_lut_item = id;
        kItem.equip_value_1 = kValue;
        EXPECT_EQ(kItem.GetEquipGrade(kFalls ? falling : rising), kGrade) << id << " " << kValue;
    }
}

}  // namespace
