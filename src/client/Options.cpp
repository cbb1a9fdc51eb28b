#include "client/Options.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>

const char* const Options::Help =
    "play [options]\n"
    "  --size WxH        size of the window, 1280x720 otherwise\n"
    "  --fullscreen\n"
    "  --screen NAME     begins with another screen\n"
    "  --server ADDRESS  plays on a server instead of this machine\n"
    "  --state NAME      another game beside yours: advanced begins with a large ship, tutorial with somebody who "
    "explains\n"
    "  --data FOLDER     keeps settings and documents there\n"
    "  --tour FILE       plays by itself as a new player, as the file says\n"
    "  --shots FOLDER    where a tour leaves its pictures, build/shots otherwise\n"
    "  --offscreen       draws without a window\n"
    "  --help\n"
    "Without a display the game plays tests/tours/main.tour and leaves pictures.\n";

static void ReadSize(const std::string& text, AppOptions& app) {
    char rest = 0;
    if (std::sscanf(text.c_str(), "%dx%d%c", &app.width, &app.height, &rest) != 2 || app.width < 1 || app.height < 1)
        throw std::runtime_error("no size: " + text);
}

static std::string ReadState(const std::string& name) {
    if (name != "advanced" && name != "tutorial") throw std::runtime_error("no state " + name);
    return name;
}

void UseServer(std::string address) {
    if (!address.ends_with('/')) address += '/';
    if (std::ranges::count(address, '/') == 3) address += "nx/";  // where servers keep their scripts
    for (const char* variable : {"FLEET_SERVER_1", "FLEET_SERVER_2"}) setenv(variable, address.c_str(), 1);
    // The QA server is told by its address: this machine under its other name.
    constexpr std::string_view here = "http://127.0.0.1:";
    if (address.starts_with(here))
        setenv("FLEET_SERVER_3", ("http://localhost:" + address.substr(here.size())).c_str(), 0);
}

Options Options::Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        const auto value = [&]() -> std::string {
            if (++i >= count) throw std::runtime_error(name + " needs a value");
            return arguments[i];
        };
        if (name == "--help") options.help = true;
        else if (name == "--offscreen") options.app.offscreen = true;
        else if (name == "--fullscreen") options.app.fullscreen = true;
        else if (name == "--size") ReadSize(value(), options.app);
        else if (name == "--screen") options.screen = value();
        else if (name == "--tour") options.tour = value();
        else if (name == "--shots") options.shots = value();
        else if (name == "--server") UseServer(value());
        else if (name == "--state") options.state = ReadState(value());
        else if (name == "--data") setenv("FLEET_DATA", value().c_str(), 1);
        else throw std::runtime_error("no option " + name);
    }
    return options;
}
