/*
 * Sends story steps, mission checks, reward claims, seen notices, mail and wanted-list requests,
 * and works some of the replies into local state around the caller's `done`. ReqEvent stores the
 * reward list that the claims and ReqStay later edit in place; while none is stored, those edits
 * are skipped. ReqStay takes the time spent from the server, reports each newly reached reward
 * through DoEventGetReward and enters the accepted ones in the stored list. Packed story texts are
 * opened before `done` gets the reply.
 */
#include "requests/EventRequests.h"

#include "engine/basics/Clock.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "missions/EventManager.h"
#include "missions/events/UIKivPannel.h"
#include "net/WWWServer.h"
#include "requests/PackedParts.h"
#include "shared/Rules.h"
#include "shared/replies/EventReplies.h"

namespace {

// Steps of the story that change who is in the sector.
constexpr int kFirstSectorEvent = 190, kLastSectorEvent = 362;

// clang-format off
// Missions that tell how far new players come.
constexpr std::pair<int, const char*> kMilestones[] = {
    {3, "Construction ship upgrade"}, {4, "Zenomorph eye"}, {5, "Swarovski"}, {6, "Alan encounter"},
    {7, "Intercepter battle"}, {27, "Repair 2"}, {28, "2 Attack parts construction"}, {29, "Command 3"},
    {63, "Gliese sector"}, {138, "Two battle 2"}, {139, "Intercepter construction"}, {140, "Two battle 3"},
    {141, "Attack parts upgrade"}, {142, "1 Attack parts construction"}, {143, "Two battle 4"}, {144, "Nickname"},
    {145, "Account Link"}, {146, "Command 4"}};
// clang-format on

template <class T>
void UnpackStory(T& reply) {
    // Hung on the `before` step, so that `done` finds the story already opened.
    reply.Unpack();
}

// A goal that isn't in the table counts as false, and DoBlackBoxCheck then sends the value it was
// given.
bool CountsWonBattles(int id_lut_black_box_goal) {
    const Shared<LUTBlackBoxGoal>* row = WWWServer::instance()->dicLUTBlackBoxGoal.Find(id_lut_black_box_goal);
    return row && Rules::CountsWonBattles((*row)->black_box_type);
}

// Hands out the kept list itself and not a copy, so what NoteCollected and NoteReached change is
// seen by everyone who reads `tempEventoutput`. Callers must test for an empty result, and then
// for the page they want.
Shared<SubRewEvent> KeptRewards() {
    const Shared<ReqEventOutput>& kept = WWWServer::instance()->tempEventoutput;
    return kept ? kept->arr_event : Shared<SubRewEvent>{};
}

void KeepRewards(ReqEventOutput& reply) {
    // A reply without rewards leaves the former list in place, so one poor answer doesn't wipe
    // what the pages show.
    if (reply.arr_event) WWWServer::instance()->tempEventoutput = Make<ReqEventOutput>(reply);
}

// Rewards of the accumulated pages stay among those that were reached.
template <class Page>
void Collect(const Shared<Page>& page, int id_reward, bool accumulated = false) {
    if (!page) return;
    // On a plain page the id moves from one list to the other: with 5 and 7 waiting, collecting 7
    // leaves 5 waiting and puts 7 among the collected. On an accumulated page 7 ends up in both
    // lists, so there the collected list has to be looked at to tell whether it is still open.
    if (!accumulated) page->ids_get_reward.Remove(id_reward);
    page->ids_got_reward.push_back(id_reward);
}

// Brings the kept list up to date after a claim, without asking for it again. The page is chosen
// by `type` alone, not by which request made the claim. The attendance pages have a single flag to
// clear, the others lists of ids.
void NoteCollected(EEventReward type, int id_reward) {
    const Shared<SubRewEvent> rewards = KeptRewards();
    if (!rewards) return;
    switch (type) {
        case EEventReward::AttendNewbie:
            if (rewards->attend_newbie) rewards->attend_newbie->haveReward = false;
            break;
        case EEventReward::AttendMonthly:
            if (rewards->attend_monthly) rewards->attend_monthly->haveReward = false;
            // Stands outside the test above it, so the count rises even when the monthly page is
            // missing from the kept list. It does need the game's manager to exist.
            if (GameManager::IsCreate()) GameManager::instance()->uiKiv->AddMontlyAccCount();
            break;
        case EEventReward::FirstPurchase: break;  // ScrollViewNewEvent notes that.
        case EEventReward::Levelup: Collect(rewards->levelup, id_reward); break;
        case EEventReward::Stay: Collect(rewards->stay, id_reward); break;
        case EEventReward::AccAttendMonthly: Collect(rewards->acc_attend_monthly, id_reward, true); break;
        case EEventReward::AccAd: Collect(rewards->acc_ad, id_reward, true); break;
    }
}

void NoteReached(int id_reward) {
    const Shared<SubRewEvent> rewards = KeptRewards();
    // An id that is already waiting ends the call here, so it is neither listed twice nor drawn
    // again.
    if (!rewards || !rewards->stay || rewards->stay->ids_get_reward.Contains(id_reward)) return;
    rewards->stay->ids_get_reward.push_back(id_reward);
    if (GameManager::IsCreate()) GameManager::instance()->uiKiv->Redraw();
}

// The table lists them by rising time.
void ReportReachedTimes(const NxStay& rewards) {
    const Ref<WWWServer> server = WWWServer::instance();
    for (const auto& [id, row] : server->dicLUTStay) {
        // Leaving the loop, not just skipping the row, relies on the rising order. With 600 spent
        // and rows at 300, 600 and 1200, the first two are looked at and the third ends the walk.
        // The second test stops the walk when the last time answered for is no less than the time
        // spent.
        if (server->stay_time < row->stay_time || server->stay_send_time >= server->stay_time) return;
        // Needed because the time spent usually lies between two rows: at 700, with 600 answered
        // for, the walk starts over and must pass by what is waiting or collected.
        if (rewards.ids_get_reward.Contains(id) || rewards.ids_got_reward.Contains(id)) continue;
        // The time is copied into the callback, which may run after the loop has moved on. It
        // hears failed replies too: the time is noted for any reply, but the reward is listed only
        // when `rst` is 1.
        server->DoEventGetReward(EEventReward::Stay, id, [server, id, time = row->stay_time](BaseOutput& reply) {
            server->stay_send_time = time;
            if (reply.rst == 1) NoteReached(id);
        });
    }
}

}  // namespace

