/*
 * Answers for a desktop machine from SDL, the environment, the list of network interfaces and one
 * small file. The answers aren't cached: each call asks the system anew, and only the id is kept
 * on disk. Address and Reachability share one walk over the interfaces and differ in what they
 * pick from it. HasPlayer decides whether OpenAddress really opens something or only reports
 * success.
 */
#include "engine/app/Device.h"

#include <array>
#include <cstdlib>
#include <sstream>
#include <string_view>

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <unistd.h>

#include "engine/app/App.h"
#include "engine/app/Window.h"
#include "engine/basics/Log.h"
#include "engine/storage/Crypto.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Files.h"

namespace {

constexpr float kUsualDpi = 96;

// Calls `visit` with each address of each network interface that is up.
template <class Visit>
void VisitAddresses(const Visit& visit) {
    // The list belongs to the system library until it is freed below, so a visitor must copy what
    // it wants to keep, as Address does with its text. When the list can't be had, there are
    // simply no visits.
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return;
    // An interface may be listed without an address, so the pointer is tested before a visitor
    // reads the family through it.
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next)
        if (entry->ifa_addr && entry->ifa_flags & IFF_UP) visit(*entry);
    freeifaddrs(first);
}

}  // namespace

std::unique_ptr<Device> Device::Make() { return std::make_unique<Device>(); }

// A desk names the language in variables, of which SDL reads only some. The plain language "C" holds over the list.
static std::string LanguageOfDesk() {
    std::string locale;
    // The first variable that isn't empty wins: an empty LC_ALL lets LANG=de_AT.UTF-8 through.
    // With LANGUAGE=de:en besides, the result is "de:en", but with LANG=C it stays "C".
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && locale.empty()) locale = value;
    const char* list = std::getenv("LANGUAGE");
    return list && *list && locale != "C" && locale != "POSIX" ? list : locale;
}

std::string Device::Language() const {
    if (const std::string named = LanguageOfDesk(); !named.empty()) return named;
    // Only the first entry counts, and only its language: "de" with the country "AT" gives "de".
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> preferred(SDL_GetPreferredLocales(), &SDL_free);
    return preferred && preferred->language ? preferred->language : "";
}

float Device::Dpi() const {
    float dpi = 0;
    // Asks for the diagonal density of the first display. SDL can tell it only once video has
    // started, so a game without a window gets the usual value.
    return SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) == 0 && dpi > 0 ? dpi
                                                                                                       : kUsualDpi;
}

std::string Device::Id() const {
    // Made once and kept. It names this installation and tells nothing about the machine.
    const std::filesystem::path path = Documents::Folder() / "device";
    // An empty file counts as none, and a new id takes its place.
    if (const auto known = Files::Read(path); known && !known->empty()) return *known;
    const std::string id = Crypto::NewKey();
    Files::Write(path, id, Files::Readers::Owner);
    return id;
}

std::string Device::AppId() const { return "fleet.desk"; }

std::string Device::AppName() const { return "Fleet"; }

std::string Device::AppVersion() const { return "1.1.62"; }

std::string Device::Address(bool version6) const {
    std::string last;
    // Each match overwrites the one before, and loopback interfaces count too. The numeric form
    // spares a name lookup, which could block.
    VisitAddresses([&](const ifaddrs& entry) {
        if (entry.ifa_addr->sa_family != (version6 ? AF_INET6 : AF_INET)) return;
        std::array<char, NI_MAXHOST> text;
        const socklen_t length = version6 ? sizeof(sockaddr_in6) : sizeof(sockaddr_in);
        if (getnameinfo(entry.ifa_addr, length, text.data(), text.size(), nullptr, 0, NI_NUMERICHOST) == 0)
            last = text.data();
    });
    return last;
}

Device::Reach Device::Reachability() const {
    Reach reach = Reach::None;
    VisitAddresses([&](const ifaddrs& entry) {
        const int family = entry.ifa_addr->sa_family;
        // One address beyond loopback is enough, in either family. Carrier is never the answer
        // here.
        if (!(entry.ifa_flags & IFF_LOOPBACK) && (family == AF_INET || family == AF_INET6)) reach = Reach::LocalNetwork;
    });
    return reach;
}

void Device::KeepAwake(bool awake) { awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

void Device::SetTheme(int, int, const std::string& label) { Window::SetTitle(label); }

// On a Linux desk SDL hands addresses to xdg-open, and reports success even where that program is missing.
static bool HasAddressOpener() {
    if (SDL_GetPlatform() != std::string_view("Linux")) return true;
    const char* path = SDL_getenv("PATH");
    std::istringstream folders(path ? path : "");
    // Without a PATH there is no folder to search, and the answer is false.
    for (std::string folder; std::getline(folders, folder, ':');)
        if (access((folder + "/xdg-open").c_str(), X_OK) == 0) return true;
    return false;
}

bool Device::OpenAddress(const std::string& address) {
    constexpr std::string_view schemes[] = {"http://", "https://", "mailto:"};
    const bool allowed = std::any_of(std::begin(schemes), std::end(schemes), [&](std::string_view scheme) {
        return SDL_strncasecmp(address.c_str(), scheme.data(), scheme.size()) == 0;
    });
    if (!allowed) {
        Log::Warn("only web and mail addresses can be opened");
        return false;
    }
    // With nobody watching, an allowed address counts as opened, so the caller goes on as it would
    // with a player.
    if (!HasPlayer()) return true;
    return HasAddressOpener() && SDL_OpenURL(address.c_str()) == 0;
}

bool Device::Copy(const std::string& text) { return SDL_SetClipboardText(text.c_str()) == 0; }

bool Device::HasPlayer() {
    const char* driver = SDL_GetCurrentVideoDriver();
    // SDL names no driver before video has started, which also means that nobody is there.
    return driver && driver != std::string_view("offscreen") && driver != std::string_view("dummy");
}

void Device::Quit() { App::Quit(); }
