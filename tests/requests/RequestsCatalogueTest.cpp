// The requests of the game where they depart from the rule, and what their replies change.
#include <gmock/gmock.h>

#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "core/player/PublicFunc.h"
#include "engine/services/Notifications.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Label.h"
#include "map/SectorManager.h"
#include "popups/BasePopup.h"
#include "popups/NoticePopup.h"
#include "popups/PopupManager.h"
#include "requests/PackedParts.h"
#include "resources/ResManager.h"
#include "shared/SectorObject.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/GuildReplies.h"
#include "shared/replies/SectorReplies.h"
#include "shared/replies/ShopReplies.h"
#include "shared/replies/SocialReplies.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "social/guild/GuildManager.h"
#include "tests/support/Peer.h"
#include "tests/support/Player.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// Calls the game's requests against a peer with prepared replies, and checks which listeners hear
// of a reply, which fields were sent and what changed in the game's state. A test first tells the
// peer what to say, then makes the request, and lets the reply come in with Arrive before it
// looks. Messages, successes and refusals all append to one string, so their order is checked as
// well. Later tests build two ships for the results of battles, and one plays through the screens
// of the game itself.
class CatalogueTest : public PeerTest {
protected:
    CatalogueTest() {
        Instantiate("Blocks/PopupLayer");
        www->nx_basic = Make<NxBasic>();
        // Records error messages instead of showing them. A reply without an ecode is recorded as
        // "message0".
        requests::ShowError = [this](const DefaultMsg& reply, bool, const auto&) {
            heard += Concat("message", reply.ecode, " ");
        };
    }
    // The handler is shared by the whole program and refers to this fixture, so it must not
    // outlive it.
    ~CatalogueTest() override { requests::ShowError = shown; }

    // The space at the end keeps several calls apart, as in "done then ".
    template <class T>
    Reply<T> Done() {
        return [this](T&) { heard += "done "; };
    }
    Refused Refuse() {
        return [this](const DefaultMsg&) { heard += "refused "; };
    }
    // What a request puts behind the fields of the session.
    std::string OwnFields(const std::string& script) {
        // The request has to reach the peer before it can be looked up. The last one counts, since
        // a test may ask the same script repeatedly. What is returned begins with a comma and
        // keeps the closing brace. When the session's fields don't lead, the whole text comes back
        // with a prefix, so that a failed comparison shows what was sent.
        Arrive();
        const std::string json = peer.Asked(script).empty() ? "" : peer.Asked(script).back();
        constexpr std::string_view session = R"({"skey":"KEY","app_version":1162,"app_os":1)";
        return json.starts_with(session) ? json.substr(session.size()) : "without session: " + json;
    }
    std::string heard;

private:
    // Initialized before the constructor's body replaces the handler, so this holds the former
    // one.
    decltype(requests::ShowError) shown = requests::ShowError;
};

