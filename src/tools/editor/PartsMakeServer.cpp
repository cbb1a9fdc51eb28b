/*
 * Sends the ship editor's requests and turns the answers into typed replies. A Req or Do method
 * builds its fields and goes through Ask, which wraps the caller's callback in one that reads the
 * body; POST then starts the exchange, and a routine waits for it frame by frame. Change is an Ask
 * whose caller needs no data back. Failures surface at two levels: WaitForRequest reports a lost
 * connection, the reader in Ask an unreadable or refused reply. OnCreate must have run before the
 * first request, since Ask puts cur_server in front of the script's name.
 */
#include "tools/editor/PartsMakeServer.h"

#include "engine/app/Http.h"
#include "net/EcodeManager.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Envelope.h"
#include "shared/Limits.h"
#include "shared/Settings.h"

template struct Registered<PartsMakeServer>;

namespace {

constexpr float kSecondsBeforeSpinner = 0.1f;
// Built ships send the first three entries of Craft; index 3 is the fourth type, which is the
// monsters' own.
constexpr size_t kBuiltCraftTypes = 3, kMonsterCraftIndex = 3;

// The address and the error go to the log alone; the popup shows a general text. Ask also ends
// here when it can't read a body, and then passes the script's name as the address.
void ShowLostRequest(const std::string& url, const std::string& error) {
    Log::Warn("[ERROR MSG] ", error, " / url : ", url);
    PopupManager::instance()->OpenBasePopup(Localized("STRKEY#ERR#INTERNETCONNECT"));
}

// Keys count from 1 and entries from 0: with types = 3 this adds itct_1_num to itct_3_num, then
// itct_1_level to itct_3_level. The arrays hold four entries, so types must not exceed 4.
void AddCraftFields(JsonObject& fields, const PartsMakeServer::Craft& craft, size_t types) {
    for (size_t i = 0; i < types; ++i) fields.Add(Concat("itct_", i + 1, "_num"), craft.counts[i]);
    for (size_t i = 0; i < types; ++i) fields.Add(Concat("itct_", i + 1, "_level"), craft.levels[i]);
}

// The keys of a part end in its index, counted from 0. A smaller number of keys sends just the
// front of kEtPartsKeys, so the order of that table matters.
void AddPartFields(JsonObject& fields, const List<EtParts>& parts, size_t keys = kEtPartsKeys.size()) {
    fields.Add("parts_num", parts.Count());
    for (size_t i = 0; i < parts.size(); ++i)
        for (size_t key = 0; key < keys; ++key)
            fields.Add(Concat(kEtPartsKeys[key].key, i), parts[i].*kEtPartsKeys[key].field);
}

void AddSectorFields(JsonObject& fields, const List<int>& sectors) {
    fields.Add("appear_sector_num", sectors.Count());
    for (size_t i = 0; i < sectors.size(); ++i) fields.Add(Concat("appear_sector_", i), sectors[i]);
}

JsonObject NpcFields(const List<int>& sectors, const PartsMakeServer::Ship& ship, int npc_type, int npc_sub_type,
                     int is_show_sector) {
    JsonObject fields{{"id_ai_user", ship.id_ai_user},
                      {"ai_level", ship.ai_level},
                      {"npc_type", npc_type},
                      {"npc_sub_type", npc_sub_type},
                      {"name", ship.name}};
    AddCraftFields(fields, ship.craft, kBuiltCraftTypes);
    AddPartFields(fields, ship.parts);
    AddSectorFields(fields, sectors);
    return fields.Add("is_show_sector", is_show_sector).Add("id_painting", ship.id_painting);
}

}  // namespace

void PartsMakeServer::OnCreate() {
    MonoSingleton::OnCreate();
    cur_server = Settings::Get().server_3;
}

