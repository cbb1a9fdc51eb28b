/*
 * Connects the groups of buttons to their handlers and switches the screen between the list of
 * designs and the form. OnStart hides both until a task is chosen. For a new design
 * OnRadioButtonTask opens the form, and OnRadioButtonAddAIType sets the kind and then the hull.
 * The kind has to be set first, since the same hull buttons are named and stored differently for
 * each kind. Handlers get the place of a button in its group, so the order of the buttons must
 * match the enums.
 */
#include "tools/editor/UIShipMaker.h"

#include "core/Utills.h"
#include "popups/PopupManager.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/ShipMakerPartsMoveAndSelect.h"

template struct Registered<UIShipMaker>;

// In the order of HullAt: the name at index 7 belongs to 30 + 7 * 10 = 100, CargoBay.
const UIShipMaker::Names UIShipMaker::kHullNames = {"정찰선", "호위함", "구축함", "순양함", "전함",
                                                    "폭격함", "군주함", "화물함", "제우스", "엘리시움"};
const UIShipMaker::Names UIShipMaker::kMonsterNames = {"전투선", "화물선"};

void UIShipMaker::Mark(const Buttons& group, int chosen) {
    for (int i = 0; const Ref<Button>& button : group) button->interactable = i++ != chosen;
}

// Names beyond the end of the group are dropped. An empty name is still a name: its button shows,
// with a blank label.
void UIShipMaker::NameButtons(const Buttons& group, size_t first, const Names& names) {
    for (size_t i = 0; first + i < group.size(); ++i) {
        group[first + i]->object->SetActive(i < names.size());
        if (i < names.size()) group[first + i]->label->text = names[i];
    }
}

void UIShipMaker::BindGroup(const Buttons& group, const std::function<void(int index)>& pressed) {
    // Each handler keeps its own copy of the callback and of its number, because both outlive this
    // call.
    for (int i = 0; const Ref<Button>& button : group)
        Utills::AddButtonEvent(button, [pressed, index = i++] { pressed(index); });
}

bool UIShipMaker::AreShortcutsOn() { return !InputField::AnyFocused() && PopupManager::instance()->IsShowPop() == 0; }

void UIShipMaker::OnStart() {
    mgr = ShipMakerManager::instance();
    BindGroup(arrBtntask, [this](int i) { OnRadioButtonTask(static_cast<ETask>(i)); });
    BindGroup(arrBtnkindType, [this](int i) { OnRadioButtonAIType(static_cast<EKindShip>(i)); });
    // This group begins with the choice of all, which is -1, so button 0 gives -1 and button 1
    // gives 0.
    BindGroup(arrBtnNpcType, [this](int i) { OnRadioButtonNpcType(static_cast<ENpcType>(i - 1)); });
    BindGroup(arrBtnSubType, [this](int i) { OnRadioButtonSubType(i); });
    BindGroup(arrBtnSubType2, [this](int i) { OnRadioButtonSubType2(static_cast<ESubType2>(i)); });
    BindGroup(arrBtnAddAiType, [this](int i) { OnRadioButtonAddAIType(static_cast<EKindShip>(i)); });
    BindGroup(arrBtnAddNpcType, [this](int i) { OnRadioButtonAddNpcType(static_cast<ENpcType>(i)); });
    BindGroup(arrBtnAddSubType, [this](int i) { OnRadioButtonAddSubType(HullAt(i), i); });
    // The form offers no choice of all grades, so its first button already stands for basic, which
    // is 1.
    BindGroup(arrBtnAddSubType2, [this](int i) { OnRadioButtonAddSubType2(static_cast<ESubType2>(i + 1), i); });
    BindGroup(arrBtnParts, [this](int i) { OnRadioButtonPartsType(static_cast<EPartsTaps>(i)); });
    BindItctRows();
    btnOkSend->AddHandler([this] { OnButtonOkSend(); });
    btnReturn->AddHandler([this] { OnButtonReturn(); });
    sliderAddLevel->onChange = [this](float value) { ChangedAddLevel(value); };
    // The label needs its first text from here, as onChange waits for the slider to be moved.
    ChangedAddLevel(sliderAddLevel->value);
    for (const Ref<Object>& group : {objShowAI, objAddAI, objPartsScrollView, objInterceptor}) group->SetActive(false);
    CheckMakeItct();
}

