// The design that lies in the ship editor: its parts as objects and as records, its interceptors, and the grid that
// tells which cell belongs to which part. It also runs the panel of tools at the top of the screen.
#pragma once

#include "battle/parts/PartsController.h"
#include "core/MonoSingleton.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "shared/replies/EditorReplies.h"

class ShipMakerPartsMoveAndSelect;
class UIShipMakeSideInfo;
class UIShipMaker;
class UIShipMakerSelectEquip;
enum class EPartsBatchState;
struct GeneralLUTParts;

class ShipMakerManager : public MonoSingleton<ShipMakerManager> {
public:
    inline static bool& bRunning = PartsController::bInShipEditor;
    static constexpr float kNormalCameraSize = 11.25f;  // at which a cell is 32 units of the screen wide
    static constexpr int gridWidth = 200, gridHeight = 200;

    Ref<ShipMakerPartsMoveAndSelect> moveAndSelect;
    Ref<UIShipMaker> uiShipMaker;
    Ref<UIShipMakeSideInfo> uiSideInfo;
    Ref<UIShipMakerSelectEquip> uiSideEquip;
    Ref<Object> uiPanel;  // hidden while a part is dragged

    // The design (ShipMakerManager.cpp). Record i describes part i.
    List<Ref<PartsController>> listPartsController;
    List<Shared<EtParts>> listEtParts;
    List<EtItct> listEtItct;
    List<EtParts> CopyRecords() const;
    Shared<EtParts> RecordOf(const Ref<PartsController>& part) const;
    // The part of a record at its place on the ship, which is in neither the list nor the grid yet. None for a kind
    // and level that the game doesn't have.
    Ref<PartsController> CreatePartsController(const EtParts& record, int id);
    // Adds a new part at the nearest free place that touches the ship.
    void CreatePartsController(const GeneralLUTParts& row, int level);
    void DeletePartsController();  // the selected one
    void DestroyAllParts();
    // A part that changes its looks is built anew; the new one takes over its place in the list and the selection.
    Ref<PartsController> ChangePartsLevel(Ref<PartsController> part, int level);
    void ReceivedLoadData();

    // Selecting and dragging
    Ref<PartsController> selectParts;
    void SelectParts(Ref<PartsController> part, bool isUp);
    void UnSelectParts();
    void ShowSelectPartsInfoAndMenu();
    void HideSelectPartsInfoAndMenu();
    void StartDragParts();
    void EndDragParts();
    void StorePosition(Ref<PartsController> part);  // in its record and in the grid
    void ShowPartsRedGrid();
    void HidePartsRedGrid();
    void FlipParts();
    void RotateParts();
    void HideUI() { uiPanel->SetActive(false); }
    void ShowUI() { uiPanel->SetActive(true); }
    bool CheckRedesignOK() const;  // no part lies on another
    void PutBackOverlappingPart();

    // The camera
    float focusTime = 0.3f;
    void ResetGridAndCamera();
    Routine FocusCamera(Ref<PartsController> part);
    void CancelCameraMove() { StopRoutine(&ShipMakerManager::FocusCamera); }

    // The grid (ShipMakerManagerGrid.cpp)
    void SetPartsOnBatchedGrid(Ref<PartsController> part);
    void DelPartsGridOnBatched(Ref<PartsController> part);
    // The part itself must not be in the grid.
    EPartsBatchState CheckPartsOnBatchedGrid(Ref<PartsController> part) const;
    void ReSetPartsControllerBatch();
    Ref<PartsController> CheckPartsInPosition(Vec2 position) const;

    // Totals and tools (ShipMakerManagerTools.cpp)
    int maxhp = 0, maxsp = 0, maxdps = 0, pop = 0, maxpop = 0, itctpop = 0, maxitctpop = 0;
    bool bIgnoreCCparts = true;  // the command centre limits neither parts nor levels
    bool bHideOldShip = true;    // the list of computer ships leaves out the server's own
    List<EtParts> templistEtParts;
    std::string RefeshShipInfo();
    int GetCCLevel() const;  // of the highest command centre; 0 without one
    void ChangeBrokenORLiveImage();
    void ShowORHideUI();
    void AllPartsLvUP();
    void SavePartsToTempParts();
    void LoadPartsToTempParts();
    void ClearParts();
    void Make2dIcons();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    Ref<Canvas> canvas, toolCanvas;
    Ref<CanvasGroup> canvasGroup;
    Ref<Slider> sliderUiScale;
    Ref<Toggle> toggleIgnoreCC, toggleHideOld, toggleGridLines;
    Ref<Label> txtTotals;
    Ref<Object> rect2dIcon;
    FIELDS(moveAndSelect, uiShipMaker, uiSideInfo, uiSideEquip, uiPanel, bIgnoreCCparts, bHideOldShip, canvas,
           toolCanvas, canvasGroup, sliderUiScale, toggleIgnoreCC, toggleHideOld, toggleGridLines, txtTotals,
           rect2dIcon)
    OPERATIONS(ChangeBrokenORLiveImage, ShowORHideUI, AllPartsLvUP, SavePartsToTempParts, LoadPartsToTempParts,
               ClearParts, Make2dIcons)

    // Nothing calls these at present.
    void FocusParts(Ref<PartsController> part);

private:
    // By column, then row, from the lower left corner; the ship's origin is in the middle. A cell holds 0, the id of
    // the part that covers it, or the negative id of the part that keeps it free.
    std::vector<int> arrBatchPartsGrid = std::vector<int>(gridWidth * gridHeight);
    // Loaded parts count up from 1, added ones down from here.
    int lastAddedId = std::numeric_limits<int>::max();
    bool bshowbroken = false, bshowui = true;
    float uiscale = 1.5f, lastuiscale = 1;

    int Cell(int column, int row) const { return arrBatchPartsGrid[static_cast<size_t>(column * gridHeight + row)]; }
    EPartsBatchState CheckFootprint(const PartsController& part, glm::ivec2 position) const;
    glm::ivec2 FindFreePlace(const PartsController& part) const;
    void DrawCells(int sign, Colour colour, float width) const;
    void BindToolPanel();
    void ReadEquipShortcuts();
    void ApplyUiScale();
};