// Each row gives a reply and what must be heard of it. Most refusals show a message before the
// listener hears of them, and the rows gather the departures: a code that is passed over without a
// message, such as 30 for a move while 31 is shown, a refusal that counts as done, or a success
// that counts as refused because its content is missing or can't be used.
TEST_F(CatalogueTest, WhoHearsOfWhat) {
    const struct {
        const char *script, *reply, *heard;
        std::function<void()> ask;
    } cases[] = {
        {"do_parts_delete.php", R"({"rst":1})", "done ",
         [&] { www->DoPartsDelete(7, Done<BaseOutputWithRes>(), Refuse()); }},
        {"do_parts_delete.php", R"({"rst":0,"ecode":5})", "message5 refused ",
         [&] { www->DoPartsDelete(7, Done<BaseOutputWithRes>(), Refuse()); }},
        {"do_pvp.php", R"({"rst":2})", "message0 refused ",
         [&] { www->DoPvp(false, 1, 2, Done<DoPvPOutput>(), Refuse()); }},
        {"do_equip_mix.php", R"({"rst":0})", "message0 refused ",
         [&] { www->DoEquipMix(1, 2, Done<DoEquipMixOutput>(), Refuse()); }},
        {"do_event_get_reward.php", R"({"rst":0})", "done ",
         [&] { www->DoEventGetReward(EEventReward::Stay, 1, Done<BaseOutput>(), Refuse()); }},
        {"do_sector_move.php", R"({"rst":0,"ecode":30})", "refused ",
         [&] { www->DoSectorMove(false, 3, false, Done<SectorMoveOutput>(), Refuse()); }},
        {"do_sector_move.php", R"({"rst":0,"ecode":31})", "message31 refused ",
         [&] { www->DoSectorMove(false, 3, false, Done<SectorMoveOutput>(), Refuse()); }},
        {"do_attend_continue.php", R"({"rst":0,"ecode":124})", "refused ",
         [&] { www->DoAttendContinue(Done<DoAttendContinueOutput>(), Refuse()); }},
        {"do_change_info.php", R"({"rst":0,"ecode":4})", "",
         [&] { www->DoChangeInfo(ECHANGEINFO::language_code, "10", false); }},
        {"do_change_info.php", R"({"rst":0,"ecode":5})", "message5 refused ",
         [&] { www->DoChangeInfo(ECHANGEINFO::nation_flag, "KR", true, {}, Refuse()); }},
        {"sc_home.php", R"({"rst":1})", "", [&] { www->ReqHomeOne(Done<ReqHomeOneOutput>(), Refuse()); }},
        {"sc_my_colony.php", R"({"rst":1,"arr_my_colony":[null]})", "done ",
         [&] { www->ReqMyColony(Done<ReqMyColonyOutput>(), Refuse()); }},
        {"sc_package_shop.php", R"({"rst":0})", "refused ",
         [&] { www->ReqPackageShop(Done<PackageShopOutput>(), Refuse()); }},
        {"sc_battle_log_ship.php", R"({"rst":1,"ret_parts_data":""})", "refused ",
         [&] { www->ReqBattleLogShip(1, false, Done<BattleLogShipOutput>(), Refuse()); }},
        {"sc_object_pvp.php", R"({"rst":1,"object_name":"Kim"})", "refused ",
         [&] { www->ReqPvP(123, Done<ReqPvPOutput>(), Refuse()); }},
        {"sc_chat.php", R"({"arr_chat":[{"id_chat":9}]})", "refused ",
         [&] { www->ReqChat(0, 0, 0, Done<ChatOutput>(), Refuse()); }},
        {"do_raid_monster.php", R"({"rst":0,"ecode_detail":391})", "refused ",
         [&] { www->DoRaidMonster(1, Done<DoRaidMonsterOutput>(), Refuse()); }},
        {"do_check_info.php", R"({"rst":0})", "taken ",
         [&] { www->ReqCheckGuildName("Kim", [&](bool free) { heard += free ? "free " : "taken "; }); }},
        {"do_nickname_change.php", R"({"rst":0,"ecode_detail":1001})", "message0 refused ",
         [&] { www->DoNicknameChange("Ada", Done<BaseOutput>(), Refuse()); }},
        {"sc_mail_box.php", R"({"rst":1})", "done then ",
         [&] {
             // The second listener takes no reply and must be called after the first.
             www->ReqMailBox(
                 1, 10, Done<ReqMailBoxOutput>(), [&] { heard += "then "; }, Refuse());
         }},
    };
    for (const auto& expected : cases) {
        // The same script stands in several rows with different replies, so each reply is set just
        // before its request.
        peer.Says(expected.script, expected.reply);
        heard.clear();
        expected.ask();
        Arrive();
        EXPECT_EQ(heard, expected.heard) << expected.script << " " << expected.reply;
    }
    // One of the rows was a refused raid, which must not count as a raid that has begun.
    EXPECT_FALSE(GuildManager::instance()->bRaidBattle);
}

