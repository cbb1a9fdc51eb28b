// Whole files, read and written so that a crash loses nothing: a file is written beside its place and then renamed.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

class Files {
public:
    // What only its owner may read is the player's own, which nobody could give back. So it is also there after a power
    // failure as soon as it is written, which takes a slow disk twice as long.
    enum class Readers { All, Owner };

    // Nothing when there is no such file or it can't be read.
    static std::optional<std::string> Read(const std::filesystem::path& path);
    // Makes missing folders. False, with the old file untouched, when it can't be written; that is logged.
    static bool Write(const std::filesystem::path& path, std::string_view bytes, Readers readers = Readers::All);
    // What Write has left directly in a folder, of one file or of all, when its program was killed. What other running
    // programs write stays.
    static void RemoveHalfWritten(const std::filesystem::path& folder, const std::string& name = {});
    // True for names such as "KR" or "tables/parts", which stay below the folder that they are joined to.
    static bool StaysBelow(std::string_view name);
};
