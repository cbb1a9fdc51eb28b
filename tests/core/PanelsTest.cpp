// Panels come and go by clips on the canvas, one after the other.
#include "tests/engine/World.h"

#include "core/animation/UIAnimationController.h"
#include "core/widgets/UIBase.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Clips.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"

namespace {

// Shared by the panel's handlers and the tests, which read the order of events from it. It
// outlives each test, so the fixture empties it.
std::string heard;

// Stands in for a real panel: it queues clips whose handlers write to heard, and keeps the action
// it is given for the base class to run.
class TestPanel : public UIBase {
public:
    void OpenPopAnimation(Action action) override {
        openCallback = std::move(action);
        Queue().AddAnimation(EUiAnimation::main_hide, [] { heard += "hidden "; });
        Queue().AddAnimation(EUiAnimation::option_show, [] { heard += "shown "; });
        Queue().SetEndAction([] { heard += "end "; });
        Queue().PlayOpenAnimation();
    }
    void ClosePopAnimation(Action action) override {
        closeCallback = std::move(action);
        PlayClosing({EUiAnimation::option_hide, EUiAnimation::main_show}, [] { heard += "end "; });
    }
    void RefreshPanel() override { heard += "refresh "; }
};

class Panels : public WorldTest {
protected:
    Panels() {
        heard.clear();
        canvas->Add<Canvas>();
        for (const char* name : {"Main", "MainSideBtn", "Option"})
            panels[name] = Object::Make(name, Object::Make("UIPanel", canvas));
        // The loop above makes a UIPanel for each name. All three panels are gathered under the
        // first one, so that they are siblings.
        for (auto& [name, panel] : panels) panel->SetParent(canvas->Child(0));
        panels["Option"]->SetActive(false);
        option = panels["Option"]->Add<TestPanel>();
        queue = canvas->Add<UIAnimationController>();
    }
    float Alpha(const char* panel) { return panels[panel]->Get<CanvasGroup>()->alpha; }
    // Taking the text also empties it, so each check sees only what happened since the one before.
    std::string Heard() { return std::exchange(heard, {}); }

    Ref<Object> canvas = Object::Make("Canvas");
    std::map<std::string, Ref<Object>> panels;
    Ref<TestPanel> option;
    Ref<UIAnimationController> queue;
    Ref<GameManager> game = GameManager::instance();
};

TEST_F(Panels, OpenAndCloseOneClipAfterTheOther) {
    game->ShowPanel(panels["Option"]);
    // The flag is up from the request until the last clip is over.
    EXPECT_TRUE(game->bChangeUIAnimation);
    Frames(30);
    // The end action runs before the last clip's own handler, so "end" and "refresh" come ahead of
    // "shown".
    EXPECT_EQ(Heard(), "hidden end refresh shown ");
    EXPECT_FALSE(game->bChangeUIAnimation);
    EXPECT_EQ(Alpha("Main"), 0);
    EXPECT_EQ(Alpha("Option"), 1);

    game->OnBack();
    Frames(30);
    // PlayClosing is given no handlers for its single clips, so only the end is heard.
    EXPECT_EQ(Heard(), "end ");
    EXPECT_FALSE(panels["Option"]->Active());
    EXPECT_EQ(Alpha("MainSideBtn"), 1);
    EXPECT_TRUE(game->m_uistack.empty());
}

TEST_F(Panels, SurviveFailingHandlersHiddenCanvasesAndSequencesThatFollowEachOther) {
    ExpectExceptions(1);
    // Using an empty Ref throws. That is the one expected exception, and the queue has to go on to
    // the next clip regardless.
    queue->AddAnimation(EUiAnimation::main_hide, [] { Ref<Object>()->SetActive(true); });
    queue->AddAnimation(EUiAnimation::option_show);
    queue->AddAnimation(EUiAnimation::option_hide);
    // The second sequence is filled and started from within the end action of the first, so the
    // queue must not wipe what that action has added when it finishes.
    queue->SetEndAction([&] {
        heard += "first ";
        queue->AddAnimation(EUiAnimation::main_show, [] { heard += "one "; });
        queue->AddAnimation(EUiAnimation::mainside_hide, [] { heard += "two "; });
        queue->SetEndAction([] { heard += "second "; });
        queue->PlayAnimation();
    });
    queue->PlayAnimation();
    Frames(3);
    // The canvas is hidden in the middle of a clip. The sequence has to carry on once the canvas
    // is back, or the flag would stay up.
    canvas->SetActive(false);
    Frames(3);
    canvas->SetActive(true);
    Frames(60);
    EXPECT_EQ(Heard(), "first one second two ");
    EXPECT_FALSE(game->bChangeUIAnimation);
}

TEST(PanelClips, AreThereByEveryName) {
    for (int i = 0; i <= static_cast<int>(EUiAnimation::attend_show); ++i) {
        // Clips are looked up by the name of their enumerator, so renaming either side alone
        // breaks the pair. A clip must also have a length and not loop, since the queue waits for
        // its end.
        const Clip* clip = ClipFiles::Find("Panels Pick Popups", NameOf(static_cast<EUiAnimation>(i)));
        ASSERT_TRUE(clip) << NameOf(static_cast<EUiAnimation>(i));
        EXPECT_TRUE(clip->length > 0 && !clip->loop && !clip->tracks.empty()) << clip->name;
    }
}

}  // namespace

// Stands outside the unnamed namespace because an explicit instantiation has to appear in a
// namespace that encloses its template.
template struct Registered<TestPanel>;
