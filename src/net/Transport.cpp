// How an exchange with the game server runs, and what the player sees when none comes about.
#include "core/Finally.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/app/BackgroundTask.h"
#include "engine/app/Device.h"
#include "engine/app/Http.h"
#include "engine/basics/Clock.h"
#include "engine/objects/Screens.h"
#include "game/GameManager.h"
#include "net/EcodeManager.h"
#include "net/ListChanges.h"
#include "net/RequestQueue.h"
#include "net/WWWServer.h"
#include "popups/BasePopup.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Envelope.h"
#include "shared/Settings.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/PlayerReplies.h"

namespace {

constexpr double kLongestWait = 30;  // seconds for one answer
constexpr size_t kLongestReply = 8u << 20;
// Before a request that got no answer goes out again. Its failure is told after the last.
constexpr std::array<float, 4> kPauses = {0.5f, 1, 2, 4};

// Each login ends the session of the one before, so only the latest may be sent again or have its answer taken.
int latestLogin = 0;

// Scripts that begin with "do_" change something on the server, all others only ask.
bool ChangesSomething(const WWWQueueData& data) { return data.url.starts_with("do_"); }

// A purchase can't be: the player must not pay twice because an answer got lost.
bool CanBeRepeated(const WWWQueueData& data) { return !ChangesSomething(data) || data.sending.repeatable; }

// The game goes on without the answer, if need be until the next login.
bool CanBeGivenUp(const WWWQueueData& data) {
    const bool changesNothingHere = !ChangesSomething(data) || data.sending.leavesGameAsItIs;
    return data.sending.kept || (CanBeRepeated(data) && changesNothingHere && !data.sending.needed);
}

bool WaitsItsTurn(const WWWQueueData& data) {
    return data.carriesStocks || data.sending.changesStocks || data.sending.inTurn;
}

// Empty before the login.
std::string SessionOf(const WWWQueueData& data) {
    const JsonObject::Value* session = data.dic ? data.dic->Find("skey") : nullptr;
    return session ? session->AsText() : "";
}

// What the player has ordered arrives also when she closes the game meanwhile.
bool IsOrder(const WWWQueueData& data) {
    return ChangesSomething(data) && !data.sending.leavesGameAsItIs && !SessionOf(data).empty();
}

// Whoever is about to log in learns then how things stand. What the screen before has asked for needs no word any more,
// nor another login.
bool LoginFollows(const std::string& askingScreen) {
    constexpr std::array<std::string_view, 3> kWithLogin = {"LoadingScene", "LoginScene", "ReLoginScene"};
    return askingScreen != Screens::Active() && std::ranges::count(kWithLogin, Screens::Active()) > 0;
}

// True when a reply may be delivered, whatever the name says.
bool CheckIgnorePostWhenBattle(const WWWQueueData& data) {
    return !PublicFunc::instance()->IsBattleIng() || data.sending.heardInBattle;
}

bool TellsOfSuccess(const std::string& reply) {
    DefaultMsg result;
    return FromJson(reply, result) && result.rst == 1;
}

// Nothing that names or opens an account, and nothing that players write.
bool IsPrivate(const std::string& field) {
    constexpr std::string_view kPrivate[] = {"skey",      "input_id",   "push_token",   "uuid",
                                             "id_user",   "social_id",  "id_replace",   "itct_queue_list",
                                             "log_value", "msg",        "change_value", "nickname",
                                             "user_name", "guild_name", "guild_remark", "comment"};
    return std::ranges::count(kPrivate, field) > 0;
}

void DebugLog(const WWWQueueData& data) {
    if (!Settings::Get().log_requests || data.sending.polled) return;
    std::string line = data.url;
    if (data.dic)
        for (const auto& [name, value] : *data.dic)
            line += Concat(" ", name, "=", IsPrivate(name) ? "***" : value.AsText());
    Log::Info(line);
}

void ShowTotals(const Prices::Amounts& stocks) {
    if (GameManager::IsCreate())
        GameManager::instance()->ShowResUpdate(stocks.food, stocks.iron, stocks.core, stocks.uranium);
}

// The player's record has them. Nothing else in it is taken over, so that it can be asked for at any time.
WWWQueueData QuestionForTotals(const Shared<RequestQueue>& queue) {
    WWWQueueData data{"sc_basic.php", {.heardInBattle = true}, requests::WithSession({})};
    data.method = [queue](const std::string& text) {
        ReqBasicOutput reply;
        if (!FromJson(text, reply) || !reply.arr_basic) return false;
        Limits::Apply(reply);
        const NxBasic& player = *reply.arr_basic;
        const Prices::Amounts stocks{player.food_num, player.iron_num, player.core_num, player.uranium_num};
        queue->NoteTotals(stocks);
        if (queue->IsEmpty()) ShowTotals(stocks);  // Its first answer got lost, and nobody waits for it any more.
        return true;
    };
    return data;
}

bool TellsOfClosedServer(const std::string& error) {
    for (const char* word : {"Couldn't", "Cannot", "destination", "connect"})
        if (error.find(word) != std::string::npos) return true;
    return false;
}

}  // namespace

