// Keeps a folder of data for one running program, for as long as this lives: two would overwrite each other's files.
// The system lets go of it however the program ends.
#pragma once

#include <filesystem>

class FolderLock {
public:
    // Makes the folder where it is missing, and clears away the half-written files of a run that was killed. Throws
    // std::runtime_error, in words for the player, when it is in use or can't be written.
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    int file = -1;
};
