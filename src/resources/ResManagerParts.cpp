// How parts look: they change with their level.
#include "battle/parts/EffectPowerSuply.h"
#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Sprite.h"
#include "engine/templates/Templates.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/parts/PartTable.h"

namespace {

// An upper bound for trying looks in GetRandomPartsIcon; looks without a picture drop out there.
constexpr int kMostLooks = 10;

// Things on the map that are no parts of a ship.
const std::map<int, std::string> kOtherIcons = {
    {4006, "ancient_relic_01"},        {4007, "meteor_01"},     {4008, "space_waste_01"}, {4010, "kiv_01"},
    {4011, "sector_collectorshop_01"}, {100001, "icon_mon_01"}, {100002, "icon_mon_02"},  {100003, "icon_mon_03"}};

// An effect around the middle of a part, as many cells wide as it reaches.
Ref<Object> Around(PartsController& part, const char* path, float range) {
    // A range of 5 cells gives a scale of 1.
    constexpr float kScaleOfCell = 0.2f, kInFront = 10;
    Ref<Object> effect = Instantiate(path, part.object);
    if (!effect) return {};
    effect->SetLocalScale({range * kScaleOfCell, range * kScaleOfCell, 1});
    // The offset depends on whether a side is odd: 3 cells shift the effect by half a cell, 2
    // cells don't shift it.
    effect->SetLocalPosition({part.partsSizeX % 2 ? 0.5f : 0, part.partsSizeY % 2 ? 0.5f : 0, kInFront});
    return effect;
}

}  // namespace

// An unknown kind gives 0, the same answer as a family whose LookAt gives 0.
int ResManager::GetPartsCostumeLv(int kind, int level) {
    const PartFamily* family = FindPartFamily(kind);
    return family ? family->LookAt(level) : 0;
}

Ref<EffectPowerSuply> ResManager::CopyEffectPowerSuply(PartsController& part, float range) {
    return Around(part, "Prefabs/EffectPowerSuply", range)->Get<EffectPowerSuply>();
}
Ref<SectionShield> ResManager::CopySectionObject(PartsController& part, float range) {
    // The part keeps the new shield in its own field as well, replacing the reference it held
    // before.
    return part.sectionShield = Around(part, "Prefabs/SectionShield", range)->Get<SectionShield>();
}

const Sprite* ResManager::IconOfLook(int kind, int look) {
    // These kinds are looked up first and have one picture each, so the look is ignored for them.
    if (const auto own = kOtherIcons.find(kind); own != kOtherIcons.end()) return FindPicture(own->second);
    const PartFamily* family = FindPartFamily(kind);
    if (!family || family->icon.empty()) return nullptr;
    // With 3 icons, look 5 has no picture unless the last icon stays; then the clamp below turns 5
    // into 3. The clamp also lifts look 0 to 1.
    if (look > family->Icons() && !family->lastIconStays) return nullptr;
    return FindPicture(family->Icon(std::clamp(look, 1, family->Icons())));
}

const Sprite* ResManager::GetPartsIcon(int kind_parts, int level) {
    return IconOfLook(kind_parts, GetPartsCostumeLv(kind_parts, level));
}

const Sprite* ResManager::GetRandomPartsIcon() {
    Pictures icons;
    for (const auto& [kind, name] : kOtherIcons) icons.push_back(FindPicture(name));
    for (const PartFamily& family : PartFamilies()) {
        // Look 0 at level 1 marks a family with a single icon. Others are tried up to look 10, so
        // a family with 3 icons whose last one stays enters that last icon eight times and is
        // drawn more often with it.
        const int looks = GetPartsCostumeLv(family.kind, 1) == 0 ? 1 : kMostLooks;
        for (int look = 1; look <= looks; ++look) icons.push_back(IconOfLook(family.kind, look));
    }
    // Empty entries must go before the draw, since the range is taken from the size of the list.
    std::erase(icons, nullptr);
    return PictureAt(icons, Random::Range(0, static_cast<int>(icons.size())));
}

std::string ResManager::GetPartsPath(int kind, int level) {
    const PartFamily* family = FindPartFamily(kind);
    if (!family) return "";
    const int look = family->LookAt(level);
    // A looks value of 0 sets no limit. Otherwise a look above it has no template and gives an
    // empty path.
    return family->looks && look > family->looks ? "" : family->Template(look);
}

void ResManager::GetCCParts(int look, const Sprite*& layer1, const Sprite*& layer2, const Sprite*& layer3) {
    // Look 2 asks for "icon_part_cc_02_01" to "icon_part_cc_02_03", one picture for each layer.
    const auto layer = [look](int number) { return FindPicture(Format("icon_part_cc_{0:00}_{1:00}", look, number)); };
    layer1 = layer(1);
    layer2 = layer(2);
    layer3 = layer(3);
}
