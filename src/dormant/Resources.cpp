// What src/resources offers by name, though nothing calls it at present.
#include "dormant/ShipMarkers.h"
#include "engine/app/Http.h"
#include "map/UINpcIcon.h"
#include "resources/AssetBundleResManager.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"
#include "shared/parts/PartRoles.h"
#include "ship/PartsController2DIcon.h"

// Gives out the pattern that Templates holds, not a new object made from it, and null for an
// unknown path.
Ref<Object> AssetBundleResManager::Load(const std::string& path) {
    return Templates::Exists(path) ? &Templates::Pattern(path) : nullptr;
}

// Spread over frames: it yields until the download is done, then moves the body out of the reply.
// A failed download doesn't keep what bundle held before.
Routine AssetBundleResManager::AssetBundleLoad() {
    const Shared<HttpExchange> download = Http::Get(Settings::Get().test_bundle);
    while (!download->done) co_await NextFrame{};
    bundle = download->Succeeded() ? std::move(download->body) : "";
}

// The value of the type is the index into names: 3 gives "Prefabs/Shield/flare_energy". A value
// beyond the list makes at() throw.
Ref<FlareShield> ResManager::CopyFlareShield(EShieldType type) {
    static constexpr std::array names = {"unknown", "All", "section", "flare_energy", "flare_physical", "health"};
    return Instantiate<FlareShield>(Concat("Prefabs/Shield/", names.at(static_cast<size_t>(type))));
}

const Sprite* ResManager::GetPackageItemIcon(const std::string&) { return GetSprite("icon_gacha_05"); }

const Sprite* ResManager::GetProfile(ENpc npc) { return spriteNpcProfile.at(static_cast<int>(npc) == 2 ? 16 : 0); }

// The two colours are saved together, so the one that stays has to be passed along.
void ResManager::ChangeMainPaintColor(int id, const std::string& colour) {
    ChangePaintColorAndSave(id, colour, dicSubColor[id]);
}

void ResManager::ChangeSubPaintColor(int id, const std::string& colour) {
    ChangePaintColorAndSave(id, dicMainColor[id], colour);
}

Ref<UINpcIcon> ResManager::GetNpcCargeIcon(int crew) {
    static constexpr std::array names = {"zeta", "dal", "lyx", "haste", "mondo", "bob", "alien"};  // as ECrewType
    // Crews count from 1, so 3 gives "lyx". Numbers outside 1 to 7 give a null reference.
    if (crew < 1 || crew > std::ssize(names)) return {};
    return Templates::Pattern("Prefabs/NpcCargoIcons").Find(names[static_cast<size_t>(crew - 1)])->Get<UINpcIcon>();
}
