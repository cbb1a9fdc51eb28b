// The notice drawer: which cards it shows in which order, and how rewards are taken.
#include "engine/templates/Templates.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "missions/BlackBoxManager.h"
#include "popups/PopupManager.h"
#include "popups/celebrations/ItemRwdEffect.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "popups/drawer/Modalpop.h"
#include "shared/replies/PlayerReplies.h"
#include "tests/support/Peer.h"

namespace {

// Feeds the notice drawer with missions and server notices and reads back the cards it builds.
// Missions live in BlackBoxManager and their texts in the tables of www, so AddMission fills both
// before the drawer is told. After each change the drawer needs some frames to rebuild, move or
// scroll before it is looked at. The reward test also scripts the server's replies through peer.
class DrawerTest : public PeerTest {
protected:
    DrawerTest() {
        www->id_user = 77;
        www->nx_basic = Make<NxBasic>();
        // The layer comes before ShowDrawer, which hangs the drawer under the object tagged
        // PopupParent.
        Instantiate("Blocks/PopupLayer");
        ShowDrawer();
        GameManager::instance()->home = Make<NxHomeData>();
    }
    // Also serves to build a second drawer after the first was destroyed, so both the fixture's
    // reference and the game manager's are renewed.
    void ShowDrawer() {
        Instantiate("Blocks/NoticeDrawer", Object::FindTagged("PopupParent"));
        drawer = Object::FindAnyOf<ModalPopScrollView>();
        GameManager::instance()->modalPopScrollView = drawer;
    }
    // Makes the player's mission and the table rows that describe it, joined by their ids. Goal
    // ids must differ between missions, because a second use replaces the row of the first.
    void AddMission(int id, bool complete, std::initializer_list<int> goals) {
        const auto mission = Make<BlackBox>();
        mission->id_black_box = mission->id_lut_black_box = id;
        mission->is_complete = complete;
        for (const int goal : goals) {
            mission->arr_black_box_goal.push_back(Make<BlackBoxGoal>());
            mission->arr_black_box_goal.back()->id_lut_black_box_goal = goal;
            const auto row = www->dicLUTBlackBoxGoal[goal] = Make<LUTBlackBoxGoal>();
            row->id_lut_black_box_goal = goal;
            row->id_lut_black_box = id;
            row->goal_txt = Concat("STRKEY#G", goal);
            row->need_value = 3;
        }
        const auto row = www->dicLUTBlackBox[id] = Make<LUTBlackBox>();
        row->title = Concat("Mission ", id);
        row->rwd_core_num = 5;
        BlackBoxManager::instance()->arrBlackBox.push_back(mission);
    }
    // The titles of all cards, from above.
    std::string Cards() {
        // Each title is followed by a comma, the last one too, so an empty drawer gives an empty
        // string.
        std::string all;
        for (const auto& card : drawer->objModalPopParent->GetAllInChildren<Modalpop>())
            all += card->text1->text + ", ";
        return all;
    }
    Ref<ModalPopScrollView> drawer;
};

TEST_F(DrawerTest, RewardsStandAboveNoticesAndNoticesAboveGoals) {
    AddMission(1, false, {6, 7, 8, 50});
    AddMission(2, true, {51});
    AddMission(3, true, {52});
    List<Shared<ServerModal>> notices;
    for (const char* title : {"News", "More news"}) {
        notices.push_back(Make<ServerModal>());
        notices.back()->title = title;
        notices.back()->modal_type = 1;
    }
    drawer->SetModalPopScrollViewQuestOnly();  // The home screen knows its missions before the notices.
    Frames(1);
    drawer->SetModalPopScrollViewServerOnly(notices);
    Frames(1);
    // The reward added later stands first, while the notices keep the order in which they were
    // given. Mission 1 has four goals but is expected on two cards.
    EXPECT_EQ(Cards(), "Mission 3, Mission 2, News, More news, Mission 1, Mission 1, ");
    Frames(30);
    EXPECT_TRUE(drawer->IsOpenModalPopObject());  // there are new goals

    drawer->ResetModalPopScrollView();
    Frames(1);
    const Ref<Modalpop> card = drawer->listModalPop[0];
    // The centres are compared on the screen: filling a card again with the same content must not
    // leave its moving part shifted.
    EXPECT_EQ(card->rectMove->ToScreen(card->rectMove->Own().Centre()),
              card->rectT->ToScreen(card->rectT->Own().Centre()))
        << "filled anew with the same";

    // What was one card's content does not stay on it.
    drawer->SetModalPopScrollViewServerOnly({});
    // The missions and the drawer's own list of them both have to be emptied, or the reset could
    // build cards from what is left.
    BlackBoxManager::instance()->arrBlackBox.clear();
    drawer->listQuestModal.clear();
    drawer->ResetModalPopScrollView();
    EXPECT_EQ(Cards(), "");
}

TEST_F(DrawerTest, ItStandsAsSheLeftItAlsoAtTheNextStartAndNewsOpensIt) {
    // Lets 30 frames pass first, since the drawer takes time to open or close.
    const auto isOpen = [this] {
        Frames(30);
        return drawer->IsOpenModalPopObject();
    };
    const auto isBackAfterAPanel = [&] {
        List<Ref<Object>>& panels = GameManager::instance()->m_uistack;
        // Any entry in this stack stands for an open panel; the drawer's own object merely fills
        // the place.
        panels.push_back(drawer->object);
        EXPECT_FALSE(isOpen());
        panels.clear();
        return isOpen();
    };
    const auto hear = [this](int mission) {
        AddMission(mission, false, {50 + mission});
        drawer->SetModalPopScrollViewQuestOnly();
    };
    hear(1);
    EXPECT_TRUE(isBackAfterAPanel());
    drawer->OnArrow();
    // Once she has closed it by hand, a panel that comes and goes must not open it again.
    EXPECT_FALSE(isBackAfterAPanel());

    // Building the drawer anew imitates the next start. The missions stay in their manager, so the
    // same ones are told a second time and must not count as news.
    drawer->object->DestroyNow();
    ShowDrawer();
    drawer->SetModalPopScrollViewQuestOnly();
    EXPECT_FALSE(isOpen()) << "she knows these";
    hear(2);
    EXPECT_TRUE(isBackAfterAPanel());
}

TEST_F(DrawerTest, ANewRewardComesIntoView) {
    const auto hear = [this] {
        drawer->SetModalPopScrollViewQuestOnly();
        Frames(40);
    };
    // Seven goals make the list long enough to scroll, so a card at its top can be out of view.
    for (int mission = 1; mission < 8; ++mission) AddMission(mission, false, {50 + mission});
    hear();
    AddMission(8, false, {58});
    hear();  // The list has gone to its end for the new goal.
    // Turns the first mission into a reward, which moves its card to the top while the list stands
    // at its end.
    BlackBoxManager::instance()->arrBlackBox[0]->is_complete = 1;
    ScrollView& list = *drawer->objModalPopParent->GetInParents<ScrollView>();
    const auto isInView = [&] {
        const Rect &card = *drawer->listComQuestModal[0]->modalpop->rectT, &view = *list.object->rect;
        // Heights grow upwards, so the card counts as in view when its centre is below the upper
        // edge. The lower edge needs no check for a card at the top of the list.
        return card.ToScreen(card.Own().Centre()).y < view.ToScreen(view.Own().High()).y;
    };
    // While the drag lasts the list must hold still; the scrolling is made up for once the drag
    // ends.
    list.OnBeginDrag({});
    hear();
    EXPECT_FALSE(isInView());  // nor does it jump from under her finger
    list.OnEndDrag({});
    Frames(2);
    EXPECT_TRUE(isInView());
}

TEST_F(DrawerTest, AGoalNamesTheLevelThatItAsksFor) {
    AddMission(1, false, {50});
    LUTBlackBoxGoal& goal = *www->dicLUTBlackBoxGoal[50];
    goal.goal_txt = "STRKEY to level {0}";
    // This value takes the place of {0}. The count in brackets is no progress out of the 3 that
    // AddMission asks for.
    goal.bv_2 = 7;
    drawer->SetModalPopScrollViewQuestOnly();
    Frames(1);
    EXPECT_TRUE(drawer->listModalPop[0]->text2->text.ends_with("7 (0/3)")) << drawer->listModalPop[0]->text2->text;
}

TEST_F(DrawerTest, CardsGoOnAfterAPanelHasHiddenTheDrawer) {
    AddMission(2, true, {51});
    const auto notice = Make<ServerModal>();
    notice->title = "News";
    notice->modal_type = 1;
    notice->dt_show_end = 50;
    notice->GetTimeSet();
    drawer->SetModalPopScrollViewServerOnly({notice});
    drawer->OnArrow();
    Frames(15);
    const Ref<Label> countdown = drawer->listModalPop[0]->txtTime;
    const std::string before = countdown->text;

    drawer->RemoveReward(*BlackBoxManager::instance()->arrBlackBox[0]);
    Frames(3);
    // Three frames after the removal began it is still under way. Hiding the drawer now must
    // neither leave the card half removed nor stop the countdown of the other one.
    drawer->object->SetActive(false);
    drawer->object->SetActive(true);
    Frames(90);
    EXPECT_EQ(Cards(), "News, ");
    EXPECT_NE(countdown->text, before);
}

TEST_F(DrawerTest, ARewardCountsAsTakenOnceTheServerHasGivenIt) {
    AddMission(2, true, {51});
    drawer->SetModalPopScrollViewQuestOnly();
    Frames(1);
    const auto take = [this] {
        const auto cards = drawer->objModalPopParent->GetAllInChildren<Modalpop>();
        // A failed ASSERT leaves this lambda but not the test, and it guards the access to
        // cards[0].
        ASSERT_EQ(cards.size(), 1u);
        cards[0]->btnClick->Click();
        EXPECT_TRUE(PopupManager::HoldsScreen()) << "it could be taken twice";
        Arrive(1);
    };
    peer.Says("do_black_box_get_rwd.php", R"({"rst":31,"ecode":1})");
    take();
    EXPECT_FALSE(BlackBoxManager::instance()->GotBlackBoxRwd(2));
    EXPECT_EQ(Cards(), "Mission 2, ");
    // Closes the message about the refusal before the reward is tried again.
    PopupManager::instance()->OnBackPopUp();

    peer.Says("do_black_box_get_rwd.php", R"({"rst":1,"food_num":10,"core_num":25})");
    take();
    EXPECT_TRUE(BlackBoxManager::instance()->GotBlackBoxRwd(2));
    // The stock is the 25 from the reply, not a sum made with the mission's own reward of 5.
    EXPECT_EQ(www->nx_basic->core_num, 25);
    EXPECT_TRUE(PopupManager::IsOpenPop(PopupManager::instance()->itemRwdEffect));
    drawer->SetModalPopScrollViewQuestOnly();
    Frames(1);
    EXPECT_EQ(Cards(), "");

    const auto hearOfItsReward = [this] {
        BlackBoxManager::instance()->arrBlackBox.clear();
        AddMission(2, true, {51});
        // A copy is handed over, so the argument is not the manager's own list.
        BlackBoxManager::instance()->SetBlackBox(List(BlackBoxManager::instance()->arrBlackBox));
        drawer->SetModalPopScrollViewQuestOnly();
        Frames(1);
    };
    hearOfItsReward();  // by an answer that was long on its way
    EXPECT_EQ(Cards(), "");
    // On another server the player and the mission of these numbers are others.
    www->skey = "another";
    hearOfItsReward();
    EXPECT_EQ(Cards(), "Mission 2, ");
}

}  // namespace
