// The story with its events and missions, rewards for coming back and for growing, notices, mail and the wanted list.
#pragma once

#include "net/Requests.h"

struct BlackBoxQueueData;
struct DoArrestGetMissionOutput;
struct DoAttendContinueOutput;
struct DoAttendOutput;
struct DoBlackBoxCheckOutput;
struct DoBlackBoxGetRwdOutput;
struct DoEventCompleteOutput;
struct DoEventGotRewardOutput;
struct DoGetMailOutput;
struct DoTutorialStepOutput;
struct ReqArrestListOutput;
struct ReqBlackBoxOutput;
struct ReqEventOutput;
struct ReqMailBoxOutput;
struct ReqRumorOutput;
struct ReqServerModalOutput;

// Which page of the events a reward stands on.
enum class EEventReward {
    AttendNewbie = 1,
    AttendMonthly = 2,
    Levelup = 3,
    Stay = 4,
    FirstPurchase = 5,
    AccAttendMonthly = 6,
    AccAd = 7
};

class EventRequests : protected Requests {
public:
    // The story, which replies carry in packed texts: an empty one means no events, but no list of missions or cards
    static List<Shared<NxEvent>> GetEventList(std::string_view ret_event);
    static List<Shared<BlackBox>> GetBlackBoxList(std::string_view ret_black_box);
    static List<Shared<QuestModal>> GetQuestModalList(std::string_view ret_quest_modal);
    void DoTutorialStep(int tutorial_step, Reply<DoTutorialStepOutput> done, const std::string& userName,
                        Refused refused = {});
    void DoEventComplete(int id_event, Reply<DoEventCompleteOutput> done, Refused refused = {});

    // Missions. Lists are asked for in pages that start at 1; `action` follows `done`.
    void ReqBlackBox(int start_idx, int list_num, Reply<ReqBlackBoxOutput> done, std::function<void()> action = {},
                     Refused refused = {});
    void DoBlackBoxCheck(const BlackBoxQueueData& qData, Reply<DoBlackBoxCheckOutput> done, Refused refused = {});
    void DoBlackBoxGetRwd(int id_black_box, int end_idx, int list_num, Reply<DoBlackBoxGetRwdOutput> done,
                          Refused refused = {});

    // Rewards. The last good list is kept in `tempEventoutput`, and collecting a reward changes it there.
    void ReqEvent(Reply<ReqEventOutput> done, Refused refused = {});
    // A level or a time has been reached. `done` hears of every reply, and no message is shown.
    void DoEventGetReward(EEventReward event_type, int id_reward, Reply<BaseOutput> done, Refused refused = {});
    void DoEventGotReward(EEventReward event_type, int id_reward, bool show_ad, Reply<DoEventGotRewardOutput> done,
                          Refused refused = {});
    void DoEventGotRewardAcc(EEventReward event_type, int id_reward, Reply<DoEventGotRewardOutput> done,
                             Refused refused = {});
    // Tells that the player is here, and which rewards for the time spent have been reached.
    void ReqStay();

    // Notices and rumours. What the player has seen is told without waiting for an answer.
    void ReqRumor(Reply<ReqRumorOutput> done, Refused refused = {});
    void DoCheckNoticeRumor(int id_lut_rumor);
    void DoCheckNoticeBlackBox(int id_lut_black_box);
    void DoCheckNoticeBattleLog(int id_pvp_result);
    void DoCheckMail(int id_mail);
    void DoCheckBlackboxCompleteNotice();

    // Mail
    void ReqMailBox(int start_idx, int list_num, Reply<ReqMailBoxOutput> done, std::function<void()> action = {},
                    Refused refused = {});
    void DoGetMail(int id_mail, int end_idx, int list_num, Reply<DoGetMailOutput> done, Refused refused = {});

    // The wanted list
    void ReqArrestList(Reply<ReqArrestListOutput> done, Refused refused = {});
    void DoArrestGetMission(int id_lut_arrest, Reply<DoArrestGetMissionOutput> done, Refused refused = {});
    void DoArrestGetAccRwd(int id_lut_arrest_acc_rwd, Reply<BaseOutput> done, Refused refused = {});

    // Nothing calls these at present.
    void DoAttendContinue(Reply<DoAttendContinueOutput> done, Refused refused = {});
    void DoAttend(Reply<DoAttendOutput> done, Refused refused = {});
    void ReqServerModal(Reply<ReqServerModalOutput> done, Refused refused = {});
    void DoCheckQuestModal(int id_lut_modal);
};
