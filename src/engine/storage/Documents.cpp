/*
 * Keeps the game's own files in one folder, which Place looks up at its first use and holds from
 * then on. Every name passes through PathOf, which logs a name that leads out of the folder and
 * gives an empty path for it. The methods turn that empty path into nothing, false or an empty
 * list.
 */
#include "engine/storage/Documents.h"

#include <algorithm>
#include <cstdlib>

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include "engine/basics/Log.h"
#include "engine/storage/Files.h"

namespace {

std::filesystem::path FindFolder() {
    if (const char* named = std::getenv("FLEET_DATA"); named && *named) return named;
    // SDL hands over the text, so it is freed once the path has its copy.
    if (char* own = SDL_GetPrefPath(nullptr, "fleet")) {
        const std::filesystem::path folder = own;
        SDL_free(own);
        return folder;
    }
    Log::Warn("this user has no data folder; the game's files go to the temporary one");
    return std::filesystem::temp_directory_path() / "fleet";
}

std::filesystem::path& Place() {
    static std::filesystem::path folder = FindFolder();
    return folder;
}

// Empty for a name that would lead out of the folder.
std::filesystem::path PathOf(std::string_view name) {
    if (Files::StaysBelow(name)) return Place() / name;
    Log::Error("no name for a document: ", name);
    return {};
}

}  // namespace

const std::filesystem::path& Documents::Folder() { return Place(); }

void Documents::SetFolder(std::filesystem::path folder) { Place() = std::move(folder); }

std::optional<std::string> Documents::Read(std::string_view name) { return Files::Read(PathOf(name)); }

bool Documents::Write(std::string_view name, std::string_view bytes) {
    const std::filesystem::path path = PathOf(name);
    // A refused name stops here, before Files::Write could make folders or a file for an empty
    // path.
    return !path.empty() && Files::Write(path, bytes);
}

bool Documents::Exists(std::string_view name) {
    std::error_code error;
    return std::filesystem::is_regular_file(PathOf(name), error);
}

void Documents::Delete(std::string_view name) {
    std::error_code error;
    // Exists is true only for regular files. Without it, remove would also delete an empty folder.
    if (Exists(name)) std::filesystem::remove(PathOf(name), error);
}

std::vector<std::string> Documents::List(std::string_view folder) {
    std::vector<std::string> names;
    std::error_code error;
    // An empty name means the data folder itself. PathOf would refuse it, so it is handled here.
    for (const auto& entry : std::filesystem::directory_iterator(folder.empty() ? Place() : PathOf(folder), error))
        if (entry.is_regular_file(error)) names.push_back(entry.path().filename());
    std::sort(names.begin(), names.end());
    return names;
}
