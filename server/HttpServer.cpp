#include "server/HttpServer.h"

#include <thread>

#include <poll.h>
#include <sys/socket.h>

#include "engine/basics/SteadyTime.h"

namespace {

constexpr int kLongestIdleSeconds = 30;
constexpr int kMostConnections = 64;  // The one that has been idle for longest makes room for another.

thread_local socket_t presentConnection = INVALID_SOCKET;
thread_local bool wasRefused = false;

}  // namespace

// Starts a thread for each connection.
class HttpServer::Threads : public httplib::TaskQueue {
public:
    explicit Threads(HttpServer& owner) : server(owner) {}

    void enqueue(std::function<void()> serve) override {
        std::unique_lock lock(server.guard);
        while (server.connections >= kMostConnections) {
            server.CloseLongestIdle();
            server.connectionEnded.wait_for(lock, std::chrono::milliseconds(100));
        }
        ++server.connections;
        std::thread([this, serve = std::move(serve)] {
            serve();
            const std::lock_guard ending(server.guard);
            --server.connections;
            server.connectionEnded.notify_all();
        }).detach();
    }
    void shutdown() override {
        std::unique_lock lock(server.guard);
        server.connectionEnded.wait(lock, [this] { return server.connections == 0; });
    }

private:
    HttpServer& server;
};

HttpServer::HttpServer() {
    new_task_queue = [this] { return new Threads(*this); };
    set_tcp_nodelay(true);  // Else a kept connection holds each answer back for 40 ms.
    set_keep_alive_timeout(kLongestIdleSeconds);
    // By itself the library lets several servers listen on one port, and each would get some of the requests.
    set_socket_options([](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    set_logger([](const httplib::Request&, const httplib::Response& response) { wasRefused = response.status >= 400; });
}

void HttpServer::Stop() {
    stop();
    const std::lock_guard lock(guard);
    stopping = true;
    while (!idleSince.empty()) CloseLongestIdle();
}

void HttpServer::HangUp() { ::shutdown(presentConnection, SHUT_RDWR); }

void HttpServer::CloseLongestIdle() {
    const auto longest = std::ranges::min_element(idleSince, {}, [](const auto& entry) { return entry.second; });
    if (longest == idleSince.end()) return;
    ::shutdown(longest->first, SHUT_RDWR);
    idleSince.erase(longest);
}

bool HttpServer::process_and_close_socket(socket_t socket) {
    presentConnection = socket;
    bool answered = false;
    // What follows a refused request may be the rest of it, and must not be taken for another.
    do answered = WaitForRequest(socket) && AnswerRequest(socket);
    while (answered && !wasRefused);
    ::shutdown(socket, SHUT_RDWR);
    httplib::detail::close_socket(socket);
    return answered;
}

bool HttpServer::WaitForRequest(socket_t socket) {
    {
        const std::lock_guard lock(guard);
        if (stopping) return false;
        idleSince[socket] = SteadyTime();
    }
    pollfd wanted{socket, POLLIN, 0};
    const bool came = poll(&wanted, 1, kLongestIdleSeconds * 1000) > 0;
    const std::lock_guard lock(guard);
    return idleSince.erase(socket) > 0 && came;
}

bool HttpServer::AnswerRequest(socket_t socket) {
    wasRefused = false;
    bool closed = false;
    const auto answer = [&](httplib::Stream& stream) { return process_request(stream, false, closed, nullptr); };
    return httplib::detail::process_client_socket(socket, read_timeout_sec_, read_timeout_usec_, write_timeout_sec_,
                                                  write_timeout_usec_, answer) &&
           !closed;
}
