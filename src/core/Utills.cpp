/*
 * Formats durations and numbers, moves shown amounts towards their target, binds buttons and does
 * small sums on points, without keeping any state. Durations are split by Duration and written by
 * OneUnit or TwoUnits with localised unit names. Both ChangeValue overloads share StepTowards,
 * which takes one step a call and so needs repeating until it returns false.
 */
#include "core/Utills.h"

#include "boot/sound/SoundManager.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Widgets.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"
#include "shared/tables/GeneralLUTParts.h"

namespace {

std::string OneUnit(int64_t count, const std::string& unit) { return Format("{0:N0}{1}", count, unit); }

// The larger unit, and the smaller one when there is any of it.
std::string TwoUnits(int64_t large, const std::string& largeUnit, int64_t small, const std::string& smallUnit) {
    if (small == 0) return OneUnit(large, largeUnit);
    return Format("{0:N0}{2} {1:N0}{3}", large, small, largeUnit, smallUnit);
}

struct Duration {
    // 93784 seconds give 1 day, 2 hours, 3 minutes and 4 seconds; only the days run on without
    // wrapping.
    explicit Duration(int64_t t) : seconds(t % 60), minutes(t / 60 % 60), hours(t / 3600 % 24), days(t / 86400) {}
    int64_t seconds, minutes, hours, days;
};

template <class T>
bool StepTowards(T& shown, T target) {
    // A target below 0 counts as 0.
    target = std::max<T>(target, 0);
    if (shown == target) return false;
    const float gap = std::fabs(static_cast<float>(target - shown));
    T step = 1;
    while (static_cast<float>(step) * 10 < gap) step *= 10;
    // From 0 to 250 it goes 100, 200, 210 and so on to 240, then by ones, since a gap of exactly
    // 10 already takes steps of 1.
    shown += target > shown ? step : -step;
    return true;
}

}  // namespace

int64_t Utills::GetTimeStamp() { return Clock::Unix(); }

std::string Utills::GetTime(int64_t t) {
    const Duration d(t);
    if (t <= 59) return OneUnit(d.seconds, Localized("STRKEY#SEC"));
    // The seconds part is 0 here, so the 60 is written out.
    if (t == 60) return OneUnit(60, Localized("STRKEY#SEC"));
    if (t < 3600) return TwoUnits(d.minutes, Localized("STRKEY#MINUTE"), d.seconds, Localized("STRKEY#SEC"));
    if (t < 86400) return TwoUnits(d.hours, Localized("STRKEY#HOUR"), d.minutes, Localized("STRKEY#MINUTE"));
    return TwoUnits(d.days, Localized("STRKEY#DAY"), d.hours, Localized("STRKEY#HOUR"));
}

std::string Utills::GetTimeMinute(int64_t t) {
    const Duration d(t);
    if (t <= 59) return Localized("STRKEY#BATTLELOG#RIGHTNOW");
    if (t < 3600) return OneUnit(d.minutes, Localized("STRKEY#MINUTE"));
    // From an hour on GetTime shows no seconds either.
    return GetTime(t);
}

// Hours run on past a day: 90061 gives 25:01:01.
std::string Utills::GetTime2(int64_t t) { return Format("{0:D2}:{1:D2}:{2:D2}", t / 3600, t / 60 % 60, t % 60); }

int64_t Utills::GetItctConstructTime(const GeneralLUTParts& study, const GeneralLUTParts& production) {
    return Rules::SecondsPerCraft(study, production);
}

std::string Utills::GetComma1000(int value) { return Format("{0:N0}", value); }
std::string Utills::GetComma1000(int64_t value) { return Format("{0:N0}", value); }

bool Utills::ChangeValue(int& shown, int target) { return StepTowards(shown, target); }
bool Utills::ChangeValue(int64_t& shown, int64_t target) { return StepTowards(shown, target); }

// A button bound again keeps no earlier handler, and an empty handler leaves it with none. A sound
// of its own plays whatever clickSound says.
void Utills::AddButtonEvent(Ref<Button> button, std::function<void()> handler, std::function<void()> sound,
                            bool clickSound) {
    if (!button) return;
    button->RemoveHandlers();
    if (!handler) return;
    button->AddHandler(std::move(handler));
    if (sound) button->AddHandler(std::move(sound));
    else if (clickSound) button->AddHandler([] { SoundManager::instance()->PlaySoundEtcBtn(); });
}

Vec3 Utills::GetWorldpositionFromUIposion(Vec3 screen) { return Camera::Main()->ToWorld(Vec2(screen), 10); }

float Utills::GetPosYWithTwoVector(Vec3 a, Vec3 b, float x) {
    // Equal x would divide by zero, so a.y is the answer then. Beyond the two points the line runs
    // on.
    return a.x == b.x ? a.y : a.y + (x - a.x) * (b.y - a.y) / (b.x - a.x);
}

float Utills::GetPosXWithTwoVector(Vec3 a, Vec3 b, float y) {
    return a.y == b.y ? a.x : a.x + (y - a.y) * (b.x - a.x) / (b.y - a.y);
}

void Utills::CopyFields(void* to, const TypeInfo& toType, const void* from, const TypeInfo& fromType) {
    for (const Field& field : fromType.fields) {
        const Field* same = toType.FindField(field.name);
        // Fields without a partner of the same type, or whose type has no assign, keep their
        // value.
        if (same && same->type->type == field.type->type && same->type->assign)
            same->type->assign(same->In(to), field.In(from));
    }
}