JsonObject requests::WithSession(const JsonObject& fields) {
    JsonObject all{
        {"skey", WWWServer::instance()->skey}, {"app_version", PublicVar::APP_VERSION}, {"app_os", PublicVar::APP_OS}};
    for (const auto& [name, value] : fields) all.Add(name, value);
    return all;
}

int requests::LatestLogin() { return latestLogin; }

void requests::Send(WWWQueueData data) { WWWServer::instance()->POST2(std::move(data)); }

std::function<void(const DefaultMsg& reply, bool withoutStore, const Retry& retry)> requests::ShowError =
    [](const DefaultMsg& reply, bool withoutStore, const Retry& retry) {
        const std::string store = withoutStore ? "" : reply.market_url;
        EcodeManager::instance()->EcodeMsg(reply.ecode, reply.ecode_detail, reply.msg, store, {}, retry);
    };

std::shared_ptr<void> requests::HoldScreen() { return PopupManager::instance()->HoldScreen(); }

bool requests::Take(const std::function<void()>& steps) {
    try {
        steps();
        return true;
    } catch (const std::exception& fault) {
        Log::Error("Something is missing in a reply: ", fault.what());
        return false;
    }
}

void Requests::Post(const ServerScript& script, JsonObject fields) {
    requests::Send({script.name, script.sending, requests::WithSession(fields)});
}

void WWWServer::POST2(WWWQueueData data) {
    if (data.dic)
        for (auto& [name, value] : *data.dic) {
            if (value.Absent()) value = "null";
            else if (const bool* flag = std::get_if<bool>(&value)) value = *flag ? 1 : 0;
        }
    if (!changes) changes = Make<RequestQueue>();
    if (!listChanges) listChanges = Make<ListChanges>();
    StartRoutine(&WWWServer::CoPost, std::move(data), listChanges);
}

bool WWWServer::MoreChangesAreWaiting() const { return changes && changes->MoreChangesAreWaiting(); }

Routine WWWServer::CoPost(WWWQueueData data, Shared<ListChanges> lists) {
    std::optional<BackgroundTask> order;
    if (IsOrder(data)) order.emplace();
    lists->Begin(data.url);
    const Finally end{[lists, change = data.url] { lists->End(change); }};
    while (lists->AreUnderWay(data.url)) co_await NextFrame{};
    data.changesBefore = lists->Begun(data.url);
    if (WaitsItsTurn(data)) co_await CoPostInTurn(std::move(data), changes);
    else co_await CoPOST2(std::move(data));
}

Routine WWWServer::CoPostInTurn(WWWQueueData data, Shared<RequestQueue> queue) {
    const int ticket = queue->Enter(ChangesSomething(data));
    const Finally leave{[queue, ticket] { queue->Leave(ticket); }};
    while (!queue->IsFirst(ticket)) co_await NextFrame{};
    co_await CoPOST2(data);
    data.method = {};  // What waited for the answer may hold the screen, which the question below must not prolong.
    data.lost = {};
    if (queue->NeedsTotals() && !IsOutdated(data)) co_await CoPOST2(QuestionForTotals(queue));
    const std::optional<Prices::Amounts> stocks = queue->TakeHeldTotals();
    if (stocks && !IsOutdated(data)) ShowTotals(*stocks);
}

// A login has begun since it was written, or has changed the session. Its answer may speak of another player, the
// records that it would change are gone, and the server tells anew what holds.
bool WWWServer::IsOutdated(const WWWQueueData& data) const {
    const std::string session = data.anySession ? "" : SessionOf(data);
    return !session.empty() && (session != skey || data.login != latestLogin);
}

Routine WWWServer::CoPOST2(WWWQueueData data) {
    const std::string address = (data.toFirstServer ? server_1 : cur_server) + data.url;
    const Http::Fields form = {{"p", Envelope::EncryptString(data.dic ? data.dic->ToJson() : "null")}};
    Http::Options options;
    if (data.toFirstServer) options.contentType = "application/json";
    options.repeatable = CanBeRepeated(data);
    options.mostBytes = kLongestReply;
    if (data.delay > 0) co_await Seconds(data.delay);
    DebugLog(data);

    const std::string screen = Screens::Active();
    const int login = data.url == "do_login.php" ? ++latestLogin : 0;
    const auto outdated = [&] { return login > 0 ? login != latestLogin : IsOutdated(data); };
    for (size_t sent = 0; !outdated(); ++sent) {
        const Shared<HttpExchange> exchange = Http::Post(address, form, {}, options);
        const double start = Clock::Running();
        while (!exchange->done && !outdated() && Clock::Running() - start <= kLongestWait) co_await NextFrame{};
        if (outdated()) {
            exchange->Cancel();
            break;
        }
        const bool answered = exchange->done && !exchange->networkError && (!exchange->body.empty() || !data.method);
        if (answered && !exchange->HttpError()) {
            RequestSuccess(data, *exchange);
            co_return;
        }
        const bool again = exchange->done && !exchange->HttpError() && (!exchange->reached || CanBeRepeated(data));
        if (!again || sent == kPauses.size()) {
            exchange->Cancel();
            if (LoginFollows(screen)) break;
            RequestFail(data, exchange->done ? exchange->error : "No answer in time");
            co_return;
        }
        for (const double pause = Clock::Running(); Clock::Running() - pause < kPauses[sent];) co_await NextFrame{};
    }
    if (data.lost) data.lost();
}

