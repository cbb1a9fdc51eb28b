/*
 * Fills one swatch from a paint's record: name, two colours, check mark and tap handler. The check
 * mark (bUsed) and the selection, held as a disabled button, are independent of each other.
 */
#include "partsui/paint/ScrollViewPainting.h"

#include "core/Utills.h"
#include "resources/ResManager.h"
#include "shared/tables/ItemRecords.h"

template struct Registered<ScrollViewPainting>;

void ScrollViewPainting::SetPaintItem(Shared<LUTItem> item, bool buse, std::function<void()> call, bool bshowspray) {
    const Ref<ResManager> resources = ResManager::instance();
    lutItem = item;
    // A swatch that is filled again may still be disabled from its last selection.
    UnSelectItem();
    if (txtItemname) txtItemname->text = resources->GetLocalizingStringWithKey(item->name);
    Use(buse);
    const Colour main = Colour::Parse(resources->GetPaintMainColor(item->id_lut_item)).value_or(Colour());
    const Colour sub = Colour::Parse(resources->GetPaintSubColor(item->id_lut_item)).value_or(Colour());
    imgBg->colour = main;
    imgBg2->colour = sub;
    if (imgMain) {
        imgMain->colour = main;
        imgMain->object->SetActive(bshowspray);
    }
    if (imgSub) imgSub->colour = sub;
    // Without a handler the former ones must go, or a refilled swatch would run an old action.
    if (call) Utills::AddButtonEvent(btnSelect, std::move(call));
    else btnSelect->RemoveHandlers();
}

void ScrollViewPainting::Use(bool used) {
    bUsed = used;
    if (imgCheck) imgCheck->SetActive(used);
}
