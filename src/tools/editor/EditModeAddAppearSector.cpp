/*
 * Keeps a master check box and one box for each sector in step: the master sets them all, and is
 * itself ticked just when all the others are. The master has index 0, so a sector's id is its
 * index.
 */
#include "tools/editor/EditModeAddAppearSector.h"

template struct Registered<EditModeAddAppearSector>;

void EditModeAddAppearSector::OnCreate() {
    const Action all = [this] { OnAllSector(); }, one = [this] { OnSector(); };
    for (const Ref<UICheckBoxButton>& box : arrBtn) {
        const Action& changed = box == arrBtn[0] ? all : one;
        box->SetCheckBoxBtn(box->GetCheck(), changed, changed);
    }
}

void EditModeAddAppearSector::ResetAppearSector(const List<int>& sectors) {
    for (size_t id = 1; id < arrBtn.size(); ++id) arrBtn[id]->SetBtnState(sectors.Contains(static_cast<int>(id)));
    OnSector();
}

void EditModeAddAppearSector::OnAllSector() {
    for (const Ref<UICheckBoxButton>& box : arrBtn) box->SetBtnState(arrBtn[0]->GetCheck());
}

void EditModeAddAppearSector::OnSector() {
    // The list leaves out the master, hence the one added: with 10 boxes, 9 ticked sectors tick
    // it.
    arrBtn[0]->SetBtnState(GetListCheckBtnSector().size() + 1 == arrBtn.size());
}

List<int> EditModeAddAppearSector::GetListCheckBtnSector() const {
    List<int> sectors;
    for (size_t id = 1; id < arrBtn.size(); ++id)
        if (arrBtn[id]->GetCheck()) sectors.push_back(static_cast<int>(id));
    return sectors;
}
