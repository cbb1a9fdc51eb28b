// The game's own small widgets, made from their blocks.
#include "dormant/UICanvasSizeNotch.h"
#include "dormant/UIEffectManager.h"
#include "tests/engine/World.h"

#include "battle/BattleManager.h"
#include "core/PublicVar.h"
#include "core/animation/ShakeUIObject.h"
#include "core/animation/SpriteSheetAnimation.h"
#include "core/animation/UISheetAnimation.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/GageListChildObject.h"
#include "core/widgets/GridViewCellFit.h"
#include "core/widgets/ResTextList.h"
#include "core/widgets/SubUIPlusAndMinusBtn.h"
#include "core/widgets/TextGrid.h"
#include "core/widgets/UIButton.h"
#include "core/widgets/UICantTouchButton.h"
#include "core/widgets/UICenterTxtBg.h"
#include "core/widgets/UICheckBoxButton.h"
#include "core/widgets/UICursor.h"
#include "core/widgets/UIRichTextLink.h"
#include "dormant/TweenPlayer.h"
#include "engine/app/Device.h"
#include "engine/templates/Templates.h"
#include "map/UISectorIcon.h"
#include "net/WWWServer.h"
#include "shared/Settings.h"
#include "shared/replies/PlayerReplies.h"

namespace {

// Gives each test a canvas of its own on which to put the widgets. The canvas member is
// initialized before the constructor's body runs, which is why the body can add to it.
class HelperWidgets : public WorldTest {
protected:
    HelperWidgets() { canvas->Add<Canvas>(); }
    template <class T>
    Ref<T> Put(const char* block) {
        return Instantiate<T>(Concat("Blocks/", block), canvas);
    }
    // Goes through the Button, so the widget hears of the tap by the handler that it has
    // registered there.
    static void Click(const Ref<Component>& widget) { widget->object->Get<Button>()->Click(); }

