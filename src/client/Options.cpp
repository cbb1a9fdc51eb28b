/*
 * Turns the words of the command line into Options and environment variables. ReadWords walks
 * through the words, and values that need a check go to small readers, which throw
 * std::runtime_error when one does not fit. Options::Read makes one pass, or three when a tour is
 * named, since a tour brings options of its own. UseServer writes the variables for the servers;
 * it also takes an address from outside the command line.
 */
#include "client/Options.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>

#include "engine/app/Http.h"
#include "engine/app/Tour.h"

// ReadWords does not read this text, so a new option needs both a branch there and a line here.
const char* const Options::kHelp =
    "play [options]\n"
    "  --size WxH        size of the window, 1280x720 otherwise\n"
    "  --fullscreen\n"
    "  --screen NAME     begins with another screen\n"
    "  --server ADDRESS  plays on a server instead of this machine\n"
    "  --state NAME      another game beside yours: skip begins without opening and tutorial, advanced also with a\n"
    "                    large ship, tutorial with both, which a tour has only then\n"
    "  --data FOLDER     keeps settings and documents there\n"
    "  --tour FILE       plays by itself as a new player, as the file says; - takes the steps as they are typed\n"
    "  --seed N          lets chance fall otherwise in a tour\n"
    "  --language XX     the language of a new player, such as de or th; else that of this machine\n"
    "  --shots FOLDER    where a tour leaves its pictures, build/shots otherwise\n"
    "  --super-user      shows the QA panel, and the testers' buttons in a battle\n"
    "  --offscreen       draws without a window\n"
    "  --help\n"
    "Without a display the game plays tests/tours/main.tour and leaves pictures.\n";

static void ReadSize(const std::string& text, AppOptions& app) {
    char rest = 0;
    // The %c catches anything behind the height: 1280x720 fills two values and passes, 1280x720p
    // fills three and 1280 only one, and both are refused.
    if (std::sscanf(text.c_str(), "%dx%d%c", &app.width, &app.height, &rest) != 2 || app.width < 1 || app.height < 1)
        throw std::runtime_error("no size: " + text + "; 1280x720 is one");
}

static std::string ReadState(const std::string& name) {
    // An empty name is refused too, so an empty Options::state can only mean that no state was
    // asked for.
    if (name != "advanced" && name != "tutorial" && name != "skip")
        throw std::runtime_error("no state " + name + "; there are skip, advanced and tutorial");
    return name;
}

static const Language* ReadLanguage(const std::string& code) {
    if (const Language* found = Language::Find(code)) return found;
    std::string others;
    for (const Language& one : kLanguages) others += Concat(others.empty() ? "" : ", ", one.code);
    throw std::runtime_error("no language " + code + "; there are " + others);
}

static std::string ReadAddress(const std::string& text) {
    const std::string address = Http::AddressOf(text);
    if (address.empty()) throw std::runtime_error("no address of a server: " + text + "; http://127.0.0.1:7331 is one");
    return address;
}

static uint32_t ReadSeed(const std::string& text) {
    uint32_t seed = 0;
    char rest = 0;
    if (std::sscanf(text.c_str(), "%u%c", &seed, &rest) != 1) throw std::runtime_error("no seed: " + text);
    return seed;
}

std::string QaAddressOf(const std::string& address) {
    constexpr std::string_view here = "http://127.0.0.1:";
    // Only the host changes; port and path are carried over. The prefix ends in a colon, so an
    // address without a port gives an empty result.
    return address.starts_with(here) ? "http://localhost:" + address.substr(here.size()) : "";
}

void UseServer(std::string address) {
    if (!address.ends_with('/')) address += '/';
    // The scheme brings two slashes and the line above ensures one at the end, so three mean that
    // the address has no path yet. One with a path has more and stays as it is.
    if (std::ranges::count(address, '/') == 3) address += "nx/";  // where servers keep their scripts
    for (const char* variable : {"FLEET_SERVER_1", "FLEET_SERVER_2"}) setenv(variable, address.c_str(), 1);
    // The final 0 keeps a QA address that is already set, while the two above are overwritten.
    if (const std::string qa = QaAddressOf(address); !qa.empty()) setenv("FLEET_SERVER_3", qa.c_str(), 0);
}

static void ReadWords(const std::vector<std::string>& words, Options& options) {
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& name = words[i];
        const auto value = [&]() -> const std::string& {
            // Moves the loop's own index, so the value is not read again as an option. `name`
            // still refers to the option itself, which the message needs. The next word is taken
            // whatever it looks like, even if it begins with dashes.
            if (++i >= words.size()) throw std::runtime_error(name + " needs a value");
            return words[i];
        };
        if (name == "--help") options.help = true;
        else if (name == "--offscreen") options.app.offscreen = true;
        else if (name == "--fullscreen") options.app.fullscreen = true;
        else if (name == "--super-user") setenv("FLEET_SUPER_USER", "1", 1);
        else if (name == "--size") ReadSize(value(), options.app);
        else if (name == "--screen") options.screen = value();
        else if (name == "--tour") options.tour = value();
        else if (name == "--seed") options.seed = ReadSeed(value());
        else if (name == "--language") options.language = ReadLanguage(value());
        else if (name == "--shots") options.shots = value();
        else if (name == "--server") UseServer(ReadAddress(value()));
        else if (name == "--state") options.state = ReadState(value());
        else if (name == "--data") setenv("FLEET_DATA", value().c_str(), 1);
        else throw std::runtime_error("no option " + name + "; --help lists them");
    }
}

Options Options::Read(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    Options options;
    ReadWords(words, options);
    if (options.tour.empty()) return options;
    // With --seed 9 on the command line and --seed 5 in the tour, the seed goes from 9 to 5 and
    // back to 9. The first pass is needed to learn which tour is meant.
    ReadWords(Tour::Options(options.tour), options);
    ReadWords(words, options);  // the command line holds over the tour
    return options;
}
