/*
 * Lists the paints the player can use, shows the chosen one on a flat picture of the ship, and can
 * preview it on the real ship or buy it. InitPainting builds the swatches and starts the picture;
 * from then on OnSelectItem is the centre, as it sets lastSelPainting, which preview, purchase and
 * new icons read. applyPainting is the swatch of the paint the ship carries, and it moves only
 * after the server has answered a purchase. A preview changes the ship's look but not the player's
 * id_painting, so HidePreView can restore from that.
 */
#include "partsui/paint/SubUIPainting.h"

#include "battle/parts/PartsController.h"
#include "core/SetGrey.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "net/WWWServer.h"
#include "partsui/paint/ScrollViewPainting.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/FitPicture.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"

template struct Registered<SubUIPainting>;
template struct Registered<SubUIConstructionPainting>;

namespace {

constexpr float kPaintPictureScale = 0.3f, kPaintPictureMargin = 0.03f;
// One full turn takes 360 fixed steps.
constexpr float kPaintSpinnerDegreesPerStep = -1;

// The common paints come first and need not be owned; their records are made here with just an id
// and a name key. The key's number counts from kFirstPaint, so kFirstPaint + 2 gives 2, and an id
// below kFirstPaint gives 0.
List<Shared<LUTItem>> UsablePaints() {
    List<Shared<LUTItem>> paints;
    for (const int id : kCommonPaints) {
        const Shared<LUTItem> paint = paints.emplace_back(Make<LUTItem>());
        paint->id_lut_item = id;
        paint->name = Concat("STRKEY#PAINTSET", std::max(id - kFirstPaint, 0));
    }
    for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem) {
        const int id = item->id_lut_item;
        if (!Goods::IsPaint(id) || item->item_num < 1) continue;
        // A common paint that is also among the player's items would otherwise get two swatches.
        if (std::ranges::count(kCommonPaints, id) > 0) continue;
        if (const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id)) paints.push_back(row);
    }
    return paints;
}

void PaintMyShip(int id_painting) {
    const Ref<PartsManager> ships = PartsManager::instance();
    ships->ChangeShipPainting(*ships->myShip, id_painting, WWWServer::instance()->nx_basic->is_influencer);
}

void PlayPreviewClip(EUiAnimation clip) {
    const Ref<UIAnimationController> queue = GameManager::instance()->uianimation;
    queue->AddAnimation(clip);
    queue->PlayAnimation();
}

}  // namespace

void SubUIPainting::InitPainting() {
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    listItem.clear();
    // Cleared before the rows are filled: OnSelectItem would otherwise release a swatch of the
    // previous filling, and a paint no longer listed would still count as applied.
    lastSelPainting = applyPainting = nullptr;
    txtPreView->text = Localized("STRKEY#CONSTRUCTION#PAINTING#PREVIEW");
    txtChange->text = Localized("STRKEY#CONSTRUCTION#PAINTING#CHANGES");
    txtChangeValue->text = Utills::GetComma1000(player.change_color_uranium);
    txtColorName->text = "";
    objPreview->SetActive(false);
    btnPreview->interactable = false;
    SetChangeable(false);

    FillRows(swatch, UsablePaints(), [&](ScrollViewPainting& cell, const Shared<LUTItem>& paint) {
        listItem.push_back(&cell);
        cell.SetPaintItem(
            paint, paint->id_lut_item == player.id_painting, [this, &cell] { OnSelectItem(&cell); }, false);
        if (cell.bUsed) applyPainting = &cell;
    });
    // Selecting before the picture is started lets AddIcon find lastSelPainting. If no swatch
    // matches the ship's paint, nothing is selected and both buttons stay disabled.
    if (applyPainting) OnSelectItem(applyPainting);

    List<Shared<Parts>> parts;
    for (PartsController& part : PartsManager::instance()->myShip->AllParts()) parts.push_back(part.dataParts);
    StartRoutine(&SubUIPainting::CoCreate2DShipAndResizeSideRect, parts, rectContents, true);
    Utills::AddButtonEvent(btnPreview, [this] { ShowPreview(); });
    Utills::AddButtonEvent(btnEndPreview, [this] { HidePreView(); });
    Utills::AddButtonEvent(btnApply, [this] { ApplyColor(); });
}

void SubUIPainting::OnSelectItem(Ref<ScrollViewPainting> item) {
    if (lastSelPainting) lastSelPainting->UnSelectItem();
    lastSelPainting = item;
    item->SelectItem();
    txtColorName->text = Localized(item->lutItem->name);
    // Repaints the icons in place, so a selection does not rebuild the picture.
    for (const Ref<PartsController2DIcon>& icon : listPartsController)
        if (icon) icon->ChangePainting(item->lutItem->id_lut_item, 0);
    btnPreview->interactable = true;
    // The paint that the ship already carries can be previewed but not bought again.
    SetChangeable(!item->bUsed);
}

void SubUIPainting::SetChangeable(bool changeable) {
    SetGrey(*objChangebtn, !changeable);
    btnApply->interactable = changeable;
}

void SubUIPainting::ShowPreview() {
    if (!lastSelPainting) return;
    txtColorTitle->text = Localized(lastSelPainting->lutItem->name);
    objPreview->SetActive(true);
    PlayPreviewClip(EUiAnimation::construction_hide_mainside_show_title);
    PartsManager::instance()->bPaintShowmode = true;
    PaintMyShip(lastSelPainting->lutItem->id_lut_item);
}

