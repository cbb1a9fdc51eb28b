// Flat pictures of ships, made of one widget for each part, and the paint of those in the world.
#include "battle/MonsterImgChangeObject.h"
#include "battle/PartsController.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Layout.h"
#include "resources/ResManager.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"

Ref<PartsController2DIcon> PartsManager::CreatePartsController2D(Shared<Parts> data, Ref<Object> parent, bool) {
    const std::string name = ResManager::instance()->GetPartsPath(data->kind_parts, data->level);
    if (name.empty()) return {};
    const Ref<PartsController2DIcon> part =
        Instantiate<PartsController2DIcon>("Prefabs/Parts2D/parts2d_" + name, parent);
    if (!part) return {};
    part->object->name = name;
    for (const Ref<MonsterImgChangeObject>& picture :
         part->object->GetAllInChildren<MonsterImgChangeObject>(Hidden::Include))
        picture->SetParts2DImgWithLevel(data->level);
    part->InitPart(std::move(data));
    return part;
}

// Those further up and to the right are drawn first, so that others stand before them.
static bool IsBehind(const Ref<PartsController2DIcon>& a, const Ref<PartsController2DIcon>& b) {
    const Vec2 one = a->object->rect->at, other = b->object->rect->at;
    return one.x + one.y > other.x + other.y;
}

void PartsManager::ReOrder2dShip(List<Ref<PartsController2DIcon>>& listPartsController, float& shipwidth,
                                 float& shipheight) {
    std::stable_sort(listPartsController.begin(), listPartsController.end(), IsBehind);
    List<Ref<Image>> images;
    for (const auto layer : {&PartsController2DIcon::listBottomImg, &PartsController2DIcon::listMainImg,
                             &PartsController2DIcon::listTopImg})
        for (const auto& part : listPartsController)
            for (const Ref<Image>& image : (*part).*layer) images.push_back(image);
    shipwidth = shipheight = 0;
    if (images.empty()) return;

    Vec2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    for (const Ref<Image>& image : images) {
        const Ref<Object> picture = image->object->Parent()->Parent();
        image->object->SetParent(picture);
        const Rect& rect = *image->object->rect;
        low = glm::min(low, rect.at - rect.size * rect.pivot);
        high = glm::max(high, rect.at + rect.size * (Vec2(1) - rect.pivot));
    }
    const Vec2 toMiddle = (low + high) * -0.5f;
    for (int place = 0; const Ref<Image>& image : images) {
        image->object->SetSiblingIndex(place++);
        image->object->rect->at += toMiddle;
    }
    for (const auto& part : listPartsController) part->object->rect->at += toMiddle;
    shipwidth = high.x - low.x;
    shipheight = high.y - low.y;
}

void PartsManager::ChangeShipPainting(ShipData& ship, int id_lut_item, int is_influencer) {
    ship.ForEachPart(
        [=](PartsController& part) { part.m_partsmoveandreoder->ChangePainting(id_lut_item, is_influencer); });
}

Ref<PartsController2DIcon> PartsManager::CreatePartsController2D(Shared<Parts>, bool, Ref<Object>) { return {}; }

void PartsManager::Create2DShipParts(const List<Shared<Parts>>&, Ref<Object>, List<Ref<PartsController2DIcon>>&, float&,
                                     float&, bool, int, int) {}

Routine PartsManager::CoCreate2DShipParts(List<Shared<Parts>>, Ref<Object>, List<Ref<PartsController2DIcon>>*, bool) {
    co_return;
}

void PartsManager::CalculationSizeOfShip(List<Ref<PartsController2DIcon>>&) {}

void PartsManager::RotateFlipXParts(PartsController2DIcon&) {}