// Some refusals are explained by the request itself. Who wanted a new name hears of it after reading why not.
TEST_F(CatalogueTest, RefusalsWithWordsOfTheirOwn) {
    const Ref<PopupManager> popups = PopupManager::instance();
    // The expected texts go through the same lookup as the game's, so the test doesn't depend on
    // the wording or language.
    const auto read = [](const char* key) { return ResManager::instance()->GetLocalizingStringWithKey(key); };
    // Codes 2, 3 and 33 have words of their own, which win over the "msg" in the reply. Code 7 has
    // none and shows that "msg".
    const std::pair<int, std::string> names[] = {{2, read("STRKEY#ERR#ALREADY#EXIST#NAME")},
                                                 {3, read("STRKEY#ERR#ALREADY#EXIST#NAME")},
                                                 {33, read("STRKEY#ERR#NICKNAME#EMPTY")},
                                                 {7, "Not today"}};
    for (const auto& [ecode, text] : names) {
        heard.clear();
        peer.Says("do_nickname_change.php", Concat(R"({"rst":0,"msg":"Not today","ecode":)", ecode, "}"));
        www->DoNicknameChange(
            "Ada", [&](BaseOutput& reply) { heard += Concat("done", reply.ecode); }, Refuse());
        Arrive();
        EXPECT_EQ(popups->basePopup->questionText->text, text);
        // The popup is open at this point. The refusal is heard at once, but the other listener
        // waits for the OK and then receives the refused reply with its code. No "message" appears
        // in between, because this request explains itself without the common handler.
        EXPECT_EQ(heard, "refused ");
        popups->basePopup->ClickOk();
        EXPECT_EQ(heard, Concat("refused done", ecode));
    }
    for (const auto& [detail, key] :
         {std::pair(390, "STRKEY#SERVERERR390"), {391, "STRKEY#ANOTHERUSERBATTLE"}, {392, "STRKEY#SERVERERR392"}}) {
        // The reason stands in ecode_detail here, not in ecode. The notice must appear even though
        // nobody listens to the request.
        peer.Says("do_raid_monster.php", Concat(R"({"rst":0,"ecode_detail":)", detail, "}"));
        www->DoRaidMonster(1, {});
        Arrive(10);
        EXPECT_EQ(popups->noticePopup->uiTxt->text, read(key));
    }
}

// Compares the text that was sent, so the order of the fields, the quotes and the way numbers are
// written all count.
TEST_F(CatalogueTest, FieldsStandInTheProtocolsOrder) {
    www->nx_basic->current_formation = 2;
    www->id_user = 5;
    // Items of type 1 are counted as itct_num_401 and those of type 3 as itct_num_403, which gives
    // 2, 0 and 1 below.
    for (const int type : {1, 1, 3}) {
        PartsManager::instance()->GetListPdItct().push_back(Make<PdItct>());
        PartsManager::instance()->GetListPdItct().back()->type = type;
    }
    // For this goal the request below is given 4 and must still send 1 as value_1.
    www->dicLUTBlackBoxGoal[9] = Make<LUTBlackBoxGoal>();
    www->dicLUTBlackBoxGoal[9]->black_box_type = 28;
    // One part with its default values. The layout travels as JSON inside a string, which is why
    // its quotes are escaped in the expected fields.
    FormationInfoNew layout{.index_formation = 1, .arr_parts = {Make<FormationParts>()}};

    // Arguments don't always come in the order of the fields: the removal takes part 7 before item
    // 33 and sends the item first. The amount 3000000000 exceeds a signed 32-bit number and must
    // arrive whole. Formation 2 and user 5 are not passed but come from the state set above.
    const struct {
        const char *script, *fields;
        std::function<void()> ask;
    } cases[] = {
        {"do_legendparts_construct.php", R"(,"kind_parts":801,"x":10,"y":12,"current_formation":2})",
         [&] { www->DoLegendPartsConstruct(801, 10, 12, {}); }},
        {"do_itct_construct_finish.php", R"(,"uranium":3000000000,"itct_num_401":2,"itct_num_402":0,"itct_num_403":1})",
         [&] { www->DoItctConstructFinish(3000000000, {}); }},
        {"do_formation_equip_remove.php", R"(,"id_item":33,"id_parts":7,"current_formation":2})",
         [&] { www->DoEquipRemoveParts(7, 33, {}); }},
        {"do_formation_save.php",
         R"(,"formation_datas":"{\"index_formation\":1,\"arr_parts\":[{\"id_parts\":0,\"x\":0,\"y\":0,\"arr_equips\":[]}]}"})",
         [&] { www->DoFormationSaveNew(layout, {}); }},
        {"do_item_sell.php",
         R"(,"item_type_num":2,"id_lut_item_0":601,"sell_num_0":3,"id_lut_item_1":702,"sell_num_1":1})",
         [&] {
             // The two lists belong together by position: three of 601 and one of 702. The number
             // of kinds goes ahead of them.
             www->DoItemSell({601, 702}, {3, 1}, {});
         }},
        {"do_black_box_check.php", R"(,"id_black_box":1,"id_lut_black_box":2,"id_lut_black_box_goal":9,"value_1":1})",
         [&] {
             www->DoBlackBoxCheck({1, 2, 9, 4}, {});
         }},
        {"do_guild_out.php", R"(,"id_guild":4,"id_user":5,"out_id_user":"[]"})",
         [&] { www->DoDeleteGuildUser(4, {}, {}); }},
        {"do_pvp.php", R"(,"id_sector":1,"id_object":6,"is_uranium_enter":1,"cc_level":0})",
         [&] { www->DoPvp(true, 1, 6, {}); }},
        {"sc_chat.php", R"(,"id_sector":100,"id_chat":7,"id_user":5,"id_guild":4})",
         [&] { www->ReqChat(100, 7, 4, {}); }},
    };
    for (const auto& expected : cases) {
        peer.Says(expected.script, R"({"rst":1})");
        expected.ask();
        EXPECT_EQ(OwnFields(expected.script), expected.fields) << expected.script;
    }
    // The fight against object 6 is remembered, as the result of a battle is reported later under
    // this number.
    EXPECT_EQ(www->id_battle_object, 6);
}

