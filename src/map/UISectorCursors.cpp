// Cursors at the edge of the screen point to the player's ship, her colonies and marked objects that are out of sight.
// Name tags make way for them.
#include <ranges>

#include "core/widgets/UICursor.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "map/MapSpace.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "map/universe/UIUniverse.h"

namespace {

constexpr Vec2 kCursorArrowSize{26};
constexpr float kNameSizesPerSecond = 8;  // Names slide to a new place.

// Of a rectangle that is seen upright and in its own size.
Area AreaOnScreen(const Object& screen, const Rect& rect) {
    return {Vec2(screen.ToLocal(rect.object->Position())) + rect.Own().low, rect.RealSize()};
}

// Names that would cover each other, or another's arrow, move along the edge as far as they still touch their own
// arrow, and are stacked towards the middle of the screen where that doesn't help.
void StackCursorNames(const List<Ref<UICursor>>& cursors) {
    List<Area> taken;
    for (const Ref<UICursor>& cursor : cursors)
        taken.push_back({cursor->object->rect->at - kCursorArrowSize / 2.0f, kCursorArrowSize});
    for (size_t own = 0; own < cursors.size(); ++own) {
        Rect& plate = *cursors[own]->plate;
        const Vec2 anchor = cursors[own]->object->Parent()->ToLocal(plate.object->Position());
        const auto isFree = [&](Vec2 shift) {
            const Area area{anchor - plate.size * (plate.pivot + shift), plate.size};
            for (size_t i = 0; i < taken.size(); ++i) {
                const Vec2 shared = area.Clipped(taken[i]).size;
                if (i != own && shared.x > 0 && shared.y > 0) return false;
            }
            return true;
        };
        constexpr float kStep = 0.1f, kFarthestAside = 0.4f;
        const auto findRoom = [&] {
            for (float along = 0;; along += anchor.y > 0 ? kStep : -kStep)
                for (float aside = 0; aside <= kFarthestAside; aside += kStep)
                    for (const float side : {aside, -aside}) {
                        // Beside its arrow a name only moves up and down.
                        const bool above = plate.pivot.x + side > 0 && plate.pivot.x + side < 1;
                        if ((aside == 0 || above) && isFree({side, along})) return Vec2(side, along);
                    }
        };
        const Vec2 shift = findRoom();
        taken.push_back({anchor - plate.size * (plate.pivot + shift), plate.size});
        Vec2& shown = cursors[own]->nameShift;
        const float step = kNameSizesPerSecond * Clock::Delta();
        shown += glm::clamp(shift - shown, -step, step);
        plate.pivot += shown;
    }
}

}  // namespace

// Tags keep their size at every zoom. That of the player's ship, the last icon, has the first choice of place.
void UISector::PlaceNameTags() {
    List<Area> controls, tags;
    for (const Ref<Rect>& control : rectNoTags) controls.push_back(AreaOnScreen(*object, *control));
    for (const Ref<UICursor>& cursor : rectCursorMove->object->GetAllInChildren<UICursor>()) {
        tags.push_back(AreaOnScreen(*object, *cursor->plate));
        tags.push_back({Vec2(object->ToLocal(cursor->object->Position())) - kCursorArrowSize / 2.0f, kCursorArrowSize});
    }

    const float scale = rectContents->object->LocalScale().x, tagScale = 1 / scale;
    List<Area> ships;
    for (const Ref<UISectorIcon>& icon : arrSectorIcon)
        if (icon->IsInSight()) ships.push_back(icon->BodyOn(*object, scale));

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
    if (!bDetailMode && !GM()->bChangeUIAnimation)
        StackCursorNames(rectCursorMove->object->GetAllInChildren<UICursor>());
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
