// The ship editor's screen. In its show task it lists the stored designs and opens them; in its add task a form, the
// catalogue of parts and the interceptor rows make a new design, or revise a stored one.
//
// Its sources are named after the topics below.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"
#include "shared/PartKinds.h"
#include "shared/replies/EditorReplies.h"

class EditModeAddAppearSector;
class PartsController;
class ScrollItemPartsMake;
class ShipMakerManager;
class UIListTestIcon;
class UIShipMakerColorArea;
struct GeneralLUTParts;
struct LUTAtkParts;
struct LUTGuildParts;

class UIShipMaker : public Component {
public:
    enum class ETask { show, add };
    enum class EKindShip { dummy, colony, npc, monster, wanted, etc, evnt };
    enum class ENpcType { all = -1, no, zeta, dal, orbel, haste, mondo, hansome, alien };
    // A computer ship's `npc_sub_type` is its hull plus its grade; cargo bays have only 100, and 101 when named.
    enum ESubType : int {
        all = 0,
        Scouting = 30,
        Frigate = 40,
        Destroyer = 50,
        Cruiser = 60,
        Battleship = 70,
        Bombardment = 80,
        Lordship = 90,
        CargoBay = 100,
        Zeus = 110,
        Elysium = 120
    };
    enum class ESubType2 { all, basic, advanced, elite, heaby, named };
    enum class EPartsTaps { fun, atk, def, ski, npc, mon, cln, etc };
    using Buttons = List<Ref<Button>>;
    static constexpr int itctTypeCount = 4;

    // Tasks and the form (UIShipMaker.cpp)
    EKindShip kindship = EKindShip::dummy;
    bool bShowMode = false, bReviseMode = false;
    void OnRadioButtonTask(ETask task);
    void OnButtonReturn();
    void OnRadioButtonAddAIType(EKindShip idx);
    void OnRadioButtonAddNpcType(ENpcType type);
    // `index` is the place of the hull's button. For colonies and monsters the first buttons stand for their types.
    void OnRadioButtonAddSubType(ESubType type, int index);
    void OnRadioButtonAddSubType2(ESubType2 type, int index);
    void ChangedAddLevel(float value);
    static ESubType HullAt(int index) { return static_cast<ESubType>(Scouting + index * 10); }
    static int IndexOfHull(int hull) { return (hull - Scouting) / 10; }
    static bool AreShortcutsOn();  // not while something is typed or a popup is open

    // The catalogue and the icon sheet
    void ReceivedLoadData();
    void OnRadioButtonPartsType(EPartsTaps tap);
    void OnButtonSelectParts(const GeneralLUTParts& row, int level = 1);
    void RefreshPartsScrollViewItem();
    void OnShowIcons();

    // Lists
    void OnRadioButtonAIType(EKindShip idx);
    void OnRadioButtonNpcType(ENpcType type);
    void OnRadioButtonSubType(int index);  // the place of its button
    void OnRadioButtonSubType2(ESubType2 type);
    void ReSetScrollView();       // filters, sorts and draws the list of any kind
    void ReSetEventScrollView();  // No filter applies to event ships.
    void OnDelecteDummyUser(const EtObject& etobj);

    // Opening a design
    void OnButtonEtObject(const EtObject& etobj);
    void OnButtonEtColony(const EtColony& etobj);
    void OnButtonReviseEtObject(const EtObject& etobj);
    void OnButtonReviseEtColony(const EtColony& etobj);
    void MakeShip(const List<EtParts>& parts, const List<EtItct>& groups);
    void MakeShip(const List<EtParts>& parts);
    void MakeItct(const List<EtItct>& groups);
    void DeleteShip();
    // RotateParts adds to the turn that FlipX has set.
    static void FlipX(PartsController& part);
    static void RotateParts(PartsController& part);
    void ChangeShipColor(int id_lut_item);
    void ShowAndHideColorArea();
    void ShowAndHideAppearSector();

    // Interceptors, by their type minus 1
    std::array<int, itctTypeCount> arrItctlevel{}, arrItctCount{};
    void ShowEtItctInfo(const List<EtItct>& groups = {});  // to be changed
    void ShowItctInfo(const List<EtItct>& groups);         // to be read
    void PlusItctLevel(size_t index);
    void MinusItctLevel(size_t index);
    void PlusItctCount(size_t index);
    void MinusItctCount(size_t index);
    void RefeshEtItctInfo();
    void CheckMakeItct();

    // The upload
    void OnButtonOkSend();
    void SaveComplete();
    static std::optional<int> StringToInt(const std::string& text);

    void OnStart() override;