// Before anybody reads the reply, since what it leads to may ask for more.
void WWWServer::NoteStocks(const WWWQueueData& data, const std::string& text) {
    if (data.sending.changesStocks) changes->NoteChangeWithoutTotals();
    if (data.sending.emptiesFactories && TellsOfSuccess(text)) changes->NoteUnknownChange();
    BaseOutputWithRes reply;
    if (!data.carriesStocks || !FromJson(text, reply) || reply.rst != 1) return;
    Limits::Apply(reply);
    changes->NoteTotals({reply.food_num, reply.iron_num, reply.core_num, reply.uranium_num});
}

void WWWServer::RequestSuccess(const WWWQueueData& data, const HttpExchange& reply) {
    if (!data.method) return;
    const std::optional<std::string> text = Envelope::DecryptString(reply.body);
    const Clock::Earlier whenItCame(reply.waited);  // The times that it tells count from then.
    if (text && !CheckIgnorePostWhenBattle(data)) {
        bMissedChange |= ChangesSomething(data) && !data.sending.leavesGameAsItIs && TellsOfSuccess(*text);
        if (data.lost) data.lost();
        return;
    }
    // Something that it lists was changed meanwhile. The new question waits until that is over.
    if (text && data.changesBefore != listChanges->Begun(data.url)) return POST2(data);
    if (text) NoteStocks(data, *text);
    if (text && data.method(*text)) lostBeforeLogin.erase(data.url);
    else RequestFail(data, "The reply can't be read");
}

void WWWServer::RequestFail(const WWWQueueData& data, const std::string& error) {
    Log::Warn("[ERROR MSG] ", error, " / url : ", data.url);
    const bool canWait = !data.retry && CanBeGivenUp(data);
    const bool ignored = canWait && !CheckIgnorePostWhenBattle(data);  // as the answer would have been
    if (!data.sending.polled && !ignored) {
        const bool closed = Device::Get().Reachability() != Device::Reach::None && TellsOfClosedServer(error);
        const std::string text = Localized(closed ? "STRKEY#ERR#SERVER#CHECKMENT" : "STRKEY#ERR#INTERNETCONNECT");
        PopupManager::instance()->OpenBasePopup(text, data.retry.again);
        if (!data.retry && CanBeRepeated(data) && !data.askedAgain) return AskAgainAfterMessage(data);
        if (!data.retry && PublicFunc::instance()->IsBattleIng()) {
            bMissedChange = true;  // The login follows the battle, since leaving that would be a defeat.
        } else if (!data.retry && (!canWait || lostBeforeLogin.insert(data.url).second)) {
            RestartRoutine(&WWWServer::CoLogInAfterMessage);
        }
    }
    if (data.lost) data.lost();
}

// Whoever waits for the answer doesn't hear of the loss. There is one message for all that is lost while it is open.
void WWWServer::AskAgainAfterMessage(WWWQueueData data) {
    data.askedAgain = true;
    unanswered.push_back(std::move(data));
    RestartRoutine(&WWWServer::CoAskAgainAfterMessage);
}

bool WWWServer::HasToldOfLoss() const {
    return !unanswered.empty() && PopupManager::IsOpenPop(PopupManager::instance()->basePopup);
}

Routine WWWServer::CoAskAgainAfterMessage() {
    const std::string screen = Screens::Active();
    while (PopupManager::IsOpenPop(PopupManager::instance()->basePopup)) co_await NextFrame{};
    for (WWWQueueData& data : std::exchange(unanswered, {})) {
        if (!LoginFollows(screen)) POST2(std::move(data));
        else if (data.lost) data.lost();
    }
}

// Nobody knows what the server has done with a request that got no answer, so the player logs in again. Not the message
// itself does that: another one may take its place before it is read.
Routine WWWServer::CoLogInAfterMessage() {
    const std::string session = skey;
    while (PopupManager::IsOpenPop(PopupManager::instance()->basePopup)) co_await NextFrame{};
    if (skey != session) co_return;
    if (PublicFunc::instance()->IsBattleIng()) bMissedChange = true;  // The login follows the battle.
    else CheckAndMoveScene();
}

void WWWServer::CheckAndMoveScene() {
    constexpr std::array<std::string_view, 3> kBeforeLogin = {"OpeningScene", "LoginScene", "FirstScene"};
    std::ranges::count(kBeforeLogin, Screens::Active()) > 0 ? GoBackLoginScene() : ReLogin();
}
