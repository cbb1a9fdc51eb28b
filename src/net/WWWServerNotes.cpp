// What the makers of the game hear of this player's way through it. Nothing comes from the QA server.
#include "core/RTLOG.h"
#include "engine/services/Attribution.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "shared/replies/PlayerReplies.h"

namespace {

constexpr int kAttributionFailed = 99999;  // the type of its lines in the server's log

}  // namespace

void WWWServer::DoLogging(int type, const std::string& text) {
    POST2({.url = "do_logging.php", .dic = JsonObject{{"type", type}, {"id_user", id_user}, {"log_value", text}}});
}

void WWWServer::SendEventSingular(const std::string& event, const std::string& detail) {
    if (!IsQAServer()) SendSingular(event + " - " + detail);
}

void WWWServer::SendEventSingular(const std::string& event) {
    if (IsQAServer()) return;
    const std::string mark = "SENDSINGULA_" + event;
    if (Preferences::GetInt(mark) != 0) return;
    SendSingular(event);
    Preferences::SetInt(mark, 1);
    Preferences::Save();
}

void WWWServer::SendSingular(const std::string& event) {
    if (!Attribution::Get().Send(event))
        DoLogging(kAttributionFailed, "The attribution service took no event: " + event);
}

void WWWServer::ResumeAllTrackingSingular() {
    if (Attribution::Get().Stopped() && !Attribution::Get().Resume())
        DoLogging(kAttributionFailed, "The attribution service did not resume");
}

void WWWServer::arr_test(std::function<void(const std::string& reply)> done) {
    WWWQueueData data{"Test3.php", {}, requests::WithSession({{"arr_test", R"({"1":5,"2":6,"3":7,"4":8})"}})};
    data.method = [done = std::move(done)](const std::string& text) {
        if (done) done(text);
        return true;
    };
    POST2(std::move(data));
}

// The letters stand where the session's key belongs.
void WWWServer::TestTestddd() {
    POST2({.url = "Test.php", .dic = JsonObject{{"skey", "가나다라마바사아자차카타파하"}}, .anySession = true});
}

void WWWServer::ZIzedVecrsion(Reply<ZIzedOutput> done, Refused refused) {
    Post("test_zized_char_setting.php", {}, done, refused);
}

void WWWServer::LogPrint(const std::string& name, const void* object) {
    RTLOG::CLOGN(name, object ? " is 00000000000000" : " is null");
}
