// The rows of the black market's shops.
#include "cells/ScrollViewItem.h"
#include "core/PublicVar.h"
#include "core/ShowIfThere.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "market/PopDiscount.h"
#include "market/ScrollViewPackage.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/PlainText.h"
#include "shared/Trade.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/ShopReplies.h"

namespace {

// What the information about the blueprint draw names.
constexpr float kDrawChancePercent = 3.33f, kDrawnBlueprints = 1, kBlueprintsInDraw = 30;
constexpr Colour kDisabledButton{0.5f, 0.5f, 0.5f, 1};

// How the row of one resource looks. SetResItem searches kResourceLooks by type; a resource
// without an entry there gets a blank row.
struct ResourceLook {
    EResType type;
    EMaskbg plate;
    EFontMat outline;
    const char* name;
};
// Has a name of its own because SetUraItem uses it directly, without a search.
constexpr ResourceLook kUraniumLook{EResType::uranium, EMaskbg::eUranium, EFontMat::uraniumOutLine,
                                    "STRKEY#BLACKMARKET#URANIUMPACK"};
constexpr std::array<ResourceLook, 3> kResourceLooks = {
    {kUraniumLook,
     {EResType::iron, EMaskbg::eGray, EFontMat::ironOutLine, "STRKEY#BLACKMARKET#SCROLLITEM#RESIRON"},
     {EResType::food, EMaskbg::eYellow, EFontMat::foodOutLine, "STRKEY#BLACKMARKET#SCROLLITEM#RESFOOD"}}};

// Each size of uranium pack is sold under three names: this one, "uranium_N" and "dc_uranium_N", with N from 1.
constexpr std::array kUraniumPacks = {"nx_ura_120",  "nx_ura_590",  "nx_ura_1400",
                                      "nx_ura_4500", "nx_ura_8200", "nx_ura_16500"};
// Where the uranium packs begin in spriteResShopIcon; the six sizes follow one another from here.
constexpr int kFirstUraniumPicture = 6;

enum class PackageLimit { None, Once, Monthly };
// layout must equal the layout number of one of the cell's ScrollViewPackage objects, or none of
// them is shown. A discount of 0 selects the plain price box.
struct PackageLook {
    const char* pid;
    int discount;  // percent
    int layout;
    PackageLimit limit;
};
// Named apart from the table because SetPackageItem treats these two packs differently in the
// popup.
constexpr const char *kGrowthPack = "nx_growth_pack", *kBlueprintPack = "nx_bppick_pack";
// clang-format off
constexpr PackageLook kPackageLooks[] = {
    {"nx_start_pack",        82,  0, PackageLimit::Once},
    {"nx_rich_pack",         50,  7, PackageLimit::Monthly},
    {"nx_1week_pack",        70,  9, PackageLimit::None},
    {kGrowthPack,            70, 10, PackageLimit::Once},
    {"nx_premium_pack",      74, 11, PackageLimit::Once},
    {"nx_rich_pack_half",    50, 12, PackageLimit::Monthly},
    {kBlueprintPack,         88, 14, PackageLimit::Monthly},
    {"nx_upgradeparts_pack", 78, 15, PackageLimit::Monthly},
    {"nx_upgradeplus_pack",  83, 16, PackageLimit::Monthly}};
// clang-format on

PackageLook LookOfPackage(const std::string& pid) {
    for (const PackageLook& look : kPackageLooks)
        if (pid == look.pid) return look;
    // A pack missing from the table is shown without discount or limit, in layout 0, which it
    // shares with nx_start_pack.
    return {"", 0, 0, PackageLimit::None};
}

std::string LimitText(PackageLimit limit, const PackageShopItem& item) {
    if (limit == PackageLimit::Once) return Localized("STRKEY#ERR#CANONLYPURCHASEONCEPERACCOUNT");
    if (limit == PackageLimit::None) return "";
    // The text receives the monthly maximum, the count and the maximum again, in this order;
    // translations depend on these places.
    return Format(Localized("STRKEY#INAPPITEMCOUNTPERMON"), item.maxcount, item.count, item.maxcount);
}

// What the device's store asks, or else what the game's own catalogue says.
PublicFunc::StorePrice PriceOfPackage(const std::string& pid) {
    // The catalogue knows a single price, which then serves as both the present and the
    // undiscounted one. If the pack is in neither list both stay empty, and PriceOrDollars falls
    // back on the dollar price.
    if (const PublicFunc::StorePrice* ofStore = PublicFunc::instance()->listInapp.Find(pid)) return *ofStore;
    const Shared<PackageShopItem>* listed = PublicVar::dicPackageItem.Find(pid);
    return listed ? PublicFunc::StorePrice{(*listed)->price, (*listed)->price} : PublicFunc::StorePrice{};
}

// The store's text is shown as it comes. Without one, "4.99" becomes "$ 4.99".
std::string PriceOrDollars(const std::string& local, const std::string& dollars) {
    return local.empty() ? "$ " + dollars : local;
}

int PictureOfUraniumPack(const std::string& pid) {
    // size counts from 0 and the names from 1. "uranium_3", "dc_uranium_3" and "nx_ura_1400" all
    // match at size 2 and give picture 8. An unknown id gives -1, which goes on to PictureAt as it
    // is.
    for (int size = 0; const char* name : kUraniumPacks) {
        const std::string numbered = Concat("uranium_", size + 1);
        if (pid == name || pid == numbered || pid == "dc_" + numbered) return kFirstUraniumPicture + size;
        ++size;
    }
    return -1;
}

// A blueprint's description ends in a line that the shop leaves out; of other items it shows only the first.
std::string ShopDescription(const LUTItem& row) {
    // For the text "A\nB\nC" a blueprint shows "A\nB", another item "A". With no line break at all
    // a blueprint shows nothing, while another item shows its whole text, since substr then takes
    // everything up to npos.
    const std::string text = Localized(row.desc);
    if (row.is_bp != 1) return text.substr(0, text.find('\n'));
    const size_t lastBreak = text.rfind('\n');
    return lastBreak == std::string::npos ? "" : text.substr(0, lastBreak);
}

void Outline(const Ref<Label>& text, EFontMat material) {
    const FontMaterial look = ResManager::instance()->GetFontMaterial(material);
    text->outline = look.outline;
    text->outlineColour = look.colour;
}

}  // namespace

