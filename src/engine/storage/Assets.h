// What comes with the game, by path: the files of assets/ and what the art program has made from them in build/art.
// Both folders are found from the place of the program, or through the variables FLEET_ASSETS and FLEET_ART.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Assets {
public:
    static const std::filesystem::path& Folder();
    static const std::filesystem::path& ArtFolder();
    static void SetFolders(std::filesystem::path assets, std::filesystem::path art);

    // The file of that name in either folder, with or without its ending: Find("sounds/Chill"). Empty when missing.
    static std::filesystem::path Find(std::string_view name);
    static std::optional<std::string> Read(std::string_view name);
    // The files directly in a folder of assets/ or of the art, as names for Find with their endings, sorted.
    static std::vector<std::string> List(std::string_view folder);
};
