/*
 * Turns a sale into a question with up to four resource cells. The popup is first set up as a
 * plain question, then retitled, filled with the positive amounts and sized by how many cells are
 * in use.
 */
#include "partsui/PartsSellPopup.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

template struct Registered<PartsSellPopup>;

namespace {

struct SaleWindow {
    Vec2 size;
    Vec2 okButton;  // No stands at the other side, as in all questions.
};
constexpr SaleWindow kNarrowSale{{445, 450}, {80, 80}}, kWideSale{{665, 450}, {140, 80}};

}  // namespace

void PartsSellPopup::SetPartsSellPopup(const std::string& strTitle, const std::string& strQuestion, int food, int iron,
                                       int core, int uranium, BasePopupDel ok) {
    Ask(strQuestion, std::move(ok), {}, {});
    SetUsualTexts();
    // Comes after SetUsualTexts so that a given title has the last word; an empty one leaves the
    // label as it is.
    if (!strTitle.empty()) titleText->text = strTitle;
    txtyougot->text = Localized("STRKEY#BLUEPRINT#GOT");

    const std::pair<int, const char*> amounts[] = {
        {food, "icon_food_01"}, {iron, "icon_steel_01"}, {core, "icon_core_01"}, {uranium, "icon_uranium_01"}};
    for (const Ref<Rect>& cell : formResCells) cell->object->SetActive(false);
    size_t filled = 0;
    for (const auto& [amount, icon] : amounts) {
        // Cells are packed from index 0: with food 500, iron 0 and core 20, the core goes into
        // cell 1.
        if (amount < 1) continue;
        formResCells[filled]->object->SetActive(true);
        resImgs[filled]->sprite = ResManager::instance()->GetSprite(icon);
        resTexts[filled]->text = Utills::GetComma1000(amount);
        ++filled;
    }
    txtyougot->object->SetActive(filled > 0);

    // Only all four amounts together need the wide window.
    const SaleWindow& window = filled == std::size(amounts) ? kWideSale : kNarrowSale;
    rectDepth1->size = window.size;
    btnOk->object->Parent()->rect->at = window.okButton;
    btnNo->object->Parent()->rect->at = {-window.okButton.x, window.okButton.y};
}
