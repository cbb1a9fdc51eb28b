/*
 * Encrypts JSON and writes it as Base64, or takes the same way back, with one key hashed from the
 * phrase.
 */
#include "net/Envelope.h"

#include <cstdlib>

#include "engine/Crypto.h"

namespace {

const std::string& Key() {
    static const std::string key = Crypto::Sha256(Envelope::PassPhrase());
    return key;
}
const std::string start(16, '\0');

}  // namespace

const std::string& Envelope::PassPhrase() {
    // Read once, at the first call; a variable that is set but empty counts as unset.
    static const std::string phrase = [] {
        const char* set = std::getenv("FLEET_PASS_PHRASE");
        return std::string(set && *set ? set : "fleet-on-my-desk");
    }();
    return phrase;
}

std::string Envelope::Seal(std::string_view json) { return Crypto::ToBase64(*Crypto::Encrypt(json, Key(), start)); }

std::optional<std::string> Envelope::Open(std::string_view sealed) {
    const auto cipher = Crypto::FromBase64(sealed);
    if (!cipher) return {};
    auto json = Crypto::Decrypt(*cipher, Key(), start);
    if (json)
        for (char& letter : *json)
            if (static_cast<unsigned char>(letter) > 0x7F) letter = '?';
    return json;
}