void ScrollViewItem::SetPickItem(std::function<void(Ref<Button> button, int count)> callback, int number) {
    Utills::AddButtonEvent(btn2, [] {
        PopupManager::instance()->OpenBasePopup(
            Format(Localized("STRKEY#PICKUPALLBLUEPRINT"), kDrawChancePercent, kDrawnBlueprints, kBlueprintsInDraw));
    });
    // The caller's function gets the button and the number, so one function can serve the single
    // and the large pick. It may be empty, hence the test inside.
    Utills::AddButtonEvent(btnItem, [callback = std::move(callback), button = Ref<Button>(btnItem), number] {
        if (callback) callback(button, number);
    });
    // Both texts start afresh from their keys at each filling, so the changes for the large pick
    // below don't pile up.
    txtName->text = Localized("STRKEY#BPPICKTITLE");
    txtDescription->text = Localized("STRKEY#BPPICKDESC");
    // Anything above 1 is treated as the large pick: its price, its "x 11" and its changed
    // description don't depend on the exact number. For a single pick the price label is left as
    // it was.
    if (number <= 1) return;
    txtCostValue1->text = Utills::GetComma1000(Trade::PickPrice(Trade::kLargePick));
    Replace(txtDescription->text, "1", "11");
    txtName->text += " x 11";
}

