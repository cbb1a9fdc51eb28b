/*
 * Answers the game's scripts from accounts held in memory and kept in one file. A request over
 * HTTP passes AnswerRequest, which sorts by path, then AnswerScript, which decrypts it and acts
 * out any trouble that was wished for, then Answer, which finds the player by her session, and
 * Run, which applies the rule and saves or undoes. Accounts, troubles and counters are shared
 * between requests and the methods that tests call, so one mutex guards them. The constructor
 * loads the file before Start can let requests in, and Stop saves once more and gives the file up.
 */
#include "server/GameServer.h"

#include <atomic>
#include <chrono>
#include <cstring>
#include <mutex>
#include <thread>

#include "engine/basics/Log.h"
#include "engine/basics/SteadyTime.h"
#include "engine/storage/Files.h"
#include "engine/storage/FolderLock.h"
#include "server/Accounts.h"
#include "server/HttpServer.h"
#include "server/Script.h"
#include "server/StateFile.h"
#include "server/rules/Numbers.h"
#include "server/rules/Soundness.h"
#include "server/rules/Time.h"
#include "server/tables/Tables.h"
#include "shared/Envelope.h"
#include "shared/tables/StaticTables.h"

namespace {

constexpr const char* kFolder = "/nx/";
// The time to read a request grows with the square of its fields. The largest design has fewer than these.
constexpr int kMostRequestFields = 20'000;

struct Trouble {
    enum class Kind { Refuse, Stall, Garbage, Nothing, BreakOff, HangUp, Status } kind;
    int ecode = 0, detail = 0, status = 0;
    double seconds = 0;
};

std::string Refused(const Refusal& refusal) {
    BaseOutput reply;
    reply.ecode = refusal.ecode;
    reply.ecode_detail = refusal.detail;
    reply.account = refusal.account;
    if (!refusal.msg.empty()) reply.msg = refusal.msg;
    return ToJson(reply);
}

// The ship editor speaks plain JSON, except about wanted ships. Its scripts ask for no session, which is safe only
// because the server listens on the loopback interface alone and turns web pages away.
bool IsRequestEncrypted(const std::string& script) {
    return !script.starts_with("et_") || script == "et_do_add_wanted.php";
}
bool IsReplyEncrypted(const std::string& script) {
    return IsRequestEncrypted(script) || script == "et_sc_wanted_list.php";
}

// A page in a browser on this machine could post to the scripts that need no session. It names its origin, or came by a
// name of its own that leads here.
bool ComesFromAPage(const HttpRequest& request) {
    const std::string host = request.Header("Host").value_or("");
    const std::string name = host.substr(0, host.rfind(':'));
    return request.Header("Origin") || (name != "127.0.0.1" && name != "localhost");
}

}  // namespace

struct GameServer::Inside {
    Inside(GameServer& owner, const Options& wanted) : server(owner), options(wanted) {}

    GameServer& server;
    const Options options;

    // Seconds that the server's clock runs before the device's. Atomic, because Pass and Now use
    // it without the lock.
    std::atomic<int64_t> ahead{0};
    mutable std::mutex lock;  // guards all that follows
    Accounts accounts;
    std::map<std::string, Trouble> troubles;
    std::map<std::string, int> calls;
    int missingFields = 0;
    std::optional<uint32_t> seed;
    std::map<std::string, uint32_t> answered;  // since it was seeded

    std::optional<FolderLock> inUse;  // two servers on one file would undo each other's changes

    StateFile state;

