/*
 * Passes HTTP requests from libmicrohttpd to a handler, and its replies back. The library calls
 * Receive several times for a request; an Exchange, hung on the library's state pointer, gathers
 * the body between those calls, until Answer runs the handler and Send queues the reply. End then
 * frees the Exchange. The connection threads and Stop share `answering` and `stopping` under
 * `guard`, so that Stop can turn new requests away and wait for the answers under way.
 */
#include "server/HttpServer.h"

#include <charconv>
#include <condition_variable>
#include <mutex>

#include <arpa/inet.h>
#include <microhttpd.h>
#include <unistd.h>

#include "engine/basics/Log.h"

namespace {

constexpr size_t kLongestBody = 4u << 20;  // The layout of the largest ship takes less.
constexpr size_t kMostFormFields = 100;    // Those that follow are ignored.
// A client that doesn't read its answer is cut off after this time, too: until then the game can't end.
constexpr unsigned kLongestIdleSeconds = 5;
// Each takes one of the files that the game may have open at a time.
constexpr unsigned kMostConnections = 200;

// "%20" stands for a space, and so does a plus sign. A per cent sign that begins no such number stands for itself.
std::string Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        const char* const digits = text.data() + i + 1;
        unsigned char byte = 0;
        // Both digits must be read, or the sign is kept: "%2B" gives "+", while in "%2G" the
        // number ends after one digit, and the text stays as it is.
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            plain += static_cast<char>(byte);
            i += 2;
        } else plain += text[i] == '+' ? ' ' : text[i];
    }
    return plain;
}

MHD_Response* MakeResponse(const std::string& body) {
    // The library may send the body after Send has returned, when the reply is gone, so it needs a
    // copy.
    return MHD_create_response_from_buffer(body.size(), const_cast<char*>(body.data()), MHD_RESPMEM_MUST_COPY);
}

// Announces a body of which nothing comes.
MHD_Response* MakeResponseThatBreaksOff() {
    constexpr size_t announced = 1000;
    const auto fail = [](void*, uint64_t, char*, size_t) -> ssize_t { return MHD_CONTENT_READER_END_WITH_ERROR; };
    return MHD_create_response_from_callback(announced, announced, fail, nullptr, nullptr);
}

// The library closes the connection when this fails.
MHD_Result Send(MHD_Connection* connection, const HttpReply& reply) {
    if (reply.fate == HttpReply::Fate::NeverBegins) return MHD_NO;
    const bool breaksOff = reply.fate == HttpReply::Fate::BreaksOff;
    MHD_Response* const response = breaksOff ? MakeResponseThatBreaksOff() : MakeResponse(reply.body);
    for (const auto& [name, value] : reply.headers) MHD_add_response_header(response, name.c_str(), value.c_str());
    const MHD_Result sent = MHD_queue_response(connection, static_cast<unsigned>(reply.status), response);
    // The queue holds a reference of its own, so this gives up ours alone; the response lives
    // until it is sent.
    MHD_destroy_response(response);
    return sent;
}

}  // namespace

std::optional<std::string> HttpRequest::Header(const char* name) const {
    const char* const value = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
    return value ? std::optional<std::string>(value) : std::nullopt;
}

std::multimap<std::string, std::string> HttpRequest::Form() const {
    std::multimap<std::string, std::string> fields;
    for (std::string_view rest = body; !rest.empty() && fields.size() < kMostFormFields;) {
        const std::string_view field = rest.substr(0, rest.find('&'));
        // The last field has no "&" behind it, so the step is held to what is left. "a=1&b" gives
        // a the value "1" and b, which has no equals sign, an empty one.
        rest.remove_prefix(std::min(field.size() + 1, rest.size()));
        const std::string_view name = field.substr(0, field.find('='));
        fields.emplace(Unescape(name), Unescape(field.substr(std::min(name.size() + 1, field.size()))));
    }
    return fields;
}

std::string HttpRequest::FormField(const std::string& name) const {
    const auto fields = Form();
    const auto found = fields.find(name);
    return found == fields.end() ? std::string() : found->second;
}

struct HttpServer::Inside {
    Handler handler;
    Filter filter;
    MHD_Daemon* daemon = nullptr;
    int port = 0;

    std::mutex guard;
    std::condition_variable answered;
    // Requests that Receive has let through to the handler and whose End has not run yet.
    int answering = 0;
    bool stopping = false;

    // What the library keeps for a request from its first line until its answer has left.
    struct Exchange {
        HttpRequest request;
        // Whether Receive has counted this request. End subtracts no others, such as those that
        // the filter or a stopping server turned away.
        bool answering = false;
    };

