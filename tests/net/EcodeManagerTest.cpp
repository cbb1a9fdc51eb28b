/*
 * Sends a table of refusals through EcodeMsg and compares what the game does next. Phone writes
 * opened addresses and "quit" into a string, and the callback adds "again", so one string shows
 * the steps in their order. Each refusal is told during the tutorial and after it, both with and
 * without somebody who waits.
 */
#include "net/EcodeManager.h"

#include "core/PublicVar.h"
#include "engine/app/Device.h"
#include "shared/Settings.h"
#include "tests/engine/World.h"

namespace {

// Notes what the game asks of it.
struct Phone : Device {
    std::string& asked;
    explicit Phone(std::string& asked) : asked(asked) {}
    bool OpenAddress(const std::string& address) override { return asked += address + " ", true; }
    void Quit() override { asked += "quit "; }
};

// No screen is loaded, so every message is answered with OK at once.
class EcodeManagerTest : public WorldTest {
protected:
    // Takes the Phone away, since it writes to a string that belongs to the test's body.
    ~EcodeManagerTest() override { Device::Replace(nullptr); }
};

TEST_F(EcodeManagerTest, EveryReasonHasItsNextStep) {
    std::string asked;
    Device::Replace(std::make_unique<Phone>(asked));
    Settings& pages = Settings::Get();
    pages.social_page = "https://news/";
    pages.store_page_android = "https://store/";
    const std::string news = "https://news/ quit ", store = "https://store/ ";
    const struct {
        int ecode, detail;
        const char* market;
        std::string during, after;  // the tutorial
        std::string waiting;        // for whoever can't go on without the answer, in the tutorial or not
    } cases[] = {
        {55, 0, "", "", "", "again "},
        {57, 0, "", "", "", "again "},
        {11, 14, "", "", "", "again "},
        {11, 17, "", "", "", "again "},
        {11, 72, "", "", "", "again "},
        {1, 1002, "", "quit ", "quit ", "quit "},
        {1, 1003, "https://a/", "https://a/ ", "https://a/ ", "https://a/ again "},
        {1, 1003, "file:///a", news, news, news},
        {1, 123456, "", "", news, news},
        {1, 1004, "", "quit ", "quit ", "quit "},
        {1, 1005, "http://b/", "http://b/ ", "http://b/ ", "http://b/ again "},
        {1, 1005, "sms:1", store, store, store + "again "},
        {1, 99999, "", "", "quit ", "quit "},
    };
    for (const auto& refusal : cases)
        for (const bool tutorial : {true, false}) {
            SCOPED_TRACE(Concat(refusal.ecode, " ", refusal.detail, refusal.market));
            PublicVar::tutoIdx = tutorial ? 5 : -1;
            // An empty again means that nobody waits. std::exchange hands out the notes and clears
            // them for the next call.
            const auto tell = [&](const std::function<void()>& again) {
                EcodeManager::instance()->EcodeMsg(refusal.ecode, refusal.detail, "", refusal.market, {}, {again});
                return std::exchange(asked, {});
            };
            EXPECT_EQ(tell({}), tutorial ? refusal.during : refusal.after);
            EXPECT_EQ(tell([&] { asked += "again "; }), refusal.waiting);
        }
}

}  // namespace
