/*
 * Stores the state as JSON with an MD5 digest in front, and checks that digest on reading. Read
 * offers `take` the present file, then the one before; Write first turns the present file into the
 * one before. `presentIsWhole` connects the two: a file that Read found damaged never replaces the
 * earlier one.
 */
#include "server/StateFile.h"

#include "engine/basics/Log.h"
#include "engine/storage/Crypto.h"
#include "engine/storage/Files.h"

namespace {

// The first member is the digest of all others, so that a single wrong letter is noticed. Older files have none, nor
// have those that somebody edited.
constexpr std::string_view kDigestKey = R"({"digest":")", kBehindDigest = R"(",)", kOtherBeginning = R"({"captains":)";

std::string WithDigest(const std::string& json) {
    // The digest covers the JSON with its opening brace, which is then cut off: {"captains":[]}
    // becomes {"digest":"...","captains":[]}. So the JSON must be an object with at least one
    // member.
    return Concat(kDigestKey, Crypto::Hex(Crypto::Md5(json)), kBehindDigest, json.substr(1));
}

// Whoever edits the file may indent it.
bool HasNoDigest(std::string_view text) {
    size_t matched = 0;
    for (const char letter : text) {
        if (std::isspace(static_cast<unsigned char>(letter))) continue;
        if (letter != kOtherBeginning[matched]) return false;
        if (++matched == kOtherBeginning.size()) return true;
    }
    return false;
}

std::optional<std::string> WithoutDigest(const std::string& text) {
    if (HasNoDigest(text)) return text;
    const size_t end = text.find(kBehindDigest, kDigestKey.size());
    if (end == std::string::npos) return {};
    std::string json = '{' + text.substr(end + kBehindDigest.size());
    // Building the text anew and comparing all of it also notices a wrong letter in the digest
    // itself.
    return WithDigest(json) == text ? std::optional(std::move(json)) : std::nullopt;
}

bool TakeFrom(const std::filesystem::path& file, const std::function<bool(const std::string&)>& take) {
    if (!std::filesystem::exists(file)) return false;
    const auto text = Files::Read(file);
    // Not the same as damaged: returning false would let the caller go on to the earlier file and
    // later write over this one.
    if (!text) throw std::runtime_error(Concat("The game in ", file.string(), " can't be read."));
    const auto json = WithoutDigest(*text);
    return json && take(*json);
}

void PutAside(const std::filesystem::path& file) {
    std::filesystem::path aside;
    int number = 0;
    // Takes the first free name, ".damaged1", then ".damaged2", so that no earlier copy is
    // overwritten.
    do aside = Concat(file.string(), ".damaged", ++number);
    while (std::filesystem::exists(aside));
    std::error_code failure;
    std::filesystem::copy_file(file, aside, failure);
    if (failure)
        throw std::runtime_error(
            Concat("The game in ", file.string(), " is damaged and can't be put aside: ", failure.message()));
    Log::Warn("The server's state was damaged. It is kept in ", aside.string());
}

}  // namespace

StateFile::Found StateFile::Read(const std::function<bool(const std::string& json)>& take) {
    if (path.empty()) return Found::Nothing;
    if (std::filesystem::exists(path)) {
        presentIsWhole = TakeFrom(path, take);
        if (presentIsWhole) return Found::Whole;
        PutAside(path);
    } else if (!std::filesystem::exists(Before())) {
        return Found::Nothing;
    }
    if (TakeFrom(Before(), take)) return Found::Earlier;
    // This one is put aside as well, since later writes will replace it.
    if (std::filesystem::exists(Before())) PutAside(Before());
    return Found::Damaged;
}

bool StateFile::Write(const std::string& json) {
    if (path.empty() || json == written) return true;
    if (presentIsWhole) {
        // By way of a third name, so that one of the two is whole whenever the game breaks off.
        const std::filesystem::path copy = path.string() + ".copy";
        std::error_code failure;
        std::filesystem::copy_file(path, copy, std::filesystem::copy_options::overwrite_existing, failure);
        // The rename replaces the earlier file in one step. When copying fails, that file stays as
        // it was and the new state is written all the same.
        if (!failure) std::filesystem::rename(copy, Before(), failure);
    }
    if (!Files::Write(path, WithDigest(json), Files::Readers::Owner)) return false;
    presentIsWhole = true;
    // Set after success alone, so that the same state is tried again after a failed write.
    written = json;
    return true;
}