    static int64_t DeviceTime() { return static_cast<int64_t>(SteadyTime()); }
    int64_t Now() const { return DeviceTime() + ahead; }
    void Load() {
        if (options.file.empty()) return;
        // Taken before anything is touched: the next step removes half-written files, and one of
        // them could be what another server is just writing.
        inUse.emplace(options.file.string() + ".lock");
        Files::RemoveHalfWritten(std::filesystem::absolute(options.file).parent_path(), options.file.filename());
        state = StateFile(options.file);
        const StateFile::Found found = state.Read([this](const std::string& json) {
            accounts = {};
            if (!FromJson(json, accounts)) return false;
            MakeSound(accounts);
            return true;
        });
        if (found == StateFile::Found::Damaged) accounts = {};
        GoOnFromThen();
        if (found != StateFile::Found::Earlier && found != StateFile::Found::Damaged) return;
        accounts.damage = {Now(), found == StateFile::Found::Damaged};
        if (!Save()) throw std::runtime_error("The game can't be saved. Is the disk full?");
    }
    // Adds what has passed by the device's clock. When that was put back meanwhile, time goes on from where it was. And
    // once it is right again, the years by which it was wrong have not passed.
    void GoOnFromThen() {
        if (accounts.now == 0) return;
        const int64_t device = DeviceTime();
        // Older saves don't know what the device's clock said.
        int64_t then = accounts.deviceNow > 0 ? accounts.deviceNow : accounts.now;
        // putBack keeps the highest reading from before the clock was put back. Say it is 900, the
        // last save was made at 720 and the device now says 1000: counting from 900 adds 100
        // seconds, where counting from 720 would add 280.
        if (device < then) accounts.putBack = std::max(accounts.putBack, then);
        else if (accounts.putBack > 0 && device >= accounts.putBack) then = accounts.putBack;
        // Saved at 1000 with the device at 900, loaded with the device at 950: ahead is 1000 + 50
        // - 950 = 100, and the time is 1050. With the device put back to 700, nothing is added:
        // ahead is 300 and the time stays 1000.
        ahead = accounts.now + std::max<int64_t>(0, device - then) - device;
    }
    void NoteTime() {
        accounts.deviceNow = DeviceTime();
        if (accounts.deviceNow >= accounts.putBack) accounts.putBack = 0;
        accounts.now = accounts.deviceNow + ahead;
    }
    // False when the state can't be written, as on a full disk.
    bool Save() { return options.file.empty() || state.Write(ToJson(accounts)); }

    // The script's own trouble goes before the one for all scripts. It is returned as a copy, so
    // the lock is free again when AnswerScript acts on it, and a stalled script doesn't hold up
    // the others.
    std::optional<Trouble> TroubleWith(const std::string& script) {
        std::lock_guard guard(lock);
        ++calls[script];
        auto found = troubles.find(script);
        if (found == troubles.end()) found = troubles.find(kAllScripts);
        if (found == troubles.end()) return {};
        return found->second;
    }
    std::string Answer(const std::string& script, const std::string& json);
    std::string Run(const Script::Entry& entry, const std::string& script, Captain& player, const Asked& asked);
    HttpReply AnswerScript(const std::string& script, const std::string& field);
    HttpReply AnswerRequest(const HttpRequest& request);

    bool IsAllowed(const HttpRequest& request) const {
        const bool known = options.key.empty() || request.Header(kKeyHeader) == options.key;
        return known && !ComesFromAPage(request);
    }

    HttpServer http{[this](const HttpRequest& request) { return AnswerRequest(request); },
                    [this](const HttpRequest& request) { return IsAllowed(request); }};
    bool started = false;
};

std::string GameServer::Inside::Answer(const std::string& script, const std::string& json) {
    std::lock_guard guard(lock);
    for (int table = 0; table < StaticTables::kTableCount; ++table)
        if (StaticTables::url_db_lut[static_cast<size_t>(table)] == script) return TableText(table);
    const Script::Entry* entry = Script::Find(script);
    if (!entry) {
        Log::Error("the local server has no script ", script);
        return Refused({0, Why::Unexpected, {}});
    }
    // Each call has dice of its own, since requests that travel together arrive in any order.
    if (seed) Dice::Seed(*seed + static_cast<uint32_t>(std::hash<std::string>()(script)) + answered[script]++);
    // Each field has a colon of its own, so the count is never below the number of fields; colons
    // within texts count too. It must come before Asked, which parses the request.
    if (std::ranges::count(json, ':') > kMostRequestFields) return Refused({.msg = "The request is too large."});
    const Asked asked(script, json);
    NoteTime();
    accounts.advanced = options.advanced;
    accounts.tutorial = options.tutorial;
    accounts.ofOneGame = !options.key.empty();
    // IfSent, because scripts without a session may leave the key out, and that must not count as
    // a missing field.
    Captain* captain = accounts.BySession(asked.IfSent("skey").AsText());
    if (entry->whom == Script::For::Player && !captain) return Refused({91, Why::SessionOver, {}});

    const Accounts::Use use(accounts);
    // Stands in for the player where a script needs no session and none is valid; what a rule
    // writes there is dropped with it.
    Captain nobody;
    Captain& player = captain ? *captain : nobody;
    player.now = accounts.now;
    // Comes before Run takes its copy of the accounts, so what Settle changes stays even when the
    // request is refused.
    Settle(player);
    const std::string reply = Run(*entry, script, player, asked);
    missingFields += asked.Missing();
    return reply;
}

