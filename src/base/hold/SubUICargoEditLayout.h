// The editor of a formation. Parts can be set aside while the others are rearranged; all of them must be back on the
// ship before the formation can be saved.
#pragma once

#include "engine/widgets/Widgets.h"

class PartsController;
class ScrollViewItem;
class UICargoPanel;
struct FormationInfo;
struct Parts;

class SubUICargoEditLayout : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtLayoutEditor, txtBtnSelectAll, txtBtnRemoveAll, txtBtnSave, txtBtnCancel, txtNothingAside;
    Ref<Button> btnSelectAll, btnRemoveAll, btnSave, btnCancel;
    Ref<ScrollView> scrollRect;
    Ref<ScrollViewItem> scrollItem;  // the pattern of the cells
    List<Ref<ScrollViewItem>> listScroll;
    Ref<UICargoPanel> uiCargo;
    List<Shared<Parts>> listTempEidtLayout;  // the parts that are set aside

    void InitLayout(Ref<UICargoPanel> panel);
    void DoEditMode();
    // While all parts are selected, one drag moves the whole ship.
    void OnSelectAll();
    void OnUnSelectAll();
    void OnRemoveAll();
    void OnPartsEditLayout(Ref<PartsController> part);
    void CreateTempParts(Ref<ScrollViewItem> cell);
    void CreateEditLayoutScrollview();
    void OnSave();
    void OnExit();
    FIELDS(txtLayoutEditor, txtBtnSelectAll, txtBtnRemoveAll, txtBtnSave, txtBtnCancel, txtNothingAside, btnSelectAll,
           btnRemoveAll, btnSave, btnCancel, scrollRect, scrollItem)

    // Nothing calls these at present.
    void SettingFormation(const FormationInfo& formation);

private:
    void SetLabels();
    void SetAside(Ref<PartsController> part);
    void Leave();
};
