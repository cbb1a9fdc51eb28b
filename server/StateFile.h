// The file in which the server keeps its state. The one before it stays beside it, and takes its place when it is lost
// or turns out damaged. No damaged file is ever lost: it is put aside under a name of its own.
#pragma once

#include <filesystem>
#include <functional>
#include <string>

class StateFile {
public:
    enum class Found { Nothing, Whole, Earlier, Damaged };  // Earlier: only the one before is whole

    // Without a path nothing is kept.
    explicit StateFile(std::filesystem::path file = {}) : path(std::move(file)) {}

    // `take` gets the JSON, and tells whether it can be used. Throws std::runtime_error, in words for the player, when
    // a file can't be read or put aside: a new state would take its place.
    Found Read(const std::function<bool(const std::string& json)>& take);
    // False when it can't be written, as on a full disk.
    bool Write(const std::string& json);

private:
    std::filesystem::path Before() const { return path.string() + ".before"; }

    std::filesystem::path path;
    std::string written;          // as it stands in the file
    bool presentIsWhole = false;  // so that it may replace the one before
};
