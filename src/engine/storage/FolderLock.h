// Keeps a folder of data for one running program, for as long as this lives: two would overwrite each other's files.
// The system lets go of it however the program ends.
#pragma once

#include <filesystem>
#include <functional>

class FolderLock {
public:
    // Makes the folder where it is missing, and clears away the half-written files of a run that was killed. Throws
    // std::runtime_error, in words for the player, when it is in use or can't be written. While the program that has it
    // is about to end, `wait` is called again and again; false gives up.
    explicit FolderLock(const std::filesystem::path& folder, const std::function<bool()>& wait = {});
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();
    // This program is about to end: who wants the folder may wait for it.
    void AnnounceEnd() const;

private:
    int file = -1;
    std::filesystem::path ending;  // a file that is there from the announcement until the next program has the folder
};
