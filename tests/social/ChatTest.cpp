/*
 * Plays the chat against a test server and checks the rows listed, the input field, the mark for
 * new lines and the toast for system messages. The tests act through taps and typed keys or by
 * calling the chat directly, then let frames pass with Settle, since replies come later than the
 * requests. Words from others go straight to the server, so the client learns of them only by
 * asking. The chat handle belongs to the loaded scene and has to be fetched anew after another
 * load.
 */
#include "core/player/PublicFunc.h"
#include "core/widgets/UIButton.h"
#include "engine/app/Tour.h"
#include "engine/basics/Letters.h"
#include "game/home/UIMainSideBtn.h"
#include "missions/logbook/UILogBook.h"
#include "popups/SystemPopup.h"
#include "resources/ResManager.h"
#include "server/rules/Guilds.h"
#include "shared/replies/SocialReplies.h"
#include "social/chat/ChatController.h"
#include "social/chat/ChatScrollView.h"
#include "social/chat/ScrollViewChat.h"
#include "tests/support/Home.h"

namespace {

class ChatTest : public HomeTest {
protected:
    // Long enough for the chat to ask the server by itself. At 30 frames a second, the rate behind
    // kTwoSeconds = 60 further down, it is a little over ten seconds.
    static constexpr int kPollFrames = 310;

    void Open() {
        Tour::Step("tap chatController/btnArrow");
        Settle();
    }
    void Write(const std::string& words) {
        chat->inputField->Set(words);
        chat->btnSend->Click();
    }
    // Another captain on the same server.
    void SomebodySays(const std::string& words, int sector = 0, int language = 10, const std::string& name = "Mo") {
        const std::string login =
            server.Answer("do_login.php", R"({"login_type":100,"input_id":"","uuid":"another phone"})");
        // The skey makes the next two requests the other captain's. The name is set before the
        // line goes out, so that the line can carry it.
        const std::string skey = JsonValue::Parse(login)["skey"].AsText();
        server.Answer("do_nickname_change.php", JsonObject({{"skey", skey}, {"nickname", name}}).ToJson());
        const JsonObject line = {
            {"skey", skey}, {"id_sector", sector}, {"id_chat", 0}, {"msg", words}, {"language_code", language}};
        server.Answer("do_chat.php", line.ToJson());
    }
    List<Ref<ScrollViewChat>> Lines() const {
        return chat->chatScrollView->rectContents->object->GetAllInChildren<ScrollViewChat>();
    }
    // Compares the row's stored message, not its label, and counts rows, so 1 means both that the
    // line came and that it came once.
    int Listed(const std::string& words) const {
        return static_cast<int>(
            std::ranges::count_if(Lines(), [&](const auto& line) { return line->nxChat->msg == words; }));
    }

