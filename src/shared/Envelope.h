// How requests and replies travel between the game and its server: JSON, encrypted with the pass phrase of the
// settings, written as Base64.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class Envelope {
public:
    static std::string EncryptString(std::string_view json);
    // Nothing when the text was not sealed with our phrase. What is no ASCII reads as "?".
    static std::optional<std::string> DecryptString(std::string_view sealed);
};
