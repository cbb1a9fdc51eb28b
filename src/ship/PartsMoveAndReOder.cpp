/*
 * Keeps the pictures of a ship part in lists by layer, and switches, paints and reorders them
 * through those lists. SortPictures has to run first, because the other methods only reach
 * pictures it has filed. From then on the part shows either its live or its broken pictures, takes
 * its paint by tag, and changes layers when it is selected or let go. The two cell grids are
 * separate objects looked up on creation, and the red one gives way to the other.
 */
#include "ship/PartsMoveAndReOder.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/ShowIfThere.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/GameManager.h"
#include "resources/ResManager.h"

template struct Registered<PartsMoveAndReOder>;

namespace {

using Mover = PartsMoveAndReOder;

// The pictures of each layer, and the layer on which they lie while the part is selected.
struct Layer {
    const char *name, *selected;
    // A pointer to the member, so one loop over the table can fill or walk each list of whichever
    // part it is given.
    Mover::Pictures Mover::*list;
};
// Three lists share each selection layer, so a picture's layer no longer tells where it came from.
// The list it is filed in does, and that is how UpdateOrder finds the way back.
const Layer kLayers[] = {
    {"BOTTOM_PART", "SELECT_PARTS_BOTTOM", &Mover::listBottomSprite},
    {"BOTTOM_PART_LIVE", "SELECT_PARTS_BOTTOM", &Mover::listBottomSpriteLive},
    {"BOTTOM_PART_BROKEN", "SELECT_PARTS_BOTTOM", &Mover::listBottomSpriteBroken},
    {"MAIN_PART", "SELECT_PARTS_MAIN", &Mover::listMainSprite},
    {"MAIN_PART_LIVE", "SELECT_PARTS_MAIN", &Mover::listMainSpriteLive},
    {"MAIN_PART_BROKEN", "SELECT_PARTS_MAIN", &Mover::listMainSpriteBroken},
    {"TOP_PART", "SELECT_PARTS_TOP", &Mover::listTopSprite},
    {"TOP_PART_LIVE", "SELECT_PARTS_TOP", &Mover::listTopSpriteLive},
    {"TOP_PART_BROKEN", "SELECT_PARTS_TOP", &Mover::listTopSpriteBroken},
};

void Show(const Mover::Pictures& pictures, bool on) {
    for (const Ref<SpriteRenderer>& picture : pictures)
        if (picture) picture->object->SetActive(on);
}

}  // namespace

void PartsMoveAndReOder::OnCreate() {
    partsController = object->Get<PartsController>();
    objGrid = object->FindByTag("GRIDBOX");
    objRedGrid = object->FindByTag("REDGRIDBOX");
    HideGrid();
}

// Files pictures by the exact name of their present layer, so it must run while the part is not
// selected: on a selection layer they would match no row.
void PartsMoveAndReOder::SortPictures(const Pictures& sprites) {
    for (const Layer& layer : kLayers) {
        Pictures& list = this->*layer.list;
        list.clear();
        std::ranges::copy_if(sprites, std::back_inserter(list),
                             [&](const auto& sprite) { return sprite->layer == layer.name; });
        // From low z to high; pictures at the same depth keep the order in which they came.
        std::ranges::stable_sort(list, {}, [](const auto& sprite) { return sprite->object->Position().z; });
    }
    for (const Ref<SpriteRenderer>& sprite : sprites) {
        if (sprite->object->tag == "color_main") listMainPainting.push_back(sprite);
        if (sprite->object->tag == "color_sub") listSubPainting.push_back(sprite);
        if (sprite->object->tag.starts_with("coat_")) listCoat.push_back(sprite);
    }
}