    Ref<ChatController> chat = game->uiMainSideBtn->chatController;
};

TEST_F(ChatTest, HerLineArrivesOnceMaskedAndInTheChannelWhereSheWroteIt) {
    Open();
    Write("well shit");
    chat->chatScrollView->ReqChat();  // a poll and a change of tab while the line is on its way
    chat->OnRadioButton(ChatController::eSectorChat, false);
    Settle();
    EXPECT_EQ(chat->inputField->text, "");
    // The line was sent from the tab that was open at the time, so it must not turn up under the
    // sector tab chosen before the reply.
    EXPECT_EQ(Listed("well ****"), 0);
    EXPECT_NE(Lines().back()->txtName->text.find(ResManager::instance()->GetSectorName(www->nx_basic->id_sector)),
              std::string::npos);
    chat->OnRadioButton(ChatController::eAllChat, false);
    Settle();
    EXPECT_EQ(Listed("well ****"), 1);
}

TEST_F(ChatTest, SheReadsTheNameThatSheWasGivenInHerLanguage) {
    constexpr int kJapanese = 22;
    PublicFunc::instance()->SetLanguage(kJapanese);
    Open();
    Write("Hello?");
    Settle();
    EXPECT_NE(Lines().back()->txtName->text.find(www->GetUserName()), std::string::npos);
}

TEST_F(ChatTest, ReturnSendsLineAfterLineAndEscapeSendsNothing) {
    Open();
    // Return sends and leaves the field focused, so the next words need no tap. Going back ends
    // the typing with the third word unsent.
    Do({"tap inputField", "type one", "key Return", "type two", "key Return", "type three", "back"});
    Settle(kPollFrames);
    EXPECT_EQ(Listed("one") + Listed("two"), 2);
    EXPECT_EQ(chat->inputField->text, "three");
}

TEST_F(ChatTest, ALineOfBlanksIsNotSent) {
    Open();
    Write("   ");
    EXPECT_EQ(server.Calls("do_chat.php"), 0);
}

TEST_F(ChatTest, ALineThatIsRefusedComesBackIntoTheInput) {
    Open();
    server.Refuse("do_chat.php", 0);
    Write("Anybody there?");
    Settle();
    // Sending empties the field, as the first test shows, so a refused line has to be put back.
    EXPECT_EQ(chat->inputField->text, "Anybody there?");
}

TEST_F(ChatTest, OnlyWhatIsSaidAfterHerFirstVisitRaisesTheMark) {
    Settle(kPollFrames);
    EXPECT_FALSE(chat->newMark->Active());
    SomebodySays("News!");
    Settle(kPollFrames);
    EXPECT_TRUE(chat->newMark->Active());
    // The key must be spelt as the chat stores it, or both reads would give the same number and
    // the last check would fail.
    const std::string marker = "GetLASTIDXSHOWALLCAHT()_" + PublicFunc::instance()->GetUserServer();
    const int before = Preferences::GetInt(marker);
    Open();
    EXPECT_FALSE(chat->newMark->Active());
    EXPECT_GT(Preferences::GetInt(marker), before);
}

TEST_F(ChatTest, ALanguageThatIsSwitchedOffIsNotListed) {
    SomebodySays("Moin", 0, 15);
    SomebodySays("Morning", 0, 10);
    Open();
    for (const char* step : {"tap btnChatOption", "sleep 0.5", "tap arrChatLanguse/btnOff 4"}) Tour::Step(step);
    EXPECT_EQ(Listed("Moin"), 0);
    EXPECT_EQ(Listed("Morning"), 1);
    Back();
    EXPECT_FALSE(chat->IsChatOptionOpen());
    EXPECT_TRUE(chat->IsChatOpen());

    // Opening the chat takes the mark down, so it is closed before lines are fed in by hand.
    // Language 15 goes first: once language 10 has raised the mark, a check for false would prove
    // nothing.
    Back();
    const auto raisesMark = [this](int id_chat, int language) {
        const auto line = Make<NxChat>(id_chat, 0, 0, "Mo", "Tach", 0, 1);
        line->language_code = language;
        chat->chatScrollView->RefreshChat(ChatController::eAllChat, {id_chat, {line}});
        return chat->newMark->Active();
    };
    EXPECT_FALSE(raisesMark(1'000, 15)) << "She would find nothing new.";
    EXPECT_TRUE(raisesMark(1'001, 10));
}

TEST_F(ChatTest, HostileWordsStayInsideTheirCellAndDoNothing) {
    const std::string hostile[] = {"<size=300>big</size><color=red>", std::string(190, 'W'),
                                   "🚀🚀🚀 👩‍👩‍👧", "a" + std::string(150, '\n') + "b",
                                   "STRKEY#GUILD"};
    for (const std::string& words : hostile) SomebodySays(words, 0, 10, words);
    Open();
    for (const std::string& words : hostile) {
        const auto lines = Lines();
        const auto line = std::ranges::find_if(lines, [&](const auto& one) { return one->nxChat->msg == words; });
        ASSERT_NE(line, lines.end()) << words;
        const Label& shown = *(*line)->txtContents;
        const Rect& room = *shown.object->rect;
        // The letters must be shown as typed: a tag taken as formatting or a key replaced by its
        // translation would change the count.
        EXPECT_EQ(shown.LetterCount(), std::ssize(ToLetters(words))) << words;
        EXPECT_LE(shown.HeightAt(room.Width()), room.Height() + 1) << words;
        EXPECT_LE(shown.CaretBefore(shown.LetterCount()).low.x, room.Own().High().x + 1) << words;
        EXPECT_LT((*line)->object->rect->Height(), 400) << words;
    }
}

TEST_F(ChatTest, TheGuildsChannelIsForItsMembers) {
    EXPECT_FALSE(chat->btnsRadioTap[ChatController::eGuildChat]->object->Active());
    const std::string asked = JsonObject({{"skey", www->skey}, {"id_sector", 100}, {"id_guild", 7001}}).ToJson();
    EXPECT_EQ(JsonValue::Parse(server.Answer("sc_chat.php", asked))["arr_chat"].Count(), 0);
    server.Arrange([](Captain& captain) { JoinGuild(captain, OtherGuilds().front()); });
    // Loading the scene lets the client learn of the guild but replaces the home screen, so the
    // chat handle is fetched again below.
    Screens::Load("GameScene");
    Settle(120);
    chat = GameManager::instance()->uiMainSideBtn->chatController;
    chat->ForcedOpenClose(true);
    Settle();
    ASSERT_TRUE(chat->btnsRadioTap[ChatController::eGuildChat]->object->Shown());
    chat->btnsRadioTap[ChatController::eGuildChat]->GetBtn()->Click();
    // News from home that arrives while the guild tab is open must not move her to another tab,
    // since the current tab decides where her words go.
    www->ReqSubHome({});
    Settle();
    EXPECT_EQ(chat->curTab, ChatController::eGuildChat) << "what she writes would go to everybody";
    Write("Raid at eight");
    Settle();
    EXPECT_EQ(Listed("Raid at eight"), 1);
    EXPECT_GT(Lines().size(), 1u);
}

TEST_F(ChatTest, TheSectorsChannelIsThatOfTheSectorWhereSheIs) {
    SomebodySays("Welcome to the second", 2);
    SomebodySays("Goodbye from the first", www->nx_basic->id_sector);
    Open();
    chat->OnRadioButton(ChatController::eSectorChat, false);
    Settle();
    ASSERT_EQ(Listed("Goodbye from the first"), 1);
    chat->OnRadioButton(ChatController::eAllChat, false);
    Back();

    game->OpenSector(-1, false, false, -1);
    Settle();
    DoAndSettle({"tap btnUniverse", "tap sector//btnSector 2", "tap btnEntrance"}, 60);
    ASSERT_EQ(www->nx_basic->id_sector, 2);
    Back();
    Open();
    chat->OnRadioButton(ChatController::eSectorChat, false);
    Settle();
    // The sector tab was already filled in the first sector, so those rows have to be dropped once
    // she has moved.
    EXPECT_EQ(Listed("Goodbye from the first"), 0);
    EXPECT_EQ(Listed("Welcome to the second"), 1);
}

TEST_F(ChatTest, SystemMessagesGoOnAfterALostReply) {
    Settle(kPollFrames);
    server.AnswerNothing("sc_system_msg.php");
    Settle(kPollFrames);
    server.Behave("sc_system_msg.php");
    Pass(300);
    // Looks every 10 frames, 31 times at most, because a toast fades and might be gone after one
    // long wait.
    for (int i = 0; i < kPollFrames / 10 && !Object::FindAnyOf<SystemPopup>(); ++i) Settle(10);
    const Ref<SystemPopup> toast = Object::FindAnyOf<SystemPopup>();
    ASSERT_TRUE(toast);
    EXPECT_NE(toast->uiTxt->text.find("has found <color=#FA8800FF>"), std::string::npos) << toast->uiTxt->text;
}

TEST_F(ChatTest, ASystemMessageThatAMenuCoversGoesOnAfterwards) {
    constexpr int kTwoSeconds = 60, kThreeSeconds = 90;
    popups->OpenSystemMsgPopup("Maintenance at noon");
    Settle(kTwoSeconds);
    // The same toast is watched throughout: a menu hides it by alpha without destroying it, and it
    // shows again for a while once the menu is closed.
    const Ref<SystemPopup> toast = Object::FindAnyOf<SystemPopup>();
    game->OpenLogbook(UILogBook::eBlackBox);
    Settle();
    EXPECT_EQ(toast->cg->alpha, 0);
    Back();
    EXPECT_EQ(toast->cg->alpha, 1);
    Settle(kThreeSeconds);
    EXPECT_EQ(toast->cg->alpha, 0);
}

TEST_F(ChatTest, SystemMessagesAreWordedOrSkipped) {
    // The first piece before an at sign is the key, the last piece is the item, and whatever lies
    // between is the name, so mo@home stays whole. With only a name after the key the result is
    // empty, which means skipped. Text without a key passes unchanged.
    const std::pair<const char*, const char*> cases[] = {
        {"STRKEY#SYSMSG01@<b>Mo@STRKEY#IRON", "<lt>b>Mo has found <color=#FA8800FF>Iron</color>!"},
        {"STRKEY#SYSMSG01@mo@home@STRKEY#IRON", "mo@home has found <color=#FA8800FF>Iron</color>!"},
        {"STRKEY#SYSMSG01@Mo", ""},
        {"Maintenance at noon", "Maintenance at noon"},
        {"", ""}};
    for (const auto& [sent, shown] : cases) EXPECT_EQ(ChatController::SystemText(sent), shown);
}

}  // namespace
