// The lesson on equipment: a first piece is fitted, and the workshop shown in which more are made.
#include "core/player/PublicFunc.h"
#include "core/widgets/UIButton.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "market/inventory/UIInventory.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/crafting/SubUICraftEquipAddRes.h"
#include "partsui/crafting/SubUICraftEquipMake.h"
#include "partsui/crafting/SubUICraftEquipSelectMat.h"
#include "partsui/equipment/GridViewEquip.h"
#include "partsui/equipment/SubUIEquipGrid.h"
#include "partsui/equipment/SubUIEquipInfo.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "popups/PopupManager.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

namespace {

// Gives the player a piece of equipment that at first exists only on her side, lets her fit it,
// and then walks her through making and mixing in the inventory. equipTutoItem carries the piece
// from EquipTutorial5 to TakeEquipTutoItem, where the server's reply turns it into a real one; if
// the request fails, AbandonEquipLesson takes it back. The steps form a single chain of hands,
// pauses and dialogues. They leave PublicVar::tutoIdx alone, and bEquipLesson marks the lesson as
// running.
constexpr int kLessonItem = 1008, kLessonItemValue = 120;  // a bullet pad
// The piece goes into this slot, and whatever lies there before is taken off.
constexpr int kLessonSlot = 1;
// Marks the piece as provisional. AbandonEquipLesson removes it only while it still has this id.
constexpr int kNotYetOnServer = -1;  // as the id of an item

// Packs of the server's dialogues
constexpr int kAboutTheGift = 127, kAboutFitting = 128, kAboutMaking = 129, kAboutMaterials = 130, kAboutMixing = 131;

}  // namespace

// Shows a dialogue without the hand and runs the next step when it ends. The two numbers that the
// dialogue hands back aren't needed.
void TutorialManager::Explain(int id_dialog_pack, Step next) {
    DestroyEffectPopup();
    PopupManager::instance()->OpenDialogPopup(0, 1, DialogLines(id_dialog_pack),
                                              IfAlive(this, [this, next](int, int) { (this->*next)(); }), true);
    PopupManager::instance()->DialogPopupLastDepthSetting();
}

// The server offers the lesson again with its next home reply.
void TutorialManager::AbandonEquipLesson() {
    // Comes first, since a pause that is still running would otherwise start its next step after
    // the lesson has ended.
    StopAllRoutines();
    EquipTutorial35();
    // Without a piece there is nothing to take back, and one that has the server's id belongs to
    // the player and stays. Only a piece with id -1 is removed below.
    if (!equipTutoItem || equipTutoItem->id_item != kNotYetOnServer) return;
    PublicFunc::instance()->DelMyEquipItem(kNotYetOnServer);
    equipTutoItem = nullptr;
    // EquipTutorial7Half put the mask up before the request was sent.
    GM().uiEquip->HideMaskImage();
    GM().uiEquip->ResetMyEquip();
}

void TutorialManager::EquipTutorial1(int) {
    bEquipLesson = true;
    PointAt(GM().uiMain->m_btn_menu, &TutorialManager::EquipTutorial2);
}

void TutorialManager::EquipTutorial2() {
    GM().uiMain->ShowMenu();
    After(0.5f, &TutorialManager::EquipTutorial3);
}

void TutorialManager::EquipTutorial3() { PointAt(GM().uiMain->m_btn_equip, &TutorialManager::EquipTutorial4); }

void TutorialManager::EquipTutorial4() {
    GM().uiMain->OnEquip();
    After(0.5f, &TutorialManager::EquipTutorial5);
}

void TutorialManager::EquipTutorial5() {
    equipTutoItem = Make<MyItem>();
    equipTutoItem->id_item = kNotYetOnServer;
    equipTutoItem->id_lut_item = kLessonItem;
    equipTutoItem->item_num = equipTutoItem->grade = 1;
    equipTutoItem->equip_value_1 = kLessonItemValue;
    // The piece must be among the player's items before the grid is made anew on the next line, or
    // no cell would show it.
    PublicFunc::instance()->AddMyItem(equipTutoItem, true);
    GM().uiEquip->gridView->CreateGridview();
    Explain(kAboutTheGift, &TutorialManager::EquipTutorial5Half);
}

// Explain has destroyed the hand's popup, so touches are blocked again for the pause before the
// hand returns.
void TutorialManager::EquipTutorial5Half() {
    ClickBlock();
    After(0.5f, &TutorialManager::EquipTutorial6);
}