void ScrollViewItem::SetBpItem(Ref<Object> obj, const Shared<BpShopItem>& item, Action callback) {
    const Ref<ResManager> resources = ResManager::instance();
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(item->id_lut_item);
    // An item without a table row can't be bought: its button gets an empty action and the row is
    // blanked.
    Enter(obj, row ? std::move(callback) : Action());
    ShowIfThere(obj1, false);
    if (!row) return ShowBlank();
    imgSlider->sprite = resources->GetItemIcon(item->id_lut_item);
    // Blueprint pictures are shown at their own size, other items keep the size of the cell's
    // image. The discount badge is hidden just for those others.
    if (row->is_bp == 1) imgSlider->SetNativeSize();
    else if (popDiscount) popDiscount->object->SetActive(false);
    ShowPlate(row->is_bp == 1 ? EMaskbg::eBlueprint : EMaskbg::eYellow);
    txtName->text = Localized(row->name);
    txtDescription->text = Localized(ShopDescription(*row));
    txtDescription->object->rect->at = Vec2(0);
    // The resource that pays for the item, not the one it contains.
    stIcon->sprite = resources->GetResIcon(static_cast<EResType>(row->buy_res_type));
    stIcon->object->SetActive(true);
    txtCostValue1->text = Utills::GetComma1000(row->buy_cost);
    // A num of 0 leaves the line empty, so no row announces that 0 remain.
    txtSub->text = item->num == 0 ? ""
                                  : Format("<size=20>{0}:</size> <size=30>{1}</size>",
                                           Localized("STRKEY#BLACKMARKET#REMAININGCOUNT"), item->num);
    SetTextGrid();
}

void ScrollViewItem::SetResItem(Ref<Object> obj, const Shared<LUTResShop>& item, Action callback) {
    Enter(obj, std::move(callback));
    // The cell's button may have been switched off earlier, and Enter is not relied on to bring it
    // back.
    btnItem->interactable = true;
    ShowIfThere(obj1, false);
    const auto look = std::ranges::find(kResourceLooks, static_cast<EResType>(item->res_type), &ResourceLook::type);
    if (look == kResourceLooks.end()) return ShowBlank();
    // Ids count from 1 and pictures from 0. This call also clears txtSub, so the percentage has to
    // be written after it.
    ShowProduct(look->type, item->id_lut_res_shop - 1, look->plate, look->outline);
    const std::string amount = Utills::GetComma1000(item->num), price = Utills::GetComma1000(item->price);
    txtDescription->text = amount;
    // Uranium carries its amount inside its name and its currency in words behind the price. Iron
    // and food show the share they bring: a per of 30 gives "30%" after the name and "30 %" in
    // txtSub.
    if (look->type == EResType::uranium) {
        txtName->text = Format(Localized(look->name), amount);
        txtCostValue1->text = Concat(price, " ", Localized("STRKEY#MONEYWON"));
    } else {
        txtName->text = Concat(Localized(look->name), " ", item->per, "%");
        txtSub->text = Concat(item->per, " %");
        txtCostValue1->text = price;
    }
    SetTextGrid();
}

void ScrollViewItem::SetUraItem(Ref<Object> obj, const Shared<UraniumShopItem>& item, Action callback) {
    Enter(obj, std::move(callback));
    btnItem->interactable = true;
    ShowProduct(EResType::uranium, PictureOfUraniumPack(item->pid), kUraniumLook.plate, kUraniumLook.outline);
    txtDescription->text = Utills::GetComma1000(item->uranium_num);
    // Reads the amount back from the label filled just above, so these two lines must keep their
    // order.
    txtName->text = Format(Localized(kUraniumLook.name), txtDescription->text);
    // The store's local price comes first; the price in the item is the fallback and is read as
    // dollars.
    txtCostValue1->text = PriceOrDollars(PublicFunc::instance()->getLocalPrice(item->pid), item->price);
    ShowDiscountEvent(item->is_dc == 1, item->dt_dc_event_end);
    SetTextGrid();
}