// A refused request leaves no trace: the rule works on the records, and the old ones come back.
std::string GameServer::Inside::Run(const Script::Entry& entry, const std::string& script, Captain& player,
                                    const Asked& asked) {
    // All of them: a script may have moved something from one player to another, or saved a design.
    const auto takeBack = [this, before = accounts] { accounts = before; };
    try {
        const std::string reply = entry.rule(player, asked);
        // One that only asks also counts her time on board.
        const bool changes = script.starts_with("do_") || script.starts_with("et_do_") || script == "sc_stay.php";
        // The throw is caught below, so a change that can't be written is undone and she is told.
        // What other scripts change stays in memory until the next save.
        if (changes && !Save()) throw Refusal{.msg = "The game can't be saved. Is the disk full?"};
        return reply;
    } catch (const Refusal& refusal) {
        // The assignment may replace the captain that player refers to, so player must not be used
        // after it.
        takeBack();
        return Refused(refusal);
    } catch (const std::exception& fault) {
        takeBack();
        Log::Error("the local server failed at ", script, ": ", fault.what());
        return Refused({0, Why::Unexpected, {}});
    }
}

// What asks for a script carries its request in the one field "p" of a form.
HttpReply GameServer::Inside::AnswerScript(const std::string& script, const std::string& field) {
    const std::optional<Trouble> trouble = TroubleWith(script);
    const auto json = IsRequestEncrypted(script) ? Envelope::DecryptString(field) : field;
    const auto reply = [&](const std::string& text) {
        return HttpReply{.body = IsReplyEncrypted(script) ? Envelope::EncryptString(text) : text};
    };
    const bool answerLost =
        trouble && (trouble->kind == Trouble::Kind::Nothing || trouble->kind == Trouble::Kind::BreakOff ||
                    trouble->kind == Trouble::Kind::HangUp);
    // The script runs and its changes stay; only the reply is thrown away. So a request that the
    // game repeats meets a server that has already done the work.
    if (answerLost && json) Answer(script, *json);
    if (trouble) switch (trouble->kind) {
            // The script does not run here, nor for Garbage and Status.
            case Trouble::Kind::Refuse: return reply(Refused({trouble->ecode, trouble->detail, {}}));
            case Trouble::Kind::Stall:
                std::this_thread::sleep_for(std::chrono::duration<double>(trouble->seconds));
                break;
            case Trouble::Kind::Garbage: return {.body = "<html>not a letter</html>"};
            case Trouble::Kind::Nothing: return {};
            case Trouble::Kind::BreakOff: return {.fate = HttpReply::Fate::BreaksOff};
            case Trouble::Kind::HangUp: return {.fate = HttpReply::Fate::NeverBegins};
            case Trouble::Kind::Status: return {.status = trouble->status};
        }
    if (!json) return {.status = 400};
    return reply(Answer(script, *json));
}

HttpReply GameServer::Inside::AnswerRequest(const HttpRequest& request) {
    const bool posted = request.method == "POST";
    if (request.path.starts_with(kFolder)) {
        const std::string script = request.path.substr(std::strlen(kFolder));
        // Only the reading scripts of the editor may be fetched with GET; a GET for do_npc.php
        // falls through to 404.
        const bool editorReads = request.method == "GET" && script.starts_with("et_sc_");
        if (posted || editorReads) return AnswerScript(script, request.FormField("p"));
    }
    if (posted && request.path == "/control" && options.controllable)
        return {.status = server.Control(request.Form()) ? 200 : 400};
    return {.status = 404};
}