void TutorialManager::EquipTutorial6() {
    // The gift lies in the first cell, unless the player has found better pieces already.
    const SubUIEquipGrid& grid = *GM().uiEquip->gridView;
    // Looks for the very object made in EquipTutorial5. If no cell holds it, the hand falls back
    // on rectTutorial.
    const auto cell = std::ranges::find(grid.listGrid, equipTutoItem, &GridViewEquip::equipItem);
    PointAt(cell == grid.listGrid.end() ? GM().uiEquip->rectTutorial : Ref<Rect>((*cell)->object->rect),
            &TutorialManager::EquipTutorial6Half);
}

void TutorialManager::EquipTutorial6Half() {
    // Selects by the item and not by the cell, so it works even when the hand pointed at the
    // fallback place.
    GM().uiEquip->gridView->SelectGridViewItem(equipTutoItem);
    After(0.5f, &TutorialManager::EquipTutorial7);
}

void TutorialManager::EquipTutorial7() {
    PointAt(GM().uiEquip->selectEquip->btnBtn1, &TutorialManager::EquipTutorial7Half);
}

void TutorialManager::EquipTutorial7Half() {
    GM().uiEquip->ShowMaskImage({});
    GM().uiEquip->StartEquipSelectAnimation();
    After(0.2f, &TutorialManager::EquipTutorial8Half);
}

// Either callback ends the wait: the reply goes on to EquipTutorial9, a failure gives up the
// lesson.
void TutorialManager::EquipTutorial8Half() {
    GM().WWWS()->DoEquipTuto(IfAlive(this, &TutorialManager::TakeEquipTutoItem),
                             IfAlive(this, [this](const DefaultMsg&) { AbandonEquipLesson(); }));
}

void TutorialManager::TakeEquipTutoItem(DoEquipTutoOutput& reply) {
    // A reply without equipment counts as a failure; the piece still has id -1 here and is
    // removed.
    if (!reply.arr_equip) return AbandonEquipLesson();
    const int id_parts = reply.arr_equip->id_parts;
    // The server chooses the part, and its slot may be taken. If item 40 lies in slot 1 of part 7,
    // it is taken off and leaves the formation first, so that the slot never holds two pieces.
    if (const Shared<MyItem> replaced = PublicFunc::instance()->GetMyEquipItem(id_parts, kLessonSlot)) {
        replaced->TakeOff();
        GM().PM()->FormationEquipRemove(id_parts, replaced->id_item);
    }
    // The same object stays in the player's items and only changes its id, say from -1 to 55. This
    // has to come before FormationEquipAdd, which would otherwise enter -1 in the formation. From
    // here on AbandonEquipLesson would leave the piece alone.
    equipTutoItem->id_item = reply.arr_equip->id_item;
    equipTutoItem->id_parts = id_parts;
    // The server's value replaces kLessonItemValue, which was only there to be shown until now.
    equipTutoItem->equip_value_1 = reply.arr_equip->equip_value_1;
    equipTutoItem->equip_order = kLessonSlot;
    GM().PM()->FormationEquipAdd(id_parts, equipTutoItem->id_item, kLessonSlot);  // The ship is rebuilt from that.
    PublicFunc::instance()->RefreshMyItem();
    GM().uiEquip->ResetMyEquip();
    GM().uiPartsSideInfo->OnSlotBtn1ForTuto(reply.arr_equip);
    EquipTutorial9();
}

void TutorialManager::EquipTutorial9() { Explain(kAboutFitting, &TutorialManager::EquipTutorial10); }

void TutorialManager::EquipTutorial10() { PointAt(GM().uiEquip->btnMyShip, &TutorialManager::EquipTutorial10Half); }

void TutorialManager::EquipTutorial10Half() {
    GM().LeavePanel();
    // The hand waits until the equipment panel has made way for the home screen, where the menu
    // button is.
    After(1, &TutorialManager::EquipTutorial11);
}

void TutorialManager::EquipTutorial11() { PointAt(GM().uiMain->m_btn_menu, &TutorialManager::EquipTutorial12); }

void TutorialManager::EquipTutorial12() {
    GM().uiMain->ShowMenu();
    After(0.5f, &TutorialManager::EquipTutorial13);
}

void TutorialManager::EquipTutorial13() { PointAt(GM().uiMain->m_btn_inventory, &TutorialManager::EquipTutorial14); }

void TutorialManager::EquipTutorial14() {
    GM().uiMain->OnInventory();
    After(1, &TutorialManager::EquipTutorial15);
}

