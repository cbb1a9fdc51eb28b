/*
 * Sends HTTP requests from the main thread, lets libcurl carry them on a background thread and
 * brings the replies back to the main thread. Http::Send fills a Transfer, notes it in
 * State().waiting and queues it; TransferThread runs it and puts it among the arrived ones.
 * Http::Update then copies the result into the HttpExchange and calls its handler. The two threads
 * meet in the queued and arrived lists, which a mutex guards, and in a few atomics. The waiting
 * list has no lock, so the functions that use it belong on one thread.
 */
#include "engine/app/Http.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

#include <curl/curl.h>

#include "engine/basics/Clock.h"
#include "engine/basics/SteadyTime.h"
#include "engine/objects/World.h"

namespace {

constexpr long kMostRedirects = 5;
constexpr long kMostConnections = 6;    // to one server; further exchanges wait for a free one
constexpr double kLongestHandOver = 1;  // seconds; a reply that has waited for longer came while the game was away
constexpr const char* kSchemes = "http,https";

// One request on the background thread. Once it has finished, only the main thread touches it.
struct Transfer {
    // Send fills these in before the transfer is queued; the background thread reads them from
    // then on, so they must not change later.
    std::string url, form, contentType, header;
    bool isPost = false;
    Http::Options options;
    // Both threads use these two while the transfer runs, hence the atomics: the background thread
    // reports progress, and Cancel asks it to stop.
    std::atomic<float> progress = 0;
    std::atomic<bool> cancelled = false;

    // Stays 0 when no complete reply came, and HandOver takes that for a network error.
    int status = 0;
    double arrivedAt = 0;  // steady time
    bool reached = false;
    std::string statusLine, body, error;

    ~Transfer() { curl_slist_free_all(headers); }
    CURL* MakeHandle();
    void Finish(CURL* handle, CURLcode result);

private:
    static size_t TakeBody(const char* bytes, size_t, size_t length, void* transfer);
    static size_t TakeHeader(const char* bytes, size_t, size_t length, void* transfer);
    static int TakeProgress(void* transfer, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t);

    curl_slist* headers = nullptr;
};

size_t Transfer::TakeBody(const char* bytes, size_t, size_t length, void* transfer) {
    auto& self = *static_cast<Transfer*>(transfer);
    // Returning less than was offered makes libcurl break off the transfer. With a limit of 100
    // bytes and 90 held, a piece of 10 still fits, but one of 20 ends it. Finish keeps the text
    // set here.
    if (self.body.size() + length > self.options.mostBytes) {
        self.error = "The reply is too long";
        return 0;
    }
    self.body.append(bytes, length);
    return length;
}

size_t Transfer::TakeHeader(const char* bytes, size_t, size_t length, void* transfer) {
    const std::string_view line(bytes, length);
    // libcurl calls this for each header line, redirects included, so the status line of the last
    // reply remains. "HTTP/1.1 404 Not Found\r\n" is kept without its line end.
    if (line.starts_with("HTTP/"))
        static_cast<Transfer*>(transfer)->statusLine = line.substr(0, line.find_last_not_of("\r\n ") + 1);
    return length;
}

int Transfer::TakeProgress(void* transfer, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    auto& self = *static_cast<Transfer*>(transfer);
    // The total is 0 as long as the length of the reply is unknown; progress then stays as it was.
    // 50 of 200 bytes give 0.25.
    if (total > 0) self.progress = static_cast<float>(now) / static_cast<float>(total);
    // Anything but 0 makes libcurl abort, which is how a cancelled transfer ends.
    return self.cancelled;
}

bool IsLoopback(const std::string& url) {
    return url.starts_with("http://127.0.0.1") || url.starts_with("http://localhost") ||
           url.starts_with("http://[::1]");
}

// Runs on the background thread, once for each transfer: a second call would append the same
// headers again.
CURL* Transfer::MakeHandle() {
    CURL* handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, kSchemes);
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, kSchemes);
    // Keeps libcurl from using signals for its timeouts, which would hit the whole process and not
    // just this thread.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // In milliseconds: 2.5 seconds become 2500. To libcurl 0 means no limit.
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(options.seconds * 1000));
    // An empty proxy overrides one from the environment, which would look for the loopback address
    // on its own machine.
    if (IsLoopback(url)) curl_easy_setopt(handle, CURLOPT_PROXY, "");
    if (isPost) {
        // When a kept connection turns out to be closed, libcurl may send the request again by
        // itself. A new connection avoids that for a post that must not reach the server twice.
        if (!options.repeatable) curl_easy_setopt(handle, CURLOPT_FRESH_CONNECT, 1L);
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
        // libcurl keeps this pointer and makes no copy, so the form has to stay in place while the
        // transfer runs. Setting it also makes the request a POST, even with an empty form.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, form.c_str());
        // A header without a value removes the one that libcurl would add: for larger forms it
        // would first ask the server's leave and wait for the answer.
        headers = curl_slist_append(headers, "Expect:");
        if (!contentType.empty()) headers = curl_slist_append(headers, ("Content-Type: " + contentType).c_str());
    } else {
        // Only a GET follows redirects. A post gets the redirect itself as its reply, with a
        // status such as 302.
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, kMostRedirects);
    }
    if (!header.empty()) headers = curl_slist_append(headers, header.c_str());
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &TakeBody);
    // A bare pointer: the thread's `running` map keeps the Transfer alive while these callbacks
    // can come.
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, this);
    // Progress is off by default, and TakeProgress would never be called: cancelling would have no
    // effect.
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, &TakeProgress);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, this);
    return handle;
}

