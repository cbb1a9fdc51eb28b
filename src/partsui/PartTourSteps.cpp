// The objects of parts are named after their looks, which change with their levels. In a tour `select 505` taps the
// first part of that kind on the player's ship. `ship remember` notes stocks, parts, repairs, craft and the formation,
// and `ship same` fails unless they still are as noted.
#include <set>

#include "battle/PartsController.h"
#include "engine/app/App.h"
#include "engine/app/Tour.h"
#include "engine/widgets/Canvas.h"
#include "net/WWWServer.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/UITouchPop.h"

namespace {

void TapPartOfKind(const std::string& kind) {
    for (const Ref<PartsController>& part : PartsManager::instance()->myShip->listParts)
        if (part && std::to_string(part->kind_parts) == kind) return Tour::Step("tap MyShip//" + part->object->name);
    throw std::runtime_error("the ship has no part of kind " + kind);
}

// `bubble 513` taps the first bubble that waits over a part of that kind.
void TapBubbleOfKind(const std::string& kind) {
    for (const Ref<UITouchPop>& bubble : PartsManager::instance()->listTouchPop) {
        if (!bubble || !bubble->GetVisible() || !bubble->parts || std::to_string(bubble->parts->kind_parts) != kind)
            continue;
        const Vec2 place = bubble->object->rect->ToScreen(Vec2(0)) / Vec2(App::WindowSize()) *
                           Vec2(Canvas::kDesignWidth, Canvas::kDesignHeight);
        return Tour::Step(Format("touch {0} {1}", place.x, place.y));
    }
    throw std::runtime_error("no bubble waits over a part of kind " + kind);
}

std::multiset<std::string> FactsOfShip() {
    PartsManager& ships = *PartsManager::instance();
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    std::multiset<std::string> facts = {
        Format("stocks {0} {1} {2} {3}", player.food_num, player.iron_num, player.core_num, player.uranium_num),
        Format("formation {0} of {1}", player.current_formation, ships.listFormatonInfoNew.Count()),
        Format("craft {0}, ordered {1}", ships.GetAllItctPopulation(), ships.GetListPdItct().Count())};
    ships.myShip->ForEachPart([&](const PartsController& part) {
        const Parts& record = *part.dataParts;
        facts.insert(Format("part {0}: level {1}, complete {2}, {3}%, at {4} {5}", record.id_parts, record.level,
                            record.is_complete, record.durability, record.x, record.y));
    });
    for (const Shared<Parts>& record : ships.myShip->listCargo) facts.insert(Concat("stowed ", record->id_parts));
    for (const auto& repairs : {ships.listRepair, ships.listRepairQueue})
        for (const Shared<BrokenParts>& repair : repairs) facts.insert(Concat("in repair ", repair->id_parts));
    return facts;
}

void RememberOrCompareShip(const std::string& what) {
    static std::multiset<std::string> noted;
    if (what == "remember") noted = FactsOfShip();
    std::vector<std::string> changed;
    std::ranges::set_symmetric_difference(noted, FactsOfShip(), std::back_inserter(changed));
    std::string told;
    for (const std::string& fact : changed) told += Concat(noted.contains(fact) ? "; was " : "; is ", fact);
    if (!told.empty()) throw std::runtime_error("the ship has changed" + told);
}

const bool kBubbleIsKnown = (Tour::Add("bubble", TapBubbleOfKind), true);
const bool kShipIsKnown = (Tour::Add("ship", RememberOrCompareShip), true);
const bool kSelectIsKnown = (Tour::Add("select", TapPartOfKind), true);

}  // namespace
