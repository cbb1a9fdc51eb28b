#include "core/Utills.h"

#include "boot/sound/SoundManager.h"
#include "engine/app/Device.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "engine/drawing/Camera.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"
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
    explicit Duration(int64_t t) : seconds(t % 60), minutes(t / 60 % 60), hours(t / 3600 % 24), days(t / 86400) {}
    int64_t seconds, minutes, hours, days;
};

template <class T>
bool StepTowards(T& shown, T target) {
    target = std::max<T>(target, 0);
    if (shown == target) return false;
    const float gap = std::fabs(static_cast<float>(target - shown));
    T step = 1;
    while (static_cast<float>(step) * 10 < gap) step *= 10;
    shown += target > shown ? step : -step;
    return true;
}

constexpr const char* kRecordings = "AnimationTxt";

// Empty where nothing may be written.
std::filesystem::path RecordingFile(const std::string& name) {
    const std::filesystem::path folder = Assets::Folder() / kRecordings;
    std::error_code ignored;
    return Files::StaysBelow(name) && is_directory(folder, ignored) ? folder / (name + ".txt") : "";
}

}  // namespace

int Utills::GetTimeStamp() { return static_cast<int>(Clock::Unix()); }

std::string Utills::GetTime(int64_t t) {
    const Duration d(t);
    if (t <= 59) return OneUnit(d.seconds, Localized("STRKEY#SEC"));
    if (t == 60) return OneUnit(60, Localized("STRKEY#SEC"));
    if (t < 3600) return TwoUnits(d.minutes, Localized("STRKEY#MINUTE"), d.seconds, Localized("STRKEY#SEC"));
    if (t < 86400) return TwoUnits(d.hours, Localized("STRKEY#HOUR"), d.minutes, Localized("STRKEY#MINUTE"));
    return TwoUnits(d.days, Localized("STRKEY#DAY"), d.hours, Localized("STRKEY#HOUR"));
}

std::string Utills::GetTimeMinute(int64_t t) {
    const Duration d(t);
    if (t <= 59) return Localized("STRKEY#BATTLELOG#RIGHTNOW");
    if (t < 3600) return OneUnit(d.minutes, Localized("STRKEY#MINUTE"));
    return GetTime(t);
}

std::string Utills::GetTimeMinuteENG(int64_t t) {
    const Duration d(t);
    if (t < 60 || t >= 86400) return "";
    return t < 3600 ? OneUnit(d.minutes, "m") : TwoUnits(d.hours, "h", d.minutes, "m");
}

std::string Utills::GetTime2(int64_t t) { return Format("{0:D2}:{1:D2}:{2:D2}", t / 3600, t / 60 % 60, t % 60); }

int64_t Utills::GetItctConstructTime(const GeneralLUTParts& study, const GeneralLUTParts& production) {
    return Rules::SecondsPerCraft(study, production);
}

std::string Utills::GetComma1000(int value) { return Format("{0:N0}", value); }
std::string Utills::GetComma1000(int64_t value) { return Format("{0:N0}", value); }
std::string Utills::GetComma1000(float value) { return Format("{0:N2}", value); }

bool Utills::ChangeValue(int& shown, int target) { return StepTowards(shown, target); }
bool Utills::ChangeValue(int64_t& shown, int64_t target) { return StepTowards(shown, target); }

void Utills::AddButtonEvent(Ref<Button> button, std::function<void()> handler, std::function<void()> sound,
                            bool clickSound) {
    if (!button) return;
    button->RemoveHandlers();
    if (!handler) return;
    button->AddHandler(std::move(handler));
    if (sound) button->AddHandler(std::move(sound));
    else if (clickSound) button->AddHandler([] { SoundManager::instance()->PlaySoundEtcBtn(); });
}

std::string Utills::SetRichText(const std::string& message, int size, const std::string& colour) {
    return Concat("<size=", size, "><color=", colour, ">", message, "</color></size>");
}

