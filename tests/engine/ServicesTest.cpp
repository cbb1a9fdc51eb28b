/*
 * Takes the desk versions of adverts, sign-in and notices, and also clicks and device calls,
 * through what a game does with them. Adverts and sign-ins answer in a later App::Frame and not in
 * the call that asks, so those tests ask, run frames and then look at what their handlers
 * collected. Notices come when the test itself calls Arrive with a time.
 */
#include "engine/app/Device.h"
#include "engine/basics/Clock.h"
#include "engine/services/Adverts.h"
#include "engine/services/Notifications.h"
#include "engine/services/SignIn.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "tests/engine/World.h"

namespace {

using ServicesTest = WorldTest;

TEST_F(ServicesTest, AnAdvertPlaysAndPaysOut) {
    // The cast isn't checked at run time, so it holds only as long as Get gives the desk version
    // here.
    auto& adverts = static_cast<DeskAdverts&>(Adverts::Get());
    std::vector<Adverts::What> told;
    adverts.listener = [&](const Adverts::Event& event) { told.push_back(event.what); };
    adverts.Start(Adverts::Network::First, "app", true);
    adverts.Load(Adverts::Network::First, "unit", "");
    EXPECT_FALSE(adverts.Ready(Adverts::Network::First, "unit"));
    App::Frame(2);
    ASSERT_TRUE(adverts.Ready(Adverts::Network::First, "unit"));
    adverts.Show(Adverts::Network::First, "unit");
    // Showing takes two such steps: Started is the last news after the first, Rewarded and Closed
    // follow in the second.
    App::Frame(4);
    EXPECT_EQ(told.back(), Adverts::What::Started);
    App::Frame(4);
    using enum Adverts::What;
    EXPECT_EQ(told, (std::vector{Loaded, Opened, Started, Rewarded, Closed}));
    // Showing uses the advert up, so another needs a Load of its own.
    EXPECT_FALSE(adverts.Ready(Adverts::Network::First, "unit"));
}

TEST_F(ServicesTest, ASignInAnswersOnceAndNotAfterItsServiceIsGone) {
    // The handler given to Start throws on purpose. That one exception is expected, and the log-in
    // asked after it must still be answered in the same frame.
    ExpectExceptions(1);
    int answers = 0;
    SignIn::Get().Start(SignIn::Provider::Google, [] { throw std::runtime_error("a handler that fails ends alone"); });
    SignIn::Get().LogIn(SignIn::Provider::Google, {},
                        [&](const SignIn::Result& result) { answers += result.Succeeded(); });
    App::Frame(1);
    EXPECT_EQ(answers, 1);
    EXPECT_TRUE(SignIn::Get().LoggedIn(SignIn::Provider::Google));
    EXPECT_NE(SignIn::Get().Account(SignIn::Provider::Google).id, "");
    // This handler would count failures too, so the unchanged 1 below shows that it isn't called
    // at all once the service has been replaced before the frame.
    SignIn::Get().LogIn(SignIn::Provider::Google, {}, [&](const SignIn::Result&) { ++answers; });
    SignIn::Replace(nullptr);
    App::Frame(1);
    EXPECT_EQ(answers, 1);
}

// A key's handler runs before the services have their turn.
TEST_F(ServicesTest, NobodyIsAnsweredInTheFrameThatAsked) {
    class Player : public Component {
    public:
        int answered = 0;
        void OnClick(const Pointer&) override {
            // Keeps the number of the frame that asked: 0 would be an answer within that frame, 1
            // is one in the next.
            SignIn::Get().Start(SignIn::Provider::Facebook,
                                [this, frame = Clock::Frame()] { answered = Clock::Frame() - frame; });
        }
    };
    const Ref<Object> canvas = Object::Make("Canvas");
    canvas->Add<Canvas>();
    const Ref<Player> player = canvas->Add<Player>();
    canvas->Add<Image>();
    for (const auto phase : {Touch::Phase::Began, Touch::Phase::Ended})
        Input::Feed({.position = {640, 360}, .phase = phase}), App::Frame();
    // The click comes in the frame of Ended, so its answer needs one frame more.
    App::Frame();
    EXPECT_EQ(player->answered, 1);
}

TEST_F(ServicesTest, NoticesComeWhenTheirTimeIsThere) {
    auto& notices = static_cast<DeskNotifications&>(Notifications::Get());
    std::vector<int> came;
    notices.onArrival = [&](int id, const Notifications::Notice&) { came.push_back(id); };
    // The 1 is widened before the shift, as shifting a 32-bit int by 40 is undefined.
    const int64_t later = int64_t{1} << 40;
    notices.Schedule(100003, {.title = "old", .time = later});
    // The same id replaces the earlier notice along with its time. 100003 is now due at later +
    // 10, so Arrive(later) brings 100004 alone and leaves "repaired" scheduled.
    notices.Schedule(100003, {.title = "repaired", .time = later + 10});
    notices.Schedule(100004, {.title = "built", .time = later});
    notices.Arrive(later);
    EXPECT_EQ(came, std::vector<int>{100004});
    EXPECT_EQ(notices.scheduled.at(100003).title, "repaired");
    notices.CancelAllDisplayed();
    EXPECT_TRUE(notices.displayed.empty());
}

TEST_F(ServicesTest, OnlyWebAndMailAddressesOpen) {
    // The scheme counts in capitals too.
    for (const char* address : {"https://example.org/a?b", "HTTP://example.org", "mailto:help@example.org"})
        EXPECT_TRUE(Device::Get().OpenAddress(address)) << address;
    // A leading space or a dash is enough to be refused, as is a scheme other than web or mail.
    for (const char* address : {"file:///etc/passwd", "--help", "javascript:x", "", " http://x", "ftp://x"})
        EXPECT_FALSE(Device::Get().OpenAddress(address)) << address;
    EXPECT_EQ(Device::Get().Id().size(), 32u);
    EXPECT_EQ(Device::Get().Id(), Device::Get().Id());
}

}  // namespace
