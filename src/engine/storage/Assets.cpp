/*
 * Turns the names of assets into paths in two folders, the one that comes with the game and the
 * one of made art. Places holds both folders for the whole program and searches for them at its
 * first use. Find and List refuse names that lead out of the folders, then look through both. Read
 * is Find followed by reading the file.
 */
#include "engine/storage/Assets.h"

#include <algorithm>
#include <cstdlib>

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include "engine/basics/Log.h"
#include "engine/storage/Files.h"

namespace {

struct Folders {
    std::filesystem::path assets, art;
};

// The program lies somewhere below the folder that holds assets/.
std::filesystem::path FindHome() {
    std::filesystem::path place = std::filesystem::current_path();
    if (char* base = SDL_GetBasePath()) {
        // The path copies the text, which belongs to the caller and has to go back through
        // SDL_free.
        place = base;
        SDL_free(base);
    }
    std::error_code error;
    // Climbs one folder at a time and ends at the root, which has no relative path:
    // /games/fleet/bin, /games/fleet, /games.
    for (std::filesystem::path home = place; home.has_relative_path(); home = home.parent_path())
        if (std::filesystem::is_directory(home / "assets", error)) return home;
    Log::Error("no assets folder above ", place.string());
    return place;
}

Folders FindFolders() {
    const std::filesystem::path home = FindHome();
    const auto named = [](const char* variable, std::filesystem::path otherwise) {
        const char* value = std::getenv(variable);
        // A variable that is set but empty counts as not set.
        return value && *value ? std::filesystem::path(value) : otherwise;
    };
    return {named("FLEET_ASSETS", home / "assets"), named("FLEET_ART", home / "build" / "art")};
}

Folders& Places() {
    static Folders folders = FindFolders();
    return folders;
}

std::filesystem::path FindIn(const std::filesystem::path& folder, const std::filesystem::path& name) {
    std::error_code error;
    // The exact name goes first, so a name with its ending needs no search through the folder.
    if (std::filesystem::is_regular_file(folder / name, error)) return folder / name;
    // The dot keeps "Chill" from finding "Chilly.ogg". The stem must match too, which rules out
    // "Chill.de.ogg", whose stem is "Chill.de".
    const std::string start = (folder / name).string() + '.';
    for (const auto& entry : std::filesystem::directory_iterator((folder / name).parent_path(), error))
        if (entry.path().native().starts_with(start) && entry.path().stem() == name.filename() &&
            entry.is_regular_file(error))
            return entry.path();
    return {};
}

}  // namespace

const std::filesystem::path& Assets::Folder() { return Places().assets; }

const std::filesystem::path& Assets::ArtFolder() { return Places().art; }

void Assets::SetFolders(std::filesystem::path assets, std::filesystem::path art) {
    Places() = {std::move(assets), std::move(art)};
}

std::filesystem::path Assets::Find(std::string_view name) {
    if (!Files::StaysBelow(name)) return {};
    const std::filesystem::path found = FindIn(Places().assets, name);
    // A file in assets/ hides one of the same name in the art folder.
    return found.empty() ? FindIn(Places().art, name) : found;
}

std::optional<std::string> Assets::Read(std::string_view name) { return Files::Read(Find(name)); }

std::vector<std::string> Assets::List(std::string_view folder) {
    std::vector<std::string> names;
    if (!Files::StaysBelow(folder)) return names;
    std::error_code error;
    // A folder that is missing in one of the two places gives an empty loop, not an exception.
    for (const std::filesystem::path& home : {Places().assets, Places().art})
        for (const auto& entry : std::filesystem::directory_iterator(home / folder, error))
            if (entry.is_regular_file(error)) names.push_back(std::filesystem::path(folder) / entry.path().filename());
    std::sort(names.begin(), names.end());
    // A name that is in both folders appears once. This finds only neighbours, so the sorting has
    // to come first.
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}