void TutorialManager::EquipTutorial15() {
    PointAt(GM().uiInventory->arrBtnPage[static_cast<int>(EInventoryPage::craft)],
            &TutorialManager::EquipTutorial15Half);
}

void TutorialManager::EquipTutorial15Half() {
    GM().uiInventory->OnRadioButtonPage(EInventoryPage::craft);
    After(0.5f, &TutorialManager::EquipTutorial16);
}

void TutorialManager::EquipTutorial16() {
    PointAt(GM().uiInventory->arrBtnTap[static_cast<int>(EInventoryTap::craft_make)],
            &TutorialManager::EquipTutorial17);
}

void TutorialManager::EquipTutorial17() {
    GM().uiInventory->OnRadioButtonTap(EInventoryTap::craft_make);
    After(0.5f, &TutorialManager::EquipTutorial18);
}

void TutorialManager::EquipTutorial18() {
    PointAt(GM().uiInventory->subUICraftEquipMake->btnFoodAdd, &TutorialManager::EquipTutorial19);
}

void TutorialManager::EquipTutorial19() {
    GM().uiInventory->subUICraftEquipMake->OnAddResFood(true);
    // Keeps her from touching the popup that was just opened until the hand points at its exit.
    ClickBlock();
    After(0.5f, &TutorialManager::EquipTutorial20);
}

void TutorialManager::EquipTutorial20() {
    PointAt(PopupManager::instance()->subUICraftEquipAddRes->btnExit, &TutorialManager::EquipTutorial21);
}

void TutorialManager::EquipTutorial21() {
    // Stands for the tap on the exit that the hand showed.
    GM().OnBack();
    After(0.5f, &TutorialManager::EquipTutorial22);
}

void TutorialManager::EquipTutorial22() {
    PointAt(GM().uiInventory->subUICraftEquipMake->btnIronAdd, &TutorialManager::EquipTutorial23);
}

void TutorialManager::EquipTutorial23() {
    GM().uiInventory->subUICraftEquipMake->OnAddResIron(true);
    ClickBlock();
    After(0.5f, &TutorialManager::EquipTutorial24);
}

void TutorialManager::EquipTutorial24() {
    PointAt(PopupManager::instance()->subUICraftEquipAddRes->btnExit, &TutorialManager::EquipTutorial25);
}

void TutorialManager::EquipTutorial25() {
    GM().OnBack();
    Explain(kAboutMaking, &TutorialManager::EquipTutorial26);
}

void TutorialManager::EquipTutorial26() {
    PointAt(GM().uiInventory->subUICraftEquipMake->btnMatAdd, &TutorialManager::EquipTutorial27);
}

void TutorialManager::EquipTutorial27() {
    GM().uiInventory->subUICraftEquipMake->OnAddResMat();
    ClickBlock();
    After(0.5f, &TutorialManager::EquipTutorial28);
}

void TutorialManager::EquipTutorial28() { Explain(kAboutMaterials, &TutorialManager::EquipTutorial29); }

void TutorialManager::EquipTutorial29() {
    ClickBlock();
    After(0.5f, &TutorialManager::EquipTutorial30);
}

void TutorialManager::EquipTutorial30() {
    const Ref<SubUICraftEquipSelectMat> materials = PopupManager::instance()->subUICraftEquipSelectMat;
    // The popup for materials may be missing or closed by now. The step that closes it is then
    // skipped, as its exit could not be tapped.
    if (materials && materials->btnExit->Shown()) PointAt(materials->btnExit, &TutorialManager::EquipTutorial31);
    else EquipTutorial32();
}

void TutorialManager::EquipTutorial31() {
    PopupManager::instance()->subUICraftEquipSelectMat->OnClickBG();
    After(0.5f, &TutorialManager::EquipTutorial32);
}

void TutorialManager::EquipTutorial32() {
    PointAt(GM().uiInventory->arrBtnTap[static_cast<int>(EInventoryTap::craft_mix)], &TutorialManager::EquipTutorial33);
}

void TutorialManager::EquipTutorial33() {
    GM().uiInventory->OnRadioButtonTap(EInventoryTap::craft_mix);
    After(0.5f, &TutorialManager::EquipTutorial34);
}

void TutorialManager::EquipTutorial34() { Explain(kAboutMixing, &TutorialManager::EquipTutorial35); }

// Both the regular end and AbandonEquipLesson come through here, so it only clears what either may
// have left: the flag, the hand and the blocker. The piece itself isn't touched.
void TutorialManager::EquipTutorial35() {
    bEquipLesson = false;
    DestroyEffectPopup();
    SetBlocker(false);
}