// Each ship is told by what stands in its first part.
TEST_F(CatalogueTest, PackedShipsAreReadAndBrokenOnesLeftOut) {
    // Writes out id, level, durability, place, the flags for complete and in cargo, both end times
    // and the items, with "-" for an empty place. A ship without parts gives an empty text.
    const auto tell = [](const List<Shared<Parts>>& ship) {
        if (ship.empty()) return std::string();
        const Parts& part = *ship[0];
        std::string text =
            Concat(part.id_parts, " ", part.level, " ", part.durability, " ", part.x, ",", part.y, " ",
                   part.is_complete, part.is_in_cargo, " ", part.dt_upgrade_end, " ", part.dt_skill_charge_end);
        for (const Shared<MyItem>& item : part.arr_my_item) text += item ? Concat(" ", item->id_item) : " -";
        return text;
    };
    // The formats begin alike but differ behind the place. A redesign has the flags for cargo and
    // complete right there, so "1_0" is told as "01", while the next two formats put the end of
    // the upgrade before them.
    EXPECT_EQ(tell(PackedParts::OfRedesign("12_501_3_80_40_60_1_0_9_9_3600")), "12 3 80 40,60 01 0 3600");
    EXPECT_EQ(tell(PackedParts::OfBattleEnd("12_501_3_80_40_60_5_0_1_0_9_9_3600")), "12 3 80 40,60 10 5 3600");
    EXPECT_EQ(tell(PackedParts::OfWantedShip("12_501_3_80_40_60_5_0_1")), "12 3 80 40,60 10 5 0");
    // This format has no durability, and 100 is taken instead. Items follow behind "#": an id of 0
    // leaves its place empty, as does a place that isn't given.
    EXPECT_EQ(tell(PackedParts::OfOpponent("7_501_2_10_20#0_0_0_0_0_0#56_904_2_1_2_3")), "7 2 100 10,20 10 0 0 - 56 -");
    EXPECT_EQ(tell(PackedParts::OfRankedShip("9_601_4_75_100_80_0_0_1#55_0_1_0_0_0")), "9 4 75 100,80 10 0 0 55 - -");

    // Numbers may carry a sign, and a plus changes nothing.
    EXPECT_EQ(tell(PackedParts::OfWantedShip("+12_501_3_80_-40_+60_5_0_1")), "12 3 80 -40,60 10 5 0");
    // An empty text gives an absent list, which is told apart from a ship without parts.
    EXPECT_TRUE(PackedParts::OfWantedShip("").Absent());
    // Parts are separated by "@". The first has too few fields and the second an id that is no
    // number, so 13 becomes the first part of the ship.
    EXPECT_EQ(tell(PackedParts::OfWantedShip("12_501@x_501_3_80_40_60_5_0_1@13_501_3_80_40_60_5_0_1")),
              "13 3 80 40,60 10 5 0");
    // A broken item costs just its place, while the part that carries it stays.
    EXPECT_EQ(tell(PackedParts::OfRankedShip("9_601@10_601_4_75_1_2_0_0_1#5_x")), "10 4 75 1,2 10 0 0 - - -");
    // One entry for each broken piece: three parts and one item. The empty text above adds none.
    EXPECT_EQ(logged.size(), 4u);
}