void EventRequests::DoTutorialStep(int tutorial_step, Reply<DoTutorialStepOutput> done, const std::string& userName,
                                   Refused refused) {
    Post({"do_tutorial_step.php", {.heardInBattle = true}}, {{"tutorial_step", tutorial_step}, {"user_name", userName}},
         done, refused, {.before = UnpackStory<DoTutorialStepOutput>});
}

void EventRequests::DoEventComplete(int id_event, Reply<DoEventCompleteOutput> done, Refused refused) {
    const int id_lut_event = EventManager::instance()->GetLutEventId(id_event);
    ReplySteps<DoEventCompleteOutput> replySteps{.before = UnpackStory<DoEventCompleteOutput>};
    // Both ends belong to the range: 190 and 362 have the sector refreshed, 189 and 363 don't. The
    // `after` step is left empty for all other events.
    if (id_lut_event >= kFirstSectorEvent && id_lut_event <= kLastSectorEvent)
        replySteps.after = [](DoEventCompleteOutput&) { SectorManager::instance()->ReqSectorRefreshUserDeath(); };
    Post({"do_event_complete.php", {.heardInBattle = true}}, {{"id_event", id_event}}, done, refused, replySteps);
}

void EventRequests::ReqBlackBox(int start_idx, int list_num, Reply<ReqBlackBoxOutput> done,
                                std::function<void()> action, Refused refused) {
    Post("sc_black_box.php", {{"start_idx", start_idx}, {"list_num", list_num}}, done, refused,
         {.after = Then<ReqBlackBoxOutput>(action)});
}

