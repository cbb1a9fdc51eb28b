// The three equipment slots of the editor's selected part. Every change goes into the part's record at once.
#pragma once

#include "engine/widgets/Widgets.h"
#include "shared/replies/EditorReplies.h"

// An entry of the list of items.
class UIListShipMakerSubEquip : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> icon;
    Ref<Label> txt;
    Ref<Button> btn;

    void SetEquipInfo(int id, Handler chosen);  // 0: the choice of none
    FIELDS(icon, txt, btn)

    // Nothing calls these at present.
    int GetEquipID() const { return value; }

private:
    int value = 0;
};

class UIShipMakerSelectEquip : public Component {
public:
    static constexpr bool kOnCanvas = true;
    static constexpr int kRandomGrade = 5;
    List<Ref<Button>> arrBtnSelectEquip, arrDetailBtnGrade;
    List<Ref<Image>> arrImageSelectEquip;
    List<Ref<Label>> arrTxtSelectGrade, arrDetailTxt;
    List<Ref<Slider>> arrDetailSlider;
    const Sprite* spNone = nullptr;
    Ref<Object> objHint, objDetailEquip, objGradeBox, objValueBox, objExplainBox, objEquipPop;
    Ref<Label> txtTitle, txtTotalExplain;
    Ref<Button> btnApply, btnEquipPop;
    Ref<UIListShipMakerSubEquip> uiList;

    void InitItem();  // once the tables are there
    void SetPartsEquip(Shared<EtParts> record);
    void OnSelectSlot(int slot);
    void OnOpenEquip() { objEquipPop->SetActive(selectIdx >= 0); }
    void OnCloseEquip() { objEquipPop->SetActive(false); }
    void DropdownValueChanged(int id);  // an item was picked; it takes over the values of the one before
    void SliderValueChanged(size_t index);
    void OnSelectDetailGrade(int grade);
    void OnApplyButton();
    void ResetEquipSetting(int slot);

    void OnCreate() override;
    FIELDS(arrBtnSelectEquip, arrDetailBtnGrade, arrImageSelectEquip, arrTxtSelectGrade, arrDetailTxt, arrDetailSlider,
           spNone, objHint, objDetailEquip, objGradeBox, objValueBox, objExplainBox, objEquipPop, txtTitle,
           txtTotalExplain, btnApply, btnEquipPop, uiList)
    OPERATIONS(OnCloseEquip)

private:
    Shared<EtParts> selectEtParts;
    std::array<EtParts::Equip, EtParts::kSlots> arrMyItem;
    int selectIdx = -1;  // the chosen slot, which stays the same from part to part

    EtParts::Equip& Chosen() { return arrMyItem.at(static_cast<size_t>(selectIdx)); }
    void ShowSlots();
    void ChangeSliderAndTxt();
    void SliverVisible(size_t index, bool visible);
    void SetSliderValue(size_t index, const LUTEquip& row);
};