TEST_F(CatalogueTest, RefusedLayoutsLeaveTheOneThatHolds) {
    www->nx_basic->current_formation = 1;
    peer.Says("do_formation_apply.php", R"({"rst":0})");
    // Both requests leave before any reply is in, and each takes effect at once. When both are
    // refused, formation 1 must return, not 2, which was merely hoped for when the second request
    // was made.
    www->DoFormationApplyNew(2, {}, Refuse());
    www->DoFormationApplyNew(3, {}, Refuse());
    EXPECT_EQ(www->nx_basic->current_formation, 3);
    Arrive();
    EXPECT_EQ(www->nx_basic->current_formation, 1);
}

TEST_F(CatalogueTest, RewardsAreKeptAndCollected) {
    peer.Says(
        "sc_event.php",
        R"({"rst":1,"arr_event":{"levelup":{"ids_get_reward":[12,15],"ids_got_reward":[3]},"acc_ad":{"ids_get_reward":[5]}}})");
    www->ReqEvent({});
    Arrive();
    // A refused second reply must not wipe out the events kept from the first.
    peer.Says("sc_event.php", R"({"rst":0})");
    www->ReqEvent({});
    peer.Says("do_event_got_reward.php", R"({"rst":1})");
    // Collecting moves the id: 12 leaves the rewards to get and joins those already got, behind 3.
    www->DoEventGotReward(EEventReward::Levelup, 12, false, {});
    peer.Says("do_event_got_reward_acc.php", R"({"rst":1})");
    // Here the id stays among the rewards to get and is added to the others as well. The reply had
    // no list of those, so a missing one must still accept it.
    www->DoEventGotRewardAcc(EEventReward::AccAd, 5, {});
    Arrive();
    const SubRewEvent& kept = *www->tempEventoutput->arr_event;
    EXPECT_EQ(kept.levelup->ids_get_reward, List<int>{15});
    EXPECT_EQ(kept.levelup->ids_got_reward, (List<int>{3, 12}));
    EXPECT_EQ(kept.acc_ad->ids_get_reward, List<int>{5});
    EXPECT_EQ(kept.acc_ad->ids_got_reward, List<int>{5});
}

// The reward of the first ten minutes has been collected already.
TEST_F(CatalogueTest, TimeInTheGameIsRewarded) {
    for (const auto& [id, seconds] : {std::pair(1, 600), {2, 1200}, {3, 1800}, {4, 3600}}) {
        www->dicLUTStay[id] = Make<LUTStay>();
        www->dicLUTStay[id]->stay_time = seconds;
    }
    peer.Says("sc_event.php", R"({"rst":1,"arr_event":{"stay":{"ids_get_reward":[],"ids_got_reward":[1]}}})");
    peer.Says("do_event_get_reward.php", R"({"rst":1})");
    // Tells the game how long she has played and returns the rewards it then holds as reached.
    const auto reachedAfter = [&](int seconds) {
        peer.Says("sc_stay.php", Concat(R"({"rst":1,"stay":)", seconds, "}"));
        www->ReqStay();
        Arrive();
        List<int> reached = www->tempEventoutput->arr_event->stay->ids_get_reward;
        std::ranges::sort(reached);  // answers to several requests come in any order
        return reached;
    };
    www->ReqEvent({});
    Arrive();
    // 2000 seconds pass the marks at 1200 and 1800. The mark at 600 is passed too, but its reward
    // is already among those got.
    EXPECT_EQ(reachedAfter(2000), (List<int>{2, 3}));
    // A shorter time than before takes nothing back.
    EXPECT_EQ(reachedAfter(1800), (List<int>{2, 3}));
    // Reaching a mark exactly is enough.
    EXPECT_EQ(reachedAfter(3600), (List<int>{2, 3, 4}));
    // One report each for 2, 3 and 4, although the time was told three times: what has been
    // reported isn't reported again.
    EXPECT_EQ(peer.Asked("do_event_get_reward.php").size(), 3u);

    // What was reported for the former player must be forgotten, or reward 2 would not be reported
    // for the next one. The lists start afresh too, so 3 and 4 are gone.
    www->ResetUserInfo();  // somebody else plays
    www->ReqEvent({});
    Arrive();
    EXPECT_EQ(reachedAfter(1300), List<int>{2});
}

