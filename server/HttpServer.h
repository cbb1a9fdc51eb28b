// The HTTP side of the local server. It keeps connections open between requests, as real game servers do. Each has a
// thread of its own, so one that lies idle delays nobody.
#pragma once

#include <condition_variable>
#include <map>
#include <mutex>

#include <httplib.h>

class HttpServer : public httplib::Server {
public:
    HttpServer();
    // Requests that are being answered end first; idle connections are closed.
    void Stop();
    // For a handler: closes its connection, so that its answer never leaves.
    static void HangUp();

private:
    class Threads;
    bool process_and_close_socket(socket_t socket) override;
    bool WaitForRequest(socket_t socket);
    bool AnswerRequest(socket_t socket);
    // Called with the lock held.
    void CloseLongestIdle();

    std::mutex guard;
    std::condition_variable connectionEnded;
    int connections = 0;
    std::map<socket_t, double> idleSince;
    bool stopping = false;
};
