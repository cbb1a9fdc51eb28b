/*
 * Fills the question popup with the caller's texts and a picture of the one reward that the advert
 * pays. The base's Ask takes the question and the handlers, and the other texts follow. Last,
 * either the resource cell or the item cell is switched on, never both.
 */
#include "market/adverts/ADShowPopup.h"

#include "core/Utills.h"
#include "market/Goods.h"
#include "market/Shopping.h"

template struct Registered<ADShowPopup>;

static constexpr Vec2 kAdvertItemBox{67};

void ADShowPopup::SetADShowPopup(const std::string& strTitle, const std::string& strQuestion, const std::string& strOk,
                                 const std::string& strNo, int food, int iron, int core, int uranium, int id_lut_item,
                                 int itemCount, BasePopupDel ok, BasePopupDel no) {
    Ask(strQuestion, std::move(ok), no, no);
    titleText->text = strTitle.empty() ? Localized("STRKEY#NOTICETITLE") : strTitle;
    okText->text = strOk;
    noText->text = strNo;
    // Without a text for `no` its button is hidden; the handler stays in place for the other ways
    // out.
    btnNo->object->SetActive(!strNo.empty());
    txtyougot->text = Localized("STRKEY#BLUEPRINT#GOT");

    const std::pair<const char*, int> resources[] = {
        {"icon_food_01", food}, {"icon_steel_01", iron}, {"icon_core_01", core}, {"icon_uranium_01", uranium}};
    // The order of the table decides: with food 0, iron 500 and core 3 the popup shows 500 iron
    // and leaves the core out.
    const auto* first = std::ranges::find_if(resources, [](const auto& resource) { return resource.second >= 1; });
    const bool resource = first != std::end(resources);
    formResCells->SetActive(resource);
    formItemCells->SetActive(!resource);
    if (resource) {
        resImgs->sprite = ResManager::instance()->GetSprite(first->first);
        resTexts->text = Utills::GetComma1000(first->second);
    } else {
        Shopping::ShowWithin(*itemImgs, ResManager::instance()->GetItemIcon(id_lut_item), kAdvertItemBox);
        itemTexts->text = Format("{0}\nx{1:N0}", Goods::NameOf(id_lut_item), itemCount);
    }
}