void EventRequests::DoBlackBoxCheck(const BlackBoxQueueData& qData, Reply<DoBlackBoxCheckOutput> done,
                                    Refused refused) {
    // The milestone is told before the request is posted, whatever the server then answers.
    // Mission 27 sends "Repair 2", while mission 8 has no row and sends nothing. The numbers in
    // the table differ, so one call sends at most one name.
    for (const auto& [mission, name] : kMilestones)
        if (mission == qData.id_lut_black_box) WWWServer::instance()->SendEventSingular(name);
    // For a goal that counts won battles `value_1` is 1, whatever the queue holds: a have_value of
    // 5 goes out as 1. For other goals it goes out as 5.
    Post({"do_black_box_check.php", {.heardInBattle = true}},
         {{"id_black_box", qData.id_black_box},
          {"id_lut_black_box", qData.id_lut_black_box},
          {"id_lut_black_box_goal", qData.id_lut_black_box_goal},
          {"value_1", CountsWonBattles(qData.id_lut_black_box_goal) ? 1 : qData.have_value}},
         done, refused, {.before = UnpackStory<DoBlackBoxCheckOutput>});
}

void EventRequests::DoBlackBoxGetRwd(int id_black_box, int end_idx, int list_num, Reply<DoBlackBoxGetRwdOutput> done,
                                     Refused refused) {
    Post("do_black_box_get_rwd.php", {{"id_black_box", id_black_box}, {"end_idx", end_idx}, {"list_num", list_num}},
         done, refused, {.loading = true});
}

void EventRequests::ReqEvent(Reply<ReqEventOutput> done, Refused refused) {
    // The list is kept after `done` has run, so `done` should read the reply it is given:
    // `tempEventoutput` still holds the former list at that moment.
    Post("sc_event.php", {CcLevel()}, done, refused, {.after = KeepRewards});
}

void EventRequests::DoEventGetReward(EEventReward event_type, int id_reward, Reply<BaseOutput> done, Refused refused) {
    // Because the reply is unchecked, a `done` passed here has to test `rst` itself, as
    // ReportReachedTimes does.
    Post({"do_event_get_reward.php", kChangesNothing}, {{"event_type", event_type}, {"id_reward", id_reward}}, done,
         refused, {.unchecked = true});
}

void EventRequests::DoEventGotReward(EEventReward event_type, int id_reward, bool show_ad,
                                     Reply<DoEventGotRewardOutput> done, Refused refused) {
    // Runs before `done`, so a page that redraws itself there already sees the reward as
    // collected.
    const auto note = [=](DoEventGotRewardOutput&) { NoteCollected(event_type, id_reward); };
    Post({"do_event_got_reward.php", {.repeatable = show_ad, .changesStocks = true}},
         {{"event_type", event_type}, {"id_reward", id_reward}, {"show_ad", show_ad}}, done, refused,
         {.before = note, .loading = true});
}

// Ids stay among the reached ones only for AccAttendMonthly and AccAd. Another type passed here
// would be noted by the rule of its own page.
void EventRequests::DoEventGotRewardAcc(EEventReward event_type, int id_reward, Reply<DoEventGotRewardOutput> done,
                                        Refused refused) {
    const auto note = [=](DoEventGotRewardOutput&) { NoteCollected(event_type, id_reward); };
    Post({"do_event_got_reward_acc.php", {.changesStocks = true}},
         {{"event_type", event_type}, {"id_reward", id_reward}}, done, refused, {.before = note, .loading = true});
}

