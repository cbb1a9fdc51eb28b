// Flat pictures of ships, made of one widget for each part, and the paint of those in the world.
#include <glm/gtc/quaternion.hpp>

#include "battle/parts/MonsterImgChangeObject.h"
#include "battle/parts/PartsController.h"
#include "engine/templates/Templates.h"
#include "resources/ResManager.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"

namespace {

using FlatParts = List<Ref<PartsController2DIcon>>;

// None for a kind that has no picture.
Ref<PartsController2DIcon> MakeFlatPart(Shared<Parts> data, const Ref<Object>& parent, bool enemy, bool wreck) {
    std::string name = ResManager::instance()->GetPartsPath(data->kind_parts, data->level);
    if (name.empty()) return {};
    if (wreck) name += "_broken";
    const auto part = Instantiate<PartsController2DIcon>("Prefabs/Parts2D/parts2d_" + name, parent);
    if (!part) return {};
    part->object->name = name;
    for (const auto& picture : part->object->GetAllInChildren<MonsterImgChangeObject>(Hidden::Include))
        picture->SetParts2DImgWithLevel(data->level);
    part->InitPart(std::move(data), enemy);
    return part;
}

void PlaceFlatParts(PartsManager& ships, const List<Shared<Parts>>& records, const Ref<Object>& picture,
                    FlatParts& parts, bool myship) {
    picture->DestroyChildrenNow();
    picture->SetLocalAngles({0, myship ? 0 : 180, 0});
    parts.clear();
    for (const Shared<Parts>& record : records) {
        if (record->is_in_cargo == 1) continue;
        const Ref<PartsController2DIcon> part = ships.CreatePartsController2D(record, !myship, picture);
        if (!part) continue;
        if (part->txtLv) part->txtLv->text = Concat("Lv.", record->level);
        parts.push_back(part);
        part->object->SetLocalPosition(Vec3(record->x, record->y, 0) * PartsController2DIcon::kCell);
        part->object->SetLocalScale(1);
        part->bDecoFlip = record->is_flip != 0;
        part->decoRotate = static_cast<float>(record->rotate);
        ships.RotateFlipXParts(*part);
    }
}

// Those further up and to the right are drawn first, so that others stand before them.
bool IsBehind(const Ref<PartsController2DIcon>& a, const Ref<PartsController2DIcon>& b) {
    const Vec2 one = a->object->rect->at, other = b->object->rect->at;
    return one.x + one.y > other.x + other.y;
}

// From back to front. The bottom layer goes place by place, since all rims lie below all skirts.
List<Ref<Object>> ImagesInDrawingOrder(const FlatParts& parts) {
    List<Ref<Object>> images;
    size_t deepest = 0;
    for (const auto& part : parts) deepest = std::max(deepest, part->listBottomImg.size());
    for (size_t place = 0; place < deepest; ++place)
        for (const auto& part : parts)
            if (place < part->listBottomImg.size()) images.push_back(part->listBottomImg[place]->object);
    for (const auto layer : {&PartsController2DIcon::listMainImg, &PartsController2DIcon::listTopImg})
        for (const auto& part : parts)
            for (const Ref<Image>& image : (*part).*layer) images.push_back(image->object);
    return images;
}

// Takes a piece out of its part and puts it beside it, looking as before. It reckons within the picture alone, which
// may be mirrored or folded to nothing at that moment.
void LiftIntoPicture(Object& piece) {
    const Ref<Object> part = piece.Parent();
    const Vec2 place = part->LocalMatrix() * glm::vec4(piece.LocalPosition(), 1);
    const Quat turn = part->LocalTurn() * piece.LocalTurn();
    piece.SetParent(part->Parent(), false);
    piece.SetLocalPosition(Vec3(place, 0));
    piece.SetLocalAngles(AnglesFromTurn(turn));
    piece.SetLocalScale(part->LocalScale() * piece.LocalScale());
}

// What the pieces cover together, as they are turned and scaled.
Area ExtentOfPieces(const List<Ref<Object>>& pieces) {
    Vec2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    for (const Ref<Object>& piece : pieces) {
        const Area own = piece->rect->Own();
        for (const Vec2 corner : {own.low, own.High()}) {
            const Vec2 place = piece->LocalMatrix() * glm::vec4(corner, 0, 1);
            low = glm::min(low, place);
            high = glm::max(high, place);
        }
    }
    return pieces.empty() ? Area{} : Area{low, high - low};
}

}  // namespace

Ref<PartsController2DIcon> PartsManager::CreatePartsController2D(Shared<Parts> data, Ref<Object> parent, bool enemy) {
    return MakeFlatPart(std::move(data), parent, enemy, false);
}

Ref<PartsController2DIcon> PartsManager::CreatePartsController2D(Shared<Parts> data, bool enemy, Ref<Object> trans) {
    const bool wreck = data->damaged > 0 && data->hp < 1;
    return MakeFlatPart(std::move(data), trans, enemy, wreck);
}

void PartsManager::Create2DShipParts(const List<Shared<Parts>>& arrParts, Ref<Object> rect, FlatParts& list,
                                     float& shipwidth, float& shipheight, bool myship, int color, int is_influencer) {
    PlaceFlatParts(*this, arrParts, rect, list, myship);
    for (const auto& part : list) part->ChangePainting(color, is_influencer);
    ReOrder2dShip(list, shipwidth, shipheight);
}

Routine PartsManager::CoCreate2DShipParts(List<Shared<Parts>> arrParts, Ref<Object> rect, FlatParts* list,
                                          bool myship) {
    PlaceFlatParts(*this, arrParts, rect, *list, myship);
    co_await NextFrame{};
}

void PartsManager::RotateFlipXParts(PartsController2DIcon& partsController) {
    Object& part = *partsController.object;
    part.SetLocalAngles({0, partsController.bDecoFlip ? 180 : 0, partsController.decoRotate * -90});
    // A part of odd width stands half a cell off its middle, so mirroring moves it by a whole cell.
    if (partsController.bDecoFlip && partsController.partsSizeX % 2 != 0)
        part.rect->at.x += PartsController2DIcon::kCell;
    partsController.KeepFactsUpright();
}

void PartsManager::ReOrder2dShip(FlatParts& list, float& shipwidth, float& shipheight) {
    std::erase_if(list, [](const auto& part) { return !part; });
    std::ranges::stable_sort(list, IsBehind);
    const List<Ref<Object>> images = ImagesInDrawingOrder(list);
    for (const Ref<Object>& image : images) LiftIntoPicture(*image);
    const Area extent = ExtentOfPieces(images);
    for (int place = 0; const Ref<Object>& image : images) {
        image->SetSiblingIndex(place++);
        image->rect->at -= extent.Centre();
    }
    for (const auto& part : list) {
        part->object->rect->at -= extent.Centre();
        part->object->rect->depth = 0;
        if (part->txtLv) LiftIntoPicture(*part->txtLv->object);
    }
    shipwidth = extent.size.x;
    shipheight = extent.size.y;
}

void PartsManager::ChangeShipPainting(ShipData& ship, int id_lut_item, int is_influencer) {
    for (PartsController& part : ship.AllParts()) part.m_partsmoveandreoder->ChangePainting(id_lut_item, is_influencer);
}
