/*
 * Does the start-up work and small services of the shared helper: it keeps the device awake, sets
 * up the adverts, clears shown notifications, asks questions through popups, and reports
 * achievements and analytics.
 */
#include "core/player/PublicFunc.h"

#include "core/IfAlive.h"
#include "core/RTLOG.h"
#include "engine/app/Device.h"
#include "engine/objects/Rect.h"
#include "engine/services/Achievements.h"
#include "engine/services/Analytics.h"
#include "popups/PopupManager.h"
#include "shared/Languages.h"
#include "shared/Settings.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"

template struct Registered<PublicFunc>;

namespace {

constexpr int kFirstAchievement = 2;  // From this level on, each level of the command centre is an achievement.

constexpr float kPopupLookSeconds = 0.1f;

}  // namespace

void PublicFunc::OnStart() {
    Device::Get().KeepAwake(true);
    // Set before the networks start, so that events from their start-up find a listener.
    Adverts::Get().listener = IfAlive(this, &PublicFunc::OnAdvertEvent);
    AdMobInit();
    InitializeLutcAd();
}

void PublicFunc::OnEnable() { DismissAllDisplayedNotifications(); }

std::string PublicFunc::GetUUID() { return UUID.empty() ? Device::Get().Id() : UUID; }

// Forgotten when its screen has gone before it could be asked.
Routine PublicFunc::ShowBaseSelectPop(std::string msg, Action ok, Action no) {
    const Ref<PopupManager> popups = PopupManager::instance();
    // The wait comes before the first look, so the question takes at least 0.1 seconds even when
    // no popup is open.
    do co_await Seconds{kPopupLookSeconds};
    while (popups && popups->IsShowPop() != 0);
    if (popups) popups->OpenBaseSelectPopup(msg, std::move(ok), std::move(no));
}

// The exchange returns the old value: false at first, which gives true, and true from then on.
bool PublicFunc::LoginGameAndChatStart() { return !std::exchange(bSendLoginMsg, true); }

std::string PublicFunc::GetUserDefaultName() { return Language::Of(GetLanguage()).captain; }

bool PublicFunc::CheckDefaultName(const std::string& name) {
    // Compares with all languages, so a default name is still recognised after the player changes
    // hers.
    return std::ranges::any_of(kLanguages, [&name](const Language& one) { return name == one.captain; });
}

void PublicFunc::CheckLevelAchievement() {
    RTLOG::CLOGN("업적체크..");
    const int reached = PartsManager::instance()->GetMyCCParts()->level;
    // Ids belong to levels by their order. At level 4 the first three, for levels 2, 3 and 4, are
    // reported with 100 and the rest with 0.
    for (int level = kFirstAchievement; const std::string& id : Settings::Get().level_achievements)
        Achievements::Get().Report(id, level++ <= reached ? 100 : 0);
}

void PublicFunc::ShowAchievement() {
    RTLOG::CLOGN("##  ShowAchievement");
    if (!Achievements::Get().Show()) PopupManager::instance()->OpenNoticePopup("STRKEY#COMINGSOON", false);
}

void PublicFunc::AnalyticsCustomLog(const std::string& event, const std::string& value) {
    AnalyticsCustomLog(event, JsonObject{{event, value}});
}

void PublicFunc::AnalyticsCustomLog(const std::string& event, const JsonObject& fields) {
    Analytics::Get().Send(event, fields);
}

void PublicFunc::RTSetTop(Ref<Rect> rect, float top) {
    // A top margin of 20 becomes an upper offset of -20; the other three edges keep theirs.
    rect->SetOffsets(rect->OffsetMin(), {rect->OffsetMax().x, -top});
}

void PublicFunc::RTSetBottom(Ref<Rect> rect, float bottom) {
    rect->SetOffsets({rect->OffsetMin().x, bottom}, rect->OffsetMax());
}
