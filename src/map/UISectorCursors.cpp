// Cursors at the edge of the screen point to the player's ship, her colonies and marked objects that are out of sight.
// Name tags make way for them.
#include <ranges>

#include "core/widgets/UICursor.h"
#include "engine/basics/Numbers.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "game/home/UIMainSideBtn.h"
#include "map/MapSpace.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "map/universe/UIUniverse.h"
#include "popups/drawer/ModalPopScrollView.h"

namespace {

constexpr Vec2 kCursorArrowSize{26};
constexpr Vec2 kNameBelowButton{12, 31};      // How far it reaches beyond the button's sides and below it.
constexpr float kCursorUnitsPerSecond = 400;  // Arrows and names slide to a new place.
constexpr float kArrowStepInwards = 2, kArrowLongestWay = 112;
constexpr float kRoomToReturn = 12;  // Without it arrows and names would tremble between ships that fly.
constexpr float kNameGap = 4, kNameStepAway = 8, kNameLongestWay = 96;
constexpr float kOthersArrowGap = 20;  // A name right beside another's arrow would seem to belong to it.
// Where a name may lie around its arrow, from the side of the screen's middle.
constexpr auto kDegreesAround = [] {
    std::array<float, 48> degrees{};
    for (size_t i = 1; i < degrees.size(); ++i)
        degrees[i] = 7.5f * static_cast<float>((i + 1) / 2) * (i % 2 == 1 ? 1.0f : -1.0f);
    return degrees;
}();

// Of a rectangle that is seen upright and in its own size.
Area AreaOnScreen(const Object& screen, const Rect& rect) {
    return {Vec2(screen.ToLocal(rect.object->Position())) + rect.Own().low, rect.RealSize()};
}

Area ArrowOnScreen(const Object& screen, const UICursor& cursor) {
    return {Vec2(screen.ToLocal(cursor.object->Position())) - kCursorArrowSize / 2.0f, kCursorArrowSize};
}

bool HasRoom(const Area& name, const List<Area>& others) {
    const Area wanted{name.low - kNameGap, name.size + 2 * kNameGap};
    return std::ranges::none_of(others, [&](const Area& other) {
        const Vec2 shared = wanted.Clipped(other).size;
        return shared.x > 0 && shared.y > 0;
    });
}

// How far an arrow has to move inwards from the rim; none when there is no room on its way.
std::optional<float> WayToRoom(const Area& arrow, Vec2 inwards, float wayNow, const List<Area>& others) {
    for (float way = 0; way <= kArrowLongestWay; way += kArrowStepInwards) {
        const float gap = way < wayNow ? kRoomToReturn : 0;
        if (HasRoom({arrow.low + inwards * way - gap, arrow.size + 2 * gap}, others)) return way;
    }
    return {};
}

// An arrow that would cover a ship or another arrow moves inwards on its line, so that it points to the same place.
// Where that doesn't help it covers a ship.
void PlaceCursorArrows(const Object& screen, const List<Ref<UICursor>>& cursors, const List<Area>& ships) {
    List<Area> arrows, all = ships;
    for (const Ref<UICursor>& cursor : cursors) {
        Rect& rect = *cursor->object->rect;
        const Vec2 inwards = -glm::normalize(rect.at);
        const Area atRim = ArrowOnScreen(screen, *cursor);
        std::optional<float> way = WayToRoom(atRim, inwards, cursor->inwards, all);
        if (!way) way = WayToRoom(atRim, inwards, cursor->inwards, arrows);
        cursor->inwards = MoveTowards(cursor->inwards, way.value_or(0), kCursorUnitsPerSecond * Clock::Delta());
        rect.at += inwards * cursor->inwards;
        arrows.push_back(ArrowOnScreen(screen, *cursor));
        all.push_back(arrows.back());
    }
}

// A name seems to belong to the arrow that is nearest.
bool IsNearestArrow(const Object& screen, const List<Ref<UICursor>>& cursors, Vec2 arrow, const Area& name) {
    return std::ranges::none_of(cursors, [&](const Ref<UICursor>& other) {
        return glm::distance(name.Centre(), Vec2(screen.ToLocal(other->object->Position()))) <
               glm::distance(name.Centre(), arrow);
    });
}

// A name that would cover another, a ship or a button moves around its arrow, and a little away from it, but not to
// another's arrow. Where that doesn't help it covers a ship. It leaves a free place only for one with room to spare.
void PlaceCursorNames(const Object& screen, const List<Ref<UICursor>>& cursors, const List<Area>& controls,
                      const List<Area>& ships) {
    List<Area> names = controls;
    for (const Ref<UICursor>& cursor : cursors) {
        Rect& plate = *cursor->plate;
        const Vec2 arrow = screen.ToLocal(cursor->object->Position());
        const Vec2 inwards = Vec2(screen.ToLocal(plate.object->Position())) - arrow;
        const auto place = [&](float degrees, float away) {
            const Vec2 way = TurnFromAngles({0, 0, degrees}) * Vec3(inwards, 0), direction = glm::normalize(way);
            const Vec2 middle = arrow + way + direction * away + glm::clamp(direction, -0.5f, 0.5f) * plate.size;
            return Area{middle - plate.size / 2.0f, plate.size};
        };
        List<Area> taken = names;
        for (const Ref<UICursor>& other : cursors)
            if (other != cursor) {
                const Area arrow = ArrowOnScreen(screen, *other);
                taken.push_back({arrow.low - kOthersArrowGap, arrow.size + 2 * kOthersArrowGap});
            }
        const auto isFree = [&](const Area& name, const List<Area>& spared, float gap) {
            const Area wanted{name.low - gap, name.size + 2 * gap};
            return HasRoom(wanted, taken) && IsNearestArrow(screen, cursors, arrow, name) && HasRoom(wanted, spared);
        };
        const auto findRoom = [&] {
            for (const List<Area>& spared : {ships, List<Area>()}) {
                const bool mayStay = isFree(place(cursor->nameDegrees, cursor->nameAway), spared, 0);
                for (float away = 0; away <= kNameLongestWay; away += kNameStepAway)
                    for (const float degrees : kDegreesAround) {
                        const bool stays = mayStay && degrees == cursor->nameDegrees && away == cursor->nameAway;
                        const Area area = place(degrees, away);
                        if (!stays && !isFree(area, spared, mayStay ? kRoomToReturn : 0)) continue;
                        cursor->nameDegrees = degrees;
                        cursor->nameAway = away;
                        return area;
                    }
            }
            for (float away = 0;; away += kNameStepAway)
                for (const float degrees : kDegreesAround)
                    if (const Area area = place(degrees, away); HasRoom(area, taken)) return area;
        };
        names.push_back(findRoom());
        const Vec2 shift = names.back().low - place(0, 0).low;
        const float step = kCursorUnitsPerSecond * Clock::Delta();
        cursor->nameShift += glm::clamp(shift - cursor->nameShift, -step, step);
        plate.pivot -= cursor->nameShift / plate.size;
    }
}

}  // namespace

