// The folder for what the game keeps on this device: language files, tables, saved data. It lies in the user's data
// folder unless the variable FLEET_DATA or SetFolder names another. Names can't lead out of it.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Documents {
public:
    static const std::filesystem::path& Folder();
    static void SetFolder(std::filesystem::path folder);

    static std::optional<std::string> Read(std::string_view name);
    static bool Write(std::string_view name, std::string_view bytes);
    static bool Exists(std::string_view name);
    static void Delete(std::string_view name);
    // The names of the files in a folder below, sorted.
    static std::vector<std::string> List(std::string_view folder = {});
};