    static MHD_Result Receive(void* self, MHD_Connection* connection, const char* path, const char* method, const char*,
                              const char* bytes, size_t* count, void** state);
    static void End(void* self, MHD_Connection*, void** state, MHD_RequestTerminationCode);
    HttpReply Answer(const HttpRequest& request) const;
};

// Called first without a body, then with each piece of it, and at the end without one again.
MHD_Result HttpServer::Inside::Receive(void* self, MHD_Connection* connection, const char* path, const char* method,
                                       const char*, const char* bytes, size_t* count, void** state) {
    Inside& server = *static_cast<Inside*>(self);
    if (!*state) {
        auto* const begun = new Exchange{{.method = method, .path = path, .connection = connection}};
        *state = begun;
        return !server.filter || server.filter(begun->request) ? MHD_YES : Send(connection, {.status = 403});
    }
    Exchange& exchange = *static_cast<Exchange*>(*state);
    std::string& body = exchange.request.body;
    if (*count > 0) {
        // Keeps one byte more than is allowed, 4194305 at most, so that Answer can tell a body
        // that is too long from one that just fits. The rest is dropped, but still reported as
        // consumed.
        body.append(bytes, std::min(*count, kLongestBody + 1 - body.size()));
        *count = 0;
        return MHD_YES;
    }
    {
        // Checking and counting under one lock leaves no gap: either Stop sees this request
        // counted, or the request sees `stopping`. The lock is gone before the handler runs, so
        // handlers don't wait for each other.
        const std::lock_guard lock(server.guard);
        if (server.stopping) return MHD_NO;  // closes the connection
        exchange.answering = true;
        ++server.answering;
    }
    return Send(connection, server.Answer(exchange.request));
}

void HttpServer::Inside::End(void* self, MHD_Connection*, void** state, MHD_RequestTerminationCode) {
    const std::unique_ptr<Exchange> exchange(static_cast<Exchange*>(*state));
    if (!exchange || !exchange->answering) return;
    Inside& server = *static_cast<Inside*>(self);
    const std::lock_guard lock(server.guard);
    --server.answering;
    server.answered.notify_all();
}

HttpReply HttpServer::Inside::Answer(const HttpRequest& request) const {
    if (request.body.size() > kLongestBody) return {.status = 413};
    // No exception may pass into the C library that called Receive.
    try {
        return handler(request);
    } catch (...) {
        Log::Error("the local server failed at ", request.path);
        return {.status = 500};
    }
}

HttpServer::HttpServer(Handler handler, Filter filter) : inside(std::make_unique<Inside>()) {
    inside->handler = std::move(handler);
    inside->filter = std::move(filter);
}

HttpServer::~HttpServer() { Stop(); }

bool HttpServer::Start(int port) {
    sockaddr_in here{};
    here.sin_family = AF_INET;
    here.sin_port = htons(static_cast<uint16_t>(port));
    here.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // The port argument is 0 because the address in `here` decides. MHD_USE_ITC lets
    // MHD_quiesce_daemon, which Stop relies on, work with the library's own threads.
    inside->daemon =
        MHD_start_daemon(MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_THREAD_PER_CONNECTION | MHD_USE_POLL | MHD_USE_ITC,
                         0, nullptr, nullptr, &Inside::Receive, inside.get(), MHD_OPTION_SOCK_ADDR, &here,
                         MHD_OPTION_CONNECTION_TIMEOUT, kLongestIdleSeconds, MHD_OPTION_CONNECTION_LIMIT,
                         kMostConnections, MHD_OPTION_NOTIFY_COMPLETED, &Inside::End, inside.get(), MHD_OPTION_END);
    if (!inside->daemon) return false;
    // With port 0 the system has chosen, so the real number must be asked for.
    inside->port = MHD_get_daemon_info(inside->daemon, MHD_DAEMON_INFO_BIND_PORT)->port;
    return true;
}

// A handler must not call this: it would wait for the end of its own request.
void HttpServer::Stop() {
    if (!inside->daemon) return;
    // From here on no new connection is accepted. The listening socket becomes ours to close,
    // which waits until the daemon's threads have ended.
    const MHD_socket listener = MHD_quiesce_daemon(inside->daemon);
    {
        std::unique_lock lock(inside->guard);
        inside->stopping = true;
        inside->answered.wait(lock, [this] { return inside->answering == 0; });
    }
    // The lock must be released by now, since End takes it while the daemon closes its
    // connections. The null pointer left behind makes a second Stop, as from the destructor, do
    // nothing.
    MHD_stop_daemon(std::exchange(inside->daemon, nullptr));
    close(listener);
}

std::string HttpServer::Address() const { return Concat("http://127.0.0.1:", inside->port); }