    Ref<Object> canvas = Object::Make("Canvas");
};

TEST_F(HelperWidgets, ButtonsSpringBackAndRepeatWhileTheyAreHeld) {
    const auto button = Put<UIButton>("TextButton");
    int repeats = 0;
    button->SetPressedBtnCallback([&] { ++repeats; }, 0.1f);
    button->OnPointerDown({});
    // A second has thirty frames here. After 27 of them, 0.9 seconds, the hold is still too short
    // to repeat; after 45, 1.5 seconds, repeats 0.1 seconds apart have come at least four times.
    Frames(27);
    EXPECT_EQ(repeats, 0);
    EXPECT_FLOAT_EQ(button->object->LocalScale().x, button->fMinScale);
    Frames(18);
    EXPECT_GE(repeats, 4);
    button->OnPointerUp({});
    repeats = 0;
    Frames(60);
    EXPECT_EQ(repeats, 0);
    EXPECT_EQ(button->object->LocalScale(), Vec3(1));

    button->OnPointerDown({});
    Frames(10);
    // No OnPointerUp follows in this case, so hiding alone must undo the press and the smaller
    // scale. Otherwise the button would come back shrunken and go on repeating.
    button->object->SetActive(false);  // its own handler closes the panel
    button->object->SetActive(true);
    EXPECT_EQ(button->object->LocalScale(), Vec3(1));
    EXPECT_FALSE(button->bPressed);

    // A locked button must not even take note of the press.
    button->btn->interactable = false;
    button->OnPointerDown({});
    EXPECT_FALSE(button->bPressed);
}

TEST_F(HelperWidgets, BoxesAndCountersTellOnlyOfTaps) {
    std::string heard;
    const auto box = Put<UICheckBoxButton>("CheckBox");
    box->SetCheckBoxBtn(
        true, [&] { heard += "on "; }, [&] { heard += "off "; });
    // Setting the state from code is silent, or a panel that fills in its boxes would set off
    // their handlers.
    box->SetBtnState(false);
    box->SetBtnState(true);
    EXPECT_EQ(heard, "");
    box->OnClick({});
    EXPECT_EQ(heard, "off ");
    EXPECT_FALSE(box->GetCheck());

    const auto counter = Put<SubUIPlusAndMinusBtn>("Counter");
    // The count starts at its upper limit of 9, so plus is locked until minus has brought it down
    // to 8.
    counter->ResetBtn(0, 9, 9, [&](int count) { heard = Concat(count); });
    EXPECT_FALSE(counter->btnPlus->interactable);
    counter->btnMinus->Click();
    EXPECT_EQ(heard, "8");
    EXPECT_EQ(counter->txtCount->text, "8");
    EXPECT_TRUE(counter->btnPlus->interactable);
    // Locks plus from outside, although 8 still leaves room for one more.
    counter->ChangeBtnEnable(false, true);
    EXPECT_FALSE(counter->btnPlus->interactable);
}

TEST_F(HelperWidgets, TheTouchBlockerNeverLocksThePlayerOut) {
    const auto blocker = Put<UICantTouchButton>("TouchBlocker");
    // Twenty taps are swallowed and the next one takes the blocker away. The second round shows
    // that the count begins anew when the blocker is shown again.
    for (int round = 0; round < 2; ++round) {
        for (int tap = 0; tap < 20; ++tap) Click(blocker);
        EXPECT_TRUE(blocker->object->Active());
        Click(blocker);
        EXPECT_FALSE(blocker->object->Active());
        blocker->object->SetActive(true);
    }
    // During a battle the first tap is enough.
    PublicFunc::instance()->bBattleIng = true;
    Click(blocker);
    EXPECT_FALSE(blocker->object->Active());
}

TEST_F(HelperWidgets, SheetsShowOneCellAfterTheOther) {
    const std::vector<uint8_t> pixels(64 * 32 * 4, 255);
    const Sprite *sheet = Sprites::FromPixels("sheet", 64, 32, pixels.data()),
                 *cell = Sprites::FromPixels("cell", 16, 16, pixels.data());
    const auto flipbook = Object::Make("flipbook")->Add<SpriteSheetAnimation>();
    flipbook->mask = Object::Make("mask", flipbook->object)->Add<SpriteMask>();
    flipbook->spSheet = Object::Make("sheet", flipbook->mask->object)->Add<SpriteRenderer>();
    flipbook->mask->sprite = cell;
    flipbook->spSheet->sprite = sheet;
    // Here row is the number of cells side by side and col the number of rows: 64 by 32 pixels
    // make four by two cells of 16.
    flipbook->row = 4, flipbook->col = 2, flipbook->frameSec = 50;
    int ended = 0;
    flipbook->StartAnimation(
        1, 6, [&] { ++ended; }, false);
    // Cells count from one, and a cell is 0.5 units wide. Cell 1 is at the upper left, so the
    // sheet's middle moves 1.5 cells to the right and half a cell down. Cell 6 is the second one
    // of the lower row, which gives 0.25 and 0.25 further on.
    EXPECT_EQ(flipbook->spSheet->object->LocalPosition(), Vec3(0.75f, -0.25f, 0));
    Frames(10);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(flipbook->spSheet->object->LocalPosition(), Vec3(0.25f, 0.25f, 0));
    // An animation that loops never reaches an end, so its handler must stay silent.
    flipbook->StartAnimation(
        7, 8, [&] { ++ended; }, true);
    Frames(10);
    EXPECT_EQ(ended, 1);

    const auto widget = Put<UISheetAnimation>("SheetAnimation");
    widget->imgSheet->sprite = sheet;
    // Here the cells count from zero and 5 is the last one shown, so six cells pass before the
    // first returns.
    widget->row = 4, widget->col = 2, widget->maxSheetNum = 5, widget->frameSec = 50;
    std::string cells;
    for (int step = 0; step < 7; ++step) {
        widget->OnFixedStep();
        const Vec2 at = widget->imgSheet->object->rect->at;
        cells += Concat(at.x, ":", at.y, " ");
    }
    // The sheet moves against the cell: to the left for the next column, and up by 16 for the
    // lower row.
    EXPECT_EQ(cells, "0:0 -16:0 -32:0 -48:0 0:16 -16:16 0:0 ");
}

TEST_F(HelperWidgets, TweensWaitForTheirTurnAndBeginAnew) {
    const Ref<Object> thing = Object::Make("thing");
    // Every step is a child of the thing that it moves, with its own TweenEntry.
    const auto way = [&](Vec3 goal, float totalTime, float delay) {
        const auto tween = Object::Make("tween", thing)->Add<TweenEntry>();
        tween->tweenValue = goal, tween->totalTime = totalTime, tween->delay = delay;
    };
    way({4, 0, 0}, 1, 0);
    way({4, 2, 0}, 0, 1.5f);
    thing->Add<TweenPlayer>()->loopArray = true;
    const auto after = [&](int frames) {
        Frames(frames);
        return thing->Position();
    };
    // At thirty frames a second, 16 frames are about half of the first way, and after 36 it is
    // done. The second way takes no time and starts 1.5 seconds, or 45 frames, into the round, so
    // it shows at frame 47. Then the loop begins again: at frame 61, half a second later, y is
    // halfway from 2 back to 0.
    EXPECT_NEAR(after(16).x, 2, 0.2);
    EXPECT_EQ(after(20), Vec3(4, 0, 0));
    EXPECT_GT(after(11).y, 1.8);
    EXPECT_NEAR(after(14).y, 1, 0.2);  // on its first way again, from where it was
}

TEST_F(HelperWidgets, SidePiecesMoveApartOnlyWhenTheWholeButtonShrinks) {
    for (const bool whole : {true, false}) {
        const Ref<Object> object = Object::Make("button", canvas);
        // Inactive while it is put together, so that the button wakes up with its side pieces and
        // its face already in place.
        object->SetActive(false);
        object->Add<Button>();
        const auto button = object->Add<UIButton>();
        for (const char* side : {"left", "right"})
            button->rtLeftRight.emplace_back(Object::Make(side, object)->Add<Image>()->object->rect);
        // With a face of its own to scale, the button itself keeps its size and the side pieces
        // must stay where they are.
        if (!whole) button->sacleObject = Object::Make("face", object).Get();
        object->SetActive(true);
        button->OnPointerDown({});
        Frames(30);
        EXPECT_NEAR(button->rtLeftRight[1]->at.x, whole ? 15 : 0, 0.01);
    }
}

TEST_F(HelperWidgets, ALaterTweenEndsTheOthersOfItsKind) {
    const auto player = Object::Make("thing")->Add<TweenPlayer>();
    TweenPositionObject slow, quick;
    slow.tweenValue = {100, 0, 0}, slow.totalTime = 10;
    quick.tweenValue = {0, 5, 0}, quick.totalTime = 0.5f;
    TweenRotationObject turn;
    turn.tweenValue = {0, 0, 90}, turn.totalTime = 2;
    player->TweenPosition(slow);
    player->TweenRotation(turn);
    Frames(30);
    // The slow tween has nine seconds left by now. If it went on, it would keep pulling the thing
    // towards x = 100.
    player->TweenPosition(quick);
    Frames(60);
    EXPECT_EQ(player->object->Position(), quick.tweenValue);
    // A turn is of another kind than a move, so it runs through its two seconds undisturbed.
    EXPECT_NEAR(player->object->Angles().z, 90, 0.01);
}

TEST_F(HelperWidgets, TheGuideEffectIsMadeOnceAndMovesFromPlaceToPlace) {
    const auto guide = Instantiate("Blocks/GuideEffect", canvas)->GetInChildren<UIEffectManager>();
    const auto button = Put<UIButton>("TextButton");
    button->object->rect->at = {200, -100};
    Frames(2);
    guide->SetEffect(E_UI_EFFECT::TUTORIAL_EFF, {-40, -60}, E_ANCHOR::RIGHT_TOP);
    const Ref<Object> effect = guide->object->Child(0);
    // Positions count from the middle of a canvas of 1280 by 720. The corner at the right top is
    // 640, 360, and the offset of -40, -60 leads to 600, 300.
    EXPECT_EQ(Vec2(effect->Position()), Vec2(600, 300));
    guide->SetEffectGone();
    EXPECT_FALSE(effect->Shown());
    guide->SetEffect(E_UI_EFFECT::TUTORIAL_EFF, Ref<Rect>(button->object->rect), {0.5f, 0.5f}, {0, 10});
    // The button's middle at 200, -100, moved up by the offset of 10.
    EXPECT_EQ(Vec2(effect->Position()), Vec2(200, -90));
    EXPECT_TRUE(effect->Shown());
    // The second call has moved the effect that was there and has not made another.
    EXPECT_EQ(guide->object->ChildCount(), 1);
}

TEST_F(HelperWidgets, AreasKeepClearOfANotch) {
    const Ref<Object> area = Object::Make("area", canvas);
    area->Add<CanvasGroup>();
    area->rect->Stretch();
    // Set before the two components are added, since the margins must have taken effect right
    // after that.
    PublicVar::marginUIX = 40, PublicVar::marginUIY = 20;
    area->Add<UICanvasSizeNotch>();
    area->Add<UICanvasSizeNotchBottom>();
    // Offsets count from the parent's edges towards the right and up, so a margin at the right is
    // negative. The top stays at 0: the vertical margin is kept at the bottom alone.
    EXPECT_EQ(area->rect->OffsetMin(), Vec2(40, 20));
    EXPECT_EQ(area->rect->OffsetMax(), Vec2(-40, 0));
}

TEST_F(HelperWidgets, WhatWasHiddenWhileItShookCanShakeAgain) {
    const auto thing = Object::Make("thing")->Add<ShakeUIObject>();
    // Tells whether the call itself moved the thing, as no frame passes in between.
    const auto shakes = [&] {
        const Vec3 before = thing->object->Position();
        thing->ShakeUI();
        return thing->object->Position() != before;
    };
    // There is no battle yet, and without one nothing shakes.
    EXPECT_FALSE(shakes());
    Object::Make("battle")->Add<BattleManager>();
    PublicFunc::instance()->bBattleIng = true;
    EXPECT_TRUE(shakes());
    // A shake that is under way isn't started a second time.
    EXPECT_FALSE(shakes());
    // Hiding cuts the shake short. It must put the thing back in its place and forget that it was
    // shaking, or the next call would be ignored as above.
    thing->object->SetActive(false);
    thing->object->SetActive(true);
    EXPECT_EQ(thing->object->Position(), Vec3(0));
    EXPECT_TRUE(shakes());
}

TEST_F(HelperWidgets, GaugesCompareValuesWithTheBest) {
    const auto line = Put<GageListChildObject>("Gauge");
    const auto seen = [&] {
        return Concat(line->txtValue->text, " ", line->imgProgress[2]->fill, " ", line->imgProgress[1]->fill);
    };
    // Both bars are shares of the best value: 50 / 100 and 80 / 100. The words add the gain of 30.
    line->SetObject(50, 80, 100, EGageListType::DPS);
    EXPECT_EQ(seen(), "50<color=#00DF18FF>+30</color> 0.5 0.8");
    // Equal values show no difference, and thousands are set apart by a comma.
    line->SetObject(1250, 1250, 2500, EGageListType::DPS);
    EXPECT_EQ(seen(), "1,250 0.5 0.5");
    // A best value of 0 must leave the bars empty instead of dividing by it.
    line->SetObject(50, 0, EGageListType::DPS);
    EXPECT_EQ(seen(), "50 0 0");
    // The bars show 120 / 240 = 0.5. The 100 enters just the words, as the difference of 20.
    line->SetObjectEquip(120, 240, 100, EGageListType::HP);
    EXPECT_EQ(seen(), "120 <color=#3fffad>- 20</color> 0.5 0.5");
    // A target is no amount, so the bar is hidden.
    line->SetObject(EGageListType::TARGET_ALL, true);
    EXPECT_FALSE(line->imgProgress[0]->object->Active());
}

TEST_F(HelperWidgets, PricesAreRedWhileThePlayerHasTooLittle) {
    WWWServer::instance()->nx_basic = Make<NxBasic>();
    WWWServer::instance()->nx_basic->food_num = 499;
    const std::string free = ResManager::instance()->GetLocalizingStringWithKey("STRKEY#FREE");
    const Ref<Object> line = Put<TextGrid>("Price")->object;
    line->name = "costLine";
    const Ref<Image> behind = line->Add<Image>(), icon = line->FindByName("imgIcon")->Get<Image>();
    const Ref<Label> text = line->GetInChildren<Label>();
    // The player has 499 food, so 500 is red while 499 can just be paid. An amount of 0 reads as
    // free. For food, -1 clears the text and hides the icon, whereas for uranium it reads as free
    // too.
    struct {
        EResType type;
        int amount;
        std::string shown;
        bool hasIcon, isRed;
    } cases[] = {{EResType::food, 500, "500", true, true},   {EResType::food, 499, "499", true, false},
                 {EResType::food, 0, free, true, false},     {EResType::food, -1, "", false, false},
                 {EResType::uranium, -1, free, true, false}, {EResType::medal, 1000, "1,000", true, false}};
    for (const auto& each : cases) {
        ResTextList prices;
        prices.Add(icon, text, each.type, each.amount);
        EXPECT_EQ(text->text, each.shown) << each.amount;
        EXPECT_EQ(icon->object->Active(), each.hasIcon) << each.amount;
        EXPECT_EQ(text->colour == PublicVar::colorRed, each.isRed) << each.amount;
        // The image behind the price takes on the colour of the text.
        EXPECT_EQ(behind->colour, text->colour);
    }
    ResTextList prices;
    // A price given by the name of its icon, without a type, doesn't enter the list.
    prices.Add(icon, "icon_medal_01", text, 5);
    EXPECT_TRUE(prices.list.empty());
}

TEST_F(HelperWidgets, LinksOpenWhatTheyName) {
    // Keeps the address instead of opening it. It writes into the test's own variable, so the test
    // must replace it again before that goes out of scope.
    struct Phone : Device {
        std::string* opened;
        explicit Phone(std::string* opened) : opened(opened) {}
        bool OpenAddress(const std::string& address) override { return *opened = address, true; }
    };
    std::string opened;
    Device::Replace(std::make_unique<Phone>(&opened));
    PublicFunc::instance()->SetLoginID("7 a");
    const Ref<Object> text = Object::Make("text", canvas);
    text->rect->size = {400, 50};
    const Ref<Label> label = text->Add<Label>();
    const Ref<UIRichTextLink> links = text->Add<UIRichTextLink>();
    const auto tap = [&](const char* words) {
        opened = "";
        label->text = words;
        // The label is 400 wide and positions count from its middle, so -190 is 10 from the left
        // edge, on the first letters.
        links->OnClick({.position = text->rect->ToScreen({-190, 0})});
        return opened;
    };
    EXPECT_EQ(tap("plain words"), "");
    EXPECT_EQ(tap("<link=https://a.example>page</link>"), "https://a.example");
    // A link that is an id and no address leads to a mail to the support. The player's id goes
    // into its body with the space escaped as %20.
    const std::string mail = tap("<link=id_2>[mail]</link>");
    EXPECT_TRUE(mail.starts_with("mailto:" + Settings::Get().support_mail + "?subject=")) << mail;
    EXPECT_TRUE(mail.ends_with("%20BOLOCK%20USER&body=account%20ID%20%3A%207%20a%0D%0A")) << mail;
    Device::Replace(nullptr);
}

TEST_F(HelperWidgets, CellsSpreadOverTheWidth) {
    const Ref<Object> list = Object::Make("list", canvas);
    list->rect->size = {1000, 400};
    const Ref<GridLayout> grid = list->Add<GridLayout>();
    grid->cell = {180, 100};
    const Ref<GridViewCellFit> fit = list->Add<GridViewCellFit>();
    EXPECT_EQ(fit->GetCellCount(), 5);
    // Five cells of 180 take 900 of the 1000. The rest is shared out as 15 at the left, four gaps
    // of 15 and 25 at the right.
    EXPECT_EQ(Concat(grid->left, " ", grid->right, " ", grid->gap.x), "15 25 15");
    for (int i = 0; i < 5; ++i) Object::Make("cell", list);
    EXPECT_EQ(grid->align, "left top");
    // Filling in the cells leaves the alignment alone; this call is what centres them.
    fit->InitScrollview();
    EXPECT_EQ(grid->align, "centre top");
    EXPECT_EQ(fit->GetCellCount(), 5);
}

TEST_F(HelperWidgets, NamesAndHints) {
    const auto tag = Put<UICursor>("NameTag");
    tag->SetName({});
    EXPECT_EQ(tag->txtName->text, "UNKNOWN");
    const auto icon = Object::Make("icon")->Add<UISectorIcon>();
    icon->sectorObject = Make<SectorObject>();
    // A player's name may look like markup and must be shown as it is written.
    icon->sectorObject->object_name = Text("<b>Noor");
    icon->sectorObject->pvp_flag = 103;
    tag->SetUISectorIcon(icon, Colour::Black);
    EXPECT_EQ(tag->txtName->text, Label::Escape("<b>Noor"));
    EXPECT_EQ(tag->txtName->colour, Colour::Black);
    // This flag overrides the colour that the caller passes, while 103 above leaves it as given.
    icon->sectorObject->pvp_flag = 14;
    tag->SetUISectorIcon(icon, Colour::Black);
    EXPECT_EQ(tag->txtName->colour, Colour::Parse("#fdfd00"));

    const auto hint = Put<UICenterTxtBg>("TextBox");
    hint->object->rect->at = {400, 0};
    hint->SetText("Short");
    // The height of a single line, as the measure for the text that has to wrap.
    const float low = hint->object->rect->Height();
    hint->SetText("A hint that is far too long for one line of the room that is left beside the box");
    EXPECT_LE(hint->txtChild->object->rect->Width(), 400);
    EXPECT_GT(hint->object->rect->Height(), low * 1.5f);
    // At 900 the box lies beyond the canvas's right edge at 640, with no room beside it. The text
    // must still get a width within bounds.
    hint->object->rect->at = {900, 0};
    hint->SetText("A hint that has no room left at all");
    EXPECT_LE(hint->txtChild->object->rect->Width(), 240);
}

}  // namespace
