// Popups as their callers and the player's keys find them: which one is in front, who waits for whom, what an answer
// does.
#include "boot/LoadingAnimation.h"
#include "core/OpenLink.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Device.h"
#include "engine/app/Tour.h"
#include "engine/basics/Clock.h"
#include "engine/media/Audio.h"
#include "engine/storage/Assets.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Widgets.h"
#include "market/Goods.h"
#include "market/adverts/ShowAdPopupSelect.h"
#include "net/WWWServer.h"
#include "popups/BasePopup.h"
#include "popups/BasePopupSelect.h"
#include "popups/EffectLoadingPopup.h"
#include "popups/NoticePopup.h"
#include "popups/PopupManager.h"
#include "popups/VideoPlayerPopup.h"
#include "popups/celebrations/ItemRwdEffect.h"
#include "popups/celebrations/SubUIRwdItem.h"
#include "popups/story/DialogPopup.h"
#include "popups/story/PhonePopup.h"
#include "shared/PartKinds.h"
#include "tests/engine/World.h"

namespace {

// Opens popups through PopupManager as their callers do and checks who is in front, who has to
// wait and which callbacks run. Callbacks made by Says and Ends write into one string, which Heard
// returns and empties, so the order of answers can be compared as text. Time moves when a test
// lets frames pass, so each check depends on the Pass or Frames before it. Question and Banner
// give an empty string while nothing of their kind is shown.
class PopupsTest : public WorldTest {
protected:
    PopupsTest() {
        Instantiate("Blocks/PopupLayer");
        popups = PopupManager::instance();
    }

    // Counts 30 frames to the second. The added half rounds: 2.2 seconds give 66 frames even if
    // the product comes out slightly below 66.
    void Pass(double seconds) { Frames(static_cast<int>(seconds * 30 + 0.5)); }
    std::function<void()> Says(const std::string& word) {
        return [this, word] { heard += word + " "; };
    }
    // Writes both numbers behind the word, so a dialogue opened with 7 and 8 is heard as
    // "dialogue7/8 ".
    PhonePopupDel Ends(const std::string& word) {
        return [this, word](int event, int pack) { heard += Concat(word, event, "/", pack, " "); };
    }
    static List<Shared<LUTDialog>> Lines(std::initializer_list<const char*> texts) {
        List<Shared<LUTDialog>> lines;
        for (const char* text : texts) {
            lines.push_back(Make<LUTDialog>());
            // An ordinary speaker. Lines with 100 here are treated as notices, as a test further
            // down shows.
            lines.back()->npc = 1;
            lines.back()->dialog_text = text;
        }
        return lines;
    }
    // Empties the record as it reads it, so a check sees what came since the last one, and a
    // second call of the same callback shows up in the next check.
    std::string Heard() { return std::exchange(heard, {}); }
    std::string Question() {
        return PopupManager::IsOpenPop(popups->basePopupSelect) ? popups->basePopupSelect->questionText->text : "";
    }
    std::string Banner() { return popups->bShowingNotice ? popups->noticePopup->uiTxt->text : ""; }

