// What the makers of the game hear of this player's way through it. Nothing comes from the QA server.
#include "engine/services/Attribution.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"

namespace {

constexpr int kAttributionFailed = 99999;  // the type of its lines in the server's log

}  // namespace

void WWWServer::DoLogging(int type, const std::string& text) {
    POST2({.url = "do_logging.php",
           .sending = kChangesNothing,
           .dic = JsonObject{{"type", type}, {"id_user", id_user}, {"log_value", text}}});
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
