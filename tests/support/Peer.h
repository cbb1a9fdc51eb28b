// A server that says what a test tells it to, over loopback and in the game's own protocol, and keeps what it was
// asked.
#pragma once

#include <cstring>
#include <map>
#include <mutex>

#include "engine/app/Http.h"
#include "net/WWWServer.h"
#include "server/HttpServer.h"
#include "shared/Envelope.h"
#include "tests/engine/World.h"

class Peer {
public:
    Peer() { EXPECT_TRUE(server.Start()); }
    std::string Address() const { return server.Address() + kFolder; }

    void Says(const std::string& script, const std::string& json) { SaysRaw(script, Envelope::EncryptString(json)); }
    void SaysRaw(const std::string& script, const std::string& body, int status = 200) {
        const std::lock_guard lock(guard);
        answers[script] = {.status = status, .body = body};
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
    static constexpr const char* kFolder = "/nx/";

    HttpReply Answer(const HttpRequest& request) {
        const std::lock_guard lock(guard);
        const std::string script = request.path.substr(std::strlen(kFolder));
        std::vector<std::string>& all = asked[script];
        all.push_back(Envelope::DecryptString(request.FormField("p")).value_or("unreadable"));
        if (relay) return {.body = Envelope::EncryptString(relay(script, all.back()))};
        const auto known = answers.find(script);
        return known == answers.end() ? HttpReply{.status = 404} : known->second;
    }

    std::mutex guard;
    std::map<std::string, HttpReply> answers;
    std::map<std::string, std::vector<std::string>> asked;
    Relay relay;
    HttpServer server{[this](const HttpRequest& request) { return Answer(request); }};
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