Vec3 Utills::GetWorldpositionFromUIposion(Vec3 screen) { return Camera::Main()->ToWorld(Vec2(screen), 10); }

float Utills::RotationInterceptor(Vec3 from, Vec3 to) {
    return 180 + std::atan2(from.y - to.y, from.x - to.x) * 57.29578f;
}

float Utills::GetPosYWithTwoVector(Vec3 a, Vec3 b, float x) {
    return a.x == b.x ? a.y : a.y + (x - a.x) * (b.y - a.y) / (b.x - a.x);
}

float Utills::GetPosXWithTwoVector(Vec3 a, Vec3 b, float y) {
    return a.y == b.y ? a.x : a.x + (y - a.y) * (b.x - a.x) / (b.y - a.y);
}

float Utills::GetSqrDistans(Vec2 a, Vec2 b) {
    const Vec2 between = b - a;
    return between.x * between.x + between.y * between.y;
}

int Utills::GetIntersection(Vec2 centre, float radius, Vec2 from, Vec2 to, std::array<Vec2, 2>& points) {
    if (from.x == to.x) {
        const float aside = std::fabs(from.x - centre.x);
        if (aside > radius) return 0;
        const float reach = std::sqrt(radius * radius - aside * aside);
        points = {Vec2(from.x, centre.y + reach), Vec2(from.x, centre.y - reach)};
        return reach == 0 ? 1 : 2;
    }
    const float slope = (to.y - from.y) / (to.x - from.x);
    const float height = (from.y * to.x - from.x * to.y) / (to.x - from.x);
    const float f = slope * height - slope * centre.y - centre.x;
    const float g = 1 + slope * slope;
    const float under = f * f - g * (centre.y * centre.y + centre.x * centre.x - radius * radius + height * height -
                                     2 * height * centre.y);
    if (under < 0) return 0;
    const float reach = std::sqrt(under);
    const float x0 = -(f + reach) / g, x1 = -(f - reach) / g;
    points = {Vec2(x0, height + slope * x0), Vec2(x1, height + slope * x1)};
    return under == 0 ? 1 : 2;
}

std::string Utills::GetObjectPath(const Object& object) {
    const Ref<Object> parent = object.Parent();
    return parent ? GetObjectPath(*parent) + "/" + object.name : object.name;
}

void Utills::CopyArrayToList(std::span<const Ref<Object>> array, List<Ref<Object>>& list) {
    list.clear();
    AddArrayToList(array, list);
}

void Utills::AddArrayToList(std::span<const Ref<Object>> array, List<Ref<Object>>& list) {
    list.insert(list.end(), array.begin(), array.end());
}

void Utills::CopyFields(void* to, const TypeInfo& toType, const void* from, const TypeInfo& fromType) {
    for (const Field& field : fromType.fields) {
        const Field* same = toType.FindField(field.name);
        if (same && same->type->type == field.type->type && same->type->assign)
            same->type->assign(same->In(to), field.In(from));
    }
}

Ref<Component> Utills::CopyComponent(const Component& original, Object& destination) {
    Component* const copy = destination.Add(original.Kind());
    const TypeInfo& type = original.Kind().info();
    CopyFields(dynamic_cast<void*>(copy), type, dynamic_cast<const void*>(&original), type);
    return copy;
}

std::string Utills::ReadFile(const std::string& name) {
    const bool copy = name.find("(Clone)") != std::string::npos;
    return Assets::Read(Concat(kRecordings, "/", copy ? name.substr(0, name.find('(')) : name)).value_or("");
}

void Utills::WriteFile(const std::string& name, const std::string& line) {
    if (const auto file = RecordingFile(name); !file.empty())
        Files::Write(file, Files::Read(file).value_or("") + line + "\n");
}

void Utills::ClearFile(const std::string& name) {
    if (const auto file = RecordingFile(name); !file.empty()) Files::Write(file, "\n");
}

std::string Utills::GetIP(bool version6) { return Device::Get().Address(version6); }