void PartsMakeServer::POST(const std::string& url, const std::optional<JsonObject>& fields, PostReturnStringDel done,
                           bool Encrypt) {
    // Fields that are present but empty still make a POST. For a GET there is nothing to encrypt,
    // and Encrypt has no effect.
    const std::string json = fields ? fields->ToJson() : "";
    const Shared<HttpExchange> exchange =
        fields ? Http::Post(url, {{"p", Encrypt ? Envelope::EncryptString(json) : json}}) : Http::Get(url);
    // POST returns at once; the routine's share of the exchange keeps it alive until the answer is
    // in.
    StartRoutine(&PartsMakeServer::WaitForRequest, exchange, std::move(done));
}

Routine PartsMakeServer::WaitForRequest(Shared<HttpExchange> exchange, PostReturnStringDel done) {
    PopupManager::instance()->OpenLoadingPopup(kSecondsBeforeSpinner);
    while (!exchange->done) co_await NextFrame{};
    // Closed before done runs, so that it can't interfere with a request or popup which done
    // starts.
    PopupManager::instance()->CloseLoadingPopup();
    if (exchange->Succeeded()) done(exchange->body);
    else ShowLostRequest(exchange->url, exchange->error);
}

// The reader runs long after this call has returned. It copies done, but of script it keeps just
// the pointer, so script must be a literal or something else that outlives the request.
template <class T>
void PartsMakeServer::Ask(const char* script, const std::optional<JsonObject>& fields, Reply<T> done,
                          Encrypted encrypted) {
    const auto read = [script, done, encrypted](const std::string& body) {
        // Reply and Both decrypt the answer; they differ only in whether the fields are encrypted
        // too. A failed decryption leaves no text and is treated like bad JSON.
        const std::optional<std::string> text = encrypted == Encrypted::Nothing ? body : Envelope::DecryptString(body);
        T reply;
        if (!text || !FromJson(*text, reply)) return ShowLostRequest(script, "The reply can't be read");
        Limits::Apply(reply);
        // Only rst 1 reaches the caller. Any other value is shown as a message made from the
        // reply's codes and text.
        if (reply.rst == 1) done(reply);
        else EcodeManager::instance()->EcodeMsg(reply.ecode, reply.ecode_detail, reply.msg);
    };
    POST(cur_server + script, fields, read, encrypted == Encrypted::Both);
}

void PartsMakeServer::Change(const char* script, const JsonObject& fields, Action done, Encrypted encrypted) {
    // Spelled out with its type, because Ask can't deduce T from a bare lambda.
    const Reply<BaseOutput> changed = [done](BaseOutput&) { done(); };
    Ask(script, fields, changed, encrypted);
}

// The empty braces are an empty optional, not an empty JsonObject, so the lists are fetched with a
// GET.
void PartsMakeServer::ReqNpcList(Reply<ReqEtNpcListOutput> done) { Ask("et_sc_npc_list.php", {}, done); }
void PartsMakeServer::ReqEventList(Reply<ReqEtNpcListOutput> done) { Ask("et_sc_eventship_list.php", {}, done); }
void PartsMakeServer::ReqMonsterList(Reply<ReqEtMonsterListOutput> done) { Ask("et_sc_monster_list.php", {}, done); }
void PartsMakeServer::ReqDummyUserList(Reply<ReqEtDummyUserListOutput> done) {
    Ask("et_sc_dummy_user_list.php", {}, done);
}
void PartsMakeServer::ReqColonyList(Reply<ReqEtColonyListOutput> done) {
    Ask("et_sc_editor_colony_list.php", {}, done);
}
void PartsMakeServer::ReqWantedList(Reply<ReqEtWantedListOutput> done) {
    Ask("et_sc_wanted_list.php", {}, done, Encrypted::Reply);
}

void PartsMakeServer::ReqNpc(int id_ai_user, Reply<ReqEtNpcOutput> done) {
    Ask("et_sc_npc.php", JsonObject{{"id_ai_user", id_ai_user}}, done);
}
void PartsMakeServer::ReqEvent(int id_ai_user, Reply<ReqEtNpcOutput> done) {
    Ask("et_sc_eventship.php", JsonObject{{"id_ai_user", id_ai_user}}, done);
}
void PartsMakeServer::ReqMonster(int id_ai_user, Reply<ReqEtMonsterOutput> done) {
    Ask("et_sc_monster.php", JsonObject{{"id_ai_user", id_ai_user}}, done);
}
void PartsMakeServer::ReqDummyUser(int id_ai_user, Reply<ReqEtDummyUserOutput> done) {
    Ask("et_sc_dummy_user.php", JsonObject{{"id_ai_user", id_ai_user}}, done);
}
void PartsMakeServer::ReqColony(int id_editor_colony, Reply<ReqEtColonyOutput> done) {
    Ask("et_sc_editor_colony.php", JsonObject{{"id_editor_colony", id_editor_colony}}, done);
}

