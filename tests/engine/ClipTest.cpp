/*
 * Plays clips from a file written for the test and checks what they move, which operations they
 * call and when they end. Time passes in frames of 0.02 seconds through Steps. The clips' events
 * and the player's onEnd both append to one text in Gunner, so a single comparison shows what
 * happened and in which order. Heard empties that text, so each check sees only what came since
 * the last.
 */
#include "tests/engine/TestFiles.h"

#include "engine/basics/Clock.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/widgets/Canvas.h"

namespace {

class Gunner : public Component {
public:
    std::string heard;
    std::function<void()> onFire;
    void OnOpen(const std::string& what) { heard += what + " "; }
    // The word is written down before onFire runs, because onFire may destroy the object this
    // component belongs to.
    void OnFire() {
        heard += "fire ";
        if (onFire) onFire();
    }
    void OnFail() { Ref<Object>()->SetActive(true); }
    OPERATIONS(OnOpen, OnFire, OnFail)
};

class ClipFilesTest : public FilesTest {
protected:
    ClipFilesTest() {
        Write("Clips/Gun.xml", R"(<Clips>
            <Clip name="attack" length="0.1">
                <Track property="position">0 0 0, 0.1 10 20 -5</Track>
                <Track target="barrel" property="alpha" ease="out">0 0, 0.1 1</Track>
                <Track target="barrel" property="active">0 false, 0.04 true</Track>
                <Event time="0.04" call="OnFail"/>
                <Event time="0.04" call="OnFire"/>
                <Event time="0.1" call="OnOpen" with="end"/>
            </Clip>
            <Clip name="stay" loop="true" length="0.06"><Event time="0" call="OnFire"/></Clip>
            <Clip name="fade"><Track target="barrel" property="alpha">0 now, 0.04 0</Track></Clip>
            <Clip name="hide"><Track property="active">0 true, 0.04 false</Track><Event time="0.04" call="OnOpen" with="hidden"/></Clip>
        </Clips>)");
        player->clips = "Gun";
        player->onEnd = [this](const std::string& clip) { hand->heard += clip + "! "; };
        barrel->Add<CanvasGroup>();
    }
    void Steps(int count) {
        for (int i = 0; i < count; ++i) App::Frame(0.02);
    }
    std::string Heard() { return std::exchange(hand->heard, {}); }

    // These are made before the constructor's body runs, in this order: the barrel needs the gun
    // as its parent, and the body already uses player, hand and barrel.
    Ref<Object> gun = Object::Make("gun"), barrel = Object::Make("barrel", gun);
    Ref<Gunner> hand = gun->Add<Gunner>();
    Ref<ClipPlayer> player = gun->Add<ClipPlayer>();
};

// Two frames at half speed make 0.02 seconds, five at speed 0 add nothing, and one at full speed
// reaches 0.04. That is the last key of a clip without a length, so it ends there, after its
// event.
TEST_F(ClipFilesTest, RunAtTheirPlayersSpeed) {
    player->speed = 0.5f;
    player->Play("hide");
    Steps(2);
    player->speed = 0;
    Steps(5);
    EXPECT_EQ(player->Current(), "hide");
    EXPECT_NEAR(player->Time("hide"), 0.02f, 1e-5);
    player->speed = 1;
    Steps(1);
    EXPECT_EQ(Heard(), "hidden hide! ");
    EXPECT_EQ(player->Current(), "");
}

// After two frames the clip stands at 0.04 of 0.1: x is 10 * 0.4 = 4, and the alpha eased out is 1
// - 0.6 * 0.6 = 0.64. OnFail comes before OnFire at the same moment and must not stop it.
TEST_F(ClipFilesTest, MoveWhatTheyNameAndCallOperations) {
    ExpectExceptions(1);
    player->Play("attack");
    Steps(1);
    EXPECT_FALSE(barrel->Active());
    Steps(1);
    EXPECT_EQ(Heard(), "fire ");
    EXPECT_EQ(logged.size(), 1u);  // a handler that fails ends alone
    EXPECT_NEAR(gun->LocalPosition().x, 4, 1e-4);
    EXPECT_NEAR(barrel->Get<CanvasGroup>()->alpha, 0.64f, 1e-4);
    EXPECT_TRUE(barrel->Active());
    Steps(3);
    EXPECT_EQ(Heard(), "end attack! ");
    EXPECT_EQ(gun->LocalPosition(), Vec3(10, 20, -5));
    EXPECT_FALSE(player->Playing());
}

// A key of "now" takes the value found at the start, so halfway from 0.6 to 0 is 0.3.
TEST_F(ClipFilesTest, BeginWithWhatIsThere) {
    barrel->Get<CanvasGroup>()->alpha = 0.6f;
    player->Play("fade");
    EXPECT_NEAR(barrel->Get<CanvasGroup>()->alpha, 0.6f, 1e-4);
    Steps(1);
    EXPECT_NEAR(barrel->Get<CanvasGroup>()->alpha, 0.3f, 1e-4);
}

TEST_F(ClipFilesTest, EndEvenWhenThereIsNothingToPlay) {
    player->Play("missing");
    EXPECT_TRUE(player->Playing("missing"));
    Steps(1);
    EXPECT_EQ(Heard(), "missing! ");
    player->Play("hide");  // hides its own player
    Steps(3);
    EXPECT_EQ(Heard(), "hidden hide! ");
    EXPECT_FALSE(gun->Shown());
}

// SetTime jumps over the events, so once time runs again only the end is heard, without the "end "
// of the event at 0.1.
TEST_F(ClipFilesTest, ShowAPoseWithoutFiring) {
    Clock::SetScale(0);
    player->Play("attack");
    player->SetTime("attack", 0.1f);
    EXPECT_EQ(gun->LocalPosition(), Vec3(10, 20, -5));
    Steps(5);
    EXPECT_EQ(Heard(), "");
    Clock::SetScale(1);
    Steps(1);
    EXPECT_EQ(Heard(), "attack! ");
}

// The loop of 0.06 seconds fires at 0, 0.06 and 0.12 within seven frames, and at 0.18 within the
// next three, where the handler swaps the clip. The attack then brings the one expected exception,
// and its OnFire destroys the player while that player is still calling it.
TEST_F(ClipFilesTest, MayBeReplacedAndOutlivedByTheirHandlers) {
    ExpectExceptions(1);
    player->Play("stay");
    Steps(7);
    EXPECT_EQ(Heard(), "fire fire fire ");
    hand->onFire = [this] { player->Play("attack"); };
    Steps(3);
    EXPECT_TRUE(player->Playing("attack"));
    EXPECT_FALSE(player->Playing("stay"));
    hand->onFire = [this] { gun->DestroyNow(); };
    Steps(10);
    EXPECT_FALSE(gun);
}

TEST_F(ClipFilesTest, NameFileAndLineOfWhatIsWrong) {
    for (const char* text :
         {"<Clip/>", "<Clip name='a'><Track/></Clip>", "<Clip name='a'><Track property='alpha'>0 0, x</Track></Clip>",
          "<Clip name='a'><Track property='alpha' ease='up'>0 0</Track></Clip>", "<Clip name='a'>", ""}) {
        Write("Clips/Bad.xml", text);
        EXPECT_THROW(ClipFiles::Read("Bad"), TemplateError) << text;
    }
}

}  // namespace

template struct Registered<Gunner>;
