#include <csignal>
#include <cstdio>

#include "boot/OpeningManager.h"
#include "client/Options.h"
#include "core/player/StoredKeys.h"
#include "engine/app/Http.h"
#include "engine/app/Tour.h"
#include "engine/basics/Random.h"
#include "engine/basics/SteadyTime.h"
#include "engine/objects/Screens.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Crypto.h"
#include "engine/storage/Documents.h"
#include "engine/storage/FolderLock.h"
#include "engine/storage/Json.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "server/GameServer.h"
#include "shared/Settings.h"

static bool ServerIsNamed() {
    Settings file;
    FromJson(Documents::Read("settings.json").value_or("{}"), file);
    return std::getenv("FLEET_SERVER_1") || file.server_1 != Settings().server_1;
}

// Without a server's address the game brings its own. Others on this machine can reach it too, so it serves only who
// knows its key.
static std::unique_ptr<GameServer> OwnServer(bool advanced, bool tutorial) {
    if (ServerIsNamed()) return nullptr;
    const std::string key = Crypto::NewKey();
    auto server = std::make_unique<GameServer>(GameServer::Options{
        .file = Documents::Folder() / "server.json", .advanced = advanced, .tutorial = tutorial, .key = key});
    if (!server->Start()) throw std::runtime_error("the local server found no free port");
    UseServer(server->Address());
    for (const std::string& address : {server->Address(), QaAddressOf(server->Address())})
        Http::SendAlways(address, Concat(GameServer::kKeyHeader, ": ", key));
    return server;
}

// The same tour is the same run each time, as long as nobody watches.
static void PrepareTour(const Options& options, GameServer* server) {
    Random::Seed(options.seed);
    if (!server) return;
    server->Seed(options.seed);
    Tour::SetLockstep(App::Offscreen());
    Tour::Add("server", [server](const std::string& wish) {
        server->Obey(wish);
        Tour::SetLockstep(App::Offscreen() && !server->Stalls());
    });
}

static void KeepDataIn(const std::filesystem::path& folder) {
    Documents::SetFolder(folder);
    Preferences::Forget();
}

// A tour begins with a new player in a folder of its own, unless another is named. The player's data stay untouched.
class TourFolder {
public:
    TourFolder() {
        if (std::getenv("FLEET_DATA")) return;
        std::string name = (std::filesystem::temp_directory_path() / "fleet-tour-XXXXXX").string();
        if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the tour's data");
        KeepDataIn(folder = name);
    }
    ~TourFolder() {
        std::error_code ignored;
        if (!folder.empty()) std::filesystem::remove_all(folder, ignored);
    }

private:
    std::filesystem::path folder;
};

// A closed terminal ends the game as a closed window does, unless it was told to outlive that.
static void EndWithTerminal() {
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

static void CheckScreen(const std::string& name) {
    if (Templates::Exists("Screens/" + name)) return;
    std::string others;
    for (const std::string& file : Assets::List("Screens"))
        others += (others.empty() ? "" : ", ") + std::filesystem::path(file).stem().string();
    throw std::runtime_error("no screen " + name + "; there are " + others);
}

static int Play(Options options) {
    CheckScreen(options.screen);
    App::Open(options.app);
    EndWithTerminal();
    if (App::Offscreen() && options.tour.empty()) {
        options.tour = (Assets::Folder().parent_path() / "tests/tours/main.tour").string();
        options.state = "tutorial";  // as that tour asks
        std::printf("No display: the game is drawn offscreen and plays %s; pictures go to %s.\n", options.tour.c_str(),
                    options.shots.c_str());
    }
    std::optional<TourFolder> folder;
    if (!options.tour.empty()) folder.emplace();
    // Players of different games have the same numbers, so what the device remembers of them is kept apart as well.
    if (!options.state.empty()) KeepDataIn(Documents::Folder() / options.state);
    // Who starts the game again at once finds the one before still busy with her last orders.
    const FolderLock lock(Documents::Folder(), [] {
        App::Rest();
        return !App::Quitting();
    });
    const bool introduced = options.state.empty() ? options.tour.empty() : options.state == "tutorial";
    if (!introduced) Preferences::SetInt(OpeningManager::kSeenPreference, 1);
    if (options.language && !Preferences::Has(StoredKeys::kLanguage))
        Preferences::SetInt(StoredKeys::kLanguage, options.language->number);
    // The server starts by reckoning how much time has passed since its file was written.
    if (!options.tour.empty() && !ServerIsNamed()) HoldTime(App::Offscreen());
    const auto server = OwnServer(options.state == "advanced", introduced);
    if (!options.tour.empty()) PrepareTour(options, server.get());
    Screens::Load(options.screen);
    bool played = true;
    if (options.tour.empty()) App::Run();
    else played = Tour::Play(options.tour, options.shots);
    lock.AnnounceEnd();
    App::FinishTasks();
    App::Close();
    // What a full disk did not take before. Who waits for the folder reads the file at once, so it has to be there.
    Preferences::Save();
    Preferences::Forget();
    return played ? 0 : 1;
}

int main(int count, char** arguments) {
    try {
        const Options options = Options::Read(count, arguments);
        if (!options.help) return Play(options);
        std::fputs(Options::kHelp, stdout);
        return 0;
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 2;
    }
}