// Pictures on the plain layers are not touched, so they show on a whole part and on a wreck alike.
void PartsMoveAndReOder::LiveObjectImage() {
    partsController->SetColor(Colour::White);
    for (const Pictures& pictures : {listTopSpriteLive, listMainSpriteLive, listBottomSpriteLive}) Show(pictures, true);
    for (const Pictures& pictures : {listTopSpriteBroken, listMainSpriteBroken, listBottomSpriteBroken})
        Show(pictures, false);
}

void PartsMoveAndReOder::DestroyObjectImage() {
    partsController->SetColor(Colour::White);
    for (const Pictures& pictures : {listTopSpriteLive, listMainSpriteLive, listBottomSpriteLive})
        Show(pictures, false);
    for (const Pictures& pictures : {listTopSpriteBroken, listMainSpriteBroken, listBottomSpriteBroken})
        Show(pictures, true);
}

// The part that is carried shows its own cells; the red ones are those of the parts that are in its way.
void PartsMoveAndReOder::ShowGrid() {
    ShowIfThere(objGrid, true);
    HideRedGrid();
}
// Asking for the red cells while the part shows its own hides them instead.
void PartsMoveAndReOder::ShowRedGrid() { ShowIfThere(objRedGrid, !objGrid || !objGrid->Active()); }
void PartsMoveAndReOder::HideGrid() {
    ShowIfThere(objGrid, false);
    HideRedGrid();
}
void PartsMoveAndReOder::HideRedGrid() { ShowIfThere(objRedGrid, false); }

void PartsMoveAndReOder::ChangePainting(int id_lut_item, int influencer) {
    ChangePainting(id_lut_item, partsController->dataParts->kind_parts, partsController->dataParts->level, influencer);
}

// The colours are also kept on the part, not only put on the pictures. Kind and level are passed
// in, so a look other than that of the part's own level can be painted.
void PartsMoveAndReOder::ChangePainting(int id_lut_item, int kind, int lv, int influencer) {
    Colour main, sub;
    ResManager::instance()->GetPaintColor(id_lut_item, kind, lv, main, sub, influencer);
    partsController->colorMain = main;
    partsController->colorSub = sub;
    for (const Ref<SpriteRenderer>& picture : listMainPainting) picture->colour = main;
    for (const Ref<SpriteRenderer>& picture : listSubPainting) picture->colour = sub;
    const Colour coat = ResManager::instance()->GetCoatColor(id_lut_item);
    // Only coat_main takes the coat's own colour. Other coat pictures take the second paint colour
    // with the coat's transparency, so they fade along with it.
    for (const Ref<SpriteRenderer>& picture : listCoat)
        picture->colour = picture->object->tag == "coat_main" ? coat : sub.WithAlpha(coat.a);
}

// Parts that share a layer overlap by their place on the ship: those further up and to the front lie over others.
void PartsMoveAndReOder::UpdateOrder() {
    const Ref<BattleManager> battle = PublicFunc::instance()->IsBattleIng() ? BattleManager::instance() : nullptr;
    // Once the fight is running, depth and layers stay as they were last set.
    if (battle && battle->eGameState == EGameState::EGame_Battle) return;
    if (const Ref<Object> picture = partsController->objPartsImg) {
        const Vec3 place = object->Position(), local = picture->LocalPosition();
        // For the player's ship the depth is -y - x, for an enemy, which faces the other way, -y +
        // x. At (2,3) that gives -5 and -1; one step up makes it -6 and -2, and the lower value
        // lies on top.
        picture->SetLocalPosition({local.x, local.y, -place.y - (partsController->bEnemy ? -place.x : place.x)});
    }
    if (GameManager::IsCreate()) bSelect = partsController == GameManager::instance()->selectParts;
    // Layers are only rewritten when the selection has changed, which spares a walk through all
    // lists on each call.
    if (bSelect == bChangedSelectLayout) return;
    bChangedSelectLayout = bSelect;
    for (const Layer& layer : kLayers)
        for (const Ref<SpriteRenderer>& picture : this->*layer.list)
            if (picture) picture->layer = bSelect ? layer.selected : layer.name;
}