void PartsMakeServer::DoAddNpc(const List<int>& sectors, const Ship& ship, int npc_type, int npc_sub_type,
                               int is_show_sector, Action done) {
    Change("et_do_add_npc.php", NpcFields(sectors, ship, npc_type, npc_sub_type, is_show_sector), done);
}

void PartsMakeServer::DoAddEventShip(const List<int>& sectors, const Ship& ship, int npc_type, int is_show_sector,
                                     Action done) {
    // Event ships share the fields of NPCs but have no sub type to choose, so it goes out as 0.
    Change("et_do_add_eventship.php", NpcFields(sectors, ship, npc_type, 0, is_show_sector), done);
}

// The monsters' own craft travel as the first type.
void PartsMakeServer::DoAddMonster(const List<int>& sectors, const Ship& ship, int monster_sub_type, int is_show_sector,
                                   Action done) {
    // AddCraftFields would put entry 0 under type 1, so the two craft fields are written by hand:
    // counts of {0, 0, 0, 5} go out as itct_1_num = 5.
    JsonObject fields{{"id_ai_user", ship.id_ai_user},
                      {"ai_level", ship.ai_level},
                      {"monster_sub_type", monster_sub_type},
                      {"name", ship.name},
                      {"itct_1_num", ship.craft.counts[kMonsterCraftIndex]},
                      {"itct_1_level", ship.craft.levels[kMonsterCraftIndex]}};
    AddPartFields(fields, ship.parts);
    AddSectorFields(fields, sectors);
    fields.Add("is_show_sector", is_show_sector).Add("id_painting", ship.id_painting);
    Change("et_do_add_monster.php", fields, done);
}

void PartsMakeServer::DoAddDummyUser(const Ship& ship, int is_show_sector, Action done) {
    JsonObject fields{{"id_ai_user", ship.id_ai_user}, {"ai_level", ship.ai_level}, {"name", ship.name}};
    AddCraftFields(fields, ship.craft, kBuiltCraftTypes);
    AddPartFields(fields, ship.parts);
    fields.Add("is_show_sector", is_show_sector).Add("id_painting", ship.id_painting);
    Change("et_do_add_dummy_user.php", fields, done);
}

void PartsMakeServer::DoAddColony(const List<EtParts>& parts, int id_editor_colony, int colony_type, int colony_level,
                                  const std::string& name, Action done) {
    JsonObject fields{{"id_editor_colony", id_editor_colony},
                      {"colony_type", colony_type},
                      {"colony_level", colony_level},
                      {"name", name}};
    // A colony's parts go without equipment: the keys stop before it.
    AddPartFields(fields, parts, kEtPartsKeysBeforeEquipment);
    Change("et_do_add_editor_colony.php", fields, done);
}

void PartsMakeServer::DoAddWanted(const Ship& ship, int id_wanted, Action done) {
    JsonObject fields{{"id_ai_user", ship.id_ai_user}, {"ai_level", ship.ai_level}, {"name", ship.name}};
    // Wanted ships send all four types, not just the three of built ships.
    AddCraftFields(fields, ship.craft, ship.craft.counts.size());
    AddPartFields(fields, ship.parts);
    fields.Add("id_wanted", id_wanted).Add("id_painting", ship.id_painting);
    Change("et_do_add_wanted.php", fields, done, Encrypted::Both);
}

void PartsMakeServer::DoDelDummyUser(int id_ai_user, Action done) {
    Change("et_do_del_ai_user.php", {{"id_ai_user", id_ai_user}}, done);
}
