// The ships that the player sees: her own, built from the server's parts, the enemy of a battle, and legend ships.
//
// Its sources are named after the topics below.
#pragma once

#include "core/MonoSingleton.h"
#include "shared/Records.h"
#include "ship/ChangesAhead.h"
#include "ship/ShipData.h"

class BlackBoxManager;
class CargoAD;
class GameManager;
class KivAD;
class PartsController2DIcon;
class PopupManager;
class SectorManager;
class UITouchPop;
class WWWServer;
struct BrokenParts;
struct DoColonyOutput;
struct DoMonsterArenaOutput;
struct DoMonsterOutput;
struct DoNamedPowerBattleOutput;
struct DoNpcOutput;
struct DoPvPDummyOutput;
struct DoPvPOutput;
struct DoRaidMonsterOutput;
struct FormationInfoNew;
struct GeneralLUTParts;
struct ReqMonsterArenaOutput;

// What stands in the way of a part at its place.
enum class EPartsBatchState {
    none,     // nowhere near the ship, or beyond the grid
    edge,     // nothing: it touches the ship
    contain,  // another part
};

class PartsManager : public MonoSingleton<PartsManager> {
public:
    // Ships
    Shared<ShipData> myShip, enemyShip, legendShip;
    Ref<Object> objMyShip, objEnemyShip, objLegendShip;
    bool bShowMyShip = true;
    int legendShipColor = 0;
    float fLastDiffX = 0, fLastDiffY = 0;  // the middle of the ship that was measured last
    float fEnemyShipScale = 1, fMyShipScale = 1;
    List<Ref<UITouchPop>> listTouchPop;  // the bubbles over all parts
    // How the home screen is being used
    bool bCargoMode = false, bEquipMode = false, bPaintShowmode = false;
    bool bEditLayoutMode = false, bEditLayoutModeAllSelectt = false;
    void BeginHomeScreen();  // the ships outlive a login, which may come amid anything that the player was doing

    // Building (PartsManagerBuild.cpp)
    Ref<PartsController> CreatePartsController(Shared<Parts> data, bool enemy);
    void CreateShipParts(Ref<Object> parent, const List<Shared<Parts>>& arrParts, Shared<ShipData> ship, bool enemy);
    void CreateHomeShip(const List<Shared<Parts>>& arrParts);
    void CreateShip(bool bEnemy, Ref<Object> itcttrans);
    void CentreBattleShip(ShipData& ship);
    // A part whose shield covers others gets that shield, hidden until the first look at it.
    void GiveSectionShield(ShipData& ship, PartsController& parts);
    void SetRePositionAllParts(ShipData& ship, bool bSendServer);
    void CalculationSizeOfShip(ShipData& ship);
    Routine ResetPos();
    void CheckShipSizeAndCameraSize();
    void ReSetMyShip();  // an empty ship takes the place of the player's
    void OnDestroyEnemyShip();
    void SetLegendShipPartsData(const List<Shared<Parts>>& arrParts);
    void SetLegendShip(Shared<ShipData> ship, int colour);
    void DestroyLegnedShip();

    // The grid (PartsManagerGrid.cpp)
    void SetPartsOnBatchedGrid(ShipData& ship, PartsController& parts);
    void DelPartsGridOnBatched(PartsController& parts, ShipData& ship);
    EPartsBatchState CheckPartsOnBatchedGrid(ShipData& ship, PartsController& parts);
    void RebuildBatchedGrid(ShipData& ship);
    // Until the grid is rebuilt: the hull in the holes of a ship, and the slanted plates before a part.
    void RemoveHullPatches(const ShipData& ship);
    void RemoveBowPlates(PartsController& parts);
    // A kind that has no size of its own leaves both as they are.
    static void GetPartsSizeXY(int kind, int& x, int& y);
    Ref<PartsController> CheckPartsInPosition(Vec3 pos);
    Ref<PartsController> CheckShopPartsInPosition(Vec3 pos);
    Ref<PartsController> CheckLegendShipPartsInPosition(Vec3 pos);
    Ref<PartsController> CheckConstructionShipInPosition(Vec3 pos);
    Ref<CargoAD> CheckCargoADInPosition(Vec3 pixels);
    Ref<KivAD> CheckKivADInPosition(Vec3 pixels);
    bool CheckRedesignOK();  // true while something is in the way
    void ShowPartsRedGrid();
    void AllHidePartsRedGrid();

