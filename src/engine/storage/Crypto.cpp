/*
 * Wraps OpenSSL's ciphers, digests and Base64 so that they take and give strings. Encrypt and
 * Decrypt are one routine, Run, with a flag for the direction, and both digests go through Digest.
 * Each result is first given room for the largest case and then cut to the length that OpenSSL
 * reports.
 */
#include "engine/storage/Crypto.h"

#include <memory>
#include <random>

#include <openssl/evp.h>

namespace {

constexpr size_t kBlockLength = 16;

const unsigned char* Unsigned(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }
unsigned char* Unsigned(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

std::optional<std::string> Run(std::string_view input, std::string_view key, std::string_view start, bool encrypt) {
    // The length of the key alone chooses the cipher; any other length than 32 or 16 gives
    // nothing.
    const EVP_CIPHER* kind = key.size() == 32 ? EVP_aes_256_cbc() : key.size() == 16 ? EVP_aes_128_cbc() : nullptr;
    if (!kind || start.size() != kBlockLength) return std::nullopt;
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes, so one more block is enough: 20 bytes become 32, and 32 become
    // 48.
    std::string output(input.size() + kBlockLength, '\0');
    int written = 0, last = 0;
    // The update may hold back the last block. The final call writes it behind the others and,
    // when decrypting, checks the padding, so a failure there means a wrong key or damaged bytes.
    if (!EVP_CipherInit_ex(cipher.get(), kind, nullptr, Unsigned(key), Unsigned(start), encrypt) ||
        !EVP_CipherUpdate(cipher.get(), Unsigned(output), &written, Unsigned(input), static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(cipher.get(), Unsigned(output) + written, &last))
        return std::nullopt;
    output.resize(static_cast<size_t>(written + last));
    return output;
}

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), Unsigned(digest), &length, kind, nullptr);
    digest.resize(length);
    return digest;
}

}  // namespace

std::optional<Crypto::Bytes> Crypto::Encrypt(std::string_view plain, std::string_view key, std::string_view start) {
    return Run(plain, key, start, true);
}

std::optional<Crypto::Bytes> Crypto::Decrypt(std::string_view cipher, std::string_view key, std::string_view start) {
    return Run(cipher, key, start, false);
}

Crypto::Bytes Crypto::Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }

Crypto::Bytes Crypto::Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }

std::string Crypto::Hex(std::string_view bytes) {
    constexpr const char* digits = "0123456789abcdef";
    std::string text;
    // The byte must be unsigned, or those from 0x80 up would give a negative index. 0xA7 gives
    // "a7".
    for (const unsigned char byte : bytes) text += {digits[byte >> 4], digits[byte & 15]};
    return text;
}

std::string Crypto::NewKey() {
    std::random_device device;
    Bytes bytes(16, '\0');
    for (char& byte : bytes) byte = static_cast<char>(device());
    return Hex(bytes);
}

std::string Crypto::ToBase64(std::string_view bytes) {
    // Four letters for every three bytes begun, and one place for the zero that EVP_EncodeBlock
    // puts at the end: 4 bytes need 9 places, and the text is then cut to 8.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(static_cast<size_t>(EVP_EncodeBlock(Unsigned(text), Unsigned(bytes), static_cast<int>(bytes.size()))));
    return text;
}

std::optional<Crypto::Bytes> Crypto::FromBase64(std::string_view text) {
    // A text of nothing but "=" has no last letter, so all of it counts as padding and "====" is
    // refused. An empty text has none and gives empty bytes.
    const size_t last = text.find_last_not_of('=');
    const size_t padding = last == std::string_view::npos ? text.size() : text.size() - last - 1;
    if (text.size() % 4 != 0 || padding > 2 ||
        text.substr(0, text.size() - padding).find('=') != std::string_view::npos)
        return std::nullopt;
    std::string bytes(text.size() / 4 * 3, '\0');
    // OpenSSL decodes "=" as zero bits and counts the bytes: "TQ==" gives 3, of which the 2 for
    // the padding are dropped below, leaving "M".
    if (EVP_DecodeBlock(Unsigned(bytes), Unsigned(text), static_cast<int>(text.size())) !=
        static_cast<int>(bytes.size()))
        return std::nullopt;
    bytes.erase(bytes.size() - padding);
    return bytes;
}
