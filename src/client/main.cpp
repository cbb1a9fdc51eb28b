#include <cstdio>

#include "client/Options.h"
#include "engine/Assets.h"
#include "engine/Screens.h"
#include "engine/Tour.h"

static int Play(Options options) {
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
