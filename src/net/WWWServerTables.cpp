// The tables are kept on the phone. Only those that changed are fetched again.
#include "core/PublicVar.h"
#include "engine/Crypto.h"
#include "engine/Documents.h"
#include "net/WWWServer.h"
#include "requests/Packed.h"
#include "requests/PlayerReplies.h"

namespace {

// The numbers of a text like "3_7".
std::vector<int> ReadNumbers(const std::string& joined) {
    std::vector<int> numbers;
    for (const std::string_view piece : Packed::Split(joined, '_'))
        if (int number = 0; Packed::Read(piece, number)) numbers.push_back(number);
    return numbers;
}

}  // namespace

void WWWServer::VersionAndLutCheck(Progress progress) {
    std::vector<std::string> cached;
    JsonObject fields{{"app_version", PublicVar::APP_VERSION}, {"app_os", PublicVar::APP_OS}, {"is_dev", 0}};
    for (int i = 0; i < TableCount; ++i) {
        cached.push_back(Documents::Read(PATH_LUT[i]).value_or(""));
        fields.Add(Concat("md5_", i), Crypto::Hex(Crypto::Md5(cached.back())));
    }
    fields.Add("is_press", 0);
    const Reply<ReqCheckVersionAndLut> compared = [this, cached = std::move(cached), progress](ReqCheckVersionAndLut& reply) {
        LoadTables(cached, reply.md5_change_idx, progress);
    };
    Post("do_version_and_lut_check.php", fields, compared, {}, {.again = [this, progress] { VersionAndLutCheck(progress); }, .bare = true});
}

void WWWServer::LoadTables(const std::vector<std::string>& cached, const std::string& changed, const Progress& progress) {
    const std::vector<int> others = ReadNumbers(changed);
    std::vector<int> wanted;
    for (int i = 0; i < TableCount; ++i)
        if (std::ranges::find(others, i) != others.end() || !GetLutData(cached[i], i)) wanted.push_back(i);
    if (wanted.empty()) return progress(0, 0);

    // A table that fails starts the whole check anew, which then finds the others in their files.
    const auto again = [this, progress] { VersionAndLutCheck(progress); };
    const auto here = Make<int>(0);
    for (const int idx : wanted) ReqTable(idx, [=, total = static_cast<int>(wanted.size())] { progress(++*here, total); }, again);
}

void WWWServer::ReqTable(int idx, const std::function<void()>& done, const std::function<void()>& again) {
    WWWQueueData data{url_db_lut[idx], {}};
    data.again = again;
    data.method = [this, idx, done](std::string table) {
        std::erase(table, '"');
        if (!GetLutData(table, idx)) return false;
        Documents::Write(PATH_LUT[idx], table);
        done();
        return true;
    };
    POST2(std::move(data));
}