    // Power, and marks that tell what a part does for others (PartsManagerPower.cpp, PartsManagerMarks.cpp)
    bool CheckPartsPower(ShipData& ship);
    void CheckPartsPowerOnBattle(ShipData& ship, bool bBattleStart);
    List<Ref<PartsController>> GetPowerPartsController(ShipData& ship, bool addMonster);
    static bool GetIgnoreConnectPowerparts(const PartsController& parts);
    bool GetAllPartsOnPower();
    void PartsPowerOffEvent1();
    void PartsPowerOffEvent2(int a, int b);
    void ShowSectionShield(int id_parts);
    void HideSectionShield(int id_parts);
    void ChangedSectionShield(bool hide);
    void ShowEffectPowerSuply(PartsController& parts);
    void HideEffectPowerSuply(int id_parts);
    void HideEffectNightingGale(int id_parts);
    void SetAllPartsColor(PartsController& parts);
    void SetAllPartsColorNormal();
    int GetAllPartsPopulation();
    int GetAllItctPopulation();

    // Moving parts, the hold, and the part that is about to be bought (PartsManagerMoves.cpp)
    Ref<PartsController> tempShopPartscontroller;
    Shared<GeneralLUTParts> tempShopLut;
    int tempShopItemID = 0;
    void AddParts(Ref<PartsController> parts);
    void DelParts(Ref<PartsController> parts);
    void AddCargo(Ref<PartsController> parts);
    void DelCargo(Ref<PartsController> parts);
    Ref<PartsController> ReplaceParts(Ref<PartsController> parts, bool bshowCloseTool);
    void PartsMoveEnd(Ref<PartsController> parts);
    void CargoOutEnd(Ref<PartsController> parts);
    Ref<PartsController> CreatePartsControllerFromCargo(ShipData& ship, Shared<Parts> data);
    Ref<PartsController> CreatePartsController(ShipData& ship, Shared<GeneralLUTParts> data, Ref<Object> parent);
    void SetShopParts() { SetShopParts(tempShopLut); }
    void SetShopParts(Shared<GeneralLUTParts> glut);
    void UnSetShopParts() { tempShopPartscontroller = nullptr; }

    // What goes on at home from second to second (PartsManagerUpkeep.cpp)
    List<Shared<BrokenParts>> listRepair, listRepairQueue, listBroken;  // written by Repairs alone
    Shared<StrgItct> strgItct;                                          // the hangar's craft
    float pdShowRate = 0.1f;  // the share of a harvest from which it can be collected
    void RefreshBubbles();    // at once, in place of the next second
    void CheckBuildingAndUpdade();
    void CheckHarvest();
    void CheckRepair();
    void CheckSkillCharge();
    void CheckProductItct();
    void CheckReadyProductITCT();
    void SetStrgItct(Shared<StrgItct> stored);
    List<Shared<PdItct>>& GetListPdItct() { return listPdItct; }  // the running ones first
    void SetSortListPdItct();
    void SetPdItct(const List<Shared<PdItct>>& running, const List<Shared<PdItct>>& queued);
    void RepairPartsAdd(Shared<BrokenParts> parts) { listRepair.push_back(std::move(parts)); }
    void QueuePartsAdd(Shared<BrokenParts> parts) { listRepairQueue.push_back(std::move(parts)); }
    void BrokenPartsAdd(Shared<BrokenParts> parts) { listBroken.push_back(std::move(parts)); }

    // Which parts there are (PartsManagerSearch.cpp)
    Ref<PartsController> GetMyCCPartsController();
    Shared<GeneralLUTParts> GetMyCCParts();  // none before the ship was built
    int GetCountOfBuildedParts(int kind_parts);
    bool CheckAlreadyConstructParts(int kind_parts);
    Ref<PartsController> GetMyItctStrgParts(bool enemy);
    Ref<PartsController> GetMyItctPdParts(bool enemy);
    List<Shared<Parts>> GetMyItctStudyParts();
    Shared<GeneralLUTParts> GetMyItctStudyParts(int type);
    Ref<PartsController> GetMyItctStudyPartsController(int kind, bool enemy);
    Ref<PartsController> GetPartsController(int id_parts, ShipData& ship);
    int CheckEnterSector();  // 4 while a part is without power, else 0

