// What src/core offers by name, though nothing calls it at present.
#include <chrono>

#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/Utills.h"
#include "core/animation/SpriteSheetAnimation.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/FBLoginData.h"
#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "core/widgets/GageListChildObject.h"
#include "engine/app/Device.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "market/Goods.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/celebrations/LevelupEffect.h"
#include "shared/Rules.h"
#include "shared/replies/FormationReplies.h"

namespace {

constexpr const char* kRecordings = "AnimationTxt";

// Empty where nothing may be written.
std::filesystem::path RecordingFile(const std::string& name) {
    const std::filesystem::path folder = Assets::Folder() / kRecordings;
    std::error_code ignored;
    // A name that leads out of the folder gives an empty path, and so does a missing folder;
    // WriteFile and ClearFile then do nothing. With the error code passed in, a failed look at the
    // folder counts as false and does not throw.
    return Files::StaysBelow(name) && is_directory(folder, ignored) ? folder / (name + ".txt") : "";
}

// Counts from the start of 1970 and knows no time zones, so two results can be compared when both
// dates are from the same zone. The second of January 1970 at 01:00:00 gives 86400 + 3600 = 90000.
int64_t SecondsOf(const Clock::Date& date) {
    using namespace std::chrono;
    const sys_days day = year(date.year) / date.month / date.day;
    return day.time_since_epoch().count() * 86'400LL + date.hour * 3'600 + date.minute * 60 + date.second;
}

// These prefixes keep the three kinds of marks apart, so that battle log 7 and letter 7 do not
// share one.
constexpr const char *kBattleLog = "BATTLELOG_NEWMARK_", *kMission = "BLACKBOX_NEWMARK_", *kMail = "MAIL_NEWMARK_";

constexpr int kFacebookFailed = 2;  // the type of such lines in the server's log

}  // namespace

// Groups thousands and keeps two decimals: 1234.5 becomes 1,234.50.
std::string Utills::GetComma1000(float value) { return Format("{0:N2}", value); }

std::string Utills::SetRichText(const std::string& message, int size, const std::string& colour) {
    return Concat("<size=", size, "><color=", colour, ">", message, "</color></size>");
}

// The factor turns radians into degrees, and the added 180 moves the range from -180..180 to
// 0..360. The differences run from the target to the start: a target straight above gives -90 +
// 180 = 90, one to the left gives 0 + 180 = 180.
float Utills::RotationInterceptor(Vec3 from, Vec3 to) {
    return 180 + std::atan2(from.y - to.y, from.x - to.x) * 57.29578f;
}

// No root is taken: (0, 0) and (3, 4) give 25, so compare the result with a squared limit.
float Utills::GetSqrDistans(Vec2 a, Vec2 b) {
    const Vec2 between = b - a;
    return between.x * between.x + between.y * between.y;
}

