// How a stored design comes onto the grid, to be looked at or to be revised.
#include "battle/parts/PartsController.h"
#include "ship/PartsMoveAndReOder.h"
#include "tools/editor/EditModeAddAppearSector.h"
#include "tools/editor/PartsMakeServer.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMaker.h"
#include "tools/editor/UIShipMakerColorArea.h"

// DeleteShip has to come first: it raises designChoice, and the callback then keeps the raised
// value. If another design is picked before the reply is in, the two numbers differ and the late
// reply is dropped instead of being drawn over the newer choice.
void UIShipMaker::OnButtonEtObject(const EtObject& etobj) {
    DeleteShip();
    // DeleteShip empties the list of groups but doesn't touch how they are shown, so this call
    // with two empty lists also refreshes that display.
    MakeShip({}, {});
    const auto show = IfAlive(this, [this, choice = designChoice](auto& design) {
        if (choice != designChoice) return;
        ShowDesign(design);
        List<int> sectors;
        // The callback is compiled once for each type of reply. A type without a list of sectors
        // skips the loop, and the empty list then clears the sectors left from the design before.
        if constexpr (requires { design.arr_appear_sector; })
            for (const EtAppearSector& sector : design.arr_appear_sector) sectors.push_back(sector.id_sector);
        objEditModeAddAppearSector->ResetAppearSector(sectors);
    });
    PartsMakeServer& pms = *PartsMakeServer::instance();
    // Any kind that isn't named here, such as wanted, is asked for as an npc.
    if (kindship == EKindShip::dummy) pms.ReqDummyUser(etobj.id_ai_user, show);
    else if (kindship == EKindShip::monster) pms.ReqMonster(etobj.id_ai_user, show);
    else if (kindship == EKindShip::evnt) pms.ReqEvent(etobj.id_ai_user, show);
    else pms.ReqNpc(etobj.id_ai_user, show);
}

// The parts must exist before the painting is applied, because ChangeShipColor only walks the
// parts that are on the list at that moment. The send button, which BeginRevising locks, is
// released last.
void UIShipMaker::ShowDesign(const ReqEtDummyUserOutput& design) {
    MakeShip(design.arr_parts, design.arr_itct);
    ChangeShipColor(design.id_painting);
    uiColorArea->SetShip(design.id_painting);
    RefreshPartsScrollViewItem();
    btnOkSend->interactable = true;
}

// A colony takes the same path as other objects, with the same check of designChoice, but it is
// built from parts alone. Its list of groups stays as empty as DeleteShip left it.
void UIShipMaker::OnButtonEtColony(const EtColony& etobj) {
    DeleteShip();
    objInterceptor->SetActive(false);
    const auto show = IfAlive(this, [this, choice = designChoice](ReqEtColonyOutput& design) {
        if (choice != designChoice) return;
        MakeShip(design.arr_parts);
        RefreshPartsScrollViewItem();
        btnOkSend->interactable = true;
    });
    PartsMakeServer::instance()->ReqColony(etobj.id_editor_colony, show);
}

// Until its parts have come, an upload would overwrite the stored design with an empty one.
void UIShipMaker::BeginRevising(const std::string& name, int level) {
    // This is set before any design is requested, because MakeShip chooses by it how the groups
    // are shown.
    bReviseMode = true;
    btnOkSend->interactable = false;
    Mark(arrBtntask, -1);
    OpenForm();
    ShowFormOfKind();
    inputAddName->Set(name);
    sliderAddLevel->Set(static_cast<float>(level));
}