    // The player's records, their places and formations (PartsManagerRecords.cpp)
    List<Shared<Parts>> listReqPartsMyShip;        // in the server's order
    List<CReqPartsOriginPos> listVReqPartsMyShip;  // their places to go back to, in the same order
    List<Shared<FormationInfoNew>> listFormatonInfoNew;
    void SetReqPartsMyShip(const List<Shared<Parts>>& parts);
    void SetForamtionInfo(const List<Shared<FormationInfoNew>>& formations) { listFormatonInfoNew = formations; }
    Shared<FormationInfoNew> GetCurrentFormation() const;  // none when the server has not sent it
    bool IsInFormation(const Parts& data) const;           // false only when the current one leaves it in the hold
    void AddReqPartsMyShip(Shared<Parts> data);
    void DelReqPartsMyShip(const Parts& data);
    void PartsMoveAndChangePos(int id, int posx, int posy);
    void FormationUpdatePos(const Parts& p);
    void FormationCargoIn(Parts& partsData);
    void FormationCargoOut(PartsController& p);
    void FormationEquipAdd(int id_parts, int id_item, int equip_order);
    void FormationEquipChange(int id_parts, int id_item, int equip_order);
    void FormationEquipRemove(int id_parts, int id_item);
    void FormationEquipAllRemove(int id_parts);
    void ReSetPartsWithFormation(int idx);  // -1: the present one
    // Before a part joins the present formation: the hold, if it comes from there, has produced nothing.
    void RestartProduction(Parts& data);
    void SavePartsPosition();
    void ReSetReqPartsMyShip();
    float GetAverageDurability();
    void SortDescendingCargo(List<Shared<Parts>>& list);

    // The next battle (PartsManagerBattle.cpp). One of these replies is set, the others are none.
    Shared<DoPvPOutput> tempPvpOutput;
    Shared<DoPvPDummyOutput> tempPvPDummyOutput;
    Shared<DoColonyOutput> tempColonyOutput;
    Shared<DoMonsterOutput> tempMonsterOutput;
    Shared<DoNpcOutput> tempNpcOutput;
    Shared<DoMonsterArenaOutput> tempMonsterArenaOutput;
    Shared<DoNamedPowerBattleOutput> tempNamedPowerBattleOutput;
    Shared<DoRaidMonsterOutput> tempRaidMonsterOutput;
    Shared<ReqMonsterArenaOutput> tempReqMonsterArenaOutput;
    List<Shared<Parts>> arrBattleMyTempParts, arrBattleEnemyTempParts;
    int enemy_id_painting = 0, enemy_is_influencer = 0, my_id_painting = 0;
    std::string tempShipName;
    int emeny_id_guild = 0, emeny_guild_emblem = 0, emeny_emblem_color = 0;
    std::string emeny_guild_name;
    int nMyNatStudyItctDestroyedCount = 0, nMyMarStudyItctDestroyedCount = 0, nMySwoStudyItctDestroyedCount = 0;
    int nEmNatStudyItctDestroyedCount = 0, nEmMarStudyItctDestroyedCount = 0, nEmSwoStudyItctDestroyedCount = 0;
    float fMyRaidRegiPhysical = 0, fMyRaidRegiEnergy = 0, fMyRaidRegiMulti = 0, fMyRaidRegiSingle = 0;
    float fMyRaidRegiDamage = 0, fMyRaidBuffHP = 0, fMyRaidBuffSP = 0, fMyRaidBuffDPS = 0;
    float fEmRaidRegiPhysical = 0, fEmRaidRegiEnergy = 0, fEmRaidRegiMulti = 0, fEmRaidRegiSingle = 0;
    float fEmRaidRegiDamage = 0, fEmRaidBuffHP = 0, fEmRaidBuffSP = 0, fEmRaidBuffDPS = 0;
    // Whoever offers an attack on the map or in a raid sets its target here: such a ship fights whole, however worn it
    // is. Where parts stay as they are, as in a revenge, `arrBattleEnemyTempParts` is set directly.
    void SetTarget(const List<Shared<Parts>>& parts);
    void SetBattle(Shared<DoPvPOutput> reply);
    void SetBattle(Shared<DoRaidMonsterOutput> reply);
    void SetBattle(Shared<DoPvPDummyOutput> reply);
    void SetBattle(Shared<DoColonyOutput> reply);
    void SetBattle(Shared<DoNpcOutput> reply);
    void SetBattle(Shared<DoNamedPowerBattleOutput> reply);
    void SetBattle(Shared<DoMonsterOutput> reply);
    void SetBattle(Shared<DoMonsterArenaOutput> reply);
    void SetRevengeBattle(Shared<DoPvPOutput> reply);  // the same, but no ship flies in
    void GotoBattleScene();
    void SetGuildEnemyInfo(int id_guild, int guild_emblem, int emblem_color, const std::string& guild_name);
    void ResetRaidBuff();

