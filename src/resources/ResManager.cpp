#include "resources/ResManager.h"

#include "engine/Assets.h"
#include "engine/Sprite.h"

static const Registered<ResManager> registered;

std::string ResManager::GetLocalizingStringWithKey(const std::string& key) { return key; }

std::string ResManager::GetStringFromFile(const std::string& path) { return Assets::Read(path).value_or(""); }

void ResManager::InitLocal() {}

void ResManager::GetGoogleSheetCrescendo(std::function<void(bool)> done) {
    if (done) done(false);
}

const Sprite* ResManager::GetSprite(const std::string& name) { return Sprites::Find(name); }

const Sprite* ResManager::GetPartsIcon(int, int) { return nullptr; }
