// The objects of parts are named after their looks, which change with their levels. In a tour `select 505` taps the
// first part of that kind on the player's ship. `ship remember` notes what she owns and what is in the making, and
// `ship same` fails unless it still is as noted.
#include <set>

#include "battle/parts/PartsController.h"
#include "engine/app/App.h"
#include "engine/app/Tour.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "game/Belongings.h"
#include "game/GameManager.h"
#include "game/GameTourStep.h"
#include "resources/ResManager.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/UITouchPop.h"

namespace {

// "505" is the first part of that kind, "505 weakest" the one that lags most behind. "gun" is any weapon.
Ref<PartsController> PartOfTour(const std::string& wish) {
    const std::string kind = wish.substr(0, wish.find(' '));
    List<Ref<PartsController>> parts;
    for (PartsController& part : PartsManager::instance()->myShip->AllParts())
        if (kind == "gun" ? part.parts_type == EPartsType::attack : Concat(part.kind_parts) == kind)
            parts.push_back(&part);
    if (parts.empty()) throw std::runtime_error("the ship has no part of kind " + kind);
    if (!wish.ends_with(" weakest")) return parts.front();
    return *std::ranges::min_element(parts, {}, [](const auto& part) { return part->generalLutParts->cc_level_limit; });
}

void TapPartOfKind(const std::string& wish) { Tour::Step("tap MyShip//" + PartOfTour(wish)->object->name); }

// `upgradable 505` fails while something stands in the way of that part's next level.
void CheckUpgradable(const std::string& wish) {
    int needed = 0;
    const EErrorMessage obstacle =
        GameManager::instance()->CheckUpgrade(PartOfTour(wish), needed, needed, needed, needed, needed);
    if (obstacle != EErrorMessage::none)
        throw std::runtime_error(Concat("EErrorMessage ", static_cast<int>(obstacle), " forbids the upgrade"));
}

bool IsWorkUnderWay() {
    PartsManager& ships = *PartsManager::instance();
    const auto isBuilt = [](const PartsController& part) {
        return part.dataParts->IsBuildAndUpgrade() && part.dataParts->GetBuildRemainTime() > 0;
    };
    return std::ranges::any_of(ships.myShip->AllParts(), isBuilt) || !ships.listRepair.empty() ||
           !ships.GetListPdItct().empty();
}

// `await` lets time pass until all buildings, upgrades, repairs and craft are done.
void PassUntilWorkIsDone(const std::string&) {
    constexpr int kSecondsAtOnce = 30, kLongestWait = 6 * 3600;
    for (int passed = 0; IsWorkUnderWay(); passed += kSecondsAtOnce) {
        if (passed > kLongestWait) throw std::runtime_error("the work does not end");
        Tour::Step(Concat("pass ", kSecondsAtOnce));
        Tour::Step("sleep 0.3");
    }
}

void TapBubble(const UITouchPop& bubble) {
    const Vec2 place = bubble.object->rect->ToScreen(Vec2(0)) / Vec2(App::WindowSize()) *
                       Vec2(Canvas::kDesignWidth, Canvas::kDesignHeight);
    Tour::Step(Format("touch {0} {1}", place.x, place.y));
}

// `bubble 513` taps the first bubble that waits over a part of that kind.
void TapBubbleOfKind(const std::string& kind) {
    for (const Ref<UITouchPop>& bubble : PartsManager::instance()->listTouchPop)
        if (bubble && bubble->GetVisible() && bubble->parts && std::to_string(bubble->parts->kind_parts) == kind)
            return TapBubble(*bubble);
    throw std::runtime_error("no bubble waits over a part of kind " + kind);
}

// `collect` taps the bubbles of all harvests and of all work that is done, and listens to what follows.
void TapAllBubbles(const std::string&) {
    for (const Ref<UITouchPop>& bubble : List<Ref<UITouchPop>>(PartsManager::instance()->listTouchPop)) {
        if (!bubble || !bubble->GetVisible() || !bubble->parts) continue;
        const Object& button = *bubble->btnTouch->object;
        if (!button.Shown() || !button.Get<Image>()->touchable) continue;
        TapBubble(*bubble);
        Tour::Step("if BasePopSelect tap BasePopSelect//btnOk");  // The stores are almost full.
        Tour::Step("listen");
    }
}

// `centre 5` fails unless the command centre has that level at least.
void CheckCentreLevel(const std::string& wanted) {
    const int level = GameManager::instance()->GetCCLevel();
    if (level < std::stoi(wanted)) throw std::runtime_error(Concat("the command centre has level ", level));
}

// With the work that goes on.
std::set<std::string> FactsOfShip() {
    PartsManager& ships = *PartsManager::instance();
    std::set<std::string> facts = Belongings();
    facts.insert(Concat("craft on order: ", ships.GetListPdItct().Count()));
    for (const auto& repairs : {ships.listRepair, ships.listRepairQueue})
        for (const Shared<BrokenParts>& repair : repairs) facts.insert(Concat("in repair ", repair->id_parts));
    return facts;
}

void RememberOrCompareShip(const std::string& what) {
    static std::set<std::string> noted;
    if (what == "remember") noted = FactsOfShip();
    std::vector<std::string> changed;
    std::ranges::set_symmetric_difference(noted, FactsOfShip(), std::back_inserter(changed));
    std::string told;
    for (const std::string& fact : changed) told += Concat(noted.contains(fact) ? "; was " : "; is ", fact);
    if (!told.empty()) throw std::runtime_error("the ship has changed" + told);
}

const bool kBubbleIsKnown = AddGameTourStep("bubble", TapBubbleOfKind);
const bool kCollectIsKnown = AddGameTourStep("collect", TapAllBubbles);
const bool kCentreIsKnown = AddGameTourStep("centre", CheckCentreLevel);
const bool kUpgradableIsKnown = AddGameTourStep("upgradable", CheckUpgradable);
const bool kAwaitIsKnown = AddGameTourStep("await", PassUntilWorkIsDone);
const bool kShipIsKnown = AddGameTourStep("ship", RememberOrCompareShip);
const bool kSelectIsKnown = AddGameTourStep("select", TapPartOfKind);

}  // namespace
