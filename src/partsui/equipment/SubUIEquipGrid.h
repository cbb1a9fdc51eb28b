// The spare equipment that fits the selected part, and the way of a chosen piece into one of its slots.
#pragma once

#include "engine/widgets/Widgets.h"

class GridViewEquip;
class PartsController;
class SubUIEquipInfo;
class UIEquipPanel;
struct MyItem;

class SubUIEquipGrid : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<GridViewEquip> listGridViewEquip;  // the pattern of the cells
    Ref<ScrollView> rectGridView;
    Ref<Object> objGridView, objDetailView;
    Ref<SubUIEquipInfo> subUiEquipInfo;
    Ref<Label> txtNoHaveEquip;
    Ref<UIEquipPanel> uiEquipPanel;
    List<Ref<GridViewEquip>> listGrid;  // used or not, in the order in which they were made
    List<Shared<MyItem>> listItem;

    void ResetEquip(Ref<UIEquipPanel> panel);
    void CreateGridview();
    void ReArrayGrid(Ref<PartsController> parts);  // none: only what needs no particular part
    void SelectGridViewItem(Shared<MyItem> item);
    void SwitchGridViewAndDetailView(bool showGrid);
    FIELDS(listGridViewEquip, rectGridView, objGridView, objDetailView, subUiEquipInfo, txtNoHaveEquip)

private:
    void PutIn(const Shared<MyItem>& item);
    void Add(const PartsController& part, const Shared<MyItem>& item);
    void Change(const Shared<MyItem>& item);
};
