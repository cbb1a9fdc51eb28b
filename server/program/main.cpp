// The local game server on its own, for a game that runs elsewhere on this machine.
#include <csignal>
#include <cstdio>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/storage/Documents.h"
#include "server/GameServer.h"

static constexpr const char* kHelp =
    "fleet-server [--port N] [--state skip|advanced|tutorial] [--file PATH] [--forget] [--control]\n"
    "  --port    where it listens on this machine; any free port when left out\n"
    "  --state   new players start without the tutorial, also with a large ship, or with it, as they do otherwise\n"
    "  --file    keeps the state here in place of the player's data folder\n"
    "  --forget  keeps nothing\n"
    "  --control lets everybody on this machine refuse requests, give parts and pass time (GameServer.h)\n";

struct Wishes {
    GameServer::Options options{.file = Documents::Folder() / "server.json", .tutorial = true};
    int port = 0;
    bool help = false;
};

static int ReadPort(const std::string& text) {
    int port = 0;
    char rest = 0;
    // The %c catches whatever follows the number: "80" gives 1 match, "80x" gives 2, and a text
    // without a number none.
    if (std::sscanf(text.c_str(), "%d%c", &port, &rest) != 1 || port < 0 || port > 65535)
        throw std::runtime_error("no port: " + text);
    return port;
}

static Wishes Read(const std::vector<std::string>& words) {
    Wishes wishes;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& name = words[i];
        // Moves `i` on to the next word, so the loop doesn't take the value for an option. `name`
        // stays bound to the option, for the message. The value is taken as it is: "--file
        // --forget" names a file "--forget".
        const auto value = [&]() -> const std::string& {
            if (++i >= words.size()) throw std::runtime_error(name + " needs a value");
            return words[i];
        };
        if (name == "--help") wishes.help = true;
        else if (name == "--forget") wishes.options.file.clear();
        else if (name == "--control") wishes.options.controllable = true;
        else if (name == "--file") wishes.options.file = value();
        else if (name == "--port") wishes.port = ReadPort(value());
        else if (name == "--state") {
            const std::string& state = value();
            if (state != "advanced" && state != "tutorial" && state != "skip")
                throw std::runtime_error("no state " + state + "; there are skip, advanced and tutorial");
            // Both are set each time, so the last --state wins; "skip" leaves both false.
            wishes.options.tutorial = state == "tutorial";
            wishes.options.advanced = state == "advanced";
        } else throw std::runtime_error("no option " + name + "; --help lists them");
    }
    return wishes;
}

static int Serve(const Wishes& wishes) {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    // Must come before the server starts its threads. A signal that one of them didn't block would
    // end the process at once, and `server` would not be destroyed.
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);  // the server's threads inherit it

    GameServer server(wishes.options);
    if (!server.Start(wishes.port)) {
        std::fprintf(stderr, "port %d is taken\n", wishes.port);
        return 1;
    }
    std::printf("./play --server %s\n", server.Address().c_str());
    // Into a pipe, stdout is buffered, and sigwait blocks next: without this, whoever started the
    // program would wait for the address.
    std::fflush(stdout);
    int signal = 0;
    sigwait(&signals, &signal);
    return 0;
}

int main(int count, char** words) {
    try {
        const Wishes wishes = Read({words + 1, words + count});
        // The whole command line has been read by now, so a wrong option fails even beside --help.
        if (!wishes.help) return Serve(wishes);
        std::fputs(kHelp, stdout);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        // Tells a bad command line, or another exception that got this far, from a failed start,
        // which gives 1.
        return 2;
    }
}