void SubUIPainting::HidePreView() {
    objPreview->SetActive(false);
    PlayPreviewClip(EUiAnimation::construction_show_painting);
    PartsManager::instance()->bPaintShowmode = false;
    // id_painting still names the real paint here, or the new one if a purchase has gone through
    // meanwhile.
    PaintMyShip(WWWServer::instance()->nx_basic->id_painting);
}

// Asks first, then buys: the popup's first answer sends the request, and the page changes only
// when the reply reaches ShowPainted. The paint's id is copied when the question opens, so a later
// selection does not alter what is bought. Both callbacks go through IfAlive because they may come
// after the page is gone.
void SubUIPainting::ApplyColor() {
    if (!lastSelPainting) return;
    const auto buy = IfAlive(this, [this, id = lastSelPainting->lutItem->id_lut_item] {
        WWWServer::instance()->DoChangePainting(
            id, IfAlive(this, [this, id](DoChangePaointingOutput& reply) { ShowPainted(id, reply.uranium_num); }));
    });
    PopupManager::instance()->OpenBaseSelectResPopup(
        Localized("STRKEY#NOTICETITLE"), Localized("STRKEY#ASK#CHANGESHIPCOLOR"), Localized("STRKEY#ONEPNPOP#BUYITEM"),
        Localized("STRKEY#ONEPNPOP#NOBUYITEM"), WWWServer::instance()->nx_basic->change_color_uranium, 0,
        EResType::uranium, EResType::none, buy, {}, {});
}

void SubUIPainting::ShowPainted(int id_painting, int64_t uranium) {
    NxBasic& player = *WWWServer::instance()->nx_basic;
    // The player's data and the parts manager each hold the id of the paint, and both must change
    // together.
    player.id_painting = PartsManager::instance()->my_id_painting = id_painting;
    PopupManager::instance()->OpenNoticePopup("STRKEY#SUCCESECAHNGECOLOR", true);
    // The old swatch loses its mark before applyPainting moves on, since afterwards nothing here
    // would refer to it.
    if (applyPainting) applyPainting->StopColor();
    applyPainting = lastSelPainting;
    applyPainting->ApplyColor();
    // Only the uranium is taken from the reply; the other amounts are those already known.
    GameManager::instance()->ShowResUpdate(player.food_num, player.iron_num, player.core_num, uranium);
    PaintMyShip(id_painting);
    SetChangeable(false);
}

Routine SubUIPainting::CoCreate2DShipAndResizeSideRect(List<Shared<Parts>> arrParts, Ref<Rect> content, bool myship) {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<Object> picture = content->object;
    RestartRoutine(&SubUIPainting::CoRotateLoading);
    // An earlier run leaves the picture scaled and perhaps turned. Scale and angles go back to
    // neutral before the new icons are placed, and the final ones are set once the size is known.
    picture->SetLocalScale(1);
    picture->DestroyChildrenNow();
    picture->SetLocalAngles(Vec3(0));
    listPartsController.clear();
    for (const Shared<Parts>& part : arrParts)
        if (part->is_in_cargo != 1) AddIcon(part, picture, myship);

    Vec2 size(0);
    // Receives the picture's extent through its last two arguments, so it has to run after all
    // icons are added and before the scaling.
    ships->ReOrder2dShip(listPartsController, size.x, size.y);
    // Another player's ship is turned by half a circle about the vertical axis and so faces the
    // other way.
    picture->SetLocalAngles({0, myship ? 0 : 180, 0});
    rectContents->size = size;
    // The margin is taken off the scale itself, not off the frame: a fit of 0.3 becomes 0.27.
    const float scale = ScaleToFit(size, *rectShip, kPaintPictureScale) - kPaintPictureMargin;
    picture->SetLocalScale({scale, scale, 1});
    imgLoading->object->SetActive(false);
    co_await NextFrame{};
}

void SubUIPainting::AddIcon(const Shared<Parts>& part, Ref<Object> content, bool myship) {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<WWWServer> www = WWWServer::instance();
    const Ref<PartsController2DIcon> icon = ships->CreatePartsController2D(part, !myship, content);
    if (!icon) return;
    if (icon->txtLv) icon->txtLv->text = Concat("Lv.", part->level);
    // Flip and rotation have to be on the icon before RotateFlipXParts, which is given nothing but
    // the icon.
    icon->bDecoFlip = part->is_flip != 0;
    icon->decoRotate = static_cast<float>(part->rotate);
    listPartsController.push_back(icon);
    // Part positions count in cells: a part at 2, 1 stands at 2 and 1 times kCell.
    icon->object->SetLocalPosition(Vec3(part->x, part->y, 0) * PartsController2DIcon::kCell);
    icon->object->SetLocalScale(1);
    ships->RotateFlipXParts(*icon);
    // A selected swatch goes before the ship's own paint, so a rebuilt picture agrees with the
    // page.
    const Shared<LUTItem> paint =
        lastSelPainting ? lastSelPainting->lutItem : www->GetLUTItem(www->nx_basic->id_painting);
    if (paint) icon->ChangePainting(paint->id_lut_item, www->nx_basic->is_influencer);
}

// Has no end of its own, so it is started with RestartRoutine to keep a second run from turning
// the image twice as fast.
Routine SubUIPainting::CoRotateLoading() {
    imgLoading->object->SetActive(true);
    while (true) {
        co_await FixedStep{};
        imgLoading->object->TurnBy({0, 0, kPaintSpinnerDegreesPerStep});
    }
}
