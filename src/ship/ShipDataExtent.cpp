// How large a ship is, and how its parts stand in battle.
#include "battle/parts/PartsController.h"
#include "ship/ShipData.h"

namespace {

constexpr float kDegreesOfTurn = 90;

// Halves of cells don't count here.
Vec2 HalfSize(const PartsController& part) { return Vec2(part.partsSizeX / 2, part.partsSizeY / 2); }
Vec2 PlaceOf(const PartsController& part) { return part.object->Position(); }

// Of two corners the one that stands out more.
Vec2 OuterCorner(const PartsController& onX, const PartsController& onY, Vec2 towards) {
    const Vec2 first = PlaceOf(onX) + HalfSize(onX) * towards, second = PlaceOf(onY) + HalfSize(onY) * towards;
    return first.x != second.x ? first : second;
}

}  // namespace

// Drops references whose part is gone first, because everything below uses them without a test. If
// no part is left, the sizes keep their former values.
void ShipData::GetPartsSizeAndFrontX() {
    std::erase_if(listParts, [](const Ref<PartsController>& part) { return !part; });
    if (listParts.empty()) return;
    maxXParts = maxYParts = minXParts = minYParts = listParts[0];
    // Starts with the limits reversed, so that the first part replaces all four. Later ones must
    // reach strictly further, so among equals the first in the list stays.
    Vec2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    const auto stretch = [](float edge, float& outermost, bool further, Ref<PartsController>& outer,
                            const Ref<PartsController>& part) {
        if (further) {
            outermost = edge;
            outer = part;
        }
    };
    // A part 3 wide at x 10 reaches from 9 to 11 here, since 3 / 2 is 1 in whole numbers.
    for (const Ref<PartsController>& part : listParts) {
        const Vec2 least = PlaceOf(*part) - HalfSize(*part), most = PlaceOf(*part) + HalfSize(*part);
        stretch(least.x, low.x, least.x < low.x, minXParts, part);
        stretch(most.x, high.x, most.x > high.x, maxXParts, part);
        stretch(least.y, low.y, least.y < low.y, minYParts, part);
        stretch(most.y, high.y, most.y > high.y, maxYParts, part);
    }
    shipSizeX = high.x - low.x;
    shipSizeY = high.y - low.y;
    topObjectPosY = high.y;
    bottomObjectPosY = low.y;
    firstObjectPosX = high.x;
}

// Needs a measuring that found at least one part, as that is what sets the outermost parts.
Vec2 ShipData::GetLeftUpPartsPos() { return OuterCorner(*maxXParts, *maxYParts, {-1, 1}); }
Vec2 ShipData::GetRightDownPartsPos() { return OuterCorner(*minXParts, *minYParts, {1, -1}); }

void ShipData::CalculationSizeOfShip(bool enemy) {
    GetPartsSizeAndFrontX();
    if (listParts.empty()) return;
    // Half the size minus the far edge is the shift that centres the ship: with a size of 10 and
    // the right edge at 12 it is 5 - 12 = -7, so what reached from 2 to 12 reaches from -5 to 5.
    const Vec3 middle(shipSizeX * 0.5f - (PlaceOf(*maxXParts).x + static_cast<float>(maxXParts->partsSizeX) * 0.5f),
                      shipSizeY * 0.5f - (PlaceOf(*maxYParts).y + static_cast<float>(maxYParts->partsSizeY) * 0.5f), 0);
    frontParts = maxXParts;
    for (const Ref<PartsController>& part : listParts) {
        part->object->SetLocalPosition(part->object->LocalPosition() + middle);
        part->bDecoFlip = part->dataParts->is_flip != 0;
        part->decoRotate = part->dataParts->rotate;
        // FlipX sets the picture's angles outright and RotateParts adds to them, so the flip has
        // to come first or the turn would be lost.
        FlipX(*part);
        RotateParts(*part, enemy);
        part->SetRePosition();
    }
    if (!enemy) return;
    // The ship is turned only after its parts are placed, because the shift above comes from world
    // positions, which the turn would mirror.
    objShip->SetAngles({0, 180, 0});
    // Half a turn about y reverses x and z; the negative z scale puts the depth back, so only x is
    // mirrored. It multiplies the present scale, so a second call on the same object would undo
    // it.
    objShip->SetLocalScale(objShip->LocalScale() * Vec3(1, 1, -1));
}

// An unflipped picture goes back to the centre. A flipped one of odd width is moved by one cell,
// and one of even width keeps its place.
void ShipData::FlipX(PartsController& part) {
    Object& picture = *part.objPartsImg;
    Vec3 place = picture.LocalPosition();
    if (!part.bDecoFlip) place.x = place.y = 0;
    else if (part.partsSizeX % 2) {
        place.x = 1;
        place.y = 0;
    }
    picture.SetLocalPosition(place);
    picture.SetLocalAngles({0, part.bDecoFlip ? 180.0f : 0.0f, 0});
}

// The record counts quarter turns, so 3 means 270 degrees. An enemy's go the other way, as its
// whole ship is mirrored.
void ShipData::RotateParts(PartsController& part, bool enemy) {
    Object& picture = *part.objPartsImg;
    const float turn = static_cast<float>(part.decoRotate) * kDegreesOfTurn;
    picture.SetLocalAngles(picture.LocalAngles() + Vec3(0, 0, enemy ? -turn : turn));
}
