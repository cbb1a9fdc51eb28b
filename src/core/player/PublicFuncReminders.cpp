// Reminders on the phone that a job has ended while the game was closed.
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/services/Notifications.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"

// These leave different remainders when divided by 8, the step of OfJob, which keeps the kinds
// apart. A new kind must fit into the same step.
static constexpr int kConstruct = 100001, kUpgrade = 100002, kRepair = 100003, kInterceptors = 100004,
                     kEquipmentReminder = 100005;

// Steps wider than the kinds, so that no job takes another's reminder, whatever number the server gives it.
static int OfJob(int kind, int id) {
    static constexpr int kStep = 8, kMostJobs = 100'000'000;
    // Construction of job 7 gets 100001 + 56 = 100057 and its upgrade 100058. The remainder keeps
    // the largest result near 800 million, within an int.
    return kind + kStep * (id % kMostJobs);
}

// The player's push setting is read when a reminder is set; while it is off nothing is scheduled.
// The delay counts from now.
void PublicFunc::SetNotification(int id, int64_t delay, const char* bodyKey) {
    if (!GetUsePush()) return;
    const std::string title = Localized("STRKEY#NOTICETITLE");
    const std::string body = Localized(bodyKey);
    const std::string channel = Concat(id);
    Notifications& phone = Notifications::Get();
    // Each reminder has a channel of its own, named after its number, which must exist before the
    // notice that refers to it.
    phone.AddChannel({.id = channel, .name = channel, .description = body});
    phone.Schedule(id, {title, body, "noti_icon", "noti_icon2", Clock::Unix() + delay, channel});
    // While the game is open, it shows by itself what has ended.
    phone.onArrival = [](int arrived, const Notifications::Notice& notice) {
        RTLOG::CLOGN("Notification received : ", arrived, " ", notice.title, " ", notice.body, " ", notice.channel);
        Notifications::Get().CancelDisplayed(arrived);
    };
}

// Covers a reminder that is already on display as well as one still waiting, then removes the
// channel, whose name must be formed as in SetNotification.
void PublicFunc::CancelNotification(int id) {
    Notifications::Get().CancelDisplayed(id);
    Notifications::Get().CancelScheduled(id);
    Notifications::Get().DeleteChannel(Concat(id));
}

void PublicFunc::SetNotificationPartsConstruct(int id, int64_t afterTime) {
    SetNotification(OfJob(kConstruct, id), afterTime, "STRKEY#NOTIFICATIONCONSTRUCT");
}

void PublicFunc::SetNotificationPartsUpgrade(int id, int64_t afterTime) {
    SetNotification(OfJob(kUpgrade, id), afterTime, "STRKEY#NOTIFICATIONUPGRADE");
}

void PublicFunc::SetNotificationPartsRepair(int64_t afterTime) {
    RTLOG::CLOGN("parts repair [afterTime] : ", afterTime);
    // A time that is already over leaves an earlier reminder as it is, since the return comes
    // before the cancelling.
    if (afterTime <= 0) return;
    // Repairs share one number, so the new reminder replaces the previous one.
    CancelNotificationPartsRepair();
    SetNotification(kRepair, afterTime, "STRKEY#NOTIFICATIONREPAIR");
}

void PublicFunc::SetNotificationItctConstruct(int64_t afterTime) {
    RTLOG::CLOGN("itct construct [afterTime] : ", afterTime);
    if (afterTime <= 0) return;
    // As with repairs, there is one reminder for all interceptors, and the latest time wins.
    CancelNotificationItctConstruct();
    SetNotification(kInterceptors, afterTime, "STRKEY#NOTIFICATIONITCT");
}

void PublicFunc::SetNotificationEquipCreate(int id_item, int64_t afterTime) {
    SetNotification(OfJob(kEquipmentReminder, id_item), afterTime, "STRKEY#NOTIFICATIONEQUIP");
}

// Cancelling works only with the kind and id used for setting, because OfJob has to arrive at the
// same number.
void PublicFunc::CancelNotificationPartsConstruct(int id) { CancelNotification(OfJob(kConstruct, id)); }
void PublicFunc::CancelNotificationPartsUpgrade(int id) { CancelNotification(OfJob(kUpgrade, id)); }
void PublicFunc::CancelNotificationPartsRepair() { CancelNotification(kRepair); }
void PublicFunc::CancelNotificationItctConstruct() { CancelNotification(kInterceptors); }
void PublicFunc::CancelNotificationEquipCreate(int id_item) { CancelNotification(OfJob(kEquipmentReminder, id_item)); }

void PublicFunc::ForgetNotificationsOfOthers() {
    constexpr const char* kOwner = "NOTIFICATION_USER";
    // The server is part of the name, so the same account id on another server counts as another
    // player.
    const std::string player = Concat(GetUserServer(), "_", WWWServer::instance()->id_user);
    const std::string owner = Preferences::GetText(kOwner);
    if (owner == player) return;
    // The new owner is stored before the early return below, so that the next call has a name to
    // compare with.
    Preferences::SetText(kOwner, player);
    Preferences::Save();
    if (owner.empty()) return;  // An older version has set them, most likely for her.
    // Both what waits and what is on display belong to the former player, so both are removed; the
    // channels stay.
    Notifications::Get().CancelAllScheduled();
    DismissAllDisplayedNotifications();
}

void PublicFunc::DismissAllDisplayedNotifications() { Notifications::Get().CancelAllDisplayed(); }