List<Area> UISector::ControlsOnScreen() const {
    List<Area> controls;
    for (const Ref<Rect>& control : rectNoTags) controls.push_back(AreaOnScreen(*object, *control));
    const List<Area> notices = NoticesOnScreen();
    controls.insert(controls.end(), notices.begin(), notices.end());
    return controls;
}

List<Area> UISector::NoticesOnScreen() const {
    List<Area> notices{AreaOnScreen(*object, *GM()->modalPopScrollView->cg->object->rect)};
    for (const Ref<Button>& button : GM()->uiMainSideBtn->rectBesideNotices->object->GetAllInChildren<Button>()) {
        const Area face = AreaOnScreen(*object, *button->object->rect);
        notices.push_back({face.low - kNameBelowButton, face.size + kNameBelowButton * Vec2(2, 1)});
    }
    return notices;
}

List<Area> UISector::ShipsOnScreen() const {
    List<Area> ships;
    for (const Ref<UISectorIcon>& icon : arrSectorIcon)
        if (icon->IsInSight()) ships.push_back(icon->BodyOn(*object, rectContents->object->LocalScale().x));
    return ships;
}

// Tags keep their size at every zoom. That of the player's ship, the last icon, has the first choice of place.
void UISector::PlaceNameTags() {
    const List<Area> controls = ControlsOnScreen(), ships = ShipsOnScreen();
    List<Area> tags;
    for (const Ref<UICursor>& cursor : rectCursorMove->object->GetAllInChildren<UICursor>()) {
        if (cursor->canvasGroup->alpha == 0) continue;
        tags.push_back(AreaOnScreen(*object, *cursor->plate));
        tags.push_back(ArrowOnScreen(*object, *cursor));
    }

    const float tagScale = 1 / rectContents->object->LocalScale().x;
    for (const Ref<UISectorIcon>& icon : arrSectorIcon | std::views::reverse) {
        MapNameTag& tag = *icon->nameTag;
        tag.object->SetActive(icon->IsInSight());
        if (!icon->IsInSight()) continue;
        tag.object->rect->at = icon->rectTransform->at;
        icon->canvasGroupNameTag->object->SetLocalScale({tagScale, tagScale, 1});
        tag.MakeWay(*object, controls, ships, tags);
        tag.SetIconAlpha(icon->GetAlpha());
    }
}

