#include "map/MapNameTag.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"

template struct Registered<MapNameTag>;

namespace {

constexpr float kTagBelowPicture = 8, kTagLongestDrop = 64;
constexpr float kTagPointerWidth = 12, kTagLongPointerWidth = 4;
constexpr float kTagPointerRoom = 12;  // So much of the plate stays beyond its pointer.
constexpr float kTagSlidePerSecond = 500, kTagAlphaPerSecond = 7;

}  // namespace

void MapNameTag::MakeWay(const Object& screen, const List<Area>& controls, List<Area>& tags) {
    const Vec2 tip = screen.ToLocal(rectPointer->object->Parent()->Position());
    const Vec2 home = tip + rectPlate->Own().low - Vec2(0, kTagBelowPicture);
    Area plate{home, rectPlate->RealSize()};
    const auto covers = [&plate](const Area& other) {
        const Vec2 shared = plate.Clipped(other).size;
        return shared.x > 1 && shared.y > 1;
    };
    for (const Area& control : controls)
        if (covers(control)) plate.low.x = control.Centre().x < tip.x ? control.High().x : control.low.x - plate.size.x;
    for (auto other = tags.begin(); (other = std::ranges::find_if(tags, covers)) != tags.end();)
        plate.low.y = other->low.y - plate.size.y;

    const Vec2 shift = plate.low - home;
    const bool fits = std::abs(shift.x) <= plate.size.x / 2 - kTagPointerRoom && -shift.y <= kTagLongestDrop &&
                      std::ranges::none_of(controls, covers);
    if (fits) {
        tags.push_back(plate);
        const Vec2 goal = shift - Vec2(0, kTagBelowPicture);
        const float step = kTagSlidePerSecond * Clock::Delta();
        rectPlate->at = roomAlpha == 0 ? goal : rectPlate->at + glm::clamp(goal - rectPlate->at, -step, step);
        rectPointer->size = {rectPlate->at.y < -2 * kTagBelowPicture ? kTagLongPointerWidth : kTagPointerWidth,
                             rectPointer->at.y - rectPlate->at.y};
    }
    roomAlpha = MoveTowards(roomAlpha, fits ? 1.0f : 0.0f, kTagAlphaPerSecond * Clock::Delta());
}
