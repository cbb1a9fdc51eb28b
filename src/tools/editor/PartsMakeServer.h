// The ship editor's requests. They go to a server address of their own, without a session, a queue or a second try, and
// as plain JSON; only what concerns wanted ships is encrypted. Several can be under way at once. A caller hears only of
// success; a refusal or a lost connection is shown in a popup.
#pragma once

#include "core/Action.h"
#include "core/MonoSingleton.h"
#include "net/Requests.h"
#include "shared/replies/EditorReplies.h"

class PartsMakeServer : public MonoSingleton<PartsMakeServer> {
public:
    using PostReturnStringDel = std::function<void(const std::string& text)>;
    // Interceptors by type, from type 1 on.
    struct Craft {
        std::array<int, 4> counts{}, levels{};
    };
    // What the uploads of all ships have in common.
    struct Ship {
        List<EtParts> parts;
        int id_ai_user = 0;  // of the design that it replaces; 0: a new one
        int ai_level = 0;
        std::string name;
        Craft craft;
        int id_painting = 0;
    };

    std::string cur_server;  // the QA server's address; it does not follow the player's choice of a server

    void ReqNpcList(Reply<ReqEtNpcListOutput> done);
    void ReqEventList(Reply<ReqEtNpcListOutput> done);
    void ReqMonsterList(Reply<ReqEtMonsterListOutput> done);
    void ReqDummyUserList(Reply<ReqEtDummyUserListOutput> done);
    void ReqColonyList(Reply<ReqEtColonyListOutput> done);
    void ReqWantedList(Reply<ReqEtWantedListOutput> done);

    void ReqNpc(int id_ai_user, Reply<ReqEtNpcOutput> done);  // also for wanted ships
    void ReqEvent(int id_ai_user, Reply<ReqEtNpcOutput> done);
    void ReqMonster(int id_ai_user, Reply<ReqEtMonsterOutput> done);
    void ReqDummyUser(int id_ai_user, Reply<ReqEtDummyUserOutput> done);
    void ReqColony(int id_editor_colony, Reply<ReqEtColonyOutput> done);

    void DoAddNpc(const List<int>& sectors, const Ship& ship, int npc_type, int npc_sub_type, int is_show_sector,
                  Action done);
    void DoAddEventShip(const List<int>& sectors, const Ship& ship, int npc_type, int is_show_sector, Action done);
    void DoAddMonster(const List<int>& sectors, const Ship& ship, int monster_sub_type, int is_show_sector,
                      Action done);
    void DoAddDummyUser(const Ship& ship, int is_show_sector, Action done);
    void DoAddColony(const List<EtParts>& parts, int id_editor_colony, int colony_type, int colony_level,
                     const std::string& name, Action done);
    void DoAddWanted(const Ship& ship, int id_wanted, Action done);
    void DoDelDummyUser(int id_ai_user, Action done);  // deletes a design of any kind but a colony

    // Without fields it is a GET.
    void POST(const std::string& url, const std::optional<JsonObject>& fields, PostReturnStringDel done, bool Encrypt);

    void OnCreate() override;

    // Nothing calls these at present.
    void GET(const std::string& url, PostReturnStringDel done) { POST(url, {}, std::move(done), false); }

private:
    enum class Encrypted { Nothing, Reply, Both };
    template <class T>
    void Ask(const char* script, const std::optional<JsonObject>& fields, Reply<T> done,
             Encrypted encrypted = Encrypted::Nothing);
    void Change(const char* script, const JsonObject& fields, Action done, Encrypted encrypted = Encrypted::Nothing);
    Routine WaitForRequest(Shared<struct HttpExchange> exchange, PostReturnStringDel done);
};
