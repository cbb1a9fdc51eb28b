// The player's session with the game server: who is logged in, which server, the records that the server sent last, and
// every request of the game, a base class for each family.
#pragma once

#include "core/MonoSingleton.h"
#include "net/Requests.h"
#include "requests/BattleRequests.h"
#include "requests/EventRequests.h"
#include "requests/FormationRequests.h"
#include "requests/GuildRequests.h"
#include "requests/PartRequests.h"
#include "requests/PlayerRequests.h"
#include "requests/SectorRequests.h"
#include "requests/ShopRequests.h"
#include "requests/SocialRequests.h"
#include "shared/tables/StaticTables.h"

class ListChanges;
class RequestQueue;
struct HttpExchange;
struct NxBasic;
struct NxEquipSlotUnLock;
struct NxHomeData;
struct ReqEventOutput;
struct ReqLoginOutput;
struct ReqStayOutput;
struct ReqTranslateOutput;
struct ZIzedOutput;
enum class ENpc : int;

class WWWServer : public MonoSingleton<WWWServer>,
                  public StaticTables,
                  public PlayerRequests,
                  public PartRequests,
                  public ShopRequests,
                  public FormationRequests,
                  public EventRequests,
                  public BattleRequests,
                  public SectorRequests,
                  public SocialRequests,
                  public GuildRequests {
public:
    // Servers: two regions and the QA server. Their addresses are settings and end in "/nx/".
    std::string server_1, server_2, server_3;
    std::string cur_server;
    bool IsQAServer() const { return cur_server == server_3; }

    // The session
    std::string skey;
    int id_user = 0;
    std::string user_name;
    ENpc user_npc{2};
    std::string GetUserName();
    void SetUserName(const std::string& name);
    void ResetUserInfo();

    // What the server sent last
    Shared<NxBasic> nx_basic;
    Shared<NxHomeData> nx_home;
    Shared<ReqEventOutput> tempEventoutput;
    OrderedMap<int, Shared<NxEquipSlotUnLock>> dicEquipSlotUnLock;  // by slot
    int my_tier = 0, my_medal = 0, my_rank = 0;
    int id_battle_object = 0, raid_damaged_hp = 0;
    List<int> arr_growth_ura;

    // The clock since the basic record came, and the countdowns that it announced
    int64_t gameStartTime = 0;
    int gameIngTime = 0;
    int GetWorldQuestTime() const;
    void SetWorldQuestTime(int seconds);
    int GetSpecialShopTime() const;

    // Time spent in the game, which earns rewards
    int stay_time = 0, stay_send_time = 0;  // the latter: of the last reward that was reached
    float send_time = -1;
    int GetStayTime() const;

    // Before logging in: the server's version, the tables, and the texts that are newer than the game. A failure offers
    // to try again, so `done` is called in the end. Progress ends with done == total, at once with (0, 0) when nothing
    // changed.
    using Progress = std::function<void(int done, int total)>;
    bool bLoadData = false;  // the tables of the present server are there; whoever waited for them sets it
    void GetServerVersion(std::function<void(int version)> done);
    void VersionAndLutCheck(Progress progress);
    void CheckReqTranslate(std::function<void()> done);

    // Logging in
    bool bNewGuestAcctount = false;
    int tempsocialtype = 0;
    std::string tempsocialid;
    std::string pushToken;
    void ReqLogin(int login_type, const std::string& input_id, const std::string& push_token,
                  Reply<ReqLoginOutput> done, Refused refused = {});
    void DoSocialIDAdd(int social_type, const std::string& social_id, int id_replace, Reply<BaseOutput> done,
                       Refused refused = {});
    void DoUpdatePush(bool bPushOn);
    void ReLogin();
    void ReLogin(int type, const std::string& id);
    void ReLoad();
    void LogOut();

    // Notes for the server and for whoever counts. An event without a detail counts once on this device.
    void DoLogging(int type, const std::string& text);
    void SendEventSingular(const std::string& event);
    void SendEventSingular(const std::string& event, const std::string& detail);
    void ResumeAllTrackingSingular();

    // How requests travel; the families write them with Post (Requests.h).
    void POST2(WWWQueueData data);
    void ClearRequest() {}  // does nothing: what an earlier session has sent ends by itself
    void CheckAndMoveScene();
    void GoBackLoginScene();
    bool MoreChangesAreWaiting() const;  // behind the one that is being answered (RequestQueue.h)
    bool HasToldOfLoss() const;          // The player hasn't read yet that an answer got lost. OK asks again.
    // The game doesn't know what the server holds, because of an answer that a battle kept from it or that got lost
    // meanwhile. A new login tells, once the battle is over.
    bool bMissedChange = false;

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnQuit() override;

    // Nothing calls these at present.
    // For developers who try a server: how it takes a map, and letters beyond ASCII in both directions.
    void TestTestddd();
    bool IsKoreanServer() const { return false; }
    ENpc GetUserProfilePic() const { return user_npc; }
    void SetUserProfilePic(ENpc portrait) { user_npc = portrait; }
    // The tables as the last check has left them on this device, without asking the server.
    void OnLoadLutWhenNoneServer();
    void DeleteAllLUTFile();
    void DoUpdateLanguage() {}  // does nothing: the settings tell the server by DoChangeInfo
    void arr_test(std::function<void(const std::string& reply)> done);
    void ZIzedVecrsion(Reply<ZIzedOutput> done, Refused refused = {});
    static void LogPrint(const std::string& name, const void* object);  // whether there is such an object
    void GET(const std::string& /*url*/, const std::function<void(const std::string&)>&) {}  // does nothing
    Routine NextWWWQueue();                                                                  // only waits a moment

private:
    Routine CoTimer();
    Routine CoReqStay();
    void OnTokenReceived(const std::string& token);
    void OnMessageReceived() {}  // does nothing: while the game runs, the player needs no reminder
    void ReqTranslate(int translate_version, Reply<ReqTranslateOutput> done, std::function<void()> again);
    Routine CoPost(WWWQueueData data, Shared<ListChanges> lists);
    Routine CoPOST2(WWWQueueData data);
    Routine CoPostInTurn(WWWQueueData data, Shared<RequestQueue> queue);
    Shared<RequestQueue> changes;
    Shared<ListChanges> listChanges;
    bool IsOutdated(const WWWQueueData& data) const;
    void NoteStocks(const WWWQueueData& data, const std::string& text);
    void RequestSuccess(const WWWQueueData& data, const HttpExchange& reply);
    void RequestFail(const WWWQueueData& data, const std::string& error);
    void AskAgainAfterMessage(WWWQueueData data);
    Routine CoAskAgainAfterMessage();
    Routine CoLogInAfterMessage();
    std::vector<WWWQueueData> unanswered;   // They go out again once the player has read that answers got lost.
    std::set<std::string> lostBeforeLogin;  // scripts for whose answer she has logged in anew
    void ReqParts(ReqLoginOutput login, Reply<ReqLoginOutput> done, Refused refused);
    struct TableRun;
    Shared<TableRun> tableRun;  // the latest check
    void CheckAgain(const Shared<TableRun>& run);
    void LoadTables(const Shared<TableRun>& run, const std::string& changed);
    void ReqTable(const Shared<TableRun>& run, int idx);
    void SendSingular(const std::string& event);
};
