// The game screen: its panels and what lies open, its ships, and the home view that they return to.
#pragma once

#include "core/MonoSingleton.h"

class CBMoveToPlace;
class CargoAD;
class ColonyPdShip;
class ConstructToolParent;
class KivAD;
class ModalPopScrollView;
class PartsMoveAndSelect;
class SkyBoxMovement;
class UIBlackMarketPanel;
class UIBlueprintPickGame;
class UICargoPanel;
class UIConstructionPanel;
class UIFormationSide;
class UIGuild;
class UIInventory;
class UIKivPannel;
class UIMainPanel;
class UIMainSideBtn;
class UIOption;
class UISector;
class UIUniverse;

class GameManager : public MonoSingleton<GameManager> {
public:
    // Panels
    Ref<UIMainPanel> uiMain;
    Ref<UIMainSideBtn> uiMainSideBtn;
    Ref<UIUniverse> uiUniverse;
    Ref<UISector> uiSector;
    Ref<UIConstructionPanel> uiConstruction;
    Ref<UICargoPanel> uiCargo;
    Ref<UIInventory> uiInventory;
    Ref<UIBlackMarketPanel> uiBlackMarket;
    Ref<UIBlueprintPickGame> uiBlueprintPickGame;
    Ref<UIKivPannel> uiKiv;
    Ref<UIGuild> uiGuild;
    Ref<UIFormationSide> uiFormationSideBtn;
    Ref<UIOption> uiOption;

    List<Ref<Object>> m_uistack;     // open panels, the last on top; none: the home view
    List<Ref<Object>> m_uistackSide;  // what lies open at the sides; the back key closes the last one first
    Ref<ModalPopScrollView> modalPopScrollView;
    Ref<CBMoveToPlace> cbMoveToPlace;
    bool bChangeUIAnimation = false;  // panels are on their way; nothing else may open or close
    void ShowPanel(Ref<Object> panel);
    void OnBack();
    // The animation queue tells that the top panel has opened, or has closed.
    void ContinuePanel();
    void ClosePanel();
    void OpenBlackMarket(int menu, int tab);

    // The screen
    Ref<Object> canvasMain, uiPanel, objCantTouchImage, constructionShip;
    Ref<PartsMoveAndSelect> m_cameramoveandzoom;
    Ref<SkyBoxMovement> skyBox;
    Ref<CargoAD> cargoAD;
    Ref<KivAD> kivAD;
    List<Ref<ColonyPdShip>> listColonyPDShip;
    List<Ref<ConstructToolParent>> listConstructToolParent;
    void InitGameScene();

    // The player's new stocks, everywhere.
    void ShowResUpdate(int64_t food, int64_t iron, int64_t core, int64_t uranium);

    bool bUseSkillPartsBtn = false;
    void CheckNewMark();
    void AskConstructShipWorkDone(std::function<void()> nothingToFinish = {});
};