    Buttons arrBtntask, arrBtnkindType, arrBtnNpcType, arrBtnSubType, arrBtnSubType2;
    Ref<Object> objShowAI, objNpcType, objSubType, objSubType2, scrollviewRect;
    Ref<ScrollItemPartsMake> scrollItem, partsScrollItem;
    Ref<Label> txtEmptyList, txtAddLevel, txtShipinfo;
    Buttons arrBtnAddAiType, arrBtnAddNpcType, arrBtnAddSubType, arrBtnAddSubType2, arrBtnParts;
    Ref<Object> objAddAI, objAddNpc, objInputAddId, objInterceptor, objPartsScrollView, partsScrollviewRect;
    Ref<InputField> inputAddName, inputAddID;
    Ref<Slider> sliderAddLevel;
    Ref<Button> btnOkSend, btnReturn;
    Ref<Object> transformShip, rectIconTest, rectContents;
    Ref<UIListTestIcon> uiListTestIcon;
    Ref<UIShipMakerColorArea> uiColorArea;
    Ref<EditModeAddAppearSector> objEditModeAddAppearSector;
    // Each row of interceptors has a line to be changed, one to be read, and a cover that says why it is not available.
    List<Ref<Object>> arrObjItctEdit, arrObjItctRead, arrObjItctCover;
    Buttons arrBtnItctLvPlus, arrBtnItctLvMinus, arrBtnItctPlus, arrBtnItctMinus;
    List<Ref<InputField>> arrInputItctLvCount, arrInputItctCount;
    List<Ref<Label>> arrTxtItctLvCount, arrTxtItctCount, arrTextEnable;
    FIELDS(arrBtntask, arrBtnkindType, arrBtnNpcType, arrBtnSubType, arrBtnSubType2, objShowAI, objNpcType, objSubType,
           objSubType2, scrollviewRect, scrollItem, partsScrollItem, txtEmptyList, txtAddLevel, txtShipinfo,
           arrBtnAddAiType, arrBtnAddNpcType, arrBtnAddSubType, arrBtnAddSubType2, arrBtnParts, objAddAI, objAddNpc,
           objInputAddId, objInterceptor, objPartsScrollView, partsScrollviewRect, inputAddName, inputAddID,
           sliderAddLevel, btnOkSend, btnReturn, transformShip, rectIconTest, rectContents, uiListTestIcon, uiColorArea,
           objEditModeAddAppearSector, arrObjItctEdit, arrObjItctRead, arrObjItctCover, arrBtnItctLvPlus,
           arrBtnItctLvMinus, arrBtnItctPlus, arrBtnItctMinus, arrInputItctLvCount, arrInputItctCount,
           arrTxtItctLvCount, arrTxtItctCount, arrTextEnable)
    OPERATIONS(OnShowIcons, ShowAndHideColorArea, ShowAndHideAppearSector)

    // Nothing calls these at present.
    static LUTAtkParts CopyLUTAtkParts(LUTAtkParts row, EKindParts kind);
    static LUTGuildParts CopyLUTGuildParts(LUTGuildParts row, EKindParts kind);
    void MakeShipAuto();

private:
    using Names = std::vector<std::string>;
    static const Names kHullNames, kMonsterNames;
    Ref<ShipMakerManager> mgr;

    // The form. `shipsubtype` is the hull's value, or the type of a monster.
    ENpcType npctype = ENpcType::no;
    int shipsubtype = 0, colonysubtype = 0;
    ESubType addSubType = all;
    ESubType2 addSubType2 = ESubType2::all;
    std::optional<EtObject> selectEtObject;  // the stored design that is being revised
    std::optional<EtColony> selectEtColony;
    void OpenForm();
    void ShowFormOfKind();
    void BeginRevising(const std::string& name, int level);

    // The list. Its filters are kept apart from the form, so that they are as they were after a return.
    bool bReturnList = false;
    EKindShip listedKind = EKindShip::dummy;
    ENpcType filterNpcType = ENpcType::all;
    int filterHullButton = 0;  // 0: all
    ESubType2 shipsubtype2 = ESubType2::all;
    std::optional<List<EtObject>> arrEtObjectlist;  // as received
    std::optional<List<EtColony>> arrEtColonylist;
    void RequestList();
    void ShowFiltersOfKind();
    bool PassesFilters(const EtObject& design) const;
    void ClearScrollView(bool staysEmpty);
    void CreateScrollView(const List<EtObject>& designs);
    void CreateColonyScrollView(const List<EtColony>& colonies);

    // Each choice of a list or a design takes the next number; a reply to an earlier one is dropped.
    int listChoice = 0, designChoice = 0;
    void ShowDesign(const ReqEtDummyUserOutput& design);

    std::array<List<Shared<GeneralLUTParts>>, 8> listParts;  // by tab
    List<Ref<ScrollItemPartsMake>> listMakePartsList;
    void CreatePartsScrollView(const List<Shared<GeneralLUTParts>>& rows);

    void BindItctRows();
    void ShowItctRows(bool editable);
    void LoadItctRows(const List<EtItct>& groups);
    void ShowItctValues(size_t index);
    bool AreItctRulesOff() const;

    // The chosen button of a group is the one that can't be pressed. A number outside the group chooses none.
    static void Mark(const Buttons& group, int chosen);
    // Shows the buttons from `first` on with these labels, and hides those behind them.
    static void NameButtons(const Buttons& group, size_t first, const Names& names);
    static void BindGroup(const Buttons& group, const std::function<void(int index)>& pressed);
};
