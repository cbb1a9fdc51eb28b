// A product of which only so many can be bought: from the Collector, or in the black market's special shop.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class PickTicket;
class PopDiscount;

// What a product is paid with. The first three are the Collector's tabs.
enum class ECollectionShop { eBottleCap = 0, eCatFood = 1, eCreditCard = 2, eUranium = 4 };

class ScrollViewCollector : public Component {
public:
    static constexpr bool kOnCanvas = true;
    enum EBgSprite { eBg_yellow, eBg_blue, eBg_white, eBg_universe, eBg_bp, eBg_green };

    Ref<Image> imgIcon, imgBg, imgRes;
    Ref<Label> txtPrice, txtName, txtCount, txtDescr, txtItemNum;
    Ref<Button> btnBuy;
    Ref<Object> imgSoldOut;
    List<const Sprite*> arrBg;  // by EBgSprite
    Ref<Object> objNormal, objPaint, objUpgrade;
    Ref<Image> imgPaintBgSub, imgPaintmain, imgPaingsub, imgPartsIcon;
    Ref<PickTicket> objPickUp;
    OptionalRef<PopDiscount> popDisCount;

    // `cnt` of `limit_num` have been bought; each purchase brings `item_num` pieces.
    void SetCollectorShop(int id_lut_item, int cnt, int limit_num, int price, ECollectionShop eShop, Action call,
                          int item_num);
    void SetGrayScale();
    void UnSetGrayScale();

    FIELDS(imgIcon, imgBg, imgRes, txtPrice, txtName, txtCount, txtDescr, txtItemNum, btnBuy, imgSoldOut, arrBg,
           objNormal, objPaint, objUpgrade, imgPaintBgSub, imgPaintmain, imgPaingsub, imgPartsIcon, objPickUp,
           popDisCount)

private:
    void ShowProduct(int id_lut_item);
};