    // Flat pictures of ships (PartsManagerPictures.cpp)
    Ref<PartsController2DIcon> CreatePartsController2D(Shared<Parts> data, Ref<Object> parent, bool enemy);
    Ref<PartsController2DIcon> CreatePartsController2D(Shared<Parts> data, bool enemy, Ref<Object> trans);
    void Create2DShipParts(const List<Shared<Parts>>& arrParts, Ref<Object> rect,
                           List<Ref<PartsController2DIcon>>& list, float& shipwidth, float& shipheight, bool myship,
                           int color, int is_influencer);
    void RotateFlipXParts(PartsController2DIcon& partsController);
    void ReOrder2dShip(List<Ref<PartsController2DIcon>>& list, float& shipwidth, float& shipheight);
    void ChangeShipPainting(ShipData& ship, int id_lut_item, int is_influencer);

    // Nothing calls these at present.
    void CreateFormationShip(const List<Shared<Parts>>& arrParts);        // keeps the objects of the parts that stay
    Routine CheckPos(Ref<PartsController> parts, Shared<ShipData> ship);  // looks for its place slowly, to be watched
    Routine CoCreate2DShipParts(List<Shared<Parts>> arrParts, Ref<Object> rect, List<Ref<PartsController2DIcon>>* list,
                                bool myship);
    void CalculationSizeOfShip(List<Ref<PartsController2DIcon>>& listParts);  // mirrors them
    Shared<ShipData> GetLegendShip() const { return legendShip; }
    void PrintBatchGrid(ShipData& ship);
    void PrintDrawBatchGrid(ShipData& ship);
    void ShowEffectNightingGale(PartsController& parts);
    void CargoOutMoveEnd();
    Ref<PartsController> GetTempShopParts() const { return tempShopPartscontroller; }
    Shared<GeneralLUTParts> GetTempShopItemLUT() const { return tempShopLut; }
    void SetTempShopItemLUT(Shared<GeneralLUTParts> pi) { tempShopLut = std::move(pi); }
    void AddPdItct(Shared<PdItct> itct);
    static int SortDecending(int a, int b) { return (a < b) - (a > b); }
    // Layouts that are kept on this device
    int selectAssetShip = 1;
    List<std::string> listAssetStrParts;
    void AwakePartsAsset();
    void SavePartsAsset();
    void LoadPartsAsset() {}  // No layout is ever read back.
    void RepairPartsRemove(const Shared<BrokenParts>& parts) { listRepair.Remove(parts); }
    void QueuePartsRemove(const Shared<BrokenParts>& parts) { listRepairQueue.Remove(parts); }
    void BrokenPartsRemove(const Shared<BrokenParts>& parts) { listBroken.Remove(parts); }

private:
    static void Place(ShipData& ship, const Ref<Object>& root, const Ref<PartsController>& part);
    static void TakeApart(ShipData& ship);
    void SetBattle(Shared<ReqMonsterArenaOutput> arena);  // what all starts have in common; none outside the arena
    List<Shared<PdItct>> listPdItct;
    void SendMove(PartsController& parts);
    ChangesAhead movesAhead;
};
