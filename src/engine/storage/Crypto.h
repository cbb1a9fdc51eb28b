// Ciphers and digests over plain bytes, which strings hold. What can't be done (a key of the wrong length, bytes that
// are no cipher text, bad padding) gives nothing.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class Crypto {
public:
    using Bytes = std::string;

    // AES in CBC mode with PKCS7 padding: AES-256 for a key of 32 bytes, AES-128 for one of 16. The start vector
    // has 16.
    static std::optional<Bytes> Encrypt(std::string_view plain, std::string_view key, std::string_view start);
    static std::optional<Bytes> Decrypt(std::string_view cipher, std::string_view key, std::string_view start);

    static Bytes Sha256(std::string_view bytes);
    static Bytes Md5(std::string_view bytes);
    // Two small letters or digits for each byte.
    static std::string Hex(std::string_view bytes);
    // 32 such letters that nobody can guess.
    static std::string NewKey();

    // The standard alphabet with "=" at the end and no line breaks.
    static std::string ToBase64(std::string_view bytes);
    static std::optional<Bytes> FromBase64(std::string_view text);
};
