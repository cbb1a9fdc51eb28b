// What src/net offers by name, though nothing calls it at present.
#include "core/RTLOG.h"
#include "engine/storage/Documents.h"
#include "net/WWWServer.h"
#include "shared/replies/PlayerReplies.h"

Routine WWWServer::NextWWWQueue() {
    constexpr double kSeconds = 0.1;
    // The time is checked once a frame, so the wait runs a little over: with frames of 0.04
    // seconds it ends after the third, at 0.12.
    for (const double start = Clock::Running(); Clock::Running() - start < kSeconds;) co_await NextFrame{};
}

void WWWServer::arr_test(std::function<void(const std::string& reply)> done) {
    WWWQueueData data{"Test3.php", {}, requests::WithSession({{"arr_test", R"({"1":5,"2":6,"3":7,"4":8})"}})};
    // Passes the raw text on without parsing it, and reports true whether or not there is a
    // callback.
    data.method = [done = std::move(done)](const std::string& text) {
        if (done) done(text);
        return true;
    };
    POST2(std::move(data));
}

void WWWServer::ZIzedVecrsion(Reply<ZIzedOutput> done, Refused refused) {
    Post("test_zized_char_setting.php", {}, done, refused);
}

void WWWServer::LogPrint(const std::string& name, const void* object) {
    // Tells only whether the pointer is null; the zeros are fixed text, not its address.
    RTLOG::CLOGN(name, object ? " is 00000000000000" : " is null");
}

void WWWServer::OnLoadLutWhenNoneServer() {
    // The index picks the file and also names the table to GetLutData. A file that isn't there is
    // handed over as an empty text, not skipped.
    for (int i = 0; i < kTableCount; ++i) GetLutData(Documents::Read(PATH_LUT[i]).value_or(""), i);
}

void WWWServer::DeleteAllLUTFile() {
    for (const std::string& file : PATH_LUT) Documents::Delete(file);
}

// The letters stand where the session's key belongs.
void WWWServer::TestTestddd() {
    POST2({.url = "Test.php", .dic = JsonObject{{"skey", "가나다라마바사아자차카타파하"}}, .anySession = true});
}
