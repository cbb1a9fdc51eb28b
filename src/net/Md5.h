// The digests by which the game and its server compare their tables.
#pragma once

#include <algorithm>
#include <cctype>

#include "engine/storage/Crypto.h"

struct Md5 {
    // 32 small hexadecimal digits.
    static std::string GetMd5Hash(std::string_view text) { return Crypto::Hex(Crypto::Md5(text)); }

    // Nothing calls these at present.

    // The digest may be written in capitals.
    static bool VerifyMd5Hash(std::string_view text, std::string_view digest) {
        return std::ranges::equal(GetMd5Hash(text), digest,
                                  [](char own, unsigned char given) { return own == std::tolower(given); });
    }
};
