// What the player sets and what becomes of her account.
#include "core/player/PublicFunc.h"
#include "engine/media/Audio.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "popups/PopupManager.h"
#include "server/Captain.h"
#include "shared/replies/PlayerReplies.h"
#include "tests/support/Player.h"

namespace {

using SettingsTest = PlayerTest;

TEST_F(SettingsTest, AllScreensSpeakTheNewLanguageAtOnce) {
    JoinAsGuest();
    // The headings prove that the texts have changed. The food label belongs to the home screen
    // and not to the options, so the dot in its number shows that figures outside the open page
    // are written anew as well.
    Do({"tap btnOption", "see Settings", "tap btnLang", "tap btnLanguageRow 5", "see Einstellungen", "tap btnTap 2",
        "see Angemeldet als", "tap btnBack", "see Logbuch"});
    EXPECT_NE(GameManager::instance()->uiResouce->m_txt_food->text.find('.'), std::string::npos) << "as 1.500";
}

TEST_F(SettingsTest, SoundsComeBackWithAClick) {
    JoinAsGuest();
    // Counts the channels that play at this moment, so a sound that has ended no longer matters.
    const auto playing = [] {
        int count = 0;
        for (int i = 0; i < Audio::kEffectCount; ++i) count += Audio::Effect(i).Playing();
        return count;
    };
    // The three seconds let earlier sounds run out. The two taps that follow must then stay
    // silent, and the tap that switches the sounds on again must itself be heard, as exactly one
    // sound.
    Do({"tap btnOption", "tap btnSound", "sleep 3"});
    EXPECT_EQ(playing(), 0);
    Do({"tap btnLang", "tap btnListBack"});
    EXPECT_EQ(playing(), 0);
    Do({"tap btnSound"});
    EXPECT_EQ(playing(), 1);
}

TEST_F(SettingsTest, TheLastTapOnTheSwitchOfRemindersHoldsThoughTheAnswerToTheFirstGetsLost) {
    JoinAsGuest();
    Do({"tap btnOption", "sleep 1"});
    // The first request gets 0.2 seconds to meet the 502, and its reply is held for a second. The
    // second tap therefore goes out before the failure of the first is known, and that late
    // failure must not undo it.
    server.AnswerStatus("do_update_push.php", 502);
    Http::DelayReplies(1);
    Do({"tap btnAlarm", "sleep 0.2"});
    server.Behave();
    Do({"tap btnAlarm", "sleep 3", "tap okBtn", "sleep 3"});
    // Two taps lead back to where the switch began, which is on. The game and the server are both
    // asked, since they could disagree after a lost answer.
    EXPECT_TRUE(PublicFunc::instance()->GetUsePush());
    server.Arrange([](const Captain& captain) { EXPECT_TRUE(captain.push); });
}

TEST_F(SettingsTest, ARefusedFlagCostsNothing) {
    JoinAsGuest();
    // Finds the button anew at each call, because the dialog is opened several times in this test.
    const auto canAgree = [] { return Object::FindAnywhere("btnFlagOk")->Get<Button>()->interactable; };
    WWWServer::instance()->nx_basic->national_flag = "a land that is no more";
    Do({"tap btnOption", "tap btnSelectFlag"});
    EXPECT_FALSE(canAgree());  // none is chosen
    // Changes the captain on the server behind the game's back; ComeBack then makes the game read
    // the new flag and stock.
    server.Arrange([](Captain& captain) {
        captain.flag = "FR";
        captain.stocks.uranium = 1000;
    });
    ComeBack();
    // Bound once and read to the end, so the checks below rely on the game updating this very
    // object and not putting another in its place.
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    server.Refuse("do_change_info.php", 5);
    // With replies held for five seconds and half a second between the two changes, the second is
    // sent before the first is refused. Both refusals must lead back to FR and 1000 uranium, not
    // to the flag or the stock that the first change would have left.
    Http::DelayReplies(5);
    Do({"tap btnOption"});
    for (const char* flag : {"tap flagCell 2", "tap flagCell 3"})
        Do({"tap btnSelectFlag", flag, "tap btnFlagOk", "tap btnOk", "sleep 0.5"});
    Http::DelayReplies(0);
    Do({"sleep 6", "see STRKEY#ERR#FLAG#CHANGE#FAILED", "tap okBtn"});
    EXPECT_EQ(player.national_flag, "FR");
    EXPECT_EQ(player.uranium_num, 1000);
    server.Behave();
    Do({"tap btnSelectFlag"});
    EXPECT_FALSE(canAgree());  // the own flag is chosen
    // This time the change goes through and costs 300: 1000 becomes 700, in the game and on the
    // server alike.
    Do({"tap flagCell 2", "tap btnFlagOk", "tap btnOk", "sleep 1"});
    EXPECT_NE(player.national_flag, "FR");
    EXPECT_EQ(GameManager::instance()->uiMain->imgFlag->sprite->name, player.national_flag);
    EXPECT_EQ(player.uranium_num, 700);
    server.Arrange([&](Captain& captain) { EXPECT_EQ(captain.stocks.uranium, 700); });
}

TEST_F(SettingsTest, AnAccountThatOwnsAShipIsTakenOverOnlyWithATypedWord) {
    JoinAsGuest();
    const int guest = Account();
    WWWServer::instance()->LogOut();
    // Signing in with Google here gives that sign-in a ship of its own, which is what makes the
    // later link a takeover.
    Do({"wait LoginScene 20", "tap btnShowLogin", "tap btnGoogle", "wait GameScene 20"});
    EXPECT_NE(Account(), guest);
    WWWServer::instance()->LogOut();
    Do({"wait LoginScene 20", "tap btnShowLogin", "tap btnGuest", "wait GameScene 20"});
    EXPECT_EQ(Account(), guest);

    // The capital letter makes the word wrong, so the account must still be a guest's afterwards.
    Do({"tap btnOption", "tap btnTap 2", "tap btnGoogle", "tap btnNow", "tap inputText", "type Confirm", "tap btnOk"});
    EXPECT_EQ(PublicFunc::instance()->GetPreLoginType(), static_cast<int>(ELoginType::guest));
    Do({"tap inputText"});
    // One for each of the seven letters of the wrong word.
    for (int i = 0; i < 7; ++i) Do({"key Backspace"});
    Do({"type confirm", "tap btnOk", "sleep 1"});
    EXPECT_EQ(PublicFunc::instance()->GetPreLoginType(), static_cast<int>(ELoginType::google));
    // The link has to outlast a new start: the Google sign-in now leads to the guest's ship and no
    // longer to the one made above.
    ComeBack();
    EXPECT_EQ(Account(), guest);
}

TEST_F(SettingsTest, AnAccountTakenOverFromAnotherPhoneShowsItsName) {
    JoinAsGuest();
    WWWServer::instance()->LogOut();
    Do({"wait LoginScene 20", "tap btnShowLogin", "tap btnFacebook", "wait GameScene 20", "sleep 1"});
    WWWServer::instance()->LogOut();
    Preferences::SetText("FACEBOOKEMAIL", "");  // This phone has never seen the account.
    Do({"wait LoginScene 20", "tap btnShowLogin", "tap btnGuest", "wait GameScene 20", "tap btnOption", "tap btnTap 2",
        "tap btnFacebook", "tap btnNow", "tap inputText", "type confirm", "tap btnOk", "sleep 1"});
    // The stored address was overwritten above, so the one on the page must have come by another
    // way.
    EXPECT_NE(Object::FindAnywhere("txtMail")->Get<Label>()->text.find("player@localhost"), std::string::npos);
}

TEST_F(SettingsTest, ALinkThatFailedCanBeTriedAgain) {
    for (const auto& [button, type] :
         {std::pair("tap btnGoogle", ELoginType::google), std::pair("tap btnFacebook", ELoginType::facebook)}) {
        // The second round needs a guest without links, not the account that the first round has
        // just linked.
        ForgetAll();
        JoinAsGuest();
        server.Refuse("do_add_social_id.php", 98);
        Do({"tap btnOption", "tap btnTap 2", button, "tap okBtn"});
        EXPECT_EQ(PublicFunc::instance()->GetPreLoginType(), static_cast<int>(ELoginType::guest));
        server.Behave();
        // Taps the button without opening the page again, so the page and its button must have
        // survived the refusal.
        Do({button, "sleep 3"});
        EXPECT_EQ(PublicFunc::instance()->GetPreLoginType(), static_cast<int>(type));
    }
}

TEST_F(SettingsTest, TheAccountPageKnowsAGuestsNewName) {
    JoinAsGuest();
    Do({"sleep 2"});
    GameManager::instance()->OpenNickName();
    Do({"tap inputNickName", "type Ada", "tap btnOk", "gone inputNickName", "tap btnOption", "tap btnTap 2"});
    EXPECT_NE(Object::FindAnywhere("txtMail")->Get<Label>()->text.find("Ada"), std::string::npos);
}

TEST_F(SettingsTest, ANameIsCheckedHereAndByTheServer) {
    JoinAsGuest();
    std::string name;
    PopupManager::instance()->OpenShipNameInputPopup([&](const std::string& chosen) { name = chosen; });
    // Nothing typed and two wide spaces count as equally empty. The spaces stay in the field,
    // which is why the next step begins with two Backspaces.
    for (const char* blank : {"sleep 0.1", "type \u3000\u3000"})
        Do({"tap inputNickName", blank, "tap btnOk", "see STRKEY#ERR#NICKNAME#EMPTY", "tap okBtn"});
    // The field is built up from here: A alone is too short, A# holds a forbidden sign, and after
    // one Backspace the letters da make it Ada.
    Do({"tap inputNickName", "key Backspace", "key Backspace", "type A", "tap btnOk", "see STRKEY#ERR#LIMITCOUNTNAME",
        "tap okBtn", "tap inputNickName", "type #", "tap btnOk", "see STRKEY#ERR#CONTAINSWORDSCANTENTER", "tap okBtn"});
    server.Refuse("do_nickname_change.php", 3);
    Do({"tap inputNickName", "key Backspace", "type da", "tap btnOk", "see STRKEY#ERR#ALREADY#EXIST#NAME",
        "tap okBtn"});
    // The callback may run only once the server has agreed. The same text is then sent again
    // without typing, and this time the dialog closes and hands over Ada.
    EXPECT_EQ(name, "");
    server.Behave();
    Do({"tap btnOk", "gone inputNickName"});
    EXPECT_EQ(name, "Ada");
}

}  // namespace
