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
    ~EcodeManagerTest() override {
        Device::Replace(nullptr);
        PublicVar::tutoIdx = -1;
    }
};

TEST_F(EcodeManagerTest, EveryReasonHasItsNextStep) {
    std::string asked;
    Device::Replace(std::make_unique<Phone>(asked));
    const std::string news = Settings::Get().social_page + " quit ", store = Settings::Get().store_page_android + " ";
    const struct {
        int ecode, detail;
        const char* market;
        std::string during, after;  // the tutorial
    } cases[] = {
        {55, 0, "", "again ", "again "},
        {57, 0, "", "again ", "again "},
        {11, 14, "", "", "again "},
        {11, 17, "", "", ""},
        {11, 72, "", "", "again "},
        {1, 1002, "", "quit ", "quit "},
        {1, 1003, "https://a/", "https://a/ again ", "https://a/ again "},
        {1, 1003, "file:///a", news, news},
        {1, 123456, "", "", news},
        {1, 1004, "", "quit ", "quit "},
        {1, 1005, "http://b/", "http://b/ again ", "http://b/ again "},
        {1, 1005, "sms:1", store + "again ", store + "again "},
        {1, 99999, "", "", "quit "},
    };
    for (const auto& refusal : cases)
        for (const bool tutorial : {true, false}) {
            asked.clear();
            PublicVar::tutoIdx = tutorial ? 5 : -1;
            EcodeManager::instance()->EcodeMsg(refusal.ecode, refusal.detail, "", refusal.market, {},
                                               [&] { asked += "again "; });
            EXPECT_EQ(asked, tutorial ? refusal.during : refusal.after)
                << refusal.ecode << " " << refusal.detail << refusal.market;
        }
}

}  // namespace
