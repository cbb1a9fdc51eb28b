// The crafting page on which food, iron and perhaps a material become a piece of equipment, in slots that take time.
#pragma once

#include "engine/widgets/Widgets.h"
#include "shared/Rules.h"

class ScrollViewInventoryItem;
struct CreateEquip;
struct MyItem;
struct NxEquipSlotUnLock;
struct ReqEquipCreateOutput;

// One of the three things that go into a making.
class CraftInputView : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> button;
    Ref<Image> imgBg, imgItem;
    Ref<Object> plusMark;
    Ref<Label> txtAmount;
    const Sprite *spNormal = nullptr, *spSelect = nullptr;

    void Show(bool filled, const std::string& amount = {});
    FIELDS(button, imgBg, imgItem, plusMark, txtAmount, spNormal, spSelect)
};

class SubUICraftEquipMake : public Component {
public:
    static constexpr bool kOnCanvas = true;
    int food = 0, iron = 0, id_lut_item = 0;  // what has been put in; 0: nothing
    int create_slot_num = 0;                  // open slots
    Ref<ScrollViewInventoryItem> lastSelectitem;

    Ref<ScrollView> slotList;
    Ref<Label> txtTitle;
    Ref<Object> objEquipMake, objEquipMakeProgress, objHowToUnLock;  // one of them shows

    // A free slot
    Ref<CraftInputView> foodInput, ironInput, matInput;
    Ref<Button> btnFoodAdd, btnIronAdd, btnMatAdd, btnCraftMake;
    Ref<Image> imgMat;
    const Sprite* spDefault = nullptr;  // in place of a material
    Ref<Label> txtKindPer, txtLGDPer, txtATKPer, txtALLPer, txtGradePer, txtSPer, txtAPer, txtBPer, txtCPer;

    // A slot that is making something, or is done
    Ref<Image> imgProgress, imgEquipProgressFrame, imgEquipProgress, imgUranium;
    Ref<Label> txtRemindTime, txtFinishUranium;
    Ref<Button> btnCraftfinish;

    // A locked slot
    Ref<Label> txtHowToUnLock, txtLockOpenBtn;
    Ref<Button> btnLockOpen;

    void Init();
    void OnEnable() override;
    void CreateScrollView(const ReqEquipCreateOutput& reply);
    // Begins anew at the first slot.
    void CreateScrollView(const List<Shared<CreateEquip>>& makings, int openSlots);
    void TellThatNoListCame();
    void SelectItem(Ref<ScrollViewInventoryItem> cell);
    void SetCraftEquip();
    void SetCraftEquipProgress(Ref<ScrollViewInventoryItem> cell);
    void SetHowToUnLock(int idx);
    void OnSlotUnLock(const NxEquipSlotUnLock& unlock);

    // When they are forced, the popups open although the stock is too small.
    void OnAddResFood(bool foreced);
    void OnAddResIron(bool foreced);
    void OnAddResMat();
    void GetResFood(int value);
    void GetResIron(int value);
    void GetMat(int material);
    void GetEquipPercent();

    void OnCraftEquip();
    // Collects what is done, or offers to finish it for uranium.
    void OnCraftEquipFinish();
    Routine CoCheckTimer(Ref<ScrollViewInventoryItem> cell);
    FIELDS(slotList, txtTitle, objEquipMake, objEquipMakeProgress, objHowToUnLock, foodInput, ironInput, matInput,
           btnFoodAdd, btnIronAdd, btnMatAdd, btnCraftMake, imgMat, spDefault, txtKindPer, txtLGDPer, txtATKPer,
           txtALLPer, txtGradePer, txtSPer, txtAPer, txtBPer, txtCPer, imgProgress, imgEquipProgressFrame,
           imgEquipProgress, imgUranium, txtRemindTime, txtFinishUranium, btnCraftfinish, txtHowToUnLock,
           txtLockOpenBtn, btnLockOpen)

private:
    void ShowSlots(const List<Shared<CreateEquip>>& makings, int openSlots);
    Ref<ScrollViewInventoryItem> SlotCell(int slot) const;
    void MarkSelected(Ref<ScrollViewInventoryItem> cell);
    void ShowOdds(const Rules::Odds& odds);
    void ShowView(const Ref<Object>& view, const char* titleKey, Colour titleColour);
    void ShowInputs();
    void ShowMaking(const CreateEquip& making);
    void AskAmount(bool isFood, bool forced);
    void TakeAmount(bool isFood, int value);
    void FinishNow(int id_item);
    void Collect(int id_item);
    void Receive(const Shared<MyItem>& piece, int id_item, int openSlots);
};
