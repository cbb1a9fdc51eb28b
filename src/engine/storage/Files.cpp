/*
 * Reads and replaces whole files. Write fills a file with a name of its own in the same folder,
 * brings it to the disk and renames it over the old one, so a reader finds either the old bytes or
 * the new. The names carry the number of the writing program, by which RemoveHalfWritten tells
 * leftovers from files still in work. StaysBelow judges a name by its text alone.
 */
#include "engine/storage/Files.h"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <fstream>

#include <fcntl.h>
#include <fnmatch.h>
#include <unistd.h>

#include "engine/basics/Log.h"

std::optional<std::string> Files::Read(const std::filesystem::path& path) {
    std::error_code error;
    // Folders and devices are no files to read whole.
    if (!std::filesystem::is_regular_file(path, error)) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    std::string bytes{std::istreambuf_iterator<char>(file), {}};
    if (!file) return std::nullopt;
    return bytes;
}

static bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        // The system may take only some of the bytes; the loop goes on with the rest, and tries
        // again after a signal.
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
    }
    // On the disk before the old file goes.
    return fsync(file) == 0;
}

// The new name of a file is on the disk only with its folder.
static void SyncFolder(const std::filesystem::path& folder) {
    // A bare file name has an empty parent, which means the current folder.
    const int file = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return;
    fsync(file);
    close(file);
}

bool Files::Write(const std::filesystem::path& path, std::string_view bytes, Readers readers) {
    static std::atomic<int> count = 0;
    std::error_code error;
    std::filesystem::create_directories(path.parent_path(), error);
    std::filesystem::path beside = path;
    // The process number keeps programs apart and the count keeps threads and repeated writes
    // apart, so no two writes share a file.
    beside += Concat(".", getpid(), ".", ++count, ".new");

    const int file =
        open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, readers == Readers::Owner ? 0600 : 0644);
    bool done = file >= 0 && WriteAll(file, bytes);
    // Closed even when writing failed. Closing can itself report a failed write, so it must
    // succeed before the rename.
    if (file >= 0) done = close(file) == 0 && done;
    done = done && std::rename(beside.c_str(), path.c_str()) == 0;
    if (!done) {
        Log::Error("can't write ", path.string(), ": ", std::strerror(errno));
        std::filesystem::remove(beside, error);
    } else if (readers == Readers::Owner) {
        SyncFolder(path.parent_path());
    }
    return done;
}

// The name of a half-written file tells which program writes it: "server.json.4711.3.new".
static bool IsBeingWritten(const std::filesystem::path& file) {
    // Each stem takes off one ending: "server.json.4711.3", then "server.json.4711", whose
    // extension without its dot is 4711.
    const pid_t writer = std::atoi(file.stem().stem().extension().c_str() + 1);
    // Signal 0 sends nothing and only asks whether the process exists. Any error but ESRCH means
    // that it does, perhaps under another user. This program's own number counts as that of an
    // earlier run, so the clearing belongs before its first write to the folder.
    return writer != getpid() && (kill(writer, 0) == 0 || errno != ESRCH);
}

void Files::RemoveHalfWritten(const std::filesystem::path& folder, const std::string& name) {
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(folder, ignored)) {
        const std::string found = entry.path().filename();
        // The dot keeps "save" from taking along the leftovers of "saves.json".
        if (fnmatch("*.[0-9]*.[0-9]*.new", found.c_str(), 0) == 0 && (name.empty() || found.starts_with(name + '.')) &&
            !IsBeingWritten(entry.path()))
            std::filesystem::remove(entry, ignored);
    }
}

bool Files::StaysBelow(std::string_view name) {
    const std::filesystem::path path(name);
    // Whole parts are compared, so "a..b" passes while "a/../b" is refused.
    return !name.empty() && name.find('\0') == std::string_view::npos && path.is_relative() &&
           std::none_of(path.begin(), path.end(), [](const auto& part) { return part == ".."; });
}
