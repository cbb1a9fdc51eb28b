#include "engine/storage/FolderLock.h"

#include <cerrno>
#include <cstring>
#include <fstream>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/basics/Format.h"
#include "engine/storage/Files.h"

FolderLock::FolderLock(const std::filesystem::path& folder, const std::function<bool()>& wait)
    : ending(folder / "ending") {
    std::error_code ignored;  // a folder that could not be made can't be opened either
    std::filesystem::create_directories(folder, ignored);
    if (access(folder.c_str(), W_OK) == 0) file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0)
        throw std::runtime_error(
            Concat("The data folder ", folder.string(), " can't be written: ", std::strerror(errno)));
    // A file system that knows no locks is no reason not to play.
    while (flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        if (wait && std::filesystem::exists(ending, ignored) && wait()) continue;
        close(file);
        throw std::runtime_error(Concat("The game is running already with the data in ", folder.string(), "."));
    }
    std::filesystem::remove(ending, ignored);
    Files::RemoveHalfWritten(folder);
}

FolderLock::~FolderLock() { close(file); }

void FolderLock::AnnounceEnd() const { std::ofstream{ending}; }
