#include "engine/storage/Preferences.h"

#include <atomic>
#include <future>
#include <mutex>
#include <optional>

#include "engine/basics/Log.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"

namespace {

constexpr std::string_view kFileName = "preferences.json";

struct Stored {
    OrderedMap<std::string, int> numbers;
    OrderedMap<std::string, std::string> texts;
    FIELDS(numbers, texts)
};
std::optional<Stored> stored;
std::atomic<bool> changed = false;  // since the file was read or handed to the writer

// A busy disk can take half a second for the file, so the game doesn't wait for it. Of several versions that wait only
// the latest is written.
class Writer {
public:
    void Write(std::filesystem::path path, std::string text) {
        const std::lock_guard guard(lock);
        next.emplace(std::move(path), std::move(text));
        if (std::exchange(writes, true)) return;
        thread = std::async(std::launch::async, [this] { WriteLatest(); });
    }
    void Finish() {
        if (thread.valid()) thread.wait();
    }

private:
    using File = std::pair<std::filesystem::path, std::string>;

    std::mutex lock;
    std::optional<File> next;
    bool writes = false;
    std::future<void> thread;  // the last member: its end is awaited while the others still exist

    std::optional<File> TakeNext() {
        const std::lock_guard guard(lock);
        writes = next.has_value();
        return std::exchange(next, std::nullopt);
    }
    void WriteLatest() {
        while (const std::optional<File> file = TakeNext())
            if (!Files::Write(file->first, file->second, Files::Readers::Owner)) changed = true;
    }
} writer;

Stored& Store() {
    if (stored) return *stored;
    stored.emplace();
    changed = false;
    const std::filesystem::path path = Documents::Folder() / kFileName;
    if (const auto json = Files::Read(path); json && !FromJson(*json, *stored)) {
        // What can still be read stays in use, and the whole stays beside it.
        Log::Error("the preferences are damaged; a copy is kept");
        Files::Write(path.string() + ".damaged", *json, Files::Readers::Owner);
        changed = true;
    }
    return *stored;
}

template <class Value, class Other>
void Set(OrderedMap<std::string, Value>& values, OrderedMap<std::string, Other>& others, const std::string& key,
         const Value& value) {
    const Value* before = values.Find(key);
    if (before && *before == value) return;
    others.Remove(key);
    values[key] = value;
    changed = true;
}

}  // namespace

int Preferences::GetInt(const std::string& key, int otherwise) {
    const int* found = Store().numbers.Find(key);
    return found ? *found : otherwise;
}

std::string Preferences::GetText(const std::string& key, std::string_view otherwise) {
    const std::string* found = Store().texts.Find(key);
    return found ? *found : std::string(otherwise);
}

void Preferences::SetInt(const std::string& key, int value) { Set(Store().numbers, Store().texts, key, value); }

void Preferences::SetText(const std::string& key, std::string_view value) {
    Set(Store().texts, Store().numbers, key, std::string(value));
}

bool Preferences::Has(const std::string& key) { return Store().numbers.Contains(key) || Store().texts.Contains(key); }

void Preferences::Save() {
    const Stored& present = Store();
    if (changed.exchange(false)) writer.Write(Documents::Folder() / kFileName, ToJson(present));
}

void Preferences::Forget() {
    writer.Finish();
    stored.reset();
}
