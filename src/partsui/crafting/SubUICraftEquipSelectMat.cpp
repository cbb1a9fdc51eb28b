/*
 * Lets the player choose one material or none. ResetPop fills a row of buttons and gives them
 * Select as their callback; a press toggles the button, which reports its material or 0, and
 * Select stores that and unselects the others. OK passes on the stored id.
 */
#include "partsui/crafting/SubUICraftEquipSelectMat.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "market/Goods.h"
#include "resources/ResManager.h"
#include "shared/Materials.h"

template struct Registered<SubUIAddMatterial>;
template struct Registered<SubUICraftEquipSelectMat>;

namespace {

constexpr Colour kChosenMaterialColour{0.31f, 0.91f, 0.9f, 1}, kMissingMaterialColour{0.53f, 0.53f, 0.53f, 1};

}  // namespace

void SubUIAddMatterial::ResetBtn(int material, int owned, std::function<void(int)> chosen, bool selected) {
    id_lut_item = material;
    callBack = std::move(chosen);
    txtName->text = Goods::NameOf(material);
    txtError->text = Localized("STRKEY#DAMAGE#TYPE#NONE");
    txtCount->text = "x" + Utills::GetComma1000(owned);
    imgIcon->sprite = ResManager::instance()->GetItemIcon(material);
    Utills::AddButtonEvent(btnIcon, [this] { OnSelect(); });

    if (owned < 1) SetGrayScale();
    else SetUnGrayScale();
    // The count and the error text take turns: a material that isn't owned shows the error instead
    // of x0.
    txtCount->object->SetActive(!bGray);
    txtError->object->SetActive(bGray);
    btnIcon->interactable = !bGray;
    // ShowGrey hides the mark but leaves bSelect alone, so a selection from an earlier opening is
    // dropped here. ShowSelected must follow the greying step, which recolours the same image.
    bSelect = false;
    if (!bGray) ShowSelected(selected);
}

void SubUIAddMatterial::OnSelect() {
    ShowSelected(!bSelect);
    callBack(bSelect ? id_lut_item : 0);
}

void SubUIAddMatterial::OnUnSelect() {
    // A grey button is skipped because ShowSelected would give it back its normal colour.
    if (!bGray) ShowSelected(false);
}

void SubUIAddMatterial::ShowGrey(bool grey) {
    bGray = grey;
    chosenMark->SetActive(false);
    for (const Ref<Image>& image : btnIcon->object->GetAllInChildren<Image>(Hidden::Include)) {
        image->grey = grey;
        image->colour = grey ? kMissingMaterialColour : Colour();
    }
}

void SubUIAddMatterial::ShowSelected(bool selected) {
    bSelect = selected;
    chosenMark->SetActive(selected);
    btnIcon->object->Get<Image>()->colour = selected ? kChosenMaterialColour : Colour();
}

void SubUICraftEquipSelectMat::ResetPop(std::function<void(int)> callBackOk, BasePopupDel callBackExit, int lut_item) {
    Show();
    exitCallback = std::move(callBackExit);
    // The id is read when OK is pressed, so later choices count.
    Utills::AddButtonEvent(btnOk, [this, ok = std::move(callBackOk)] {
        if (ok) ok(id_lut_item);
    });
    Utills::AddButtonEvent(btnExit, [this] { OnClickBG(); });
    txtTitle->text = Localized("STRKEY#ADDEQUIPITEM");
    id_lut_item = lut_item;
    // Materials are numbered in a row and matched to buttons by position: the third button stands
    // for kMaterials.first + 2.
    int material = kMaterials.first;
    for (const Ref<SubUIAddMatterial>& button : arrSubUImat) {
        const Shared<MyItem> owned = PublicFunc::instance()->GetMyItem(material);
        button->ResetBtn(material, owned ? owned->item_num : 0,
                         std::bind_front(&SubUICraftEquipSelectMat::Select, this), material == lut_item);
        ++material;
    }
}

void SubUICraftEquipSelectMat::Select(int material) {
    id_lut_item = material;
    for (const Ref<SubUIAddMatterial>& button : arrSubUImat)
        if (button->id_lut_item != material) button->OnUnSelect();
}
