/*
 * Follows objects and their components from creation to destruction, and checks how they are
 * found, placed under parents and laid out on canvases. A Diarist writes each handler call into
 * one shared diary, and the tests compare that text after each App::Frame or change. Its hook lets
 * a test act from inside a handler, for example to destroy the object that is running it. Expected
 * warnings and exceptions are counted in logged.
 */
#include "tests/engine/World.h"

#include "engine/objects/Rect.h"
#include "engine/templates/Templates.h"

namespace {

// Outlives the objects, so that their last calls can still be read.
std::string diary;

// Writes down what happens to it.
class Diarist : public Component {
public:
    std::function<void(const char*)> also;
    // Writes first and runs the hook last, since the hook may destroy this component and nothing
    // here may be touched after that.
    void Note(const char* what) {
        diary += object->name + "." + what + " ";
        if (also) also(what);
    }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnDisable() override { Note("disable"); }
    void OnStart() override { Note("start"); }
    void OnFixedStep() override { Note("step"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDestroy() override { Note("destroy"); }
};

class Objects : public WorldTest {
protected:
    Objects() { diary.clear(); }
    // Empties the diary as well, so each expectation sees what happened since the last one.
    std::string Read() { return std::exchange(diary, {}); }
};

TEST_F(Objects, LiveTheirLifeInOrder) {
    Ref<Object> a = Object::Make("a");
    a->Add<Diarist>();
    // Create and enable run within Add because the object is active; start waits for the next
    // frame.
    EXPECT_EQ(Read(), "a.create a.enable ");
    App::Frame(0.02);
    EXPECT_EQ(Read(), "a.start a.step a.frame a.late ");
    a->SetActive(false);
    App::Frame(0.02);
    EXPECT_EQ(Read(), "a.disable ");
    a->SetActive(true);
    a->Destroy();
    // Destroy takes effect at the end of the next frame, so the object still gets its step, frame
    // and late calls. After that the reference reads as empty and using it throws.
    EXPECT_TRUE(a);
    App::Frame(0.02);
    EXPECT_EQ(Read(), "a.enable a.step a.frame a.late a.disable a.destroy ");
    EXPECT_FALSE(a);
    EXPECT_THROW(a->SetActive(true), MissingReference);
}

TEST_F(Objects, AreCreatedOnceTheyAreFirstShown) {
    Ref<Object> a = Object::Make("a");
    a->SetActive(false);
    Ref<Object> b = Object::Make("b", a);
    // A hidden parent puts off even the create call of a component added below it.
    Ref<Diarist> inner = b->Add<Diarist>();
    App::Frame(0.02);
    EXPECT_EQ(Read(), "");
    // It may hide itself as soon as it is created; then it was never enabled.
    inner->also = [&](const char*) { b->SetActive(false); };
    a->SetActive(true);
    EXPECT_EQ(Read(), "b.create ");
    b->DestroyNow();
    EXPECT_EQ(Read(), "b.destroy ");
}

TEST_F(Objects, MayEndInsideTheirOwnHandlers) {
    for (const std::string when : {"create", "enable", "start", "step", "frame", "late", "disable", "destroy"}) {
        Ref<Object> parent = Object::Make("parent"), a = Object::Make("a", parent), below = Object::Make("b", a);
        below->Add<Diarist>();
        a->SetActive(false);
        Ref<Diarist> diarist = a->Add<Diarist>();
        // A hundred letters do not fit inside the string object, so they lie on the heap and
        // belong to the hook. Were the hook freed while it runs, reading name afterwards would
        // touch freed memory.
        const std::string name(100, 'x');
        diarist->also = [=](const char* what) mutable {
            if (what != when) return;
            // Ends the parent and with it the object whose handler is running.
            parent->DestroyNow();
            EXPECT_FALSE(parent) << when;
            diary += name;  // what the handler holds is still there
        };
        a->SetActive(true);
        App::Frame(0.02);
        // For disable and destroy the object is still alive here, as nothing has called those
        // handlers until now.
        if (a) a->DestroyNow();
        EXPECT_FALSE(a) << when;
        EXPECT_FALSE(below) << when;
        App::Frame(0.02);
    }
    EXPECT_TRUE(logged.empty());
}

TEST_F(Objects, AnExceptionEndsOneHandlerAndNoMore) {
    // Three come from step, frame and late below; the other two are left for disable and destroy
    // when the test ends.
    ExpectExceptions(5);
    Ref<Diarist> first = Object::Make("a")->Add<Diarist>();
    Object::Make("b")->Add<Diarist>();
    App::Frame(0.02);
    Read();
    // Using an empty reference throws MissingReference, here inside every later handler of the
    // first object.
    first->also = [](const char*) { Ref<Object>()->SetActive(true); };
    App::Frame(0.02);
    EXPECT_EQ(Read(), "a.step b.step a.frame b.frame a.late b.late ");
    ASSERT_EQ(logged.size(), 3u);
    EXPECT_NE(logged[0].find("Diarist"), std::string::npos) << logged[0];
}

TEST_F(Objects, AreFoundByNamePathTagAndType) {
    Ref<Object> canvas = Object::Make("Canvas"), first = Object::Make("Panel", canvas),
                second = Object::Make("Panel", canvas);
    Ref<Object> close = Object::Make("btnClose", second);
    close->tag = "Close";
    close->Add<Diarist>();
    EXPECT_EQ(canvas->Find("Panel/btnClose"), close);
    // Find follows a path from the direct children, while FindByName looks deeper.
    EXPECT_FALSE(canvas->Find("btnClose"));
    EXPECT_EQ(canvas->FindByName("btnClose"), close);
    EXPECT_EQ(Object::FindAnywhere("Canvas/Panel/btnClose"), close);
    EXPECT_EQ(Object::FindAnyOf<Component>()->object, close.Get());
    first->SetActive(false);
    // Hidden objects are passed over unless asked for, so the second of two equal paths is found.
    EXPECT_EQ(Object::FindAnywhere("Canvas/Panel"), second);
    EXPECT_EQ(Object::FindAnywhere("Canvas/Panel", Hidden::Include), first);
    second->SetActive(false);
    EXPECT_FALSE(Object::FindTagged("Close"));
    EXPECT_EQ(Object::FindTagged("Close", Hidden::Include), close);
    EXPECT_FALSE(canvas->GetInChildren<Diarist>());
    EXPECT_EQ(canvas->GetAllInChildren<Diarist>(Hidden::Include).Count(), 1);
    second->SetAsFirstSibling();
    EXPECT_EQ(first->SiblingIndex(), 1);
}

TEST_F(Objects, BecomeRootsWithAWarningWhenTheirParentHasEnded) {
    Ref<Object> parent = Object::Make("parent"), child = Object::Make("child");
    // A parent that was never given is no fault and logs nothing; one that has ended logs a
    // warning each time.
    Object::Make("other", Ref<Object>());
    parent->DestroyNow();
    EXPECT_TRUE(logged.empty());
    EXPECT_FALSE(Object::Make("late", parent)->Parent());
    child->SetParent(parent);
    Instantiate(child, parent);
    EXPECT_EQ(logged.size(), 3u);
}

TEST_F(Objects, KeepTheirPlaceInMirroredParents) {
    Ref<Object> ship = Object::Make("ship"), part = Object::Make("part");
    ship->SetPosition({10, 0, 0});
    ship->SetAngles({0, 180, 0});
    ship->SetLocalScale({1, 2, -1});
    part->SetPosition({12, 4, 1});
    part->SetParent(ship);
    // The part lies (2, 4, 1) from the ship. Turned back by 180 degrees that is (-2, 4, -1), and
    // divided by the scale (1, 2, -1) it is (-2, 2, 1).
    EXPECT_NEAR(part->LocalPosition().x, -2, 1e-5);
    EXPECT_NEAR(part->LocalPosition().y, 2, 1e-5);
    EXPECT_NEAR(part->LocalPosition().z, 1, 1e-5);
    EXPECT_NEAR(part->Position().x, 12, 1e-5);
    EXPECT_EQ(ship->Angles(), Vec3(0, 180, 0));
    // At 90 degrees about x the other two axes fall together, so many angles describe the same
    // turn; the ones put in must still come back.
    for (const Vec3 angles : {Vec3(10, 20, 30), Vec3(0, 0, 270), Vec3(300, 90, 0), Vec3(90, 45, 0)})
        EXPECT_EQ(AnglesFromTurn(TurnFromAngles(angles)), angles);
}

TEST_F(Objects, OnCanvasesHangAtTheirAnchors) {
    Ref<Object> panel = Object::Make("panel");
    panel->Add<Rect>()->size = {400, 200};
    // Objects made below a Rect have one of their own without adding it.
    Ref<Object> corner = Object::Make("corner", panel), filling = Object::Make("filling", panel);
    corner->rect->anchorMin = corner->rect->anchorMax = {1, 1};
    corner->rect->at = {-10, -20};
    // The anchor (1, 1) is the panel's corner at (200, 100) from its middle, and at adds (-10,
    // -20).
    EXPECT_EQ(corner->Position(), Vec3(190, 80, 0));
    corner->SetPosition({0, 0, 0});
    EXPECT_EQ(corner->rect->at, Vec2(-200, -100));
    filling->rect->Stretch();
    filling->rect->pivot = {0, 0};
    EXPECT_EQ(filling->rect->RealSize(), Vec2(400, 200));
    // With its pivot at (0, 0) a stretched object is placed by its lowest corner.
    EXPECT_EQ(filling->Position(), Vec3(-200, -100, 0));
}

}  // namespace