    Ref<PopupManager> popups;
    std::string heard;
};

TEST(PopupTemplates, AllLoad) {
    // Goes through the folder itself, so a new popup template is covered without being named here.
    for (const std::string& file : Assets::List("Prefabs/Pop"))
        EXPECT_NO_THROW(Templates::Pattern("Prefabs/Pop/" + std::filesystem::path(file).stem().string()));
    Templates::Clear();
}

TEST_F(PopupsTest, ACelebrationThatFailsToBeFilledCanBeClosed) {
    // The exception comes while the content is filled in, when the popup is already up. The back
    // key must still be able to close it and run its callback, or the player would be stuck.
    EXPECT_THROW(popups->OpenLevelUpPopup({}, Says("closed")), MissingReference);
    Pass(3);
    popups->OnBackPopUp();
    Pass(3);
    EXPECT_EQ(Heard(), "closed ");
    EXPECT_EQ(popups->IsShowPop(), 0);
}

TEST_F(PopupsTest, TheBackKeyFollowsAnOrderOfItsOwn) {
    EXPECT_EQ(popups->IsShowPop(), 0);
    // With nothing open the key must do nothing, not fail.
    popups->OnBackPopUp();
    popups->OpenItemRwdPopup({}, Says("taken"));
    EXPECT_EQ(popups->IsShowPop(), 29);
    popups->OpenDialogPopup(7, 8, Lines({"Hello"}), Ends("dialogue"), true);
    popups->OpenBasePopup("text", Says("ok"));
    popups->OpenBaseSelectPopup("", "question", "", "", Says("yes"), Says("no"), Says("exit"), EUraniumBuyType::None,
                                0);
    // Four popups are open now. The message goes first although the question was opened after it,
    // then question, dialogue and reward follow.
    EXPECT_EQ(popups->IsShowPop(), 2);
    popups->OnBackPopUp();
    EXPECT_EQ(Heard(), "ok ");
    popups->OnBackPopUp();
    // For a question the back key means the exit callback, neither yes nor no.
    EXPECT_EQ(Heard(), "exit ");
    Pass(1);
    popups->OnBackPopUp();
    Pass(1);
    EXPECT_EQ(Heard(), "dialogue7/8 ");
    EXPECT_EQ(popups->IsShowPop(), 29);
    popups->OnBackPopUp();
    Pass(1);
    EXPECT_EQ(Heard(), "taken ");
    EXPECT_EQ(popups->IsShowPop(), 0);
}

TEST_F(PopupsTest, QuestionsWaitForEachOtherAlsoWhileTheGameStandsStill) {
    // With the game's time stopped the first question must still open, and at once, without a
    // frame passing.
    Clock::SetScale(0);
    popups->OpenBaseSelectPopup("first", Says("yes1"), Says("no1"));
    EXPECT_EQ(Question(), "first");
    Clock::SetScale(1);
    popups->OpenBaseSelectPopup("second", Says("yes2"), Says("no2"));
    popups->OpenBaseSelectPopup("third", Says("yes3"), Says("no3"));
    Pass(1);
    EXPECT_EQ(Question(), "first");
    // The Return key gives the answer yes to the question in front.
    Input::FeedKey("Return");
    Frames(2);
    EXPECT_EQ(Question(), "second");
    // Closes the second question without an answer, so neither of its callbacks is heard, yet the
    // third still gets its turn.
    popups->CloseBaseSelectPopup();
    Frames(2);
    EXPECT_EQ(Question(), "third");
    popups->basePopupSelect->ClickNo();
    Frames(2);
    EXPECT_EQ(Question(), "");
    EXPECT_EQ(Heard(), "yes1 no3 ");
}

TEST_F(PopupsTest, EachQuestionHasItsOwnColourAlsoAfterWaiting) {
    // All three are asked at once, so two must keep their colour while they wait. The third names
    // none and has to get the usual one, not that of the question before.
    popups->OpenBaseSelectPopup("scrap", {}, {}, EButtonTone::Destroys);
    popups->OpenBaseSelectPopup("pay", {}, {}, EUraniumBuyType::PartsRepair, 5);
    popups->OpenBaseSelectPopup("go", {}, {});
    for (const char* picture : {"key-red", "key-amber", "key-teal"}) {
        Frames(2);
        EXPECT_EQ(popups->basePopupSelect->btnOk->image->sprite->name, picture);
        popups->basePopupSelect->ClickNo();
    }
}

TEST_F(PopupsTest, ALinkThatDoesNotOpenIsToldInWords) {
    // The address ends in something that looks like a bold tag. The message is searched for the
    // part in front of it.
    OpenLink("ftp://a.example/<b>");
    Frames(2);
    Tour::Step("see a.example/");
}

TEST_F(PopupsTest, ALinkInAMessageOpens) {
    struct Phone : Device {
        std::string& opened;
        explicit Phone(std::string& opened) : opened(opened) {}
        // The comma expression stores the address and then reports success, so the caller takes
        // the link as opened.
        bool OpenAddress(const std::string& address) override { return opened = address, true; }
    };
    std::string opened;
    Device::Replace(std::make_unique<Phone>(opened));
    popups->OpenBasePopup("<link=https://a.example>Here</link>");
    Pass(0.5);
    Tour::Step("tap BasePop//questionText");
    // The replacement holds a reference to the local string, so it has to go before that string
    // does.
    Device::Replace(nullptr);
    EXPECT_EQ(opened, "https://a.example");
}

TEST_F(PopupsTest, AnAnswerMayOpenTheNextMessage) {
    // The first answer opens the same popup again from inside ClickOk. The popup must therefore be
    // closed before the callback runs, or the closing would take the new message with it.
    popups->OpenBasePopup("one", [this] { popups->OpenBasePopup("two", [] { throw std::runtime_error("broken"); }); });
    popups->basePopup->ClickOk();
    ASSERT_TRUE(PopupManager::IsOpenPop(popups->basePopup));
    EXPECT_EQ(popups->basePopup->questionText->text, "two");
    // The exception reaches the caller, but the message must be gone all the same.
    EXPECT_THROW(popups->basePopup->ClickOk(), std::runtime_error);
    EXPECT_FALSE(PopupManager::IsOpenPop(popups->basePopup));
}

TEST_F(PopupsTest, WhoeverOpensAPopupThatIsMissingHearsOfIt) {
    popups->OpenBMPopup({}, Says("closed"));
    popups->OpenDialogPopup(1, 2, {}, Ends("dialogue"), true);  // without a word to say
    popups->OpenPhonePopup(3, 4, {}, Ends("call"));
    // Takes away the place where popups are hung, so the calls that follow cannot show anything.
    Object::FindTagged("PopupParent")->DestroyNow();
    popups->OpenAdShowPopup("", "", "", "", 0, 0, 0, 0, 0, 0, Says("seen"), Says("declined"));
    popups->OpenBasePopup("text", Says("ok"));
    popups->OpenEffectLoadingPopup(true, true, 0, Says("covered"));
    // Callers that wait for a popup must be told even so, or their flow would stop. The advert
    // reports declined, since nothing was seen; the message and the cover report as if they were
    // done.
    EXPECT_EQ(Heard(), "closed dialogue1/2 call3/4 declined ok covered ");
    popups->OpenBaseSelectPopup("text", Says("yes"), Says("no"));
    // A question that cannot be shown answers neither yes nor no, because nobody has chosen.
    EXPECT_EQ(Heard(), "");
}

TEST_F(PopupsTest, NoticesComeOneAfterTheOtherAndWaitForDialogues) {
    popups->OpenDialogPopup(Lines({"Hello"}), {}, false);
    popups->OpenNoticePopup("first", true, Says("first"));
    popups->OpenNoticePopup("second", false, Says("second"));
    // Has the same text as a notice that is already waiting, so it is dropped: "again" is missing
    // from what is heard at the end.
    popups->OpenNoticePopup("first", true, Says("again"));
    Pass(1);
    EXPECT_EQ(Banner(), "");
    // Hiding the dialogue is enough to let the notices begin; it need not have been ended.
    popups->dialogPopup->object->SetActive(false);
    Pass(0.2);
    EXPECT_EQ(Banner(), "first");
    popups->OpenBasePopup("text");
    // A forced notice waits neither for the one being shown nor for the message, and it has to lie
    // in front of both. The interrupted notice comes back afterwards and still reports its end.
    popups->OpenNoticePopup("forced", false, Says("forced"), true);
    EXPECT_EQ(popups->noticePopup->uiTxt->text, "forced");
    EXPECT_GT(popups->noticePopup->object->SiblingIndex(), popups->basePopup->object->SiblingIndex());
    Pass(3);
    EXPECT_EQ(Banner(), "first");
    Pass(6);
    EXPECT_EQ(Heard(), "forced first second ");
    EXPECT_FALSE(popups->GetShowingNotice());
}

TEST_F(PopupsTest, CallsAreTakenInTheirOrderAndEachOnce) {
    popups->OpenBasePopup("text");
    popups->OpenPhonePopup(1, 10, Lines({"a"}), Ends("call"));
    popups->OpenPhonePopup(2, 20, Lines({"b"}), Ends("call"));
    // Repeats the number of the first waiting call, so it is not queued, though its pack and its
    // callback differ.
    popups->OpenPhonePopup(1, 11, Lines({"c"}), Ends("again"));
    Pass(1);
    // The message on the screen holds all calls back, so no phone popup has been made yet.
    EXPECT_FALSE(popups->phonePopup);
    popups->basePopup->ClickOk();
    // Nothing is open, and the first call that waits has not begun: this one is quicker.
    popups->OpenPhonePopup(3, 30, Lines({"d"}), Ends("call"));
    // Leaves the call twice. The second click falls into the closing and must not report the end
    // again.
    const auto talk = [this] {
        Pass(1);
        popups->phonePopup->ClickExit();
        popups->phonePopup->ClickExit();
        Pass(1);
    };
    // The call opened into the gap goes first; the waiting ones then keep their own order.
    for (const char* ended : {"call3/30 ", "call1/10 ", "call2/20 "}) {
        talk();
        EXPECT_EQ(Heard(), ended);
    }
    Pass(2);
    EXPECT_FALSE(PopupManager::IsOpenPop(popups->phonePopup));
    EXPECT_TRUE(popups->listPhonePopup.empty());
}

TEST_F(PopupsTest, ALineIsReadForItsWholeTimeWhateverCameBefore) {
    popups->OpenPhonePopup(1, 1, Lines({"one", "two", "three"}), {});
    Pass(0.6);
    popups->phonePopup->TakingCall();
    Pass(2);
    // Goes on to the second line when the first has already stood for two seconds. If that time
    // were counted on, "two" would vanish early. It has to be there after 2.2 seconds and gone by
    // 2.8.
    popups->phonePopup->ClickExit();
    const Ref<Label> text = popups->phonePopup->typingText->textContent;
    Pass(2.2);
    EXPECT_EQ(text->text, "two");
    Pass(0.6);
    EXPECT_EQ(text->text, "three");
}

TEST_F(PopupsTest, TapsCompleteALineAndThenGoOn) {
    PublicFunc::instance();
    // The name holds a markup tag, which must come out as plain letters and not format the line.
    WWWServer::instance()->SetUserName("<b>Roe");
    // The doubled backslash puts a backslash and an n into the text, as two characters. The
    // dialogue has to turn them into a line break.
    popups->OpenDialogPopup(Lines({"[user]!\\nHello", "Bye"}), Ends("end"), true);
    const Ref<Label> text = popups->dialogPopup->typingText->textContent;
    Pass(0.2);
    popups->OnBackPopUp();  // too soon after the line came
    EXPECT_EQ(text->text, Label::Escape("<b>Roe") + "!\nHello");
    Pass(0.4);
    popups->OnBackPopUp();
    Pass(0.4);
    EXPECT_EQ(text->text, "Bye");
    popups->OnBackPopUp();
    // This way of opening a dialogue takes no numbers, so the callback gets zeros.
    EXPECT_EQ(Heard(), "end0/0 ");
    EXPECT_FALSE(PopupManager::IsOpenPop(popups->dialogPopup));
}

TEST_F(PopupsTest, NoticesInADialogueGoToTheBannerAndHoldNothingUp) {
    const auto lines = Lines({"News", "Hello"});
    // Marks the first line as a notice, which goes to the banner instead of the dialogue box.
    lines[0]->npc = 100;
    const List<Shared<LUTDialog>> notice{lines[0]};
    popups->OpenDialogPopup(notice, Ends("skipped"), true);
    // With nothing but notices to say the dialogue ends at once. Its callback must still run, or
    // the caller would wait for a line that is never shown.
    EXPECT_EQ(Heard(), "skipped0/0 ");
    popups->OpenDialogPopup(1, 2, notice, Ends("end"), false);
    Pass(0.5);
    EXPECT_EQ(Heard(), "end1/2 ");
    // The notice comes first in this list, yet the box must begin with the spoken line and be
    // fully visible.
    popups->OpenDialogPopup(1, 2, lines, {}, false);
    Pass(0.2);
    EXPECT_EQ(popups->dialogPopup->typingText->textContent->text, "Hello");
    EXPECT_EQ(popups->dialogPopup->object->Find("Box")->Get<CanvasGroup>()->alpha, 1);
    popups->dialogPopup->object->SetActive(false);
    Pass(0.2);
    // The banner waits for the dialogue, so the notice appears after the box was hidden.
    EXPECT_EQ(Banner(), "News");
}

TEST_F(PopupsTest, AHeadingMayBeFollowedByTheNext) {
    popups->OpenTypoPopup(1, 11, "one", [this](int event) {
        heard += Concat(event, " ");
        // The next heading is opened from inside the callback of the first. Ending the first must
        // not remove it, and its own number, 12, has to be heard.
        popups->OpenTypoPopup(2, 12, "two", [this](int next) { heard += Concat(next, " "); });
    });
    Pass(11);
    EXPECT_EQ(Heard(), "11 12 ");
    EXPECT_FALSE(popups->typoPopup);
}

TEST_F(PopupsTest, ALeagueWithoutANameCanBeClosed) {
    popups->OpenTierUpDownPopup(99, Says("closed"));
    Pass(1);
    popups->OnBackPopUp();
    Pass(1);
    EXPECT_EQ(Heard(), "closed ");
}

TEST_F(PopupsTest, TheRewardIsEasierToReadThanTheQuestionAboutAnAdvert) {
    popups->OpenItemRwdPopup({Make<MyItem>(MyItem{.id_lut_item = Goods::kFood, .item_num = 1500})}, {});
    // The reward separates the thousands, while the question about the advert shows the bare
    // number. Both forms are expected.
    EXPECT_EQ(popups->itemRwdEffect->listRwd[0]->txtItemCount->text, "x1,500");
    popups->OpenShowAdSelectPopup(Goods::kFood, 1500, {}, {});
    EXPECT_EQ(popups->showAdPopupSelect->itemCountText->text, "x1500");
}

TEST_F(PopupsTest, TheBellEndsWithItsScreen) {
    const auto rings = [] {
        // Looks for a looping sound on any effect channel, so it does not matter on which one the
        // bell was started.
        for (int i = 0; i < Audio::kEffectCount; ++i)
            if (Audio::Effect(i).Playing() && Audio::Effect(i).Loop()) return true;
        return false;
    };
    popups->OpenPhonePopup(1, 1, Lines({"one"}), {});
    Pass(1);
    EXPECT_TRUE(rings());
    Object::FindTagged("PopupParent")->DestroyNow();
    // No frame passes in between: the sound has to stop with the destruction itself.
    EXPECT_FALSE(rings());
}

TEST_F(PopupsTest, TheSignOfWaitingStaysWhileOneAnswerLeadsToTheNext) {
    PopupManager::ScreenHold wait = popups->HoldScreen();
    Pass(3);
    const Image& sign = *popups->loadingPopup->imgRect;
    ASSERT_EQ(sign.colour.a, 1);
    // Released before it is taken again, so for a moment nobody holds the screen. Assigning
    // directly would take the new hold before giving up the old one and would not test the gap.
    wait.reset();
    wait = popups->HoldScreen();
    // Looks at every single frame, since a short flicker would be missed by one check at the end.
    for (int frame = 0; frame < 40; ++frame) {
        Frames(1);
        EXPECT_EQ(sign.colour.a, 1);
    }
    wait.reset();
    Pass(2);
    EXPECT_FALSE(sign.object->Shown());
    // A new wait after a real pause begins without the sign. It was fully visible after 3 seconds,
    // but after 0.9 it must not have started to appear.
    wait = popups->HoldScreen();
    Pass(0.9);
    EXPECT_EQ(sign.colour.a, 0) << "most answers are there before";
}

TEST_F(PopupsTest, TheCoverKeepsItsPictureOverTheChangeOfScreens) {
    popups->OpenEffectLoadingPopup(true, true, 0.5f, Says("covered"));
    Pass(1);
    // The callback has not run after 1 second, but it has after 1.6: the caller may change screens
    // once the cover is complete.
    EXPECT_EQ(Heard(), "");
    Pass(0.6);
    EXPECT_EQ(Heard(), "covered ");
    // The text is copied because the popup is destroyed below. A new popup must then show the same
    // tip and picture, so the change is not seen.
    const std::string tip = popups->effectLoadingPopup->txtTip->text;
    const Sprite* picture = popups->effectLoadingPopup->imgLoading->sprite;
    popups->effectLoadingPopup->object->DestroyNow();
    popups->OpenEffectLoadingPopup(false, false, 0);
    EXPECT_EQ(popups->effectLoadingPopup->txtTip->text, tip);
    EXPECT_EQ(popups->effectLoadingPopup->imgLoading->sprite, picture);
    Pass(2);
    // Opened this way the cover stays, even after 2 seconds. The call below, with its second flag
    // set, is the one that lets it go.
    EXPECT_TRUE(popups->IsShowEffectLoading());
    popups->OpenEffectLoadingPopup(false, true, 0);
    Pass(1.2);
    EXPECT_FALSE(popups->IsShowEffectLoading());
}

TEST_F(PopupsTest, TheAdvertHasItsCaptionsEachTimeWhetherSheLeavesItOrWatchesItToTheEnd) {
    // Watched twice in a row, so captions already used up by one showing would be missed in the
    // next.
    for (const bool watches : {false, true, true}) {
        SCOPED_TRACE(watches);
        popups->OpenVideoPlayerPopup(Says("end"));
        const VideoPlayerPopup& film = *popups->videoPlayerPopup;
        List<std::string> read;
        // Ends early once no popup is open, so 60 seconds are an upper bound for the film. Leaving
        // after 2.5 seconds is soon enough to have read just the first caption.
        for (double time = 0; time < (watches ? 60 : 2.5) && popups->IsShowPop() != 0; time += 0.1) {
            Pass(0.1);
            // Samples every tenth of a second and notes a caption when it differs from the last
            // one, so a caption that stays for many samples is listed once.
            if (film.rectTxtbox->Shown() && (read.empty() || read.back() != film.txtSmi->text))
                read.push_back(film.txtSmi->text);
        }
        EXPECT_EQ(read, watches ? film.listSmiStr : List<std::string>{film.listSmiStr.at(0)});
        if (!watches) popups->OnBackPopUp();
        EXPECT_EQ(Heard(), "end ");
        EXPECT_EQ(popups->IsShowPop(), 0);
    }
}

// What the buttons of the popup in front say.
std::multiset<std::string> Answers() {
    // Keeps equal captions apart, which lets the caller find two buttons that read the same.
    // Buttons without a label or with an empty one are left out.
    std::multiset<std::string> words;
    for (const Object* root : WorldRoots())
        for (const Ref<Button>& button : root->GetAllInChildren<Button>())
            if (const Ref<Label> label = button->object->GetInChildren<Label>(); label && !label->text.empty())
                words.insert(label->text);
    return words;
}

TEST_F(PopupsTest, EachAnswerReadsOtherwiseAndNothingStaysOfThePopupBefore) {
    // Builds a part with the given loading time left. The two uses below cover a skill that still
    // has 7200 to load and one that has nothing left.
    const auto skill = [](int kind, int level, int64_t left) {
        const auto part = Make<Parts>();
        part->kind_parts = kind;
        part->level = level;
        part->dt_skill_charge_end = left;
        part->GetTimeSet();
        return part;
    };
    using Open = std::function<void(PopupManager&)>;
    // Each kind has a rich form with many fields filled and a plain one with empty titles, zeros
    // or default captions, where remains of the rich form would show.
    const struct {
        const char* name;
        Open rich, plain;
    } kinds[] = {
        {"message", [](auto& all) { all.OpenBasePopup("Title", "text", {}); },
         [](auto& all) { all.OpenBasePopup("a"); }},
        {"question",
         [](auto& all) {
             all.OpenBaseSelectPopup("Title", "?", "Go", "Stay", {}, {}, {}, EUraniumBuyType::PartsRepair, 5);
         },
         [](auto& all) { all.OpenBaseSelectPopup("another?", {}, {}); }},
        {"prices",
         [](auto& all) {
             all.OpenBaseSelectResPopup("Title", "?", "Go", "Stay", 5, 7, EResType::uranium, EResType::iron, {}, {},
                                        {});
         },
         [](auto& all) {
             all.OpenBaseSelectResPopup("", "?", "", "", 9, 0, EResType::food, EResType::none, {}, {}, {});
         }},
        {"purchase", [](auto& all) { all.OpenResBuyPopup("Title", "?", 10, 20, 5, {}); },
         [](auto& all) { all.OpenResBuyPopup("", "?", 0, 30, 6, {}); }},
        {"sale", [](auto& all) { all.OpenPartsSellPopup("Title", "?", 10, 20, 30, 40, {}); },
         [](auto& all) { all.OpenPartsSellPopup("", "?", 0, 50, 0, 0, {}); }},
        {"advert", [](auto& all) { all.OpenAdShowPopup("Title", "?", "Go", "Stay", 10, 20, 30, 40, 0, 0, {}, {}); },
         [](auto& all) { all.OpenAdShowPopup("", "?", "Yes", "No", 0, 50, 0, 0, 0, 0, {}, {}); }},
        {"skill", [&](auto& all) { all.OpenSkillReloadPopup(skill(SKILL_nuclear, 2, 7200), {}); },
         [&](auto& all) { all.OpenSkillReloadPopup(skill(SKILL_spot_attack, 1, 0), {}); }},
    };
    for (const auto& [name, rich, plain] : kinds) {
        SCOPED_TRACE(name);
        std::vector<std::vector<std::string>> read;
        // The plain form comes before and after the rich one: the first reading tells how it looks
        // on its own, the third whether the rich one left anything behind.
        for (const Open& open : {plain, rich, plain}) {
            open(*popups);
            Pass(1);
            read.push_back(Tour::Look().texts);
            const auto answers = Answers();
            // A set drops repeated captions, so the sizes differ as soon as two buttons say the
            // same.
            EXPECT_EQ(std::set(answers.begin(), answers.end()).size(), answers.size())
                << testing::PrintToString(answers);
            popups->OnBackPopUp();
            Pass(1);
            // Stops the test if the popup is still open, because its texts would mix with the next
            // reading.
            ASSERT_EQ(popups->IsShowPop(), 0);
        }
        // If both forms read alike, the comparison that follows would prove nothing.
        EXPECT_NE(read[0], read[1]);
        EXPECT_EQ(read[0], read[2]);
    }
}

}  // namespace
