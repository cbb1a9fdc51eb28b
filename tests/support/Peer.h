// A server that says what a test tells it to, over loopback and in the game's own protocol, and keeps what it was
// asked.
#pragma once

#include <map>
#include <mutex>
#include <thread>

#include <httplib.h>

#include "engine/app/Http.h"
#include "net/WWWServer.h"
#include "shared/Envelope.h"
#include "tests/engine/World.h"

class Peer {
public:
    Peer() {
        const auto reply = [this](const httplib::Request& request, httplib::Response& response) {
            const std::lock_guard lock(guard);
            const std::string script = request.matches[1];
            asked[script].push_back(Envelope::DecryptString(request.get_param_value("p")).value_or("unreadable"));
            const Answer answer =
                relay ? Answer{200, Envelope::EncryptString(relay(script, asked[script].back()))} : answers[script];
            response.status = answer.status;
            response.set_content(answer.body, "text/plain");
        };
        server.Post(R"(/nx/(.+))", reply);
        server.Get(R"(/nx/(.+))", reply);
        server.set_tcp_nodelay(true);
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();  // one that does not run yet can't be stopped
    }
    ~Peer() {
        server.stop();
        thread.join();
    }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port) + "/nx/"; }

    void Says(const std::string& script, const std::string& json) { SaysRaw(script, Envelope::EncryptString(json)); }
    void SaysRaw(const std::string& script, const std::string& body, int status = 200) {
        const std::lock_guard lock(guard);
        answers[script] = {status, body};
    }
    // From now on a function makes every answer, as plain text.
    using Relay = std::function<std::string(const std::string& script, const std::string& request)>;
    void Relays(Relay answer) {
        const std::lock_guard lock(guard);
        relay = std::move(answer);
    }
    // The requests to a script as plain JSON, in their order.
    std::vector<std::string> Asked(const std::string& script) {
        const std::lock_guard lock(guard);
        return asked[script];
    }

private:
    struct Answer {
        int status = 404;
        std::string body;
    };
    httplib::Server server;
    std::mutex guard;
    std::map<std::string, Answer> answers;
    std::map<std::string, std::vector<std::string>> asked;
    Relay relay;
    int port = 0;
    std::thread thread;
};

// A session with a peer.
class PeerTest : public WorldTest {
protected:
    PeerTest() {
        www = WWWServer::instance();
        www->server_1 = www->server_2 = www->cur_server = peer.Address();
        www->server_3 = "http://localhost/nx/";
        www->skey = "KEY";
        logged.clear();
    }
    ~PeerTest() override { Http::Finish(5); }

    // Lets frames pass until nothing travels any more; tries that wait for their turn go on.
    void Arrive(double seconds = 0) {
        WaitFor("the last reply", [&seconds] {
            if (Http::Pending() > 0) return false;
            App::Frame(0.25);
            return (seconds -= 0.25) <= 0 && Http::Pending() == 0;
        });
    }

    Peer peer;
    Ref<WWWServer> www;
};