void UISector::UpdateCursors() {
    RotateAndRePostioningCusor(myShipCursor, mySectorIcon);
    for (size_t i = 0; i < myColonyCursor.size(); ++i)
        RotateAndRePostioningCusor(myColonyCursor[i], i < ListMyColonyIcon.size() ? ListMyColonyIcon[i] : nullptr);
    for (const Ref<UICursor>& cursor : listQuestCursor) RotateAndRePostioningCusor(cursor, cursor->uiSectorIcon);
    if (bDetailMode || GM()->bChangeUIAnimation) return;

    const List<Area> notices = NoticesOnScreen();
    List<Ref<UICursor>> seen;
    for (const Ref<UICursor>& cursor : rectCursorMove->object->GetAllInChildren<UICursor>())
        if (HasRoom(ArrowOnScreen(*object, *cursor), notices)) seen.push_back(cursor);
        else cursor->SetAlpha(0);
    const List<Area> ships = ShipsOnScreen();
    PlaceCursorArrows(*object, seen, ships);
    PlaceCursorNames(*object, seen, ControlsOnScreen(), ships);
}

void UISector::RotateAndRePostioningCusor(Ref<UICursor> cursor, Ref<UISectorIcon> icon) {
    if (!cursor) return;
    if (!icon) return cursor->object->SetActive(false);
    if (bDetailMode || GM()->bChangeUIAnimation || GM()->uiUniverse->object->Active()) return cursor->SetAlpha(0);
    const bool there = icon->object->Active() && icon->sectorObject &&
                       (icon->sectorObject->pvp_flag != NAMED_billboard || UISectorIcon::CheckAdvertisement());
    const Vec2 way = icon->rectTransform->at - kMapCentre, distance = glm::abs(way);
    const Vec2 sight = (canvas->Size() - Vec2(2 * PublicVar::marginUIX, 0)) * 0.5f / currentScale;
    const bool inSight = distance.x < sight.x && distance.y < sight.y;
    cursor->object->SetActive(there && !inSight);
    if (!there || inSight) return;
    cursor->SetAlpha(1);

    // The cursor lies where the line to the icon leaves the box. Unturned, it points to the left.
    const Vec2 shares = distance / ((canvas->Size() + rectCursorMove->size) * 0.5f);
    cursor->object->rect->at = way / std::max(shares.x, shares.y);
    const float turn = glm::degrees(std::atan2(way.y, way.x)) + 180;
    cursor->object->SetLocalAngles({0, 0, turn});
    cursor->LocalEulerAngle(-turn);
}

void UISector::AddQuestCursor(Ref<UISectorIcon> icon) {
    if (!icon->sectorObject || icon->sectorObject->object_type == OBJ_my_ship) return;
    const int flag = icon->sectorObject->pvp_flag;
    const std::optional<Colour> colour = flag == 1 ? PublicVar::colorLegend : UISectorIcon::ColourOfMark(flag);
    if (!colour) return;
    for (const Ref<UICursor>& cursor : listQuestCursor)
        if (cursor->uiSectorIcon == icon) return cursor->object->SetActive(icon->object->Active());

    const auto free =
        std::ranges::find_if(listQuestCursor, [](const Ref<UICursor>& each) { return !each->uiSectorIcon; });
    Ref<UICursor> cursor = free == listQuestCursor.end() ? Ref<UICursor>() : *free;
    if (!cursor) {
        cursor = Instantiate<UICursor>("Prefabs/Icon/MyQuestShip", myShipCursor->object->Parent());
        listQuestCursor.push_back(cursor);
    }
    cursor->object->SetActive(true);
    cursor->SetUISectorIcon(icon, *colour);
}

void UISector::SetAlphaNameTag(float alpha) {
    myShipCursor->SetAlpha(alpha);
    for (size_t i = 0; i < myColonyCursor.size(); ++i)
        myColonyCursor[i]->SetAlpha(i < ListMyColonyIcon.size() ? alpha : 0);
    for (const Ref<UICursor>& cursor : listQuestCursor) cursor->SetAlpha(alpha);
}