void UIShipMaker::OnRadioButtonTask(ETask task) {
    Mark(arrBtntask, static_cast<int>(task));
    mgr->moveAndSelect->ForcedUnSelectParts();  // Its side panel differs between the tasks.
    // Cleared before the form opens, for OnRadioButtonAddAIType refuses a new kind while a design
    // is being revised.
    bReviseMode = false;
    selectEtObject.reset();
    selectEtColony.reset();
    // A reply to a design that was asked for before the change of task is now out of date and gets
    // dropped.
    ++designChoice;
    objInterceptor->SetActive(false);
    if (task == ETask::add) {
        OpenForm();
        btnOkSend->interactable = true;
        OnRadioButtonAddNpcType(ENpcType::no);
        // Called without groups, so that a new design doesn't start with the interceptors of the
        // one seen last.
        ShowEtItctInfo();
        RefeshEtItctInfo();
        return OnRadioButtonAddAIType(EKindShip::npc);
    }
    bShowMode = true;
    objShowAI->SetActive(true);
    objAddAI->SetActive(false);
    objPartsScrollView->SetActive(false);
    // Coming back through OnButtonReturn keeps the present kind; otherwise the list starts with
    // the dummies.
    OnRadioButtonAIType(bReturnList ? kindship : EKindShip::dummy);
}

void UIShipMaker::OnButtonReturn() {
    bReturnList = true;
    OnRadioButtonTask(ETask::show);
}

// The parts on the grid stay, so that a design that was looked at can be stored as a new one.
void UIShipMaker::OpenForm() {
    bShowMode = false;
    // A list that is still on its way must not be drawn once the form has taken its place.
    ++listChoice;
    objShowAI->SetActive(false);
    objAddAI->SetActive(true);
    objPartsScrollView->SetActive(true);
    OnRadioButtonPartsType(EPartsTaps::fun);
    inputAddName->Set("");
    inputAddID->Set("");
}

void UIShipMaker::OnRadioButtonAddAIType(EKindShip idx) {
    // A stored design keeps its kind, so the buttons merely draw the form again.
    if (bReviseMode) return ShowFormOfKind();
    kindship = idx;
    // The received lists belong to the former kind.
    arrEtObjectlist.reset();
    arrEtColonylist.reset();
    ShowFormOfKind();
    // The same buttons mean something else for each kind, so the last choice holds only for computer ships.
    if (kindship != EKindShip::npc) OnRadioButtonAddSubType(HullAt(0), 0);
    else if (addSubType != all) OnRadioButtonAddSubType(addSubType, IndexOfHull(addSubType));
}

void UIShipMaker::ShowFormOfKind() {
    using enum EKindShip;
    Mark(arrBtnAddAiType, static_cast<int>(kindship));
    objInputAddId->SetActive(kindship == wanted || kindship == etc);
    objAddNpc->SetActive(kindship == npc || kindship == evnt);
    // Starts from the ten hulls, and each kind then cuts, replaces or renames them. Computer ships
    // keep the list as it is.
    Names hulls = kHullNames;
    if (kindship == dummy) hulls.clear();
    if (kindship == colony) hulls = {bReviseMode ? "식량" : "음식", "고철", "우라늄"};
    if (kindship == monster) hulls = kMonsterNames;
    if (kindship == wanted || kindship == etc) hulls.resize(2);
    // Overwrites the first seven of the ten names, one with a label and six with blanks. The last
    // three hulls keep their names, and the number of buttons stays the same.
    if (kindship == evnt) std::ranges::copy(Names{"크리스마스", "", "", "", "", "", ""}, hulls.begin());
    NameButtons(arrBtnAddSubType, 0, hulls);
    objInterceptor->SetActive(kindship != colony);
    ShowItctRows(true);
}

void UIShipMaker::OnRadioButtonAddNpcType(ENpcType type) {
    Mark(arrBtnAddNpcType, static_cast<int>(type));
    npctype = type;
}

void UIShipMaker::OnRadioButtonAddSubType(ESubType type, int index) {
    Mark(arrBtnAddSubType, index);
    addSubType = type;
    // Colonies and monsters count their types from 1, so the first button stores 1. For other
    // kinds the value of the hull itself is stored, such as 60 for a cruiser.
    if (kindship == EKindShip::colony) colonysubtype = index + 1;
    else shipsubtype = kindship == EKindShip::monster ? index + 1 : type;
    // A cargo bay is basic or named, the first grade or the last.
    for (size_t i = 1; i + 1 < arrBtnAddSubType2.size(); ++i)
        arrBtnAddSubType2[i]->object->SetActive(shipsubtype != CargoBay);
}

void UIShipMaker::OnRadioButtonAddSubType2(ESubType2 type, int index) {
    Mark(arrBtnAddSubType2, index);
    addSubType2 = type;
}

void UIShipMaker::ChangedAddLevel(float value) { txtAddLevel->text = Concat(value); }
