// The tables are kept on the phone. Only those that changed are fetched again.
#include "core/PublicVar.h"
#include "engine/basics/Split.h"
#include "engine/storage/Documents.h"
#include "net/Md5.h"
#include "net/WWWServer.h"
#include "requests/Packed.h"
#include "shared/replies/PlayerReplies.h"

namespace {

// The numbers of a text like "3_7".
std::vector<int> ReadNumbers(const std::string& joined) {
    std::vector<int> numbers;
    for (const std::string_view piece : Split<std::string_view>(joined, '_'))
        if (int number = 0; Packed::Read(piece, number)) numbers.push_back(number);
    return numbers;
}

}  // namespace

// One check. The failures of its tables share one message, and OK there starts the next check, which finds in their
// files what has arrived by then.
struct WWWServer::TableRun {
    Progress progress;
    std::vector<std::string> cached;
    int done = 0, total = 0;
    bool failed = false;
};

void WWWServer::VersionAndLutCheck(Progress progress) {
    const auto run = Make<TableRun>();
    run->progress = std::move(progress);
    tableRun = run;
    JsonObject fields{{"app_version", PublicVar::APP_VERSION}, {"app_os", PublicVar::APP_OS}, {"is_dev", 0}};
    for (int i = 0; i < kTableCount; ++i) {
        run->cached.push_back(Documents::Read(PATH_LUT[i]).value_or(""));
        fields.Add(Concat("md5_", i), Md5::GetMd5Hash(run->cached.back()));
    }
    fields.Add("is_press", 0);
    const Reply<ReqCheckVersionAndLut> compared = [this, run](ReqCheckVersionAndLut& reply) {
        LoadTables(run, reply.md5_change_idx);
    };
    Post({"do_version_and_lut_check.php", {.repeatable = true, .heardInBattle = true}}, fields, compared,
         [run](const DefaultMsg&) { run->failed = true; }, {.retry = {[this, run] { CheckAgain(run); }}, .bare = true});
}

// The message of an old check can still be open while a new one is under way.
void WWWServer::CheckAgain(const Shared<TableRun>& run) {
    if (run == tableRun || tableRun->failed) VersionAndLutCheck(run->progress);
}

void WWWServer::LoadTables(const Shared<TableRun>& run, const std::string& changed) {
    const std::vector<int> others = ReadNumbers(changed);
    std::vector<int> wanted;
    for (int i = 0; i < kTableCount; ++i)
        if (std::ranges::find(others, i) != others.end() || !GetLutData(run->cached[i], i)) wanted.push_back(i);
    run->cached.clear();
    run->total = static_cast<int>(wanted.size());
    if (wanted.empty()) run->progress(0, 0);
    for (const int idx : wanted) ReqTable(run, idx);
}

void WWWServer::ReqTable(const Shared<TableRun>& run, int idx) {
    WWWQueueData data{url_db_lut[idx], {.heardInBattle = true}};
    data.lost = [run] { run->failed = true; };
    data.retry.again = [this, run] { CheckAgain(run); };
    data.method = [this, idx, run](std::string table) {
        std::erase(table, '"');
        if (!GetLutData(table, idx)) return false;
        Documents::Write(PATH_LUT[idx], table);
        ++run->done;
        if (run == tableRun) run->progress(run->done, run->total);
        return true;
    };
    POST2(std::move(data));
}