// The game reports it by itself, so a lost answer must not cost her a new login.
TEST_F(CatalogueTest, AReachedRewardIsReportedAgainWhenTheAnswerGotLost) {
    Instantiate("Blocks/PopupLayer");
    peer.SaysRaw("do_event_get_reward.php", "", 502);
    int told = 0;
    www->DoEventGetReward(EEventReward::Levelup, 12, [&](BaseOutput&) { ++told; });
    Arrive();
    // The good reply has to be in place before the click, which sends the request again.
    peer.Says("do_event_get_reward.php", R"({"rst":1})");
    PopupManager::instance()->basePopup->ClickOk();
    Arrive();
    // The listener of the first attempt must be kept for the second, and hear of it once.
    EXPECT_EQ(told, 1);
}

using HomeReplyTest = PlayerTest;

// There would be nothing to see on the home screen.
TEST_F(HomeReplyTest, ARefusalLeadsToANewLogin) {
    server.Refuse("sc_home.php", 106);
    JoinAsGuest();
    Do({"wait okBtn 10", "see STRKEY#ERR#THE#SECTOR"});
    // The server has to answer properly again before the tap, since the new login asks for the
    // home screen once more.
    server.Behave();
    Do({"tap okBtn", "wait ReLoginScene 20", "wait GameScene 20", "sleep 1", "see 5,000"});
}

// What could not be finished at once goes on, and the phone tells when it is done.
TEST_F(CatalogueTest, ARefusedFinishLeavesTheReminders) {
    // The cast to a reference throws when the notifications are of another type, so the test can't
    // pass by looking at the wrong ones.
    const auto& phone = dynamic_cast<DeskNotifications&>(Notifications::Get());
    PublicFunc::instance()->SetNotificationPartsRepair(600);
    PublicFunc::instance()->SetNotificationItctConstruct(600);
    // The refusal has to come first, because the success removes both reminders: two are left
    // after the one and none after the other.
    for (const bool refused : {true, false}) {
        for (const char* script : {"do_parts_repair_finish.php", "do_itct_construct_finish.php"})
            peer.Says(script, refused ? R"({"rst":0,"ecode":5})" : R"({"rst":1})");
        www->DoPartRepairFinish(0, {});
        www->DoItctConstructFinish(50, {});
        Arrive();
        EXPECT_EQ(phone.scheduled.size(), refused ? 2u : 0u);
    }
}

// Two ships in the middle of a fight.
class ResultTest : public CatalogueTest {
protected:
    // The selected object and the one in battle are the same here. The numbers 77, 8 and 3 return
    // in the expected fields as the opponent, the object in the sector and the sector. The ships
    // are declared last but exist before this body runs.
    ResultTest() {
        const Ref<SectorManager> sector = SectorManager::instance();
        sector->selectSectorObj = sector->battleObject = Make<SectorObject>();
        sector->selectSectorObj->id_object = 77;
        sector->selectSectorObj->id_sector_object = 8;
        sector->mySectorID = 3;
        PartsManager::instance()->myShip = ship;
    }
    Ref<PartsController> Part(ShipData& on, int kind, int hp, int full) {
        const Ref<PartsController> part = Object::Make("Part")->Add<PartsController>();
        part->kind_parts = kind;
        part->hp = hp;
        part->generalLutParts = Make<GeneralLUTParts>();
        part->generalLutParts->hp = full;
        part->dataParts = Make<Parts>();
        // Parts are numbered from 1 on each ship, so both ships have a part 1, and a test knows an
        // id from the order in which it adds them.
        part->dataParts->id_parts = on.listParts.Count() + 1;
        part->dataParts->is_complete = 1;
        on.listParts.push_back(part);
        return part;
    }
    // Craft count as destroyed unless a test says otherwise, since most of the expected fields are
    // about losses.
    void Craft(ShipData& on, EInterceptorKind kind, int level, EItctState state = EItctState::destroyed,
               bool bEquip = false) {
        const Ref<Object> inHangar = Object::Make("Craft");
        inHangar->SetActive(false);
        const Ref<InterceptorController> craft = inHangar->Add<InterceptorController>();
        craft->kind = kind;
        craft->eItctState = state;
        craft->bEquip = bEquip;
        craft->lutItct = Make<LUTItct>();
        craft->lutItct->kind_itct = static_cast<int>(kind);
        craft->lutItct->level = level;
        on.listInterceptor.push_back(craft);
    }
    Shared<ShipData> ship = Make<ShipData>(), enemy = Make<ShipData>();
};

