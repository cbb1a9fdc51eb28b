/*
 * Tries touches, buttons, lists, sliders, text fields, drop-downs and layouts in a world without a
 * window. Tests feed touches, keys, text or wheel turns to Input, run frames, and then look at
 * what components recorded or where rects ended up. Widgets sets up the canvas and the helpers for
 * this, and Lists adds a scrolling column of buttons. Feeding and running a frame are separate
 * steps, so a test can put several events into one frame.
 */
#include <SDL.h>

#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Widgets.h"
#include "tests/engine/World.h"

namespace {

using Phase = Touch::Phase;

// Writes down what a finger does to it.
class Feeler : public Component {
public:
    std::string felt;
    void OnPointerDown(const Pointer&) override { felt += "down "; }
    void OnPointerUp(const Pointer&) override { felt += "up "; }
    void OnPointerLeave(const Pointer&) override { felt += "leave "; }
    void OnClick(const Pointer&) override { felt += "click "; }
    // Empties the record, so each check covers just what came since the last one.
    std::string Read() { return std::exchange(felt, {}); }
};

class Screen : public Component {
public:
    int opened = 0;
    void OnOpen(int count) { opened += count; }
    OPERATIONS(OnOpen)
};

class Widgets : public WorldTest {
protected:
    Widgets() {
        root = Object::Make("Canvas");
        root->Add<Rect>();
        root->Add<Canvas>();
    }
    // A picture that catches touches, its middle at a place around that of its parent.
    Ref<Object> Put(const std::string& name, Vec2 at, Vec2 size, Ref<Object> parent = {}) {
        Ref<Object> made = Object::Make(name, parent ? parent : root);
        made->rect->at = at;
        made->rect->size = size;
        made->Add<Image>();
        return made;
    }
    // Touches are fed in screen places while rects have units of their own, so tests aim through
    // this.
    static Vec2 MiddleOf(const Ref<Object>& object) { return object->rect->ToScreen(object->rect->Own().Centre()); }
    void Touch(Phase phase, Vec2 place, int finger = 0) {
        Input::Feed({.finger = finger, .position = place, .phase = phase});
        App::Frame();
    }
    void Tap(const Ref<Object>& object) {
        // Taken once, so press and release land on the same spot even if the object moves in
        // between.
        const Vec2 place = MiddleOf(object);
        Touch(Phase::Began, place);
        Touch(Phase::Ended, place);
    }
    // Leaves the finger down, so the caller must send Ended. Each step takes a frame: a way of 150
    // goes 30 at a time.
    void Drag(Vec2 from, Vec2 way) {
        constexpr int kSteps = 5;
        Touch(Phase::Began, from);
        for (int step = 1; step <= kSteps; ++step)
            Touch(Phase::Moved, from + way * (static_cast<float>(step) / kSteps));
    }
    void Type(const std::u32string& text) {
        Input::FeedText(text);
        App::Frame();
    }
    void Key(const std::string& key) {
        Input::FeedKey(key);
        App::Frame();
    }
    Ref<Object> root;
};

TEST_F(Widgets, TheDesignIsSeenWholeInWindowsOfAnyShape) {
    for (const auto& [width, height] :
         {std::pair(1280, 720), std::pair(1920, 1010), std::pair(1280, 960), std::pair(2400, 1080)}) {
        App::Open({.width = width, .height = height, .headless = true});
        // How many times the design fits into the canvas along each axis. The lesser must be
        // exactly 1: below it a part would be cut off, above it the design would be shown smaller
        // than it need be.
        const Vec2 seen = root->Get<Canvas>()->Size() / Vec2(Canvas::kDesignWidth, Canvas::kDesignHeight);
        EXPECT_FLOAT_EQ(std::min(seen.x, seen.y), 1) << width << " x " << height;
    }
}

TEST_F(Widgets, AFingerIsFeltByTheNearestObjectThatTakesIt) {
    Ref<Object> button = Put("key", {0, 0}, {200, 80});
    Ref<Object> text = Put("text", {0, 0}, {100, 40}, button);
    Ref<Feeler> first = button->Add<Feeler>(), second = button->Add<Feeler>();
    // The tap lands on text, which has no handler; its parent takes it, and both Feelers there
    // hear it.
    Tap(text);
    EXPECT_EQ(first->Read(), "down up click ");
    EXPECT_EQ(second->Read(), "down up click ");
    // It leaves the button and is lifted elsewhere.
    Touch(Phase::Began, MiddleOf(button));
    // The pressed object still hears the finger lift, but gets no click, as the finger is no
    // longer over it.
    Touch(Phase::Moved, {5, 5});
    Touch(Phase::Ended, {5, 5});
    EXPECT_EQ(first->Read(), "down leave up ");
    // A tap that begins and ends within one frame is not lost.
    Input::Feed({.position = MiddleOf(button), .phase = Phase::Began});
    Input::Feed({.position = MiddleOf(button), .phase = Phase::Ended});
    Frames(2);
    EXPECT_EQ(first->Read(), "down up click ");
}

TEST_F(Widgets, TouchesFindWhatIsSeenInFront) {
    Ref<Object> back = Put("back", {0, 0}, {300, 300});
    Ref<Object> window = Put("window", {0, 0}, {100, 100});
    // Reaches from 30 to 130, and window from -50 to 50: at 40 both are hit and the child is in
    // front, at 100 row alone.
    Ref<Object> row = Put("row", {0, 80}, {100, 100}, window);
    // The front object comes first in the list. Taking [0] needs at least one hit, which back
    // provides at each place asked.
    const auto front = [&](Vec2 place) { return Input::ObjectsAt(root->Get<Canvas>()->ToScreen(place))[0]->name; };
    EXPECT_EQ(front({0, 0}), "window");
    EXPECT_EQ(front({0, 40}), "row");
    EXPECT_EQ(front({0, 100}), "row");
    // Cuts row off at 50, so the touch at 100 falls through to back.
    window->Add<Mask>();
    EXPECT_EQ(front({0, 100}), "back");
    window->Add<CanvasGroup>()->blocksTouches = false;
    EXPECT_EQ(front({0, 0}), "back");
    row->SetParent(root);
    row->SetLocalScale(Vec3(0, 0, 1));
    EXPECT_EQ(front({0, 80}), "back");
    back->SetActive(false);
    EXPECT_FALSE(Input::OverWidget(root->Get<Canvas>()->ToScreen({0, 0})));
}

TEST_F(Widgets, AKeyMayEndInItsOwnClick) {
    ExpectExceptions(1);
    Ref<Object> panel = Put("panel", {0, 0}, {400, 400});
    Ref<Screen> screen = panel->Add<Screen>();
    Ref<Object> object = Put("key", {0, 0}, {200, 80}, panel);
    Ref<Button> button = object->Add<Button>();
    std::string order;
    // Names a component and its operation; it is found on the panel above the button, and the text
    // "3" arrives as an int.
    button->onClick = "Screen.OnOpen";
    button->argument = "3";
    // Destroys the button from inside its own click. The handlers after it must still run: the
    // next one reaches through a Ref that is now empty, which is logged as one exception and does
    // not stop the last.
    button->AddHandler([&] { order += "ends ", object->DestroyNow(); });
    button->AddHandler([&] { order += "fails ", object->SetActive(true); });
    button->AddHandler([&] { order += "sounds "; });
    Tap(object);
    EXPECT_EQ(order, "ends fails sounds ");
    EXPECT_EQ(screen->opened, 3);
    EXPECT_EQ(logged.size(), 1u);
    EXPECT_FALSE(object);
}

TEST_F(Widgets, AKeyMayBeBoundAnewInItsOwnClick) {
    Ref<Button> button = Put("key", {0, 0}, {200, 80})->Add<Button>();
    std::string order;
    // The word is too long for a string to keep inside itself, so it owns heap memory. SetHandler
    // replaces the handler that is running, whose captures must live until it returns, as word is
    // read afterwards.
    button->AddHandler([&, word = std::string("a word that needs memory of its own ")] {
        button->SetHandler([&] { order += "new "; });
        order += word;
    });
    button->AddHandler([&] { order += "sounds "; });
    button->Click();
    // A click goes through the handlers it began with; the new one is heard from the next click
    // on.
    EXPECT_EQ(std::exchange(order, {}), "a word that needs memory of its own sounds ");
    button->Click();
    EXPECT_EQ(order, "new ");
}

TEST_F(Widgets, KeysRestWithTheirGroup) {
    Ref<Object> panel = Put("panel", {0, 0}, {400, 400});
    Ref<CanvasGroup> group = panel->Add<CanvasGroup>();
    Ref<Button> button = Put("key", {0, 0}, {200, 80}, panel)->Add<Button>();
    int clicks = 0;
    button->AddHandler([&] { ++clicks; });
    // A click needs both the group's flag and the button's own; each is switched off alone here.
    group->interactable = false;
    Tap(button->object);
    EXPECT_EQ(clicks, 0);
    group->interactable = true;
    button->interactable = false;
    Tap(button->object);
    EXPECT_EQ(clicks, 0);
    button->interactable = true;
    Tap(button->object);
    EXPECT_EQ(clicks, 1);
}

TEST_F(Widgets, KeysShowTheirStateWhateverPictureCodeGivesThem) {
    const Sprite plain, other, off, pressed;
    Ref<Button> button = Put("key", {0, 0}, {200, 80})->Add<Button>();
    Ref<Image> image = button->object->Get<Image>();
    Ref<Label> text = Object::Make("label", button->object)->Add<Label>();
    image->sprite = &plain;
    button->off = &off;
    button->pressed = &pressed;
    button->label = text;
    button->offColour = Colour::Black;
    const auto looks = [](const Ref<Button>& which, const Sprite& sprite, Colour writing) {
        App::Frame();
        EXPECT_EQ(which->object->Get<Image>()->sprite, &sprite);
        EXPECT_EQ(which->label->colour, writing);
    };
    button->interactable = false;
    looks(button, off, Colour::Black);
    // A row copied from a chosen one can be chosen no longer.
    Ref<Button> copy = Instantiate(button, root);
    // The copy was made while off was showing, so it must know the plain picture too, and its
    // label must be its own: the original stays black.
    copy->interactable = true;
    looks(copy, plain, Colour::White);
    looks(button, off, Colour::Black);
    // Given while the key is off, this picture must be kept back and shown once the key is on
    // again.
    image->sprite = &other;
    button->interactable = true;
    looks(button, other, Colour::White);
    // The copy lies over the button at the same place and would take the touch.
    copy->object->DestroyNow();
    Touch(Phase::Began, MiddleOf(button->object));
    looks(button, pressed, Colour::White);
    Touch(Phase::Ended, MiddleOf(button->object));
    looks(button, other, Colour::White);
}

class Lists : public Widgets {
protected:
    // A view of 400 units on ten rows of 100.
    Lists() {
        Ref<Object> object = Put("list", {0, 0}, {300, 400});
        view = object->Add<ScrollView>();
        object->Add<Mask>();
        content = Object::Make("content", object);
        // Hung from the view's top edge by its own top, so the first row starts at the top and the
        // content grows downwards.
        content->rect->anchorMin = {0, 1};
        content->rect->anchorMax = {1, 1};
        content->rect->pivot = {0.5f, 1};
        content->rect->size = {0, 0};
        content->Add<ColumnLayout>()->stretch = true;
        content->Add<Fitter>();
        for (int i = 0; i < 10; ++i)
            Put("row" + std::to_string(i), {0, 0}, {10, 100}, content)->Add<Button>()->AddHandler([this] { ++clicks; });
        view->content = content->rect;
        Frames(2);
    }
    // 0 at the top and 600 at the bottom, as 1000 units of rows exceed the view by 600.
    // SetPosition counts the other way: 1 is the top, 0 the bottom.
    float Scrolled() const { return content->rect->at.y; }
    Ref<ScrollView> view;
    Ref<Object> content;
    int clicks = 0;
};

TEST_F(Lists, FollowTheFingerAndGlideOn) {
    EXPECT_EQ(content->rect->Height(), 1000);
    EXPECT_EQ(content->FindByName("row3")->rect->Width(), 300);
    std::string heard;
    view->onBeginDrag = [&](const Pointer&) { heard += "begin "; };
    view->onEndDrag = [&](const Pointer&) { heard += "end "; };
    const Vec2 middle = MiddleOf(view->object);
    Drag(middle, {0, 150});
    EXPECT_NEAR(Scrolled(), 120, 1);  // the first step only told that it is a drag
    EXPECT_TRUE(view->Dragging());
    // The row under the finger may end meanwhile.
    content->FindByName("row1")->DestroyNow();
    Touch(Phase::Ended, middle + Vec2(0, 150));
    Frames(3);
    EXPECT_GT(Scrolled(), 130);
    EXPECT_EQ(heard, "begin end ");
    EXPECT_EQ(clicks, 0);
    // Stopped first, or the glide would carry the list away from the place set next.
    view->StopMovement();
    view->SetPosition({0, 0});
    // Nine rows are left, 900 high, so the bottom is at 900 - 400 = 500.
    EXPECT_NEAR(Scrolled(), 500, 0.01f);
    Tap(content->FindByName("row9"));
    EXPECT_EQ(clicks, 1);
}

TEST_F(Lists, FollowTheKnobOfTheirBar) {
    const Ref<Object> knob = Put("bar", {0, 0}, {8, 0}, Put("track", {146, 0}, {8, 400}, view->object));
    view->bar = knob->rect;
    Frames(2);
    const Vec2 start = MiddleOf(knob);
    // The view shows 400 of 1000 units, so the knob takes 160 of the track's 400 and has 240 to
    // go. Half of that, 120, scrolls half of 600; 400 is past the end and stops at 600.
    for (const auto& [way, scrolled] : {std::pair{-120.f, 300.f}, {-400.f, 600.f}}) {
        view->SetPosition({0, 1});
        const float top = Scrolled();
        Frames(2);
        Drag(start, {0, way});
        Touch(Phase::Ended, start + Vec2(0, way));
        Frames(10);
        EXPECT_NEAR(Scrolled() - top, scrolled, 1);
    }
}

TEST_F(Lists, PullBackFromPastTheirEnds) {
    const Vec2 middle = MiddleOf(view->object);
    Drag(middle, {0, -180});
    // Past the top Pulled is negative. The list follows the finger, but by less than its 180.
    EXPECT_LT(view->Pulled().y, -50);
    EXPECT_GT(view->Pulled().y, -180);
    Touch(Phase::Ended, middle);
    Frames(40);
    EXPECT_NEAR(Scrolled(), 0, 0.01f);
    Input::FeedWheel(-1, middle);
    App::Frame();
    EXPECT_GT(Scrolled(), 40);
    EXPECT_EQ(view->Pulled(), Vec2(0));
}

TEST_F(Lists, FollowOneFingerOnly) {
    const Vec2 middle = MiddleOf(view->object);
    Drag(middle, {0, 100});
    const float before = Scrolled();
    Touch(Phase::Began, middle - Vec2(0, 100), 1);
    // Finger 1 makes a whole drag on the same list while finger 0 holds it; neither its moves nor
    // its lifting may count.
    for (int step = 1; step <= 3; ++step) Touch(Phase::Moved, middle - Vec2(0, 100 + 20 * step), 1);
    Touch(Phase::Ended, middle - Vec2(0, 160), 1);
    EXPECT_EQ(Scrolled(), before);
    EXPECT_TRUE(view->Dragging());
}

TEST_F(Lists, LetGoWhenTheGameLeavesTheScreenOrAnotherWindowTakesTheFocus) {
    const auto minimize = [] {
        App::Pause(true);
        App::Pause(false);
    };
    const auto loseFocus = [] {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
        Input::FeedEvent(event);
    };
    // No Ended is sent in either round: leaving must itself let go of the finger, so that the list
    // returns to 0 and a press on a row ends without a click.
    for (const std::function<void()>& leave : {std::function<void()>(minimize), std::function<void()>(loseFocus)}) {
        Drag(MiddleOf(view->object), {0, -100});
        EXPECT_LT(view->Pulled().y, -20);
        leave();
        Frames(40);
        EXPECT_FALSE(view->Dragging());
        EXPECT_NEAR(Scrolled(), 0, 0.01f);
        Touch(Phase::Began, MiddleOf(content->FindByName("row1")));
        leave();
        App::Frame();
        EXPECT_EQ(clicks, 0);
    }
}

// Zooms as the maps do: by how far two fingers move apart in a frame.
class Map : public Component {
public:
    float zoom = 0;
    void OnFrame() override {
        if (Input::TouchCount() < 2) return;
        const auto &a = Input::Touches()[0], &b = Input::Touches()[1];
        // Position less moved is where a finger was before. Fingers that were 100 apart and are
        // now 130 apart add 30.
        zoom += glm::distance(a.position, b.position) - glm::distance(a.position - a.moved, b.position - b.moved);
    }
};

TEST_F(Widgets, TheWheelZoomsWhereNoListTakesIt) {
    Ref<Object> object = Put("map", {0, 0}, {800, 600});
    Ref<ScrollView> view = object->Add<ScrollView>();
    view->content = Put("content", {0, 0}, {1600, 1200}, object)->rect;
    view->horizontal = true;
    Ref<Map> map = object->Add<Map>();
    // The map reads touches alone, so a wheel turn must reach it as two fingers moving apart or
    // together.
    Input::FeedWheel(2, {640, 360});
    Frames(2);
    EXPECT_GT(map->zoom, 20);
    map->zoom = 0;
    // Two fingers closing in this far must not pass each other, or their distance would grow again
    // and the zoom change its sign.
    Input::FeedWheel(-20, {640, 360});
    Frames(2);
    EXPECT_LT(map->zoom, -20) << "a quick turn zooms the same way";
    view->horizontal = false;
    map->zoom = 0;
    Input::FeedWheel(-2, {640, 360});
    Frames(2);
    EXPECT_EQ(map->zoom, 0);
}

TEST_F(Widgets, SlidersTellOnlyOfChanges) {
    Ref<Slider> slider = Put("slider", {0, 0}, {200, 50})->Add<Slider>();
    slider->high = 10;
    slider->whole = true;
    std::vector<float> told;
    slider->onChange = [&](float value) { told.push_back(value); };
    Tap(slider->object);
    // Steps of 12 units are finer than a whole number's share of the slider, about 20, so some
    // change nothing and must not be told.
    Drag(MiddleOf(slider->object), {60, 0});
    Touch(Phase::Ended, {0, 0});
    slider->Set(2, false);
    slider->Set(2);
    EXPECT_EQ(slider->value, 2);
    EXPECT_EQ(told.front(), 5);
    EXPECT_TRUE(std::adjacent_find(told.begin(), told.end()) == told.end());
}

TEST_F(Widgets, FieldsTakeLettersOfAllLanguages) {
    Ref<InputField> field = Put("field", {0, 0}, {300, 60})->Add<InputField>();
    Ref<Object> writing = Object::Make("label", field->object);
    field->label = writing->Add<Label>();
    field->limit = 6;
    // Returning 0 drops the letter, so "Łxódź" becomes "Łódź".
    field->validate = [](const std::string&, int, char32_t letter) { return letter == U'x' ? U'\0' : letter; };
    std::string ended;
    field->onEnd = [&](const std::string& text) { ended = text; };
    Type(U"unheard");
    Tap(field->object);
    EXPECT_TRUE(InputField::AnyFocused());
    Type(U"Łxódź");
    // The caret goes before ź and Backspace then takes the d, so what is typed next lands between
    // ó and ź.
    Key("Left");
    Key("Backspace");
    Type(U"한<b");
    EXPECT_EQ(field->text, "Łó한<bź");
    // The typed "<b" counts as two letters: markup in a field is shown as it stands.
    EXPECT_EQ(field->label->LetterCount(), 6);
    Type(U"y");
    EXPECT_EQ(field->text, "Łó한<bź");
    // In a slow frame as well, each key acts on what was typed before it.
    for (const char* key : {"Backspace", "Backspace"}) Input::FeedKey(key);
    // In order: b and < are gone, c and d come in, d goes, b follows.
    Input::FeedText(U"cd");
    Input::FeedKey("Backspace");
    Type(U"b");
    EXPECT_EQ(field->text, "Łó한cbź");
    // The validator hears once that a pasted text is too long.
    int heard = 0;
    field->validate = [&](const std::string&, int, char32_t letter) { return ++heard, letter; };
    Type(std::u32string(100, U'z'));
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(ended, "");
    Touch(Phase::Began, {5, 5});  // beside it
    // The end is told when the focus goes, not with each change.
    EXPECT_EQ(ended, "Łó한cbź");
    EXPECT_FALSE(InputField::AnyFocused());
}

// Goes back, as the screens do.
class Panel : public Component {
public:
    int backs = 0;
    void OnFrame() override { backs += Input::BackPressed(); }
};

TEST_F(Lists, LeaveTheBackKeyAndOtherFingersAloneUnlessSomethingIsCarried) {
    Ref<Panel> panel = root->Add<Panel>();
    const Vec2 middle = MiddleOf(view->object);
    // Tries the back key and a second finger's tap, and sets both counts back to 0 as it reads
    // them.
    const auto leave = [&] {
        Key("Escape");
        Touch(Phase::Began, middle, 1);
        Touch(Phase::Ended, middle, 1);
        return std::pair(std::exchange(panel->backs, 0), std::exchange(clicks, 0));
    };
    Drag(middle, {0, 100});
    EXPECT_EQ(leave(), std::pair(1, 1));
    // Finger 0, still down, now carries something, which keeps the key and the other finger out
    // until it is lifted.
    Input::Carry(0);
    EXPECT_EQ(leave(), std::pair(0, 0));
    Touch(Phase::Ended, middle);
    view->StopMovement();
    EXPECT_EQ(leave(), std::pair(1, 1));
}

// Two thumbs on two buttons: the first click begins something, and the game rests until it is done.
TEST_F(Widgets, NothingIsHeardWhileTheGameRests) {
    bool waits = false;
    Input::RestWhile([&] { return waits; });
    Ref<Panel> panel = root->Add<Panel>();
    Ref<InputField> field = Put("field", {0, 200}, {300, 60})->Add<InputField>();
    const Ref<Button> first = Put("first", {-100, 0}, {80, 80})->Add<Button>();
    first->AddHandler([&] { waits = true; });
    const Ref<Feeler> second = Put("second", {100, 0}, {80, 80})->Add<Feeler>();
    const Vec2 one = MiddleOf(first->object), other = MiddleOf(second->object);
    for (const bool together : {false, true}) {  // both fingers are lifted in one frame
        Tap(field->object);
        Touch(Phase::Began, one, 1);
        Touch(Phase::Began, other, 2);
        if (together) Input::Feed({.finger = 1, .position = one, .phase = Phase::Ended});
        else Touch(Phase::Ended, one, 1);
        Touch(Phase::Ended, other, 2);
        // This finger was down before the rest began, so it still hears the lifting, but its click
        // is withheld.
        EXPECT_EQ(second->Read(), "down up ");
        Input::FeedText(U"a");
        Key("Return");
        Key("Escape");
        // Pressed during the rest, this touch is not counted, and its lifting afterwards is not
        // heard either: input from a rest is dropped, not saved for later.
        Touch(Phase::Began, other, 2);
        EXPECT_EQ(Input::TouchCount(), 0);
        waits = false;
        Touch(Phase::Ended, other, 2);
        EXPECT_EQ(second->Read(), "");
        EXPECT_EQ(field->text, "");
        EXPECT_TRUE(field->Focused());
        EXPECT_EQ(panel->backs, 0);
        Tap(second->object);
        EXPECT_EQ(second->Read(), "down up click ");
    }
    // A focused field would take the back key for itself, and the last check would prove nothing.
    InputField::LeaveFocused();
    Touch(Phase::Began, one, 1);
    Input::FeedKey("Escape");
    Touch(Phase::Ended, one, 1);
    EXPECT_TRUE(waits);
    EXPECT_EQ(panel->backs, 0) << "the back key came in the frame of the click";
}

TEST_F(Widgets, TheBackKeyEndsWhatIsTypedOrChosenFirst) {
    Ref<Panel> panel = root->Add<Panel>();
    Ref<InputField> field = Put("field", {0, 100}, {300, 60})->Add<InputField>();
    Ref<DropDown> choice = Put("choice", {0, 0}, {300, 60})->Add<DropDown>();
    choice->label = Object::Make("label", choice->object)->Add<Label>();
    choice->Add("<b>");
    choice->Add("other");
    const auto back = [&] {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = SDLK_AC_BACK;  // a phone's own key
        Input::FeedEvent(event);
        App::Frame();
    };
    // Each press of back ends one thing: first the typing, then the open list; the third reaches
    // the panel.
    Tap(field->object);
    back();
    EXPECT_FALSE(field->Focused());
    Tap(choice->object);
    App::Frame();
    EXPECT_TRUE(root->FindByName("outside"));
    EXPECT_EQ(choice->label->LetterCount(), 3);
    back();
    EXPECT_FALSE(root->FindByName("outside"));
    EXPECT_EQ(panel->backs, 0);
    back();
    EXPECT_EQ(panel->backs, 1);
}

TEST_F(Widgets, LayoutsPlaceNewChildrenAndLeaveMovedOnes) {
    Ref<Object> row = Put("row", {0, 0}, {500, 100});
    Ref<RowLayout> layout = row->Add<RowLayout>();
    layout->left = 20;
    layout->spacing = 10;
    layout->align = "left middle";
    Ref<Object> a = Put("a", {0, 0}, {60, 40}, row), b = Put("b", {0, 0}, {60, 40}, row);
    App::Frame();
    // 20 at the left, 60 for a, 10 between and 30 for half of b make 120; -50 is the middle of the
    // row's height.
    EXPECT_EQ(b->rect->at, Vec2(120, -50));
    b->rect->at.x = 300;  // a slide that code plays
    // Nothing in the row has changed, so the layout must leave b where code put it.
    App::Frame();
    EXPECT_EQ(b->rect->at.x, 300);
    a->DestroyNow();
    Ref<Object> c = Put("c", {0, 0}, {60, 40}, row);
    // With a gone and c new, places are worked out afresh, for b as well: 20 + 30 = 50, and c at
    // 50 + 60 + 10 = 120.
    Layout::Rebuild(row);
    EXPECT_EQ(b->rect->at.x, 50);
    EXPECT_EQ(c->rect->at.x, 120);
    layout->align = "right top";
    layout->share = true;
    App::Frame();
    // Both children share what is left of the row: (500 - 20 - 10) / 2 = 235.
    EXPECT_EQ(c->rect->Width(), 235);
}

class Faulty : public Graphic {
public:
    // The Fitter beside it asks for this size during the frame and meets the exception, which must
    // not keep the next object from being fitted.
    Vec2 PreferredSize() const override { throw std::runtime_error("no size"); }
    void Draw(DrawList&, const Mat4&, float) override {}
};

TEST_F(Widgets, AFaultyWidgetSpoilsItsOwnLayoutAndNoMore) {
    ExpectExceptions(1);
    Object::Make("faulty", root)->Add<Faulty>()->object->Add<Fitter>();
    Ref<Label> good = Object::Make("good", root)->Add<Label>();
    good->text = "good";
    good->object->rect->size = {1, 1};
    good->object->Add<Fitter>();
    EXPECT_NO_THROW(App::Frame());
    EXPECT_GT(good->object->rect->Height(), 20);
    EXPECT_EQ(logged.size(), 1u);
}

}  // namespace
