/*
 * Fills one shop cell for a product with a purchase limit. SetCollectorShop writes texts, price
 * and buy button, while ShowProduct picks one of four looks by the kind of item. Whether the limit
 * is reached decides at the end if the button gets the caller's action and if the cell is grey.
 */
#include "market/inventory/ScrollViewCollector.h"

#include "core/SetGrey.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "market/Goods.h"
#include "market/PopDiscount.h"
#include "market/picks/PickTicket.h"
#include "net/WWWServer.h"

template struct Registered<ScrollViewCollector>;

static Colour ColourOrWhite(const std::string& text) { return Colour::Parse(text).value_or(Colour::White); }

void ScrollViewCollector::SetCollectorShop(int id_lut_item, int cnt, int limit_num, int price, ECollectionShop eShop,
                                           Action call, int item_num) {
    const bool resource = Goods::IsResource(id_lut_item);
    // An id that is neither a resource nor in the item table leaves the cell exactly as it was.
    if (!resource && !WWWServer::instance()->GetLUTItem(id_lut_item)) return;
    if (popDisCount) popDisCount->object->SetActive(false);
    ShowProduct(id_lut_item);

    const Ref<ResManager> pictures = ResManager::instance();
    txtName->text = Goods::NameOf(id_lut_item);
    txtDescr->text = Goods::DescriptionOf(id_lut_item);
    // What is left comes first: 2 bought of 5 reads "3 / 5". The subtraction is done in 64 bits.
    txtCount->text = Format("{0:N0} / {1:N0}", int64_t{limit_num} - cnt, limit_num);
    txtItemNum->text = item_num >= 2 ? Format("x{0:N0}", item_num) : "";
    txtPrice->text = Utills::GetComma1000(price);
    // The Collector's currencies have consecutive item ids, so the enum value is the offset from
    // kBottleCap: eCreditCard is kBottleCap + 2. Uranium is a resource and is caught before the
    // sum. A resource on sale also shows the uranium icon, whatever `eShop` says.
    imgRes->sprite = resource || eShop == ECollectionShop::eUranium
                         ? pictures->GetResIcon(EResType::uranium)
                         : pictures->GetItemIcon(kBottleCap + static_cast<int>(eShop));

    const bool soldOut = cnt >= limit_num;
    // A sold-out product gets an empty action in place of the caller's, so `call` never reaches
    // the button.
    Utills::AddButtonEvent(btnBuy, soldOut ? Action() : std::move(call));
    imgSoldOut->SetActive(soldOut);
    if (soldOut) SetGrayScale();
    else UnSetGrayScale();
}

void ScrollViewCollector::ShowProduct(int id) {
    const Ref<ResManager> pictures = ResManager::instance();
    const bool module = PublicFunc::IsUpgradeModule(id), ticket = Goods::IsPickTicket(id), paint = Goods::IsPaint(id);
    objUpgrade->SetActive(module);
    objPickUp->object->SetActive(ticket);
    objPaint->SetActive(paint);
    objNormal->SetActive(!module && !ticket && !paint);

    if (module) {
        imgBg->sprite = arrBg[eBg_white];
        imgBg->colour = ColourOrWhite("#1F2029");
        imgPartsIcon->sprite = pictures->GetItemIcon(id);
    } else if (ticket) {
        imgBg->sprite = arrBg[eBg_universe];
        objPickUp->SetTicket(id);
    } else if (paint) {
        imgBg->sprite = arrBg[eBg_white];
        imgBg->colour = imgPaintmain->colour = ColourOrWhite(pictures->GetPaintMainColor(id));
        imgPaintBgSub->colour = imgPaingsub->colour = ColourOrWhite(pictures->GetPaintSubColor(id));
    } else {
        imgIcon->sprite = pictures->GetItemIcon(id);
    }
}

void ScrollViewCollector::SetGrayScale() {
    // The order matters: the whole cell turns grey first, and the sold-out mark is then given its
    // colours back.
    SetGrey(*object, true);
    SetGrey(*imgSoldOut, false);
}

void ScrollViewCollector::UnSetGrayScale() { SetGrey(*object, false); }
