// What the phone remembers of the player, and what it does for her through its services.
#include "tests/engine/World.h"

#include "base/robots/ConstructionShipController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/services/Notifications.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/Languages.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "ship/UITouchPop.h"
#include "weapons/SkyBoxMovement.h"

namespace {

// Holds the helper and the server it reads the player from. Tests may replace the phone's services
// with desk versions that they can steer.
class Helper : public WorldTest {
protected:
    // The player's number becomes part of some keys in the preferences.
    Helper() { server->id_user = 5123; }
    ~Helper() override {
        // The replaced services outlive a single test, so they are taken out again here. Until
        // then the references that tests keep into them stay valid.
        SignIn::Replace(nullptr);
        Adverts::Replace(nullptr);
        Notifications::Replace(nullptr);
    }
    // Thirty frames make a second; the extra one makes up for the fraction that the cast cuts off.
    void Wait(float seconds) { Frames(static_cast<int>(seconds * 30) + 1); }

    Ref<WWWServer> server = WWWServer::instance();
    Ref<PublicFunc> helper = PublicFunc::instance();
};

TEST_F(Helper, SettingsLieUnderTheirOldKeys) {
    EXPECT_TRUE(helper->GetUsePush());
    EXPECT_FALSE(helper->GetAgreeTermsOfService());
    helper->SetUsePush(false);
    helper->SetLanguage(34);  // not one of the nine
    helper->SetLangDisplay(28, false);
    helper->SetLoginType(100);
    helper->SetUserServer("AS");
    helper->ShowPartsNewMark(501);
    // The values are read back after this, so they must have been stored and not merely held by
    // the helper.
    Preferences::Forget();
    EXPECT_EQ(Preferences::GetInt("", 1), 0);
    // The unknown language 34 was replaced by 10 on saving.
    EXPECT_EQ(Preferences::GetInt("KEY_LANGUAGE"), 10);
    // The fallback of 1 proves that the 0 was really stored, as a missing key would give 1.
    EXPECT_EQ(Preferences::GetInt("KEY_LANGDISPLAY_28", 1), 0);
    EXPECT_EQ(Preferences::GetInt("PRE_LOGIN_TYPE"), 100);
    EXPECT_EQ(Preferences::GetText("KEY_USERSERVER"), "AS");
    // The key is the player's number followed directly by the kind, 5123 and 501, so players on
    // one phone have separate marks.
    EXPECT_EQ(Preferences::GetInt("PARTS_NEWMARK_5123501"), 1);
    helper->SetUsePush(true);
}

TEST_F(Helper, TheGameSpeaksTheLanguageOfTheDesk) {
    // In order of precedence. An empty value counts as not set, so the next variable decides.
    const std::array variables = {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"};
    const struct {
        std::array<const char*, 4> values;
        std::string_view language;
    } cases[] = {{{"", "", "", "de_AT.UTF-8"}, "de"},     {{"", "", "pt_BR", "de_AT.UTF-8"}, "pt"},
                 {{"", "zh_TW", "pt_BR", "de"}, "zh-cn"}, {{"nds:fr:en", "th_TH", "", ""}, "fr"},
                 {{"fr", "C", "", "de"}, "en"},           {{"", "", "", "nl_NL"}, "en"}};
    for (const auto& [values, language] : cases) {
        // All four are written for each case, so nothing is left over from the one before.
        for (size_t i = 0; i < variables.size(); ++i) setenv(variables[i], values[i], 1);
        EXPECT_EQ(Language::Of(helper->GetLanguage()).code, language);
    }
    for (const char* name : variables) unsetenv(name);
}

TEST_F(Helper, MarksAreSeenOnce) {
    // Both kinds are open to the player, so only the marks and the skill switch decide the answers
    // below.
    for (const int kind : {501, 602}) server->dicLUTParts[kind] = Make<LUTParts>(LUTParts{.is_open = 1});
    // Takes 501 out of the question, leaving 602 as the only kind that can still be new.
    helper->RemovePartsNewMark(501);
    helper->ShowPartsNewMark(602);
    EXPECT_FALSE(helper->CheckPartsNewMark(0));  // a skill, and skills are not in use yet
    GameManager::instance()->bUseSkillPartsBtn = true;
    EXPECT_TRUE(helper->CheckPartsNewMark(0));
    helper->RemovePartsNewMark(602);
    EXPECT_FALSE(helper->CheckPartsNewMark(0));

    // Without an entry a recipe counts as new; setting the mark records that it has been seen.
    EXPECT_TRUE(helper->CheckEquipCraftNewMark({0, 17}));
    helper->SetEquipCraftNewMark({0, 17});
    EXPECT_FALSE(helper->CheckEquipCraftNewMark({0, 17}));

    double now = 1'700'000'000;
    Clock::ReplaceWall([&] { return now; });
    // Remembers when the offer was seen. A day of 86400 seconds later it counts as new again.
    helper->SetSpecialNewMark();
    EXPECT_FALSE(helper->CheckSpecialNewMark());
    now += 86400;
    EXPECT_TRUE(helper->CheckSpecialNewMark());
    Clock::ReplaceWall({});
}

TEST_F(Helper, SigningInAlwaysAnswers) {
    auto desk = std::make_unique<DeskSignIn>();
    // Moving the pointer does not move the object, so this reference still steers the service
    // after it has been handed over.
    DeskSignIn& player = *desk;
    SignIn::Replace(std::move(desk));
    std::string heard;
    const auto google = [&](bool success) { heard += success ? "yes " : "no "; };
    // A cancelled sign-in has to answer with false; staying silent would leave the caller waiting.
    player.cancels = true;
    helper->LoginGoogle(google);
    EXPECT_EQ(heard, "");  // never within the call
    Wait(3);
    player.cancels = false;
    helper->LoginGoogle(google);
    Wait(3);
    EXPECT_EQ(heard, "no yes ");
    EXPECT_FALSE(helper->GetGoogldID().empty());

    // An empty result means that the account was already known, which is what the second login
    // gets.
    const auto facebook = [&](const std::optional<SignIn::Result>& result) { heard += result ? "account " : "known "; };
    helper->LoginFaceBook(facebook);
    Wait(5);
    helper->LoginFaceBook(facebook);
    Wait(5);
    helper->SetFaceBookID("7", [&] { heard += "mail"; });
    Wait(3);
    EXPECT_EQ(heard, "no yes account known mail");
    EXPECT_NE(helper->GetFaceBookEmail().find('@'), std::string::npos);
    // Neither mail addresses nor the player's identifier may appear in the log.
    for (const std::string& line : logged)
        for (const std::string& secret : {std::string("@"), helper->GetGoogldID()})
            EXPECT_EQ(line.find(secret), std::string::npos) << line;
}

TEST_F(Helper, AdvertsPayOutOnlyWhenTheyWereWatched) {
    auto desk = std::make_unique<DeskAdverts>();
    DeskAdverts& networks = *desk;
    Adverts::Replace(std::move(desk));
    Frames(1);
    helper->OnStart();
    Wait(3);
    std::string heard;
    // Set once and used for both adverts, whereas ShowLutcAd takes its callback with each call.
    helper->adMobADCloseDel = [&](bool paid) { heard += paid ? "paid " : "left "; };
    for (const auto result : {Adverts::Result::Finished, Adverts::Result::Skipped}) {
        networks.result = result;
        // Asked again in each round, because after one advert has been shown another has to be
        // ready.
        ASSERT_TRUE(helper->IsAbleAdMobAd());
        helper->ShowADMobAd();
        Wait(8);
    }
    ASSERT_TRUE(helper->IsAbleShowLutcAd());
    // The desk still answers Skipped from the last round, and this callback receives it as the
    // number 1.
    helper->ShowLutcAd([&](int result) { heard += Concat(result); });
    Wait(8);
    EXPECT_EQ(heard, "paid left 1");
}

TEST_F(Helper, RemindersWaitOnThePhone) {
    auto desk = std::make_unique<DeskNotifications>();
    // Refers into the service itself, so it shows later changes even after the pointer is moved
    // away.
    const auto& waiting = desk->scheduled;
    Notifications::Replace(std::move(desk));
    // With push switched off a reminder is not even scheduled, rather than being held back later.
    helper->SetUsePush(false);
    helper->SetNotificationPartsConstruct(7, 60);
    EXPECT_TRUE(waiting.empty());
    helper->SetUsePush(true);
    helper->SetNotificationPartsConstruct(7, 60);
    helper->SetNotificationPartsRepair(90);
    helper->SetNotificationPartsRepair(0);  // leaves the earlier one
    ASSERT_EQ(waiting.size(), 2u);
    // The repair reminder has the fixed number 100003, so there is one for all repairs. Its time
    // is absolute, and the tolerance allows for the clock running on meanwhile.
    EXPECT_NEAR(static_cast<double>(waiting.at(100003).time - Clock::Unix()), 90, 1);
    helper->SetNotificationPartsUpgrade(6, 30);
    EXPECT_EQ(waiting.size(), 3u);
    // Cancels the reminder of part 7 alone; those for the repair and the upgrade stay.
    helper->CancelNotificationPartsConstruct(7);
    EXPECT_EQ(waiting.size(), 2u);
}

TEST_F(Helper, ABattleClearsTheHomeView) {
    const Ref<GameManager> game = GameManager::instance();
    const Ref<UITouchPop> bubble = Object::Make("bubble")->Add<UITouchPop>();
    // The second entry is empty, as if its bubble were already gone, and clearing must step over
    // it.
    PartsManager::instance()->listTouchPop = {bubble, {}};
    game->constructionShip = Object::Make("ConstructionShip")->Add<ConstructionShipController>();
    game->skyBox = Object::Make("sky")->Add<SkyBoxMovement>();
    const Ref<Object> camera = Object::Make("camera");
    camera->Add<Camera>();
    game->m_cameramoveandzoom = camera->Add<PartsMoveAndSelect>();
    helper->AddScene("BattleScene");
    EXPECT_TRUE(helper->IsBattleIng());
    // The bubble is destroyed, which turns the Ref false, while the construction ship is only
    // switched off and can come back.
    EXPECT_FALSE(bubble);
    EXPECT_FALSE(game->constructionShip->object->Active());

    // The answer is false, yet the wanted scene is remembered in NEXT_SCENE.
    EXPECT_FALSE(helper->MoveScene("GameScene", true));
    EXPECT_EQ(PublicVar::NEXT_SCENE, "GameScene");
}

}  // namespace
