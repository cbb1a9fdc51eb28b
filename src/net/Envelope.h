// How requests and replies travel between the game and its server: JSON, encrypted, written as Base64.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class Envelope {
public:
    // The phrase that both sides draw their key from: FLEET_PASS_PHRASE, or the one that the local server knows too.
    static const std::string& PassPhrase();

    static std::string Seal(std::string_view json);
    // Nothing when the text was not sealed with our phrase. What is no ASCII reads as "?".
    static std::optional<std::string> Open(std::string_view sealed);
};
