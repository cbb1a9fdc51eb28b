// A cell of the inventory and of its workshop. It shows an owned item, a reward, a recipe or a slot in which equipment
// is made; each template brings only the nodes that its role needs.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class ListLimitBreaker;
class ListPainting;
class PickTicket;
struct CreateEquip;
struct LUTItem;
struct LUTItemMix;
struct MyItem;

class ScrollViewInventoryItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnItem;
    Ref<Label> txtName;
    Ref<Image> imgIcon;

    // Recipes and slots
    OptionalRef<Label> txtContents, txtTime;
    OptionalRef<Image> imgBG, imgLine;
    const Sprite *spnormal = nullptr, *spSelect = nullptr, *spLocked = nullptr;  // of the button
    const Sprite *spDefault = nullptr, *spKey = nullptr;                         // icons of an open and a locked slot

    // Items and rewards: the look of a stack, and that of a piece of equipment
    OptionalRef<Object> objInventory, objNormal, objBppick;
    OptionalRef<Image> imgIconBg;
    const Sprite *spriteBpbg = nullptr, *spriteNmbg = nullptr;
    OptionalRef<PickTicket> objPick;
    OptionalRef<ListPainting> objPainting;
    OptionalRef<ListLimitBreaker> listLimitBreaker;
    OptionalRef<Object> objEquipgrid;
    OptionalRef<Image> imgEquipIcon, imgEquipKind, imgEquipRank;
    OptionalRef<Button> btnEquipFrame;
    const Sprite *spEquipNormal = nullptr, *spEquipSelect = nullptr;
    OptionalRef<Object> imgNewMark, imgEquip;  // the latter: a formation uses it
    OptionalRef<Object> objCheckbox, imgCheck;

    // What it shows
    Shared<LUTItem> lutItem;
    Shared<MyItem> myItem;
    Shared<LUTItemMix> lutMix;
    Shared<CreateEquip> equipItem;
    int nIndex = 0;  // the number of the slot
    bool bLocked = false, bChecked = false;

    void SetItem(Shared<LUTItem> row, Shared<MyItem> item, Action tapped);
    void SetItem(Shared<LUTItemMix> recipe, Action tapped);
    // While it is shown, the cell counts the seconds of `making` down.
    void SetItem(int slot, Shared<CreateEquip> making, bool locked,
                 std::function<void(Ref<ScrollViewInventoryItem> cell)> tapped);
    // A reward. For equipment the count is its rank.
    void SetItem(int id_lut_item, int count);
    void SetNull();

    void SetCheck(bool checked);
    void SetCheckMode(bool shown);
    void SetSelect();
    void SetUnSelect();
    void SetBtnGrayScale();
    void UnSetBtnGrayScale();

    FIELDS(btnItem, txtName, imgIcon, txtContents, txtTime, imgBG, imgLine, spnormal, spSelect, spLocked, spDefault,
           spKey, objInventory, objNormal, objBppick, imgIconBg, spriteBpbg, spriteNmbg, objPick, objPainting,
           listLimitBreaker, objEquipgrid, imgEquipIcon, imgEquipKind, imgEquipRank, btnEquipFrame, spEquipNormal,
           spEquipSelect, imgNewMark, imgEquip, objCheckbox, imgCheck)

    // Nothing calls these at present.
    void ReSetItem();
    bool GetCheck() const { return bChecked; }
    Shared<LUTItem> GetLutItem() const { return lutItem; }
    Shared<MyItem> GetMyItem() const { return myItem; }
    Shared<LUTItemMix> GetlutItemMix() const { return lutMix; }

private:
    enum class Slot { Locked, Empty, Making, Done };
    Action callBack;

    Image& Plate() const { return *btnItem->object->Get<Image>(); }
    void ShowEquipment(int id_lut_item, int rank);
    void ShowStack(int id_lut_item, int count);
    void ShowIcon(int id_lut_item);
    void ShowSlot(Slot state);
    Routine CoCountdown();
};