// The parts get the ids 1 to 5. All but the third are told, even the one with full hp, and the
// third is left out for its kind although its hp is 0. The last two have a full hp of 0, which
// must yield 0 and not a division by zero.
TEST_F(ResultTest, LossesAreToldAndAResultAgainstAPlayerSurvivesTheGame) {
    for (const auto& [kind, hp, full] :
         {std::array{501, 999, 1000}, {501, 1000, 1000}, {801, 0, 1000}, {501, 0, 0}, {501, -5, 0}})
        Part(*ship, kind, hp, full);
    // Two natters make itct_num_401 2. The tron has no field of its own here, and the marceline
    // isn't counted because it is equipped, so itct_num_402 stays 0.
    Craft(*ship, EInterceptorKind::IC_natter, 3);
    Craft(*ship, EInterceptorKind::IC_natter, 5);
    Craft(*ship, EInterceptorKind::IC_tron, 1);
    Craft(*ship, EInterceptorKind::IC_marceline, 1, EItctState::destroyed, true);
    ship->maxhp = 4000;

    peer.Says("do_result_npc.php", R"({"rst":1})");
    // A skill that was used twice is listed twice.
    www->DoResultNpc(true, ship->listParts, ship->listInterceptor, {12, 12}, {});
    EXPECT_EQ(
        OwnFields("do_result_npc.php"),
        R"(,"is_win":1,"id_ai_user":77,"id_parts_broken_0":1,"parts_broken_per_0":0,"id_parts_broken_1":2,"parts_broken_per_1":0,)"
        R"("id_parts_broken_2":4,"parts_broken_per_2":0,"id_parts_broken_3":5,"parts_broken_per_3":0,"parts_borken_num":4,)"
        R"("itct_num_401":2,"itct_num_402":0,"itct_num_403":0,"arr_used_skills":"[12,12]","hp":4000,"sp":0,"dps":0,)"
        R"("id_sector":3,"id_sector_object":8,"cc_level":0,"is_event":0,"is_quest":0})");

    // A refused result against a player is kept on the device, and the steps below send it again.
    peer.Says("do_result_pvp.php", R"({"rst":0,"ecode":7})");
    www->DoResultPvp(false, 512, ship->listParts, ship->listInterceptor, {}, Done<NewResultPvpOutput>(), Refuse());
    const std::string told =
        R"("is_win":0,"you_id_user":77,"id_sector":3,"id_sector_object":8,"id_parts_broken_0":1,"parts_broken_per_0":0,)";
    EXPECT_THAT(OwnFields("do_result_pvp.php"), testing::StartsWith("," + told));
    EXPECT_EQ(heard, "message7 refused ");
    // The stored result must not contain the session's key, which will be another one when it is
    // sent again.
    EXPECT_EQ(Preferences::GetText("LAST_BATTLE_RESUILT").find("KEY"), std::string::npos);

    // A success that nobody listens to leaves it as it is.
    www->DoResultNpc(true, ship->listParts, ship->listInterceptor, {}, {});
    Arrive();
    // Stands for a later login: the stored result has to go out with this key and not with the old
    // one.
    www->skey = "NEW";
    peer.Says("do_result_pvp.php", R"({"rst":1})");
    peer.Says("sc_basic.php", R"({"rst":1,"arr_basic":{}})");
    peer.Says("sc_formation_new.php", R"({"rst":1})");
    heard.clear();
    // The first listener is for having nothing stored, the second for a result that has been sent.
    PublicFunc::instance()->LoadBaatleResult([&] { heard += "nothing "; }, [&] { heard += "sent "; });
    Arrive();
    // Coming from the store, the numbers are now sent as strings, unlike in the first attempt.
    EXPECT_THAT(peer.Asked("do_result_pvp.php").back(),
                testing::StartsWith(R"({"skey":"NEW","app_version":"1162","app_os":"1","is_win":"0")"));
    // The success has removed the stored result, so this call finds nothing and says so without
    // waiting for a reply.
    PublicFunc::instance()->LoadBaatleResult([&] { heard += "nothing "; }, [&] { heard += "sent "; });
    EXPECT_EQ(heard, "sent nothing ");
}

