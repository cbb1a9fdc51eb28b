/*
 * Looks for a free place for a name tag below its icon, then glides the plate there or fades it.
 * MakeWay works out the undisturbed place, FindNearestRoom tries it with several sideways slides,
 * and FindRoom pushes a try clear of the controls and then of the other areas. The list of tags
 * grows from call to call, so the tags handled first have first choice.
 */
#include "map/MapNameTag.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"

template struct Registered<MapNameTag>;

namespace {

constexpr float kTagBelowPicture = 8, kTagLongestDrop = 96, kTagGap = 4;
constexpr float kTagPointerWidth = 12, kTagLongPointerWidth = 4;
constexpr float kTagPointerRoom = 12;  // So much of the plate stays beyond its pointer.
constexpr std::array<float, 5> kTagSlides{0, -0.2f, 0.2f, -0.4f, 0.4f};  // shares of the plate's width
constexpr float kTagSlidePerSecond = 500, kTagAlphaPerSecond = 7;

}  // namespace

std::optional<Area> MapNameTag::FindRoom(Area plate, Area home, float tip, const List<Area>& controls,
                                         const List<Area>& others) const {
    // Holds the plate by reference, so the loops below test it where it has moved to. An overlap
    // of up to 1 unit doesn't count.
    const auto comesWithin = [&plate](float gap, const Area& other) {
        const Vec2 shared = Area{plate.low - gap, plate.size + 2 * gap}.Clipped(other).size;
        return shared.x > 1 && shared.y > 1;
    };
    const auto covers = [&](const Area& control) { return comesWithin(0, control); };
    const auto crowds = [&](const Area& other) { return comesWithin(kTagGap, other); };
    for (const Area& control : controls)
        if (covers(control)) plate.low.x = control.Centre().x < tip ? control.High().x : control.low.x - plate.size.x;
    // Starts over after a drop, as the new place may crowd an area that was clear before. A drop
    // measures more than 1 unit, so the loop ends.
    for (auto other = others.begin(); (other = std::ranges::find_if(others, crowds)) != others.end();)
        plate.low.y = other->low.y - plate.size.y - kTagGap;
    const Vec2 shift = plate.low - home.low;
    // A plate 100 wide may shift 38 sideways. The controls are tested again because dodging one,
    // or dropping, can end on another.
    const bool fits = std::abs(shift.x) <= plate.size.x / 2 - kTagPointerRoom && -shift.y <= kTagLongestDrop &&
                      std::ranges::none_of(controls, covers);
    return fits ? std::optional(plate) : std::nullopt;
}

// Of the places below the picture, the one that asks for the least movement.
std::optional<Area> MapNameTag::FindNearestRoom(Area home, float tip, const List<Area>& controls,
                                                const List<Area>& others) const {
    std::optional<Area> nearest;
    float least = std::numeric_limits<float>::infinity();
    for (const float slide : kTagSlides) {
        const std::optional<Area> plate =
            FindRoom({home.low + Vec2(slide * home.size.x, 0), home.size}, home, tip, controls, others);
        if (!plate) continue;
        const Vec2 shift = glm::abs(plate->low - home.low);
        // On a tie the earlier entry of kTagSlides wins, so left goes before right.
        if (shift.x + shift.y >= least) continue;
        least = shift.x + shift.y;
        nearest = plate;
    }
    return nearest;
}

void MapNameTag::MakeWay(const Object& screen, const List<Area>& controls, const List<Area>& ships, List<Area>& tags) {
    const Vec2 tip = screen.ToLocal(rectPointer->object->Parent()->Position());
    const Area home{tip + rectPlate->Own().low - Vec2(0, kTagBelowPicture), rectPlate->RealSize()};
    List<Area> all = tags;
    all.insert(all.end(), ships.begin(), ships.end());
    const std::optional<Area> plate = FindNearestRoom(home, tip.x, controls, all);
    if (plate) {
        tags.push_back(*plate);
        // The gap below the picture is already part of home, so a plate that stays there gets the
        // goal (0, -8).
        const Vec2 goal = plate->low - home.low - Vec2(0, kTagBelowPicture);
        const float step = kTagSlidePerSecond * Clock::Delta();
        // An invisible tag jumps to its place; a visible one glides, at most 500 units a second
        // along either axis.
        rectPlate->at = roomAlpha == 0 ? goal : rectPlate->at + glm::clamp(goal - rectPlate->at, -step, step);
        rectPointer->size = {rectPlate->at.y < -2 * kTagBelowPicture ? kTagLongPointerWidth : kTagPointerWidth,
                             rectPointer->at.y - rectPlate->at.y};
    }
    roomAlpha = MoveTowards(roomAlpha, plate ? 1.0f : 0.0f, kTagAlphaPerSecond * Clock::Delta());
}