// Uranium is paid with money, so its price has no icon and stands alone in its row, which centres it.
void ScrollViewItem::ShowProduct(EResType type, int picture, EMaskbg plate, EFontMat outline) {
    const Ref<ResManager> resources = ResManager::instance();
    imgSlider->sprite = PictureAt(resources->spriteResShopIcon, picture);
    // After the sprite, since the size is taken from it.
    imgSlider->SetNativeSize();
    imgIcon2->sprite = resources->GetResIcon(type);
    imgIcon2->object->SetActive(true);
    stIcon->object->SetActive(type != EResType::uranium);
    ShowPlate(plate);
    // Emptied for the packs that have no percentage; those that have one fill it after this call.
    txtSub->text.clear();
    Outline(txtName, outline);
    Outline(txtSub, outline);
}

// The end of the event is written just while it runs, and escaped, so that its characters aren't
// read as label markup.
void ScrollViewItem::ShowDiscountEvent(bool running, const std::string& end) {
    ShowIfThere(obj1, running);
    if (running && txtPercentage) txtPercentage->text = Label::Escape(end);
}

void ScrollViewItem::SetPackageItem(Shared<PackageShopItem> item, Action callback, bool /*solodOut*/, bool bmpop) {
    // The package popup fills one cell again and again.
    UnSetGrayScale(false);
    // The saved colours are taken out as they are put back, leaving the list empty. A later
    // filling then can't restore colours that belonged to an earlier package.
    for (const auto& [text, colour] : std::exchange(coloursBeforeGrey, {})) text->colour = colour;
    EnableButton(true);

    const PackageLook look = LookOfPackage(item->pid);
    // Writes the price labels for every package, buyable or not; whether it can be bought is
    // decided further down.
    ShowPackagePrices(*item, look.discount);
    if (txtCostValue2) txtCostValue2->text = LimitText(look.limit, *item);

    // In the popup the blueprint pack has to have its contents chosen before it can be bought.
    const bool needsChoice = bmpop && item->pid == kBlueprintPack;
    Ref<ScrollViewPackage> chosen;
    // Every layout is switched, not just the matching one, so the last package's disappears. If no
    // number matches, chosen stays null, and the uses below allow for that.
    for (const Ref<ScrollViewPackage>& layout : arrPackage) {
        layout->object->SetActive(layout->layout == look.layout);
        if (layout->layout == look.layout) chosen = layout;
    }
    // The layout keeps this function and may call it after the cell is gone, so IfAlive guards it;
    // item is held by the function itself. A finished choice lights the button and an unfinished
    // one dims it, but on a pack that can't be bought and needs no choice it does nothing.
    const auto onChoice = IfAlive(this, [this, item, needsChoice](bool complete) {
        if (item->GetAbleBuy() || needsChoice) EnableButton(complete);
    });
    if (chosen) chosen->SetInfo(item, bmpop, onChoice);

    // In the popup the growth pack counts as buyable even when GetAbleBuy says no, so it keeps its
    // callback and its colours there.
    ShowPackageState(item->GetAbleBuy() || (bmpop && item->pid == kGrowthPack), chosen, std::move(callback));
    ShowDiscountEvent(item->is_dc == 1, item->dt_dc_event_end);
    // Must stay last: ShowPackageState has just made a buyable pack's button usable. From here the
    // button waits for onChoice to report a complete choice.
    if (needsChoice) EnableButton(false);
}

// The discount is only displayed and not taken off the price. For nx_start_pack the badge says 82
// while both prices come as the store or the catalogue gives them.
void ScrollViewItem::ShowPackagePrices(const PackageShopItem& item, int discount) {
    const PublicFunc::StorePrice price = PriceOfPackage(item.pid);
    txtCostValue1->text = PriceOrDollars(price.local_price, item.price);
    // Exactly one of the two price boxes shows when discount is 0 or more.
    ShowIfThere(objPackPrice, discount == 0);
    ShowIfThere(objPackDisPrice, discount > 0);
    if (popDiscount) popDiscount->object->SetActive(false);
    if (discount == 0) return;
    if (popDiscount) popDiscount->SetPercent(discount);
    // The old price stands beside the present one, which is copied from the label filled above so
    // that the two places agree.
    if (txtRichOriginal) txtRichOriginal->text = price.local_nodc_price;
    if (txtRichDis) txtRichDis->text = txtCostValue1->text;
}