// Finds where a circle meets the endless line through both points, so a hit may lie beyond either
// end. Returns the number of hits. With none, points is left untouched; with one, both entries
// hold the same point.
int Utills::GetIntersection(Vec2 centre, float radius, Vec2 from, Vec2 to, std::array<Vec2, 2>& points) {
    // A vertical line has no slope, and the formulas below would divide by zero. Two equal points
    // are also treated as a vertical line.
    if (from.x == to.x) {
        const float aside = std::fabs(from.x - centre.x);
        if (aside > radius) return 0;
        const float reach = std::sqrt(radius * radius - aside * aside);
        points = {Vec2(from.x, centre.y + reach), Vec2(from.x, centre.y - reach)};
        return reach == 0 ? 1 : 2;
    }
    const float slope = (to.y - from.y) / (to.x - from.x);
    const float height = (from.y * to.x - from.x * to.y) / (to.x - from.x);
    // Putting y = slope * x + height into the circle's equation gives g * x * x + 2 * f * x + c =
    // 0, and under is f * f - g * c. For radius 5 around the origin and the line y = 3, f is 0, g
    // is 1 and under is 25 - 9 = 16, so x is -4 and 4.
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

// The array must not be a view of the list itself, because the list is emptied before the copying.
void Utills::CopyArrayToList(std::span<const Ref<Object>> array, List<Ref<Object>>& list) {
    list.clear();
    AddArrayToList(array, list);
}

void Utills::AddArrayToList(std::span<const Ref<Object>> array, List<Ref<Object>>& list) {
    list.insert(list.end(), array.begin(), array.end());
}

// Copies made from a template share its recording: for "Ship(Clone)" the name is cut at the first
// bracket and "Ship" is read. A file that cannot be read gives an empty text.
std::string Utills::ReadFile(const std::string& name) {
    const bool copy = name.find("(Clone)") != std::string::npos;
    return Assets::Read(Concat(kRecordings, "/", copy ? name.substr(0, name.find('(')) : name)).value_or("");
}

// Adds a line by reading the whole file and writing it back, so each call costs more as the file
// grows. A file that does not exist yet starts out empty.
void Utills::WriteFile(const std::string& name, const std::string& line) {
    if (const auto file = RecordingFile(name); !file.empty())
        Files::Write(file, Files::Read(file).value_or("") + line + "\n");
}

void Utills::ClearFile(const std::string& name) {
    if (const auto file = RecordingFile(name); !file.empty()) Files::Write(file, "\n");
}

std::string Utills::GetIP(bool version6) { return Device::Get().Address(version6); }

// Stretches the height alone: a range of 5 gives 5 * 0.2 = 1, the sprite's natural size.
void SpriteSheetAnimation::SetSclae(float range) {
    constexpr float kScalePerCell = 0.2f;
    object->SetLocalScale({1, range * kScalePerCell, 1});
}

void UIAnimationController::MoveAnimationFrame(int) {
    constexpr const char* kClip = "testani1";
    if (!uianimation->Playing()) return;
    // Rounded down before the 1 is added, so a time of 2.4 moves on to 3, not 3.4.
    const float time = std::floor(uianimation->Time(kClip)) + 1;
    uianimation->SetTime(kClip, time);
    RTLOG::CLOGN(kClip, ": frame ", time / FixedStep::kLength, " of ", uianimation->Length(kClip) / FixedStep::kLength);
}

void PublicFunc::DelegateFromnativeiOS(const std::string& uuid) { UUID = uuid; }

void PublicFunc::DelayFunc(float ftime, Action call) { StartRoutine(&PublicFunc::coDelayFunc, ftime, std::move(call)); }

Routine PublicFunc::coDelayFunc(float ftime, Action call) {
    // A delay of zero or less skips the wait.
    if (ftime > 0) co_await Seconds{ftime};
    call();
}

void PublicFunc::SetupAndroidTheme(int primaryARGB, int darkARGB, const std::string& label) {
    Device& device = Device::Get();
    device.SetTheme(primaryARGB, darkARGB, label.empty() ? device.AppName() : label);
}

void PublicFunc::RTSetLeft(Ref<Rect> rect, float left) {
    rect->SetOffsets({left, rect->OffsetMin().y}, rect->OffsetMax());
}

// The right offset is counted towards the right, so a margin of 20 is stored as -20. The top
// offset is kept.
void PublicFunc::RTSetRight(Ref<Rect> rect, float right) {
    rect->SetOffsets(rect->OffsetMin(), {-right, rect->OffsetMax().y});
}

void PublicFunc::PrintDeictionary(const JsonObject& fields) {
    std::string listing;
    // The value under skey is masked so that it does not end up in the log.
    for (const auto& [key, value] : fields)
        listing += Concat("KEY ", key, "/ VAL ", key == "skey" ? "***" : value.AsText(), "\n");
    RTLOG::CLOGN(listing);
}

void PublicFunc::DelMyItem(const NewMyItem& item) { DelMyItem(item.id_item, item.item_num, true); }

bool PublicFunc::GetEquipAbleAtk(int kind) { return Rules::TakesWeaponEquipment(kind); }

// Shifts the channels in with alpha first, so it takes the top byte. Clamping keeps each within
// 0..255, or it would spill into its neighbour. Opaque red becomes 0xFFFF0000, which reads as
// -65536 in the returned int.
int PublicFunc::ToARGB(Colour colour) {
    uint32_t packed = 0;
    for (const float channel : {colour.a, colour.r, colour.g, colour.b})
        packed = packed << 8 | static_cast<uint32_t>(RoundToInt(Clamp01(channel) * 255));
    return static_cast<int>(packed);
}

// All six numbers must be found, otherwise the result is empty. The time is compared with the
// local clock, so it must be local as well; one that lies ahead counts as no time passed.
std::string PublicFunc::GetDiffTime(const std::string& dt) {
    Clock::Date then{};
    if (std::sscanf(dt.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &then.year, &then.month, &then.day, &then.hour, &then.minute,
                    &then.second) != 6)
        return "";
    return Utills::GetTimeMinute(std::max<int64_t>(0, SecondsOf(Clock::Local()) - SecondsOf(then)));
}

// Also refreshes PublicVar::bAbleQA on the way; a stored value other than 1 counts as off.
bool PublicFunc::GetAbleQAMode() { return PublicVar::bAbleQA = Preferences::GetInt(StoredKeys::kAbleQa) == 1; }

// Parts always move, whatever was stored once.
bool PublicFunc::GetPlayPartsAnimation() { return bPlayAnimation = true; }

// Errors are logged here and on the server, while a cancelled or empty sign-in is just noted here;
// in these cases the earlier id and flag stay. On success the id is set before the flag, so the
// flag does not announce an id that is not there yet.
void PublicFunc::HandleResult(const std::optional<SignIn::Result>& result) {
    if (!result) return;
    if (!result->error.empty()) {
        RTLOG::CLOGE("Error Response:\n", result->error);
        return WWWServer::instance()->DoLogging(kFacebookFailed, "페북로그인 실패 " + result->error);
    }
    if (result->cancelled || result->raw.empty()) return RTLOG::CLOGN("Facebook signed nobody in.");
    lastFacebookid = FBLoginData::UserOf(result->raw);
    bLoginedFaceBook = true;
}

std::string PublicFunc::GetGameCenterID() { return SignIn::Get().Account(SignIn::Provider::PlayGames).id; }

void UIAnimationController::CBLevelupPopEndOpenAnimation() {
    PopupManager::instance()->levelupEffect->EndOpenAnimation();
}

void UIAnimationController::CBLevelupPopEndCloseAnimation() {
    PopupManager::instance()->levelupEffect->EndCloseAnimation();
}

// Gives an empty text below one minute and from one day on. Seconds are dropped: 119 gives "1m",
// 7200 gives "2h", and 3660 gives "1h 1m", as 61 % 60 leaves 1.
std::string Utills::GetTimeMinuteENG(int64_t t) {
    if (t < 60 || t >= 86400) return "";
    const int64_t hours = t / 3600, minutes = t / 60 % 60;
    if (hours == 0) return Concat(minutes, "m");
    return minutes == 0 ? Concat(hours, "h") : Concat(hours, "h ", minutes, "m");
}

// Climbs to the root by calling itself, so the names come out from the root down, joined by
// slashes.
std::string Utills::GetObjectPath(const Object& object) {
    const Ref<Object> parent = object.Parent();
    return parent ? GetObjectPath(*parent) + "/" + object.name : object.name;
}

Ref<Component> Utills::CopyComponent(const Component& original, Object& destination) {
    Component* const copy = destination.Add(original.Kind());
    const TypeInfo& type = original.Kind().info();
    // The cast to void* yields the start of the complete object, which may differ from the address
    // of its Component part. CopyFields gets both objects this way, with the type record of their
    // actual kind.
    CopyFields(dynamic_cast<void*>(copy), type, dynamic_cast<const void*>(&original), type);
    return copy;
}

std::string PublicFunc::GetGoogldID() { return googleUserID; }

bool PublicFunc::GetOpenModalPop() { return Preferences::GetInt(StoredKeys::kOpenDrawer) != 0; }

int PublicFunc::GetUserAttendTime() { return Preferences::GetInt(StoredKeys::Attendance()); }

void PublicFunc::SetPlayPartsAnimation(bool on) {
    bPlayAnimation = on;
    Preferences::SetInt("bPlayAnimation", on);
    Preferences::Save();
}

// Takes the list by value, so a caller can pass listMyItem itself although the loop removes
// entries from it. Equipment goes as that very entry, other items are taken off by id and number.
// RefreshMyItem runs once after the loop.
void PublicFunc::DelMyItem(List<Shared<MyItem>> items) {
    for (const Shared<MyItem>& item : items) {
        if (!item) continue;
        if (Goods::IsEquipment(item->id_lut_item)) listMyItem.Remove(item);
        else DelMyItem(item->id_lut_item, item->item_num, false);
    }
    RefreshMyItem();
}

bool PublicFunc::CheckBattleLogNewMark(int id) { return StoredMarks::IsDue(kBattleLog, id); }
void PublicFunc::ShowBattleLogNewMark(int id) { StoredMarks::Set(kBattleLog, id, StoredMarks::Due); }
void PublicFunc::RemoveBattleLogNewMark(int id) { StoredMarks::Set(kBattleLog, id, StoredMarks::Seen); }
bool PublicFunc::CheckBlackboxNewMark(int id) { return StoredMarks::IsDue(kMission, id); }
void PublicFunc::ShowBlackboxNewMark(int id) { StoredMarks::Set(kMission, id, StoredMarks::Due); }
void PublicFunc::RemoveBlackboxNewMark(int id) { StoredMarks::Set(kMission, id, StoredMarks::Seen); }
bool PublicFunc::CheckMailNewMark(int id) { return StoredMarks::IsDue(kMail, id); }
void PublicFunc::ShowMailNewMark(int id) { StoredMarks::Set(kMail, id, StoredMarks::Due); }
void PublicFunc::RemoveMailNewMark(int id) { StoredMarks::Set(kMail, id, StoredMarks::Seen); }

// Passes the amount on twice, as a text without decimals and as the number itself.
void GageListChildObject::SetObject(float current, float maximum, EGageListType type) {
    SetObject(Format("{0:N0}", current), current, maximum, type);
}
