/*
 * Plays tours, the step scripts that Tour runs, against one small screen and checks what they do
 * to it. The fixture writes Home.xml and loads it; a test then plays a script from a file through
 * Plays or hands single steps to Do. Taps end in Counter, whose label the see steps read, and a
 * failed tour is judged by the last line logged.
 */
#include "tests/engine/TestFiles.h"

#include "engine/app/Tour.h"
#include "engine/basics/Clock.h"
#include "engine/objects/Screens.h"
#include "engine/widgets/Widgets.h"

namespace {

// Counts its taps on its label.
class Counter : public Component {
public:
    Ref<Button> btnMore;
    Ref<Label> txtCount;
    int count = 0;
    // The number stands in tags, yet tours look for plain "3 taps", so the match must disregard
    // markup.
    void OnMore() { txtCount->text = "<b>" + std::to_string(++count) + "</b> taps"; }
    FIELDS(btnMore, txtCount)
    OPERATIONS(OnMore)
};

class TourTest : public FilesTest {
protected:
    TourTest() {
        // Later siblings lie in front: cover comes before btnUnder and curtain after it, so a tap
        // on btnUnder must name curtain. btnBroken asks for an operation that Counter lacks.
        Write("Screens/Home.xml", R"(<Screen><Canvas name="Canvas"><Counter anchor="fill">
            <Object name="Row"><Button name="btnMore" with="Image" at="-200 0" size="80 40" onClick="OnMore"/></Object>
            <Label name="txtCount" at="0 100"/>
            <Image name="cover" at="300 0" size="200 200"/><Button name="btnUnder" with="Image" at="300 0" size="40 40"/>
            <Image name="curtain" at="300 0" size="200 200"/>
            <Button name="btnBroken" with="Image" at="-300 -200" size="40 40" onClick="OnNothing"/>
            <Button name="btnOutside" with="Image" at="900 0" size="40 40" onClick="OnMore"/>
            <ScrollView with="Image Mask" at="0 -200" size="200 100"><ColumnLayout name="content" with="Fitter" pivot="0.5 1">
                <Image/><Image/>
                <Button name="btnLast" with="Image" onClick="OnMore"><Label text="Last one"/></Button>
            </ColumnLayout></ScrollView>
        </Counter></Canvas></Screen>)");
        Screens::Load("Home");
    }
    bool Plays(const std::string& tour) {
        Write("test.tour", tour);
        return Tour::Play((Assets::Folder() / "test.tour").string(), "");
    }
};

TEST_F(TourTest, PlaysTheGame) {
    Write("taps.tour", "tap btnMore\ntap Row/btnMore 1\n");
    EXPECT_TRUE(Plays(
        "# by hand\n\nwait Home\ninclude taps.tour\ntap btnLast\nsleep 0.5\nsee 3 taps\ngone btnLess\nshot none.png"))
        << (logged.empty() ? "" : logged.back());
    EXPECT_GT(Clock::Running(), 0.5);
}

TEST_F(TourTest, HoldsAndDragsByName) {
    Do({"wait Home", "hold Canvas//btnMore 2", "see 1 taps"});
    // Neither gesture lifts the finger over the button, so the count stays at 1.
    Do({"press btnMore", "move by 0 150", "release", "drag btnMore txtCount", "unseen 2 taps"});  // let go beside it
}

TEST_F(TourTest, RepeatsStepsAndFilesWithValues) {
    Write("taps.steps", "times 2 tap $*\n");
    // Each round taps twice, $* standing for what follows the file's name, so three rounds reach
    // 6; the choice by the label's text makes 7.
    EXPECT_TRUE(Plays("wait Home\nuntil see 6 taps: include taps.steps Row/btnMore 1\nchoose Last\nsee 7 taps"));
}

TEST_F(TourTest, TheWallClockFollowsTheGame) {
    const double start = Clock::UnixExact();
    Do({"sleep 140", "pass 3600", "background 60"});
    // 140 + 3600 + 60 = 3800 seconds, waited for in the game's time.
    EXPECT_NEAR(Clock::UnixExact() - start, 3800, 0.2);
}

TEST_F(TourTest, EndsWithTheFirstStepThatFails) {
    ExpectExceptions(1);
    // The cases share one world, so their order matters: "see 1 tap" must come before the case
    // that taps btnMore, as "1 tap" is also found within "1 taps".
    const std::pair<const char*, const char*> cases[] = {
        {"wait Home\ntap btnLess\ntap btnMore", "test.tour:2: btnLess is not shown"},
        {"wait Home\n\ntap btnUnder", "test.tour:3: btnUnder is covered by curtain"},
        {"see 1 tap", "nobody reads \"1 tap\""},
        {"tap btnOutside", "btnOutside is outside the screen"},
        {"tap Canvas/btnMore", "Canvas/btnMore is not shown"},
        {"wait Home\ntap btnMore\nunseen 1 tap", "somebody reads \"1 tap\""},
        {"until see nothing: sleep 0", "rounds nobody reads \"nothing\""},
        {"jump", "no step of a tour: jump"},
        {"sleep long", "no number: long"},
        {"include test.tour", "includes itself"},
        {"wait Home\ntap btnBroken", "something went wrong on the way"},
    };
    for (const auto& [tour, complaint] : cases) {
        logged.clear();
        EXPECT_FALSE(Plays(tour));
        ASSERT_FALSE(logged.empty()) << tour;
        EXPECT_NE(logged.back().find(complaint), std::string::npos) << logged.back();
    }
    // The one tap is that of the unseen case; the btnMore step after the failed btnLess was not
    // run.
    EXPECT_EQ(Object::FindAnyOf<Counter>()->count, 1);
}

}  // namespace

template struct Registered<Counter>;