// The library words its errors anew from time to time, and by these texts the game recognises a server that is closed.
const char* TextOf(CURLcode failure) {
    switch (failure) {
        case CURLE_COULDNT_RESOLVE_PROXY: return "Couldn't resolve proxy name";
        case CURLE_COULDNT_RESOLVE_HOST: return "Couldn't resolve host name";
        case CURLE_COULDNT_CONNECT: return "Couldn't connect to server";
        case CURLE_SSL_CONNECT_ERROR: return "SSL connect error";
        default: return curl_easy_strerror(failure);
    }
}

void Transfer::Finish(CURL* handle, CURLcode result) {
    long sent = 0;  // bytes
    curl_easy_getinfo(handle, CURLINFO_REQUEST_SIZE, &sent);
    // Tells that a request went out, not that an answer came. A timeout after sending leaves this
    // true and the status 0, while a failed connection leaves both at nothing.
    reached = sent > 0;
    arrivedAt = SteadyTime();
    if (result == CURLE_OK) {
        long code = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &code);
        status = static_cast<int>(code);
        // For libcurl a 404 is a success, so the error is set here; the body stays for the handler
        // to read. After a failed transfer the partial body is dropped instead.
        if (status >= 400) error = statusLine;
        return;
    }
    status = 0;
    body.clear();
    // TakeBody may have given the reason already, which says more than libcurl's general write
    // error.
    if (error.empty()) error = TextOf(result);
}

std::atomic<bool> oneTransferAtATime = false;

// Runs all transfers through libcurl on one background thread, which starts with the first request.
class TransferThread {
public:
    TransferThread() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        curl_multi_setopt(multi, CURLMOPT_MAX_HOST_CONNECTIONS, kMostConnections);
        // Started last, since Run uses the multi handle at once.
        thread = std::thread([this] { Run(); });
    }
    ~TransferThread() {
        // The flag comes before the wake-up, so that Run sees it when its poll returns. The multi
        // handle may go only after the join, because the thread works with it to the end.
        // Transfers still running are dropped and never arrive.
        stopping = true;
        Wake();
        thread.join();
        curl_multi_cleanup(multi);
    }

    void Send(std::shared_ptr<Transfer> transfer) {
        {
            const std::lock_guard lock(guard);
            queued.push_back(std::move(transfer));
        }
        Wake();
    }
    // One of the few libcurl calls allowed from another thread. A wake-up between two polls isn't
    // lost: the next poll returns at once.
    void Wake() { curl_multi_wakeup(multi); }

    // Blocks until something arrives, at most for so long.
    bool Wait(std::chrono::duration<float> time) {
        std::unique_lock lock(guard);
        // Returns at once if something is already there. It takes nothing out, so TakeArrived has
        // to follow, or the next wait won't block.
        return change.wait_for(lock, time, [this] { return !arrived.empty(); });
    }
    std::vector<std::shared_ptr<Transfer>> TakeArrived() {
        const std::lock_guard lock(guard);
        return std::exchange(arrived, {});
    }

