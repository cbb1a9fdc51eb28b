/*
 * Loads, stacks and unloads small screens and checks which objects live on. The fixture writes the
 * screen files; a test asks Screens for one and lets App::Frame carry the load on until it is
 * done. Refs held from before a change serve as witnesses, as they turn false once their object is
 * destroyed.
 */
#include "tests/engine/TestFiles.h"

#include "engine/objects/Screens.h"

namespace {

// Calls for somebody as it goes, as managers do that make each other.
class Farewell : public Component {
public:
    void OnDestroy() override { Object::Make("answer"); }
};

class ScreensTest : public FilesTest {
protected:
    ScreensTest() {
        Write("Screens/Home.xml", "<Screen><Object name='Canvas'><Farewell name='Panel'/></Object></Screen>");
        Write("Screens/Battle.xml", "<Screen><Object name='Ships'/></Screen>");
        Write("Screens/Broken.xml", "<Screen>");
    }
    void Finish(const Shared<ScreenLoad>& load) {
        // Ten frames are the limit, so that a load that never ends fails the test instead of
        // hanging it.
        for (int i = 0; i < 10 && !load->Done(); ++i) App::Frame();
        EXPECT_TRUE(load->Done());
    }
};

TEST_F(ScreensTest, TakeEachOthersPlace) {
    Finish(Screens::Load("Home"));
    const Ref<Object> panel = Object::FindAnywhere("Canvas/Panel");
    ASSERT_TRUE(panel);
    const Ref<Object> loose = Object::Make("loose"), kept = Object::Make("kept");
    kept->KeepAcrossScreens();

    Finish(Screens::LoadOnTop("Battle"));
    EXPECT_EQ(Screens::Active(), "Home");
    EXPECT_TRUE(panel);
    const Ref<Object> shot = Object::Make("shot", Object::FindAnywhere("Ships"));
    // Without its parent the shot still belongs to Battle, on whose object it was made, so it has
    // to go when Battle is unloaded.
    shot->SetParent({});
    Finish(Screens::Unload("Battle"));
    EXPECT_FALSE(Object::FindAnywhere("Ships"));
    EXPECT_FALSE(shot);

    // Isn't waited for: the next load is asked while this one still runs, and finishing that one
    // must finish this one first.
    Screens::Load("Home");  // anew
    Finish(Screens::LoadOnTop("Battle"));
    EXPECT_FALSE(Screens::Loaded("Battle")) << "it was to lie on the one that has gone";
    EXPECT_FALSE(panel);
    EXPECT_FALSE(loose);
    EXPECT_TRUE(kept);
    // Panel makes "answer" while its screen is being destroyed. The object must go with the old
    // screen and not turn up in the new one.
    EXPECT_FALSE(Object::FindAnywhere("answer"));
    EXPECT_TRUE(Object::FindAnywhere("Canvas/Panel"));
}

TEST_F(ScreensTest, WaitUntilTheyMayAppear) {
    const Shared<ScreenLoad> load = Screens::Load("Home");
    // A held load stops at 0.9 however many frames pass, and its screen doesn't count as loaded.
    load->held = true;
    for (int i = 0; i < 10; ++i) App::Frame();
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_FALSE(Screens::Loaded("Home"));
    load->held = false;
    Finish(load);
    EXPECT_TRUE(Screens::Loaded("Home"));
    Finish(Screens::Load("Broken"));  // is logged, and the running one stays
    EXPECT_EQ(logged.size(), 1u);
    EXPECT_EQ(Screens::Active(), "Home");
}

}  // namespace

template struct Registered<Farewell>;