void EventRequests::ReqStay() {
    const Reply<ReqStayOutput> arrived = [](ReqStayOutput& reply) {
        const Shared<SubRewEvent> rewards = KeptRewards();
        // Until a list with a stay page is kept, nothing below happens and `stay_time` keeps its
        // old value. The reply's own success is tested here because the request is unchecked.
        if (reply.rst != 1 || !rewards || !rewards->stay) return;
        WWWServer& server = *WWWServer::instance();
        if (reply.stay < server.stay_time) {  // A new day has begun, and has gifts of its own.
            // With 3600 answered for yesterday and 60 spent today, ReportReachedTimes would stop
            // at once, and go on doing so until today's time passed 3600.
            server.stay_send_time = 0;
            if (GameManager::IsCreate()) GameManager::instance()->sendReqEvent = false;
        }
        // Must come before the report, which reads the time from the server object and not from
        // the reply.
        server.stay_time = reply.stay;
        ReportReachedTimes(*rewards->stay);
    };
    // Notes when the request left, not when it was answered.
    WWWServer::instance()->send_time = Clock::Now();
    Post({"sc_stay.php", {.polled = true, .heardInBattle = true}}, {}, arrived, {}, {.unchecked = true});
}

void EventRequests::ReqRumor(Reply<ReqRumorOutput> done, Refused refused) { Post("sc_rumor.php", {}, done, refused); }

void EventRequests::DoCheckNoticeRumor(int id_lut_rumor) {
    Post({"do_check_notice_rumor.php", kChangesNothing}, {{"id_lut_rumor", id_lut_rumor}});
}

void EventRequests::DoCheckNoticeBlackBox(int id_lut_black_box) {
    Post({"do_check_notice_black_box.php", kChangesNothing}, {{"id_lut_black_box", id_lut_black_box}});
}

void EventRequests::DoCheckNoticeBattleLog(int id_pvp_result) {
    Post({"do_check_notice_battle_log.php", kChangesNothing}, {{"id_pvp_result", id_pvp_result}});
}

void EventRequests::DoCheckMail(int id_mail) {
    Post({"do_check_notice_mail.php", kChangesNothing}, {{"id_mail", id_mail}});
}

void EventRequests::DoCheckBlackboxCompleteNotice() {
    Post({"do_check_black_box_complete_notice.php", kChangesNothing}, {});
}

void EventRequests::ReqMailBox(int start_idx, int list_num, Reply<ReqMailBoxOutput> done, std::function<void()> action,
                               Refused refused) {
    Post("sc_mail_box.php", {{"start_idx", start_idx}, {"list_num", list_num}}, done, refused,
         {.after = Then<ReqMailBoxOutput>(action)});
}

void EventRequests::DoGetMail(int id_mail, int end_idx, int list_num, Reply<DoGetMailOutput> done, Refused refused) {
    // A `list_num` of 0 doubles as the sign for this case and turns `loading` off, so a caller
    // that shows an ordinary mail page must pass a real page size, such as 20.
    const bool fromFreighter = list_num == 0;  // What it brings is shown ahead.
    Post("do_get_mail.php", {{"id_mail", id_mail}, {"end_idx", end_idx}, {"list_num", list_num}}, done, refused,
         {.loading = !fromFreighter});
}

void EventRequests::ReqArrestList(Reply<ReqArrestListOutput> done, Refused refused) {
    // Fills `arr_Parts` from the packed data before `done`, which can then use the wanted ship's
    // parts directly.
    const auto unpack = [](ReqArrestListOutput& reply) {
        reply.arr_Parts = PackedParts::OfWantedShip(reply.ret_parts_data);
    };
    Post("sc_arrest_list.php", {}, done, refused, {.before = unpack});
}

void EventRequests::DoArrestGetMission(int id_lut_arrest, Reply<DoArrestGetMissionOutput> done, Refused refused) {
    Post({"do_arrest_get_mission.php", {.heardInBattle = true}}, {{"id_lut_arrest", id_lut_arrest}}, done, refused,
         {.loading = true});
}

void EventRequests::DoArrestGetAccRwd(int id_lut_arrest_acc_rwd, Reply<BaseOutput> done, Refused refused) {
    Post("do_arrest_get_acc_rwd.php", {{"id_lut_arrest_acc_rwd", id_lut_arrest_acc_rwd}, LanguageCode()}, done, refused,
         {.loading = true});
}