private:
    void Run() {
        while (!stopping) {
            StartQueued();
            int stillRunning = 0;
            curl_multi_perform(multi, &stillRunning);
            CollectFinished();
            constexpr int milliseconds = 1000;
            // Sleeps even when no transfer runs. Network activity or Wake ends the sleep early, so
            // the full second passes only when nothing happens.
            curl_multi_poll(multi, nullptr, 0, milliseconds, nullptr);
        }
        // The handles go first, while `running` still holds the Transfers that they point to.
        for (const auto& [handle, transfer] : running) Release(handle);
        running.clear();
    }
    void StartQueued() {
        std::vector<std::shared_ptr<Transfer>> next;
        {
            const std::lock_guard lock(guard);
            // In turn, one is taken if none runs: with three queued that is one, and none while it
            // is under way. Otherwise all three start together.
            const auto end = oneTransferAtATime ? queued.begin() + (running.empty() && !queued.empty()) : queued.end();
            next.assign(queued.begin(), end);
            queued.erase(queued.begin(), end);
        }
        for (auto& transfer : next) {
            CURL* handle = transfer->MakeHandle();
            curl_multi_add_handle(multi, handle);
            running.emplace(handle, std::move(transfer));
        }
    }
    void CollectFinished() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            // Copied out of the message, which is no longer valid once Release has removed the
            // handle.
            CURL* handle = message->easy_handle;
            const auto found = running.find(handle);
            found->second->Finish(handle, message->data.result);
            {
                const std::lock_guard lock(guard);
                // Only after Finish, since from here on the main thread may read and empty the
                // transfer.
                arrived.push_back(std::move(found->second));
            }
            running.erase(found);
            Release(handle);
            change.notify_all();
            Wake();  // The next one may be waiting for its turn.
        }
    }
    void Release(CURL* handle) {
        curl_multi_remove_handle(multi, handle);
        curl_easy_cleanup(handle);
    }

    CURLM* multi = nullptr;
    std::atomic<bool> stopping = false;
    std::map<CURL*, std::shared_ptr<Transfer>> running;  // of the thread alone

    std::mutex guard;
    std::condition_variable change;
    std::vector<std::shared_ptr<Transfer>> queued, arrived;
    std::thread thread;
};

// What the main thread waits for.
struct Waiting {
    Shared<HttpExchange> exchange;
    Http::Done done;
    std::shared_ptr<Transfer> transfer;
    // Update holds a reply back during the frame of its sending and until `notBefore`, however
    // early it arrives.
    int sentInFrame = 0;
    double notBefore = 0;
    bool arrived = false;
};

struct HttpState {
    std::map<int, Waiting> waiting;  // in the order of sending
    int count = 0;
    float delay = 0;
    std::map<std::string, std::string> headers;  // SendAlways, by address
    std::unique_ptr<TransferThread> thread;
};

HttpState& State() {
    static HttpState http;
    return http;
}

void TakeArrived() {
    HttpState& http = State();
    if (!http.thread) return;
    // A cancelled transfer can still arrive; it matches no entry and is dropped here.
    for (const auto& transfer : http.thread->TakeArrived())
        for (auto& [number, waiting] : http.waiting)
            if (waiting.transfer == transfer) waiting.arrived = true;
}

// Takes the entry by value, already out of the waiting list, so the handler is free to send or
// cancel. The transfer's texts are moved away, which allows only one call for each.
void HandOver(Waiting waiting) {
    HttpExchange& exchange = *waiting.exchange;
    Transfer& transfer = *waiting.transfer;
    exchange.status = transfer.status;
    exchange.networkError = transfer.status == 0;
    exchange.reached = transfer.reached;
    exchange.error = std::move(transfer.error);
    exchange.body = std::move(transfer.body);
    // A reply handed over after 0.4 seconds leaves `waited` untouched; one that lay there for 40
    // seconds sets it to 40.
    if (const double waited = SteadyTime() - transfer.arrivedAt; waited > kLongestHandOver) exchange.waited = waited;
    exchange.progress = 1;
    exchange.done = true;
    // Comes last, so that the handler finds the exchange complete.
    if (waiting.done) World::Guard(nullptr, [&] { waiting.done(exchange); });
}

}  // namespace

std::string Http::Escape(const std::string& text) {
    // "a b&c" becomes "a%20b%26c". libcurl allocates the result, which must go back through
    // curl_free.
    const std::unique_ptr<char, decltype(&curl_free)> escaped(
        curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), &curl_free);
    return escaped ? escaped.get() : "";
}

std::string Http::AddressOf(const std::string& text) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
    const std::string whole = text.find("://") == text.npos ? "http://" + text : text;
    char* address = nullptr;
    if (curl_url_set(parts.get(), CURLUPART_URL, whole.c_str(), 0) == CURLUE_OK)
        curl_url_get(parts.get(), CURLUPART_URL, &address, 0);
    const std::unique_ptr<char, decltype(&curl_free)> owner(address, &curl_free);
    const std::string found = address ? address : "";
    return found.starts_with("http://") || found.starts_with("https://") ? found : "";
}

const Http::Options& Http::Defaults() {
    static const Options defaults;
    return defaults;
}

