// The crafting page on which two pieces of equipment become a better one, or two blueprints become another.
#pragma once

#include "engine/widgets/Widgets.h"

class GridViewEquip;
class SubUIEquipInfo;
class SubUIEquipMixList;
class SubUISelectView;
struct MyItem;

class SubUICraftEquipMix : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using Slots = List<Ref<SubUIEquipMixList>>;  // left, right
    Ref<ScrollView> rectGridView;
    Ref<GridViewEquip> templateGridViewEquip;
    List<Ref<GridViewEquip>> listGridView;
    Slots arrBtnSelectitem, arrBtnSelectBp;
    Ref<SubUIEquipMixList> lastSubUIEquipMixList, lastSubUIBpMixList;  // where the next pick goes
    Ref<Button> btnMix, btnChangeMixRight, btnChangeMixLeft;
    Ref<Label> txtTitle, txtBtnText, txtNoHaveEquip;
    Ref<Image> imgBtnColor;
    const Sprite *spNormalBtn = nullptr, *spUnableBtn = nullptr;
    Colour inkNormal, inkUnable;                                        // of its label
    Ref<Object> objGridView, objDetailView, objDetailBpView, objReady;  // one of them shows
    Ref<SubUIEquipInfo> subUiEquipInfo;
    Ref<SubUISelectView> subUiBpInfo;
    List<Ref<Object>> arrObjMixSlot;  // by sub-page
    int nMixSlotNum = 0;              // the sub-page: 0 equipment, 1 blueprints

    void Init();
    void InitLocal();
    void ResetMix();
    void OnChangeMixSlot(bool right);
    void SetShowMixSlot();

    // `side` is 0 for the left slot and 1 for the right one.
    void SelectEquip(size_t side);
    void SelectBp(size_t side);
    // The candidates for a slot whose partner has this grade (0: it is empty), or is the upgrader.
    void CreateGridview(int grade, bool upgrader);
    void CreateGridViewBP();
    void SelectGridViewItem(Shared<MyItem> item);
    void SelectGridViewBP(Shared<MyItem> item);
    void ShowDetailItem(size_t side);
    void ShowDetailBp(size_t side);
    void CheckMixButton();
    void OnMixEquip();
    // The text key that tells why a greyed piece can't be picked.
    const char* WhyNotMixable(MyItem& item) const;
    FIELDS(rectGridView, templateGridViewEquip, arrBtnSelectitem, arrBtnSelectBp, btnMix, btnChangeMixRight,
           btnChangeMixLeft, txtTitle, txtBtnText, txtNoHaveEquip, imgBtnColor, spNormalBtn, spUnableBtn, inkNormal,
           inkUnable, objGridView, objDetailView, objDetailBpView, objReady, subUiEquipInfo, subUiBpInfo, arrObjMixSlot)

private:
    enum class View { Ready, List, Equipment, Blueprint };
    void ShowView(View view);
    bool MixesBlueprints() const;
    const Slots& PresentSlots() const;
    void EmptySlot(bool blueprint, size_t side);
    void ListEquipment();
    void ShowCells(size_t count);
    int SpareCount(const MyItem& blueprint) const;
    void AfterPick();
    void MixEquipment(int left, int right);
    void MixBlueprints(int left, int right);
};
