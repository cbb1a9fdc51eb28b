/*
 * Finds the enemy's twin of a picture or particle effect and puts it on everything below a part.
 * Twins are found by name alone, and whatever has none keeps its own look. Effects without a file
 * of their own are made on demand by recolouring the text of the player's effect.
 */
#include "resources/PartPictures.h"

#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/XmlFile.h"
#include "engine/widgets/Graphic.h"

namespace {

constexpr std::string_view kFoeEffectsFolder = "Effects/Foe/", kOwnLight = "-teal", kFoeLight = "-red";

template <class Shower>
void SwapForFoePictures(const Object& part) {
    for (const Ref<Shower>& each : part.GetAllInChildren<Shower>(Hidden::Include))
        each->sprite = FoePicture(each->sprite);
}

// The same particles with red light in place of teal; none for particles without such light.
std::string MakeFoeEffect(const std::string& path) {
    const std::unique_ptr<XmlFile> own = XmlFile::Open("Effects/" + path.substr(kFoeEffectsFolder.size()));
    if (!own || own->text.find(kOwnLight) == std::string::npos) return "";
    std::string text = own->text;
    // The loop ends because the red name does not contain the teal one; each turn leaves one less
    // to find.
    for (size_t at; (at = text.find(kOwnLight)) != std::string::npos;) text.replace(at, kOwnLight.size(), kFoeLight);
    return text;
}

const bool foeEffectsAnnounced = (XmlFile::Generate(std::string(kFoeEffectsFolder), MakeFoeEffect), true);

}  // namespace

const Sprite* FoePicture(const Sprite* picture) {
    if (!picture || !Sprites::Exists(picture->name + "-foe")) return picture;
    return Sprites::Find(picture->name + "-foe");
}

const std::string& FoeParticles(const std::string& effect) {
    static std::unordered_map<std::string, std::string> known;  // the first answer takes a look at the disk
    // The entry starts as the effect's own name, which stays the answer if neither test below
    // finds a twin.
    const auto [found, isNew] = known.try_emplace(effect, effect);
    if (!isNew) return found->second;
    // A file made by hand wins over a generated one. Names that begin with "Foe/" are left alone,
    // or a second call would look for the twin of a twin.
    if (XmlFile::Exists("Effects/" + effect + "Foe")) found->second = effect + "Foe";
    else if (!effect.starts_with("Foe/") && XmlFile::Exists("Effects/Foe/" + effect)) found->second = "Foe/" + effect;
    return found->second;
}

const Sprite* FoeShotPicture(const Sprite* picture) {
    if (!picture) return nullptr;
    std::string name = picture->name;
    // "bolt-amber" is cut at its last dash and becomes "bolt-red"; a name without a light ending
    // gets "-foe" appended.
    if (name.ends_with(kOwnLight) || name == "bolt-amber") name = name.substr(0, name.rfind('-')).append(kFoeLight);
    else name += "-foe";
    return Sprites::Exists(name) ? Sprites::Find(name) : picture;
}

void ShowEnemyPictures(const Object& part) {
    // Effects under "Status/" keep their colours on both sides.
    for (const Ref<ParticleSystem>& system : part.GetAllInChildren<ParticleSystem>(Hidden::Include))
        if (!system->effect.starts_with("Status/")) system->effect = FoeParticles(system->effect);
    SwapForFoePictures<SpriteRenderer>(part);
    SwapForFoePictures<Image>(part);
}