Shared<HttpExchange> Http::Send(const std::string& url, const Fields* form, Done done, const Options& options) {
    HttpState& http = State();
    if (!http.thread) http.thread = std::make_unique<TransferThread>();

    auto transfer = std::make_shared<Transfer>();
    transfer->url = url;
    transfer->options = options;
    transfer->contentType = options.contentType;
    transfer->isPost = form != nullptr;
    for (const auto& [address, header] : http.headers)
        if (url.starts_with(address)) transfer->header = header;
    // The fields a=1 and b="x y" become "a=1&b=x%20y".
    if (form)
        for (const auto& [key, value] : *form)
            transfer->form += (transfer->form.empty() ? "" : "&") + Escape(key) + '=' + Escape(value);

    auto exchange = Make<HttpExchange>();
    exchange->url = url;
    exchange->number = ++http.count;
    http.waiting[exchange->number] = {exchange, std::move(done), transfer, Clock::Frame(),
                                      Clock::Running() + http.delay};
    // Last, because the background thread may read the transfer from now on, and the move empties
    // the pointer that the waiting entry was copied from.
    http.thread->Send(std::move(transfer));
    return exchange;
}

Shared<HttpExchange> Http::Get(const std::string& url, Done done, const Options& options) {
    return Send(url, nullptr, std::move(done), options);
}

Shared<HttpExchange> Http::Post(const std::string& url, const Fields& form, Done done, const Options& options) {
    return Send(url, &form, std::move(done), options);
}

void HttpExchange::Cancel() {
    HttpState& http = State();
    const auto found = http.waiting.find(number);
    // Already handed over or cancelled, so there is nothing to stop. Otherwise the entry goes at
    // once and its handler is never called, even if the reply still comes.
    if (found == http.waiting.end()) return;
    found->second.transfer->cancelled = true;
    http.waiting.erase(found);
    http.thread->Wake();
}

void Http::SendAlways(const std::string& address, const std::string& header) { State().headers[address] = header; }

void Http::DelayReplies(float seconds) { State().delay = seconds; }

void Http::Update() {
    TakeArrived();
    HttpState& http = State();
    // Numbers are gathered first, because handlers may send or cancel and so change the map during
    // the walk. What a handler sends now has to wait for a later update.
    std::vector<int> due;
    for (auto& [number, waiting] : http.waiting) {
        waiting.exchange->progress = waiting.transfer->progress;
        if (waiting.arrived && waiting.sentInFrame != Clock::Frame() && Clock::Running() >= waiting.notBefore)
            due.push_back(number);
    }
    for (const int number : due) {
        auto found = http.waiting.extract(number);  // a handler may have cancelled it meanwhile
        if (found) HandOver(std::move(found.mapped()));
    }
}

void Http::SendInTurn(bool inTurn) { oneTransferAtATime = inTurn; }

int Http::Pending() { return static_cast<int>(State().waiting.size()); }

// Blocks until so many exchanges have arrived.
static bool WaitForArrivals(size_t wanted, float seconds) {
    HttpState& http = State();
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<float>(seconds);
    // Arrivals are only marked; their handlers run in the next Update. With nothing waiting the
    // answer is false at once, for WaitForAll too.
    while (!http.waiting.empty()) {
        TakeArrived();
        const auto arrived =
            std::ranges::count_if(http.waiting, [](const auto& entry) { return entry.second.arrived; });
        if (static_cast<size_t>(arrived) >= wanted) return true;
        // Counted anew in each round, since Wait returns at the first arrival: of 5 seconds, 3 are
        // left if that came after 2.
        const std::chrono::duration<float> left = end - std::chrono::steady_clock::now();
        if (left.count() <= 0) break;
        http.thread->Wait(left);
    }
    return false;
}

bool Http::WaitForReply(float seconds) { return WaitForArrivals(1, seconds); }

bool Http::WaitForAll(float seconds) { return WaitForArrivals(State().waiting.size(), seconds); }

void Http::Finish(float seconds) {
    HttpState& http = State();
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<float>(seconds);
    while (!http.waiting.empty()) {
        TakeArrived();
        // Arrived replies are dropped without calling their handlers; the wait only gives requests
        // time to reach their end.
        std::erase_if(http.waiting, [](const auto& entry) { return entry.second.arrived; });
        const std::chrono::duration<float> left = end - std::chrono::steady_clock::now();
        if (http.waiting.empty() || left.count() <= 0) break;
        http.thread->Wait(left);
    }
    // Emptied before the thread goes, because Cancel and the waiting loops rely on a thread
    // wherever an entry exists. The next Send starts a new one.
    http.waiting.clear();
    http.delay = 0;
    http.thread.reset();
}