// Keeping the entry in selectEtObject is what makes a later upload carry its id_ai_user instead of
// 0. The form is opened before the parts are requested, so that their arrival can unlock the send
// button.
void UIShipMaker::OnButtonReviseEtObject(const EtObject& etobj) {
    selectEtObject = etobj;
    BeginRevising(etobj.name, etobj.level);
    OnButtonEtObject(etobj);
    inputAddID->Set(Concat(etobj.id_wanted));
    OnRadioButtonAddNpcType(static_cast<ENpcType>(etobj.npc_type));
    // For an npc the code is the hull's code plus the grade in the last digit: 23 gives 23 - 3 =
    // 20 for IndexOfHull and grade 3. A monster's code counts hulls from 1, so 4 means index 3. An
    // event keeps its hull in npc_type, also counted from 1.
    const int code = etobj.npc_sub_type;
    const int hull = kindship == EKindShip::npc       ? IndexOfHull(code - code % 10)
                     : kindship == EKindShip::monster ? code - 1
                     : kindship == EKindShip::evnt    ? etobj.npc_type - 1
                                                      : 0;
    OnRadioButtonAddSubType(HullAt(hull), hull);
    if (kindship != EKindShip::npc) return;
    // CargoBay knows two grades only, stored as the code itself and the one after it, just as
    // OnButtonOkSend writes them. The others are read from the last digit.
    const ESubType2 grade = code == CargoBay       ? ESubType2::basic
                            : code == CargoBay + 1 ? ESubType2::named
                                                   : static_cast<ESubType2>(code % 10);
    OnRadioButtonAddSubType2(grade, static_cast<int>(grade) - 1);
}

// colony_type counts from 1 and the hulls from 0, so type 3 picks index 2. The kept entry supplies
// the id under which OnButtonOkSend stores the colony again.
void UIShipMaker::OnButtonReviseEtColony(const EtColony& etobj) {
    selectEtColony = etobj;
    BeginRevising(etobj.name, etobj.colony_level);
    OnButtonEtColony(etobj);
    OnRadioButtonAddSubType(HullAt(etobj.colony_type - 1), etobj.colony_type - 1);
}

void UIShipMaker::MakeShip(const List<EtParts>& parts, const List<EtItct>& groups) {
    mgr->listEtItct = groups;
    MakeShip(parts);
    bReviseMode ? ShowEtItctInfo(groups) : ShowItctInfo(groups);
}

// A part that the game doesn't have is left out.
void UIShipMaker::MakeShip(const List<EtParts>& parts) {
    mgr->DestroyAllParts();
    for (const EtParts& record : parts) {
        // The number comes from the parts kept so far, not from the place in the incoming list. If
        // the second of three records has no part, the third one gets number 2.
        const Ref<PartsController> part = mgr->CreatePartsController(record, mgr->listEtParts.Count() + 1);
        if (!part) continue;
        // The record is copied, so later edits don't reach the list that was passed in. Both lists
        // grow together here, which keeps a part and its record at the same index.
        mgr->listEtParts.push_back(Make<EtParts>(record));
        mgr->listPartsController.push_back(part);
        mgr->SetPartsOnBatchedGrid(part);
    }
}

void UIShipMaker::MakeItct(const List<EtItct>& groups) {
    mgr->listEtItct = groups;
    ShowEtItctInfo(groups);
}

// A design that is still on its way is no longer wanted either.
void UIShipMaker::DeleteShip() {
    ++designChoice;
    mgr->listEtItct.clear();
    mgr->DestroyAllParts();
    mgr->ResetGridAndCamera();
}

// A part of odd width stands half a cell off its middle, so mirroring moves it by a whole cell.
void UIShipMaker::FlipX(PartsController& part) {
    Object& picture = *part.objPartsImg;
    picture.SetLocalAngles({0, part.bDecoFlip ? 180 : 0, 0});
    // With a width of 3 the flipped picture moves by 3 % 2 = 1 cell, with a width of 4 by none.
    // Unflipped it goes back to 0, so the method can be repeated without drift.
    picture.SetLocalPosition({part.bDecoFlip ? part.partsSizeX % 2 : 0, 0, picture.LocalPosition().z});
}

// Turns by quarters, clockwise: 5 % 4 = 1 gives -90 degrees. FlipX sets all three angles and would
// wipe this turn out, so it has to run before.
void UIShipMaker::RotateParts(PartsController& part) { part.objPartsImg->TurnBy({0, 0, part.decoRotate % 4 * -90}); }

void UIShipMaker::ChangeShipColor(int id_lut_item) {
    for (const Ref<PartsController>& part : mgr->listPartsController)
        part->m_partsmoveandreoder->ChangePainting(id_lut_item, 0);
}

void UIShipMaker::ShowAndHideColorArea() { uiColorArea->object->SetActive(!uiColorArea->object->Active()); }

void UIShipMaker::ShowAndHideAppearSector() {
    objEditModeAddAppearSector->object->SetActive(!objEditModeAddAppearSector->object->Active());
}
