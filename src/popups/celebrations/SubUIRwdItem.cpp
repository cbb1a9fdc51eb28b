/*
 * Fills one cell of a reward list. The kind of item decides which of three displays is switched
 * on, that for modules, for paints or the plain icon, and equipment also gets pictures of its kind
 * and grade.
 */
#include "popups/celebrations/SubUIRwdItem.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "market/Goods.h"
#include "market/ListLimitBreaker.h"
#include "net/WWWServer.h"
#include "partsui/paint/ScrollViewPainting.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"

template struct Registered<SubUIRwdItem>;

void SubUIRwdItem::SetItem(int id_lut_item, const std::string& itemname, int count, int grade) {
    const Ref<ResManager> resources = ResManager::instance();
    const Ref<WWWServer> server = WWWServer::instance();
    // The module test comes first and rules out paint and equipment, so exactly one of the three
    // displays below is on.
    const bool isModule = PublicFunc::IsUpgradeModule(id_lut_item), isPaint = !isModule && Goods::IsPaint(id_lut_item),
               isEquipment = !isModule && Goods::IsEquipment(id_lut_item), isResource = Goods::IsResource(id_lut_item);
    objBreak->object->SetActive(isModule);
    objPaint->object->SetActive(isPaint);
    imgItemIcon->object->SetActive(!isModule && !isPaint);
    if (isModule) objBreak->SetItem(resources->GetItemIcon(id_lut_item));
    else if (isPaint) {
        if (const auto row = server->GetLUTItem(id_lut_item)) objPaint->SetPaintItem(row, false, {}, true);
    } else if (isResource) imgItemIcon->sprite = resources->GetResIcon(Goods::ResourceOf(id_lut_item), true);
    else imgItemIcon->sprite = resources->GetItemIcon(id_lut_item);
    // Find may yield nothing, for an equipment without a row too; the kind's picture is then given
    // as null.
    const auto* equipment = isEquipment ? server->dicLUTEquip.Find(id_lut_item) : nullptr;
    ShowPicture(*imgItemKind, equipment ? resources->GetEquipKind((*equipment)->kind_equip) : nullptr);
    ShowPicture(*imgItemGrade, isEquipment ? resources->GetEquipRank(grade) : nullptr);
    // Resources bring their own names, so the caller's is ignored for them.
    const std::string name = isResource ? Goods::NameOf(id_lut_item) : itemname;
    // A cell may come without a name label, but the count's label is required.
    if (txtItemName) txtItemName->text = name;
    // A count below 1 leaves the label empty; a single item still reads x1.
    txtItemCount->text = count < 1 ? "" : "x" + Utills::GetComma1000(count);
}
