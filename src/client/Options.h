// What the player may say on the command line.
#pragma once

#include <string>

#include "engine/app/App.h"
#include "shared/Languages.h"

struct Options {
    AppOptions app{.title = "Fleet"};
    std::string screen = "BootScene";
    std::string state;  // with which another game begins: "skip", "advanced" or "tutorial"
    std::string tour;
    uint32_t seed = 1;  // of all chance in a tour, the local server's too
    std::string shots = "build/shots";
    const Language* language = nullptr;  // of a new player; none: the device's
    bool help = false;

    static const char* const kHelp;
    // Throws std::runtime_error on what it does not know. Addresses and folders reach the game as variables.
    static Options Read(int count, char** arguments);
};

// Both regions are then there.
void UseServer(std::string address);
// The QA server is told by its address: this machine under its other name. Empty for a server elsewhere.
std::string QaAddressOf(const std::string& address);
