// The local game server on its own, for a game that runs elsewhere on this machine.
#include <csignal>
#include <cstdio>
#include <cstring>

#include "engine/storage/Documents.h"
#include "server/GameServer.h"

static constexpr const char* kHelp =
    "fleet-server [--port N] [--state skip|advanced|tutorial] [--file PATH] [--forget] [--control]\n"
    "  --port    where it listens on this machine; any free port when left out\n"
    "  --state   new players start without the tutorial, also with a large ship, or with it, as they do otherwise\n"
    "  --file    keeps the state here in place of the player's data folder\n"
    "  --forget  keeps nothing\n"
    "  --control lets everybody on this machine refuse requests, give parts and pass time (GameServer.h)\n";

static int Serve(int count, char** words) {
    GameServer::Options options;
    options.file = Documents::Folder() / "server.json";
    options.tutorial = true;
    int port = 0;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i], next = i + 1 < count ? words[i + 1] : "";
        if (word == "--forget") options.file.clear();
        if (word == "--control") options.controllable = true;
        if (word == "--forget" || word == "--control") continue;
        const bool knownState = word == "--state" && (next == "advanced" || next == "tutorial" || next == "skip");
        if (next.empty() || (word != "--port" && word != "--file" && !knownState)) {
            std::fputs(kHelp, stderr);
            return word == "--help" ? 0 : 2;
        }
        if (word == "--port") port = std::atoi(next.c_str());
        if (word == "--state") {
            options.tutorial = next == "tutorial";
            options.advanced = next == "advanced";
        }
        if (word == "--file") options.file = next;
        ++i;
    }
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);  // the server's threads inherit it

    GameServer server(options);
    if (!server.Start(port)) {
        std::fprintf(stderr, "port %d is taken\n", port);
        return 1;
    }
    std::printf("./play --server %s\n", server.Address().c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&signals, &signal);
    return 0;
}

int main(int count, char** words) {
    try {
        return Serve(count, words);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 2;
    }
}
