// The session and its clocks.
#include "net/WWWServer.h"

#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/services/Push.h"
#include "map/SectorManager.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "social/guild/GuildManager.h"

template struct Registered<WWWServer>;

namespace {

constexpr float kStayReportSeconds = 30, kStayCheckSeconds = 10, kStayWaitSeconds = 1;

// Names with this sign are the text keys of players who never chose one.
constexpr char kKeySign = '#';

}  // namespace

void WWWServer::OnCreate() {
    MonoSingleton::OnCreate();
    const Settings& settings = Settings::Get();
    server_1 = settings.server_1;
    server_2 = settings.server_2;
    server_3 = settings.server_3;
    const std::string choice = PublicFunc::instance()->GetUserServer();
    // Only "AS" and "QA" pick another server.
    cur_server = server_2;  // also without a choice, or with one that nobody knows
    if (choice == "AS") cur_server = server_1;
    if (choice == "QA") {
        cur_server = server_3;
        PublicVar::bAbleQA = true;
    }
    onMissilesRead = [] { ResManager::instance()->GetGoogleSheetCrescendo(); };
}

void WWWServer::OnStart() {
    object->KeepAcrossScreens();
    Push::Get().Start(IfAlive(this, &WWWServer::OnTokenReceived), IfAlive(this, &WWWServer::OnMessageReceived));
}

void WWWServer::OnTokenReceived(const std::string& token) {
    pushToken = token;
    RTLOG::CLOGN("Received Registration Token: ***");
}

void WWWServer::OnEnable() {
    StartRoutine(&WWWServer::CoTimer);
    StartRoutine(&WWWServer::CoReqStay);
}

void WWWServer::OnQuit() {
    // The note says in Korean that the game has ended and how long it was played. The cast drops
    // the fraction, so 125.9 seconds are written as 125.
    DoLogging(1, Concat("게임 종료 - 게임 플레이 시간 ", static_cast<int>(Clock::Now())));
    MonoSingleton::OnQuit();
}

std::string WWWServer::GetUserName() {
    // A key like "#guest" is replaced by the default name here, because a login writes user_name
    // directly and passes by the check in SetUserName.
    const bool chosen = !user_name.empty() && user_name.find(kKeySign) == std::string::npos;
    return chosen ? user_name : PublicFunc::instance()->GetUserDefaultName();
}

void WWWServer::SetUserName(const std::string& name) {
    // An empty name or one with the sign is dropped silently, and the earlier name stays.
    if (!name.empty() && name.find(kKeySign) == std::string::npos) user_name = name;
}

void WWWServer::ResetUserInfo() {
    SectorManager::instance()->AllClearList();
    // Without this record CoReqStay waits, so no stay is reported until the next one has come.
    // skey and id_user are left alone, and ReqLogin later compares that id with the new one.
    tempEventoutput = {};
    stay_time = stay_send_time = 0;
    send_time = -1;  // The server is asked soon.
    bMissedChange = false;
    nx_basic = {};
    nx_home = {};
    GuildManager::instance()->DeleteGuild();
    PublicFunc::instance()->listNoti.clear();  // The screens that waited for their end are gone.
}

// A record that came with 600 shows 555 once gameIngTime is 45. After the end the result goes
// below zero, and without a record it is 0.
int WWWServer::GetWorldQuestTime() const { return nx_basic ? nx_basic->worldquest_time - gameIngTime : 0; }
int WWWServer::GetSpecialShopTime() const { return nx_basic ? nx_basic->specialshop_time - gameIngTime : 0; }

// From now, while the record counts from when it came.
void WWWServer::SetWorldQuestTime(int seconds) {
    // With gameIngTime at 45, a wish for 600 is stored as 645, so that GetWorldQuestTime gives 600
    // again.
    if (nx_basic) nx_basic->worldquest_time = seconds + gameIngTime;
}

int WWWServer::GetStayTime() const { return stay_time + static_cast<int>(std::nearbyint(Clock::Now() - send_time)); }

Routine WWWServer::CoTimer() {
    for (;;) {
        co_await Seconds(1);
        // Taken from time stamps instead of counting the rounds, so waits that last longer than a
        // second don't add up to an error.
        if (nx_basic) gameIngTime = static_cast<int>(Utills::GetTimeStamp() - gameStartTime);
    }
}

Routine WWWServer::CoReqStay() {
    for (;;) {
        while (!tempEventoutput) co_await Seconds(kStayWaitSeconds);
        // A negative send_time asks without delay. Otherwise the report goes out at the first
        // check that finds more than 30 seconds gone, so it can come up to a check's wait later.
        if (send_time < 0 || Clock::Now() - send_time > kStayReportSeconds) ReqStay();
        co_await Seconds(kStayCheckSeconds);
    }
}