GameServer::GameServer() : GameServer(Options{}) {}

GameServer::GameServer(const Options& options) : inside(std::make_unique<Inside>(*this, options)) { inside->Load(); }

GameServer::~GameServer() { Stop(); }

void GameServer::Seed(uint32_t seed) {
    std::lock_guard guard(inside->lock);
    inside->seed = seed;
    inside->answered.clear();
}

bool GameServer::Start(int port) { return inside->started = inside->http.Start(port); }

void GameServer::Stop() {
    if (!std::exchange(inside->started, false)) return;
    // Before the lock is taken, since requests still under way need it to finish.
    inside->http.Stop();
    std::lock_guard guard(inside->lock);
    inside->Save();
    // Given up only after the last save, or another server could read the older state.
    inside->inUse.reset();
}

std::string GameServer::Address() const { return inside->http.Address() + kFolder; }

// Nothing finishes here: the next request notes the moved time and settles the player by it.
void GameServer::Pass(int64_t seconds) { inside->ahead += seconds; }
int64_t GameServer::Now() const { return inside->Now(); }

static void Set(std::mutex& lock, std::map<std::string, Trouble>& troubles, const std::string& script,
                Trouble trouble) {
    std::lock_guard guard(lock);
    troubles[script] = trouble;
}
void GameServer::Refuse(const std::string& script, int ecode, int detail) {
    Set(inside->lock, inside->troubles, script, {.kind = Trouble::Kind::Refuse, .ecode = ecode, .detail = detail});
}
void GameServer::Stall(const std::string& script, double seconds) {
    Set(inside->lock, inside->troubles, script, {.kind = Trouble::Kind::Stall, .seconds = seconds});
}
bool GameServer::Stalls() const {
    std::lock_guard guard(inside->lock);
    return std::ranges::any_of(inside->troubles,
                               [](const auto& trouble) { return trouble.second.kind == Trouble::Kind::Stall; });
}
void GameServer::AnswerGarbage(const std::string& script) {
    Set(inside->lock, inside->troubles, script, {.kind = Trouble::Kind::Garbage});
}
void GameServer::AnswerNothing(const std::string& script) {
    Set(inside->lock, inside->troubles, script, {.kind = Trouble::Kind::Nothing});
}
void GameServer::BreakOff(const std::string& script) {
    Set(inside->lock, inside->troubles, script, {.kind = Trouble::Kind::BreakOff});
}
void GameServer::HangUp(const std::string& script) {
    Set(inside->lock, inside->troubles, script, {.kind = Trouble::Kind::HangUp});
}
void GameServer::AnswerStatus(const std::string& script, int status) {
    Set(inside->lock, inside->troubles, script, {.kind = Trouble::Kind::Status, .status = status});
}
// Taking back a single script's trouble leaves one set for all in force, and the script then falls
// under that.
void GameServer::Behave(const std::string& script) {
    std::lock_guard guard(inside->lock);
    if (script == kAllScripts) inside->troubles.clear();
    else inside->troubles.erase(script);
}
int GameServer::Calls(const std::string& script) const {
    std::lock_guard guard(inside->lock);
    const auto found = inside->calls.find(script);
    return found == inside->calls.end() ? 0 : found->second;
}
int GameServer::MissingFields() const {
    std::lock_guard guard(inside->lock);
    return inside->missingFields;
}

// Does nothing while there is no player. The mutex is not recursive, so change must not call
// methods of the server that lock it, such as Calls or Seed. What it changes is written with the
// next save.
void GameServer::Arrange(const std::function<void(Captain& captain)>& change) {
    std::lock_guard guard(inside->lock);
    const Accounts::Use use(inside->accounts);
    if (Captain* captain = inside->accounts.Latest()) {
        captain->now = inside->Now();
        change(*captain);
    }
}

// Goes round AnswerScript: no trouble applies, Calls doesn't count it, and nothing is encrypted.
std::string GameServer::Answer(const std::string& script, const std::string& json) {
    return inside->Answer(script, json);
}
