#include <cstdio>

#include "client/Options.h"
#include "engine/Assets.h"
#include "engine/Documents.h"
#include "engine/Screens.h"
#include "engine/Tour.h"
#include "server/GameServer.h"

// Without a server's address the game brings its own. Each way to begin has a state of its own.
static std::unique_ptr<GameServer> OwnServer(const std::string& state) {
    if (std::getenv("FLEET_SERVER_1")) return nullptr;
    const std::string file = state.empty() ? "server.json" : "server-" + state + ".json";
    auto server = std::make_unique<GameServer>(
        GameServer::Options{Documents::Folder() / file, state == "advanced", state == "tutorial"});
    if (!server->Start()) throw std::runtime_error("the local server found no free port");
    UseServer(server->Address());
    return server;
}

static int Play(Options options) {
    const auto server = OwnServer(options.state);
    App::Open(options.app);
    if (App::Offscreen() && options.tour.empty()) {
        options.tour = (Assets::Folder().parent_path() / "tests/tours/main.tour").string();
        std::printf("No display: the game is drawn offscreen and plays %s; pictures go to %s.\n", options.tour.c_str(), options.shots.c_str());
    }
    Screens::Load(options.screen);
    bool played = true;
    if (options.tour.empty()) App::Run();
    else played = Tour::Play(options.tour, options.shots);
    App::Close();
    return played ? 0 : 1;
}

int main(int count, char** arguments) {
    try {
        const Options options = Options::Read(count, arguments);
        if (!options.help) return Play(options);
        std::fputs(Options::Help, stdout);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 2;
    }
}
