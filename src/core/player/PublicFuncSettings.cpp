// What is remembered of the player's choices and of signing in. The keys are those of every installed copy.
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "engine/app/Device.h"
#include "engine/basics/Clock.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/Languages.h"

namespace {

// The push flag has always lain under the empty key.
constexpr const char* kPushKey = "";

// The fallback goes in as 1 or 0 and applies while nothing is stored. A stored number other than 0
// counts as on.
bool ReadFlag(const std::string& key, bool otherwise) { return Preferences::GetInt(key, otherwise) != 0; }

// Flags come here as well, since a bool turns into 1 or 0. Saving at once means that a choice
// survives even if the game is closed right after.
void Write(const std::string& key, int value) {
    Preferences::SetInt(key, value);
    Preferences::Save();
}

void Write(const std::string& key, const std::string& value) {
    Preferences::SetText(key, value);
    Preferences::Save();
}

// The language passes through the table first, so the key is built from the number the table
// gives, not from the raw argument. Number 3 leads to KEY_LANGDISPLAY_3.
std::string ChatLanguageKey(int language) { return Concat("KEY_LANGDISPLAY_", Language::Of(language).number); }

}  // namespace

// Music, effects and push are on until the player turns them off.
bool PublicFunc::GetUseMusic() { return ReadFlag("KEY_USE_MUSIC", true); }
void PublicFunc::SetUseMusic(bool on) { Write("KEY_USE_MUSIC", on); }
bool PublicFunc::GetUseEffectSound() { return ReadFlag("KEY_USE_EFFECTSOUND", true); }
void PublicFunc::SetUseEffectSound(bool on) { Write("KEY_USE_EFFECTSOUND", on); }
bool PublicFunc::GetUsePush() { return ReadFlag(kPushKey, true); }
void PublicFunc::SetUsePush(bool on) { Write(kPushKey, on); }
// Consent, unlike the sound settings, counts as not given until it has been stored.
bool PublicFunc::GetAgreeTermsOfService() { return ReadFlag("KEY_AGREE_TERMSOFSERVICE", false); }
void PublicFunc::SetAgreeTermsOfService(bool on) { Write("KEY_AGREE_TERMSOFSERVICE", on); }
bool PublicFunc::GetAgreePrivacyPolicy() { return ReadFlag("KEY_AGREE_PRIVACYPOLICY", false); }
void PublicFunc::SetAgreePrivacyPolicy(bool on) { Write("KEY_AGREE_PRIVACYPOLICY", on); }
void PublicFunc::SetOpenModalPop(bool on) { Write(StoredKeys::kOpenDrawer, on); }

// A stored choice wins over the device. The device's language is only a fallback and is not
// written, so a player who has never chosen follows the device when its language changes.
int PublicFunc::ChosenLanguage() {
    const int ofDevice = Language::OfDevice(Device::Get().Language()).number;
    return Language::Of(Preferences::GetInt(StoredKeys::kLanguage, ofDevice)).number;
}

void PublicFunc::SetLanguage(int language) {
    // Stored before InitLocal runs, so that ChosenLanguage already gives the new language to
    // whatever asks from there on.
    Write(StoredKeys::kLanguage, Language::Of(language).number);
    ResManager::instance()->InitLocal();
}

// Each language has a flag of its own, on by default, so one nobody has touched is displayed.
bool PublicFunc::GetlangDisplay(int language) { return ReadFlag(ChatLanguageKey(language), true); }
void PublicFunc::SetLangDisplay(int language, bool on) { Write(ChatLanguageKey(language), on); }

// The server is also part of the owner's name in ForgetNotificationsOfOthers, so a change of it
// makes waiting reminders count as another player's.
std::string PublicFunc::GetUserServer() { return Preferences::GetText("KEY_USERSERVER"); }
void PublicFunc::SetUserServer(const std::string& server) { Write("KEY_USERSERVER", server); }

// The stored flag and the one in memory have to change together; otherwise the running game and
// the next start would disagree.
void PublicFunc::SetAbleQAMode(bool on) {
    Write(StoredKeys::kAbleQa, on);
    PublicVar::bAbleQA = on;
}

// GetEmail casts this number to ELoginType, so the values of that enumeration must not be
// renumbered.
int PublicFunc::GetPreLoginType() { return Preferences::GetInt("PRE_LOGIN_TYPE"); }
void PublicFunc::SetLoginType(int type) { Write("PRE_LOGIN_TYPE", type); }
std::string PublicFunc::GetPreLoginID() { return Preferences::GetText("PRE_LOGIN_ID"); }
void PublicFunc::SetLoginID(const std::string& id) { Write("PRE_LOGIN_ID", id); }
bool PublicFunc::GetLogOutState() { return ReadFlag("LOGOUT_STATE", false); }
void PublicFunc::SetLogOutState(bool loggedOut) { Write("LOGOUT_STATE", loggedOut); }
// The id and the email are written during sign-in, by SetFaceBookID and GetFacebookInfo.
std::string PublicFunc::GetFaceBookId() { return Preferences::GetText("FACEBOOKID"); }
std::string PublicFunc::GetFaceBookEmail() { return Preferences::GetText("FACEBOOKEMAIL"); }
std::string PublicFunc::GetAppleEmail() { return Preferences::GetText("KEY_APPLE_EMAIL"); }
std::string PublicFunc::GetAppleName() { return Preferences::GetText("KEY_APPLE_NAME"); }

// Reaches the disk with the next setting.
void PublicFunc::SetUserAttendTime() { Preferences::SetInt(StoredKeys::Attendance(), Clock::Local().dayOfYear); }

// Saved at once, unlike the setter above. The key holds the account id, so other accounts on the
// device keep their day.
void PublicFunc::ResetUserAttendTime() { Write(StoredKeys::Attendance(), 0); }