// A pack that can't be bought is greyed along with its layout, shows the explaining text, and its
// callback is dropped. A buyable one gets the callback and has its layout's grey taken back; the
// cell's own grey was already lifted at the start of SetPackageItem.
void ScrollViewItem::ShowPackageState(bool buyable, const Ref<ScrollViewPackage>& layout, Action callback) {
    btnItem->interactable = buyable;
    if (imgNoGray) imgNoGray->object->SetActive(!buyable);
    if (txtDescription) {
        txtDescription->object->SetActive(!buyable);
        txtDescription->text = Localized("STRKEY#BUYPURCHASERFAIL#MONTH");
    }
    if (buyable) {
        Utills::AddButtonEvent(btnItem, std::move(callback));
        if (layout) layout->UnSetGrayScale();
    } else {
        SetGrayScale({}, true);
        if (layout) layout->SetGrayScale();
    }
}

void ScrollViewItem::EnableButton(bool enabled) {
    btnItem->interactable = enabled;
    // The tint is set by hand to match the button's state. A button without an image just changes
    // its state.
    if (const Ref<Image> image = btnItem->object->Get<Image>())
        image->colour = enabled ? Colour::White : kDisabledButton;
}

void ScrollViewItem::SetRumorItem(Ref<Object> obj, Shared<Rumor> rumor, Action callback) {
    // The caller's callback runs first and may close the list, so the cell is held by a Ref and
    // tested before its mark is removed. The rumor is held by the handler itself and is marked as
    // read even if the cell is gone.
    Enter(obj, [cell = Ref<ScrollViewItem>(this), rumor, callback = std::move(callback)] {
        if (callback) callback();
        rumor->is_check_notice = 1;
        if (cell) cell->ShowNewMark(false);
    });
    const Shared<LUTRumor>* row = WWWServer::instance()->dicLUTRumor.Find(rumor->id_lut_rumor);
    if (!row) return ShowBlank();
    txtName->text = Localized((*row)->title);
    // The texts carry a line break as a backslash and an n, two characters, which are turned into
    // a real one here.
    Replace(txtName->text, "\\n", "\n");
    if (txtDescription) txtDescription->text.clear();
    // Rumors are numbered from 1, their pictures from 0.
    imgSlider->sprite = PictureAt(ResManager::instance()->spriteRumor, rumor->id_lut_rumor - 1);
    ShowNewMark(rumor->is_check_notice == 0);
}

void ScrollViewItem::SetMyBluePrint(Ref<Object> rect, const Shared<MyItem>& item, Action callback) {
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(item->id_lut_item);
    // Without a table row there is no selling price to show, so the row is blanked and its button
    // does nothing.
    Enter(rect, row ? std::move(callback) : Action());
    if (!row) return ShowBlank();
    // is_bp serves directly as the number of the plate, so its values must agree with those of
    // EMaskbg.
    ShowPlate(static_cast<EMaskbg>(row->is_bp));
    imgSlider->sprite = ResManager::instance()->GetItemIcon(item->id_lut_item);
    txtName->text = Localized(row->name);
    // Here the row shows what selling brings; SetBpItem shows the buying side of the same table.
    stIcon->sprite = ResManager::instance()->GetResIcon(static_cast<EResType>(row->sell_res_type));
    txtCostValue1->text = Utills::GetComma1000(row->sell_cost);
    SetMyBluePrintCount(item->item_num);
    SetTextGrid();
}

// Stands apart from the filling so that a changed number can be shown without building the row
// again: 1200 reads "x1,200".
void ScrollViewItem::SetMyBluePrintCount(int number) {
    txtPercentage->text = Format("x{0}", Utills::GetComma1000(number));
}
