// The way into the editor of formations, and out of it with or without saving.
#include "base/hold/SubUICargoEditLayout.h"
#include "base/hold/UICargoPanel.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

namespace {

// Copies the ship as it stands now into a layout that can be stored: each part's id and position,
// and the items whose id_parts names that part, with their order. Every entry is a new object, so
// later moves on the ship don't alter a saved layout.
List<Shared<FormationParts>> PresentLayout() {
    List<Shared<FormationParts>> layout;
    for (const PartsController& part : PartsManager::instance()->myShip->AllParts()) {
        FormationParts& entry = *layout.emplace_back(Make<FormationParts>());
        entry.id_parts = part.dataParts->id_parts;
        entry.x = part.dataParts->x;
        entry.y = part.dataParts->y;
        for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem)
            if (item->id_parts == entry.id_parts)
                entry.arr_equips.push_back(Make<FormationEquip>(FormationEquip{item->id_item, item->equip_order}));
    }
    return layout;
}

}  // namespace

// The mode is switched on first, because from then on stowing and taking out parts must stay
// local. The index counts from 0.
void UICargoPanel::SelectDispatch(int index) {
    PM()->bEditLayoutMode = true;
    selectIdx = index;
    GM()->uiFormationSideBtn->object->SetActive(false);
    ShowFormationToEditLayout();
}

void UICargoPanel::ShowFormationToEditLayout() {
    GM()->DropSelection();
    subUICargoLayout->object->SetActive(true);
    subUICargoLayout->DoEditMode();
    imgDontTouch->object->SetActive(false);
    // selectIdx counts from 0 and current_formation from 1, so index 2 is the present formation
    // when the latter is 3. In that case the ship already shows the layout and is edited as it
    // stands.
    if (selectIdx + 1 != WWWS()->nx_basic->current_formation) BuildFormationToEdit();
    GM()->FitZoomLimits();
    GM()->ReturnToWholeShip();  // The editor's lists cover other sides than that of the hold.
}

void UICargoPanel::BuildFormationToEdit() {
    const Ref<PartsManager> ships = PM();
    // This must come before the ship is reset, since it compares the formation with the parts that
    // are on the ship now.
    const List<int> setAside = GetDiffPartsInfo(selectIdx);
    ships->ReSetPartsWithFormation(selectIdx);
    subUICargoLayout->listTempEidtLayout.clear();
    for (const Shared<Parts>& record : ships->listReqPartsMyShip) {
        if (!setAside.Contains(record->id_parts)) continue;
        // These two marks keep the part out of the hold's list while it waits in the editor's.
        record->is_in_tempLayout = 1;
        record->is_in_cargo = 0;
        subUICargoLayout->listTempEidtLayout.push_back(record);
    }
    ships->CreateHomeShip(ships->listReqPartsMyShip);
    PublicFunc::instance()->RefreshMyItem();
    subUICargoLayout->CreateEditLayoutScrollview();
    CreateCargoScrollview();
}

// Looks at parts under work and legends, but never at the command centre. An index without a
// formation holds no parts, so all such parts are then returned.
List<int> UICargoPanel::GetDiffPartsInfo(int index) {
    const Shared<FormationInfoNew> formation = UIFormationSide::FormationAt(index);
    List<int> ids;
    for (const PartsController& part : PM()->myShip->AllParts()) {
        if ((!part.IsUnderWork() && !part.IsLegend()) || part.kind_parts == Comandcenter) continue;
        if (!UIFormationSide::Holds(formation, part.dataParts->id_parts)) ids.push_back(part.dataParts->id_parts);
    }
    return ids;
}

// The command centre can't be set aside; the player gets a notice instead.
void UICargoPanel::DoRemoveParts(Ref<PartsController> part) {
    if (part->kind_parts == Comandcenter) POPM()->OpenNoticePopup(Localized("STRKEY#ERR#ENABLE#INTO#CARGO"), false);
    else subUICargoLayout->OnPartsEditLayout(part);
}

void UICargoPanel::ExitLayout() { subUICargoLayout->OnExit(); }

void UICargoPanel::ShowEditLayoutToFormation() {
    subUICargoLayout->object->SetActive(false);
    GM()->DropSelection();
    PM()->ReSetPartsWithFormation(-1);
    GM()->uiFormationSideBtn->RebuildShip();
}

// The mode ends before the zoom limits are fitted, just as it begins before they are fitted on the
// way in.
void UICargoPanel::ExitEditLayout() {
    ShowEditLayoutToFormation();
    PM()->bEditLayoutMode = false;
    GM()->FitZoomLimits();
    GM()->ReturnToWholeShip();
}

// The layout is read before ExitEditLayout rebuilds the ship, and it is stored in the formation
// without waiting for the server. A refusal puts the former parts back. The ship is then rebuilt
// only if the editor is closed, so that a new session of editing is not disturbed. If the index
// has no formation, the editor closes without saving.
void UICargoPanel::DoSaveFormation() {
    const Ref<UIFormationSide> bar = GM()->uiFormationSideBtn;
    if (const Shared<FormationInfoNew> formation = UIFormationSide::FormationAt(selectIdx)) {
        const auto before = std::exchange(formation->arr_parts, PresentLayout());
        const auto saved = [this, bar](DoSaveFormationOutput&) {
            bar->InitFormationBtns();
            GM()->FetchRepairs();
        };
        const auto refused = [this, bar, formation, before](const DefaultMsg&) {
            formation->arr_parts = before;
            if (!PM()->bEditLayoutMode) bar->RebuildShip();
        };
        WWWS()->DoFormationSaveNew(*formation, IfAlive(this, saved), IfAlive(this, refused));
    }
    ExitEditLayout();
}