TEST_F(ResultTest, ColoniesKeepTheCraftThatLived) {
    // The colony is named by the object of the battle, so this number is sent as id_colony.
    www->id_battle_object = 40;
    Craft(*ship, EInterceptorKind::IC_natter, 3);
    Craft(*ship, EInterceptorKind::IC_swordfish, 4, EItctState::normal);
    Craft(*enemy, EInterceptorKind::IC_marceline, 2);
    peer.Says("do_result_colony.php", R"({"rst":1})");
    // Giving up changes a single field: the swordfish that lived is no longer counted as alive.
    // Levels are sent for lost and living craft alike, and are 0 for a kind that isn't there.
    for (const bool bGiveup : {false, true}) {
        www->DoResultColony(bGiveup, true, ship->listInterceptor, enemy->listInterceptor, {});
        EXPECT_EQ(
            OwnFields("do_result_colony.php"),
            Concat(
                R"(,"is_win":1,"id_colony":40,"itct_num_401":1,"itct_num_402":0,"itct_num_403":0,"itct_live_num_401":0,)"
                R"("itct_live_num_402":0,"itct_live_num_403":)",
                bGiveup ? 0 : 1,
                R"(,"itct_level_401":3,"itct_level_402":0,"itct_level_403":4,"op_itct_num_401":0,"op_itct_num_402":1,)"
                R"("op_itct_num_403":0,"op_itct_level_401":0,"op_itct_level_402":2,"op_itct_level_403":0,"hp":0,"sp":0,"dps":0})"));
    }
}

// The boss had lost a tenth before; a shield part and a weapon take the next blow.
TEST_F(ResultTest, RaidsCountWhatThisBattleTook) {
    // The id of the battle comes with this reply and has to be sent back at the end of the raid.
    peer.Says("do_raid_monster.php", R"({"rst":1,"id_battle":9,"hp":90})");
    www->DoRaidMonster(1, {});
    Arrive();
    EXPECT_TRUE(GuildManager::instance()->bRaidBattle);
    // Her own damage is told in percent of the full hp: 750 lost of 1000 make 75.0. The 800 set
    // here is another figure and appears in battle_data instead.
    Part(*ship, 501, 250, 1000)->totalDamage = 800;
    // A part that isn't complete is left out, both from the broken parts and from battle_data.
    Part(*ship, 501, 10, 10)->dataParts->is_complete = 0;
    const Ref<PartsController> shield = Part(*enemy, 513, 100, 100);
    // The boss's damage is told in points: a shield of 900 that has 500 left lost 400.0, while the
    // part's own hp is whole.
    shield->generalLutParts->shield_point = 900;
    shield->sectionShield = Object::Make("Shield")->Add<SectionShield>();
    shield->sectionShield->sp = 500;
    // All 1000 points are gone, but 200 were lost before this battle, so 800.0 is told. With the
    // shield's 400 that makes 1200 of 2000 points in all, hence 60 for tot_damaged.
    Part(*enemy, 501, 0, 1000)->dataParts->damaged = 200;
    // This kind has a fourth place in the list of the boss's losses, while her own list has three.
    Craft(*enemy, EInterceptorKind::IC_monster1, 1);

    peer.Says("do_raid_monster_end.php", R"({"rst":1})");
    www->DoRaidMonsterEnd(1, ship->listParts, ship->listInterceptor, *enemy, enemy->listInterceptor, {}, {});
    EXPECT_EQ(
        OwnFields("do_raid_monster_end.php"),
        R"(,"id_guild":0,"id_wave":1,"id_battle":9,"my_broken_parts":"[{\"id_parts\":1,\"damaged\":75.0,\"sp_damaged\":0.0}]",)"
        R"("raid_broken_parts":"[{\"id_parts\":1,\"damaged\":0.0,\"sp_damaged\":400.0},{\"id_parts\":2,\"damaged\":800.0,\"sp_damaged\":0.0}]",)"
        R"("tot_damaged":60,"my_broken_itct":"[0,0,0]","raid_broken_itct":"[0,0,0,1]",)"
        R"("battle_data":"1=501=0=800=0=0=0@1=513=0=0=0=0=0#2=501=0=0=0=0=0","arr_used_skills":"[]"})");
}

}  // namespace
