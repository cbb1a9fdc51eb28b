// Objects of the map start at random places, so tours can't know where to tap. `approach KIND` pans the map until the
// first object of that kind lies in the middle of the screen, in front of all others. KIND is a word of the table
// below, the `pvp_flag` of a marked object, or a name. A last word chooses by level: `approach ship weakest`,
// `strongest`, or `equal` to the player.
#include "engine/app/Tour.h"
#include "game/GameManager.h"
#include "game/GameTourStep.h"
#include "map/MapSpace.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "net/WWWServer.h"

namespace {

constexpr int kZetaCrewType = 1;
constexpr int kAboveAllLevels = 1000;

bool IsOwnedColony(const SectorObject& obj) { return obj.id_have_user == WWWServer::instance()->id_user; }

const std::map<std::string, bool (*)(const SectorObject&)> kApproachWords = {
    {"myship", [](const SectorObject& obj) { return obj.object_type == OBJ_my_ship; }},
    {"ship",
     [](const SectorObject& obj) { return obj.object_type == OBJ_npc && obj.npc_type > 0 && obj.pvp_flag == 0; }},
    {"zeta", [](const SectorObject& obj) { return obj.object_type == OBJ_npc && obj.npc_type == kZetaCrewType; }},
    {"foe", [](const SectorObject& obj) { return obj.object_type == OBJ_npc && kQuestShipFlags.Has(obj.pvp_flag); }},
    {"cargo", [](const SectorObject& obj) { return obj.object_type == OBJ_npc && obj.sub_type == kCargoBoxSubType; }},
    {"monster", [](const SectorObject& obj) { return obj.object_type == OBJ_monster && obj.pvp_flag == 0; }},
    {"player", [](const SectorObject& obj) { return obj.object_type == OBJ_player && obj.dt_shield <= 0; }},
    {"shielded", [](const SectorObject& obj) { return obj.object_type == OBJ_player && obj.dt_shield > 0; }},
    {"legend", [](const SectorObject& obj) { return obj.object_type == OBJ_dummy; }},
    {"event", [](const SectorObject& obj) { return obj.object_type == OBJ_event; }},
    {"colony", [](const SectorObject& obj) { return obj.object_type == OBJ_colony && obj.id_have_user == 0; }},
    {"mycolony", [](const SectorObject& obj) { return obj.object_type == OBJ_colony && IsOwnedColony(obj); }},
};

List<Ref<UISectorIcon>> IconsOfKind(const UISector& map, const std::string& kind) {
    const auto word = kApproachWords.find(kind);
    List<Ref<UISectorIcon>> icons;
    for (const Ref<UISectorIcon>& icon : map.arrSectorIcon) {
        if (!icon->bUsed) continue;
        const SectorObject& obj = *icon->sectorObject;
        const bool named = Concat(obj.pvp_flag) == kind || obj.object_name == kind;
        if (word == kApproachWords.end() ? named : word->second(obj)) icons.push_back(icon);
    }
    return icons;
}

void Approach(const std::string& wish) {
    UISector& map = *GameManager::instance()->uiSector;
    const size_t space = wish.rfind(' ');
    const std::map<std::string, int> levels = {
        {"weakest", 0}, {"equal", GameManager::instance()->GetCCLevel()}, {"strongest", kAboveAllLevels}};
    const auto level = levels.find(wish.substr(space + 1));
    const List<Ref<UISectorIcon>> icons = IconsOfKind(map, level == levels.end() ? wish : wish.substr(0, space));
    if (icons.empty()) throw std::runtime_error("no " + wish + " is on the map");
    const Ref<UISectorIcon> icon = *std::ranges::min_element(icons, {}, [&](const Ref<UISectorIcon>& one) {
        return level == levels.end() ? 0 : std::abs(one->sectorObject->object_level - level->second);
    });
    map.scrollvelocity = 0;
    icon->SectorObjectMove();
    map.Pan((kMapCentre - icon->rectTransform->at) / map.ParallaxOf(icon->movelayerID));
    icon->SectorObjectMove();
    icon->object->SetAsLastSibling();
}

const bool kApproachIsKnown = AddGameTourStep("approach", Approach);

}  // namespace
