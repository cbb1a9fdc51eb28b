// Everything that the game's assets hold by id or name: pictures, templates, and the texts of the player's language.
#pragma once

#include "core/MonoSingleton.h"

class Sprite;

class ResManager : public MonoSingleton<ResManager> {
public:
    // The text of a key in the player's language; a key that has none is its own text.
    std::string GetLocalizingStringWithKey(const std::string& key);
    std::string GetStringFromFile(const std::string& path);
    // Reads the texts of the language that is set now.
    void InitLocal();
    // Tunes some missiles from a sheet; tells whether it could be read.
    void GetGoogleSheetCrescendo(std::function<void(bool)> done = {});
    // Null for an unknown name or kind.
    const Sprite* GetSprite(const std::string& name);
    const Sprite* GetPartsIcon(int kind, int level);
};
