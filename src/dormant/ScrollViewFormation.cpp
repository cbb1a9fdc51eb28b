/*
 * Fills one cell of a list of formations and draws a small ship in it. SetInfo keeps the record
 * and puts the cell into one of three states: locked without a record, empty when the record has
 * no layout, or arranged. It shows or hides the frame of the ship but draws nothing there;
 * Create2DShip does that from the text of a formation. The check mark and the selection are
 * separate states.
 */
#include "dormant/ScrollViewFormation.h"

#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "resources/ResManager.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

template struct Registered<ScrollViewFormation>;

static constexpr Vec2 kFormationPictureBox{256, 176};
static constexpr float kLargestFormationPicture = 0.3f;

void ScrollViewFormation::SetInfo(Shared<FormationInfo> info, Action tapped, Action rename) {
    formationInfo = info;
    // By now formationInfo is already replaced, while the texts, marks and buttons of the cell
    // stay as they were.
    if (info && info->str_name.Absent()) {
        info->str_name.MarkSent();
        return;
    }
    const bool arranged = info && !info->str_formation.empty();
    if (arranged) SetName(info->str_name);
    else txtFormationName->text = info ? Localized("STRKEY#FORMATIONEMPTY") : "";
    btnLock->SetActive(!info);
    imgPlus->SetActive(info && !arranged);
    rectShip->object->SetActive(arranged);
    // The mark is cleared on each full pass, so it has to be set after SetInfo.
    CheckMark(false);
    btnChangeName->object->SetActive(info != nullptr);
    Utills::AddButtonEvent(btnFormation, tapped);
    // An empty formation has nothing to rename, so there the rename button does what a tap on the
    // cell does.
    if (rename) Utills::AddButtonEvent(btnChangeName, arranged ? rename : tapped);
}

void ScrollViewFormation::CheckMark(bool shown) { imgCheck->SetActive(shown); }

bool ScrollViewFormation::IsCheckMark() const { return imgCheck->Active(); }

void ScrollViewFormation::ShowSelected(bool selected) {
    bselect = selected;
    btnFormation->object->Get<Image>()->colour = selected ? colSelect : colNormar;
}

void ScrollViewFormation::Create2DShip(const std::string& formation) {
    List<Shared<Parts>> parts = PublicFunc::instance()->GetListPartsFormation(formation);
    std::erase_if(parts, [](const Shared<Parts>& part) { return part->is_in_cargo == 1; });
    // The scale left by an earlier picture is undone before the parts are built.
    rectShip->object->SetLocalScale(1);
    List<Ref<PartsController2DIcon>> icons;
    Vec2& size = rectShip->size;
    PartsManager::instance()->Create2DShipParts(parts, rectShip->object, icons, size.x, size.y, true, 0, 0);
    // The tighter side decides, up to 0.3. A ship of 1024 by 352 fits at 0.25 and 0.5 and gets
    // 0.25. The lower bound of 1 avoids a division by zero for a ship without size.
    const Vec2 fit = kFormationPictureBox / glm::max(size, Vec2(1));
    rectShip->object->SetLocalScale(std::min({fit.x, fit.y, kLargestFormationPicture}));
}

// Gives the record that the ship or its hold uses, or null when neither has the id.
Shared<Parts> ScrollViewFormation::GetPartsData(int id_parts) {
    const Ref<PartsManager> ships = PartsManager::instance();
    if (const Ref<PartsController> part = ships->GetPartsController(id_parts, *ships->myShip)) return part->dataParts;
    const List<Shared<Parts>>& hold = ships->myShip->listCargo;
    const auto found = std::ranges::find(hold, id_parts, &Parts::id_parts);
    return found == hold.end() ? nullptr : *found;
}
