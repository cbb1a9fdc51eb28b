/*
 * Sealing encrypts and then writes Base64; opening goes the other way and gives nothing when
 * either step fails.
 */
#include "shared/Envelope.h"

#include "engine/storage/Crypto.h"
#include "shared/Settings.h"

namespace {

// Hashed at the first use and then kept, so a later change of the phrase has no effect.
const std::string& Key() {
    static const std::string key = Crypto::Sha256(Settings::Get().pass_phrase);
    return key;
}
const std::string start(16, '\0');

}  // namespace

std::string Envelope::EncryptString(std::string_view json) {
    return Crypto::ToBase64(*Crypto::Encrypt(json, Key(), start));
}

std::optional<std::string> Envelope::DecryptString(std::string_view sealed) {
    const auto cipher = Crypto::FromBase64(sealed);
    if (!cipher) return {};
    auto json = Crypto::Decrypt(*cipher, Key(), start);
    // Goes by bytes: a letter of three bytes becomes three question marks.
    if (json)
        for (char& letter : *json)
            if (static_cast<unsigned char>(letter) > 0x7F) letter = '?';
    return json;
}
